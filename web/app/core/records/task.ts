// The task: every unit of work there is, from an errand to an appointment, is one of these.

import { isHhmm } from '../../base/clock.ts';
import { dayStr, validDay } from '../../base/days.ts';
import { isRecord, own, type Plain } from '../../base/records.ts';
import type { Day, Instant } from '../plain.ts';
import { joinBooked, totals } from './counted.ts';
import { type Gone, keepLater, stands } from './gone.ts';
import { type LogEntry, moments, numbers } from './history.ts';
import { cut, days, fieldsOf, holdFields, id, list, named, padClock, records } from './hold.ts';
import { holdIntent } from './intent.ts';
import { among, KIND_LIST } from './kinds.ts';
import { coerceTask, itemStands } from './trip.ts';

type TaskStatus = 'queued' | 'done' | 'paused';
export type AnchorId = 'breakfast' | 'morning' | 'midday' | 'afternoon' | 'dinner' | 'evening';

/** A window of the day, as clock times "HH:MM". */
interface TaskWindow {
  from: string | null;
  to: string | null;
  hard: boolean;
}

export interface Dependency {
  ref: string | null;
  label: string;
  kind: string;
}

export interface TaskStep {
  id: string;
  text: string;
  done?: boolean;
  /** 'tolvek' on a suggested step. */
  by?: string;
}

export interface ListItem {
  id: string;
  name: string;
  done: boolean;
  at: Instant;
}

/** What the engine read in a sentence. Stored as it came; only its reader knows more of it. */
export type Intent = Record<string, unknown>;

type RequirementShape = 'sessions' | 'time' | 'frequency' | 'quantity' | 'limit';

export interface Requirement {
  shape: RequirementShape;
  period?: string;
  minutesPerOccurrence?: number;
  occurrencesPerPeriod?: number;
  targetOccurrences?: number;
  quantity?: number;
  unit?: string;
  totalMinutes?: number;
  maxPerPeriod?: number;
}

/** `part`: the sitting was not finished. `away`: as in the log. */
export interface Worked {
  at: Instant;
  mins: number;
  part?: boolean;
  away?: number;
}
export const WORKED_MAX = 8;

/** Long work as it was dealt: when, of what, and the minutes of each of its days. */
export interface Dealt {
  on: Day;
  of: string;
  days: Record<Day, number>;
}

export interface TaskRecord {
  id: string;
  name: string;
  cat?: string;
  /** 3 is top priority, 2 normal, 1 low. */
  priority?: number;
  /** 'tolvek' when the application chose the priority. */
  prioBy?: string;
  note?: string;
  link?: string;
  meeting?: string;
  location?: string;
  kind?: string;
  intent?: Intent | null;
  fromAI?: boolean;
  via?: string;

  status?: TaskStatus;
  /** Also its place within its priority group: "Not now" moves it to the present. */
  created?: Instant;
  doneAt?: Instant;
  bucket?: string;
  bucketAt?: Instant;
  laterAskedAt?: Instant | null;
  onedayAskedAt?: Instant | null;
  remindOn?: Day;
  snoozeUntil?: Day | null;
  day?: Day | null;
  myOrder?: number;
  deferrals?: number;
  deferAt?: Instant;
  deferMin?: number;
  rolledOver?: number;
  rolledOn?: Day;
  rollsLearned?: boolean;

  /** Minutes of one sitting. */
  len?: number;
  sessionsLeft?: number;
  sessionsTotal?: number;
  sessionsDone?: number;
  spentMin?: number;
  spentSec?: number;
  startedOn?: Day[];
  /** The last times it was worked on, by when that was begun: two devices add theirs up. */
  worked?: Worked[];
  remainMin?: number;
  dealt?: Dealt;
  blockMin?: number | null;
  estMode?: 'sessions' | 'hours';
  estMin?: number;
  estSessions?: number;
  estAt?: Instant;
  estOwn?: boolean;
  estLearned?: boolean;
  origMin?: number;
  todayMin?: number;
  todayDay?: Day;
  whole?: boolean;
  steps?: TaskStep[];
  stepsOn?: boolean;
  stepsCheck?: boolean;

