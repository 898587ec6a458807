// Dutch as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';

const DAYS = Object.entries({
  monday: 'maandag ma',
  tuesday: 'dinsdag di',
  wednesday: 'woensdag wo',
  thursday: 'donderdag do',
  friday: 'vrijdag vr',
  saturday: 'zaterdag za',
  sunday: 'zondag zo',
});

/** What is said of every day of the week alike. Mum is "ma" and "so" is "zo": those two are days before an hour alone. */
const days = DAYS.map(([english, names]) => {
  const [day = '', short = ''] = names.split(' ');
  const alone = /^(?:ma|zo)$/.test(short) ? '' : `, ${short}`;
  return `
${day}${alone}, op ${day}, aanstaande ${day}, a.s. ${day}, komende ${day}, aankomende ${day}, deze ${day}: ${english}
${short} om: ${english} at
elke ${short}: every ${english}
van ${day} tot, van ${day} t/m, van ${day} tot en met: from ${english} to
ma ,${short}: monday, ${english}
ma en ${short}: monday and ${english}
volgende ${day}: next ${english}
elke eerste ${day} van de maand, de eerste ${day} van de maand: every first ${english} of the month
elke laatste ${day} van de maand: every last ${english} of the month
volgende week ${day}, ${day} volgende week, volgende week op ${day}: ${english} next week
voor volgende week ${day}, voor ${day} volgende week, tegen volgende week ${day}: by ${english} next week
afgelopen ${day}, vorige ${day}: last ${english}
elke ${day} {h} uur: every ${english} at {h}:00
${day}avond {n} uur: ${english} evening at {n}
elke ${day}, ${day}s, 's ${day}s, op ${day}en, alle ${day}en: every ${english}
${Object.entries({ 'ochtend morgen': 'morning', 'middag namiddag': 'afternoon', 'avond nacht': 'evening' })
  .map(([parts, part]) =>
    parts
      .split(' ')
      .map(
        (one) => `
${day}${one}, ${day} ${one}, op ${day}${one}: ${english} ${part}
elke ${day}${one}: every ${english} ${part}`,
      )
      .join(''),
  )
  .join('')}
voor ${day}, tegen ${day}, uiterlijk ${day}, voor a.s. ${day}, voor aanstaande ${day}, voor komende ${day}, uiterlijk op ${day}: by ${english}
${day} af, moet ${day} af, moet ${day} af zijn, ${day} af zijn, ${day} klaar, moet ${day} klaar zijn, moet voor ${day} af, moet voor ${day} af zijn, deadline ${day}, af voor ${day}, af ${day}, klaar voor ${day}: due ${english}
${day} {h} uur, ${day} {h} u, ${short} {h} uur, ${short} {h} u: ${english} at {h}:00
${short} {t}: ${english} at {t}
${day} {n} uur, ${short} {n} uur: ${english} at {n}
${day} {n} uur leren, ${day} {n} uur studeren: ${english} study for {n} hours
${day} {n} uur werken aan: ${english} for {n} hours work on
${day} de {n} e, ${day} de {n}: ${english} the {n}th`;
}).join('');

