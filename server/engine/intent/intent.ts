// An intent put together from what was found in a clause.

import { between, clockText, dayText, endText } from '../days.ts';
import type { Cue, Intent, Kind } from '../types.ts';
import { floor, max } from '../values.ts';
import { minuteOf, rangeOf } from './clock.ts';
import { type Clue, type Facts, mentions } from './facts.ts';
import { isMade, kindOf, PREPARES, rateOf, usualMinutes } from './kind.ts';
import { headIn, is, phraseIn, phrases } from './phrases.ts';
import { categoryOf, type Title, upper } from './title.ts';
import { NOT_THERE } from './vocabulary.en.ts';

/** The hours of a part of the day. */
const WINDOWS: Record<Cue, [number, number]> = {
  breakfast: [420, 540],
  morning: [480, 720],
  midday: [720, 840],
  afternoon: [720, 1020],
  dinner: [1020, 1200],
  evening: [1020, 1320],
};

/** "ring the doctor at 8", said in bed, is tomorrow; an alarm is never for this morning's past. */
export const dayOfTime = (f: Facts): number => {
  if (f.ahead) return f.today + floor(((f.now ?? 0) + f.ahead) / 1440);
  const gone = f.at && f.now !== null ? f.now - minuteOf(f.at, f, true) : 0;
  return f.today + (gone > (mentions(f, 'alarm|wake') ? 30 : 720) ? 1 : 0);
};

/** "Lecture Mon 10-12", said on a Monday at eight */
export const comesToday = (f: Facts): boolean => {
  const hour = f.at ? minuteOf(f.at, f, true) : f.part ? WINDOWS[f.part][0] : 0;
  return (
    f.day?.from === f.today + 7 &&
    mentions(f, '{wd}') &&
    is(f.day.form, 'name|short') &&
    hour > (f.now ?? 1440)
  );
};

/** A day nobody named: today for a clock time, the day of "tonight". */
const settleDay = (f: Facts, repeats: boolean): void => {
  const on = (from: number) => ({ from, form: 'plain' as const });
  // "Taxi at 3 tonight" is in the small hours, which are tomorrow's.
  const hour = f.at && !f.end && !repeats && f.said.includes('tonight') ? floor(f.at.min / 60) : 24;
  if (hour === 12 || hour < 4) {
    f.at = { ...f.at!, min: f.at!.min % 720, sure: true };
    f.day = on(f.today + ((f.now ?? 1440) < f.at.min ? 0 : 1));
  }
  if (!f.day && f.partDay) f.day = on(f.today + (f.partDay === 'next' ? 1 : 0));
  if (f.at && f.due && !f.end && !f.day && !repeats) {
    // "deadline is Friday, 5pm"
    f.cutoff = { day: f.due.day, clue: f.at };
    f.at = undefined;
    f.due = undefined;
  }
  if (f.day || f.due || repeats) return;
  if (f.at || f.ahead) f.day = on(f.starts ?? dayOfTime(f));
  else if (f.window?.to) f.day = on(f.today);
};

/** Written at a desk, and handed in. */
const WRITTEN = phrases(
  'proposal|essay|coursework|thesis|dissertation|case study|article|assignment|problem set|report|worksheet|homework',
);
/** "history essay Fri 4 Dec 5pm": named with nothing but a day, such work is due then. */
const handedIn = (f: Facts, title: Title): void => {
  const { day, at } = f;
  if (!day || day.until || day.from <= f.today + (at ? 0 : 1)) return;
  if (f.acts || f.attended || f.end || f.length) return;
  if (!headIn(WRITTEN, NOT_THERE, title.words)) return;
  if (at) f.cutoff = { day: day.from, clue: at };
  else f.due = { day: day.from, said: day.said };
  f.day = undefined;
  f.at = undefined;
};

