// What a message says became of things that stand in the plan. The reader names them by their keys; here they are changed
// by the application's own movers and removers.

import type { KnownOp, Recurrence } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { addDayStr, dayDiffStr, todayStr, weekdayOf } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { nameList, plural, t, weekdayName } from '../base/words.ts';
import { preparing } from '../core/exams.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { bucketOf, type TaskRecord } from '../core/task.ts';
import { fixedCat, fixedLen, noteAttendance } from '../day/attended.ts';
import { nextWorkDay } from '../day/day-window.ts';
import { dropEveryFixed, freeId, moveFixed, removeFixedDay } from '../day/fixed.ts';
import { endAfter, keptEnd, wholeMin } from '../day/shown.ts';
import { attKey, classesOnDay, freeDay, keptFree } from '../day/timetable.ts';
import { bankMinutes } from '../progress/bank.ts';
import { remindAgain } from '../routines/records.ts';
import { freeDayPlan, nextPiece } from '../tasks/day-plan.ts';
import { minutesOn } from '../tasks/days.ts';
import { addListItems } from '../tasks/lists.ts';
import {
  findTask,
  isOpen,
  isTimed,
  movesFreely,
  mustBy,
  placeMinutes,
  sittingMin,
  taskDay,
} from '../tasks/measures.ts';
import { putFirst } from '../tasks/my-order.ts';
import { rankedQueue } from '../tasks/queue.ts';
import { changeDuration, resizeSitting, resizeTask } from '../tasks/resize.ts';
import { endRound } from '../tasks/rounds.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { dayWord } from '../tasks/when.ts';
import { missDose } from '../wellbeing/correct.ts';
import { type Dose, dosesMeant, medDoses, medStatus, takeDose } from '../wellbeing/doses.ts';
import { canWait, daysFrom, keepFree, offIn, stillOn, takeOff } from './free-days.ts';
import { isOn, offLately, type Thing, thingsOfPlan } from './known.ts';
import { type OpItem, type OpResult, type PendingMessage, pending } from './pending.ts';
import { changeDue, layAnew, removeThing, renameThing, shareOut } from './pieces.ts';
import { answerPlan, clashLine, dosesLine, freeFrom } from './plan-answers.ts';
import { takeBack } from './take-back.ts';
import { clockWords, whenWords } from './when-words.ts';

const OFFERED = 5;

/** Asks which of several is meant; of none named, which of today's. */
function askWhichThing(ref: string, things: readonly Thing[]): OpResult {
  const options = things
    .slice(0, OFFERED)
    .map(({ key, name, day, at }) => ({ id: key, name: day ? `${name} (${whenWords(day, at)})` : name }));
  return { ask: { code: 'targetAmbiguous', ref, field: 'target', severity: 'ask', move: true, options } };
}

const sum = (tasks: readonly TaskRecord[]): number =>
  tasks.reduce((all, task) => all + placeMinutes(task), 0);

/** Work counts once nobody takes it back any more. */
function finished(now: PendingMessage, { name, tasks }: Thing, minutes = 0): void {
  let left = minutes;
  const ended = Date.now();
  const [first] = tasks;
  const entered = minutes || (first ? sittingMin(first) : 0);
  for (const task of tasks) {
    const size = placeMinutes(task);
    if (minutes && left < size) {
      if (left > 0) {
        task.spentMin = (task.spentMin ?? 0) + left;
        task.remainMin = size - left;
        task.blockMin = null;
        task.sessionsLeft = Math.ceil((size - left) / sittingMin(task));
        // The last sitting is as long as it is set to.
        if (task.sessionsLeft < 2) task.len = size - left;
      }
      break;
    }
    left -= size;
    // Without a number one sitting is entered.
    const worked = minutes ? size : task === first ? entered : 0;
    if (worked) task.spentMin = (task.spentMin ?? 0) + worked;
    if (endRound(task)) continue;
    Object.assign(task, { status: 'done', sessionsLeft: 0, doneAt: ended });
  }
  if (!first) return;
  now.settled.push(() => {
    // Its own check has taken it back meanwhile.
    if ((findTask(first.id)?.reopenedAt ?? 0) > ended) return null;
    return bankMinutes(name, first.cat ?? '', entered, null, first, undefined, ended);
  });
}

