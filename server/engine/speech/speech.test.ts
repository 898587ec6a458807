// What people say in other languages, and what becomes of it. It is Wednesday, 14 October 2026, 10:15 in Berlin.
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { createEngine } from '../index.ts';
import type { Message } from '../types.ts';

/**
 * One engine serves every test here, and each call brings its own clock, locale and plan. The zone
 * decides what day and hour the given instant is. `uid` hands out 'x' each time, so ids are the
 * same from run to run, but they can't tell two items apart: compare items by title, operation or
 * the keys of known work instead.
 */
const engine = createEngine({ zone: 'Europe/Berlin', uid: () => 'x' });
/**
 * Berlin is still on summer time in mid-October, two hours ahead of UTC, so 08:15Z is 10:15 there.
 * The expected values hang on this instant: "tra 20 minuti" has to give 10:35, "en media hora"
 * 10:45 and "za 40 min" 10:55, and "domani" is the 15th. Move it, and relative days, hours and
 * years in the table below move with it.
 */
const now = Date.parse('2026-10-14T08:15:00Z');

/** Each thing by its name, with when it is, how long it takes, or what is bought. */
function read(text: string, locale: string): string[] {
  // The engine is called by the name of a function and a list of its arguments. No `known` is
  // passed, so the sentences of the table are read as if nothing stood in the plan yet. Sentences
  // that need a plan have their own tests further down.
  const result = engine.call('message.fromParse', [text, { now, locale }]);
  // A result without `value` is read as a message with no items. `read` then returns an empty
  // list, and since each row of the table expects at least one thing, such a call shows up as a
  // difference between two lists and not as a type error in this helper.
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // An item may carry an operation, an intent, or a list of things to buy, and what it lacks is
  // undefined. One item gives one string, in the order in which the engine returns them, so a
  // sentence with two things in it gives two strings.
  return items.map(({ intent, list, op }) => {
    // Spreading an undefined intent adds nothing, so an item without one still destructures and
    // keeps the empty title, which the filter below drops. The cast to `Partial` is needed because
    // the kinds of intent don't share all these fields: any of them may be absent, and the code
    // below treats them so.
    const { title, startDate, at, deadline, estimateMin, recurrence } = { title: '', ...intent } as Partial<
      Extract<NonNullable<Message['items'][number]['intent']>, { kind: string }>
    >;
    // A start date hides a deadline. A row that shows a bare day therefore says nothing about
    // whether a deadline was set as well, while "by 2026-10-16" also tells that there is no start
    // date.
    const due = startDate ? undefined : deadline;
    // The frequency comes first and the days of the week after it, counted from 0 for Sunday:
    // Monday and Thursday give "weekly 1 4", "elke zondag" gives "weekly 0", and a rhythm without
    // days is the bare word, such as "daily". Which week of the month is meant isn't printed: the
    // third Tuesday and the second one both read "monthly 2".
    const rhythm = recurrence && [recurrence.freq, ...(recurrence.days ?? [])].join(' ');
    // The order of the parts is fixed, and rows have to be written in it: operation, title, start
    // day, hour, deadline, rhythm, list, length. The hour stands before the deadline, which is why
    // an exam reads "Klausur bio | 12:00 | by 2026-11-10 | -m". Parts that are undefined or empty
    // drop out together with their separator. The length is the exception: it is a string in any
    // case, "-m" when nothing was estimated.
    return [
      op?.action,
      title,
      startDate,
      at,
      due && `by ${due}`,
      rhythm,
      list?.join('+'),
      `${estimateMin ?? '-'}m`,
    ]
      .filter(Boolean)
      .join(' | ');
  });
}

/**
 * A row is a locale, a sentence and one string for each thing expected of it, in the form `read`
 * builds. Dates look ahead of 14 October 2026: "20. Juli" is in 2027, and "do 10" is 10 November
 * because that day of October is over. Whether a limit includes its day depends on the wording:
 * "do piętnastego" gives the 15th, "vor dem 28." gives the 27th, and "antes del 5" gives 4
 * November, yet Dutch "voor 1 maart" keeps 1 March.
 */
