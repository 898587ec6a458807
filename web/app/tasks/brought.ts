// Tasks that come along from elsewhere: another application's list, or paper.
import { validDay } from '../base/days.ts';
import { uid } from '../core/ids.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';

export interface Brought {
  name: string;
  deadline?: string | null;
  /** Of the whole work, where it was said. */
  minutes?: number | null;
}

const SITTING = { least: 15, most: 90 };

/** A name that is open already comes in no second time. */
export function notThere<T extends Brought>(tasks: readonly T[]): T[] {
  const there = new Set(S.tasks.filter((x) => x.status !== 'done').map((x) => x.name.toLowerCase()));
  return tasks.filter(({ name }) => {
    const is = name.toLowerCase();
    return !there.has(is) && there.add(is);
  });
}

/** The caller saves, and spreads them over the days. */
export function bringAlong(tasks: readonly Brought[], via: 'import' | 'photo'): TaskRecord[] {
  const usual = [25, 50, 90].includes(S.prefLen) ? S.prefLen : 50;
  const now = Date.now();
  const made = notThere(tasks).map(({ name, deadline, minutes }): TaskRecord => {
    const all = minutes && minutes >= 5 ? Math.round(minutes) : 0;
    const len = all ? Math.min(SITTING.most, Math.max(SITTING.least, all)) : usual;
    const sittings = Math.max(1, Math.ceil(all / len));
    return {
      id: uid(),
      name,
      cat: 'Other',
      priority: 2,
      deadline: validDay(deadline) ? deadline : null,
      len,
      status: 'queued',
      sessionsLeft: sittings,
      sessionsTotal: sittings,
      sessionsDone: 0,
      // The last of them is as short as what is left.
      ...(sittings > 1 && { remainMin: all }),
      estMode: 'sessions',
      estSessions: sittings,
      estMin: len,
      estAt: now,
      created: now,
      bucket: 'now',
      via,
    };
  });
  S.tasks.push(...made);
  return made;
}
