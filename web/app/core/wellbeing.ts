// How much the planner looks after the person's body: the settings as they are meant, and what was answered when.

import { hhmmToMin } from '../base/clock.ts';
import { oncePerPaint } from '../base/once.ts';
import { isRecord } from '../base/records.ts';
import type { ClockTime, Day, Instant } from './plain.ts';
import type { WellbeingSettings } from './records/wellbeing.ts';
import { S } from './state.ts';

/** Off, Balance and Priority, in the order in which they are offered. */
export const WB_MODES = ['standard', 'balanced', 'priority'] as const;
export type CareMode = (typeof WB_MODES)[number];

export const SLEEP_GOALS = [6, 7, 8, 9, 10] as const;

export interface Wellbeing {
  mode: CareMode;
  bedtime: ClockTime | null;
  wake: ClockTime | null;
  /** Hours of sleep to plan for. */
  sleepH: number;
  /** Hours that change from day to day: no bedtime or wake-up is assumed. */
  irregular: boolean;
  meals: boolean;
  askWake: boolean;
  askMeal: boolean;
  askEnergy: boolean;
  askBed: boolean;
  mealWin: Record<string, number>;
  mealLink: Record<string, string>;
}

const time = (value: unknown): ClockTime | null => (hhmmToMin(value) === null ? null : (value as ClockTime));

/** The settings with what was never set filled in. An account that never touched them plans as if there were none. */
export const wb = oncePerPaint((): Wellbeing => {
  const set: WellbeingSettings = S.wellbeing ?? {};
  return {
    mode: WB_MODES.find((mode) => mode === set.mode) ?? 'standard',
    bedtime: time(set.bedtime),
    wake: time(set.wake),
    sleepH: SLEEP_GOALS.find((hours) => hours === Number(set.sleepH)) ?? 8,
    irregular: !!set.irregular,
    meals: set.meals !== false,
    askWake: set.askWake !== false,
    askMeal: set.askMeal !== false,
    askEnergy: !!set.askEnergy,
    askBed: set.askBed !== false,
    mealWin: isRecord(set.mealWin) ? set.mealWin : {},
    mealLink: isRecord(set.mealLink) ? set.mealLink : {},
  };
});

export const MOVE_MINS = [10, 20, 30, 45, 60] as const;
export const WATER_EVERY = [1, 2, 3] as const;

/** When somebody wants to move, and for how long. */
export function moveCfg(): { on: boolean; at: number; mins: number } {
  const { on, at, mins } = S.wellbeing?.move ?? {};
  return { on: on === true, at: hhmmToMin(at) ?? 1050, mins: MOVE_MINS.find((n) => n === mins) ?? 20 };
}

export function waterCfg(): { on: boolean; every: number } {
  const { on, every } = S.wellbeing?.water ?? {};
  return { on: on === true, every: WATER_EVERY.find((n) => n === every) ?? 2 };
}

export const wbOn = (): boolean => wb().mode !== 'standard';
export const wbPriority = (): boolean => wb().mode === 'priority';

/** Whether what it looks after is said as notices, too. */
export const careNotifyOn = (): boolean => wbOn() && S.wellbeing?.notify !== false;

/** Answers that stand for one day or one night, so that no device asks again. What is of another day says nothing. */
interface WbAnswers {
  meals?: { day: Day; ids: string[] };
  mealSnooze?: Record<string, Instant>;
  clash?: { day: Day; ids: string[] };
  over?: Day;
  bed?: Day;
  bedSnooze?: Instant;
  bedFollow?: Day;
  energySkip?: Day;
  late?: Day;
  wake?: Day;
  morning?: Day;
  upNow?: Day;
  sleep?: Day;
  sleepSnooze?: Instant;
  sleepNo?: { night: Day; n: number };
  moveLater?: Instant;
  moveSkip?: Day;
  heavy?: Day[];
  recover?: Day;
}

export const wbAsk = (): Readonly<WbAnswers> => S.wbAsk ?? {};

/** Notes an answer. One that is undefined is taken back. The caller saves. */
export function wbAnswer(given: { [K in keyof WbAnswers]?: WbAnswers[K] | undefined }): void {
  const next: Record<string, unknown> = { ...S.wbAsk, ...given };
  for (const key of Object.keys(next)) if (next[key] === undefined) delete next[key];
  S.wbAsk = next;
}
