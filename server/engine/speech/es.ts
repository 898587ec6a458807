// Spanish as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';
import { verbs } from './table.ts';

/** What is said of every day of the week alike. */
const days = Object.entries({
  'lunes, lun': 'monday',
  martes: 'tuesday',
  'miércoles, mie, mier': 'wednesday',
  'jueves, jue': 'thursday',
  'viernes, vie, vier': 'friday',
  'sábado, sab': 'saturday',
  'domingo, dom': 'sunday',
})
  .map(([ways, english]) => {
    // The keys list the ways to write a day, the full name first, and that order matters:
    // "miércoles, mie, mier" gives "miércoles" here, and this is what goes into the longer phrases
    // below. The short ways stand in the first row alone, so "mie" by itself is "wednesday", but
    // "el próximo mie" has no row. A key without a comma, such as "martes", comes back whole. As
    // split gives at least one piece, the cast to string holds for whatever key is added.
    const day = ways.split(',')[0] as string;
    const all = day.endsWith('s') ? day : `${day}s`;
    // A row is a list of phrases with commas between them, then a colon and the English. Brackets
    // hold a choice, and an empty choice makes the word optional. Phrases are spelled out whole
    // because entryAt prefers the entry with more words: "viernes mañana" is "friday morning",
    // though "mañana" by itself is "tomorrow". A bare "viernes 18" stays "friday 18", and the
    // words behind the number settle what it is: "viernes 30 min" is "friday for 30 minutes",
    // "viernes 6 tarde" is "friday at 6 pm", "viernes 9 menos cuarto" is "friday at 8:45".
    return `
${ways}: ${english}
[el |este |que es el |]${day}: on ${english}
el próximo ${day}, [el |]${day} próximo, [el |este |]${day} que viene: coming ${english}
para [el |este |]${day} que viene: by coming ${english}
[el |]${day} de la semana que viene, el ${day} de la próxima semana: ${english} next week
el ${day} pasado: last ${english}
el primer ${day} [de cada|del|de] mes: the first ${english} of every month
el último ${day} [de cada|del|de] mes: the last ${english} of every month
de ${day} a: from ${english} to
${day} tarde: ${english} afternoon
${day} mañana: ${english} morning
los ${all}, cada ${day}, todos los ${all}: every ${english}
cada 2 ${all}, un ${day} sí y otro no, un ${day} sí otro no: every other ${english}
que [el |]${day}: because on ${english}
para [el |este |]${day}, pal ${day}, de aquí al ${day}, el ${day} como [tarde|muy tarde|mucho]: by ${english}
[es|son|va] para el ${day}: is due on ${english}
[para el|para|pal] ${day} {n}: by ${english} {n}
antes [del|de] [el |]${day}: before ${english}
hasta el ${day}: until ${english}
del ${day}: for ${english}
al ${day}: to ${english}
a partir del ${day}, desde el ${day}: from ${english}
[el |]${day} [día |]{n}: ${english} {n}
[el |]${day} {n} y media: ${english} at {n}:30
[el |]${day} {n} y cuarto: ${english} at {n}:15
[el |]${day} {n} menos cuarto: ${english} at {n-1}:45
[el |]${day} {h} [h|hs|horas]: ${english} at {h}:00
[el |]${day} {n} [minutos|min]: ${english} for {n} minutes
[el |]${day} {n} [h|horas]: ${english} for {n} hours
[el |]${day} {n} [de la |]tarde: ${english} at {n} pm`;
  })
  .join('');

/**
 * Built like the days, with one difference: the short ways have no row by themselves. "Feb" counts
 * behind a number, as in "3 feb", whereas "vie" alone is already a Friday. The rows of a month
 * begin with a line break and have none behind the last, as do those of the days and the hours.
 * That is why the three can be put one after the other at the top of "when", and joined with
 * nothing between them, without two rows running together.
 */
