// Changes to what is in the plan already. The engine only says which words asked for what; the application finds
// the thing. A clause is a change only when its form leaves no other reading.

import { clockText, dayText } from '../days.ts';
import { minuteOf } from '../intent/clock.ts';
import { factsOf, isDoing, thingAt, wordsFrom } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line, numberAt, Place } from '../intent/line.ts';
import { phraseAt, phraseIn, phrases } from '../intent/phrases.ts';
import { type Token, tokens } from '../intent/tokens.ts';
import { type Day, dayAt, length, type Time, time } from '../intent/values.ts';
import { ATTENDED, BIG, FOOD } from '../intent/vocabulary.en.ts';
import type { Op } from '../types.ts';

export interface Change {
  op?: Op;
  title: string;
  /** It changes something, but the words do not say all of it: a language model may read it. */
  unclear?: 'edit' | 'reference';
}
/** A clause as a change sees it: its words behind "please" and "can you". */
interface Clause {
  t: Token[];
  line: Line;
  s: string; // its words, a blank between them
  m: Moment;
  text: string;
}
type Reader = (c: Clause, p: Place) => Change[] | null;

const IT = /^(?:it|that|this|them|those|these|deadline|due date)$/;
const edit = (title: string): Change[] => [{ title, unclear: 'edit' }];
const reference: Change[] = [{ title: 'it', unclear: 'reference' }];
const written = (t: readonly Token[]): string => t.map((x, i) => (i && !x.tight ? ' ' : '') + x.raw).join('');

// ---- the thing, and where it goes

interface Named {
  name: string;
  day?: number;
  time?: Time;
  all: boolean;
}
const ROUND =
  "calendar|diary|schedule|about|called|named|{some}|all|every|each|tasks?|of|on|at|from|for|that|this|today|both|any|upcoming|whole|entire|with|to|until|is|are|back|forward|down|out|off|by|and|'s|[^\\w\\s\"'].*";
const ROUND_IT = `(?:${ROUND})(?=.*)`;
/** The words that name a thing, and the day and time said with it: "tomorrow's lecture", "all lectures on Friday". */
function thingIn(c: Clause, from: number, to: number): Named {
  const kept: Token[] = [];
  const found: Named = { name: '', all: false };
  const p = new Place(c.line, from);
  while (p.i < to) {
    const at = p.i;
    if (p.sees('all|every|everything')) found.all = true;
    p.eat('(?:on|from|for|at|in) (?=\\w)');
    const tonight = p.eat('tonight') ? ({ from: c.m.today, form: 'plain' } as Day) : null;
    const day = found.day === undefined ? (tonight ?? dayAt(p, c.m)) : null;
    if (day && day.until === undefined && p.i <= to) {
      found.day = day.from;
      p.eat('morning|afternoon|evening|night');
      // "skip gym today knee hurts": behind the thing and its day comes why.
      if (
        kept.some((x) => !new Place(new Line([x])).eat(ROUND)) &&
        !p.sees(ROUND) &&
        !time(new Place(c.line, p.i)) &&
        !thingAt(p)
      )
        break;
      continue;
    }
    const led = p.i > at;
    const hour = time(p);
    if (hour && p.i <= to && (!hour.bare || (led && c.t[at]!.w === 'at'))) {
      found.time = hour;
      continue;
    }
    p.i = at + 1;
    kept.push(c.t[at]!);
  }
  const inner = new Place(new Line(kept));
  while (inner.i < kept.length && inner.eat(ROUND));
  let end = kept.length;
  while (end > inner.i && new Place(inner.line, end - 1).eat(ROUND_IT)) end--;
  found.name = written(kept.slice(inner.i, end));
  return found;
}
interface Goal {
  at: number; // where "to" stands
  day?: number;
  time?: Time;
}
/** The first "to", "for" or "until" with nothing but a day and a time behind it. */
function goalIn(c: Clause, from: number, led = 'to|for|until|till|onto'): Goal | null {
  for (let i = from; i < c.t.length; i++) {
    const p = new Place(c.line, i);
    if (p.eat(led) === null) continue;
    let [day, hour]: [Day | null, Time | null] = [null, null];
    for (let last = -1; last !== p.i; ) {
      last = p.i;
      p.eat('(?:at|on|,|around)(?: |$)');
      day ??= dayAt(p, c.m);
      if (p.i === last || !hour) hour ??= time(p);
    }
    p.eat('morning|afternoon|evening|night|instead|please|now');
    // "to next week" leaves the day open.
    if ((day || hour) && /^(?:$|[^\w])/.test(p.rest))
      return { at: i, ...(day && day.until === undefined && { day: day.from }), ...(hour && { time: hour }) };
  }
  return null;
}
const minute = (c: Clause, at: Time, today: boolean): number =>
  minuteOf(at, factsOf(c.t, c.m, c.m.now), today);
