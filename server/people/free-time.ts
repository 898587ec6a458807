// When people have time. Only that somebody is busy is read from their state, and never with what.

import { asNumber, asText } from '../../web/app/base/records.ts';
import { type Fields, isRecord, listIn } from '../base/fields.ts';
import { instantOf, shownBy, type Zone } from '../base/local.ts';
import { servedKey } from '../base/served.ts';
import type { Services } from '../base/services.ts';
import { clockMinute, dayNumber, dayText, knownZone, weekday } from '../engine/days.ts';
import { plansOf } from './plans.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
const DAY_MIN = 1440;
const DAYS_AHEAD = 14;
/** Nothing fixed goes on for longer. */
const MOST_DAYS = 60;

type Span = readonly [start: number, end: number];

/** Somebody's time: their clock, when they are busy, and the hours in which they do things. */
export type Week = {
  username: string;
  clock: Zone;
  busy: Span[];
  window: { start: number; end: number };
};
type Owner = Zone & { username: string; data: string | null };

/** Whether an entry of the timetable is on that day: one of its own, or each week. */
function isOn(entry: Fields, day: number): boolean {
  if (entry['date']) return dayNumber(entry['date']) === day;
  const [from, until] = [dayNumber(entry['from']), dayNumber(entry['until'])];
  const { skip } = entry;
  return (
    asNumber(entry['day']) === weekday(day) &&
    !(from !== null && day < from) &&
    !(until !== null && day > until) &&
    !(Array.isArray(skip) && skip.some((off) => dayNumber(off) === day))
  );
}

/** Whether somebody took an entry of a linked calendar out of their week: that day of it, or all of it. */
function takenOut(edits: readonly Fields[], entry: Fields, day: number): boolean {
  const { source } = entry;
  if (source !== 'feed' && source !== 'calendar') return false;
  const key = servedKey(source, asText(entry[source]), asText(entry['name']), entry['uid']);
  return edits.some(
    (edit) =>
      edit['key'] === key &&
      (edit['off'] === true ||
        (Array.isArray(edit['skip']) && edit['skip'].some((off) => dayNumber(off) === day)) ||
        (Array.isArray(edit['ones']) && edit['ones'].includes(`${dayText(day)}|${asText(entry['id'])}`))),
  );
}

function busyIn(data: Fields, clock: Zone, today: number, moved: number | null): Span[] {
  const spans: Span[] = [];
  const add = (on: Zone, day: number, start: number | null, end: number | null) => {
    if (start !== null && end !== null && end > start)
      spans.push([instantOf(on, day, start), instantOf(on, day, end)]);
  };
  const edits = listIn(data, 'fixedEdits');
  for (const entry of listIn(data, 'timetable')) {
    // One in a zone that nobody knows stands at the time it names.
    const zone = knownZone(entry['zone']);
    const own = zone === 'UTC' && entry['zone'] !== 'UTC' ? clock : { ...clock, zone };
    const end = clockMinute(entry['end']);
    // What goes on past its midnight may have begun days ago.
    const past = Math.max(0, Number(entry['past']) || 0);
    for (
      let day = today - 1 - Math.min(MOST_DAYS, Math.ceil(past / DAY_MIN));
      day <= today + DAYS_AHEAD;
      day++
    )
      if (isOn(entry, day) && !takenOut(edits, entry, day))
        add(own, day, clockMinute(entry['start']), end === null ? null : end + past);
  }
  for (const task of listIn(data, 'tasks')) {
    const day = dayNumber(task['day']);
    const start = clockMinute(task['at']);
    if (task['status'] === 'done' || day === null || start === null) continue;
    if (moved !== null && Number(task['planId']) === moved) continue;
    add(clock, day, start, start + (Number(task['len']) || 0));
  }
  return spans;
}

/** In an older copy, or one that says nothing, all day is fine. */
function windowOf(data: Fields): Week['window'] {
  const hours = isRecord(data['hours']) ? data['hours'] : {};
  const [start, end] = [clockMinute(hours['start']), clockMinute(hours['end'])];
  return data['window'] === 'free' || start === null || end === null || end <= start
    ? { start: 0, end: DAY_MIN }
    : { start, end };
}

/** The fortnight of each of them, from now. A plan that is being `moved` keeps nobody busy. */
export function weeksOf(
  services: Services,
  accounts: readonly number[],
  moved: number | null = null,
): Week[] {
  const { store } = services;
  const now = services.clock.now();
  return accounts.flatMap((account) => {
    const owner = store.one<Owner>(
      'select username, zone, tz_min, data from account left join state on state.account = account.id where id = ?',
      account,
    );
    if (!owner) return [];
    const data = JSON.parse(owner.data ?? '{}') as Fields;
    const agreed = plansOf(services, account).filter(({ id, state }) => state === 'agreed' && id !== moved);
    return {
      username: owner.username,
      clock: owner,
      window: windowOf(data),
      busy: [
        ...busyIn(data, owner, shownBy(owner, now).day, moved),
        ...agreed.map(({ at, mins }): Span => [at, at + mins * MIN]),
      ],
    };
  });
}

export const isFree = ({ busy }: Week, start: number, end: number): boolean =>
  !busy.some(([from, to]) => from < end && to > start);

function isIn({ clock, window }: Pick<Week, 'clock' | 'window'>, start: number, mins: number): boolean {
  const { minute } = shownBy(clock, start);
  return minute >= window.start && minute + mins <= window.end;
}

const SLOTS = 8;
const APART_MS = 3 * HOUR;
/** Nobody is asked out at night, by the clock of whoever asks. */
const WAKING = { start: 8 * 60, end: 22 * 60 };
/** People meet in the late morning or in the evening: of each half of a day, the time nearest to that is offered. */
const HALVES = [
  { until: 15 * 60, best: 11 * 60 },
  { until: DAY_MIN, best: 18.5 * 60 },
] as const;

/** Days that somebody named without an hour, and the part of a day in minutes. */
export type Wish = { from: number; until: number; start: number; end: number };

/** Times of the next fortnight at which all of them have time: at most two a day. With a wish those that it means. */
export function slotsFor(
  weeks: readonly Week[],
  now: number,
  mins: number,
  tzMin: number,
  wish: Wish | null = null,
): number[] {
  const asker = { clock: { zone: null, tz_min: tzMin }, window: WAKING };
  const half = 30 * MIN;
  const shift = tzMin * MIN;
  const first = Math.ceil((now + HOUR + shift) / half) * half - shift;
  /** By day and half of it. */
  const best = new Map<string, { at: number; off: number }>();
  for (let at = first; at < now + DAYS_AHEAD * 24 * HOUR; at += half) {
    if (!isIn(asker, at, mins)) continue;
    // What takes longer than that part of the day begins with it.
    if (
      wish &&
      !(
        at >= wish.from &&
        at < wish.until &&
        isIn({ ...asker, window: wish }, at, Math.min(mins, wish.end - wish.start))
      )
    )
      continue;
    if (!weeks.every((week) => isIn(week, at, mins) && isFree(week, at, at + mins * MIN))) continue;
    const { day, minute } = shownBy(asker.clock, at);
    const part = HALVES.findIndex(({ until }) => minute < until);
    const off = Math.abs(minute - HALVES[part]!.best);
    const known = best.get(`${day} ${part}`);
    if (!known || off < known.off) best.set(`${day} ${part}`, { at, off });
  }
  const found: number[] = [];
  for (const { at } of best.values()) if (at - (found.at(-1) ?? 0) >= APART_MS) found.push(at);
  return found.slice(0, SLOTS);
}
