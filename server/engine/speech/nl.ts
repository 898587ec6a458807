// Dutch as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';
import { lines, verbs } from './table.ts';

/**
 * Builds the Dutch speech table, a set of text patterns with their English on the right of a
 * colon. Small row lists for days, parts of the day and months are expanded through templates into
 * many such lines, which are joined into the `when` text of NL. Verbs take another path: `forms`
 * turns a compact infinitive into its spoken and past forms, and `verbs` combines those with the
 * English. All of it runs once as the module loads, so the lists and `forms` must stand above NL,
 * which reads them while it is being built.
 */
const DAYS =
  'maandag monday ma|dinsdag tuesday di|woensdag wednesday wo|woensdag wednesday woe|donderdag thursday do|vrijdag friday vr|zaterdag saturday za|zaterdag saturday zat|zondag sunday zo|zondag sunday zon';
/** What is said of every day of the week alike. Mum is "ma", "so" is "zo" and the sun "zon": those are days before an hour alone. */
const days = lines(
  `${DAYS}|vandaag today vndg|morgen tomorrow mrgn`,
  ([
    day,
    en,
    short,
  ]) => `[|op ]${day}, ${/^(?:ma|zat|zon?)$/.test(`${short}`) ? '' : `[|op ]${short}, `}[aanstaande|a.s.|komende|aankomende|deze|nu] ${day}: ${en}
[${day}|${short}] {n} [u|uur] [-|tot] {n} [u|uur]: ${en} from {n} to {n}
${short} om {n}[| uur| u], ${short} {n} [uur|u]: ${en} at {n} o'clock
${short} {t}: ${en} at {t}
${short} {r}[| u]: ${en} {r}h
${day} [nog {n} uur|{n} uur lang|{n} uur werk]: ${en} {n} hours
voor ${day} nog {n} uur: by ${en} {n} hours
van [${day}|${short}] [tot|t/m|tot en met]: from ${en} to
vanaf ${day}: starting ${en}
${short} vrij: ${en} free
volgende ${day}: next ${en}
om de [|week op |week ]${day}: every other ${en}
[|elke |de ]eerste ${day} van de maand: every first ${en} of the month
[|de |elke ]{d} ${day} [van de|vd] maand: every {d}th ${en} of the month
[|elke |de ]laatste ${day} van de maand: every last ${en} of the month
[|van ]volgende week [|op ]${day}, ${day} volgende week: ${en} next week
${day} over een week: a week on ${en}
vanaf volgende week op ${day}: from next week every ${en}
[voor|tegen] [volgende week ${day}|${day} volgende week]: by ${en} next week
[afgelopen|vorige] ${day}: last ${en}
elke ${day} {h} uur: every ${en} at {h}:00
[elke|alle] [${day}|${short}], ${day}s, 's ${day}s, [op |]${day}en: every ${en}
[voor|tegen|uiterlijk|uiterlijk op] [|a.s. |aanstaande |komende ][${day}|${short}]: by ${en}
[voor|tegen|uiterlijk] [${day}|${short}] {n} [uur|u]: by ${en} at {n}
${day}[| ]vroeg: ${en} morning
[|moet ]${day} [af|klaar][| zijn], moet voor ${day} af[| zijn], deadline ${day}, af [|voor ]${day}, klaar voor ${day}: due ${en}
moet volgende ${day} [af|klaar][| zijn]: due next ${en}
moet ${day}ochtend [af|klaar][| zijn]: due ${en} morning
[|op ]${day} {n} [uur|u]: ${en} at {n} o'clock
${day} {n} uur [leren|studeren]: ${en} study for {n} hours
[|op ]${day} de {d}: ${en} the {d}th
[voor|tegen|uiterlijk] ${day} de {d}: by the {d}th`,
);

/**
 * Crosses each part of the day with each day row. The third field is not a word but the letter of
 * the placeholder for the hour, so "ochtend" gives {h} and "avond" gives {n}. "morgen" has two
 * roles: here it is a part of the day and means morning, while in the inner list it is a day and
 * means tomorrow. With 7 parts and 11 day rows, a part gives 2 lines of its own and 33 from the
 * inner list, so one more row on either side adds many patterns.
 */
const parts = lines(
  'ochtend morning h|morgen morning h|voormiddag morning h|middag afternoon n|namiddag afternoon n|avond evening n|nacht evening n',
  ([part, en, n]) => {
    // Both "avond" and "nacht" carry "evening", so both become "tonight" when no day is named;
    // "middag" becomes "this afternoon". This wording is for today alone. Once a day is named, the
    // inner template uses the plain English part, and "maandagavond" becomes "monday evening".
    const now = en === 'evening' ? 'tonight' : `this ${en}`;
    // Spaces inside the brackets matter: "van" has none after it and "deze " has one, which gives
    // "vanavond" but "deze avond". The day choices work the same way, so "maandagavond", "maandag
    // avond", "ma avond" and "maavond" are all covered. For "maandag" and "avond" the inner lines
    // end in "monday evening", "monday evening at {n}" and "every monday evening"; the last takes
    // the full day name and not the short one. The inner result is put into the outer text as it
    // is, so its line breaks keep the patterns apart.
    return `[van|deze ]${part}: ${now}
[van|deze ]${part} {${n}} [uur|u]: ${now} at {${n}}
${lines(
  `${DAYS}|morgen tomorrow mrgn`,
  ([day, on, short]) => `[|op ][${day}|${day} |${short} |${short}]${part}: ${on} ${en}
[${day}|${day} |${short} |${short}]${part} {${n}} [uur|u]: ${on} ${en} at {${n}}
elke ${day}[| ]${part}: every ${on} ${en}`,
)}`;
  },
);

