// Reading one sentence: the functions the engine offers under "intent.".

import { clockText, dayText } from '../days.ts';
import { minuteOf, rangeOf } from './clock.ts';
import { fromRow, reconcile } from './given.ts';
import { facts, interpret, momentOf } from './interpret.ts';
import { split } from './split.ts';
import { catFor } from './title.ts';
import { clean } from './tokens.ts';

/** The first day and the clock times of a text, for what other programs wrote. */
function read(text: unknown, context: unknown) {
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
}

export const intent = { split, interpret, read, reconcile, fromRow, catFor };
