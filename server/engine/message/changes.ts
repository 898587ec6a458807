// Orders that need no thing in the plan to be found first: the day itself, the shopping list, names and links.

import type { Moment } from '../intent/interpret.ts';
import { Line, Place } from '../intent/line.ts';
import { holds, is } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { tokens } from '../intent/tokens.ts';
import type { Op } from '../types.ts';
import { namesFrom } from './lists.ts';
import { tells, withoutTalk } from './requests.ts';
import { ofDay } from './whole.ts';

export interface Change {
  op: Op;
  title: string;
}
/** What is ordered, in the words of its sentence; null when they leave another reading. */
type Reader = (said: string) => Change[] | null;

/** The name of a thing, without what stands around it. */
const nameIn = (said = ''): string =>
  said.trim().replace(/^((the|my|our|an?|tasks?) )+|('s| task| is)$|^["']|["']$/gi, '');

const LIST = '(?:(?:the|my|our) )?(?:(?:shopping|grocery|groceries|food) )?list';
const LISTED = [
  new RegExp(`^(?:add to )?${LIST}\\s*:\\s*(.+)`, 'is'),
  new RegExp(
    `^(?:(?:add|put|stick|pop|chuck) |(?=stuff|some|more))(.+?) (?:to|on|onto) (?:${LIST}|(?:the )?(?:shopping|groceries))$`,
    'i',
  ),
];
const OUT_OF =
  /^(?:(?:(?:we|i)(?:'\w+)?|have|just|are|all|almost|nearly|run|ran|running) )*(?:out|low) (?:of|on) (.+)|^(?:there'?s )?no (.+) left$/i;
const NOT_BOUGHT =
  'time|energy|money|ideas?|battery|spoons|office|town|order|date|bed|hours|stock|school|pocket|reach|control|hands';
/** What there is no more of. */
export const outOf = (said: string): RegExpExecArray | null =>
  holds(said, NOT_BOUGHT) ? null : OUT_OF.exec(said);
/** "Add milk to the list", "shopping list: ...", "we're out of coffee", "no bread". */
const items: Reader = (said) => {
  const [, food = ''] = /^no (?:more )?(\S+)$/i.exec(said) ?? [];
  const found = [...LISTED.map((way) => way.exec(said)), outOf(said)].find(Boolean)?.slice(1).find(Boolean);
  const named = found ?? (isFood(food) ? food : '');
  const { names } = namesFrom(tokens(named), 0, true);
  if (!names[0]) return null;
  // "Add it to the list": what it is was just said
  return is(names[0], 'it|that|this|them|those|these')
    ? []
    : [{ op: { action: 'addItems', items: names }, title: 'Shopping' }];
};

const rename: Reader = (said) => {
  const [, thing, name] = /^(?:rename|change the name of) (.+?) to (.+)$/i.exec(said) ?? [];
  return name
    ? [{ op: { action: 'rename', target: nameIn(thing) }, title: nameIn(name).slice(0, 120) }]
    : null;
};

const NAMED = /^((here|here'?s|this|is|add|the|a|zoom|teams|meet|meeting|video|joining) )*(link|url)\b/i;
/** "Zoom link for the dentist: https://...", "https://... passcode 123", "remove the link from the dentist" */
const links: Reader = (said) => {
  const removed = /^(remove|delete|take|drop) (\S+ ){0,3}links?( (from|off|of|for) (.+)|$)/i.exec(said);
  if (removed) {
    const target = nameIn(removed[5]);
    return [{ op: { action: 'removeLink', target }, title: target || 'Link' }];
  }
  const [, before = '', url = '', behind = ''] = /^(.*?)((?:https?:\/\/|www\.)\S+)(.*)$/is.exec(said) ?? [];
  const [, details] = /^[\s,(;]*((meeting )?(id|passcode|password|pin|code)\b[^)]*)/i.exec(behind) ?? [];
  const [, of] = /\b(?:for|to|of) (.+)/i.exec(details ? before : `${before} ${behind}`) ?? [];
  // "Standup at 9 https://..." is no order
  if (!url || (before && !NAMED.test(before)) || (behind.trim() && !details && !of)) return null;
  const target = nameIn(of?.replace(/[\s:]+$/, ''));
  const link = url.startsWith('www') ? `https://${url}` : url;
  const more = { ...(target && { target }), ...(details && { meeting: details.trim().slice(0, 200) }) };
  return [{ op: { action: 'addLink', link, ...more }, title: target || 'Link' }];
};

/** What stands in front of a request, and behind it. */
const LEAD = '{lead}|sorry|actually|argh';
const TAIL = '[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|anymore|though|tho';

export const changesOf = (text: string, m: Moment): Change[] | null => {
  const order = withoutTalk(text, (part) => tells(part, m) && !changesOf(part, m));
  const t = tokens(order);
  const p = new Place(new Line(t));
  while (p.i < t.length && p.eat(LEAD));
  let to = t.length;
  while (to > p.i && p.at(to).behind(TAIL)) to--;
  if (to === p.i) return null;
  const day = ofDay(new Line(t.slice(p.i, to)), m);
  if (day) return [day];
  const said = order.slice(t[p.i]!.from, t[to - 1]!.to);
  for (const read of [items, links, rename]) {
    const found = read(said);
    if (found) return found;
  }
  return null;
};
