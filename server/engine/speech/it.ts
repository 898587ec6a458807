// Italian as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';
import { lines, verbs } from './table.ts';

/**
 * Each row fills it, en and short in that order, so 'martedi tuesday mar' yields the entries for
 * Tuesday, and a new row must keep the order. The article separates one day from a habit: lunedi
 * alone is monday and il lunedi is every monday, yet il lunedi 5 is monday 5 and entro il lunedi
 * is by monday, so the longer entries have to win over the shorter ones. Day names stand without
 * their accent, and the e in 'si e uno no' is the word for and. An empty choice in brackets makes
 * the others optional, which is why they carry their own space.
 */
const days = lines(
  'lunedi monday lun|martedi tuesday mar|mercoledi wednesday mer|giovedi thursday gio|venerdi friday ven|sabato saturday sab|domenica sunday dom',
  ([it, en, short]) => `${it}, ${short}, ${short} ., quest[o|a] ${it}: ${en}
[ogni|tutti i|tutte le|il|la|i] ${it}: every ${en}
di ${it}: on ${en}
[tranne|eccetto|escluso] [il |la |]${it}: except ${en}
[un|uno|una] ${it} si e [uno|una] no: every other ${en}
[il|la] ${it} {n}: ${en} {n}
${it} [mattina|in mattinata|al mattino|alla mattina]: ${en} morning
${it} pomeriggio: ${en} afternoon
${it} [sera|notte|alla sera]: ${en} evening
[il|la|ogni] ${it} mattina: every ${en} morning
[il|la|ogni] ${it} pomeriggio: every ${en} afternoon
[il|la|ogni] ${it} sera: every ${en} evening
${it} [prossimo|prossima|che viene|della prossima settimana], [il |la |]prossim[o|a] ${it}: next ${en}
entro [il |la |]${it}: by ${en}
prima di ${it} alle: by ${en} at
prima ${it}: before ${en}
entro ${it} prossim[o|a]: by next ${en}
entro ${it} sera: by ${en} evening
per [il|la] ${it}: for ${en}
[dal|da|dalla] ${it}[| in poi]: from ${en}
[fino a|fino] ${it}: until ${en}
[il|ogni] primo ${it} del mese: every first ${en} of the month
l'ultimo ${it} del mese: every last ${en} of the month`,
);
/**
 * The short name is accepted only beside a day number, because some would clash on their own: mar
 * alone is tuesday from the days table, while 5 mar is 5 march. Keep that number when adding a
 * pattern with short. Numbers carry over in the order they were typed, so 'dal 3 al 7 giugno'
 * gives from 3 to 7 june, and 'dal 3 giugno al 7' gives from 3 june to 7. Italian says primo for
 * the first of a month, hence the entry that writes 1 itself. A deadline gets a fixed day where
 * needed: entro meta giugno is by 15 june, but meta giugno alone stays mid june.
 */
const months = lines(
  'gennaio january gen|febbraio february feb|marzo march mar|aprile april apr|maggio may mag|giugno june giu|luglio july lug|agosto august ago|settembre september set|ottobre october ott|novembre november nov|dicembre december dic',
  ([it, en, short]) => `${it}: ${en}
di ${it}: of ${en}
{n} [${it}|${short}]: {n} ${en}
[il|del|al|l'|dell'] {n} [${it}|${short}]: on {n} ${en}
[il |]primo ${it}: on 1 ${en}
[il |]{n} e [il |l'|]{n} ${it}: on {n} and {n} ${en}
[entro il|entro l'|scade il|scade l'] {n} [${it}|${short}]: by {n} ${en}
entro meta ${it}: by 15 ${en}
dal {n} al {n} ${it}: from {n} to {n} ${en}
dal {n} [${it}|${short}]: from {n} ${en}
dal {n} ${it} al {n}: from {n} ${en} to {n}
[a|in] ${it}: in ${en}
[inizio|ai primi di] ${it}: early ${en}
entro ${it}: by the end of ${en}
[a |]meta ${it}: mid ${en}
[a |entro |]fine ${it}: the end of ${en}`,
);
/**
 * "scrivere=scritt" knows "scrivere", "scrivi", "scrivo", "scriverlo" and "ho scritto". A plus: "finisci", "finisco". A
 * star: the short forms are other words; a minus: what is done is.
 */
