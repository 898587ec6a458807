// A planner for when no language model runs: what a few plain rules can say about the work that is there.

import type { Ready } from '../context.ts';
import { dayNumber, dayParts, dayText, mondayOf, weekday } from '../days.ts';
import { finite, idText, type Loose, positive, record, records, text } from '../values.ts';
import { todayOf } from './task.ts';

export interface Advice {
  edits: { id: string; action: 'move'; day: string }[];
  tasks: [];
  reply: string;
}

interface Open {
  id: string;
  name: string;
  priority: number;
  deadline: number | null;
  day: number;
  minutes: number;
  recurring: boolean;
}

const LESS =
  /\b(?:burnt out|burned out|burnout|overwhelmed|overwhelming|exhausted|stressed|too much|cut back|cut (?:my|this|the) week|lighter|less|minimum|can'?t cope)\b/i;
const EXAMS = /\b(?:exams?|revision|revise|semester|term|finals|midterms?)\b/i;
const WEEK = /\b(?:plan|organi[sz]e|sort out|lay out)\b.*\bweek\b/i;
const NOW =
  /\bwhat\b.*\b(?:now|next|first|start|do)\b|\bwhere (?:do|should) i start\b|\b(?:i'?m|i am) stuck\b/i;

const DAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];
const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

function dayWords(day: number): string {
  const { month, date } = dayParts(day);
  return `${DAYS[weekday(day)]} ${date} ${MONTHS[month - 1]}`;
}

const listed = (tasks: Open[]): string => {
  const shown = tasks.slice(0, 8).map((t) => t.name);
  const more = tasks.length - shown.length;
  return shown.join(', ') + (more > 0 ? ` and ${more} more` : '');
};

function readQueue(context: Loose | null, ready: Ready): Open[] {
  const today = todayOf(ready);
  return records(context?.queue).flatMap((t: Loose) => {
    const id = idText(t.id);
    if (id === '') return [];
    const hours = positive(t.hours);
    const minutes = hours ? hours * 60 : Math.max(1, finite(t.sessionsLeft) ?? 1) * ready.sessionLen;
    return [
      {
        id,
        name: text(t.name, 120),
        priority: t.priority === 3 || t.priority === 1 ? t.priority : 2,
        deadline: dayNumber(t.deadline),
        day: Math.max(today, dayNumber(t.day) ?? today),
        minutes: Math.round(minutes),
        recurring: Boolean(t.recur),
      },
    ];
  });
}

/** What must be done stays; the rest of the week waits until the Monday after it. */
function less(queue: Open[], ready: Ready): Advice {
  const today = todayOf(ready);
  const monday = mondayOf(today + 6) + 7;
  const small = queue.filter((t) => t.day === today).sort((a, b) => a.minutes - b.minutes)[0];
  const must = (t: Open): boolean =>
    t === small || t.priority === 3 || t.recurring || (t.deadline !== null && t.deadline <= today + 3);
  const stays = queue.filter((t) => must(t) && t.day < today + 7);
  const goes = queue.filter((t) => !must(t) && t.day < today + 7);
  const kept = stays.length > 0 ? `This stays: ${listed(stays)}.` : 'Nothing has to happen now.';
  const let_go = goes.length > 0 ? ` This can wait until ${dayWords(monday)}: ${listed(goes)}.` : '';
  return {
    edits: goes.map((t) => ({ id: t.id, action: 'move', day: dayText(monday) })),
    tasks: [],
    reply: kept + let_go,
  };
}

/** Open work without a date onto the next five working days, two a day, the most important first. */
function week(queue: Open[], ready: Ready): Advice {
  const today = todayOf(ready);
  const days: number[] = [];
  for (let day = today; days.length < 5 && day < today + 28; day++) {
    if (ready.dailyCapacityMin(dayText(day)) !== 0) days.push(day);
  }
  const open = queue
    .filter((t) => t.deadline === null && t.priority > 1 && !t.recurring)
    .sort((a, b) => b.priority - a.priority)
    .slice(0, 2 * days.length);
  const edits = open
    .map((t, i) => ({ id: t.id, action: 'move' as const, day: dayText(days[Math.floor(i / 2)]!) }))
    .filter((edit, i) => edit.day !== dayText(open[i]!.day));
  const reply =
    open.length > 0
      ? `What matters most is on the next ${days.length} working days, two things a day at most.`
      : 'Nothing is waiting for a day. What has a date is already in your plan.';
  return { edits, tasks: [], reply };
}

export function advise(said: unknown, plannerContext: unknown, ready: Ready): Advice | null {
  const asked = text(said).replaceAll('’', "'");
  const queue = readQueue(record(plannerContext), ready);
  if (LESS.test(asked)) return less(queue, ready);
  if (EXAMS.test(asked)) {
    const reply =
      'Tell me each exam with its day, one on a line. For example: Statistics exam on 15 December.';
    return { edits: [], tasks: [], reply };
  }
  if (WEEK.test(asked)) return week(queue, ready);
  if (!NOW.test(asked)) return null;
  const next = queue[0];
  const reply = next
    ? `Start with ${next.name}, for ${Math.min(next.minutes, ready.sessionLen)} minutes.`
    : 'Nothing is waiting for you right now.';
  return { edits: [], tasks: [], reply };
}
