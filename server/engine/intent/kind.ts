// What kind of thing a clause names, how often and how much of it, and how long it usually takes.

import type { Kind, Period, Recurrence, Requirement } from '../types.ts';
import { max, round } from '../values.ts';
import { type Facts, isDoing, SORTS } from './facts.ts';
import { BEHIND, headIn, is, type Phrases, phraseAt, phraseIn } from './phrases.ts';
import type { Title } from './title.ts';
import { ATTENDED, BIG, BUYING, CHORES, EXAMS, NOT_THERE, SMALL_ACTS, USUAL } from './vocabulary.en.ts';

const GOING =
  /^(?:go (?:to|for|on)|have|do|attend|get (?:to|a|my)|be at|head to)(?: (?:the|an?|my|some))* (?=.)/;
/** "go to the gym", "have lunch": the thing behind the going. */
const behindGoing = (said: readonly string[]): readonly string[] => {
  const going = GOING.exec(said.join(' '))?.[0] ?? '';
  const rest = said.slice(going.split(' ').length - 1);
  return going ? rest : said;
};

const MEETING = 'meet|meeting|see|seeing|visit|attend|join|catch';

/** What is done rather than attended, though no verb says so. */
const WORK = [CHORES, SMALL_ACTS, NOT_THERE, ...BIG.map(([table]) => table)];

/** "Ritalin 10mg" is taken. */
const isDose = (said: readonly string[]): boolean => / \d+ ?(mg|mcg|ml)\b/.test(said.join(' '));

/** Something one is at, at its time. */
const isAttended = (title: Title, f: Facts): boolean => {
  const said = behindGoing(title.words);
  const timed = !!(f.at || f.ahead);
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
const NO_SUBJECT = 'alarm|allergy|blood|covid|drug|eye|hearing|patch|pregnancy|pub|sleep|smear|smoke|urine';
/** What is done for an exam rather than with it. */
export const PREPARES = 'revise|study|prepare|prep|practi[sc]e|cram|learn|sit|take|have';
const isExam = (said: readonly string[]): boolean => {
  const exam = phraseIn(EXAMS, said);
  if (!exam || is(said[exam.at - 1], NO_SUBJECT)) return false;
  if (said.length === 1 && said[0] === 'final') return false; // of an essay as often as not
  // A study group meets, whatever for
  if (is(said[0]!, 'study|revision') && is(said[1] ?? '', 'group|session')) return false;
  // "exam results" and "quiz at the pub" are none.
  const next = said[exam.at + exam.length] ?? '';
  const pub = /^quiz/.test(said[exam.at]!) && is(next, 'at|with|in');
  if (pub || !is(next, 'on|for|in|at|with|and|prep|revision|period|room|hall|ch\\w*|\\w?\\d.*|'))
    return false;
  return !isDoing(said) || is(said[0]!, PREPARES);
};

const daily = (r: Recurrence | undefined): boolean => r?.freq === 'daily' || r?.freq === 'weekdays';

export const kindOf = (
  f: Facts,
  title: Title,
  days: { day: boolean; end: boolean },
  minutes: number | undefined,
): Kind => {
  const said = title.words;
  const timed = !!(f.at || f.ahead);
  const attended = isAttended(title, f);
  const rhythm = f.rhythm || f.per;
  if (f.protect) return 'event';
  if (said[0] === 'waiting' || (said[0] === 'wait' && is(said[1], 'on|for'))) return 'waiting';
  if (f.ceiling) return 'limit';
  if (rhythm && timed && (attended || f.end)) return 'event';
  const small = phraseIn(SMALL_ACTS, said)?.at === 0 || isDose(said);
  if (rhythm) {
    if (f.length && !timed) return 'recurring_time';
    const once = daily(f.rhythm) && (f.times ?? 1) === 1 && !f.counted;
    const perDay = f.times === 1;
    return small && (once || perDay) ? 'habit' : f.length ? 'recurring_time' : 'recurring_frequency';
  }
  if (
    f.counted &&
    !(f.length && !f.each && !f.per) && // "1500 words, about 4 hours" are four hours
    !f.cutoff && // an hour says more than a number
    !phraseAt(BUYING, said, 0)
  )
    if (days.end || f.each || f.day?.until) return 'total_quantity';
  if (days.end && (f.length ?? 0) >= 600 && !timed && !isExam(said)) return 'total_quantity';
  if ((days.day || days.end) && isExam(said)) return 'event_prep';
  if (f.someday && !f.day && !days.end && !timed) return 'backlog';
  if (f.at && f.end) return 'event';
  if (attended && (days.day || timed)) return 'event';
  const words = said.join(' ');
  if (!timed && OUTCOME.test(words)) return 'outcome';
  if (!timed && !days.day && !days.end && !f.length && SKILL.test(words)) return 'learning';
  return (minutes ?? 0) >= 180 && !timed ? 'project' : 'task';
};
/** "pass the salt" and "save the file" are no aims in life. */
const OUTCOME =
  /^(become|graduate|quit|give up|pay off|move abroad|be able to|start a business|buy a house|get (fit|in shape|healthy|promoted|into)|(get|find) a (new )?job|run a (half )?(marathon|5k|10k)|stop \w+ing|save (up|money|.*\d)|lose (\d|.*\b(weight|kg|kilos?|pounds?|lbs?|stone)$)|pass .*\b(exams?|test|finals|course|module|class|year)$|(win|launch|publish|pass(?! (on|the|it|this|by|out)\b)) .)/;
const SKILL = /^(learn|master|get (better|good) at|teach myself|brush up on|improve (my|at))\b|^improve \S+$/;

const PART =
  'intro(duction)?|outline|conclusion|chapter|title|topic|edit|correction|deadline|extension|bibliography|source|section|structure|abstract|template|cover|review|research|group';
const PART_OF = '\\d.*|{to}|and|thing|draft|print|v\\d|first|due|no|because|so|or';
const MAKES =
  /^(write|finish|do|make|prep|prepare|complete|create|build|rewrite|redo|pitch)\b|^(submit|file) .*\btax/;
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

  // With other verbs it is there already, or somebody else's.
  if (acts && !MAKES.test(said.join(' '))) return undefined;
  for (const [table, minutes] of BIG) {
    const found = phraseIn(table, said);
    // "thesis intro" is a part of it.
    const next = said[found ? found.at + found.length : 0];
    const part = found && said.slice(0, found.at).some((w) => w === 'of' || w === 'for');
    if (!found || part) continue;
    if (next === undefined || is(next, PART_OF)) return minutes;
    // "Essay social psychology" is all of it, and "essay outline" isn't.
    const essay = is(said[found.at + found.length - 1], 'essay|coursework|paper');
    if (essay && !phraseAt(NOT_THERE, said, found.at + found.length) && !is(next, PART)) return minutes;
  }
  return undefined;
};

