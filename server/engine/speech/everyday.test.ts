// The sentences that everybody says, in each language: whoever tries Tolvek begins with these.
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { expect, test } from 'vitest';
import { createEngine } from '../index.ts';
import type { Intent, Item, Message } from '../types.ts';

/**
 * The order here is the order of the names in each PLAN row and of the sentences in each row of
 * everyday.txt. Both are read by position, so a new language goes at the same place in all three.
 */
const LANGUAGES = ['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'];
/**
 * A Wednesday. Every weekday in the sentences below is counted from it: Thursday is the 15th,
 * Friday the 16th, Saturday the 17th and Sunday the 18th. Moving it changes nearly every expected
 * date.
 */
const TODAY = '2026-10-14';
const TOMORROW = '2026-10-15';
/** One letter each, and its name in every language. */
const PLAN: [key: string, more: object, ...names: string[]][] = [
  // biome-ignore format: a row is read as a row
  ['p', { sort: 'task', day: TODAY }, 'Laundry', 'Wäsche waschen', 'Poner la lavadora', 'Faire la lessive', 'Fare il bucato', 'Was doen', 'Zrobić pranie'],
  // biome-ignore format: as above
  ['b', { sort: 'task', day: TOMORROW }, 'Call grandma', 'Oma anrufen', 'Llamar a la abuela', 'Appeler mamie', 'Chiamare la nonna', 'Oma bellen', 'Zadzwonić do babci'],
  // biome-ignore format: as above
  ['z', { sort: 'event', day: TOMORROW, at: '11:00' }, 'Dentist', 'Zahnarzt', 'Dentista', 'Dentiste', 'Dentista', 'Tandarts', 'Dentysta'],
  // biome-ignore format: as above
  ['e', { sort: 'task', day: TOMORROW, due: '2026-10-17' }, 'Write the essay', 'Aufsatz schreiben', 'Escribir la redacción', 'Écrire la rédaction', 'Scrivere il tema', 'Opstel schrijven', 'Napisać esej'],
  // biome-ignore format: as above
  ['s', { sort: 'event', day: TOMORROW, at: '16:00' }, 'Shift', 'Schicht', 'Turno', 'Travail', 'Turno', 'Dienst', 'Zmiana'],
  // biome-ignore format: as above
  ['k', { sort: 'task', day: TODAY }, 'Clean the kitchen', 'Küche putzen', 'Limpiar la cocina', 'Nettoyer la cuisine', 'Pulire la cucina', 'Keuken schoonmaken', 'Posprzątać kuchnię'],
];

/** What comes out differently for the same person is told by one word. */
const SAME: Record<string, string> = {
  remove: 'miss',
  put: 'away',
  dueOn: 'away',
  noted: 'talk',
  glad: 'talk',
};
/**
 * One step and no further: "remove" becomes "miss", and a word without an entry stays as it is.
 */
const same = (word: string): string => SAME[word] ?? word;
/**
 * The order decides. A planner item counts as "planner" whatever else it carries, an item without
 * an op is something new, and a "tell" is named by what it is about, so that "noted" and "glad"
 * can be folded into "talk".
 */
const happened = ({ op, planner }: Item): string =>
  planner ? 'planner' : !op ? 'new' : op.action === 'tell' ? op.about : op.action;

/**
 * The fixed uid keeps results the same from run to run. Berlin is still on summer time on this
 * day, which is why the moments below are written with +02:00 and agree with 10:15.
 */
const engine = createEngine({ zone: 'Europe/Berlin', uid: () => 'u' });
/** What becomes of a sentence that is told in the morning. */
const heardIn = (locale: string, said: string, known: object[] = []): Item[] => {
  // No `now` is given here, just the day and the clock time. The tests that need the exact moment
  // build their own `asked`.
  const asked = { today: TODAY, nowHhmm: '10:15', locale, known };
  return (engine.call('message.fromParse', [said, asked]) as { value: Message }).value.items;
};
/**
 * Files are looked up beside this test. Empty rows and rows starting with # are dropped, and the
 * rest is cut at a bar with a space on both sides, so a bar without them stays part of the
 * sentence.
 */
