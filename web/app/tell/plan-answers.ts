// Questions that the plan itself answers: when something is, what a day holds, what to begin with.
import type { KnownOp } from '../../../server/engine/types.ts';
import { hhmmToMin, nowMin, zhm } from '../base/clock.ts';
import { addDayStr, dayDiffStr, dayStr, todayStr, weekdayOf } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { nameList, t } from '../base/words.ts';
import { examDay, isExam, preparing } from '../core/exams.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { bedMin, planWakeMin } from '../day/sleep-plan.ts';
import { classesOnDay, keptFree } from '../day/timetable.ts';
import { nothingFits } from '../now/pick.ts';
import { nextPiece } from '../tasks/day-plan.ts';
import { howLong, isOpen, isTimed, placeMinutes, taskDay } from '../tasks/measures.ts';
import { aheadLine, blockingEdge, nextTask, queued, rankedQueue } from '../tasks/queue.ts';
import { fitsBy } from '../tasks/readiness.ts';
import { dueThatDay } from '../tasks/timed.ts';
import { dayWord } from '../tasks/when.ts';
import { type Dose, medDoses, medStatus } from '../wellbeing/doses.ts';
import { isOn, type Thing, thingsOfPlan } from './known.ts';
import type { OpItem, PendingMessage } from './pending.ts';
import { thingName } from './pieces.ts';
import { clockWords, whenWords } from './when-words.ts';

/**
 * Only the `tell` operations. Their `about` picks the branch in `answerAboutPlan`, and `ends` and
 * `fits` shape the sentence in `thingLine`.
 */
type Ask = Extract<KnownOp, { action: 'tell' }>;

/** What became of today's doses, and when the next are. */
export function dosesLine(doses: readonly Dose[] = medDoses(todayStr(), 1)): string {
  // A snoozed dose counts as still to come, together with those whose hour is later.
  const open = doses.filter((dose) => /later|snoozed/.test(medStatus(dose)));
  const due = doses.filter((dose) => medStatus(dose) === 'due');
  const named = ({ m, time }: Dose) =>
    t('v2.planDay.at', { name: m.name, time: clockWords(hhmmToMin(time) ?? 0) });
  // Every other state gets a sentence of its own per dose. Due and coming doses are held out here,
  // because each of those groups is told in one sentence below.
  const said = doses.flatMap((dose) => {
    const state = medStatus(dose);
    return open.includes(dose) || due.includes(dose) || state === 'later'
      ? []
      : t('v2.answer.dose', { name: named(dose), state: t(`v2.med.st.${state}`) });
  });
  if (due.length) said.push(t('v2.answer.doseOpen', { names: nameList(due.map(named)) }));
  if (open.length)
    said.push(t('v2.answer.fixed', { day: dayWord(todayStr()), names: nameList(open.map(named)) }));
  // Without doses this is an empty string. Unlike the other lines here, it has no "nothing"
  // sentence to fall back on.
  return said.join(' ');
}

/** It is on its day at its hour. Work that only has an hour before its deadline is due like other work. */
const atItsHour = (task: TaskRecord): boolean => isTimed(task) && dueThatDay(task);

/**
 * The first case that fits wins, so the order counts: doses, the hours when the end is asked for,
 * routine, deadline, day with hour, no day, day alone. A routine that also has a day and an hour
 * is therefore told as a routine.
 */
