// The cycle calendar's arithmetic: when the next period may start, where today stands, and which days are period days.

import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { own } from '../base/records.ts';
import type { Day } from './plain.ts';
import type { CycleRecord } from './records/wellbeing.ts';
import { S } from './state.ts';

/** Gaps between two starts, in days, that are a cycle. Others mean that something was not noted. */
const CYCLE_MIN_GAP = 15;
const CYCLE_MAX_GAP = 90;
/** Gaps needed before an estimate is more than a first guess. */
const SURE_GAPS = 2;
/** No period is longer. */
export const CYC_OPEN_MAX = 14;

export const cyc = (): CycleRecord => S.cycle ?? { on: false };

export const cycleOn = (): boolean => cyc().on === true && !!cyc().consentAt;

const held = (value: unknown, none: number, min: number, max: number): number =>
  Math.min(max, Math.max(min, Math.round(Number(value)) || none));
export const usualLen = (value: unknown): number => held(value, 28, 18, 60);
export const usualDur = (value: unknown): number => held(value, 5, 1, CYC_OPEN_MAX);

function median(list: readonly number[]): number | null {
  const sorted = [...list].sort((a, b) => a - b);
  const half = sorted.length >> 1;
  const [low, high] = [sorted[half - 1], sorted[half]];
  if (high === undefined) return null;
  return Math.round(sorted.length % 2 || low === undefined ? high : (low + high) / 2);
}

const spread = (gaps: readonly number[]): number =>
  gaps.length > 1 ? Math.max(...gaps) - Math.min(...gaps) : 0;

export const startsOf = (record: CycleRecord): Day[] => [
  ...new Set((record.starts ?? []).filter(validDay).sort()),
];

/** The last day of a period, where it was noted. */
export function endOf(record: CycleRecord, start: Day): Day | null {
  const end = own(record.ends, start);
  return validDay(end) && end >= start ? end : null;
}

/** A period begun from Now and not ended. One that nobody ended closes by itself. */
export function openStart(record: CycleRecord, today: Day): Day | null {
  const { open } = record;
  const is =
    validDay(open) &&
    open <= today &&
    startsOf(record).includes(open) &&
    !endOf(record, open) &&
    dayDiffStr(open, today) < CYC_OPEN_MAX;
  return is ? open : null;
}

export interface CyclePrediction {
  len: number;
  dur: number;
  preliminary: boolean;
  varies: boolean;
  late: boolean;
  gaps: number[];
  count: number;
  last: Day;
  next: Day;
  /** An estimate is a range of days, never one. */
  from: Day;
  to: Day;
}

/** How long cycles and periods are, as far as is known. */
function lengths(record: CycleRecord): { len: number; dur: number; gaps: number[]; starts: Day[] } {
  const starts = startsOf(record);
  const gaps = starts
    .slice(1)
    .map((start, i) => dayDiffStr(starts[i] as Day, start))
    .filter((gap) => gap >= CYCLE_MIN_GAP && gap <= CYCLE_MAX_GAP);
  const periods = starts.flatMap((start) => {
    const end = endOf(record, start);
    const days = end ? dayDiffStr(start, end) + 1 : 0;
    return days > 0 && days <= CYC_OPEN_MAX ? [days] : [];
  });
  return {
    starts,
    gaps,
    len: median(gaps) ?? usualLen(record.len),
    dur: median(periods) ?? usualDur(record.dur),
  };
}

/** Nothing without a start. Without `today` nothing is late. */
export function cyclePredict(record: CycleRecord, today?: Day): CyclePrediction | null {
  const { starts, gaps, len, dur } = lengths(record);
  const last = starts.at(-1);
  if (!last) return null;
  const wide = spread(gaps);
  const preliminary = gaps.length < SURE_GAPS;
  const varies = wide > 7;
  const half = preliminary ? 3 : varies ? Math.min(7, Math.ceil(wide / 2)) : 2;
  const next = addDayStr(last, len);
  const late = !!today && next < today;
  const [from, to] =
    late && today ? [today, addDayStr(today, half)] : [addDayStr(next, -half), addDayStr(next, half)];
  return { len, dur, preliminary, varies, late, gaps, count: starts.length, last, next, from, to };
}