const when = (thing: Named): { targetDate?: string } =>
  thing.day === undefined ? {} : { targetDate: dayText(thing.day) };
function moveOf(c: Clause, thing: Named, to: { day?: number | undefined; time?: Time | undefined }): Change {
  const op: Op = { action: 'move', target: thing.name, ...when(thing) };
  if (to.day !== undefined) op.date = dayText(to.day);
  if (to.time) op.start = clockText(minute(c, to.time, (to.day ?? thing.day) === c.m.today));
  return { op, title: thing.name };
}
const dropOf = (thing: Named): Op => ({
  action: 'drop',
  target: thing.name,
  ...when(thing),
  ...(thing.all && { all: true as const }),
});
const attends = (c: Clause, from = 0): boolean => phraseIn(ATTENDED, wordsFrom(c.t, from, 40)) !== null;
const isBig = (c: Clause, from = 0): boolean =>
  BIG.some(([table]) => phraseIn(table, wordsFrom(c.t, from, 40)) !== null);

// ---- the day itself, and the shopping list

const DAY =
  '(?:(?:my|the|this|today) ?(?:whole )?day|today|the rest of (?:my |the )?(?:day|today)|my (?:afternoon|evening|morning))';
const REPLAN = `(?:plan (?:out )?(?:the hours left|${DAY}|what(?:'s| is) left(?: of today)?)|re ?-? ?(?:plan|do|build|arrange|shuffle|organi[sz]e)(?: .{0,60})?|(?:my|the) plan (?:no longer|doesn't|does not|isn't|is not) .{0,200}|(?:i'm|im|i am) (?:running )?(?:so |way |really )?(?:behind|late)(?: schedule| today| with everything)?|fit (?:the rest|everything) in(?:to)? today)`;
const replan: Reader = (c) =>
  new RegExp(`^${REPLAN}$`).test(c.s.replace(/ [.,!].*$/, ''))
    ? [{ op: { action: 'replan' }, title: 'Replan' }]
    : null;

const I =
  "(?:(?:i|i'm|im|i'll|am|can|can't|cannot|don't|won't|could|will|only|have|to|need|must|got|gotta|want|wanna|just) )*";
