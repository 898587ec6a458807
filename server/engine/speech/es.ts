// Spanish as people type it, and what it means in the English that the rules read.
import type { Speech } from './speech.ts';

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
    const day = ways.split(',')[0] as string;
    const all = day.endsWith('s') ? day : `${day}s`;
    return `
${ways}: ${english}
el ${day}, este ${day}, el próximo ${day}, el ${day} que viene, ${day} que viene, el ${day} próximo, este ${day} que viene: on ${english}
${day} de la semana que viene, el ${day} de la semana que viene, el ${day} de la próxima semana: ${english} next week
el ${day} pasado: last ${english}
el primer ${day} de cada mes, el primer ${day} del mes: the first ${english} of every month
los ${all}, cada ${day}, todos los ${all}: every ${english}
para el ${day}, pal ${day}, de aquí al ${day}, el ${day} como tarde: by ${english}
es para el ${day}: is due on ${english}
no el ${day}: -
antes del ${day}: before ${english}
al ${day}: to ${english}
${day} {n} de la tarde, ${day} {n} de la noche: ${english} at {n} pm
${day} {n} de la mañana: ${english} at {n} am
a partir del ${day}, desde el ${day}: from ${english}
{n} horas antes del ${day}: {n} hours, before ${english}
${day} {n}, el ${day} {n}: ${english} the {n}th
${day} {h}h, ${day} a las {n}h: ${english} at {h}
${day} {n} horas, el ${day} {n} horas: ${english} for {n} hours
${day} {n} minutos, ${day} {n} min, el ${day} {n} min: ${english} for {n} minutes`;
  })
  .join('');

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
    const [month, ...short] = ways.split(', ');
    const of = [`de ${month}`, month, ...short].map((way) => `{n} ${way}`);
    const each = (before: string): string => of.map((way) => `${before} ${way}`).join(', ');
    return `
${month}: ${english}
para ${month}: by ${english}
${of.join(', ')}: {n} ${english}
${each('el')}: on {n} ${english}
${each('para el')}: by {n} ${english}
${each('antes del')}: before {n} ${english}
${each('al')}: to {n} ${english}
del {n} al {n} de ${month}, {n} al {n} de ${month}, {n}-{n} de ${month}: from {n} to {n} ${english}
del {n} de ${month} al: from {n} ${english} to
el 1º de ${month}, el uno de ${month}, el primero de ${month}: on 1 ${english}
finales de ${month}, a finales de ${month}, fin de ${month}: end of ${english}`;
  })
  .join('');

/** "Las tres menos cuarto", "las 3 y media". */
const hours = 'una dos tres cuatro cinco seis siete ocho nueve diez once doce'
  .split(' ')
  .map((word, i) => {
    const [hour, before] = [i + 1, i || 12];
    const las = i ? 'las' : 'la';
    const each = (rest: string): string =>
      [`a ${las} ${word}`, `a ${las} ${hour}`, `${las} ${word}`, `${las} ${hour}`]
        .map((way) => way + rest)
        .join(', ');
    return `
a ${las} ${word}: at ${hour}
${each(' y media')}: at ${hour}:30
${each(' y cuarto')}: at ${hour}:15
${each(' menos cuarto')}, cuarto para ${las} ${word}, un cuarto para ${las} ${hour}: at ${before}:45
${each(' menos diez')}, ${each(' menos 10')}: at ${before}:50`;
  })
  .join('');

/** What is typed in a hurry: "tengo q", "x la mañana". */
const hurried = (lines: string): string =>
  lines.replace(/(?<=^|, )[^,:\n]+/gm, (way) => {
    const short = way.replace(/(?<!\p{L})qu[eé](?!\p{L})/gu, 'q').replace(/(?<!\p{L})por(?!\p{L})/gu, 'x');
    return short === way ? way : `${way}, ${short}`;
  });

