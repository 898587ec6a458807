// One's own day on the story page: what was read, the one next step, and today around what is fixed.
import { askEngine, type Call, fieldsOf, type Item, listOf, type Moment } from '../landing/engine.ts';

/**
 * Clock values are minutes since midnight: 480 is 8:00, 1439 is 23:59 and 240 is 4:00. WIND_DOWN,
 * AHEAD and SITTING are lengths in minutes.
 */
const DAY_START = 480;
const DAY_END = 1439;
const WIND_DOWN = 45;
const NIGHT_ENDS = 240;
const AHEAD = 240;
const SITTING = 50;

export type Energy = 'low' | 'high' | null;

export interface Fixed {
  name: string;
  from: number;
  to: number;
}
interface Work {
  id: string;
  name: string;
  minutes: number;
}
export interface Today {
  tasks: Work[];
  fixed: Fixed[];
}
export interface Placed extends Fixed {
  /** From 1. */
  part?: number;
}
export interface Day {
  next?: { name: string; minutes: number; why: string };
  waiting?: { name: string; minutes: number };
  /** What goes on right now, such as a lecture. */
  during?: Fixed;
  /** Work is over for today. */
  late: boolean;
  blocks: Placed[];
  fixed: Fixed[];
  later: string[];
  windDown?: number;
}

/** Minutes since midnight of "9:05", or nothing. */
export function minutesOf(text: string): number | undefined {
  // Text that doesn't match leaves both parts undefined, and they become NaN, which fails the
  // comparisons below. "24:00" and "9:60" do match and fail there on their range.
  const [, hours, minutes] = /^(\d\d?):(\d\d)$/.exec(text.trim()) ?? [];
  const all = Number(hours) * 60 + Number(minutes);
  return Number(hours) < 24 && Number(minutes) < 60 ? all : undefined;
}

/**
 * Wraps past midnight: 1470 gives 00:30.
 */
export const hhmm = (minutes: number): string =>
  `${String(Math.floor(minutes / 60) % 24).padStart(2, '0')}:${String(minutes % 60).padStart(2, '0')}`;

function durText(minutes: number): string {
  // 95 gives "1 hr 35 min", 120 gives "2 hr" and 0 gives "0 min", so the text is never empty.
  const all = Math.max(0, Math.round(minutes));
  const [hours, rest] = [Math.floor(all / 60), all % 60];
  return [hours && `${hours} hr`, (rest || !hours) && `${rest} min`].filter(Boolean).join(' ');
}

/** Pieces of one work share its name here. */
const plain = (name: string) => name.replace(/ \(\d+ of \d+\)$/, '');

/** What of all that was said belongs to this day. */
export function todayFrom(items: readonly Item[], today: string): Today {
  const tasks: Work[] = [];
  const fixed: Fixed[] = [];
  // An unreadable start drops the entry. An end that is missing or not after the start gives way
  // to the length, or to an hour: 23:30 to 00:30 with 45 minutes becomes 1410 to 1455, past
  // midnight.
  const hold = (name: string, at: string, end: string, minutes: number) => {
    const from = minutesOf(at);
    if (from === undefined) return;
    const to = minutesOf(end);
    fixed.push({ name, from, to: to !== undefined && to > from ? to : from + (minutes || 60) });
  };
  const weekday = new Date(`${today}T12:00:00Z`).getUTCDay();
  for (const { title, at, endAt, recurrence, tasks: own } of items) {
    for (const task of own) {
      if (task.day && task.day !== today) continue;
      const name = plain(title.length > task.name.length ? title : task.name);
      // The item's time goes to a task without its own only when that task is the sole one;
      // otherwise several tasks would be fixed at the same moment. The item's end applies only
      // together with its start.
      const time = task.at || (own.length === 1 ? at : '');
      if (time) hold(name, time, time === at ? endAt : '', task.minutes);
      else tasks.push({ id: task.id || name, name, minutes: task.minutes || SITTING });
    }
    // Weekdays decide where they are given; "daily" counts only without them. A task dated today
    // already stands for the occurrence, so the item isn't held a second time.
    const comes = recurrence?.days.length ? recurrence.days.includes(weekday) : recurrence?.freq === 'daily';
    if (comes && at && !own.some(({ day }) => day === today)) hold(title, at, endAt, 60);
  }
  return { tasks, fixed: fixed.sort((a, b) => a.from - b.from) };
}

/** Why it is this one, by the engine's own code. */
function reason(value: unknown): string {
  const { key, time, mins, name } = fieldsOf(value);
  const left = typeof time === 'number' ? durText(time) : '';
  const sitting = typeof mins === 'number' ? durText(mins) : '';
  const said: Record<string, string> = {
    fitFixed: `${left} until ${name}, so this shorter task fits better.`,
    fitFixedShort: `${left} until ${name}, so this session runs ${sitting} and the rest stays in your plan.`,
    fitMeal: `${left} until your next meal, so this shorter task fits better.`,
    fitBed: `${left} until you wind down, so this shorter task fits better.`,
    fitEnergy: 'Your energy is low, so this is a shorter one.',
    fitEnergyHigh: 'Your energy is high, so this is a bigger one.',
    fitEnergyShort: `Your energy is low, so this session runs ${sitting} and the rest stays in your plan.`,
  };
  const code =
    String(key ?? '')
      .split('.')
      .at(-1) ?? '';
  // hasOwn keeps a code such as "toString" from reaching what objects inherit. An unknown code
  // gives an empty reason.
  return Object.hasOwn(said, code) ? (said[code] as string) : '';
}

