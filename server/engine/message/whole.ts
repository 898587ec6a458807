// What a sense of a whole message comes to (`heard/whole.ts`): the day begins or ends, gets lighter, or an answer.

import { clockText, dayText } from '../days.ts';
import { LIKELY, SURE, wordsSpoken } from '../heard/heard.ts';
import { partsOfWhole, type Sense, senseOf, turned, type Word, wordsOfWhole } from '../heard/whole.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import type { Token } from '../intent/tokens.ts';
import { NUMBERS } from '../intent/words.en.ts';
import type { KnownOp, Op } from '../types.ts';
import { ceil, max, min } from '../values.ts';
import { PARTS, partOf, tell } from './asked.ts';

const EVENING = 17 * 60;
const HALF = 12 * 60;
const saidIn = (words: readonly Word[], what: RegExp): boolean => words.some(({ said }) => what.test(said));

/** Whoever is out until half past 3 starts then, in the afternoon; "up at 6" is no evening. */
function starts(words: readonly Word[], at: number, isSure: boolean, isOver?: boolean): number {
  if (isSure || at >= HALF || saidIn(words, /^(wake|woke|up)$/)) return at;
  return at < 7 * 60 || isOver ? at + HALF : at;
}

/** "Only the morning", "away in the afternoon": the hour between them, or before the evening. */
function partAt(words: readonly Word[], sense: Sense): number | undefined {
  if (saidIn(words, /\b(evening|tonight)\b/)) return 18 * 60;
  if (saidIn(words, /\bafternoon\b/)) return (sense === 'start' ? 13 : 12) * 60;
  return saidIn(words, /\b(morning|noon|midday)\b/) ? HALF : undefined;
}

/** Nothing where what it needs wasn't said. */
export function opOfWhole(sense: Sense, words: readonly Word[], m: Moment): Op | undefined {
  const found = words.find(({ day }) => day)?.day;
  const to = words.findLast(({ day }) => day)?.day;
  const first = max(m.today, found?.from ?? m.today);
  const day = dayText(first);
  const last = found?.until && found.until > first ? { last: dayText(found.until) } : {};
  const now = m.now ?? 0;
  const size = words.find(({ minutes }) => minutes)?.minutes;
  const hour = words.find(({ hour }) => hour)?.hour;
  // "Vanaf 3 vrij": a number alone as well
  const bare = words.find(({ said }) => /^(1?\d|2[0-3])$/.test(said));
  const at = hour?.min ?? partAt(words, sense) ?? (bare && +bare.said * 60);
  const isSure = hour ? hour.sure : !bare;
  const lighter = (more: object): Op => ({ action: 'lighten', keys: [], day, ...more });
  const today = dayText(m.today);
  const on = found ? { day } : {};
  switch (sense) {
    case 'start': {
      if (!at) return undefined;
      const start = starts(words, at, isSure, first === m.today && at <= now);
      return { action: 'dayStart', day, start: clockText(start) };
    }
    case 'until':
      if (!at) return undefined;
      // A day ends in its second half, unless that was said otherwise
      return { action: 'dayEnd', day, end: clockText(!isSure && at >= 60 && at < HALF ? at + HALF : at) };
    case 'enough':
      return {
        action: 'dayEnd',
        day,
        end: clockText(saidIn(words, /evening|night/) ? max(EVENING, now) : now),
      };
    case 'later':
      if (!size || m.now === null) return undefined;
      return { action: 'dayStart', day: today, start: clockText(min(1435, ceil((now + size) / 5) * 5)) };
    case 'anew':
      return { action: 'replan' };
    case 'undo':
      return { action: 'undo', keys: [] };
    case 'postpone':
      // "Everything from today to tomorrow" names both
      return to && to.from > m.today
        ? lighter(
            // "Everything tomorrow to Friday"
            saidIn(words, /\w to \w/)
              ? { day, date: last.last }
              : { day: to === found ? today : day, date: dayText(to.from) },
          )
        : undefined;
    case 'easier':
      // "Move half of it to tomorrow": today is the full one
      return lighter(words.some((word, i) => word.day && words[i - 1]?.said === 'to') ? { day: today } : {});
    case 'few': {
      const counts = words.map(({ said }) => NUMBERS.get(said) ?? +said);
      return lighter({ most: counts.find((n) => n > 0 && n < 6) ?? 1 });
    }
    case 'room': {
      // "Maar 2 uur" is as long as it is late
      const room = size ?? hour?.min;
      return room ? lighter({ room }) : undefined;
    }
    case 'rest':
      return tell('rest', [], on);
    case 'free': {
      const from = hour
        ? clockText(starts(words, hour.min, isSure))
        : PARTS[partOf(words.map(({ said }) => said).join(' ')) ?? '']?.[0];
      return tell('free', [], { ...on, ...last, ...(from && { from }), minutes: size ?? 60 });
    }
    case 'now':
      return tell('now', [], size ? { minutes: size } : {});
    case 'small':
      return tell('now', [], { minutes: size ?? 15 });
    case 'day':
    case 'due':
      return tell(sense, [], { day, ...last });
    case 'fits':
    case 'twice':
    case 'glad':
    case 'hello':
    case 'thanks':
      return tell(sense);
    case 'tired':
      return tell('talk');
    case 'heard':
    case 'news':
      return tell('noted');
    default:
      return undefined;
  }
}

/** What changes a day has its name. */
export const titleOf = ({ action }: Op): string | undefined =>
  action === 'replan' ? 'Replan' : action === 'dayStart' || action === 'dayEnd' ? 'Day' : undefined;

const hear = (line: Line, m: Moment) => {
  const words = wordsOfWhole(line, m);
  return [...senseOf(partsOfWhole(words, wordsSpoken(line.t, []), 'en')), words] as const;
};
const heardIn = (line: Line, m: Moment, least: number): [Sense, Op | undefined] => {
  const [heard, sure, words] = hear(line, m);
  const sense = turned(heard, words, 'en');
  // "Does it matter" takes nothing back
  const isHeard = sure > (sense === 'undo' ? SURE : least);
  return [sense, isHeard ? opOfWhole(sense, words, m) : undefined];
};
/** What else a message may be heard as that does this. */
const SAME: { readonly [action in Op['action']]?: RegExp } = {
  done: /^(-|enough|glad)$/,
  miss: /^(-|off|ill|nowork|shift.*)$/,
  remove: /^(-|off|nowork)$/,
  put: /^(-|later|postpone|shift.*)$/,
  dayOff: /^(off|ill|nowork)$/,
  lighten: /^(off|enough|postpone|easier|few|room|tired|wait)$/,
};
/** Whether the whole sounds surely like something else than this: then nothing is taken away. */
export function isOtherwise({ action }: Op, line: Line, m: Moment): boolean {
  const same = SAME[action];
  if (!same) return false;
  const [sense, sure] = hear(line, m);
  return sure > SURE && !same.test(sense);
}

/** What a piece of an English message says of the whole day. */
export const wholeIn = (t: readonly Token[], m: Moment): KnownOp | undefined =>
  heardIn(new Line(t), m, LIKELY)[1] as KnownOp;
/** Orders about the day itself: "replan my day", "I have to stop at 6", "push everything back an hour". None is long. */
export const ofDay = (line: Line, m: Moment): { op: Op; title: string } | null => {
  const [sense, op] = line.t.length < 20 ? heardIn(line, m, SURE) : [];
  return op && /^(anew|start|until|later)$/.test(sense!) ? { op, title: titleOf(op)! } : null;
};
