// The planning engine. A screen asks it dozens of things at every drawing, so nearly every call has to be quick:
// the budgets hold for 95 of 100.
import { answer, createEngine } from '../../server/engine/index.ts';
import { type Bench, times } from '../timing.ts';

let ids = 0;
/**
 * Counted rather than random, so a run gives out the same ids in the same order: id1, id2 and so
 * on. The engine and the request of 40 calls draw from the same counter.
 */
const uid = () => `id${++ids}`;
const engine = createEngine({ zone: 'Europe/Berlin', uid });
const today = '2026-11-17';
/**
 * Nine in the morning in Berlin, so the date in the engine's zone and the date in UTC are both
 * today.
 */
const now = Date.parse('2026-11-17T08:00:00Z');
const context = { today, now, sessionLen: 50, weeklyCapacityMin: 1200, committedMin: 300 };
/**
 * Counts whole days of 24 hours in UTC and cuts off the time, so neither the machine's zone nor a
 * change of the clocks moves the date: dayAfter(1) is 2026-11-18.
 */
const dayAfter = (n: number) => new Date(now + n * 86_400_000).toISOString().slice(0, 10);
const many = <T>(count: number, make: (i: number) => T): T[] =>
  Array.from({ length: count }, (_, i) => make(i));

/**
 * The remainders spread the cases evenly and alike at every run. Every fifth task has a deadline,
 * every ninth a deferAt and every fiftieth a dueAt. Task 45 has the first two: 45 % 5 and 45 % 9
 * are both 0, and its deadline is dayAfter(45).
 */
const tasks = many(2000, (i) => ({
  id: `t${i}`,
  name: `Something to do, number ${i}`,
  status: 'queued',
  priority: 1 + (i % 3),
  created: now - i * 1e6,
  deferrals: i % 4,
  deferAt: i % 9 ? null : now - i * 1000,
  deadline: i % 5 ? null : dayAfter(i % 60),
  dueAt: i % 50 ? null : `${dayAfter(i % 7)}T12:00`,
  len: 10 + (i % 90),
  size: 10 + (i % 600),
}));
const moment = {
  nowMs: now,
  today,
  prefLen: 50,
  wbOn: true,
  energy: 'low',
  edges: many(10, (i) => ({
    at: 560 + 20 * i,
    mins: 20 + 20 * i,
    kind: i % 3 ? 'fixed' : 'meal',
    name: `${i}`,
  })),
  others: tasks.slice(0, 60).map(({ id, len }) => ({ id, m: len })),
};
/**
 * Five of the 2,000 tasks share each of the 400 deadlines, so 5 × 50 = 250 is owed for a day whose
 * cap is 300.
 */
const spread = {
  today,
  tasks: tasks.map(({ id }, i) => ({ id, dl: dayAfter(i % 400), owed: 50, planDay: today, created: i })),
  caps: Object.fromEntries(many(400, (i) => [dayAfter(i), 300])),
};
/**
 * Full on purpose. The busy stretches are 10 long and leave gaps of 30 between them, less than a
 * chunk of 50. The tasks ask for 6,450 minutes altogether, while from 540 to 1320 there are only
 * 780 before anything busy is taken off.
 */
const day = {
  window: { start: 480, end: 1320 },
  from: 540,
  busy: many(20, (i) => ({ from: 500 + i * 40, to: 510 + i * 40 })),
  tasks: many(100, (i) => ({ id: `t${i}`, minutes: 15 + (i % 120), chunk: 50, travel: i % 10 ? 0 : 10 })),
};
const sentence = 'essay due Friday, about 6 hours, and it is really important';
const message =
  'dentist Friday at 3, 20 minutes away, and buy milk, eggs and bread. Gym three times a week, read 12 books by the ' +
  'end of the year, call mum tomorrow and pay the electricity bill. Seminar every Thursday 2 to 4pm, read the paper ' +
  'the day before each one. I can only work until 5 today';
