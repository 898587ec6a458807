// Orders that need no thing in the plan to be found first: the day itself, the shopping list, names and links.

import { clockText, dayText } from '../days.ts';
import { wordsFrom } from '../intent/facts.ts';
import { Place } from '../intent/line.ts';
import { phraseAt } from '../intent/phrases.ts';
import { saidBy, type Token } from '../intent/tokens.ts';
import { dayAt, time } from '../intent/values.ts';
import { FOOD } from '../intent/vocabulary.en.ts';
import { type Change, type Clause, formOf, minute, thingIn } from './things.ts';

export type Reader = (c: Clause) => Change[] | null;

const DAY =
  '(?:(?:my|the|this|today) ?(?:whole )?day|today|the rest of (?:my |the )?(?:day|today)|my (?:afternoon|evening|morning))';
const REPLAN = `(?:plan (?:out )?(?:the hours left|${DAY}|what(?:'s| is) left(?: of today)?)|re ?-? ?(?:plan|do|build|arrange|shuffle|organi[sz]e)(?: .{0,60})?|(?:my|the) plan (?:no longer|doesn't|does not|isn't|is not) .{0,200}|(?:i'm|im|i am) (?:running )?(?:so |way |really )?(?:behind|late)(?: schedule| today| with everything)?|fit (?:the rest|everything) in(?:to)? today)(?: [.,!].*)?`;
const replan: Reader = (c) => formOf(c, REPLAN) && [{ op: { action: 'replan' }, title: 'Replan' }];

const I =
  "(?:(?:i|i'm|im|i'll|am|can|can't|cannot|don't|won't|could|will|only|have|to|need|must|got|gotta|want|wanna|just) )*";
const ENDS = `${I}(?:(?:work|working|stay|study|be here|free|available|go on|keep going|here)(?: only)? (?:until|till|to)|(?:stop|quit|finish|finishing|log off|clock off|be done|done|off|leave work|get off)(?: work| working)? (?:at|by|around)|until|my day ends (?:at|by))|(?:no|not|nothing|can't|cannot|don't)(?: (?:more|plan|want to|work|working|anything))* (?:after|past)`;
const STARTS = `${I}(?:(?:wake up|woke up|waking up|get up|got up|getting up|start|started|starting|begin|be up|up)(?: only| work| working)? (?:at|by|before|around|from)|not start(?:ing)?(?: work)? (?:until|before)|(?:free|available) (?:only )?(?:from|after)|my day (?:starts|begins) (?:at|around))`;
/** "I have to stop at 6", "I start at 10 tomorrow". */
const hours: Reader = (c) => {
  if (/\b(?:every|daily|usually|each)\b/.test(c.s)) return null;
  const p = new Place(c.line);
  const head = dayAt(p, c.m);
  const mine =
    /\b(?:i|i'm|im|i'll|my|no|only)\b/i.test(c.text) ||
    p.sees('start(?:ing)? work|woke up|got up|done|free|finishing');
  const ends = mine && p.eat(ENDS);
  if (!mine || (!ends && !p.eat(STARTS))) return null;
  const hour = time(p);
  p.eat('on|,');
  const day = (p.eat('tonight') ? c.m.today : dayAt(p, c.m)?.from) ?? head?.from ?? c.m.today;
  if (!hour || /^[\p{L}\p{N}]/u.test(p.rest)) return null;
  if (ends) {
    // The day ends in its second half, unless that was said otherwise.
    const end = !hour.sure && hour.min >= 60 && hour.min < 720 ? hour.min + 720 : hour.min;
    return [{ op: { action: 'dayEnd', day: dayText(day), end: clockText(end) }, title: 'Day' }];
  }
  const start = hour.sure || hour.min < 240 || hour.min >= 720 ? minute(c, hour, false) : hour.min;
  return [{ op: { action: 'dayStart', day: dayText(day), start: clockText(start) }, title: 'Day' }];
};