/** What Dutch says around the day: "ben ik morgen vrij", "ik heb vrijdag vrij". */
const around = lines(
  `vandaag today|morgen tomorrow|overmorgen the_day_after_tomorrow|vanmiddag this_afternoon|vanavond tonight|deze_week this_week|volgende_week next_week|morgenmiddag tomorrow_afternoon|morgenavond tomorrow_evening|${DAYS.replace(
    /(\w+) (\w+) \w+/g,
    '$1 $2|$1ochtend $2_morning|$1middag $2_afternoon|$1avond $2_evening',
  )}`,
  (names) => {
    // Underscores stand in for spaces because a space already separates the fields of a row. They
    // are turned back here, after the row has been split: "deze_week this_week" becomes "deze
    // week" and "this week". Doing it earlier in the list would break one name into several
    // fields. The day rows arrive with their short form dropped and three variants added, so
    // "maandag monday ma" supplies "maandag", "maandagochtend", "maandagmiddag" and
    // "maandagavond", the last with "monday_evening" as its English.
    const [day, en] = names.map((name) => name.replaceAll('_', ' '));
    return `[ben|heb] ik ${day} [vrij|tijd], kan ik ${day} afspreken: am i free ${en}
[heb|ben] ${day} [weg|ziek], ${day} [ben weg|ben er niet|werk niet], werk ${day} niet, ben er ${day} niet: i am off ${en}
wat moet [er |]${day} [af|af zijn|af hebben|inleveren]: what is due ${en}
${day} vrij nemen: take ${en} off
[|heb |ben ]${day} vrij, ${day} [heb|ben] vrij: ${en} free`;
  },
);

/**
 * September has two rows because it has two short forms; the other months have one each. Where
 * Dutch names the month once for a range, the English repeats it: "3 tot 7 mei" becomes "from 3
 * may to 7 may". The order of the numbers matters when a line has two, as in "5 mei 14 uur", which
 * becomes "5 may at 14 o'clock". "half maart" is the middle of the month and has nothing to do
 * with the clock rule for "half" in NL. "tot maart" becomes "by march", although "tot" by itself
 * is read as "until".
 */
const months = lines(
  'januari january jan|februari february feb|maart march mrt|april april apr|mei may mei|juni june jun|juli july jul|augustus august aug|september september sept|september september sep|oktober october okt|november november nov|december december dec',
  ([month, en, short]) => `${month}: ${en}
[|op |de |den |zat |zon ][{n}|{d}] [${month}|${short}]: {n} ${en}
{n} [${month}|${short}] {n} uur: {n} ${en} at {n} o'clock
[voor|tegen|uiterlijk|uiterlijk op|vóór] [|de ][{n}|{d}] [${month}|${short}]: by {n} ${en}
[|moet ]{n} ${month} [af|klaar][| zijn], deadline {n} ${month}: due {n} ${en}
van {n} ${month}: from {n} ${en}
[|van ]{n} [tot|t/m|tot en met] {n} ${month}: from {n} ${en} to {n} ${en}
begin ${month}: early ${en}
half ${month}: mid ${en}
tot ${month}: by ${en}
[voor|tegen] [eind|einde] ${month}: by the end of ${en}
[eind|einde] ${month}: the end of ${en}`,
);

/**
 * "op|halen" knows "op te halen", "haal ... op" and "opgehaald". A star: the short forms are other words; a plus:
 * "repareren" has "repareer".
 */
