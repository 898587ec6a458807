// What a commitment asks for and how it stands, counted the way it was said: plain figures, and nothing about being
// behind.

import type { Progress } from '../../../server/engine/types.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { dayText, numberText, plural, t } from '../base/words.ts';
import { intentOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { intentCtx } from '../tasks/planning.ts';
import { requirementOf } from './counted.ts';
import { stepRecord } from './roll.ts';
import { tasksOfGoal, tasksOfStep } from './worth.ts';

/** Several facts on one line. */
export const joined = (parts: readonly (string | false | null | undefined)[]): string =>
  parts.filter(Boolean).join(' · ');

export const shortDay = (day: Day): string => dayText(day, { day: 'numeric', month: 'short' });

const periodWord = (period: unknown): string =>
  t(period === 'week' || period === 'month' || period === 'year' ? `v2.period.${period}` : 'v2.period.day');

const THINGS = ['books', 'chapters', 'exercises', 'pages', 'words'] as const;

/** What is counted, in the reader's language where it is common. Anything else stands as it was said. */
export function unitWord(unit: string, n: number): string {
  const thing = THINGS.find((one) => one === unit || one === `${unit}s`);
  return thing ? plural(`v2.unit.thing.${thing}`, n) : unit;
}

/** Minutes as hours and minutes, anything else as a number with its unit. */
export const amountOf = (n: number, unit?: string): string =>
  unit === 'minutes' ? fmtHm(n) : [numberText(n), unit && unitWord(unit, n)].filter(Boolean).join(' ');

/** The engine's count; null until it answers, and for goals that are counted in steps. */
export function typedProgress(goal: GoalRecord): Progress | null {
  const shape = requirementOf(goal)?.shape;
  if (!intentOn() || !shape || shape === 'sessions') return null;
  return (
    globalThis.TOLVEK_PLANNER?.progress(goal, { tasks: tasksOfGoal(goal), usage: S.usage }, intentCtx()) ??
    null
  );
}

function quantityText(p: Progress): string {
  const pace = p.perDayMin
    ? [t('v2.progress.perDayNeeded', { amount: fmtHm(p.perDayMin) })]
    : p.unit && p.total > 0
      ? [
          (p.perItem ?? 0) > 1
            ? t('v2.progress.perDayUnits', {
                n: numberText(p.perItem as number),
                unit: unitWord(p.unit, p.perItem as number),
              })
            : (p.everyDays ?? 0) > 1 && t('v2.progress.everyDays', { days: p.everyDays as number }),
          p.nextDue && t('v2.progress.nextBy', { day: shortDay(p.nextDue) }),
        ]
      : [];
  const done = p.unit === 'minutes' ? fmtHm(p.done) : numberText(p.done);
  return joined([t('v2.progress.quantity', { done, total: amountOf(p.total, p.unit) }), ...pace]);
}

function frequencyText(p: Progress): string {
  const values = { done: numberText(p.done), total: numberText(p.total), period: periodWord(p.period) };
  return p.unit && p.unit !== 'occurrences'
    ? t('v2.progress.unitsPer', { ...values, unit: unitWord(p.unit, p.total) })
    : t('v2.progress.occurrences', values);
}

/** How a step of a shared goal stands, on one line. */
function stepText(p: Progress): string {
  if (p.kind === 'time') {
    return p.today?.total
      ? t('v2.progress.todayTime', { done: fmtHm(p.today.done), total: fmtHm(p.today.total) })
      : t('v2.progress.periodTime', {
          done: fmtHm(p.done),
          total: fmtHm(p.total),
          period: periodWord(p.period),
        });
  }
  if (p.kind === 'frequency') return frequencyText(p);
  return p.kind === 'quantity' ? quantityText(p) : '';
}

/** How a goal of one's own stands. */
function goalText(p: Progress): string {
  const { minutes } = p;
  if (p.kind === 'frequency') {
    // A fraction of one says nothing.
    const isOnce = p.period === 'day' && p.total === 1 && (!p.unit || p.unit === 'occurrences');
    return joined([
      isOnce ? t(p.done >= 1 ? 'v2.progress.doneToday' : 'v2.progress.notDoneToday') : frequencyText(p),
      minutes && t('v2.progress.ofWhich', { done: fmtHm(minutes.done), total: fmtHm(minutes.total) }),
    ]);
  }
  if (p.kind === 'streak')
    return joined([
      t('v2.progress.run', {
        done: numberText(p.run?.done ?? p.done),
        total: numberText(p.run?.total ?? p.total),
      }),
      !!p.run?.streak && t('v2.progress.streak', { days: numberText(p.run.streak) }),
    ]);
  if (p.kind === 'limit')
    return t(p.over ? 'v2.progress.limitOver' : 'v2.progress.limitUnder', {
      used: amountOf(p.done, p.unit === 'minutes' ? p.unit : ''),
      max: amountOf(p.total, p.unit),
    });
  return stepText(p);
}

/** The same under a commitment's name. What went past its limit is marked. */
export function progressLine(goal: GoalRecord): Markup {
  const progress = typedProgress(goal);
  return progress
    ? html`<p class="fnote num${progress.over && (' is-near' as Markup)}">${esc(goalText(progress))}</p>`
    : NONE;
}

/** What it asks for, on one line: "45m each time · 3 times a week · until 20 Dec". */
export function requirementLine(goal: GoalRecord): string {
  const r = requirementOf(goal);
  const freq = (goal.intent?.['recurrence'] as { freq?: string } | undefined)?.freq;
  const period = periodWord(r?.period);
  const often = () => {
    const count = r?.occurrencesPerPeriod ?? 1;
    // Ten pages a day are read in one go.
    if (r?.unit && r.unit !== 'occurrences' && r.unit !== 'minutes')
      return t('v2.commit.unitsPer', { amount: amountOf(count, r.unit), period });
    if (count > 1) return t('v2.commit.timesPer', { count: numberText(count), period });
    if (freq === 'weekdays') return t('v2.commit.everyWeekday');
    if (freq === 'daily' || !r?.period || r.period === 'day') return t('v2.commit.everyDay');
    return t('v2.commit.oncePer', { period });
  };
  const end = goal.endDate ?? goal.targetDate;
  return joined([
    r?.shape === 'time' &&
      !!r.minutesPerOccurrence &&
      t('v2.commit.each', { amount: fmtHm(r.minutesPerOccurrence) }),
    (r?.shape === 'time' || r?.shape === 'frequency') && often(),
    r?.shape === 'quantity' &&
      t('v2.commit.total', {
        amount: r.totalMinutes ? fmtHm(r.totalMinutes) : amountOf(r.quantity ?? 0, r.unit),
      }),
    r?.shape === 'limit' && t('v2.commit.ceiling', { amount: amountOf(r.maxPerPeriod ?? 0, r.unit), period }),
    !!r?.targetOccurrences && t('v2.commit.forDays', { days: numberText(r.targetOccurrences) }),
    !!end && t('v2.commit.until', { date: shortDay(end) }),
  ]);
}

/** The same for a step of a shared goal. */
export function stepProgressNumbers(goal: GoalRecord, step: MilestoneRecord): Progress | null {
  const shape = requirementOf(step)?.shape;
  if (!intentOn() || !shape || shape === 'sessions') return null;
  const about = { tasks: tasksOfStep(step), usage: S.usage };
  return globalThis.TOLVEK_PLANNER?.progress(stepRecord(goal, step), about, intentCtx()) ?? null;
}

export function stepProgressText(goal: GoalRecord, step: MilestoneRecord): string {
  const progress = stepProgressNumbers(goal, step);
  return progress ? stepText(progress) : '';
}
