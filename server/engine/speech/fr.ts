// French as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';
import { lines, verbs } from './table.ts';

/**
 * Each group between bars holds the French day, its English name and its short form, in that order
 * and with one space between them. Two readers depend on it: the template of days takes the three
 * by position, and short cuts off the first and turns the other two round. The groups run from
 * Monday to Sunday, and several builds its combinations only forwards through them, so "lun et
 * sam" is made and "sam et lun" is not. Starting the week on another day would change which pairs
 * are known.
 */
const week =
  'lundi monday lun|mardi tuesday mar|mercredi wednesday mer|jeudi thursday jeu|vendredi friday ven|samedi saturday sam|dimanche sunday dim';
/**
 * The template is written out once for each day: left of the colon what is typed, right of it the
 * English. Brackets hold choices, and an empty choice makes a word optional, so for mardi "[|le
 * ]mar {n}" covers "mar 12" and "le mar 12", both "tuesday the 12th". The short form without its
 * dot is entered here only beside something else; alone, just "lun" and "ven" are, near the end of
 * FR.when. Reword the English with care: patterns in index.ts look for it, such as three letters
 * followed by "day".
 */
const days = lines(
  week,
  ([day, en, short]) => `${day}, ${short}.: ${en}
${short} [matin|matinée]: ${en} morning
${short} [soir|soirée]: ${en} evening
${short} [am|après-midi]: ${en} afternoon
[|le ]${short} {n}: ${en} the {n}th
${short} {n}h: ${en} at {n}
${short} {n}h - {n}h: ${en} from {n} to {n}
${day} [prochain|pro|qui vient], [|le ]prochain ${day}: next ${en}
${day} [en huit|d'après], [dans|d'] une semaine ${day}: ${en} week
${day} dernier: last ${en}
${day} dernier délai: by ${en}
[|tous les |chaque |les |le ]premier[|s] ${day}[|s] [du|de chaque] mois: every first ${en} of the month
[|tous les |chaque |le ]dernier[|s] ${day}[|s] [du|de chaque] mois: every last ${en} of the month
de ${day}: on ${en}
à ${day}: to ${en}
de ${day} à: from ${en} to
un ${day} sur 2: every other ${en}
${day}s, [le|les|chaque|tous les|ts les] ${day}[|s]: every ${en}
[|le ]${day} {n}: ${en} the {n}th
${day} {n} min: ${en} for {n} minutes
[|le ]${day} 1er: ${en} the 1st
[|c'est |c ]pour ${day}: by ${en}
,[retour|je reviens|on revient|je rentre] ${day} [|soir|matin|midi]: until ${en}
${day} midi: ${en} at 12:00
du ${day} au: every ${en} to`,
);
/**
 * Turns each group into a pair with the short form first and the English second: "mardi tuesday
 * mar" loses its first word, leaves "tuesday mar" and is reversed to "mar", "tuesday". Below,
 * one[0] and two[0] are therefore what is typed, and one[1] and two[1] what it means. Reversing in
 * place does no harm, because slice has already made a new array. The order of the week is kept,
 * and the index arithmetic in several relies on that.
 */
const short = week.split('|').map((one) => one.split(' ').slice(1).reverse());
/** "Mer et ven", "mar jeu sam": only beside each other are these days, for "mer" and "sam" mean something else as well. */
const several = short
  .flatMap((one, i) =>
    short.slice(i + 1).flatMap((two, k) => {
      // Here k counts from the day after one, so two stands at i + 1 + k in short, and the days
      // behind it begin at i + k + 2. For "mar" i is 1; "jeu" is then at k = 1, and more starts at
      // 4 with "ven", "sam" and "dim". That gives "mar jeu sam" as "every tuesday, thursday and
      // saturday", next to the pair "tuesday and thursday", which has no "every". With "dim" as
      // the second day more is empty and only the pair is made. Starting one lower would put the
      // second day in twice.
      const more = short.slice(i + k + 2);
      return [
        `${one[0]} [|et |/ |+ ]${two[0]}: ${one[1]} and ${two[1]}`,
        ...more.map(([c, day]) => `${one[0]} ${two[0]} [|et ]${c}: every ${one[1]}, ${two[1]} and ${day}`),
      ];
    }),
  )
  .join('\n');