  /** A clock time on a timed task; on every other one the instant of its last edit. */
  at?: string | Instant | null;
  editedAt?: Instant;
  /** When each of TASK_APART last changed. */
  fieldAt?: { [K in (typeof TASK_APART)[number]]?: Instant };
  deadline?: Day | null;
  deadlineSoft?: boolean;
  /** "YYYY-MM-DDTHH:MM" in local time. */
  dueAt?: string;
  fixed?: boolean;
  pinned?: boolean;
  /** Put at its time by hand. */
  dragPinned?: boolean;
  fixedEnd?: boolean;
  /** What is done of it was taken out of the calendar that Tolvek writes. */
  calOff?: boolean;
  anchor?: AnchorId | null;
  recur?: 'daily' | 'weekdays' | null;
  win?: TaskWindow;
  alert?: 'note' | 'alarm' | 'both';
  fixedKey?: string;
  fixedStart?: string;
  laterOf?: string;
  openEnded?: boolean;
  /** A session's placeholder, never a plan item. */
  voyage?: boolean;
  /** The device that a voyage was begun on. */
  device?: string;

  goalId?: string | null;
  milestoneId?: string | null;
  checkin?: boolean;
  memberId?: string;
  planWith?: string;
  planId?: string;
  chId?: string;
  chWin?: string;
  chTitle?: string;
  chPace?: string;
  due?: string;
  made?: Instant;
  book?: string;
  pages?: number;
  from?: number;
  to?: number;
  course?: string;
  units?: number;
  unit?: string;
  unitDue?: Day;
  dependsOn?: Dependency[];
  blocked?: boolean;
  optional?: boolean;
  travelFor?: string;
  travelTo?: string;
  travelOf?: string;
  back?: boolean;
  arriveOnly?: boolean;
  arriveBy?: string;
  followOf?: string;
  /** One day of something that comes round again. */
  occurrence?: boolean;
  /** Its day went by, and it was taken over to a later one. */
  carryAsked?: boolean;
  travelMin?: number;
  errand?: boolean;
  errandKind?: string;

  items?: ListItem[];
  itemsGone?: Record<string, Instant>;
  shopped?: Instant;

  /** The instant an undo brought it back: stronger than any earlier removal. */
  backAt?: Instant;
  /** The instant it was taken up again after it had been finished: stronger than any earlier finish. */
  reopenedAt?: Instant;
}

/**
 * What a person decides about a task, as opposed to what planning works out for it. A change to any of these is an
 * edit. So is one to `at` while it holds a clock time.
 */
export const TASK_OWN = [
  'name',
  'cat',
  'priority',
  'myOrder',
  'deadline',
  'len',
  'status',
  'bucket',
  'link',
  'note',
  'estMode',
  'estMin',
  'estSessions',
  'fixed',
  'pinned',
  'kind',
  'dueAt',
  'whole',
  'steps',
  'stepsOn',
  'deadlineSoft',
  'location',
  'day',
  'snoozeUntil',
  'remindOn',
  'deferAt',
  'blockMin',
  'dragPinned',
  'calOff',
  'alert',
  'estOwn',
  'pages',
  'meeting',
] as const satisfies readonly (keyof TaskRecord)[];

/**
 * Of these, the ones that mean something by themselves: a new name given on one device survives a new deadline given on
 * another. The rest of a task is taken whole from the copy edited last, for its estimate and its times belong together.
 */
export const TASK_APART = [
  'name',
  'cat',
  'priority',
  'deadline',
  'note',
  'link',
  'location',
  'steps',
] as const;
/** What goes along with them. */
const WITH: { [K in (typeof TASK_APART)[number]]?: keyof TaskRecord } = {
  deadline: 'deadlineSoft',
  steps: 'stepsOn',
};

export const TASK_NAME_MAX = 200;
export const NOTE_MAX = 1000;
export const PLACE_MAX = 80;
export const STEPS_MAX = 20;
export const STEP_LEN = 120;

