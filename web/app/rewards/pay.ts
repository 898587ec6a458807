// What work pays. The size of a start's pay is known before the press: what is shown is what is paid.

import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { minutesPay } from '../core/records/counted.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { pastBedtime } from '../day/sleep-plan.ts';
import { seasonCoins } from './season.ts';
import { daysSinceStart, rhythmRate, sessionsToday } from './start-days.ts';

type Paid = Pick<TaskRecord, 'len' | 'dueAt'>;

interface Multiplier {
  id: string;
  mul: number;
  label: () => string;
  /** Why it applies, or nothing. */
  why: (mins: number, task: Partial<Paid> | null) => string | false;
}

/** From so many minutes on a sitting is a long one. */
const LONG_MIN = 50;

/** In the order in which they are shown and multiplied. */
const MULTIPLIERS: readonly Multiplier[] = [
  {
    id: 'return',
    mul: 1.5,
    label: () => t('multipliers.return'),
    why: () => {
      const days = daysSinceStart() ?? 0;
      return days >= 2 && t('multipliers.returnWhy', { days });
    },
  },
  {
    id: 'depth',
    mul: 1.25,
    label: () => t('multipliers.depth'),
    why: (mins) => mins >= LONG_MIN && t('multipliers.depthWhy', { mins }),
  },
  {
    id: 'rhythm',
    mul: 1.25,
    label: () => t('multipliers.rhythm'),
    why: () => {
      const days = rhythmRate();
      return days >= 7 && t('multipliers.rhythmWhy', { days });
    },
  },
  {
    id: 'planned',
    mul: 1.2,
    label: () => t('multipliers.planned'),
    why: (_, task) => !!task?.dueAt && t('multipliers.plannedWhy'),
  },
];

const MUL_MAX = 2;

interface MultiplierResult {
  list: { id: string; label: string; mul: number; why: string }[];
  mul: number;
}

export function activeMultipliers(mins: number, task: Partial<Paid> | null = null): MultiplierResult {
  // Working later never pays more.
  if (pastBedtime()) return { list: [], mul: 1 };
  const list = MULTIPLIERS.flatMap((m) => {
    const why = m.why(mins, task);
    return why ? [{ id: m.id, label: m.label(), mul: m.mul, why }] : [];
  });
  const product = list.reduce((all, m) => all * m.mul, 1);
  return { list, mul: Math.min(MUL_MAX, Math.round(product * 100) / 100) };
}

/** Sessions a day at the full rate. After them coins shrink, and never to nothing. */
const TAPER_FREE = 4;
const TAPER_STEP = 0.75;
const TAPER_FLOOR = 0.25;

/** What the next session's coins are multiplied by. Ask before it is counted. */
export function taperRate(): number {
  const over = Math.max(0, sessionsToday() - (TAPER_FREE - 1));
  return over ? Math.max(TAPER_FLOOR, TAPER_STEP ** over) : 1;
}

export interface Pay {
  coins: number;
  xp: number;
}

/** A start, or the first after a lapse. */
export function startPay(mins: number, task: Partial<Paid> | null, comeback: boolean, bonus = 0): Pay {
  const rate = activeMultipliers(mins, task).mul * taperRate();
  const coins = ((comeback ? 8 : 5) + bonus) * rate;
  return { coins: seasonCoins(coins, comeback ? 'comeback' : 'start'), xp: comeback ? 8 : 10 };
}

export function finishPay(mins: number, bonus = 0): Pay {
  const m = Math.max(0, Math.round(mins));
  const worked = minutesPay(m);
  const coins = 20 + worked.coins + bonus;
  return { coins: m >= LONG_MIN ? seasonCoins(coins, 'deep') : coins, xp: 25 + worked.xp };
}

const held = (n: number, least: number, most: number) =>
  Math.min(most, Math.max(least, Math.round(Number(n)) || 0));

/** Work told afterwards pays what sailing it would have paid, sitting by sitting, without a surprise. */
export function workPay(mins: number, task: Partial<Paid> | null = null): Pay {
  const len = held(task?.len || S.prefLen || 50, 5, 180);
  const sum: Pay = { coins: 0, xp: 0 };
  for (let left = held(mins, 1, 600); left > 0; left -= len) {
    const sitting = Math.min(len, left);
    for (const pay of [startPay(sitting, task, false), finishPay(sitting)]) {
      sum.coins += pay.coins;
      sum.xp += pay.xp;
    }
  }
  return sum;
}

/** Counts one more session today, once it was paid. The caller saves. */
export function noteSessionToday(): void {
  const today = todayStr();
  const { date, n = 0 } = S.dayCount ?? {};
  // A device in another zone may have begun its next day since.
  const paid = S.pays?.filter(({ day }) => day === today).length;
  S.dayCount = { date: today, n: date === today ? n + 1 : paid || 1 };
}

const START_DAYS_KEPT = 30;

/** Today had a start. Ask what it pays first: the gap and the rhythm are those of the moment of deciding. */
export function noteStartDay(): void {
  const today = todayStr();
  const days = Array.isArray(S.startDays) ? S.startDays : [];
  if (days[0] === today) return;
  const from = rhythmRate();
  S.startDays = [today, ...days.filter((d) => d !== today)].slice(0, START_DAYS_KEPT);
  const to = rhythmRate();
  if (from !== to) board.track?.('momentum_changed', { from, to });
}
