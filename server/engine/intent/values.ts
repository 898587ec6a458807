// Numbers and lengths, wherever they stand. Each reader looks at a place in the words and says what
// it found and where it ends, or null. What the value means is decided by the words around it.

import type { Token } from './tokens.ts';
import { NUMBERS, ORDINALS, UNIT_DAYS, UNIT_MINUTES } from './words.en.ts';

export interface Found {
  to: number; // the first word behind it
}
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

/** A length in minutes: "1h30", "an hour and a half", "2 to 3 hours" (the longer), "half an hour". */
export function lengthAt(t: readonly Token[], i: number): (Found & { minutes: number }) | null {
  const word = at(t, i);
  const token = t[i];
  if (!token) return null;
  if (token.kind === 'time' && /h/i.test(token.raw)) return { minutes: token.n, to: i + 1 };
  if (word === 'half' || (word === 'a' && at(t, i + 1) === 'half')) {
    let next = skip(t, word === 'a' ? i + 2 : i + 1);
    if (at(t, next) === 'an' || at(t, next) === 'a') next++;
    return unitOf(UNIT_MINUTES, at(t, next)) === 60 ? { minutes: 30, to: next + 1 } : null;
  }
  if (word === 'quarter' || (word === 'a' && at(t, i + 1) === 'quarter')) {
    let next = word === 'a' ? i + 2 : i + 1;
    if (at(t, next) === 'of' && at(t, next + 1) === 'an') next += 2;
    return at(t, next) === 'hour' ? { minutes: 15, to: next + 1 } : null;
  }
  const one =
    word === 'a' || word === 'an'
      ? { n: 1, to: i + 1 }
      : word === 'hour' && /^(?:and|or|long|-)$/.test(at(t, i + 1))
        ? { n: 1, to: i }
        : null;
  let amount = numberAt(t, i) ?? one;
  if (!amount) return null;
  if (amount.n === 3 && at(t, amount.to) === 'quarters' && at(t, amount.to + 1) === 'of')
    return at(t, amount.to + 3) === 'hour' ? { minutes: 45, to: amount.to + 4 } : null;
  if (
    amount.n === 1 &&
    word !== 'a' &&
    word !== 'an' &&
    at(t, amount.to) === 'and' &&
    at(t, amount.to + 1) === 'a'
  )
    if (at(t, amount.to + 2) === 'half') amount = { n: 1.5, to: amount.to + 3 };
  const join = at(t, amount.to);
  if (join === '-' || join === 'to' || join === 'or') {
    const upper = numberAt(t, amount.to + 1);
    if (upper && upper.n > amount.n && minutesUnit(t, skip(t, upper.to)) !== undefined) amount = upper;
  }
  let next = skip(t, amount.to);
  if (/^(?:more|full|whole|solid|extra)$/.test(at(t, next))) next++;
  const unit = minutesUnit(t, next);
  if (unit === undefined) return null;
  next++;
  let minutes = amount.n * unit;
  if (unit === 60) {
    const joined = at(t, next) === 'and' ? next + 1 : next;
    if (at(t, next) === 'and' && at(t, joined) === 'a' && at(t, joined + 1) === 'half') {
      minutes += 30;
      next = joined + 2;
    } else if (at(t, next) === 'and' && at(t, joined) === 'half') {
      minutes += 30;
      next = joined + 1;
    } else if (at(t, next) === 'or' && at(t, next + 1) === 'two') {
      minutes = Math.max(minutes, 120);
      next += 2;
    } else {
      const more = numberAt(t, joined);
      if (more && more.n < 60 && unitOf(UNIT_MINUTES, at(t, skip(t, more.to))) === 1) {
        minutes += more.n;
        next = skip(t, more.to) + 1;
      } else if (more && at(t, more.to) === 'm') {
        minutes += more.n;
        next = more.to + 1;
      }
    }
  }
  if (!(minutes >= 1 && minutes <= 60_000)) return null;
  if (at(t, next) === 'or' && at(t, next + 1) === 'so') next += 2;
  if (at(t, next) === 'ish') next++;
  return { minutes: Math.round(minutes), to: next };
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
