// What a told message changes in existing work. The engine says which words asked for what; here the thing is found and
// changed by the application's own movers and removers. Each change counts for the message's one undo.
import { board } from '../base/board.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, todayStr, validDay, weekdayOf } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { nameList, plural, t, weekdayName } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { isNight } from '../day/day-window.ts';
import { addListItems } from '../tasks/lists.ts';
import { isTimed } from '../tasks/measures.ts';
import { changeDuration } from '../tasks/resize.ts';
import { dayWord } from '../tasks/when.ts';
import { notFound } from './candidates.ts';
import { applyKnown } from './known-changes.ts';
import type { Naming } from './named.ts';
import { askWhichTask, isOneThing, namedTasks } from './named-tasks.ts';
import { applyDrop } from './operations-drop.ts';
import { applyLink } from './operations-link.ts';
import { applyMove } from './operations-move.ts';
import { applyResize } from './operations-resize.ts';
import { type OpItem, type OpResult, type PendingMessage, pending } from './pending.ts';
import { changeDue, layAnew, renameThing, thingName } from './pieces.ts';
import { openErrand } from './told-before.ts';

/** One day ends or starts at another time. What was said of days gone by is forgotten. */
function setDayTime(part: 'dayEnds' | 'dayStarts', day: Day, time: ClockTime): string {
  const today = todayStr();
  const kept = Object.entries(S[part] ?? {}).filter(([one]) => one >= today);
  const minute = hhmmToMin(time) ?? 0;
  // Said in the night itself, it leaves the new day as it is.
  const goesOn = part === 'dayEnds' && day === today && isNight(minute) && nowMin() < minute;
  S[part] = { ...Object.fromEntries(kept), [goesOn ? addDayStr(today, -1) : day]: time };
  const key = part === 'dayEnds' ? 'dayEnd' : 'dayStart';
  return day === today
    ? t(`v2.message.${key}Today`, { time })
    : t(`v2.message.${key}On`, { time, day: weekdayName(weekdayOf(day), 'long') });
}

const RENAMED_MAX = 120;

/** A change of a thing by its own words. False when there is nothing to change it to. */
async function change(tasks: readonly TaskRecord[], item: OpItem): Promise<boolean> {
  const { op } = item;
  const [first, ...more] = tasks as [TaskRecord, ...TaskRecord[]];
  if (op.action === 'changeDuration' && op.duration > 0) {
    const laid = more.length > 0 && (await layAnew(tasks, { minutes: op.duration }));
    if (!laid) changeDuration(first, op.duration);
    return true;
  }
  if (op.action === 'changeDeadline' && validDay(op.deadline)) {
    if (more.length && (await layAnew(tasks, { deadline: op.deadline }))) return true;
    changeDue(tasks, op.deadline);
    return true;
  }
  const name = item.intent?.title.trim().slice(0, RENAMED_MAX).trimEnd();
  if (op.action !== 'rename' || !name) return false;
  renameThing(tasks, name);
  return true;
}

/** With what was understood, so that a misreading shows at once. */
function changedLine(task: TaskRecord, op: OpItem['op']): string {
  const name = thingName(task);
  const changed = (to: string) => t('v2.message.changed', { name: `${name} (${to})` });
  if (op.action === 'changeDeadline') return changed(t('v2.message.due', { day: dayWord(op.deadline) }));
  if (op.action !== 'changeDuration') return t('v2.message.changed', { name });
  const total = fmtHm(op.duration);
  // An hour at the dentist is no hour of work.
  return isTimed(task) ? changed(total) : t('v2.message.resized', { name, total });
}

async function applyChange(item: OpItem, op: Naming & OpItem['op']): Promise<OpResult> {
  const now = pending as PendingMessage;
  const tasks = namedTasks(item.ref, op);
  const [task] = tasks;
  if (task && !isOneThing(tasks)) return askWhichTask(item.ref, tasks);
  if (!task) now.lines.push(notFound(op));
  else if (await change(tasks, item)) {
    now.changed++;
    now.lines.push(changedLine(task, op));
  }
  return undefined;
}

/** It stays as it was, and the words that were about it in the box. */
export function leaveIt({ lines, kept }: PendingMessage, { evidence }: OpItem): void {
  lines.push(t('v2.message.moveDeclined'));
  kept.push(evidence.text);
}

/** Finds what the item means, changes it, and says so in the message's lines. */
export async function applyOp(item: OpItem): Promise<OpResult> {
  const now = pending;
  const { op } = item;
  if (!now) return undefined;
  if (now.declined.has(item.ref)) {
    leaveIt(now, item);
    return undefined;
  }
  if ('keys' in op) return applyKnown(item, op);
  switch (op.action) {
    case 'dayEnd':
      now.lines.push(setDayTime('dayEnds', op.day || todayStr(), op.end));
      now.changed++;
      return undefined;
    case 'dayStart':
      now.lines.push(setDayTime('dayStarts', op.day || todayStr(), op.start));
      now.changed++;
      return undefined;
    case 'replan':
      if (scheduleOn()) await board.replanSay?.(now);
      else now.rest.push({ text: item.evidence.text || now.text, reason: 'replan' });
      return undefined;
    case 'addItems': {
      const errand = openErrand();
      if (!errand) return { makeList: true };
      const { added, already } = addListItems(errand, op.items);
      if (added.length) {
        now.changed++;
        now.lines.push(plural('v2.list.addedTo', added.length, { name: errand.name }));
      } else if (already.length) now.lines.push(t('v2.list.alreadyOn', { names: nameList(already) }));
      return undefined;
    }
    case 'move':
      return applyMove(item, op);
    case 'resize':
      return applyResize(item, op);
    case 'addLink':
    case 'removeLink':
      return applyLink(item, op);
    case 'drop':
      return applyDrop(item, op);
    default:
      return applyChange(item, op);
  }
}
