// Numbers and lengths, wherever they stand. Each reader looks at a place in the words and says what
// it found and where it ends, or null. What the value means is decided by the words around it.

import { type Found, sayings } from './patterns.ts';
import type { Token } from './tokens.ts';
import { NUMBERS, ORDINALS, UNIT_DAYS, UNIT_MINUTES } from './words.en.ts';

export const at = (t: readonly Token[], i: number): string => t[i]?.w ?? '';
/** A place, one further where a hyphen joins two words. */
export const skip = (t: readonly Token[], i: number): number => (at(t, i) === '-' && t[i]!.tight ? i + 1 : i);

export function unitOf(table: Map<string, number>, word: string): number | undefined {
  return table.get(word) ?? (word.endsWith('s') ? table.get(word.slice(0, -1)) : undefined);
}

export function numberAt(t: readonly Token[], i: number): (Found & { n: number }) | null {
  const token = t[i];
  if (!token) return null;
  if (token.kind === 'number') return token.n >= 0 && token.n < 1e9 ? { n: token.n, to: i + 1 } : null;
  if (token.w === 'a' && at(t, i + 1) === 'couple') return numberAt(t, i + 1);
  if (token.w === 'a' && (at(t, i + 1) === 'few' || at(t, i + 1) === 'dozen')) return numberAt(t, i + 1);
  if (token.w === 'a' && at(t, i + 1) === 'hundred') return { n: 100, to: i + 2 };
  if (token.w === 'half' && at(t, i + 1) === 'a' && at(t, i + 2) === 'dozen') return { n: 6, to: i + 3 };
  if (token.w === 'couple') return { n: 2, to: at(t, i + 1) === 'of' ? i + 2 : i + 1 };
  if (token.w === 'few') return { n: 3, to: i + 1 };
  if (token.w === 'dozen') return { n: 12, to: i + 1 };
  const n = NUMBERS.get(token.w);
  if (n === undefined) return null;
  if (n >= 20) {
    const next = skip(t, i + 1);
    const ones = NUMBERS.get(at(t, next));
    if (ones !== undefined && ones > 0 && ones < 10) return { n: n + ones, to: next + 1 };
  }
  if (n > 0 && at(t, i + 1) === 'hundred') return { n: n * 100, to: i + 2 };
  return { n, to: i + 1 };
}

/** "3rd", "third", "twenty first". */
export function ordinalAt(t: readonly Token[], i: number): (Found & { n: number }) | null {
  const token = t[i];
  if (!token) return null;
  if (token.kind === 'ordinal') return { n: token.n, to: i + 1 };
  const n = ORDINALS.get(token.w);
  if (n !== undefined) return { n, to: i + 1 };
  if (token.w === 'twenty' || token.w === 'thirty') {
    const next = skip(t, i + 1);
    const ones = ORDINALS.get(at(t, next));
    if (ones !== undefined && ones < 10) return { n: (token.w === 'twenty' ? 20 : 30) + ones, to: next + 1 };
  }
  return null;
}

export const minutesUnit = (t: readonly Token[], i: number): number | undefined => {
  const word = at(t, i);
  if (t[i]?.tight && t[i - 1]?.kind === 'number') {
    if (word === 'h') return 60;
    if (word === 'm')
      return t[i - 1]!.n > 180 || /^(?:swim|sprint|run|race)/.test(at(t, i + 1)) ? undefined : 1; // metres
  }
  return word === 'h' ? 60 : unitOf(UNIT_MINUTES, word);
};

const { rule, finder } = sayings<null>()({
  clock: (t, i) => (t[i]?.kind === 'time' && /h/i.test(t[i]!.raw) ? { value: t[i]!.n, to: i + 1 } : null),
  n: (t, i) => {
    const said = numberAt(t, i);
    return said && { value: said.n, to: said.to };
  },
  unit: (t, i) => {
    const value = minutesUnit(t, i);
    return value === undefined ? null : { value, to: i + 1 };
  },
  minutes: (t, i) => {
    const said = numberAt(t, i);
    const unit = said && said.n < 60 ? minutesUnit(t, skip(t, said.to)) : undefined;
    const bare = said && at(t, said.to) === 'm'; // 1h 30m
    return unit === 1 || bare ? { value: said!.n, to: skip(t, said!.to) + 1 } : null;
  },
});
const length = finder<{ minutes: number }>([
  rule('{clock}', (_, minutes) => ({ minutes })),
  rule('a? half -? an|a? hour', () => ({ minutes: 30 })),
  rule('a? quarter (of an)? hour', () => ({ minutes: 15 })),
  rule('3|three quarters of an hour', () => ({ minutes: 45 })),
  rule('a|an more|full|whole|solid|extra? {unit}', (_, unit) => ({ minutes: unit })),
  rule('a|an? hour and a? half', () => ({ minutes: 90 })),
  rule('a|an? hour or two', () => ({ minutes: 120 })),
  rule('hour >long|-', () => ({ minutes: 60 })),
  rule('{n} -? more|full|whole|solid|extra? {unit}', (_, n, unit) => ({ minutes: n * unit })),
  rule('{n} and a half {unit}', (_, n, unit) => ({ minutes: (n + 0.5) * unit })),
  rule('{n} hours|hour|h|hr and a? half', (_, n) => ({ minutes: n * 60 + 30 })),
  rule('{n} {unit} and? {minutes}', (_, n, unit, more) => (unit === 60 ? { minutes: n * 60 + more } : null)),
  rule('a|an hour and? {minutes}', (_, more) => ({ minutes: 60 + more })),
  rule('{n} -|to|or {n} -? {unit}', (_, a, b, unit) => (b > a ? { minutes: b * unit } : null)),
]);

/** A length in minutes: "1h30", "an hour and a half", "2 to 3 hours" (the longer), "half an hour". */
export function lengthAt(t: readonly Token[], i: number): (Found & { minutes: number }) | null {
  const found = length(t, i, null);
  if (!found || !(found.minutes >= 1 && found.minutes <= 60_000)) return null;
  let { to } = found;
  if (at(t, to) === 'or' && at(t, to + 1) === 'so') to += 2;
  if (at(t, to) === 'ish') to++;
  return { minutes: Math.round(found.minutes), to };
}

/** "3 days", "two weeks", "a month", in days; months and years keep their number. */
export function spanAt(t: readonly Token[], i: number): (Found & { n: number; unit: number }) | null {
  const word = at(t, i);
  const amount =
    numberAt(t, i) ?? (word === 'a' || word === 'an' || word === 'one' ? { n: 1, to: i + 1 } : null);
  if (!amount || !(amount.n > 0 && amount.n < 2000)) return null;
  let next = skip(t, amount.to);
  let n = amount.n;
  if (at(t, next) === 'or' || at(t, next) === 'to' || (at(t, next) === '-' && t[next]!.tight)) {
    const upper = numberAt(t, next + 1);
    if (upper && upper.n > n && upper.n < 2000) {
      n = upper.n;
      next = upper.to;
    }
  }
  const unit = unitOf(UNIT_DAYS, at(t, next));
  return unit === undefined || !Number.isInteger(n) ? null : { n, unit, to: next + 1 };
}