function thingLine(thing: Thing, { ends, fits }: Pick<Ask, 'ends' | 'fits'> = {}): string {
  const { name, day, at, tasks, routine, goal, entry, doses } = thing;
  if (doses) return dosesLine(doses);
  const [first] = tasks;
  // "When does the seminar end" is answered by its hours.
  const end = hhmmToMin(entry?.end) ?? (at && first?.len ? (hhmmToMin(at) ?? 0) + first.len : null);
  // The end comes from the timetable entry, or else from the start plus the first task's length:
  // 14:00 and 90 minutes give 840 + 90 = 930, which is 15:30. Without either, the question falls
  // through to the plainer sentences below. The test is against null because 0 is a valid minute.
  if (ends && day && at && end !== null) {
    const hours = `${clockWords(hhmmToMin(at) ?? 0)}–${clockWords(end)}`;
    return t('v2.answer.at', { name: `${name} (${hours})`, when: whenWords(day) });
  }
  if (routine)
    return [
      t('v2.answer.every', { name, time: clockWords(hhmmToMin(at) ?? 0) }),
      t(routine.lastDone === todayStr() ? 'v2.answer.ticked' : 'v2.answer.notTicked'),
    ].join(' ');
  // A task that stands at its hour on the day it is due skips this branch and is told by day and
  // hour further down.
  const due = first?.deadline;
  if (first && due && !atItsHour(first)) {
    // Cuts the date and its separator off `dueAt` and leaves the hour. Without a `dueAt`, only the
    // day is said.
    const hour = hhmmToMin(first.dueAt?.slice(11));
    const left = tasks.reduce((sum, task) => sum + placeMinutes(task), 0);
    // Whether it fits is worked out only for a deadline that hasn't passed. Otherwise the summed
    // time is added where the thing has several tasks; with a single task nothing follows, and the
    // `trim` below removes the loose space.
    const more =
      fits && due >= todayStr()
        ? fitsBy(due, tasks)
        : tasks.length > 1
          ? t('v2.answer.left', { time: fmtHm(left) })
          : '';
    const said = t('v2.answer.due', {
      name,
      day: `${dayWord(due)}${hour === null ? '' : ` ${clockWords(hour)}`}`,
    });
    return `${said} ${more}`.trim();
  }
  if (day && at) {
    // Whether there is time enough to learn for an exam
    const learning = fits && first && day > todayStr() ? preparing(first).filter(isOpen) : [];
    const said = t('v2.answer.at', { name, when: whenWords(day, at) });
    return learning.length ? `${said} ${fitsBy(day, learning)}` : said;
  }
  if (!day) return t('v2.answer.undated', { name });
  return t(goal ? 'v2.answer.goes' : 'v2.answer.open', { name, day: dayWord(day) });
}

/**
 * 1380 minutes are 23:00, used when no bedtime is known.
 */
const USUAL_BED = 1380;
/**
 * 480 minutes, eight hours, added to the bedtime when no time for getting up is known.
 */
const USUAL_NIGHT = 480;

/**
 * Both ends are minutes from midnight. `to` can pass 1440: a task at 23:30 that takes 60 minutes
 * ends at 1470.
 */
interface Fixed {
  name: string;
  from: number;
  to: number;
}

/** What has its hour on a day. */
export function fixedOn(day: Day): Fixed[] {
  // A missing start counts as midnight and a missing end as the end of the day, so an entry with
  // neither blocks the whole day.
  const classes = classesOnDay(day)
    .filter((entry) => !keptFree(entry))
    .map(({ name, start, end }) => ({ name, from: hhmmToMin(start) ?? 0, to: hhmmToMin(end) ?? 1440 }));
  const events = thingsOfPlan()
    .flatMap(({ tasks }) => tasks)
    .filter((task) => isTimed(task) && taskDay(task) === day)
    .map((task) => {
      // A length of 0 is treated like a missing one and becomes an hour, so each event takes up
      // some time when gaps are looked for.
      const from = hhmmToMin(task.at as ClockTime) ?? 0;
      return { name: task.name, from, to: from + (task.len || 60) };
    });
  return [...classes, ...events].sort((a, b) => a.from - b.from);
}

/**
 * One untimed task on one of the days is enough, and the thing is still listed once however many
 * of its tasks or days match. Timed tasks are left out because `fixedOn` has them.
 */
const workOn = (days: readonly Day[]): Thing[] =>
  thingsOfPlan().filter(({ tasks }) =>
    tasks.some((task) => !isTimed(task) && days.some((day) => isOn(task, day) || isLaid(task, day))),
  );
/** What today's plan has laid there, without a day of its own. */
const isLaid = (task: TaskRecord, day: Day): boolean => day === todayStr() && !!nextPiece(String(task.id));

/**
 * Both ends count: a difference of 2 gives three days. The list stops at 31 days, and it is empty
 * when `last` lies before `day`.
 */
const daysTo = (day: Day, last: Day = day): Day[] =>
  Array.from({ length: Math.min(31, dayDiffStr(day, last) + 1) }, (_, i) => addDayStr(day, i));

/** With its hour. A night shift doesn't begin at midnight: there it goes on, and says until when. */
function withHour({ name, from, to = 1440 }: Pick<Fixed, 'name' | 'from'> & Partial<Fixed>): string {
  // Midnight to 360 is said with both hours. A dose has no `to`, so the default of 1440 sends it
  // to the plain form even at midnight.
  if (from === 0 && to < 1440) return `${name} (${clockWords(from)}–${clockWords(to)})`;
  return t('v2.planDay.at', { name, time: clockWords(from) });
}

