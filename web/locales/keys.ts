// The types of the catalogue's keys, worked out from the English words. Types only: nothing of it reaches a page.
import type { EN } from './en/catalogue.ts';

type Name<T> = keyof T & (string | number);

/** Texts that carry tags or entities. */
type Marked = `${string}<${string}` | `${string}&${string}`;

type Plain<T> = {
  [K in Name<T>]: T[K] extends string ? (T[K] extends Marked ? never : `${K}`) : `${K}.${Plain<T[K]>}`;
}[Name<T>];

type Html<T> = {
  [K in Name<T>]: T[K] extends string ? (T[K] extends Marked ? `${K}` : never) : `${K}.${Html<T[K]>}`;
}[Name<T>];

type Sets<T> = {
  [K in Name<T>]: T[K] extends string
    ? never
    : T[K] extends { one: string; other: string }
      ? `${K}`
      : `${K}.${Sets<T[K]>}`;
}[Name<T>];

/** A text without markup. */
export type TextKey = Plain<typeof EN>;
/** A text that is markup. */
export type HtmlKey = Html<typeof EN>;
/** A counted text: the key without its category. */
export type CountedKey = Sets<typeof EN>;

type At<T, K extends string> = K extends `${infer Head}.${infer Rest}` ? At<Get<T, Head>, Rest> : Get<T, K>;
type Named<T> = { [P in Name<T> as `${P}`]: T[P] };
type Get<T, K extends string> = K extends keyof Named<T> ? Named<T>[K] : never;

type Slots<S> = S extends `${string}{${infer Slot}}${infer Rest}` ? Slot | Slots<Rest> : never;

/** Filled by the brand record where nothing else is given. */
type BrandSlot = 'brand' | 'domain' | 'site' | 'legalName' | 'legalForm' | 'register' | 'address';

export type Values<Slot extends string> = { readonly [S in Slot]: string | number };

type Asked<Slot extends string> = [Slot] extends [never] ? [values?: Values<string>] : [values: Values<Slot>];

/** What a text must be filled with. A key that could be any of them asks for nothing. */
export type ValuesOf<K extends string> = TextKey extends K
  ? [values?: Values<string>]
  : Asked<Exclude<Slots<At<typeof EN, K>>, BrandSlot>>;

/** The same for a counted text, whose {count} is filled by itself. */
export type CountedValuesOf<K extends string> = CountedKey extends K
  ? [values?: Values<string>]
  : Asked<Exclude<Slots<At<typeof EN, `${K}.one` | `${K}.other`>>, BrandSlot | 'count'>>;