/** What Dutch says around the day: "ben ik morgen vrij", "ik heb vrijdag vrij". */
const around = [
  'vandaag today',
  'morgen tomorrow',
  'overmorgen the day after tomorrow',
  'vanmiddag this afternoon',
  'vanavond tonight',
  'deze_week this week',
  'volgende_week next week',
  'morgenmiddag tomorrow afternoon',
  'morgenavond tomorrow evening',
  ...DAYS.flatMap(([english, names]) => {
    const day = names.slice(0, -3);
    return [
      `${day} ${english}`,
      `${day}ochtend ${english} morning`,
      `${day}middag ${english} afternoon`,
      `${day}avond ${english} evening`,
    ];
  }),
]
  .map((one) => {
    const day = one.slice(0, one.indexOf(' ')).replace('_', ' ');
    const english = one.slice(one.indexOf(' ') + 1);
    return `
heb ik ${day} iets, heb ik ${day} wat: do i have anything ${english}
wat moet ${day} doen, hoe ziet ${day} eruit, wat ga ${day} doen: what do i have ${english}
hoeveel tijd heb ${day}: how much time do i have ${english}
${day} begin om, begin ${day} om: i start ${english} at
ben ik ${day} vrij, heb ik ${day} tijd: am i free ${english}
wanneer ben ${day} vrij, wanneer heb ${day} tijd: when am i free ${english}
wat moet er ${day} af, wat moet er ${day} af zijn, wat moet ${day} af, wat moet ${day} af hebben, wat moet ${day} inleveren: what is due ${english}
heb ${day} vrij, ${day} heb vrij, ben ${day} vrij, ${day} ben vrij, ${day} werk niet, werk ${day} niet, ben ${day} weg, ${day} ben weg, ben er ${day} niet, ${day} ben er niet, ben ${day} ziek: i am off ${english}
${day} vrij: ${english} off
gaat ${day} niet door: is cancelled ${english}
ga ${day} niet naar, kan ${day} niet naar: i am not going ${english} to
ga ${day} niet sporten: i am not going ${english} to the gym
stop ${day} om, moet ${day} stoppen om: i stop ${english} at
ben ${day} om {n} uur klaar: i stop ${english} at {n}`;
  })
  .join('');

const months = Object.entries({
  januari: 'january',
  'februari feb': 'february',
  'maart mrt': 'march',
  'april apr': 'april',
  mei: 'may',
  'juni jun': 'june',
  'juli jul': 'july',
  'augustus aug': 'august',
  'september sept sep': 'september',
  'oktober okt': 'october',
  'november nov': 'november',
  'december dec': 'december',
})
  .flatMap(([names, english]) =>
    names.split(' ').map(
      (month) => `
${month}: ${english}
op {n} ${month}, {n} ${month}: {n} ${english}
{n} ${month} {h} uur: {n} ${english} at {h}:00
voor {n} ${month}, tegen {n} ${month}, uiterlijk {n} ${month}, uiterlijk op {n} ${month}: by {n} ${english}
{n} ${month} af, {n} ${month} klaar, moet {n} ${month} af zijn, deadline {n} ${month}: due {n} ${english}
van {n} ${month}: from {n} ${english}
van {n} tot {n} ${month}, van {n} t/m {n} ${month}, {n} t/m {n} ${month}, {n} tot {n} ${month}, van {n} tot en met {n} ${month}: from {n} ${english} to {n} ${english}`,
    ),
  )
  .join('');

/** "Kwart voor drie", "vijf over half 4": Dutch counts towards the half hour and away from it. */
const HOURS = 'een twee drie vier vijf zes zeven acht negen tien elf twaalf'.split(' ');
const clock = HOURS.map((name, i) => {
  const hour = i + 1;
  const before = i || 12;
  const at = (words: string, time: string): string =>
    `\n${[name, hour].flatMap((one) => words.split(', ').map((word) => `${word} ${one}`)).join(', ')}: ${time}`;
  return [
    at('half', `${before}:30`),
    at('kwart over', `${hour}:15`),
    at('kwart voor', `${before}:45`),
    at('vijf over, 5 over', `${hour}:05`),
    at('tien over, 10 over', `${hour}:10`),
    at('vijf voor, 5 voor', `${before}:55`),
    at('tien voor, 10 voor', `${before}:50`),
    at('tien voor half, 10 voor half', `${before}:20`),
    at('vijf voor half, 5 voor half', `${before}:25`),
    at('vijf over half, 5 over half', `${before}:35`),
    at('tien over half, 10 over half', `${before}:40`),
    `\nom ${name} uur, om ${name}: at ${hour}${i ? `\n${name}: ${hour}` : ''}`,
  ].join('');
}).join('');

/**
 * Verbs with the forms people type: "op|halen haal opgehaald: pick up" knows "ophalen", "op te halen", "haal ... op" and
 * "opgehaald".
 */
function verbs(table: string): string {
  const done: string[] = [];
  const lines = table.split('\n').map((line) => {
    const [said = '', means = ''] = line.split(': ');
    const forms = said.split(', ').flatMap((verb) => {
      const [whole = '', root, participle] = verb.split(' ');
      const [first, second] = whole.split('|');
      if (participle) done.push(participle);
      return [
        whole.replace('|', ''),
        ...(second ? [`${first} te ${second}`] : []),
        ...(root && root !== '-' ? [second ? `${root} … ${first}` : root] : []),
        ...(participle ? [`${participle} worden`] : []),
      ];
    });
    return `${forms.join(', ')}: ${means}`;
  });
  return `${lines.join('\n')}\n${done.join(', ')}: did`;
}