const months = Object.entries({
  'enero, ene': 'january',
  'febrero, feb': 'february',
  marzo: 'march',
  'abril, abr': 'april',
  mayo: 'may',
  'junio, jun': 'june',
  'julio, jul': 'july',
  'agosto, ago': 'august',
  'septiembre, setiembre, sept, sep': 'september',
  'octubre, oct': 'october',
  'noviembre, nov': 'november',
  'diciembre, dic': 'december',
})
  .map(([ways, english]) => {
    // The ways to write a month become a choice in brackets: "enero, ene" gives "{n} [de
    // |][enero|ene]", which fits "3 de enero", "3 enero" and "3 ene". The commas have to go, since
    // a comma in a row begins another phrase and would cut this one in two. What is replaced is a
    // comma with a space behind it, so the keys must be written that way. A month with one
    // spelling, such as "marzo", is a choice of one, which does no harm.
    const date = `{n} [de |][${ways.replaceAll(', ', '|')}]`;
    // The first way is the full name, for phrases where no digit need stand in front: "para mayo",
    // "finales de mayo". Of "septiembre, setiembre, sept, sep" it is "septiembre" that is used
    // there; the others are reached through the date above. The full name also serves "el
    // [1º|uno|primero] de", which has a row to itself with the 1 written into its English, because
    // the list in ES.numbers has no word for one.
    const [month] = ways.split(', ');
    // The small word in front decides what the date means: "el 3 de mayo" is "on", "para el" is
    // "by", "antes del" is "before". These rows have more words than the plain "el {n}", so
    // entryAt prefers them; otherwise "el 3" would become a day of any month and leave "de mayo"
    // behind. Spanish names the month once in a range and the English repeats it: "del 3 al 7 de
    // mayo" is "from 3 may to 7 may". Between two months the row stops at "al", and the second
    // date is read by itself: "del 28 de mayo al 3 de junio".
    return `
[de |todo |]${month}: ${english}
[a |]primeros de ${month}: early ${english}
para ${month}: by ${english}
[día |]${date}: {n} ${english}
el [día |]${date}: on {n} ${english}
para el [día |]${date}: by {n} ${english}
antes del [día |]${date}: before {n} ${english}
al ${date}: to {n} ${english}
[del |]{n} al ${date}, {n}-${date}: from {n} ${english} to {n} ${english}
del {n} de ${month} al: from {n} ${english} to
el [1º|uno|primero] de ${month}: on 1 ${english}
[a |]finales de ${month}, fin de ${month}: end of ${english}`;
  })
  .join('');

/** "A las tres menos cuarto" */
const oclock = Object.entries({
  '': '{n}:00',
  ' y 5': '{n}:05',
  ' y cuarto': '{n}:15',
  ' y media': '{n}:30',
  ' menos 20': '{n-1}:40',
  ' menos cuarto': '{n-1}:45',
  ' menos 10': '{n-1}:50',
  ' menos 5': '{n-1}:55',
})
  .map(
    ([more, time]) => `
[a |sobre |hacia |para |tipo |como a |]las {n}${more}: at ${more ? time : '{n}'}${
      /^$|media/.test(more)
        ? `
a partir [de|desde] las {n}${more}: from ${time}
hasta las {n}${more}: until ${time}
antes de las {n}${more}: before ${time}
después de las {n}${more}: after ${time}`
        : ''
    }${more && `\n{n}${more}: ${time}`}`,
  )
  .join('');
/**
 * One o'clock is singular, "la una", so all the rows are copied for it. "Las {n}" has to be
 * replaced first, while its {n} still stands; once that were a 1, the article would no longer be
 * found and "las 1" would remain. The hour before one is 12, not 0, hence {n-1} gets its own
 * value: "a la una menos cuarto" is "at 12:45", and "a la una y media" is "at 1:30". The braces
 * keep {n} from matching inside {n-1}, so the last two steps could change places.
 */
const hours =
  oclock + oclock.replaceAll('las {n}', 'la [una|1]').replaceAll('{n-1}', '12').replaceAll('{n}', '1');

/**
 * "Escribir=escrito" knows "escribirle", "escribe", "escribo", "escríbelo" and "he escrito". A star: the short forms are
 * other words.
 */