const forms = (verb: string, participle?: string) => {
  // The mark is removed from this copy only; `verb` keeps it, because the star and the plus are
  // looked up there further down. For "op|halen", `first` is "op" and `second` is "halen". Without
  // a bar, as in "koken", `first` is the whole verb and `second` is undefined, which is how the
  // later steps tell the two kinds apart.
  const [first = '', second] = verb.replace(/[*+]/, '').split('|');
  // The part that changes its form. In "op|halen" that is "halen", and "op" is put back in front
  // or behind when the forms are assembled. In a verb without a bar it is the whole word.
  const inf = second ?? first;
  // Infinitives in "aan", "ien" or "oen" lose just the "n", and others lose "en". So "halen" gives
  // "hal", "bellen" gives "bell", "gaan" gives "gaa" and "doen" gives "doe"; cutting two letters
  // from "doen" would leave "do". The root still has its doubled consonant and its "v" or "z", and
  // later steps depend on that, so it should not be tidied here.
  const root = inf.slice(0, /(?:aa|ie|oe)n$/.test(inf) ? -1 : -2);
  // Says whether the last vowel may be doubled in the stem. A root with an earlier vowel that ends
  // in "el", "en" or "er" normally has a weak last syllable, so "regelen" stays "regel" and
  // doesn't become "regeel". Verbs in "-eren" such as "repareren" look the same but do need the
  // long vowel, and the plus forces it: "reparer" becomes "repareer". "leren" needs no plus, as
  // its root "ler" has no earlier vowel and so gives "leer" by itself.
  const open = verb.includes('+') || !/[aeiou].*e[lnr]$/.test(root);
  // Applies Dutch spelling to the root. "gaa" shortens to "ga" and "bell" to "bel". A single a, e,
  // o or u before one last consonant is then doubled, so "hal" becomes "haal". That step compares
  // the last two letters of `root`, not of the text in hand, because "bel" no longer shows that it
  // had a double consonant and would turn into "beel". The letter i is left out, so it isn't
  // doubled. Last, "v" becomes "f" and "z" becomes "s": "schrijv" gives "schrijf", and "lez" gives
  // "lees" by way of "leez".
  const stem = root
    .replace(/aa$/, 'a')
    .replace(/([^aeiou])\1$/, '$1')
    .replace(/((?:^|[^aeiou])([aeou]))([^aeiouwxy])$/, root.at(-1) === root.at(-2) || !open ? '$&' : '$1$2$3')
    .replace(/v$/, 'f')
    .replace(/z$/, 's');
  // A stem that already ends in "t" or "d" takes no ending, so "zetten" gives "gezet". Otherwise
  // the letter depends on the root before its last consonant was respelt: "maken" has "mak" and
  // takes "t", while "verhuizen" has "verhuiz" and takes "d", giving "verhuisd". Testing `stem`
  // there would see the "s" of "verhuis" and pick "t".
  const ending = /[td]$/.test(stem) ? '' : /(?:[kfsp]|ch)$/.test(root) ? 't' : 'd';
  // A participle that is passed in replaces just the inflected part, so "terug|brengen" with
  // "gebracht" gives "teruggebracht". Otherwise "ge" is added unless the infinitive starts with
  // be, ver, ont, her or ge: "op|halen" gives "opgehaald", "betalen" gives "betaald". The test
  // sees letters and not real prefixes, so "bellen" would come out as "beld" and "verven" as
  // "verfd"; that is why the table spells out "gebeld" and "geverfd". The result is used twice,
  // alone as the past form and with "worden" among the present ones.
  const done =
    (second ? first : '') +
    (participle ?? `${/^(?:be|ver|ont|her|ge)/.test(inf) ? '' : 'ge'}${stem}${ending}`);
  // With a star no short form is offered, though the infinitive and the participle still are.
  // "wassen*" would otherwise add "was", which the `words` table needs for the past tense and for
  // the laundry. A verb with a bar gets its stem first and the split part after a gap, as in "haal
  // … op"; one without a bar gets the bare stem, such as "koop".
  const short = verb.includes('*') ? [] : [second ? `${stem} … ${first}` : stem];
  return {
    does: [first + (second ?? ''), ...(second ? [`${first} te ${second}`] : []), ...short, `${done} worden`],
    did: [done],
  };
};

/**
 * In `numbers` the position is the value and a dash fills a gap, so removing one would shift every
 * later number. The 1 is a gap too, as "een" is also the article. In `when`, the block of clock
 * phrases gets an optional "om " before each line by the replace at its end. "half 8" means 7:30,
 * hence {n-1}, and "5 over half 8" gives 7:35. "half een" has its own line because the subtraction
 * would give 0 instead of 12. The lookbehind in `verb` keeps out plural nouns: " ophangen" matches
 * and " afdelingen" doesn't.
 */
