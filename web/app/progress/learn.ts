// Writing the learning record: how long work takes, how long somebody sits, whether they rest, and when they begin.
import { dayStr } from '../base/days.ts';
import { own } from '../base/records.ts';
import { estimateBias, learn, learnedReadingPace } from '../core/learned.ts';
import type { Estimated } from '../core/records/learn.ts';
import { S } from '../core/state.ts';
import type { AnchorId, TaskRecord } from '../core/task.ts';
import { errandMinutes } from '../tasks/errands.ts';

/**
 * Turns whatever was stored into a whole number from 0 up: null, undefined and NaN give 0, and so
 * does a negative number. It serves counts of sessions and moves as well as minutes.
 */
const minutes = (n: number | null | undefined) => Math.max(0, Math.round(Number(n) || 0));

/** One finished sitting, whether it was completed or left: both count as a start. */
export function learnSession(
  targetMin: number,
  actualMin: number,
  wasOvertime: boolean,
  at = Date.now(),
  how: { cue?: AnchorId | null; natural?: boolean } = {},
): void {
  // The parts taken out of the record below are its own objects, so adding to them changes the
  // record itself.
  const record = learn();
  const target = minutes(targetMin);
  const actual = minutes(actualMin);
  const over = wasOvertime ? 1 : 0;
  const { focus, byHour, byCue, firstHour } = record;
  focus.n += 1;
  focus.target += target;
  focus.actual += actual;
  focus.over += over;
  // Lengths from 1 to 999 get an entry of their own, which bounds the number of keys. Other
  // lengths still count in the totals above.
  if (target >= 1 && target <= 999) {
    const was = own(focus.byLen, String(target)) ?? { n: 0, actual: 0, over: 0 };
    focus.byLen[target] = { n: was.n + 1, actual: was.actual + actual, over: was.over + over };
  }
  // The local hour of `at`. profileCard later words it as the hour a sitting was started, so that
  // is the moment a caller should hand in.
  const hour = new Date(at).getHours();
  const was = own(byHour, String(hour)) ?? { n: 0, min: 0, done: 0 };
  byHour[hour] = { n: was.n + 1, min: was.min + actual, done: was.done + (how.natural ? 1 : 0) };
  if (how.cue) {
    const cue = own(byCue, how.cue) ?? {};
    // Adds to the starts alone and carries the count of rolled ones over unchanged.
    byCue[how.cue] = { started: (cue.started ?? 0) + 1, rolled: cue.rolled ?? 0 };
  }
  const day = dayStr(at);
  // The first sitting of a day is what counts here: four in one morning leave { 9: 1 }. It
  // compares with the last day seen and nothing older, so sittings are expected in the order of
  // their days.
  if (record.firstDay !== day) {
    record.firstDay = day;
    firstHour[hour] = (own(firstHour, String(hour)) ?? 0) + 1;
  }
  // The moment of writing, which may differ from the `at` of the sitting.
  record.at = Date.now();
}

/**
 * Each call counts one event. Minutes are added for two kinds: the recommended ones when a break
 * is offered, the real ones when somebody is back. For the other kinds they are ignored.
 */
export function learnBreak(kind: 'offered' | 'taken' | 'skipped' | 'back', recMin = 0, tookMin = 0): void {
  const record = learn();
  record.breaks[kind] += 1;
  if (kind === 'offered') record.breaks.recMin += minutes(recMin);
  if (kind === 'back') record.breaks.tookMin += minutes(tookMin);
  record.at = Date.now();
}

export interface EstimateComparison {
  mode: 'hours' | 'sessions';
  estMin: number;
  estSessions: number;
  actualMin: number;
  actualSessions: number;
  diffMin: number;
  diffSessions: number;
  /**
   * Null unless both the estimate and the work have minutes; `over` and `under` are both false
   * then.
   */
  ratio: number | null;
  over: boolean;
  under: boolean;
}