const forms = (verb: string, participle?: string) => {
  // The star is a mark for this function and no part of the word, so it goes before any ending is
  // looked at. With "regar*" left as it is, cutting two letters would give "rega" instead of
  // "reg", and the test for "ar" below would fail and treat it as an -er verb. The mark is looked
  // up again in "verb" for the short forms. The star put behind the infinitive further down is
  // another thing: it belongs to the table's rows, where it stands for any ending, as in
  // "nuestr*".
  const whole = verb.replace('*', '');
  // What is left without "ar", "er" or "ir": "comprar" gives "compr", "escribir" gives "escrib".
  // All endings are put behind this, so a verb must be given as a bare infinitive. "Ducharme"
  // would lose its "me" and not its "ar", which is why such verbs are rows by themselves in
  // ES.verbs. No vowel changes within the root either: "mueve" and "empiezo" are written out by
  // hand there.
  const root = whole.slice(0, -2);
  const [a, ado, past] = whole.endsWith('ar')
    ? ['a', 'ado', `${root.replace(/c$/, 'qu').replace(/g$/, 'gu').replace(/z$/, 'c')}é`]
    : ['e', 'ido', `${root}í`];
  // "Compra" is both "buys" and the command "buy". It is kept as a list of one or none, so that a
  // starred verb drops out of the loops below without a test in each: no "compra", no "comprame",
  // and no "compro" either, which is made in the same loop. "Bajar*" thus leaves "baja" and "bajo"
  // alone, which are also a sick leave and "under", but still knows "bajar", "bajarle", "he
  // bajado" and "bajé".
  const short = verb.includes('*') ? [] : [root + a];
  // "Does" is what is to be done, "its" has the thing as a pronoun ("comprarlo", "compralo"), and
  // "did" is what is done. "Ver" has three letters and gets no star, or it would take in "verde"
  // and "verano". "Comprarle" also fits "comprarl*", but it is listed as a whole word, and entryAt
  // looks at whole words before beginnings and keeps the first of equal length. A participle that
  // is given goes before the regular one: "hacer=hecho" makes "he hecho", not "he hacido". It
  // counts without "he" too, as in "comprado pan".
  return {
    does: [
      `${whole}${whole.length > 3 ? '*' : ''}`,
      `${whole}le`,
      ...short.flatMap((one) => [`${one}[le|me|]`, `${root}o`]),
    ],
    its: [whole, ...short].map((one) => `${one}l*`),
    did: [`[he |hemos |ya he |]${participle ?? root + ado}`, past],
  };
};

/**
 * Which text a row stands in matters as much as its words. A phrase of "verbs" or "lead" gives its
 * last word back when an hour begins there: in "ver a las 5", "ver a" (meet) shrinks to "ver"
 * (watch), and "a las 5" stays whole. "^" asks for the start of a thought, "$" for its end, "…"
 * parts a verb in two, and the English "-" stands for filler. The place in "numbers" is the value:
 * two dashes fill 0 and 1, so "dos" is 2 and "treinta" is 30, and dropping a dash would shift them
 * all.
 */
