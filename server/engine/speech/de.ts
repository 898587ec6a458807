// German as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';
import { lines, verbs } from './table.ts';

/**
 * An entry becomes a pair of the German spellings, still joined by bars, and the English ordinal.
 * The lookahead splits at a space with a single word behind it up to the end, so '1.|ersten|erster
 * first' gives '1.|ersten|erster' and 'first'; the English side has to stay one plain word. The
 * weekday template below sets the left side in square brackets as a ready choice and writes one
 * line per pair: for 'montag' this entry yields 'every first monday of the month', and 'letzten'
 * goes the same way as 'every last monday of the month'.
 */
const nth = [
  '1.|ersten|erster first',
  '2.|zweiten second',
  '3.|dritten third',
  '4.|vierten fourth',
  'letzten|letzter last',
].map((one) => one.split(/ (?=\w+$)/));
/**
 * A row gives the full name, the English and the short form, and the template is filled once per
 * row; the single-brace marks such as {d} and {h} are left in the text as they are. Sunday has its
 * full name in the third place, because 'so' is a common word too ('so um' is 'at about'): its
 * lines, such as 'am so' and 'so {n} uhr', are written out in `when`. 'fr' gets no form with a
 * dot, since 'fr .' stands for 'Frau' in `words`, where 'fr . {t}' is still a friday. Samstag and
 * Sonnabend both lead to saturday.
 */
const days = lines(
  'montag monday mo|dienstag tuesday di|mittwoch wednesday mi|donnerstag thursday do|freitag friday fr|samstag saturday sa|sonnabend saturday sa|sonntag sunday sonntag',
  ([
    de,
    en,
    short,
  ]) => `[|den ]${de}[| den| ,den], ${short}${short === 'fr' ? '' : `, ${short} .`}, [so|diesen|diesem|jetzt] ${de}: ${en}
am ${de}[| den| ,den], am ${short}[| .]: on ${en}
statt ${de}s: instead of ${en}s
${de}s, [jeden|immer|immer am] [${de}|${de}s|${short}]: every ${en}
[${de}|${de} |${short} ][morgen|vormittag|früh]: ${en} morning
[${de}|${de} |${short} ]mittag: ${en} at noon
[${de}|${de} |${short} ]nachmittag: ${en} afternoon
[${de}|${de} |${short} ][abend|abends|nacht]: ${en} evening
[jeden |immer |immer am ]${de}abend, ${de}s abends: every ${en} evening
[nächsten|nächster|nächste woche|nä|nä .|nä . woche] [${de}|${short}], [${de}|${short}] nächste woche: next ${en}
bis nächste[|n] [|woche ][${de}|${short}]: by next ${en}
kommenden ${de}: this coming ${en}
von ${de}: from ${en}
ab [|diesem ]${de}, ab ${short}: starting ${en}
[letzten|letzter|vergangenen] ${de}: last ${en}
[${de}|${short}] fertig[| sein], [${de}|${short}] letzter tag: due ${en}
[${de}|${short}] {h}h: ${en} at {h}
[${de}|${short}] {h}h bis {n}[| uhr]: ${en} {h} to {n}:00
${short} so [$|immer]: ${en} sunday
${short} [und|oder] so: ${en} and sunday
[|am ][${de}|${short}] hab ich frei, [ich hab|hab] [|am ][${de}|${short}] frei: ${en} free
übernächsten ${de}, ${de} in einer woche: a week on ${en}
${nth
  .map(
    ([ways, nth]) =>
      `[jeden |immer am |am |][${ways}] ${de} [im|des|jeden] monat[|s]: every ${nth} ${en} of the month`,
  )
  .join('\n')}
jeden vierten ${de}: every 4 weeks on ${en}
jeden [zweiten|{d}] ${de}, [alle|jede] [2|zweite|{d}] woche[|n] ${de}[|s]: every other ${en}`,
);
/**
 * The short form is taken only behind a day number: '3 mrz' is covered, while a bare 'mrz' or
 * 'ende mrz' is not, as those lines carry the full name alone. A range names its month once, after
 * the second day, so 'vom 3 bis 7 märz' turns into 'from 3 to 7 march'. The English puts a plain
 * number before the month, '3 march', unlike the lines in `when` for a day without a month, which
 * write '{d}th'. Januar and Jänner are separate rows with the same English, so that both spellings
 * and both short forms are covered.
 */
