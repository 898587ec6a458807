// One clause read into one intent.

import { clockMinute, clockText, dayNumber, dayText, localNow } from '../days.ts';
import type { Context, Cue, Intent } from '../types.ts';
import { AMOUNTS, protectedAt } from './amounts.ts';
import { AFTER_FIXED, ASIDES } from './asides.ts';
import { minuteOf, rangeOf } from './clock.ts';
import type { Calendar } from './dates.ts';
import { type Clue, type Facts, factsOf, find } from './facts.ts';
import { KEEPS } from './keeps.ts';
import { kindOf, rateOf, usualMinutes } from './kind.ts';
import { phraseIn } from './phrases.ts';
import { RHYTHMS } from './rhythm.ts';
import { categoryOf, type Title, titleOf } from './title.ts';
import { clean, type Token, tokens } from './tokens.ts';
import { EXAMS } from './vocabulary.en.ts';
import { WHEN } from './when.ts';
import { unwrap } from './wrapping.ts';

const FINDERS = [...KEEPS, ...ASIDES, ...RHYTHMS, ...WHEN, ...AFTER_FIXED, ...AMOUNTS];

/** What a context says about the moment; a context without a day reads nothing that needs one. */
export interface Moment extends Calendar {
  now: number | null;
  carry: number | null;
  known: Map<string, Found>; // what this call has read already
}
interface Found {
  facts: Facts;
  title: Title;
  tokens: Token[];
}
export function momentOf(context: unknown): Moment {
  const c = (typeof context === 'object' && context !== null ? context : {}) as Partial<Context>;
  const now = clockMinute(c.nowHhmm);
  return {
    today: dayNumber(c.today) ?? 0,
    monthFirst: c.dateOrder === 'mdy',
    now:
      now ??
      (typeof c.timezone === 'string' && c.timezone ? (localNow(c.now, c.timezone)?.minute ?? null) : null),
    carry: dayNumber(c.carryDay),
    known: new Map(),
  };
}

export interface Reading {
  intent: Intent;
  facts: Facts;
  title: Title;
}

export const WINDOWS: Record<Cue, [number, number]> = {
  breakfast: [420, 540],
  morning: [480, 720],
  midday: [720, 840],
  afternoon: [720, 1020],
  dinner: [1020, 1200],
  evening: [1020, 1320],
};

/** A clause with its facts found; its title may be empty. */
const BOOKED =
  /^(?:book|reserve|order|get) (?:an? |the |us |me |my )*(?:\S+ )?(?:table|taxi|cab|uber|room|court|restaurant|flights?|trains?|hotel|seats?|slot|lane|pitch)\b/;
export function facts(text: string, m: Moment): Found {
  const known = m.known.get(text);
  if (known) return known;
  const t = tokens(text);
  unwrap(t);
  const f = factsOf(t, m, m.now);
  find(t, f, FINDERS);
  if (f.day || f.rhythm || f.at || f.part) protectedAt(t, f);
  let title = titleOf(text, t);
  if (f.at && !f.end && !f.rhythm && BOOKED.test(title.words.join(' '))) {
    // "book a table for Friday at 8": eight is the table's time; it is booked before.
    f.cutoff = { day: f.day?.from ?? null, clue: f.at };
    f.at = undefined;
    f.day = undefined;
    title = titleOf(text, tokens(text));
  }
  const found = { facts: f, title, tokens: t };
  m.known.set(text, found);
  return found;
}

/** Another of the days or times a clause names. */
export interface Over {
  day?: number;
  clue?: Clue;
}

export function readClause(text: string, m: Moment, over?: Over): Reading | null {
  const found = facts(text, m);
  const f = { ...found.facts };
  const title = { ...found.title };
  if (over?.day !== undefined) f.day = { from: over.day, to: 0, form: 'plain' };
  if (over?.clue) f.at = over.clue;
  if (!title.text) {
    if (f.protect) title.text = 'Kept free';
    else return null;
  }
  if (m.carry !== null && !f.day && !f.due && !f.rhythm && !f.per && f.cutoff?.day == null && !f.partDay)
    f.day = { from: m.carry, to: 0, form: 'plain' };
  return { intent: intentOf(text, f, title), facts: f, title };
}