const FIELDS = fieldsOf<TaskRecord>({
  priority: 'number',
  created: 'number',
  doneAt: 'number',
  bucketAt: 'number',
  laterAskedAt: 'number?',
  onedayAskedAt: 'number?',
  myOrder: 'number',
  deferrals: 'number',
  deferAt: 'number',
  deferMin: 'number',
  rolledOver: 'number',
  len: 'number',
  sessionsLeft: 'number',
  sessionsTotal: 'number',
  sessionsDone: 'number',
  spentMin: 'number',
  spentSec: 'number',
  remainMin: 'number?',
  blockMin: 'number?',
  estMin: 'number',
  estSessions: 'number',
  estAt: 'number',
  origMin: 'number',
  todayMin: 'number',
  editedAt: 'number',
  travelMin: 'number',
  made: 'number',
  pages: 'number',
  from: 'number',
  to: 'number',
  units: 'number',
  backAt: 'number',
  reopenedAt: 'number',
  fromAI: 'yes',
  rollsLearned: 'yes',
  estOwn: 'yes',
  occurrence: 'yes',
  carryAsked: 'yes',
  estLearned: 'yes',
  whole: 'yes',
  stepsOn: 'yes',
  stepsCheck: 'yes',
  deadlineSoft: 'yes',
  fixed: 'yes',
  pinned: 'yes',
  dragPinned: 'yes',
  fixedEnd: 'yes',
  calOff: 'yes',
  openEnded: 'yes',
  voyage: 'yes',
  checkin: 'yes',
  blocked: 'yes',
  back: 'yes',
  errand: 'yes',
  cat: 'text',
  link: 'text',
  meeting: 'text',
  via: 'text',
  bucket: 'text',
  estMode: 'text',
  dueAt: 'text',
  anchor: 'text?',
  recur: 'text?',
  alert: 'text',
  device: 'text',
  fixedKey: 'text',
  fixedStart: 'text',
  laterOf: 'text',
  planWith: 'text',
  chTitle: 'text',
  chPace: 'text',
  due: 'text',
  course: 'text',
  unit: 'text',
  errandKind: 'text',
  remindOn: 'day',
  snoozeUntil: 'day',
  day: 'day',
  rolledOn: 'day',
  todayDay: 'day',
  deadline: 'day',
  unitDue: 'day',
  goalId: 'id',
  milestoneId: 'id',
  memberId: 'id',
  planId: 'id',
  chId: 'id',
  chWin: 'id',
  book: 'id',
  travelFor: 'id',
  followOf: 'id',
});

const cutField = (task: Plain, key: 'note' | 'location', max: number) => {
  const value = task[key];
  if (value === undefined) return;
  const text = typeof value === 'string' ? cut(value, max) : '';
  if (text) task[key] = text;
  else delete task[key];
};

function holdDependencies(task: Plain): void {
  if (task.dependsOn === undefined) return;
  if (!Array.isArray(task.dependsOn)) {
    delete task.dependsOn;
    return;
  }
  const text = (v: unknown, max: number) => cut(id(v), max);
  task.dependsOn = records(task.dependsOn)
    .filter((d) => id(d.ref) || id(d.label))
    .slice(0, 8)
    .map((d) => ({
      ref: text(d.ref, 40) || null,
      label: text(d.label, 90),
      kind: text(d.kind, 24) || 'task',
    }));
}

function holdWindow(task: Plain): void {
  const win = task.win;
  if (win === undefined) return;
  const clock = (v: unknown) => (isHhmm(v) ? v : null);
  if (isRecord(win)) task.win = { from: clock(win.from), to: clock(win.to), hard: !!win.hard };
  else delete task.win;
}

function holdSteps(task: Plain): void {
  if (task.steps === undefined) return;
  if (!Array.isArray(task.steps)) {
    delete task.steps;
    return;
  }
  task.steps = records(task.steps)
    .filter((s) => id(s.id) && typeof s.text === 'string' && s.text.trim())
    .slice(0, STEPS_MAX)
    .map((s) => ({ ...s, id: id(s.id), text: cut(s.text as string, STEP_LEN) }));
}