const rowsOf = (file: string): string[][] =>
  readFileSync(resolve(import.meta.dirname, file), 'utf8')
    .split('\n')
    .filter((row) => row && !row.startsWith('#'))
    .map((row) => row.split(' | '));
/**
 * Read once while the tests are being collected, so a missing file stops the whole suite, whereas
 * a missing file of one language fails just that language.
 */
const everywhere = rowsOf('everyday.txt');

test.each(LANGUAGES)('%s', (locale) => {
  const place = LANGUAGES.indexOf(locale);
  // The one-letter keys are the same in every language and just the name changes. That lets one
  // expectation in everyday.txt hold for all seven sentences of its row.
  const known = PLAN.map(([key, more, ...names]) => ({ key, name: names[place], ...more }));
  const asked = { now: Date.parse(`${TODAY}T10:15:00+02:00`), today: TODAY, nowHhmm: '10:15', locale, known };
  // What is said in one language alone has a file of its own.
  const here = rowsOf(`everyday.${locale}.txt`);
  // A shared row is what is wanted followed by one sentence per language, and is cut down here to
  // the pair that a language's own file already has.
  const rows = [...everywhere.map(([wanted, ...all]) => [wanted, all[place]]), ...here];
  // Wrong sentences are gathered instead of failing at the first one, so a single run shows
  // everything that a change has broken in this language.
  const wrong = rows.flatMap(([wanted = '', said = '-']) => {
    // A dash means that the language has no such sentence. A row that is too short counts as a
    // dash too, through the default above.
    if (said === '-') return [];
    // The first word is what should happen, with alternatives parted by commas, and the others are
    // facts that must all hold. "new 30m" wants something new with an estimate of 30 minutes. A
    // fact cannot contain a space.
    const [what = '', ...facts] = wanted.split(' ');
    const { items: all } = (engine.call('message.fromParse', [said, asked]) as { value: Message }).value;
    // A kind word leads to the planner
    const items = all.filter((item, i) => !(i && item.planner));
    // The form of a fact says how it is checked, and the first match wins. Whatever ends in m is
    // taken as minutes, so m cannot serve as a key in PLAN, and a single digit is a number before
    // it could be a key.
    const holds = (item: Item, fact: string): boolean => {
      const { op } = item;
      const intent = item.intent as Intent | null;
      if (fact === 'list') return !!item.list;
      if (fact === 'weekly') return !!intent?.recurrence;
      if (fact === 'often') return !!(intent?.recurrence || intent?.requirement);
      if (fact.endsWith('m')) return intent?.estimateMin === Number.parseInt(fact, 10);
      // Looks for the number right after a colon in the JSON, so it matches from its first digit
      // on: 12 would also be found in a value of 1200.
      if (/^\d+$/.test(fact)) return JSON.stringify(op).includes(`:${fact}`);
      // The keys are joined before comparing, so an op that touches a second thing as well fails:
      // "z,b" is not "z".
      if (fact.length === 1) return !!op && 'keys' in op && op.keys.join() === fact;
      // There is no closing quote, so the beginning of a text is enough: 2026-10 would match any
      // day of that month. The op is searched if there is one, otherwise the intent.
      return JSON.stringify(op ?? intent).includes(`"${fact}`);
    };
    // The count has to be checked first, because `every` is true for an empty list. Both sides go
    // through `same`, so "remove" in a row also accepts a "miss".
    const isRight =
      items.length === 1 &&
      items.every(
        (item) =>
          what
            .split(',')
            .map(same)
            .includes(same(happened(item))) && facts.every((fact) => holds(item, fact)),
      );
    // Tells what was understood in the same words the rows use, so that a failure can be compared
    // with its row directly.
    const came = items.map((item) => `${happened(item)} ${JSON.stringify(item.op ?? item.intent)}`);
    return isRight ? [] : [`${said}: ${wanted}, and it was ${came.join(' + ') || 'nothing'}`];
  });
  expect(wrong).toEqual([]);
});

