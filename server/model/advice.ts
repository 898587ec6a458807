// What a few plain rules can say about the work that is there, while no language model runs.

import { asNumber, asText, type Plain as Fields, isRecord } from '../../web/app/base/records.ts';
import { wholeName } from '../../web/app/tasks/piece-names.ts';
import { dayNumber, dayText, mondayOf, weekday } from '../engine/days.ts';

/** The planner's texts in the reader's language. */
export interface Sayings {
  language: string;
  say: (
    key: `plan${'Added' | 'Unread' | 'NoAnswer' | 'Stays' | 'StaysNone' | 'Same' | 'Waits' | 'Spread' | 'SpreadNone' | 'Exams' | 'Revision' | 'Nothing' | 'Start'}`,
    values?: Record<string, string>,
  ) => string;
}
export interface Advice {
  edits: { id: string; action: 'move'; day: string }[];
  reply: string;
}

const LESS =
  /\b(?:burnt out|burned out|burnout|overwhelmed|overwhelming|exhausted|stressed|too much|cut back|cut (?:my|this|the) week|lighter|less|minimum|can'?t cope)\b/i;
/** Names the same, and moves nothing. */
const WAITS = /\bwhat\b.*\b(?:can|could) wait\b/i;
/** The day that was said, where it isn't the whole week. */
const DAY = /\b(?:(today|tonight)|(tomorrow)|(sun|mon|tues|wednes|thurs|fri|satur)day)\b/i;
const WEEKDAYS = ['sun', 'mon', 'tues', 'wednes', 'thurs', 'fri', 'satur'];
const EXAMS = /\b(?:exams?|revision|revise|semester|term|finals|midterms?)\b/i;
const WEEK = /\b(?:plan|organi[sz]e|sort out|lay out)\b.*\bweek\b/i;
const NOW =
  /\bwhat\b.*\b(?:now|next|first|start|do)\b|\bwhere (?:do|should) i start\b|\b(?:i'?m|i am) stuck\b/i;
const MINUTES = /\b(\d{1,3}) ?(?:m\b|min)/i;
const SITTING = 50;
/** Whoever lets things go wants to know which. */
const MOST_NAMED = 30;
const A_DAY = 3;
const DAYS_AHEAD = 5;

interface Open {
  id: string;
  name: string;
  priority: number;
  deadline: number | null;
  day: number;
  minutes: number;
  recurring: boolean;
  timed: boolean;
}

function openIn(context: Fields, today: number): Open[] {
  const queue = Array.isArray(context['queue']) ? context['queue'].filter(isRecord) : [];
  return queue
    .filter(({ id }) => id)
    .map((task) => {
      const hours = asNumber(task['hours']);
      const minutes = hours > 0 ? hours * 60 : Math.max(1, asNumber(task['sessionsLeft']) || 1) * SITTING;
      const due = dayNumber(task['deadline']);
      return {
        id: asText(task['id']),
        name: asText(task['name']).slice(0, 120),
        priority: task['priority'] === 3 || task['priority'] === 1 ? task['priority'] : 2,
        // What is late already is no later for waiting another day.
        deadline: due !== null && due < today ? null : due,
        day: Math.max(today, dayNumber(task['day']) ?? today),
        minutes: Math.round(minutes),
        recurring: Boolean(task['recur']),
        timed: Boolean(task['at']),
      };
    });
}

function namesOf(tasks: readonly Open[], language: string): string {
  const all = [...new Set(tasks.map(({ name }) => wholeName(name)))];
  const names = all.slice(0, MOST_NAMED);
  const more = all.length - names.length;
  return new Intl.ListFormat(language).format(more > 0 ? [...names, `+${more}`] : names);
}

const DATE = { weekday: 'long', day: 'numeric', month: 'long', timeZone: 'UTC' } as const;
/** "Monday 30 November". */
const dayWords = (day: number, language: string): string =>
  new Intl.DateTimeFormat(language === 'en' ? 'en-GB' : language, DATE)
    .format(new Date(dayText(day)))
    .replace(',', '');

/** So many weekdays from a day on. */
const weekdaysFrom = (from: number, count: number): number[] =>
  Array.from({ length: Math.ceil(count / 5) * 7 }, (_, i) => from + i).filter(
    (day) => weekday(day) % 6 !== 0,
  );

/**
 * Work onto the weekdays from a Monday on, beside what those hold: three a day, and one sitting of one piece of work, whose
 * later sittings make room so that their order holds.
 */
function later(goes: readonly Open[], there: readonly Open[], monday: number): { id: string; to: number }[] {
  const work = ({ name, deadline }: Open): string => `${deadline} ${wholeName(name)}`;
  const held = new Map<number, string[]>();
  const put = (day: number, task: Open) => held.set(day, [...(held.get(day) ?? []), work(task)]);
  for (const task of there) put(task.day, task);
  const days = weekdaysFrom(monday, Math.ceil((goes.length + there.length) / A_DAY));
  const moved = goes.map((task) => {
    const free = days.filter(
      (day) => (held.get(day)?.length ?? 0) < A_DAY && (task.deadline === null || day < task.deadline),
    );
    const day = free.find((one) => !held.get(one)?.includes(work(task))) ?? free[0] ?? monday;
    put(day, task);
    return { ...task, day };
  });
  const sittings = new Map<string, Open[]>();
  for (const task of [...moved, ...there.filter(({ timed, recurring }) => !timed && !recurring)])
    sittings.set(work(task), [...(sittings.get(work(task)) ?? []), task]);
  return [...sittings.values()].flatMap((all) => {
    const order = all.map(({ day }) => day).sort((a, b) => a - b);
    return all
      .map((task, i) => ({ id: task.id, from: task.day, to: order[i] ?? task.day }))
      .filter(({ from, to }, i) => moved.includes(all[i]!) || from !== to);
  });
}

/**
 * What must be done stays; the rest of the week, or of one day, waits until the Monday after it, and doesn't fall on that one
 * day. What has an hour of its own isn't touched.
 */
function less(queue: readonly Open[], today: number, { say, language }: Sayings, only?: number): Advice {
  // From Friday on the week that comes is meant.
  const monday = mondayOf((only ?? today) + 3) + 7;
  const near = queue.filter(({ day, timed }) => (only ? day === only : day < monday) && !timed);
  const [small] = near.filter(({ day }) => day === (only ?? today)).sort((a, b) => a.minutes - b.minutes);
  const must = (task: Open): boolean =>
    task === small ||
    task.priority === 3 ||
    task.recurring ||
    (task.deadline !== null && task.deadline < monday + 7);
  const [stays, goes] = [near.filter(must), near.filter((task) => !must(task))];
  const waits = later(
    goes,
    queue.filter(({ day }) => day >= monday),
    monday,
  );
  const said = [
    stays.length ? say('planStays', { names: namesOf(stays, language) }) : say('planStaysNone'),
    goes.length
      ? say('planWaits', {
          day: dayWords(Math.min(...waits.map(({ to }) => to)), language),
          names: namesOf(goes, language),
        })
      : say('planSame'),
  ];
  return {
    edits: waits.map(({ id, to }) => ({ id, action: 'move', day: dayText(to) })),
    reply: said.join(' '),
  };
}

/** Open work without a date onto the next five weekdays, two a day, the most important first. */
function week(queue: readonly Open[], today: number, { say }: Sayings): Advice {
  const days = Array.from({ length: 9 }, (_, i) => today + i).filter((day) => weekday(day) % 6 !== 0);
  const spread = queue
    .filter(
      ({ day, deadline, priority, recurring, timed }) =>
        day === today && deadline === null && priority > 1 && !recurring && !timed,
    )
    .sort((a, b) => b.priority - a.priority)
    .slice(0, 2 * DAYS_AHEAD)
    .map(({ id, day }, i) => ({ id, from: day, to: days[Math.floor(i / 2)] ?? today }));
  const moved = spread.filter(({ from, to }) => from !== to);
  return {
    edits: moved.map(({ id, to }) => ({ id, action: 'move', day: dayText(to) })),
    reply: say(spread.length ? 'planSpread' : 'planSpreadNone'),
  };
}

export const asksForExams = (said: string): boolean => EXAMS.test(said) && !LESS.test(said);

/** Null when the words ask for nothing of the kind. */
export function advise(said: string, context: Fields, sayings: Sayings): Advice | null {
  const asked = said.replaceAll('’', "'");
  const today = dayNumber(context['today']) ?? 0;
  const queue = openIn(context, today);
  const [, now, then, named] = DAY.exec(asked) ?? [];
  const by = named ? (WEEKDAYS.indexOf(named.toLowerCase()) - weekday(today) + 7) % 7 : 1;
  const day = now ? today : then || named ? today + by : undefined;
  if (WAITS.test(asked)) return { ...less(queue, today, sayings, day), edits: [] };
  if (LESS.test(asked)) return less(queue, today, sayings, day);
  if (EXAMS.test(asked)) return { edits: [], reply: sayings.say('planExams') };
  if (WEEK.test(asked)) return week(queue, today, sayings);
  const minutes = Number(MINUTES.exec(asked)?.[1] ?? 0);
  if (!NOW.test(asked) && !minutes) return null;
  const next = queue.find(({ day }) => day === today);
  if (!next) return { edits: [], reply: sayings.say('planNothing') };
  const size = Math.min(next.minutes, minutes || SITTING);
  return { edits: [], reply: sayings.say('planStart', { name: next.name, minutes: String(size) }) };
}