function intentOf(source: string, f: Facts, title: Title): Intent {
  const { today } = f;
  const rhythm = f.rhythm !== undefined || f.per !== undefined;
  // A clock time, "tonight" and "in 20 minutes" are today unless another day was said.
  if (!f.day && f.partDay) f.day = { from: today + (f.partDay === 'next' ? 1 : 0), to: 0, form: 'plain' };
  const timed = f.at !== undefined || f.ahead !== undefined;
  if (timed && !f.day && !rhythm && !f.due) f.day = { from: f.starts ?? today, to: 0, form: 'plain' };
  if (f.due && f.at && !f.end && !f.day && (f.acts || !f.attended) && !rhythm) {
    // "deadline is Friday, 5pm"
    f.cutoff = { day: f.due.day, clue: f.at };
    f.at = undefined;
    f.due = undefined;
  }
  const end = f.due !== undefined || f.cutoff !== undefined || f.until !== undefined;
  const said = f.length;
  const guess = said ?? usualMinutes(title, rhythm ? 'often' : 'once');
  const kind = kindOf(f, title, { day: f.day !== undefined && f.day.until === undefined, end }, guess);
  const intent: Intent = {
    kind,
    title: title.text,
    cat: categoryOf(title.words, f.said),
    priority: f.weight ?? (kind === 'backlog' ? 1 : 2),
    source,
  };
  if (kind === 'event_prep') intent.title = examTitle(title);
  const day = (n: number): string => dayText(n);
  times(intent, f);

  // Days.
  const on = f.day;
  const attended = kind === 'event' || kind === 'event_prep';
  if (rhythm && kind !== 'total_quantity') {
    if (f.starts !== undefined || on) intent.startDate = day(f.starts ?? on!.from);
    const last = f.until ?? f.due?.day ?? (f.run ? (f.starts ?? today) + f.run - 1 : undefined);
    if (last !== undefined) intent.endDate = day(last);
  } else if (on) {
    if (on.until === undefined) {
      intent.startDate = day(on.from);
      if (kind === 'event_prep') intent.startDate = undefined;
      else intent.onDay = true;
      if (attended) intent.deadline = day(on.from);
    } else {
      if (on.from > today) intent.startDate = day(on.from);
      intent.deadline = day(on.until);
      if (kind === 'event') intent.onDay = true;
    }
  } else if (f.starts !== undefined) intent.startDate = day(f.starts);
  if (!rhythm && f.due) {
    if (f.due.from !== undefined && f.due.from > today) intent.startDate = day(f.due.from);
    intent.deadline = day(f.due.day);
  }
  if (!rhythm && f.cutoff) {
    const said = f.cutoff.day ?? on?.from;
    const minute = minuteOf(f.cutoff.clue, f, (said ?? today) === today);
    // "by noon", said in the evening, is tomorrow's noon.
    const last = said ?? (f.now !== null && minute < f.now ? today + 1 : today);
    intent.deadline = day(last);
    intent.dueAt = `${day(last)}T${clockText(minute)}`;
    if (!f.cutoff.day && on) intent.onDay = undefined;
    if (on && intent.startDate === intent.deadline) intent.startDate = undefined;
  }

  // How much, how often.
  if (
    kind === 'recurring_time' ||
    kind === 'recurring_frequency' ||
    kind === 'habit' ||
    (kind === 'event' && rhythm)
  ) {
    const { recurrence, requirement } = rateOf(f, kind);
    intent.recurrence = recurrence;
    if (kind !== 'event') {
      if (f.run && recurrence.freq === 'daily') requirement.targetOccurrences = f.run;
      intent.requirement = requirement;
    }
  } else if (kind === 'limit' && f.ceiling) {
    intent.requirement = {
      shape: 'limit',
      maxPerPeriod: f.ceiling.most,
      unit: f.ceiling.unit,
      period: f.per?.period ?? 'day',
    };
  } else if (kind === 'total_quantity') {
    intent.requirement = f.counted
      ? { shape: 'quantity', quantity: f.counted.n, unit: f.counted.unit }
      : { shape: 'quantity', totalMinutes: f.length ?? 0 };
    if (intent.deadline) intent.endDate = intent.deadline;
    intent.deadline = undefined;
    intent.dueAt = undefined;
  }

  // How long.
  const minutes =
    kind === 'event'
      ? eventMinutes(intent, f, title)
      : kind === 'event_prep' || kind === 'total_quantity'
        ? said
        : guess;
  const counted = kind === 'total_quantity' && !f.counted;
  const open =
    kind === 'limit' ||
    kind === 'waiting' ||
    kind === 'outcome' ||
    kind === 'learning' ||
    kind === 'recurring_time';
  const plain = kind === 'recurring_frequency' && f.counted && !f.times;
  if (minutes && !counted && !open && !plain && !(f.protect && said === undefined))
    intent.estimateMin = minutes;

  // What hangs on it.
  if (f.waits !== undefined) intent.dependsOn = [{ ref: '', label: f.waits, kind: 'task' }];
  if (kind === 'waiting') {
    const label = title.text.replace(/^wait(?:ing)? (?:for|on) /i, '');
    intent.dependsOn = [{ ref: '', label, kind: 'waiting' }];
  }
  if (f.condition) intent.condition = f.condition;
  if (f.journey) intent.travel = { minutes: f.journey, buffer: 10 };
  if (f.protect) intent.protect = true;
  if (f.link) intent.link = f.link;
  if (f.meeting) intent.meeting = f.meeting;
  if (title.note) intent.note = title.note;
  for (const key of Object.keys(intent) as (keyof Intent)[])
    if (intent[key] === undefined) delete intent[key];
  return intent;
}