/** What work is dealt by: with another length, day or deadline it is dealt anew. */
export const dealtBy = ({ estAt, day, deadline, dueAt }: TaskRecord): string =>
  [estAt, day, deadline, dueAt].map((value) => value ?? '').join(' ');

function holdDealt(task: Plain): void {
  if (task.dealt === undefined) return;
  const { on, of, days } = isRecord(task.dealt) ? task.dealt : {};
  const each = Object.entries(numbers(days)).filter(([day, minutes]) => validDay(day) && minutes > 0);
  if (validDay(on) && typeof of === 'string' && each.length)
    task.dealt = { on, of, days: Object.fromEntries(each) };
  else delete task.dealt;
}

/** Holds a task to its shape, in place. */
function holdTask(task: Plain): TaskRecord {
  holdFields(task, FIELDS);
  const name = task.name as string;
  if (name.length > TASK_NAME_MAX) task.name = cut(name, TASK_NAME_MAX);
  // A task whose status cannot be read would be in no list at all.
  if (typeof task.status !== 'string') task.status = 'queued';
  cutField(task, 'note', NOTE_MAX);
  cutField(task, 'location', PLACE_MAX);
  if (typeof task.at === 'string') task.at = padClock(task.at);
  else if (task.at !== undefined && task.at !== null && !Number.isFinite(task.at)) delete task.at;
  if (task.fieldAt !== undefined) task.fieldAt = numbers(task.fieldAt);
  if (task.startedOn !== undefined) task.startedOn = days(task.startedOn);
  if (task.worked !== undefined) task.worked = moments(task.worked).slice(-WORKED_MAX);
  if (task.kind !== undefined && task.kind !== 'travel' && !among(KIND_LIST, task.kind)) delete task.kind;
  holdIntent(task);
  holdDependencies(task);
  holdWindow(task);
  holdSteps(task);
  holdDealt(task);
  return coerceTask(task) as unknown as TaskRecord;
}

/** Tasks without an id or a name go, and so does the second of two with one id. */
export function coerceTasks(value: unknown): TaskRecord[] {
  const seen = new Set<string>();
  const out: TaskRecord[] = [];
  for (const task of named(list(value))) {
    if (seen.has(task.id as string)) continue;
    seen.add(task.id as string);
    out.push(holdTask(task));
  }
  return out;
}

/** A push carries the whole state, and a browser stores it: it stays below this many bytes. */
export const STATE_BYTES = 512 * 1024;
const FINISHED_DAYS = 40 * 86_400_000;
const bytes = (value: unknown): number => new TextEncoder().encode(JSON.stringify(value)).length;

/**
 * Keeps decades of use within that: while the state is larger, the oldest finished tasks leave. None of the last 40
 * days does, and none whose goal is still under way or whose book still on the list. The log and the counters remember
 * the work itself.
 */
export function trimFinished(
  state: {
    tasks: TaskRecord[];
    goals: readonly { id: string; status?: string }[];
    books: readonly { id: string }[];
  },
  now = Date.now(),
): TaskRecord[] {
  const living = new Set<string>();
  for (const g of state.goals) if (g.status !== 'done' && g.status !== 'archived') living.add(g.id);
  for (const b of state.books) living.add(b.id);
  const ended = (t: TaskRecord) => t.doneAt ?? t.editedAt ?? t.created ?? 0;
  const old = state.tasks.filter(
    (t) =>
      t.status === 'done' &&
      ended(t) < now - FINISHED_DAYS &&
      !living.has(t.goalId ?? '') &&
      !living.has(t.book ?? ''),
  );
  if (!old.length) return state.tasks;
  let over = bytes(state) - STATE_BYTES;
  const leaving = new Set<TaskRecord>();
  for (const t of old.sort((a, b) => ended(a) - ended(b))) {
    if (over <= 0) break;
    leaving.add(t);
    over -= bytes(t) + 1;
  }
  return leaving.size ? state.tasks.filter((t) => !leaving.has(t)) : state.tasks;
}

type Copy = TaskRecord & Plain;

const count = (v: unknown) => (Number.isFinite(v) ? (v as number) : 0);

/** When the person last changed what is theirs. `at` says it on copies older than `editedAt`. */
const editedOf = (t: Copy): Instant => count(t.editedAt) || count(t.at) || count(t.created);

