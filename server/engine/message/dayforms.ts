// Changes to the day itself and to the shopping list: "plan my day", "I have to stop at 6", "add milk to the list".

import { clockText, dayText } from '../days.ts';
import { dayAt } from '../intent/dates.ts';
import { closes, isWord, phraseOn } from '../intent/facts.ts';
import { opening } from '../intent/phrases.ts';
import { timeAt } from '../intent/times.ts';
import { tokens } from '../intent/tokens.ts';
import { at } from '../intent/values.ts';
import { FOOD } from '../intent/vocabulary.en.ts';
import { type Change, type Clause, minute, namedIn, type Reader } from './naming.ts';

const DAY =
  '(?:my|the|this|today) ?(?:whole )?day|today|the rest of (?:my |the )?(?:day|today)|my (?:afternoon|evening|morning)';
const REPLAN = new RegExp(
  `${
    opening(
      `plan (?:out )?(?:the hours left|${DAY}|what(?:'s| is) left(?: of today)?)`,
      `re ?-? ?(?:plan|do|build|arrange|shuffle|organi[sz]e)(?: .{0,60})?`,
      "(?:my|the) plan (?:no longer|doesn't|does not|isn't|is not) .{0,200}",
      "(?:i'm|im|i am) (?:running )?(?:so |way |really )?(?:behind|late)(?: schedule| today| with everything)?",
      'fit (?:the rest|everything) in(?:to)? today',
    ).source
  }$`,
);
export const replan: Reader = (c) =>
  REPLAN.test(c.said.join(' ').replace(/ [.,!].*$/, ''))
    ? [{ op: { action: 'replan' }, title: 'Replan' }]
    : null;

const I_CAN =
  "(?:(?:i|i'm|im|i'll|am|can|can't|cannot|don't|won't|could|will|only|have|to|need|must|got|gotta|want|wanna|just|'ll|'m) )*";
const ENDS = new RegExp(
  `^${I_CAN}(?:${[
    '(?:work|working|stay|study|be here|free|available|time|go on|keep going|here|do (?:stuff|things|anything)) (?:only )?(?:until|till|to)',
    '(?:stop|stop work|stop working|quit|leave work|leaving work|finish|finishing|finish work|finish working|log off|clock off|be done|done|off|get off|off work|get off work|getting off)' +
      '(?: work| working)? (?:at|by|around)',
    'until|my day ends (?:at|by)',
  ].join('|')})$`,
);
const NO_MORE =
  /^(?:no|not|nothing|can't|cannot|don't)(?: (?:more|plan|want to|work|working|anything))* (?:after|past)$/;
const STARTS = new RegExp(
  `^${I_CAN}(?:${[
    '(?:wake up|woke up|waking up|get up|got up|getting up|start|started|starting|begin|be up|up)(?: only| work| working)? (?:at|by|before|around|from)',
    '(?:free|available) (?:only )?(?:from|after)',
    'my day (?:starts|begins) (?:at|around)',
  ].join('|')})$`,
);
/** "I have to stop at 6", "I start at 10 tomorrow". */
export const window: Reader = (c) => {
  if (c.said.some((w) => w === 'every' || w === 'daily' || w === 'usually' || w === 'each')) return null;
  const lead = tokens(c.text).map((x) => x.w);
  const mine =
    lead.some((w) => /^(?:i|i'm|im|i'll|my|no|only)$/.test(w)) ||
    /^(?:start(?:ing)? work|woke up|got up|done (?:at|by)|free (?:until|till|to))/.test(c.said.join(' '));
  for (let i = 1; i < Math.min(c.t.length, 12); i++) {
    const time = timeAt(c.t, i);
    if (!time || (time.bare && !closes(c.t, time.to))) continue;
    const said = c.said.slice(0, i).join(' ');
    const tonight = at(c.t, time.to) === 'tonight' ? { from: c.m.today, to: time.to + 1 } : null;
    const date = tonight ?? dayAt(c.t, /^(?:on|,)$/.test(at(c.t, time.to)) ? time.to + 1 : time.to, c.m);
    const before = namedIn(c, 0, i);
    const rest = date ? date.to : time.to;
    if (rest < c.t.length && isWord(c.t, rest)) return null;
    const plain =
      before.day === undefined
        ? said
        : said.replace(/\b(?:today|tomorrow|tonight|on \w+day|\w+day)\b ?/g, '').trim();
    const day = date?.from ?? before.day ?? c.m.today;
    if ((ENDS.test(plain) && mine) || NO_MORE.test(plain)) {
      // The day ends in its second half, unless that was said otherwise.
      const late = !time.sure && time.min >= 60 && time.min < 720 ? time.min + 720 : time.min;
      return [{ op: { action: 'dayEnd', day: dayText(day), end: clockText(late) }, title: 'Day' }];
    }
    if (STARTS.test(plain) && mine) {
      const early = time.sure || time.min < 240 || time.min >= 720 ? minute(c, time, false) : time.min;
      return [{ op: { action: 'dayStart', day: dayText(day), start: clockText(early) }, title: 'Day' }];
    }
    return null;
  }
  return null;
};

const thingsIn = (c: Clause, from: number, to: number): string[] => {
  const list: string[] = [];
  let start = from;
  for (let i = from; i <= to; i++) {
    if (i < to && !/^(?:and|,|&|\+|\n)$/.test(at(c.t, i))) continue;
    let first = start;
    while (/^(?:some|a|an|the|more|also)$/.test(at(c.t, first)) && first < i) first++;
    const name = c.t.slice(first, i);
    const text = name.map((x, k) => (k && !x.tight ? ' ' : '') + x.raw).join('');
    if (text) list.push(text.slice(0, 80));
    start = i + 1;
  }
  return list.slice(0, 40);
};
const LIST = /^(?:(?:the |my |our )?(?:shopping|grocery|groceries|food) list|(?:the |my |our )?list)$/;
/** "add milk to the list", "shopping list: ...", "we're out of coffee". */
export const items: Reader = (c) => {
  const made = (list: string[]): Change[] | null =>
    list.length ? [{ op: { action: 'addItems', items: list }, title: 'Shopping' }] : null;
  const first = c.said[0];
  if (first === 'add' || first === 'put') {
    for (let i = c.t.length - 1; i > 1; i--)
      if (/^(?:to|on|onto)$/.test(at(c.t, i)) && LIST.test(c.said.slice(i + 1).join(' ')))
        return made(thingsIn(c, 1, i));
  }
  const colon = c.said.indexOf(':');
  if (
    first === 'add' &&
    colon > 0 &&
    /^add (?:to|on) (?:the |my |our )?(?:shopping |grocery |food )?list$/.test(
      c.said.slice(0, colon).join(' '),
    )
  )
    return made(thingsIn(c, colon + 1, c.t.length));
  if (colon > 0 && LIST.test(c.said.slice(0, colon).join(' ')))
    return made(thingsIn(c, colon + 1, c.t.length));
  const out =
    /^(?:(?:we're|we are|were|we|i'm|i am|i)(?: have| are| am|'ve)? ?(?:all |almost |nearly )?)?(?:run |ran |running )?(?:out|low) (?:of|on) /.exec(
      c.said.join(' '),
    );
  if (!out || c.said.some((w) => /^(?:time|energy|money|ideas?|battery|spoons)$/.test(w))) return null;
  const named = thingsIn(c, out[0].trim().split(' ').length, c.t.length);
  // "out of office" is no shopping.
  const mine = /^(?:we|i|were)|run|ran/.test(out[0]);
  const food = phraseOn(FOOD, c.t, out[0].trim().split(' ').length) > 0;
  return (mine || food) && !c.said.some((w) => /^(?:office|town|order|date|bed|hours|stock)$/.test(w))
    ? made(named)
    : null;
};