/**
 * As with the days, the template is written out for each group, here with month, English and short
 * form. The short form keeps its dot when it stands alone, but loses it beside a number: "12 janv"
 * becomes "12 january". Where a month has no shorter form, as "mai" or "juin", the full name is
 * given again, and the empty default only keeps replace from failing if a group had just two
 * words. French says the month once in "du 3 au 8 mars", while the English repeats it: "from 3
 * march to 8 march".
 */
const months = lines(
  'janvier january janv.|février february févr.|mars march mars|avril april avr.|mai may mai|juin june juin|juillet july juil.|août august août|septembre september sept.|octobre october oct.|novembre november nov.|décembre december déc.',
  ([month, en, short = '']) => `${month}, ${short}: ${en}
[|le |du |de ]{n} [${month}|${short.replace('.', '')}]: {n} ${en}
[|le ]1er ${month}: 1 ${en}
du {n} au {n} ${month}: from {n} ${en} to {n} ${en}
du {n} ${month} au: from {n} ${en} to
[en|courant] ${month}: in ${en}
[de|d'] ${month}: of ${en}
mi-${month}: mid ${en}`,
);
/** "lire=lu" knows "lis", "le lire" and "j'ai lu". A star: the short forms are other words. */
const forms = (verb: string, done?: string) => {
  // The star is a mark for this function and no part of the verb, so it has to go before anything
  // is cut or joined; left in, "venir*" would end in "r*" and be taken for neither -er nor -ir. It
  // may also stand behind a second word, as in "regarder si*". Whether there was one is asked
  // again further down, of verb and not of whole, because whole no longer shows it. Only the first
  // star is removed, so a verb may carry no more than one.
  const whole = verb.replace('*', '');
  // Only the first word is bent; what follows is carried along unchanged, so "téléphoner à" gives
  // "téléphoner" and one further word, "à". An entry must therefore begin with the infinitive:
  // with a pronoun or an article in front, the ending would be cut from the wrong word. The cast
  // tells the compiler what split guarantees anyway, that there is at least one element, even for
  // an empty string.
  const [first, ...rest] = whole.split(' ') as [string, ...string[]];
  // The space in front belongs to it, so that it can be put straight behind any form: "parle" and
  // " à" make "parle à". For a verb that stands alone it is the empty string, which changes
  // nothing when added and also counts as false below. That second use matters: the forms with a
  // pronoun in front are made only for verbs without a further word, so "le lire" is known but no
  // "le parler à".
  const more = rest.length ? ` ${rest.join(' ')}` : '';
  // Two letters come off whatever the verb is, which suits -er, -ir and -re alike: "acheter"
  // leaves "achet", "finir" leaves "fin" and "lire" leaves "li". The endings below are chosen to
  // fit behind exactly this stem, so cutting more or less here would break the present and the
  // past forms together.
  const root = first.slice(0, -2);
  // These two letters pick the group, both for the short forms and for the past. There is no check
  // that they are a known ending: whatever is neither "er" nor "ir" is treated as an -re verb.
  // Verbs in -oir count as -ir, so "revoir" gives "revois"; its past does not follow the rule and
  // is written in the entry, as "revoir=revu".
  const end = first.slice(-2);
  // What is typed instead of the infinitive, "je lis" or "il faut que je finisse". An -er verb
  // gets its stem with "e", once as it is and once with a final y turned to i: "payer" gives
  // "paye" and "paie". Without a y both are the same, as "lave" and "lave". An -ir verb gets
  // "finis" and "finisse", an -re verb only the "s", as in "rends". The forms are worked out for
  // starred verbs too, but left out of does: "poste" from "poster" is the post office in FR.words,
  // and "marche" from "marcher" also says that something works.
  const short =
    end === 'er'
      ? [`${root}e`, `${root.replace(/y$/, 'i')}e`]
      : end === 'ir'
        ? [`${root}is`, `${root}isse`]
        : [`${root}s`];
  // The past is built by rule unless the entry brings its own: "payer" gives "payé", "finir" gives
  // "fini" and "rendre" gives "rendu". An irregular verb has to name it behind the equals sign,
  // for the rule would make "liu" of "lire" and "prendu" of "prendre". Only a missing past falls
  // back to the rule. The "-" of "dire*=-" comes through as it stands, and did then drops the past
  // altogether, so a new use of this value must look out for it.
  const past = done ?? root + (end === 'er' ? 'é' : end === 'ir' ? 'i' : 'u');
  // The forms are handed over in three lists, because they don't mean the same: does is still to
  // be done, its has the object as a pronoun in front, and did is over. "lire=lu" gives "lire",
  // "me lire" and the like and "lis" in does, "le lire" and "les lire" in its, and "j'ai lu" and
  // "on a lu" in did. "regarder si*=-" fills only does, with "regarder si" alone and behind a
  // pronoun. An empty list is the way to say that there is no such form.
  return {
    does: [
      whole,
      `[me|m'|se|s'|nous] ${whole}`,
      ...(verb.includes('*') ? [] : short.map((one) => one + more)),
    ],
    its: more ? [] : [`[le|la|les|l'|lui|leur|en|y] ${whole}`],
    did: done === '-' ? [] : [`[j'ai|jai|on a] ${past}${more}`],
  };
};

