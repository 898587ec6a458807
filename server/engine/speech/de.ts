// German as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';

export const DE: Speech = {
  when: `
heute: today
morgen: tomorrow
übermorgen: the day after tomorrow
morgen früh, morgen vormittag: tomorrow morning
heute früh, heute morgen, heute vormittag: this morning
heute abend, heut abend, heute nacht: tonight
morgen abend: tomorrow evening
morgen nachmittag: tomorrow afternoon
heute nachmittag: this afternoon
montag, mo: monday
dienstag, di: tuesday
mittwoch, mi: wednesday
donnerstag, do: thursday
freitag, fr: friday
samstag, sonnabend, sa: saturday
sonntag: sunday
montags: every monday
dienstags: every tuesday
mittwochs: every wednesday
donnerstags: every thursday
freitags: every friday
samstags: every saturday
sonntags: every sunday
am montag, den montag: on monday
montag früh: monday morning
januar, jänner: january
februar: february
märz: march
april: april
mai: may
juni: june
juli: july
august: august
september: september
oktober: october
november: november
dezember: december
am {n}., zum {n}.: on the {n}.
nächste woche, kommende woche: next week
diese woche: this week
nächsten monat, nächster monat: next month
diesen monat: this month
nächsten, nächster, nächste, kommenden, kommende: next
diesen, dieser, dieses: this
am wochenende, dieses wochenende: this weekend
nächstes wochenende: next weekend
ende der woche, ende dieser woche: end of the week
ende des monats, monatsende: end of the month
in {n} tagen: in {n} days
in {n} wochen: in {n} weeks
in einer woche: in a week
in einer stunde: in an hour
in {n} minuten: in {n} minutes
in {n} stunden: in {n} hours
um: at
gegen: at about
ab: from
bis: by
bis spätestens, spätestens: by
bis zum, bis: by
von {n} bis {n}, {n} bis {n}: from {n} to {n}
von {n} bis {n} uhr, {n} bis {n} uhr, {n}-{n} uhr: from {n}:00 to {n}:00
{n} uhr: {n}:00
uhr: o'clock
{n} uhr {n}: {n}:{n}
halb eins: 12:30
halb zwei, halb 2: 1:30
halb drei, halb 3: 2:30
halb vier, halb 4: 3:30
halb fünf, halb 5: 4:30
halb sechs, halb 6: 5:30
halb sieben, halb 7: 6:30
halb acht, halb 8: 7:30
halb neun, halb 9: 8:30
halb zehn, halb 10: 9:30
halb elf, halb 11: 10:30
halb zwölf, halb 12: 11:30
viertel nach: quarter past
viertel vor: quarter to
mittags: at noon
mitternacht: midnight
morgens, früh, vormittags: in the morning
nachmittags: in the afternoon
abends: in the evening
nachts: at night
minute, minuten, min: minutes
stunde, stunden, std: hours
eine stunde: 1 hour
halbe stunde, eine halbe stunde, ne halbe stunde: half an hour
eineinhalb stunden, anderthalb stunden: 90 minutes
dreiviertelstunde: 45 minutes
viertelstunde: 15 minutes
tag: day
tage, tagen: days
woche: week
wochen: weeks
jeden, jede, jedes: every
jeden tag, täglich: every day
jede woche, wöchentlich: every week
jeden monat, monatlich: every month
jeden zweiten tag: every other day
alle zwei wochen, alle 2 wochen: every two weeks
alle {n} tage: every {n} days
alle {n} wochen: every {n} weeks
werktags, unter der woche: on weekdays
einmal: once
zweimal: twice
dreimal: three times
viermal: four times
fünfmal: five times
{n} mal, {n}x, {n} x: {n} times
pro woche, die woche, in der woche: a week
pro tag, am tag: a day
pro monat, im monat: a month
höchstens, maximal: at most
fällig, abgabe: due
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
zwanzig: twenty
dreißig: thirty
irgendwann: someday
danach, dann: then
vorher: before that
jetzt: now
später: later
`,
  lead: `
ich muss, muss, wir müssen, ich müsste, müsste: i have to
ich will, ich möchte, ich würde gern: i want to
ich sollte, sollte: i should
erinnere mich an, erinner mich an, erinnere mich daran: remind me to
erinnerung: reminder
nicht vergessen, vergiss nicht: don't forget
bitte: please
noch, mal, endlich, unbedingt: -
`,
  verbs: `
kaufen, einkaufen, besorgen, holen: buy
anrufen, telefonieren: call
schreiben: write
bezahlen, zahlen, überweisen: pay
machen, tun, erledigen: do
putzen, reinigen, saubermachen: clean
aufräumen: tidy
waschen: wash
lernen, wiederholen: study
lesen: read
abgeben, einreichen: submit
abholen: pick up
bringen, wegbringen, hinbringen: take
rausbringen: take out
schicken, senden, abschicken, verschicken: send
buchen, reservieren: book
kochen: cook
backen: bake
gießen: water
füttern: feed
packen, einpacken: pack
reparieren: fix
bestellen: order
beantworten, antworten: reply
absagen, stornieren: cancel
verschieben, verlegen: move
vorbereiten: prepare
fertigmachen, fertig machen, fertigstellen, beenden: finish
üben: practise
treffen: meet
besuchen: visit
ausdrucken, drucken: print
verlängern, erneuern: renew
kündigen: cancel
gehen, laufen: go
prüfen, checken, nachsehen: check
planen: plan
fragen: ask
`,
  words: `
der, die, das, den, dem, des: the
ein, eine, einen, einem, einer: a
mein, meine, meinen, meinem, meiner: my
und: and
oder: or
aber: but
mit: with
für: for
von, vom: from
zu, zum, zur: to
auf: on
an, am: on
im, in: in
bei, beim: at
über, wegen: about
nach: after
vor: before
nicht: not
kein, keine: no
ist: is
sind: are
war: was
ich: i
wir: we
wann: when
was: what
fertig, erledigt, gemacht, geschafft: done
fällt aus, ausgefallen, abgesagt: is cancelled
verschieb*: move
streich*, lösch*: delete
zahnarzt*: dentist
arzt*, ärzt*, hausarzt*: doctor
frisör*, friseur*: haircut
termin*: appointment
vorlesung*: lecture
seminar*: seminar
übung: tutorial
klausur*, prüfung*: exam
klassenarbeit, test: test
hausaufgabe*: homework
hausarbeit*, aufsatz: essay
bachelorarbeit, masterarbeit, doktorarbeit: thesis
referat, präsentation*, vortrag*: presentation
bericht*: report
rechnung*: invoice
miete: rent
steuer*: taxes
versicherung*: insurance
bank: bank
brief*: letter
paket*: parcel
post: post office
müll: rubbish
wäsche: laundry
geschirr, abwasch: dishes
küche: kitchen
bad, badezimmer: bathroom
zimmer: room
wohnung*: flat
blumen, pflanze*: plants
hund: dog
katze*: cat
auto: car
fahrrad, rad: bike
milch: milk
brot, brötchen: bread
eier: eggs
käse: cheese
butter: butter
obst: fruit
gemüse: vegetables
klopapier: toilet paper
essen: food
mittagessen: lunch
abendessen: dinner
frühstück: breakfast
kaffee: coffee
sport, training: workout
fitnessstudio, fitness: gym
schwimmen: swimming
joggen: run
spaziergang: walk
fußball: football
yoga: yoga
besprechung*, sitzung*: meeting
arbeit: work
schicht*: shift
schule: school
kita, kindergarten: nursery
geburtstag*: birthday
geschenk*: present
party, feier: party
kino: cinema
konzert: concert
zug: train
bahn: train
flug: flight
urlaub: holiday
mama, mutti: mum
papa: dad
oma: grandma
opa: grandpa
`,
  verbLast: true,
  say: { 'Kept free': 'Freigehalten', Shift: 'Schicht', Shopping: 'Einkaufen' },
};