/** The sittings in the record, by their start: nowhere else is it known what ran beside them. */
type Logged = ReadonlyMap<unknown, LogEntry>;

/** Whether it was taken up again after this copy of it was finished. */
const openAfter = (copy: Copy, other: Copy): boolean =>
  copy.status === 'done' &&
  other.status !== 'done' &&
  Math.max(count(copy.reopenedAt), count(other.reopenedAt)) > count(copy.doneAt);

/** Each sitting counts once, however long the two copies had not met. */
function joinWorked(out: TaskRecord, held: Copy, later: Copy, log: Logged): void {
  const met = new Map<Instant, Worked>();
  for (const one of [...records(held.worked), ...records(later.worked)] as unknown as Worked[]) {
    const same = met.get(one.at);
    met.set(one.at, same ? joinBooked(same, one) : one);
  }
  const all = [...met.values()]
    .map((one) => {
      const entry = log.get(one.at);
      return entry ? { ...one, mins: entry.mins, ...(entry.unfinished && { part: true }) } : one;
    })
    .sort((x, y) => x.at - y.at);
  const did = totals([held.worked, later.worked], all, WORKED_MAX);
  out.sessionsDone = did(held.sessionsDone, later.sessionsDone, ({ part }) => (part ? 0 : 1));
  // Minutes that were told with a finish may have gone back with it.
  const spent = (copy: Copy, other: Copy) => (openAfter(copy, other) ? 0 : copy.spentMin);
  out.spentMin = did(spent(held, later), spent(later, held), ({ mins }) => mins);
  if (held.spentSec || later.spentSec)
    out.spentSec = did(held.spentSec, later.spentSec, ({ mins }) => count(mins) * 60);
  if (all.length) out.worked = all.slice(-WORKED_MAX);
  const { todayDay } = held;
  if (todayDay && todayDay === later.todayDay)
    out.todayMin = did(held.todayMin, later.todayMin, ({ at, mins }) =>
      dayStr(count(at)) === todayDay ? mins : 0,
    );
}

/** What is left to do, by one copy, less the sittings that only the other one knows. */
function restOf(copy: Copy, done: number): Pick<TaskRecord, 'sessionsLeft' | 'remainMin'> {
  const since = Math.max(0, done - count(copy.sessionsDone));
  const rest: Pick<TaskRecord, 'sessionsLeft' | 'remainMin'> = {};
  if (Number.isFinite(copy.sessionsLeft))
    rest.sessionsLeft = Math.max(0, (copy.sessionsLeft as number) - since);
  if (Number.isFinite(copy.remainMin))
    rest.remainMin = Math.max(0, (copy.remainMin as number) - since * count(copy.len));
  return rest;
}

/** From the later estimate, or the copy that gave its sittings another length; else the smaller rest. */
function joinRest(out: TaskRecord, held: Copy, later: Copy): void {
  const done = out.sessionsDone ?? 0;
  const [a, b] = [count(held.estAt), count(later.estAt)];
  const [x, y] = [restOf(held, done), restOf(later, done)];
  const resized = held.len !== later.len && out.len !== undefined;
  if (a !== b || resized) {
    Object.assign(out, (a !== b ? a > b : out.len === held.len) ? x : y);
    return;
  }
  for (const key of ['sessionsLeft', 'remainMin'] as const) {
    const both = [x[key], y[key]].filter((n) => n !== undefined);
    if (both.length === 2 || (both.length && key === 'sessionsLeft')) out[key] = Math.min(...both);
  }
}

/** A task is finished once: the finish sticks, unless the other copy took the task up again after it. */
function joinStatus(out: TaskRecord, held: Copy, later: Copy): void {
  keepLater(out, 'reopenedAt', held, later);
  const done = [held, later].filter((t) => t.status === 'done');
  if (!done.length) return;
  const reopened = out.reopenedAt ?? 0;
  const open = openAfter(held, later) ? later : openAfter(later, held) && held;
  if (open) {
    out.status = open.status;
    if (open.sessionsLeft !== undefined) out.sessionsLeft = open.sessionsLeft;
    delete out.doneAt;
    return;
  }
  out.status = 'done';
  const at = done.map((t) => count(t.doneAt)).filter((t) => t > reopened);
  if (at.length) out.doneAt = Math.min(...at);
}

