// A calendar file as events, each with its occurrences in a window of time. What an event becomes is decided elsewhere.
import { zonesOf } from './file-zones.ts';
import { type ContentLine, durationMin, parseLine, unescaped, unfold } from './lines.ts';
import { meetingLink, safeLink } from './links.ts';
import { expand, followed, type Rule, readRule } from './rules.ts';
import { inZone } from './wall.ts';
import { DAY, dayOf, instantOf, readWhen, type When } from './when.ts';

export interface IcsOccurrence {
  allDay: boolean;
  /** Its day on the clock here; of a whole day, as written. */
  date: string;
  /** Of a whole day: how many days it spans. */
  days?: number;
  start?: number;
  end?: number | null;
  /** Minutes of the day. 1440 for an end on a later day, null without one. */
  from?: number;
  to?: number | null;
  /** The same on the clock that the event names. */
  zdate?: string;
  zfrom?: number;
  zto?: number | null;
}

export interface IcsEvent {
  uid: string | null;
  title: string;
  location: string;
  link: string | null;
  zone: string | null;
  allDay: boolean;
  /** Of one occurrence on its own clock, also in a night in which clocks change; null when nobody said. */
  minutes: number | null;
  /** It repeats by a rule that isn't followed here: only its first start is given. */
  unsupported: boolean;
  rule: Rule | null;
  /** It names a zone that nobody explains, and stands at the hour as written. */
  adrift?: true;
  /** The start of the one day of a series that it stands for, when the file holds nothing else of that series. */
  instead: number | null;
  /** It keeps nobody busy. */
  free?: true;
  occurrences: IcsOccurrence[];
}

/** What a person would miss and isn't told of by any event. */
export interface IcsUnread {
  title: string;
  /** It repeats by a rule that isn't followed here, from a day before the window; or it doesn't say when it is. */
  why: 'rule' | 'start';
}

export interface ParsedCalendar {
  name: string;
  events: IcsEvent[];
  /** Cancelled, without a start, or not in the window. */
  skipped: number;
  unread: IcsUnread[];
}

type Props = Map<string, ContentLine>;
interface Raw {
  props: Props;
  exdates: ContentLine[];
  /** Days that no rule tells, each written out. */
  rdates: ContentLine[];
}

/** Gives the starts of a series, or null for a rule that it doesn't follow either. */
type Starts = (
  rule: string,
  start: number,
  window: { from: number; last: number; instant: (wall: number) => number },
) => number[] | null;

const PLACE_MAX = 80;
const AHEAD_DAYS = 200;
const YEAR = 366 * DAY;
/** Where an invitation keeps its meeting, the surest first. */
const LINKS = [
  'URL',
  'CONFERENCE',
  'X-GOOGLE-CONFERENCE',
  'X-MICROSOFT-SKYPETEAMSMEETINGURL',
  'X-MICROSOFT-ONLINEMEETINGCONFLINK',
  'LOCATION',
  'DESCRIPTION',
];

function readLines(text: unknown): {
  name: string;
  zone: string | null;
  raws: Raw[];
  clocks: ContentLine[];
} {
  const clocks: ContentLine[] = [];
  let inZones = false;
  const raws: Raw[] = [];
  let name = '';
  let zone: string | null = null;
  let open: Raw | null = null;
  let depth = 0;
  for (const text_ of unfold(text)) {
    const line = text_ ? parseLine(text_) : null;
    if (!line) continue;
    const block = line.value.trim().toUpperCase();
    if (!open && block === 'VTIMEZONE') inZones = line.name === 'BEGIN';
    if (inZones) {
      clocks.push(line);
      continue;
    }
    if (line.name === 'BEGIN') {
      if (open) depth++;
      else if (block === 'VEVENT') open = { props: new Map(), exdates: [], rdates: [] };
    } else if (line.name === 'END') {
      if (open && depth === 0 && block === 'VEVENT') {
        raws.push(open);
        open = null;
      } else depth = Math.max(0, depth - 1);
    } else if (!open) {
      if (line.name === 'X-WR-CALNAME') name = unescaped(line.value);
      else if (line.name === 'X-WR-TIMEZONE') zone = line.value.trim();
    } else if (depth === 0) {
      // What belongs to an alarm is not the event's.
      if (line.name === 'EXDATE') open.exdates.push(line);
      else if (line.name === 'RDATE') open.rdates.push(line);
      else if (!open.props.has(line.name)) open.props.set(line.name, line);
    }
  }
  return { name, zone, raws, clocks };
}

