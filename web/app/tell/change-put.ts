// What a message puts at another time.
import type { KnownOp, Recurrence } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { addDayStr, todayStr, weekdayOf } from '../base/days.ts';
import { nameList, t, weekdayName } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { bucketOf } from '../core/task.ts';
import { freeId, moveFixed } from '../day/fixed.ts';
import { endAfter, keptEnd, wholeMin } from '../day/shown.ts';
import { beginningOn } from '../day/timetable.ts';
import { isTimed, taskDay } from '../tasks/measures.ts';
import { changeDuration } from '../tasks/resize.ts';
import { moveTaskTo } from '../tasks/timed.ts';
import { remove, wouldBeTwice } from './change-off.ts';
import { dueOn } from './change-size.ts';
import { isOn, type Thing } from './known.ts';
import type { OpResult, PendingMessage } from './pending.ts';
import { freeFrom } from './plan-answers.ts';
import { clockWords, whenWords } from './when-words.ts';

/**
 * A task without a length counts as an hour.
 */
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

/**
 * First it works out the old and the new place, then it turns down what is past or the same, and
 * then one branch makes the change. The branches for new weekdays, for every week and for "once
 * more" write their own line and return; the others share the count and the answer at the end. A
 * returned `ask` means that nothing has been changed yet.
 */