const SAID: [locale: string, text: string, ...things: string[]][] = [
  // A sentence's own end is no part of its hour or day
  ['es', 'Cena con Marta el viernes a las 21:30.', 'Cena con Marta | 2026-10-16 | 21:30 | 120m'],
  ['it', 'Riunione venerdì alle 15.', 'Riunione | 2026-10-16 | 15:00 | 60m'],
  ['fr', 'Rendre le livre le 23.', 'Rendre le livre | 2026-10-23 | -m'],
  ['es', 'reunión de 11 a 12 y media con marketing', 'Reunión con marketing | 2026-10-14 | 11:00 | 90m'],
  ['es', 'turno con la psicóloga el jueves 18 hs', 'Turno con la psicóloga | 2026-10-15 | 18:00 | 60m'],
  ['es', 'pilas y un filtro para la aspiradora', 'Compras | pilas+filtro para la aspiradora | -m'],
  ['it', "aiuto Ivo col trasloco dalle 8 all'una", 'Aiuto Ivo col trasloco | 2026-10-14 | 08:00 | 300m'],
  [
    'it',
    "tagliare l'erba buttare i cartoni e potare la siepe",
    "Tagliare l'erba | -m",
    'Buttare i cartoni | -m',
    'Potare la siepe | -m',
  ],
  ['it', 'multa del comune, pagarla entro venerdì', 'Multa del comune, pagarla | by 2026-10-16 | -m'],
  ['it', 'psicologa un mercoledì sì e uno no alle 18', 'Psicologa | 18:00 | weekly 3 | 60m'],
  ['it', 'ridare la felpa a Gio', 'Ridare la felpa a Gio | -m'],
  ['it', 'gita domenica ore 6.45', 'Gita | 2026-10-18 | 06:45 | 60m'],
  ['it', 'aperitivo venerdi 18 in piazza', 'Aperitivo in piazza | 2026-10-16 | 18:00 | 60m'],
  ['it', 'vernice, chiodi da 40, colla', 'Spesa | vernice+chiodi da 40+colla | -m'],
  ['it', 'visita medica 26 novembre ore 10 30', 'Visita medica | 2026-11-26 | 10:30 | 60m'],
  ['it', 'regali di Natale entro l’8 dicembre', 'Regali di Natale | by 2026-12-08 | -m'],
  // A house, a page or an exercise is no hour, and neither are the hours of an office.
  ['it', 'perdita in via Mazzini 12 domani', 'Perdita in via Mazzini 12 | 2026-10-15 | -m'],
  ['it', 'mercatino in piazza Dante 9 novembre', 'Mercatino in piazza Dante | 2026-11-09 | -m'],
  ['it', 'compiti pag 84 n 3 4 5 per venerdì', 'Compiti pag 84 n 3 4 5 | by 2026-10-16 | -m'],
  ['it', 'andare in anagrafe venerdì, aperta 9-12.30', 'Andare in anagrafe | 2026-10-16 | -m'],
  ['it', 'gara il 21 e 22 novembre a Pisa', 'Gara a Pisa | 2026-11-21 | -m', 'Gara a Pisa | 2026-11-22 | -m'],
  ['it', 'collirio alla sera', 'Collirio | daily | -m'],
  ['it', 'pizza alla sera con Marco', 'Pizza con Marco | -m'],
  ['it', 'condominio entro il 5 del mese, sempre', 'Condominio | monthly | -m'],
  ['it', "sistemare il furgone, è un casino, mezz'ora", 'Sistemare il furgone | 30m'],
  ['it', 'riordinare la cantina, è un disastro, due ore', 'Riordinare la cantina | 120m'],
  ['it', 'bonus nido? chiedere al patronato', 'Bonus nido? chiedere al patronato | -m'],
  ['fr', 'virement loyer 620 le 1er de chaque mois', 'Virement loyer 620 | monthly | -m'],
  ['fr', 'réunion 18h 20h', 'Réunion | 2026-10-14 | 18:00 | 120m'],
  ['es', 'hacerme la cama y ventilar', 'Hacerme la cama | -m', 'Ventilar | -m'],
  [
    'es',
    'llamar a Leo y a las 13:30 comida con Elena',
    'Llamar a Leo | 15m',
    'Comida con Elena | 2026-10-14 | 13:30 | 60m',
  ],
  // No word of a name is lost
  [
    'nl',
    'theorie-examen rijbewijs halen voor 1 maart',
    'Theorie-examen rijbewijs halen | by 2027-03-01 | -m',
  ],
  ['nl', 'stuur vrijdag een herinnering aan Jansen', 'Stuur een herinnering aan Jansen | 2026-10-16 | -m'],
  [
    'nl',
    'ik moet het boek "De avonden" uitlezen voor 15 februari',
    'Boek "De avonden" uitlezen | by 2027-02-15 | -m',
  ],
  ['nl', 'ik moet het boek Tachtig jaar oorlog lezen', 'Boek Tachtig jaar oorlog lezen | -m'],
  ['de', 'Erinnerung an Jansen schicken', 'Erinnerung an Jansen schicken | -m'],
  ['nl', 'herinnering: huur betalen', 'Huur betalen | -m'],
  ['de-DE', 'Zahnarzt Dienstag 15 Uhr', 'Zahnarzt | 2026-10-20 | 15:00 | 60m'],
  ['de', 'Kegeln nä. Mittwoch 20h', 'Kegeln | 2026-10-21 | 20:00 | 60m'],
  [
    'de',
    'Kirchenvorstand jeden dritten Dienstag im Monat 20 Uhr',
    'Kirchenvorstand | 20:00 | monthly 2 | 60m',
  ],
  ['de', 'Weiterbildung Samstag 24.10. 8-16', 'Weiterbildung | 2026-10-24 | 08:00 | 480m'],
  ['de', 'Widerspruch einlegen, vier Wochen Frist', 'Widerspruch einlegen | by 2026-11-11 | -m'],
  ['de', 'Apotheke hat bis 18:30 auf, Salbe abholen', 'Salbe abholen | by 2026-10-14 | -m'],
  ['de', 'Mantel in die Reinigung, brauch ihn am Montag', 'Mantel in die Reinigung | by 2026-10-19 | -m'],
  ['de', 'Geschenk für Oma und Opa einpacken', 'Geschenk für Oma und Opa einpacken | -m'],
  ['de', 'Karten für Lena und Paul kaufen', 'Karten für Lena und Paul kaufen | -m'],
  ['de', 'Diktate korrigieren, 27 mal 5 Minuten', 'Diktate korrigieren | 135m'],
  [
    'de',
    'Prüfung am 4.11. 😱 Entwurf 2 Tage vorher abgeben',
    'Prüfung | by 2026-11-04 | -m',
    'Entwurf abgeben | 2026-11-02 | -m',
  ],
  ['de', 'bin um 3 beim Kunden', 'Beim Kunden | 2026-10-14 | 15:00 | 60m'],
  ['de', 'Rechnung an Fam. Weber bis zum 27', 'Rechnung an Fam. Weber | by 2026-10-27 | -m'],
  ['de', 'Müll raus donnerstag abends, immer', 'Müll raus | weekly 4 | -m'],
  ['de', 'Probeessen Mo 12h für 4 Pers', 'Probeessen für 4 Pers | 2026-10-19 | 12:00 | 60m'],
  ['de', 'Müll rausbringen, bevor Mama um 5 kommt', 'Müll rausbringen | by 2026-10-14 | -m'],
  ['de', 'Texte lernen bis zum Gig am 31.', 'Texte lernen | by 2026-10-31 | -m'],
  ['de', 'Urlaubsantrag für Weihnachten einreichen', 'Urlaubsantrag für Weihnachten einreichen | -m'],
  [
    'de',
    'Eltern kommen Samstag, vorher saugen und Torte holen',
    'Eltern kommen | 2026-10-17 | -m',
    'Saugen | by 2026-10-17 | -m',
    'Torte holen | by 2026-10-17 | -m',
  ],
  ['de', 'Wagen zurückgeben bis Freitag sonst zahl ich drauf', 'Wagen zurückgeben | by 2026-10-16 | -m'],
  ['de', 'Mo und Do 17 Uhr Handball, immer', 'Handball | 17:00 | weekly 1 4 | 60m'],
  [
    'de',
    'Lukas vom Training abholen, 18:45 Halle West',
    'Lukas vom Training abholen Halle West | 2026-10-14 | 18:45 | -m',
  ],
  [
    'de',
    'Kino mit Tim Fr 20:15, vorher Essen um 18:30',
    'Kino mit Tim | 2026-10-16 | 20:15 | 120m',
    'Essen | 2026-10-16 | 18:30 | -m',
  ],
  ['de', 'Treffen am Bahnhof um drei viertel 6', 'Treffen am Bahnhof | 2026-10-14 | 17:45 | 60m'],
  ['de', 'Termin morgen 12 Uhr', 'Termin | 2026-10-15 | 12:00 | 60m'],
  ['de', 'Müll rausbringen Oma anrufen', 'Müll rausbringen | -m', 'Oma anrufen | 15m'],
  ['de', 'Milch, Eier und Käse kaufen', 'Einkaufen | Milch+Eier+Käse | -m'],
  ['de', 'Aufsatz schreiben bis Freitag, 1,5 Stunden', 'Aufsatz schreiben | by 2026-10-16 | 90m'],
  ['de', 'jeden Montag um halb acht Yoga', 'Yoga | 07:30 | weekly 1 | 60m'],
  ['de', 'Am 3. November um 14.30 Uhr Termin beim Amt', 'Termin beim Amt | 2026-11-03 | 14:30 | 60m'],
  ['de', 'muell rausbringen heute abend', 'Muell rausbringen | 2026-10-14 | -m'],
  ['de', 'ruf morgen die Krankenkasse an', 'Ruf die Krankenkasse an | 2026-10-15 | 15m'],
  ['de', 'Die Miete muss ich bis Freitag noch überweisen', 'Miete überweisen | by 2026-10-16 | -m'],
  ['de', 'Kapitel 4 und 5 lesen bis Donnerstag', 'Kapitel 4 und 5 lesen | by 2026-10-15 | -m'],
  [
    'de',
    'den Hund um 12 und um 18 Uhr füttern',
    'Hund füttern | 2026-10-14 | 12:00 | -m',
    'Hund füttern | 2026-10-14 | 18:00 | -m',
  ],
  [
    'de',
    'Vorlesung Montag 10 bis 12 und Mittwoch 14-16 Uhr jede Woche',
    'Vorlesung | 10:00 | weekly 1 | 120m',
    'Vorlesung | 14:00 | weekly 3 | 120m',
  ],
  ['de', 'Wohnung aufräumen, bevor meine Eltern am Samstag kommen', 'Wohnung aufräumen | by 2026-10-16 | -m'],
  ['de', 'Netflix kündigen vor dem 28.', 'Netflix kündigen | by 2026-10-27 | -m'],
  ['de', 'Erinner mich heute Abend daran, die Tabletten zu nehmen', 'Tabletten nehmen | 2026-10-14 | -m'],
  ['de', 'Fr. Dr. Meier anrufen', 'Fr. Dr. Meier anrufen | 15m'],
  ['de', 'Miete überweisen immer am ersten', 'Miete überweisen | monthly | -m'],
  [
    'de',
    'Geschenk für Lukas besorgen, der hat Sonntag Geburtstag',
    'Geschenk für Lukas besorgen | by 2026-10-18 | -m',
  ],
  ['de', 'montags bis donnerstags arbeiten 9 bis 17 Uhr', 'Arbeiten | 09:00 | weekly 1 2 3 4 | 480m'],
  ['de', 'Paul um 4 vom Fußball abholen', 'Paul vom Fußball abholen | 2026-10-14 | 16:00 | -m'],
  [
    'de',
    'um 15 Uhr Kita abholen, danach Spielplatz',
    'Kita abholen | 2026-10-14 | 15:00 | -m',
    'Spielplatz | -m',
  ],
  [
    'nl',
    'nachtdienst do t/m vr 23:00-07:00',
    'Nachtdienst | 2026-10-15 | 23:00 | 480m',
    'Nachtdienst | 2026-10-16 | 23:00 | 480m',
  ],
  ['nl', 'kaart voor papa schrijven, hij is de 19e jarig', 'Kaart voor papa schrijven | by 2026-10-19 | -m'],
  ['nl', 'elke vrijdag 15.30 kids ophalen', 'Kids ophalen | 15:30 | weekly 5 | -m'],
  ['de', 'Skat bei Heinz Donnerstag wie immer um 19 Uhr', 'Skat bei Heinz | 2026-10-15 | 19:00 | 60m'],
  [
    'pl',
    'warsztaty 7 i 8 listopada od 10',
    'Warsztaty | 2026-11-07 | 10:00 | 60m',
    'Warsztaty | 2026-11-08 | 10:00 | 60m',
  ],
  ['pl', 'wymaz u pediatry jutro między 7:30 a 9', 'Wymaz u pediatry | 2026-10-15 | 07:30 | 90m'],
  ['de', 'Prüfung in BWL am 12.11.', 'Prüfung BWL | by 2026-11-12 | -m'],
  ['pl', 'w niedziele zawsze brunch o 10', 'Brunch | 10:00 | weekly 0 | 60m'],
  ['pl', 'wyrzucić śmieci zanim mama wróci o 16', 'Wyrzucić śmieci | by 2026-10-14 | -m'],
  ['pl', 'lektura do 26 przeczytać', 'Lektura przeczytać | by 2026-10-26 | -m'],
  ['pl', 'zawieźć jabłka i drabinę oddać Heńkowi', 'Zawieźć jabłka | -m', 'Drabinę oddać Heńkowi | -m'],
  ['pl', 'kupić sznurek, worki na liście, rękawice', 'Zakupy | sznurek+worki na liście+rękawice | -m'],
  ['pl', 'syn ma dentysta w środa za tydzień o 15', 'Syn ma dentysta | 2026-10-21 | 15:00 | 60m'],
  ['pl', 'szkolenie 22 paźdz 8:00-12:00', 'Szkolenie | 2026-10-22 | 08:00 | 240m'],
  ['pl', 'w piątek do 15 wysłać ofertę', 'Wysłać ofertę | by 2026-10-16 | -m'],
  ['pl', 'czw 19 bieganie z grupą', 'Bieganie z grupą | 2026-10-15 | 19:00 | 30m'],
  ['pl', 'wizyta w banku 20 o dziesiątej', 'Wizyta w banku | 2026-10-20 | 10:00 | 60m'],
  ['de', 'Kündigung Fitnessstudio muss bis 31.10. raus', 'Kündigung Fitnessstudio | by 2026-10-31 | 60m'],
  // What nobody's table knows is a verb, too, and what is bought needs no commas.
  ['de', 'Vorlesung nacharbeiten, ca ne stunde', 'Vorlesung nacharbeiten | 60m'],
  ['de', 'hefe mehl vanillezucker puderzucker', 'Einkaufen | hefe+mehl+vanillezucker+puderzucker | -m'],
  ['de', 'Jacke abholen Reinigung', 'Jacke abholen Reinigung | -m'],
  ['de', 'Elternabend 22.10. 19:30 Uhr, Klasse 3b', 'Elternabend Klasse 3b | 2026-10-22 | 19:30 | 60m'],
  ['de', 'ich will 3 mal die woche ins gym', 'Ins gym | weekly | 60m'],
  [
    'de',
    'Geschenk für Papa besorgen, hat am 24. Geburtstag',
    'Geschenk für Papa besorgen | by 2026-10-24 | -m',
  ],
  ['de', 'Netflix kündigen vor dem 20sten', 'Netflix kündigen | by 2026-10-19 | -m'],
  ['de', 'weckruf 6 uhr 15 unter der woche', 'Weckruf | 06:15 | weekdays | 60m'],
  ['de', 'morgen von 9 bis halb 1 uni', 'Uni | 2026-10-15 | 09:00 | 210m'],
  ['de', 'krankengymnastik mo mi fr je 20 min', 'Krankengymnastik | weekly 1 3 5 | -m'],
  ['de', 'Führerschein erneuern, läuft am 2. Dezember ab', 'Führerschein erneuern | by 2026-12-02 | -m'],
  [
    'de',
    'Theater am 5. November 19 Uhr 30, vorher um halb sechs mit Ingrid essen gehen',
    'Theater | 2026-11-05 | 19:30 | 120m',
    'Mit Ingrid essen gehen | 2026-11-05 | 17:30 | -m',
  ],
  ['de', 'Milch ist alle', 'addItems | Einkaufen | -m'],
  ['nl', 'tandarts dinsdag 14u30', 'Tandarts | 2026-10-20 | 14:30 | 60m'],
  ['nl', 'leesclub 2e dinsdag vd maand 20u', 'Leesclub | 20:00 | monthly 2 | 60m'],
  [
    'de',
    'Wohnung putzen, bevor die Schwiegereltern am Sonntag um 15 Uhr kommen',
    'Wohnung putzen | by 2026-10-18 | -m',
  ],
  ['de', 'Zahnarztrechnung bezahlen', 'Zahnarztrechnung bezahlen | -m'],
  ['nl', 'om de week op woensdag bloeddruk meten', 'Bloeddruk meten | weekly 3 | -m'],
  ['es', 'veterinario con Luna lunes 6 de la tarde', 'Veterinario con Luna | 2026-10-19 | 18:00 | 60m'],
  ['fr', 'dermato 3 déc 16h20', 'Dermato | 2026-12-03 | 16:20 | 60m'],
  ['nl', 'zwemmen elke zondag 9 uur', 'Zwemmen | 09:00 | weekly 0 | 60m'],
  // Each is an "exam" in English, and has its own name all the same
  // What is said better in the same breath
  ['de', 'milch holen, mama anrufen, ach ne mama doch nicht', 'Milch holen | milch | -m'],
  ['de', 'mama anrufen, ach ne mama doch nicht', 'tell | ok | -m'],
  [
    'de',
    'treffen mit lisa um 5, ne warte, um 6 in der bib',
    'Treffen mit lisa in der bib | 2026-10-14 | 18:00 | 60m',
  ],
  ['de', 'klausur bio am 10. november um 10, äh nee um 12', 'Klausur bio | 12:00 | by 2026-11-10 | -m'],
  ['de', 'am 27.11. um 10 schreib ich statistik', 'Klausur statistik | 10:00 | by 2026-11-27 | -m'],
  ['de', 'samstags arbeite ich von 10 bis 16 uhr im café', 'Arbeit im café | 10:00 | weekly 6 | 360m'],
  ['de', 'hausarbeit abgeben, so 4 stunden bestimmt noch', 'Hausarbeit abgeben | 240m'],
  [
    'de',
    'in den nächsten vier wochen drei klausuren. mathe am 27. oktober um 10 und bio am 3. november um 14 uhr',
    'Mathe | 10:00 | by 2026-10-27 | -m',
    'Bio | 14:00 | by 2026-11-03 | -m',
  ],
  [
    'de',
    'Matheklausur am 20. Juli, Physikklausur am 22. Juli und Biologieklausur am 24. Juli',
    'Matheklausur | by 2027-07-20 | -m',
    'Physikklausur | by 2027-07-22 | -m',
    'Biologieklausur | by 2027-07-24 | -m',
  ],
  [
    'de',
    'Matheklausur am Freitag\nPhysikklausur am Freitag',
    'Matheklausur | by 2026-10-16 | -m',
    'Physikklausur | by 2026-10-16 | -m',
  ],
  [
    'de',
    'Klausur Psychologie am 21. Juli um 14 Uhr, Physikklausur am 23. Juli um 9 Uhr',
    'Klausur Psychologie | 14:00 | by 2027-07-21 | -m',
    'Physikklausur | 09:00 | by 2027-07-23 | -m',
  ],
  [
    'nl',
    'Wiskundetentamen op 20 juli, biologietentamen op 24 juli',
    'Wiskundetentamen | by 2027-07-20 | -m',
    'Biologietentamen | by 2027-07-24 | -m',
  ],
  [
    'pl',
    'Egzamin matematyka 20 lipca o 9, egzamin psychologia 22 lipca o 14',
    'Egzamin matematyka | 09:00 | by 2027-07-20 | -m',
    'Egzamin psychologia | 14:00 | by 2027-07-22 | -m',
  ],
  ['de', 'Klausur Analysis 2 am Freitag um 10 Uhr', 'Klausur Analysis 2 | 2026-10-16 | 10:00 | 60m'],
  ['de', 'Ich muss um 18 Uhr aufhören', 'dayEnd | Tag | -m'],
  [
    'de',
    'Englisch Essay 500 Wörter, Donnerstag abgeben',
    'Englisch Essay 500 Wörter abgeben | 2026-10-15 | 240m',
  ],
  [
    'de',
    'Lerngruppe jeden Di und Do um 17 Uhr in der Bib',
    'Lerngruppe in der Bib | 17:00 | weekly 2 4 | 60m',
  ],
  [
    'de',
    'Vorstellungsgespräch Montag, 19.10., 13 Uhr per Teams',
    'Vorstellungsgespräch per Teams | 2026-10-19 | 13:00 | -m',
  ],
  ['de', 'Muss am Montag um 8 in der Berufsschule sein', 'In der Berufsschule | 2026-10-19 | 08:00 | 60m'],
  ['nl', 'Uitvaart tante Jo vrijdag 11.00 uur', 'Uitvaart tante Jo | 2026-10-16 | 11:00 | 60m'],
  ['nl', 'oefenexamen maken zaterdag 3 uur lang', 'Oefenexamen maken | 2026-10-17 | 180m'],
  ['nl', 'Lea heeft woensdag zwemdiploma', 'Lea zwemdiploma | 2026-10-21 | -m'],
  ['de', 'Call the dentist tomorrow', 'Call the dentist | 2026-10-15 | 15m'],
  ['fr-FR', 'rdv médecin jeudi à 9h30', 'Rdv médecin | 2026-10-15 | 09:30 | 60m'],
  ['fr', 'demain 10 h coiffeur', 'Coiffeur | 2026-10-15 | 10:00 | 30m'],
  ['fr', 'demain 2h de maths', 'Maths | 2026-10-15 | 120m'],
  ['fr', 'Acheter du lait, des œufs et du pain', 'Courses | lait+œufs+pain | -m'],
  ['fr', 'faut que je paye le loyer avant le 5', 'Paye le loyer | by 2026-11-04 | -m'],
  ['fr', 'dissert à rendre vendredi, environ 6 heures', 'Dissert | by 2026-10-16 | 360m'],
  ['fr', "cours d'anglais tous les lundis de 18h à 19h30", "Cours d'anglais | 18:00 | weekly 1 | 90m"],
  ['fr', 'Stage de voile du 6 au 10 juillet', 'Stage de voile | 2027-07-06 | -m'],
  ['fr', 'diner avec Sophie ce week end', 'Diner avec Sophie | 2026-10-17 | 120m'],
  ['fr', "payer la facture d'électricité apres demain", "Payer la facture d'électricité | 2026-10-16 | -m"],
  [
    'fr',
    'Salle de sport trois fois par semaine, et dentiste mardi à 15 h',
    'Salle de sport | weekly | 60m',
    'Dentiste | 2026-10-20 | 15:00 | 60m',
  ],
  ['fr', 'appeler le 06.12.34.56.78 demain', 'Appeler le 06.12.34.56.78 | 2026-10-15 | 15m'],
  ['fr', 'réu copil mercredi 11h-12h', 'Réu copil | 2026-10-14 | 11:00 | 60m'],
  ['fr', 'réveil 6h30 demain', 'Réveil | 2026-10-15 | 06:30 | -m'],
  ['fr', 'porter le téléphone à réparer', 'Porter le téléphone à réparer | -m'],
  ['fr', 'standup 9 h 45 du lundi au jeudi', 'Standup | 09:45 | weekly 1 2 3 4 | 30m'],
  ['fr', 'match dimanche 11h à Créteil', 'Match à Créteil | 2026-10-18 | 11:00 | 60m'],
  ['fr', 'vérifier si mon passeport est encore valable', 'Vérifier si mon passeport est encore valable | -m'],
  // A long name is measured in its own words.
  ['fr', "appeler l'assurance pour le dégât des eaux", "Appeler l'assurance pour le dégât des eaux | 15m"],
  // A verb that no entry knows begins a thought of its own.
  [
    'fr',
    'acheter du pain et purger les radiateurs',
    'Acheter du pain | pain | -m',
    'Purger les radiateurs | -m',
  ],
  ['fr', "j'ai judo jeudi", 'Judo | 2026-10-15 | 60m'],
  ['fr', 'Call the dentist tomorrow', 'Call the dentist | 2026-10-15 | 15m'],
  ['it-IT', 'dentista martedì alle 15', 'Dentista | 2026-10-20 | 15:00 | 60m'],
  ['it', 'domani devo andare dal dentista alle 16.30', 'Andare dal dentista | 2026-10-15 | 16:30 | 60m'],
  ['it', 'comprare del latte, delle uova e un po’ di pane', 'Spesa | latte+uova+pane | -m'],
  ['it', 'cena con Giulia sabato alle 8 e mezza', 'Cena con Giulia | 2026-10-17 | 20:30 | 120m'],
  ['it', "correggere l'articolo, un'ora e mezza", "Correggere l'articolo | 90m"],
  ['it', 'tesina entro venerdi, circa 6 ore', 'Tesina | by 2026-10-16 | 360m'],
  ['it', 'yoga il lunedì sera', 'Yoga | weekly 1 | 60m'],
  // One Thursday, and not every one.
  ['it', 'Riunione di giovedì alle 9 e un quarto', 'Riunione | 2026-10-15 | 09:15 | 60m'],
  ['it', 'calcetto ogni martedì e giovedì dalle 18:30 alle 20', 'Calcetto | 18:30 | weekly 2 4 | 90m'],
  ['it', 'ricordami tra 20 minuti di spegnere il forno', 'Spegnere il forno | 2026-10-14 | 10:35 | -m'],
  ['it', 'fare la lavatrice e stirare', 'Fare la lavatrice | 30m', 'Stirare | -m'],
  ['it', 'ho bisogno di comprare le scarpe', 'Comprare le scarpe | -m'],
  // "È" is no "e": a meeting that is at five, and no second thing.
  ['it', 'La riunione con Paolo è domani alle 17', 'Riunione con Paolo | 2026-10-15 | 17:00 | 60m'],
  ['it', 'turno sabato 8-14', 'Turno | 2026-10-17 | 08:00 | 360m'],
  ['it', 'visita alle 16 e 10 domani', 'Visita | 2026-10-15 | 16:10 | 60m'],
  ['it', "ricordami tra un'ora di chiamare Gigi", 'Chiamare Gigi | 2026-10-14 | 11:15 | 15m'],
  ['it', 'cambiare gestore gas entro novembre', 'Cambiare gestore gas | by 2026-11-30 | -m'],
  ['it', 'fisioterapia lunedì e giovedì alle 17 per 5 settimane', 'Fisioterapia | 17:00 | weekly 1 4 | 60m'],
  [
    'it',
    'domani devo andare in posta e alle 18 ho la riunione dei genitori',
    'Andare in posta | 2026-10-15 | -m',
    'Riunione dei genitori | 2026-10-15 | 18:00 | 60m',
  ],
  [
    'it',
    'rivedere il contratto prima della firma di lunedì alle 10',
    'Rivedere il contratto | by 2026-10-19 | -m',
  ],
  ['it', 'visita domani dalle 14.30 alle 16.15', 'Visita | 2026-10-15 | 14:30 | 105m'],
  ['it', 'leggere pagine 10-15', 'Leggere pagine 10-15 | -m'],
  ['it', 'Call the dentist tomorrow', 'Call the dentist | 2026-10-15 | 15m'],
  ['es-ES', 'dentista el martes a las 5 de la tarde', 'Dentista | 2026-10-20 | 17:00 | 60m'],
  ['es', 'comprar leche, huevos, pan y queso', 'Compras | leche+huevos+pan+queso | -m'],
  ['es', 'tengo q hacer la renta mañana x la mañana', 'Hacer la renta | 2026-10-15 | 120m'],
  [
    'es',
    'redacción de historia para el viernes, unas 3 horas',
    'Redacción de historia | by 2026-10-16 | 180m',
  ],
  ['es', 'clase de inglés todos los miércoles de 18 a 19:30', 'Clase de inglés | 18:00 | weekly 3 | 90m'],
  ['es', 'entrevista el lunes a las dos menos cuarto', 'Entrevista | 2026-10-19 | 13:45 | 60m'],
  ['es', 'llamar a la gestoría antes de las tres', 'Llamar a la gestoría | by 2026-10-14 | 15m'],
  ['es', 'peluquería sábado 11', 'Peluquería | 2026-10-17 | 11:00 | 30m'],
  ['es', 'cita médico jueves 22 10:40', 'Cita médico | 2026-10-22 | 10:40 | 60m'],
  [
    'es',
    'llevar la ropa al tinte y recogerla el sábado',
    'Llevar la ropa al tinte | -m',
    'Recogerla | 2026-10-17 | -m',
  ],
  ['es', 'Consulta, mañana 15 de octubre, 9:50 h.', 'Consulta | 2026-10-15 | 09:50 | 60m'],
  ['es', 'renovar el carnet, caduca el 2 de diciembre', 'Renovar el carnet | by 2026-12-02 | -m'],
  ['es', 'hacerle un bizum a Cris, 18,50', 'Hacerle un bizum a Cris, 18,50 | -m'],
  ['es', 'pagar el alquiler antes del 5', 'Pagar el alquiler | by 2026-11-04 | -m'],
  ['es', 'llamar a la abuela en media hora', 'Llamar a la abuela | 2026-10-14 | 10:45 | 15m'],
  ['es', 'turno de noche el viernes de 22 a 6', 'Turno de noche | 2026-10-16 | 22:00 | 480m'],
  ['es', 'no queda leche', 'addItems | Compras | -m'],
  ['es', 'el primer lunes de cada mes reunión de vecinos', 'Reunión de vecinos | monthly 1 | 60m'],
  [
    'es',
    'poner una lavadora esta noche, limpiar la cocina el sábado',
    'Poner una lavadora | 2026-10-14 | 30m',
    'Limpiar la cocina | 2026-10-17 | -m',
  ],
  ['es', 'Call the dentist tomorrow', 'Call the dentist | 2026-10-15 | 15m'],
  ['nl-NL', 'tandarts dinsdag 15 uur', 'Tandarts | 2026-10-20 | 15:00 | 60m'],
  ['nl', 'kapper vrijdagmiddag half 3', 'Kapper | 2026-10-16 | 14:30 | 30m'],
  ['nl', 'Vanmiddag om 5 voor half 4 bellen met de bank', 'Bellen met de bank | 2026-10-14 | 15:25 | 15m'],
  ['nl', 'melk, eieren en brood kopen', 'Boodschappen | melk+eieren+brood | -m'],
  ['nl', 'essay vrijdag af, ongeveer 6 uur', 'Essay | by 2026-10-16 | 360m'],
  ['nl', 'De huur moet ik nog betalen', 'Huur betalen | -m'],
  ['nl', 'haal morgen het pakketje op', 'Haal het pakketje op | 2026-10-15 | -m'],
  ['nl', 'elke maandag en woensdag college van 10 tot 1', 'College | 10:00 | weekly 1 3 | 180m'],
  ['nl', 'tandarts 15-12 om 9 uur', 'Tandarts | 2026-12-15 | 09:00 | 60m'],
  ['nl', 'hond naar de dierenarts ma 9:30', 'Hond naar de dierenarts | 2026-10-19 | 09:30 | 60m'],
  // What is trained on two days is trained every week, and what is done on three
  ['nl', 'maandag en woensdag sporten om 18:30', 'Sporten | 18:30 | weekly 1 3 | 60m'],
  ['es', 'sacar la basura martes, jueves y sábado', 'Sacar la basura | weekly 2 4 6 | -m'],
  ['es', 'dentista del niño martes 5 menos cuarto', 'Dentista del niño | 2026-10-20 | 16:45 | 60m'],
  ['es', 'hoy entro a trabajar a las 3 y salgo a las 11', 'Entro a trabajar | 2026-10-14 | 15:00 | 480m'],
  ['es', 'recoger a Leo a las 3:15', 'Recoger a Leo | 2026-10-14 | 15:15 | -m'],
  ['es', 'taxi el jueves 22 a las 5:45', 'Taxi | 2026-10-22 | 05:45 | 60m'],
  ['es', 'entrevista el miercoles q viene a las 11', 'Entrevista | 2026-10-21 | 11:00 | 60m'],
  ['es', 'arreglar el grifo que me trae loco', 'Arreglar el grifo que me trae loco | -m'],
  [
    'nl',
    'Dinsdag de 27e controle oogarts om tien over half drie.',
    'Controle oogarts | 2026-10-27 | 14:40 | 60m',
  ],
  [
    'nl',
    'Vlees bestellen bij de slager, uiterlijk vrijdag',
    'Vlees bestellen bij de slager | by 2026-10-16 | -m',
  ],
  ['nl', 'kaas gesneden, hummus en 2 stokbrood', 'Boodschappen | kaas gesneden+hummus+2 stokbrood | -m'],
  ['nl', 'schoenen voor Yara, ze heeft maat 31', 'Schoenen voor Yara, ze heeft maat 31 | -m'],
  [
    'nl',
    'Schoonzoon vragen of hij de dakgoot wil schoonmaken',
    'Schoonzoon vragen of hij de dakgoot schoonmaken | -m',
  ],
  ['nl', 'morgen trein 8.04 naar Utrecht', 'Trein naar Utrecht | 2026-10-15 | 08:04 | 60m'],
  ['nl', 'over 10 minuten vergadering', 'Vergadering | 2026-10-14 | 10:25 | 60m'],
  ['nl', 'op de 1e van de maand huur betalen', 'Huur betalen | monthly | -m'],
  ['nl', 'kapper vrijdagmiddag 3 uur', 'Kapper | 2026-10-16 | 15:00 | 30m'],
  ['nl', 'werken morgenochtend 2 uur', 'Werken | 2026-10-15 | 120m'],
  ['nl', 'yoga zaterdag 19:00 tot kwart over 8', 'Yoga | 2026-10-17 | 19:00 | 75m'],
  ['nl', 'klant terugbellen voor vijven', 'Klant terugbellen | by 2026-10-14 | 15m'],
  ['nl', 'uren doorgeven ten laatste den 20e', 'Uren doorgeven | by 2026-10-20 | -m'],
  ['nl', 'elke avond om 10 uur magnesium', 'Magnesium | 22:00 | daily | 60m'],
  ['nl', "schoolfoto's bestellen kan nog tot vrijdag", "Schoolfoto's bestellen | by 2026-10-16 | -m"],
  ['nl', 'Truus bellen, die is woensdag aan haar heup geopereerd', 'Truus bellen | 15m'],
  ['nl', 'fiets naar de maker, woensdag weer ophalen', 'Fiets naar de maker ophalen | 2026-10-21 | -m'],
  ['nl', 'verslag inleveren ma voor 23:59', 'Verslag inleveren | by 2026-10-19 | -m'],
  ['nl', 'training ma wo vr na school', 'Training | weekly 1 3 5 | 60m'],
  [
    'nl',
    'boekhouder zijn papieren geven voor vrijdag',
    'Boekhouder zijn papieren geven | by 2026-10-16 | -m',
  ],
  ['nl', 'ma bellen om 4 uur', 'Ma bellen | 2026-10-14 | 16:00 | 15m'],
  ['nl', 'toets Frans donderdag, hoofdstuk 3 t/m 5', 'Toets Frans hoofdstuk 3 t/m 5 | 2026-10-15 | -m'],
  ['nl', 'taart bestellen voor zaterdag 14 personen', 'Taart bestellen 14 personen | by 2026-10-17 | -m'],
  ['nl', 'Call the dentist tomorrow', 'Call the dentist | 2026-10-15 | 15m'],
  ['pl-PL', 'Dentysta wtorek 15', 'Dentysta | 2026-10-20 | 15:00 | 60m'],
  ['pl', 'w piątek 10 km biegu', '10 km biegu | 2026-10-16 | -m'],
  ['pl', 'lek o 22 codziennie', 'Lek | 22:00 | daily | 10m'],
  ['pl', 'muszę kupić mleko, jajka i chleb', 'Zakupy | mleko+jajka+chleb | -m'],
  ['pl', 'oddac sprawozdanie do srody, 1,5h', 'Oddac sprawozdanie | by 2026-10-21 | 90m'],
  ['pl', '2h matmy jutro po południu', 'Matma | 2026-10-15 | 120m'],
  ['pl', 'odebrać dzieci o wpół do czwartej', 'Odebrać dzieci | 2026-10-14 | 15:30 | -m'],
  ['pl', 'trening w poniedziałki i czwartki 17', 'Trening | 17:00 | weekly 1 4 | 60m'],
  ['pl', 'wizyta kontrolna 5.11 o 8.15', 'Wizyta kontrolna | 2026-11-05 | 08:15 | 60m'],
  ['pl', 'czynsz do piętnastego', 'Czynsz | by 2026-10-15 | -m'],
  ['pl', 'praca od 9 do 17 od poniedziałku do piątku', 'Praca | 09:00 | weekdays | 480m'],
  [
    'pl',
    'Rozmowa o pracę w poniedziałek o 14, dzień wcześniej godzina przygotowań',
    'Rozmowa o pracę | 2026-10-19 | 14:00 | 60m',
    'Przygotowania | 2026-10-18 | 60m',
  ],
  ['pl', 'Call the dentist tomorrow', 'Call the dentist | 2026-10-15 | 15m'],
  ['pl', 'w czwartek na ósmą do pracy', 'Praca | 2026-10-15 | 08:00 | 60m'],
  ['pl', 'za tydzień w środę usg o wpół do dziewiątej', 'Usg | 2026-10-21 | 08:30 | 60m'],
  ['pl', 'antybiotyk co 12h', 'Antybiotyk | daily | -m'],
  [
    'pl',
    'ziemniaki, śmietana 18, mleko bezlaktozowe 2x',
    'Zakupy | ziemniaki+śmietana 18+mleko bezlaktozowe 2x | -m',
  ],
  ['pl', 'codziennie 10 przysiadów', '10 przysiadów | daily | -m'],
  ['pl', 'manicure 29.10 16.00', 'Manicure | 2026-10-29 | 16:00 | 60m'],
  ['es', 'el último viernes de mes cena de amigos', 'Cena de amigos | monthly 5 | 120m'],
  ['es', 'domingo mañana misa', 'Misa | 2026-10-18 | 60m'],
  ['es', 'Recoger las medicinas, la ventanilla abre de 8 a 15 h', 'Recoger las medicinas | -m'],
  // A number that may be an hour or a day is neither, and so is one of several pages
  ['pl', 'posprzątać do 20', 'Posprzątać do 20 | -m'],
  ['pl', 'wnioski oddać przed 20', 'Wnioski oddać | by 2026-10-19 | -m'],
  ['pl', 'zadzwonić do taty przed 20', 'Zadzwonić do taty | by 2026-10-14 | 15m'],
  ['pl', 'przelać 250 na obóz do 15', 'Przelać 250 na obóz | by 2026-10-15 | -m'],
  ['pl', 'zapłacić czynsz 1800 do 10', 'Zapłacić czynsz 1800 | by 2026-11-10 | -m'],
  ['pl', 'zad 5 6 7 na jutro', 'Zad 5 6 7 | by 2026-10-15 | -m'],
  ['pl', 'słówka, po 5 dziennie', 'Słówka, po 5 dziennie | daily | -m'],
  ['pl', 'zadzwonić do urzędu, odbierają między 10 a 12', 'Zadzwonić do urzędu | 15m'],
  ['pl', 'jutro pracuję od 14 do północy', 'Praca | 2026-10-15 | 14:00 | 600m'],
  // What has another day is no note
  [
    'pl',
    'klej, bibuła, kasztany nazbierać z dziećmi',
    'Klej | -m',
    'Bibuła | -m',
    'Kasztany nazbierać z dziećmi | -m',
  ],
  [
    'pl',
    'karta wygasa w lutym, zdjęcie zrobić do piątku',
    'Karta wygasa | 2027-02-01 | -m',
    'Zdjęcie zrobić | by 2026-10-16 | -m',
  ],
  ['pl', 'anulować abonament przed 28', 'Anulować abonament | by 2026-10-27 | -m'],
  ['es', 'llamar a las 5', 'Llamar | 2026-10-14 | 17:00 | 15m'],
  ['es', 'Mamografía, martes 10 de noviembre, 12.05', 'Mamografía | 2026-11-10 | 12:05 | 60m'],
  ['pl', 'iść na 18 na siłownię', 'Iść na siłownię | 2026-10-14 | 18:00 | 60m'],
  ['pl', 'za 40 min tramwaj', 'Tramwaj | 2026-10-14 | 10:55 | -m'],
  ['es', 'leche huevos y tortillas', 'Compras | leche+huevos+tortillas | -m'],
  ['pl', 'zgrabić liście i schować meble', 'Zgrabić liście | -m', 'Schować meble | -m'],
  [
    'pl',
    'jutro o 12 i w piątek o 9 rehabilitacja',
    'Rehabilitacja | 2026-10-15 | 12:00 | 60m',
    'Rehabilitacja | 2026-10-16 | 09:00 | 60m',
  ],
  ['fr', 'mar et jeu 17h30 basket', 'Basket | 2026-10-15 | 17:30 | 60m', 'Basket | 2026-10-20 | 17:30 | 60m'],
  ['fr', 'aller la voir demain après-midi vers 2h', 'Aller la voir | 2026-10-15 | 14:00 | -m'],
  [
    'fr',
    "préparer la sortie au musée, c'est le 6 novembre",
    'Préparer la sortie au musée | by 2026-11-06 | -m',
  ],
  [
    'fr',
    'travailler le violon 45 minutes par jour sauf le dimanche',
    'Travailler le violon | weekly 1 2 3 4 5 6 | -m',
  ],
  [
    'fr',
    'abonnement à résilier, navigo à renouveler',
    'Abonnement à résilier | -m',
    'Navigo à renouveler | -m',
  ],
  ['fr', "faut que jappelle l'école lundi", "Jappelle l'école | 2026-10-19 | 15m"],
  ['fr', "demander à Paul s'il est là samedi", "Demander à Paul s'il est là samedi | -m"],
  [
    'fr',
    "ramasser les feuilles s'il fait beau samedi",
    "Ramasser les feuilles s'il fait beau | 2026-10-17 | -m",
  ],
  [
    'fr',
    'madame Petit 8h, madame Roux 10h30 demain',
    'Madame Petit | 2026-10-15 | 08:00 | 60m',
    'Madame Roux | 2026-10-15 | 10:30 | 60m',
  ],
  ['fr', 'chargement demain 4h du mat', 'Chargement | 2026-10-15 | 04:00 | 60m'],
  ['fr', "refaire la carte grise, j'ai un mois pour le faire", 'Refaire la carte grise | by 2026-11-13 | -m'],
  ['fr', "foot à 19h ce soir jusqu'à 21h", 'Foot | 2026-10-14 | 19:00 | 120m'],
  // A name that means something in German stays a name in English.
  ['en', 'Write to Mo about die casting', 'Write to Mo about die casting | -m'],
];

