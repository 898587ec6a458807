// Polish as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';
import { lines, verbs } from './table.ts';

/** Each day as one says it behind "w", "do", "przed", and all of them. */
const DAYS =
  'monday poniedziałek poniedziałku poniedziałkiem poniedziałki|tuesday wtorek wtorku wtorkiem wtorki|wednesday środę środy środą środy|thursday czwartek czwartku czwartkiem czwartki|friday piątek piątku piątkiem piątki|saturday sobotę soboty sobotą soboty|sunday niedzielę niedzieli niedzielą niedziele';
/**
 * Each day gets this whole block, and the inner call goes through DAYS once more to pair it with
 * each day, itself included. Those pairs make the nights and the ranges: "w nocy z piątku na
 * sobotę" is friday night, named after the day it starts on. A range looks up its two English
 * names joined, first day first, so "mondayfriday" becomes "on weekdays", while "fridaymonday" has
 * no entry there and stays "from friday to monday". A bare hour has to fit {h}, which takes 7 to
 * 24: "piątek 18" gives "friday at 18:00", and a 5 does not fit.
 */
const days = lines(
  DAYS,
  ([day = '', on = '', of = '', before = '', all = '']) => `
${on}[ .|]: ${day}
${on}[ .|] {h} $: ${day} at {h}:00
[w |we ]${on}[ .|]: on ${day}
jednak [w|we|na] ${on}: now on ${day}
[w |we |na ]${on}[ .|] {h} $: on ${day} at {h}:00
[w |we |]${on} ,{h} $: on ${day} at {h}:00
[w |we |]${on} do [{n}|{t}]: by ${day} at {n}:00
do ${of} do [{n}|{t}]: by ${day} at {n}:00
[w |]${all} {h} $: every ${day} at {h}:00
na [najbliższ* |]${on}: for ${day}
[ten|tę|w t*|w najbliższ*] ${on}: this ${day}
[w |][przyszł*|następn*|kolejn*] ${on}: next ${day}
na [przyszł*|następn*] ${on}: for next ${day}
[w |we |]${on} za tydzień, za tydzień [w|we] ${on}: ${day} next week
[w |we |]${on} za {n} tyg*, za {n} tyg* [w|we] ${on}: ${day} in {n} weeks
{r} do ${of}: from {r} every day until ${day}
od {n} do {n} do ${of}: from {n} to {n} every day until ${day}
do ${of}, najpóźniej [w|we] ${on}: by ${day}
do [przyszł*|następn*] ${of}: by next ${day}
przed ${before}: before ${day}
[w |w każd* |]pierwsz* ${on} miesiąca: the first ${day} of every month
[w |]ostatni* ${on} miesiąca: the last ${day} of every month
od ${of}: from ${day}
z ${of} na: on
[co|każd*|w każd*|zawsze w] ${on}, [w |we |]${all}: every ${day}
[w |][co|każd*] drug* ${on}: every other ${day}
[w |we |]${on} [rano|z rana]: ${day} morning
[w |we |]${on} [mam |]woln[y|a|e]: ${day} free
[w |we |]${on} po południu: ${day} afternoon
[w |we |]${on} wiecz*: ${day} evening
${lines(
  DAYS,
  ([last, next, to]) => `w nocy z ${of} na ${next}: ${day} night
od ${of} do ${to}: ${{ mondayfriday: 'on weekdays', mondaythursday: 'every monday, tuesday, wednesday and thursday' }[day + last] ?? `from ${day} to ${last}`}`,
)}`,
);
/** Short, without an ending, or as somebody says it who still learns the language. */
const ALIKE =
  'pon pn:poniedzialek|wt:wtorek|sroda sr:srode|czw:czwartek|pt:piatek|sobota sob sb:sobote|niedziela niedz nd ndz:niedziele|styczen stycz sty:stycznia|luty lut:lutego|marzec mar:marca|kwiecien kwi:kwietnia|maj:maja|czerwiec cze:czerwca|lipiec lip:lipca|sierpien sierp:sierpnia|wrzesien wrzes wrz:wrzesnia|pazdziernik pazdz paz:pazdziernika|listopad lis:listopada|grudzien gru:grudnia|wieczor:wieczorem|jtr:jutro'
    .split('|')
    .flatMap((one) => {
      // A group reads "spellings:form", so "sroda sr:srode" has two spellings on the left and the
      // form they stand for on the right. That form is one the tables list, without its accents:
      // for a day the second word of its entry in DAYS ("środę"), for a month the second word in
      // MONTHS ("stycznia"). "Sroda", "sobota" and "niedziela" are among the spellings because
      // DAYS does not hold the plain names of these days. A group needs its colon: without one the
      // form is undefined, and that word would be written into the pair.
      const [ways = '', as] = one.split(':');
      // Each spelling gets a pair of its own: "niedziela niedz nd ndz:niedziele" turns into four,
      // from "niedziela niedziele" to "ndz niedziele". flatMap takes the pairs out of their group,
      // so the join behind it puts a bar between them; with a plain map the pairs of one group
      // would run together with commas. The space does two jobs, parting the spellings here and
      // parting spelling from form in the result, so neither of them may contain one.
      return ways.split(' ').map((way) => `${way} ${as}`);
    })
    .join('|');