const months = lines(
  'januar january jan|jänner january jän|februar february feb|märz march mrz|april april apr|mai may mai|juni june jun|juli july jul|august august aug|september september sep|oktober october okt|november november nov|dezember december dez',
  ([de, en, short]) => `${de}: ${en}
{d} [${de}|${short}]: {d} ${en}
[am |]ersten ${de}: on 1 ${en}
bis [|zum |spätestens ]{d} [${de}|${short}]: by {d} ${en}
am {d} [${de}|${short}]: on {d} ${en}
vor dem {d} [${de}|${short}]: before {d} ${en}
[|vom ]{d} [-|bis|bis zum] {d} ${de}: from {d} to {d} ${en}
anfang ${de}: early ${en}
mitte ${de}: mid ${en}
ende ${de}: the end of ${en}`,
);
/**
 * The optional 'n' is for the dative, as in 'in 3 tagen' or 'in 2 monaten'; 'wochen' has its
 * ending already and goes by the empty choice. Word order decides the sense: 'in 3 tagen' is a
 * point in time, '3 tage frist' is 'within 3 days', '3 tage lang' is 'for 3 days' and '3 tage
 * vorher' is '3 days before that'. Without a number, 'in den nächsten tagen' becomes 'within a few
 * days'. Singulars such as 'in einer woche', and hours and minutes, are no part of this and have
 * lines of their own in `when`.
 */
const spans = lines(
  'tage days|wochen weeks|monate months',
  ([de, en]) => `${de}[|n]: ${en}
[frist|innerhalb|innerhalb von|in den nächsten] {n} ${de}[|n], {n} ${de} [zeit|frist]: within {n} ${en}
in {n} ${de}[|n]: in {n} ${en}
in den nächsten ${de}[|n]: within a few ${en}
alle {n} ${de}: every {n} ${en}
{n} ${de} [vorher|davor]: {n} ${en} before that
{n} ${de} lang, [|die ]nächsten {n} ${de}: for {n} ${en}`,
);
/** "an|rufen=angerufen" knows "anzurufen", "ruf ... an" and "angerufen". A star: the short forms are other words. */
const forms = (verb: string, participle?: string) => {
  // The bar marks where a verb comes apart: 'ein|kaufen' gives 'ein' and 'kaufen', and a verb
  // without a bar, such as 'holen', is wholly in `first` and leaves `second` undefined. The steps
  // below tell the two kinds apart by `second` alone, so a separable verb written without its bar
  // would be given the forms of a plain one. The part before the bar may be a word of its own, as
  // in 'sauber|machen'. The star is taken out first, or it would end up in the infinitive and keep
  // the ending from being cut; `verb` itself still has it for the test further down.
  const [first = '', second] = verb.replace('*', '').split('|');
  // The stem comes from the part that is conjugated, 'kaufen' in 'ein|kaufen', not from the
  // prefix. The 'e' is optional because some infinitives end in a bare 'n': 'kaufen' gives 'kauf',
  // 'bügeln' gives 'bügel' and 'füttern' gives 'fütter'. Nothing here changes a vowel, so the
  // command forms of strong verbs can't come out of it: 'geben' leads to 'geb' and 'lesen' to
  // 'les'. That is why 'gib … ab', 'lies' and 'nimm' have lines of their own at the head of
  // `verbs`; another verb of that sort needs such a line as well.
  const root = (second ?? first).replace(/e?n$/, '');
  // A stem in 'd' or 't' can't take a bare 't' and gets an 'e' in between: 'arbeiten' has the stem
  // 'arbeit' and becomes 'gearbeitet', 'an|melden' has 'meld' and becomes 'angemeldet', while
  // 'kaufen' with 'kauf' becomes 'gekauft'. The ending counts for regular participles alone, as
  // one that is handed in replaces stem and ending together.
  const t = /[td]$/.test(root) ? 'et' : 't';
  // Verbs with an unstressed prefix and those in '-ieren' form the participle without 'ge':
  // 'besuchen' gives 'besucht' and 'reservieren' gives 'reserviert', but 'holen' gives 'geholt'.
  // The test looks at the part behind the bar, so 'nach|fragen' is judged by 'fragen' and still
  // gets its 'ge'. It goes by letters and knows no grammar: a verb that merely starts like one of
  // these, as 'erben' does with 'er', would lose its 'ge' and needs its participle spelled out in
  // the table. 'wiederh' is there for 'wiederholen' and leaves other verbs in 'wieder' alone.
  const bare = /^(?:be|ver|er|ent|zer|über|wiederh)|ieren$/.test(second ?? first) ? root : `ge${root}`;
  // The prefix is put in front of a given participle as well as a derived one, so the table has to
  // name it without the prefix: 'ab|schließen=geschlossen' makes 'abgeschlossen', and
  // '=abgeschlossen' would double the 'ab'. With none given, 'ein|kaufen' is put together as
  // 'ein', 'gekauf' and 't', which is 'eingekauft'. A verb without a bar adds nothing in front,
  // because there `first` is the whole infinitive and 'holen' would turn into 'holengeholt'. The
  // plus binds tighter than the `??`, so the ending is never added to a participle from the table.
  const done = (second ? first : '') + (participle ?? bare + t);
  // These are the command and the 'ich' form: 'kauf' and 'kaufe' for a plain verb, 'kauf … ein'
  // and 'kaufe … ein' for a separable one, whose prefix goes to the end with the thing named in
  // the gap. A star drops both at once, as they would be taken for other words: 'planen*' gives no
  // 'plan', and 'arbeiten*' no 'arbeit', which has a line of its own in `words`. The infinitive
  // and the participle stay. When adding a verb, check whether its stem, or the stem with an 'e',
  // is a noun too.
  const short = verb.includes('*')
    ? []
    : second
      ? [`${root} … ${first}`, `${root}e … ${first}`]
      : [root, `${root}e`];
  // 'an|rufen' with 'gerufen' gives 'anrufen', 'anzurufen', 'ruf … an', 'rufe … an' and 'angerufen
  // werden' as things to do, and 'angerufen' as done. The participle is thus on both sides, and
  // 'werden' makes the difference: what has yet to be called must not count as called. The form
  // with 'zu' inside is made for separable verbs alone, since with others 'zu' is a separate word,
  // as in 'zu holen'. The table's English has the same two sides where the past is written out, as
  // in 'buy=bought'.
  return {
    does: [first + (second ?? ''), ...(second ? [`${first}zu${second}`] : []), ...short, `${done} werden`],
    did: [done],
  };
};

