// Learns whether what stands beside something new is a thing of its own, from the messages in which people marked where each
// new thing begins (`../heard`).
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { signsOf, sumOf } from '../../server/engine/message/apart.ts';
import { fromParse } from '../../server/engine/message/parse.ts';
import { inAnyLanguage } from '../../server/engine/speech/index.ts';
import type { Message } from '../../server/engine/types.ts';
import type { Lesson } from '../lesson.ts';
import { placeOf, Weights } from '../packing.ts';
import { Parts, packed, percent } from '../parts.ts';

/**
 * A fixed day and time, so that the same messages are parsed alike on each run.
 */
const CONTEXT = { today: '2026-10-14', nowHhmm: '10:15', dateOrder: 'dmy', locale: 'en' };

/**
 * `signs` stay as text for `judge`; `parts` are their numbers for `follow`, and are replaced once
 * `read` has seen all pairs.
 */
interface Pair {
  text: string;
  apart: boolean;
  signs: string[];
  parts: Int32Array;
}
const parts = new Parts(1);

/**
 * The callback only notes the text it is handed, and its null gives no result. If it is not
 * called, the text stays as it was said.
 */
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
    // Pieces translated alone may differ in length from the whole, so their ends are scaled. With
    // lengths 10 and 30 and a whole of 50, they end at 12.5 and 50, and place 20 lies in the
    // second piece.
    return lengths.findIndex((length) => (end += (length * whole.length) / all) > place);
  };
  const { items } = fromParse(whole, CONTEXT as never) as Message;
  let from = 0;
  const places = items.map(({ evidence: { text } }) => {
    // The search goes on one letter after the last find, so two items with the same text get
    // different places.
    const at = whole.indexOf(text, from);
    from = Math.max(from, at + 1);
    return at < 0 ? -1 : pieceAt(at + text.length / 2);
  });
  return items.flatMap((item, i) => {
    const before = items[i - 1];
    // A pair teaches only if both items have an intent, neither has an `op`, and both were found
    // in the text.
    if (!before?.intent || !item.intent || before.op || item.op || places[i]! < 0 || places[i - 1]! < 0)
      return [];
    const signs = signsOf(before, item);
    return [
      {
        text: whole,
        apart: places[i] !== places[i - 1],
        signs,
        parts: Int32Array.from(signs, (sign) => parts.numberOf(placeOf(sign))),
      },
    ];
  });
}

function read(): Pair[] {
  const pairs: Pair[] = [];
  for (const locale of ['en', 'de', 'es', 'fr', 'it', 'nl', 'pl'])
    for (const line of readFileSync(join(import.meta.dirname, `../heard/${locale}.txt`), 'utf8').split(
      '\n',
    )) {
      if (line.startsWith('=')) continue;
      const said = line
        .split(/(?=\{\w+\})/)
        .map((part) => /^\{(\w+)\}(.*)/.exec(part) ?? ['', 'other', part]);
      for (let i = 0; i < said.length; i++) {
        const pieces: string[] = [];
        // Shares `i` with the outer loop: a run of neighbouring "new" parts becomes one message,
        // and any other part ends it.
        for (; said[i]?.[1] === 'new'; i++) if (said[i]![2]!.trim()) pieces.push(said[i]![2]!.trim());
        if (pieces.join(' ').split(' ').length > 3) pairs.push(...pairsIn(pieces, locale));
      }
    }
  // Must follow the last `pairsIn`, which hands out the numbers; `heard` then converts those of
  // each pair.
  parts.settle();
  for (const pair of pairs) pair.parts = parts.heard(pair.parts);
  return pairs;
}

export const lesson: Lesson<Pair> = {
  pace: { rounds: 14, settled: 7, rate: 0.08, fade: 0.00625, moved: 0.05 },
  // `read()` has to run before `parts.size` is taken, because it fills `parts`.
  read: () => ({ all: read(), size: parts.size }),
  textOf: ({ text }) => text,
  follow({ apart, parts }, slate) {
    let sum = 0;
    for (const part of parts) sum += slate.weights[part]!;
    // The truth less the predicted probability: a sum of 0 predicts 0.5, so neighbours that are
    // apart give 0.5 and others -0.5.
    const off = Number(apart) - 1 / (1 + Math.exp(-sum));
    for (const part of parts) slate.move(part, off);
  },
  pack: (weights) => packed(parts, weights),
  judge(kept, aside) {
    const weights = new Weights(kept, 1);
    // A sum above 0 means a probability above one half, which is the answer "apart".
    const right = aside.filter(({ apart, signs }) => sumOf(signs, weights) > 0 === apart);
    return `${percent(right.length, aside.length)} of neighbours told apart`;
  },
};
