// A sitting that ends goes into the history, and into what is learned of the person, whichever way it ended.
import { elapsedSec, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { clockAhead } from '../core/sync/server-clock.ts';
import type { TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { bookWork, type Work } from '../progress/book.ts';
import { learnSession } from '../progress/learn.ts';
import { noteSitting } from '../tasks/day-plan.ts';
import { awayMin } from './awake.ts';
import { sessTitle } from './naming.ts';
import { noteWentOn, WORTH_ASKING_MIN } from './went-on.ts';

/** Called while it still runs. `mins` is what it is credited with. */
export function bookSitting(
  task: TaskRecord | undefined,
  mins: number,
  how: Pick<Work, 'partial' | 'unfinished'> = {},
): void {
  if (!sess) return;
  const { plannedSec, startTs, cue, overtime, until } = sess;
  if (mins >= 1) quietly(() => noteSitting(task, 'done', startTs, until ?? Date.now(), mins));
  const away = awayMin();
  const off = clockAhead(0);
  const when = { start: startTs, ...(until && { at: until }), ...(away && { away }), ...(off && { off }) };
  if (away >= WORTH_ASKING_MIN) noteWentOn(startTs, mins, sessTitle());
  const { name, cat } = task ?? S.activeSess ?? {};
  bookWork({ name, cat, mins, ...when, ...how });
  quietly(() =>
    learnSession(plannedSec / 60, elapsedSec() / 60, !!overtime, startTs, { cue, natural: !how.partial }),
  );
}