/** What several days hold: what has its hour on each, and the work of them all. */
function daysLine(days: readonly Day[]): string {
  // Entries of today that are already over are dropped, and a day with nothing left gets no
  // sentence.
  const said = days.flatMap((day) => {
    const names = fixedOn(day)
      .filter(({ to }) => day !== todayStr() || to > nowMin())
      .map(withHour);
    return names.length ? [t('v2.answer.fixed', { day: dayWord(day), names: nameList(names) })] : [];
  });
  // Asked for all days at once, so work that belongs to several of them is named only once.
  const work = workOn(days);
  if (work.length) said.push(t('v2.answer.work', { names: nameList(work.map(({ name }) => name)) }));
  return said.join(' ') || t('v2.answer.nothing');
}

/** What has to be done within these days. */
function dueLine(last: Day): string {
  // The first task stands for the whole thing. There is no lower bound, so overdue work is listed
  // too.
  const due = thingsOfPlan().filter(
    ({ tasks: [first] }) => first?.deadline && !atItsHour(first) && first.deadline <= last,
  );
  return due.map((thing) => thingLine(thing)).join(' ') || t('v2.answer.nothing');
}

/** "Can it still be done?": each exam and each deadline ahead, the nearest first. */
function fitsLine(): string {
  const today = todayStr();
  // Gives the day by which the work must fit. Work for which `examDay` finds a day is left out, as
  // are tasks told by their hour.
  const dueOn = ({ day, tasks: [first] }: Thing): Day | undefined => {
    // On the day of an exam it is too late to ask.
    if (first && isExam(first)) return day === today ? undefined : day;
    return first && !atItsHour(first) && !examDay(first) ? (first.deadline ?? undefined) : undefined;
  };
  // A thing without such a day gets an empty string, which sorts before any date and so drops out
  // at the comparison with today. The cut to `MOST_AHEAD` has to come after the sort, or nearer
  // deadlines could be lost.
  const said = thingsOfPlan()
    // Nobody asks this of a quick errand.
    .filter(({ tasks }) => tasks.reduce((sum, task) => sum + placeMinutes(task), 0) >= 30)
    .map((thing) => ({ thing, on: dueOn(thing) ?? '' }))
    .filter(({ on }) => on >= today)
    .sort((a, b) => (a.on < b.on ? -1 : 1))
    .slice(0, MOST_AHEAD)
    .map(({ thing }) => thingLine(thing, { fits: true }));
  return said.join(' ') || t('v2.answer.nothing');
}
const MOST_AHEAD = 5;

function dayLine(day: Day, from: number, to: number): string {
  // Anything that overlaps the window counts, but touching it doesn't: for a window from 1080, a
  // class from 1020 to 1080 is out and one until 1090 is in.
  const fixed = fixedOn(day).filter((one) => one.from < to && one.to > from);
  const work = workOn([day]);
  // Today only doses still to come are named; on another day all of them. A dose is a moment, so
  // it must lie in the window itself, the end excluded.
  const doses = medDoses(day, 1)
    .filter((dose) => day !== todayStr() || /later|snoozed/.test(medStatus(dose)))
    .map(({ m, time }) => ({ name: m.name, from: hhmmToMin(time) ?? 0 }))
    .filter((one) => one.from >= from && one.from < to);
  const timed = [...fixed, ...doses].sort((a, b) => a.from - b.from).map(withHour);
  const name = dayWord(day);
  const said = [
    timed.length
      ? t('v2.answer.fixed', { day: name, names: nameList(timed) })
      : t('v2.answer.free', { day: name }),
  ];
  // Untimed work is named only when more than 90 minutes of the window are left. At 22:45 today,
  // 1440 - 1365 = 75, so it is left out.
  if (work.length && to - from > 90)
    said.push(t('v2.answer.work', { names: nameList(work.map((one) => one.name)) }));
  return said.join(' ');
}

/** Until they get up, or to the end of the day. */
function asleep(): Omit<Fixed, 'name'> {
  const from = bedMin() ?? USUAL_BED;
  const up = planWakeMin() ?? from + USUAL_NIGHT;
  // A time for getting up that isn't after bedtime belongs to the next morning, so 1380 and 420
  // give 1380 to 1440. A bedtime after midnight stays whole: 30 and 480 give 30 to 480.
  return { from, to: up > from ? up : 1440 };
}