/** Plans the rest of today. Work ends when winding down begins; a bedtime before noon is after midnight. */
export async function nextAndDay(
  { tasks, fixed }: Today,
  { now, zone, today, minutes }: Moment,
  energy: Energy,
  bedtime: string,
): Promise<Day> {
  const said = minutesOf(bedtime);
  // "23:00" stays 1380, and winding down starts at 1335. "0:30" becomes 1470, with winding down at
  // 1425, so that it compares as later than the evening.
  const bed = said !== undefined && said < 720 ? said + 1440 : said;
  const windDown = bed === undefined ? undefined : bed - WIND_DOWN;
  const still = { blocks: [], fixed, later: [], ...(windDown !== undefined && { windDown }) };
  const end = Math.min(windDown ?? DAY_END, DAY_END);
  // The hours before 4:00, or before a bedtime that is later still in the morning, count as the
  // night before. The engine isn't asked then.
  if (minutes >= end || minutes < Math.max(NIGHT_ENDS, (bed ?? 0) - 1440)) return { ...still, late: true };
  const during = fixed.find(({ from, to }) => from <= minutes && minutes < to);
  if (!tasks.length) return { ...still, late: false, ...(during && { during }) };

  // The first 200 tasks go in, their lengths rounded and kept between 1 and 600 minutes.
  const records = tasks.slice(0, 200).map(({ id, name, minutes: long }, i) => {
    const len = Math.min(600, Math.max(1, Math.round(long)));
    return {
      ...{ id, name, status: 'queued', priority: 2, created: now - i, deferrals: 0 },
      ...{ deadline: null, dueAt: null, anchor: null, deferAt: null, len, size: len },
      ...{ whole: false, timed: false, dueNow: false },
    };
  });
  // Only what begins within the next four hours counts: at 600, a lecture at 660 is an edge 60
  // minutes off, one at 900 is left out, and so is one already running.
  const edges = [
    ...fixed.map(({ name, from }) => ({ at: from, mins: from - minutes, kind: 'fixed', name })),
    ...(windDown === undefined ? [] : [{ at: windDown, mins: windDown - minutes, kind: 'bed', name: '' }]),
  ].filter(({ mins }) => mins > 0 && mins <= AHEAD);
  const context = {
    ...{ nowMs: now, today, prefLen: SITTING, anchorNow: null, anchors: [], edges, energy, wbOn: true },
    others: records.map(({ id, len }) => ({ id, m: len })),
  };
  // Asked alone and first, because the calls below need its order and its choice.
  const [queue] = await askEngine([{ fn: 'rank.queue', args: [records, context] }], zone);
  const { ids, fits, blocking } = fieldsOf(queue);
  const order = listOf(ids)
    .map((id) => records.find((record) => record.id === id))
    .filter((record) => record !== undefined);
  const chosen = order.find(({ id }) => listOf(fits).includes(id));
  // Placing starts at 8:00 at the earliest, though the ranking goes by the real time.
  const from = Math.max(DAY_START, minutes);
  const calls: Call[] = [
    {
      fn: 'place.placeDay',
      args: [
        {
          window: { start: from, end },
          busy: fixed.map((each) => ({ from: each.from, to: each.to })),
          from,
          tasks: order.map(({ id, len }) => ({ id, minutes: len, chunk: SITTING, travel: 0 })),
        },
      ],
    },
  ];
  // The results are taken by position, so these two must follow the placement in this order. With
  // nothing chosen, fit and why are undefined.
  if (chosen) for (const fn of ['rank.fit', 'rank.reason']) calls.push({ fn, args: [chosen, context] });
  const [placed, fit, why] = await askEngine(calls, zone);
  const nameOf = (id: unknown) => records.find((record) => record.id === id)?.name ?? '';
  const { blocks, unplaced } = fieldsOf(placed);
  const blocked = fieldsOf(blocking);
  return {
    ...still,
    late: false,
    blocks: listOf(blocks)
      .map(fieldsOf)
      .map((block) => ({
        name: nameOf(block['id']),
        from: Number(block['from']),
        to: Number(block['to']),
        ...(typeof block['part'] === 'number' && { part: block['part'] + 1 }),
      })),
    later: [...new Set(listOf(unplaced).map((piece) => nameOf(fieldsOf(piece)['id'])))],
    ...(during && { during }),
    // Long work is done in sittings, as it is placed below.
    ...(chosen && {
      next: {
        name: chosen.name,
        minutes: Math.min(SITTING, Number(fit) > 0 ? Number(fit) : chosen.len),
        why: reason(why),
      },
    }),
    ...(!chosen &&
      !!blocked['name'] && { waiting: { name: String(blocked['name']), minutes: Number(blocked['mins']) } }),
  };
}