/** "(ik) ben moe" is said with its first word and without. */
const both = (table: string): string => table.replace(/\((\S+)\) ([^,:\n]+)/g, '$1 $2, $2');

export const NL: Speech = {
  when: both(`${around}${days}${months}${clock}
vandaag: today
morgen: tomorrow
overmorgen: the day after tomorrow
gisteren, gister: yesterday
vanochtend, vanmorgen: this morning
vanmiddag: this afternoon
vanavond, vannacht: tonight
morgenochtend, morgen ochtend, morgenvroeg, morgen vroeg: tomorrow morning
morgen vroeg op, morgen vroeg opstaan: tomorrow get up early
morgenmiddag, morgen middag: tomorrow afternoon
morgenavond, morgen avond: tomorrow evening
's ochtends, s ochtends, 's morgens, s morgens, in de ochtend, na het opstaan: in the morning
's middags, s middags, in de middag: in the afternoon
's avonds, s avonds, in de avond, na het werk: in the evening
's nachts, s nachts: at night
voor het slapen, voor het slapengaan: before bed
elke ochtend, elke morgen: every morning
elke middag: every afternoon
elke ochtend en avond, elke ochtend en elke avond: every morning and evening
elke avond: every evening
elke dag, dagelijks: every day
wekelijks: every week
elke maand, maandelijks: every month
elk jaar, jaarlijks: every year
elke werkdag, doordeweeks, door de week, van maandag tot vrijdag, van ma tot vr, van maandag t/m vrijdag, ma t/m vr: on weekdays
elk weekend: every weekend
om de dag: every other day
om de week, om de twee weken, elke twee weken, elke 2 weken: every two weeks
om de {n} dagen, elke {n} dagen: every {n} days
elke {n} weken, om de {n} weken: every {n} weeks
elke {n} uur: every {n} hours
elke {n} maanden: every {n} months
elke eerste: every first
elke, elk: every
(op) de {n} e, (op) de {n} ste, op de {n} de, op de {n}: on the {n}th
voor de {n} e, voor de {n} ste, uiterlijk de {n} e, voor de {n}: by the {n}th
elke {n} e van de maand, (op) de {n} e van de maand, elke {n} e, (op) de {n} e van elke maand: on the {n}th of every month
van de maand: of the month
(op) de {n} e af: due on the {n}th
van de {n} e tot de {n} e: from the {n}th to the {n}th
(op) de 1 e, (op) de 1 ste: on the 1st
voor de 1 ste: by the 1st
volgende week een keer, komende week, aankomende week: next week
deze week, deze week een keer, van de week: this week
volgende maand, komende maand: next month
deze maand: this month
volgend jaar: next year
dit jaar: this year
dit weekend, komend weekend, in het weekend, van het weekend, aankomend weekend: this weekend
volgend weekend: next weekend
eind van de week, aan het eind van de week, einde van de week, eind deze week: end of the week
eind van de maand, einde van de maand, eind deze maand, eind van deze maand: end of the month
voor het eind van de week, voor het einde van de week, voor het weekend: by the end of the week
voor het eind van de maand, voor het einde van de maand: by the end of the month
op {m}, {m}: {m}
voor {m}, uiterlijk {m}, deadline {m}: by {m}
eind: end of
(de) dag ervoor, de dag daarvoor: the day before
morgen klaar, moet morgen af zijn, (moet) morgen af, af voor morgen: due tomorrow
vandaag klaar, moet vandaag af zijn, (moet) vandaag af: due today
(moet) volgende week af: due next week
voor morgen, tegen morgen: by tomorrow
voor volgende week: by next week
uiterlijk op, uiterlijk, kan t/m: by
deadline is, inleverdatum, (moet) af voor, moet af zijn voor, moet klaar zijn voor, moet af, af op: due
deadline: deadline
vanaf: from
{n} t/m {n}: {n} to {n}
tot en met, t/m, tot: until
over {n} dagen, binnen {n} dagen: in {n} days
over {n} weken, binnen {n} weken: in {n} weeks
over {n} uur, binnen {n} uur: in {n} hours,
over {n} minuten, over {n} min: in {n} minutes,
over een week: in a week
over twee weken: in 2 weeks
over een maand: in a month
over een uur, over een uurtje: in an hour
over een half uur, over een halfuur, over half uur: in 30 minutes
over een kwartier: in 15 minutes
morgen {h} uur, morgen {h} u: tomorrow at {h}:00
vandaag {h} uur, vandaag {h} u: today at {h}:00
vanmiddag {n} uur: this afternoon at {n}
vanavond {n} uur, vanavond om {n} uur, vanavond om {n}: tonight at {n}
morgenavond {n} uur: tomorrow evening at {n}
om {h} uur, om {h} u, rond {h} uur: at {h}:00
om {n} uur, om {n} u, rond {n} uur, rond een uur of {n}: at {n}
(om) {n} u {n}: at {n}:{n}
om: at
rond, rond een uur of: around
van {t} tot {t}, van {t} tot {t} uur, {t} tot {t}, tussen {t} en {t}: from {t} to {t}
van {t} tot {n} uur, van {t} tot {n}: from {t} to {n}
van {n} tot {t}, van {n} uur tot {t}: from {n} to {t}
{r} uur, van {r}, van {r} uur, {r} u: {r}
om {t} uur, om {t}: at {t}
{t} uur, {t} u: {t}
voor {t}: before {t}
{n} uur werk, {n} uur werk nodig, {n} uur, {n} uurtjes, {n} u: {n} hours
van {n} tot {n} uur, van {n} tot {n}, tussen {n} en {n} uur, tussen {n} en {n}, {n} tot {n} uur, {n} - {n} uur, van {n} u tot {n} u, van {n} uur tot {n} uur: from {n} to {n}
voor {n} uur, voor {n} u: before {n}
na {n} uur: after {n}
vanaf {n} uur: from {n}
tot {n} uur: until {n}
tussen de middag: at noon
(een) half uur, (een) halfuur, (een) half uurtje, (een) halfuurtje: 30 minutes
(een) kwartier, (een) kwartiertje: 15 minutes
drie kwartier, driekwartier: 45 minutes
anderhalf uur, 1,5 uur, anderhalf uurtje: 90 minutes
twee en een half uur, tweeënhalf uur, 2 en een half uur: 150 minutes
een uur, (een) uurtje: 1 hour
uur, uurtjes: hours
{h} u: at {h}:00
minuten: minutes
{n} minuten, {n} minuutjes, {n} min: {n} minutes
dagen: days
weken: weeks
keer: times
{n} keer, {n}x, {n} x: {n} times
{n} minuten reistijd, {n} min reistijd: leave {n} minutes to get there
ongeveer, circa, ca., zo'n, een uur of: about
lang: -
1x per dag: once a day
1x per week, 1 keer per week: once a week
een keer per maand: once a month
een keer: once
twee keer: twice
per dag: a day
per week, in de week: a week
per maand: a month
minstens, minimaal: at least
hooguit, maximaal: at most
max {n}: at most {n}
ooit, een keertje: someday
daarna, dan, en dan: then
nu, nu meteen, meteen: now
later, straks: later
binnenkort: soon
`),
  lead: both(`
ik: -
moet, we moeten: i have to
wil graag, wil, zou graag, zou graag willen, heb zin om: i want to
ga, zal: i will
zou moeten: i should
herinner me eraan om te, herinner me eraan om, herinner me eraan dat, herinner me eraan, herinner me aan, herinner mij eraan om, herinner mij aan, herinner me, help me onthouden om, kun je me eraan herinneren om, kun je me eraan herinneren, kun je me herinneren aan: remind me to
herinnering: reminder
vergeet niet om te, vergeet niet om, vergeet niet te, vergeet niet, niet vergeten om, niet vergeten te, niet vergeten: don't forget to
alsjeblieft, alstublieft, aub, svp, graag, kun je, kan je, kunt u, wil je, zou je: please
echt een keer, zo snel mogelijk, zsm, even, ff, net, al, ook, hoor, toch, effe, effen, nog, eindelijk, zeker, gewoon, eens, o ja, oh ja, oja, eigenlijk, echt, dus, nou, snel, nodig, hè: -
`),
  verbs: both(`
boodschappen doen, boodschappen te doen, doe boodschappen, boodschappen halen: grocery shopping
eten koken, eten maken, eten te maken: cook dinner
(de) afwas doen, de vaat doen: do the dishes
(de) vuilnis buiten zetten, (de) vuilnis buiten te zetten, zet de vuilnis buiten, vuilnis buitenzetten, (de) container buiten zetten, (de) kliko buiten zetten: take out the bins
(de) was doen, (een) wasje draaien, (de) was draaien: do the laundry
langsgaan bij, op bezoek bij, langs bij, langs te gaan bij: visit
naar bed gaan, naar bed: go to bed
vroeg op, vroeg opstaan: get up early
eten geven, eten te geven: feed
afspraak maken bij de, afspraak maken met de: book an appointment at the
afspraak maken bij, afspraak maken met: book an appointment with
(een) afspraak maken, afspraak te maken, maak een afspraak: book an appointment
(de) hond uitlaten, (de) hond uit te laten, laat de hond uit: walk the dog
(de) planten water geven, (de) planten water te geven: water the plants
(een) rondje rennen, een rondje hardlopen: run
een wandeling maken, een rondje lopen: walk
tanden poetsen: brush my teeth
wekker zetten, zet een wekker: set alarm
aan … werken, aan … te werken, werken aan, werk aan: work on
aan … beginnen, beginnen aan, beginnen met, begin aan, begin met: start
${verbs(`kopen koop gekocht, in|slaan: buy
halen haal gehaald, regelen regel: get
op|halen haal opgehaald, af|halen: pick up
bellen bel gebeld, op|bellen bel opgebeld, telefoneren: call
terug|bellen bel teruggebeld: call back
mailen mail gemaild: email
appen app geappt, whatsappen, sms'en: text
schrijven schrijf geschreven, op|schrijven schrijf: write
sturen stuur gestuurd, op|sturen stuur opgestuurd, versturen verstuur verstuurd, door|sturen stuur doorgestuurd, verzenden: send
betalen betaal betaald, over|maken maak overgemaakt, af|rekenen: pay
doen doe gedaan: do
af|maken maak afgemaakt, af|ronden rond afgerond, af|krijgen: finish
beginnen begin, starten start: start
maken maak gemaakt: make
schoon|maken maak schoongemaakt, poetsen poets gepoetst: clean
op|ruimen ruim opgeruimd, uit|mesten mest: tidy
stofzuigen stofzuig: vacuum
af|wassen - afgewassen: wash up
wassen - gewassen: wash
op|hangen hang opgehangen: hang
strijken strijk gestreken: iron
dweilen gedweild: mop
koken kook gekookt: cook
bakken bak: bake
leren leer geleerd, studeren studeer gestudeerd: study
herhalen herhaal herhaald: revise
door|nemen neem doorgenomen, na|kijken kijk nagekeken: review
lezen lees gelezen, uit|lezen lees uitgelezen, door|lezen lees: read
in|leveren lever ingeleverd, in|dienen dien ingediend, uploaden upload geüpload: submit
terug|brengen breng teruggebracht, retourneren, terug|sturen stuur teruggestuurd: return
brengen breng gebracht, weg|brengen breng weggebracht, mee|nemen neem meegenomen, in|nemen neem ingenomen, nemen neem genomen, slikken slik: take
bezoeken bezoek bezocht: visit
boeken geboekt, reserveren reserveer gereserveerd, vast|leggen: book
bestellen bestel besteld: order
beantwoorden beantwoord, antwoorden antwoord geantwoord, reageren reageer: reply
af|zeggen zeg, annuleren annuleer, op|zeggen zeg opgezegd: cancel
verzetten verzet verzet, verplaatsen verplaats verplaatst, verschuiven verschuif, schuiven schuif: move
uit|stellen stel: postpone
over|slaan sla overgeslagen: skip
schrappen schrap, verwijderen verwijder: delete
toe|voegen voeg: add
voor|bereiden bereid voorbereid: prepare
printen print geprint, uit|printen print, af|drukken: print
ondertekenen, tekenen teken getekend: sign
in|vullen vul ingevuld: fill in
verlengen verleng verlengd, vernieuwen: renew
repareren repareer gerepareerd, fixen fix gefixt, plakken plak geplakt: fix
checken check gecheckt, controleren controleer gecontroleerd: check
kijken kijk gekeken, bekijken bekijk bekeken: watch
luisteren luister geluisterd: listen
vragen vraag gevraagd: ask
praten praat gepraat, spreken spreek gesproken, overleggen: talk
uit|nodigen nodig uitgenodigd: invite
af|spreken spreek afgesproken, ontmoeten: meet
gaan ga gegaan: go
hardlopen hardgelopen, rennen ren gerend, joggen: run
wandelen wandel gewandeld, lopen loop gelopen: walk
zwemmen zwem gezwommen: swim
fietsen gefietst: cycle
sporten gesport: workout
oefenen oefen geoefend: practise
mediteren mediteer gemediteerd: meditate
slapen slaap: sleep
op|staan sta opgestaan: get up
douchen gedoucht: shower
voeren voer gevoerd: feed
weg|gooien gooi weggegooid: throw away
drinken drink gedronken: drink
eten eet gegeten: eat
bij|werken werk bijgewerkt, updaten update: update
zetten zet: put
aan|vragen vraag aangevraagd: apply for
solliciteren: apply
aan|melden meld aangemeld, in|schrijven schrijf ingeschreven: register
plannen, in|plannen plan: plan
schilderen schilder geschilderd, verven verf geverfd: paint
pakken, in|pakken pak ingepakt: pack
uit|zoeken zoek uitgezocht: figure out
zoeken zoek gezocht, op|zoeken zoek opgezocht: look for
stoppen stop: stop`)}
`),
  words: both(`
de, het, 't: the
een, 'n: a
mijn, m'n, mn: my
ons, onze: our
zijn, haar, hun, z'n, d'r: their
en: and
of: or
maar: but
met: with
voor: for
van: of
te, naar, aan: to
naar de, naar het: to the
op: on
in: in
bij de, bij het: at the
bij: at
uit: from
over: about
na: after
door: by
omdat, want: because
niet: not
geen: no
is: is
we, wij: we
heb, we hebben, hebben: -
wie: who
hoi, hallo, hey, goedemorgen, goeiemorgen: hello
hoe gaat het, hoe gaat het met je: how are you
alleen: only
eerst: first
heb maar, heb slechts: i have only
heb {n} minuten, heb {n} min: i have {n} minutes
heb {n} uur: i have {n} hours
heb een half uur, heb een halfuur: i have 30 minutes
heb een uur, heb een uurtje: i have 1 hour
wat kan doen, wat kan nu doen: what can i do
heb hoofdpijn, heb koppijn: i have a headache
heb koorts: i have a fever
ben ik: am i
niks, niets: nothing
alles: everything
te veel: too much
(is) gedaan, zit erop, (is) klaar, is af, zijn gedaan, zijn klaar, (is) gelukt, (is) geregeld, afgerond, (is) ingeleverd, (is) betaald, (is) verstuurd, gebeld, gelezen, schoongemaakt, opgeruimd, afgemaakt, af, gekocht, is schoon: is done
(ben) klaar met: i finished
(is) nog niet af, (is) nog niet klaar, niet afgekregen, (nog) niet gedaan: is not done
ben op de helft van, (op) de helft van, (ben) halverwege, (ben) halverwege met, (ben) half klaar met: i am half done with
bijna klaar met: almost done with
is voor de helft klaar, (is) half af, is halverwege: is half done
gaat niet door, (is) afgezegd, is geannuleerd, is gecanceld, is afgelast, valt uit, vervalt, gaat niet meer door: is cancelled
duurt langer dan gedacht, duurt langer dan verwacht, duurt langer, kost meer tijd, kost meer tijd dan gedacht, loopt uit: takes longer
duurt {n} uur langer, kost {n} uur meer: takes {n} more hours
heb nog {n} uur nodig voor, nog {n} uur nodig voor: i need {n} more hours for
duurt, kost: takes
ga niet naar de, ga niet naar: i am not going to
gemist: i missed
ben nog niet begonnen met, nog niet begonnen met, ben nog niet begonnen, nog niet begonnen, nog niks gedaan, nog niks aan gedaan, nog niets gedaan: i have not started
ben er niet, ben weg, afwezig: i am away
vandaag niet: not today
morgen niet: not tomorrow
geen tijd: i have no time
wat nu, en nu, wat moet nu doen, wat moet doen, wat zal doen, wat zal nu doen, wat is de volgende, wat is het volgende, wat komt hierna, waar moet beginnen, waar begin, waar begin mee, waarmee moet beginnen, wat eerst, waar zal mee beginnen, waarmee zal beginnen, waar kan mee beginnen: what is next
weet niet waar moet beginnen, geen idee waar moet beginnen, weet niet waar te beginnen: i don't know where to start
wanneer is mijn: when is the
wanneer is, wanneer heb, hoe laat is, hoe laat heb, wanneer moet naar, welke dag is, wanneer moet: when is
wat heb, wat staat er, wat is er, wat is de planning: what do i have
op de planning, gepland, op het programma: -
wanneer ben vrij, wanneer heb tijd: when am i free
wat is er nog over, wat moet nog doen, wat moet er nog: what is left
hoeveel tijd: how much time
wat is mijn volgende afspraak: what is my next appointment
hoelang, hoe lang: how long
volgende: next
ben kapot, ben moe, ben zo moe, ben doodmoe, ben op, ben uitgeput, ben gesloopt, ben bekaf, kan niet meer, geen energie, zit erdoorheen, zit er doorheen: i am exhausted
het is me te veel, alles is me te veel, het is te veel, het wordt allemaal te veel, alles is te veel, te veel te doen, verzuip, trek het niet: i am overwhelmed
(heb) nergens zin in, (heb) geen zin, geen motivatie: i don't want to do anything
slecht geslapen, niet geslapen: i slept badly
ben ziek, ziek: i am sick
voel me rot, voel me slecht, voel me niet lekker, voel me niet zo lekker, zie het niet meer zitten, snap het niet meer: i feel awful
krijg niks gedaan, er komt niks uit mijn handen: i can't get anything done
iets kleins, iets kleins om te doen: something small to do
geef me: give me
wat is het belangrijkst, wat is het belangrijkste: what should i do first
hoe ziet mijn dag eruit: what do i have today
ben gestrest, stress: i am stressed
maak vandaag makkelijker, maak vandaag lichter, maak mijn dag lichter, vandaag rustiger: make today easier
maak morgen makkelijker, maak morgen lichter: make tomorrow easier
maak deze week lichter, maak deze week makkelijker, maak mijn week lichter: make this week lighter
plan de uren die vandaag nog heb, plan de uren die nog heb, plan de rest van de dag, plan de rest van mijn dag: plan the hours i have left
plan mijn dag: plan my day
plan mijn week: plan my week
kom niet op gang, kan niet beginnen, het lukt niet, loop vast, zit vast: i can't get started
vrije dag, dag vrij, vrij: day off
op vakantie: on holiday
ben … vakantie: i'm on holiday
kan wachten tot: can wait until
kan ik: can i
kan … niet, kan niet, lukt … niet, lukt … meer, red … niet, red … meer: can't do
bedankt, dank je, dankjewel, dank je wel, dank u, thanks, thx: thanks
op de boodschappenlijst, op het boodschappenlijstje, op mijn boodschappenlijst, op de lijst: to the shopping list
van de boodschappenlijst, van het boodschappenlijstje, van de lijst, uit de boodschappenlijst: off the shopping list
(de) boodschappenlijst, boodschappenlijstje: the shopping list
boodschappen: grocery shopping
tandarts*: dentist
huisarts*, dokter*, arts: doctor
fysio*: physio
psycholoog, psych, therapeut, psychiater: therapist
dierenarts: vet
kapper*: haircut
afspraak*, ~afspraak, afspraken: appointment
bloedprikken, bloed prikken: blood test
sollicitatiegesprek*: interview
sollicitatie*: application
sollicitatiebrief, motivatiebrief: cover letter
vergadering*, ~vergadering, ~overleg, overleg, bespreking*, meeting*: meeting
teamoverleg, teammeeting: team meeting
belletje: call
les, lessen: class
pianoles, gitaarles, zwemles, rijles, bijles, muziekles: lesson
college*, hoorcollege*: lecture
werkgroep*, werkcollege*: seminar
practicum*: lab
tentamen*, examen*, ~tentamen, ~examen: exam
toets*, ~toets, proefwerk*, so: test
huiswerk*: homework
werkstuk*, essay*: essay
scriptie*, thesis: thesis
presentatie*, ~presentatie, spreekbeurt*: presentation
verslag*, ~verslag, rapport*: report
opdracht*, ~opdracht: assignment
samenvatting*: summary
hoofdstuk: chapter
hoofdstukken: chapters
pagina, blz, bladzijde: page
pagina's: pages
boek: book
woordjes, woorden: words
kinderen, kids: kids
ziekenhuis: hospital
(is) jarig, verjaardag*: birthday
winkel, supermarkt: shop
wiskunde: maths
factuur*, facturen: invoice
rekening, ~rekening: bill
huur: rent
heb ik al $: is bought
op het lijstje: on the shopping list
krant: newspaper
gesprek met: call with
een uur eerder: 1 hour earlier
een uur later: 1 hour later
hoeft niet meer: i don't need
ipv, in plaats van: instead of
af zijn: due
natuurkunde: physics
belastingaangifte, belasting, belastingen, aangifte: taxes
verzekering*, ~verzekering: insurance
bank: bank
huisbaas, verhuurder: landlord
pakketje, pakket, pakje: parcel
apotheek: pharmacy
medicijnen, medicatie, pillen, pil: medication
paspoort*: passport
vuilnis, afval: rubbish
was, wasje: laundry
afwas, vaat: dishes
keuken: kitchen
badkamer: bathroom
koelkast: fridge
planten, plantjes: plants
hond: dog
kat: cat
auto: car
garage: garage
fiets: bike
melk: milk
brood: bread
eieren, eitjes: eggs
kaas: cheese
boter: butter
fruit: fruit
groente, groenten: vegetables
pasta: pasta
rijst: rice
kip: chicken
koffie drinken, koffie doen, bakkie doen, koffie: coffee
thee: tea
wc-papier, toiletpapier, wc-rollen: toilet paper
ontbijt: breakfast
lunch: lunch
avondeten, diner, etentje, uit eten: dinner
borrel, borrelen: drinks
sport: workout
de gym: the gym
sportschool, gym, fitness: gym
voetbal, voetballen, voetbaltraining: football
boulderen, klimmen: climbing
yoga: yoga
werk, werken: work
dienst*, ~dienst: shift
therapie: therapy
~training, training: training
e-mail, mailtje: email
klant: client
baas, leidinggevende: manager
docent*: teacher
school: school
universiteit, uni: uni
bibliotheek, bieb: library
verjaardagscadeau*: birthday present
cadeau*, kado*: present
feestje, feest, ~feest, ~feestje: party
ouderavond: parents evening
bruiloft: wedding
bios, bioscoop, film: movie
concert*: concert
trein naar: train to
trein: train
vlucht naar: flight to
vlucht, vliegtuig: flight
vakantie: holiday
mama, mam, mijn moeder, m'n moeder, ma: mum
papa, pap, mijn vader, m'n vader, pa: dad
oma: grandma
opa: grandpa
`),
  verbLast: true,
  spelt: [/^ieder/, 'elk'],
  say: {
    of: 'van',
    Waiting: 'Wachten',
    'write down the first three steps': 'de eerste drie stappen opschrijven',
    Stage: 'Fase',
    'core concepts': 'kernbegrippen',
    'problem sets': 'opgaven',
    'past papers and weak spots': 'oude tentamens en zwakke plekken',
    'review and recall': 'herhalen en overhoren',
    'Kept free': 'Vrijgehouden',
    Shift: 'Dienst',
    Shopping: 'Boodschappen',
    'Day off': 'Vrije dag',
    Day: 'Dag',
  },
};
