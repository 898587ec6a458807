// What each door of the language model may answer.
import { CATS, CUES } from '../engine/constants.ts';
import type { Kind, Op } from '../engine/types.ts';
import { clock, day, flag, list, maybe, moment, number, type Of, oneOf, record, text } from './shapes.ts';

/**
 * Sunday comes first, the order in which Date.getDay counts. Photographs give their days by these
 * names, while the timetable of `plan` takes a number from 0 to 6.
 */
const WEEKDAYS = ['sun', 'mon', 'tue', 'wed', 'thu', 'fri', 'sat'] as const;
const cat = oneOf([...CATS, 'Nutrition'], 'Other');
const priority = oneOf([1, 2, 3], 2);
const len = oneOf([25, 50, 90], 50);
/**
 * A number above its range is cut, not refused: as the goal door's 100 hours a week come out as
 * 40, so 30 sessions come out as 12.
 */
const sessions = number(1, 12);

/**
 * `satisfies` checks each word against the engine's kinds and still keeps the literal types. A
 * kind renamed in the engine stops compiling here.
 */
const WORK = [
  'task',
  'project',
  'backlog',
  'outcome',
  'learning',
  'waiting',
  'event',
] as const satisfies readonly Kind[];
/**
 * Checked in one direction only: an action added to the engine compiles without being listed here,
 * and the model can't name it until it is.
 */
const CHANGES = [
  'replan',
  'dayEnd',
  'dayStart',
  'addItems',
  'move',
  'drop',
  'resize',
  'changeDuration',
  'changeDeadline',
  'rename',
  'addLink',
  'removeLink',
] as const satisfies readonly Op['action'][];

/** The model points at words; the engine reads them. */
const message = record({
  items: list(
    record({
      quote: text(600),
      what: oneOf([...WORK, ...CHANGES], 'task'),
      title: maybe(text(60)),
      target: maybe(text(80)),
      day: maybe(day),
      at: maybe(clock),
      end: maybe(clock),
      due: maybe(day),
      minutes: maybe(number(1, 24_000)),
    }),
    24,
  ),
});

/**
 * One record serves each kind of edit, so all but `id` and `action` may be null. Nothing here ties
 * the fields to the action: a 'move' whose `day` is null fits the shape.
 */
const plan = record({
  tasks: list(
    record({
      name: text(120),
      cat,
      priority,
      deadline: maybe(day),
      len,
      sessions,
      hours: maybe(number(0, 12)),
      anchor: maybe(oneOf(CUES, null)),
      at: maybe(clock),
      course: maybe(text(60)),
      dueAt: maybe(moment),
      day: maybe(day),
      recur: maybe(oneOf(['daily', 'weekdays'], null)),
      items: maybe(list(text(80), 60)),
    }),
    40,
  ),
  edits: list(
    record({
      id: text(80),
      action: oneOf(['drop', 'move', 'hours', 'priority', 'rename', 'items'], null),
      day: maybe(day),
      hours: maybe(number(0, 12)),
      priority: maybe(priority),
      name: maybe(text(120)),
      items: maybe(list(text(80), 60)),
    }),
    40,
  ),
  timetable: list(
    record({
      name: text(60),
      day: maybe(number(0, 6)),
      date: maybe(day),
      start: clock,
      end: clock,
    }),
    40,
  ),
  routines: list(record({ name: text(60), cat, anchor: maybe(oneOf(CUES, null)) }), 10),
  context: maybe(text(1200)),
  reply: text(1200),
});

const steps = record({
  steps: list(record({ name: text(90) }), 6),
  total_hours: maybe(number(0, 400)),
});

/**
 * 24,000 minutes are 400 hours, the same ceiling that `steps` sets for `total_hours`.
 */
const intent = record({
  title: text(60),
  cat,
  steps: maybe(list(text(90), 6)),
  estimateMin: maybe(number(1, 24_000)),
  reply: text(300),
});

/**
 * A task's `milestone` has the same limit of 90 as a milestone's name, so a longer name is cut
 * alike in both places and the two still match. That it names one of the list is not checked.
 */
const goal = record({
  goal: record({
    name: text(90),
    why: maybe(text(240)),
    hoursPerWeek: maybe(number(0.5, 40)),
    targetDate: maybe(day),
    milestones: list(record({ name: text(90), due: maybe(day) }), 8),
  }),
  firstTasks: list(
    record({
      name: text(120),
      milestone: maybe(text(90)),
      sessions,
      len,
      hours: maybe(number(0, 12)),
      cat,
      priority,
      deadline: maybe(day),
      bucket: oneOf(['now', 'later', 'oneday'], 'now'),
    }),
    24,
  ),
  reply: maybe(text(600)),
});

const tasksteps = record({ steps: list(record({ label: text(120) }), 20), review: flag });

/**
 * What the model leaves out comes back as null: an answer with a title alone is read with `mins`
 * and `at` null.
 */
const buddy = record({ title: text(80), mins: maybe(number(15, 600)), at: maybe(moment) });

const insights = record({
  summary: text(400),
  scores: list(record({ label: text(28), score: number(0, 100), note: text(160) }), 6),
  boosts: list(record({ title: text(70), why: text(200) }), 3),
});

const routine = record({ name: text(40), steps: list(text(80), 9) });

const line = maybe(text(160));
const voice = record({ welcome: line, emptyNow: line, startNudge: line, returnLine: line });

/** What stands on photographs of timetables, lists and notes. */
const photos = record({
  events: list(
    record({
      name: text(120),
      start: clock,
      end: maybe(clock),
      location: maybe(text(120)),
      days: maybe(list(oneOf(WEEKDAYS, null), 7)),
      until: maybe(day),
      date: maybe(day),
    }),
    80,
  ),
  tasks: list(record({ name: text(120), due: maybe(day), minutes: maybe(number(1, 1440)) }), 60),
});

/**
 * Each key does three jobs in `asker`: it picks the shape, names the schema sent to the model and
 * names the file of instructions. A new door needs its own .md file there, or reading the
 * instructions fails before the model is asked.
 */
export const ANSWERS = {
  message,
  plan,
  steps,
  intent,
  goal,
  tasksteps,
  buddy,
  insights,
  routine,
  voice,
  photos,
};
export type Door = keyof typeof ANSWERS;
/**
 * Derived from the shape, so a field changed above changes the type that callers of `ask` receive.
 */
export type Answer<D extends Door> = Of<(typeof ANSWERS)[D]>;