/** What a task was said to take, against what it took. */
export function estimateOf(task: TaskRecord | null | undefined): EstimateComparison | null {
  // An errand that nobody gave a length was planned with its kind's.
  const estMin = minutes(task?.estMin && errandMinutes(task, task.estMin));
  const estSessions = minutes(task?.estSessions);
  // An estimate in sessions alone is enough for a comparison, though it leaves the ratio null.
  if (!task || (!estMin && !estSessions)) return null;
  const actualMin = minutes(task.spentMin);
  const actualSessions = minutes(task.sessionsDone);
  // Two decimals: 45 minutes on an estimate of 30 give 1.5. From 0.85 to 1.15 a task counts as
  // neither over nor under.
  const ratio = estMin && actualMin ? Math.round((actualMin / estMin) * 100) / 100 : null;
  return {
    mode: task.estMode === 'hours' ? 'hours' : 'sessions',
    estMin,
    estSessions,
    actualMin,
    actualSessions,
    diffMin: actualMin - estMin,
    diffSessions: actualSessions - estSessions,
    ratio,
    over: ratio !== null && ratio > 1.15,
    under: ratio !== null && ratio < 0.85,
  };
}

/** A task has finished. It teaches once, however often it is finished again. */
export function learnEstimate(task: TaskRecord): EstimateComparison | null {
  const is = estimateOf(task);
  // Returns before the mark is set, so a task without minutes on either side can still teach
  // later.
  if (!is?.estMin || !is.actualMin || task.estLearned) return null;
  // The mark stays on the task, which is what keeps a second finish from adding the same minutes
  // again.
  task.estLearned = true;
  const record = learn();
  const add = (was: Estimated | undefined): Estimated => ({
    n: (was?.n ?? 0) + 1,
    est: (was?.est ?? 0) + is.estMin,
    act: (was?.act ?? 0) + is.actualMin,
  });
  // A missing category goes under "Other", and a long name is cut to 40 characters before it
  // becomes a key.
  const cat = (task.cat || 'Other').slice(0, 40);
  record.est.all = add(record.est.all);
  record.est.byCat[cat] = add(own(record.est.byCat, cat));
  record.at = Date.now();
  return is;
}

/** How often a task was moved before it was done: once for each task. */
export function learnRolls(task: TaskRecord): void {
  if (task.rollsLearned) return;
  task.rollsLearned = true;
  const record = learn();
  // Six moves and more share the key "6". A task that was never moved is entered under "0", since
  // those pull the median in profileCard down.
  const moved = String(Math.min(6, minutes(task.deferrals)));
  record.rolls[moved] = (own(record.rolls, moved) ?? 0) + 1;
  record.at = Date.now();
}

/** The mean sitting, once there are enough of them. */
export function typicalSessionMin(): number | null {
  const { n, actual } = S.learn.focus;
  // Four sittings are needed, which also rules out dividing by zero. Four that sum to 120 minutes
  // give 30; the mean is held between 10 and 180, so a few extreme ones cannot lead the planner
  // astray.
  return n >= 4 ? Math.min(180, Math.max(10, Math.round(actual / n))) : null;
}

/** How many of the breaks on offer are taken, in per cent. */
export function breakUptake(): number | null {
  const { taken, skipped } = S.learn.breaks;
  // Offers that were neither taken nor skipped stay out of the share: 3 taken and 1 skipped give
  // 75.
  return taken + skipped >= 4 ? Math.round((taken / (taken + skipped)) * 100) : null;
}

const two = (hour: string | number) => String(hour).padStart(2, '0');