/**
 * The order inside an entry counts, as the callbacks read it by position: the English name, the
 * form behind a day's number or "do" ("3 maja", "do maja"), and the form behind "w" ("w maju").
 * The words of PL go through this list too and take just the second form. The short spellings in
 * ALIKE lead to that same form without accents, "wrz" to "wrzesnia", so a change to it belongs in
 * both places. A form is a single word, since spaces part the forms and bars part the months.
 */
const MONTHS =
  'january stycznia styczniu|february lutego lutym|march marca marcu|april kwietnia kwietniu|may maja maju|june czerwca czerwcu|july lipca lipcu|august sierpnia sierpniu|september września wrześniu|october października październiku|november listopada listopadzie|december grudnia grudniu';
/**
 * The word in front tells a deadline from a date, and the English keeps them apart: "do 3 maja" is
 * "by 3 may", "na 3 maja" is "for 3 may", "w maju" is "in may". In "termin 3 maja na 9" the first
 * number is the day and the second the hour, hence "on 3 may at 9". "3 i 5 maja" says the month
 * once, but the English repeats it, "3 may and 5 may", so that neither number stands without one.
 * A bare hour has to fit {h}: "3 maja 18" gives "3 may at 18:00". The default for the second form
 * keeps slice from meeting undefined.
 */
const months = lines(
  MONTHS,
  ([month, of = '', on]) => `
${of}: ${month}
,${of} $: in ${month}
termin {n} ${of} na [{n}|{t}]: on {n} ${month} at {n}
{n} [. |]${of}: {n} ${month}
{n} ${of} {h} $: {n} ${month} at {h}:00
w ${on}: in ${month}
[do|najpóźniej] {n} ${of}: by {n} ${month}
na {n} ${of}: for {n} ${month}
[od |]{n} [do|-] {n} ${of}: {n} to {n} ${month}
do ${of}: by ${month}
do końca ${of}: by the end of ${month}
[pod |]koniec ${of}: the end of ${month}
przed końcem ${of}: before the end of ${month}
przed {n} ${of}: before {n} ${month}
przed ${of.slice(0, -1)}em: before ${month}
{n} i {n} ${of}: {n} ${month} and {n} ${month}`,
);

/** Days of a month as one says them: "do piętnastego", "15-go". */
const ORDINALS =
  'pierwsz drugi trzeci czwart piąt szóst siódm ósm dziewiąt dziesiąt jedenast dwunast trzynast czternast piętnast szesnast siedemnast osiemnast dziewiętnast dwudziest'.split(
    ' ',
  );
/**
 * The position in this array is the day of the month: the ordinals fill 1 to 20, the first nine of
 * them behind "dwudziestego" fill 21 to 29, and the last two are 30 and 31. An entry put in
 * between would shift the days behind it. Position 0 is falsy, so the form with digits writes {n}
 * where the others write their number. Digits behind "na" are a day from 25 on, as up to 24 they
 * can be an hour: "na 25" is "for the 25th". Blocks start with a line break because the join adds
 * nothing between them.
 */
const dates = [
  '{n}[-|][go|tego|ego|stego|szego|giego]',
  ...ORDINALS.map((one) => `${one}ego`),
  ...ORDINALS.slice(0, 9).map((one) => `dwudziestego ${one}ego`),
  'trzydziestego',
  'trzydziestego pierwszego',
]
  .map(
    (said, d) => `
${said}: on the ${d || '{n}'}th
do ${said}: by the ${d || '{n}'}th
na ${said}: for the ${d || '{n}'}th${d > 24 ? `\nna ${d} $: for the ${d}th` : ''}${d > 23 ? `\n${d} mam: on the ${d}th i have\nprzed ${d} $: before the ${d}th` : ''}`,
  )
  .join('');
/** "Dwie" and "o drugiej" are 2. */
const numbers = `- ${'jeden dwa|dwie|dwóch trzy|trzech cztery|czterech pięć|pięciu sześć siedem osiem dziewięć dziesięć jedenaście dwanaście trzynaście czternaście piętnaście szesnaście siedemnaście osiemnaście dziewiętnaście dwadzieścia'
  .split(' ')
  .map((one, i) => `${one}|${['ej', 'ą', 'a'].map((end) => ORDINALS[i] + end).join('|')}`)
  .join(' ')}`;

/**
 * "Kupić" knows "kupię", "kup", "kupiłam", "kupione". What stands behind the verb goes with each of them. Without its
 * accents "zrób" is "zrobić" cut short, so most forms follow from the first.
 */
