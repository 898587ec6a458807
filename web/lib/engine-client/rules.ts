// What the engine offers by name, and what a screen is told before the server has answered.
import { CHECKPOINT_STATES, HORIZON_DAYS, REPLAN_TEXT } from '../../../server/engine/constants.ts';
import type { Queue } from '../../../server/engine/types.ts';
import type { EngineRule } from '../globals.d.ts';
import { canon } from './question.ts';

export const CONST = { CHECKPOINT_STATES, HORIZON_DAYS, REPLAN_TEXT } as const;

/**
 * The page builds one asking function for each name listed here, so a name left out does not exist
 * on its global object. A name with no entry in `RULES`, such as `schedule`, gives null until its
 * answer comes.
 */
export const NAMES = {
  TOLVEK_INTENT: ['interpret', 'read', 'split', 'reconcile', 'fromRow', 'catFor'],
  TOLVEK_PLANNER: [
    'travelFor',
    'schedule',
    'progress',
    'plan',
    'followGoal',
    'followFor',
    'weeklyCostMin',
    'topUp',
    'seriesThrough',
    'seriesDates',
    'followTask',
    'followRule',
    'doneMinutes',
    'checkpointState',
    'blockedBy',
    'planned',
  ],
  TOLVEK_MESSAGE: ['decide', 'check', 'answer', 'summary', 'operations', 'fromParse', 'fromModel'],
  TOLVEK_PLACE: ['placeDay', 'renumber', 'reflowDay'],
  TOLVEK_RANK: [
    'order',
    'queue',
    'fit',
    'fits',
    'blocking',
    'reason',
    'friction',
    'defer',
    'learned',
    'spread',
  ],
} as const;

type Loose = Record<string, unknown>;

/**
 * Null, a primitive or a missing field gives undefined, so a rule given an odd argument does not
 * throw while a screen is being drawn.
 */
const field = (of: unknown, name: string): unknown =>
  of !== null && typeof of === 'object' ? (of as Loose)[name] : undefined;
const listed = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
const idOf = ([first]: readonly unknown[]): string => String(field(first, 'id'));

const LAST = 1e9;

/** The items in the order the server last gave, what it has not seen behind them, oldest first. */
function lastOrder(kept: unknown, items: unknown): string[] {
  // Ids are compared as text, so a kept 7 matches '7'. With b, a kept and a, b, c (created 5), d
  // (created 3) asked about, the order is b, a, d, c.
  const places = new Map(listed(kept).map((id, at) => [String(id), at]));
  const created = (item: unknown): number => Number(field(item, 'created')) || 0;
  // Place 0 is a real place, hence `??`: with `||` the first item would go to the back.
  const place = (item: unknown): number => places.get(String(field(item, 'id'))) ?? LAST;
  // Sorting works in place, so it is done on a copy and the caller's list keeps its order.
  return [...listed(items)]
    .sort((a, b) => place(a) - place(b) || created(a) - created(b))
    .map((item) => field(item, 'id') as string);
}

/** Until the server says, every task fits: nothing is held back because an answer has not come. */
const offering = (ids: string[]): Queue => ({ ids, fits: [...ids], blocking: null });

const empty = <T>(value: T): EngineRule => ({ empty: () => value });
const nothing = empty(null);
/**
 * A new list each time: `sync` hands it out uncopied, and a caller may add to it.
 */
const emptyList: EngineRule = { empty: () => [] };

/**
 * A rule with an `id` has its answer kept on the device under it, and `stale` fits that answer to
 * the present arguments. `empty` speaks when nothing is kept.
 */
export const RULES: Readonly<Record<string, EngineRule>> = {
  'intent.interpret': nothing,
  'intent.read': nothing,
  'intent.catFor': nothing,
  'intent.reconcile': nothing,
  'intent.fromRow': nothing,
  'intent.split': emptyList,

  'planner.travelFor': emptyList,
  'planner.followFor': emptyList,
  'planner.followGoal': emptyList,
  'planner.seriesDates': emptyList,
  'planner.topUp': emptyList,
  'planner.followTask': nothing,
  'planner.seriesThrough': empty(''),
  'planner.doneMinutes': { id: idOf, empty: () => 0 },
  'planner.progress': { id: idOf, empty: () => null },
  // Asked about a record without an id: what it says is what it is kept by.
  'planner.checkpointState': {
    // The whole record is the id, so a changed record never gets the answer kept for its earlier
    // state.
    id: (args) => canon(args[0]),
    empty: ([checkpoint]) => field(checkpoint, 'status') || 'pending',
  },
  'planner.blockedBy': { id: idOf, empty: () => null },
  'planner.weeklyCostMin': { id: (args) => canon(args[0]), empty: () => null },

  'place.placeDay': {
    // No block is guessed: every task is reported as unplaced, so none drops out of sight.
    empty: ([day]) => ({
      blocks: [],
      unplaced: listed(field(day, 'tasks')).map((t) => ({
        id: field(t, 'id'),
        minutes: field(t, 'minutes'),
      })),
    }),
  },
  'place.reflowDay': { empty: ([day]) => ({ blocks: listed(field(day, 'blocks')) }) },
  'place.renumber': { empty: ([blocks]) => listed(blocks) },

  'rank.order': {
    id: () => 'queue',
    // The id is the same for any items, so the kept order may be of another list: items since gone
    // drop out, new ones go last.
    stale: (kept, [items]) => lastOrder(kept, items),
    empty: ([items]) => lastOrder([], items),
  },
  'rank.queue': {
    id: () => 'queue2',
    stale: (kept, [items]) => offering(lastOrder(field(kept, 'ids'), items)),
    empty: ([items]) => offering(lastOrder([], items)),
  },
  'rank.fit': {
    // A length of 0 counts as none: `len` 0 with `prefLen` 25 gives 25.
    empty: ([item, moment]) => Number(field(item, 'len')) || Number(field(moment, 'prefLen')) || 50,
  },
  'rank.reason': nothing,
  'rank.blocking': nothing,
  'rank.spread': nothing,
  'rank.fits': empty(true),
  'rank.friction': { id: idOf, empty: () => 0 },
  'rank.defer': {
    // Priority '3' gives 25; a missing or unlisted one gives 120, as 2 does.
    empty: ([item]) => ({ 3: 25, 2: 120, 1: 240 })[Number(field(item, 'priority'))] ?? 120,
  },
  'rank.learned': { id: (args) => `${String(args[2])}/${String(args[1])}`, empty: () => null },
};
