// German as people type it, and what it means in the English that the rules read.
import { lines, type Speech, verbs } from './speech.ts';

const DAYS =
  'montag monday mo|dienstag tuesday di|mittwoch wednesday mi|donnerstag thursday do|freitag friday fr|samstag saturday sa|sonnabend saturday sa|sonntag sunday sonntag';
const days = lines(
  DAYS,
  ([
    de,
    en,
    short,
  ]) => `${de}, ${short}, ${short === 'fr' ? '' : `${short} ., `}den ${de}, ${de} ,den, ${de} den: ${en}
am ${de} den, am ${de}, am ${short}, am ${short} ., am ${de} ,den: on ${en}
${de}s, jeden ${de}, immer ${de}s: every ${en}
${de}morgen, ${de}vormittag, ${de} früh, ${de} morgen, ${de} vormittag: ${en} morning
${de}mittag, ${de} mittag: ${en} at noon
${de}nachmittag, ${de} nachmittag: ${en} afternoon
${de}abend, ${de} abend: ${en} evening
nächsten ${de}, nächster ${de}: next ${en}
kommenden ${de}, diesen ${de}, jetzt ${de}: this coming ${en}
übernächsten ${de}, ${de} in einer woche: a week on ${en}
jeden ersten ${de} im monat: every first ${en} of the month
jeden letzten ${de} im monat: every last ${en} of the month
jeden zweiten ${de}: every other ${en}
hab ich am ${de}, habe ich am ${de}, hab ich ${de}: do i have on ${en}
hab ich ${de}abend: do i have on ${en} evening`,
);
const months = lines(
  'januar january jan|jänner january jän|februar february feb|märz march mrz|april april apr|mai may mai|juni june jun|juli july jul|august august aug|september september sep|oktober october okt|november november nov|dezember december dez',
  ([de, en, short]) => `${de}: ${en}
{d} ${de}, {d} ${short}: {d} ${en}
bis {d} ${de}, bis zum {d} ${de}, bis {d} ${short}, bis zum {d} ${short}: by {d} ${en}
am {d} ${de}, am {d} ${short}: on {d} ${en}
{d} - {d} ${de}, {d} bis {d} ${de}, {d} bis zum {d} ${de}: {d} to {d} ${en}
anfang ${de}: early ${en}
mitte ${de}: mid ${en}
ende ${de}: the end of ${en}`,
);
const hours = lines(
  'eins 1 zwölf 12|zwei 2 eins 1|drei 3 zwei 2|vier 4 drei 3|fünf 5 vier 4|sechs 6 fünf 5|sieben 7 sechs 6|acht 8 sieben 7|neun 9 acht 8|zehn 10 neun 9|elf 11 zehn 10|zwölf 12 elf 11',
  ([word, n, , before]) => `halb ${word}, halb ${n}: half past ${before}
viertel ${word}, viertel ${n}: quarter past ${before}
dreiviertel ${word}, dreiviertel ${n}: quarter to ${n}
${word} uhr: ${n} o'clock
um ${word}: at ${n}`,
);

/** "an|rufen=angerufen" knows "anzurufen", "ruf ... an" and "angerufen". A star: the short forms are other words. */
const forms = (verb: string, participle?: string) => {
  const [first = '', second] = verb.replace('*', '').split('|');
  const root = (second ?? first).replace(/e?n$/, '');
  const t = /[td]$/.test(root) ? 'et' : 't';
  const bare = /^(?:be|ver|er|ent|zer|über|wiederh)|ieren$/.test(second ?? first) ? root : `ge${root}`;
  const done = participle ?? (second ? first : '') + bare + t;
  const short = verb.includes('*')
    ? []
    : second
      ? [`${root} … ${first}`, `${root}e … ${first}`]
      : [root, `${root}e`];
  return {
    does: [first + (second ?? ''), ...(second ? [`${first}zu${second}`] : []), ...short, `${done} werden`],
    did: [done],
  };
};

