import type { Recurrence } from '../../../server/engine/types.ts';
import { addDayStr, dayDiffStr, todayStr } from '../base/days.ts';
import { nameList, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { nextWorkDay } from '../day/day-window.ts';
import { dropEveryFixed, removeFixedDay } from '../day/fixed.ts';
import { beginningOn, freeDay } from '../day/timetable.ts';
import { remindAgain } from '../routines/records.ts';
import { nextPiece } from '../tasks/day-plan.ts';
import { mustBy, taskDay } from '../tasks/measures.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { dayWord } from '../tasks/when.ts';
import { offIn } from './free-days.ts';
import { isOn, offLately, type Thing } from './known.ts';
import type { PendingMessage } from './pending.ts';
import { removeThing } from './pieces.ts';
import { whenWords } from './when-words.ts';

/** Work without a day is on today's plan as well, once it was laid there. */
export const isPlannedOn = (task: TaskRecord, day: Day): boolean =>
  isOn(task, day) || (day === todayStr() && !!nextPiece(String(task.id)));

/** What has its own rhythm is there that day already: put there as well, it would be twice. */
export const wouldBeTwice = ({ goal, tasks }: Thing, task: TaskRecord, day: Day): boolean => {
  const rhythm = goal?.intent?.recurrence as Recurrence | undefined;
  const hasDays = rhythm?.freq === 'daily' || !!rhythm?.days;
  return hasDays && tasks.some((one) => one !== task && taskDay(one) === day);
};

export function away(now: PendingMessage, thing: Thing, said?: Day): void {
  const day = said ?? todayStr();
  const { name, tasks } = thing;
  const there = tasks.filter((task) => isPlannedOn(task, day));
  if (!there.length) {
    now.lines.push(
      thing.day || said
        ? t('v2.message.nothingOnDay', { name, day: whenWords(day) })
        : t('v2.message.stays', { name }),
    );
    return;
  }
  // Asked for by name, it may go as far as the day it is due on.
  const next = nextWorkDay(day);
  if (there.some((task) => (mustBy(task) ?? next) < next)) {
    now.lines.push(t('v2.message.stays', { name }));
    return;
  }
  if (there[0] && wouldBeTwice(thing, there[0], next)) {
    remove(now, thing, day);
    return;
  }
  for (const task of there) moveTaskTo(task, next);
  now.changed++;
  now.lines.push(t('v2.message.putOff', { name, day: dayWord(next) }));
}

/** Off for one day, or for all of some days: a series goes on. */
export function miss(now: PendingMessage, thing: Thing, on?: Day, last?: Day): void {
  const { name, tasks, entry, routine } = thing;
  // A routine is there every day: whoever leaves it out today just doesn't tick it
  if (routine) {
    now.lines.push(t('v2.message.stays', { name }));
    return;
  }
  const day = on ?? thing.day ?? todayStr();
  if (entry) {
    // "No lecture either", said with some days off or right after, is about all of them.
    const off = offIn(now.msg.items) ?? offLately();
    const days = off && (!on || on === off[0]) ? off : daysTo(day, last);
    const gone = days.filter((one) => {
      const there = beginningOn(one).find((other) => other.name === entry.name);
      if (there) removeFixedDay(there, one);
      return there;
    });
    if (!gone.length) {
      // Who has the day off has heard that already.
      if (now.lines.length && days.every(freeDay)) return;
      now.lines.push(t('v2.message.nothingOnDay', { name, day: whenWords(days[0] as Day) }));
      return;
    }
    for (const one of gone) now.lines.push(t('v2.message.droppedOn', { name, day: whenWords(one) }));
  } else if (on && !last && thing.day && thing.day !== on) {
    // "No dinner today" is not about Friday's
    now.lines.push(t('v2.message.nothingOnDay', { name, day: whenWords(on) }));
    return;
  } else {
    removeThing(tasks);
    now.lines.push(t('v2.message.dropped', { name }));
  }
  now.changed++;
}

const daysTo = (first: Day, last = first): Day[] =>
  Array.from({ length: dayDiffStr(first, last) + 1 }, (_, i) => addDayStr(first, i));

/** "All lectures on Tuesday", "all lectures next week": each series goes on. */
export function missAll(now: PendingMessage, things: readonly Thing[], first: Day, last?: Day): void {
  const names = (some: readonly Thing[]) => nameList(some.map(({ name }) => name));
  const lines = daysTo(first, last).flatMap((day) => {
    const gone = things.filter(({ entry, tasks }) => {
      const there = beginningOn(day).find(({ name }) => name === entry?.name);
      if (there) removeFixedDay(there, day);
      return there || removeThing(tasks.filter((task) => isOn(task, day))).length > 0;
    });
    return gone.length ? t('v2.message.droppedOn', { name: names(gone), day: whenWords(day) }) : [];
  });
  if (lines.length) now.changed++;
  else lines.push(t('v2.message.nothingOnDay', { name: names(things), day: whenWords(first) }));
  now.lines.push(...lines);
}

export function remove(now: PendingMessage, thing: Thing, day?: Day): void {
  if (thing.entry) {
    dropEveryFixed(thing.entry);
    now.changed++;
    now.lines.push(t('v2.message.dropped', { name: thing.name }));
  } else if (thing.goal && day) {
    // "Watered them today, so not on Sunday": one day, and the goal goes on
    const there = thing.tasks.filter((task) => taskDay(task) === day);
    if (there.length) {
      removeThing(there);
      now.changed++;
    }
    now.lines.push(
      t(there.length ? 'v2.message.droppedOn' : 'v2.message.nothingOnDay', {
        name: thing.name,
        day: whenWords(day),
      }),
    );
  } else if (thing.goal) {
    removeThing(thing.tasks, thing.goal);
    now.changed++;
    now.lines.push(t('v2.message.dropped', { name: thing.name }));
  } else if (thing.routine) {
    S.routines = S.routines.filter((one) => one !== thing.routine);
    remindAgain();
    now.changed++;
    now.lines.push(t('v2.message.dropped', { name: thing.name }));
  } else miss(now, thing);
}
