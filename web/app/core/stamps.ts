// Says what was changed here and when, by comparing the state with a snapshot of it at each save: merging two copies
// goes by these stamps. Because every save looks for itself, no path through the application can forget to stamp an
// edit, record a removal, or say that something came back.

import { isRecord, type Plain } from '../base/records.ts';
import { UNSTAMPED } from './merge.ts';
import type { Instant, Tombstone } from './plain.ts';
import { type Gone, joinGone } from './records/gone.ts';
import { id, instant, records } from './records/hold.ts';
import { routineKey } from './records/routine.ts';
import { TASK_OWN } from './records/task.ts';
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

/** Lists whose records are joined one by one: where their removals stand, and what a person decides about them. */
interface Kept {
  gone: 'tasksGone' | 'goalsGone' | 'routinesGone' | 'booksGone';
  own: readonly string[];
  stamp: 'editedAt' | 'at';
}

const KEPT: Readonly<Record<string, Kept>> = {
  tasks: { gone: 'tasksGone', own: TASK_OWN, stamp: 'editedAt' },
  goals: { gone: 'goalsGone', own: ['name', 'why', 'hoursPerWeek', 'targetDate'], stamp: 'at' },
  routines: {
    gone: 'routinesGone',
    own: ['name', 'cat', 'anchor', 'order', 'at', 'remind', 'steps'],
    stamp: 'editedAt',
  },
  books: {
    gone: 'booksGone',
    own: ['name', 'pages', 'planned', 'paused', 'finishBy', 'pace', 'kind', 'revision', 'doneOn'],
    stamp: 'at',
  },
};

const GONE = ['tasksGone', 'goalsGone', 'milesGone', 'routinesGone', 'booksGone'] as const;

interface Snapshot {
  /** The text of each part. */
  parts: Map<string, string>;
  /** The text of each record of the kept lists, by id. */
  kept: Map<string, Map<string, string>>;
}

let clean: Snapshot | null = null;
/** Removals this page has seen. An undo lifts them from the state before it saves. */
let seen = new Map<string, Gone>();

function takeList(snap: Snapshot, part: string, list: readonly unknown[]): void {
  const texts = new Map<string, string>();
  let all = '';
  for (const record of list) {
    const text = JSON.stringify(record) ?? 'null';
    all += all ? `,${text}` : text;
    if (isRecord(record) && id(record.id)) texts.set(id(record.id), text);
  }
  snap.kept.set(part, texts);
  snap.parts.set(part, `[${all}]`);
}

function takePart(snap: Snapshot, part: string): void {
  const value = (S as unknown as Plain)[part];
  if (Object.hasOwn(KEPT, part) && Array.isArray(value)) {
    takeList(snap, part, value);
    return;
  }
  snap.kept.delete(part);
  const text = JSON.stringify(value);
  if (text === undefined) snap.parts.delete(part);
  else snap.parts.set(part, text);
}

function take(): Snapshot {
  const snap: Snapshot = { parts: new Map(), kept: new Map() };
  for (const part of Object.keys(S)) if (!UNSTAMPED.has(part)) takePart(snap, part);
  return snap;
}

/** Whether two JSON texts differ by more than the order of keys, which leaves the length as it is. */
function differs(x: string | undefined, y: string | undefined): boolean {
  if (x === y) return false;
  if (x === undefined || y === undefined || x.length !== y.length) return true;
  return canonJSON(JSON.parse(x)) !== canonJSON(JSON.parse(y));
}

function noteRemovals(): void {
  for (const part of GONE) {
    const known = seen.get(part);
    const now = S[part];
    if (now.length)
      seen.set(part, joinGone(known ? [...known].map(([key, at]) => ({ id: key, at })) : [], now));
  }
}

/** Nothing in the state as it is now counts as an edit made here. */
export function markClean(): void {
  seen = new Map();
  try {
    clean = take();
    noteRemovals();
  } catch {
    clean = null;
  }
}

/** A record that is here although it was removed has come back. */
function comesBack(
  record: Plain,
  keys: readonly string[],
  gone: (typeof GONE)[number],
  now: Instant,
): boolean {
  const known = seen.get(gone);
  if (!known) return false;
  let back = false;
  for (const key of keys) {
    const at = known.get(key);
    if (at === undefined || instant(record.backAt) > at) continue;
    record.backAt = Math.max(now, at + 1);
    back = true;
  }
  if (back) S[gone] = S[gone].filter((t) => !keys.includes(t.id));
  return back;
}

