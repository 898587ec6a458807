// Says what was changed here and when, by comparing the state with a snapshot of it at each save: merging two copies
// goes by these stamps. Because every save looks for itself, no path through the application can forget to stamp an
// edit, record a removal, or say that something came back.

import { isRecord, type Plain } from '../base/records.ts';
import { dev } from './device.ts';
import { UNSTAMPED } from './merge.ts';
import type { Instant, Tombstone } from './plain.ts';
import { serverKept } from './records/calendar.ts';
import { id, instant, records } from './records/hold.ts';
import { newestStamps, PARTS_IN_PIECES, piecesOf } from './records/pieces.ts';
import { routineKey } from './records/routine.ts';
import { TASK_APART, TASK_OWN } from './records/task.ts';
import { present, S } from './state.ts';

/** One text for a value, however its keys are ordered: the form in which "did this change" is asked. */
export function canonJSON(value: unknown): string {
  if (Array.isArray(value)) return `[${Array.from(value, canonJSON).join(',')}]`;
  if (typeof value !== 'object' || value === null) return JSON.stringify(value) ?? 'null';
  const record = value as Plain;
  let out = '';
  for (const key of Object.keys(record).sort()) {
    if (record[key] === undefined) continue;
    out += `${out && ','}${JSON.stringify(key)}:${canonJSON(record[key])}`;
  }
  return `{${out}}`;
}

/** Lists whose records are joined one by one. */
interface Kept {
  /** Where their removals stand. */
  gone: GonePart;
  stamp: 'editedAt' | 'at';
  /** What a person decides about them; everything when it isn't said. */
  own?: readonly string[];
  /** A new record is stamped as well: the stamp proves that a copy without it never had it. */
  born?: boolean;
  /** Records that a server keeps and hands out anew are taken as they come. */
  but?: (record: Plain) => boolean;
}

const KEPT: Readonly<Record<string, Kept>> = {
  tasks: { gone: 'tasksGone', own: TASK_OWN, stamp: 'editedAt' },
  goals: { gone: 'goalsGone', own: ['name', 'why', 'hoursPerWeek', 'targetDate', 'revision'], stamp: 'at' },
  routines: {
    gone: 'routinesGone',
    own: ['name', 'cat', 'anchor', 'order', 'at', 'remind', 'steps'],
    stamp: 'editedAt',
  },
  books: { gone: 'booksGone', stamp: 'at' },
  timetable: { gone: 'timetableGone', stamp: 'editedAt', born: true, but: serverKept },
  meds: { gone: 'medsGone', stamp: 'editedAt', born: true },
};

const GONE = [
  'tasksGone',
  'goalsGone',
  'milesGone',
  'routinesGone',
  'booksGone',
  'usageGone',
  'timetableGone',
  'medsGone',
] as const;
type GonePart = (typeof GONE)[number];

const marks = (part: GonePart): Tombstone[] => S[part] ?? [];

/** What a part was written as: a kept list record by record, everything else as one text. */
interface Written {
  ids?: string[];
  texts: string[];
}

type Snapshot = Map<string, Written>;

let clean: Snapshot | null = null;
/** Removals this page has seen. An undo lifts them from the state before it saves. */
let seen = new Map<string, Map<string, Instant>>();

function take(snap: Snapshot, part: string): void {
  const value = (S as unknown as Plain)[part];
  if (Object.hasOwn(KEPT, part) && Array.isArray(value)) {
    const ids = value.map((record) => (isRecord(record) ? id(record.id) : ''));
    snap.set(part, { ids, texts: value.map((record) => JSON.stringify(record) ?? 'null') });
    return;
  }
  const text = JSON.stringify(value);
  if (text === undefined) snap.delete(part);
  else snap.set(part, { texts: [text] });
}

function snapshot(): Snapshot {
  const snap: Snapshot = new Map();
  for (const part of Object.keys(S)) if (!UNSTAMPED.has(part)) take(snap, part);
  return snap;
}

/** Equality of plain data, whatever the order of keys. */
export function same(x: unknown, y: unknown): boolean {
  if (x === y) return true;
  if (Array.isArray(x)) return Array.isArray(y) && x.length === y.length && x.every((v, i) => same(v, y[i]));
  if (!isRecord(x) || !isRecord(y)) return false;
  const keys = Object.keys(x);
  return (
    keys.length === Object.keys(y).length &&
    keys.every((key) => Object.hasOwn(y, key) && same(x[key], y[key]))
  );
}

