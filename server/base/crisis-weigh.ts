// How dangerous words sound, learned from thousands of sentences that people write on a bad day and on any other
// (`crisis-said.txt`). Words, neighbours and parts of words have weights, and their sum says on which side a text stands.
// So a slip, another order or a wording that nobody thought of is understood. `npm run learn` learns the weights anew.
import { WEIGHTS } from './crisis-weights.ts';
import { saysOf } from './crisis-words.ts';

/** The name of a part, as a number: so few of them have a weight that hardly two meet. */
export const RANGE = 1 << 24;

function nameOf(part: string): number {
  let name = 2166136261;
  for (let i = 0; i < part.length; i++) name = Math.imul(name ^ part.charCodeAt(i), 16777619);
  return ((name ^ (name >>> 15)) >>> 0) % RANGE;
}

/** Small plain letters, "|" where a clause ends and "#" for a number. */
const wordsOf = (text: string): string[] =>
  text
    .toLowerCase()
    .replace(/\bod['’](?:e?d|ing)\b/g, 'overdosed')
    .replace(/ß/g, 'ss')
    .replace(/ł/g, 'l')
    .normalize('NFD')
    .replace(/[\u0300-\u036f'’‘ʼ´`]/g, '')
    .replace(/[.,;:!?()\n]+/g, ' | ')
    .replace(/\d+/g, ' # ')
    .replace(/[^a-z|#]+/g, ' ')
    .replace(/([a-z])\1{2,}/g, '$1')
    .trim()
    .split(/ +/)
    .filter(Boolean);

/** Words that stand further apart than this say nothing together. */
const AT_ONCE = 40;
const SPELT = [3, 5];

function partsOf(words: readonly string[]): number[] {
  const parts = new Set<number>();
  const add = (part: string): unknown => parts.add(nameOf(part));
  const row = ['^', ...words, '$'];
  row.forEach((word, i) => {
    add(`=${word}`);
    if (i > 0) add(`${row[i - 1]} ${word}`);
    if (i > 1) {
      add(`${row[i - 2]} * ${word}`);
      add(`${row[i - 2]} ${row[i - 1]} ${word}`);
    }
    if (i > 2) add(`${row[i - 3]} ** ${word}`);
  });
  // What the words say, whatever the language: "want", "die". Those that say nothing are passed over as well.
  const says = row.map((word) => saysOf(word)).filter((kind) => kind !== '_');
  for (const kinds of [says, says.filter((kind) => kind !== '.')]) {
    const mark = kinds === says ? '$' : '%';
    for (let i = 1; i < kinds.length; i++) {
      add(`${mark}${kinds[i - 1]}${kinds[i]}`);
      if (i > 1) add(`${mark}${kinds[i - 2]}${kinds[i - 1]}${kinds[i]}`);
      if (i > 1) add(`${mark}${kinds[i - 2]}*${kinds[i]}`);
    }
  }
  const spelt = ` ${words.join(' ')} `;
  for (const letters of SPELT)
    for (let at = 0; at + letters <= spelt.length; at++) add(`~${spelt.slice(at, at + letters)}`);
  return [...parts];
}

/** The parts of a text, in stretches that overlap by half: a cry within a long message is heard like one that stands alone. */
export function stretches(text: string): number[][] {
  const words = wordsOf(text);
  const found: number[][] = [];
  for (let from = 0; from === 0 || from + AT_ONCE / 2 < words.length; from += AT_ONCE / 2)
    found.push(partsOf(words.slice(from, from + AT_ONCE)));
  return found;
}

/** A long text has more parts, and is not more dangerous for it. */
export const sum = (parts: readonly number[], weightOf: (part: number) => number | undefined): number =>
  parts.reduce((all, part) => all + (weightOf(part) ?? 0), 0) / Math.sqrt(parts.length);

/** Weights are kept in so many steps to the whole. */
export const STEPS = 12;

/** As they are kept: for each part in their order the distance from the one before, in two or three bytes, and its weight. */
function unpack(kept: string): Map<number, number> {
  const bytes = Uint8Array.from(atob(kept), (c) => c.charCodeAt(0));
  const weights = new Map<number, number>();
  let part = 0;
  for (let at = 0; at < bytes.length; ) {
    let gap = 0;
    for (let shift = 0; ; shift += 7) {
      const byte = bytes[at++]!;
      gap |= (byte & 127) << shift;
      if (byte < 128) break;
    }
    part += gap;
    weights.set(part, (bytes[at++]! - 128) / STEPS);
  }
  return weights;
}

let weights: Map<number, number> | undefined;

/** Above zero it sounds like danger. */
export function weigh(text: string): number {
  weights ??= unpack(WEIGHTS);
  return Math.max(...stretches(text).map((parts) => sum(parts, (part) => weights?.get(part))));
}
