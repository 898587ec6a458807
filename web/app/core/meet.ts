// What happens to the state when it meets the server's copy: no network, no waiting, only the decisions.

import { board } from '../base/board.ts';
import type { Plain } from '../base/records.ts';
import { coerce } from './coerce.ts';
import { dev } from './device.ts';
import { catchUp, persistLocal } from './disk.ts';
import { markSent } from './known.ts';
import { mergeState, UNSTAMPED } from './merge.ts';
import { clone, type Instant } from './plain.ts';
import { pickDayPlan } from './records/dayplan.ts';
import { instant } from './records/hold.ts';
import { stampsOfPieces } from './records/pieces.ts';
import { markClean, same } from './stamps.ts';
import { present, replaceState, S, type State } from './state.ts';

/** The shape of the state this code writes. Raise it with any change that older code would not understand. */
const STATE_SCHEMA = 1;

/** The copy for the server: what runs here now stays here. */
export function forCloud(): State {
  // Another tab's work that this one has not heard of would be written over.
  catchUp();
  // Nothing was saved here yet, and no server takes a copy without a revision.
  S.rev ||= nextRev(0);
  return { ...clone(S), activeSess: null, activeBreak: null, schema: STATE_SCHEMA };
}

/** A revision that the server will take after the one seen. */
const nextRev = (seen: unknown): Instant =>
  Math.max(present(), Number.isFinite(seen) ? (seen as number) + 1 : 0);

/** Nothing here is pending any more. */
function settled(): void {
  persistLocal();
  markSent(S.rev);
}

/** Puts a state in place of this one, with what runs on this device. None of it counts as an edit made here. */
function become(next: State): void {
  const { activeSess, activeBreak } = S;
  replaceState({ ...next, activeSess, activeBreak });
  markClean();
  try {
    // Steps and goals that what arrived has left empty.
    board.syncMilestones?.();
  } catch {
    // Of no concern to the copy itself.
  }
}

/** Nobody has made or removed anything here yet: seeded meals and a name from the sign-in are no work. */
function untouched(): boolean {
  const made = [S.tasks, S.goals, S.books, S.log, S.timetable, S.usage, S.reflections];
  const added = [S.meds, S.fixedEdits, S.cycle?.starts, Object.keys(S.cycle?.notes ?? {})];
  const removed = [S.tasksGone, S.goalsGone, S.milesGone, S.booksGone, S.routinesGone];
  return (
    !S.memory.starts &&
    [...made, ...added, ...removed].every((list) => !list?.length) &&
    S.routines.every((r) => r.core)
  );
}

const differs = (mine: State, theirs: Plain): boolean =>
  [...new Set([...Object.keys(mine), ...Object.keys(theirs)])].some(
    (part) =>
      !UNSTAMPED.has(part) &&
      part !== 'schema' &&
      !same((mine as unknown as Plain)[part] ?? null, theirs[part] ?? null),
  );

export interface Met {
  /** This device holds something that the server lacks: push at once. */
  push: boolean;
  /** Only today's plan, which was worked out here earlier, is owed to the others. */
  plan: boolean;
}

/**
 * Takes the server's copy in, whether it was asked for or came back with a refused push. A device with nothing of its
 * own to protect believes the server: merging an empty new device is how an empty list once overwrote work. Every other
 * one merges.
 */
export function meetServer(data: Plain, serverRev: unknown): Met {
  catchUp();
  const { lastPushedRev } = dev();
  const pushed = lastPushedRev ?? null;
  const theirs = instant(serverRev);
  const adopts = pushed === null ? untouched() : S.rev === pushed && theirs >= S.rev;
  if (adopts) {
    const { dayPlan, rev } = S;
    const next = coerce(clone(data));
    // The revision it was sent with, not the server's own: today's plan, sent on with a later one, would count as an
    // edit and take the account from whoever is writing. A copy may not name any.
    next.rev = Math.max(next.rev || theirs, pushed === null ? 0 : rev);
    const picked = pickDayPlan(dayPlan, next.dayPlan);
    const plan = !!picked && picked === dayPlan && !same(dayPlan, next.dayPlan);
    if (plan) next.dayPlan = dayPlan;
    become(next);
    settled();
    return { push: false, plan };
  }
  // A device that never met this account brings its work, but the account's settings hold.
  const stranger = pushed === null && S.schema === undefined;
  const before = Math.min(S.rev, (Number.isFinite(data.rev) ? (data.rev as number) : 0) - 1);
  const mine = stranger ? { ...S, fieldAt: stampsOfPieces(S.fieldAt), rev: before } : S;
  become(coerce(mergeState(mine, data)));
  // The repair's own additions are nothing to send.
  const push = differs(S, coerce(clone(data)) as unknown as Plain);
  if (push) S.rev = nextRev(serverRev);
  else settled();
  return { push, plan: false };
}
