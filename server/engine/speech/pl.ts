// Polish as people type it, and what it means in the English that the rules read.
import { lines, type Speech } from './speech.ts';

/** "w {~}, na {~}" for each way to name a thing. */
const each = (ways: string, names: readonly string[]): string =>
  names.flatMap((name) => ways.split(', ').map((way) => way.replace('~', name))).join(', ');

/** Each day as one says it alone, behind "w", "do" and "przed", all of them, and its short forms. */
const DAYS =
  'monday poniedziałek poniedziałek poniedziałku poniedziałkiem poniedziałki pon pn|tuesday wtorek wtorek wtorku wtorkiem wtorki wt|wednesday środa środę środy środą środy śr|thursday czwartek czwartek czwartku czwartkiem czwartki czw|friday piątek piątek piątku piątkiem piątki pt|saturday sobota sobotę soboty sobotą soboty sob|sunday niedziela niedzielę niedzieli niedzielą niedziele nd ndz';
const days = lines(DAYS, ([day = '', name = '', on = '', of = '', before = '', all = '', ...short]) => {
  const ons = [on, ...short];
  return `
${each('~, ~ .', [name, ...ons])}: ${day}
${each('~ {h} $', [name, ...ons])}: ${day} at {h}:00
${each('w ~, we ~, w ~ .', ons)}: on ${day}
${each('w ~ {h} $, we ~ {h} $', ons)}: on ${day} at {h}:00
${each('na ~ {h} $', ons)}: on ${day} at {h}:00
${all} {h} $, w ${all} {h} $: every ${day} at {h}:00
${each('na ~, na najbliższ* ~', ons)}: for ${day}
ten ${on}, tę ${on}, w t* ${on}, w najbliższ* ${on}: this ${day}
${each('przyszł* ~, następn* ~, w przyszł* ~, w następn* ~, w kolejn* ~', [on])}: next ${day}
na przyszł* ${on}, na następn* ${on}: for next ${day}
${on} za tydzień, w ${on} za tydzień, we ${on} za tydzień, za tydzień w ${on}, za tydzień we ${on}: a week on ${day}
do ${of}, najpóźniej w ${on}, najpóźniej we ${on}: by ${day}
do przyszł* ${of}, do następn* ${of}: by next ${day}
przed ${before}: before ${day}
od ${of}: from ${day}
z ${of}: of ${day}
${each('co ~, każd* ~, w każd* ~, zawsze w ~', [on])}, w ${all}, we ${all}, ${all}: every ${day}
co drug* ${on}, w co drug* ${on}: every other ${day}
${each('~ rano, w ~ rano, we ~ rano', ons)}: ${day} morning
${each('~ po południu, w ~ po południu, we ~ po południu', ons)}: ${day} afternoon
${each('~ wiecz*, w ~ wiecz*, we ~ wiecz*', ons)}: ${day} evening
${lines(DAYS, ([last, , , to]) => `od ${of} do ${to}: ${day + last === 'mondayfriday' ? 'on weekdays' : `from ${day} to ${last}`}`)}`;
});

const MONTHS =
  'january stycznia styczeń styczniu|february lutego luty lutym|march marca marzec marcu|april kwietnia kwiecień kwietniu|may maja maj maju|june czerwca czerwiec czerwcu|july lipca lipiec lipcu|august sierpnia sierpień sierpniu|september września wrzesień wrześniu|october października październik październiku|november listopada listopad listopadzie|december grudnia grudzień grudniu';