export const DE: Speech = {
  dotted: true,
  spelt: [/(?<![aeq])([aou])e/g, '$1'],
  verbLast: true,
  when: `${days}
${months}
${hours}
heute, heut: today
morgen: tomorrow
übermorgen: the day after tomorrow
morgen früh, morgen vormittag, morgen in der früh: tomorrow morning
heute früh, heute morgen, heute vormittag: this morning
heute abend, heut abend, heute nacht: tonight
heute mittag: today at noon
morgen mittag: tomorrow at noon
morgen abend: tomorrow evening
morgen nachmittag: tomorrow afternoon
heute nachmittag: this afternoon
heute in einer woche: a week today
am {d}, am {d} ., zum {d}: on the {d}th
am {x}, den {x}: on {x}
bis {x}, bis zum {x}, bis spätestens {x}: by {x}
bis {d}, bis zum {d}, bis spätestens {d}, bis spätestens zum {d}: by the {d}th
vor dem {d}: before the {d}th
ab dem {d}: from the {d}th
{d} bis {d}, vom {d} bis {d}, vom {d} bis zum {d}: from the {d}th to the {d}th
jeden {d}, immer am {d}, jeden {d} im monat, am {d} jeden monat: on the {d}th of every month
kommende woche, die nächste woche, die kommende woche: next week
übernächste woche: the week after next
die woche, in dieser woche, im laufe der woche: this week
im nächsten monat: next month
in diesem monat: this month
dieses jahr, in diesem jahr: this year
nächstes jahr: next year
nächsten, nächster, nächste, nächstes, nächstem: next
kommenden, kommende: this coming
diesen, dieser, dieses, diese, diesem: this
am wochenende, dieses wochenende, am we, übers wochenende, wochenende, we: this weekend
nächstes wochenende, nächstes we: next weekend
jedes wochenende: every weekend
ende der woche, ende dieser woche, ende diese woche: end of the week
ende nächster woche, ende nächste woche: end of next week
anfang nächster woche, anfang nächste woche: early next week
mitte nächster woche: the middle of next week
ende des monats, monatsende, ende diesen monats, ende vom monat: end of the month
anfang nächsten monats: early next month
{n} uhr auf: {n}:00
ende des jahres, jahresende: end of the year
in {n} tagen: in {n} days
in {n} wochen: in {n} weeks
in {n} monaten: in {n} months
in einer woche: in a week
in einem monat: in a month
in einer stunde, in ner stunde: in an hour
in einer halben stunde, in ner halben stunde: in half an hour
in {n} minuten, in {n} min: in {n} minutes
in {n} stunden, in {n} std: in {n} hours
innerhalb von {n} tagen: within {n} days
weihnachten: christmas
heiligabend: christmas eve
silvester: new year's eve
ostern: easter
um, so um: at
gegen, um ca ., ca um, so gegen: at about
ab: from
auf {n} uhr: to {n}:00
auf den {d}, auf {d}: to the {d}th
auf den {x}, auf {x}: to {x}
{n}h bis {n}h, von {n}h bis {n}h, {n}h - {n}h, von {n} bis {n}, {n} bis {n}: {n} to {n}
um {n}h: at {n}
alle {n} stunden, alle {n} std: every {n} hours
auf {t}, auf {t} uhr: to {t}
bis, spätestens, bis spätestens, bis zum, bis zur, bis zu, spätestens am, spätestens bis: by
bis zu {n} stunden: up to {n} hours
fällig am, fällig, abgabe, abgabefrist, abgabe am, abgabe ist am, abgabe ist der, abgabetermin, geht bis, bewerbungsschluss, einsendeschluss, anmeldeschluss, stichtag, deadline ist der, deadline ist am, deadline am, deadline, frist ist der, frist: due
bis dahin: by then
{n} minuten für den weg, {n} min für den weg, {n} minuten weg, {n} min weg, {n} minuten fahrt, {n} min fahrt, {n} minuten anfahrt, {n} min anfahrt, weg {n} min, fahrt {n} min: leave {n} minutes to get there
bis heute abend: by tonight
zwischen {n} und {n}, zwischen {n} und {n} uhr: between {n} and {n}
von {n} bis {n} uhr, {n} bis {n} uhr, {n} uhr bis {n} uhr, von {n} uhr bis {n} uhr: {n}:00 to {n}:00
von {t} bis {t}, von {t} bis {t} uhr, {t} bis {t} uhr, {t} bis {t}, {t} - {t} uhr: {t} to {t}
{h} uhr: {h}:00
{n} uhr: {n} o'clock
{t} uhr: {t}
{n} bis {t}, {n} bis {t} uhr, von {n} bis {t}, von {n} bis {t} uhr, {n} uhr bis {t}, {n} uhr bis {t} uhr: {n}:00 to {t}
{t} bis {n} uhr, von {t} bis {n} uhr, {t} uhr bis {n} uhr: {t} to {n}:00
um {t} uhr, um {t}: at {t}
uhr: -
{r} uhr, von {r} uhr, von {r}: {r}
{n} uhr {n}: {n}:{n}
viertel nach: quarter past
viertel vor: quarter to
fünf nach: five past
fünf vor: five to
zehn nach: ten past
zehn vor: ten to
mittags, zu mittag: at noon
mitternacht, um mitternacht: midnight
morgens, früh, frühmorgens, vormittags, in der früh, am morgen, am vormittag: in the morning
nachmittags, am nachmittag, nachmittag: in the afternoon
abends, am abend: in the evening
abend: evening
nachts: at night
jeden morgen, immer morgens: every morning
jeden abend: every evening
jede nacht: every night
morgens und abends, früh und abends: every morning and evening
nach der arbeit, nach feierabend: after work
nach der schule: after school
nach der uni, nach der vorlesung: after class
nach dem frühstück: after breakfast
nach dem mittagessen, nach dem essen: after lunch
nach dem abendessen: after dinner
vor dem mittagessen: before lunch
vor der arbeit: before work
vor dem schlafen*, vorm schlafen, vor dem schlafengehen, vorm schlafengehen, vorm bett: before bed
in der mittagspause: in my lunch break
minute, minuten, min, min .: minutes
stunde, stunden, std, std ., h: hours
eine stunde, ne stunde, 1 stunde, 1 std, 1h: 1 hour
halbe stunde, eine halbe stunde, ne halbe stunde: half an hour
eineinhalb stunden, anderthalb stunden, ein einhalb stunden: 90 minutes
zweieinhalb stunden: 150 minutes
dreiviertelstunde, eine dreiviertelstunde: 45 minutes
viertelstunde, eine viertelstunde, ne viertelstunde: 15 minutes
dauert {n} wochen: takes {n} weeks
brauch {n} stunden, brauch so {n} stunden, brauche {n} stunden, brauche {n} std: {n} hours
dauert ca, dauert bestimmt, geht ungefähr, geht etwa, dauert etwa, dauert ungefähr, brauche ca, brauche etwa, brauche ungefähr, brauch ca, brauch ungefähr, dauert, circa, ca, ca ., etwa, ungefähr, so ca: about
tag: day
tage, tagen: days
woche: week
wochen: weeks
monat: month
monate, monaten: months
jeden, jede, jedes, jeweils: every
täglich, tgl, jeden einzelnen tag: every day
wöchentlich: every week
monatlich: every month
jedes jahr, jährlich: every year
jeden zweiten tag, alle zwei tage, alle 2 tage: every other day
jede zweite woche, alle zwei wochen, alle 2 wochen, alle 14 tage: every two weeks
alle {n} tage: every {n} days
alle {n} wochen: every {n} weeks
alle {n} monate: every {n} months
werktags, montag bis freitag, von montag bis freitag, unter der woche, jeden werktag, mo - fr, mo bis fr: on weekdays
einmal, ein mal: once
zwei mal, zweimal: twice
drei mal, dreimal: three times
viermal: four times
fünfmal: five times
{n} mal, {n}x, {n} x: {n} times
{n} mal täglich, {n}x täglich, {n} mal am tag, {n}x am tag: {n} times a day
pro woche, in der woche, wöchentlich je: a week
{n} mal die woche, {n}x die woche, {n} x die woche: {n} times a week
einmal die woche: once a week
zweimal die woche: twice a week
dreimal die woche: three times a week
{n} stunden die woche: {n} hours a week
pro tag, am tag: a day
pro monat, im monat: a month
mindestens: at least
höchstens, maximal, nicht mehr als: at most
max {n}, max . {n}: at most {n}
eins: one
zwei: two
drei: three
vier: four
fünf: five
sechs: six
sieben: seven
acht: eight
neun: nine
zehn: ten
elf: eleven
zwölf: twelve
fünfzehn: fifteen
zwanzig: twenty
dreißig: thirty
vierzig: forty
fünfzig: fifty
neunzig: ninety
irgendwann: someday
danach, dann, anschließend, hinterher: then
vorher, davor: before that
am tag vor, einen tag vor, am tag davor, einen tag vorher, am tag vorher, am vortag: the day before
jetzt, gleich, jetzt gleich, sofort, grad, gerade: now
später: later
`,
  lead: `
ich muss, muss ich, muss, wir müssen, müssen wir, müssen, ich müsste, müsste, ich soll, soll ich, ich hab noch zu: i have to
ich will, will ich, will, ich möchte, möchte ich, möchte, ich würde gern, ich würde gerne, ich hab vor, ich habe vor, ich wollte, wollte, wollen wir: i want to
ich sollte, sollte ich, sollte, wir sollten: i should
ich brauche, brauche ich, brauche, ich brauch, brauch, wir brauchen, brauchen wir, brauchen, ich bräuchte: i need
ich habe, ich hab, habe ich, hab ich, hab, habe, wir haben, haben wir: i have
muss nicht, muss ich nicht, brauche nicht, brauch nicht, brauche ich nicht, brauch ich nicht: i don't need to
es gibt: there is
erinnere mich, erinner mich, erinnere mich bitte, erinner mich bitte, erinnere mich an, erinner mich an, erinnere mich daran ,, erinner mich daran ,, kannst du mich daran erinnern ,, kannst du mich erinnern, kannst du mich, könntest du mich: remind me to
erinnern: -
erinnerung, erinnerung an: reminder
nicht vergessen, vergiss nicht, nicht vergessen ,, darf nicht vergessen, darf ich nicht vergessen, dran denken, denk dran, denk daran, daran denken: don't forget to
bitte, kannst du, kannst du bitte, kannst du mir, kannst du mir bitte, könntest du: please
lass uns: let's
bevor: before
weil: because
wenn, falls, ob: if
eintragen ,dass ich, eintragen ,dass, mich, sich, dass ich, dass, sein muss, muss … sein, muss … weg, muss … raus, am liebsten, sein, und dann feierabend: -
trag ein :, trag … ein, trage … ein, bitte trag ein :: -
ich hab vergessen, ich habe vergessen: i forgot to
hilf mir, hilf mir ,, hilf mir bei, hilf mir beim, kannst du mir helfen: help me
daran ,, daran, dran, noch, mal, nochmal, endlich, unbedingt, eben, kurz, schnell, halt, dringend, einfach, auch, schon, doch, naja, nur, ach, ach ja, achso, übrigens, irgendwie, lassen, ganz, eigentlich, wohl, eh, alles klar, mehr: -
mehr zeit: more time
{n} stunden mehr: {n} more hours
`,
  verbs: `
termin machen, termin ausmachen, termin vereinbaren, einen termin machen, einen termin ausmachen, einen termin vereinbaren: book appointment
freihalten, frei halten, halte … frei, halt … frei, nichts planen: keep free
einkaufen gehen, einkaufen fahren, shoppen gehen: go shopping
spazieren gehen, spazieren: go for a walk
joggen gehen, laufen gehen: go running
schwimmen gehen: go swimming
verlängern lassen: renew
nimm, nehm: take
gib … zurück, gib … ab: return
gib … ab: submit
macht … zu, zumacht, schließt: closes
lies: read
vergessen: forgot
fertig schreiben, fertig machen, fertig lesen: finish
triff: meet
iss: eat
wirf … weg: throw away
sprich … mit: talk to
schau … nach, schau … an, guck … an: check
${verbs(
  `kaufen, ein|kaufen, besorgen, shoppen: buy=bought
holen: get=got
an|rufen=angerufen, telefonieren, durch|rufen=durchgerufen: call
zurück|rufen=zurückgerufen: call back
schreiben=geschrieben, an|schreiben=angeschrieben, texten*: write=wrote
mailen*: email
bezahlen, zahlen, überweisen=überwiesen: pay=paid
machen, tun=getan: do=did
erledigen, ab|schließen=abgeschlossen, fertig|machen, fertig|stellen, beenden, fertig|schreiben=fertiggeschrieben: finish
putzen, reinigen, sauber|machen, wischen: clean
auf|räumen, ordnen: tidy
saugen, staubsaugen=gestaubsaugt, durch|saugen: vacuum
aus|misten: declutter
spülen, ab|waschen=abgewaschen, ab|spülen: wash up
waschen*=gewaschen: wash
bügeln: iron
auf|hängen=aufgehängt: hang
lernen, durch|arbeiten: study
wiederholen: revise
lesen=gelesen, durch|lesen=durchgelesen: read=did
ab|geben=abgegeben, ein|reichen, hoch|laden=hochgeladen: submit
zurück|geben=zurückgegeben, zurück|bringen=zurückgebracht, zurück|schicken: return
ab|holen: pick up
bringen=gebracht, weg|bringen=weggebracht, hin|bringen=hingebracht, vorbei|bringen=vorbeigebracht, mit|nehmen=mitgenommen, nehmen=genommen, ein|nehmen=eingenommen: take=took
mit|bringen=mitgebracht: bring
raus|bringen=rausgebracht, runter|bringen=runtergebracht, raus|stellen: take out=took out
schicken, senden=gesendet, ab|schicken, verschicken, zu|schicken, weiter|leiten: send=sent
buchen, reservieren: book
aus|machen, vereinbaren: arrange
kochen: cook
backen*=gebacken: bake
gießen=gegossen: water
füttern: feed=did
packen, ein|packen: pack
aus|packen: unpack
reparieren: fix
bestellen, nach|bestellen: order
beantworten, antworten, zurück|schreiben=zurückgeschrieben: reply
ab|sagen, stornieren, kündigen, ab|melden: cancel
an|melden, registrieren, ein|schreiben=eingeschrieben: register
bewerben=beworben: apply
verschieben=verschoben, verlegen, schieben=geschoben: move
vor|bereiten=vorbereitet: prepare
üben, trainieren*: practise
treffen=getroffen: meet=met
besuchen*: visit
drucken*, aus|drucken: print
scannen, ein|scannen: scan
verlängern, erneuern: renew
unterschreiben=unterschrieben: sign
aus|füllen: fill in
prüfen, checken, überprüfen, nach|sehen=nachgesehen, nach|schauen, kontrollieren, durch|gehen=durchgegangen, an|schauen, an|sehen=angesehen, gucken: check
korrigieren: proofread
überarbeiten: edit
planen*: plan
organisieren: organise
fragen*, nach|fragen: ask
reden*, sprechen=gesprochen: talk
suchen*, raus|suchen, heraus|suchen: look for
recherchieren: research
schauen: watch
auf|stehen=aufgestanden: get up=did
auf|wachen: wake up
schlafen=geschlafen: sleep=did
essen*=gegessen: eat=did
trinken=getrunken: drink=did
duschen: shower
gehen=gegangen, hin|gehen=hingegangen: go=went
fahren=gefahren: drive=went
auf|laden=aufgeladen: charge
wechseln*, tauschen*, aus|tauschen: change
bauen, auf|bauen, zusammen|bauen: build=did
streichen*=gestrichen, malen: paint
sortieren, ab|heften: sort
weg|werfen=weggeworfen, weg|schmeißen=weggeschmissen, entsorgen: throw away=did
löschen: delete
installieren: install
programmieren, coden*: code
zusammen|fassen: summarise
meditieren: meditate
dehnen*: stretch
an|fangen=angefangen, beginnen=begonnen, starten, los|legen: start
auf|hören, schluss machen: stop
klären, regeln*, kümmern: sort out
stellen, ein|stellen: set=did
legen*: put=put
helfen=geholfen: help
spielen*: play
beantragen: apply for
verkaufen: sell=did
ein|laden=eingeladen: invite
gratulieren: congratulate
bedanken: thank
arbeiten*: work
vor|stellen: present
bestehen=bestanden: pass
zu|machen, schließen*=geschlossen: close
öffnen: open
kommen=gekommen: come=did`,
  forms,
)}
`,
  words: `
der, die, das, den, dem, des, kommt der, kommt die, kommt das: the
ein, einen, eine, einem, einer, ne, nen: a
mein, meine, meinen, meinem, meiner, unser, unsere, unseren: my
und, &, sowie: and
oder: or
aber: but
mit, mitm: with
für, fürs: for
von, vom: of
zu, zum, zur, an, nach: to
auf, aufs, am, ans: on
im, in, ins: in
bei, beim: at
wegen, über, bzgl, bezüglich: about
nach dem, nach der: after the
vor, vorm: before
fängt … an, beginnt, startet, geht … los: starts
ist draußen, hat … erledigt, hab ich $: is done
eine deadline, ne deadline: a deadline
die ist, der ist, das ist, termin ist der, termin ist: it is
hat bis, haben bis, die haben bis: they close at
gestern: yesterday
findet … statt: is now
klappt … nicht: is off
erst nächste woche: moved to next week
um eine stunde verschoben: 1 hour later
brauch ich {n} minuten, brauche ich {n} minuten: {n} minutes left
sie: she
statt: instead of
treffen mit: date with
ein treffen: a date
hat: has
hat … geburtstag, geburtstag*, ~geburtstag: birthday
fr .: Frau
dr .: Dr
prof .: Prof
fr . {t}: friday {t}
fr . {n} uhr: friday {n}:00
kürzer: shorter
rede: speech
ich fühle mich, ich fühl mich, fühle mich: i feel
ich hab angst vor, ich habe angst vor, ich hab angst, ich habe angst, hab angst: i'm scared
kopfschmerzen, kopfweh: a headache
migräne: a migraine
fieber: a fever
heute krank: sick today
wie geht's, wie geht's dir, wie gehts, wie geht es dir: how are you
ja: yes
nein, nö, nee, kein, keine, keinen: no
plan mir den tag, plan meinen tag, plan heute: plan the day
plan mir morgen: plan tomorrow
plane meine: plan my
prüfungsphase, prüfungszeit, klausurenphase: exam period
laden, geschäft: shop
vielleicht, evtl, evtl ., eventuell: maybe
ganzes, ganze, ganzen: whole
nicht: not
nichts: nothing
zurück: back
ist: is
sind: are
war: was
ich: i
ich bin, bin: i'm
wir: we
mir, mich: me
es: it
steht … an: is on
wann: when
was: what
wo: where
wer: who
wie lange: how long
welche, welcher, welches: which
was vor, schon was, irgendwas, etwas: anything
was steht als nächstes an, was kommt als nächstes, was ist jetzt dran, was kommt jetzt: what is next
was soll ich machen, was soll ich tun, was soll ich jetzt machen, was soll ich jetzt tun, was jetzt: what should i do now
womit soll ich anfangen, womit fange ich an, wo soll ich anfangen, wo fange ich an, was ist am wichtigsten, was zuerst: what should i do first
was muss ich, was hab ich, was habe ich, was steht: what do i have
hab ich heute, habe ich heute: do i have today
hab ich morgen, habe ich morgen: do i have tomorrow
hab ich … vor, habe ich … vor: do i have anything
wann habe ich zeit: when do i have time
wann hab ich, wann habe ich: when do i have
wann muss ich: when do i have to
wann muss: when is
doch erst um: is now at
fertig sein: due
auf die liste: on the shopping list
fahrrad, rad: bike
werkstatt: repair shop
optiker: optician
kann ich: can i
zeit: time
frei: free
fertig, bin fertig mit, fertig mit, bin mit … fertig, erledigt, geschafft, bin durch, bin durch mit: done
halb fertig, halb durch, zur hälfte fertig, zur hälfte durch, hälfte geschafft, hälfte fertig: half done
dauert länger, braucht länger, braucht mehr zeit: takes longer
fast fertig, fast durch: almost done
noch nicht angefangen, noch nicht fertig: not started
noch {n} stunden, noch {n} std: {n} hours left
fällt … aus, fällt aus, entfällt, ist ausgefallen, ausgefallen, abgesagt, wurde abgesagt: is cancelled
kann … nicht, kann nicht, schaff … nicht, schaffe … nicht, schaff ich … nicht, geht … nicht: can't do
heute nicht: not today
lieber, stattdessen: instead
zuerst, als erstes: first
als nächstes: next
lösch*, streich: delete
alles: everything
rest: rest
mach heute leichter, mach den tag leichter, mach heute einfacher, mach mir heute leichter: make today easier
mach morgen leichter: make tomorrow easier
mach diese woche leichter, mach die woche leichter, mach diese woche so leicht wie möglich: make this week lighter
plan die woche, plan mir die woche: plan my week
plan den rest des tages, plan heute neu, plan den tag neu, plan meinen tag neu, plan den rest des tages neu: plan the rest of the day
plan die stunden ,, plan die restlichen stunden: plan the hours i have left
die mir heute bleiben, die mir bleiben: -
plan die kommende woche, plan meine kommende woche: plan the coming week
um das herum ,was schon feststeht: around what i have on
der plan passt nicht mehr: the plan no longer matches
lernplan: study plan
mach mir einen plan: make me a plan
kommt: comes
sonst: or else
arbeite an, ich arbeite an: work on
arbeite, ich arbeite: -
erst ab: only working from
erst: -
danke, dankeschön, vielen dank: thanks
hallo, hi, hey, moin, servus: hello
guten morgen: good morning
gute nacht: good night
ich kann nicht mehr: i can't anymore
mir ist alles zu viel, alles zu viel, ist mir alles zu viel, das ist mir alles zu viel, zu viel: it's all too much
ich weiß nicht ,, ich weiß nicht, keine ahnung ,, keine ahnung: no idea
wo ich anfangen soll: where to start
keine energie, keine kraft, keine lust, kein bock, keinen bock: no energy
krank: sick
müde, erschöpft, total fertig, völlig fertig, fix und fertig, so fertig, platt, kaputt: exhausted
gestresst: stressed
überfordert: overwhelmed
ausgebrannt: burnt out
traurig: sad
total, voll, echt, mega, sehr, so, völlig: so
hab kaum geschlafen, ich hab kaum geschlafen, hab schlecht geschlafen, ich hab schlecht geschlafen: i barely slept
komme nicht in die gänge, komm nicht in die gänge, komme nicht klar, komm nicht klar: am struggling
zahnarzt*, zahnreinigung: dentist
arzt*, ärzt*, hausarzt*, frauenarzt*, hautarzt*, augenarzt*, kinderarzt*, impfung: doctor
frisör*, friseur*: haircut
tierarzt*: vet
physioübungen, ~übungen: exercises
physio*: physio
therapie*, therapeut*: therapy
termin*, ~termin: appointment
vorlesung*, ~vorlesung: lecture
seminar, seminare: seminar
übung, tutorium: tutorial
praktikum, kurs, ~kurs: class
prüfungen, klausuren: exams
klausur*, prüfung, ~prüfung, ~klausur: exam
klassenarbeit, test, schulaufgabe: test
hausaufgabe*: homework
hausarbeit*, aufsatz, seminararbeit*, essay, ~aufsatz, ~arbeit: essay
bachelorarbeit, masterarbeit, doktorarbeit, abschlussarbeit, ba, thesis: thesis
kapitel: chapter
{n} kapitel: {n} chapters
seite, seiten: pages
buch, bücher: books
folie, folien: slides
referat, präsentation*, ~präsentation, vortrag*: presentation
projekt, ~projekt, projektarbeit: project
~bericht, bericht, protokoll: report
übungsblatt, übungsblätter, übungszettel: worksheet
rechnungen: invoices
rechnung*, ~rechnung: invoice
bewerbung: application
bewerbungen: applications
lebenslauf: cv
anschreiben, motivationsschreiben: cover letter
miete: rent
steuer*: taxes
versicherung*, krankenkasse: insurance
bank: bank
brief, briefe: letter
mail, mails, email, emails, e - mail: email
paket*, päckchen: parcel
post: post office
müll: rubbish
altglas, pfand: recycling
wäsche: laundry
geschirr, abwasch, spülmaschine, geschirrspüler: dishes
küche: kitchen
bad, badezimmer, klo: bathroom
bett, bettwäsche: bed
blumen, pflanze, pflanzen: plants
hund: dog
gassi, gassi gehen, mit dem hund raus: dog walk
katze, katzen: cat
auto: car
tüv: mot
rezept: prescription
apotheke: pharmacy
tablette, tabletten, medikament*, pillen: pills
pass, reisepass, perso, personalausweis: passport
antrag, ~antrag, formular: form
vertrag, ~vertrag: contract
unterlagen, ~unterlagen: papers
vermieter*: landlord
milch: milk
brot, brötchen: bread
eier: eggs
käse: cheese
butter: butter
obst: fruit
gemüse: vegetables
nudeln: pasta
wasser: water
klopapier, toilettenpapier: toilet paper
windeln: nappies
essen: food
mittagessen: lunch
abendessen, abendbrot: dinner
frühstück, frühstücken: breakfast
kaffee: coffee
einkauf, einkaufsliste, einkaufszettel: shopping list
sport, workout: workout
training, ~training: training
fitnessstudio, fitness, fitti: gym
schwimmen: swimming
joggen, laufen: run
spaziergang, spazieren: walk
klettern, bouldern: climbing
fußball: football
besprechung*, sitzung*, ~treffen, ~besprechung, ~meeting, gespräch, ~gespräch: meeting
vorstellungsgespräch, bewerbungsgespräch: interview
arbeit: work
schicht*, ~schicht: shift
schule: school
uni: uni
elternabend: parents evening
geschenk*, ~geschenk: present
party, feier, ~feier: party
hochzeit: wedding
kino: cinema
theater: theatre
konzert: concert
chor: choir
zug, bahn, ice: train
bus: bus
flug, flieger: flight
arzttermin: doctor appointment
handwerker, klempner: plumber
mama, mutti, mutter: mum
papa, vater: dad
chef, chefin: boss
wecker: alarm
`,
  say: {
    of: 'von',
    Waiting: 'Warten',
    'write down the first three steps': 'die ersten drei Schritte aufschreiben',
    Stage: 'Etappe',
    'core concepts': 'Grundlagen',
    'problem sets': 'Übungsaufgaben',
    'past papers and weak spots': 'alte Prüfungen und Lücken',
    'review and recall': 'wiederholen und abfragen',
    'Kept free': 'Freigehalten',
    Shift: 'Schicht',
    Shopping: 'Einkaufen',
    Day: 'Tag',
    Replan: 'Neu planen',
  },
};
