// What a few plain rules can say about the work that is there, while no language model runs.

import { asNumber, asText, type Plain as Fields, isRecord } from '../../web/app/base/records.ts';
import { dayNumber, dayText, mondayOf, weekday } from '../engine/days.ts';

/** The planner's texts in the reader's language. */
export interface Sayings {
  language: string;
  say: (
    key: `plan${'Added' | 'Unread' | 'NoAnswer' | 'Stays' | 'StaysNone' | 'Waits' | 'Spread' | 'SpreadNone' | 'Exams' | 'Nothing' | 'Start'}`,
    values?: Record<string, string>,
  ) => string;
}
export interface Advice {
  edits: { id: string; action: 'move'; day: string }[];
  reply: string;
}

const LESS =
  /\b(?:burnt out|burned out|burnout|overwhelmed|overwhelming|exhausted|stressed|too much|cut back|cut (?:my|this|the) week|lighter|less|minimum|can'?t cope)\b/i;
const EXAMS = /\b(?:exams?|revision|revise|semester|term|finals|midterms?)\b/i;
const WEEK = /\b(?:plan|organi[sz]e|sort out|lay out)\b.*\bweek\b/i;
const NOW =
  /\bwhat\b.*\b(?:now|next|first|start|do)\b|\bwhere (?:do|should) i start\b|\b(?:i'?m|i am) stuck\b/i;
const MINUTES = /\b(\d{1,3}) ?(?:m\b|min)/i;
const SITTING = 50;
const MOST_NAMED = 8;
const DAYS_AHEAD = 5;

interface Open {
  id: string;
  name: string;
  priority: number;
  deadline: number | null;
  day: number;
  minutes: number;
  recurring: boolean;
}

function openIn(context: Fields, today: number): Open[] {
  const queue = Array.isArray(context['queue']) ? context['queue'].filter(isRecord) : [];
  return queue
    .filter(({ id }) => id)
    .map((task) => {
      const hours = asNumber(task['hours']);
      const minutes = hours > 0 ? hours * 60 : Math.max(1, asNumber(task['sessionsLeft']) || 1) * SITTING;
      return {
        id: asText(task['id']),
        name: asText(task['name']).slice(0, 120),
        priority: task['priority'] === 3 || task['priority'] === 1 ? task['priority'] : 2,
        deadline: dayNumber(task['deadline']),
        day: Math.max(today, dayNumber(task['day']) ?? today),
        minutes: Math.round(minutes),
        recurring: Boolean(task['recur']),
      };
    });
}

function namesOf(tasks: readonly Open[], language: string): string {
  const names = tasks.slice(0, MOST_NAMED).map(({ name }) => name);
  const more = tasks.length - names.length;
  return new Intl.ListFormat(language).format(more > 0 ? [...names, `+${more}`] : names);
}

const DATE = { weekday: 'long', day: 'numeric', month: 'long', timeZone: 'UTC' } as const;
/** "Monday 30 November". */
const dayWords = (day: number, language: string): string =>
  new Intl.DateTimeFormat(language === 'en' ? 'en-GB' : language, DATE)
    .format(new Date(dayText(day)))
    .replace(',', '');

/** What must be done stays; the rest of the week waits until the Monday after it. */
function less(queue: readonly Open[], today: number, { say, language }: Sayings): Advice {
  const monday = mondayOf(today + 6) + 7;
  const [small] = queue.filter(({ day }) => day === today).sort((a, b) => a.minutes - b.minutes);
  const must = (task: Open): boolean =>
    task === small ||
    task.priority === 3 ||
    task.recurring ||
    (task.deadline !== null && task.deadline <= today + 3);
  const near = queue.filter(({ day }) => day < today + 7);
  const [stays, goes] = [near.filter(must), near.filter((task) => !must(task))];
  const said = [
    stays.length ? say('planStays', { names: namesOf(stays, language) }) : say('planStaysNone'),
    goes.length && say('planWaits', { day: dayWords(monday, language), names: namesOf(goes, language) }),
  ];
  return {
    edits: goes.map(({ id }) => ({ id, action: 'move', day: dayText(monday) })),
    reply: said.filter(Boolean).join(' '),
  };
}

/** Open work without a date onto the next five weekdays, two a day, the most important first. */
function week(queue: readonly Open[], today: number, { say }: Sayings): Advice {
  const days = Array.from({ length: 9 }, (_, i) => today + i).filter((day) => weekday(day) % 6 !== 0);
  const spread = queue
    .filter(({ deadline, priority, recurring }) => deadline === null && priority > 1 && !recurring)
    .sort((a, b) => b.priority - a.priority)
    .slice(0, 2 * DAYS_AHEAD)
    .map(({ id, day }, i) => ({ id, from: day, to: days[Math.floor(i / 2)] ?? today }));
  const moved = spread.filter(({ from, to }) => from !== to);
  return {
    edits: moved.map(({ id, to }) => ({ id, action: 'move', day: dayText(to) })),
    reply: say(spread.length ? 'planSpread' : 'planSpreadNone'),
  };
}

/** Null when the words ask for nothing of the kind. */
export function advise(said: string, context: Fields, sayings: Sayings): Advice | null {
  const asked = said.replaceAll('’', "'");
  const today = dayNumber(context['today']) ?? 0;
  const queue = openIn(context, today);
  if (LESS.test(asked)) return less(queue, today, sayings);
  if (EXAMS.test(asked)) return { edits: [], reply: sayings.say('planExams') };
  if (WEEK.test(asked)) return week(queue, today, sayings);
  const minutes = Number(MINUTES.exec(asked)?.[1] ?? 0);
  if (!NOW.test(asked) && !minutes) return null;
  const [next] = queue;
  if (!next) return { edits: [], reply: sayings.say('planNothing') };
  const size = Math.min(next.minutes, minutes || SITTING);
  return { edits: [], reply: sayings.say('planStart', { name: next.name, minutes: String(size) }) };
}