/** What the commitment asks for in each period, and its exact rhythm. */
export const rateOf = (f: Facts, kind: Kind): { recurrence: Recurrence; requirement: Requirement } => {
  const per = f.per;
  const recurrence: Recurrence =
    f.rhythm ??
    (per?.period === 'day'
      ? { freq: 'daily' }
      : per?.period === 'month'
        ? { freq: 'monthly' }
        : per?.period === 'year'
          ? { freq: 'yearly' }
          : { freq: 'weekly', ...(per && per.every > 1 ? { interval: per.every } : {}) });
  const interval = recurrence.interval ?? 1;
  let period: Period;
  let times: number;
  if (recurrence.freq === 'daily' || recurrence.freq === 'weekdays') [period, times] = ['day', 1];
  else if (recurrence.freq === 'interval')
    [period, times] = interval < 7 ? ['week', 7 / interval] : ['month', 30 / interval];
  else if (recurrence.freq === 'weekly')
    [period, times] =
      interval > 1
        ? ['month', (4 / interval) * (recurrence.days?.length ?? 1)]
        : ['week', recurrence.days?.length ?? 1];
  else if (recurrence.freq === 'monthly')
    [period, times] = interval > 1 ? ['year', 12 / interval] : ['month', 1];
  else [period, times] = ['year', 1];
  if (f.times) {
    [times, period] = [f.times, per?.period ?? period];
  } else if (f.counted) {
    times = f.counted.n;
    if (per) period = per.period;
  }
  const requirement: Requirement = {
    shape: kind === 'recurring_time' ? 'time' : 'frequency',
    period,
    ...(kind === 'recurring_time' && f.length ? { minutesPerOccurrence: f.length } : {}),
    occurrencesPerPeriod: max(1, round(times)),
    ...(f.apart && { apart: f.apart }),
    ...(f.counted && !f.times ? { unit: f.counted.unit } : {}),
  };
  return { recurrence, requirement };
};