/** What stands in a full plan: some of it is named in the message. */
const known = many(200, (i) => {
  const name = ['Essay on', 'Call', 'Gym with', 'Report for', 'Read chapter'][i % 5];
  const whom = ['Kant', 'mum', 'Jonas', 'the landlord', 'physics', 'the dentist', 'Ana'][i % 7];
  return { key: `t:${i}`, name: `${name} ${whom} ${i}`, sort: 'task', day: dayAfter(i % 20) };
});
const gym = {
  kind: 'recurring_frequency',
  title: 'Gym',
  recurrence: { freq: 'weekly' },
  requirement: { shape: 'frequency', period: 'week', occurrencesPerPeriod: 3 },
};

/** Calls are timed in blocks where one alone is shorter than the clock can tell. */
function call(name: string, under: number, fn: string, args: unknown[], block = 1): Bench {
  return {
    name,
    under,
    at: 0.95,
    run: async () => {
      // Takes 200 measurements of a whole block, and the division below turns each into the time
      // of one call, so a budget is for a single call whatever the block. With a block of 50, a
      // call of 0.1 ms is measured as 5 ms.
      const all = await times(200, () => {
        for (let i = 0; i < block; i++) engine.call(fn, args);
      });
      return all.map((ms) => ms / block);
    },
  };
}

/**
 * A plain one: 7 divides by none of 5, 9 and 50, so deadline, deferAt and dueAt are null. It has
 * been deferred 7 % 4 = 3 times and has a len of 17.
 */
const one = tasks[7];
/**
 * Repeats a word, with a space after it, to at most 4,000 characters: "and" comes 1,000 times, and
 * "every Monday at 3" 222 times, which makes 3,996.
 */
const long = (word: string) => `${word} `.repeat(Math.floor(4000 / (word.length + 1)));
/**
 * One queue, one day, ten top-ups and 28 small ranking calls, half friction and half fit. The
 * top-ups name the table d by its ref instead of each carrying the 400 values.
 */
const ordinary = {
  zone: 'Europe/Berlin',
  tables: { d: { from: today, v: many(400, () => 240) } },
  calls: many(40, (i) => {
    if (i === 0) return { fn: 'rank.queue', args: [tasks.slice(0, 60), moment] };
    if (i === 1) return { fn: 'place.placeDay', args: [{ ...day, tasks: day.tasks.slice(0, 15) }] };
    if (i < 12) {
      const days = { dailyCapacityMin: { ref: 'd' } };
      return {
        fn: 'planner.topUp',
        args: [{ ...gym, id: 'g', name: 'Gym' }, [], { ...context, __days: days }],
      };
    }
    return { fn: i % 2 ? 'rank.friction' : 'rank.fit', args: [tasks[i], moment] };
  }),
};

export const benches: Bench[] = [
  call('the queue of 2,000 tasks', 20, 'rank.queue', [tasks, moment]),
  call('rank.fit', 0.1, 'rank.fit', [one, moment], 50),
  call('rank.reason', 0.1, 'rank.reason', [one, moment], 50),
  call('rank.friction', 0.1, 'rank.friction', [one, { nowMs: now }], 50),
  call('rank.defer', 0.1, 'rank.defer', [one, { today, nowMs: now, prefLen: 50 }], 50),
  call('2,000 tasks spread over 400 days', 60, 'rank.spread', [spread]),
  call('a day of 100 tasks', 5, 'place.placeDay', [day]),
  call('reading a clause', 2, 'intent.interpret', [sentence, context], 5),
  call('reading 300 characters', 8, 'message.fromParse', [message, context]),
  call('the same beside a plan of 200 things', 8, 'message.fromParse', [message, { ...context, known }]),
  ...['and', 'buy milk', '9', ',', 'every Monday at 3'].map((word) =>
    call(`reading 4,000 characters of "${word}"`, 150, 'message.fromParse', [long(word), context]),
  ),
  call('planning a commitment', 2, 'planner.planned', [gym, context], 5),
  call('its next fortnight', 2, 'planner.topUp', [{ ...gym, id: 'g', name: 'Gym' }, [], context], 5),
  {
    name: 'a request of 40 calls',
    under: 60,
    at: 0.95,
    // The same request is answered each time, and the number is for all 40 calls together, not for
    // one.
    run: () => times(100, () => answer(ordinary, uid)),
  },
];
