// The words of a text as one line that patterns run over, and a place in it that moves on with everything it reads.

import { filled, is, piece } from './phrases.ts';
import type { Token } from './tokens.ts';
import { DAYS, LEAD, MONTHS, NUMBERS, ORDINALS } from './words.en.ts';

const names = (table: ReadonlyMap<string, number>): string =>
  [...table.keys()].sort((a, b) => b.length - a.length).join('|');
for (const [name, source] of Object.entries({
  ones: '(one|two|three|four|five|six|seven|eight|nine)',
  tens: '(twen|thir|for|fif|six|seven|eigh|nine)ty',
  n: `(\\d[\\d,]*(\\.\\d+)?|(a )?couple( of)?|a (few|dozen|hundred)|{tens}( -)? {ones}|${names(NUMBERS)})`,
  ord: `(\\d{1,2}(st|nd|rd|th)|({tens}( -)? )?(${names(ORDINALS)}))`,
  hour: '(\\d{1,2}|{ones}|ten|eleven|twelve)',
  wd: `(${names(DAYS)})`,
  wds: '(mon|tues|wednes|thurs|fri|satur|sun)days',
  month: `(${names(MONTHS)})`,
  some: '(the|a|an|my|our|his|her|their|your)',
  day: 'today|tomorrow|tonight|{wd}',
  part: 'morning|afternoon|evening|night',
  // Small words of a kind
  to: 'on|at|in|to|from|for|about|with|of|after|before|by|during|until',
  it: 'it|that|this|them|these|those',
  i: "and|but|so|ok|oh|well|also|just|already|finally|i|i'm|im|i've|ive|i'll|we|we're|we've|am|are|be|have|has|had|got|to|need|must|gotta|want|wanna|going|gonna|can|could|will|would|should|please|you|me|let|still|really|only|actually|now|then|hey|um|no|wait",
}))
  piece(name, source);
/** Small words that may lead to something, with it right behind them. */
export const ledTo = (what: string, small: string): string => `((${small}) )?(?=${what} )`;

piece('lead', LEAD);

const AROUND = {
  y: (source: string) => `(${source})((?= )|(?<= ))`, // from exactly where it is tried
  g: (source: string) => ` (${source})((?= )|(?<= ))`, // anywhere, with the blank before it: the quickest to find
  b: (source: string) => `(^| )(${source}) $`, // at the end
  d: (source: string) => `^ (${source}) $`, // all there is, and where its parts stand
};
const patterns = { y: new Map<string, RegExp>(), g: new Map(), b: new Map(), d: new Map() };
/** Whole words of a line. Each pattern is built once. */
export const pattern = (source: string, flag: keyof typeof AROUND = 'y'): RegExp => {
  let made = patterns[flag].get(source);
  if (!made) {
    made = new RegExp(AROUND[flag](filled(source)), flag === 'b' ? '' : flag);
    patterns[flag].set(source, made);
  }
  return made;
};

export type Groups = Record<string, string | undefined>;