// These sentences stand apart from the table because what counts is that no work comes of them.
// The first even has a day and a verb in it, "mañana madrugo", and only its question marks keep it
// from being a plan for tomorrow.
test.each([
  ['es', '¿mañana madrugo?'],
  ['es', 'me duele la cabeza un montón'],
  ['es', 'uf, hoy estoy reventada'],
])('no work comes of a question or a feeling: %s: %s', (locale, text) => {
  // `known` is declared further down the module. That works because the callback runs only after
  // the whole module has been evaluated; reading it directly at this level, above its declaration,
  // would throw. The spread makes an ordinary array of the readonly tuple and leaves the shared
  // one alone.
  const result = engine.call('message.fromParse', [text, { now, locale, known: [...known] }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // An item counts as work unless it is an answer (`tell`) or is marked as advice. One with
  // neither mark, such as a plain intent, stays in the filtered list, and the comparison with an
  // empty list then prints the whole item that shouldn't be there.
  expect(items.filter(({ op, planner }) => op?.action !== 'tell' && planner !== 'advice')).toEqual([]);
});

/**
 * The plan that several tests share, seen from Wednesday the 14th: a task for today without an
 * hour, a weekly thing tomorrow at 18:00 and an event next Tuesday at 15:00. The keys are what
 * operations point to, and the tests below expect them by name. Other tests rely on their
 * sentences meaning none of these three, so a fourth entry, or another name, can change results
 * there too. `as const` makes it readonly, hence the copies made at each call.
 */
const known = [
  { key: 'essay', sort: 'task', name: 'Hausarbeit schreiben', day: '2026-10-14' },
  { key: 'yoga', sort: 'week', name: 'Yoga', day: '2026-10-15', at: '18:00' },
  { key: 'dentist', sort: 'event', name: 'Zahnarzt', day: '2026-10-20', at: '15:00' },
] as const;

// A row is the sentence, the operation expected and the key of the work it is about. An undefined
// key stands for a question that concerns no single thing, such as what to do now. Yoga is planned
// for the 15th, and the row that says "heute" must find it all the same, though today is the 14th.
// The row about Thursday must move the dentist, who is known for the 20th, and not plan a second
// one.
test.each([
  ['Hausarbeit ist schon fertig', 'done', 'essay'],
  ['Yoga fällt morgen aus', 'miss', 'yoga'],
  ['ich schaffe Yoga heute nicht', 'miss', 'yoga'],
  ['Zahnarzt auf Donnerstag verschieben', 'put', 'dentist'],
  ['Wann ist der Zahnarzt?', 'tell', 'dentist'],
  ['Was soll ich jetzt machen?', 'tell', undefined],
  ['muss ich morgen früh raus?', 'tell', undefined],
])('what is said of known work: %s', (text, action, key) => {
  // The locale is fixed here because all the sentences are German and so are the names in the
  // shared plan, which leaves the matching of names across languages to another test.
  const result = engine.call('message.fromParse', [text, { now, locale: 'de', known: [...known] }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // Not every operation has `keys`, so the `in` check comes before they are read, and one without
  // them gives undefined. Only the first key is compared. The outer list holds a single pair, so a
  // second item fails the test even if the first is right, and an item that is new work would show
  // as two undefined values.
  expect(items.map(({ op }) => [op?.action, op && 'keys' in op ? op.keys[0] : undefined])).toEqual([
    [action, key],
  ]);
});

// Many of these sentences hold words that elsewhere make work: a weekday in "je suis occupé jeudi
// ?", a meeting in "la réunion de demain", tomorrow in "montre-moi demain matin". What has to win
// is that somebody asks for something or tells how they are.
test.each([
  ['fr', "j'ai froid"],
  ['fr', "j'ai encore tout oublié"],
  ['fr', 'je suis occupé jeudi ?'],
  ['fr', 'la réunion de demain est à quelle heure ?'],
  ['it', 'ho il morale a terra'],
  ['it', 'domani è pieno?'],
  ['it', 'Riepilogo della settimana per favore'],
  ['de', 'und morgen?'],
  ['nl', 'ik stel alles uit'],
  ['nl', 'zo trots op mezelf vandaag'],
  ['nl', 'keelpijn en snipverkouden'],
  ['es', 'tengo la cabeza como un bombo'],
  ['fr', 'montre-moi demain matin'],
])('how somebody is, and what they ask, is no work (%s: %s)', (locale, text) => {
  // The shared plan goes along, with something in it for today and for tomorrow. So "und morgen?"
  // has a day to ask about, and must come back as a question about it, without any change to the
  // work that stands there.
  const result = engine.call('message.fromParse', [text, { now, locale, known: [...known] }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // This asks for more than the test of questions and feelings above: there must be exactly one
  // item, and it must be an answer. An empty message doesn't pass, and neither does an answer with
  // a piece of work beside it.
  expect(items.map(({ op }) => op?.action)).toEqual(['tell']);
});

// Small words name nothing, what goes on without a name is about what was named last, and English names are found, too.
test.each([
  ['es', 'No puedo ir a la piscina mañana', ['Escribir el acta de la comunidad', 'Piscina'], ['Piscina']],
  ['es', 'el sintrom lo quiero a las nueve', ['Escribir el acta de la comunidad', 'Sintrom'], ['Sintrom']],
  ['es', 'el acta la tengo a medias, la acabo el sábado', ['Escribir el acta', 'Gym'], ['Escribir el acta']],
  ['it', 'fatto metà preventivo, resto domani sera', ['Preventivo', 'Palestra'], ['Preventivo']],
  ['fr', 'le dentiste est annulé', ['Ranger le garage', 'Dentist'], ['Dentist']],
])('which of the things is meant: %s: %s', (locale, text, names, meant) => {
  // This plan takes the place of the shared one inside the callback. The name doubles as the key,
  // so the keys in an operation can be compared with the names in the row directly. Sort and day
  // are the same for all entries, which leaves the name as the only thing that can tell them
  // apart.
  const known = names.map((name) => ({ key: name, sort: 'task', name, day: '2026-10-16' }));
  const result = engine.call('message.fromParse', [text, { now, locale, known }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // Keys are gathered from all items, and the set drops repeats, since one sentence may say two
  // things of the same work: "la tengo a medias, la acabo el sábado" speaks of it twice. A set
  // keeps the order of first mention. Which operation was chosen isn't compared here, only what it
  // is about. In the French row "dentiste" has to lead to the entry named "Dentist".
  expect([...new Set(items.flatMap(({ op }) => (op && 'keys' in op ? op.keys : [])))]).toEqual(meant);
});

// The shared plan is sent along, but none of these sentences names the essay, the yoga or the
// dentist. The danger is in phrases like "moet voor eind oktober" or "duurt zeker 2 uur", which
// could just as well set the deadline or the length of something that is already there.
test('a deadline, a length or a stretch of time of nothing that is known is of something new', () => {
  // All the sentences run inside one test, so the first that fails ends the loop and those after
  // it aren't tried. The German one falls on the day of the yoga in the plan, and still must not
  // be taken as a change to it.
  for (const [locale, text] of [
    ['nl', 'btw aangifte moet voor eind oktober'],
    ['nl', 'vandaag sollicitatiebrief schrijven, duurt zeker 2 uur'],
    ['pl', 'nocka dziś 22-6'],
    ['de', 'morgen von 9 bis 12 lernen'],
  ]) {
    const result = engine.call('message.fromParse', [text, { now, locale, known: [...known] }]);
    const { items } = ('value' in result ? result.value : { items: [] }) as Message;
    // Only the number of items is checked. The mapping to an operation's name or, without one, to
    // a title is there for the message on failure, which then shows what was read instead of whole
    // items.
    expect(items.map(({ op, intent }) => op?.action ?? intent?.title)).toHaveLength(1);
    // The line above throws unless there is exactly one item, so the `!` on the first one holds.
    // An undefined operation is what marks the item as new work and not as a change to known work.
    expect(items[0]!.op).toBeUndefined();
  }
});

// What has a day, an hour or a rhythm of its own is seldom a remark, and nothing is moved that isn't there.
test.each([
  ['fr', 'livraison du canapé le 23 dans la matinée', 'Livraison du canapé'],
  ['it', 'il lunedì e il giovedì smart working', 'Smart working'],
  ['es', 'mañana tengo que ir a urgencias a las 10', 'Ir a urgencias'],
  ['fr', 'Vérifier si mon passeport est encore valable', 'Vérifier si mon passeport est encore valable'],
])('new work beside a plan: %s: %s', (locale, text, name) => {
  // The shared plan is passed so that there is something to confuse the sentence with. Two of the
  // rows have days on which something is planned already: "il giovedì" is the day of the yoga, and
  // "mañana" is the same Thursday.
  const result = engine.call('message.fromParse', [text, { now, locale, known: [...known] }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // The pair has to be undefined and the title, so an operation of any sort fails the test, as
  // does a second item. The titles are compared in their final form: the words of time are gone
  // and the first letter is a capital, as in "livraison du canapé le 23 dans la matinée", which
  // leaves "Livraison du canapé".
  expect(items.map(({ op, intent }) => [op?.action, intent?.title])).toEqual([[undefined, name]]);
});

// "Football" stands in the plan on Thursday, with nobody
test('a thing with somebody is another than the one that is known', () => {
  // The known entry is as close to the sentence as it can be without being meant: "foot" is short
  // for its name, and "jeudi" is 15 October, its very day. What sets the two apart is the company,
  // "avec les gars", and the hour, 20:30 against 18:00.
  const known = [{ key: 'foot', sort: 'week', name: 'Football', day: '2026-10-15', at: '18:00' }];
  const result = engine.call('message.fromParse', [
    'foot avec les gars jeudi soir 20h30',
    { now, locale: 'fr', known },
  ]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // Taken for the known one, the sentence would come back as an operation on 'foot'. The title has
  // to keep the company, while the day and the hour leave it. Those two aren't compared here.
  expect(items.map(({ op, intent }) => [op?.action, intent?.title])).toEqual([
    [undefined, 'Foot avec les gars'],
  ]);
});

// A dentist tomorrow, and one on another day; milk on a list, and more to buy
test.each([
  ['dentiste le 28 à 9h', 'event', 'Dentist'],
  ['lait oeufs couches', 'task', 'Courses'],
])('what is known stays as it is: %s', (text, sort, name) => {
  // One entry serves both rows, with only its sort and name changing. It lies on the 15th at
  // 11:00, while the first sentence speaks of the 28th at 9:00, so the dentist there must not be
  // moved. For the second, "lait" is already among its `items`, and the sentence names it again
  // along with two things that aren't.
  const known = [{ key: 'one', sort, name, day: '2026-10-15', at: '11:00', items: ['lait'] }];
  const result = engine.call('message.fromParse', [text, { now, locale: 'fr', known }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // This comes before the check for operations because that one would also be content with no
  // items at all. Together they say that something was read, and that all of it is new.
  expect(items.length).toBeGreaterThan(0);
  // Whole items are kept by the filter, so a failure prints the operation that was made by mistake
  // along with what it points to.
  expect(items.filter(({ op }) => op)).toEqual([]);
});

// The words of these moods have other meanings that lead astray. "Pilas" is the plainest case: in
// the table above it is the first thing on a Spanish shopping list, while here "con pilas" tells
// of somebody full of energy and must put nothing on a list.
test.each([
  ['es', 'hoy me levanté con pilas!'],
  ['it', 'oggi mi sento carico!!'],
  ['fr', 'super forme ce matin !!'],
])('a good mood is no complaint: %s: %s', (locale, text) => {
  const result = engine.call('message.fromParse', [text, { now, locale, known: [...known] }]);
  const { items } = ('value' in result ? result.value : { items: [] }) as Message;
  // `about` is read only once the operation is known to be a `tell`; for any other the expression
  // gives false, or undefined without an operation, and neither equals 'glad'. One item is
  // demanded, so a good mood that also made a piece of work would fail.
  expect(items.map(({ op }) => op?.action === 'tell' && op.about)).toEqual(['glad']);
});

// Each row of the table becomes a test of its own, named by locale and sentence. Hours follow the
// sense: "um 3 beim Kunden" is 15:00, "um drei viertel 6" is 17:45, and "om tien over half drie"
// is 14:30 and ten minutes, 14:40. A stretch gives its length, over midnight too: "de 22 a 6" is 2
// hours and then 6, so 480m, and "dalle 8 all'una" ends at 13:00, so 300m.
test.each(SAID)('%s: %s', (locale, text, ...things) => {
  // The lists are compared as a whole, so the number of things and their order count as well as
  // their text. A sentence that is split once too often fails even if the first string is right.
  expect(read(text, locale)).toEqual(things);
});

// It once took seconds, and once no end
test.each(['pan ', 'a ', 'el lunes a las 3 '])(
  '4,000 characters of "%s" are read at once',
  (text) => {
    // The text is repeated until it is about 4,000 characters long: 1,000 times for "pan ", 2,000
    // times for "a ". The third has 17 characters, and `repeat` cuts 235.29 down to 235, which
    // makes 3,995. What is read doesn't matter, only that something is and in time: the 4000 that
    // closes the call is the limit in milliseconds. Text that repeats itself is where the work of
    // a parser can grow much faster than its input.
    expect(read(text.repeat(4000 / text.length), 'es').length).toBeGreaterThan(0);
  },
  4000,
);

test('names that the engine writes itself are in the language of whoever asks', () => {
  // The numbers are chosen to divide evenly: 200 minutes in sessions of 50, as given in the call
  // below, make 4. The deadline lies 16 days after `now`, which leaves room to spread them.
  const intent = { kind: 'project', title: 'Hausarbeit', deadline: '2026-10-30', estimateMin: 200 };
  // This test goes to the planner directly, without a sentence to read, so the locale in the
  // options is the only hint of the language. The title alone wouldn't settle it, because titles
  // are kept as people write them.
  const result = engine.call('planner.planned', [intent, { now, locale: 'de', sessionLen: 50 }]);
  // The result is searched as text, so the test doesn't depend on where in it the sessions are.
  // The quotes around the name belong to the search: they make sure that it is the whole string,
  // with nothing before or after it. "1 von 4" shows both the count, 200 / 50, and the German word
  // between the numbers.
  expect(JSON.stringify(result)).toContain('"Hausarbeit (1 von 4)"');
});

// A row holds the locale, an order to remove something, the name under which it stands in the
// plan, and the word for undoing. The order names the thing more briefly than the plan does, "la
// lessive" for "Faire la lessive", so the match can't rest on equal strings.
test.each([
  ['de', 'lösche wäsche', 'Wäsche waschen', 'rückgängig'],
  ['es', 'borra la lavadora', 'Poner la lavadora', 'deshacer'],
  ['fr', 'supprime la lessive', 'Faire la lessive', 'annuler'],
  ['it', 'cancella il bucato', 'Fare il bucato', 'annulla'],
  ['nl', 'verwijder de was', 'Was doen', 'ongedaan maken'],
  ['pl', 'usuń pranie', 'Zrobić pranie', 'cofnij to'],
])(
  '%s: what is to go goes, and the words that Tolvek proposes itself are understood',
  (locale, drop, name, undo) => {
    // The plan holds just this one entry, for today, so there is no doubt about what the order
    // means. Its name is used a second time at the end of the test, where it is said as a sentence
    // of its own: naming known work again must not remove it.
    const known = [{ key: 'a', name, sort: 'task', day: '2026-10-14' }];
    // Here the time is given as a local day and hour and not as an instant in `now`. Both say the
    // same, 10:15 on 14 October, so the two ways of telling the time are each covered by tests in
    // this suite.
    const asked = { today: '2026-10-14', nowHhmm: '10:15', locale, known };
    // The helper says one sentence to the engine and gives back the operation of each item.
    // `asked` is the same object for each sentence, with the same plan, so the order in which they
    // are said makes no difference to what is passed in.
    const opOf = (said: string) => {
      // There is no fallback to an empty message here. If the call gives no `value`, the next line
      // throws on reading `items`, and the test ends there.
      const { value } = engine.call('message.fromParse', [said, asked]) as { value: Message };
      // One entry is returned for each item, undefined for new work. The lists expected below have
      // a single entry, so they also say that nothing else was read out of the sentence.
      return value.items.map(({ op }) => op?.action);
    };
    // The path is relative to the working directory of the process, not to this module, so the
    // tests have to be started from the directory that holds `web`. The texts are those of the
    // interface itself: if a translation is reworded, this test reads the new wording and checks
    // that the engine still understands it.
    const texts = JSON.parse(readFileSync(`web/locales/${locale}.json`, 'utf8'));
    // This takes the first phrase in quotation marks out of the translated text. “ stands among
    // the opening and the closing marks, since German closes with the sign that English opens
    // with: „so“. French puts spaces inside its marks, « comme ça », and the `\s*` on both sides
    // keep them out of the phrase, non-breaking ones included. The lazy group can't run past a
    // closing mark, so a second quotation in the same text isn't swallowed.
    const proposed = /[„“«]\s*([^”“»]+?)\s*[”“»]/.exec(texts.v2.answer.talkAlone)?.[1] ?? '';
    // The three sentences are said in turn, and the results are compared in the same order: the
    // order to remove, the word for undoing and the phrase from the translations, which must be
    // understood as a wish for a lighter day. `map` also passes an index and the array, which
    // `opOf` ignores because it takes one argument.
    expect([drop, undo, proposed].map(opOf)).toEqual([['remove'], ['undo'], ['lighten']]);
    // To do once more is no order to take it away
    expect(opOf(name)).not.toContain('remove');
  },
);
