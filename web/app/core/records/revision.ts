// When a finished book or goal comes back to be revised, and what a goal revises.

import { isRecord, type Plain } from '../../base/records.ts';
import { id, whole } from './hold.ts';

/** Days after finishing. */
export const REVISION_DAYS = [1, 3, 7, 14, 30] as const;

export interface Revision {
  after: (typeof REVISION_DAYS)[number];
  /** It has come back. */
  made?: true;
}

export interface RevisionRoot {
  kind: 'book' | 'goal';
  id: string;
  name: string;
  /** Something learned, rather than a book that was read. */
  study: boolean;
}

export const revisionAfter = (value: unknown): Revision['after'] | undefined =>
  REVISION_DAYS.find((days) => String(days) === String(value));

export function readRevision(value: unknown): Revision | undefined {
  const after = isRecord(value) ? revisionAfter(value.after) : undefined;
  return after && { after, ...((value as Plain).made === true && { made: true }) };
}

function readRoot(value: unknown): RevisionRoot | undefined {
  if (!isRecord(value) || !id(value.id) || typeof value.name !== 'string') return undefined;
  const kind = value.kind === 'goal' ? 'goal' : 'book';
  return { kind, id: id(value.id), name: value.name, study: value.study === true };
}

export function holdRevision(goal: Plain): void {
  const [revision, root] = [readRevision(goal.revision), readRoot(goal.revisionOf)];
  if (revision) goal.revision = revision;
  else delete goal.revision;
  if (root) Object.assign(goal, { revisionOf: root, revisionN: whole(goal.revisionN, 1, 999, 1) });
  else {
    delete goal.revisionOf;
    delete goal.revisionN;
  }
}

/** It comes back once, whichever copy says that it did. */
export function joinRevision<T extends { revision?: Revision }>(out: T, held: T, later: T): void {
  if (out.revision && (held.revision?.made || later.revision?.made))
    out.revision = { ...out.revision, made: true };
}
