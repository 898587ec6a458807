// A clause that points back at the one before it: "the day before each one", "after that", "afterwards".

import type { Relation } from '../types.ts';
import { words } from './phrases.ts';
import type { Token } from './tokens.ts';
import { at, spanAt } from './values.ts';

/**
 * Looked up only behind "each" or "every", to decide whether the word that follows belongs to the
 * back-reference.
 */
const ONE = words(
  'one|time|lecture|class|seminar|session|lesson|meeting|it|tutorial|lab|of|shift|practice|training|' +
    'appointment|exam|week|run|workout',
);

/** The back-reference in the words, where it begins and ends. */
export function relationOf(t: readonly Token[]): { rel: Relation; from: number; to: number } | null {
  // The first reference that fits is returned; `to` is exclusive, one past its last token.
  for (let i = 0; i < t.length; i++) {
    const word = at(t, i);
    if (word === 'afterwards' || word === 'afterward')
      return { rel: { side: 'after', days: 0, each: false }, from: i, to: i + 1 };
    if (word === 'beforehand') return { rel: { side: 'before', days: 0, each: false }, from: i, to: i + 1 };
    if (word !== 'before' && word !== 'after') continue;
    let from = i;
    let days = 0;
    const day = at(t, i - 1);
    // "call mum day before": with no article, the day counts only at the very end and with enough
    // words ahead of it. Here `i` is 3, so `from` is 2 and `days` 1.
    if (
      /^(?:day|night|week)$/.test(day) &&
      i > 2 &&
      !/^(?:the|a|one|\d.*|each|every|last|next|this)$/.test(at(t, i - 2)) &&
      at(t, i + 1) === ''
    ) {
      from = i - 1;
      days = day === 'week' ? 7 : 1;
    } else if (day === 'week' && /^(?:the|a|one)$/.test(at(t, i - 2))) {
      from = i - 2;
      days = 7;
    } else if (/^(?:day|night|evening|morning)$/.test(day) && /^(?:the|a|one)$/.test(at(t, i - 2))) {
      from = i - 2;
      days = 1;
    } else {
      // Starts farthest back, so the longest span that ends right at the side word wins. One over
      // 60 days is passed over and `days` stays 0.
      for (let back = Math.max(0, i - 4); back < i; back++) {
        const span = spanAt(t, back);
        if (span?.to === i && span.n * span.unit <= 60) {
          from = back;
          days = span.n * span.unit;
          break;
        }
      }
    }
    if (/^(?:right|straight|directly|on)$/.test(at(t, from - 1))) from--;
    const next = at(t, i + 1);
    const side = word;
    // "the day before each exam" gives `from` 0 and `to` 5; a noun not in the set stays outside.
    if (next === 'each' || next === 'every') {
      const to = ONE.has(at(t, i + 2)) ? i + 3 : i + 2;
      return { rel: { side, days, each: true }, from, to };
    }
    // "after that meeting" names something itself, so a word behind "that" rules this out.
    if (next === 'that' && !/^\p{L}/u.test(at(t, i + 2)))
      return { rel: { side, days, each: false }, from, to: i + 2 };
    if (!days && i > 0 && next === '' && /^\p{L}/u.test(at(t, i - 1)))
      return { rel: { side, days: 0, each: false }, from: i, to: i + 1 };
    // "the day before Friday" falls through here, as a word follows.
    if (days && (next === '' || /^[,.;!?]$/.test(next)))
      return { rel: { side, days, each: false }, from, to: i + 1 };
  }
  return null;
}
