// Errands: tasks done at a place, recognised by their words in seven languages.

import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { nearMinutes } from '../core/where.ts';
import { usualTrip } from '../day/usual-trip.ts';
import { isTimed } from './what.ts';

export interface ErrandKind {
  kind: string;
  /** Minutes it usually takes, the way there and back not counted. */
  min: number;
  /** Tags of the places where it is done, for the map. */
  osm: readonly string[];
}

interface ErrandWords extends ErrandKind {
  words: RegExp;
}

/** Whole words; a star stands for any further letters. */
function wordsOf(list: string): RegExp {
  const alternatives = list
    .split(', ')
    .map((w) => w.replaceAll(' ', '\\s+').replaceAll('*', '\\p{L}*'))
    .join('|');
  return new RegExp(`(?<![\\p{L}\\p{N}])(?:${alternatives})(?![\\p{L}\\p{N}])`, 'iu');
}

const kind = (name: string, min: number, osm: string[], words: string): ErrandWords => ({
  kind: name,
  min,
  osm,
  words: wordsOf(words),
});

/** The first kind whose words are in a task's name wins. */
const ERRANDS: readonly ErrandWords[] = [
  kind(
    'groceries',
    20,
    ['shop=supermarket', 'shop=convenience', 'shop=greengrocer'],
    'grocer*, supermarket, food shop*, weekly shop, ^shopping$, buy milk, buy bread, buy eggs, buy food, buy fruit, buy vegetables, einkauf*, einkaufen, lebensmittel, supermarkt, supermercado, compras, ^courses$, (?:les|des|mes|nos|aux|faire) courses, supermarch*, spesa, supermercato, boodschappen, zakupy, sklep*',
  ),
  kind(
    'pharmacy',
    10,
    ['amenity=pharmacy'],
    'pharmac*, chemist, drugstore, prescription, apothek*, farmacia, pharmacie, apotheek, aptek*',
  ),
  kind(
    'gym',
    60,
    ['leisure=fitness_centre'],
    'gym, fitness studio, fitness centre, fitness center, fitnessstudio, gimnasio, salle de sport, palestra, sportschool, siłowni*, silowni*',
  ),
  kind(
    'post',
    15,
    ['amenity=post_office'],
    'post office, post (?:a|the) parcel, post (?:a|the) package, post (?:a|the) letter, send (?:a|the) parcel, send (?:a|the) package, postamt, postfiliale, correos, la poste, ufficio postale, postkantoor, poczt*',
  ),
  kind(
    'bank',
    15,
    ['amenity=bank'],
    'go to the bank, at the bank, bank branch, cash machine, atm, banque, banca, sparkasse',
  ),
  kind(
    'hair',
    40,
    ['shop=hairdresser'],
    'haircut, hairdresser, barber*, friseur*, peluquer*, coiffeur, parrucchiere, kapper, fryzjer*',
  ),
  kind(
    'shop',
    30,
    ['shop=department_store', 'shop=mall', 'shop=variety_store', 'shop=hardware', 'shop=chemist'],
    'go shopping, going shopping, go to the shop, go to the store, go to the mall, go to the market, hardware store, drogerie, pick up (?:a|the|my) parcel, pick up (?:a|the|my) package, pick up (?:a|the|my) order, collect (?:a|the|my) parcel, collect (?:a|the|my) package, collect (?:a|the|my) order',
  ),
];

/** A trip said for a task that matches no kind. */
const PLACE: ErrandKind = { kind: 'place', min: 30, osm: [] };

/** Done from a chair: an order, a delivery, a website. */
const ONLINE_RE = wordsOf(
  'online, order on, order from, ordered on, ordered from, amazon, deliver*, website, via app, bestellen, online bestellen, en ligne, in linea, en línea, en linea, internetowo',
);

const MAIL_RE = wordsOf('email*, e-mail*, mailen');
const CALL_RE = wordsOf(
  'call, calls, phone (?:the|my|a|up), ring (?:the|my|up), anrufen, anzurufen, anruf, telefonier*, appeler, téléphoner, coup de fil, llamar, llamada, telefonear, chiamare, chiamata, telefonare, telefonata, bellen, opbellen, ^bel, zadzwo*, dzwoni*',
);

const isCall = (name: string): boolean => CALL_RE.test(name);

/** A call or a mail takes nobody anywhere, unless they say so. */
const fromHere = (name: string): boolean => isCall(name) || MAIL_RE.test(name);

const known = new Map<string, ErrandWords | 'online' | null>();

/** What a name says. Every task is asked on every repaint, so each name is read once. */
function said(name: string): ErrandWords | 'online' | null {
  let found = known.get(name);
  if (found === undefined) {
    found = ONLINE_RE.test(name)
      ? 'online'
      : (!fromHere(name) && ERRANDS.find((e) => e.words.test(name))) || null;
    if (known.size > 5000) known.clear();
    known.set(name, found);
  }
  return found;
}

export function errandOf(t: TaskRecord | null | undefined): ErrandKind | null {
  if (!t?.name || t.errand === false || t.kind === 'travel' || t.kind === 'event' || t.fixed) return null;
  if (isTimed(t)) return null;
  const byName = said(t.name);
  if (byName === 'online') return null;
  const chosen = t.errandKind ? ERRANDS.find((e) => e.kind === t.errandKind) : undefined;
  return chosen ?? byName ?? ((t.travelMin ?? 0) > 0 ? PLACE : null);
}

/** Somebody said how long it takes, or the words that it was read from do. */
const isStated = (t: TaskRecord): boolean =>
  !!(t.estOwn || t.blockMin || t.intent?.estimateMin) || t.estMode === 'hours';

/** Twenty minutes of shopping, not a sitting of fifty: an errand that nobody gave a length takes its kind's. */
export const errandMinutes = (t: TaskRecord, owed: number): number =>
  isStated(t) ? owed : (errandOf(t)?.min ?? owed);

const LONGEST_TRIP = 240;

/** The kinds that open work asks for and that stand on a map. */
export function errandKindsOpen(): ErrandKind[] {
  const kinds = new Map<string, ErrandKind>();
  for (const task of S.tasks) {
    const errand = task.status === 'queued' ? errandOf(task) : null;
    if (errand?.osm.length) kinds.set(errand.kind, errand);
  }
  return [...kinds.values()];
}

/** Minutes each way; 0 for what is no errand. What was said comes first, then the nearest place, then what is usual. */
export function errandTravel(t: TaskRecord): number {
  const errand = errandOf(t);
  if (!errand) return 0;
  const said = Math.round(t.travelMin ?? 0);
  return said > 0 ? Math.min(LONGEST_TRIP, said) : (nearMinutes(errand.kind) ?? usualTrip());
}
