// An intent as it comes back from outside: only what has the right form is kept, so that every plan can rely on it.

import { CATS, KINDS } from '../constants.ts';
import { clockMinute, dayNumber } from '../days.ts';
import { CUES } from '../rank/measures.ts';
import type { Intent, Period, Recurrence, Relation, Requirement } from '../types.ts';
import { finite, idText, type Loose, list, oneOf, positive, record, records, text } from '../values.ts';

const PERIODS: readonly Period[] = ['day', 'week', 'month', 'year'];
const SHAPES = ['sessions', 'time', 'frequency', 'quantity', 'limit'] as const;
const RHYTHMS = ['daily', 'weekdays', 'weekly', 'monthly', 'yearly', 'interval'] as const;
const MOST_MINUTES = 1_000_000;
const MOST_THINGS = 10_000_000;

/** The fields that have a value; what is missing stays absent. */
function present<T extends object>(fields: { [K in keyof T]: T[K] | null }): T {
  return Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== null && value !== ''),
  ) as unknown as T;
}

/** Whole minutes, and at least one: anything less would end before it began. */
const minutes = (value: unknown): number | null => {
  const said = amount(value, MOST_MINUTES);
  return said === null ? null : Math.max(1, Math.round(said));
};

const day = (value: unknown): string | null => (dayNumber(value) === null ? null : (value as string));
const clock = (value: unknown): string | null => (clockMinute(value) === null ? null : (value as string));
const amount = (value: unknown, most: number): number | null => {
  const n = positive(value);
  return n === null ? null : Math.min(n, most);
};
const flag = (value: unknown): true | null => (value === true ? true : null);

export function readRequirement(value: unknown): Requirement | null {
  const r = record(value);
  if (!r) return null;
  return present<Requirement>({
    shape: oneOf(r.shape, SHAPES) ?? 'sessions',
    period: oneOf(r.period, PERIODS),
    minutesPerOccurrence: amount(r.minutesPerOccurrence, 1440),
    occurrencesPerPeriod: amount(r.occurrencesPerPeriod, MOST_THINGS),
    targetOccurrences: amount(r.targetOccurrences, 10_000),
    quantity: amount(r.quantity, MOST_THINGS),
    unit: text(r.unit, 60),
    totalMinutes: amount(r.totalMinutes, MOST_MINUTES),
    maxPerPeriod: amount(r.maxPerPeriod, MOST_THINGS),
  });
}

export function readRecurrence(value: unknown): Recurrence | null {
  const r = record(value);
  const freq = oneOf(r?.freq, RHYTHMS);
  if (!r || !freq) return null;
  const days = list(r.days).filter((d): d is number => Number.isInteger(d) && 0 <= +d! && +d! <= 6);
  const except = list(r.except)
    .slice(0, 31)
    .flatMap((d) => day(d) ?? []);
  const whole = (n: unknown, least: number, most: number): number | null =>
    Number.isInteger(n) && (n as number) >= least && (n as number) <= most && n !== 0 ? (n as number) : null;
  return present<Recurrence>({
    freq,
    interval: whole(r.interval, 1, 1000),
    days: days.length > 0 ? [...new Set(days)] : null,
    nth: whole(r.nth, -1, 4),
    monthDay: whole(r.monthDay, -1, 31),
    except: except.length > 0 ? except : null,
  });
}

export function readRelation(value: unknown): Relation | null {
  const r = record(value);
  const side = oneOf(r?.side, ['before', 'after']);
  if (!r || !side) return null;
  return {
    side,
    days: Math.min(60, Math.max(0, Math.round(finite(r.days) ?? 1))),
    each: r.each === true,
  };
}

function readWindows(value: unknown): Intent['windows'] | null {
  const windows = records(value)
    .slice(0, 8)
    .map((w) => ({
      from: clock(w.from) ?? '',
      to: clock(w.to) ?? '',
      hard: w.hard === true,
      ...present<{ anchor?: (typeof CUES)[number] }>({ anchor: oneOf(w.anchor, CUES) }),
    }));
  return windows.length > 0 ? windows : null;
}

function readWaits(value: unknown): Intent['dependsOn'] | null {
  const waits = records(value)
    .slice(0, 8)
    .map((d) => ({
      ref: idText(d.ref).slice(0, 40),
      label: text(d.label, 90),
      kind: text(d.kind, 24) || 'task',
    }))
    .filter((d) => d.ref !== '' || d.label !== '');
  return waits.length > 0 ? waits : null;
}

function readSteps(value: unknown): Intent['steps'] | null {
  const steps = records(value)
    .map((s) => ({ name: text(s.name, 90).trim(), due: day(s.due) }))
    .filter((s) => s.name !== '')
    .slice(0, 6);
  return steps.length > 0 ? steps : null;
}

function readTravel(value: unknown): Intent['travel'] | null {
  const t = record(value);
  const minutes = Math.min(1440, Math.max(0, Math.round(finite(t?.minutes) ?? 0)));
  const buffer = Math.min(240, Math.max(0, Math.round(finite(t?.buffer) ?? 0)));
  return t && minutes + buffer > 0 ? { minutes, buffer } : null;
}

function readFollow(value: unknown): Intent['follow'] | null {
  const follow = records(value)
    .slice(0, 8)
    .flatMap((f) => {
      const rel = readRelation(f.rel);
      const intent = readIntent({ ...record(f.intent), follow: null });
      return rel && intent ? [{ rel, intent }] : [];
    });
  return follow.length > 0 ? follow : null;
}

/** Null without a title. */
export function readIntent(value: unknown): Intent | null {
  const i: Loose = record(value) ?? {};
  const title = text(i.title, 300).trim();
  if (title === '') return null;
  const priority = i.priority === 1 || i.priority === 3 ? i.priority : 2;
  const due = text(i.dueAt, 16);
  const cutoff = day(due.slice(0, 10)) && /^[T ]$/.test(due[10] ?? '') && clock(due.slice(11)) ? due : null;
  return {
    kind: oneOf(i.kind, KINDS) ?? 'task',
    title,
    cat: oneOf(i.cat, CATS) ?? 'Other',
    priority,
    source: text(i.source),
    ...present<Omit<Intent, 'kind' | 'title' | 'cat' | 'priority' | 'source'>>({
      estimateMin: minutes(i.estimateMin),
      requirement: readRequirement(i.requirement),
      recurrence: readRecurrence(i.recurrence),
      startDate: day(i.startDate),
      onDay: flag(i.onDay),
      deadline: day(i.deadline),
      endDate: day(i.endDate),
      dueAt: cutoff,
      at: i.at === '24:00' ? null : clock(i.at),
      endAt: clock(i.endAt),
      windows: readWindows(i.windows),
      dependsOn: readWaits(i.dependsOn),
      condition: text(i.condition, 400),
      travel: readTravel(i.travel),
      protect: flag(i.protect),
      link: text(i.link, 2000),
      meeting: text(i.meeting, 2000),
      note: text(i.note),
      steps: readSteps(i.steps),
      decompose: flag(i.decompose),
      follow: readFollow(i.follow),
    }),
  };
}
