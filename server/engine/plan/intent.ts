// An intent as it comes back from outside: only what has the right form is kept, so that every plan can rely on it.

import { CATS, CUES, KINDS, PERIODS, RHYTHMS, SHAPES } from '../constants.ts';
import { clockMinute, cutoffMinute, dayNumber } from '../days.ts';
import type { Intent, Recurrence, Relation, Requirement } from '../types.ts';
import {
  finite,
  idText,
  type Loose,
  list,
  max,
  min,
  oneOf,
  positive,
  record,
  records,
  round,
  text,
  within,
} from '../values.ts';

const MOST_MINUTES = 1_000_000;
const MOST_THINGS = 10_000_000;
const MOST_ROWS = 8;
const MOST_STEPS = 6;
const MOST_EXCEPTIONS = 31;

/** The fields that have a value; what is missing stays absent. */
const present = <T extends object>(fields: { [K in keyof T]: T[K] | null }): T => {
  return Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== null && value !== ''),
  ) as unknown as T;
};

/** The sound rows of a list; null when there are none. */
const rowsOf = <T>(value: unknown, read: (row: Loose) => T | null, most = MOST_ROWS): T[] | null => {
  const rows = records(value, 100).flatMap((row) => read(row) ?? []);
  return rows.length > 0 ? rows.slice(0, most) : null;
};

const day = (value: unknown): string | null => (dayNumber(value) === null ? null : (value as string));
const clock = (value: unknown): string | null => (clockMinute(value) === null ? null : (value as string));
const amount = (value: unknown, most: number): number | null => {
  const n = positive(value);
  return n === null ? null : min(n, most);
};
/** A whole number from -1, which counts from the end, to the last there is; never 0. */
const nth = (value: unknown, least: number, most: number): number | null =>
  Number.isInteger(value) && value !== 0 && within(value as number, least, most) === value ? value : null;
const whole = (value: unknown, missing: number, most: number): number =>
  within(round(finite(value) ?? missing), 0, most);
const flag = (value: unknown): true | null => (value === true ? true : null);

export const readRequirement = (value: unknown): Requirement | null => {
  const r = record(value);
  if (!r) return null;
  return present<Requirement>({
    shape: oneOf(r.shape, SHAPES) ?? 'sessions',
    period: oneOf(r.period, PERIODS),
    minutesPerOccurrence: amount(r.minutesPerOccurrence, 1440),
    occurrencesPerPeriod: amount(r.occurrencesPerPeriod, MOST_THINGS),
    apart: amount(r.apart, 1440),
    targetOccurrences: amount(r.targetOccurrences, 10_000),
    quantity: amount(r.quantity, MOST_THINGS),
    unit: text(r.unit, 60),
    totalMinutes: amount(r.totalMinutes, MOST_MINUTES),
    maxPerPeriod: amount(r.maxPerPeriod, MOST_THINGS),
  });
};

export const readRecurrence = (value: unknown): Recurrence | null => {
  const r = record(value);
  const freq = oneOf(r?.freq, RHYTHMS);
  if (!r || !freq) return null;
  const days = list(r.days).filter((d): d is number => Number.isInteger(d) && 0 <= +d! && +d! <= 6);
  const except = list(r.except, MOST_EXCEPTIONS).flatMap((d) => day(d) ?? []);
  return present<Recurrence>({
    freq,
    interval: nth(r.interval, 1, 1000),
    days: days.length > 0 ? [...new Set(days)] : null,
    nth: nth(r.nth, -1, 4),
    monthDay: nth(r.monthDay, -1, 31),
    except: except.length > 0 ? except : null,
  });
};

export const readRelation = (value: unknown): Relation | null => {
  const r = record(value);
  const side = oneOf(r?.side, ['before', 'after']);
  if (!r || !side) return null;
  return { side, days: whole(r.days, 1, 60), each: r.each === true };
};

const readTravel = (value: unknown): Intent['travel'] | null => {
  const t = record(value) ?? {};
  const [minutes, buffer] = [whole(t.minutes, 0, 1440), whole(t.buffer, 0, 240)];
  return minutes + buffer > 0 ? { minutes, buffer } : null;
};

/** Null without a title. */
export const readIntent = (value: unknown): Intent | null => {
  const i: Loose = record(value) ?? {};
  const title = text(i.title, 300).trim();
  if (title === '') return null;
  const estimate = amount(i.estimateMin, MOST_MINUTES);
  const dueAt = text(i.dueAt, 16);
  return {
    kind: oneOf(i.kind, KINDS) ?? 'task',
    title,
    cat: oneOf(i.cat, CATS) ?? 'Other',
    priority: i.priority === 1 || i.priority === 3 ? i.priority : 2,
    source: text(i.source),
    ...present<Omit<Intent, 'kind' | 'title' | 'cat' | 'priority' | 'source'>>({
      // At least one: anything less would end before it began.
      estimateMin: estimate && max(1, round(estimate)),
      requirement: readRequirement(i.requirement),
      recurrence: readRecurrence(i.recurrence),
      startDate: day(i.startDate),
      onDay: flag(i.onDay),
      deadline: day(i.deadline),
      endDate: day(i.endDate),
      dueAt: cutoffMinute(dueAt) === null ? null : dueAt,
      at: i.at === '24:00' ? null : clock(i.at),
      endAt: clock(i.endAt),
      windows: rowsOf(i.windows, (w) => ({
        from: clock(w.from) ?? '',
        to: clock(w.to) ?? '',
        hard: w.hard === true,
        ...present<{ anchor?: (typeof CUES)[number] }>({ anchor: oneOf(w.anchor, CUES) }),
      })),
      dependsOn: rowsOf(i.dependsOn, (d) => {
        const [ref, label] = [idText(d.ref).slice(0, 40), text(d.label, 90)];
        return ref || label ? { ref, label, kind: text(d.kind, 24) || 'task' } : null;
      }),
      condition: text(i.condition, 400),
      travel: readTravel(i.travel),
      protect: flag(i.protect),
      link: text(i.link, 2000),
      meeting: text(i.meeting, 2000),
      note: text(i.note),
      steps: rowsOf(
        i.steps,
        (s) => {
          const name = text(s.name, 90).trim();
          return name ? { name, due: day(s.due) } : null;
        },
        MOST_STEPS,
      ),
      decompose: flag(i.decompose),
      follow: rowsOf(i.follow, (f) => {
        const rel = readRelation(f.rel);
        const intent = readIntent({ ...record(f.intent), follow: null });
        return rel && intent && { rel, intent };
      }),
    }),
  };
};