/** "Di 14h", but "8h" may be a length */
const hours = Array.from({ length: 14 }, (_, i) => `${i + 10}h: at ${i + 10}:00`).join('\n');

/**
 * In `numbers` the place in the list is the value, from 'null' at 0 to 'fünfzig' at 50, so the
 * dashes hold places and none may be dropped: 'fünfundvierzig' has to stay at 45. `spelt` turns
 * 'ae', 'oe' and 'ue' into the bare vowel, but not behind 'a', 'e' or 'q', which spares 'bauen',
 * 'neue' and 'quelle'. German counts towards the coming hour, hence the {n-1} in `when`: 'halb 8'
 * is 'half past 7', 'viertel 8' is 'quarter past 7' and '5 vor halb 8' is 7:25, but 'dreiviertel
 * 8' keeps its number as 'quarter to 8'.
 */
export const DE: Speech = {
  dotted: /^(?:\.|s?te[nr]?)$/,
  spelt: [/(?<![aeq])([aou])e/g, '$1'],
  numbers:
    'null eins zwei drei vier fünf sechs sieben acht neun zehn elf zwölf dreizehn vierzehn fünfzehn sechzehn siebzehn achtzehn neunzehn zwanzig - - - - - - - - - dreißig - - - - - - - - - vierzig - - - - fünfundvierzig - - - - fünfzig',
  alike:
    'holn holen|hut heute|morn morgen|mantig montag|zischtig dienstag|mittwuch mittwoch|donschtig donnerstag|fritig freitag|samschtig samstag|sunntig sonntag|is ist|heut heute|nich nicht|nix nichts|garnix nichts|hab habe|brauch brauche|ne eine|nen einen|ner einer|u und|grad gerade',
  verbLast: true,
  over: /ge\p{L}{3,}(?:t|en)(?!\p{L})|iert(?!\p{L})/u,
  // "Vorhang nähen", "vorhang abhängen"; and "Küche putzen" is named by its kitchen
  verb: /(?:^\p{Lu}\S* (?!unten|oben|liegen|stehen|kosten|wollen|haben|offen|außen|innen|drinnen|draußen|neben|gegen|zwischen)\p{Ll}+| \p{Ll}+ier| (?:back|bestell|bring|buch|gieß|hol|kauf|koch|lern|les|mach|mail|pack|putz|saug|schick|schreib|spül|treff|überweis|wasch|wisch|zahl)(?=en$)| (?:ab|an|auf|aus|be|durch|ein|ent|er|fest|heim|her|hin|hoch|los|mit|nach|raus|rein|runter|über|um|ver|vor|weg|zer|zu)\p{Ll}{3,})(?<!ung|ion|tät|heit|keit|schaft|lag|gab|nahm|ander|samm)(?:e|el|er)n$/u,
  when: `${days}
${months}
halb {n}: half past {n-1}
5 vor halb {n}: {n-1}:25
5 nach halb {n}: {n-1}:35
5 nach {n}: {n}:05
5 vor {n}: {n-1}:55
10 nach {n}: {n}:10
10 vor {n}: {n-1}:50
viertel {n}: quarter past {n-1}
dreiviertel {n}, drei viertel {n}: quarter to {n}
heute, nachher: today
morgen: tomorrow
übermorgen: the day after tomorrow
morgen [früh|vormittag|in der früh]: tomorrow morning
heute [früh|morgen|vormittag]: this morning
heute [abend|nacht]: tonight
heute oder morgen: by tomorrow
[am|zum] {d}[| .], am {n}: on the {n}th
am so: on sunday
[am |den |so |]{x}: on {x}
[am |den |so |]{x}[|,] {r}[| uhr]: on {x} {r}h
bis [|zum |spätestens |spätestens am ]{x}, muss bis {x} raus: by {x}
bis [|zum ]{d} zeit, ist jetzt der {d}: due {n}th
bis {x} zeit: due {x}
[bis|bis zum|bis spätestens|spätestens|spätestens am|spätestens zum|bis spätestens zum|für den] {d}, bis zum {n}, bis {w}: by the {n}th
vor[|m| dem] {d}, vor dem {n}: before the {n}th
vor[|m| dem] {x}: before {x}
ab [|dem ]{d}: from the {d}th
[|vom |von ]{d} bis [|zum ]{d}: from the {d}th to the {d}th
immer [am|zum] ersten, [jeden|am] ersten [im|jeden|des] monat[|s]: on the 1st of every month
[jeden|immer am|immer zum] {d}[| im monat], am {d} [jeden|jedes|im|vom] monat[|s]: on the {d}th of every month
[jeden |immer am ]letzten [des monats|im monat|tag im monat]: on the last day of every month
[die |]kommende woche, die nächste woche: next week
übernächste woche: the week after next
die woche, in dieser woche, im laufe der woche: this week
im nächsten monat: next month
in diesem monat: this month
[in diesem|dieses] jahr: this year
nächstes jahr: next year
innerhalb einer woche, eine woche [frist|zeit]: within a week
innerhalb eines monats, [ein|einen] monat zeit: within a month
nächste[|n|r|s|m], nä ., nächst .: next
nächstes mal, nächster termin: next one
diese[|n|m|r|s]: this
[|am |dieses |übers |irgendwann am ][wochenende|we], [sa|samstag] oder [so|sonntag]: this weekend
[bis zum|bis|vorm|vor dem] [wochenende|we]: by friday
nächstes [wochenende|we]: next weekend
jedes wochenende: every weekend
jedes [zweite|{d}] wochenende: every other weekend
ende [der|dieser|diese] woche: end of the week
ende nächste[|r] woche: end of next week
anfang nächste[|r] woche: early next week
mitte nächster woche: the middle of next week
ende [des monats|diesen monats|vom monat|monat|monats], monatsende: end of the month
ende des jahres, jahresende: end of the year
in einer woche: in a week
in einem monat: in a month
in einem halben jahr: in 6 months
in einer stunde: in an hour
in einer halben stunde: in half an hour
in {n} min[|uten]: in {n} minutes
in {n} [stunden|std]: in {n} hours
weihnachten: christmas
heiligabend: christmas eve
silvester: new year's eve
[so |punkt |]um, punkt: at
gegen, [um |]ca[| .] um, so gegen: at about
ab: from
geht ab: starting
auf {n} uhr: to {n}:00
auf morgen: to tomorrow
um {n} raus: get up at {n}:00
[um |gegen |bis ]{n}[| uhr] [wieder da|wieder|zurück|heim|nach hause|unterwegs]: back at {n}
geht [|jetzt |nur |doch |heute ]bis {n}[| uhr]: until {n}:00
geht [|jetzt |nur |doch |heute ]bis halb {n}: until {n-1}:30
auf [|den ]{d}: to the {d}th
auf [|den ]{x}: to {x}
{n}h [bis|-] {n}h, von {n}h bis {n}h, {n} bis {n}: {n} to {n}
von {n} bis {n}, {n} bis {n} $, {n} [|uhr ]bis [ca|etwa|so] {n}[| uhr]: from {n} to {n}
[kapitel|seite*|aufgabe*] {n} bis {n}: pages {n} to {n}
${hours}
um {n}h: at {n}
alle {n} [stunden|std]: every {n} hours
auf {t}[| uhr]: to {t}
bis, spätestens [|am |bis ], bis [spätestens|zum|zur|zu]: by
fällig[| am], zahlungsziel, abgabe[|termin] [|am |ist am |ist der |ist ], geht bis, [bewerbungs|einsende|anmelde]schluss, [deadline|frist|~frist] [|am |ist am |ist der |ist ], fertig [bis|am]: due
bis … fertig[| sein], letzter tag [|ist ], brauch [ihn|sie|es|das] [bis|am|zum]: due
bis dahin: by then
{n} min[|uten] [weg|fahrt|fahrzeit|fahrtzeit|anfahrt|wegzeit]: leave {n} minutes to get there
bis heute abend: by tonight
morgens [zwischen|von] {n} [und|bis] {n}[| uhr]: between {n} and {n} in the morning
[zwischen|zw|zw .] {n} [und|u|-] {n}[| uhr]: between {n} and {n}
[|von ]{n} [|uhr ]bis {n} uhr: {n}:00 to {n}:00
[|von ]{t} [bis|-] {t}[| uhr]: {t} to {t}
{h} uhr: {h}:00
so {n} uhr, so um {n}: sunday at {n} o'clock
so {t}[| uhr]: sunday at {t}
so [früh|vormittag]: sunday morning
so nachmittag: sunday afternoon
so abend: sunday evening
{n} uhr zeit: {n}:00
{n} uhr: {n} o'clock
{t}[| uhr]: {t}
[|von ]{n} [|uhr ]bis {t}[| uhr]: {n}:00 to {t}
[|von ]{t} [|uhr ]bis {n}[| uhr]: {t} to {n}:00
um {t}[| uhr]: at {t}
^uhr: clock
uhr: -
{n} [|uhr ]bis [open end|ende]: from {n}:00
allerheiligen: 1 november
[für|über] weihnachten: for holidays
von {r}, [|von ]{r} uhr: {r}h
{r}: {r}
[|von ]{n} bis halb {n}[| uhr]: {n}:00 to {n-1}:30
[|von ]halb {n} bis {n}[| uhr]: {n-1}:30 to {n}:00
[|von ]halb {n} bis halb {n}[| uhr]: {n-1}:30 to {n-1}:30
{n} uhr {i}: {n}:{n}
viertel nach: quarter past
viertel vor: quarter to
mittag[|s], zu mittag: at noon
[|um ]mitternacht: midnight
morgens, [jeden|immer am] morgen, immer morgens, jeden vormittag: every morning
{n} uhr [morgens|früh]: {n}am
[früh|vormittags], [in der früh|am morgen|am vormittag]: in the morning
nachmittag[|s], nachm, am nachmittag: in the afternoon
abends, am abend: in the evening
abend: evening
nachts: at night
jeden abend, immer abends: every evening
jeden nachmittag: every afternoon
[morgens|früh] und abends: every morning and evening
nach [der arbeit|der schicht|feierabend]: after work
nach {n} uhr: after {n}:00
nach {t}[| uhr]: after {t}
eine woche lang: for a week
[|bestimmt |bestimmt noch ]so {n} [stunden|std][| bestimmt| bestimmt noch| noch], brauch[|e|t] [|so ]{n} [stunden|std]: {n} hours
nach der schule: after school
nach [dem urlaub|den ferien]: after the holidays
nach der [uni|vorlesung]: after class
nach dem frühstück: after breakfast
nach dem [mittagessen|essen|mittag]: after lunch
nach dem abendessen: after dinner
vor dem mittagessen: before lunch
vor der arbeit: before work
[vor dem|vorm] [schlafen*|bett]: before bed
in der mittagspause: in my lunch break
minute[|n], min[| .]: minutes
stunde[|n], std[| .], h: hours
[eine|1] [stunde|std], 1h, ein stündchen: 1 hour
[|eine ]halbe [stunde|std]: half an hour
[|so ][eineinhalb|anderthalb] stunden: 90 minutes
[|eine ]dreiviertelstunde: 45 minutes
[|eine ]viertelstunde: 15 minutes
[|den ]ganzen tag, ganztägig: 8 hours
den ganzen [vormittag|nachmittag], den halben tag: 4 hours
[|dauert |brauch |geht ][ca|ca .|etwa|ungefähr|bestimmt], [dauert|brauch] so, dauert: about
tag: day
am {n} i: at {n}
woche: week
monat: month
jede[|n|s|m]: every
täglich, tgl: every day
wöchentlich: every week
monatlich: every month
immer: always
jedes jahr, jährlich: every year
jeden zweiten tag, alle 2 tage: every other day
jeden {d} tag: every {d} days
[jedes halbe|halbes] jahr, halbjährlich: every 6 months
[jede zweite|jede {d}|alle 2|alle 14] [woche|wochen|tage]: every two weeks
{n} werktage: {n} days
[jedes|einmal im] quartal, vierteljährlich: every 3 months
am {d} und [|am ]{d}: on the {d}th and the {d}th
werktags, [|von ]montag bis freitag, unter der woche, [jeden|an jedem] [werktag|wochentag], mo [-|bis] fr: on weekdays
einmal, ein mal: once
zweimal: twice
dreimal: three times
{h} mal {n} min[|uten] $, {w} mal {n} min[|uten] $: {n}*{n}
{n} mal, {n}x, {n} x: {n} times
{n}[| mal|x| x] [täglich|am tag]: {n} times a day
pro woche, in der woche: a week
{n}[| mal|x| x] [die|pro|in der] woche: {n} times a week
einmal die woche: once a week
zweimal die woche: twice a week
dreimal die woche: three times a week
pro tag, am tag: a day
[pro|im] monat: a month
[pro|im] jahr: a year
mindestens, mind[| .]: at least
höchstens, maximal, nicht mehr als: at most
max[| .] {n}: at most {n}
irgendwann: someday
[danach|dann][| gleich], anschließend, hinterher: then
vorher, davor: before that ,
[am|einen] tag [davor|vorher], am vortag: the day before that
am tag vor: the day before
jetzt, gleich, jetzt gleich, sofort, grad: now
später, nach hinten: later
${spans}
`,
  lead: `
[ich |wir |]muss[| ich], [wir |]müssen[| wir], [ich |]müsste, [ich |]soll[| ich], ich hab noch zu: i have to
^[|bis ][|wann ][muss|soll] ich: do i have to
[ich |]will[| ich], [ich |]möchte[| ich], ich würde gern[|e], ich hab vor, [ich |]wollte, wollen wir: i want to
[ich |wir |]sollte[| ich|n]: i should
[bekomm|krieg]e ich: i have
[ich |]brauch[| ich], [wir |]brauchen[| wir], ich bräuchte: i need
[ich |]hab, hab ich, [wir |]haben[| wir]: i have
^hab ich: do i have
[muss|brauch] [|ich ]nicht: i don't need to
es gibt: there is
^[gibt es|gibts|gibt's|steht]: is there
erinner[|e] mich [|bitte |an |daran ,|daran ,dass ich |dass ich ], kannst[| du] mich [|daran erinnern ,|erinnern |erinnern ,], kannst du mich daran erinnern: remind me to
erinnern: -
^erinnerung[ :| an den| an die| an das]: reminder
nicht vergessen[| ,| dass|,dass], vergiss nicht, vergiss … nicht, darf [|ich ]nicht vergessen, [dran|daran] denken[|,dass], denk [dran|daran], an … denken: don't forget to
bitte, kannst du [|bitte |mir |mir bitte ], könntest du: please
lass uns: let's
bevor: before
bis [er|sie|es|ich|wir|die|der|das], bevors, bevor [er|sie|es|ich|wir]: before he
weil, solange, dass, geht um, da kommt, um … zu, was für ein: because
sonst: otherwise
wenn[|s], falls, ob, sobald: if
[eintragen|daran] ,dass [|ich ], mich, sich, denn, in der reihenfolge, sein muss, muss … sein, muss … weg, am liebsten, sein: -
[|bitte ][trag ein|schreib auf|notier] :, [trag|plan] mir [|für ], trag[|e] … ein, ein $: -
[ich |]hab vergessen: i forgot to
[daran|davon] ,, daran, dran, je, jeweils, erstmal, eher, noch, mal, nochmal, wieder, endlich, unbedingt, eben, kurz, schnell, halt, dringend, einfach, auch, schon, doch, naja, nur, ach, ach ja, achso, übrigens, irgendwie, lassen, eig, puh, verabredet, also, da, gar, einplanen, reich[t|en], überhaupt, am besten, weiter, eigentlich, wohl, eh, alles klar, wie immer, aber erst, laune: -
mehr zeit: more time
`,
  verbs: `
^einkaufen $: grocery shopping
kein[|e|en|s] mehr, kein[|e|en|s] … mehr, [ist|sind] [|fast ][alle|leer|aus], geht aus: out of
[|einen ]termin [machen|ausmachen|vereinbaren]: book an appointment
bescheid [sagen|geben]: tell
frei[| ]halten, halt[|e] … frei, nichts planen: keep free
einkaufen [gehen|fahren]: go shopping
spazieren gehen, spazieren: go for a walk
[zuhause|daheim] sein: be at home
[joggen|laufen] gehen: go running
schwimmen gehen: go swimming
nimm, nehm: take
frag: ask
sag: tell
gib … zurück: return
gib … ab: submit
lies: read
zeig[| mir|en]: what is
vergessen: forgot
fertig [schreiben|machen|lesen|kleben|basteln|malen|nähen|stellen|packen|lernen]: finish
schau … [nach|an], guck … an: check
${verbs(
  `kaufen, ein|kaufen, nach|kaufen, besorgen: buy=bought
holen: get=got
an|rufen=gerufen, rufen, telefonieren: call
zurück|rufen: call back
schreiben=geschrieben, an|schreiben: write=wrote
mailen*: email
bezahlen, zahlen, überweisen=überwiesen: pay=paid
machen, tun=getan: do=did
erledigen, ab|schließen=geschlossen, fertig|machen: finish
putzen, reinigen, sauber|machen, wischen: clean
auf|räumen, ordnen: tidy
saugen, staubsaugen: vacuum
spülen, ab|waschen=gewaschen: wash up
waschen*: wash
bügeln: iron
auf|hängen=gehängt: hang
lernen: study
wiederholen: revise
lesen=gelesen, durch|lesen: read=did
ab|geben=gegeben, ein|reichen, hoch|laden=geladen: submit
zurück|geben, zurück|bringen=gebracht, zurück|schicken: return
ab|holen: pick up
bringen, weg|bringen, vorbei|bringen, mit|nehmen=genommen, nehmen, ein|nehmen: take=took
mit|bringen: bring
raus|bringen, raus|stellen: take out=took out
schicken, senden, ab|schicken, weiter|leiten: send=sent
buchen, reservieren: book
kochen: cook
backen*=gebacken: bake
gießen=gegossen: water
füttern: feed=did
packen, ein|packen: pack
reparieren: fix
bestellen: order
beantworten, antworten, zurück|schreiben: reply
ab|sagen, stornieren, kündigen, ab|melden: cancel
an|melden: register
verschieben=verschoben, verlegen, schieben=geschoben: move
vor|bereiten=bereitet: prepare
üben, trainieren*: practise
treffen=getroffen: meet=met
besuchen*: visit
drucken*, aus|drucken: print
verlängern, erneuern: renew
unterschreiben=unterschrieben: sign
prüfen, checken, überprüfen, nach|sehen=gesehen, nach|schauen, kontrollieren, an|schauen, gucken: check
planen*: plan
fragen*, nach|fragen: ask
informieren, benachrichtigen: tell
reden*, sprechen=gesprochen: talk
suchen*, raus|suchen: look for
schauen: watch
auf|stehen=gestanden: get up=did
schlafen=geschlafen: sleep=did
essen*=gegessen: eat=did
trinken=getrunken: drink=did
duschen: shower
gehen, hin|gehen: go=went
fahren=gefahren: drive=went
auf|laden: charge
wechseln*, tauschen*: change
bauen, auf|bauen: build=did
weg|werfen=geworfen, entsorgen: throw away=did
löschen: delete
dehnen*: stretch
an|fangen=gefangen, beginnen=begonnen, starten: start
auf|hören, schluss machen: stop
klären, regeln*, kümmern: sort out
stellen, ein|stellen: set=did
legen*: put=put
helfen=geholfen: help
spielen*: play
beantragen: apply for
arbeiten*: work
zu|machen, schließen*: close
kommen=gekommen: come=did
basteln, flicken, mähen, nähen, ölen*, tanken, öffnen, reiten, malen, mieten*, streichen*=gestrichen, stricken, schneiden=geschnitten, kleben, fegen, sammeln, ändern, sagen*, sparen, füllen, schälen, lüften: mend`,
  forms,
)}
`,
  words: `
der, die, das, den, dem, des, kommt [der|die|das]: the
ein[|e|en|em|er], nem: a
mein[|e|en|em|er], unser[|e|en]: my
und, &, +: and
oder: or
aber: but
mit[|m]: with
für[|s|n]: for
von, vom: of
zu[|m|r], an, nach, in [die|das], ins: to
in den ferien: in the holidays
auf[|s|m], am, ans: on
im, in: in
bei[|m]: at
wegen, wg[| .], über, bezüglich: about
nach [dem|der]: after the
vor[|m]: before
läuft … [ab|aus]: expires
außer, bis auf: except
was [gegen|für|fürs]: something for
mach[t|en] … zu, zumacht, schließt: closes
fängt … an, beginnt, startet, geht … los: starts
ist draußen, hat … erledigt, hab ich $: is done
[die|der|das|termin|termin ist der] ist, [dran bin ich|bin dran]: it's
[|die ][habt|haben|sind] [nur |]bis: they close at
[hat |ist |]bis {n}[| uhr] [erreichbar|offen|auf|geöffnet]: closes at {n}:00
[hat |ist |]bis {t}[| uhr] [offen|auf|geöffnet]: closes at {t}
hat ab {n}[| uhr] [auf|offen]: is open
gestern: yesterday
findet … statt: is now
[|ist |wurde ][verschoben|verlegt] auf[| den]: is now on
sie, er: she
seit: since
statt: instead of
hat: has
^wird: because it
[ich arbeite|arbeite ich] nicht: i don't have to work
hat angerufen, ^hat … angerufen, ruft … an: rang me
hat … geburtstag, [|~]geburtstag, geburtstagsfeier: birthday
fr .: Frau
dr .: Dr
prof .: Prof
fr . {t}: friday {t}
fr . {n} uhr: friday {n}:00
ja: yes
nein, nö, nee, kein[|e|en]: no
vielleicht, vllt, evtl[| .], eventuell: maybe
ganz[|e|en|es]: whole
nicht[| mehr]: not
mehr: more
nichts: nothing
zurück: back
ist: is
sind: are
war: was
ich: i
[ich |]bin, bin ich: i'm
wir: we
mir, mich: me
es: it
steht … an: is on
wann: when
welche[|r|s]: which
was: what
^wie: how
ich glaub[|e]: i think
aus [dem|der|den]: out of the
um wie[| ]viel uhr, wann muss: when is
wie viel[|e], wieviel: how much
wie [sieht|schaut][|s], was [muss ich|hab ich|steht|wollte ich], wie voll [ist|wird]: what do i have
was vor, schon was, irgendwas, etwas, irgendwo hin: anything
auf die liste: on the shopping list
[kann|darf] ich: can i
zeit: time
frei: free
[|bin ]fertig[| mit], bin mit … fertig, erledigt, geschafft, bin durch[| mit]: done
[|die ]hälfte, halb: half
länger: longer
noch {n} [stunden|std]: {n} hours left
fällt … aus, fällt aus, entfällt, [ist |wurde |]ausgefallen, [ist |wurde |]abgesagt: is cancelled
heute nicht[| mehr]: not today
lieber, stattdessen: instead
zuerst, als erstes: first
als nächstes: next
lösch*, streich: delete
alles: everything
^hat … geburtstag: his birthday is
kommt, erst: -
^erst: first
[ich |]arbeite an: work on
[ich |]arbeite, arbeite ich, arbeit: work
erst ab: only working from
danke[|schön], vielen dank: thanks
hallo, hi, hey, moin, guten [morgen|tag]: hello
früher, nach vorn[|e]: earlier
früh [ins bett|schlafen|zu bett]: to bed early
krank: sick
zahnarzt*, zahnreinigung, kieferortho*: dentist
arzt*, ärzt*, hausarzt*, frauenarzt*, hautarzt*, augenarzt*, kinderarzt*, ortho*, impfung: doctor
frisör*, friseur*: haircut
tierarzt*: vet
therapie*, therapeut*: therapy
termin*, ~termin: appointment
vorlesung*, ~vorlesung: lecture
praktikum, [|~]kurs, übung, tutorium: class
prüfungen, klausuren: exams
klausur*, [|~]prüfung, ~klausur: exam
klassenarbeit, test: test
hausaufgabe*, übungsbl*: homework
hausarbeit*, [|~]aufsatz, seminararbeit*, essay, [fach|projekt]arbeit: essay
kapitel: chapter
blatt {n}: sheet {n}
{n} kapitel: {n} chapters
seite[|n]: pages
[s|seite*] {r}: pages {r}
[nr|aufgabe*] {r}: exercise {r}
[nr|aufgabe*] {n} und {n}: exercise {n}-{n}
referat, präsi, [|~]präsentation, vortrag*: presentation
projekt*, ~projekt: project
[|~]bericht, protokoll: report
rechnungen: invoices
[|~]rechnung: invoice
bewerbung: application
bewerbungen: applications
lebenslauf: cv
miete: rent
steuer*: taxes
[|~]versicherung, krankenkasse: insurance
[|~]karte: card
mail[|s], email[|s], e - mail: email
paket*, päckchen: parcel
post: post office
müll: rubbish
müll [raus|runter]: take out rubbish
altglas: recycling
pfand: bottles
wäsche: laundry
geschirr, abwasch, spülmaschine: dishes
bett[|wäsche]: bed
küche: kitchen
bad[|ezimmer], klo: bathroom
fast: almost
blumen, pflanze[|n]: plants
hund: dog
gassi[| gehen], mit dem hund raus: dog walk
tüv: mot
apotheke: pharmacy
[|~]tablette, [|~]tabletten, pille, medikament*, pillen: pills
[|~]antrag, formular: form
[|~]vertrag: contract
vermieter*: landlord
essen: food
mittagessen: lunch
abendessen, znacht: dinner
frühstück[|en]: breakfast
wasser: water
kaffee mit: coffee with
einkauf, einkaufsliste: shopping list
sport, workout: workout
[|~]training: training
fitness[|studio], gym: gym
schwimmen: swimming
joggen, laufen: run
spaziergang, spazieren: walk
besprechung*, daily, sitzung*, ~treffen, ~besprechung, ~meeting, [|~]gespräch: meeting
[vorstellungs|bewerbungs]gespräch: interview
schicht*, ~schicht, ~dienst: work shift
schule: school
elternabend: parents evening
[|~]geschenk: present
[|~]feier: party
hochzeit: wedding
essen mit: dinner with
kino: cinema
konzert: concert
chor: choir
zug, bahn, ice: train
flug: flight
mama, mutter: mum
papa, vater: dad
chef[|in]: boss
wecker: alarm
{n} [kg|g|l|liter|dose*|packung*|flasche*|becher|tüte*|x]: {n}
`,
  food: 'milch, ~milch, kaffee, spül[i|mittel], duschgel, seife, [klo|toiletten|küchen]papier, [brot|brötchen|toast], ~brot, eier, käse, butter, obst, gemüse, [nudeln|spaghetti], reis, mehl, zucker, ~zucker, salz, öl, hefe, kartoffel*, tomate*, gurke*, salat*, zwiebel*, möhre*, ~bohnen, apfel, äpfel, banane*, zitrone*, [joghurt|jogurt], [|~]quark, hähnchen*, [|~]fleisch, wurst, schinken, fisch, schoko*, eis, was süßes, saft, ~saft, bier, wein, tee, windeln, feuchttücher, taschentücher, müllbeutel, waschmittel, ~tabs, shampoo, zahnpasta, ~futter, katzenstreu, pflaster, ibu*',
  say: {
    of: 'von',
    Waiting: 'Warten',
    'write down the first three steps': 'die ersten drei Schritte aufschreiben',
    Stage: 'Etappe',
    'core concepts': 'Grundlagen',
    'problem sets': 'Übungsaufgaben',
    'past papers and weak spots': 'alte Aufgaben und Lücken',
    'review and recall': 'wiederholen und abfragen',
    'Kept free': 'Freigehalten',
    Shift: 'Schicht',
    Shopping: 'Einkaufen',
    Day: 'Tag',
    Replan: 'Neu planen',
  },
};