function joinFields(out: Copy, held: Copy, later: Copy): void {
  const [a, b] = [numbers(held.fieldAt), numbers(later.fieldAt)];
  for (const field of TASK_APART) {
    const [x, y] = [a[field] ?? 0, b[field] ?? 0];
    if (x === y) continue;
    const from = x > y ? held : later;
    for (const key of [field, WITH[field]]) {
      if (!key) continue;
      if (from[key] === undefined) delete out[key];
      else (out as Plain)[key] = from[key];
    }
    out.fieldAt = { ...out.fieldAt, [field]: Math.max(x, y) };
  }
}

function joinList(out: TaskRecord, held: Copy, later: Copy): void {
  const removed: Record<string, Instant> = {};
  for (const copy of [held, later]) {
    if (!isRecord(copy.itemsGone)) continue;
    for (const [item, at] of Object.entries(copy.itemsGone))
      removed[item] = Math.max(count(at), own(removed, item) ?? 0);
  }
  if (Object.keys(removed).length) out.itemsGone = removed;
  keepLater(out, 'shopped', held, later);
  // Open again, it has its list again.
  if ((out.reopenedAt ?? 0) > (out.shopped ?? 0)) delete out.shopped;
  if (!Array.isArray(held.items) && !Array.isArray(later.items)) return;
  const items = new Map<string, ListItem>();
  for (const x of [...records(held.items), ...records(later.items)]) {
    const is = id(x.id);
    if (!is) continue;
    const first = items.get(is);
    items.set(is, {
      id: is,
      name: (typeof x.name === 'string' && x.name) || first?.name || '',
      done: !!x.done || !!first?.done,
      at: Math.max(count(x.at), first?.at ?? 0),
    });
  }
  const left = out.shopped ? [] : [...items.values()].filter((item) => itemStands(item, out.itemsGone));
  if (left.length) out.items = left;
  else delete out.items;
}

/** As it was dealt last, for what has come of the task. */
function joinDealt(out: TaskRecord, held: Copy, later: Copy): void {
  const dealt = [held.dealt, later.dealt].filter((one) => one?.of === dealtBy(out));
  const last = dealt.reduce((a, b) => ((a?.on ?? '') > (b?.on ?? '') ? a : b), undefined);
  if (last) out.dealt = last;
  else delete out.dealt;
}

/** One task from two copies, `later` being the newer one's. Each fact comes from the copy that knows it better. */
function joinTask(held: Copy, later: Copy, log: Logged): Copy {
  const out: Copy = { ...(editedOf(held) > editedOf(later) ? held : later) };
  joinWorked(out, held, later, log);
  joinFields(out, held, later);
  joinRest(out, held, later);
  joinStatus(out, held, later);
  if (held.bucketAt || later.bucketAt) {
    const moved = count(held.bucketAt) > count(later.bucketAt) ? held : later;
    out.bucket = moved.bucket;
    out.bucketAt = moved.bucketAt;
  }
  // Taught once, on whichever device.
  if (held.estLearned || later.estLearned) out.estLearned = true;
  if (held.rollsLearned || later.rollsLearned) out.rollsLearned = true;
  joinList(out, held, later);
  keepLater(out, 'backAt', held, later);
  joinDealt(out, held, later);
  return out;
}

export function mergeTasks(older: unknown, newer: unknown, gone: Gone, log: unknown): TaskRecord[] {
  const logged: Logged = new Map((records(log) as unknown as LogEntry[]).map((one) => [one.start, one]));
  const met = new Map<string, Copy>();
  for (const task of [...records(older), ...records(newer)] as Copy[]) {
    const is = id(task.id);
    if (!is) continue;
    const held = met.get(is);
    met.set(is, held ? joinTask(held, task, logged) : task);
  }
  return [...met].filter(([is, task]) => stands(gone, is, task)).map(([, task]) => task);
}