/** The free stretches of a day that are long enough. */
function gapsOn(day: Day, earliest: number, minutes: number): Omit<Fixed, 'name'>[] {
  // Today starts at the next quarter of an hour: 14:07 is 847, which rounds up to 855, or 14:15.
  let at = Math.max(earliest, day === todayStr() ? Math.ceil(nowMin() / 15) * 15 : 0);
  // The empty entry at 1440 closes the last stretch of the day. The list must be in order of
  // start, as `at` moves through it only once.
  return [...fixedOn(day), asleep(), { from: 1440, to: 1440 }]
    .sort((a, b) => a.from - b.from)
    .flatMap(({ from, to }) => {
      // With `at` 540, a class from 600 to 690 gives the gap 540 to 600 and moves `at` to 690.
      const gap = { from: at, to: from };
      // The maximum keeps a short entry inside a longer one from moving `at` back: after 600 to
      // 720, an entry until 660 leaves it at 720. Overlaps then give a negative gap, which is too
      // short to pass.
      at = Math.max(at, to);
      return gap.to - gap.from >= minutes ? gap : [];
    });
}

export function freeFrom(day: Day, earliest: number, minutes: number): ClockTime | null {
  const [gap] = gapsOn(day, earliest, minutes);
  return gap ? zhm(gap.from) : null;
}

function gapLine(days: readonly Day[], earliest: number, minutes: number): string {
  // `daysTo` can hand over an empty list; today then stands in, so the closing sentence has a day
  // to name.
  const [day = todayStr()] = days;
  for (const one of days) {
    // The search ends at the first day with a gap, and the others named are of that same day.
    const [gap, ...more] = gapsOn(one, earliest, minutes);
    if (!gap) continue;
    // The day is said only when the gap isn't on the first day asked about.
    const from = one === day ? clockWords(gap.from) : whenWords(one, zhm(gap.from));
    const others = more.map((other) => `${clockWords(other.from)}–${clockWords(other.to)}`);
    return [
      t('v2.answer.gap', { from, to: clockWords(gap.to) }),
      ...(others.length ? [t('v2.answer.gapsToo', { times: nameList(others) })] : []),
    ].join(' ');
  }
  return t('v2.answer.noGap', { day: dayWord(day) });
}

const alone = (now: PendingMessage): boolean => now.msg.items.length === 1;

function nowLine(minutes: number, key?: string): string {
  const thing = thingsOfPlan().find((one) => one.key === key);
  if (thing) return t('v2.answer.start', { name: thing.name, time: fmtHm(minutes) });
  // `filter` makes a new list, so sorting it leaves the queue's own order alone. Equal lengths
  // keep their rank.
  const small = rankedQueue()
    .filter((task) => !isTimed(task))
    .sort((a, b) => placeMinutes(a) - placeMinutes(b));
  // With a time given, the shortest task is taken, even if it is longer than that time. Without
  // one, `nextTask` decides.
  const next = minutes ? (small.find((task) => placeMinutes(task) <= minutes) ?? small[0]) : nextTask();
  // Tells why there is nothing to begin: first what blocks the queue, then, only if nothing is
  // queued, what lies ahead.
  if (!next) {
    const edge = blockingEdge(rankedQueue());
    if (edge) return nothingFits(edge);
    const ahead = !queued().length && aheadLine();
    return ahead ? `${ahead}.` : t('v2.answer.nothing');
  }
  // The smallest of three: the time given, what is still to be placed, and the task's own length.
  // With 0 minutes, 90 to place and no length, this says 50. `||` matters, as a 0 would otherwise
  // win.
  const size = Math.min(minutes || 50, placeMinutes(next), next.len || 50);
  return t('v2.answer.start', { name: next.name, time: fmtHm(size) });
}

function doneLine(since: Day): string {
  // The time of completion is turned into a day before it is compared, so `since` itself counts in
  // full.
  const names = S.tasks
    .filter((task) => task.status === 'done' && task.doneAt && dayStr(new Date(task.doneAt)) >= since)
    .map(thingName);
  return names.length ? t('v2.answer.done', { names: nameList(names) }) : t('v2.answer.noneDone');
}