const SURE = [20, 40, 55, 65, 72, 78, 83, 87, 90];

/** How sure the estimate is, in per cent. */
export function cycleConfidence(p: CyclePrediction | null): number {
  if (!p) return 0;
  const base = SURE[Math.min(p.gaps.length, SURE.length - 1)] as number;
  const penalty = Math.min(30, Math.max(0, spread(p.gaps) - 3) * 2);
  return Math.min(92, Math.max(10, base - penalty));
}

type PhaseId = 'period' | 'follicular' | 'ovulation' | 'luteal';

export interface Phase {
  id: PhaseId;
  from: Day;
  to: Day;
}

interface CyclePhaseReading {
  /** Today's day of the cycle, from 1. */
  day: number;
  phase: PhaseId | null;
  phases: Phase[];
}

/** Further back than so many cycles nothing is known. */
const CYCLES_BACK = 36;

/** When the cycle that holds today may have begun, where nothing was noted for longer than one. */
function cycleStart({ last, len }: CyclePrediction, today: Day): Day {
  const passed = Math.floor(dayDiffStr(last, today) / len);
  return addDayStr(last, Math.min(CYCLES_BACK, Math.max(0, passed)) * len);
}

export function cyclePhases(record: CycleRecord, today: Day): CyclePhaseReading | null {
  const p = cyclePredict(record, today);
  if (!p) return null;
  const { len } = p;
  // One that goes on is as long as it has been, whatever is usual.
  const lasted = openStart(record, today) === p.last ? dayDiffStr(p.last, today) + 1 : 0;
  const dur = Math.max(1, Math.min(Math.max(p.dur, lasted), len - 3));
  const start = cycleStart(p, today);
  const ovulation = Math.max(dur + 2, len - 14);
  const spans: [PhaseId, number, number][] = [
    ['period', 1, dur],
    ['follicular', dur + 1, ovulation - 2],
    ['ovulation', ovulation - 1, ovulation + 1],
    ['luteal', ovulation + 2, len],
  ];
  const there = spans.filter(([, a, b]) => b >= a);
  const day = dayDiffStr(start, today) + 1;
  return {
    day,
    phase: there.find(([, a, b]) => day >= a && day <= b)?.[0] ?? null,
    phases: there.map(([id, a, b]) => ({ id, from: addDayStr(start, a - 1), to: addDayStr(start, b - 1) })),
  };
}

const run = (from: Day, days: number): Day[] => Array.from({ length: days }, (_, i) => addDayStr(from, i));

/** With those still to come of a period that goes on. */
export function cycleLoggedDays(record: CycleRecord, today: Day): Set<Day> {
  const { starts, dur } = lengths(record);
  const open = openStart(record, today);
  return new Set(
    starts.flatMap((start) => {
      const end = endOf(record, start);
      if (end) return run(start, Math.min(CYC_OPEN_MAX, dayDiffStr(start, end) + 1));
      return run(start, start === open ? Math.max(dur, dayDiffStr(start, today) + 1) : dur);
    }),
  );
}

const AHEAD = 4;
let memo = { key: '', days: new Set<Day>() };

/** Noted and expected. Asked for each day that is planned, so it is worked out once for each change. */
function cyclePeriodDays(record: CycleRecord, today: Day): ReadonlySet<Day> {
  const key = JSON.stringify([record.starts, record.ends, record.open, record.len, record.dur, today]);
  if (key === memo.key) return memo.days;
  const days = cycleLoggedDays(record, today);
  const p = cyclePredict(record, today);
  // One that is late may begin any day. After two weeks it went unnoted: else no day would be a whole one again.
  const first = !p?.late ? p?.next : dayDiffStr(p.next, today) < CYC_OPEN_MAX ? today : cycleStart(p, today);
  for (let i = 0; p && first && i < AHEAD; i++)
    for (const day of run(addDayStr(first, i * p.len), p.dur)) days.add(day);
  memo = { key, days };
  return days;
}

/** Whether planning makes a day lighter because of the period. */
export const cyclePlanDay = (day: Day): boolean =>
  cyc().plan === true && cycleOn() && cyclePeriodDays(cyc(), todayStr()).has(day);