const forms = (way: string) => {
  // The first word is the verb, and what follows goes into rest together with its leading space,
  // so a form is simply root, ending and rest put side by side: "zadzwonić do" parts into
  // "zadzwonić" and " do", and comes back as "zadzwonię do". The verb has to stand first for its
  // forms to be built. In "się uczyć" the first word is "się", which has no infinitive ending, so
  // that way stays just as it is written. The defaults cover an empty way, on which the pattern
  // does not match.
  const [, verb = way, rest = ''] = /^(\S+)(.*)$/.exec(way) ?? [];
  // The root is matched lazily so that the longest ending wins. "Kupować" parts into "kup" and
  // "ować"; a greedy root would take "kupow" and leave "ać", and "kupuję" could not be built from
  // that. When the verb has none of these endings, root and end stay empty and no forms are
  // derived. That is why verbs such as "iść" have their forms written out by hand in the verbs of
  // PL, outside the list that is passed through here. An ending added to this pattern needs a row
  // in the table of endings below as well.
  const [, root = '', end = ''] = /^(.+?)(ować|ywać|ać|ić|yć|eć|ąć)$/.exec(verb) ?? [];
  // Most roots in "-ić" keep an "i" before the endings that start with a vowel: "kupić" has the
  // root "kup" and gives "kupię", "kupienie" and "kupion". Behind "c" or "z" that letter is
  // dropped, so "zapłacić" gives "zapłacę" and "zapłacon", not "zapłacię". The past ending "ił"
  // has its own "i" and does not use this one. For the other infinitive endings the value is
  // empty, and their rows in the table do not read it.
  const soft = end === 'ić' && !/[cz]$/.test(root) ? 'i' : '';
  const [does = '', did = ''] =
    {
      ować: ['uję uj owanie owania', 'ował owan'],
      ywać: ['uję uj ywanie ywania', 'ywał ywan'],
      ać: ['am aj anie ania', 'ał an'],
      ić: [`${soft}ę ${soft}enie`, `ił ${soft}on`],
      yć: ['ę ycie ycia', 'ył on'],
      eć: ['', 'ał'],
      ąć: ['', 'ął ęł ęt'],
    }[end] ?? [];
  // The check for empty endings matters because splitting an empty string gives one empty piece,
  // not none: without it "obejrzeć", which has no present endings, would get the bare root
  // "obejrz" as a form. The extra letters go on only behind "ł", "n" or "t", the stems that still
  // need a person or gender, and they go in before rest, so "zadzwonić do" gives
  // "zadzwonił[em|am|e|y|a|o] do". Put behind rest, they would end up on "do" instead of on the
  // verb.
  const all = (ends: string, more = ''): string[] =>
    end && ends ? ends.split(' ').map((one) => root + one + (/[łnt]$/.test(one) ? more : '') + rest) : [];
  // The way as written comes first, so it is kept even if nothing could be derived from it; the
  // done forms are an empty list then. Verbs in "-ić" and "-yć" also get the bare root as a
  // command: "zrobić pranie" adds "zrob pranie". The root must have more than two letters, which
  // lets "kup" through but keeps scraps such as "um" from "umyć" from becoming a form. "Ywać"
  // starts with the same letter but fails the test, as its "y" is not followed by "ć". Doing and
  // done are kept apart because many verbs have two English sides, as in "buy=bought".
  return {
    does: [way, ...all(does), ...(/^[iy]ć/.test(end) && root.length > 2 ? [root + rest] : [])],
    did: all(did, '[em|am|e|y|a|o]'),
  };
};

/** What is left of "10 minut rozciągania" or "2h matmy" is a name by itself. */
const ALONE = Object.fromEntries(
  'rozciągania rozciąganie|biegania bieganie|czytania czytanie|pisania pisanie|sprzątania sprzątanie|gotowania gotowanie|przygotowań przygotowania|spaceru spacer|treningu trening|jogi joga|medytacji medytacja|nauki nauka|pracy praca|matmy matma|matematyki matematyka|fizyki fizyka|chemii chemia|biologii biologia|historii historia|angielskiego angielski|polskiego polski|niemieckiego niemiecki|hiszpańskiego hiszpański|francuskiego francuski|lekach leki|urodzinach urodziny|spotkaniu spotkanie|wizycie wizyta|praniu pranie|czynszu czynsz|zakupach zakupy'
    .split('|')
    .map((one) => one.split(' ')),
) as Record<string, string>;

/**
 * Polish stands left of a colon and its English right of it, and the generated days, months and
 * dates come before the entries written by hand. Half past counts back from the coming hour
 * through {n-1}: "wpół do 8" gives "at 7:30", and "wpół do 1" gives "at 12:30", since numberFor
 * turns 0 into 12. The verb pattern also takes infinitives typed without accents, such as "kupic",
 * so its lookahead shuts out nouns that end alike ("plac", "sieć") and its lookbehind those in
 * "-ość". In say, ALONE is spread first, so a key written below it wins over the same key there.
 */
