// A day or week of a challenge as a task of one's own: one that is open now, never a pile.
import { todayStr } from '../base/days.ts';
import type { Day, Instant } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { focusBusy } from '../frame/busy.ts';
import { isOpen } from '../tasks/measures.ts';
import { removeTasks } from '../tasks/remove.ts';
import { type ChallengeRecord, type ChallengeWindow, isPaced, windowKey } from './records.ts';
import { challenges, sessionsFor } from './state.ts';

const SHORTEST = 10;
const LONGEST = 120;
const USUAL = 25;

/** Minutes of a sitting, whatever was sent for them. */
export function chLen(value: unknown, fallback: unknown = USUAL): number {
  const given = [value, fallback, USUAL].map(Number).find((n) => Number.isFinite(n) && n > 0) as number;
  return Math.min(LONGEST, Math.max(SHORTEST, Math.round(given)));
}

/** Nobody has put any time into it. */
export const untouched = ({ spentMin, spentSec, sessionsDone }: TaskRecord): boolean =>
  !spentMin && !spentSec && !sessionsDone;

export const challengeTask = (
  { id, title, pace }: ChallengeRecord,
  more: Pick<TaskRecord, 'id' | 'name' | 'len'> & Partial<TaskRecord>,
): TaskRecord => ({
  cat: 'Challenge',
  priority: 2,
  status: 'queued',
  bucket: 'now',
  sessionsLeft: 1,
  chId: id,
  chTitle: title,
  ...(pace && { chPace: pace }),
  created: Date.now(),
  made: Date.now(),
  ...more,
});

/** The same on every device, so that two that see midnight make one task. */
const taskId = (id: string, ord: number): string => `ch-${id}-${ord}`;

function windowTask(challenge: ChallengeRecord, { ord, unlockAt, expiresAt }: ChallengeWindow): TaskRecord {
  const { id, title, taskNames, sessionMin, pace } = challenge;
  const later: Day | null = unlockAt.day > todayStr() ? unlockAt.day : null;
  return challengeTask(challenge, {
    id: taskId(id, ord),
    name: taskNames[ord - 1] || `${title} ${ord}`,
    len: chLen(sessionMin),
    chWin: windowKey(id, ord),
    day: unlockAt.day,
    snoozeUntil: later,
    deadline: expiresAt.day,
    due: new Date(expiresAt.at).toISOString(),
    ...(pace === 'daily' && { pinned: true }),
  });
}

/** Whoever removed it doesn't want it back. Joining again is another matter. */
const wasRemoved = (id: string): boolean => S.tasksGone.some((mark) => mark.id === id);

/** Lays the open window's task, unless there is one already. */
export function layWindow(challenge: ChallengeRecord, joining = false): boolean {
  const open = (sessionsFor(challenge.id)?.sessions ?? []).filter(({ status }) => status === 'AVAILABLE');
  const keys = new Set(open.map(({ ord }) => windowKey(challenge.id, ord)));
  // The rest of an earlier day holds nothing up.
  const begun = S.tasks.find((task) => isOpen(task) && keys.has(task.chWin ?? ''));
  if (begun) {
    // Begun before somebody left, it belongs to the challenge again.
    if (joining) Object.assign(begun, { chId: challenge.id, chTitle: challenge.title });
    return false;
  }
  const next = open.find(
    ({ ord }) =>
      !S.tasks.some(({ chWin }) => chWin === windowKey(challenge.id, ord)) &&
      (joining || !wasRemoved(taskId(challenge.id, ord))),
  );
  if (!next) return false;
  S.tasks.push(windowTask(challenge, next));
  return true;
}

/** What nobody began goes with its window. While a session runs anywhere, its task may be the one. */
function takeBack(): boolean {
  if (focusBusy()) return false;
  const open = new Set<string>();
  const unknown = new Set<string>();
  for (const challenge of challenges()) {
    if (!challenge.joined) continue;
    const known = sessionsFor(challenge.id);
    if (!known) unknown.add(challenge.id);
    for (const { ord, status } of known?.sessions ?? [])
      if (status === 'AVAILABLE') open.add(windowKey(challenge.id, ord));
  }
  return (
    removeTasks(
      (task) =>
        !!task.chWin &&
        !!task.chId &&
        isOpen(task) &&
        untouched(task) &&
        !unknown.has(task.chId) &&
        !open.has(task.chWin),
    ).length > 0
  );
}

/** Brings the tasks up to what the server last said. Says whether anything changed. */
export function syncChallengeTasks(): boolean {
  const gone = takeBack();
  const made = challenges()
    .filter((challenge) => challenge.joined && isPaced(challenge))
    .filter((challenge) => layWindow(challenge)).length;
  if (!gone && !made) return false;
  save({ edit: false });
  return true;
}

/** When a challenge's day ends, as far as its tasks know. */
export const dueAt = ({ due }: TaskRecord): Instant | null => {
  const at = due ? Date.parse(due) : Number.NaN;
  return Number.isNaN(at) ? null : at;
};
