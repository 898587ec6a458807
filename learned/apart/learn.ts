// Learns whether what stands beside something new is a thing of its own, from the messages in `../heard`
// in which people marked where each new thing begins, and writes what `message/apart.ts` tells them apart with.
import { readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import { signsOf } from '../../server/engine/message/apart.ts';
import { fromParse } from '../../server/engine/message/parse.ts';
import { inAnyLanguage } from '../../server/engine/speech/index.ts';
import type { Message } from '../../server/engine/types.ts';

const folder = import.meta.dirname;
const CONTEXT = { today: '2026-10-14', nowHhmm: '10:15', dateOrder: 'dmy', locale: 'en' };
const ROUNDS = 14;
const RATE = 0.08;

interface Pair {
  apart: boolean;
  signs: string[];
}

const meant = (said: string, locale: string): string => {
  let english = said;
  const listen = inAnyLanguage((text: string, _context: object) => {
    english = text;
    return null;
  });
  listen(said, { locale });
  return english;
};

/** Two neighbours are apart where people marked a beginning between them. */
function pairsIn(pieces: readonly string[], locale: string): Pair[] {
  const whole = meant(pieces.join(' '), locale);
  const lengths = pieces.map((piece) => meant(piece, locale).length + 1);
  const all = lengths.reduce((sum, length) => sum + length, 0);
  const pieceAt = (place: number): number => {
    let end = 0;
    return lengths.findIndex((length) => (end += (length * whole.length) / all) > place);
  };
  const { items } = fromParse(whole, CONTEXT as never) as Message;
  let from = 0;
  const places = items.map(({ evidence: { text } }) => {
    const at = whole.indexOf(text, from);
    from = Math.max(from, at + 1);
    return at < 0 ? -1 : pieceAt(at + text.length / 2);
  });
  return items.flatMap((item, i) => {
    const before = items[i - 1];
    if (!before?.intent || !item.intent || before.op || item.op || places[i]! < 0 || places[i - 1]! < 0)
      return [];
    return [{ apart: places[i] !== places[i - 1], signs: signsOf(before, item) }];
  });
}

const pairs: Pair[] = [];
for (const locale of ['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'])
  for (const line of readFileSync(resolve(folder, `../heard/${locale}.txt`), 'utf8').split('\n')) {
    if (line.startsWith('=')) continue;
    const parts = line.split(/(?=\{\w+\})/).map((part) => /^\{(\w+)\}(.*)/.exec(part) ?? ['', 'other', part]);
    for (let i = 0; i < parts.length; i++) {
      const pieces: string[] = [];
      for (; parts[i]?.[1] === 'new'; i++) if (parts[i]![2]!.trim()) pieces.push(parts[i]![2]!.trim());
      if (pieces.join(' ').split(' ').length > 3) pairs.push(...pairsIn(pieces, locale));
    }
  }

const often = new Map<string, number>();
for (const { signs } of pairs) for (const sign of signs) often.set(sign, (often.get(sign) ?? 0) + 1);
let seed = 11;
const random = (): number => (seed = (seed * 48271) % 2147483647) / 2147483647;

function learn(from: readonly Pair[]): Map<string, number> {
  const [weights, moved] = [new Map<string, number>(), new Map<string, number>()];
  const row = from.map(({ apart, signs }) => ({
    apart,
    signs: signs.filter((sign) => often.get(sign)! > 2),
  }));
  for (let round = 0; round < ROUNDS; round++) {
    for (let i = row.length - 1; i > 0; i--) {
      const j = Math.floor(random() * (i + 1));
      [row[i], row[j]] = [row[j]!, row[i]!];
    }
    for (const { apart, signs } of row) {
      const sum = signs.reduce((all, sign) => all + (weights.get(sign) ?? 0), 0);
      const off = Number(apart) - 1 / (1 + Math.exp(-sum));
      for (const sign of signs) {
        const speed = (moved.get(sign) ?? 0.05) + off * off;
        moved.set(sign, speed);
        weights.set(sign, (weights.get(sign) ?? 0) * 0.9995 + (RATE * off) / Math.sqrt(speed));
      }
    }
  }
  return weights;
}

// How well it judges what it hasn't learned from.
const test = learn(pairs.filter((_, i) => i % 5));
const unseen = pairs.filter((_, i) => i % 5 === 0);
const right = unseen.filter(
  ({ apart, signs }) => signs.reduce((all, sign) => all + (test.get(sign) ?? 0), 0) > 0 === apart,
).length;
const kept = [...learn(pairs)].map(([sign, weight]) => [sign, Math.round(weight * 10)] as const);
const text = kept
  .filter(([sign, weight]) => weight && !/[|'\\]/.test(sign))
  .map(([sign, weight]) => `${sign}=${weight}`)
  .sort()
  .join('|');
writeFileSync(
  `${folder}/weights.ts`,
  `// Written by \`npm run learn-apart\`: change the messages, not this.\nexport const APART =\n  '${text}';\n`,
);
console.log(
  `learned from ${pairs.length} neighbours, ${Math.round((100 * right) / unseen.length)} of 100 others right`,
);
