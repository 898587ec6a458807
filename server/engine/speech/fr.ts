// French as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';

/** What is said of every day of the week alike. */
const days = Object.entries({
  lundi: 'monday',
  mardi: 'tuesday',
  mercredi: 'wednesday',
  jeudi: 'thursday',
  vendredi: 'friday',
  samedi: 'saturday',
  dimanche: 'sunday',
})
  .map(
    ([day, english]) => `
${day}, ${day.slice(0, 3)}.: ${english}
ce ${day}: this ${english}
${day} prochain, ${day} pro, ${day} qui vient: next ${english}
${day} en huit: ${english} week
${day} dernier: last ${english}
tous les premiers ${day}s du mois, le premier ${day} du mois, premier ${day} du mois: every first ${english} of the month
un ${day} sur deux: every other ${english}
${day}s, le ${day}, les ${day}s, chaque ${day}, tous les ${day}s, ts les ${day}s: every ${english}
${day} {n}, le ${day} {n}: ${english} the {n}th
${day} {h} h {n}: ${english} at {h}:{n}
${day} {h} h, ${day} {h} heures: ${english} at {h}:00
${day} {n} h, ${day} {n} heures: ${english} for {n} hours
${day} {n} min, ${day} {n} minutes: ${english} for {n} minutes
${day} 1er, le ${day} 1er: ${english} the 1st`,
  )
  .join('');

const months = Object.entries({
  'janvier, janv.': 'january',
  'février, févr.': 'february',
  mars: 'march',
  'avril, avr.': 'april',
  mai: 'may',
  juin: 'june',
  'juillet, juil.': 'july',
  août: 'august',
  'septembre, sept.': 'september',
  'octobre, oct.': 'october',
  'novembre, nov.': 'november',
  'décembre, déc.': 'december',
})
  .map(
    ([month, english]) => `
${month}: ${english}
{n} ${month.split(', ').at(-1)?.replace('.', '')}: {n} ${english}
du {n} au {n} ${month.split(',')[0]}: from {n} ${english} to {n} ${english}
du {n} ${month.split(',')[0]} au: from {n} ${english} to`,
  )
  .join('');