export const ES: Speech = {
  when: hurried(`${days}${months}${hours}
hoy: today
mañana, mñn, mñna: tomorrow
pasado mañana, pasao mañana: the day after tomorrow
ayer: yesterday
esta mañana, hoy por la mañana: this morning
esta tarde, hoy por la tarde: this afternoon
esta noche, hoy por la noche: tonight
mañana por la mañana, mañana temprano, mañana a primera hora, mañana en la mañana: tomorrow morning
mañana por la tarde, mañana en la tarde: tomorrow afternoon
mañana por la noche, mañana noche, mañana en la noche: tomorrow evening
mañana a mediodía: tomorrow at noon
por la mañana, en la mañana, a primera hora, temprano, al levantarme, al despertarme: in the morning
por la tarde, en la tarde, a la tarde: in the afternoon
por la noche, en la noche, a la noche, a última hora: in the evening
de la mañana, de la madrugada: am
de la tarde, de la noche: pm
a las 12 de la noche, a las doce de la noche, a medianoche: at midnight
antes de dormir, antes de acostarme: before bed
después de comer: after lunch
después de cenar: after dinner
después de desayunar: after breakfast
al salir del trabajo: after work
después de clase: after class
todas las mañanas, cada mañana: every morning
todas las tardes, cada tarde: every afternoon
todas las noches: every evening
todos los días, a diario: every day
de lunes a viernes, entre semana: on weekdays
todas las semanas: every week
todos los meses: every month
el {n} de cada mes, cada {n} de mes: every month on the {n}th
a primeros de mes, cada día 1: every month on the 1st
todos los años, cada año: every year
un día sí y otro no, día sí día no, cada dos días, cada 2 días: every other day
cada quince días, cada 15 días: every two weeks
todos los fines de semana, cada fin de semana, los fines de semana, los findes: every weekend
cada, todos los, todas las: every
día {n}, el día {n}, el {n}: on the {n}th
el uno: on the 1st
para el {n}, para el día {n}, pal {n}: by the {n}th
para el 1: by the 1st
antes del {n}, antes del día {n}: before the {n}th
antes del 1: before the 1st
hasta el {n}: until the {n}th
al {n}: to the {n}th
{n} y cuarto: {n}:15
{h} y media: {h}:30
del {n} al {n}: from the {n}th to the {n}th
la semana que viene, semana que viene, la próxima semana, próxima semana: next week
esta semana: this week
el mes que viene, el próximo mes, próximo mes: next month
este mes: this month
el año que viene: next year
este año: this year
el día antes, el día anterior, un día antes: the day before
este fin de semana, el fin de semana, este finde, el finde, finde, fin de semana: this weekend
el fin de semana que viene, el próximo fin de semana, el finde que viene, el próximo finde: next weekend
a finales de semana, al final de la semana: end of the week
antes del finde, antes del fin de semana, para esta semana: by the end of the week
a fin de mes, a finales de mes, fin de mes, final de mes: end of the month
antes de fin de mes, antes de final de mes, para fin de mes, para finales de mes, antes de que acabe el mes: by the end of the month
para mañana, pa mañana, antes de mañana: by tomorrow
para hoy, pa hoy: by today
para pasado mañana: by the day after tomorrow
para la semana que viene, para la próxima semana: by next week
a más tardar, como muy tarde, como tarde, antes de: before
salir {n} minutos antes, salir {n} min antes, {n} minutos de camino, {n} min de camino: leave {n} minutes to get there
dentro de: in
en un rato, luego, más tarde, después: later
en ocho días: in a week
en quince días, en 15 días, dentro de quince días: in 2 weeks
a las {n}h, a la {n}h, sobre las {n}h, hacia las {n}h, a eso de las {n}h, las {n}h, {h}h, a las {n}, a la {n}, sobre las {n}, hacia las {n}, a eso de las {n}: at {n}
a las {h} h, a las {h} horas: at {h}:00
a las {n} y {n}: at {n}:{n}
a las {n} y diez: at {n}:10
a las {n} y veinte: at {n}:20
de {n}h a {n}h, de las {n}h a las {n}h, entre las {n}h y las {n}h, {n}h - {n}h, {n}h a {n}h: from {n} to {n}
de {n} a {n}h: from {n}:00 to {n}
de {n}h a {n}: from {n} to {n}:00
de {n} a {n}, de las {n} a las {n}, desde las {n} hasta las {n}, entre las {n} y las {n}, de {n} a {n} h: from {n}:00 to {n}:00
a partir de las {n}h, desde las {n}h: from {n}
a partir de las {n}, desde las {n}: from {n}:00
hasta las {n}h: until {n}
hasta las {n}: until {n}:00
antes de las {n}h: before {n}
antes de las {n}: before {n}:00
después de las {n}h: after {n}
después de las {n}: after {n}:00
a mediodía, al mediodía: at noon
media hora, media horita: 30 minutes
un cuarto de hora, cuarto de hora: 15 minutes
tres cuartos de hora: 45 minutes
una hora y media, hora y media: 90 minutes
dos horas y media: 150 minutes
una hora, una horita: 1 hour
dos horas, un par de horas, dos horitas: 2 hours
unas {n}h, como {n}h: about {n}h
{n} h, {n} hrs, {n} hs: {n} hours
unas {n} h: about {n} hours
unas {n}, unos {n}, como {n}: about {n}
{n} min: {n} minutes
unos {n} min: about {n} minutes
noche: evening
horas: hours
hora: hour
minutos: minutes
minuto: minute
días: days
día: day
semanas: weeks
semana: week
meses: months
mes: month
veces: times
{n} horas diarias: {n} hours a day
{n}h de: {n}h of
durante: for
más o menos, aproximadamente: about
una vez al día: once a day
una vez a la semana, una vez por semana: once a week
una vez al mes: once a month
una vez: once
dos veces: twice
{n} x: {n} times
al día, por día: a day
a la semana, por semana: a week
al mes, por mes: a month
al menos, por lo menos, como mínimo: at least
como máximo, como mucho, máximo, no más de: at most
fecha límite, entrega, vence, vencen, deadline, se entrega: due
algún día, un día de estos, cuando pueda, cuando tenga tiempo, en algún momento: someday
y luego, y después, y entonces: then
ahora, ahora mismo, ahorita: now
dos: two
tres: three
cuatro: four
cinco: five
seis: six
siete: seven
ocho: eight
nueve: nine
diez: ten
once: eleven
doce: twelve
quince: fifteen
veinte: twenty
treinta: thirty
`),
  lead: hurried(`
tengo que, tenemos que, hay que, debo, debería, tendría que, me toca, toca, habría que, me falta, falta, me queda, aún tengo que, todavía tengo que: i have to
necesito, me hace falta, hace falta, necesitamos: i need to
no quiero, hoy no quiero, no me apetece, hoy no me apetece, no tengo ganas de, hoy no tengo ganas de: i don't want to
se me olvidó, se me ha olvidado, me olvidé de: i forgot to
quiero, quisiera, me gustaría, quería, me apetece: i want to
voy a, vamos a: i will
recuérdame que tengo que, recuérdame que, recuérdame, acuérdame de, avísame para, avísame de, recordatorio, recordar, hazme acordar de: remind me to
acordarme de, acuérdate de, no olvidar, no olvidarme de, no olvides, que no se me olvide: don't forget to
por favor, porfa, porfi, xfa: please
¿, ¡, bueno, pues, vale, a ver, oye, es que, por fin, sin falta, venga, también, tb, ok, aún, todavía, uf, además, sí o sí, urgente, ya: -
`),
  verbs: `
comprar*, compra, compro, pillar: buy
llamar a, llamar al, llama a, llamo a, llamar*, llamo, telefonear a: call
escribir a, escribir al, escribirle a, escribir un correo a, mandar un correo a, mandar un mail a, enviar un correo a, mandar un whatsapp a, mandar un mensaje a, mandar mensaje a: write to
escribir, escribe, escribo, redactar: write
enviárselas, enviárselos, enviárselo, enviársela, mandárselo, mandárselas: send them
enviar*, envía, envío, mandar*, manda, mando, reenviar: send
pagar*, paga, pago, abonar: pay
hacer la compra, hacer las compras, ir a comprar, ir al súper, ir al supermercado, ir a hacer la compra: grocery shopping
hacer la declaración de la renta, hacer la renta, declaración de la renta, impuestos: do the taxes
hacer la cama: make the bed
hacer la cena, preparar la cena, hacer la comida, preparar la comida, cocinar, cocina un, cocino: cook
hacer la maleta, hacer las maletas, hacer la mochila, preparar la maleta: pack
hacer*, hago, haz: do
terminar de, acabar de, terminar*, termina, termino, acabar*, acaba, acabo, completar, rematar: finish
empezar a, empezar con, empezar*, empieza, empiezo, comenzar, ponerme con: start
limpiar*, limpia, limpio, fregar: clean
ordenar, ordena, ordeno, recoger la casa, recoger el cuarto, recoger la habitación: tidy
pasar la aspiradora, aspirar, pasar el aspirador: vacuum
lavar los platos, fregar los platos, lavar los trastes, poner el lavavajillas: do the dishes
lavar*, lava, lavo: wash
sacar la basura, bajar la basura, tirar la basura, saca la basura: take out the bins
poner una lavadora, poner la lavadora, poner lavadora, poner lavadoras, hacer la colada: do the laundry
tender la ropa, tender: hang
planchar: iron
calculo: takes
estudiar para: study for
estudiar, estudia, estudio, repasar, repasa: study
aprobar: pass
pasar la itv: do the car inspection
aprender: learn
leer*: read
entregar*, entrego, presentar: submit
ir a ver a, visitar a, visitar: visit
devolver, devuelve: return
recoger a, recoger*, recoge, recojo, ir a buscar a, ir a buscar, ir a por, pasar a por, pasar a buscar: pick up
buscar, busca, busco: look for
dejar de: stop
trabajar en, currar en: work on
trabajo de {n} a {n}: work from {n}:00 to {n}:00
trabajar, currar: work
llevar a, llevar*, lleva, llevo, traer, tomar*, toma, tomo: take
pedir cita con, pedir cita en, pedir cita para, pedir cita, pedir hora en, pedir hora, pedir turno con, pedir turno, sacar cita, sacar turno, coger cita, agendar cita: book an appointment
reservar, reserva, reservo: book
pedir, pide, encargar: order
responder a, responder al, responder, contestar a, contestar al, contestar, contesto: reply to
cancelar, cancela, anular, anula, dar de baja, darme de baja de: cancel
mover, mueve, muéve*, adelantar, adelanta, pasar, pasa, pásalo, pásala, aplazar, aplaza, posponer, pospón, retrasar, retrasa, deja, dejar, dejo, pon: move
para las {n}: at {n}
saltarme, saltar, sáltate, salta: skip
borrar, borra, eliminar, elimina, quitar, quita, descartar, tachar: delete
añadir, añade, agregar, agrega, apuntar, apunta, anotar, anota: add
preparar*, prepara, preparo: prepare
imprimir, imprime: print
firmar: sign
rellenar, llenar: fill in
renovar: renew
arreglar, arregla, reparar: fix
cambiar*, cambia, cambio: change
revisar, revisa, comprobar, mirar si, mirar: check
ver a, quedar con, quedo con, he quedado con, quedé con, quedamos con, encontrarme con, juntarme con: meet
ver, veo: watch
escuchar: listen to
preguntar a, preguntarle a, preguntar, pregunta: ask
hablar con, hablo con: talk to
decir a, decirle a, decirle, avisar a, avisar: tell
invitar a: invite
ir al, ir a la, ir a los, ir a, voy al, voy a la, pasar por, pasarme por: go to the
ir, irme: go
salir a correr, ir a correr, correr, corro, trotar: run
salir a andar, caminar, andar, pasear: walk
nadar, ir a nadar: swim
tocar el, tocar la, tocar, jugar al, jugar a, jugar: play
entrenar, practicar, ensayar: practise
meditar: meditate
estirar, estiramientos: stretch
dormir, acostarme: sleep
levantarme: get up
ducharme: shower
regar, riega, riego: water
dar de comer a, dar de comer al: feed
pasear al perro, sacar al perro, sacar a pasear al perro: walk the dog
tirar, tira: throw away
beber: drink
comer con, comida con, almuerzo con: lunch with
cenar con: dinner with
desayunar con: breakfast with
tomar café con, tomar un café con, café con: coffee with
tomar algo con, cervezas con, cañas con, unas cañas con: drinks with
comer: eat
actualizar: update
poner, echar: put
apuntarme a, apuntarme al, inscribirme en, matricularme en, matricularme: register for
solicitar: apply for
planificar, planear, organizar, organiza: plan
cuidar a, cuidar de: look after
elegir: choose
pensar en, pensar: think about
ocuparme de, encargarme de, gestionar, resolver: deal with
hacer ejercicio, hacer deporte: exercise
`,
  words: hurried(`
el, la, los, las, lo, lo de: the
un, una, unos, unas: a
mi, mis: my
nuestr*: our
su, sus: their
y, e: and
o: or
pero: but
con: with
para cenar: for dinner
para comer: for lunch
para desayunar: for breakfast
para, pa, por: for
de, del: of
a, al: to
en: in
sin: without
tras, después de, después del: after
antes de que: before
desde: from
hasta: until
porque, pq, xq: because
no: not
ningún, ninguna: no
es: is
son: are
yo: i
tengo: have
hay: there is
cuando: when
quién: who
demasiado: too
lo de hoy, todo lo de hoy: everything from today
ya lo tengo, ya la tengo, ya los tengo, ya las tengo: is bought
hablé con, he hablado con: i called
leí, me he leído, he terminado de, he terminado, terminé de, terminé, he acabado, acabé, he hecho, hice, he entregado, entregué, he enviado, he mandado, he pagado, pagué, he llamado a, he llamado al, llamé al, llamé a, he leído, he limpiado, limpié, he escrito, he ido al, he ido a, fui al, fui a, acabo de terminar, acabo de hacer: i finished
lo paso a, la paso a, lo paso al, la paso al: is moved to
cocina: kitchen
bici: bike
saqué los billetes: i bought tickets
la llevo el, lo llevo el: is now
he comprado, compré, ya tengo el, ya tengo la, ya tengo los, ya tengo: i bought
capi, capítulo, cap: chapter
todo: everything
mejor: instead
no he terminado, no he hecho, no terminé, no hice, no me ha dado tiempo a hacer, no me dio tiempo a hacer, no he acabado: i did not finish
está hech*, está terminad*, está list*, ya está, hecho, hecha, hechos, hechas, listo, lista, terminado, terminada, acabado, acabada, entregado, pagado, enviado: is done
llevo la mitad de, llevo la mitad del, voy por la mitad de, voy por la mitad del, he hecho la mitad de, he hecho la mitad del, la mitad del, la mitad de: i am half done with
me lo han cambiado, me la han cambiado, lo han cambiado, la han cambiado, se ha movido, se mueve: is moved
se ha cancelado, se cancela, se canceló, está cancelad*, cancelad*, se suspende, se ha suspendido, suspendid*, no hay: is cancelled
lleva más tiempo, va a tardar más, tarda más, me está llevando más tiempo, se está alargando, va para largo: takes longer
necesito {n} horas más para, me faltan {n} horas de, me faltan {n} horas para: i need {n} more hours for
necesito {n}h más para, me faltan {n}h de, me faltan {n}h para: i need another {n}h for
necesito una hora más para, me falta una hora de, me falta una hora para: i need one more hour for
me va a llevar {n} horas más, necesita {n} horas más, va a tardar {n} horas más, tarda {n} horas más: takes {n} more hours
me va a llevar {n}h más, necesita {n}h más, va a tardar {n}h más: takes another {n}h
me va a llevar una hora más, necesita una hora más, va a tardar una hora más: takes one more hour
me va a llevar, me lleva, dura, durará: takes
no queda, no quedan, nos hemos quedado sin, se ha acabado el, se acabó el, se ha acabado la: we are out of
es para el: is due on the
no voy a ir a, no voy a ir al, no voy al, no voy a la, no iré al, no iré a, no puedo ir al, no puedo ir a, no voy a: i am not going to
hoy no voy a, hoy no voy al, hoy no puedo ir a, hoy no puedo ir al, hoy no iré al: today i am not going to
hoy no hay, hoy no tengo: today there is no
me perdí, me he perdido, me salté, me he saltado, he faltado a, falté a, no fui al, no fui a, no he ido al, no he ido a: i missed
no he empezado, sin empezar: i have not started
no estoy, no estaré, estoy fuera, estaré fuera, me voy fuera, estoy de viaje: i am away
estoy de vacaciones: i am on holiday
la semana que viene estoy de vacaciones: i am on holiday next week
hoy no: not today
no tengo tiempo, hoy no tengo tiempo, no me da tiempo, no me da la vida: i have no time
qué hago ahora, qué hago, qué toca ahora, qué toca, qué es lo siguiente, qué sigue, y ahora qué, por dónde empiezo, qué debería hacer, qué tengo que hacer ahora: what is next
cuándo es, para cuándo es, cuándo son, cuándo tengo, a qué hora es, a qué hora tengo, qué día es, qué día tengo, cuándo toca: when is
qué tengo, tengo algo, tengo algo el, qué hay, qué me toca, qué tengo que hacer, qué planes tengo: what do i have
deshaz*, deshacer, anula el último cambio, vuelve atrás: undo that
qué he hecho, qué hice: what did i do
qué hay en, qué tengo en: what is on
qué vence, qué hay que entregar, qué tengo que entregar, qué entregas tengo: what is due
estoy libre, estoy ocupad*, puedo quedar, tengo libre, tengo hueco, tengo un hueco: am i free
cuándo tengo libre, cuándo tengo un hueco, cuándo tengo hueco: when am i free
qué me queda por hacer, qué me queda, qué queda, qué me falta, qué tengo pendiente, cómo voy: what is left
cuánto tiempo, cuánto: how long
estoy agotad*, estoy cansad*, estoy muy cansad*, estoy reventad*, estoy muert*, estoy hech* polvo, estoy fundid*, estoy sin fuerzas, no tengo energía, sin energía, no puedo más, hoy no puedo más, hoy no puedo con nada, no puedo con nada, tengo sueño, me muero de sueño, estoy fatal, agotad*: i am exhausted
estoy desbordad*, estoy agobiad*, estoy saturad*, no doy abasto, no puedo con todo, me supera, me supera todo, todo me supera, es demasiado, tengo demasiadas cosas, tengo mil cosas, demasiadas cosas, tengo demasiado que hacer, qué agobio: i am overwhelmed
no tengo ganas de nada, no tengo ganas, no me apetece nada, no me apetece hacer nada, paso de todo, qué pereza, sin ganas de nada, no quiero hacer nada, hoy no quiero hacer nada, hoy no me apetece nada: i don't want to do anything
mal día, un mal día, día horrible, vaya día, qué día: bad day
me muero de hambre, tengo hambre: i am hungry
me voy a dormir, me voy a la cama: good night
ya estoy despiert*, ya estoy en pie, estoy despiert*: i am up
he dormido mal, he dormido fatal, dormí mal, dormí fatal, no he dormido, no dormí: i slept badly
estoy mal*, estoy enferm*, me encuentro mal: i am sick
estoy estresad*, estoy nervios*, tengo ansiedad: i am stressed
voy media hora tarde: i am 30 minutes late
voy {n} minutos tarde: i am {n} minutes late
voy tarde, llego tarde, voy con retraso, se me ha hecho tarde: i am late
haz el día más ligero, haz hoy más ligero, aligera el día, aligera hoy, hazme el día más fácil, haz el día más fácil: make today easier
aligera mañana, haz mañana más ligero: make tomorrow easier
haz esta semana más ligera, aligera la semana, aligera esta semana, haz la semana más ligera: make this week lighter
planifica las horas que me quedan, planifica las horas que quedan, reorganiza el día, reorganiza mi día: plan the hours i have left
organízame el día, planifica mi día, planifica el día: plan my day
organízame la semana, planifica mi semana, planifica la semana: plan my week
día libre, no trabajo, no curro: day off
de vacaciones, vacaciones: on holiday
no consigo empezar, no me pongo, no soy capaz de empezar, no puedo empezar, estoy bloquead*: i can't get started
puede esperar a, puede esperar al, puede esperar, lo dejo para, la dejo para: can wait until
puedes, podrías, se puede: can you
no puedo, no podré, no voy a poder: i can't
muchas gracias, gracias, perfecto, genial: thanks
próxim*: next
hola, buenas, buenos días, buenas tardes, buenas noches: hello
a la lista de la compra, en la lista de la compra, a la lista de compras, a la compra: to the shopping list
la lista de la compra, lista de la compra, la lista de compras, la lista: the shopping list
añade a la lista, apunta en la lista: add
hoy solo una cosa: just one thing today
solo una cosa, una sola cosa: just one thing
dame: -
de la lista: from the list
solo: just
cosas: things
tengo {n} minutos, solo tengo {n} minutos, me quedan {n} minutos: i have {n} minutes
tengo una hora, solo tengo una hora: i have 1 hour
tengo media hora, tengo media hora libre, solo tengo media hora: i have 30 minutes
quiero descansar, hoy quiero descansar, necesito descansar: i need a rest
me da tiempo a hacer, me da tiempo a: do i have time for
dentista: dentist
médic*, doctor*: doctor
fisio*, rehabilitación: physio
psicólog*, psico, psiquiatra, terapeuta, terapia: therapist
oculista, oftalmólog*, óptica: optician
dermatólog*, dermato: dermatologist
ginecólog*, gine: gynecologist
ortodoncista, ortodoncia: orthodontist
veterinari*: vet
peluquer*, pelu, barbería: hairdresser
cita, hora en, hora con, turno con: appointment
análisis de sangre, analítica, análisis: blood test
entrevista*: interview
reunión*, reu, junta: meeting
videollamada, llamada: call
clase, clases: class
prácticas, laboratorio: lab
tutoría*: tutorial
examen*, exámenes, parcial, oposición: exam
prueba: test
deberes, tarea de, tareas de: homework
trabajo de, trabajo sobre: assignment of
trabajo final: assignment
ensayo con, ensayo de teatro, ensayo del coro, ensayo de coro, ensayo de la banda, ensayo general: rehearsal
ensayo, redacción, comentario de texto: essay
tfg, tfm, tesis: thesis
presentación, exposición: presentation
informe: report
diapositivas, diapos, slides: slides
apuntes: notes
repaso: revision
ejercicio*: exercises
capítulos: chapters
páginas, págs, pág: pages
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
correos, oficina de correos: post office
farmacia: pharmacy
medicación, medicina*, pastilla*: medication
receta: prescription
pasaporte: passport
dni, nie, carnet, cédula: id card
entradas, billete*, boletos: tickets
ropa, colada, lavadora: laundry
plantas, flores: plants
perr*: dog
coche, carro, auto: car
leche: milk
pan: bread
huevos: eggs
queso: cheese
fruta: fruit
verdura*: vegetables
arroz: rice
pollo: chicken
agua: water
tomate*: tomatoes
patatas, papas: potatoes
papel higiénico, papel de baño: toilet paper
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
turno de mañana: morning shift
turno de tarde: evening shift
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
cine, peli, película: movie
concierto: concert
tren: train
vuelo: flight
mamá, mi madre: mum
papá, mi padre: dad
abuela: grandma
abuelo: grandpa
`),
  say: {
    of: 'de',
    Waiting: 'En espera',
    'write down the first three steps': 'anotar los tres primeros pasos',
    Stage: 'Etapa',
    'core concepts': 'conceptos clave',
    'problem sets': 'ejercicios',
    'past papers and weak spots': 'exámenes anteriores y puntos débiles',
    'review and recall': 'repaso y memoria',
    'Kept free': 'Tiempo libre',
    Shift: 'Turno',
    Shopping: 'Compras',
    'Day off': 'Día libre',
    Day: 'Día',
  },
};