test.each([
  ['de', 'diese Woche arbeite ich Donnerstag 18-22, Freitag 18-23 und Sonntag 10-15'],
  ['es', 'esta semana trabajo jueves 18-22, viernes 18-23 y domingo 10-15'],
  ['fr', 'cette semaine je travaille jeudi 18h-22h, vendredi 18h-23h et dimanche 10h-15h'],
  ['it', 'questa settimana ho giovedì 18-22, venerdì 18-23 e domenica 10-15'],
  ['nl', 'deze week werk ik donderdag 18-22, vrijdag 18-23 en zondag 10-15'],
  ['pl', 'w tym tygodniu pracuję w czwartek 18-22, w piątek 18-23 i w niedzielę 10-15'],
])('%s: each day of a week keeps its own hours: %s', (locale, said) => {
  const items = heardIn(locale, said);
  // Day and hours are joined into one text, so hours that slip to a neighbouring day show up at
  // once. The whole list is compared, in the order spoken.
  const found = items.map(({ intent }) => {
    const { startDate, at, endAt } = intent as Intent;
    return `${startDate} ${at}-${endAt}`;
  });
  expect(found).toEqual(['2026-10-15 18:00-22:00', '2026-10-16 18:00-23:00', '2026-10-18 10:00-15:00']);
});

test.each([
  [
    'de',
    'Angebot schreiben für Donnerstag, 3 Stunden',
    'Zahnarzt',
    'Der Zahnarzt ist jetzt Donnerstag um 9 Uhr',
  ],
  ['fr', 'Écrire le devis pour jeudi, 3 heures', 'Dentiste', 'Déplace le dentiste à jeudi 9h'],
  ['nl', 'Offerte voor donderdag, 3 uur', 'Tandarts', 'Verzet de tandarts naar donderdag om 9 uur'],
])('%s: a day and an hour name nothing: %s', (locale, other, name, said) => {
  // The other task has the same weekday and a number of hours in its name. The sentence must still
  // reach the dentist alone, and Thursday is tomorrow here.
  const known = [
    { key: 'o', name: other, sort: 'task', day: TODAY },
    { key: 'z', name, sort: 'event', day: TOMORROW, at: '11:00' },
  ];
  const items = heardIn(locale, said, known);
  expect(items.map(({ op }) => op)).toEqual([{ action: 'put', keys: ['z'], date: TOMORROW, start: '09:00' }]);
});

test.each([
  ['de', 'Hausarbeit abgeben', 'Hausarbeit bis 12. Februar fertig, ungefähr 20 Stunden'],
  ['it', 'Consegnare la tesi', 'Tesi entro il 12 febbraio, circa 20 ore'],
  ['nl', 'Scriptie inleveren', 'Scriptie 12 februari af, ongeveer 20 uur'],
])('%s: how long what is known takes is no work of its own: %s', (locale, name, said) => {
  const known = [{ key: 'e', name, sort: 'task', day: TODAY, due: '2026-10-30' }];
  const items = heardIn(locale, said, known);
  // Twenty hours are 1200 minutes. The 12th of February has passed in 2026, so the next one is in
  // 2027, and it replaces the known due date instead of adding a second task.
  expect(items.map(({ op }) => op)).toEqual([
    { action: 'dueOn', keys: ['e'], deadline: '2027-02-12' },
    { action: 'size', keys: ['e'], total: 1200 },
  ]);
});