const dayKey = (when: When) => `d:${dayOf(when.wall)}`;
const timeKey = (instant: number) => `t:${instant}`;
const keyOf = (when: When) => (when.allDay ? dayKey(when) : timeKey(instantOf(when)));

function lengthOf(start: When, end: When | null, duration: ContentLine | undefined): number | null {
  const said = duration ? durationMin(duration.value) : null;
  if (start.allDay) {
    if (end?.allDay) return Math.max(1, Math.round((end.wall - start.wall) / DAY)) * 1440;
    return Math.max(1, Math.round((said || 1440) / 1440)) * 1440;
  }
  if (end && !end.allDay) return Math.max(0, Math.round((instantOf(end) - instantOf(start)) / 60_000));
  return said && said > 0 ? said : null;
}

/** A shift until 07:15 ends at 07:15, also in the night that is an hour shorter. */
function clockMinutes(start: When, end: When | null, length: number | null): number | null {
  const shown = end && !end.allDay && end.zone === start.zone ? (end.wall - start.wall) / 60_000 : 0;
  return shown > 0 ? Math.round(shown) : length;
}

/** The last instant at which the series may start. A last day is one of the event's own calendar. */
function untilOf(rule: { until: string | null } | null, start: When): number {
  const until = rule?.until ? readWhen({ params: {}, value: rule.until }, null) : null;
  if (!until) return Number.POSITIVE_INFINITY;
  if (until.allDay || start.allDay)
    return instantOf({ ...start, wall: Math.floor(until.wall / DAY) * DAY + DAY - 1000 });
  return instantOf(until.zone ? until : { ...start, wall: until.wall });
}

const later = (reading: { date: string; min: number }, date: string) =>
  reading.date > date ? 1440 : reading.min;

function timed(start: number, minutes: number | null, zone: string | null): IcsOccurrence {
  const end = minutes === null ? null : start + minutes * 60_000;
  const here = inZone(start);
  const out: IcsOccurrence = {
    allDay: false,
    start,
    end,
    date: here.date,
    from: here.min,
    to: end === null ? null : later(inZone(end), here.date),
  };
  if (!zone) return out;
  const there = inZone(start, zone);
  const zto = end === null ? null : later(inZone(end, zone), there.date);
  return { ...out, zdate: there.date, zfrom: there.min, zto };
}

function placeOf(props: Props): string {
  const place = unescaped(props.get('LOCATION')?.value ?? '')
    .replace(/\s+/g, ' ')
    .trim();
  // A place that is a link and nothing else is no place.
  return safeLink(place) ? '' : place.slice(0, PLACE_MAX).trim();
}

/**
 * Reads whatever it can, and never fails. The window is from a week ago on when none is given; `most` is how many
 * occurrences are read in all. `zone` is the clock of what names none, and `rare` follows
 * rules that aren't followed here.
 */