/** "Took my pill": the doses it can be about. */
function took(now: PendingMessage, said: string): void {
  const doses = dosesMeant(said);
  for (const dose of doses) {
    takeDose(dose);
    now.changed++;
    now.lines.push(t('v2.answer.dose', { name: dose.m.name, state: t('v2.med.st.taken') }));
  }
  if (!doses.length) now.lines.push(dosesLine());
}

/** "Didn't take it last night after all", in any language. */
const DENIES =
  /(?<!\p{L})(?:not|never|(?:did|have|has)n['’]?t|forgot|missed|skipped|nicht|vergessen|ausgelassen|no(?= (?:me|las?|los?|he|tom))|olvid\p{L}*|pas|oubli\p{L}*|non|dimentica\p{L}*|saltat\p{L}*|niet|vergeten|nie|zapomnia\p{L}*)(?!\p{L})/iu;
const DOSE =
  /(?<!\p{L})(?:take|taken|took|pills?|tablets?|meds?|dose|medic\p{L}*|genommen|geschluckt|tablett\p{L}*|pille\p{L}*|medi\p{L}*|tom[aeéó]\p{L}*|pastill\p{L}*|pris\p{L}*|cachets?|m[ée]d\p{L}*|pres[oaie]|pillol\p{L}*|genomen|pil|pillen|wzi\p{L}*|lek\p{L}*|tabletk\p{L}*)(?!\p{L})/iu;
/** "Took my pill but forgot breakfast" denies no dose. */
const isNotTaken = (said: string, doses: readonly Dose[]): boolean =>
  said
    .split(/[,;.]|(?<!\p{L})(?:but|and|aber|und|pero|y|mais|et|ma|e|maar|en|ale|i)(?!\p{L})/iu)
    .some(
      (part) =>
        DENIES.test(part) &&
        (DOSE.test(part) || doses.some(({ m }) => part.toLowerCase().includes(m.name.toLowerCase()))),
    );
const YESTERDAY =
  /(?<!\p{L})(?:yesterday|last night|gestern|ayer|anoche|hier|ieri|gisteren|gisteravond|wczoraj)(?!\p{L})/iu;

const EVENING = /abend|evening|night|noche|soir|\bsera\b|stasera|avond|wiecz/iu;
const MORNING = /morgens|\bfrüh|morning|mañana|matin|mattin|ochtend|\bran[oa]\b/iu;

/** A dose that was noted as taken and wasn't: the last one, or the one of the time that was named. It says which. */
function tookNot(now: PendingMessage, doses: readonly Dose[], said: string): void {
  const yesterday = addDayStr(todayStr(), -1);
  const past = medDoses(yesterday, 2).filter(
    ({ m, day, time, at }) =>
      at <= Date.now() &&
      doses.some((dose) => dose.m === m) &&
      (day === yesterday || !YESTERDAY.test(said)) &&
      (time >= '17:00' || !EVENING.test(said)) &&
      (time < '12:00' || !MORNING.test(said)),
  );
  const dose = past.filter((one) => medStatus(one) === 'taken').at(-1) ?? past.at(-1);
  if (!dose) {
    now.lines.push(dosesLine(doses));
    return;
  }
  missDose(dose);
  now.changed++;
  const name = `${dose.m.name} (${whenWords(dose.day, dose.time)})`;
  now.lines.push(t('v2.answer.dose', { name, state: t('v2.med.st.skipped') }));
}

function tick(
  now: PendingMessage,
  thing: Thing,
  op: Extract<KnownOp, { action: 'done' }>,
  said: string,
): void {
  const { name, tasks, routine, goal, entry, day, doses } = thing;
  if (doses) {
    took(now, said);
    return;
  }
  const today = todayStr();
  if (routine && 'part' in op) {
    now.lines.push(t('v2.message.stays', { name }));
    return;
  }
  if (routine) {
    Object.assign(routine, { lastDone: today, count: (routine.count ?? 0) + 1 });
  } else if (entry && day) {
    const there = classesOnDay(today).find((one) => one.name === name);
    if (!there) {
      now.lines.push(t('v2.message.stays', { name }));
      return;
    }
    const mins = fixedLen(there);
    const { id: classId, start } = there;
    noteAttendance({ key: attKey(there, today), classId, name, start, status: 'attended', mins });
    now.settled.push(() => bankMinutes(name, fixedCat(there), mins, null, { len: mins }));
  } else if (goal) {
    // One of many: the goal goes on.
    const [first] = tasks;
    if (first) finished(now, { ...thing, tasks: [first] });
  } else {
    const whole = sum(tasks);
    const minutes = op.part ? Math.round((whole * op.part) / 5) * 5 : (op.minutes ?? 0);
    if (minutes && minutes < whole) {
      finished(now, thing, minutes);
      now.changed++;
      now.lines.push(t('v2.message.leftOver', { name, done: fmtHm(minutes), left: fmtHm(whole - minutes) }));
      return;
    }
    finished(now, thing);
  }
  now.changed++;
  now.lines.push(t('v2.message.ticked', { name }));
}

/** Work without a day is on today's plan as well, once it was laid there. */
const stands = (task: TaskRecord, day: Day): boolean =>
  isOn(task, day) || (day === todayStr() && !!nextPiece(String(task.id)));

function away(now: PendingMessage, thing: Thing, said?: Day): void {
  const day = said ?? todayStr();
  const { name, tasks } = thing;
  const there = tasks.filter((task) => stands(task, day));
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
  const to = takeOff(there, day, there.every((task) => (mustBy(task) ?? next) >= next) ? next : undefined);
  now.changed++;
  now.lines.push(t('v2.message.putOff', { name, day: dayWord(to[0] as Day) }));
}

/** Off for one day, or for all of some days: a series goes on. */
function miss(now: PendingMessage, thing: Thing, on?: Day, last?: Day): void {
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
    const days =
      off && (!on || on === off[0])
        ? off
        : Array.from({ length: last ? dayDiffStr(day, last) + 1 : 1 }, (_, i) => addDayStr(day, i));
    const gone = days.filter((one) => {
      const there = classesOnDay(one).find((other) => other.name === entry.name);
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

const sizeOf = ({ tasks, entry }: Thing): number => (entry ? wholeMin(entry) : (tasks[0]?.len ?? 60));

const hoursWords = (from: number, length: number): string =>
  `${clockWords(from)}–${clockWords(from + length)}`;
/** At another hour, or for longer or shorter. */
const hoursAre = (name: string, from: number, length: number): string =>
  length
    ? t('v2.message.changed', { name: `${name} (${hoursWords(from, length)})` })
    : t('v2.message.atTime', { name, time: clockWords(from) });

/** The same at other hours, which may go on past midnight. */
const atHours = ({ past: _, ...one }: TimetableEntry, from: number, length: number): TimetableEntry => ({
  ...one,
  start: zhm(from),
  ...keptEnd(from + length),
});

async function put(
  now: PendingMessage,
  thing: Thing,
  op: Extract<KnownOp, { action: 'put' }>,
  ref: string,
): Promise<OpResult> {
  const { name, tasks, entry, routine, at } = thing;
  const day = (entry && op.on) || thing.day || todayStr();
  const stood = hhmmToMin(at);
  let start =
    op.by && stood !== null ? (zhm(stood + op.by) as ClockTime) : (op.start as ClockTime | undefined);
  const to = op.date ?? day;
  const begins = (start ?? at) as ClockTime;
  const ends = op.till ? endAfter(begins, op.till as ClockTime) : null;
  const length = ends === null ? sizeOf(thing) : ends - (hhmmToMin(begins) as number);
  if (op.after) start = freeFrom(to, hhmmToMin(op.after) ?? 0, sizeOf(thing)) ?? (op.after as ClockTime);
  const said = { name, from: whenWords(day, at), to: whenWords(to, start ?? at) };
  if (
    to < todayStr() ||
    (!routine && !op.all && !op.days && to === todayStr() && start && (hhmmToMin(start) ?? 1440) < nowMin())
  ) {
    now.lines.push(t('v2.message.movePast', { day: said.to }));
    return undefined;
  }
  if (to === thing.day && (start ?? at) === at && length === sizeOf(thing) && !op.again && !op.days) {
    now.lines.push(t('v2.message.moveSame', { name }));
    return undefined;
  }
  const rhythm = thing.goal?.intent?.recurrence as Recurrence | undefined;
  if (thing.goal && op.days && !rhythm?.days) {
    now.lines.push(t('v2.message.stays', { name }));
    return undefined;
  }
  if (thing.goal?.intent && op.days) {
    // "Water the plants on Saturdays from now on": what is laid already goes along, to the nearest of its new days.
    const weekdays = op.days.map(weekdayOf);
    thing.goal.intent = { ...thing.goal.intent, recurrence: { ...rhythm, days: weekdays } };
    for (const task of tasks) {
      const near = [0, -1, 1, -2, 2, -3, 3].map((by) => addDayStr(taskDay(task), by));
      moveTaskTo(
        task,
        near.find((one) => one >= todayStr() && weekdays.includes(weekdayOf(one))),
      );
    }
    now.changed++;
    const days = nameList(weekdays.map((one) => weekdayName(one, 'long')));
    now.lines.push(t('v2.message.changed', { name: `${name} (${days})` }));
    return undefined;
  }
  const { end, kept } = entry ?? {};
  if (kept && op.days) {
    const old = S.timetable.filter(
      (one) => one.name === name && !one.date && one.start === at && one.end === end,
    );
    const { skip: _skip, ...one } = old[0] ?? kept;
    // "From next week": this week it is where it was.
    const last = op.from && addDayStr(op.from, -1);
    const stays = old.flatMap((one) =>
      last && !(one.from && one.from > last)
        ? { ...one, until: one.until && one.until < last ? one.until : last }
        : [],
    );
    const from = hhmmToMin(start ?? (op.till && at));
    const hours = from !== null;
    const rows = op.days.map((date, i) => ({
      ...(hours ? atHours(one, from, length) : one),
      id: (!stays.length && old[i]?.id) || freeId(`${one.id}-${i}`),
      day: weekdayOf(date),
      ...(stays.length && { from: op.from as Day }),
    }));
    // Where the first of them stood, so that an undo finds its place.
    S.timetable = old.length
      ? S.timetable.flatMap((other) =>
          other === old[0] ? [...stays, ...rows] : old.includes(other) ? [] : other,
        )
      : [...S.timetable, ...rows];
    now.changed++;
    const days = nameList(rows.map(({ day }) => weekdayName(day, 'long')));
    const when = hours ? `${days} ${hoursWords(from, length)}` : days;
    now.lines.push(t('v2.message.changed', { name: `${name} (${when})` }));
    return undefined;
  }
  if (kept && op.all && (start || op.till) && stood !== null) {
    // From now on: each of its weekdays, at the new hour.
    const from = hhmmToMin(start) ?? stood;
    S.timetable = S.timetable.map((one) =>
      one.name === name && !one.date && one.start === at && one.end === end
        ? atHours(one, from, length)
        : one,
    );
    now.changed++;
    now.lines.push(hoursAre(name, from, op.till ? length : 0));
    return undefined;
  }
  if (entry && !op.on && !op.date && !now.targets.has(ref)) {
    // Which of its weeks is meant was not said.
    const ask = { code: 'moveConfirm', ref, field: 'target', severity: 'ask', key: thing.key } as const;
    return { ask: { ...ask, ...said, keep: 'day' } };
  }
  if (routine) {
    if (start) routine.at = start;
  } else if (entry && op.again) {
    const { from: _from, until: _until, skip: _skip, zone: _zone, ...once } = entry.kept;
    S.timetable.push({
      ...once,
      start: entry.start,
      end: entry.end,
      id: freeId(`${entry.id}-${to.replaceAll('-', '')}`),
      date: to,
      day: weekdayOf(to),
    });
    now.changed++;
    now.lines.push(t('v2.message.onceMore', { name, when: whenWords(to, at) }), ...clashLine(to, name));
    return undefined;
  } else if (entry) {
    const there = classesOnDay(day).find((one) => one.name === entry.name);
    const from = hhmmToMin(start ?? at) ?? 0;
    if (!moveFixed(there, day, to, start ?? null, op.till ? from + length : undefined)) return undefined;
  } else {
    const first = tasks.find((task) => isOn(task, op.on ?? day)) ?? tasks[0];
    if (!first) return undefined;
    const { deadline } = first;
    if (deadline && first.kind !== 'event' && !isTimed(first) && to > deadline) {
      // Put beyond its deadline, it takes that along.
      await dueOn(now, thing, to);
      return undefined;
    }
    moveTaskTo(first, op.date, start);
    if (op.till) changeDuration(first, length);
    if (op.date && !first.day) first.day = op.date;
    // Out of sight until its day: that day is the one just said.
    if (op.date === todayStr()) first.bucket = 'now';
    else if (op.date && bucketOf(first) === 'later') first.remindOn = op.date;
  }
  now.changed++;
  now.lines.push(
    to === day && (op.till || (start && (!at || routine)))
      ? hoursAre(name, hhmmToMin(start ?? at) ?? 0, op.till ? length : 0)
      : thing.day || entry
        ? t('v2.message.movedTo', said)
        : t('v2.message.putOn', { name, when: said.to }),
    ...(op.swap ? [] : clashLine(to, name)),
  );
  return undefined;
}

async function dueOn(now: PendingMessage, { name, tasks }: Thing, deadline: Day): Promise<void> {
  if (!(tasks.length > 1 && (await layAnew(tasks, { deadline })))) changeDue(tasks, deadline);
  // What stood on a later day comes before it.
  for (const task of tasks) if (task.day && task.day > deadline && !isTimed(task)) moveTaskTo(task, deadline);
  now.changed++;
  now.lines.push(
    t('v2.message.changed', { name: `${name} (${t('v2.message.due', { day: dayWord(deadline) })})` }),
  );
}

/** Whoever says more of an exam means the learning for it. */
const LONGEST_EXAM = 360;

async function size(
  now: PendingMessage,
  { name, tasks }: Thing,
  { total, more, sitting }: Extract<KnownOp, { action: 'size' }>,
): Promise<void> {
  const [first] = tasks;
  if (!first) return;
  if (!total && sitting) {
    // So much of it today, and the rest later.
    const here = tasks.find((task) => isOn(task, todayStr())) ?? first;
    resizeSitting(here, sitting);
    now.changed++;
    now.lines.push(t('v2.dayview.resized', { name, time: fmtHm(sitting) }));
    return;
  }
  const minutes = Math.max(5, total + (more ? sum(tasks) : 0));
  const learning = minutes > LONGEST_EXAM ? preparing(first).filter(isOpen) : [];
  if (learning.length) shareOut(learning, minutes);
  else if (isTimed(first)) changeDuration(first, minutes);
  else if (tasks.length < 2) resizeTask(first, minutes, sitting);
  else if (!(await layAnew(tasks, { minutes }))) shareOut(tasks, minutes);
  now.changed++;
  now.lines.push(t('v2.message.resized', { name, total: fmtHm(minutes) }));
}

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
function lighten(
  now: PendingMessage,
  { keys, day, date, also, from, most, room }: Extract<KnownOp, { action: 'lighten' }>,
): void {
  const on = thingsOfPlan().filter(({ tasks }) => tasks.some((task) => stands(task, day)));
  const can = (task: TaskRecord) =>
    stands(task, day) && !isTimed(task) && (date ? (mustBy(task) ?? '9') > day : canWait(task, day));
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
      ? classesOnDay(day).filter(({ name, start }) => !keys.includes(`f:${name}`) && later(start))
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
  const fixed = classesOnDay(day)
    .filter((entry) => !keptFree(entry) && (hhmmToMin(entry.end) ?? 1440) > past)
    .map(({ name }) => name);
  const left = [...new Set([...stays, ...fixed])];
  if (left.length && also !== 'events') now.lines.push(t('v2.message.stillThere', { names: nameList(left) }));
}

/** Days without work. */
function daysOff(now: PendingMessage, from: Day, last: Day): void {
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

/** "All lectures on Tuesday", "all statistics lectures". */
function dropAll(now: PendingMessage, things: readonly Thing[], day?: Day): void {
  for (const { entry, tasks, sort } of things) {
    const there = day && classesOnDay(day).find((one) => one.name === entry?.name);
    if (there) removeFixedDay(there, day);
    else if (entry && !day) dropEveryFixed(entry);
    else if (sort === 'event') removeThing(tasks);
  }
  now.changed++;
  const name = nameList(things.map((thing) => thing.name));
  now.lines.push(
    day ? t('v2.message.droppedOn', { name, day: whenWords(day) }) : t('v2.message.dropped', { name }),
  );
}

const SHORT = 30;

/** Two of today's pieces of work change places. */
function swap(now: PendingMessage, things: readonly Thing[]): void {
  const order = rankedQueue().filter((task) => !isTimed(task));
  const places = things.map(({ tasks }) => order.findIndex((task) => tasks.includes(task)));
  const [a = -1, b = -1] = places;
  if (a < 0 || b < 0) return;
  [order[a], order[b]] = [order[b] as TaskRecord, order[a] as TaskRecord];
  putFirst(order.slice(0, Math.max(a, b) + 1));
  now.changed++;
  now.lines.push(t('v2.message.swapped', { names: nameList(things.map(({ name }) => name)) }));
}

/** To the top of today, in the order that was said. */
function first(now: PendingMessage, things: readonly Thing[]): void {
  const tasks = things.flatMap((thing) => thing.tasks.slice(0, 1));
  if (!tasks.length) return;
  const today = todayStr();
  for (const task of tasks) if (movesFreely(task) && taskDay(task) > today) moveTaskTo(task, today);
  putFirst(tasks);
  // Today's plan is laid in that order, too: it says what Now offers.
  freeDayPlan();
  now.changed++;
  now.lines.push(t('v2.message.first', { names: nameList(things.map(({ name }) => name)) }));
}

export async function applyKnown(item: OpItem, op: KnownOp): Promise<OpResult> {
  const now = pending;
  if (!now) return undefined;
  if (op.action === 'tell') {
    answerPlan(now, item, op);
    return undefined;
  }
  if (op.action === 'lighten') {
    lighten(now, op);
    return undefined;
  }
  if (op.action === 'dayOff') {
    daysOff(now, op.day, op.last);
    return undefined;
  }
  if (op.action === 'undo') {
    const back = takeBack();
    if (back !== null) now.changed++;
    now.lines.push(t(back !== null ? 'v2.message.undone' : 'v2.message.nothingToUndo'));
    if (back) now.lines.push(t('v2.quotes.wrap', { q: back }));
    return undefined;
  }
  const all = thingsOfPlan();
  if (op.action === 'first' && !op.keys.length) {
    first(
      now,
      all.filter(({ tasks }) =>
        tasks.some((task) => isOn(task, todayStr()) && !isTimed(task) && placeMinutes(task) <= SHORT),
      ),
    );
    return undefined;
  }
  if (op.action === 'first' && op.swap) {
    swap(
      now,
      all.filter(({ key }) => op.keys.includes(key)),
    );
    return undefined;
  }
  const chosen = now.targets.get(item.ref);
  const named = all.filter(({ key }) => (chosen ? key === chosen : op.keys.includes(key)));
  // "The lecture on Tuesday": of several, the one that is there.
  const day =
    ('day' in op && op.day) || (op.action === 'put' && (op.on ?? op.days?.[0] ?? (op.till && op.date)));
  const there = day
    ? named.filter((one) => one.entry && classesOnDay(day).some(({ name }) => name === one.name))
    : [];
  const meant = named.length > 1 && there.length ? there : named;
  const today = todayStr();
  if (!meant.length && !op.keys.length)
    return askWhichThing(
      item.ref,
      all.filter(({ day }) => day === today),
    );
  if (meant.length > 1 && 'all' in op && op.action !== 'put') {
    dropAll(now, meant, op.action === 'miss' ? op.day : undefined);
    return undefined;
  }
  if (meant.length > 1 && op.action === 'miss' && op.day && there.length) {
    const names = nameList(meant.map(({ name }) => name));
    now.lines.push(t('v2.message.whichOnDay', { day: whenWords(op.day), names }));
    now.kept.push(item.evidence.text);
    return undefined;
  }
  const said = item.evidence.text;
  const doses = meant.flatMap((one) => one.doses ?? []);
  if (doses.length && meant.every((one) => one.doses) && isNotTaken(said, doses)) {
    const named = doses.filter(({ m }) => said.toLowerCase().includes(m.name.toLowerCase()));
    tookNot(now, named.length ? named : doses, said);
    return undefined;
  }
  if (meant.length > 1) return askWhichThing(item.ref, meant);
  const [thing] = meant;
  if (!thing) return undefined;
  // When medication is taken is set where it is kept, and never in passing.
  if (thing.doses && op.action !== 'done') {
    now.lines.push(dosesLine(thing.doses));
    return undefined;
  }
  switch (op.action) {
    case 'done':
      tick(now, thing, op, item.evidence.text);
      return undefined;
    case 'stay':
      now.lines.push(t('v2.message.stays', { name: thing.name }));
      return undefined;
    case 'away':
      away(now, thing, op.day);
      return undefined;
    case 'miss':
      miss(now, thing, op.day, op.last);
      return undefined;
    case 'remove':
      if (thing.entry) {
        dropEveryFixed(thing.entry);
        now.changed++;
        now.lines.push(t('v2.message.dropped', { name: thing.name }));
      } else if (thing.goal && op.day) {
        // "Watered them today, so not on Sunday": one day, and the goal goes on
        const there = thing.tasks.filter((task) => taskDay(task) === op.day);
        if (there.length) {
          removeThing(there);
          now.changed++;
        }
        now.lines.push(
          t(there.length ? 'v2.message.droppedOn' : 'v2.message.nothingOnDay', {
            name: thing.name,
            day: whenWords(op.day),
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
      return undefined;
    case 'put':
      return put(now, thing, op, item.ref);
    case 'dueOn':
      await dueOn(now, thing, op.deadline);
      return undefined;
    case 'size':
      await size(now, thing, op);
      return undefined;
    case 'first':
      first(now, meant);
      return undefined;
    case 'got':
      for (const entry of thing.tasks.flatMap((task) => task.items ?? []))
        if (op.items.includes(entry.name)) Object.assign(entry, { done: true, at: Date.now() });
      if (op.add && thing.tasks[0]) {
        const { added } = addListItems(thing.tasks[0], op.add);
        if (added.length) now.lines.push(plural('v2.list.addedTo', added.length, { name: thing.name }));
      }
      now.changed++;
      if (op.items.length) now.lines.push(t('v2.message.got', { names: nameList(op.items) }));
      return undefined;
    case 'call': {
      const name = item.intent?.title ?? thing.name;
      renameThing(thing.tasks, name);
      now.changed++;
      now.lines.push(t('v2.message.changed', { name }));
      return undefined;
    }
  }
}