/** Whether two JSON texts differ by more than the order of keys, which leaves the length as it is. */
const differ = (x: string, y: string): boolean =>
  x !== y && (x.length !== y.length || !same(JSON.parse(x), JSON.parse(y)));

function partDiffers(x: Written | undefined, y: Written | undefined): boolean {
  if (!x || !y || !x.ids !== !y.ids || x.texts.length !== y.texts.length) return x !== y;
  return x.texts.some((text, i) => differ(text, y.texts[i] as string));
}

function noteRemovals(changed?: ReadonlySet<string>): void {
  for (const part of GONE) {
    if (changed && !changed.has(part)) continue;
    const known = seen.get(part) ?? new Map<string, Instant>();
    for (const mark of records(marks(part)))
      known.set(id(mark.id), Math.max(instant(mark.at), known.get(id(mark.id)) ?? 0));
    if (known.size) seen.set(part, known);
  }
}

/** Nothing in the state as it is now counts as an edit made here. */
export function markClean(): void {
  seen = new Map();
  try {
    clean = snapshot();
    noteRemovals();
  } catch {
    clean = null;
  }
}

/** One comparison of the state with what it was. */
interface Change {
  now: Instant;
  edit: boolean;
  /** Removal lists written here. */
  gone: Set<GonePart>;
}

/** A record that is here although it was removed has come back. */
function comesBack(record: Plain, keys: readonly string[], gone: GonePart, change: Change): boolean {
  const known = seen.get(gone);
  if (!known) return false;
  let back = false;
  for (const key of keys) {
    const at = known.get(key);
    if (at === undefined || instant(record.backAt) > at) continue;
    record.backAt = Math.max(change.now, at + 1);
    back = true;
  }
  if (back && marks(gone).some((t) => keys.includes(t.id))) {
    S[gone] = marks(gone).filter((t) => !keys.includes(t.id));
    change.gone.add(gone);
  }
  return back;
}

/** A record that is no longer here was removed, whether or not who took it out said so. */
function leaves(last: Plain, gone: GonePart, change: Change): void {
  const key = id(last.id);
  const at = Math.max(change.now, instant(last.backAt));
  const cleared = change.edit ? {} : { cleared: instant(last.editedAt) };
  const mark = marks(gone).find((t) => id(t.id) === key);
  if (mark && mark.at >= instant(last.backAt)) {
    if (change.edit) return;
    Object.assign(mark, cleared);
  } else S[gone] = [...marks(gone).filter((t) => t !== mark), { id: key, at, ...cleared }];
  change.gone.add(gone);
}

/** A removal dated by a slow clock would be forgotten before the other devices heard of it. */
function dateRemovals(changed: ReadonlySet<string>, change: Change): void {
  for (const part of GONE) {
    if (!changed.has(part)) continue;
    const known = seen.get(part);
    for (const mark of marks(part)) {
      if (mark.at >= change.now || known?.has(id(mark.id))) continue;
      mark.at = change.now;
      change.gone.add(part);
    }
  }
}

/** Whether a person changed what is theirs to decide. A clock time is when a task happens, a number when it was edited. */
function decided(part: string, record: Plain, last: Plain): boolean {
  const { own } = KEPT[part] as Kept;
  if (!own) return true;
  const clock = (r: Plain) => (part === 'tasks' && typeof r.at !== 'string' ? undefined : r.at);
  return (
    own.some((key) => !same(record[key], last[key])) || (part === 'tasks' && clock(record) !== clock(last))
  );
}

function stampTask(task: Plain, last: Plain, now: Instant): void {
  const fields = TASK_APART.filter((field) => !same(task[field], last[field]));
  if (fields.length) {
    const fieldAt = isRecord(task.fieldAt) ? { ...task.fieldAt } : {};
    for (const field of fields) fieldAt[field] = Math.max(now, instant(fieldAt[field]));
    task.fieldAt = fieldAt;
  }
  if (task.bucket !== last.bucket) task.bucketAt = Math.max(now, instant(task.bucketAt));
  if (last.status === 'done' && task.status !== 'done')
    task.reopenedAt = Math.max(now, instant(last.doneAt) + 1);
}

/** Moments written here since. By a slow clock they would lose to what others had said before. */
function raise(record: unknown, last: unknown, keys: readonly string[], now: Instant): boolean {
  if (!isRecord(record)) return false;
  const was = isRecord(last) ? last : {};
  const late = keys.filter(
    (key) => record[key] !== was[key] && instant(record[key]) && instant(record[key]) < now,
  );
  for (const key of late) record[key] = now;
  return late.length > 0;
}