export function parse(
  text: unknown,
  options: { from?: number; to?: number; most?: number; zone?: string | null; rare?: Starts } = {},
): ParsedCalendar {
  const from = Number.isFinite(options.from) ? (options.from as number) : Date.now() - 7 * DAY;
  const to = Number.isFinite(options.to) ? (options.to as number) : from + AHEAD_DAYS * DAY;
  const { name, zone: own, raws, clocks } = readLines(text);
  const fallback = own ?? options.zone ?? null;
  const told = zonesOf(clocks, from, Math.max(to, from + YEAR));
  const whenOf = (line: Parameters<typeof readWhen>[0]) => readWhen(line, fallback, told);

  // Days of a series that stand in the file as events of their own.
  const replaced = new Map<string, Set<string>>();
  const whole = new Set<string>();
  for (const { props } of raws) {
    const uid = props.get('UID')?.value;
    if (uid && !props.has('RECURRENCE-ID')) whole.add(uid);
    const when = uid ? whenOf(props.get('RECURRENCE-ID')) : null;
    if (!uid || !when) continue;
    const keys = replaced.get(uid) ?? new Set();
    replaced.set(uid, keys.add(keyOf(when)));
  }

  const events: IcsEvent[] = [];
  const unread: IcsUnread[] = [];
  let left = options.most ?? Number.POSITIVE_INFINITY;
  /** Moments in a list; of a period its start. */
  const listed = (lines: readonly ContentLine[]): When[] =>
    lines.flatMap(({ params, value }) =>
      value.split(',').flatMap((piece) => whenOf({ params, value: piece.split('/')[0] ?? '' }) ?? []),
    );
  for (const { props, exdates, rdates } of raws) {
    if (left <= 0) break;
    const value = (key: string) => props.get(key)?.value ?? '';
    const title = unescaped(value('SUMMARY'));
    if (value('STATUS').trim().toUpperCase() === 'CANCELLED') continue;
    const start = whenOf(props.get('DTSTART'));
    if (!start) {
      unread.push({ title, why: 'start' });
      continue;
    }
    const end = whenOf(props.get('DTEND'));
    const length = lengthOf(start, end, props.get('DURATION'));
    const anchor = (wall: number) => instantOf({ ...start, wall });

    const written = props.has('RECURRENCE-ID') ? undefined : props.get('RRULE');
    const read = written ? readRule(written.value) : null;
    const { exotic, ...plain } = read ?? { exotic: false };
    const rule = read && followed(read) ? (plain as Rule) : null;
    const span = (length ?? 0) * 60_000;
    const near = { from: from - span, last: Math.min(to, untilOf(read, start)), instant: anchor };
    const series = rule
      ? expand(start.wall, rule, near)
      : written && options.rare?.(written.value, start.wall, near);
    const starts = series ?? [start.wall];
    const unsupported = !!read && !series;

    const uid = value('UID') || null;
    const out = new Set(series && uid ? replaced.get(uid) : undefined);
    for (const when of listed(exdates)) out.add(dayKey(when)).add(keyOf(when));
    const more = listed(rdates).filter(({ allDay }) => allDay === start.allDay);
    const days = [...starts.map((wall) => ({ ...start, wall })), ...more];
    if (more.length) days.sort((a, b) => instantOf(a) - instantOf(b));
    const occurrences: IcsOccurrence[] = [];
    for (const when of days) {
      const at = instantOf(when);
      if (out.has(keyOf(when)) || at > to) continue;
      if (more.length) out.add(keyOf(when)); // told by the rule and by itself
      if (start.allDay) {
        if (at + span > from) occurrences.push({ allDay: true, date: dayOf(when.wall), days: span / DAY });
      } else if (at + span >= from) occurrences.push(timed(at, length, start.zone));
    }
    if (!occurrences.length) {
      if (unsupported && anchor(start.wall) < from && untilOf(read, start) >= from)
        unread.push({ title, why: 'rule' });
      continue;
    }
    left -= occurrences.length;
    const one = uid && !whole.has(uid) ? whenOf(props.get('RECURRENCE-ID')) : null;
    events.push({
      uid,
      title,
      location: placeOf(props),
      link: LINKS.map((key) => meetingLink(unescaped(value(key)))).find(Boolean) ?? null,
      zone: start.zone,
      allDay: start.allDay,
      minutes: start.allDay ? null : clockMinutes(start, end, length),
      unsupported,
      ...(start.adrift && { adrift: true as const }),
      rule,
      instead: one && instantOf(one),
      ...(value('TRANSP').trim().toUpperCase() === 'TRANSPARENT' && { free: true }),
      occurrences,
    });
  }
  return { name, events, skipped: raws.length - events.length, unread };
}