export const ES: Speech = {
  when: `${days}${months}${hours}
[un |]cuarto para las {n}: at {n-1}:45
tipo {n}, a eso de las {n}: at {n}
a las {n} y salgo a las {n}: from {n}:00 to {n}:00
hoy[ mismo|]: today
mañana: tomorrow
[acostar[me|nos]|dormir|a la cama] temprano: to bed early
[pasado|pasao] mañana: the day after tomorrow
ayer: yesterday
esta mañana, hoy [por|en] la mañana: this morning
esta tarde, hoy [por|en] la tarde: this afternoon
esta noche, hoy [por|en] la noche: tonight
mañana [por|en] la mañana, mañana [temprano|a primera hora]: tomorrow morning
mañana [por|en] la tarde: tomorrow afternoon
mañana [por|en] la noche, mañana noche: tomorrow evening
[por |en |toda |a |]la mañana, por las mañanas, [a |]media mañana, a primera hora, temprano, al [levantarme|despertarme]: in the morning
[por |en |a |toda |]la tarde, por las tardes, a media tarde: in the afternoon
[por|en|a] la noche, por las noches, a última hora: in the evening
de la [mañana|madrugada]: am
de la [tarde|noche]: pm
a las 12 de la noche, a medianoche: at midnight
antes de [dormir|acostarme]: before bed
antes de [medianoche|las 12 de la noche]: by midnight
antes del trabajo: before work
antes de comer: before lunch
después de [comer|almorzar|almuerzo]: after lunch
después de cenar: after dinner
después del [trabajo|curro]: after work
después de clase: after class
todas las mañanas, cada mañana: every morning
todas las tardes, cada tarde: every afternoon
todas las noches, cada noche: every evening
todos los días, cada día, a diario, diariamente: every day
[en la |por la |]mañana[|,] tarde y noche, desayuno[|,] comida y cena, cada 8 [h|horas]: 3 times a day
cada 8 [h|horas] {n} días: 3 times a day for {n} days
cada 12 [h|horas] {n} días: 2 times a day for {n} days
cada 12 [h|horas], mañana y noche: 2 times a day
[todos |cada |][los |][días |día |]de lunes a viernes, entre semana: on weekdays
[todas las semanas|semanal*]: every week
todos los meses: every month
el [día |]{n} de cada mes, [cada mes|todos los meses] [el |]día {n}, cada {n} de mes, [los|todos los] {n} de mes: every month on the {n}th
a primeros de mes, cada día 1, [el|cada] primero de [cada |]mes: every month on the 1st
[el |]último día [de cada|del] mes, [a |]fin de cada mes: on the last day of every month
cada día {n} $: every month on the {n}th
todos los años, cada año: every year
un día sí [y |]otro no, cada tercer día, día sí día no, día por medio, cada 2 días: every other day
cada [15 días|2 semanas|quincena]: every two weeks
[todos |]los fines de semana, cada fin de semana, los findes: every weekend
cada, [todos|todas] [los|las]: every
[el |]día {n}, el {n}: on the {n}th
el [uno|primero|día primero]: on the 1st
para el [día |]{n}, pal {n}: by the {n}th
[máximo|como máximo] el [día |]{n}: by the {n}th
antes [del |][día |]{n}: before the {n}th
hasta el {n}: until the {n}th
al {n}: to the {n}th
{n} [tarde|noche]: {n} pm
del {n} al {n}: from the {n}th to the {n}th
[la |toda la |]semana [que viene|próxima], [la |]próxima semana: next week
[esta|la|toda la] semana: this week
[el |][fin de semana|finde] del {n}: the weekend of the {n}th
la semana del {n}: the week of the {n}th
el mes que viene, [el |]próximo mes: next month
este mes: this month
el año que viene: next year
este año: this year
[el|un] día antes, [el día|la noche] anterior, la noche antes: the day before
[este |el |]fin de semana, [este |el |]finde: this weekend
el [fin de semana|finde] que viene, el próximo [fin de semana|finde]: next weekend
[a finales de|al final de la] semana: end of the week
[para el|pal|antes del] [finde|fin de semana], para esta semana: by the end of the week
[a |]fin de mes, [a finales|final|al final] [de|del] mes: end of the month
antes de [fin|final] de mes, para [fin|finales] de mes, antes de que acabe el mes: by the end of the month
[para|pa|antes de] mañana: by tomorrow
[para|pa] hoy: by today
[último día|tope] el [día |]{n}: by the {n}th
para pasado mañana: by the day after tomorrow
para la [semana que viene|próxima semana]: by next week
antes de [fin|que acabe el|final] de año: by the end of the year
a más tardar, como [muy |]tarde, antes de: before
dentro de: in
[en un|al] rato, más tarde: later today
luego, después: later
luego a las {n}: at {n}
en 8 días: in a week
antes de {n} días: within {n} days
[en|dentro] de 15 días: in 2 weeks
[a |sobre |hacia |]las {n}h, a [la|eso de las] {n}h, {h}h, a la {n}: at {n}
a las {n} [h|hs|hrs|horas]: at {n}:00
{t}[| h| hs| hrs]: {t}
[de |]{r}[ h|]: from {r}
[págs|páginas|pág|ejercicio*|tema*|capítulos] {r}: pages {r}
a las {n} y {n}: at {n}:{n}
[de |]{n}h a {n}h, [de las {n}h a|entre las {n}h y] las {n}h, {n}h - {n}h: from {n} to {n}
de {n} [a|hasta el] cierre: from {n}:00
de {n} a {n}h: from {n}:00 to {n}
de {n}h a {n}: from {n} to {n}:00
[de |de las |]{n} a [las |]{n} y media: from {n}:00 to {n}:30
de {n} y media a {n}: from {n}:30 to {n}:00
[de |]las {n} a las {n}, de {n} a {n}, desde las {n} hasta las {n}, entre [las |]{n} y [las |]{n}, de {n} a {n} h: from {n}:00 to {n}:00
a partir [de|desde] las {n}h: from {n}
hasta las {n}h: until {n}
después de las {n}h: after {n}
[a|al] mediodía: at noon
media hora: 30 minutes
[un |]cuarto de hora: 15 minutes
tres cuartos de hora: 45 minutes
[una |]hora y media: 90 minutes
{n} horas y media: {n}.5 hours
una hora: 1 hour
un par de horas: 2 hours
[unas|como] {n}h: about {n}h
{n} [h|hrs|hs]: {n} hours
[unas|unos|como] {n}: about {n}
{h} hs: at {h}:00
{n} [minutos|min] de [trayecto|viaje|camino]: leave {n} minutes to get there
{n} min: {n} minutes
noche: evening
horas: hours
hora: hour
{n}h de lunes a viernes: at {n} on weekdays
{n}h de la mañana: {n} am
minutos: minutes
días: days
día: day
semanas: weeks
semana: week
meses: months
mes: month
veces: times
diari[o|a][s|]: a day
durante: for
más o menos, aproximadamente: about
una vez [a la|por] semana: once a week
una vez: once
{n} x: {n} times
[al|por] día: a day
de {n} a {n} de la [tarde|noche]: from {n} pm to {n} pm
[a la|por] semana: a week
[al|por] mes: a month
[al|por lo] menos, [como |]mínimo: at least
[como |]máximo, como mucho, no más de: at most
fecha [límite|tope], [el |]plazo[| acaba| termina| cierra| se acaba], [se |]entrega, vence, vencen, deadline: due
cuanto antes: asap
a partir de ahora: from now on
algún día, un día de estos, cuando [pueda|tenga tiempo], en algún momento: someday
y [luego|después|entonces]: then
ahora[ mismo|], ahorita: now
antes de navidad: before christmas
nochebuena: christmas eve
[día de |]todos los santos: 1 november
`,
  lead: `
[aún |todavía |le |les |me |te |lo |la |]tengo que, he de, [tenemos|hay|tendría|habría] que, debo, debería, [me |le |nos |][toca|falta], me queda, ^queda[n|]: i have to
necesito, [me |][hace|hacen] falta, necesitamos: i need to
[hoy |]no quiero, [hoy |]no me apetece, [hoy |]no tengo ganas de: i don't want to
se me [olvidó|ha olvidado], me olvidé de: i forgot to
me olvidé: i forgot
quiero, quisiera, me [gustaría|apetece], quería: i want to
[voy|vamos] a: i will
recuérdame que tengo que, [recuérdame|recordarme|recuerda][ que| lo de|], acuérdame de, avísame [para|de], recordatorio, hazme acordar de, que me recuerdes: remind me to
[acordarme|acuérdate|acordarse|acordarme d] de, acordarme, no olvidar[|me de], no olvides, que no se me [olvide|olviden|pase]: don't forget to
por favor, porfa, porfi, xfa: please
a mí, de paso, en punto, por cierto, ^al final, así que, me han [puesto|dado]: -
¿, ¡, ,[lo|la|los|las] hago, [^|y ]yo, bueno, pues, vale, [a ver|aver][ si|], oye, es que, por fin, sin falta, venga, también, tb, ok, aún, todavía, uf, puf, además, sí o sí, urgente, ya, madre mía, jo, uff, jaja, ^hay: -
`,
  verbs: `
escribir un correo a, [mandar|enviar] un [correo|mail|whatsapp|mensaje] a, mandar mensaje a: write to
hacer la[|s] compra[|s], ir a [comprar $|hacer la compra], ir al [súper|supermercado]: grocery shopping
hacer la [declaración de la |]renta, declaración de la renta, impuestos: do the taxes
hacer la cama: make the bed
[hacer|preparar] la [cena|comida], cocinar, cocina un, cocino: cook
[hacer|preparar] la maleta, hacer [las maletas|la mochila]: pack
[empezar|empiezo|empieza][ con|], comenzar, ponerme con: start
recoger [la casa|la habitación|el cuarto|la cocina]: tidy the kitchen
pasar [la aspiradora|el aspirador], aspirar: do the vacuuming
[lavar|fregar] los platos, lavar los trastes, poner el lavavajillas: do the dishes
[sacar|bajar|tirar|saca] la basura: take out the bins
poner [una |la |]lavadora, poner lavadoras, hacer la colada, poner [una |la |]lavadora y tender*: do the laundry
estudiar para: study for
ir a ver a: visit
ir a buscar[ a|], ir a por, pasar a [por|buscar]: pick up
trabajar, currar, entro[| a trabajar| a currar]: work
pedir cita[ con| en|], pedir hora[ en|], pedir turno[ con|], sacar [cita|turno], [coger|agendar] cita: book an appointment
me he [borrado|salido|dado de baja] de[l|], me [doy de baja|borro|salgo|quito] de[l|]: i quit
dar de baja, darme de baja de[|l]: unsubscribe from
mover, mueve, muéve*, adelant[ar|a], [pasa|pasar] … al, pásal[o|a], pásame, [deja|dejar|dejo] … para: move
deja[r|], dejo: leave
aplaza[r|], posponer, pospón, retrasa[r|]: postpone
saltarme, saltar, sáltate, salta: skip
quita[r|me|] [cosas|algo|algunas cosas]: take things off
borra[r|], elimina[r|], quita[r|]: delete
ver a, [quedar|quedo|quedé|quedamos|encontrarme|he quedado] con: meet
[he|hemos] quedado: meeting
[le |]marco a: call
[hablar|hablo] con: talk to
^pasa [el|la]: move the
decirle a, decir a, recordar[le|] a: tell
pedirle[ a| al|], pedírsel[o|a]s a: ask
poner la [mesa|cena|comida]: cook
[ir|voy] a[l| la| los], pasar[|me] por: go to the
ir, irme: go
[salir|ir] a correr, correr, corro, trotar: run
salir a andar, caminar, andar, pasear: walk
nadar: swim
tocar[ el| la|], jugar[ al|]: play
levantarme, me levanto: get up
acostarme: go to bed
dormir: sleep
ducharme: shower
echar gasolina: fill up the car
dar de comer a[l|]: feed
[pasear|sacar|bajar|sacar a pasear] al perro: walk the dog
[comer|comida|almuerzo|como] con: lunch with
cenar con: dinner with
desayunar con: breakfast with
tomar [un |]café con, café con: coffee with
tomar algo con, cervezas con, [unas |]cañas con: drinks with
comer: eat
[ir|bajar|pasar] al [súper|supermercado|mercado] a por: buy
apuntarme a[l|], inscribirme en, matricularme[ en|]: register for
solicitar: apply for
compro: get
cuidar [a|de]: look after
recojo: pick up
dar[|le|les], dale: give
hago, haz: do
pongo: put
[ocuparme|encargarme] de, gestionar, resolver: deal with
hacer [ejercicio|deporte]: exercise
${verbs(
  `comprar, pillar*: buy=bought
llamar: call
escribir=escrito, redactar: write=wrote
enviar, mandar: send=sent
pagar: pay=paid
hacer=hecho: do=did
terminar, acabar, rematar: finish
limpiar, fregar, barrer: clean
ordenar: tidy
lavar: wash
tender, colgar: hang=hung
planchar: iron
estudiar, repasar: study=studied
leer*: read=finished
entregar, presentar: submit=submitted
devolver=devuelto: return
recoger: pick up=picked up
buscar: look for=did
llevar, traer, tomar: take=took
reservar: book
encargar, pedir: order
responder, contestar: reply to=replied to
cancelar, anular: cancel
añadir, agregar, apuntar, anotar: add
preparar: prepare
imprimir: print
firmar: sign
rellenar, llenar: fill in=filled in
renovar: renew
arreglar, reparar: fix
cambiar: change
revisar, comprobar, mirar*: check
ver*=visto: watch
preguntar: ask
avisar, informar: tell=told
invitar: invite
visitar: visit
regar*: water
tirar: throw away=threw away
planificar, planear, organizar: plan
cortar, podar: cut=did
ayudar: help
sacar, subir, bajar*: bring=brought
poner*=puesto: put
instalar, montar: set up=did
vender: sell=sold`,
  forms,
)}
`,
  words: `
el, la, los, las, lo[ de| del|]: the
un, una, unos, unas: a
mi, mis: my
nuestr*: our
su, sus: their
y, e: and
o: or
pero: but
con: with
para cenar: for dinner
para desayunar: for breakfast
para comer: for lunch
a comer: to lunch
a cenar: to dinner
para, pa, por: for
de, del: of
a, al: to
en: in
sin: without
tras, después de[|l], al salir de[l|]: after
adelantad*: earlier
retrasad*: later
antes [del|de que|que]: before
en [vez|lugar] de[l|]: instead of
[para siempre|del todo]: for good
y otra vez: and again
me [falta|queda] media hora: 30 minutes left
me [falta|queda] una hora: 1 hour left
me [faltan|quedan] {n}: left {n}
antes: before that
una hora antes: 1 hour earlier
media hora antes: 30 minutes earlier
{n} [min|minutos] antes: {n} minutes earlier
{n} horas antes: {n} hours earlier
desde: from
hasta, tengo hasta: until
porque, pq, xq, ,que, que [lo|la|los|las|ya|no|viene|vienen], ,[gotea|hace|no|ya no|se ha|está]: because
que no queda[|n], [que |]se [está acabando|acaba|acaban], ya casi no queda, [que |]queda [muy |]poc*: because we are out
que [|por la ]mañana: because tomorrow
que hoy: because today
[estoy|soy] libre: i'm free
no: not
más: more
ningún, ninguna: no
ocupad*: busy
a qué hora: what time
[a lo mejor|quizás|quizá|igual]: maybe
es: is
est[a|á|án]: this
[pasa|entre]: with me
son: are
tengo, tenemos: i have
no tengo: i have no
hay: there is
cuando: when
quién: who
algo: something
demasiado: too
[todo |]lo de hoy: everything from today
ya [lo|la|los|las] tengo: is bought
[hablé|he hablado] con: i called
[he |]terminado de, terminé de, he acabado, acabé, he ido a[l|], fui a[l|], acabo de [terminar|hacer]: i finished
acabo de: i just
[lo|la] paso a[l|], pasa al: is moved to
cocina: kitchen
bici: bike
ya tengo [el|la|los]: i bought
capi, capítulo, cap: chapter
todo: everything
mejor: instead
no he [terminado|hecho|acabado], no [terminé|hice], no me [ha dado|dio] tiempo a hacer: i did not finish
está [hech*|terminad*|list*|limpi*], ya está, hech[o|a][s|], listo, terminada, acabada, [tomad|enviad|entregad|arreglad|pagad|recogid|fregad][o|a][s|] $: is done
caduca[n|]: expires
[abre|abren|abierto] hasta las {n}: closes at {n}
abre[n|]: is open
vence[n|] el [día |]{n}: is due on the {n}th
[lo|la] tengo que [entregar|tener hecho], que [vence|caduca|vencen|caducan], hay que entregarl*, [lo|la|me lo|me la] quieren: due
[llevo |voy por |he hecho |]la mitad de[l|]: i am half done with
[va |]por la mitad, medio, media: half
menos [el|la|los|las|lo de], salvo, excepto: except
se ha [cancelado|suspendido], se [cancela|canceló|suspende], [está |]cancelad*, suspendid*, no hay: is cancelled
[lleva|me está llevando] más tiempo, va a tardar más, tarda más, se está alargando, va para largo: takes longer
me va a llevar, me lleva, me llevará, dura, durará: takes
no queda[|n], nos hemos quedado sin, se ha acabado [el|la], se acabó el: we are out of
no [voy a ir|voy|iré|puedo ir] a[ la|l|]: i am not going to
[no |]estaré, no estoy, [estoy|estaré|me voy] fuera, estoy de viaje: i am away
me voy[ a|]: i am going to
estoy de vacaciones: i am on holiday
hoy no: not today
[para |]cuándo es, cuándo [son|tengo|toca|era], a qué hora [es|tengo|era], qué día [es|tengo|era]: when is
[qué|tengo] algo, resúmeme, enséñame, cuéntame, hazme un resumen de, cómo tengo, cómo viene, qué [planes |]tengo, ^qué hay, qué [me toca|tenía|tengo que hacer]: what do i have
qué [he hecho|hice]: what did i do
qué [me |]queda[ por hacer|], qué me falta[ por hacer|], qué tengo pendiente, cómo voy: what is left
[cuánto|cuánta|cuántos|cuántas]: how many
cuánto rato, cuánto[ tiempo|]: how long
qué vence, qué [hay|tengo] que entregar, qué entregas tengo: what is due
qué puedo: what can i
puedo: can i
que hay: because there is
[hoy |]estoy, sigo: i am
día libre, no [trabajo|curro]: day off
[de |]vacaciones: on holiday
puede esperar a[l|], [lo|la] dejo para: can wait until
puedes, podrías, se puede: can you
no [puedo|podré|consigo|soy capaz de|voy a poder], no me da [la vida |]para, imposible: i can't
[muchas |]gracias, perfecto: thanks
próxim*: next
hola, buen[a|o]s [días|tardes|noches|]: hello
[a|en] la lista de la compra, a la [lista de compras|compra]: to the shopping list
[la |]lista de la compra, la lista[ de compras|]: the shopping list
dame, ponme, dime: -
[que |]cierra[|n][ inscripción|]: closes
de la lista: from the list
solo: just
cosas: things
[solo tengo|tengo|me quedan] {n} minutos: i have {n} minutes left
[solo |]tengo media hora[ libre|]: i have 30 minutes
me da tiempo a[ hacer|]: do i have time for
dentista: dentist
certificado médico: certificate
médic*, doctor*: doctor
fisio*, rehab*: physio
psicol*, psico, psiq*, terap*: therapist
oculista, oftalm*, óptica: optician
dermat*: dermatologist
gine*: gynecologist
ortodonc*: orthodontist
veterin*: vet
peluquer*, pelu, barbería: hairdresser
cita, hora [en|con], turno con: appointment
análisis de sangre, analítica, análisis: blood test
entrevista*: interview
reunión*, reu, junta: meeting
videollamada, llamada: call
clase[|s]: class
curso: course
prácticas, laboratorio: lab
tutoría*: tutorial
examen*, exámenes, parcial, oposición: exam
prueba: test
deberes, [tarea|tareas] de: homework
trabajo sobre: assignment of
coro, ensayo: rehearsal
misa: choir
ensayo sobre, ensayo de [historia|filosofía|literatura|lengua], redacción, comentario de texto: essay
tfg, tfm, tesis: thesis
presentación, exposición: presentation
informe: report
diapositivas, diapos: slides
apuntes: notes
ejercicio*: exercises
capítulos: chapters
pasos: steps
página[s|], págs, pág: pages
[tema*|ejercicios|págs|páginas|pág|capítulos] {n} [a|al] {n}: pages {n} to {n}
libro: book
libros: books
mates, matemáticas: maths
inglés: english
historia: history
química: chemistry
física: physics
biología: biology
proyecto*: project
factura*, recibo: invoice
alquiler, arriendo, renta: rent
seguro: insurance
banco: bank
caser*: landlord
fontaner*, plomer*: plumber
electricista: electrician
paquete: parcel
correos: post office
[revisar|contestar|responder] [los |]correos: check emails
farmacia: pharmacy
medicación, medicina*, pastilla*, vitamina d, vitamina*: medication
receta: prescription
pasaporte: passport
entradas, billete*, boletos: tickets
ropa: clothes
colada, lavadora: laundry
plantas, flores: plants
perr*: dog
coche, carro, auto: car
desayuno: breakfast
comida, almuerzo: lunch
cena: dinner
café: coffee
entreno, entrenamiento: workout
gimnasio, gym, gim: gym
piscina, natación: swimming
paseo: walk
fútbol: football
partido: match
pádel, tenis: tennis
^turno de mañana: morning shift
turno de noche: night shift
turno: shift
la compra, las compras: the shopping
trabajo, curro, chamba: work
los correos, correo, mail, mails: emails
cliente*: client
cole, colegio, escuela, insti, instituto: school
uni, universidad, facultad: uni
biblioteca, biblio: library
cumpleaños, cumple: birthday
regalo*: present
boda: wedding
restaurante: restaurant
despertador: alarm
cine, peli, película: movie
concierto: concert
tren: train
vuelo: flight
mamá, mi madre: mum
papá, mi padre: dad
abuela: grandma
abuelo: grandpa
`,
  food: 'algo para [merendar|cenar|picar|desayunar], cilantro, pepino*, leche, pan[ de molde|], huevos, queso*, fruta*, verdura*, arroz, pasta, harina, azúcar, sal, aceite, vinagre, pollo, carne, pescado, atún, jamón, pavo, chorizo, tomate*, [patatas|papas], cebolla*, ajo[s|], zanahoria*, pimiento*, lechuga*, aguacate*, limon*, limón, naranja*, manzana*, plátano*, fresas, yogur*, mantequilla, nata, lentejas, garbanzos, cereales, galletas, chocolate, helado, zumo*, agua, cerveza*, vino, refrescos, té, tortillas, frijoles, pienso, arena, pañales, toallitas, pañuelos, servilletas, papel [higiénico|de baño|de cocina], detergente, suavizante, lejía, jabón, champú, gel, desodorante, [pasta|cepillo] de dientes, compresas, bombillas, pilas, bolsas[ de basura|], ibuprofeno, paracetamol',
  verb: /^\S* (?!ayer|taller|alquiler|mujer|lugar|azúcar|celular|máster|cáncer|super)\p{L}{2,}[aeií]r(?:l[aeo]s?|me|se|nos)?$/iu,
  over: /\b(?:acabo|he|hemos|ya|hay|no|hech[oa]s?|puest[oa]s?|\p{L}{2,}[ai]d[oa]s?)(?!\p{L})/iu,
  toWhom: /^al?$/i,
  twelve: true,
  many: /s$/,
  alike:
    'mnn manana|d de|q que|k que|asta hasta|cuarenta 40|cincuenta 50|x por|pa para|xq porque|pq porque|minutitos minutos|minutillos minutos|horitas horas|horita hora|hrs h',
  numbers:
    '- - dos tres cuatro cinco seis siete ocho nueve diez once doce trece catorce quince dieciséis diecisiete dieciocho diecinueve veinte veintiuno veintidós veintitrés veinticuatro veinticinco veintiséis veintisiete veintiocho veintinueve treinta',
  say: {
    of: 'de',
    Waiting: 'En espera',
    'write down the first three steps': 'anotar los tres primeros pasos',
    Stage: 'Etapa',
    'core concepts': 'conceptos clave',
    'problem sets': 'ejercicios',
    'past papers and weak spots': 'pruebas anteriores y puntos débiles',
    'review and recall': 'repaso y memoria',
    'Kept free': 'Tiempo libre',
    Shift: 'Turno',
    Shopping: 'Compras',
    'Day off': 'Día libre',
    Day: 'Día',
  },
};
