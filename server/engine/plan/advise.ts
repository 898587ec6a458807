// A planner for when no language model runs: what a few plain rules can say about the work that is there.

import type { Ready } from '../context.ts';
import { DAY_MS, dayNumber, dayText, mondayOf } from '../days.ts';
import { finite, idText, positive, record, records, text } from '../values.ts';
import { workingDays } from './deal.ts';
import { todayOf } from './task.ts';

/**
 * Answers a plain-language request with fixed rules, giving back a reply and sometimes moves of
 * open tasks to other days. The untyped context is first turned into a queue with defaults filled
 * in, and the rules about work read only that queue. The first pattern that matches decides the
 * answer, so the order of the tests matters. Nothing is changed here: moves are handed back as
 * edits, and null says that no rule applied.
 */
export interface Advice {
  edits: { id: string; action: 'move'; day: string }[];
  tasks: [];
  reply: string;
}

/**
 * Whole words only, so "unless" does not count as "less".
 */
const LESS =
  /\b(?:burnt out|burned out|burnout|overwhelmed|overwhelming|exhausted|stressed|too much|cut back|cut (?:my|this|the) week|lighter|less|minimum|can'?t cope)\b/i;
const EXAMS = /\b(?:exams?|revision|revise|semester|term|finals|midterms?)\b/i;
const WEEK = /\b(?:plan|organi[sz]e|sort out|lay out)\b.*\bweek\b/i;
const NOW =
  /\bwhat\b.*\b(?:now|next|first|start|do)\b|\bwhere (?:do|should) i start\b|\b(?:i'?m|i am) stuck\b/i;
const MOST_NAMED = 8;

/**
 * A day number times DAY_MS is midnight UTC; formatted in a zone behind UTC it would name the day
 * before.
 */
const DATE = { weekday: 'long', day: 'numeric', month: 'long', timeZone: 'UTC' } as const;
/** "Monday 30 November". */
const dayWords = (day: number): string =>
  new Intl.DateTimeFormat('en-GB', DATE).format(day * DAY_MS).replace(',', '');

const listed = (tasks: Open[]): string => {
  const shown = tasks.slice(0, MOST_NAMED).map((t) => t.name);
  const more = tasks.length - shown.length;
  return shown.join(', ') + (more > 0 ? ` and ${more} more` : '');
};

type Open = ReturnType<typeof readQueue>[number];
/**
 * Work that is overdue or has no readable day is put on today, so the rules below count it as
 * today's.
 */
function readQueue(context: unknown, ready: Ready) {
  const today = todayOf(ready);
  return records(record(context)?.queue)
    .filter((t) => idText(t.id) !== '')
    .map((t) => {
      const hours = positive(t.hours);
      // Stated hours win: 1.5 hours are 90 minutes. Otherwise 3 sessions left at a sessionLen of
      // 50 give 150, and at least one session is counted.
      const minutes = hours ? hours * 60 : Math.max(1, finite(t.sessionsLeft) ?? 1) * ready.sessionLen;
      return {
        id: idText(t.id),
        name: text(t.name, 120),
        priority: t.priority === 3 || t.priority === 1 ? t.priority : 2,
        deadline: dayNumber(t.deadline),
        day: Math.max(today, dayNumber(t.day) ?? today),
        minutes: Math.round(minutes),
        recurring: Boolean(t.recur),
      };
    });
}

/** What must be done stays; the rest of the week waits until the Monday after it. */
function less(queue: Open[], ready: Ready): Advice {
  const today = todayOf(ready);
  // The week looked at runs to today + 6, and this Monday lies after its last day. From a Monday
  // it is 7 days ahead, from a Tuesday 13.
  const monday = mondayOf(today + 6) + 7;
  // The shortest task of today stays whatever its priority, so that a day with work keeps
  // something small. It is undefined when today is empty, and then matches no task.
  const small = queue.filter((t) => t.day === today).sort((a, b) => a.minutes - b.minutes)[0];
  const must = (t: Open): boolean =>
    t === small || t.priority === 3 || t.recurring || (t.deadline !== null && t.deadline <= today + 3);
  const stays = queue.filter((t) => must(t) && t.day < today + 7);
  const goes = queue.filter((t) => !must(t) && t.day < today + 7);
  const kept = stays.length > 0 ? `This stays: ${listed(stays)}.` : 'Nothing has to happen now.';
  const later = goes.length > 0 ? ` This can wait until ${dayWords(monday)}: ${listed(goes)}.` : '';
  return {
    edits: goes.map((t) => ({ id: t.id, action: 'move', day: dayText(monday) })),
    tasks: [],
    reply: kept + later,
  };
}

/** Open work without a date onto the next five working days, two a day, the most important first. */
function week(queue: Open[], ready: Ready): Advice {
  const today = todayOf(ready);
  const days = workingDays(ready, today, today + 27).slice(0, 5);
  // Sorting is stable, so equal priorities keep their queue order. With five days at most ten
  // tasks are taken: the first two go to the first day, the next two to the second.
  const edits = queue
    .filter((t) => t.deadline === null && t.priority > 1 && !t.recurring)
    .sort((a, b) => b.priority - a.priority)
    .slice(0, 2 * days.length)
    .map((t, i) => ({ id: t.id, action: 'move' as const, from: t.day, to: days[Math.floor(i / 2)]! }));
  const reply =
    edits.length > 0
      ? `What matters most is on the next ${days.length} working days, two things a day at most.`
      : 'Nothing is waiting for a day. What has a date is already in your plan.';
  // A task already on its day needs no edit. The reply is chosen before this, so it can describe
  // the plan even when nothing moves.
  const moved = edits.filter(({ from, to }) => from !== to);
  return { edits: moved.map(({ id, action, to }) => ({ id, action, day: dayText(to) })), tasks: [], reply };
}

const say = (reply: string): Advice => ({ edits: [], tasks: [], reply });

export function advise(said: unknown, plannerContext: unknown, ready: Ready): Advice | null {
  const asked = text(said).replaceAll('’', "'");
  const queue = readQueue(plannerContext, ready);
  // Asking for less comes first: "plan a lighter week" also matches WEEK, but must take work away
  // and not deal it out.
  if (LESS.test(asked)) return less(queue, ready);
  if (EXAMS.test(asked))
    return say('Tell me each exam with its day, one on a line. For example: Statistics exam on 15 December.');
  if (WEEK.test(asked)) return week(queue, ready);
  if (!NOW.test(asked)) return null;
  const [next] = queue;
  if (!next) return say('Nothing is waiting for you right now.');
  return say(`Start with ${next.name}, for ${Math.min(next.minutes, ready.sessionLen)} minutes.`);
}