test.each([
  ['de', 'Hausarzt anrufen, der Brief vom Amt den ich nicht aufmachen mag, Schuppen aufräumen'],
  ['es', 'llamar al médico, una carta de hacienda que no me atrevo a abrir, ordenar el trastero'],
  ['fr', "appeler le médecin, une lettre des impôts que je n'ose pas ouvrir, ranger le garage"],
  ['it', 'chiamare il medico, una lettera che non ho il coraggio di aprire, sistemare il garage'],
  ['nl', 'huisarts bellen, brief van de belastingdienst die ik niet durf te openen, schuur opruimen'],
  ['pl', 'zadzwonić do lekarza, list z urzędu którego nie mam odwagi otworzyć, posprzątać garaż'],
])('%s: what somebody puts off is no reason for the call beside it: %s', (locale, said) => {
  const items = heardIn(locale, said);
  // Three parts, three new things. Were the middle one taken as a remark about the call, the list
  // would be shorter or hold a false.
  expect(items.map(({ intent }) => !!intent)).toEqual([true, true, true]);
});

test.each([
  ['fr', 'Faire la vaisselle', 'je vais plutôt chez Léo vendredi'],
  ['fr', 'Appel avec le propriétaire', "j'ai oublié d'appeler le plombier, je le fais demain"],
  ['es', 'Renovar el pasaporte', 'pasa Leo mañana'],
  ['es', 'Compra', 'al final compro el regalo mañana'],
  ['es', 'Seminario de estadística', 'la colada está terminada'],
  ['es', 'Leer antes de dormir, Fútbol', 'bajar la basura antes del fútbol'],
  ['it', 'Rinnovare il passaporto', 'passa il bucato a domani'],
])('%s: a small word names nothing that only begins like it: %s', (locale, name, said) => {
  // One row has two names parted by a comma, which become k0 and k1. The others have a single k0.
  const known = name.split(', ').map((name, i) => ({ key: `k${i}`, name, sort: 'task', day: TODAY }));
  const items = heardIn(locale, said, known);
  // New items are welcome here. What must not appear is an op whose keys begin with one of the
  // known things, such as "pasa" reaching for "pasaporte".
  expect(JSON.stringify(items)).not.toContain('"keys":["k');
});

test.each([
  ['fr', 'service vendredi, repos samedi'],
  ['es', 'turno el viernes, libro el sábado'],
  ['it', 'turno venerdì, sabato sono di riposo'],
])('%s: a free day beside a shift clears nothing: %s', (locale, said) => {
  const known = [{ key: 's', name: 'Gym', sort: 'week', day: '2026-10-16', at: '17:00' }];
  const items = heardIn(locale, said, known);
  // An item without an op counts as an empty text and passes. The Gym lies on the same Friday as
  // the shift, so any of these four actions would be a misreading.
  expect(items.filter(({ op }) => /^(?:dayOff|miss|remove|put)$/.test(op?.action ?? ''))).toEqual([]);
});

test.each([
  ['en', 'friday late shift, saturday off'],
  ['de', 'Freitag Spätschicht, Samstag hab ich frei'],
  ['nl', 'vrijdag late dienst, zaterdag ben ik vrij'],
  ['pl', 'w piątek nocka, w sobotę mam wolne'],
  ['de', 'Freitag Zahnarzt, Samstag frei'],
])('%s: beside what another day is only the free day is off: %s', (locale, said) => {
  const known = [{ key: 's', name: 'Gym', sort: 'week', day: '2026-10-16', at: '17:00' }];
  const items = heardIn(locale, said, known);
  // Friday comes out as a new entry, told by its date, and Saturday as a dayOff of one day, first
  // and last being the same. The Gym on Friday stays untouched, hence the empty keys.
  expect(items.map(({ op, intent }) => op ?? (intent as Intent).startDate)).toEqual([
    '2026-10-16',
    { action: 'dayOff', keys: [], day: '2026-10-17', last: '2026-10-17' },
  ]);
});

