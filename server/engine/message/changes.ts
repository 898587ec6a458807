// Changes to what is in the plan already. The engine only says which words asked for what; the application finds
// the thing. A clause is a change only when its form leaves no other reading.
//
// `changesOf` takes away what stands around the request, then asks one reader after another; the first that finds
// something is right. Orders, sizes, moves and drops have a file each, and `things.ts` holds what they all need.

import type { Moment } from '../intent/interpret.ts';
import { Line, Place } from '../intent/line.ts';
import { tokens } from '../intent/tokens.ts';
import { dayAt } from '../intent/values.ts';
import { DROPS } from './drops.ts';
import { MOVES } from './moves.ts';
import { ORDERS } from './orders.ts';
import { tells, withoutTalk } from './requests.ts';
import { SIZES } from './sizes.ts';
import { acts, type Change, clauseOf, EDIT, type Reader, way } from './things.ts';

export type { Change } from './things.ts';

/** What only somebody who knows the plan can carry out. */
const EDITS = [
  "(?:(?:i|i'm|im|i've|ive|we|we've|have|just|already|finally) )*(?:finished|completed|done|did|took|paid|bought|sent|submitted|handed in|went to|wrote|(?:call|email|clean|wash|post|print|return|order|water|walk|book|hoover|answer)ed|(?<=already )(?!have|got|late|on|in|due)\\w+)(?: with)? (?!with |by |before |at |to |this |today|everything).+",
  '(?:mark|tick|check) .{1,80} (?:as )?(?:done|complete|finished|off)|(?:tick|ticked|check|cross|crossed) off .+',
  '(?!(?:get|have|need|must|want|let|tell|ask|check|make) )(?:\\S+ ){1,5}?(?:(?:is |are )?(?:done|finished|complete)|(?:is|are) (?:sent|paid|answered))',
  '(?!i |we )\\S+ {cant}(?: (?:do|make))? (?:{wd}|today|tomorrow).*',
  'make .{2,60} (?:shorter|longer|earlier|later|smaller|bigger)',
  'undo (?:it|that|this)|stop remind(?:ing)? me .+|add (?:an?|half an|\\d+|another) (?:hours?|minutes?) to .+',
  '.{2,60} (?:starts|ends|is|begins) (?:an?|half an|\\d+) (?:hours?|minutes?) (?:later|earlier|longer|shorter)',
].join('|');
const edits = way(EDITS, (c) =>
  (/\b(?:need|must|should|tomorrow|due)\b/.test(c.s) && !/ (?:later|earlier)$/.test(c.s)) ||
  (/(?<! as|ing) done$/.test(c.s) && acts(c)) // "call it done"
    ? null
    : EDIT,
);

const WAYS: readonly Reader[] = [...ORDERS, ...SIZES, ...MOVES, ...DROPS, edits];

/** What stands in front of a request, and behind it. */
const LEAD =
  "{lead}|(?:good|bad) news :?|(?:im|i'm) (?:sick|ill)|sorry|(?:can|could) (?:i|we)|actually|i will|argh";
const TAIL =
  '[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|yay|anymore|any|any more|any longer|after all|same time|same|at the|at|though|tho';

export function changesOf(text: string, m: Moment): Change[] | null {
  const all = tokens(withoutTalk(text, (part) => tells(part, m) && !changesOf(part, m)));
  const p = new Place(new Line(all));
  while (p.i < all.length && (p.eat(LEAD) || (!/[\p{L}\p{N}"']/u.test(p.w) && ++p.i)));
  // Behind it: "cancel everything tomorrow I'm ill", "... please"
  const why = all.findIndex((x, i) => i > p.i + 1 && /^(?:because|im|i'm|sorry|cos)$/.test(x.w));
  let to = why > 0 ? why : all.length;
  while (to > p.i && p.at(to).behind(TAIL)) to--;
  // "I'm moving the report to Friday"
  const from = p.sees("(?:i'm|im|we're) \\w+ing") ? p.i + 1 : p.i;
  const [, ends, doubled, plain] = DOING_SO.exec(all[from]?.w ?? '') ?? [];
  const verb = ends ? `${ends}e` : (doubled ?? plain);
  const t = all.slice(verb ? from : p.i, to);
  if (verb) t[0] = { ...t[0]!, w: verb };
  if (!t.length) return null;
  // "on Friday cancel the gym"
  const q = new Place(new Line(t), t[0]!.w === 'on' ? 1 : 0);
  if (dayAt(q, m)) {
    const end = q.i;
    q.eat(',');
    if (q.sees('{move}|{drop}')) t.push(...t.splice(0, q.i).slice(0, end));
  }
  const c = clauseOf(t, m, text);
  for (const read of WAYS) {
    const found = read(c);
    if (found) return found;
  }
  return null;
}
/** "Moving", "skipping", "pushing": the verb in it. */
const DOING_SO =
  /^(?:(mov|postpon|reschedul|chang)|(skip|drop|swap|scrap)[pt]|(push|shift|cancel|ditch|delay|bail|bump|shorten|extend)l?)ing$/;
