// Clock times, wherever they stand: "3pm", "15:30", "half past 3", "ten to six", "noon", "six thirty".

import type { Token } from './tokens.ts';
import { at, type Found, minutesUnit, numberAt, unitOf } from './values.ts';
import { NUMBERS, UNIT_MINUTES } from './words.en.ts';

export interface Time extends Found {
  min: number; // a minute of the day
  sure: boolean; // the half of the day was said
  exact: boolean; // minutes were said: "7:42"
  bare: boolean; // a number alone, a time only where the words around it say so
}

const around = (minute: number): number => ((minute % 1440) + 1440) % 1440;

/** What may follow any clock time: "ish", "sharp", "pm". */
function withHalf(t: readonly Token[], time: Time): Time {
  const vague = at(t, time.to) === 'ish' || at(t, time.to) === 'sharp';
  const to = vague ? time.to + 1 : time.to;
  const half = at(t, to);
  if (half !== 'am' && half !== 'pm') return { ...time, to, bare: time.bare && !vague };
  if (time.min >= 780) return { ...time, sure: true, bare: false, to: to + 1 };
  return { ...time, min: (time.min % 720) + (half === 'pm' ? 720 : 0), sure: true, bare: false, to: to + 1 };
}

const NAMED: Record<string, number> = { noon: 720, noonish: 720, midday: 720, midnight: 1439 };

/** A whole number in figures or words; "a couple" is none. */
function hourAt(t: readonly Token[], i: number): (Found & { n: number }) | null {
  const token = t[i];
  if (!token || (token.kind !== 'number' && !NUMBERS.has(token.w))) return null;
  return numberAt(t, i);
}

/** "half past 3", "quarter to 7", "20 past noon". */
function relativeAt(t: readonly Token[], i: number): Time | null {
  const word = at(t, i);
  const said = (min: number, to: number): Time =>
    withHalf(t, { min: around(min), sure: false, exact: false, bare: false, to });
  const hour = (k: number): { min: number; to: number } | null => {
    const named = Object.hasOwn(NAMED, at(t, k))
      ? { min: at(t, k) === 'midnight' ? 0 : 720, to: k + 1 }
      : null;
    const n = named ? null : hourAt(t, k);
    if (n && n.n >= 1 && n.n <= 12 && Number.isInteger(n.n) && minutesUnit(t, n.to) === undefined)
      return { min: n.n * 60, to: n.to };
    return named;
  };
  if (word === 'half') {
    const of = hour(at(t, i + 1) === 'past' ? i + 2 : i + 1);
    return of && said(of.min + 30, of.to);
  }
  const first = word === 'a' && at(t, i + 1) === 'quarter' ? i + 1 : i;
  const quarter = at(t, first) === 'quarter';
  const amount = quarter ? { n: 15, to: first + 1 } : hourAt(t, i);
  if (!amount || !(amount.n > 0 && amount.n < 30)) return null;
  const named = unitOf(UNIT_MINUTES, at(t, amount.to)) === 1;
  const join = named ? amount.to + 1 : amount.to;
  const forth = /^(?:past|after)$/.test(at(t, join));
  if (!forth && !/^(?:to|before|til|until)$/.test(at(t, join))) return null;
  if (!quarter && !named && amount.n % 5) return null;
  const of = hour(join + 1);
  return of && said(of.min + (forth ? amount.n : -amount.n), of.to);
}

/** The clock time at a place. At the start of a range "10 to 1" is no ten to one. */
export function timeAt(t: readonly Token[], i: number, ranged = false): Time | null {
  const token = t[i];
  if (!token) return null;
  const word = token.w;
  const said = (min: number, to: number, more?: Partial<Time>): Time =>
    withHalf(t, { min, sure: false, exact: true, bare: false, to, ...more });
  if (token.kind === 'time') {
    if (/h/i.test(token.raw) && token.n < 360) return null; // a length: 1h30
    return said(token.n, i + 1, { sure: /^0/.test(token.raw) || token.n >= 780 });
  }
  if (Object.hasOwn(NAMED, word))
    return { min: NAMED[word]!, sure: true, exact: false, bare: false, to: i + 1 };
  if (word === '12' && /^(?:noon|midday|midnight)$/.test(at(t, i + 1)))
    return { ...timeAt(t, i + 1)!, to: i + 2 };
  const relative = ranged && token.kind === 'number' ? null : relativeAt(t, i);
  if (relative) return relative;
  const amount = hourAt(t, i);
  if (!amount) return null;
  const dotted = /^(\d{1,2})\.([0-5]\d)$/.exec(word);
  if (dotted)
    return +dotted[1]! > 23
      ? null
      : said(+dotted[1]! * 60 + +dotted[2]!, i + 1, { sure: +dotted[1]! > 12, bare: true });
  const four = /^([01]\d|2[0-3])([0-5]\d)$/.exec(word);
  if (four) {
    const closed = /^(?:hours|h)$/.test(at(t, i + 1));
    if (!closed && /^(?:19|20)/.test(word)) return null; // a year
    return said(+four[1]! * 60 + +four[2]!, closed ? i + 2 : i + 1, { sure: true, bare: !closed });
  }
  if (/^[1-9][0-5][05]$/.test(word))
    return said(Math.floor(amount.n / 100) * 60 + (amount.n % 100), i + 1, { bare: true });
  if (!(amount.n <= 23 && Number.isInteger(amount.n))) return null;
  const hour = amount.n * 60;
  const next = amount.to;
  if (/^(?:o'clock|oclock|uhr)$/.test(at(t, next))) return said(hour, next + 1, { exact: false });
  if (at(t, next) === 'o' && at(t, next + 1) === 'clock') return said(hour, next + 2, { exact: false });
  // "six thirty", "3 30": an hour and its minutes.
  const behind = at(t, next) === '-' && token.kind === 'word' ? next + 1 : next;
  const minute = hourAt(t, behind);
  const told = token.kind === 'word' ? minute && minute.n >= 10 : /^[0-5][05]$/.test(at(t, next));
  if (minute && told && minute.n < 60 && amount.n >= 1 && t[behind]!.kind === token.kind)
    if (minutesUnit(t, minute.to) === undefined && (behind > next || !t[next]!.tight))
      return said(hour + minute.n, minute.to, { bare: true, sure: amount.n > 12 });
  const led = /^(?:at|by|from|until|till|around|um)$/.test(at(t, i - 1));
  const closed = at(t, next) === 'h' && t[next]!.tight && (amount.n > 12 || (amount.n > 5 && led));
  if (!closed && minutesUnit(t, next) !== undefined) return null; // "daily 10 min"
  return said(hour, closed ? next + 1 : next, {
    exact: false,
    bare: !closed,
    sure: amount.n > 12 || amount.n === 0,
  });
}