const forms = (verb: string, participle?: string) => {
  // The replace has no global flag and takes out a single mark, so a verb may carry a star or a
  // plus but not both. The marks are tested afterwards on verb, not on whole, so verb must stay as
  // it came. With the star, does holds the infinitive alone: cucinare* would otherwise claim
  // cucina, which the words table reads as kitchen, and lavorare* would claim lavoro, which is
  // work. Where a starred verb still needs a short form, it is listed by hand, as vedo is for
  // vedere.
  const whole = verb.replace(/[*+]/, '');
  // Three letters come off because the infinitives passed here end in are, ere or ire; reflexives
  // such as svegliarsi do not fit and are written out in the verbs text above the generated ones.
  // An i before the ending stays in the root, so mangiare gives mangi and then mangia and mangio.
  // The forms with a pronoun do not use the root: they drop just the final e of whole, so scrivere
  // gives scriverl* for scriverlo or scriverla, and scriverne.
  const root = whole.slice(0, -3);
  // Verbs in are need their own test because their short form ends in a where the others end in i:
  // mandare gives manda, scrivere gives scrivi. The same flag picks at for the past form. The ere
  // and ire verbs share the i and part only in the past form, so ire is tested there and not here.
  const first = whole.endsWith('are');
  // The extra letters go into the two short forms and nowhere else: pulire+ gives pulisci and
  // pulisco, but still pulirl* and pulit. The verbs marked this way in the table all end in ire.
  // The plus has to be read from verb, since whole has already lost it. Without the mark the
  // string is empty and the short forms are the plain root with its vowel, as with dormi and
  // dormo.
  const isc = verb.includes('+') ? 'isc' : '';
  // This is a stem without its last vowel, because did adds o, a, i or e: comprare gives comprat,
  // finire+ gives finit and ripetere gives ripetut. A participle given in the table must be cut
  // the same way, so scritt and not scritto. The minus is a value like any other to the ??
  // operator, so it gets through to did, which then lists nothing. That keeps the past form free
  // for another meaning: aprire has the minus, and aperto is read as is open in the words table;
  // passare has it, and passata is a food.
  const done = participle ?? `${root}${first ? 'at' : whole.endsWith('ire') ? 'it' : 'ut'}`;
  return {
    does: [whole, ...(verb.includes('*') ? [] : [`${root}${isc}${first ? 'a' : 'i'}`, `${root}${isc}o`])],
    its: [`${whole.slice(0, -1)}l*`, `${whole.slice(0, -1)}ne`],
    did: done === '-' ? [] : [`[ho |abbiamo |]${done}[o|a|i|e]`],
  };
};

/**
 * The entries in when, lead, verbs and words have Italian before the colon and English after it,
 * while say runs the other way, from English keys. In numbers the position is the value: due is at
 * index 2 and venti at 20, so the dashes must hold the places of 0, 1 and 17 to 19. A result can
 * compute: alle 8 meno 5 becomes at 7:55 through {n-1}. The verb pattern wants a space, two
 * letters and an infinitive ending at the end of the text: scriverlo and tradurre match, fare is
 * too short, and the lookbehind rejects nouns like bicchiere.
 */
