// Orders that need no thing in the plan to be found first: the day itself, the shopping list, names and links.

import { clockText, dayText } from '../days.ts';
import { Place } from '../intent/line.ts';
import { holds, is } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { saidBy } from '../intent/tokens.ts';
import { dayAt, length, time } from '../intent/values.ts';
import { ceil, min } from '../values.ts';
import { namesFrom } from './lists.ts';
import { dayIn, formOf, IT, minute, type Reader, thingIn, way } from './things.ts';

const DAY =
  "((my|the|this|today) ?(whole )?day|today|(the )?rest of (my |the )?(day|today|afternoon|morning|evening)|today 's plan)";
const REPLAN = `((re ?)?plan (out )?(the hours (i have )?left|${DAY})|re ?plan( everything| it all| the rest)?|(re ?(do|build|arrange|jig|organi[sz]e)|(re ?)?shuffle|sort out) (${DAY}|everything|(my|the) (plan|schedule))|(my|the) plan (no longer|doesn't|does not|isn't|is not) .{0,200}|((i'm|im|i am) (running )?|running )(so |way |far |really |(half )?an hour |\\d+ \\w+ )?(behind|late)( schedule| today| with everything)?)( (again|for me|now|around|without|with|so|from)( .*)?)?`;
const replan = way(REPLAN, () => [{ op: { action: 'replan' }, title: 'Replan' }]);

// "Not until" says when the day starts, "not after" when it ends; without the "not" it is the other way round.
const ME =
  "((i|we|i'm|im|i'll|i've|ive|am|are|can|could|will|should|only|have|has|had|got|to|need|must|gotta|want|wanna|just|going|gonna|be|today) )*";
const NOT = `${ME}({not}|no|nothing)( ({i}|more|plans?|anything|work|working|up|in|on|available|free|around|here|able|start|starting|begin|do|doing|get|awake|home|back))*`;
const BUSY = '(work|working|stay|study|be here|free|available|go on|keep going|here)';
const STOP =
  '(stop|stopping|quit|finish|finishing|(log|clock|knock)(g?ing)? off|wrap up|be done|be finished|done|off|offline|out|away|leave|leave work|get off)';
const START = '(wake up|woke up|waking up|get up|got up|getting up|start|started|starting|begin|be up|up)';
const ENDS = `${NOT} (after|past)|${ME}((${BUSY} (only )?)?(until|to)|${STOP}( work| working| school| uni| for today)? (at|by|around|from)|((my )?day )?ends (at|by))`;
const STARTS = `${NOT} (until|before)|${ME}(${START}( only| work| working)? (at|by|before|around|from)|(free|available|working|work) (only )?(from|after)|my day (starts|begins) (at|around)|leave me alone until)`;
/** "I have to stop at 6", "I start at 10 tomorrow". */
const hours: Reader = (c) => {
  // "leave at 6" is about a way there; "I have to leave at 4" ends the day
  if (
    /\b(every|daily|usually|each)\b|^(wake|get) up/.test(c.s) ||
    (/^leave (at|by|around) /.test(c.s) && !/\bi\b/i.test(c.text))
  )
    return null;
  const p = new Place(c.line);
  p.eat('on');
  const head = dayAt(p, c.m);
  const starts = p.eat(STARTS);
  const ends = !starts && p.eat(ENDS);
  if (!starts && !ends) return null;
  const hour = time(p);
  p.eat('on|,');
  const day = (dayIn(p, c) ?? head)?.from ?? c.m.today;
  if (!hour || /^[\p{L}\p{N}]/u.test(p.rest)) return null;
  if (ends) {
    // The day ends in its second half, unless that was said otherwise.
    const end = !hour.sure && hour.min >= 60 && hour.min < 720 ? hour.min + 720 : hour.min;
    return [{ op: { action: 'dayEnd', day: dayText(day), end: clockText(end) }, title: 'Day' }];
  }
  // "Back at 6", said at ten
  const isOver =
    (day === c.m.today && hour.min <= (c.m.now ?? 0) && /\b(?:back|only)\b/.test(c.s)) ||
    // "Free from 5 on Thursday"
    (hour.min < 420 && /\bfree\b/.test(c.s));
  const start =
    hour.sure || hour.min < 300 || hour.min >= 720 ? minute(c, hour, false) : hour.min + (isOver ? 720 : 0);
  return [{ op: { action: 'dayStart', day: dayText(day), start: clockText(start) }, title: 'Day' }];
};

const LATER = `(running late )?((push|move|shift|put|shove) )?(everything|it all|all|${DAY}) (?=.*\\b(back|later)\\b)(back )?(by )?(?<n>.+?)( later| back)?( today)?`;
/** "Push everything back an hour": what there is begins so much later. */
const later = way(LATER, (c, { parts }) => {
  const p = new Place(c.line, parts['n']![0]);
  const by = length(p);
  // "Today an hour later to the dentist" is about that alone
  if (!by || c.m.now === null || /\b(?:to|in|for|with)\b/.test(p.rest)) return null;
  const start = clockText(min(1435, ceil((c.m.now + by) / 5) * 5));
  return [{ op: { action: 'dayStart', day: dayText(c.m.today), start }, title: 'Day' }];
});

const LIST = '((the|my|our) )?((shopping|grocery|groceries|food) )?list';
const OUT_OF =
  "(({i}|we are|were|i am|all|almost|nearly) )*(run |ran |running )?(?<!want )(out|low) (of|on) (?<items>.+)|((there's|theres|there is) )?no (?<more>.+) left|no (more )?(?<food>\\S+)";
const NOT_BOUGHT =
  'time|energy|money|ideas?|battery|spoons|office|town|order|date|bed|hours|stock|school|pocket|reach|control|hands';
/** "add milk to the list", "shopping list: ...", "we're out of coffee". */
const items: Reader = (c) => {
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
  if (food && !isFood(food)) return null;
  const [from, to] = (found.parts['items'] ?? found.parts['more'] ?? found.parts['food'])!;
  const list = namesFrom(c.t.slice(from, to), 0, true, false).names;
  if (is(list[0], IT)) return []; // what it is was just said
  return list.length ? [{ op: { action: 'addItems', items: list }, title: 'Shopping' }] : null;
};

const RENAME = '(rename|change the name of|change(?= ["\'])) (?<thing>{x}) to (?<name>.+)';
const rename = way(RENAME, (c, { parts }) => {
  const plain = (name: string): string => name.replace(/^["']|["']$/g, '');
  const target = plain(thingIn(c, parts['thing']!));
  const title = plain(saidBy(c.t.slice(...parts['name']!))).slice(0, 120);
  return target ? [{ op: { action: 'rename', target }, title }] : null;
});

const NAMED =
  "((here|here's|heres|here is|this is|add|and|the|a|zoom|teams|meet|meeting|video|joining) )*(link|url)( (?<of>for|to|of))?";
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
  if ((at > 0 && !named) || (meeting && !/^(meeting id|id|passcode|password|pin|code)\b/i.test(meeting)))
    return null;
  const { raw } = c.t[at]!;
  const link = raw.startsWith('www') ? `https://${raw}` : raw;
  const target = before || of;
  const op = { action: 'addLink' as const, ...(target && { target }), link, ...(meeting && { meeting }) };
  return [{ op, title: target || 'Link' }];
};

export const ORDERS: readonly Reader[] = [replan, hours, later, items, links, rename];