/**
 * The fields from when to food bring French into English; say goes the other way, and its keys
 * must match the engine's English to the letter, since ownWords gives back the English where no
 * key fits. In numbers the place is the value: "deux" stands at 2, "vingt" at 20, and a dash keeps
 * a place empty. elided wants a vowel or h and two more letters, so it finds "jaime" but not
 * "jai", which needs its own entries. verb is tested with a space before the word, so "appel"
 * passes and "rappel" does not.
 */
export const FR: Speech = {
  apart: true,
  runsOn: true,
  over: /(?<!caf|th|pur|béb)ée?s?(?!\p{L})|\b(?:pris|fait|ok|bon|plus|deja|achetes?)\b/iu,
  elided: /^(?:qu|[jldmn])(?=[aeiouyh]\p{L}{2})/u,
  numbers:
    '- - deux trois quatre cinq six sept huit neuf dix onze douze treize quatorze quinze seize - - - vingt',
  alike:
    "pis et|avan avant|jusquau jusque|jusqua jusque|tt tous|ttes toutes|ts tous|dmn demain|vendr vendredi|trente 30|quarante 40|cinquante 50|heures h|heure h|hrs h|minutes min|minute min|mn min|mins min|boulot travail|taf travail|weekend we|wk we|sem semaine|chuis suis|demian demain|dmain demain|dem demain|aujourdhui auj|ajd auj|jsuis suis|aprem am|d' de|qu' que|j' je|n' ne",
  verb: /(?:[^i]|[fp]i|pli)er$|[rtnhl]ir$|(?:[eio]nd|oud|erd|[^l]ett|uiv)re$| appel$/i,
  when: `${days}
${several}
${months}
aujourd'hui, auj, dans la journée: today
dans la journée de demain: tomorrow
[|de ][demain|2main|dem 1|2m 1|dm 1|le lendemain]: tomorrow
après-demain: the day after tomorrow
à demain: to tomorrow
ce midi: today at noon
midi et quart: at 12:15
[ce|cet] [am|après-midi]: this afternoon
ce matin: this morning
[|de |d']ce soir, cette nuit: tonight
[en |]fin de journée, [le|en|dans la] [soir|soirée]: in the evening
soir, soirée: evening
matin, matinée: morning
am, après-midi: afternoon
[dans la|en|en fin de|en début de] matinée, le matin, au [matin|réveil|lever]: in the morning
[dans |en début d'|en fin d'|]l'[après-midi|am], [en début|en fin] d'[après-midi|am]: in the afternoon
la nuit: at night
avant [de dormir|de me coucher|le coucher|d'aller au lit]: before bed
avant [d'aller au |de partir au |le ]travail: before work
après [le |][travail|bureau]: after work
après l'école: after school
après [manger|le repas|le déjeuner|le dej]: after lunch
après [le dîner|le repas du soir]: after dinner
après le petit [déjeuner|dej]: after breakfast
[à|pendant] la pause [de midi|déjeuner|déj|]: in my lunch break
entre midi et deux: from 12:00 to 14:00
[tous les |chaque |le |]matin et [le |]soir: every morning and evening
[tous les |chaque ]matin[|s]: every morning
[tous les |chaque |par ]soir[|s]: every evening
[tous les après-midi|tous les après-midis|chaque après-midi]: every afternoon
[tous les|ts les|chaque] jour[|s], tlj: every day
en semaine, [|tous ]les jours de semaine, du lundi au vendredi, lun [-|au] ven: on weekdays
[toutes les|ttes les|chaque] semaine[|s]: every week
[tous les|chaque] mois: every month
[à |][chaque|toutes les] fin[|s] [de|du] mois: at the end of every month
,j'ai {n} [jours|semaines] pour [le|la|les] faire: within {n} days
,j'ai un mois pour [le|la|les] faire: within a month
[tous les ans|chaque année]: every year
un [soir|matin] sur 2, [un|1] jour sur 2, tous les 2 jours: every other day
[une|1] semaine sur 2, toutes les 2 semaines, tous les 15 jours: every two weeks
[un|1] [week-end|we] sur 2: every other weekend
tous les {n} mois: every {n} months
[une fois par|tous les|chaque] trimestre[|s]: every 3 months
tous les [|1er ]{n} du mois, le {n} de chaque mois, chaque {n} du mois: on the {n}th of every month
[tous les|chaque|le] 1er [du|de chaque] mois: on the 1st of every month
[par|tous les|chaque] [week-end|week-ends|we]: every weekend
[par|/] jour sauf [le |]: every day except
[en |dans l'|en fin d'|l']avant-midi: in the morning
toute la semaine prochaine: every day next week
toute la semaine: every day this week
[le|du] we du {n}: on the {n}th
tous les, toutes les, chaque: every
tout [sauf|à part]: move everything except
[vire|enlève|annule] tout [sauf|à part]: skip everything except
[sauf|à part] [|le ]: except
le {n}: on the {n}th
[remis|décalé|reporté|repoussé|repousse|décale|mets|déplacé|avancé|mis|passe|passé][|e] au {n}: moved to the {n}th
au {n} à {n}h: to the {n}th at {n}
le {n} sept: on the {n}th september
{n} sept: {n} september
[|le ]1er: on the 1st
avant le 1er: before the 1st
[d'ici|pour|d'ici au] le {n}, jusqu'au {n} inclus: by the {n}th
[d'ici|pour] le 1er: by the 1st
[jusqu'au|jusque] {n}: until the {n}th
[jusqu'au|jusque] 1er: until the 1st
du {n} au {n}: from the {n}th to the {n}th
à partir du {n}: from the {n}th
à la semaine prochaine: to next week
[de |][la |]semaine [prochaine|pro|qui vient|d'après]: next week
[cette|dans la] semaine: this week
[en |]début de semaine [prochaine|pro]: early next week
[le |]mois prochain: next month
ce mois[|-ci]: this month
l'année prochaine: next year
cette année: this year
la veille, le jour d'avant: the day before
peut-être: maybe
ce [we|week-end]: this weekend
[le |][week-end|we] prochain: next weekend
[le|] [week-end|we]: weekend
[avant|d'ici] [la |]fin de [la |]semaine: by the end of the week
[en |à la |]fin de [la |]semaine: end of the week
[avant|d'ici|pour] [la |]fin [du|de] mois: by the end of the month
[à la |en |]fin [du|de] mois: end of the month
[avant|d'ici|pour] [la |]fin: by the end of
[en |]fin: end of
début: beginning of
[avant|pour] demain, demain [au plus tard|dernier délai|max]: by tomorrow
d'ici là: by then
d'ici [à |], au plus tard, dernier délai: by
avant [que |]: before
d'ici une semaine, sous huitaine: within a week
d'ici 15 jours: within 2 weeks
à partir [de|du]: from
[jusqu'à|jusqu'au|jusque]: until
{n} min [de trajet|de route]: leave {n} minutes to get there
[prévoir|compter|ça prend|ça dure|ça va prendre] {n} min: takes {n} minutes
[prévoir|compter|ça prend|ça dure|ça va prendre|il reste|il me reste] {n}h[| de travail]: takes {n}h
dans: in
[dans|d'ici] une [|petite ]heure: in an hour
dans une demi-heure: in half an hour
dans [une semaine|8 jours]: in a week
une semaine: a week
un mois: a month
dans 15 jours: in 2 weeks
[dans|d'ici] {n} semaines: in {n} weeks
dans {n} mois: in {n} months
dans {n}h: in {q} hours
toutes les {n}h: every {q} hours
[à|vers|pour|sur les] {n}h, {h}h, [|à ]{n}h pile: at {n}
[environ|pendant|genre] {n}h, {n}h [environ|à peu près|max|maxi]: about {n}h
{n}h[ de travail|]: {n}h
{n}h de: {n}h of
[{n}h de plus|encore {n}h]: another {n}h
[j'en ai|j'ai|il m'en reste] [encore |]pour {n}h: takes {n}h
[j'en ai|il m'en reste] [encore |]pour {n} min: takes {n} minutes
une heure de plus: another hour
[que|seulement] [à partir de|après|dès|à] {n}h: not before {n}
que jusqu'à {n}h, partir à {n}h: leave at {n}
que [le matin|la matinée]: leave at 12:00
[je |][rentre|reprends|reviens|serai là|m'y remets|m'y mets] [à|vers] {n}h, ^reprise à {n}h: i'm back at {n}
faire {n} min [de|d']: do {n} minutes of
[de |][{n}h|{n}] [à|-] {n}h: from {n} to {n}
entre [{n}h|{n}] et {n}h: from {n} to {n}
entre le {n} et le {n}: from the {n}th to the {n}th
[de |entre |]{n}h [à|et] midi: from {n} to 12:00
[de |entre |]midi [à|et] {n}h: from 12:00 to {n}
[de |]{n}h [à |]minuit: from {n} to 24:00
{h}h {h}h: from {n} to {n}
de {h}h à {n} $: from {n} to {n}:00
[de {h} à|entre {n} et] {n}: from {n}:00 to {n}:00
puis [de |]{n}h [à|-] {n}h: and from {n} to {n}
[à partir de|dès] {n}h: from {n}
[jusqu'à|jusque] {n}h: until {n}
[de|du] {h}h: at {h}
avant {n}h, [d'ici|pour] {n}h [max|au plus tard|dernier délai]: before {n}
après {n}h: after {n}
[|à ]{n}h [du|de l'] [soir|après-midi]: at {n} pm
[|à ]{n}h du [mat|matin]: at {n} am
[à|vers] {n}h et demi[|e], {h}h et demi[|e]: at {q}:30
[à|vers] {n}h et quart, {h}h et quart: at {q}:15
[|à |vers ]{n}h moins [le |un |]quart: at quarter to {q}
[à |]{n}h moins 5: at five to {q}
[à |]{n}h moins 10: at ten to {q}
[à |]{n}h moins 20: at twenty to {q}
[|à ]midi [et demi|et demie|30]: at 12:30
[vers midi|le midi|à midi]: at noon
midi: noon
[à |]minuit: midnight
vers: around
[une |1 |une petite |]demi-heure, 1/2 h, 1/2h: 30 minutes
[un |petit |]quart d'heure, 1/4 d'heure: 15 minutes
une [bonne |]demi-journée: 4 hours
3 quarts d'heure, 3/4 d'heure: 45 minutes
une heure [et demie|30]: 90 minutes
{n}h et demie: {q} and a half hours
une [petite |bonne |grosse |]heure: 1 hour
{n} [petites|bonnes] heures: {n} hours
{n} jours: {n} days
{n} semaines: {n} weeks
pendant, durant: for
[environ|à peu près|autour de|genre]: about
matin[|,] midi et soir, à chaque repas: 3 times a day
une fois par jour: once a day
une fois [par |]semaine: once a week
une fois: once
{n} [fois|x]: {n} times
[par |/ ]jour, / j: a day
[par |/ ][semaine|sem]: a week
[par |/ ]mois: a month
au moins, minimum: -
au max[|imum], pas plus de: at most
à [rendre|remettre] [pour |avant |d'ici |au plus tard |], échéance, date limite, deadline: due
[ça |ils |elle |il |]ferme[|nt]: closes
si possible: -
un jour[| ou l'autre], à l'occasion, quand [j'aurai|j'ai] le temps: someday
toute la [journée|soirée]: -
toute la matinée: in the morning
tout l'[après-midi|am]: in the afternoon
lun: monday
ven: friday
ensuite, [et |]puis [|après ], et après, après ça: then
[là |]maintenant, tout de suite: now
plus tard, [tout|tous] à l'heure: later
[sous|d'ici] {n} jours: within {n} days
[rien de|pas] plus: at most
[|à ]noël: christmas
[le |]soir de noël: on christmas eve
de noël: of christmas
[le |]réveillon: christmas eve
[la |]toussaint: 1 november
[le |]nouvel an, [le |]jour de l'an: new year's day
pâques: easter
[la |]saint-valentin: valentine's day
`,
  lead: `
[il |]faut que je sois [là|présent|présente]: -
[il |][faut|faudrait] [que je|que j'|que|qu'on|que nous|], jdois, [j'|je |]dois, on doit, j'ai à, [il |][me |]reste [|juste ]à, ^[il |][me |]reste, je suis censé[|e]: i have to
[je |j]veux, [je |j]voudrais, j'aimerais [bien |], j'ai [envie|prévu] de, je [souhaite|compte|pense]: i want to
[je |j]vais, on va: i will
je devrais: i should
[il me|il nous|me|il] faut, j'ai besoin de, il manque, ^manque [|juste |plus que |que ]: i need
[il n'y a |il y a |y a |on a |on n'a |j'ai |]plus de: we're out of
[rappelle-moi|me rappeler|fais-moi penser] [de|à|que|], rappel: remind me to
[j'ai |jai |][oublié|zappé] [de|d']: i forgot to
[penser|pense|pensez|repenser] à, [ne |]pas oublier [de |], [faut |]pas que j'oublie, [n'|]oublie pas [de |]: don't forget to
s'il te plaît, s'il vous plaît, stp, svp: please
[noter|note] [que|de], [mets|bloque]-moi: -
on m'a [rajouté|mis|donné], ,[je |][le|la|les] fais, ,à faire, ^je, ^j', [^|et ]moi, ^ben, ^au fait, ^d'ailleurs, bon, bah, alors, du coup, donc, euh, bref, sinon, absolument, vite fait, quand même, aussi, enfin, encore, déjà, surtout, pfff*, putain, merde, ah, vraiment, ne: -
`,
  verbs: `
[faire|fais] [les|des] courses, courses: grocery shopping
faire, fais, fasse: do
aller, [que |]j'aille, jaille: go
appel: call
[appelle|rappelle|tel|coup de fil à|coup de fil avec|passer un coup de fil à]: call
[écrire|envoyer] un [mail|message|sms|texto] à, mail à: write to
virer, faire [un |le ]virement: pay
[passer |passe |]l'aspirateur, aspirateur, aspi: vacuum
[faire |fais |]la vaisselle, vaisselle: do the dishes
[sortir|sors|descendre|descends] [les poubelles|la poubelle|le recyclage], [les |]poubelles: take out the bins
[faire|lancer|mettre] [une|la] [lessive|machine], lancer une machine: do the laundry
[préparer |faire ]à manger: cook
[passer voir|aller voir|rendre visite à]: visit
[vais |je vais |]chercher, passer [prendre|chercher], aller [chercher|récupérer]: pick up
chercher, cherche: look for
[faire le|aller au] marché: go to the market
[prendre|prends|caler|fixer] [un |][rdv|rendez-vous]: book an appointment
[virer|retirer|enlever] de la liste: delete
[aller |passer |passe |vais |je passe |je vais ][à la|au|à l'|aux|à|chez|chez le]: go to the
[sortir|promener|balader|sors|promène] le chien: walk the dog
tondre [la pelouse|]: mow the lawn
mettre à jour: update
faire [ma valise|mes valises|la valise|les valises|mon sac|les sacs], valise: pack
courir, cours un: run
dormir, [me |]coucher: sleep
me lever, me lève, me réveille: get up
prendre [mes |mon |les |][médocs|médicaments|traitement]: take the medication
prendre une douche, me doucher, douche: shower
[remettre|remets|mets]: put
${verbs(
  `acheter, racheter: buy=bought
appeler*, rappeler*, téléphoner à, téléphoner au, contacter, joindre*=joint, recontacter, relancer: call
écrire=écrit, rédiger: write=wrote
envoyer, renvoyer, expédier, transmettre*=transmis, poster*: send=sent
payer, régler: pay=paid
finir, terminer, boucler, finaliser: finish
commencer, démarrer, entamer, attaquer, lancer: start
nettoyer, laver, récurer: clean
ranger, trier, débarrasser: tidy
repasser*: iron
réviser, étudier, potasser, revoir=revu: study=studied
apprendre=appris: learn
lire=lu, relire=relu: read=read
rendre, remettre*=remis, déposer: submit
rapporter, retourner: return
récupérer, retirer: pick up
arrêter de, arrêter: stop
travailler, bosser: work
plier: fold
étendre: hang=hung
bosser sur, avancer sur, avancer: work on
emmener, amener, prendre=pris, porter*, accompagner, conduire=conduit: take=took
apporter, ramener, venir*=venu: bring=brought
réserver, booker: book
commander: order
répondre à, répondre au, répondre aux, répondre: reply to=replied to
annuler, résilier: cancel
déplacer, bouger: move
inverser: swap
décaler, reporter, repousser: postpone
sauter, zapper: skip
supprimer, enlever: delete
ajouter, rajouter: add
préparer, prévoir*: prepare
arroser: water
trouver: find=found
changer, remplacer: change
vérifier, checker, contrôler*, regarder si*=-: check
regarder, mater: watch
demander, redemander: ask
parler à, parler avec, discuter avec: talk to
dire à*=dit à, dire*=-, prévenir*=prévenu, avertir, informer: tell
voir*=vu, retrouver, rencontrer: meet=met
marcher*: walk
jouer du, jouer de la, jouer de, jouer*: play
mettre*=mis: put
inscrire à*=inscrit à, inscrire*=inscrit: register
planifier, organiser: plan
occuper de*, occuper du*, gérer: deal with`,
  forms,
)}
`,
  words: `
le, la, les, l': the
du, de la, de l', des: for the
un, une: a
[mon|ma|mes]: my
[notre|nos|votre|vos]: our
[son|sa|ses|leur|leurs]: their
et [|je|j']: and
tôt: early
four: oven
nettoyage: cleaning
repassage: ironing
[ou bien|ou]: or
mais: but
avec [|mon|ma|mes|notre]: with
pour, pr: for
de: for
à, au, aux, chez: at
en: in
sur: on
par: by
sans: without
après: after
car, parce que, vu que: because
si: if
[pas|plus] de, aucun[|e]: no
pas: not
est, c'est, cest: is
sont: are
je: i
nous, on: we
j'ai un[|e]: have a
j'ai, jai: have
[il |]y a, y'a: there is
quand, qd: when
qui: who
moi: me
vais: get
dîne: have
je dîne: have dinner
passe: with me
part: out
entre: with
trop: too
presque, bientôt: almost
rien: nothing
tout: everything
prochain[|e|s|es]: next
[est |][reporté|décalé|déplacé|avancé][|e] [à|au]: is moved to
[je |]laisse tomber: drop
[va |]dure[|r], [va |]prend[|re|ra], compter: takes
[ce|cet|cette|ces]: this
[je |]suis: i am
est-ce que, je suis libre, j'ai [du temps|le temps|un trou|un créneau]: am i free
[c'est|c|il est|elle est|] [pour quand|quand|à quelle heure], quand [a lieu|est], j'ai quand: when is
j'ai [fini|terminé|fait|rendu|bouclé] [de |], fini de, c'est bon pour, je viens de [finir|terminer]: i finished
[j'ai |]pas [fini|fait], j'ai pas eu le temps de faire: i did not finish
[est |sont |c'est |c |][fini|terminé|fait][|e|s|es], [c'est|c] bon, [est |][rendu|envoyé|bouclé|payé|lavé|rangé|nettoyé|pris|plié|réparé][|e|s|es] $: is done
[j'ai fait |][la moitié|à moitié] [de|du|des|fait|fini]: i am half done with
[est |sont |][annulé|supprimé][|e|s|es], tombe à l'eau, n'a pas lieu, saute: is cancelled
finit: ends
d'abord: first
plus [de temps|longtemps|long|longue|longs], sous-estimé: longer
[tout |]le reste: the rest
[peut|peuvent] attendre, attendra, attendront: move to
[je |][n'|][irai|vais|ne vais] pas [à|au]: i am not going to
j'ai [raté|loupé|manqué]: i missed
[j'ai|je n'ai] pas [encore |]commencé: i have not started
[je suis |je serai |je ne suis |][pas dispo|pas là|absent][|e]: i am away
[j'ai |je n'ai |]pas le temps [aujourd'hui|]: i have no time
[c'est quoi |]la suite, et maintenant, [je |][fais|dois faire] quoi [maintenant|], qu'est-ce que je fais [maintenant|], quoi faire, [je commence |]par [quoi|où] [je commence|commencer|]: what is next
[c'est quoi|c quoi|quel est|montre-moi|dis-moi] [le programme|mon programme|le planning|mon planning|], quoi de prévu, qu'est-ce que [je dois faire|j'ai|il me reste à faire] [à faire|de prévu|], j'ai quoi [à faire|de prévu|], qu'est-ce [qu'il y a|qui est] [de |]prévu, [il |]y a quoi [de prévu|à faire|], j'ai [des trucs|quelque chose|un truc|des rdv] [de prévu|prévus|]: what do i have
qu'est-ce qu'il [me |]reste, [il |][me |]reste quoi, [que |][me |]reste-t-il, qu'est-ce qui [me |]reste [à faire|]: what is left
qu'est-ce [que|qui], quoi: what
combien de: how many
quand est-ce que: when do i
je peux: can i
je peux [caser|faire]: can i fit in
hier [|soir|matin]: yesterday
[a été|était]: was
c'était: it was
j'arrive pas à: i can't
combien de temps: how long
[ne |][marche|fonctionne] [plus|pas], fuit, est [cassé|en panne]: is broken
[un |][jour de |en |]congé, [journée|jour] off, je [ne |][travaille|bosse] pas: day off
en vacances: on holiday
[dispo|disponible]: free
plutôt: instead
finalement: -
à [2|3]: together
au lieu [de|du|d'], à la place [de|du|d']: instead of
tue: kills
[d'habitude|normalement|en général]: usually
[acheté|achetés|achetées] $: is bought
[plus|pas] besoin de: i don't need
[tu peux|peux-tu|on peut]: can you
je [ne |][peux|pourrai] [pas|plus], j'peux pas: i can't
merci [beaucoup|bcp|]: thanks
salut, bonjour, coucou: hello
[à|sur] [la |]liste [de courses|des courses|], aux courses $: to the shopping list
[la |]liste [de|des] courses $: shopping:
[la |]liste [de|des] courses: the shopping list
service [au|à la|à l'|chez]: shift at
^service $: shift
dentiste: dentist
médecin, docteur, généraliste, doc, dermato*, gynéco*, cardiologue, cardio, ostéo*, orthodontiste, pédiatre: doctor
kiné*: physio
psy, psychologue, psychiatre: therapist
ophtalmo, opticien: optician
véto, vétérinaire: vet
coiffeu*: hairdresser
rdv, rendez-vous, rv: appointment
prise de sang, vaccin*: blood test
entretien: interview
réunion*, réu, point avec: meeting
visio: call
cours: class
examen*, exam*, partiel*, concours, oral: exam
[contrôle|interro]: quiz
devoirs, devoir, dm: homework
dissert*: essay
mémoire, thèse: thesis
exposé, présentation*, soutenance: presentation
rapport*, compte-rendu: report
dossier*: application
fiches, fiche: flashcards
révision*: revision
chèque*: bill
loyer: rent
impôts, impôt, déclaration d'impôts: taxes
assurance*, mutuelle: insurance
proprio, propriétaire: landlord
[la |]poste $: post office
pharmacie: pharmacy
médicament*, médocs, comprimés: medication
passeport: passport
lessive: washing
linge: laundry
rentre, rentrer, rentrant: home
plus tôt: earlier
ménage: cleaning
cuisine: kitchen
[salle de bain|salle de bains|sdb]: bathroom
plantes, fleurs: plants
réveil: alarm
voiture, caisse: car
contrôle technique: garage
[petit |ptit ][déjeuner|dej]: breakfast
déjeuner, dej: lunch
[dîner|souper|resto|restaurant]: dinner
apéro, verre: drinks
café: coffee
[sport|muscu|entraînement]: workout
[la salle $|salle de sport]: gym
piscine, natation: swimming
course à pied, footing, jogging: run
foot: football
travail: work
mail[|s], courriel: email
[fac|univ|université]: uni
bibliothèque: library
anniversaire, anniv: birthday
cadeau*: present
fête, soirée [chez|jeux]: party
[test|examen] [médical|de la vue|covid|pcr], visite de contrôle: checkup
fête [ses|mes] {n} ans: birthday
[les|ses|mes] {n} ans, les {n} ans [de|d']: birthday of
mariage: wedding
[ciné|cinéma|film]: movie
[train|tgv] [pour|vers]: train to
[train|tgv] de {n}h: train at {n}
train, tgv: train
avion, vol: flight
vacances: holiday
maman, ma mère: mum
papa, mon père: dad
mamie, grand-mère: grandma
[papi|papy|grand-père]: grandpa
`,
  food: `lait, pain, baguette*, œufs, fromage, beurre, [fruits|pommes], [légumes|carottes], pâtes, riz, poulet, eau, yaourt*, couches, compotes, jambon, farine, sucre, huile, tomates, [patates|pommes de terre], oignons, bananes, chocolat, bière[|s], vin, chips, savon, shampo*, dentifrice, éponge*, piles, ampoule*, croquettes, litière, [pq|papier toilette|sopalin|mouchoirs], thé, viande*, steak*, poisson, crème*, biscuits, salade, citron*, champignon*, glace*, lentilles, sel, rasoirs, tampons, liquide vaisselle, bougies, timbres`,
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