/** Days of a month as one says them: "do piętnastego". */
const ONES = 'pierwszego drugiego trzeciego czwartego piątego szóstego siódmego ósmego dziewiątego'.split(
  ' ',
);
const DATES = [
  ...ONES,
  ...'dziesiątego jedenastego dwunastego trzynastego czternastego piętnastego szesnastego siedemnastego osiemnastego dziewiętnastego dwudziestego'.split(
    ' ',
  ),
  ...ONES.map((one) => `dwudziestego ${one}`),
  'trzydziestego',
  'trzydziestego pierwszego',
];
const months = lines(
  MONTHS,
  ([month, of = '', name = '', on]) => `
${of}, ${name}: ${month}
${each('{n} ~, {n} . ~', [of, name, name.slice(0, 3)])}: {n} ${month}
{n} ${of} {h} $: {n} ${month} at {h}:00
w ${on}: in ${month}
do {n} ${of}: by {n} ${month}
na {n} ${of}: for {n} ${month}
od {n} do {n} ${of}, {n} do {n} ${of}, {n} - {n} ${of}: {n} to {n} ${month}
do końca ${of}: by the end of ${month}
koniec ${of}, pod koniec ${of}: the end of ${month}
przed końcem ${of}: before the end of ${month}`,
);
const dates = DATES.map((date, d) => {
  const said = [date, ...['-go', 'go', '-tego', 'tego'].map((end) => d + 1 + end)];
  return `
${said.join(', ')}: on the ${d + 1}th
${each('do ~', said)}${d > 23 ? `, do ${d + 1} $` : ''}: by the ${d + 1}th
${each('na ~', said)}: for the ${d + 1}th${d > 23 ? `\n${d + 1} mam: on the ${d + 1}th i have` : ''}`;
}).join('');

/** "O ósmej", "za kwadrans ósma", "wpół do ósmej" */
const hours = lines(
  'pierwszej|drugiej|trzeciej|czwartej|piątej|szóstej|siódmej|ósmej|dziewiątej|dziesiątej|jedenastej|dwunastej|trzynastej|czternastej|piętnastej|szesnastej|siedemnastej|osiemnastej|dziewiętnastej|dwudziestej',
  ([at = ''], i) => {
    const is = at === 'drugiej' ? 'druga' : at.replace(/ej$/, 'a');
    const before = i || 12;
    return `
${each('o ~, na ~, tak o ~', [at])}, godzina ${is}: at ${i + 1}:00
o ${at} rano: at ${i + 1} am
o ${at} wieczorem, o ${at} po południu: at ${i + 1} pm
${each('o wpół do ~, wpół do ~, o w pół do ~, w pół do ~', [at, `${i + 1}`])}: at ${before}:30
o ${at} trzydzieści: at ${i + 1}:30
kwadrans po ${at}: at ${i + 1}:15
za kwadrans ${is}: at ${before}:45
za dziesięć ${is}, za 10 ${is}: at ${before}:50
do ${at}: until ${i + 1}:00
od ${at}: from ${i + 1}:00
po ${at}: after ${i + 1}:00
przed ${at}: before ${i + 1}:00
koło ${at}, około ${at}: around ${i + 1}:00`;
  },
);

/**
 * Verbs with the forms people type: "kupić: buy=bought" knows "kupię", "kup", "kupiłam", "kupione". What stands behind
 * the verb goes with each of them. Without its accents "zrób" is "zrobić" cut short, so most forms follow from the first.
 */
function verbs(table: string): string {
  const out: string[] = [];
  for (const line of table.trim().split('\n')) {
    const [said = '', means = ''] = line.split(': ');
    const [en = '', past = en.replace(/^(\w+?)(e?)(?= |$)/, '$1ed')] = means.split('=');
    const forms: string[] = [];
    const did: string[] = [];
    for (const way of said.split(', ')) {
      const [, verb = way, rest = ''] = /^(\S+)(.*)$/.exec(way) ?? [];
      const add = (to: string[], root: string, ends: string): void => {
        for (const end of ends.split(' ')) to.push(root + end + rest);
      };
      forms.push(way);
      const [, root = '', end] = /^(.+)(ować|ywać|ać|ić|yć|eć|ąć)$/.exec(verb) ?? [];
      if (end === 'ować' || end === 'ywać') add(forms, root, 'uję uj owanie owania');
      else if (end === 'ać') add(forms, root, 'am aj anie ania');
      else if (end === 'ić' || end === 'yć')
        add(
          forms,
          root,
          `${end === 'ić' && !/[cz]$/.test(root) ? 'ię' : 'ę'}${root.length > 2 ? ' ' : ''}`.trimEnd(),
        );
      if ((end === 'ić' || end === 'yć') && root.length > 2) forms.push(root + rest);
      if (!end) continue;
      const vowel = end === 'eć' ? 'a' : end.slice(0, -1);
      add(did, root, end === 'ąć' ? 'ąłem ęłam ęte ęty ęta' : `${vowel}łem ${vowel}łam`);
      if (/ać$/.test(end)) add(did, root, `${vowel}ne ${vowel}ny ${vowel}na`);
      else if (end === 'ić' || end === 'yć') {
        const soft = end === 'ić' && !/[cz]$/.test(root) ? 'i' : '';
        add(did, root, `${soft}one ${soft}ony ${soft}ona`);
      }
    }
    out.push(`${forms.join(', ')}: ${en}`);
    if (did.length) out.push(`${did.join(', ')}: ${past}`);
  }
  return out.join('\n');
}