function stampSteps(goal: Plain, last: Plain | undefined, change: Change): boolean {
  const before = new Map(records(last?.milestones).map((step) => [id(step.id), step]));
  let touched = false;
  for (const step of records(goal.milestones)) {
    const was = before.get(id(step.id));
    before.delete(id(step.id));
    if (comesBack(step, [id(step.id)], 'milesGone', change)) touched = true;
    if (was && raise(step, was, ['checkedAt'], change.now)) touched = true;
  }
  for (const step of before.values()) leaves(step, 'milesGone', change);
  return touched;
}

function stampList(part: string, before: Written, next: Written, change: Change): void {
  const { gone, stamp, born, but } = KEPT[part] as Kept;
  const last = new Map(before.ids?.map((key, i) => [key, before.texts[i] as string]));
  const list = (S as unknown as Record<string, Plain[]>)[part] as Plain[];
  next.ids?.forEach((key, i) => {
    const record = list[i] as Plain;
    if (!key || but?.(record)) return;
    const keys = part === 'routines' ? [key, routineKey(record as never)] : [key];
    let touched = comesBack(record, keys, gone, change);
    const text = last.get(key);
    last.delete(key);
    if (text !== next.texts[i]) {
      const was: Plain | undefined = text === undefined ? undefined : JSON.parse(text);
      if (part === 'goals' && stampSteps(record, was, change)) touched = true;
      const crossed = isRecord(record.itemsGone) ? Object.keys(record.itemsGone) : [];
      if (was && raise(record.itemsGone, was.itemsGone, crossed, change.now)) touched = true;
      if (was ? change.edit && decided(part, record, was) : born) {
        record[stamp] = Math.max(change.now, instant(record[stamp]));
        if (was && part === 'tasks') stampTask(record, was, change.now);
        touched = true;
      }
    }
    if (touched) next.texts[i] = JSON.stringify(record);
  });
  for (const text of last.values()) {
    const was: unknown = JSON.parse(text);
    if (isRecord(was) && id(was.id) && !but?.(was)) leaves(was, gone, change);
  }
}

/** The pieces of a part that differ from what they were: those that are gone, too. */
function changedPieces(part: string, before: Written | undefined): string[] {
  const was = piecesOf(part, before && JSON.parse(before.texts[0] as string));
  const is = piecesOf(part, (S as unknown as Plain)[part]);
  return [...new Set([...was.keys(), ...is.keys()])].filter((name) => !same(was.get(name), is.get(name)));
}

/** Later than the copy that another tab may have sent meanwhile: this one would be taken for it. */
const nextRev = (): Instant => Math.max(present(), (dev().lastPushedRev ?? 0) + 1);

/**
 * Compares the state with the last snapshot, stamps what changed and takes a new one. Without `edit`, what changed was
 * worked out by the application: its parts are stamped, its records are not. Says whether anything changed.
 */
export function stampEdits(edit = true): boolean {
  let next: Snapshot;
  try {
    next = snapshot();
  } catch {
    return false;
  }
  const before = clean;
  clean = next;
  if (!before) {
    S.rev = nextRev();
    return true;
  }
  const parts = [...new Set([...before.keys(), ...next.keys()])];
  const changed = new Set(parts.filter((part) => partDiffers(before.get(part), next.get(part))));
  if (!changed.size) return false;

  const change: Change = { now: nextRev(), edit, gone: new Set() };
  for (const part of Object.keys(KEPT)) {
    const is = next.get(part);
    if (is?.ids && changed.has(part)) stampList(part, before.get(part) ?? { texts: [] }, is, change);
  }
  dateRemovals(changed, change);
  for (const part of change.gone) {
    take(next, part);
    changed.add(part);
  }
  const fieldAt: Record<string, Instant> = isRecord(S.fieldAt) ? { ...S.fieldAt } : {};
  const pieces = PARTS_IN_PIECES.filter((part) => changed.has(part)).flatMap((part) =>
    changedPieces(part, before.get(part)),
  );
  for (const name of [...changed, ...pieces]) fieldAt[name] = Math.max(change.now, instant(fieldAt[name]));
  S.fieldAt = newestStamps(fieldAt, S.cycle);
  S.rev = change.now;
  noteRemovals(changed);
  return true;
}
