// What kind of thing a clause names, how often and how much of it, and how long it usually takes.

import type { Kind, Period, Recurrence, Requirement } from '../types.ts';
import { max, round } from '../values.ts';
import { type Facts, isDoing, SORTS } from './facts.ts';
import { BEHIND, headIn, is, type Phrases, phraseAt, phraseIn } from './phrases.ts';
import type { Title } from './title.ts';
import { isSet } from './values.ts';
import { ATTENDED, BIG, BUYING, CHORES, EXAMS, NOT_THERE, SMALL_ACTS, USUAL } from './vocabulary.en.ts';

const GOING = /^(go (to|for|on)|have|do|attend|get (to|a|my)|be at|head to)( (the|an?|my|some))* (?=.)/;
/** "go to the gym", "have lunch": the thing behind the going. */
const behindGoing = (said: readonly string[]): readonly string[] => {
  const going = GOING.exec(said.join(' '))?.[0];
  return going ? said.slice(going.split(' ').length - 1) : said;
};

const MEETING = 'meet|meeting|see|seeing|visit|attend|join|catch';

/** What is done rather than attended, though no verb says so. */
const WORK = [CHORES, SMALL_ACTS, NOT_THERE, ...BIG.map(([table]) => table)];

/** "Ritalin 10mg" is taken. */
const isDose = (said: readonly string[]): boolean => / \d+ ?(mg|mcg|ml)\b/.test(said.join(' '));

/** Something one is at, at its time. */
const isAttended = (title: Title, f: Facts): boolean => {
  const said = behindGoing(title.words);
  const timed = !!f.at;
  if (f.apart || isDose(title.words)) return false; // nobody is anywhere every six hours
  if (timed && (is(said[0], MEETING) || said[1] === 'with')) return true;
  if (said.length === 1 && said[0] === 'work') return true;
  const behind = said.findIndex((word, i) => i > 0 && is(word, BEHIND));
  const named = behind < 0 ? said : said.slice(0, behind);
  const kind = named.length > 1 && is(named.at(-1)!, 'check|planning|reading'); // "lens check", "poetry reading"
  const ends = (table: Phrases): boolean =>
    named.some((_, i) => i + phraseAt(table, named, i) === named.length);
  const sort = SORTS.test(said[0] ?? '') && ends(ATTENDED);
  if (isDoing(said) && !sort) return false;
  if (headIn(ATTENDED, NOT_THERE, said)) return true;
  // Whatever else is named with its hour takes place then: "flu jab 12:40", "open mic at 8".
  return !!f.at && (kind || !WORK.some(ends));
};

/** Tested without having learnt for it. */
const NO_SUBJECT = 'alarm|blood|covid|drug|eye|hearing|pregnancy|pub|smear|smoke';
/** What is done for an exam rather than with it. */
export const PREPARES = 'revise|study|prepare|prep|practi[sc]e|cram|learn|sit|take|have';
const isExam = (said: readonly string[]): boolean => {
  const exam = phraseIn(EXAMS, said);
  if (!exam || is(said[exam.at - 1], NO_SUBJECT)) return false;
  if (said.length === 1 && said[0] === 'final') return false; // of an essay as often as not
  // "exam results" and "quiz at the pub" are none.
  const next = said[exam.at + exam.length] ?? '';
  if (said[exam.at] === 'quiz' && next === 'with') return false; // a friend
  if (!is(next, 'on|for|in|at|with|and|prep|revision|period|room|hall|ch\\w*|\\w?\\d.*|')) return false;
  return !isDoing(said) || is(said[0]!, PREPARES);
};

