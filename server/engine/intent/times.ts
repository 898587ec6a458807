// Clock times, wherever they stand: "3pm", "15:30", "half past 3", "ten to six", "noon", "six thirty".

import { type Found, type Slot, sayings } from './patterns.ts';
import type { Token } from './tokens.ts';
import { minutesUnit, numberAt } from './values.ts';
import { NUMBERS } from './words.en.ts';

interface Clock {
  min: number; // a minute of the day
  sure: boolean; // the half of the day was said
  exact: boolean; // minutes were said: "7:42"
  bare: boolean; // a number alone, a time only where the words around it say so
}
export type Time = Clock & Found;

/**
 * This reaches the slots from timeAt through the finder, and of the slots here only part reads it.
 */
type Known = { ranged: boolean };
/** A whole number in figures or words; "a couple" is none. */
const whole =
  (least: number, most: number): Slot<number, Known> =>
  (t, i) => {
    const said = t[i] && (t[i]!.kind === 'number' || NUMBERS.has(t[i]!.w)) ? numberAt(t, i) : null;
    return said && said.n % 1 === 0 && said.n >= least && said.n <= most
      ? { value: said.n, to: said.to }
      : null;
  };
/**
 * One number token holds both halves, so the pattern has to capture the hour first and the minutes
 * second: "15.30" gives 15 * 60 + 30 = 930.
 */
const written =
  (pattern: RegExp): Slot<number, Known> =>
  (t, i) => {
    // A token of another kind and a failed match both leave an empty list, so the one test for
    // undefined covers them.
    const [, hour, minute] = (t[i]?.kind === 'number' && pattern.exec(t[i]!.w)) || [];
    return hour === undefined ? null : { value: +hour * 60 + +minute!, to: i + 1 };
  };

const { rule, finder } = sayings<Known>()({
  clock: (t, i) => (t[i]?.kind === 'time' ? { value: t[i]!, to: i + 1 } : null),
  dotted: written(/^(\d|1\d|2[0-3])\.([0-5]\d)$/),
  four: written(/^([01]\d|2[0-3])([0-5]\d)$/),
  three: written(/^([1-9])([0-5][05])$/),
  hour: whole(0, 23),
  // Minutes in figures need two digits ending in 0 or 5 and a blank before them; in words they
  // start at ten. The token before must be a number exactly when the minutes are figures: "6 30"
  // and "six-thirty" pass, while "6-30" fails because a dash stands there.
  minute: (t, i, c) => {
    const said = whole(0, 59)(t, i, c);
    const figures = t[i]?.kind === 'number';
    const full = said && (figures ? /^[0-5][05]$/.test(t[i]!.w) && !t[i]!.tight : said.value >= 10);
    return full && (t[i - 1]?.kind === 'number') === figures ? said : null;
  },
  // Only figures are refused in a range; "ten to one" in words still gives 60 - 10 = 50.
  part: (t, i, c) => (c.ranged && t[i]?.kind === 'number' ? null : whole(1, 29)(t, i, c)),
  unit: (t, i) => (minutesUnit(t, i) === undefined ? null : { value: 0, to: i + 1 }),
  // The hour counted from, in minutes. Midnight is 1440 rather than 0, so "ten to midnight" comes
  // to 1430, and "half past midnight" to 1470, which said wraps to 30. An hour with a unit behind
  // it is refused, being a length of time.
  past: (t, i, c) => {
    const hour = whole(1, 12)(t, i, c);
    if (hour && minutesUnit(t, hour.to) === undefined) return { value: hour.value * 60, to: hour.to };
    const named = /^(?:noon|midday)$/.test(t[i]?.w ?? '') ? 720 : t[i]?.w === 'midnight' ? 1440 : null;
    return named === null ? null : { value: named, to: i + 1 };
  },
});

const said = (min: number, more?: Partial<Clock>): Clock => ({
  min: (min + 1440) % 1440,
  sure: false,
  exact: true,
  bare: false,
  ...more,
});
const about = (min: number): Clock => said(min, { exact: false });
/**
 * A rule that returns null declines its match: "7 past 3" fails on n % 5, but "7 min past 3" gives
 * 187. Midnight is 1439, the last minute of the day, since 1440 would wrap to its first.
 */
const find = finder<Clock>([
  rule('{clock}', (_, { n, raw }) =>
    /h/i.test(raw) && n < 360 ? null : said(n, { sure: /^0/.test(raw) || n >= 780 }),
  ),
  rule('noon|noonish|midday|(12 noon)|(12 midday)', () => said(720, { sure: true, exact: false })),
  rule('midnight|(12 midnight)', () => said(1439, { sure: true, exact: false })),
  rule('half past? {past}', (_, hour) => about(hour + 30)),
  rule('a? quarter past|after {past}', (_, hour) => about(hour + 15)),
  rule('a? quarter to|before|til|until {past}', (_, hour) => about(hour - 15)),
  rule('{part} minutes|minute|min past|after {past}', (_, n, hour) => about(hour + n)),
  rule('{part} minutes|minute|min to|before|until {past}', (_, n, hour) => about(hour - n)),
  rule('{part} past|after {past}', (_, n, hour) => (n % 5 ? null : about(hour + n))),
  rule('{part} to|before|until {past}', (_, n, hour) => (n % 5 ? null : about(hour - n))),
  rule('{dotted}', (_, min) => said(min, { bare: true, sure: min >= 780 })),
  rule('{four}', (_, min) => (min >= 1140 && min < 1260 ? null : said(min, { bare: true, sure: true }))), // a year
  rule('{four} hours|h', (_, min) => said(min, { sure: true })),
  rule('{three}', (_, min) => said(min, { bare: true })),
  rule("{hour} o'clock|oclock|uhr|(o clock)", (_, hour) =>
    said(hour * 60, { exact: false, sure: hour > 12 }),
  ),
  rule('{hour} -? {minute} !{unit}', (_, hour, min) =>
    said(hour * 60 + min, { bare: true, sure: hour > 12 }),
  ),
  rule('{hour} !{unit}', (_, hour) =>
    said(hour * 60, { exact: false, bare: true, sure: hour > 12 || hour === 0 }),
  ),
  rule('<at|by|from|until|around {hour} h', (_, hour) => said(hour * 60, { exact: false, sure: hour > 12 })),
]);

/** The clock time at a place. At the start of a range "10 to 1" is no ten to one. */
export function timeAt(t: readonly Token[], i: number, ranged = false): Time | null {
  const found = find(t, i, { ranged });
  if (!found) return null;
  const time: Time = { min: found.min, sure: found.sure, exact: found.exact, bare: found.bare, to: found.to };
  // This has to come before the look for am or pm, so that "7ish pm" finds its half behind the
  // "ish".
  if (/^(?:ish|sharp)$/.test(t[time.to]?.w ?? '')) [time.to, time.bare] = [time.to + 1, false];
  const half = t[time.to]?.w;
  if (half !== 'am' && half !== 'pm') return time;
  // From 13:00 on the hour already tells its half and stays. Below that, % 720 turns twelve into 0
  // first: "12 am" gives 0, "12:30 pm" gives 30 + 720 = 750.
  const min = time.min >= 780 ? time.min : (time.min % 720) + (half === 'pm' ? 720 : 0);
  return { ...time, min, sure: true, bare: false, to: time.to + 1 };
}
