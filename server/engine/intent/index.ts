// Reading sentences: the functions the engine offers under "intent.".
//
// How a sentence is read:
// 1. `tokens.ts` makes words of it and mends slips of the pen, for finding facts only: a title is cut from the original.
// 2. `line.ts` puts the words into one line that patterns run over, and a place in it that moves on with what it reads.
// 3. `values.ts` knows days, clock times and lengths wherever they stand: tables of ways to say them.
// 4. Rules (`asides`, `rhythm`, `when`, `amounts`) say what such a value means by the words around it. Each writes its
//    fact down and takes its words out of the line; later rules see a mark. Words that hold no facts are kept out of sight.
// 5. `title.ts` makes the name of what is left, `kind.ts` says what sort of thing it is, `intent.ts` puts both together.
// 6. A message is divided into clauses first. `rewritten.ts` takes back what was taken back, `sentences.ts` cuts where
//    nobody could doubt it, `telling.ts` knows what only tells of something, `split.ts` finds where a new thought may begin, and `thoughts.ts` decides by a table of cases
//    whether what follows can stand by itself.
// A misreading is mended by a better rule, not by an exception: the sentences of the test table hold the others in place.

import { clockText, dayText } from '../days.ts';
import { minuteOf, rangeOf } from './clock.ts';
import { fromRow, reconcile } from './given.ts';
import { facts, interpret, momentOf } from './interpret.ts';
import { split } from './split.ts';
import { catFor } from './title.ts';
import { clean } from './tokens.ts';

/** The first day and the clock times of a text, for what other programs wrote. */
const read = (text: unknown, context: unknown) => {
  const m = { ...momentOf(context), given: true };
  const { facts: f } = facts(clean(text), m);
  const day = f.day?.from ?? f.due?.day ?? f.cutoff?.day ?? f.starts ?? (f.partDay ? m.today : null);
  const clue = f.at ?? f.cutoff?.clue;
  const [from, to] =
    f.at && f.end ? rangeOf(f.at, f.end, f, false) : [clue ? minuteOf(clue, f, false) : null, null];
  return {
    dates: day === null ? [] : [{ day: dayText(day) }],
    clock: { at: from === null ? null : clockText(from), end: to === null ? null : clockText(to) },
  };
};

export const intent = { split, interpret, read, reconcile, fromRow, catFor };
