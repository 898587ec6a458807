// Orders that need no thing in the plan to be found first: the day itself, the shopping list, names and links.

import { Place } from '../intent/line.ts';
import { holds, is } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { saidBy } from '../intent/tokens.ts';
import { namesFrom } from './lists.ts';
import { formOf, IT, type Reader, thingIn, way } from './things.ts';
import { ofDay } from './whole.ts';

/**
 * Reads a clause as an order whose wording is enough to carry it out: things to buy, a link to add
 * or remove, a new name. Each reader here tries its spoken patterns on the clause and answers null
 * when it is not such an order, or the changes when it is. The patterns mark the interesting words
 * as named groups, and the readers cut those words out of the clause's tokens.
 */
const LIST = '((the|my|our) )?((shopping|grocery|groceries|food) )?list';
/**
 * Three wordings with a group each: "out of coffee" fills items, "no coffee left" fills more, "no
 * coffee" fills food. "Want out of" is kept from matching.
 */
const OUT_OF =
  "(({i}|we are|were|i am|all|almost|nearly) )*(run |ran |running )?(?<!want )(out|low) (of|on) (?<items>.+)|((there's|theres|there is) )?no (?<more>.+) left|no (more )?(?<food>\\S+)";
const NOT_BOUGHT =
  'time|energy|money|ideas?|battery|spoons|office|town|order|date|bed|hours|stock|school|pocket|reach|control|hands';
/** "add milk to the list", "shopping list: ...", "we're out of coffee". */
const items: Reader = (c) => {
  // Such a word only rules out the running-out wording: "out of time" buys nothing, but a clause
  // that names the list is still read.
  const out = holds(c.s, NOT_BOUGHT) ? null : formOf(c, OUT_OF);
  const found =
    formOf(c, `(add to )?${LIST} : (?<items>.+)`) ??
    formOf(
      c,
      `((add|put|stick|pop|chuck) |(?=stuff|some|more))(?<items>.+?) (to|on|onto) (${LIST}|(the )?(shopping|groceries))`,
    ) ??
    out;
  if (!found) return null;
  const { food } = found.said;
  // "No" and a single word would fit almost anything, so that word must be a known food.
  if (food && !isFood(food)) return null;
  const [from, to] = (found.parts['items'] ?? found.parts['more'] ?? found.parts['food'])!;
  const list = namesFrom(c.t.slice(from, to), 0, true, false).names;
  // An empty list differs from null: the clause is understood as an order, yet brings no change.
  if (is(list[0], IT)) return []; // what it is was just said
  return list.length ? [{ op: { action: 'addItems', items: list }, title: 'Shopping' }] : null;
};

const RENAME = '(rename|change the name of|change(?= ["\'])) (?<thing>{x}) to (?<name>.+)';
const rename = way(RENAME, (c, { parts }) => {
  const plain = (name: string): string => name.replace(/^["']|["']$/g, '');
  const target = plain(thingIn(c, parts['thing']!));
  const title = plain(saidBy(c.t.slice(...parts['name']!))).slice(0, 120);
  // Without a target there is nothing to rename, and the clause is not taken as this order.
  return target ? [{ op: { action: 'rename', target }, title }] : null;
});

const NAMED =
  "((here|here's|heres|here is|this is|add|and|the|a|zoom|teams|meet|meeting|video|joining) )*(link|url)( (?<of>for|to|of))?";
/**
 * Removal is tried first, as it needs no address in the clause. Otherwise the thing is looked for
 * before the link ("link for standup" and the address) and then behind it ("for standup"); words
 * behind that name no thing may be meeting details.
 */
const links: Reader = (c) => {
  const end = c.t.length;
  const p = new Place(c.line);
  if (p.eat('(remove|delete|take|drop) (off )?(the |my )?(\\w+ )?links?')) {
    const target = p.eat('from|off|of|for') ? thingIn(c, [p.i, end]) : '';
    return [{ op: { action: 'removeLink', target }, title: target || 'Link' }];
  }
  const at = c.t.findIndex((x) => x.kind === 'link');
  if (at < 0) return null;
  const named = p.eat(NAMED);
  const before = named && p.groups['of'] ? thingIn(c, [p.i, at]) : '';
  const behind = new Place(c.line, at + 1);
  const of = behind.eat('(is the link |link )?for') ? thingIn(c, [behind.i, end]) : '';
  const meeting = of
    ? ''
    : saidBy(c.t.slice(at + 1))
        .replace(/^[\s,(;]+|[\s)]+$/g, '')
        .slice(0, 200);
  // Words before the link that do not introduce it, or words behind it that do not start like an
  // id or a passcode, mean the clause says something else.
  if ((at > 0 && !named) || (meeting && !/^(meeting id|id|passcode|password|pin|code)\b/i.test(meeting)))
    return null;
  const { raw } = c.t[at]!;
  const link = raw.startsWith('www') ? `https://${raw}` : raw;
  const target = before || of;
  const op = { action: 'addLink' as const, ...(target && { target }), link, ...(meeting && { meeting }) };
  return [{ op, title: target || 'Link' }];
};

export const ORDERS: readonly Reader[] = [ofDay, items, links, rename];