/** The person's way of working for the planner, which reads English. Never shown, so never translated. */
export function profileCard(): string | null {
  // Each section below has its own threshold and adds a line when it is passed, so the card grows
  // with the record. With no line at all the result is null and not an empty text.
  const { focus, byCue, byHour, rolls, firstHour } = S.learn;
  const lines: string[] = [];
  const typical = typicalSessionMin();
  if (typical)
    lines.push(`A sitting of theirs actually runs about ${typical} minutes, over ${focus.n} of them.`);

  const bias = estimateBias('');
  // The same band as in estimateOf: inside it the estimates are good enough to say nothing. A
  // ratio of 1.5 is told as 150%.
  if (bias && (bias.ratio > 1.15 || bias.ratio < 0.85)) {
    const pct = Math.round(bias.ratio * 100);
    const runs = `work takes about ${pct}% of what they say it will, on their last ${bias.n}.`;
    lines.push(
      bias.ratio > 1
        ? `Their estimates run short: ${runs} Plan for the longer number.`
        : `Their estimates run long: ${runs}`,
    );
  }

  // `all` is starts and rolled ones together. Cues with fewer than four are left out, and the ones
  // started on most often by share come first.
  const cues = Object.entries(byCue)
    .map(([cue, c]) => ({ cue, started: c.started ?? 0, all: (c.started ?? 0) + (c.rolled ?? 0) }))
    .filter((c) => c.all >= 4)
    .sort((a, b) => b.started / b.all - a.started / a.all);
  if (cues.length) {
    const said = cues.map((c) => `${c.cue} ${c.started} of ${c.all}`).join(', ');
    lines.push(`Which cues they actually start on: ${said}. Put work on the ones they start on.`);
  }

  // Sorted twice on purpose: the second sort is stable, so hours with an equal share stay in the
  // order of the clock.
  const hours = Object.entries(byHour)
    .filter(([, h]) => h.n >= 3)
    .sort(([a], [b]) => Number(a) - Number(b))
    .sort(([, a], [, b]) => b.done / b.n - a.done / a.n);
  const [best, worst] = [hours[0], hours.at(-1)];
  // The gap must reach a quarter: 3 of 4 beside 2 of 4 is just enough. With a single hour, best
  // and worst would be the same entry.
  if (best && worst && hours.length > 1 && best[1].done / best[1].n - worst[1].done / worst[1].n >= 0.25) {
    const [[early, b], [late, w]] = [best, worst];
    lines.push(
      `Sessions they start at ${two(early)}:00 finish ${b.done} of ${b.n}; at ${two(late)}:00, ${w.done} of ${w.n}.`,
    );
  }

  // Spreads the counts out into one number per task: { 0: 3, 2: 2 } becomes 0, 0, 0, 2, 2 with a
  // median of 0. The limit of 1000 for each key keeps the list short. Of an even number, the upper
  // middle one is taken.
  const moves = Object.entries(rolls).flatMap(([n, times]) =>
    Array<number>(Math.min(1000, times)).fill(Number(n)),
  );
  if (moves.length >= 5) {
    const median = moves.sort((a, b) => a - b)[Math.floor(moves.length / 2)] as number;
    lines.push(
      median
        ? `A task they finish has usually been moved ${median} ${median === 1 ? 'time' : 'times'} first, so expect the first day it is planned not to be the day it happens.`
        : 'A task they finish is usually done the first time it comes up.',
    );
  }

  const reading = learnedReadingPace();
  if (reading)
    lines.push(
      `They read about ${reading.pace} pages an hour, over ${reading.n} reading sessions they logged. Size reading to that.`,
    );

  const firsts = Object.entries(firstHour).sort(([a], [b]) => Number(a) - Number(b));
  // The sum counts days, as learnSession enters one hour a day. Four or more also means the list
  // is not empty, which the `reduce` without a start value needs.
  if (firsts.reduce((sum, [, n]) => sum + n, 0) >= 4) {
    // A strict comparison over hours in order: on a tie the earlier hour stays.
    const usual = firsts.reduce((a, b) => (b[1] > a[1] ? b : a));
    lines.push(`Their first session of the day is usually around ${two(usual[0])}:00.`);
  }
  return lines.length ? lines.join('\n') : null;
}