/** "Essay on genes, 2000 words" is called what it is about: how much of it there is stands beside it. */
const AMOUNT_BEHIND =
  /^(\S+ .*?(?<!about|around|least|most|of|the|than|to)),?( about| around| like)? [\d.,]+ words$/i;

export const intentOf = (source: string, f: Facts, title: Title): Intent => {
  const repeats = !!(f.rhythm || f.per);
  settleDay(f, repeats);
  if (!repeats) handedIn(f, title);
  // "ch 1-9, about 2h each": nine times two hours.
  const run = f.each && !f.counted && /\b(\d\d?) ?- ?(\d\d?)\b/.exec(title.whole);
  if (run && f.length) f.length *= max(1, +run[2]! - +run[1]! + 1);
  // Nothing is done on a day after it is due.
  const last = f.due?.day ?? f.cutoff?.day;
  if (f.day && last && f.day.from > last) f.day = f.dayWord = undefined;
  const usual = f.length ?? usualMinutes(title, repeats ? 'often' : 'once');
  const kind = kindOf(f, title, usual);
  const intent: Intent = {
    kind,
    title:
      kind === 'event_prep'
        ? examTitle(title)
        : f.counted
          ? title.text.replace(AMOUNT_BEHIND, '$1')
          : title.text,
    cat: categoryOf(title.words, f.said),
    priority: f.weight ?? (kind === 'backlog' ? 1 : 2),
    source,
  };
  setTimes(intent, f);
  if (repeats && kind !== 'total_quantity') setRun(intent, f);
  else setDays(intent, f);
  setAmounts(intent, f, repeats);
  const minutes = minutesOf(intent, f, title, usual);
  if (minutes) intent.estimateMin = minutes;

  if (f.waits) intent.dependsOn = [{ ref: '', label: f.waits, kind: 'task' }];
  if (kind === 'waiting') {
    const label = title.text.replace(/^wait(ing)? (for|on) /i, '');
    intent.dependsOn = [{ ref: '', label, kind: 'waiting' }];
  }
  if (f.condition) intent.condition = f.condition;
  if (f.journey) intent.travel = { minutes: f.journey, buffer: 10 };
  if (f.protect) intent.protect = true;
  if (f.link) intent.link = f.link;
  if (f.meeting) intent.meeting = f.meeting;
  if (title.note) intent.note = title.note;
  return intent;
};

/** The first and the last day of something that repeats. */
const setRun = (intent: Intent, f: Facts): void => {
  const first = f.starts ?? f.day?.from;
  if (first !== undefined) intent.startDate = dayText(first);
  const last =
    f.until ?? f.due?.day ?? f.day?.until ?? (f.run ? (f.starts ?? f.today) + f.run - 1 : undefined);
  if (last !== undefined) intent.endDate = dayText(last);
};

const setDays = (intent: Intent, f: Facts): void => {
  const { today, day: on, due, cutoff } = f;
  const prepares = intent.kind === 'event_prep';
  if (on && !on.until) {
    if (!prepares) {
      intent.startDate = dayText(on.from);
      intent.onDay = true;
    }
    if (prepares || intent.kind === 'event') intent.deadline = dayText(on.from);
  } else if (on?.until) {
    if (on.from > today) intent.startDate = dayText(on.from);
    intent.deadline = dayText(on.until);
    if (intent.kind === 'event') intent.onDay = true;
  } else if (f.starts) intent.startDate = dayText(f.starts);
  // What is due before today, as "before 1 March" on the last of February, is due today.
  if (due) intent.deadline = dayText(max(due.day, today));
  if (cutoff) {
    const day = cutoff.day ?? on?.from ?? due?.day;
    const said = day && max(day, today);
    const minute = minuteOf(cutoff.clue, f, (said ?? today) === today);
    // "by noon", said in the evening, is tomorrow's noon.
    const last = dayText(said ?? (f.now !== null && minute < f.now ? today + 1 : today));
    intent.deadline = last;
    intent.dueAt = `${last}T${clockText(minute)}`;
    if (on) {
      delete intent.onDay;
      delete intent.startDate;
    }
  }
  if (intent.kind === 'total_quantity') {
    if (intent.deadline) intent.endDate = intent.deadline;
    delete intent.deadline;
  }
};

