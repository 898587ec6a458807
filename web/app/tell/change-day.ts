// What a message says of a whole day: less of it, or nothing.
import type { KnownOp } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { nameList, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { removeFixedDay } from '../day/fixed.ts';
import { beginningOn, keptFree } from '../day/timetable.ts';
import { minutesOn } from '../tasks/days.ts';
import { isTimed } from '../tasks/measures.ts';
import { rankedQueue } from '../tasks/queue.ts';
import { dayWord } from '../tasks/when.ts';
import { isPlannedOn } from './change-off.ts';
import { daysFrom, keepFree, otherDay, stillOn, takeOff } from './free-days.ts';
import { type Thing, thingsOfPlan } from './known.ts';
import type { PendingMessage } from './pending.ts';
import { removeThing } from './pieces.ts';
import { whenWords } from './when-words.ts';

/** What is left over when so many minutes are filled, the most important first. One thing always stays, to begin with. */
function beyond(room: number, on: readonly Thing[], movable: readonly Thing[], day: string): Thing[] {
  const long = ({ tasks }: Thing) =>
    tasks.reduce((sum, task) => sum + (isTimed(task) ? 0 : minutesOn(task, day)), 0);
  let left = room;
  for (const thing of on) if (!movable.includes(thing)) left -= long(thing);
  let stays = left < room;
  return movable.filter((thing) => {
    const fits = long(thing) <= left || !stays;
    if (fits) left -= long(thing);
    stays = true;
    return !fits;
  });
}

/** Everything that can move leaves the day, but for what stays by name and what is due. */
export function lighten(
  now: PendingMessage,
  { keys, day, date, also, from, most, room }: Extract<KnownOp, { action: 'lighten' }>,
): void {
  const on = thingsOfPlan().filter(({ tasks }) => tasks.some((task) => isPlannedOn(task, day)));
  const can = (task: TaskRecord) =>
    isPlannedOn(task, day) && !isTimed(task) && otherDay(task, day, date) > day;
  const movable = on.filter(({ key, tasks }) => !keys.includes(key) && tasks.some(can));
  const order = most || room ? rankedQueue() : [];
  const rank = ({ tasks }: Thing) =>
    Math.min(...tasks.map((task) => order.indexOf(task)).filter((i) => i >= 0));
  const first = order.length ? movable.sort((a, b) => rank(a) - rank(b)) : movable;
  const goes = also === 'events' ? [] : room ? beyond(room, on, first, day) : first.slice(most ?? 0);
  takeOff(
    goes.flatMap(({ tasks }) => tasks.filter(can)),
    day,
    date,
  );
  // What waits for a free hour isn't to fill the day again.
  if (goes.length && !date) S.lightDays = { ...S.lightDays, [day]: true };
  const later = (at?: string) => !from || (!!at && at >= from);
  const weekly =
    also && also !== 'events'
      ? beginningOn(day).filter(({ name, start }) => !keys.includes(`f:${name}`) && later(start))
      : [];
  for (const entry of weekly) removeFixedDay(entry, day);
  const events =
    also === 'all' || also === 'events'
      ? on.filter(({ key, sort, at }) => sort === 'event' && !keys.includes(key) && later(at))
      : [];
  for (const { tasks } of events) removeThing(tasks);
  const off = [...weekly, ...events].map(({ name }) => name);
  if (goes.length || off.length) now.changed++;
  if (off.length) now.lines.push(t('v2.message.droppedOn', { name: nameList(off), day: whenWords(day) }));
  // What could go may stay all the same: it fits into what is left of the day.
  const none = movable.length ? 'v2.answer.noted' : 'v2.message.noLighter';
  if (goes.length || !off.length)
    now.lines.push(
      goes.length
        ? t('v2.message.lighter', { names: nameList(goes.map(({ name }) => name)) })
        : t(day === todayStr() && !on.length ? 'v2.answer.nothing' : none),
    );
  const stays = on
    .filter((thing) => !goes.includes(thing) && !events.includes(thing))
    .map(({ name }) => name);
  const past = day === todayStr() ? nowMin() : 0;
  const fixed = beginningOn(day)
    .filter((entry) => !keptFree(entry) && (hhmmToMin(entry.end) ?? 1440) > past)
    .map(({ name }) => name);
  const left = [...new Set([...stays, ...fixed])];
  if (left.length && also !== 'events') now.lines.push(t('v2.message.stillThere', { names: nameList(left) }));
}

/** Days without work. */
export function daysOff(now: PendingMessage, from: Day, last: Day): void {
  const stood = keepFree(t('v2.message.dayOff'), from, last);
  now.changed++;
  const isOne = from === last;
  now.lines.push(
    isOne
      ? t('v2.message.offOn', { day: dayWord(from) })
      : t('v2.message.offFrom', { from: dayWord(from), to: dayWord(last) }),
  );
  if (stood) now.lines.push(t(isOne ? 'v2.message.stoodOn' : 'v2.message.stoodFrom'));
  // What the same message drops isn't there any more when this is read.
  const drops = now.msg.items.flatMap(({ op }) =>
    op?.action === 'miss' || op?.action === 'remove' ? op.keys : [],
  );
  const left = stillOn(daysFrom(from, last)).filter(({ key }) => !drops.includes(key));
  const names = [...new Set(left.map(({ name }) => name))];
  if (names.length) now.lines.push(t('v2.message.stillThere', { names: nameList(names) }));
}