const ENDS = `${I}(?:(?:work|working|stay|study|be here|free|available|go on|keep going|here)(?: only)? (?:until|till|to)|(?:stop|quit|finish|finishing|log off|clock off|be done|done|off|leave work|get off)(?: work| working)? (?:at|by|around)|until|my day ends (?:at|by))|(?:no|not|nothing|can't|cannot|don't)(?: (?:more|plan|want to|work|working|anything))* (?:after|past)`;
const STARTS = `${I}(?:(?:wake up|woke up|waking up|get up|got up|getting up|start|started|starting|begin|be up|up)(?: only| work| working)? (?:at|by|before|around|from)|(?:free|available) (?:only )?(?:from|after)|my day (?:starts|begins) (?:at|around))`;
/** "I have to stop at 6", "I start at 10 tomorrow". */
const hours: Reader = (c, p) => {
  if (/\b(?:every|daily|usually|each)\b/.test(c.s)) return null;
  const head = dayAt(p, c.m);
  const mine =
    /\b(?:i|i'm|im|i'll|my|no|only)\b/i.test(c.text) || p.sees('start(?:ing)? work|woke up|got up|done|free');
  const ends = p.eat(ENDS);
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
/** "add milk to the list", "shopping list: ...", "we're out of coffee". */
const items: Reader = (c, p) => {
  const listed = (from: number, to: number): Change[] | null => {
    const list: string[] = [];
    let name: Token[] = [];
    for (let i = from; i <= to; i++) {
      const x = c.t[i];
      if (i < to && x && !/^(?:and|,|&|\+|\n)$/.test(x.w)) {
        if (name.length || !/^(?:some|an?|the|more|also)$/.test(x.w)) name.push(x);
      } else if (name.length) {
        list.push(written(name).slice(0, 80));
        name = [];
      }
    }
    return list.length ? [{ op: { action: 'addItems', items: list.slice(0, 40) }, title: 'Shopping' }] : null;
  };
  const end = c.t.length;
  if (p.eat(`(?:add to )?${LIST} :`)) return listed(p.i, end);
  if (p.eat('add|put')) {
    const from = p.i;
    if (p.eat('.+? (?=(?:to|on|onto) )'))
      for (; p.i < end; p.i++)
        if (p.sees(`(?:to|on|onto) (?:${LIST}|(?:the )?(?:shopping|groceries))(?= $)`))
          return listed(from, p.i);
    return null;
  }
  const mine = p.eat(
    "(?:(?:we're|we are|were|we|i'm|i am|i)(?: have| are| am)? ?(?:all |almost |nearly )?)?(?:run |ran |running )?(?:out|low) (?:of|on)",
  );
  if (
    !mine ||
    /\b(?:time|energy|money|ideas?|battery|spoons|office|town|order|date|bed|hours|stock)\b/.test(c.s)
  )
    return null;
  return /^(?:we|i|were)|run|ran/.test(mine) || phraseAt(FOOD, wordsFrom(c.t, p.i), 0)
    ? listed(p.i, end)
    : null;
};

// ---- names and links

const rename: Reader = (c, p) => {
  if (!p.eat('rename|change the name of')) return null;
  const from = p.i;
  const to = c.t.findIndex((x, i) => i > from && x.w === 'to');
  const { name } = thingIn(c, from, Math.max(from, to));
  return to < 0 || to === c.t.length - 1 || !name
    ? null
    : [
        {
          op: { action: 'rename', target: name },
          title: written(c.t.slice(to + 1))
            .replace(/^["']|["']$/g, '')
            .slice(0, 120),
        },
      ];
};
const links: Reader = (c, p) => {
  if (p.eat('(?:remove|delete|take|drop) (?:off )?(?:the |my )?(?:\\w+ )?links?')) {
    const target = p.eat('from|off|of|for') ? thingIn(c, p.i, c.t.length).name : '';
    return [{ op: { action: 'removeLink', target }, title: target || 'Link' }];
  }
  const at = c.t.findIndex((x) => x.kind === 'link');
  if (at < 0) return null;
  const named = p.eat(
    "(?:(?:here|here's|heres|here is|this is|add|and|the|a|zoom|teams|meet|meeting|video|joining) )*(?:link|url)(?: (?<of>for|to|of))?",
  );
  const target = named && p.groups['of'] ? thingIn(c, p.i, at).name : '';
  const behind = new Place(c.line, at + 1);
  const of = behind.eat('(?:is the link |link )?for') ? thingIn(c, behind.i, c.t.length).name : '';
  const details = of ? '' : written(c.t.slice(at + 1)).replace(/^[\s,(;]+|[\s)]+$/g, '');
  if ((at > 0 && !named) || (details && !/^(?:meeting id|id|passcode|password|pin|code)\b/i.test(details)))
    return null;
  const { raw } = c.t[at]!;
  const name = target || of;
  return [
    {
      op: {
        action: 'addLink',
        ...(name && { target: name }),
        link: raw.startsWith('www') ? `https://${raw}` : raw,
        ...(details && { meeting: details.slice(0, 200) }),
      },
      title: name || 'Link',
    },
  ];
};

// ---- how long, by when

const sized: Reader = (c, p) => {
  // "the stats project is 5 hours in sittings of 50 minutes", "actually the report is 3 hours"
  for (let is = 1; is < c.t.length - 1; is++) {
    p.i = is;
    const should = p.eat('should be');
    if (
      !should &&
      !p.eat(
        '(?:is|takes|needs|will take|will need)(?: (?:about|around|more like|actually|now|really|probably))*',
      )
    )
      continue;
    const total = length(p);
    if (!total) continue;
    const thing = thingIn(c, 0, is);
    if (!thing.name) return null;
    if (should)
      return [{ op: { action: 'changeDuration', target: thing.name, duration: total }, title: thing.name }];
    const sitting =
      p.eat('(?:(?:in|as) )?(?:sittings?|sessions?|blocks?|chunks?) of') ||
      p.eat('in(?= .* (?:sittings?|sessions?|blocks?|chunks?))')
        ? length(p)
        : null;
    const known = /^(?:the|my) /.test(c.s) && isBig(c);
    if (!sitting && !known && !/\b(?:actually|now|longer|more like)\b|\bnot \d/.test(c.text.toLowerCase()))
      return null;
    if (/ \d+ more /.test(c.s)) return edit(thing.name); // to what is left, not in all
    if (IT.test(thing.name)) return reference;
    return [
      { op: { action: 'resize', target: thing.name, total, ...(sitting && { sitting }) }, title: thing.name },
    ];
  }
  // "shorten the study block to 30 minutes", "make the essay 2 hours"
  p.i = 0;
  const verb = p.eat('shorten|extend|lengthen|cut|make|set|reduce|trim|change');
  for (let i = 2; verb && i < c.t.length; i++) {
    p.i = i;
    const minutes = length(p);
    if (!minutes || (p.i < c.t.length && !p.eat('(?:long|instead|only|now|max)(?= $)'))) continue;
    const join = c.t[i - 1]!.w;
    const thing = thingIn(c, 1, i);
    const known =
      /^(?:the|my)$/.test(c.t[1]!.w) || attends(c, 1) || isBig(c, 1) || /shorten|extend/.test(verb);
    if (
      /^(?:for|in)$/.test(join) ||
      !thing.name ||
      !known ||
      /^(?:dinner|lunch|breakfast|tea|coffee|food|cake|bread|pancakes)$/.test(thing.name)
    )
      return null;
    if (IT.test(thing.name)) return reference;
    if (join === 'by') return edit(thing.name);
    return [{ op: { action: 'changeDuration', target: thing.name, duration: minutes }, title: thing.name }];
  }
  return null;
};
/** "the essay is now due Monday", "change the deadline of the essay to next Friday". */
const deadline: Reader = (c, p) => {
  const now =
    / (?:(?:is|are) (?:actually )?now (?:actually )?due|(?:is )?due(?= .* instead$)|(?:is|are) due(?= .* not )|(?:(?:has|was|is|got|been) )*extended (?:to|until|till)) /.exec(
      ` ${c.s}`,
    );
  const word = c.t.findIndex((x) => x.w === 'deadline');
  const changing = p.eat('change|move|extend|push|set|shift|update|postpone');
  let thing: Named;
  let k: number;
  if (now) {
    k = c.line.word(now.index + now[0].length);
    thing = thingIn(c, 0, c.line.word(now.index + 1));
  } else {
    const moved = c.t.findIndex((x, i) => i > word && /^(?:now|moved|extended|changed|pushed)$/.test(x.w));
    if (word < 0 || (!changing && moved < 0)) return null;
    const to = changing ? (goalIn(c, 1)?.at ?? -1) : moved;
    const of = /^(?:of|for|on)$/.test(c.t[word + 1]?.w ?? '');
    thing = thingIn(c, of ? word + 2 : changing ? 1 : 0, of ? (to > word ? to : c.t.length) : word);
    thing.name = thing.name.replace(/ (?:is|has|was|got)(?: been)?$/, '');
    k = to < 0 ? c.t.length : to + 1;
  }
  let day: Day | null = null;
  for (p.i = k; !day && p.i < c.t.length; p.i++) day = dayAt(p, c.m);
  if (!thing.name) return null;
  if (!day) return edit(thing.name);
  if (IT.test(thing.name)) return reference;
  return [
    {
      op: { action: 'changeDeadline', target: thing.name, deadline: dayText(day.until ?? day.from) },
      title: thing.name,
    },
  ];
};

// ---- moved and taken off

const part = (c: Clause, from: number, to: number): Clause => {
  const t = c.t.slice(from, to);
  const line = new Line(t);
  return { ...c, t, line, s: line.s.trim() };
};
const PLANNED = phrases(
  'call|study block|block|session|study session|revision|workout|laundry|cleaning|shopping|groceries|errand|reading|plan|plans|practice|run|walk|task|everything|event|all',
);
const move: Reader = (c, p) => {
  const end = c.t.length;
  if (/ from now on$/.test(c.s) && attends(c)) return edit(thingIn(c, 0, end).name); // a whole series changes
  // "dentist Thursday instead of Wednesday", "can we do the report tomorrow instead"
  const instead = c.t.findIndex((x) => x.w === 'instead');
  const did = p.eat('do|have') ? 1 : 0;
  if (instead > 0) {
    p.i = instead + 1;
    const old = p.eat('of') ? dayAt(p, c.m) : null;
    const { day, time: hour, ...thing } = thingIn(c, did, instead);
    const known =
      did || old || phraseAt(ATTENDED, wordsFrom(c.t, 0), 0) || phraseAt(PLANNED, wordsFrom(c.t, 0), 0);
    if (known && thing.name && !IT.test(thing.name) && (day !== undefined || hour))
      return [moveOf(c, old ? { ...thing, day: old.from } : thing, { day, time: hour })];
  }
  p.i = 0;
  const verb = p
    .eat(
      'move|push(?: back)?|shift|swap(?= .* (?:to|for) )|reschedule|(?:bring|pull) forward|postpone|delay|put (?:off|back)|change|switch|rebook|make(?= it )|bump|defer|(?:put|bring|take)(?= .* (?:back|forward|off) (?:to|till|until) )',
    )
    ?.trim();
  if (!verb) return swapped(c) ?? moved(c);
  const from = p.i;
  if (/\bdeadline\b/.test(c.s)) return null;
  const late = /^(?:postpone|delay|reschedule|put|defer)/.test(verb);
  // "move dentist to Thursday at 3 and gym to Friday"
  const and = c.t.findIndex((x, i) => i > from && i < end - 2 && x.w === 'and');
  if (and > 0 && goalIn(part(c, 0, and), from + 1)) {
    const rest = [...c.t.slice(0, from), ...c.t.slice(and + 1)];
    const both = [part(c, 0, and), part({ ...c, t: rest }, 0, rest.length)].map((x) =>
      move(x, new Place(x.line)),
    );
    if (both.every(Boolean)) return both.flat() as Change[];
  }
  const goal =
    goalIn(c, from + 1) ??
    (late || verb === 'make' ? goalIn(c, from + 1, verb === 'make' ? '' : 'on') : null);
  if (IT.test(c.t[from]?.w ?? '') && (goal || late || end < 7)) {
    return [{ ...(goal && moveOf(c, { name: 'it', all: false }, goal)), title: 'it', unclear: 'reference' }];
  }
  const known = attends(c, from) || isBig(c, from);
  if (!goal) {
    const thing = thingIn(c, from, end);
    const by =
      / (?:earlier|later|up|to (?:the |this )?(?:morning|afternoon|evening)|to (?:after|before) \w+|(?:back|forward|by)(?: (?:an?|one|two|\d+) \w+)?)$|\d+ (?:min|hour)/.test(
        c.s,
      );
    if (by && known) return edit(thing.name || 'it');
    if (!late || verb === 'put' || !thing.name || (verb !== 'postpone' && !known)) return null;
    return [{ op: { action: 'move', target: thing.name, ...when(thing) }, title: thing.name }];
  }
  const thing = thingIn(c, from, goal.at);
  if (!thing.name && thing.time && /^(?:my|the)$/.test(c.t[from]!.w)) return edit('it');
  if (numberAt(c.t, from)?.to === goal.at) return null; // "shift ten to six"
  if (!thing.name || /^(?:house|home|flat|apartment|out|in|abroad|country|money|furniture)$/.test(thing.name))
    return null;
  if (verb === 'change' && !goal.time && !attends(c, from)) return null;
  return [moveOf(c, thing, goal)];
};
/** "the dentist has been moved to Friday", "lecture is now at 3", "the dentist is at 4, not 3". */
/** "can't do dinner on Friday, Saturday instead" */
function swapped(c: Clause): Change[] | null {
  const cant = c.t.findIndex((x) => /^(?:can't|cant|cannot|won't|wont)$/.test(x.w));
  if (cant < 0) return null;
  const p = new Place(c.line, cant + 1);
  p.eat('(?:do|make|come|go)(?: it)?(?: to)?');
  const asks = '(?:can|could|shall) (?:we|i|you) (?:do|make|move|have) it(?: to)?|(?:what|how) about|maybe';
  const goal = goalIn(c, p.i, / instead\b/.test(c.s) ? `,|${asks}` : asks);
  const thing = thingIn(c, p.i, goal?.at ?? 0);
  return goal && thing.name ? [moveOf(c, thing, goal)] : null;
}
function moved(c: Clause): Change[] | null {
  const verb =
    /^(?<x>.{2,60}?) (?:(?:has|have|was|is|are|got|now|been) )*(?:moved|rescheduled|pushed|postponed|changed|put|brought)(?: (?:us|me|it|back|forward))*(?= (?:to|for|until|from|by|an?|\d))/.exec(
      c.s,
    );
  const they = /^(?:they|he|she|we)(?: have|'ve)? (?:moved|changed|pushed) /.exec(c.s);
  if (they) {
    const from = they[0].trim().split(' ').length;
    const goal = goalIn(c, from + 1);
    return goal && [moveOf(c, thingIn(c, from, goal.at), goal)];
  }
  const now = verb
    ? null
    : (/^(?<x>.{2,60}?) (?:is|are) now (?!due|the)/.exec(c.s) ??
      /^(?<x>.{2,60}?) (?:is|are) (?=(?:at |on )?.{1,20} (?:now|not|instead) ?.*$)/.exec(c.s));
  const found = verb ?? now;
  if (!found || (now && isDoing(wordsFrom(c.t, 0)))) return null;
  const thing = thingIn(c, 0, found.groups!['x']!.split(' ').length);
  const end = c.t.findIndex(
    (x, i) => i > 2 && /^(?:not|now|instead)$/.test(x.w) && i > found[0].trim().split(' ').length,
  );
  const rest = c.t
    .slice(found[0].trim().split(' ').length, end > 0 ? end : undefined)
    .filter((x, i, all) => i < all.length - 1 || x.w !== ',');
  const inner = part({ ...c, t: rest }, 0, rest.length);
  const goal = goalIn(inner, 0, verb ? 'to|for|until|till' : '(?:to|at|on)?');
  if (!thing.name) return null;
  if (!goal) return verb && /\d+ (?:min|hour)|an hour/.test(c.s) ? edit(thing.name) : null;
  return IT.test(thing.name) ? reference : [moveOf(c, thing, goal)];
}

const CONTRACT =
  / (?:membership|subscription|account|contract|tickets?|trial|policy|order|card|insurance|plan|debit|booking|licence|license|pass|photos?|files?|app|emails?|link|reservation|direct|intro|package|delivery|phone|newsletter|by|before|due)\b/;
/** Taking something away needs its name and nothing else: "all meetings after 3" would take too many. */
const VAGUE =
  /\b(?:after|before|for|until|during|except|but|that|which|i|we|you|rest|next|this|last|when|if|and|me)\b/i;
const drop: Reader = (c, p) => {
  const end = c.t.length;
  if (
    p.eat(
      'clear (?:my|the) (?=(?:{wd}|tomorrow) )|clear (?:off )?(?:everything (?:off|from|on) )?(?:my|the) (?:whole |entire )?(?:schedule|calendar|plans|agenda|diary|morning|afternoon|evening|day)',
    )
  ) {
    const { day } = thingIn(c, p.i, end);
    return day === undefined
      ? edit('events')
      : [{ op: dropOf({ name: 'events', day, all: true }), title: 'events' }];
  }
  if (/^cancel (?:the rest of )(?:the day|my day|today)\b/.test(c.s)) return edit('events');
  const word = p
    .eat(
      'forget(?: about)?|take(?= .* off (?:my|the) (?:list|calendar|plan|schedule|diary) )|cancel|drop|skip|delete|erase|remove|scrap|bin|ditch|bail(?: on)?|clear',
    )
    ?.trim();
  if (!word) return dropped(c, p);
  const from = p.i;
  const rest = ` ${wordsFrom(c.t, from, 60).join(' ')}`;
  if (/^ \S+ (?:is|are) /.test(rest)) return null; // "bin day is every Wednesday"
  if (from >= end || /^ (?:off|by|out|in|round|around|over|me)\b/.test(rest)) return null;
  if (IT.test(c.t[from]!.w) && end <= 5) return reference;
  // "drop the kids at school", "cancel Netflix", "remove the stain from the sofa"
  if ((word === 'drop' && / \S+ (?:at|to|off|round|with|into|in) (?!\d)/.test(rest)) || CONTRACT.test(rest))
    return null;
  const off =
    / (?:from|off) (?:(?:my|the|today's|tomorrow's) )?(?:\w+ )?(?:calendar|plan|schedule|list|diary|day|today|tomorrow)$/.exec(
      rest,
    );
  if (/ from /.test(rest) && !off) return null;
  const whole = thingIn(c, from, end);
  if (!whole.name && whole.time) return edit('it');
  const dated = whole.day !== undefined || whole.time !== undefined;
  const plain = /^(?:skip|drop|ditch|scrap)$/.test(word);
  const planned = phraseIn(PLANNED, wordsFrom(c.t, from, 40)) !== null;
  if (
    !(
      /^ ["']| task\b|^ the .*thing$/.test(rest) ||
      attends(c, from) ||
      (whole.all && dated) ||
      (planned && (dated || plain)) ||
      (isBig(c, from) && (plain || /^ (?:the|my) /.test(rest))) ||
      (plain && dated && word !== 'drop')
    )
  )
    return null;
  // One operation for each thing joined by "and" or a comma.
  const last = off ? c.t.length - off[0].trim().split(' ').length : end;
  const things: Named[] = [];
  for (let i = from, start = from; i <= last; i++) {
    if (i < last && !/^(?:and|,|&|\+)$/.test(c.t[i]!.w)) continue;
    // "skip gym today, my knee hurts": why
    if (things.length && new Place(c.line, start).sees("my|i|i'm|im|it's|its") && !attends(c, start)) break;
    const one = thingIn(c, start, i);
    if (/^(?:everything|all|plans|events?|)$/i.test(one.name)) one.name = one.all || one.name ? 'events' : '';
    if (one.name) things.push({ ...(whole.day !== undefined && { day: whole.day }), ...one });
    start = i + 1;
  }
  const sound = things.every(
    ({ name }) =>
      /^["'].*["']$/.test(name) ||
      (!VAGUE.test(name) &&
        name.split(' ').length < 7 &&
        !(
          name.includes(' ') &&
          isDoing(tokens(name).map((x) => x.w)) &&
          !phraseIn(
            ATTENDED,
            tokens(name).map((x) => x.w),
          )
        )),
  );
  if (!things.length || !sound) return edit(whole.name);
  return things.slice(0, 8).map((one) => ({ op: dropOf(one), title: one.name }));
};
/** "tomorrow's lecture is cancelled", "no lecture tomorrow", "I can't make the meeting on Thursday". */
function dropped(c: Clause, p: Place): Change[] | null {
  if (!attends(c) && !isBig(c) && !/^the \d/.test(c.s)) return null;
  const off =
    /^(.{2,80}?) (?:(?:is|are|was|got|has|have|been) )*(?:cancelled|canceled|called off|not happening|(?<= (?:is|are|was) )off)(?: .{0,30})?$/.exec(
      c.s,
    );
  if (off && !/^(?:i|we|day)\b/.test(c.s)) {
    const end = off[1]!.split(' ').length;
    const thing = thingIn(c, 0, end);
    const day = thing.day ?? thingIn(c, end, c.t.length).day ?? (thing.time && c.m.today);
    if (!thing.name) return null;
    // Without its day a whole series would go.
    return day === undefined ? edit(thing.name) : [{ op: dropOf({ ...thing, day }), title: thing.name }];
  }
  const lead = p.eat(
    "(?:i )?(?:can't|cant|cannot|can not|won't|wont|am not|i'm not|im not|not) (?:be able to )?(?:doing|having|make it to|make|go to|going to|attend|do|come to|get to|going)",
  );
  if (!lead && (/ (?:before|after|until) /.test(c.s) || !p.eat('no'))) return null;
  const thing = thingIn(c, p.i, c.t.length);
  if (!lead && thing.day === undefined) return /\bweek\b/.test(c.s) ? edit(thing.name) : null;
  if (IT.test(thing.name)) return reference;
  return thing.name ? [{ op: dropOf({ ...thing, all: false }), title: thing.name }] : null;
}

const FINISHED = new RegExp(
  `^(?:${[
    "(?:(?:i'm|im|i am|i'll|ill) )?(?:going to |gonna )?be (?:\\S+ \\S+ )?late (?:to|for) .+",
    "(?:(?:i|i'm|im|i've|ive|have|just|already|finally) )*(?:finished|completed|done with|done)(?: with)? (?!by\\b|before\\b|at\\b).+",
    '(?:mark|tick|check) .{1,80} (?:as )?(?:done|complete|finished|off)|(?:tick|check|cross) off .+',
    '(?:(?:i|just|already|finally|have) )*(?:did|called|paid|bought|sent|submitted|handed in|went to|emailed|cleaned|wrote) (?!by\\b|to\\b).+',
    '(?!get |have |need |must |want )(?:\\S+ ){1,5}(?:is |are )?(?:done|finished|complete)',
    "(?!i |we )\\S+ (?:can't|cant|cannot)(?: (?:do|make))? (?:mon|tue|wed|thu|fri|sat|sun|today|tomorrow).*",
    'make (?:the|my) .{2,60} (?:shorter|longer|earlier|later|smaller|bigger)',
    'stop remind(?:ing)? me .+|add (?:an?|half an|\\d+|another) (?:hours?|minutes?) to .+',
    '.{2,60} (?:starts|ends|is|begins) (?:an?|half an|\\d+) (?:hours?|minutes?) (?:later|earlier|longer|shorter)',
  ].join('|')})$`,
);
const edits: Reader = (c) =>
  FINISHED.test(c.s) && !/\b(?:need|must|should|tomorrow|due)\b/.test(c.s)
    ? edit(thingIn(c, 1, c.t.length).name || 'it')
    : null;

const READERS: readonly Reader[] = [replan, hours, items, links, rename, deadline, sized, move, drop, edits];
const LEAD =
  "(?:please|im sick|i'm sick|im ill|i'm ill|sorry|can i|could i|can you|could you|would you|can we|could we|i need to|i have to|i want to|i'd like to|need to|have to|let's|lets|also|and|then|so|ok|okay|oh|actually|hey|hi|just|but|i should|i must|we need to|i think i should|i'll|i will|,)";

export function changesOf(text: string, m: Moment): Change[] | null {
  const all = tokens(text);
  const p = new Place(new Line(all));
  while (p.i < all.length && (p.eat(LEAD) || (!/[\p{L}\p{N}"']/u.test(p.w) && ++p.i)));
  // "cancel everything tomorrow, I'm ill": the reason is no part of the name.
  const why = all.findIndex((x, i) => i > p.i + 1 && /^(?:because|im|i'm|sorry|cos)$/.test(x.w));
  let t = all.slice(p.i, why > 0 ? why : undefined);
  while (t.length && /^(?:[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|yay)$/.test(t.at(-1)!.w))
    t = t.slice(0, -1);
  if (t.at(-1)?.w === 'time' && t.at(-2)?.w === 'same') t = t.slice(0, -2);
  if (!t.length) return null;
  const line = new Line(t);
  const c: Clause = { t, line, s: line.s.trim(), m, text };
  for (const read of READERS) {
    const found = read(c, new Place(line));
    if (found) return found;
  }
  return null;
}