function removed(gone: (typeof GONE)[number], key: string, last: Plain, now: Instant): void {
  // A list that the caller keeps elsewhere stays as it is.
  const at = Math.max(now, instant(last.backAt));
  const mark = S[gone].find((t: Tombstone) => id(t.id) === key);
  if (!mark) S[gone] = [...S[gone], { id: key, at }];
  else if (mark.at < instant(last.backAt)) mark.at = at;
}

const picked = (record: Plain, own: readonly string[]): string => {
  const out: Plain = {};
  for (const key of own) out[key] = record[key];
  return canonJSON(out);
};

function stampTask(task: Plain, last: Plain, now: Instant): void {
  if (task.bucket !== last.bucket && task.bucketAt === last.bucketAt)
    task.bucketAt = Math.max(now, instant(last.bucketAt));
  if (last.status === 'done' && task.status !== 'done')
    task.reopenedAt = Math.max(now, instant(last.doneAt) + 1);
}

function stepsOf(goal: Plain | undefined): Plain[] {
  return goal ? records(goal.milestones) : [];
}

function stampList(part: string, before: Snapshot, next: Snapshot, edit: boolean, now: Instant): void {
  const { gone, own, stamp } = KEPT[part] as Kept;
  const last = before.kept.get(part) ?? new Map<string, string>();
  const texts = next.kept.get(part);
  const list = (S as unknown as Record<string, Plain[]>)[part];
  if (!texts || !Array.isArray(list)) return;
  let touched = false;
  for (const record of list) {
    if (!isRecord(record) || !id(record.id)) continue;
    const key = id(record.id);
    const keys = part === 'routines' ? [key, routineKey(record as never)] : [key];
    if (comesBack(record, keys, gone, now)) touched = true;
    const lastText = last.get(key);
    if (lastText === texts.get(key)) continue;
    const was: Plain | undefined = lastText === undefined ? undefined : JSON.parse(lastText);
    if (part === 'goals') {
      const steps = stepsOf(record);
      const ids = new Set(steps.map((s) => id(s.id)));
      for (const step of steps) if (comesBack(step, [id(step.id)], 'milesGone', now)) touched = true;
      for (const step of stepsOf(was))
        if (!ids.has(id(step.id))) removed('milesGone', id(step.id), step, now);
    }
    if (!was || !edit) continue;
    // A clock time is when a task happens, a number when it was edited.
    const mine = part === 'tasks' && (typeof record.at === 'string' || typeof was.at === 'string');
    const clock = (r: Plain) => (mine && typeof r.at === 'string' ? r.at : '');
    if (picked(record, own) === picked(was, own) && clock(record) === clock(was)) continue;
    record[stamp] = Math.max(now, instant(record[stamp]));
    if (part === 'tasks') stampTask(record, was, now);
    touched = true;
  }
  for (const [key, text] of last) if (!texts.has(key)) removed(gone, key, JSON.parse(text), now);
  if (touched) takePart(next, part);
}

/**
 * Compares the state with the last snapshot, stamps what changed and takes a new one. Without `edit`, what changed was
 * worked out by the application: its parts are stamped, its records are not. Says whether anything changed.
 */
export function stampEdits(edit = true): boolean {
  let next: Snapshot;
  try {
    next = take();
  } catch {
    return false;
  }
  const before = clean;
  if (!before) {
    S.rev = present();
    clean = next;
    return true;
  }
  const now = present();
  const changed = new Set<string>();
  const compare = () => {
    for (const part of new Set([...before.parts.keys(), ...next.parts.keys()]))
      if (!changed.has(part) && differs(before.parts.get(part), next.parts.get(part))) changed.add(part);
  };
  compare();
  if (changed.size) {
    for (const part of Object.keys(KEPT)) if (changed.has(part)) stampList(part, before, next, edit, now);
    for (const part of GONE) takePart(next, part);
    compare();
    const fieldAt: Record<string, Instant> = isRecord(S.fieldAt) ? { ...S.fieldAt } : {};
    for (const part of changed) fieldAt[part] = Math.max(now, instant(fieldAt[part]));
    S.fieldAt = fieldAt;
    S.rev = now;
  }
  clean = next;
  noteRemovals(changed);
  return changed.size > 0;
}

/** The state as JSON text, put together from what the last snapshot has written already. */
export function stampedText(): string {
  if (!clean) return JSON.stringify(S);
  let out = '';
  for (const [part, value] of Object.entries(S)) {
    const text = UNSTAMPED.has(part) ? JSON.stringify(value) : clean.parts.get(part);
    if (text !== undefined) out += `${out && ','}${JSON.stringify(part)}:${text}`;
  }
  return `{${out}}`;
}
