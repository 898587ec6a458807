// What hangs on something fixed: when to leave for it, the way back, and the work around each of its days. It goes with the
// day that it is for, so that nobody is sent off to a shift that was called off.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import type { Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { classOnDate } from '../day/shown.ts';
import { beginningOn } from '../day/timetable.ts';
import { isOpen } from './measures.ts';
import { clearTasks, type Removed } from './remove.ts';

/** Behind the id of what it belongs to, an id names the day that it is for. */
const DAY_OF = /^-(\d{4}-\d\d-\d\d)(?:-\d+)?$/;

/** A day off is without it, though its calendar has it. On another clock its days aren't those of here. */
const takesPlace = (entry: TimetableEntry, day: Day): boolean =>
  classOnDate(entry, day) && (!!entry.zone || beginningOn(day).some(({ id }) => id === entry.id));

/** What was for something that is gone, for a day that it no longer has, or for one that has passed. */
export function stale(): (task: TaskRecord) => boolean {
  const today = todayStr();
  const fixed = new Map(S.timetable.map((e) => [String(e.id), e]));
  const others = new Set(
    [...S.goals, ...S.tasks.filter((task) => task.kind !== 'travel' && !task.followOf)].map(({ id }) =>
      String(id),
    ),
  );
  return (task) => {
    const trip = task.kind === 'travel';
    const owner = String((trip ? task.travelFor : task.followOf) ?? '');
    if (!isOpen(task)) return false;
    if (trip && task.day && task.day < today) return true;
    if (!owner || others.has(owner)) return false;
    const entry = fixed.get(owner);
    if (!entry) return true;
    const id = String(task.id);
    const day = DAY_OF.exec(id.slice(id.indexOf(owner) + owner.length))?.[1];
    // Work that was begun is somebody's own by then.
    return !!day && !task.spentMin && !takesPlace(entry, day);
  };
}

/** When their day is back, so are they. */
export const dropStale = (): Removed[] => clearTasks(stale());

/** Something fixed was moved or taken out: what hangs on it follows. The caller saves. */
export function followFixed(): Removed[] {
  const gone = dropStale();
  if (S.timetable.some(({ travel, follow }) => travel || follow?.length)) board.rollSeries?.();
  return gone;
}