export const PL: Speech = {
  when: `${days}
${months}
${dates}
dziś*: today
{x}: on {x}
{x} rano: on {x} in the morning
{x} [godz*|g|g .|godz .] {h}: on {x} at {h}:00
[do|na|najpóźniej] {x}[ $|]: by {x}
na {x} [godz*|g|godz .|o] {h}: on {x} at {h}:00
od {x} do {x}: from {x} to {x}
od {x}: from {x}
od jutra: from tomorrow
jutro, jutrzejsz*: tomorrow
na jutro: for tomorrow
na [dziś*|wieczór]: for today
do jutra: by tomorrow
do jutra do [{n}|{t}], jutro do [{n}|{t}]: by {n} tomorrow
do południa: by noon
od południa: from 12:00
do północy: by midnight
od {n} do południa: from {n} to 12:00
od {n} do północy: from {n} to 24:00
pojutrze: the day after tomorrow
dziś* {h} $: today at {h}:00
jutro {h} $: tomorrow at {h}:00
pojutrze {h}: the day after tomorrow at {h}:00
wczoraj: yesterday
dziś* rano: this morning
dziś* po południu: this afternoon
[na |]dziś* [wiecz*|w nocy]: tonight
jutro [rano|z rana]: tomorrow morning
jutro w południe: tomorrow at noon
jutro po południu: tomorrow afternoon
jutro wiecz*: tomorrow evening
rano, z [samego |]rana, przed południem: in the morning
po południu: in the afternoon
wieczorem: in the evening
w nocy: at night
w południe, [ok|około] południa: at noon
na popołudnie: this afternoon
[mam |]woln* popołudnie: afternoon
[mam |]woln* wieczór: evening
o północy: at midnight
po śniadaniu: after breakfast
po [obiedzie|lunchu]: after lunch
po kolacji: after dinner
przed [snem|spaniem]: before bed
po [robocie|pracy]: after work
po [lekcjach|szkole]: after class
przed pracą: before work
codziennie, co dzień, każdego dnia, ^dziennie: every day
[codziennie|co] rano, każdego ranka: every morning
codziennie [wieczorem|przed snem], co wieczór, każdego wieczor*: every evening
codziennie po [obiedzie|południu], każdego popołudnia: every afternoon
co tydzień, każdego tygodnia: every week
co miesiąc, każdego miesiąca: every month
co kwartał: every 3 months
tylko pół godzin*: only 30 minutes
tylko godzin*: only 1 hour
tylko {n} min*: only {n} minutes
tylko {n} godz*: only {n} hours
[|do ]{n}[| .] każdego miesiąca, każdego {n}[| dnia miesiąca], {n} dnia miesiąca, zawsze {n}: on the {n}th of every month
co [drugi dzień|2 dni]: every other day
co trzeci dzień: every 3 days
co miesiąc [do |]{n}: on the {n}th of every month
[w |]ostatni* dni* miesiąca: on the last day of the month
wieczorami: every evening
jutro [albo|lub] pojutrze: by the day after tomorrow
co [drugi tydzień|2 tygodnie]: every two weeks
co {n} dni: every {n} days
co {n} tyg*: every {n} weeks
co {n} mies*: every {n} months
co {n} [godz*|h]: every {n} hours
co {n}h: every {n}h
w dni robocze, [pon|pn]-pt: on weekdays
pon-czw: every monday, tuesday, wednesday and thursday
w weekendy, [co|w każdy] weekend: every weekend
[w |]weekend: this weekend
na weekend: for the weekend
po weekendzie: next monday
[do weekendu|przed weekendem]: by friday
[do końca dnia|do wieczora]: by today
[w |][przyszły|następny] weekend: next weekend
w tym tyg*, ten tydzień: this week
od [przyszłego|następnego] tyg*: from next week
w [przyszłym|następnym] tyg*, [przyszły|następny] tydzień: next week
na następny tydzień: for next week
w tym miesiącu: this month
w [przyszłym|następnym] miesiącu: next month
w tym roku: this year
w przyszłym roku: next year
do końca tyg*: by the end of the week
do końca roku: by the end of the year
[pod |]koniec tygodnia: the end of the week
do końca miesiąca: by the end of the month
[pod |]koniec miesiąca: the end of the month
przed końcem miesiąca: before the end of the month
w wigilię: on christmas eve
przed świętami, do świąt: before christmas
przed {n}[-|][tym|ym|stym]: before the {n}th
po {n}[-|][tym|ym|stym], po {w}: after the {n}th
wszystkich świętych: 1 november
za tydzień: in a week
za miesiąc: in a month
za godzin*: in an hour
za pół godzin*: in 30 minutes
w ciągu {n} dni: within {n} days
za {n} dni: in {n} days
za {n} tyg*: in {n} weeks
za {n} mies*: in {n} months
za {n} [godz*|h]: in {n} hours
za {n} min*: in {n} minutes
[mam|mamy|w terminie|termin] {n} dni, {n} dni mam: within {n} days
dzień [wcześniej|przed]: the day before
{n} [godz*|h] wcześniej: {n} hours beforehand
wcześniej, przed tym, przedtem: beforehand
[tak |]o {o}, [o |]godz* [. |]{o}, na {h}: at {n}
na {o} do: at {n} am to
[tak |]o {t}, [o |]godz* [. |]{t}, na {t}: at {n}
[o |][{o}|{t}] [rano|z rana]: at {n} am
[o |][{o}|{t}] wieczorem, o [{o}|{t}] [po południu|w nocy]: at {n} pm
[o |][wpół|w pół] do {o}: at {n-1}:30
[na |]kwadrans po {o}: at {n}:15
za kwadrans {o}: at {n-1}:45
za 10 {o}: at {n-1}:50
za 5 {o}: at {n-1}:55
o {o} trzydzieści: at {n}:30
[koło|około|ok .|ok] [{h}|{t}], [o |][{h}|{t}]-ej: around {n}
od {n} do [{n}|{t}], od {t} do [{t}|{n}]: from {n} to {n}
o {o} [potrwa |trwa |]do [{n}|{t}], między [{n}|{t}] a [{n}|{t}]: from {n} to {n}
{t} do [{n}|{t}], {n} do {t}: from {n} to {n}
od [{n}|{t}]: from {n}
od {n} godz*: for {n} hours
dziś* do [{n}|{t}]: by {n} today
do {n} tej: by {n}:00
[praca|pracuję|pracować|popracować] do {n}: work until {n}:00
[zajęcia|wykład|lekcje|lab] do {n}: class until {n}:00
uczyć się do {n}: study until {n}:00
[czynn*|otwart*] do {n}: closes at {n}:00
czynn*, otwart*, odbierają, przyjmuj*, wydają: is open
do {n}: until {n}
do {t}: by {t}
{t}: {t}
{r}: from {r}
[str|strony|strona|s .|zad|zadania|ćwicz*|rozdziały|tematy|lekcje] {r}: pages {r}
[str|zad|ćw] {n} {n}: pages {n} and {n}
[str|zad|ćw] {n} {n} {n}: pages {n}, {n} and {n}
{n} zł: {n} zł
o {n} zł: about {n} zł
po {o}: after {n}:00
po {t}: after {n}
przed {n}: before {n}
przed {t}: by {n}
budzik na {n}: alarm at {n}:00
najpóźniej[ do|], nie później niż: by
przed: before
pół [godzin*|godz|h]: 30 minutes
trzy kwadranse: 45 minutes
kwadrans: 15 minutes
[przez |]cały dzień: 8 hours
{n} [o|godz*|godz .] [{o}|{t}]: on the {n}th at {n}
{x} od {n} do {n}: on {x} {n}:00 to {n}:00
zawsze: always
[półtorej|półtora] [godzin*|h]: 90 minutes
godzin*: 1 hour
{n} [godz*|h|g|g .|godz .][ roboty|]: {n} hours
{n} [min*|min .]: {n} minutes
{n} dni: {n} days
{n} tyg*: {n} weeks
[około|ok .|ok|jakieś|koło|ze|z] {n} [godz*|h]: about {n} hours
[około|ok .|ok|jakieś|koło|ze|z] {n}h: about {n}h
[około|ok .|ok|jakieś|koło|ze|z] {n} min*: about {n} minutes
[z|tak z|jakaś|jakąś|koło] godzin*: about 1 hour
[z|tak z] półtorej godz*: about 90 minutes
[na|przez|po] {n} min*: for {n} minutes
[na|przez|po] {n} [godz*|h]: for {n} hours
[na|przez|po] {n}h: for {n}h
[przez|na|po] godzin*: for 1 hour
[przez|na|po] pół godzin*: for 30 minutes
[na|dla] {n} os*: for {n} people
dojazd {n} min*, {n} min* [dojazdu|drogi]: leave {n} minutes to get there
przez: for
przez tydzień: for a week
za pół roku: in 6 months
musi być [gotow* |][na|w|do]: due
około, ok ., mniej więcej: about
raz dziennie: once a day
raz [w|na] ty*: once a week
raz [w|na] mies*: once a month
raz na {n} tyg*: every {n} weeks
raz na {n} dni: every {n} days
{n} [razy|x] [w |na |]ty*: {n} times a week
{n} [razy|x] w mies*: {n} times a month
{n} [razy|x] dziennie: {n} times a day
raz: once
{n} [razy|x]: {n} times
[,|][po |]{n} dziennie: {n}-pack every day
dziennie: a day
dziennik*: log
tygodniowo, na tydzień, w tygodniu: a week
miesięcznie, na miesiąc: a month
w roku: a year
najwyżej, maksymalnie, max, maks: at most
[co najmniej|przynajmniej|min .|minimum]: at least
[do|termin] oddania, termin, deadline: due
kiedyś[ tam|], jak będzie czas: someday
[a |i |]potem, a później: then
teraz, zaraz, od razu: now
później: later
`,
  lead: `
muszę, musimy, trzeba, trza, wypadałoby, powinienem, powinnam, powinniśmy, mam do zrobienia, miałem, miałam: i have to
chcę, chciałbym, chciałabym, chcemy, planuję: i want to
potrzebuję, potrzebujemy, potrzebne: i need
przypomnij mi[ żeby| ,żeby| ,że| o|], [przypomnij|przypomnienie][ o|], [mi |]przypomnieć[ mi|][ o|], przypominaj[ mi|][ o|]: remind me to
[pamiętać|pamiętaj][ żeby| o|], nie [zapomnieć|zapomnij][ o|]: don't forget to
proszę, poproszę, [czy |]możesz: please
uff, - wszystko, no, najlepiej, więc, w końcu, wreszcie, koniecznie, jeszcze, też, właśnie, już, tylko, dopiero, jednak, by, kiedyś, tak, zejdzie, pewnie, może, szybko, pilnie, pilne, sobie, tam, ten, ta, te, tego, tej, tych: -
`,
  verbs: `
odwołan[y|a|e]: is cancelled
${verbs(
  `kupić, dokupić, kupować: buy=bought
zadzwonić do, zadzwonić, dzwonić do, dzwonić: call
napisać maila do, napisać do, wysłać maila do, wysłać mail do: write to=wrote to
napisać, pisać: write=wrote
zapłacić za, zapłacić, płacić, opłacić, przelać, wpłacić: pay=paid
zrobić, robić: do=did
skończyć, dokończyć, ukończyć, zakończyć: finish
posprzątać, sprzątać, umyć, myć, wymyć, wyczyścić, czyścić: clean
pozmywać, umyć naczynia, zmywać: do the dishes=did the dishes
wyprać, uprać: wash
się uczyć: study
zrobić pranie, wstawić pranie, nastawić pranie: do the laundry=did the laundry
odkurzyć, odkurzać: vacuum
wyprasować, prasować: iron
wyrzucić śmieci: take out the bins=took out the bins
wyrzucić: throw away=did
ugotować, gotować, zrobić obiad, zrobić kolację: cook
uczyć się do, nauczyć się na, uczyć się na, przygotować się do: study for the=studied for the
uczyć się, nauczyć się: study=studied
powtórzyć, powtarzać: revise
przeczytać, poczytać, czytać: read=did
oddać, złożyć: submit=submitted
oddać książki, oddać książkę, zwrócić: return
odbierać, odebrać: pick up
wysłać, wysyłać, przesłać: send=sent
zarezerwować, rezerwować: book
umówić się do, umówić się na, umówić wizytę, umówić, zapisać się do: book an appointment with the=booked the
zapisać się na, zapisać, zarejestrować: register for=registered for
zamówić, zamawiać: order
umówić się: book an appointment=booked an appointment
zapisać się: register
odpisać na, odpisać: reply to=replied to
odwołać, odwoływać, anulować, wypowiedzieć: cancel
przełożyć, przekładać, przenosić: move
pominąć, odpuścić: skip
przygotować: prepare
wymienić, zmienić: change
dodać, dorzucić: add
zapytać, spytać: ask
powiadomić, zawiadomić, uprzedzić, powiedzieć, dać znać: tell
podpisać: sign
wydrukować, drukować: print
przedłużyć, wyrobić, odnowić: renew
sprawdzić, sprawdzać: check
obejrzeć, oglądać: watch
pogadać z, porozmawiać z: talk to
spotkać się z, spotkać się: meet=met
odwiedzić, wpaść do: visit
pobiegać, biegać: run=ran
pływać, popływać: swim=swam
poćwiczyć, ćwiczyć: exercise
grać na, pograć na: practise
rozciągać się, rozciągać: stretch
podlać, podlewać: water
nakarmić, karmić: feed=did
spakować, spakować się, pakować: pack
pracować nad, popracować nad, posiedzieć nad, siedzieć nad: work on
zabrać: take=took
złożyć wniosek o, aplikować na: apply for=applied for`,
  forms,
)}
dzwonię, telefon do, zadzwonić po: call
[mail|wiadomość|napiszę] do, napisz [maila |]do: write to
napisz, napiszę, piszę: write
zakupy[ spożywcze|], [zrobić|zrób] zakupy: grocery shopping
zrobić [zadania|zadanie]: do exercises
zacząć, zacznij, zacznę, [zabrać|wziąć] się za: start
ogarnąć, ogarnij, ogarnę: tidy
zmywanie, naczynia, pozmywaj: do the dishes
[wynieść |wynieś |]śmieci: take out the bins
nauka [do|na], powtórka [do|z], przygotowanie do: study for the
nauka, nauki, powtórka: study
odbierz, odbiorę, odbiór, [iść|pójść|skoczyć|pojechać] po: pick up
zawieźć, zawieź, odwieźć, odwieź, zanieść, zanieś, zabierz, wziąć, weź, wezmę, brać: take
wziąłem, wzięłam, wzięte: took
wyślij, wyślę, prześlij: send
odpowiedzieć[ na|], odpowiedz: reply to
przesunąć, przesunięt*, przesuń, przenieść, przenieś, przeniosę: move
usunąć, usuń, skreśl: delete
zrezygnować z: cancel
[iść|pójść|pójdę|idę|pojechać|jechać|jadę] do: go to the
[iść|pójść|idę|pójdę|wyjść] na: go for a
iść, pójść, idę, jechać, pojechać, jadę, pójdę, pojadę: go
być w domu: be at home
być: be there
[wyprowadzić|wyprowadź] psa, [spacer|wyjść|wyjdź] z psem: walk the dog
iść spać, położyć się[ spać|]: go to bed
wstać, wstań, wstaję, pobudk*: get up
oddaję: submit
`,
  words: `
${lines(MONTHS, ([, of]) => `[na|za] ${of}: issue`)}
i, oraz, a: and
lub, albo: or
ale: but
bo[ potem|], ponieważ: because
^czy: do i
po drodze[ do domu| z pracy|]: after that
mogę: can i
chyba: maybe
bez: no
dłużej [pracować|pracuję|w pracy]: work longer
zanim, nim: before
było: it was
zapomniał*[ o|]: i forgot
pokaż[ mi|][ plan|]: what do i have
termin [w|u]: appointment at
ma [imieniny|urodziny] {n}, [imieniny|urodziny] ma {n}: birthday on the {n}th
ma [imieniny|urodziny]: birthday
jeśli, jak: if
[,|]żeby: to
z, ze: with
dla, na, za: for
[tylko |]dla [mnie|siebie]: relaks
do: to
w, we: in
u, przy: at
od: from
po: after
o: about
mój, moja, moje, moją, mojego, mojej, swoje: my
nie: not
nie ma: no
nie odbier*: doesn't answer
jest, to: is
są: are
^mam, ^mamy: i have
mam: -
nie mam: i have no
kiedy: when
co: what
coś: something
on, ona, oni, one: they
przyj[dzie|edzie|dą|adą]: is coming
wszystko[ na dziś*|]: everything
wszystko inne, całą resztę, cała reszta: everything else
reszt[a|ę|y]: the rest
został[a|o|y][ mi|]: left
zrobię to, to zrobię: do it
zostaw* na dziś* tylko: move everything to tomorrow except
nie [skończył*|zrobił*|zdążył*]: i did not finish
gotow*, załatwion*, z głowy, odhacz*: done
pół, połow[ę|y]: half
zamiast {n} o: instead of {n}:00 at
[przełóż|przesuń|przenieś] to na: move it to
[obudził* się|wstał*][ dopiero|]: i woke up
pół dnia: half a day
[jestem |]w połowie, połowa: half done
odwołał*, odpada*, [nie |]się [nie |]odbędzie, odwołali: is cancelled
[zajmie |trwa |potrwa |]dłużej, [zajmuje|zajmie] więcej czasu: takes longer
zajmie, potrwa, trwa, zajmuje: takes
[zajmie|potrwa] jeszcze {n} godz*, [zajmie|potrwa] {n} godz* dłużej: takes another {n} hours
nie zdążę[ z| na|], nie dam rady[ z|]: can't do
kończę [pracę |]o {n}, kończę o {t}: i stop at {n}
nie [pracuję|planuj nic], nic nie [planuj|robię|planuję], [mam |]wolne, dzień wolny, urlop: day off
najpierw: first
nie [ma|będzie] mnie, mnie nie ma, wyjeżdżam: i am away
nie dziś*: not today
[ul|prof|al] .: nr
rower*: bike
[na |]kiedy mam, o której[ mam| jest|], na kiedy jest: when is
kiedy mam [wolne|czas], kiedy jestem woln*: when am i free
co mam, co [jest|mam] w planie,  co jest, jakie mam plany, jaki [mam|jest] plan: what do i have
ile mam: how many do i have
jestem: i am
[źle|nie] spał*, spał* {n} godz*, nie śpię od {n}: i slept badly
chory, chora: sick
świetnie, super: great
jakoś: sometime
zamiast, a nie: instead of
[a nie |nie |zamiast ][od|o|na|do] {o}, a nie {o}: instead of {n}:00
[a nie |nie |zamiast ][od|o|na|do] {t}, a nie {t}: instead of {n}
oprócz, poza: except
nie mogę: i can't
dzięki, dziękuję: thanks
cześć, hej, dzień dobry: hello
dodaj do zakupów, dodaj do listy, dopisz do listy: shopping list :
do listy[ zakupów|], na listę[ zakupów|]: to the shopping list
lista zakupów: the shopping list
skończył[|o|a|y] [mi |nam |]się[ mi| nam|], się skończył*, nie ma już, brakuje: we are out of
[się kończy|kończy się|kończy mi się|się kończą|kończą się|ważn*|wygasa]: expires
[przełożon|przesunięt][y|a|e][ na|], [przesunęli|przełożyli|przenieśli][ mi|][ na|]: now
wychodzę: leave
wracam, wrócę, będę w domu: back
cofnij, przywróć: undo
wyjazd, odjazd, odlot, wylot, przylot: departure
dentyst*, dentyści*: dentist
lekarz*, doktor*, okulist*, ortodont*, ginekolog*, dermatolog*, kardiolog*: doctor
wizyt* u: appointment with the
wizyt*: appointment
badani*, szczepieni*: checkup
fizjoterap*, rehabilitacj*: rehab
weterynarz*: vet
fryzjer*: hairdresser
rozmow* [o pracę|kwalifikacyjn*]: interview
spotkani*, zebrani*: meeting
call, rozmow*: call
zajęci*: class
lekcj*, korepetycj*, korki, kurs*: lesson
wykład*: lecture
ćwiczeni*: tutorial
seminari*: seminar
egzamin*, matur*: exam
kolokwi*, kolos*, kartków*, sprawdzian*, spr, test*: test
[zadani*|prac*] domow*, zadanie z, lekcje, zada*: homework
esej*, wypracowan*: essay
magisterk*, licencjat*, prac* [magistersk*|licencjack*], inżynierk*: thesis
prezentacj*, referat*: presentation
raport*, sprawozdani*: report
slajd*: slides
cv, podanie, wniosek: application
rozdziały, rozdziałów: chapters
rozdział*: chapter
stron, strony: pages
[str|strona|zad]: page
książk*: book
faktur*: invoice
przelew, składk*, opłat*, rat[a|ę]: bill
rachun*: bill
czynsz*: rent
urząd*, urzęd*: council
poczt*: post office
aptek*: pharmacy
lek, leki, leków, lekach, tabletk*: medication
recept*: prescription
bilet*: tickets
prani*: laundry
kuchni*: kitchen
łazienk*: bathroom
kwiat*, rośl*: plants
auto, auta, samoch*: car
śniadani*: breakfast
obiad*: lunch
kolacj*: dinner
piwo z: drinks with
kaw*: coffee
siłowni*, siłk*: gym
trening*: workout
basen*: swimming
spacer*: walk
piłk*: football
jog*: yoga
prac*: work
zmian*, dzienn[e|y], dniówk*, nock*: shift
szkoleni*: training
szkoł*: school
urodzin*, imienin*: birthday
prezent*: present
imprez*: party
wesel*, ślub*: wedding
kino, kina: cinema
film*: movie
koncert*: concert
teatr*: theatre
pociąg*: train
mama, mamy, mamie, mamę, mamą: mum
mail*: email
`,
  food: 'mlek*, chleb*, bułk*, [jajk*|jaj|jaja], masł*, [ser|sera|serek], owoc*, warzyw*, ryż*, makaron*, mąk*, cuk[ier|ru], sól, kasz*, płatk*, kurczak*, mięs[o|a], szynk*, kiełbas*, ryb[a|ę], ziemniak*, cebul*, czosn*, marchew*, pomidor*, ogór*, sałat*, jabłk*, banan*, cytryn*, śmietan*, jogurt*, drożdż*, sok*, wod[a|ę|y], herbat*, win[o|a], piw[o|a], pias[ek|ku], czekolad*, ciast*, lody, pieczywo, karm[a|ę|y], żwirek, pieluch*, chusteczk*, papier[ toaletowy|], proszek[ do prania|], płyn do [naczyń|prania], myd[ło|ła], szampon*, pasta do zębów, worki, żarówk*, bateri*, świeczk*',
  verb: /^(?:|[^\p{L}]|i|oraz|a|potem|muszę|musze|trzeba|mam|chcę|chce|rano|jutro|dziś|dzisiaj|wieczorem|wcześniej|mi) (?!noc|moc|sieć|nić|nic|plac|koc|pami|chęć)\p{L}+(?:[aeyiąę]ć|(?<!o)ść|źć|[aiy]c|(?:dzie|pie|nie[sz]|je?s|[il]ez)c)$/iu,
  verbFree: true,
  many: /(?:ów|[ieyń]|ek)$/,
  numbers,
  alike: ALIKE,
  say: {
    ...ALONE,
    of: 'z',
    Waiting: 'Oczekiwanie',
    'write down the first three steps': 'zapisz pierwsze trzy kroki',
    Stage: 'Etap',
    'core concepts': 'podstawy',
    'problem sets': 'zadania',
    'past papers and weak spots': 'dawne arkusze i słabe punkty',
    'review and recall': 'powtórka',
    'Kept free': 'Czas wolny',
    Shift: 'Zmiana',
    zaczynam: 'Praca',
    Shopping: 'Zakupy',
    'Day off': 'Dzień wolny',
    Day: 'Dzień',
    Replan: 'Plan na nowo',
  },
};