export const FR: Speech = {
  when: `${days}${months}
aujourd'hui, aujourdhui, ajd, auj, ojd: today
demain, dem, 2main: tomorrow
après-demain: the day after tomorrow
hier: yesterday
ce matin: this morning
ce midi: today at noon
cet am: this afternoon
ce soir, cette nuit: tonight
demain matin: tomorrow morning
demain midi: tomorrow at noon
demain aprem: tomorrow afternoon
demain soir, demain en fin de journée: tomorrow evening
en fin de journée, le soir, en soirée: in the evening
matin: morning
soir, soirée: evening
après-midi, aprem: afternoon
dans la matinée, en matinée, le matin, au réveil, au lever: in the morning
dans l'après-midi, l'après-midi: in the afternoon
la nuit: at night
avant de dormir, avant de me coucher, avant le coucher: before bed
tous les matins: every morning
tous les soirs: every evening
tous les après-midis: every afternoon
tous les jours, ts les jours, chaque jour, quotidiennement, tlj: every day
tous les jours de la semaine, du lundi au vendredi, en semaine, les jours de semaine: on weekdays
toutes les semaines, chaque semaine, ttes les semaines: every week
tous les mois, chaque mois: every month
tous les ans, chaque année: every year
un soir sur deux: every other evening
un matin sur deux: every other morning
un jour sur deux, 1 jour sur 2, tous les deux jours: every other day
une semaine sur deux, 1 semaine sur 2, toutes les deux semaines, tous les quinze jours, tous les 15 jours: every two weeks
tous les {n} jours: every {n} days
toutes les {n} semaines: every {n} weeks
tous les {n} mois: every {n} months
toutes les {n} heures: every {n} hours
tous les trois jours: every 3 days
tous les week-ends: every weekend
tous les, toutes les, chaque: every
le {n}: on the {n}th
le {n} sept: on the {n}th september
{n} sept: {n} september
le 1er: on the 1st
1er: 1st
avant le {n}: before the {n}th
avant le 1er: before the 1st
d'ici le {n}, pour le {n}: by the {n}th
d'ici le 1er, pour le 1er: by the 1st
jusqu'au {n}: until the {n}th
du {n} au {n}: from the {n}th to the {n}th
à la semaine prochaine: to next week
la semaine prochaine, semaine prochaine, la semaine pro, semaine pro, la semaine qui vient, sem pro: next week
cette semaine, dans la semaine, cette sem: this week
le mois prochain, mois prochain: next month
ce mois-ci, ce mois: this month
l'année prochaine: next year
cette année: this year
la veille: the day before
peut-être: maybe
ce we, ce wk: this weekend
le week-end prochain, le weekend prochain, week-end prochain, weekend prochain: next weekend
le week-end, le weekend, week-end, weekend: weekend
avant la fin de la semaine, d'ici la fin de la semaine, d'ici fin de semaine, avant la fin de semaine: by the end of the week
fin de semaine, en fin de semaine, à la fin de la semaine: end of the week
avant la fin du mois, d'ici la fin du mois, d'ici fin du mois: by the end of the month
fin du mois, à la fin du mois, fin de mois: end of the month
avant fin, d'ici fin, d'ici la fin, avant la fin: by the end of
fin: end of
début: beginning of
avant demain, pour demain: by tomorrow
d'ici là: by then
d'ici à, d'ici, au plus tard, dernier délai: by
avant: before
à partir de: from
jusqu'à, jusqu'au, jusque: until
prévoir {n} minutes de trajet, {n} minutes de trajet, {n} min de trajet, {n} min de route, prévoir {n} min de trajet: leave {n} minutes to get there
dans: in
dans une heure: in an hour
dans une semaine, dans 8 jours, dans huit jours: in a week
dans quinze jours, dans 15 jours: in 2 weeks
dans {n} jours, d'ici {n} jours: in {n} days
dans {n} semaines, d'ici {n} semaines: in {n} weeks
dans {n} mois: in {n} months
dans {n} heures, dans {n} h: in {n} hours
dans {n} minutes, dans {n} min: in {n} minutes
à {n}h, vers {n}h, pour {n}h, {h}h: at {n}
environ {n}h, {n}h environ, pendant {n}h: about {n}h
{n}h de travail, {n}h de boulot, {n}h de taf: {n}h
{n}h de: {n}h of
de {n}h à {n}h, entre {n}h et {n}h, {n}h à {n}h, {n}h - {n}h: from {n} to {n}
de {n} à {n}h, {n} - {n}h, de {n} h à {n}h: from {n}:00 to {n}
de {n} h à {n} h, {n} h à {n} h, {n} h - {n} h, de {n} à {n} h, {n} - {n} h, entre {n} h et {n} h, de {n} heures à {n} heures: from {n}:00 to {n}:00
de {n}h à midi: from {n} to 12:00
de midi à {n}h, midi à {n}h: from 12:00 to {n}
de {n}h à minuit: from {n} to 24:00
à partir de {n}h, dès {n}h: from {n}
jusqu'à {n}h: until {n}
avant {n}h: before {n}
après {n}h: after {n}
à {n} h {n}, à {n} heures {n}, {h} h {n}, {h} heures {n}, vers {n} h {n}: at {n}:{n}
à {n} h, à {n} heures, vers {n} h, vers {n} heures, à {n} heure, pour {n} h: at {n}:00
{h} h, {h} heures: at {h}:00
à {n} heures et demie, {h} heures et demie, à {n} h et demie, {h} h et demie: at {n}:30
à {n} heures et quart, à {n} h et quart: at {n}:15
midi et demi, midi et demie, midi trente: 12:30
vers midi, le midi: at noon
midi et quart: 12:15
midi: noon
à minuit, minuit: midnight
vers: around
à une heure: at 1:00
à deux heures: at 2:00
à trois heures: at 3:00
à quatre heures: at 4:00
à cinq heures: at 5:00
à six heures: at 6:00
à sept heures: at 7:00
à huit heures: at 8:00
à neuf heures: at 9:00
à dix heures: at 10:00
à onze heures: at 11:00
une demi-heure, demi-heure, 1/2 heure, 1/2h, une petite demi-heure: 30 minutes
un quart d'heure, quart d'heure, 1/4 d'heure: 15 minutes
trois quarts d'heure, 3/4 d'heure: 45 minutes
une heure et demie, 1 heure et demie, une heure trente: 90 minutes
deux heures et demie, 2 heures et demie: 150 minutes
une heure, une petite heure: 1 hour
{n} heures, {n} heure, {n} h, {n} hrs: {n} hours
{n} minutes, {n} minute, {n} min, {n} mn, {n} mins: {n} minutes
{n} jours: {n} days
{n} semaines: {n} weeks
pendant, durant: for
environ, à peu près, grosso modo, autour de, genre: about
une fois par jour: once a day
1 fois par semaine, une fois semaine: once a week
une fois par mois: once a month
une fois: once
deux fois: twice
{n} fois, {n} x: {n} times
trois fois: three times
{n} pas: {n} steps
quatre fois: four times
cinq fois: five times
par jour, /jour, / j: a day
par semaine, /semaine, /sem: a week
par mois, / mois: a month
au moins: at least
au maximum, au max, max, maximum, pas plus de: at most
à rendre pour le {n}: due on the {n}th
à rendre pour, à rendre avant, à rendre d'ici, à rendre, à remettre, à rendre au plus tard, échéance, date limite, deadline: due
un jour de congé: a day off
un jour, un de ces jours: someday
lun mer ven: every monday, wednesday and friday
lun: monday
ven: friday
ensuite, puis, et puis, et après, après ça, après quoi: then
maintenant, tout de suite, là maintenant: now
plus tard: later
bientôt: soon
deux: two
trois: three
quatre: four
cinq: five
six: six
sept: seven
huit: eight
neuf: nine
dix: ten
quinze: fifteen
vingt: twenty
trente: thirty
`,
  lead: `
il faut que je, il faut que j', faut que je, faut que j', faudrait que je, faudrait que j', il faudrait que je, il faudrait que j', il faut, faut, faudrait, je dois, j'dois, jdois, dois, on doit, on doit encore, je dois encore, j'ai à, il faut vraiment que je, il faut vraiment que j', faut vraiment que je, faut vraiment que j', faut absolument que je, il faut absolument que je, il faut qu'on, faut qu'on, il reste à: i have to
je veux, j'veux, jveux, j'voudrais, jvoudrais, je voudrais, j'aimerais, j'ai envie de, je souhaite, je compte: i want to
je vais, j'vais, jvais, on va: i will
je devrais: i should
il me faut, il nous faut, j'ai besoin de, j'ai besoin d': i need
rappelle-moi de, rappelle-moi d', rappelez-moi de, rappelez-moi d', rappelle-moi, me rappeler de, me rappeler d', fais-moi penser à, rappel: remind me to
penser à, pense à, pensez à, ne pas oublier de, ne pas oublier d', ne pas oublier, pas oublier de, pas oublier d', pas oublier, n'oublie pas de, oublie pas de, oublie pas, noublie pas, ne surtout pas oublier de: don't forget to
s'il te plaît, s'il vous plaît, stp, svp: please
bon, ben, bah, alors, du coup, donc, euh, bref, sinon, absolument, vite fait, quand même, impérativement: -
`,
  verbs: `
acheter du, acheter de la, acheter des, acheter de l', achète du, achète des, acheter, achète, racheter: buy
appeler, appelle, téléphoner à, téléphoner au, téléphone à, passer un coup de fil à, rappeler, tel, joindre, contacter, coup de fil à, coup de fil avec: call
écrire à, écris à, écrire un mail à, envoyer un mail à, envoyer un message à, envoyer un sms à, mail à: write to
écrire, écris, écrive, rédiger, rédige: write
les envoyer, l'envoyer: send them
envoyer, envoie, renvoyer, expédier, transmettre: send
payer, paye, paie, régler, règle, virer: pay
faire les courses, fais les courses, faire des courses, courses: grocery shopping
faire, fais, fasse: do
finir, finis, finisse, terminer, termine, boucler, finaliser: finish
commencer, commence, démarrer, entamer, attaquer, m'y mettre: start
nettoyer, nettoie, laver, lave, récurer: clean
ranger, range, trier, trie, débarrasser: tidy
passer l'aspirateur, aspirateur, passe l'aspirateur, aspi: vacuum
faire la vaisselle, fais la vaisselle, vaisselle: do the dishes
sortir les poubelles, sors les poubelles, sortir la poubelle, descendre les poubelles, poubelles: take out the bins
étendre le linge, étendre: hang
repasser, repasse: iron
plier, plie: fold
à acheter: to buy
à envoyer: to send
à faire: to do
à payer: to pay
à lire: to read
à appeler: to call
à finir, à terminer: to finish
à réviser: to study
à préparer: to prepare
cuisiner, cuisine un, préparer à manger, faire à manger: cook
réussir, réussis: pass
réviser, révise, étudier, étudie, bosser, bosse, potasser: study
apprendre, apprends: learn
lire, lis, relire, relis: read
rendre, remettre, déposer: submit
rendre visite à, passer voir, visiter, aller voir: visit
rapporter, ramener, retourner: return
récupérer, récupère, aller chercher, va chercher, vais chercher, je vais chercher, passer prendre, retirer: pick up
chercher, cherche: look for
arrêter de, arrêter: stop
travailler, travaille: work
bosser sur, bosse sur, avancer, avance: work on
aller au marché, marché: go to the market
emmener, emmène, apporter, amener, amène, déposer à, prendre, prends: take
prendre rdv, prendre rendez-vous, prendre un rdv, prendre un rendez-vous, prends rdv, prend rdv: book an appointment
réserver, réserve, booker: book
commander, commande: order
répondre à, répondre au, répondre aux, répondre, réponds à: reply to
annuler, annule, annulez, résilier, résilie: cancel
déplacer, déplace, décaler, décale, bouger, bouge, reporter, reporte, repousser, repousse: move
sauter, saute, zapper, zappe: skip
retirer de la liste, supprimer, supprime, enlever, enlève, virer de la liste: delete
ajouter, ajoute, rajouter, rajoute: add
préparer, prépare: prepare
imprimer, imprime: print
signer, signe: sign
remplir, remplis: fill in
scanner: scan
renouveler, renouvelle, refaire: renew
réparer, répare: fix
changer, change: change
vérifier, vérifie, checker, check, contrôler, regarder si: check
regarder, regarde, mater: watch
écouter, écoute: listen to
demander, demande: ask
parler à, parler avec, discuter avec: talk to
dire à, dire, prévenir, préviens: tell
remercier: thank
inviter, invite: invite
voir, vois, retrouver, rencontrer: meet
aller à la, aller au, aller à l', aller aux, passer à la, passer au, passer à l', passer chez, aller chez, passer à: go to the
aller, va, vais: go
courir, cours un: run
marcher: walk
nager: swim
jouer du, jouer de la, jouer de, jouer: play
m'entraîner, s'entraîner, pratiquer, répéter: practise
méditer: meditate
m'étirer, s'étirer, étirements: stretch
dormir, me coucher: sleep
me lever: get up
arroser, arrose: water
nourrir, donner à manger au, donner à manger à: feed
sortir le chien, promener le chien, sors le chien, balader le chien: walk the dog
tondre la pelouse, tondre: mow the lawn
jeter, jette: throw away
vider, vide: empty
boire: drink
manger: eat
mettre à jour: update
mettre, mets: put
installer: install
déclarer: declare
m'inscrire à, s'inscrire à, m'inscrire, s'inscrire, inscrire: register
postuler, candidater: apply
planifier, organiser, organise, prévoir, prévois: plan
traduire: translate
corriger, corrige: correct
dessiner: draw
peindre: paint
coder: code
faire ma valise, faire mes valises, faire la valise, faire mon sac, valise: pack
acheter un cadeau: buy a present
trouver: find
choisir: choose
réfléchir à: think about
m'occuper de, m'occuper du, s'occuper de, gérer: deal with
`,
  words: `
le, la, les, l', du, de la, de l', des, un peu de: the
un, une: a
mon, ma, mes: my
notre, nos: our
son, sa, ses, leur, leurs: their
et: and
ou bien, ou: or
mais: but
avec: with
pour: for
de, d': of
à, au, aux, chez: at
à la, à l', chez le, chez la, chez l': at the
en: in
sur: on
par: by
sans: without
après: after
car, parce que, parce qu': because
pas de, pas d', aucun, aucune, plus de, plus d': no
ne, n': -
pas: not
est, c'est: is
sont: are
je, j': i
nous, on: we
j'ai un, j'ai une: have a
j'ai, jai: have
il y a, y a: there is
quand, qd: when
qui: who
moi: me
trop: too
tout: everything
est reporté à, est reportée à, reporté à, reportée à, est décalé à, est décalée à, décalée à, décalé à, déplacé à, déplacée à, est déplacé à, est déplacée à: is moved to
est reporté, est reportée, est décalé, est décalée, est repoussé, est repoussée: has been moved
pas de salle, pas de sport: no gym
je ferai: i will do
laisse tomber, je laisse tomber, oublie: drop
j'ai commencé: i started
j'ai avancé sur: i worked on
j'ai bossé, j'ai travaillé, j'ai révisé: i worked
je suis allé, je suis allée, j'ai été: i went
dure, va durer, va prendre, prend, prendra, compter: takes
ce, cet, cette, ces: this
je suis, chuis, jsuis: i am
je suis libre: i am free
c'est pour quand, c'est quand, c quand, il est à quelle heure, elle est à quelle heure, il est quand, elle est quand, quand a lieu, c'est à quelle heure, à quelle heure est, à quelle heure, quand est-ce que j'ai, j'ai quand: when is
j'ai fini, j'ai terminé, j'ai fait, j'ai rendu, j'ai envoyé, j'ai payé, j'ai appelé, j'ai acheté, j'ai lu, j'ai rangé, j'ai bouclé, j'ai nettoyé, j'ai écrit, jai fini, jai fait, fini de, c'est bon pour, je viens de finir, je viens de terminer: i finished
j'ai pas fini, j'ai pas fait, je n'ai pas fini, je n'ai pas fait, j'ai pas eu le temps de faire, pas fini: i did not finish
est fini, est finie, est terminé, est terminée, est fait, est faite, est rendu, est envoyé, est bouclé, sont faites, sont faits, c'est fait, c fait, fait, faite, fini, finie, terminé, terminée, c bon, c'est bon, payé $, payée, lavé $, envoyé $, envoyée, rangé $, nettoyé $, terminés, terminées: is done
j'ai fait la moitié de, j'ai fait la moitié du, la moitié du, j'ai fait la moitié des, la moitié de, à moitié fini, moitié fait: i am half done with
est annulé, est annulée, est annulés, annulé, annulée, tombe à l'eau, n'a pas lieu, saute: is cancelled
prend plus de temps que prévu, prend plus de temps, prend plus longtemps que prévu, prend plus longtemps, va prendre plus de temps, est plus long que prévu: takes longer
j'ai besoin de {n} h de plus pour, il me faut {n} h de plus pour, encore {n} h pour, il me faut encore {n} h pour: i need {n} more hours for
j'ai besoin de {n}h de plus pour, il me faut {n}h de plus pour, encore {n}h pour, il me faut encore {n}h pour: i need another {n}h for
prend {n}h de plus, va prendre {n}h de plus, prendra {n}h de plus: takes another {n}h
il me faut une heure de plus pour, j'ai besoin d'une heure de plus pour, encore une heure pour: i need one more hour for
je n'irai pas à, je n'irai pas au, j'irai pas au, j'irai pas à, je vais pas au, je vais pas à, je ne vais pas au, je ne vais pas à: i am not going to
j'ai raté, j'ai loupé, j'ai manqué: i missed
je n'ai pas commencé, j'ai pas commencé, je n'ai pas encore commencé, j'ai pas encore commencé: i have not started
pas dispo, je suis pas dispo, je ne suis pas dispo, je suis pas là, je ne suis pas là, pas là, absent, absente, je serai pas là, je serai absent: i am away
pas ajd: not today
pas le temps, j'ai pas le temps, je n'ai pas le temps, pas le temps aujourd'hui: i have no time
la suite, c'est quoi la suite, quelle est la suite, et maintenant, je fais quoi, je fais quoi maintenant, qu'est-ce que je fais, qu'est-ce que je fais maintenant, quoi faire, je dois faire quoi, je commence par quoi, par quoi je commence, par où commencer: what is next
quoi de prévu, qu'est-ce que je dois faire, j'ai quoi à faire, qu'est-ce que j'ai à faire, qu'est-ce que j'ai, j'ai quoi, qu'est-ce qu'il y a, y a quoi, il y a quoi, qu'est-ce qui est prévu, c'est quoi le programme: what do i have
qu'est-ce qui est à rendre, qu'est-ce que je dois rendre, quoi à rendre: what is due
suis-je libre, est-ce que je suis libre: am i free
je suis libre quand, quand je suis libre: when am i free
qu'est-ce qu'il me reste, il me reste quoi, il reste quoi, qu'est-ce qui reste: what is left
combien de temps avant, j'ai combien de temps avant, c'est dans combien de temps: how long until
combien de temps: how long
je suis crevé, je suis crevée, je suis fatigué, je suis fatiguée, je suis épuisé, je suis épuisée, je suis claqué, je suis claquée, je suis à plat, je suis ko, je suis mort de fatigue, j'en peux plus, je n'en peux plus, jsuis crevé, suis crevé, crevé, crevée, j'ai plus d'énergie, je n'ai plus d'énergie, pas d'énergie: i am exhausted
je suis débordé, je suis débordée, je suis dépassé, je suis dépassée, je suis sous l'eau, c'est trop, j'ai trop de choses à faire, j'ai trop de trucs à faire, trop de trucs à faire, trop de choses, trop de trucs, trop de travail, ça fait trop: i am overwhelmed
j'en ai marre, ras le bol, j'ai la flemme, flemme, aucune motivation, pas motivé, pas motivée, j'ai envie de rien faire, j'ai plus envie de rien, je n'ai plus envie de rien, plus envie de rien, envie de rien: i don't want to do anything
journée horrible, journée pourrie, sale journée, mauvaise journée: bad day
j'ai mal dormi, pas dormi, j'ai pas dormi: i slept badly
je suis malade, suis malade, malade: i am sick
je suis stressé, je suis stressée, je stresse, j'angoisse: i am stressed
je suis en retard, chuis en retard, à la bourre, je suis à la bourre: i am late
alléger aujourd'hui, allège aujourd'hui, rends aujourd'hui plus facile, alléger ma journée, allège ma journée, alléger la journée, rendre la journée plus facile: make today easier
alléger demain, allège demain: make tomorrow easier
alléger cette semaine, allège cette semaine, alléger ma semaine, allège ma semaine, alléger la semaine: make this week lighter
planifier les heures qui me restent, planifier les heures qui restent, prévoir les heures qui restent, réorganiser ma journée, refaire mon planning, refais mon planning: plan the hours i have left
planifier ma journée, organise ma journée, organiser ma journée: plan my day
planifier ma semaine, organise ma semaine, organiser ma semaine: plan my week
jour de congé, journée off, en congé, congé, jour off, je travaille pas, je ne travaille pas, je bosse pas: day off
en vacances: on holiday
j'y arrive pas, je n'y arrive pas, j'arrive pas à m'y mettre, je n'arrive pas à m'y mettre, j'arrive à rien, je bloque: i can't get started
peut attendre: can wait until
plutôt: instead
finalement: -
au lieu de: instead of
achetés, achetées, acheté $: is bought
j'ai parlé à: i called
j'ai eu maman: i called mum
plus besoin de, plus besoin d', pas besoin de: i don't need
je la nettoie, je la fais, je le fais: is now
tu peux, peux-tu, est-ce que tu peux, on peut, pouvez-vous, vous pouvez, est-ce qu'on peut: can you
je peux pas, je ne peux pas, j'peux pas, je pourrai pas, je ne pourrai pas: i can't
annule ça, annule le dernier changement, reviens en arrière, retour en arrière, défais ça: undo that
qu'est-ce que j'ai fait, j'ai fait quoi: what did i do
qu'est-ce qu'il y a sur, qu'est-ce que j'ai sur, il y a quoi sur: what is on
merci beaucoup, merci bcp, merci: thanks
salut, bonjour, coucou, bonsoir: hello
à la liste de courses, à la liste des courses, sur la liste de courses, sur la liste des courses, à la liste: to the shopping list
la liste de courses, la liste des courses, liste de courses: the shopping list
dentiste: dentist
médecin, docteur, généraliste, toubib: doctor
kiné*: physio
psy, psychologue, psychiatre: therapist
ophtalmo, opticien: optician
dermato, dermatologue: dermatologist
gynéco, gynécologue: gynecologist
orthodontiste: orthodontist
ostéo, ostéopathe: osteopath
véto, vétérinaire: vet
coiffeur, coiffeuse: hairdresser
rdv, rendez-vous, rv, rencard: appointment
prise de sang: blood test
entretien: interview
réunion*, réu, point: meeting
visio, appel: call
cours: class
td, tp: lab
amphi: lecture
séminaire: seminar
examen*, exam*, partiel*, concours, oral: exam
contrôle, interro, ds, test: test
devoirs, devoir, dm: homework
dissertation*, dissert*: essay
mémoire, thèse: thesis
exposé, présentation*, soutenance: presentation
rapport*, compte-rendu: report
diapos, diapo, slides: slides
dossier*: application
lettre de motivation: cover letter
fiches, fiche: flashcards
révisions, révision: revision
exos, exo, exercices, exercice: exercises
chapitre, chap, chap.: chapter
chapitres: chapters
pages: pages
livre, bouquin: book
livres, bouquins: books
mots: words
maths: maths
projet*: project
facture*: invoice
loyer: rent
impôts, impôt, déclaration d'impôts: taxes
assurance*, mutuelle: insurance
banque: bank
proprio, propriétaire: landlord
plombier: plumber
électricien: electrician
courrier, lettre: letter
colis: parcel
la poste, poste: post office
pharmacie: pharmacy
médicaments, médocs, médicament, cachets: medication
ordonnance: prescription
passeport: passport
carte d'identité, papiers: id card
billets, billet: tickets
lessive, linge, machine: laundry
réveil: alarm
lave-vaisselle: dishwasher
plus tôt: earlier
ménage: cleaning
cuisine: kitchen
salle de bain, salle de bains, sdb: bathroom
chambre: room
frigo: fridge
plantes, fleurs: plants
chien: dog
chat: cat
voiture, caisse: car
garage: garage
vélo: bike
lait: milk
pain: bread
œufs: eggs
fromage: cheese
beurre: butter
fruits: fruit
légumes: vegetables
pâtes: pasta
riz: rice
poulet: chicken
eau: water
pq, papier toilette: toilet paper
petit-déjeuner, petit dej, ptit dej: breakfast
déjeuner, dej: lunch
dîner, souper, resto, restaurant: dinner
apéro, verre: drinks
café: coffee
sport, muscu, entraînement: workout
la salle de sport, la salle: the gym
salle de sport: gym
piscine, natation: swimming
course à pied, footing, jogging: run
marche, balade, promenade: walk
foot: football
escalade: climbing
danse: dance
trajet: travel
travail, boulot, taf: work
bureau: desk
mail, mails, courriel: email
client*: client
école: school
fac, univ, université: uni
crèche: nursery
bibliothèque, bu, biblio: library
anniversaire, anniv: birthday
cadeau*: present
fête, soirée chez: party
mariage: wedding
ciné, cinéma, film: movie
concert: concert
train pour, tgv pour, train vers: train to
train de {n}h, tgv de {n}h: train at {n}
bus de {n}h: bus at {n}
train, tgv: train
vol pour: flight to
avion, vol: flight
vacances: holiday
maman, ma mère: mum
papa, mon père: dad
mamie, grand-mère: grandma
papi, papy, grand-père: grandpa
`,
  say: {
    of: 'sur',
    Waiting: 'Attente',
    'write down the first three steps': 'noter les trois premières étapes',
    Stage: 'Étape',
    'core concepts': 'notions clés',
    'problem sets': 'exercices',
    'past papers and weak spots': 'annales et points faibles',
    'review and recall': 'révision et rappel',
    'Kept free': 'Temps libre',
    Shift: 'Service',
    Shopping: 'Courses',
    'Day off': 'Jour de repos',
    Day: 'Journée',
  },
};
