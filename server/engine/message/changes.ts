// Orders about the day itself, the shopping list, names and links. `orders.ts` has a way to say each; here what stands
// around the request is taken away first.

import type { Moment } from '../intent/interpret.ts';
import { Line, Place } from '../intent/line.ts';
import { is } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';
import { ORDERS } from './orders.ts';
import { tells, withoutTalk } from './requests.ts';
import { type Change, clauseOf } from './things.ts';

export type { Change } from './things.ts';

/** What stands in front of a request, and behind it. */
const LEAD = "{lead}|(good|bad) news :?|(im|i'm) (sick|ill)|sorry|({i}) (i|we)|actually|i will|argh";
const TAIL = '[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|anymore|though|tho';

export const changesOf = (text: string, m: Moment): Change[] | null => {
  const all = tokens(withoutTalk(text, (part) => tells(part, m) && !changesOf(part, m)));
  const p = new Place(new Line(all));
  while (p.i < all.length && p.eat(LEAD));
  // Behind it: "... because I'm ill", "... please"
  const why = all.findIndex((x, i) => i > p.i + 1 && is(x.w, "because|im|i'm|sorry|cos"));
  let to = why > 0 ? why : all.length;
  while (to > p.i && p.at(to).behind(TAIL)) to--;
  const t = all.slice(p.i, to);
  if (!t.length) return null;
  const c = clauseOf(t, m, text);
  for (const read of ORDERS) {
    const found = read(c);
    if (found) return found;
  }
  return null;
};