export const kindOf = (f: Facts, title: Title, minutes: number | undefined): Kind => {
  const onDay = !!f.day && isSet(f.day);
  const ends = !!(f.due || f.cutoff || f.until);
  const said = title.words;
  const timed = !!f.at;
  const attended = isAttended(title, f);
  const rhythm = f.rhythm || f.per;
  if (f.protect) return 'event';
  if (said[0] === 'waiting' || (said[0] === 'wait' && is(said[1], 'on|for'))) return 'waiting';
  if (f.ceiling) return 'limit';
  if (rhythm && timed && (attended || f.end)) return 'event';
  const small = phraseIn(SMALL_ACTS, said)?.at === 0 || isDose(said);
  if (rhythm) {
    if (f.length && !timed) return 'recurring_time';
    if (small && is(f.rhythm?.freq ?? f.per?.period, 'daily|weekdays|day') && (f.times ?? 1) === 1)
      return 'habit';
    return f.length ? 'recurring_time' : 'recurring_frequency';
  }
  // "1500 words, about 4 hours" are four hours, and an hour to be done by says more than a number
  const counts = f.counted && (f.each || !f.length) && !f.cutoff && !phraseAt(BUYING, said, 0);
  if (counts && (ends || f.each || f.day?.until)) return 'total_quantity';
  if (ends && (f.length ?? 0) >= 600 && !isExam(said)) return 'total_quantity';
  if ((onDay || ends) && isExam(said)) return 'event_prep';
  if (f.someday && !f.day && !ends) return 'backlog';
  if (f.at && f.end) return 'event';
  if (attended && (onDay || timed)) return 'event';
  const words = said.join(' ');
  if (!timed && OUTCOME.test(words)) return 'outcome';
  if (!onDay && !ends && !f.length && SKILL.test(words)) return 'learning';
  return (minutes ?? 0) >= 180 && !timed ? 'project' : 'task';
};
/** "pass the salt" and "save the file" are no aims in life. */
const OUTCOME =
  /^(become|graduate|quit|give up|pay off|move abroad|be able to|start a business|buy a house|get (fit|in shape|healthy|promoted|into)|(get|find) a (new )?job|run a (half )?(marathon|5k|10k)|stop \w+ing|save (up|money|.*\d)|lose (\d|.*\b(weight|kg|kilos?|pounds?|lbs?|stone)$)|pass .*\b(exams?|test|finals|course|module|class|year)$|(win|launch|publish|pass(?! (on|the|it|this|by|out)\b)) .)/;
const SKILL = /^(learn|master|get (better|good) at|teach myself|brush up on|improve (my|at))\b|^improve \S+$/;

const PART =
  'intro(duction)?|outline|conclusion|chapter|title|topic|edit|correction|deadline|extension|section|abstract|cover|review|research|group|proposal';
const MAKES =
  /^(write|finish|do|make|prep|prepare|complete|create|build|rewrite|redo|pitch)\b|^(submit|file) .*\btax/;
/** With other verbs it is there already, or somebody else's. */
export const isMade = (said: readonly string[]): boolean => !isDoing(said) || MAKES.test(said.join(' '));
/** How long the thing usually takes, when nobody said: common things, then big work begun from nothing. */
export const usualMinutes = (title: Title, kind: 'event' | 'once' | 'often'): number | undefined => {
  const said = behindGoing(title.words);
  const acts = isDoing(said);
  if (kind !== 'event' && /^(\d|no$)/.test(said[0] ?? '')) return undefined;
  for (const [table, minutes] of USUAL) {
    const found = headIn(table, NOT_THERE, said);
    if (found && (!acts || found.at === 0)) return minutes;
  }
  if (kind === 'event' || (!acts && headIn(ATTENDED, NOT_THERE, said))) return 60;
  if (kind === 'often') return undefined;

  if (!isMade(said)) return undefined;
  for (const [table, minutes] of BIG) {
    const found = phraseIn(table, said);
    const at = found ? found.at + found.length : 0;
    if (!found || said.slice(0, found.at).includes('for')) continue;
    // "thesis intro" is a part of it.
    if (said[at] === 'thing' || !(phraseAt(NOT_THERE, said, at) || is(said[at], PART))) return minutes;
  }
  return undefined;
};

const RHYTHM_OF = { day: 'daily', week: 'weekly', month: 'monthly', year: 'yearly' } as const;
/** What the commitment asks for in each period, and its exact rhythm. */
export const rateOf = (f: Facts, kind: Kind): { recurrence: Recurrence; requirement: Requirement } => {
  const { per, counted, length } = f;
  const recurrence: Recurrence = f.rhythm ?? {
    freq: RHYTHM_OF[per?.period ?? 'week'],
    ...(per && per.every > 1 && { interval: per.every }),
  };
  const { interval = 1, days = [0] } = recurrence;
  const often = interval > 1;
  const usual: Record<Recurrence['freq'], [Period, times: number]> = {
    daily: ['day', 1],
    weekdays: ['day', 1],
    interval: interval < 7 ? ['week', 7 / interval] : ['month', 30 / interval],
    weekly: [often ? 'month' : 'week', (often ? 4 / interval : 1) * days.length],
    monthly: often ? ['year', 12 / interval] : ['month', 1],
    yearly: ['year', 1],
  };
  const [period, times] = usual[recurrence.freq];
  const said = f.times ?? counted?.n;
  const isTime = kind === 'recurring_time';
  const requirement: Requirement = {
    shape: isTime ? 'time' : 'frequency',
    period: (said && per?.period) || period,
    ...(isTime && length && { minutesPerOccurrence: length }),
    occurrencesPerPeriod: max(1, round(said ?? times)),
    ...(f.apart && { apart: f.apart }),
    ...(counted && !f.times && { unit: counted.unit }),
  };
  return { recurrence, requirement };
};