/** What is left of "10 minut rozciągania" or "2h matmy" is a name by itself. */
const ALONE = Object.fromEntries(
  'rozciągania rozciąganie|biegania bieganie|czytania czytanie|pisania pisanie|sprzątania sprzątanie|gotowania gotowanie|przygotowań przygotowania|spaceru spacer|treningu trening|jogi joga|medytacji medytacja|nauki nauka|pracy praca|matmy matma|matematyki matematyka|fizyki fizyka|chemii chemia|biologii biologia|historii historia|angielskiego angielski|polskiego polski|niemieckiego niemiecki|hiszpańskiego hiszpański|francuskiego francuski|instagrama instagram|tiktoka tiktok|lekach leki|urodzinach urodziny|spotkaniu spotkanie|wizycie wizyta|praniu pranie|czynszu czynsz|zakupach zakupy'
    .split('|')
    .map((one) => one.split(' ')),
) as Record<string, string>;

export const PL: Speech = {
  when: `${days}
${months}
${dates}
${hours}
dziś*: today
{x}: on {x}
w sprawie: about
{x} godz* {h}: on {x} at {h}:00
{x} godz* {t}, {x} godz . {t}: on {x} at {t}
[do|na|najpóźniej] {x}: by {x}
od {x} do {x}: from {x} to {x}
od jutra: from tomorrow
{n} tys .: {n}000
jutro, jutrzejsz*: tomorrow
na jutro: for tomorrow
na dziś*: for today
do jutra: by tomorrow
do jutra do {n}: by {n} tomorrow
do południa: by noon
pojutrze: the day after tomorrow
dziś* {h} $: today at {h}:00
jutro {h} $: tomorrow at {h}:00
pojutrze {h}: the day after tomorrow at {h}:00
wczoraj: yesterday
dziś* rano: this morning
dziś* po południu: this afternoon
dziś* wiecz*, dziś* w nocy: tonight
jutro rano, jutro z rana: tomorrow morning
jutro w południe: tomorrow at noon
jutro po południu: tomorrow afternoon
jutro wiecz*: tomorrow evening
rano, z rana, przed południem: in the morning
po południu: in the afternoon
wieczorem: in the evening
w nocy: at night
w południe: at noon
o północy: at midnight
po śniadaniu: after breakfast
po [obiedzie|lunchu]: after lunch
po kolacji: after dinner
przed [snem|spaniem]: before bed
po robocie: after work
po [lekcjach|szkole]: after class
przed pracą: before work
codziennie, co dzień, każdego dnia: every day
[codziennie|co] rano, każdego ranka: every morning
codziennie wieczorem, co wieczór, codziennie przed snem: every evening
codziennie po [obiedzie|południu]: every afternoon
co tydzień, każdego tygodnia: every week
co miesiąc, każdego miesiąca: every month
co drugi dzień, co [dwa|2] dni: every other day
co [dwa|2] tygodnie, co drugi tydzień: every two weeks
co {n} dni: every {n} days
co {n} tyg*: every {n} weeks
co {n} mies*: every {n} months
co {n} [godz*|h], co {n}h: every {n} hours
w dni robocze, pon-pt, pn-pt: on weekdays
w weekendy, co weekend, w każdy weekend: every weekend
[w |]weekend: this weekend
na weekend: for the weekend
[w |]przyszły weekend, w następny weekend: next weekend
w tym tyg*, ten tydzień: this week
w [przyszłym|następnym] tyg*, [przyszły|następny] tydzień: next week
na następny tydzień: for next week
w tym miesiącu: this month
w [przyszłym|następnym] miesiącu: next month
w tym roku: this year
w przyszłym roku: next year
do końca tygodnia: by the end of the week
[pod |]koniec tygodnia: the end of the week
do końca miesiąca: by the end of the month
[pod |]koniec miesiąca: the end of the month
przed końcem tygodnia: before the end of the week
przed końcem miesiąca: before the end of the month
w wigilię: on christmas eve
przed świętami, do świąt: before christmas
za tydzień: in a week
za dwa tygodnie: in 2 weeks
za dwa dni: in 2 days
za miesiąc: in a month
za godzinę: in an hour
za pół godziny: in 30 minutes
za {n} dni: in {n} days
za {n} tyg*: in {n} weeks
za {n} mies*: in {n} months
za {n} [godz*|h]: in {n} hours
za {n} min*: in {n} minutes
za trzy dni: in 3 days
dzień [wcześniej|przed]: the day before
${['{t}', '{n}']
  .map(
    (
      n,
    ) => `${each('o ~, o godz ~, o godz . ~, godz ~, godz . ~, o godzinie ~, godzina ~, tak o ~', [n])}, na ${n === '{n}' ? '{h}' : n}: at ${n}
${each('o ~ rano, ~ rano, o ~ z rana', [n])}: at ${n} am
${each('o ~ wieczorem, ~ wieczorem, o ~ po południu, o ~ w nocy', [n])}: at ${n} pm`,
  )
  .join('\n')}
${each('koło ~, około ~, ok . ~, ok ~, ~-ej, o ~-ej', ['{h}', '{t}'])}: around {n}
od {n} do [{n}|{t}], od {t} do [{t}|{n}]: from {n} to {n}
między {n} a {n}, między {t} a {t}: between {n} and {n}
od [{n}|{t}]: from {n}
dziś* do {n}: by {n} today
jutro do {n}: by {n} tomorrow
do {n}: until {n}
do {t}: by {t}
{t}: {t}
{n} zł: {n} zł
po [{n}|{t}]: after {n}
przed [{n}|{t}]: before {n}
czynsz do {n}: rent by the {n}th
[zapłacić|rachunek|faktura] do {n}: pay by the {n}th
zanim o {n} zamkną[ sklep|], zanim zamkną sklep o {n}: before the shop closes at {n}
zanim zamkną sklep: before the shop closes
najpóźniej[ do|], nie później niż: by
przed: before
pół [godziny|godz|h]: 30 minutes
kwadrans: 15 minutes
półtorej [godziny|h], półtora godziny: 90 minutes
{n} i pół godziny: {n}.5 hours
godzinę, godzina, godzinka: 1 hour
dwie godziny: 2 hours
trzy godziny: 3 hours
{n} [godz*|h|g], {n} godz .: {n} hours
{n} min*, {n} min .: {n} minutes
{n} dni: {n} days
{n} tyg*: {n} weeks
${each('~ {n} godz*, ~ {n} h', ['około', 'ok .', 'ok', 'jakieś', 'koło'])}: about {n} hours
${each('~ {n} min*', ['około', 'ok .', 'ok', 'jakieś', 'koło'])}: about {n} minutes
z godzinę: about 1 hour
[na|przez|po] {n} min*: for {n} minutes
[na|przez|po] {n} godz*, [na|po] {n} h: for {n} hours
przez godzinę: for 1 hour
przez pół godziny: for 30 minutes
na {n} os*: for {n} people
dojazd {n} min*, {n} min* [drogi|dojazdu], {n} min* na dojazd: leave {n} minutes to get there
przez: for
około, ok ., mniej więcej, jakieś: about
raz dziennie: once a day
raz w tyg*, raz na tydzień: once a week
raz w mies*, raz na miesiąc: once a month
${each('{n} ~ w tyg*, {n} ~ na tydzień, {n} ~ tyg*', ['razy', 'x'])}: {n} times a week
dwa razy w tyg*: twice a week
trzy razy w tyg*: three times a week
{n} [razy|x] dziennie: {n} times a day
dwa razy dziennie: twice a day
trzy razy dziennie: three times a day
raz: once
dwa razy: twice
trzy razy: three times
{n} [razy|x]: {n} times
dziennie: a day
tygodniowo, na tydzień, w tygodniu: a week
miesięcznie, na miesiąc: a month
najwyżej, maksymalnie, max, maks: at most
[do|termin] oddania, termin, deadline: due
kiedyś, jak będzie czas: someday
[a |i |]potem, a później: then
teraz, zaraz, od razu: now
później: later
dwa, dwie: two
trzy: three
cztery: four
pięć: five
sześć: six
siedem: seven
osiem: eight
dziewięć: nine
dziesięć: ten
piętnaście: fifteen
dwadzieścia: twenty
trzydzieści: thirty
`,
  lead: `
muszę, musimy, trzeba, powinienem, powinnam, powinniśmy, mam do zrobienia, miałem, miałam: i have to
chcę, chciałbym, chciałabym, chcemy, planuję: i want to
potrzebuję, potrzebujemy, potrzebne: i need
przypomnij mi[ żeby| ,żeby| ,że| o|], [przypomnij|przypomnienie][ o|]: remind me to
[pamiętać|pamiętaj][ żeby| o|], nie [zapomnieć|zapomnij][ o|]: don't forget to
proszę, poproszę, [czy |]możesz: please
no, najlepiej, dobra, okej, więc, kurczę, w końcu, wreszcie, koniecznie, jeszcze, też, właśnie, już, tylko, dopiero, jednak, chyba, szybko, pilnie, pilne, sobie, tam, ten, ta, te, tego, tej, tych: -
`,
  verbs: `
${verbs(`kupić, dokupić, kupować: buy=bought
zadzwonić do, zadzwonić, dzwonić do, dzwonić: call
napisać maila do, napisać mail do, napisać do, wysłać maila do, wysłać mail do: write to=wrote to
napisać, pisać: write=wrote
zapłacić za, zapłacić, płacić, opłacić: pay=paid
zrobić, robić: do=did
skończyć, dokończyć, ukończyć, zakończyć: finish
zaczynać: start
posprzątać, sprzątać, umyć, myć, wymyć, wyczyścić, czyścić: clean
pozmywać, zmyć naczynia, umyć naczynia, zmywać: do the dishes=did the dishes
wyprać, uprać: wash
się uczyć, się pouczyć, się nauczyć: study
zrobić pranie, wstawić pranie, nastawić pranie: do the laundry=did the laundry
powiesić, rozwiesić: hang=did
odkurzyć, odkurzać: vacuum
wyprasować, prasować: iron
wyrzucić śmieci: take out the bins=took out the bins
wyrzucić: throw away=did
ugotować, gotować, zrobić obiad, zrobić kolację: cook
uczyć się do, pouczyć się do, nauczyć się do, nauczyć się na, uczyć się na, pouczyć się na, przygotować się do: study for the=studied for the
uczyć się, pouczyć się, nauczyć się: study=studied
powtórzyć, powtarzać: revise
przeczytać, poczytać, czytać: read=did
oddać, złożyć: submit=submitted
oddać książki, oddać książkę, zwrócić: return
zaliczyć, zdać: pass
odbierać, odebrać: pick up
wysłać, wysyłać, przesłać: send=sent
zarezerwować, rezerwować: book
umówić się do, umówić się na, umówić wizytę, umówić, zapisać się do: book an appointment with the=booked the
zapisać się na, zapisać, zarejestrować: register for=registered for
zamówić, zamawiać: order
odpisać na, odpisać: reply to=replied to
odwołać, odwoływać, anulować, wypowiedzieć: cancel
przełożyć, przekładać, przenosić: move
pomijać, odpuścić: skip
dodać, dorzucić: add
przygotować: prepare
wydrukować, drukować: print
podpisać: sign
wypełnić, uzupełnić: fill in
przedłużyć, wyrobić, odnowić: renew
naprawić: fix
wymienić, zmienić: change
sprawdzić, sprawdzać: check
obejrzeć, oglądać: watch
zapytać, spytać: ask
pogadać z, porozmawiać z: talk to
zaprosić: invite
spotkać się z, spotkać się: meet=met
odwiedzić, wpaść do: visit
pobiegać, biegać: run=ran
pływać, popływać: swim=swam
poćwiczyć, ćwiczyć: exercise
ćwiczyć grę na, poćwiczyć na, grać na, pograć na: practise
medytować: meditate
rozciągać się, porozciągać się, rozciągać: stretch
podlać, podlewać: water
nakarmić, karmić: feed=did
skosić: mow
zaplanować, planować: plan
spakować, spakować się, pakować: pack
poszukać, szukać: look for
załatwić, załatwiać: deal with=did
pracować nad, popracować nad: work on
popracować, pracować: work
zabrać, oddać auto do, oddać samochód do: take=took
złożyć wniosek o, aplikować na: apply for=applied for`)}
dzwonię, telefon do, zadzwonić po: call
[mail|wiadomość|napiszę] do, napisz [maila |]do: write to
napisz, napiszę, piszę: write
zakupy[ spożywcze|], [zrobić|zrób] zakupy: grocery shopping
zrobić [zadania|zadanie]: do exercises
zacząć, zacznij, zacznę, [zabrać|wziąć] się za: start
ogarnąć, ogarnij, ogarnę: tidy
zmywanie, naczynia, pozmywaj: do the dishes
[wynieść |wynieś |]śmieci: take out the bins
upiec, piec: bake
prać: wash
nauka [do|na], powtórka [do|z], przygotowanie do: study for the
nauka, nauki, powtórka: study
odbierz, odbiorę, odbiór, [iść|pójść|skoczyć|pojechać] po: pick up
zawieźć, zawieź, odwieźć, odwieź, zanieść, zanieś, zabierz, wziąć, weź, wezmę, brać: take
wziąłem, wzięłam, wzięte: took
wyślij, wyślę, prześlij: send
odpowiedzieć[ na|], odpowiedz: reply to
przesunąć, przesunięt*, przesuń, przenieść, przenieś, przeniosę: move
pominąć, pomiń: skip
usunąć, usuń, skreśl: delete
zrezygnować z: cancel
obejrzyj: watch
spotykam się z: meet
powiedzieć, powiedz: tell
[iść|pójść|pójdę|idę|pojechać|jechać|jadę] do: go to the
[iść|pójść|idę|pójdę|wyjść] na: go for a
iść na [siłownię|siłkę]: gym
iść, pójść, idę, jechać, pojechać: go
[wyprowadzić|wyprowadź] psa, [spacer|wyjść|wyjdź] z psem: walk the dog
iść spać, położyć się[ spać|]: go to bed
wstać, wstań, wstaję: get up
wypić, pić: drink
zjeść, zjedz, jeść: eat
znaleźć, znajdź: find
pomyśleć o: think about
[rozliczyć |złożyć |]pit: do the taxes
ograniczyć: limit
telefon do godziny: phone to 1 hour
oddaję: submit
pomóc: help
`,
  words: `
i, oraz, a: and
lub, albo: or
ale: but
bo, ponieważ: because
jeśli, jak: if
z, ze: with
dla, na, za: for
do: to
w, we: in
u, przy: at
od: from
po: after
o: about
mój, moja, moje, moją, mojego, mojej, swoje: my
nie: not
nie ma: no
jest, to: is
są: are
mam: i have
kiedy: when
co: what
wszystko: everything
wszystko inne, całą resztę, cała reszta: everything else
[przesuń|przełóż] wszystko na jutro, przesuń resztę na jutro: move everything to tomorrow
reszta: the rest
mam za sobą, mam z głowy: i finished
nie [skończył*|zrobił*|zdążył*]: i did not finish
gotow*, z głowy, odhacz: done
[jestem |]w połowie, połowa, zrobił* połowę: half done
odwołał*, odpada, nie odbędzie się, odwołany, odwołana, odwołane, odwołali: is cancelled
[zajmie |trwa |potrwa |]dłużej, [zajmuje|zajmie] więcej czasu: takes longer
zajmie, potrwa, trwa, zajmuje: takes
${each('~ jeszcze {n} godz*, ~ {n} godz* dłużej', ['zajmie', 'potrwa'])}: takes another {n} hours
[zajmie|potrwa] godzinę dłużej: takes another hour
nie zdążę[ z| na|], nie dam rady[ z|]: can't do
kończę [pracę |]o {n}, kończę o {t}: i stop at {n}
nie pracuję, nie planuj nic, nic nie [planuj|robię|planuję], [mam |]wolne, dzień wolny, urlop: day off
najpierw: first
jeszcze {n} godz* na: i need {n} more hours for
nie [idę|pójdę] [na|do]: i am not going to
przegapił*, opuścił*, nie [był*|poszł*|poszedł*] na: i missed
[nauka |]nie ruszyła, nie [zacząłem|zaczęłam], nic nie umiem: i have not started
nie [ma|będzie] mnie, mnie nie ma, wyjeżdżam: i am away
nie dziś*: not today
skreśl z listy: i don't need
ile mi jeszcze zostało: how much is left of
optyk*: optician
rower*: bike
nie mam czasu, brak czasu: i have no time
co [dalej|teraz|robić], co mam [teraz |][robić|zrobić]: what is next
co powinn*: what should i
co mogę zrobić: what should i do now
od czego [mam |]zacząć, co najpierw: what should i do first
[na |]kiedy mam, o której[ mam| jest|], na kiedy jest: when is
co mam, co [jest|mam] w planie,  co jest, jakie mam plany, jaki [mam|jest] plan: what do i have
co jest na, co mam [na|oddać]: what is due
${each('~ na dziś*', ['jaki mam plan', 'jaki jest plan', 'co mam', 'jakie mam plany'])}: what do i have today
${each('~ na jutro', ['jaki mam plan', 'jaki jest plan', 'co mam', 'jakie mam plany'])}: what do i have tomorrow
kiedy mam [wolne|czas], kiedy jestem woln*: when am i free
kiedy mam jutro [wolne|czas]: when am i free tomorrow
kiedy mam dziś* wolne: when am i free today
czy mam czas, czy jestem woln*: am i free
czy mam coś: do i have anything
[co|ile] mi zostało, co zostało, [co|ile] mi zostało do zrobienia: what is left
ile czasu: how long
wykończon*, zmęczon*, padnięt*: exhausted
jestem: i am
padam, nie mam [siły|sił|energii], brak sił, nie mam dziś* sił*, zero energii: i am exhausted
za dużo tego wszystkiego, za dużo, za dużo na głowie, mam za dużo na głowie, przytłacza mnie to, przytłacza mnie, nie ogarniam, nie wyrabiam, nie daję rady, nie dam rady $, mam za dużo do zrobienia: i am overwhelmed
nie chce mi się, nic mi się nie chce, mam dość: i don't want to do anything
[źle|nie] spał*: i slept badly
chory, chora: sick
zestresowan*: stressed
boli mnie głowa: i have a headache
spóźnię się, spóźnion*: late
odciąż [mnie |]dziś*, zrób dziś* lżej, ułatw mi dziś*: make today easier
odciąż [mnie |]jutro, zrób jutro lżej: make tomorrow easier
odciąż [mi |]ten tydzień, odciąż mnie w tym tygodniu: make this week lighter
zaplanuj [mi |]resztę dnia, ułóż resztę dnia, zaplanuj godziny ,które mi [dziś |]zostały, ułóż mi dzień na nowo: plan the hours i have left
zrób mi plan na dziś*, zaplanuj [mi |mój |]dzień: plan my day
zaplanuj [mi |mój |]tydzień: plan my week
nie wiem [,od|od] czego zacząć, nie wiem [co|,co] robić: no idea where to start
nie wiem: no idea
pomóż mi: help me
plan już się nie zgadza: the plan no longer matches
ułóż go na nowo: rebuild it
[najpierw |]zapytaj mnie: ask me
powiedz mi ,co odpuścić: tell me what to drop
może: maybe
jakoś: sometime
mam doła, jest mi źle: i feel low
pomocy: help
nie [mogę|umiem] zacząć, nie mogę się zabrać: i can't get started
zamiast: instead of
nie mogę: i can't
dzięki, dziękuję: thanks
cześć, hej, dzień dobry: hello
dobranoc: good night
dodaj do zakupów, dodaj do listy, dopisz do listy: shopping list :
co mam kupić: what is on the shopping list
do listy[ zakupów|], na listę[ zakupów|]: to the shopping list
lista zakupów: the shopping list
[skończyło|skończył|skończyła|skończyły] się, nie ma już: we are out of
dentyst*: dentist
lekarz*, lekark*, doktor*, okulist*, ortodont*, ginekolog*, dermatolog*, kardiolog*: doctor
wizyt* u: appointment with the
wizyt*: appointment
badani* krwi: blood test
badani*, szczepieni*: check up
fizjoterap*, rehabilitacj*: physio
terapi*, terapeut*, psycholog*, psychiatr*: therapist
weterynarz*: vet
fryzjer*: hairdresser
paznokcie: nails
rozmow* o pracę, rozmow* kwalifikacyjn*: interview
spotkani* zespołu: team meeting
spotkani* online: online meeting
spotkani*, zebrani*: meeting
call, rozmow*: call
zajęci*: class
lekcj*, korepetycj*, korki: lesson
wykład*: lecture
ćwiczeni*: tutorial
seminari*: seminar
laborator*, laborki, laby: lab
egzamin*, matur*: exam
kolokwi*, kolos*, kartków*, sprawdzian*, test*: test
[zadani*|prac*] domow*, zadanie z, lekcje, zada*: homework
esej*, wypracowan*: essay
magisterk*, licencjat*, prac* [magistersk*|licencjack*], inżynierk*: thesis
prezentacj*, referat*: presentation
raport*, sprawozdani*: report
slajd*: slides
cv, podanie, wniosek: application
rozdziały, rozdziałów: chapters
rozdział*: chapter
szklan*: glasses
kroków: steps
pompek, pompki: push ups
słów: words
stron, strony: pages
książk*: book
projekt*: project
faktur*: invoice
rachun*: bill
czynsz*: rent
podatk*: taxes
bank*: bank
urząd*, urzęd*: council
elektryk*: electrician
paczk*: parcel
poczt*: post office
aptek*: pharmacy
lek, leki, leków, lekach, tabletk*: medication
recept*: prescription
paszport*: passport
bilet*: tickets
prani*: laundry
kuchni*: kitchen
łazienk*: bathroom
kwiat*, rośl*: plants
pies, psa, psem, psu: dog
kot, kota, kotem: cat
auto, auta, samoch*: car
mleko, mleka: milk
chleb*, bułk*: bread
jajk*, jaja: eggs
masło, masła: butter
ser, sera: cheese
owoc*: fruit
warzyw*: vegetables
ryż*: rice
kurczak*: chicken
wodę, woda, wody: water
papier toaletowy: toilet paper
śniadani*: breakfast
obiad*: lunch
kolacj*: dinner
piwo: drinks
kaw*: coffee
siłowni*, siłk*: gym
trening*: workout
basen*: swimming
spacer*: walk
piłk*: football
mecz*: match
jogurt*: yoghurt
jog*: yoga
medytacj*: meditation
ściank*: climbing
prac*: work
zmian*: shift
klient*: client
szef*: boss
szkoleni*: training
szkoł*: school
przedszkol*: nursery
uczelni*: uni
bibliotek*: library
matm*, matematyk*: maths
urodzin*, imienin*: birthday
prezent*: present
imprez*: party
wesel*, ślub*: wedding
kino, kina: cinema
film*: movie
koncert*: concert
teatr*: theatre
pociąg* do: train to
pociąg*: train
lot, samolot*: flight
wakacj*: holiday
mama, mamy, mamie, mamę, mamą: mum
tata, taty, tacie, tatę, tatą: dad
babci*: grandma
dziadk*, dziadek: grandpa
dzieci*: kids
mail*, e-mail*: email
`,
  say: {
    ...ALONE,
    of: 'z',
    Waiting: 'Oczekiwanie',
    'write down the first three steps': 'zapisz pierwsze trzy kroki',
    Stage: 'Etap',
    'core concepts': 'podstawy',
    'problem sets': 'zadania',
    'past papers and weak spots': 'dawne egzaminy i słabe punkty',
    'review and recall': 'powtórka',
    'Kept free': 'Czas wolny',
    Shift: 'Zmiana',
    Shopping: 'Zakupy',
    'Day off': 'Dzień wolny',
    Day: 'Dzień',
    Replan: 'Plan na nowo',
  },
};
