// Patterns are written as people say things: "the? day after tomorrow". A bar divides alternatives, brackets hold
// phrases of several words, a question mark makes a part optional. Braces hold a value, which the rule gets in the order
// it was said. Any few words are "..." where they don't matter, and "{thing}" where they do. "<" looks at the word
// before, ">" at what follows, "!" forbids it.

import type { Token } from './tokens.ts';

export interface Found {
  to: number; // the first word behind it
}
/** Finds a value at a place in the words. `C` is what is known besides them. */
export type Slot<V, C> = (t: readonly Token[], i: number, c: C) => (Found & { value: V }) | null;

/** The words a "{thing}" stands for. */
export class Words {
  constructor(
    private readonly t: readonly Token[],
    readonly from: number,
    readonly to: number,
  ) {}
  get said(): string[] {
    return this.t.slice(this.from, this.to).map((x) => x.w);
  }
}

type ValueOf<S> = S extends Slot<infer V, never> ? V : never;
type Named<Name, S> = Name extends 'thing' ? Words : Name extends keyof S ? ValueOf<S[Name]> : never;
type Args<P extends string, S> = P extends `${string}{${infer Name}}${infer Rest}`
  ? [Rest extends `?${string}` ? Named<Name, S> | undefined : Named<Name, S>, ...Args<Rest, S>]
  : [];

interface Part<C> {
  phrases: string[][];
  slot: Slot<unknown, C> | 'thing' | '...' | undefined;
  look: string; // "<": it stands before the place, ">": behind it; it is left there
  forbidden: boolean;
  optional: boolean;
  stops: RegExp;
  most: number;
}
interface Rule<C, R> {
  order: number;
  parts: Part<C>[];
  make(c: C, ...values: never[]): R | null;
}
type Reading<R> = R & Found & { left: Words[] };
/** Reads what stands at a place in the words. */
export type Finding<R, C> = (t: readonly Token[], i: number, c: C) => Reading<R> | null;

function partOf<C>(
  text: string,
  slots: Record<string, Slot<unknown, C>>,
  gap: Pick<Part<C>, 'stops' | 'most'>,
): Part<C> {
  const [, look = '', not, bare = '', optional] = /^([<>]?)(!?)(.+?)(\??)$/.exec(text) ?? [];
  const name = /^\{(.+)\}$/.exec(bare)?.[1];
  const any = name === 'thing' || bare === '...';
  const phrases =
    name || any ? [] : bare.split('|').map((phrase) => phrase.replace(/^\(|\)$/g, '').split(' '));
  return {
    phrases: phrases.sort((a, b) => b.length - a.length),
    slot: any ? (bare === '...' ? '...' : 'thing') : name ? slots[name] : undefined,
    look: look || (not ? '>' : ''),
    forbidden: !!not,
    optional: !!optional,
    ...gap,
  };
}

const isSaid = (phrase: string[], t: readonly Token[], i: number): boolean => {
  for (let n = 0; n < phrase.length; n++) if (t[i + n]?.w !== phrase[n]) return false;
  return true;
};

/** Where the parts from `k` on end, or -1. The values said are left in `values`. */
function follow<C>(
  parts: Part<C>[],
  k: number,
  t: readonly Token[],
  i: number,
  c: C,
  values: unknown[],
): number {
  const part = parts[k];
  if (!part) return i;
  const kept = values.length;
  if (part.look) {
    const found =
      part.look === '<'
        ? part.phrases.some((phrase) => i >= phrase.length && isSaid(phrase, t, i - phrase.length))
        : part.phrases.some((phrase) => isSaid(phrase, t, i)) ||
          (typeof part.slot === 'function' && part.slot(t, i, c) !== null);
    return found === part.forbidden ? -1 : follow(parts, k + 1, t, i, c, values);
  }
  if (part.slot === 'thing' || part.slot === '...') {
    for (let to = i + 1; to <= Math.min(t.length, i + part.most) && !part.stops.test(t[to - 1]!.w); to++) {
      if (part.slot === 'thing') values.push(new Words(t, i, to));
      const end = follow(parts, k + 1, t, to, c, values);
      if (end >= 0) return end;
      values.length = kept;
    }
  } else if (part.slot) {
    const found = part.slot(t, i, c);
    if (found) {
      values.push(found.value);
      const end = follow(parts, k + 1, t, found.to, c, values);
      if (end >= 0) return end;
      values.length = kept;
    }
  }
  for (const phrase of part.phrases) {
    if (!isSaid(phrase, t, i)) continue;
    const end = follow(parts, k + 1, t, i + phrase.length, c, values);
    if (end >= 0) return end;
    values.length = kept;
  }
  if (!part.optional) return -1;
  if (part.slot) values.push(undefined);
  return follow(parts, k + 1, t, i, c, values);
}

/**
 * Builds finders from rules. The longest way of saying it counts; of two equally long ones, the first. `stops` are the
 * words no "{thing}" reaches over, `most` its greatest length.
 */
export function sayings<C>(stops = /^(?:[,.;:!?\n]|and)$/, most = 9) {
  return <S extends Record<string, Slot<unknown, C>>>(slots: S) => {
    const rule = <R, P extends string>(
      how: P,
      make: (c: C, ...values: Args<P, S>) => R | null,
    ): Rule<C, R> => ({
      order: 0,
      parts: (how.match(/(?:\([^)]*\)|\{[^}]*\}|[^\s({])+/g) ?? []).map((text) =>
        partOf(text, slots, { stops, most }),
      ),
      make: make as Rule<C, R>['make'],
    });
    const finder = <R>(rules: Rule<C, R>[]): Finding<R, C> => {
      // Most places are passed over at their first word.
      const byWord = new Map<string, Rule<C, R>[]>();
      const byValue = new Map<Part<C>['slot'], Rule<C, R>[]>();
      rules.forEach((one, order) => {
        one.order = order;
        for (const part of one.parts) {
          if (part.look) continue;
          for (const [word] of part.phrases) byWord.set(word!, [...(byWord.get(word!) ?? []), one]);
          if (part.slot) byValue.set(part.slot, [...(byValue.get(part.slot) ?? []), one]);
          if (!part.optional) break;
        }
      });
      return (t, i, c) => {
        const word = t[i]?.w;
        if (word === undefined || word < '\u0002') return null;
        let best: Reading<R> | null = null;
        let first = rules.length;
        const read = (one: Rule<C, R>): void => {
          const values: unknown[] = [];
          const to = follow(one.parts, 0, t, i, c, values);
          if (to < (best?.to ?? i + 1) || (to === best?.to && one.order > first)) return;
          const made = one.make(c, ...(values as never[]));
          if (!made) return;
          best = { to, left: values.filter((value) => value instanceof Words), ...made };
          first = one.order;
        };
        byWord.get(word)?.forEach(read);
        for (const [slot, rules] of byValue)
          if (typeof slot !== 'function' || slot(t, i, c)) rules.forEach(read);
        return best;
      };
    };
    return { rule, finder };
  };
}