/** How often, how much in all, how much at most. */
const setAmounts = (intent: Intent, f: Facts, repeats: boolean): void => {
  const { kind } = intent;
  if (kind === 'limit' && f.ceiling) {
    const { most, unit } = f.ceiling;
    intent.requirement = { shape: 'limit', maxPerPeriod: most, unit, period: f.per?.period ?? 'day' };
  } else if (kind === 'total_quantity') {
    intent.requirement = f.counted
      ? { shape: 'quantity', quantity: f.counted.n, unit: f.counted.unit }
      : { shape: 'quantity', totalMinutes: f.length ?? 0 };
  } else if (is(kind, 'recurring_time|recurring_frequency|habit') || (kind === 'event' && repeats)) {
    const { recurrence, requirement } = rateOf(f, kind);
    intent.recurrence = recurrence;
    if (kind === 'event') return;
    if (f.run && recurrence.freq === 'daily') requirement.targetOccurrences = f.run;
    intent.requirement = requirement;
  }
};

/** Kinds whose length says nothing, or stands in their requirement. */
const OPEN: readonly Kind[] = ['limit', 'waiting', 'outcome', 'learning', 'recurring_time'];

/** A page takes minutes to read, and half an hour to write. */
const WRITTEN_PAGE_MIN = 30;
const isWritten = (f: Facts, { words }: Title): boolean =>
  is(f.counted!.unit, 'pages?') && (words.includes('paper') || !!phraseIn(WRITTEN, words)) && isMade(words);

const minutesOf = (intent: Intent, f: Facts, title: Title, usual: number | undefined): number | undefined => {
  const { kind } = intent;
  if (OPEN.includes(kind)) return undefined;
  if (kind === 'event_prep' || f.protect) return f.length;
  if (kind === 'total_quantity')
    return f.counted ? (f.length ?? (isWritten(f, title) ? WRITTEN_PAGE_MIN : undefined)) : undefined;
  if (kind !== 'event') return usual;
  if (intent.at && intent.endAt) return between(intent.at, intent.endAt);
  return f.length ?? usualMinutes(title, 'event');
};

const setTimes = (intent: Intent, f: Facts): void => {
  const repeats = f.rhythm || f.per;
  const isToday = (f.day?.from ?? f.due?.day) === f.today && !repeats;
  const clock = (clue: Clue | undefined): string => (clue ? clockText(minuteOf(clue, f, isToday)) : '');
  if (f.ahead && f.now !== null) intent.at = clockText(f.now + f.ahead);
  else if (f.at && f.end) {
    const [from, to] = rangeOf(f.at, f.end, f, isToday);
    intent.at = clockText(from);
    intent.endAt = endText(to);
  } else if (f.at) intent.at = clock(f.at);
  if (intent.at) return;
  const { from, to = repeats ? f.cutoff?.clue : undefined } = f.window ?? {};
  const [begins, ends] = f.part && !f.cutoff ? WINDOWS[f.part] : [0, 1440];
  if (from || to) intent.windows = [{ from: clock(from), to: clock(to), hard: true }];
  else if (f.protect) {
    intent.at = clockText(begins);
    intent.endAt = ends < 1440 ? clockText(ends) : '24:00';
  } else if (f.part && !f.cutoff)
    intent.windows = [{ from: clockText(begins), to: clockText(ends), hard: false, anchor: f.part }];
};

/** "revise for the biology test" prepares for the "Biology test". */
const examTitle = ({ text }: Title): string =>
  upper(text.replace(new RegExp(`^(?!practice test)(${PREPARES}) ((for|the|my|an?|our) )*(?=.)`, 'i'), ''));