export const IT: Speech = {
  numbers:
    '- - due tre quattro cinque sei sette otto nove dieci undici dodici tredici quattordici quindici sedici - - - venti',
  alike:
    'mart martedi|merc mercoledi|pome pomeriggio|pom pomeriggio|prox prossimo|giov giovedi|trenta 30|quaranta 40|cinquanta 50|minuti min|minuto min|nn non|dv devo|fra tra|dmn domani|domai domani|xke perche',
  runsOn: true,
  verb: / \p{L}{2,}(?:a|(?<!i)e|i|[ou]r)r(?:e|l[aeio]|[cmstv]i)$/u,
  when: `${days}
${months}
alle {n}: at {n}
[alle|ore|h] {t}: at {t}h
[dalle|tra le] {t} e le: from {t}h to
dalle {t}: from {t}h
{t} alle {n}: from {t}h to {n}
alle 6 e mezz[a|o]: at 06:30
[alle|ore|h] {n} e mezz[a|o]: at {n}:30
dalle {n} e mezz[a|o]: from {n}:30
dalle {n} e {i}: from {n}:{i}
alle {n} e [un |]quarto: at {n}:15
alle {n} meno [un |]quarto: at quarter to {n}
alle {n} meno 5: at {n-1}:55
alle {n} meno 10: at {n-1}:50
alle {n} meno 20: at {n-1}:40
[di |]oggi: today
[di |]domani: tomorrow
[dopo domani|dopodomani|domani l'altro]: the day after tomorrow
domattina, domani [mattina|in mattinata|al mattino]: tomorrow morning
domani pomeriggio: tomorrow afternoon
domani [|alla ]sera: tomorrow evening
stamattina, stamani, [questa|sta] mattina: this morning
[oggi|questo] pomeriggio: this afternoon
[di |][stasera|sta sera|stanotte|questa sera]: tonight
[il|del|il giorno] {n}: on the {n}th
entro il: by
[entro il|scade il|scadenza il|per il] {n}: by the {n}th
dal {n}: from the {n}th
dal {n} al {n}: from the {n}th to the {n}th
[prima|prima del] {n}: before the {n}th
[ogni {n} del|il {n} di ogni] mese, il {n} del mese[|,] [sempre|tutti i mesi]: on the {n}th of every month
[la |]settimana [prossima|che viene], [la |]prossima settimana: next week
questa settimana, in settimana: this week
entro [la |questa |fine |la fine della ]settimana: by the end of the week
entro [la prossima settimana|la settimana prossima]: by the end of next week
[nel |questo |]fine settimana, [nel |questo |]weekend: this weekend
[prossimo weekend|weekend prossimo|prossimo fine settimana]: next weekend
[ogni|tutti i|nei] weekend: every weekend
[a |]inizio settimana: early next week
[il |]mese prossimo, [il |]prossimo mese: next month
questo mese: this month
quest'anno: this year
[a |entro |]fine mese, entro [il|la fine del] mese: by the end of the month
[entro |]fine anno: by the end of the year
tra {n} giorni: in {n} days
tra {n} settimane: in {n} weeks
tra {n} mesi: in {n} months
tra una settimana: in a week
tra un mese: in a month
tra un'ora: in an hour
tra mezz'ora: in half an hour
tra {n} min: in {n} minutes
tra {n} ore: in {n} hours
entro {n} [giorni|gg]: within {n} days
entro {n} settimane: within {n} weeks
entro una settimana: within a week
[a |]natale: christmas
[la |]vigilia di natale: on christmas eve
di natale: of christmas
{r}: from {r}h
${lines('10|15|20|30|40|45|50', ([m]) => `{h} e ${m}: at {h}:${m}`)}
[ore|alle] {n} e {n}: at {n}:{n}
domani {h} $: tomorrow at {h}:00
[oggi|stasera] {h} $: today at {h}:00
[ore|h] {n} {i}, alle {n} {i} $: at {n}:{i}
[e |]poi alle {n}: and at {n}
delle {n}: at {n}
delle {t}: at {t}
alle ore: at
per le {n}: at {n}
{n} e mezz[a|o]: {n}:30
ore {h}, h {h}: at {h}:00
ore {n}, h {n}: at {n}
[all'|dell']una: at 1
[all'|l']una e mezza: at 1:30
[verso|intorno alle|attorno alle|circa alle] [le |]: at about
dalle: from
dalle {n}: from {n}
tra le {n} e le: from {n} to
fino alle: until
fino [al|all'] {n}: until the {n}th
fino: until
[entro|prima delle|non oltre] [le |]: by
prima dell'una: by 1
dopo le: at
dopo [il |]lavoro: in the evening
[a |]mezzogiorno: at noon
[a |]mezzogiorno e mezz[a|o]: at 12:30
per un mese: for 4 weeks
per una settimana: for 7 days
per {n} settimane: for {n} weeks
[a |]mezzanotte: midnight
[di |la |alla |]mattina, [del|al] mattino, in mattinata: in the morning
[di |nel |del |il |]pomeriggio: in the afternoon
[di |la |alla |]sera, in serata: in the evening
[di|la] notte: at night
[ogni|tutte le] mattin[a|e], [al mattino|alla mattina] [$|appena sveglia|appena sveglio]: every morning
[ogni pomeriggio|tutti i pomeriggi]: every afternoon
[ogni|tutte le] ser[a|e], alla sera $, [|al]la sera prima di [dormire|andare a letto|andare a dormire]: every evening
[ogni|tutte le] nott[e|i]: every night
[|la |alla ]mattina e [|la |alla ]sera: every morning and evening
[colazione|mattina][|,] pranzo e [cena|sera]: 3 times a day
dopo [la |]scuola: after school
dopo colazione: after breakfast
dopo [pranzo|mangiato]: after lunch
dopo cena: after dinner
dopo [il|la|l'|lo]: after the
prima di [dormire|andare a letto|andare a dormire]: before bed
in pausa pranzo: in my lunch break
entro domani: by tomorrow
entro domani sera: by tomorrow evening
entro [stasera|oggi]: by today
prima di: before
fino [a|al|alla|all'|allo]: until
da, a partire da: from
[va|vanno] consegnat*, [ha|hanno] dato [tempo |], scad[e|ono], ultimo giorno, in scadenza, scadenza, deadline, da consegnare [entro |per |], consegna [entro|per], si consegna: due
minut[o|i], min, min .: minutes
ore, h: hours
{n} ora: {n} hour
[un'ora|un ora|un'oretta]: 1 hour
[un'ora|un ora|1 ora|un'oretta] e mezz[a|o]: 90 minutes
{n} ore e mezz[a|o]: {n} and a half hours
da {n} min: for {n} minutes
[mezz'ora|mezzora|mezz'oretta|mezzoretta]: half an hour
[un |]quarto d'ora: 15 minutes
tre quarti d'ora: 45 minutes
mezza giornata: half a day
un paio [d'|di ]ore: 2 hours
circa, durata: about
[mi |]ci [vuole|vogliono|vorra|vorranno], ci metto, dura, richiede: takes
[una|1] settimana in piu: a week later
{n} giorni in piu: {n} days later
{n} ore in piu, altre {n} ore: {n} more hours
{n} minuti in piu, altri {n} minuti: {n} more minutes
[un'ora in piu|un'altra ora]: 1 more hour
{n} min [per arrivarci|di strada|di viaggio]: leave {n} minutes to get there
[ultimo giorno|fine] del mese: on the last day of the month
[il |]primo di ogni mese, ogni primo del mese: on the 1st of every month
entro il {n} di ogni mese, entro il {n} del mese[|,] sempre, sempre entro il {n} del mese: by the {n}th of every month
[tutto il giorno|tutta la giornata]: -
giorno, giornata: day
giorni: days
settimana: week
settimane: weeks
mese: month
mesi: months
anno: year
ogni, tutti i, tutte le: every
[ogni|tutti i|tutti i santi] giorn[o|i]: every day
[tranne|eccetto]: except
orett*: hours
{n} gg: {n} days
appena [sveglio|sveglia]: in the morning
[ogni mese|tutti i mesi]: every month
[ogni anno|tutti gli anni]: every year
un giorno si e uno no, a giorni alterni, ogni 2 giorni: every other day
ogni 2 settimane: every two weeks
ogni {n} giorni: every {n} days
[dal lunedi al|da lunedi a] venerdi, lun - ven, [nei giorni|ogni giorno] [feriali|feriale|lavorativi]: on weekdays
una volta: once
{n} volte, {n}x: {n} times
[a|alla|la|per] settimana: a week
[al giorno|al di]: a day
al mese: a month
[al |]massimo, non piu di: at most
un giorno, prima o poi: someday
[e |]poi: then
di nuovo: -
il giorno prima: the day before
adesso, ora, subito: now
piu tardi, piu avanti, dopo $: later`,
  lead: `
[mi sono |ho ][dimenticat|scordat][o|a] di, devo, [devo|dobbiamo] solo, dobbiamo, dovrei, dovremmo, bisogna, mi tocca, c'è da, ho da, [mi |][manca|mancano|resta|restano] da: i have to
voglio, vorrei, vogliamo, vorremmo, mi piacerebbe, ho voglia di: i want to
ho bisogno [di |], [mi |ci |]serv[e|ono], [mi |]manca[|no][| solo]: i need
[ho|abbiamo] [un |una |]: i have
c'è, ci sono: there is
ricord[a|ati|arsi|armi] di, [ricordami|mi ricordi] [di|che], [puoi|mi puoi] ricordar[e|mi] di: remind me to
ricordami, ricordarmi: remind me
promemoria [per |]: reminder
non [devo |][dimentic|scord][are|arti|armi|hiamo|o|iamo] [di |]: don't forget to
per favore, perfavore, pf, puoi, potresti: please
[aiutami|mi aiuti|puoi aiutarmi] [a |con |]: help me
^alla fine, mi hanno [messo|dato], ancora, gia, appena, forse, uffa, ok, mah, quindi, almeno, finalmente, magari, assolutamente, urgentemente, urgente, anche, cmq, comunque, allora, ah, tipo, io, sempre, [lo|la|li|le] faccio, [sono|resto] a casa, ^[segna|segnami|segnati|annota|mettimi] [che|:|]: -`,
  verbs: `
fare, fai, faccio, far[lo|la|li|le]: do
[ho |abbiamo ]fatto: did
[fare|fai|faccio|fa] la spesa: go shopping
[andare|vado] a correre: go running
andare a camminare, fare [una passeggiata|due passi]: go for a walk
[andare|vado] in piscina, andare a nuotare: go swimming
[andare|vado] a [prendere|ritirare]: pick up
andare a [letto|dormire]: go to bed
[andare|vado|passare] [da|dal|dalla|dai|al|alla|all'|in]: go to the
andare, vado: go
[buttare|portare fuori|portare giu] [la spazzatura|l'immondizia|il pattume]: take out the bins
portare [fuori|a spasso|giu] il cane: walk the dog
passare l'aspirapolvere: vacuum the floor
lavare i piatti: do the dishes
lava[rsi|re|rmi] i denti: brush my teeth
[fare |faccio |][la lavatrice|una lavatrice|il bucato], fare lavatrice: do the laundry
stendere [i panni|la lavatrice|il bucato|]: hang the laundry
far[e|si|mi] la doccia: shower
fare benzina: fill up the car
fare [il letto|i letti]: tidy the sheets
fare [ginnastica|esercizio], allenar[si|mi]: exercise
[prendere|fissare] [un |]appuntamento, prenotare [la |una |]visita: book an appointment
prendere [le medicine|la medicina|la pillola|l'antibiotico|le pastiglie]: take the medication
mettere [in ordine|a posto|apposto]: tidy
fare [domanda|richiesta] [per |]: apply for
mettere [la |una ]sveglia: set the alarm
fare [la valigia|le valigie|lo zaino]: pack
dare da mangiare [al|alla|a|ai]: feed the
dare un'occhiata, guardare: check
vedo: meet
svegliar[si|mi], alzar[si|mi]: get up
iscriver[si|mi]: register
${verbs(
  `comprare, acquistare, comperare, ricomprare: buy=bought
prendere=pres: get=got
chiamare, telefonare*, sentire*, richiamare: call
scrivere=scritt, messaggiare*: write=wrote
mandare, inviare, spedire+, inoltrare: send=sent
pagare, saldare: pay=paid
finire+, completare, concludere=conclus, terminare: finish
pulire+, lavare: clean
piegare: fold
sistemare, riordinare: tidy
ordinare: order
stirare: do the ironing=ironed
studiare: study=studied
ripassare*, ripetere: revise
imparare: learn
leggere=lett, rileggere=rilett: read=read
consegnare: submit
restituire+, riportare, ridare, rendere*=-: return
ritirare, recuperare, riprendere=ripres: pick up
portare: take=took
buttare: throw away=did
prenotare, fissare: book
cucinare*: cook
annaffiare, innaffiare, bagnare*: water
preparare: prepare
riparare, aggiustare: fix
rispondere=rispost: reply
annullare, disdire=disdett, cancellare: cancel
spostare, rimandare, posticipare, rinviare, anticipare: move
incontrare, vedere*=vist: meet=met
stampare*: print
rinnovare: renew
firmare*: sign
controllare, verificare*: check
correggere=corrett: proofread
pianificare, organizzare: plan
chiedere=chiest: ask
parlare, discutere=discuss: talk
cercare, trovare: look for
svuotare: empty
cambiare, sostituire+: change
affittare, noleggiare: rent
montare, costruire+: build=did
tagliare: cut=did
eliminare: delete
togliere=tolt: take out
confermare: confirm
raccogliere=raccolt: collect
spegnere=spent: turn off
iniziare, cominciare: start
smettere=smess: stop
dormire: sleep=did
riposare: rest
mangiare: eat=did
bere=bevut: drink=did
pranzare*: have lunch
cenare*: have dinner
aiutare: help
suonare*, giocare*: play
invitare: invite
lavorare*: work
superare, passare*=-: pass
correre*=-: run
camminare, passeggiare=-: walk
nuotare*: swim
avvisare, avvertire, informare, dire*=dett: tell
programmare*: plan
accompagnare: drive
chiudere*=-: close
aprire*=-: open
mettere*=-: put`,
  forms,
)}`,
  words: `
[a|con|di] gio: with gio
da {n}: da {n}
da {n} a {n}: from {n} to {n}
per {n} $: for {n} people
daily: standup
[the|tè] con: tea with
taglia {n}: size {n}
quando non lavoro: -
il, lo, la, i, gli, le, l': the
un, uno, una, un': a
mi[o|a|ei|e], nostr[o|a|i|e]: my
mi: me
passa: with me
[martina|mattia]: mattia
piove: it is raining
[è stat*|andava]: was
ieri: yesterday
quant[e|i]: how many
quanto tempo libero ho: how much free time do i have
a che ora: when do i
posso: can i
non riesco a: i can't
e, ed, &: and
è: is
o, oppure: or
ma, pero: but
con: with
col, con [il|la|l'|i|gli|le|mio|mia|miei]: with the
[con i|coi] miei [genitori |]: with my parents
dai miei [genitori |]: at my parents
i miei [genitori |]: my parents
per, x: for
per [il|lo|la|l'|i|gli|le]: for the
[sig|dott|ing|avv] .: mr
di, d': for
[del|dello|della|dell'|dei|degli|delle]: for the
un po' di, un po di: the
al, allo, alla, all', ai, agli, alle: to the
a, ad: to
dal, dallo, dalla, dall', dai, dagli: at the
da fare: to do
da pagare: to pay
in, nel, nello, nella, nell', nei, nelle: in
su, sul, sulla, sui, sulle, sull': on
prima che: before
dopo: after
prima [del|della|dell'|dei|degli|delle]: before the
vengono, arrivano, passano: starts
che: that
senza: without
viene [il|lo|la|l'|un|una]: the
chiud[a|e|ono]: closes
[aperto|aperta], ^[riceve|rispondono|orario]: is open
[via|viale|piazza|in corso|largo] {a} {n}, via [dei|delle|della|del] {a} {n}: street
perche, siccome: because
se: if
insieme: together
non, nn: not
nessun[|a]: no
niente: nothing
tutt[o|a|i|e]: all
piu, di piu: more
qualcosa: something
quando, quand': when
quando [è|c'è|ho|sono|inizia|comincia|scade], quand'è, a che ora [è|ho|c'è], [entro |per ]quando [è|devo consegnare]: when is
[entro|per|fino a] quando [|va consegnat*|va fatt*|va pagat*]: when is
quando devo: when do i have to
[a che ora|quando] [finisco|stacco|esco]: when do i finish
[quanto tempo|quanto] ho [prima del|prima della|prima di|fino al|fino a]: how much time do i have before
[riesco|ce la faccio] a [fare |]: can i fit in
cosa, che cosa: what
dove: where
come: how
disdici: cancel
non voglio: i don't want to
chi: who
quanto [dura|manca a|manca per]: how long is
[cosa|che] faccio [adesso|ora|], [cosa|che] devo fare [adesso|ora], e [adesso|ora]: what should i do now
[cosa|che cosa] [ho|c'è|devo fare|dovevo fare|ho da fare|mi aspetta], che [devo|dovevo] fare, [cos'ho|cos'è che dovevo fare], che impegni ho, ho [impegni|qualcosa]: what do i have
che giorno è: what day is
[cosa|che] ho fatto: what did i do
quando ho tempo: someday
sono liber*, ho tempo: am i free
faccio [la |]notte: night shift
liber[o|a|i|e]: free
[tutto |è |]fatt[o|a|i|e], [è |]finit[o|a|i|e], completat[o|a]: done
ho finito [di |], finito di: finished
[sono |]a meta [di |del |della |con |], mezz[o|a] fatt[o|a]: half done
[per |la |]meta [di |del |della |], mezza: half
occupat*: busy
solo: only
quasi [finit*|fatt*]: almost done
non ho [ancora |]iniziato: not started
quanto [tempo |]mi [manca|serve|ci vuole]: how long do i need
[è |è stat* |][annullat*|cancellat*], [è |è stat* ]saltat*, salta, non si fa: is cancelled
ho dimenticat*: i forgot
[è |è stat* |]spostat*: moved
si entra, [si |][inizia|comincia]: starts
orale: oral exam
[sposta|spostami|rimanda|rinvia|posticipa|anticipa]: move
togli, elimina, leva: remove
saltare, salto: skip
[oggi no|non oggi|oggi non ce la faccio|oggi non riesco|oggi non posso]: not today
oggi non [riesco a fare|ce la faccio a fare|posso fare|faccio]: today can't do
non [riesco a fare|ce la faccio a fare|faccio in tempo a fare|posso fare|faccio]: can't do
non [vado|posso andare|riesco ad andare|ce la faccio ad andare] [a |al |alla |all'|dal |dalla |in |]: skip
non lavoro: i'm off
in [ferie|vacanza]: on holiday
invece [di|che], al posto [di|del|della]: instead of
invece, piuttosto: instead
per prim[o|a] [cosa |], prima: first
[qualche giorno |]prima $: before that
[mezz'ora|mezz'oretta] prima $: half an hour earlier
pres[o|a|i|e] $: is done
non serv[e|ono] piu: i don't need
[la|una] chiamata, chiamata con: call with
[nella spesa|sulla lista]: on the shopping list
bigliett[o|i]: tickets
metti: put
presto: early
prossim[o|a|i|e]: next
piano di [ripasso|studio]: study plan
[fammi|fai|preparami] un piano: make me a plan
tutto tranne: everything except
il resto: the rest
grazie [mille |]: thanks
ciao, salve, ehi, hey, buongiorno, buonasera: hello
non [so|ho idea]: no idea
stanc*, stanchissim*: tired
esaust*, distrutt*, a pezzi, sfinit*, cott[o|a], mort[o|a]: exhausted
malat*, ammalat*: sick
[è|sono] finit[o|a|e|i] [il|la|lo|l'|le|i|gli], non c'è piu: we're out of
sono, mi sento, sto: i'm
molto, troppo, davvero, proprio, cosi, tanto: so
dentista, igiene dentale: dentist
certificato medico: certificate
medico, dottor*, visita [medica |], dermatolog*, oculista, cardiolog*, ortopedic*, pediatra, [analisi|esami] del sangue, vaccino, ecografia: doctor
parrucchier*, barbiere, estetista: haircut
veterinari*: vet
fisioterap*, fisio: physio
terapia, terapeuta, psicolog[o|a], psicoterap*: therapy
appuntament*: appointment
lezion*: lecture
laboratorio: lab
corso: course
[visita di controllo|esame della vista]: checkup
esami: exams
esame [orale |scritto |], parziale: exam
interrogazione, verifica, compito in classe: quiz
compit[i|o]: homework
saggio di [danza|musica|piano|fine anno], recita: concert
tesina, tema, saggio: essay
tesi: thesis
capitolo, cap: chapter
capitoli: chapters
pagin[a|e]: pages
[pagin*|pag|capitoli|esercizi|cap|n|es][| .] {r}: pages
bicchier[e|i]: glasses
libr[o|i]: books
slide: slides
presentazione: presentation
progetto: project
relazion[e|i], report: report
esercizi: exercises
${lines('1|2|3|4|5', (_, i) => `[n|es|pag|eserc|ex][| .] {n}${'[ ,| e|] {n}'.repeat(i)}: exercises`)}
ripasso: revision
bollett[a|e]: bill
fattura: invoice
fatture [di |]: invoices for
curriculum, cv: cv
tasse, dichiarazione dei redditi, f24, 730: taxes
assicurazione: insurance
banca: bank
letter*: letter
[e - |]mail, email: email
pacc[o|hi]: parcel
[posta|ufficio postale]: post office
spazzatura, immondizia, differenziata: bins
piatti, lavastoviglie: dishes
cucina: kitchen
bagno: bathroom
casa: home
letto, lenzuola: sheets
piant[e|a]: plants
cane: dog
gatt[o|i]: cat
macchina: car
meccanico, gommista, revisione [auto |]: garage
ricetta: prescription
farmacia: pharmacy
carta d'identita: licence
medicin*, farmaci, pillol*, pastigli*: medication
passaporto: passport
padrone [di casa |]: landlord
pranzo: lunch
cena: dinner
colazione: breakfast
[|un ]caffe con: coffee with
aperitivo: drinks
lista della spesa: shopping list
[alla|nella] lista [della spesa |], alla spesa: to the list
spesa: shopping
lavatrice, bucato: laundry
passeggiata, camminata: walk
corsa: run
doccia: shower
aggiungi: add
aggiungi [alla|in|nella] [spesa|lista|lista della spesa]: buy
padel: tennis
palestra: gym
allenamento, tirocinio: training
piscina, nuoto: swimming
calcio, calcetto, calcio a 5, partita [a |di ]calc[etto|io], partita: football
riunion*: meeting
chiamata, videochiamata: call
colloqui[o|]: interview
lavoro: work
ufficio: office
turno: shift
scuola: school
uni, universita: uni
compleanno: birthday
regalo [di |per il |]compleanno: birthday present
regal*: present
festa: party
matrimonio: wedding
cinema, film: cinema
concerto: concert
treno: train
[parto|partenza|si parte]: flight
treno per: train to
[volo|aereo] per: flight to
volo, aereo: flight
vacanz*, ferie: holiday
lettura: reading
pulizie: cleaning
idraulico: plumber
mamma: mum
papa, babbo: dad
nonna: grandma
nonno: grandpa
capo: boss
cliente: client
prof, professor*: professor
sveglia: alarm
`,
  food: `latte [senza lattosio|di soia|d'avena|], lievito, [insalata in busta|olive], pane, uova, formaggio, burro, frutta, verdur*, insalata, pasta, riso, patate, pomodori, mele, banane, carne, pollo, pesce, prosciutto, acqua, birra, vino, zucchero, olio, carta igienica, dentifricio, detersivo [piatti|lavatrice|lavastoviglie|], caffe, sacchetti*, [carta da forno|alluminio], pannolini, biscotti, yogurt, farina, sale, tonno, cipoll*, aglio, limon*, [passata|passate], [basilico|prezzemolo], mozzarell*, funghi, [tovaglioli|scottex], carot*, shampo*, crocchette, [pile|batterie], lampadin*, spugn*, carta forno, marmellata, miele, panna, [zucca|zucchin*|salvia|parmigiano|pinoli|spinaci|melanzan*|peperon*|aranc*|pere|salmone|tacchino|ricotta|tè|avena|noci], [cerotti|garze|tachipirina|mascara], [colla|viti|tasselli|chiodi|stucco], [candeggina|ammorbidente], assorbenti, salviette, cioccolat*, gelato, bistecche, ceci, fagioli, lenticchie`,
  say: {
    of: 'di',
    Waiting: 'In attesa',
    'write down the first three steps': 'annotare i primi tre passi',
    Stage: 'Fase',
    'core concepts': 'concetti chiave',
    'problem sets': 'esercizi',
    'past papers and weak spots': 'prove passate e punti deboli',
    'review and recall': 'ripasso e memoria',
    'Kept free': 'Tempo libero',
    Shift: 'Turno',
    Shopping: 'Spesa',
    Day: 'Giornata',
    Replan: 'Nuovo piano',
  },
};
