// The planner's answer, checked field by field and written into the account. Words from outside it may only add tasks:
// a mail must never take work out, move it away, or write what every later request would carry.
import { board } from '../base/board.ts';
import { hhmmToMin, isHhmm, zhm } from '../base/clock.ts';
import { addDayStr, dayDiffStr, todayStr, validDay, weekdayOf } from '../base/days.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { nameList, plural, t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { attachIntent } from '../core/intent.ts';
import type { Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { ANCHORS, type AnchorId, type Bucket, CATS, type TaskRecord } from '../core/task.ts';
import { endAfter, keptEnd } from '../day/shown.ts';
import { render } from '../frame/render.ts';
import { noteBreakdown, notePlanShape, noteSuggestionEdit } from '../progress/research.ts';
import { addRoutine } from '../routines/records.ts';
import { laterOnAdd } from '../tasks/later.ts';
import { addListItems, openListTask } from '../tasks/lists.ts';
import { findTask, mustBy } from '../tasks/measures.ts';
import { queued } from '../tasks/queue.ts';
import { removeTasks } from '../tasks/remove.ts';
import { UNDO_MS } from '../tasks/undo.ts';
import { aiSay } from './box.ts';
import { takeIntent } from './intent.ts';
import { noteUse } from './read.ts';
import { planUndo, snapshotPlan, type WayBack } from './snapshot.ts';
import { keepBack, offerBack } from './take-back.ts';

export interface ApplyOptions {
  /**
   * Only `tasks` is read from the plan; edits, timetable, routines and context are passed over.
   */
  untrusted?: boolean;
  /**
   * Neither the reply nor the undo is offered. The changes are still saved and drawn.
   */
  quiet?: boolean;
  bucket: Bucket;
  via?: string | null;
  /** What was done and said before the planner was asked. */
  prefix?: string;
  /** The way back from that: one press takes back both. */
  undo?: Instant | null;
}

/**
 * `addedR` counts routines and `addedC` timetable entries. Items put on an existing list are in
 * none of these numbers; `Lists` carries them.
 */
export interface Applied {
  added: number;
  addedR: number;
  addedC: number;
  changed: number;
  dropped: number;
}

const NAME_MAX = 120;
const MEMORY_MAX = 1200;
const ENTRIES_MAX = 40;
/**
 * A length must be exactly one of these; anything else becomes 50.
 */
const LENGTHS = [25, 50, 90];
/**
 * A new task with more hours is cut to this, while an edit that asks for more is ignored.
 */
const HOURS_MAX = 12;

/**
 * Anything but an array gives no rows, and members that are no records fall out, so callers can
 * loop without checking.
 */
const rows = (value: unknown): Plain[] => (Array.isArray(value) ? value.filter(isRecord) : []);
/**
 * Trimmed again after the cut, which may fall right behind a word and leave a space at the end.
 */
const textOf = (value: unknown, max: number): string =>
  typeof value === 'string' ? value.trim().slice(0, max).trimEnd() : '';
const catOf = (value: unknown, other: string): string =>
  value === 'Nutrition' || CATS.some((cat) => cat === value) ? (value as string) : other;
const anchorOf = (value: unknown): AnchorId | null => ANCHORS.find((anchor) => anchor === value) ?? null;
/**
 * 0 stands for "no hours given": missing, negative and unreadable values all fail the comparison.
 */
const hoursOf = (value: unknown): number => {
  const hours = Number(value);
  return hours > 0 ? Math.min(HOURS_MAX, hours) : 0;
};
const dayOf = (value: unknown) => (validDay(value) ? value : null);
const priorityOf = (value: unknown) => (value === 1 || value === 3 ? value : 2);

/** A task as a model gives it. */
export function taskOf(given: Plain, { bucket, via }: Pick<ApplyOptions, 'bucket' | 'via'>): TaskRecord {
  // Through minutes and back, so that "9:05" is stored as "09:05".
  const minute = hhmmToMin(given['at']);
  const at = minute === null ? null : zhm(minute);
  // A task with a clock time is one sitting at that hour, so hours and the number of sessions are
  // ignored.
  const hours = at ? 0 : hoursOf(given['hours']);
  const len = LENGTHS.find((one) => one === given['len']) ?? 50;
  const asked = Math.round(Number(given['sessions']));
  // Missing or unreadable sessions are NaN here and, like 0, turn into 1.
  const sessions = at ? 1 : Math.min(12, Math.max(1, asked || 1));
  // 1.5 hours give 90. Null lets the estimate fall back to sessions times length.
  const blockMin = hours ? Math.round(hours * 60) : null;
  const day = dayOf(given['day']);
  // Day and time must both hold up, or the task gets no `dueAt` at all.
  const [dueDay, dueTime] = String(given['dueAt'] ?? '').split('T');
  // Only a name that stands in the timetable exactly as given is kept, so the model cannot invent
  // a course.
  const course = S.timetable.find((entry) => entry.name === given['course'])?.name;
  const now = Date.now();
  return {
    id: uid(),
    name: textOf(given['name'], NAME_MAX),
    cat: catOf(given['cat'], 'Other'),
    priority: priorityOf(given['priority']),
    deadline: dayOf(given['deadline']),
    len,
    status: 'queued',
    sessionsLeft: sessions,
    sessionsTotal: sessions,
    sessionsDone: 0,
    anchor: anchorOf(given['anchor']),
    ...(at && { at }),
    ...(course && { course }),
    ...(validDay(dueDay) && isHhmm(dueTime) && { dueAt: `${dueDay}T${dueTime}` }),
    blockMin,
    estMode: hours ? 'hours' : 'sessions',
    estMin: blockMin ?? sessions * len,
    estSessions: sessions,
    estAt: now,
    snoozeUntil: day && day > todayStr() ? day : null,
    recur: given['recur'] === 'daily' || given['recur'] === 'weekdays' ? given['recur'] : null,
    bucket,
    ...(via && { via }),
    created: now,
    fromAI: true,
  };
}

/**
 * Used in turn and then from the start again: a fifth block gets the first name once more.
 */
const PARTS = ['partCore', 'partSets', 'partPast', 'partRecall'] as const;

/** One small sitting for an exam becomes a block on each of the days before it. */
export function expandUnderPlanned(tasks: readonly Plain[]): Plain[] {
  const due = (task: Plain) => dayOf(task['deadline']);
  return tasks.flatMap((task) => {
    const deadline = due(task);
    const len = LENGTHS.find((one) => one === task['len']) ?? 50;
    // Hours count before sessions. Three sessions of 50 make 150 minutes and may be spread; four
    // make 200 and stay as they are.
    const minutes = hoursOf(task['hours']) * 60 || Math.max(1, Number(task['sessions']) || 1) * len;
    // The task counts itself, so more than one means that other work shares the deadline and the
    // plan has already divided it.
    const spread = tasks.filter((other) => due(other) === deadline).length > 1;
    const big = ['Study', 'Work', 'Startup'].includes(String(task['cat']));
    if (!deadline || !big || task['recur'] || task['day'] || task['at'] || spread || minutes >= 180)
      return [task];
    // A deadline today leaves no day before it, and one more than two weeks off is left to the
    // plan as given.
    const days = dayDiffStr(todayStr(), deadline);
    if (days < 1 || days > 14) return [task];
    // The nearer the deadline, the longer the block: two days give 2 × 6 hours, five give 5 × 4,
    // ten give 7 × 3.
    const hours = days <= 3 ? 6 : days <= 5 ? 4 : 3;
    // Blocks run from today on, one a day. As there are never more of them than days left, the
    // last falls on the day before the deadline at the latest.
    return Array.from({ length: Math.min(7, days) }, (_, i) => ({
      ...task,
      name: t(`v2.message.${PARTS[i % PARTS.length] as (typeof PARTS)[number]}`, {
        name: String(task['name']),
      }),
      hours,
      sessions: 1,
      day: addDayStr(todayStr(), i),
    }));
  });
}

/**
 * Filled while edits and tasks are applied, read by `summaryOf`. `added` maps a list's name to how
 * many items it gained.
 */
interface Lists {
  added: Map<string, number>;
  already: string[];
}

/**
 * `retimed` and `renamed` are part of `changed`, while `dropped` is counted apart.
 */
interface Edited {
  changed: number;
  dropped: number;
  retimed: number;
  renamed: number;
}

/** Changes of open tasks. An id that names none changes nothing. */
export function applyEdits(
  edits: readonly Plain[],
  lists: Lists = { added: new Map(), already: [] },
): Edited {
  const did: Edited = { changed: 0, dropped: 0, retimed: 0, renamed: 0 };
  for (const edit of edits) {
    const task = findTask(typeof edit['id'] === 'string' ? edit['id'] : null);
    // This also stops an id that finds no task.
    if (task?.status !== 'queued') continue;
    const hours = Number(edit['hours']);
    if (edit['action'] === 'drop') {
      did.dropped += removeTasks((one) => one === task).length;
      continue;
    }
    if (edit['action'] === 'move' && validDay(edit['day'])) {
      // Whoever asks for a lighter week asks for no missed deadline.
      const last = mustBy(task);
      // Days are written year first, so comparing them as text compares the dates. With a last day
      // of the 23rd, a move to the 30th lands on the 23rd.
      const day = last && last < edit['day'] ? last : edit['day'];
      // Today or earlier clears the date, since there is nothing left to wait for.
      task.snoozeUntil = day > todayStr() ? day : null;
      did.retimed++;
    } else if (edit['action'] === 'hours' && hours > 0 && hours <= HOURS_MAX) {
      // The hours become one single block, so the sessions go back to one; otherwise the block
      // would count several times.
      task.blockMin = Math.round(hours * 60);
      task.sessionsLeft = 1;
      task.sessionsTotal = 1;
    } else if (edit['action'] === 'priority' && [1, 2, 3].includes(Number(edit['priority']))) {
      task.priority = Number(edit['priority']);
    } else if (edit['action'] === 'rename' && textOf(edit['name'], NAME_MAX)) {
      task.name = textOf(edit['name'], NAME_MAX);
      did.renamed++;
    } else if (edit['action'] === 'items' && Array.isArray(edit['items'])) {
      const { added } = addListItems(task, edit['items'].map(String));
      if (!added.length) continue;
      // Two edits of the same list add up under its name.
      lists.added.set(task.name, (lists.added.get(task.name) ?? 0) + added.length);
      // It is told as an addition to the list, not as a change.
      did.changed--;
    } else continue;
    // Only an action that was carried out gets here. For list items it evens out the decrement
    // above, so `changed` stays as it was.
    did.changed++;
  }
  return did;
}

function addEntries(given: readonly Plain[]): number {
  let added = 0;
  for (const entry of given.slice(0, ENTRIES_MAX)) {
    const date = dayOf(entry['date']);
    // A date decides the weekday, whatever day was given with it. With neither, -1 fails the range
    // check below.
    const day = date ? weekdayOf(date) : Number(entry['day'] ?? -1);
    const name = textOf(entry['name'], 60);
    if (!name || !Number.isInteger(day) || day < 0 || day > 6) continue;
    // "9:00" becomes "09:00", the form in which the duplicate check compares it.
    const start = String(entry['start']).padStart(5, '0');
    const to = endAfter(start, String(entry['end']));
    if (to === null) continue;
    // The end is not compared, so the same session with another end counts as already there.
    // Entries pushed earlier in this loop are seen too, so a plan that repeats itself adds one.
    const there = S.timetable.some(
      (x) => x.name === name && x.start === start && x.day === day && (x.date ?? null) === date,
    );
    if (there) continue;
    S.timetable.push({ id: uid(), name, day, start, ...keptEnd(to), kind: 'class', ...(date && { date }) });
    added++;
  }
  return added;
}

function addRoutines(given: readonly Plain[]): number {
  let added = 0;
  for (const routine of given) {
    const name = textOf(routine['name'], 60);
    // Names are compared without regard to case, and a routine already there is left untouched.
    if (!name || S.routines.some((r) => r.name.toLowerCase() === name.toLowerCase())) continue;
    const anchor = anchorOf(routine['anchor']) ?? undefined;
    addRoutine(name, catOf(routine['cat'], 'Nutrition'), anchor, S.routines.length);
    added++;
  }
  return added;
}

function summaryOf(did: Applied, lists: Lists): string {
  const counted = [
    ['v2.message.madeTasks', did.added],
    ['v2.message.changedTasks', did.changed],
    ['v2.message.droppedTasks', did.dropped],
    ['v2.message.madeRoutines', did.addedR],
    ['v2.message.madeFixed', did.addedC],
  ] as const;
  // A count of zero gives an empty array, which `flatMap` drops, so only what happened is told.
  const parts = counted.flatMap(([key, n]) => (n ? plural(key, n) : []));
  return [
    ...(parts.length ? [`${parts.join(', ')}.`] : []),
    ...[...lists.added].map(([name, n]) => plural('v2.list.addedTo', n, { name })),
    ...(lists.already.length ? [t('v2.list.alreadyOn', { names: nameList(lists.already) })] : []),
  ].join(' ');
}

/** One undo for the whole plan, and whether it was wanted. */
function planVerdict(way: WayBack, memory: string, version: unknown, joins?: Instant | null): void {
  // Without an undo the plan counts as accepted. The extra second lets a press at the last moment
  // still cancel this.
  const kept = setTimeout(() => noteUse('ai_output_accepted', { version }), UNDO_MS + 1000);
  const now = S.aiContext;
  const also = () => {
    clearTimeout(kept);
    // The old context comes back only if nobody has changed it since the plan; a later text is
    // kept.
    if (S.aiContext === now) S.aiContext = memory;
    noteUse('ai_output_rejected', { version });
  };
  offerBack(keepBack(way, joins), also);
}

export function applyPlan(plan: Plain, opts: ApplyOptions): Applied {
  const { untrusted = false, quiet = false, prefix } = opts;
  // Must come before the first edit, for the undo is built from this state.
  const before = snapshotPlan();
  const memory = S.aiContext;
  // Counted before the edits, so that the dropped ones can be taken off it for the note at the
  // end.
  const kept = queued().length;
  const lists: Lists = { added: new Map(), already: [] };
  const edits = applyEdits(untrusted ? [] : rows(plan['edits']), lists);
  const did: Applied = {
    added: 0,
    addedR: 0,
    addedC: 0,
    changed: edits.changed,
    dropped: edits.dropped,
  };
  const said = takeIntent();
  const made: TaskRecord[] = [];
  const asked = rows(plan['tasks']);
  // Counts what the model listed, before an exam is spread: one row here may become seven tasks.
  noteUse('task_added', { count: asked.length, manual: false });
  for (const given of expandUnderPlanned(asked)) {
    const task = taskOf(given, opts);
    if (!task.name) continue;
    const items = Array.isArray(given['items']) ? given['items'].map(String) : [];
    if (items.length) {
      const errand = openListTask();
      const { added, already } = addListItems(errand, items);
      if (errand && added.length)
        lists.added.set(errand.name, (lists.added.get(errand.name) ?? 0) + added.length);
      else lists.already.push(...already);
      // Items that found a place on the open list, or were on it already, need no task of their
      // own. Otherwise the new task carries them itself.
      if (added.length || already.length) continue;
      addListItems(task, items);
    }
    if (said) attachIntent(task, said as never, 'task');
    laterOnAdd(task);
    S.tasks.push(task);
    made.push(task);
  }
  did.added = made.length;
  if (!untrusted) {
    did.addedC = addEntries(rows(plan['timetable']));
    did.addedR = addRoutines(rows(plan['routines']));
    // This hides the outer `memory` inside the block only; the outer one still holds the old
    // context for the undo.
    const memory = textOf(plan['context'], MEMORY_MAX);
    // An empty or missing context leaves the old one standing rather than wiping it.
    if (memory) S.aiContext = memory;
  }
  save();

  // List items are not in `did`, so a plan that only filled a list is asked about separately.
  const done = Object.values(did).some((n) => n > 0) || lists.added.size > 0;
  if (!quiet) {
    const reply = textOf(plan['reply'], 4000) || t('v2.plan.updated');
    // What was done before comes first, then the reply, then the counts; empty parts leave no
    // blank lines.
    aiSay([prefix, reply, summaryOf(did, lists)].filter(Boolean).join('\n\n'));
    if (done) planVerdict(planUndo(before), memory, plan['version'], opts.undo);
  }
  const { retimed, dropped, changed } = edits;
  noteSuggestionEdit('planner', { kept: kept - dropped, dropped, retimed, added: did.added });
  if (did.added > 1) noteBreakdown('auto', did.added, true, changed);
  // The furthest date among the new tasks, the deadline before the planned day. Tasks with neither
  // fall out, and sorting the text sorts the dates.
  const last = made
    .flatMap((task) => task.deadline ?? task.snoozeUntil ?? [])
    .sort()
    .at(-1);
  notePlanShape('model', {
    tasks: did.added,
    mins: made.reduce((all, task) => all + (task.sessionsTotal || 1) * (task.len || 50), 0),
    spare: 0,
    horizonDays: last ? Math.max(0, dayDiffStr(todayStr(), last)) : 0,
  });
  board.haptic?.(8);
  render();
  return did;
}