/** What was read stands as "_", what only keeps its words out of sight as "~". */
export class Line {
  s = ' ';
  readonly at: number[] = [];
  private known: Record<string, { found: object | null; to: number }[]> = {};
  constructor(readonly t: readonly Token[]) {
    let end = 1;
    for (const { w } of t) {
      this.at.push(end);
      end += w.length + 1;
    }
    this.at.push(end);
    if (t.length) this.s = ` ${t.map((x) => x.w).join(' ')} `;
  }
  /** The word that begins at an offset, or behind the blank there. */
  word(from: number): number {
    const offset = this.s[from] === ' ' ? from + 1 : from;
    let low = 0;
    let high = this.t.length;
    while (low < high) {
      const middle = (low + high) >> 1;
      if (this.at[middle]! < offset) low = middle + 1;
      else high = middle;
    }
    return this.at[low] === offset ? low : this.t.length;
  }
  /** The next words that fit, from a word on: a place right behind them. */
  find(source: string, from = 0): Place | null {
    const re = pattern(source, 'g');
    re.lastIndex = this.at[from]! - 1;
    const m = re.exec(this.s);
    if (!m) return null;
    const p = new Place(this, this.word(re.lastIndex), this.word(m.index + 1));
    p.groups = m.groups ?? {};
    return p;
  }
  /** What is read at a place and how far it goes: the same for every rule that asks, until the line changes. */
  once<T extends object>(what: string, p: Place, read: () => T | null): T | null {
    const all = (this.known[what] ??= []);
    const { i } = p;
    const known = (all[i] ??= { found: read(), to: p.i });
    p.i = known.to;
    return known.found && ({ ...known.found } as T);
  }
  hide(from: number, to: number, taken: boolean): void {
    this.known = {};
    if (taken) for (let i = from; i < to; i++) this.t[i]!.taken = true;
    const [a, b] = [this.at[from]!, this.at[to]!];
    this.s = this.s.slice(0, a) + this.s.slice(a, b).replace(/\S/g, taken ? '_' : '~') + this.s.slice(b);
  }
}

/** A place in the line. What reads moves it on; what finds nothing leaves it where it is. */
export class Place {
  groups: Groups = {};
  constructor(
    readonly line: Line,
    public i = 0,
    /** Where what it reads began. */
    public start = i,
  ) {}
  get w(): string {
    return this.line.t[this.i]?.w ?? '';
  }
  /** The word that what is read began with, and the one before it. */
  get opener(): string {
    return this.line.t[this.start]!.w;
  }
  get last(): string {
    return this.line.t[this.start - 1]?.w ?? '';
  }
  /** Another place in the same line. */
  at(i = this.i): Place {
    return new Place(this.line, i);
  }
  get rest(): string {
    return this.line.s.slice(this.line.at[this.i]);
  }
  get before(): string {
    return this.line.s.slice(0, this.line.at[this.i]);
  }
  /** The words that have been read, and all that stands before them. */
  get said(): string {
    return this.line.s.slice(this.line.at[this.start], this.line.at[this.i]).trim();
  }
  get prior(): string {
    return this.line.s.slice(0, this.line.at[this.start]);
  }
  /** Moves over words that fit, and says which. */
  eat(source: string): string | null {
    const re = pattern(source);
    re.lastIndex = this.line.at[this.i]!;
    const m = re.exec(this.line.s);
    if (!m) return null;
    this.groups = m.groups ?? {};
    this.i = this.line.word(re.lastIndex);
    return m[0];
  }
  sees(source: string): boolean {
    const re = pattern(source);
    re.lastIndex = this.line.at[this.i]!;
    return re.test(this.line.s);
  }
  /** Whether the words right before it fit. */
  behind(source: string): boolean {
    return pattern(source, 'b').test(this.before.slice(-60));
  }
  /** Whether the words right before what has been read fit. */
  follows(source: string): boolean {
    return pattern(source, 'b').test(this.prior.slice(-60));
  }
  /** Tries something that may read a part and then give up. */
  try<T>(read: (p: Place) => T | null): T | null {
    const { i } = this;
    const found = read(this);
    if (!found) this.i = i;
    return found;
  }
}

/** Of figures or words: "1,000", "a couple of", "twenty five", "3rd", "third". */
export const numberOf = (said: string): number => {
  if (/^\d/.test(said)) return Number.parseFloat(said.replace(/,(?=\d{3})/g, '').replace(',', '.'));
  if (is(said, 'an?')) return 1;
  return said.split(' ').reduce((sum, word) => sum + (NUMBERS.get(word) ?? ORDINALS.get(word) ?? 0), 0);
};

/** A number in figures or words at a place, and the word behind it. */
export const numberAt = (t: readonly Token[], i: number): { n: number; to: number } | null => {
  const p = new Place(new Line(t.slice(i, i + 4)));
  const said = p.eat('{n}');
  return said === null ? null : { n: numberOf(said), to: i + p.i };
};