export async function put(
  now: PendingMessage,
  thing: Thing,
  op: Extract<KnownOp, { action: 'put' }>,
  ref: string,
): Promise<OpResult> {
  const { name, tasks, entry, routine } = thing;
  const timeOn = (day: Day) => (entry ? beginningOn(day).find((one) => one.name === name) : undefined);
  // "Gym on Friday starts at 18:00": it is there on Fridays, so it is Friday's.
  const on = op.on ?? ((op.start || op.till) && op.date && timeOn(op.date) ? op.date : undefined);
  // `op.on` names the day something is taken from. Here it counts for fixed entries only; for
  // tasks it is used further down to pick the piece.
  const day = (entry && on) || thing.day || todayStr();
  const there = timeOn(day);
  const at = there?.start ?? thing.at;
  const stood = hhmmToMin(at);
  // A shift counts from the old hour: 18:00 and 30 minutes make 18:30. Without an old hour there
  // is nothing to shift, and `op.start` is used.
  let start =
    op.by && stood !== null ? (zhm(stood + op.by) as ClockTime) : (op.start as ClockTime | undefined);
  const to = op.date ?? day;
  const begins = (start ?? at) as ClockTime;
  const ends = op.till ? endAfter(begins, op.till as ClockTime) : null;
  // Begun at 18:00 and said to last till 19:30, it is 90 minutes long. Without an end it keeps its
  // size.
  const length = ends === null ? sizeOf(thing) : ends - (hhmmToMin(begins) as number);
  // Looks for a gap that holds its present size; when there is none, it begins right at the hour
  // that was named.
  if (op.after) start = freeFrom(to, hhmmToMin(op.after) ?? 0, sizeOf(thing)) ?? (op.after as ClockTime);
  const said = { name, from: whenWords(day, at), to: whenWords(to, start ?? at) };
  // Days compare as text. An hour that is over turns down only a single move to today: routines,
  // whole series and new weekdays come round again.
  if (
    to < todayStr() ||
    (!routine && !op.all && !op.days && to === todayStr() && start && (hhmmToMin(start) ?? 1440) < nowMin())
  ) {
    now.lines.push(t('v2.message.movePast', { day: said.to }));
    return undefined;
  }
  // "Once more" and new weekdays go on even with the same day and hour, as they change something
  // else.
  if (to === thing.day && (start ?? at) === at && length === sizeOf(thing) && !op.again && !op.days) {
    now.lines.push(t('v2.message.moveSame', { name }));
    return undefined;
  }
  const rhythm = thing.goal?.intent?.recurrence as Recurrence | undefined;
  // A goal without set weekdays has none to exchange.
  if (thing.goal && op.days && !rhythm?.days) {
    now.lines.push(t('v2.message.stays', { name }));
    return undefined;
  }
  if (thing.goal?.intent && op.days) {
    // "Water the plants on Saturdays from now on": what is laid already goes along, to the nearest of its new days.
    const weekdays = op.days.map(weekdayOf);
    thing.goal.intent = { ...thing.goal.intent, recurrence: { ...rhythm, days: weekdays } };
    for (const task of tasks) {
      // Nearest first, the earlier day before the later one. The seven steps meet each weekday
      // once: from a Wednesday, Saturday is found at 3, and days before today are passed over.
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
    // One row stands for one weekday, so a series is all undated rows with the same name and
    // hours. Rows at other hours are left alone.
    const old = S.timetable.filter(
      (one) => one.name === name && !one.date && one.start === at && one.end === end,
    );
    // The first old row is the pattern for the new ones. Its skipped days belong to the old
    // weekday and aren't taken over.
    const { skip: _skip, ...one } = old[0] ?? kept;
    // "From next week": this week it is where it was.
    const last = op.from && addDayStr(op.from, -1);
    // From Monday on, the old rows get Sunday as their last day, unless they end sooner. Those
    // that would begin only after that are dropped. Without `op.from` no old row stays.
    const stays = old.flatMap((one) =>
      last && !(one.from && one.from > last)
        ? { ...one, until: one.until && one.until < last ? one.until : last }
        : [],
    );
    // With only a new end, the old hour is the start. Null means that no hours were said, and the
    // rows keep those of the pattern.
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
    // Dated rows are left out, so a day that was set apart keeps its own hours.
    S.timetable = S.timetable.map((one) =>
      one.name === name && !one.date && one.start === at && one.end === end
        ? atHours(one, from, length)
        : one,
    );
    now.changed++;
    // A length of 0 makes the answer name only the new start.
    now.lines.push(hoursAre(name, from, op.till ? length : 0));
    return undefined;
  }
  // Asked before anything is written. Once `targets` has an answer for this `ref`, the move goes
  // ahead.
  if (entry && !op.on && !op.date && !now.targets.has(ref)) {
    // Which of its weeks is meant was not said.
    const ask = { code: 'moveConfirm', ref, field: 'target', severity: 'ask', key: thing.key } as const;
    return { ask: { ...ask, ...said, keep: 'day' } };
  }
  if (routine) {
    if (start) routine.at = start;
  } else if (entry && op.again) {
    // The copy is for one date, so the limits and skipped days of the series are taken off, and
    // the series itself isn't touched.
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
    now.lines.push(t('v2.message.onceMore', { name, when: whenWords(to, at) }));
    return undefined;
  } else if (entry) {
    const from = hhmmToMin(start ?? at) ?? 0;
    // When nothing was moved, it is neither counted nor answered here.
    if (!moveFixed(there, day, to, start ?? null, op.till ? from + length : undefined)) return undefined;
  } else {
    // Of several pieces, the one on the day meant is moved, or else the first.
    const first = tasks.find((task) => isOn(task, op.on ?? day)) ?? tasks[0];
    if (!first) return undefined;
    // If its rhythm has another piece on that day already, this one is taken off its old day
    // instead of being moved.
    if (op.date && wouldBeTwice(thing, first, op.date)) {
      remove(now, thing, taskDay(first));
      return undefined;
    }
    const { deadline } = first;
    // The due day itself is still allowed. Events and tasks with a set hour move without regard to
    // it.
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
  // On the same day, a new end, a first hour or a routine's hour is told as hours. Otherwise what
  // had a day is told with its old and new place, and what had none only with the new one.
  now.lines.push(
    to === day && (op.till || (start && (!at || routine)))
      ? hoursAre(name, hhmmToMin(start ?? at) ?? 0, op.till ? length : 0)
      : thing.day || entry
        ? t('v2.message.movedTo', said)
        : t('v2.message.putOn', { name, when: said.to }),
  );
  return undefined;
}