test.each([
  ['en', 'if I feel sick, the dentist is cancelled'],
  ['en', 'cancel the dentist unless it stops hurting'],
  ['en', 'as soon as the dentist is done, move it to friday'],
  ['en', "my neighbour cancelled her daughter's dentist"],
  ['de', 'Zahnarzt fällt aus, falls es regnet'],
  ['es', 'si llueve no hay dentista'],
  ['fr', "s'il pleut le dentiste est annulé"],
  ['fr', 'ma voisine a annulé le dentiste de sa fille'],
  ['it', 'mia sorella ha annullato il suo dentista'],
  ['nl', 'als het regent, schrap de tandarts'],
  ['pl', 'siostra odwołała swojego dentystę'],
  ['de', 'Freitag keine Nachtschicht'],
  ['nl', 'vrijdag geen nachtdienst'],
  ['pl', 'w piątek nie mam nocki'],
])("%s: what is only supposed, denied or not one's own changes nothing: %s", (locale, said) => {
  const names: Record<string, string> = { de: 'Zahnarzt', fr: 'Dentiste', nl: 'Tandarts', pl: 'Dentysta' };
  // Spanish and Italian share the word, so they need no entry of their own above.
  const name = names[locale] ?? (locale === 'en' ? 'Dentist' : 'Dentista');
  const known = [{ key: 'z', name, sort: 'event', day: TOMORROW, at: '11:00' }];
  const items = heardIn(locale, said, known);
  // Exactly one item, and it does no more than tell. A new entry would show up as undefined and
  // fail as well.
  expect(items.map(({ op }) => op?.action)).toEqual(['tell']);
});

test.each([
  ['en', "I'm overwhelmed"],
  ['de', 'ich bin überfordert'],
  ['de', 'Mir ist alles zu viel'],
  ['es', 'estoy agobiada'],
  ['fr', 'je suis débordée'],
  ['it', 'sono sopraffatta'],
  ['nl', 'het is me allemaal te veel'],
  ['pl', 'przytłacza mnie to'],
])('%s: whoever is overwhelmed gets less to do: %s', (locale, said) => {
  const items = heardIn(locale, said);
  // Just the last item is looked at, since others may come before it. The evidence is the same
  // English text in every language.
  expect(items.at(-1)).toMatchObject({ planner: 'advice', evidence: { text: 'Cut back this week' } });
});

test.each([
  ['de', 'Freitag Kino, Samstag Brunch'],
  ['es', 'viernes cine, sábado brunch'],
  ['fr', 'vendredi ciné, samedi brunch'],
  ['it', 'venerdì cinema, sabato brunch'],
  ['nl', 'vrijdag film, zaterdag brunch'],
  ['pl', 'w piątek kino, w sobotę brunch'],
])('%s: the second day is no part of the first name: %s', (locale, said) => {
  const items = heardIn(locale, said);
  expect(items.map(({ intent }) => (intent as Intent).startDate)).toEqual(['2026-10-16', '2026-10-17']);
  // A comma in the first title would mean that it had swallowed the second day, as in "Kino,
  // Samstag Brunch".
  expect(items[0]!.intent!.title).not.toMatch(/,/);
});

test.each([
  ['en', "mum's birthday on the 23rd, need to get her a present"],
  ['es', 'Cumple de mi hermano el 23, comprarle algo antes'],
  ['de', 'Mama hat am 23. Geburtstag, brauch noch ein Geschenk'],
  ['es', 'Cumple de mamá el 23, hay que comprarle algo'],
  ['fr', 'Anniv de maman le 23, trouver un cadeau'],
  ['it', 'Compleanno di mamma il 23, devo comprarle qualcosa'],
  ['nl', 'Mama is de 23e jarig, nog cadeautje kopen'],
  ['pl', 'Urodziny mamy 23.10, trzeba kupić prezent'],
])('%s: a present is there before the birthday: %s', (locale, said) => {
  const asked = {
    now: Date.parse(`${TODAY}T10:15:00+02:00`),
    today: TODAY,
    nowHhmm: '10:15',
    locale,
    known: [],
  };
  const { items } = (engine.call('message.fromParse', [said, asked]) as { value: Message }).value;
  const [birthday, present] = items.map(({ intent }) => intent as Intent);
  // The 23rd is still ahead in October, so no month needs to be said. The present is due the day
  // before, on the 22nd, and the birthday has to come first in the list.
  expect([birthday?.startDate, present?.deadline]).toEqual(['2026-10-23', '2026-10-22']);
});
