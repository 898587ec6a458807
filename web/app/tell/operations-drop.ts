// "Cancel tomorrow's lecture", "drop the milk thing": one day of a session, every one of its kind, or a task.
import type { Op } from '../../../server/engine/types.ts';
import { nameList, t } from '../base/words.ts';
import type { TaskRecord } from '../core/task.ts';
import { dropEveryFixed, removeFixedDay } from '../day/fixed.ts';
import { removeTasks } from '../tasks/remove.ts';
import { notFound } from './candidates.ts';
import { eventsOnDay, findFixedTargets, fixedOnDay, norm, saysSession } from './named.ts';
import { askWhichTask, isOneThing, namedTasks } from './named-tasks.ts';
import { type OpItem, type OpResult, type PendingMessage, pending } from './pending.ts';
import { removeThing, thingName } from './pieces.ts';
import { dayWords } from './when-words.ts';

type DropOp = Extract<Op, { action: 'drop' }>;

/** Removes tasks and says so. The one that a session runs on stays. */
function dropTasks(now: PendingMessage, tasks: readonly TaskRecord[]): void {
  const [first] = removeThing(tasks);
  if (first) now.changed++;
  const one = first?.t ?? tasks[0];
  const name = one ? thingName(one) : '';
  now.lines.push(t(first ? 'v2.message.dropped' : 'v2.message.dropRunning', { name }));
}

/** Takes the sessions named out of the day said. True when that, or a word about it, is the answer. */
function dropOnDay(now: PendingMessage, op: DropOp & { targetDate: string }, found: boolean): boolean {
  const entries = fixedOnDay(op);
  const day = dayWords(op.targetDate);
  const events = eventsOnDay(op);
  const names = [...new Map([...entries, ...events].map(({ name }) => [name.toLowerCase(), name])).values()];
  if (!names.length) {
    // "Cancel everything tomorrow" names nothing that could be missing.
    const whole = op.all && op.target === 'events';
    const none = whole ? t('v2.planDay.empty') : t('v2.message.nothingOnDay', { name: op.target, day });
    if (!found) now.lines.push(none);
    return !found;
  }
  if (names.length > 1 && !op.all) {
    now.lines.push(t('v2.message.whichOnDay', { day, names: nameList(names) }));
    return true;
  }
  for (const entry of entries) removeFixedDay(entry, op.targetDate);
  removeThing(events);
  now.changed++;
  now.lines.push(t('v2.message.droppedOn', { name: nameList(names), day }));
  return true;
}

/** Takes every session named out of its own calendar. */
function dropSeries(now: PendingMessage, op: DropOp, tasks: readonly TaskRecord[]): boolean {
  const entries = findFixedTargets(op);
  const [first] = entries;
  if (!first) return false;
  for (const entry of entries) dropEveryFixed(entry);
  if (op.all) {
    const wanted = new Set(tasks);
    removeTasks((task) => wanted.has(task));
  }
  now.changed++;
  now.lines.push(t('v2.message.dropped', { name: first.name }));
  return true;
}

/** "Cancel tomorrow's statistics lecture" means the lecture, also beside an open "Statistics homework". */
function meansSession(op: DropOp, tasks: readonly TaskRecord[]): boolean {
  if (op.all || !tasks.length) return true;
  if (!op.targetDate && !saysSession(op)) return false;
  const said = norm(op.target);
  return !tasks.some((task) => norm(task.name).every((word) => said.includes(word)));
}

export function applyDrop(item: OpItem, op: DropOp): OpResult {
  const now = pending as PendingMessage;
  const tasks = namedTasks(item.ref, op);
  const { targetDate } = op;
  if (!now.targets.has(item.ref) && meansSession(op, tasks)) {
    const done = targetDate
      ? dropOnDay(now, { ...op, targetDate }, tasks.length > 0)
      : dropSeries(now, op, tasks);
    if (done) return undefined;
  }
  if (!tasks.length) now.lines.push(notFound(op));
  else if (!isOneThing(tasks) && !op.all) return askWhichTask(item.ref, tasks);
  else dropTasks(now, tasks);
  return undefined;
}