const LIST = '(?:(?:the|my|our) )?(?:(?:shopping|grocery|groceries|food) )?list';
const OUT_OF =
  "(?<mine>(?:we're|we are|were|we|i'm|i am|i) (?:(?:have|are|am|all|almost|nearly) )*|(?=run |ran ))?(?:run |ran |running )?(?:out|low) (?:of|on) (?<items>.+)";
const NOT_BOUGHT = /\b(?:time|energy|money|ideas?|battery|spoons|office|town|order|date|bed|hours|stock)\b/;
/** "add milk to the list", "shopping list: ...", "we're out of coffee". */
const items: Reader = (c) => {
  const out = NOT_BOUGHT.test(c.s) ? null : formOf(c, OUT_OF);
  const found =
    formOf(c, `(?:add to )?${LIST} : (?<items>.+)`) ??
    formOf(c, `(?:add|put) (?<items>.+?) (?:to|on|onto) (?:${LIST}|(?:the )?(?:shopping|groceries))`) ??
    (out && (out.said['mine'] !== undefined || phraseAt(FOOD, wordsFrom(c.t, out.parts['items']![0]), 0))
      ? out
      : null);
  if (!found) return null;
  const [from, to] = found.parts['items']!;
  const names: Token[][] = [[]];
  for (const x of c.t.slice(from, to)) {
    if (/^(?:and|,|&|\+|\n)$/.test(x.w)) names.push([]);
    else if (names.at(-1)!.length || !/^(?:some|an?|the|more|also)$/.test(x.w)) names.at(-1)!.push(x);
  }
  const list = names.flatMap((name) => (name.length ? saidBy(name).slice(0, 80) : [])).slice(0, 40);
  return list.length ? [{ op: { action: 'addItems', items: list }, title: 'Shopping' }] : null;
};

const rename: Reader = (c) => {
  const found = formOf(c, '(?:rename|change the name of) (?<thing>.{1,80}?) to (?<name>.+)');
  const target = found && thingIn(c, found.parts['thing']!).name;
  if (!target) return null;
  const title = saidBy(c.t.slice(...found.parts['name']!)).replace(/^["']|["']$/g, '');
  return [{ op: { action: 'rename', target }, title: title.slice(0, 120) }];
};

const NAMED =
  "(?:(?:here|here's|heres|here is|this is|add|and|the|a|zoom|teams|meet|meeting|video|joining) )*(?:link|url)(?: (?<of>for|to|of))?";
const links: Reader = (c) => {
  const end = c.t.length;
  const p = new Place(c.line);
  if (p.eat('(?:remove|delete|take|drop) (?:off )?(?:the |my )?(?:\\w+ )?links?')) {
    const target = p.eat('from|off|of|for') ? thingIn(c, [p.i, end]).name : '';
    return [{ op: { action: 'removeLink', target }, title: target || 'Link' }];
  }
  const at = c.t.findIndex((x) => x.kind === 'link');
  if (at < 0) return null;
  const named = p.eat(NAMED);
  const before = named && p.groups['of'] ? thingIn(c, [p.i, at]).name : '';
  const behind = new Place(c.line, at + 1);
  const of = behind.eat('(?:is the link |link )?for') ? thingIn(c, [behind.i, end]).name : '';
  const meeting = of
    ? ''
    : saidBy(c.t.slice(at + 1))
        .replace(/^[\s,(;]+|[\s)]+$/g, '')
        .slice(0, 200);
  if ((at > 0 && !named) || (meeting && !/^(?:meeting id|id|passcode|password|pin|code)\b/i.test(meeting)))
    return null;
  const { raw } = c.t[at]!;
  const link = raw.startsWith('www') ? `https://${raw}` : raw;
  const target = before || of;
  const op = { action: 'addLink' as const, ...(target && { target }), link, ...(meeting && { meeting }) };
  return [{ op, title: target || 'Link' }];
};

export const ORDERS: readonly Reader[] = [replan, hours, items, links, rename];