export const NL: Speech = {
  verbLast: true,
  perhaps: { ma: 'monday', zo: 'sunday', zat: 'saturday', zon: 'sunday' },
  dotted: /^(?:e|ste|de)$/,
  spelt: [/^ieder/, 'elk'],
  numbers:
    'nul - twee drie vier vijf zes zeven acht negen tien elf twaalf dertien veertien vijftien zestien zeventien achttien negentien twintig - - - - - - - - - dertig - - - - - - - - - veertig',
  // "Gordijnen ophangen": what begins so and ends so is mostly done
  verb: / (?:aan|af|bij|binnen|door|droog|in|klaar|leeg|los|mee|na|om|ont|op|over|samen|schoon|terug|thuis|toe|uit|vast|ver|voor|vrij|weg|be|her)\p{Ll}{3,}(?<!ing|heid|teit|acht|sprak|dag|slag|hal|bod|stand|ed|ici|dienst|hemd|ijlag|edrijv)en$/u,
  when: `${around}
${parts}
${months}
${`[kwart|15] [over|na] {n}: at {n}:15
kwart voor {n}: at {n-1}:45
5 [over|na] {n}: at {n}:05
10 [over|na] {n}: at {n}:10
20 [over|na] {n}: at {n}:20
5 voor {n}: at {n-1}:55
10 voor {n}: at {n-1}:50
20 voor {n}: at {n-1}:40
half {n}: at {n-1}:30
10 voor half {n}: at {n-1}:20
5 voor half {n}: at {n-1}:25
5 over half {n}: at {n-1}:35
10 over half {n}: at {n-1}:40
half een: at 12:30
kwart voor een: at 12:45
kwart over een: at 1:15`.replace(/^/gm, '[|om ]')}
om een[| uur]: at 1
[om|rond] een uur of {n}: at {n}
over een half jaar: in 6 months
straks: today
overmorgen: the day after tomorrow
gister[|en]: yesterday
van avond, vnv: tonight
['s |s |s][ochtends|morgens], [in|tegen] de [ochtend|voormiddag], voor de middag, [na|bij] het opstaan: in the morning
['s |s |s]middags, in de [middag|namiddag], na de middag: in the afternoon
['s |s |s]avonds, in de avond: in the evening
[|']s nachts: at night
na het werk: after work
na [het|t|'t] [|avond]eten: after dinner
voor het [|avond]eten: before dinner
voor [het|t] slapen[|gaan]: before bed
elke [ochtend|morgen]: every morning
elke middag: every afternoon
elke ochtend en [|elke ]avond: every morning and evening
elke avond: every evening
elke dag, dagelijks, {n}x daags: every day
wekelijks: every week
[elke maand|maandelijks|altijd] [|op ][|de ]{d}, [|op ][elke|de] {d} [van de|vd|van elke] maand, elke {d}: on the {d}th of every month
elke maand, maandelijks: every month
elk kwartaal, [een|1] keer per kwartaal: every 3 months
elk jaar, jaarlijks: every year
elk half jaar: every 6 months
[eens|een keer|1x|1 keer] per maand: every month
[elke|op] [werkdag|werkdagen|schooldag|schooldagen], doordeweeks, door de week, [|van ][ma|maandag] [tot|t/m|-] [vr|vrijdag]: every weekday
elk ander weekend, om het weekend: every other weekend
elk weekend: every weekend
om de dag: every other day
om de week, [elke|om de] 2 weken: every two weeks
[om de|elke] {n} dagen: every {n} days
[om de|elke|eens in de] {n} weken: every {n} weeks
[elke|om de] {n} uur: every {n} hours
[elke|eens in de] {n} maanden: every {n} months
elke eerste: every first
elk[|e]: every
altijd: always
[|op ][de|den] {d}, op de {n}: on the {n}th
[voor|uiterlijk|tegen] [de|den] [{n}|{d}]: by the {n}th
[van de|vd|van elke] maand: of the month
[|op ]de {d} [af|binnen], moet [|voor |op ]de {d} [af|klaar|binnen][| zijn]: due on the {d}th
van de {d} tot de {d}: from the {d}th to the {d}th
[volgende|komende|aankomende] week[| een keer| ergens]: next week
[deze|van de|mijn|m'n|mn] week[| een keer| ergens]: this week
[mijn|m'n|mn] dag: today
[volgende|komende] maand: next month
deze maand: this month
volgend jaar: next year
dit jaar: this year
[dit|komend|aankomend|in het|van het] weekend, [|duurt ]het hele weekend: this weekend
volgend weekend: next weekend
[|aan het ][eind|einde] [van de|deze|vd] week: end of the week
[eind|einde] [van de|deze|van deze|vd] maand: end of the month
voor [het|t] weekend, voor [|het |t ][eind|einde] [van de|vd] week: by the end of the week
voor [|het |t ][eind|einde] [van de|vd] maand: by the end of the month
op {m}, {m}: {m}
[voor|uiterlijk|deadline] {m}: by {m}
[eind|einde]: end of
[|de ]dag [ervoor|daarvoor]: the day before
ervoor, daarvoor, eerst nog: before that ,
[|moet ]af hebben: due
[|moet ]volgende week af: due next week
voor volgende week: by next week
uiterlijk[| op], ten laatste, op [zijn|z'n] laatst, kan [t/m|tot]: by
deadline is, inleverdatum, [|moet ]af voor, moet [af|klaar] zijn voor, moet af, af op, sluit: due
vanaf: from
vanaf nu, voortaan: from now on
kan vanaf: starting
[|de ]hele middag [op|in|weg|bij]: away this afternoon at
[|de ]hele ochtend [op|in|weg|bij]: away this morning at
ochtend vrij: off this morning
middag vrij: off this afternoon
{n} t/m {n}: {n} to {n}
tot en met, t/m, tot: until
tot een uur of {n}: until {n}
uurtje of {n}: {n} hours
over {n} dagen: in {n} days
binnen [|de ]{n} dagen, heb {n} dagen: within {n} days
over {n} weken: in {n} weeks
binnen {n} weken: within {n} weeks
binnen 24 uur: by tomorrow
binnen 48 uur: within 2 days
[over|binnen] {n} uur: in {n} hours,
over {n} min[|uten]: in {n} minutes,
over een week: in a week
over een maand: in a month
over een uur[|tje]: in an hour
over [|een ]half[| ]uur: in 30 minutes
over een kwartier: in 15 minutes
[om |]{n} [u|uur] op $: get up at {n}:00
[|om |rond |tegen ]{h} [uur|u]: at {h} o'clock
[om|rond|rond een uur of|tegen] [{n}|{d}][| uur| u]: at {n}
[|om ]{n} [u|uur] {i}: at {n}:{n}
{n} uur {n} min[|uten]: {n} hours {n} minutes
{n} [minuten|min] [reistijd|reizen|onderweg]: leave {n} minutes to get there
om: at
rond[| een uur of]: around
[|van |tussen ]{t} [tot|en|-] {t}[| uur]: from {t} to {t}
van {t} tot {n}[| uur]: from {t} to {n}
van {n}[| uur] tot {t}: from {n} to {t}
[|van ]{n}[| u| uur] tot half {n}: from {n} to {n-1}:30
[|van ]half {n} tot {n}: from {n-1}:30 to {n}
tussen {n} en: from {n} to
van {n} [u|uur]: from {n}
van half {n}: from {n-1}:30
van {r}, [|van ]{r} [uur|u]: {r}h
{r}: {r}
om {t}[| uur]: at {t}
{t}[| uur| u]: {t}
voor {t}: before {t}
[ongeveer|circa|ca .|ca|zo'n|nog|minstens|minimaal|zeker|schat] {n} [uur|u][| werk], {n} [uur|uurtjes|uurkes|u][| werk| werk nodig], [|een ]uur of {n}: {n} hours
{n} uur slapen: sleep {n} hours
van {n} tot {n}[| uur], tussen {n} en {n}[| uur], {n} [tot|-] {n} uur, van {n} [u|uur] tot {n} [u|uur], {n}[u| u]-{n}[u| u]: from {n} to {n}
voor {n} [uur|u|en]: by {n}:00
${lines('vijven 5|zessen 6|zevenen 7|achten 8|negenen 9|tienen 10', ([at, n]) => `voor ${at}: by ${n}:00\ntegen ${at}: at ${n}`)}
voor [nieuwjaar|het nieuwe jaar]: by 31 december
op {n} [uur|u]: at {n}
na [{n}|{d}][| uur]: after {n}:00
na school: after school
na de vakantie: after the holidays
reken op, ongeveer, circa, ca., zo'n, een uur of: about
{n} dagen lang: for {n} days
komende {n} dagen: for {n} days
[|kan ]vanaf {n}[| uur| u]: from {n}
tot {n} uur: until {n}
tussen de middag: at noon
[|een ]half[| ][uur|uurtje|uurke]: 30 minutes
[|een ]kwartier[|tje|ke]: 15 minutes
drie[| ]kwartier, 3 kwartier: 45 minutes
anderhalf uur[|tje], 1,5 [uur|u]: 90 minutes
2 en een half uur, tweeënhalf uur: 150 minutes
[|een |n |1 ][uurtje|uurke], [een|1] uur, uur werk: 1 hour
paar uur[|tjes]: 3 hours
[hele|heel de] [ochtend|voormiddag|middag|namiddag|avond], [|een ]halve dag: 4 hours
uur[|tjes]: hours
[|de |duurt de ]hele dag, heel de dag, dagje: 8 hours
minuten: minutes
{n} [minuten|minuutjes|min]: {n} minutes
dag: day
dagen: days
weken: weeks
maand: month
keer: times
{n} keer, {n}x, {n} x: {n} times
lang: -
1x per dag: once a day
[1x|1 keer] per week: once a week
een keer: once
per dag: a day
per week, in de week: a week
per maand: a month
per jaar: a year
minstens, minimaal: at least
{n} [avonden|dagen|ochtenden] per week: {n} times a week
hooguit, maximaal: at most
max {n}: at most {n}
max {n} uur[| aan besteden]: {n} hours
vrij {h} [u|uur]: friday at {h}:00
ooit[| een keer| eens], een keertje: someday
daarna[| meteen], dan, en dan[| nog]: then
nu, nu meteen, meteen: now
later: later
binnenkort: soon
[op |]kerstavond: on christmas eve
[|de ]kerst: christmas
oudjaar: 31 december
koningsdag: 27 april
bevrijdingsdag: 5 may
[paasmaandag|2e paasdag|tweede paasdag]: easter monday
vroeg op[|,| om] {n} uur: get up at {n}:00
sinterklaas: 5 december
${days}`,
  lead: `
ik: -
moet, moeten, hoef: i have to
^[moet|ga] ik: do i have to
^[wat|hoe laat] moet: what do i have to
^heb ik: do i have
[wil|wilde][| graag], zou graag … willen, zou graag[| willen], heb zin om: i want to
ga, zal: i will
zou moeten: i should
herinner [me|mij] [eraan om te|eraan om|eraan dat|eraan|aan|om te|], help me onthouden om, kun je me [eraan herinneren om|eraan herinneren|herinneren aan]: remind me to
[kun|kan] je me: remind me to
herinneren: -
^[|zet |maak ][|een ]herinnering [:|om|voor], ^[zet|maak] een herinnering: reminder
ben vergeten[| om]: i forgot to
[niet vergeten|vergeet niet|eraan denken|er aan denken] [|om |te |om te ]: don't forget to
alsjeblieft, alstublieft, aub, svp, graag, [kun|kan|wil|zou] je, kunt u, kunnen we: please
of anders: or
omdat, om te, want[| dan], anders: because
als: if
of [hij|ze|zij|we|ik|er]: if he
[voor|voordat] [ik|hij|ze|we], [voor|voordat] [het|t] gaat, voordat: before he
oh, beetje, pfoe, pff, pfff, afgesproken, laatste kans, ergens, sowieso, willen, steeds, allemaal, helemaal, bv, lekker, [echt|eindelijk] een keer, op tijd, zo snel mogelijk, zsm, even, ff, net, al, ook, hoor, toch, effe, effen, nog, eindelijk, zeker, gewoon, eens, o ja, oh ja, oja, eigenlijk, echt, dus, nou, snel, nodig, hè, laten, maar, pas, verder niks, weer, [zet|schrijf] maar neer[| :], zet in [|de |mijn ]agenda[| :]: -
`,
  verbs: `
geen … meer, [is|zijn] [|bijna ]op, raakt op: out of
boodschappen [doen|te doen|halen], doe boodschappen: grocery shopping
eten [koken|maken|te maken]: cook dinner
[|de ][afwas|vaat] doen: do the dishes
[|de ][vuilnis|container|kliko] buiten[| te | ]zetten, zet de vuilnis buiten: take out the bins
buiten[| |te| te ]zetten: take out
[|de ]was [doen|draaien], [|een ]wasje draaien: do the laundry
langskom[|en|t], langs kom[|en]: come round
langsgaan bij, op bezoek bij, langs[| te gaan] bij, bij … langs: visit
thuis zijn: be at home
naar bed[| gaan]: go to bed
weg naar: go to
vroeg op[|staan]: get up early
eten [|te ]geven: feed
afspraak maken [bij|met] de: book an appointment at the
afspraak maken [bij|met]: book an appointment with
[|een ]afspraak [|te ]maken, maak een afspraak: book an appointment
[|de ]hond uit[ te |]laten, laat de hond uit: walk the dog
[|de ]planten water [|te ]geven: water the plants
[|een ]rondje [rennen|hardlopen]: run
een [wandeling maken|rondje lopen]: walk
tanden poetsen: brush my teeth
wekker zetten, zet een wekker: set alarm
aan … werken, werk[|en] aan: work on
aan … beginnen, begin[|nen] [aan|met]: start
laten [maken|repareren]: fix
[komen|komt] [eten|slapen|logeren|spelen|langs|op bezoek]: come round
[laten|laat|liet] weten: tell
^schuif: move
^boek: book
${verbs(
  `kopen=gekocht, in|slaan: buy=bought
halen, regelen: get=got
op|halen, af|halen: pick up=picked up
bellen=gebeld, op|bellen, telefoneren: call
terug|bellen: call back=called back
mailen: email
appen, whatsappen, sms'en: text
schrijven=geschreven, op|schrijven: write=wrote
sturen, op|sturen, versturen, door|sturen, verzenden=verzonden: send=sent
betalen, over|maken, af|rekenen, terug|betalen: pay=paid
doen=gedaan: do=did
af|maken, af|ronden, af|krijgen=gekregen: finish
starten: start
maken, klaar|maken: make=made
schoon|maken, poetsen, kuisen*, reinigen: clean
op|ruimen, uit|mesten: tidy
stofzuigen: vacuum
af|wassen=gewassen: wash up=did
wassen*: wash
op|hangen=gehangen: hang=hung
strijken=gestreken: iron
dweilen: mop
koken: cook
bakken*=gebakken: bake
leren, studeren+: study
herhalen: revise
door|nemen=genomen, na|kijken=gekeken: review
lezen=gelezen, uit|lezen, door|lezen: read=did
in|leveren, in|dienen, uploaden: submit
terug|brengen=gebracht, retourneren+, terug|sturen: return
brengen, weg|brengen, mee|nemen, in|nemen, nemen, slikken: take=took
bezoeken=bezocht: visit
boeken*, reserveren+, vast|leggen: book
bestellen: order
beantwoorden, antwoorden, reageren+: reply
af|zeggen=gezegd, annuleren+, op|zeggen: cancel
verzetten, verplaatsen, verschuiven=verschoven, schuiven=geschoven: move
uit|stellen: postpone
over|slaan=geslagen: skip
schrappen, verwijderen: delete
toe|voegen: add
voor|bereiden=bereid: prepare
printen, uit|printen, af|drukken: print
ondertekenen, tekenen: sign
in|vullen: fill in=filled in
verlengen, vernieuwen: renew
repareren+, fixen, plakken: fix
checken, controleren+: check
kijken, bekijken=bekeken: watch
luisteren: listen
vragen=gevraagd: ask
in|lichten, informeren: tell
praten, spreken=gesproken, overleggen: talk
uit|nodigen: invite
af|spreken, ontmoeten: meet=met
gaan=gegaan: go=went
hardlopen*=hardgelopen, rennen, joggen: run=ran
wandelen, lopen=gelopen: walk
zwemmen=gezwommen: swim=swam
fietsen*: cycle
sporten*: workout=did
oefenen: practise
mediteren+: meditate
slapen=geslapen: sleep=slept
op|staan=gestaan: get up=got up
douchen*: shower
voeren: feed=fed
weg|gooien: throw away=threw away
drinken=gedronken: drink=drank
eten=gegeten: eat=ate
bij|werken, updaten: update
zetten: put=put
aan|vragen: apply for=applied for
solliciteren+: apply
aan|melden, in|schrijven: register
plannen, in|plannen: plan
schilderen, verven*=geverfd: paint
pakken*, in|pakken: pack
uit|zoeken=gezocht: figure out=figured out
zoeken, op|zoeken: look for=looked for
stoppen: stop
naaien, knippen, maaien, knutselen, tanken, lenen, snoeien, ruilen, rekenen, vegen, plukken, scheren, lappen*, scannen, ontdooien, verschonen, boren, spelen, geven=gegeven, helpen=geholpen, wisselen, sorteren+, smeren, feliciteren+, zagen*, bouwen, spoelen, vouwen, branden*, graven, zemen, gamen, melden, huren*, verhuizen, verkopen=verkocht: mend`,
  forms,
)}
`,
  words: `
de, het, [|']t, dat, die: the
een, 'n: a
mijn, m'n, mn: my
ons, onze: our
haar, hun, z'n, zn, d'r: their
zijn $: -
zijn: are
en: and
of: or
met: with
voor: for
van[| de], vd: of
te, naar, aan, langs: to
[naar|langs] [de|het|t]: to the
op: on
in[| het| t]: in
bij [ons|mij|hem|haar|hen][| thuis]: at home
bij [de|het]: at the
bij: at
uit [de|het]: from the
uit: out
over: about
na: after
door: by
niet: not
geen zin in: can't do
[neemt|nam] niet op, geen gehoor: is busy
helft, halve: half
[ik|het|dat|er] was: was
naar de {d}: to the {d}th
geen: no
is: is
was [gister|gisteren|vandaag]: was yesterday
we, wij: we
[ze|hij|zij] [is|wordt] jarig: their birthday is
is … jarig, [|is ]jarig, [|~]verjaardag: birthday
[ze|hij|zij]: she
[ze|hij|zij] komt: she comes
heeft gebeld, ^heeft … gebeld: rang me
toe $: -
heeft: has
[zegt|zei|zeggen|zeiden] dat: said that
[vraagt|vroeg|vragen] of [ik|we|je]: asks me to
[wil|wilt|willen] dat [ik|we]: wants me to
[|ze ][is|zijn] [|open ]tot, open tot: they close at
denk: i think
vergeten: forgot
[|we ]hebben, heb: -
wie: who
waarom: why
waar: where
hoe: how
hoi, hallo, hey: hello
alleen: only
eerst: first
[|er ]komt[| er]: -
begint, start: starts
verzet naar, verplaatst naar: is moved to
het is, t is, ^staat: it's
^[die|hij] is: their day is
behalve: except
laat … zien, wat [heb|staat er|is er|is de planning], hoe ziet: what do i have
[mevr|dhr] .: mr
btw[| aangifte], [|~]aangifte, belasting[|en]: taxes
eruit $, tot sluit[|ing|ingstijd]: -
ben ik: am i
niks, niets: nothing
misschien: maybe
heb {n} min[|uten]: i have {n} minutes
heb een half[| ]uur[|tje]: i have 30 minutes
[wat|iets] [rustiger|lichter|minder]: please easier
was [gezellig|leuk|fijn|lekker|top|prima|goed]: it was good
[|ben ][trots|blij]: i am happy
wat [kan|ga] [|nu ]doen: what can i do
[|ze ]sluit[|en] om, dicht om: they close at
in plaats van, ipv: instead of
liever: instead
loopt af, verloopt: expires
[loopt af|verloopt|vervalt] in: by the end of
sinds: since
^wat: what
iets, wat: something
alles: everything
te veel: too much
[|voor ]{n} [personen|man|mensen|kinderen|kids]: for {n} people
[|is |zijn ][gedaan|klaar|gelukt|geregeld|ingeleverd|betaald|verstuurd], zit erop, is af, afgerond, gebeld, gelezen, schoongemaakt, opgeruimd, afgemaakt, af, gekocht, is schoon, staat buiten: is done
[|ben ]klaar met: i finished
[|is ][|nog ]niet [af|klaar], niet afgekregen, [|nog ]niet gedaan: is not done
gaat niet [|meer ]door, [|is ]afgezegd, is [geannuleerd|gecanceld|afgelast], valt uit, vervalt: is cancelled
duurt langer[| dan gedacht| dan verwacht], kost meer tijd[| dan gedacht], loopt uit: takes longer
duurt, kost[| me]: takes
ga niet naar[| de]: i am not going to
gemist: i missed
ben er niet, ben weg: i am away
vandaag niet: not today
morgen niet: not tomorrow
geen tijd: i have no time
wanneer is mijn: when is the
[wanneer|hoe laat] [is|heb|moet|moet naar]: when is
hoeveel: how many
hoeveel tijd: how much time
hoe[| ]lang: how long
volgende: next
[|ben ]ziek: i am sick
ben, lig, haat, heb zin in: i am
voel me: i feel
geef me: give me
vrije dag, dag vrij, vrij: day off
op vakantie: on holiday
vakantie van: on holiday from
ben … vakantie: i'm on holiday
kan ik: can i
mogen: can
kan … niet, kan niet, lukt … niet, lukt … meer, red … niet, red … meer: can't do
bedankt, dank je[| wel], dankjewel, dank u, thanks, thx: thanks
op [de|het|mijn] [|boodschappen][lijst|lijstje]: to the shopping list
[van|uit] [de|het] [|boodschappen][lijst|lijstje]: off the shopping list
[|de ]boodschappen[lijst|lijstje]: the shopping list
boodschappen: grocery shopping
tandarts, tandarts*, mondhyg*: dentist
huisarts*, dokter*, arts, oogarts*, ~arts, cardioloog: doctor
fysio*: physio
psycholoog, psych, therapeut, psychiater: therapist
dierenarts: vet
kapper*, pedicure: haircut
[|~]afspraak, afspraken: appointment
sollicitatiegesprek*: interview
sollicitatie*: application
vergadering*, ~vergadering, [|~]overleg, bespreking*, meeting*: meeting
teamoverleg, teammeeting: team meeting
les[|sen]: class
[zwem|rij|bij|dans|piano|gitaar|muziek]les: lesson
[|hoor]college*: lecture
werkgroep*, werkcollege*: seminar
practicum*: lab
tentamen*, examen*, ~tentamen, ~examen: exam
[|~]toets, proefwerk*: test
huiswerk*: homework
werkstuk*: essay
scriptie*: thesis
[|~]presentatie, spreekbeurt*: presentation
[|~]verslag, [|~]rapport: report
hoofdstuk: chapter
^so: test
hoofdstukken: chapters
pagina, blz, bladzijde: page
pagina's: pages
factuur*, facturen: invoice
[|~]rekening: bill
huur: rent
heb al $: is bought
gesprek met: call with
eerder: earlier
[ben|weer] … terug: back
thuis: home
hoeft niet meer: i don't need
af zijn: due
[|~]verzekering: insurance
huisbaas, verhuurder: landlord
pakket[|je], pakje: parcel
apotheek: pharmacy
[medicijnen|medicatie]: medication
[|~]pil, pillen, [|~]tablet: pill
vuilnis, afval: bins
de was, wasje: laundry
was: wash
afwas, vaat: dishes
plant[en|jes]: plants
keuken: kitchen
hond: dog
koffie[| drinken| doen], bakkie doen: coffee
[wc|toilet]papier, wc-papier, wc-rollen: toilet paper
ontbijt: breakfast
lunch[|en]: lunch
avondeten, diner, etentje, uit eten: dinner
eten met: dinner with
borrel[|en]: drinks
sport: workout
sportschool, gym, fitness: gym
voetbal[|len]: football
werk[|en]: work
[|nacht|dag|avond|weekend|bar|late |vroege ]dienst*: shift
therapie: therapy
[|~]training: training
e-mail, mail[|tje]: email
[|~]cadeau[|tje], kado*: present
[|~]feest[|je]: party
ouderavond: parents evening
bruiloft: wedding
bios, bioscoop, film: movie
concert*: concert
[|~]koor: choir
trein: train
vlucht: flight
[mama|mam|mijn moeder|m'n moeder|ma]: mum
{n} [kg|gram|liter|l|pak|pakken|fles|flessen|blik|blikken|zak|stuks|x]: {n}
`,
  food: '[|~]melk, [|~]brood, [eieren|eitjes], [|~]kaas, boter, [fruit|appels], bananen, groente[|n], pasta, rijst, kip, gehakt, vlees, vis, ham, [thee|theezakjes], suiker, bloem, zout, olie, ui[|en], knoflook, aardappel*, tomaat, tomaten, komkommer*, paprika*, sla, wortel*, courgette*, yoghurt, kwark, vla, room, pindakaas, hagelslag, jam, honing, hummus, chips, koek[|jes], chocola*, ijs, snoep, sap, bier, wijn, cola[| zero], stokbrood, beschuit, crackers, havermout, muesli, shampoo, douchegel, zeep, deo, tandpasta, tandenborstel*, maandverband, tampons, luiers, keukenrol, vuilniszakken, afwasmiddel, wasmiddel, ~tabletten, batterijen, ~lamp, kaarsen, kattenvoer, hondenvoer, kattengrit, pleisters, paracetamol, ibuprofen, zakdoekjes',
  say: {
    of: 'van',
    Waiting: 'Wachten',
    'write down the first three steps': 'de eerste drie stappen opschrijven',
    Stage: 'Fase',
    'core concepts': 'kernbegrippen',
    'problem sets': 'opgaven',
    'past papers and weak spots': 'oude opgaven en zwakke plekken',
    'review and recall': 'herhalen en overhoren',
    'Kept free': 'Vrijgehouden',
    Shift: 'Dienst',
    Shopping: 'Boodschappen',
    'Day off': 'Vrije dag',
    Day: 'Dag',
  },
};