/** "Is it ok to do nothing tonight?" It always is; what is due is named all the same. */
function restLine(day: Day): string {
  // Only work that `workOn` finds for that day is looked at; a deadline already past counts as
  // due.
  const due = workOn([day]).filter(({ tasks }) => tasks.some(({ deadline }) => deadline && deadline <= day));
  return [
    t('v2.answer.rest'),
    ...(due.length ? [t('v2.answer.restDue', { names: nameList(due.map(({ name }) => name)) })] : []),
  ].join(' ');
}

/**
 * Adds its answer to `now.lines`. Each `about` value has one branch, so a single operation takes
 * at most one of them. `item` is needed only where the person's own words are reported or handed
 * on.
 */
export function answerAboutPlan(now: PendingMessage, item: OpItem, op: Ask): void {
  const today = todayStr();
  const day = op.day ?? today;
  const [from, to] = [hhmmToMin(op.from) ?? 0, hhmmToMin(op.to) ?? 1440];
  if (op.about === 'thing')
    now.lines.push(
      // Sittings of one thing are called the same.
      ...new Set(
        thingsOfPlan()
          .filter(({ key }) => op.keys.includes(key))
          .map((thing) => thingLine(thing, op)),
      ),
    );
  const days = daysTo(day, op.last);
  // The hours asked for apply to a single day only. For today the window never begins before the
  // present minute.
  if (op.about === 'day')
    now.lines.push(
      days.length > 1 ? daysLine(days) : dayLine(day, day === today ? Math.max(from, nowMin()) : from, to),
    );
  // Without any day, the answer covers today and the six days after it.
  if (op.about === 'due') now.lines.push(dueLine(op.last ?? op.day ?? addDayStr(today, 6)));
  // An hour of 0 and a missing one are the same here: both start the search at 540, which is
  // 09:00.
  if (op.about === 'free') now.lines.push(gapLine(days, from || 540, op.minutes || 60));
  if (op.about === 'now') now.lines.push(nowLine(op.minutes ?? 0, op.keys[0]));
  if (op.about === 'lists') {
    // Without keys, every thing that has items is listed.
    const lists = thingsOfPlan().filter(
      ({ key, items }) => items?.length && (!op.keys.length || op.keys.includes(key)),
    );
    for (const { name, items = [] } of lists)
      now.lines.push(t('v2.answer.list', { name, names: nameList(items) }));
    if (!lists.length) now.lines.push(t('v2.answer.noList'));
  }
  // Without a day, this goes back to the latest weekday 1: weekday 3 goes back (3 + 6) % 7 = 2
  // days, and weekday 0 goes back 6.
  if (op.about === 'done')
    now.lines.push(doneLine(op.day ?? addDayStr(today, -((weekdayOf(today) + 6) % 7))));
  if (op.about === 'fits') now.lines.push(fitsLine());
  if (op.about === 'longer')
    for (const { key, name, tasks } of thingsOfPlan())
      if (op.keys.includes(key))
        now.lines.push(
          t('v2.answer.longer', {
            name,
            time: fmtHm(tasks.reduce((sum, task) => sum + howLong(task).left, 0)),
          }),
        );
  if (op.about === 'leaflet') now.lines.push(t('v2.answer.leaflet'));
  if (op.about === 'twice') now.lines.push(t('v2.answer.twice'));
  if (op.about === 'rest') now.lines.push(restLine(day));
  if (op.about === 'talk') now.lines.push(t(alone(now) ? 'v2.answer.talkAlone' : 'v2.answer.talk'));
  if (op.about === 'glad') now.lines.push(t('v2.answer.glad'));
  if (op.about === 'noted') now.lines.push(t('v2.answer.noted'));
  if (op.about === 'hello') now.lines.push(t('v2.answer.hello'));
  if (op.about === 'thanks') now.lines.push(t('v2.answer.thanks'));
  if (op.about === 'missing') {
    // The reply names what wasn't found, while the sentence itself goes into `now.kept`. A missing
    // title leaves the name blank.
    now.lines.push(t('v2.message.notFound', { name: item.intent?.title ?? '' }));
    now.kept.push(item.evidence.text);
  }
  // Says nothing here; the words are only passed on in `now.left`.
  if (op.about === 'left') now.left.push(item.evidence.text);
  if (op.about === 'unknown') {
    now.lines.push(t('v2.answer.unknown'));
    now.kept.push(item.evidence.text);
  }
}