function times(intent: Intent, f: Facts): void {
  const { today } = f;
  const isToday = (f.day?.from ?? f.due?.day) === today && !f.rhythm && !f.per;
  if (f.ahead !== undefined && f.now !== null) {
    const at = f.now + f.ahead;
    if (!f.day || f.day.from === today) f.day = { from: today + Math.floor(at / 1440), to: 0, form: 'plain' };
    intent.at = clockText(at);
  } else if (f.at && f.end) {
    const [from, to] = rangeOf(f.at, f.end, f, isToday);
    intent.at = clockText(from);
    intent.endAt = clockText(to);
  } else if (f.at) intent.at = clockText(minuteOf(f.at, f, isToday));
  if (intent.at) return;
  const by = f.rhythm || f.per ? f.cutoff?.clue : undefined;
  if (f.window || by) {
    const text = (clue: Clue | undefined): string => (clue ? clockText(minuteOf(clue, f, isToday)) : '');
    intent.windows = [{ from: text(f.window?.from), to: text(f.window?.to ?? by), hard: true }];
    return;
  }
  const window = f.part ? WINDOWS[f.part] : undefined;
  if (f.protect) {
    intent.at = clockText(window?.[0] ?? 0);
    intent.endAt = window ? clockText(window[1]) : '24:00';
  } else if (window && f.part) {
    intent.windows = [{ from: clockText(window[0]), to: clockText(window[1]), hard: false, anchor: f.part }];
  }
}

function eventMinutes(intent: Intent, f: Facts, title: Title): number | undefined {
  if (intent.at && intent.endAt) {
    const from = clockMinute(intent.at) ?? 0;
    const to = clockMinute(intent.endAt) ?? 0;
    return to > from ? to - from : to + 1440 - from;
  }
  return f.length ?? usualMinutes(title, 'event');
}

/** "revise for the biology test" prepares for the "Biology test". */
function examTitle(title: Title): string {
  const exam = phraseIn(EXAMS, title.words);
  const verb = /^(?:revise|study|prepare|prep|practise|practice|cram|learn|sit|take|have)$/.test(
    title.words[0] ?? '',
  );
  if (!exam || !verb) return title.text;
  let from = 1;
  while (from < exam.at && /^(?:for|the|my|a|an|our)$/.test(title.words[from]!)) from++;
  const text = title.text.split(' ').slice(from).join(' ');
  return text ? text[0]!.toUpperCase() + text.slice(1) : title.text;
}

export function interpret(text: unknown, context: unknown): Intent | null {
  const said = clean(text);
  return said ? (readClause(said, momentOf(context))?.intent ?? null) : null;
}
