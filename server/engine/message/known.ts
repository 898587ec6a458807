// What is said of work that stands in the plan. The page tells what that is (`Context.known`). A clause is read as a bag
// of words: the things it names, the days, times and lengths it says, and words that say what became of them, in whatever
// order a hurried person types them. What nobody can mean of known work is left to the readers of new work.

import { clockMinute, clockText, dayNumber, dayText } from '../days.ts';
import { minuteOf, rangeOf } from '../intent/clock.ts';
import { factsOf } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { Line } from '../intent/line.ts';
import { holds, is, phraseIn, singular, verbAt } from '../intent/phrases.ts';
import { isDid } from '../intent/telling.ts';
import { saidBy, type Token, tokens } from '../intent/tokens.ts';
import { DOING, FOOD } from '../intent/vocabulary.en.ts';
import type { Intent, Known, KnownOp } from '../types.ts';
import { floor, max, min } from '../values.ts';
import { askedOf, PARTS, partOf, wholeDay } from './asked.ts';
import { type Clause, clauseAt, IDLE, SENSES, type Sense, singularDay } from './clause.ts';
import { indexOf, isDay, type Named, namesIn } from './known-names.ts';

export interface Found {
  op: KnownOp;
  /** A new name. */
  title?: string;
  /** Something new that goes with it. */
  work?: Intent;
  /** The words it was said in, and those that named it. */
  said: string;
  name?: string;
}
type Made = Omit<Found, 'said' | 'name'>;

/** The words stay with who said them. */
const left = (): Made[] => [{ op: { action: 'tell', about: 'left', keys: [] } }];

interface Reader {
  known: readonly Known[];
  m: Moment;
  line: Line;
  /** What was spoken of last, and what became of it. */
  last: number[] | null;
  did: KnownOp['action'] | null;
  op?: KnownOp;
}

/** "Got milk and bread", "but they had no eggs": what is on a list already. */
const itemsIn = (
  { s, says, odd, names, from, to }: Clause,
  { known, did, op, line }: Reader,
): Made[] | null => {
  if (names.length || !odd.length) return null;
  // "Eggs, they had no bread": what the shop lacked stays on the list
  const lacked = /(?<=\S )(?:but )?(?:they|there) .*\b(?:no|out of|any)\b.*/.exec(s)?.[0] ?? '';
  const what = odd.filter((word) => !is(word, 'fridge|cupboard|enough|loads') && !lacked.includes(word));
  // "Oat milk instead of milk"
  const [, wanted = '', old = ''] =
    /^(.+) (?:not|instead of|rather than) (?:normal |regular |the )?(\S+)$/.exec(s) ?? [];
  const there = old && known.find(({ items = [] }) => items.some((item) => item.toLowerCase() === old));
  if (there) return [{ op: { action: 'got', keys: [there.key], items: [old], add: [wanted] } }];
  const said = (item: string): boolean =>
    item
      .toLowerCase()
      .split(' ')
      .some((word) => what.some((one) => singular(one) === singular(word)));
  const list = known.find(
    ({ items = [] }) =>
      what.length &&
      what.every((word) =>
        items.some((item) => item.toLowerCase().split(' ').map(singular).includes(singular(word))),
      ),
  );
  // What follows in the same breath goes on that list
  if (!list?.items) {
    if (did !== 'got' || op?.action !== 'got' || !op.add || odd.length > 4) return null;
    const words = line.t.slice(from, to).map((x) => x.w);
    if ((says.size || actsAt(line.t, from)) && !phraseIn(FOOD, words)) return null;
    op.add.push(saidBy(line.t.slice(from, to)).replace(/^(that|some|the|also) /i, ''));
    return [];
  }
  if (
    holds(
      s,
      "actually no|off|fridge|cupboard|enough|loads|got|done|bought|picked up|remove|rid|delete|(?<!(need|must|should)\\b.*)have(?! no)|don'?t need",
    ) ||
    (did === 'got' && (lacked || !says.size))
  )
    return [{ op: { action: 'got', keys: [list.key], items: list.items.filter(said) } }];
  return did === 'got' ? [] : null;
};

/** Somebody is away from work for whole days: "off sick tomorrow", "on holiday from the 20th to the 27th". */
const AWAY =
  /^((and|so|sorry|i|i'm|im|i'll|we|we're|be|am|are|will|have|still|staying|stuck|since|yesterday|got|a|think|ive|i've|with) )*((off|home) (sick|ill|work)|sick(?! note (to|for|has|needs|must|goes)\b)( note)?|covid|ill|unwell|in bed|away|out of town|on (holiday|leave|vacation)|(can't|cant|cannot|not|won't) (work(ing)?|go anywhere)|off)( |$)|\bstay(ing)? (at )?home\b/;
const AND_WHY = /^(\S+ ){1,4}?(tomorrow|\w+day|week) (because )?(i|im|i'm)\b.* (not|\w+n'?t)\b/;
/** A weekly thing for good, and not only the next time. */
const EVER =
  'from now on|any ?more|for good|never again|\\d\\S* now|quit|every week|rest of (the )?(term|semester|year)';
/** Nothing is finished or taken away on a guess, or before something else has happened. */
const UNSURE = 'i guess|idk|or not|not sure';
const HANGS = /\b(until|once|when|if|unless|pretend|as soon as)\b|^\s*(after|before) /;
/** The same, said in front: "put off the slides till the essay is done". */
const LEADS = /\b(until|till?|once|when|if|unless|after|before|as soon as) ((the|my|this|that) )?$/;
/** It is to take place all the same. */
const AGAIN = /\b(another|new|different) (day|date|time|slot)\b|\breschedule\b/;
/** What can be wanted of known work, and is done by hand. */
const BY_HAND =
  /^((can|could|you|we|please) )*(pretend|split|pause|merge|combine|reopen|untick|undo|(swap|switch)(?!.* (to|with|on)\b))\b/;

/** "Don't cancel the dentist", "I don't want to skip gym" */
const DENIED =
  /\b(not|never|don'?t|won'?t|can'?t|cannot|didn'?t|haven'?t|wouldn'?t) ((want|wanna|need|have|mean|going|gonna|to|ever|please|actually|let|me) )*(cancel|skip|drop|delete|remove|bin|scrap|ditch|clear|move|miss)/;
/** What somebody thinks, was told or wonders about has not happened, and nobody asked for it. */
const HEARSAY =
  /^can i\b|\b(thinks?|thought|might|may|maybe|perhaps|wish|told|tell|tells|wonder|wondering|hope|hoping|almost|except|apart|tried|trying|supposed|should)\b/;
/** What has gone, is done or stands elsewhere afterwards: for this each word has to be understood. */
const TAKES = 'done|miss|remove|away';

const changesIn = (c: Clause, r: Reader): Made[] | null => {
  const made = saidIn(c, r);
  const [name] = c.names;
  // "Essay 2h today, 3h tomorrow"
  if (name && c.sizes > 1 && !c.sitting && made?.length) return left();
  if (!name || !made?.some(({ op }) => is(op.action, TAKES) && !('part' in op || 'minutes' in op)))
    return made;
  if (DENIED.test(c.s)) return made.map(({ op }) => ({ op: { action: 'stay', keys: op.keys } }));
  if (!c.stray.length && !HEARSAY.test(c.s) && !/^(\S+ ){0,2}never\b/.test(c.s)) return made;
  // "Delete the photos from the dentist", "clear out the kitchen cupboard": another thing, and work of its own
  const { t } = r.line;
  const other = actsAt(t, c.from) && t.slice(c.from, name.to + 1).some(({ w }) => c.stray.includes(w));
  return other ? null : left();
};

/** What one clause says is to become of the things it names. Null when it says nothing of them, or something new. */
function saidIn(c: Clause, r: Reader): Made[] | null {
  const { s, says, when, odd } = c;
  // "Not 4 hours, more like 1"
  const like = /more like (\d+)$/.exec(s)?.[1];
  const size = like && c.size && c.size > 59 ? +like * 60 : c.size;
  const { known, m } = r;
  const has = (...senses: Sense[]): boolean => senses.some((sense) => says.has(sense));
  const named = c.names.length > 0;
  const keysOf = (of: readonly number[]): string[] => of.map((i) => known[i]!.key);
  const every = holds(s, 'all|every|each|both');
  const points =
    AGAIN.test(s) ||
    holds(s, "it|its|it's|that|they|them|one|same") ||
    (odd.length < 2 && holds(s, 'instead'));
  const goesOn = !odd.length ? points || c.pure || says.size > 0 || r.did !== null : points && odd.length < 3;
  const things = named ? c.names.map(({ of }) => of) : r.last && goesOn ? [r.last] : [];
  const first = known[things[0]?.[0] ?? -1];
  const isTask = first?.sort === 'task';
  const attended = first?.sort === 'event' || first?.sort === 'week';
  const facts = factsOf(r.line, m, m.now);
  // Said on that very day, with the hour still to come
  const soon = when.time ? minuteOf(when.time, facts, true) : (clockMinute(PARTS[partOf(s) ?? '']?.[1]) ?? 0);
  if (when.named && when.day === m.today + 7 && !m.far && soon > (m.now ?? 1440))
    when.day = when.last = m.today;
  const stands = when.on ?? dayNumber(first?.day) ?? m.today;
  // "Monday's interview to Wednesday": the one nearest to it
  if (when.named && when.on && when.day! - when.on < -3 && !has('missed')) when.last = when.day! += 7;
  const off = !named && AWAY.test(s);
  if (off && when.by) when.last = (when.day ??= m.today) + when.by - 1;
  // "Ill until Sunday" begins today
  if (off && when.day === when.last && / (until|til|till) \S+( \S+)?$/.test(s)) when.day = m.today;
  // "The essay is extended by a week": from the day it was due
  const extended =
    isTask && holds(s, 'exten(ded|sion)|renewed(?! .*passport)') && !/^renew/i.test(first.name);
  if (when.by && !when.day)
    when.last = when.day =
      ((extended || has('due')) && isTask ? (dayNumber(first.due) ?? stands) : stands) + when.by;
  const onDay = when.day ?? when.on;
  const day = onDay ? { day: dayText(onDay) } : {};
  // "Next week" leaves the day open for what has its hour.
  const open = attended && when.last !== when.day;
  const date = !when.day || open ? {} : { date: dayText(when.day) };
  const ever = c.weekly || holds(r.line.s, EVER);
  const once = open && holds(s, 'this (week|time)') && first.day;
  const on = once ? { on: first.day } : !when.on ? {} : { on: dayText(when.on) };
  // "Essay from 3 to 5" begins at 3
  const hour = isTask ? (when.from ?? when.time) : when.time;
  const isToday = (when.day ?? stands) === m.today;
  const [said, ends] = !hour
    ? []
    : when.till && !isTask
      ? rangeOf(hour, when.till, facts, isToday)
      : [minuteOf(hour, facts, isToday)];
  // Dinner at seven is moved to eight in the evening.
  const far = Math.abs((said ?? 0) - (clockMinute(first?.at) ?? said ?? 0));
  const late = hour?.sure || when.till || far < 600 ? 0 : 720;
  const at = said === undefined ? said : clockText((said + late) % 1440);
  // "The lecture ends at 11:30", "at work until four"
  const over = attended && !ends && holds(s, '(ends?|finish(es)?|over|until)( at)? (\\d+|half|quarter|noon)');
  const start = !at ? {} : over ? { till: at } : { start: at, ...(ends && { till: clockText(ends % 1440) }) };
  const dated = !!(when.day || at);
  const keys = named ? c.names.flatMap((one) => keysOf(one.of)) : [];

  const each = (
    action: KnownOp['action'] | ((thing: Known) => KnownOp['action']),
    more: object = {},
  ): Made[] =>
    things.map((of) => ({
      op: {
        action: typeof action === 'string' ? action : action(known[of[0]!]!),
        keys: keysOf(of),
        ...more,
      } as KnownOp,
    }));

  if (extended) return when.last ? each('dueOn', { deadline: dayText(when.last) }) : left();
  // "Remind me an hour before the dentist"
  const lead = /\bremind.* before\b/.test(s) && (size ?? (holds(s, 'day before') && 1440));
  if (lead && first?.at && first.day) {
    const on = dayNumber(first.day)! * 1440 + clockMinute(first.at)! - lead;
    const work: Intent = {
      kind: 'task',
      title: `${first.name} ${first.at}`,
      cat: 'Admin',
      priority: 2,
      source: s,
      startDate: dayText(floor(on / 1440)),
      onDay: true,
      at: clockText(on % 1440),
      estimateMin: 5,
    };
    return [{ op: { action: 'stay', keys: [first.key] }, work }];
  }
  // "No more physics, I dropped the class"
  if ((c.names[0]?.of.length ?? 0) > 1 && is(r.did ?? '', 'remove') && !dated) return [];
  // "Two hours of Kant behind me, six to go"
  if (!named && r.did === 'done' && (holds(s, 'to go') || (c.joint === 'and' && is(s, '(the |my )\\w+'))))
    return [];
  // "45 min on taxes just now", "two hours of Kant behind me"
  if (named && size && isTask && when.day && !says.size && !has('done'))
    return when.day === m.today && !odd.length ? each('first') : left();
  if (named && size && !dated && holds(s, 'behind me|just now|so far|last night|into'))
    return each('done', { minutes: size });
  // "Took all my pills" is ticked nowhere
  if (first?.sort === 'routine' && has('done') && holds(s, 'all|many|whole|lots?|loads?|pack(et)?|bottle'))
    return left();
  // "Meds ✅"
  if (named && /[✅✔☑]/u.test(c.end)) return each('done');
  const asked =
    askedOf(c, keys, at, first) ??
    (c.joint === 'so' && !named && things.length ? null : wholeDay(c, keys, m));
  // "Essay: nothing tomorrow", "Jonas from here, rest off": not the whole day, and not what was named last
  if (
    !named &&
    (asked ? asked.action === 'lighten' && c.joint === ':' : things.length > 0 && /^(the )?rest\b/.test(s))
  )
    // "A bit of the kitchen, rest tomorrow"
    return r.did === 'stay' && when.day ? each('put', date) : left();
  if (asked) return [{ op: asked }];
  if (named && (BY_HAND.test(s) || /\b(could|might) (?!i|we|you)/.test(s))) return left();
  // "Jonas did it" tells who, and "today or tomorrow" belongs to the question before it.
  if (!named && r.did === 'tell' && (c.pure || c.joint === 'or' || c.end === 'or')) return [];
  if (named && size && /^((please|can|could|you) )*add\b/.test(s))
    return each('size', { total: size, more: true });
  // "Rent, don't let me forget", "remind me about the rent tonight"
  if (
    named &&
    !odd.length &&
    holds(s, "(me|not|\\w+n'?t) forget|remind me") &&
    (isTask || !dated) &&
    (/me (about|of)\b/.test(s) || c.names[0]!.whole || !startsNew(r.line.t, c))
  )
    return each(dated && !attended ? 'put' : 'stay', { ...date, ...start });
  // "Wed lab 14-17" is a lab of its own
  if (when.till && !says.size && (things.some((of) => of.length > 1) || (when.on && first?.sort === 'week')))
    return null;
  if (over && named && odd.length < 2)
    return each('put', { ...on, ...date, ...start, ...(ever && { all: true }) });
  if (NEW.test(s) || (named && !holds(s, 'forward') && startsNew(r.line.t, c))) return null;
  const often = c.weekly || holds(s, 'every|(dai|week|month)ly|times a');
  const away = off && !has('skip');
  if (when.day && (away || (!named && r.did === 'dayOff' && !odd.length && !has('skip'))))
    return [
      {
        op: {
          action: 'dayOff',
          keys: [],
          day: dayText(when.on ?? when.day),
          last: dayText(when.last ?? when.day!),
        },
      },
    ];
  if (!named && r.did && is(s, '(({i}|for) )+this (week|time|once)|every week')) return [];
  if (is(s, '(please )?undo( (it|that|this|please|the last (one|thing|change)))*'))
    return [{ op: { action: 'undo', keys: [] } }];
  // "Football is Tuesdays at 7 now", "gym only Mondays"
  if (
    named &&
    ever &&
    /week|goal/.test(first!.sort) &&
    when.named &&
    !has('off', 'skip', 'not', 'bin') &&
    (!c.weekly || has('move') || holds(s, "is|{i}|from|for good|'s"))
  )
    return each('put', { days: [dayText(when.day!)], ...start });
  // "Gym on Tuesday and Thursday": its days from now on
  if (
    !named &&
    !odd.length &&
    c.joint === 'and' &&
    when.named &&
    first?.sort === 'week' &&
    r.op?.action === 'put'
  ) {
    (r.op.days ??= [r.op.date!]).push(dayText(when.day!));
    return [];
  }
  const shop =
    !named && holds(s, 'got (everything|it all|all of it)')
      ? known.find(({ items }) => items?.length)
      : first?.items?.length && holds(s, 'except|apart from|but not|without')
        ? first
        : undefined;
  // "Got everything except eggs"
  const there = shop?.items?.filter((item) => !s.includes(singular(item.toLowerCase()))) ?? [];
  if (shop)
    return there.length < shop.items!.length
      ? [{ op: { action: 'got', keys: [shop.key], items: there } }]
      : [{ op: { action: 'done', keys: [shop.key] } }];
  // "Not going to the gym, meeting a friend" says why
  if (!named && !dated && is(r.did ?? '', 'miss|away|remove') && /^(i'?m )?\w+ing\b/.test(s)) return [];
  // "Done and handed in"
  if (!named && r.did === 'done' && odd.length && odd.every(isDid) && !dated) return [];
  // "Delete the 4 pm", "cancel the 4 pm call": by its hour
  if (!named && at && holds(s, 'delete|remove|cancel|skip') && !says.has('move')) {
    const on = dayText(when.day ?? m.today);
    const there = known.filter((one) => one.at === at && (one.day ?? on) === on);
    const keys = there.map(({ key }) => key);
    if (odd.every((word) => there.some(({ name }) => name.toLowerCase().includes(word))))
      return there.length ? [{ op: { action: 'miss', keys, ...day } }] : left();
  }
  const got = itemsIn(c, r);
  if (got) return got;
  if (!things.length) {
    // "done", "move it to Friday", and nothing was spoken of
    if (
      odd.length ||
      !c.alone ||
      holds(s, 'nothing|never|bed|for (today|now|the day)') ||
      !(has('done') || (has('move') && dated && holds(s, 'it|that|this')))
    )
      return null;
    return [
      { op: has('done') ? { action: 'done', keys: [] } : { action: 'put', keys: [], ...date, ...start } },
    ];
  }
  const renamed = /(\S+) not (\S+)/.exec(s);
  const old = renamed && first!.name.split(' ').find((word) => word.toLowerCase() === renamed[2]);
  if (old)
    return [
      { op: { action: 'call', keys: keysOf(things[0]!) }, title: first!.name.replace(old, renamed![1]!) },
    ];

  const put = (more: object = {}): Made[] =>
    each('put', { ...on, ...date, ...start, ...(ever && { all: true }), ...more });
  const all = every ? { all: true as const } : {};
  const stay = (): Made[] => each('stay');
  const not = has('not', 'cant') || holds(s, 'too much');
  if (often && !has('off', 'skip', 'done', 'bin')) return null;
  // "The kitchen after the seminar"
  const [, other] = c.names;
  const side = /\b(after|before)(?: (?:the|my))?$/.exec(
    r.line.t
      .slice(other ? c.names[0]!.to : c.from, (other ?? c.names[0])?.from ?? c.from)
      .map((x) => x.w)
      .join(' '),
  )?.[1];
  const anchor = side && other && known[other.of[0]!];
  // "Not the groceries today. Tomorrow after the dentist"
  const then = named && r.did && /^(\S+ )?(after|before) (the |my )?\S+$/.test(s) && known[r.last?.[0] ?? -1];
  const beside = (keys: string[], { at, day }: Known, after: boolean): Made[] => [
    {
      op: {
        action: 'put',
        keys,
        date: date.date ?? day!,
        ...(after && { after: clockText(min(1380, clockMinute(at)! + 60)) }),
      },
    },
  ];
  if (then && then.sort === 'task' && first!.at && first!.day)
    return beside([then.key], first!, holds(s, 'after'));
  // "Go after the dentist": what goes there, it isn't said here
  if (side && !other && attended && !odd.length && has('do', 'move')) return left();
  if (anchor && isTask && anchor.at && anchor.day && !has('not', 'cant', 'done'))
    return beside(keysOf(things[0]!), anchor, side === 'after');
  // "Put the laundry before the groceries"
  if (anchor && isTask && anchor.sort === 'task' && !dated && !has('done', 'not'))
    return [{ op: { action: 'first', keys: keysOf(things[side === 'after' ? 1 : 0]!) } }];
  // Nobody has been to what is still to come
  const yet =
    attended && !!first!.day && dayNumber(first!.day)! > m.today && !holds(s, 'earl(y|ier)|this morning');
  const done =
    (has('done') &&
      !yet &&
      !(first!.sort === 'goal' && holds(s, 'bought')) &&
      !(attended && holds(s, 'paid'))) ||
    (!!first!.items?.length &&
      is(s, "(i |i've |just |finally )*(got|did|done|have|had) (all )?(the |my )?\\w+")) ||
    (has('called') && /^(call|reply|write|email|text|message|ring|tell|ask)\b/i.test(first!.name)) ||
    holds(s, "(have|had|i've|ive|is|are|am) finish") ||
    (first!.sort === 'routine' && holds(s, 'had')) ||
    (isTask && /('s| is| are) (in|over)$|\bgone (out|in|off|through)\b/.test(s));
  const ahead = when.day && when.day > m.today;
  const before = r.line.s.slice(r.line.at[c.from], r.line.at[c.names[0]?.from ?? c.from]);
  // "Essay tomorrow, I can't look at it any more": why, behind the day it goes to
  if (ahead && isTask && named && !done && AND_WHY.test(s)) return put();
  if (
    (done || has('off', 'skip', 'bin')) &&
    ((named && HANGS.test(s) && !dated) || (holds(r.line.s, UNSURE) && !/\?/.test(r.line.s)))
  )
    return left();
  if (done && LEADS.test(r.line.s.slice(0, max(0, r.line.s.indexOf(s.trim()))))) return left();
  // "That's an hour off it"
  if (size && isTask && has('off')) return each('size', { total: -size, more: true });
  if (size && !attended && holds(s, 'left|to go') && !at) return each('size', { total: size });
  if (
    done &&
    (holds(s, 'most|almost|nearly|thirds?|quarters?|part|partly') ||
      // "A bit of the kitchen"
      (named && !size && /(?<!all|rid|out|whole|done) of (the |my )?$/.test(before)) ||
      (isTask && holds(s, '(one|some|couple|few) of')))
  )
    return stay();
  if (isTask && has('due') && at && !when.day && named) return each('first');
  // "Essay soz psych due 29 Jan", where the known one is on Kant
  if (has('due') && when.last && named && c.stray.includes(r.line.t[c.names[0]!.to]?.w ?? '')) return null;
  if (has('due') && when.last && !attended)
    return each('dueOn', { deadline: dayText(when.last ?? when.day!) });
  if (
    done &&
    !size &&
    isTask &&
    !/\d of\b/.test(s) &&
    /^\d/.test(r.line.t[(c.names[0]?.from ?? 0) - 1]?.w ?? '')
  )
    return stay();
  // "Dropped the bike off, it's ready Tuesday"
  if (done && ahead && isTask && has('off')) return [...each('done'), ...left()];
  if (done && !not && !has('missed') && !ahead && !holds(s, '({i}|get) to')) {
    const of = /(\d+)\D* of (?:\w+ )?(\d+)\b/.exec(s); // "did 2 of 6 problems"
    const part = of ? +of[1]! / +of[2]! : holds(s, 'half') ? 0.5 : 0;
    if (!size && part > 0 && part < 1) return each('done', { part });
    return each('done', {
      ...(size && !/\btook\b.*\bdone\b|\bdone\b.*\btook\b/.test(s) && { minutes: size }),
    }); // "took 10 min, done"
  }
  if (has('start') && /\b(started|began|begun|made)\b/.test(s) && !dated) return stay();
  // "Get rid of it, I never do it"
  if (!named && not && is(r.did ?? '', 'remove|miss')) return [];
  if (
    named &&
    !size &&
    holds(s, 'half(way)? (clean|there|through|full|empty|written)|halfway|(read|wrote) half')
  )
    return each('done', { part: 0.5 });
  // "meds taken. at 10.", "so I don't need to write"
  // but "done, just need to post it" goes on
  if (!named && r.did === 'done' && !says.size) return actsFrom(r.line.t, c) ? null : [];
  if (size && holds(s, 'later|back|earlier|forward'))
    return put({ by: holds(s, 'earlier|forward') ? -size : size });
  if (size && !dated && odd.length < 3) {
    // "An hour on the essay" is wanted now, "slides 2h" says how long they are
    if (named && !odd.length && !says.size && (isTask || first!.sort === 'goal'))
      return isTask &&
        !/\d|hour|half|for/.test(saidBy(r.line.t.slice(c.from, c.names[0]!.from))) &&
        !holds(s, 'for')
        ? each('size', { total: size })
        : each('first');
    if (
      /\b(more (h|m)|(hours?|minutes?) more(?! like)|another|extra|on top)/.test(s) &&
      !/^(i|we)\b|\bonly\b/.test(s)
    )
      return each('size', { total: size, more: true });
    if (named && !has('size') && /^((i'?ll|let me|just|now|then|ok) )*(do|start|work on) .*\bfor\b/.test(s))
      return each('first');
    if (has('size', 'not') || (has('do') && named) || holds(s, 'is|are|still|only'))
      return each('size', { total: size, ...(c.sitting && { sitting: c.sitting }) });
  }
  // "Don't book the tickets, Ana did"
  if (
    /^((so|and|ok|actually) )*(i (?=\S+ (need|have) to ))?(don'?t|do not) ((need|have) to )?(?!let|do|want|think|know|move|cancel|skip)/.test(
      s,
    ) &&
    named &&
    isTask &&
    !dated
  )
    return each('remove');
  if (
    has('start', 'do') &&
    !not &&
    !attended &&
    /(?<! (is|are) .*)\b(now|asap|today no matter what)$/.test(s) &&
    named
  )
    return each('first');
  if (has('keep') && !has('start') && !has('size')) return stay();
  // "Mum can't be reached before 7"
  if ((named ? isTask : attended) && not && at && holds(s, 'before|until|till?')) return put();
  if (holds(s, 'forget .*for (now|a bit)')) return each('away', day);
  if (/\bcan go\b(?! (on|in|to)\b)/.test(s) || has('bin'))
    // "Delete my runs this week" takes them off it, and no more
    return each(
      attended && !(has('bin') && every) && !(ever && !dated)
        ? 'miss'
        : (dated || when.on) && named
          ? 'away'
          : 'remove',
      day,
    );
  if (has('missed') && attended && when.on && has('do', 'move')) return put({ again: true });
  if (has('missed')) return stay();
  // "Ana can't do Friday": when else is asked
  const who = named && r.line.t[c.names[0]!.from]!.w;
  if (who && has('cant') && s.includes(`${who} can`) && / with /.test(first!.name)) return each('put');
  // "Can't do the tax until Friday"
  if (not && isTask && dated && odd.length < 3 && /\b(un)?till? \S+$/.test(s)) return put();
  const part = partOf(s);
  if (
    part &&
    !at &&
    !not &&
    (has('move', 'do') || /lunch|dinner/.test(part) || /\bnow$/.test(s)) &&
    odd.length < 3
  )
    return put({ after: PARTS[part]![0] });
  if (not && when.on && (dated || has('cant')) && odd.length < 4 && !has('off', 'skip')) return put(); // "can't do yoga today, maybe tomorrow"

  const no = /\bno (more |\w+day )?$|^(. )?not $/.test(before);
  const gone =
    has('off', 'skip') ||
    no ||
    (attended && holds(s, 'closed|shut|(takes|covers|covering) my')) ||
    (not && ever && !has('due', 'size')) ||
    (has('not') && first!.sort === 'week' && when.on && !dated) ||
    (not && attended && (has('do') || /\bon\b|\bat\b/.test(s)));
  // "Can't do Monday for the optician, need another day"
  if ((gone || !named) && first!.sort === 'event' && AGAIN.test(s)) return each('put');
  if (gone && odd.length < 5) {
    const last = when.last && when.last !== when.day && { last: dayText(when.last) };
    // "Football is cancelled until November"
    const back = attended && when.day! > m.today && /\b(un)?till?\b/.test(s);
    return each(
      ({ sort }) =>
        /event|week|routine/.test(sort) && !(ever && !dated && sort === 'week')
          ? 'miss'
          : (dated || sort === 'goal') && !(sort === 'goal' && holds(s, 'drop|ditch'))
            ? 'away'
            : 'remove',
      {
        ...(back ? { day: dayText(m.today), last: dayText(when.day! - 1) } : { ...day, ...last }),
        ...all,
      },
    );
  }
  const moves =
    has('move', 'later') ||
    (has('do', 'start') && !not && (/task|event/.test(first!.sort) || /^(can|could|let'?s) /.test(s))) ||
    /\bnow\b|\bwill be\b|\b(want|need)s? (me|us)\b|\bbe (at|on|next|tom|mon|tue|wed|thu|fri|sat|sun)/.test(
      s,
    ) ||
    (attended && !!at && (when.day ?? stands) === stands && holds(s, 'is|starts?|begins')); // "the seminar is at 3 today"
  if (moves && (dated || (attended && has('later'))) && odd.length < 3) return put();
  // "The landlord thing is moved": to when is asked
  if (
    attended &&
    named &&
    !not &&
    holds(s, 'moved|rescheduled?|postponed|shifted|pushed|swapped') &&
    odd.length < 2
  )
    return put();
  if (isTask && when.on && !dated) return each('away', { day: dayText(when.on) });
  // "Football 7pm this week", "football and dentist tomorrow?"
  if (named && attended && !odd.length && !says.size) {
    if (at && (once || !when.day || when.day === stands)) return put();
    if (!at && when.day === dayNumber(first.day)) return stay();
  }
  if (has('later') && !dated && holds(s, '(un)?till?')) return null; // "postpone the slides until the essay is done"
  if (has('later') || (not && (has('do') || (dated && !odd.length)))) return each('away', day);
  if (not && !dated && odd.length < 2) return stay();
  // "Laundry Thursday", "physics next"
  if (named && isTask && things.length === 1 && c.end !== ':') {
    // "Do the laundry", "put Kant first"
    if (!dated && !odd.length && !size && /^(\w+ to )?(do|finish|start|put|work on)\b/.test(s))
      return each('first');
    if (!says.size && /\b(next|first)$/.test(s) && odd.length < 2) return each('first');
    // A name and a day behind its deadline, perhaps another thing; "essay on Friday I have to" leads on to something else
    if (!says.size && dated && !odd.length)
      return (first.due && date.date && date.date > first.due) || holds(s, 'i (have|need|must|should)')
        ? left()
        : c.end === 'i'
          ? stay()
          : put();
  }
  if (named || odd.length || !(r.did || is(c.joint, 'so|→'))) return null;
  return dated ? (c.pure ? put() : null) : [];
}

/** It begins with something else to do, or says to think of something. */
const NEW =
  /https?:|www\.|\blinks?\b|(?<!^(skip|cancel|delete|mute|no) .*)\bremind(?! me (about|of) the )|\balarm\b|\bforget\b(?! (about )?(it|the|my)\b)|\b(get there|to get to|leave for)\b|\bdrop\b.*\b(with|at|by|off|to|from)\b|^(drop|take|pick|get) (by|up|in)\b|^(take|bring|drive|walk) \w+ to\b|\ban? (new(?! (time|date|slot|appointment))|extra|another) \w+/;
const startsNew = (t: readonly Token[], c: Clause): boolean => {
  // "An essay on genes", where the known one is on Kant
  const { from, to } = c.names[0]!;
  const about = to + (is(`${t[to]?.w} ${t[to + 1]?.w}`, '(for|about) (the|my|our)') ? 2 : 1);
  if (is(t[to]?.w, 'on|about|for|of') && c.odd.includes(t[about]?.w ?? '')) return true;
  // "After the seminar go to the library"
  if (
    is(t[from - (is(t[from - 1]?.w, 'the|my') ? 2 : 1)]?.w, 'after|before') &&
    (t[to]?.w === 'go' || actsAt(t, to))
  )
    return true;
  const i = headOf(t, c);
  return (
    i < from &&
    !is(`${t[i]!.w} ${t[i + 1]!.w}`, '(work|got) .*|call off') &&
    actsAt(t, i) &&
    !t.slice(i, from).some(isSense)
  );
};
const headOf = (t: readonly Token[], { from, to }: Clause): number => {
  let i = from;
  while (i < to && IDLE.has(t[i]!.w)) i++;
  return i;
};
const actsFrom = (t: readonly Token[], c: Clause): boolean => actsAt(t, headOf(t, c));

const SEAM = /^([.;!?,:()+&→\n]|\p{Extended_Pictographic}|and|or|but|oh|so)$/u;
/** "An hour and a half" is one length. */
const parts = (t: readonly Token[], i: number): boolean =>
  (SEAM.test(t[i]!.w) ||
    (t[i]!.w === 'then' && !SEAM.test(t[i - 1]!.w) && !is(t[i + 1]?.w, '\\W?|instead'))) &&
  !/^(: (today|tonight|tomorrow|\w+day) |and a (half|quarter)|so (much|many|little|far|long|bad|tired|\w+ing))\b/.test(
    `${t[i]!.w} ${t[i + 1]?.w} ${t[i + 2]?.w} `,
  );
/** It says how known work is, and asks for nothing: "laundry's in the machine". */
const IS = /(?:\b(?:went|is|are|was|were|has|had|keeps?|rang|called|takes|taking|sucks)\b|(?<!day)'s )/;

/** "ok", "no wait", "food first": beside things that are wanted next. */
const TALK = '(({i}|okay|ugh|right) ?)+(\\w+ first)?';

const isSense = (x: Token): boolean => SENSES.has(x.w);
const actsAt = (t: readonly Token[], i: number): boolean =>
  verbAt(DOING, [t[i]?.w ?? '', t[i + 1]?.w ?? ''], 0) > 0;

/** Where a clause about several things parts: "cancel gym keep mum kitchen can rot, buy milk". */
const parted = (t: readonly Token[], from: number, to: number, names: readonly Named[]): number[] => {
  const cuts = [from];
  const here = names.filter((one) => one.from >= from && one.from < to);
  // "Drop the bike off on the way to work" is one errand
  if (NEW.test(saidBy(t.slice(from, to)).toLowerCase())) return cuts;
  if (t.slice(from, to).some((x, i) => x.w === 'same' && t[from + i + 2]?.w === 'as')) return cuts;
  here.forEach((name, i) => {
    const last = here[i - 1];
    if (!last || name.of.join() === last.of.join()) return;
    const between = t.slice(last.to, name.from);
    const led = between.findLastIndex(isSense);
    if (between.some(({ w }) => /^\d/.test(w) || isDay(w))) {
      cuts.push(led >= 0 ? last.to + led : name.from);
      return;
    }
    const verbFirst = t.slice(cuts.at(-1)!, last.from).some(isSense);
    if (verbFirst && led >= 0) cuts.push(last.to + led);
    else if (led >= 0 || (verbFirst && t.slice(name.to, here[i + 1]?.from ?? to).some(isSense)))
      cuts.push(name.from);
  });
  // Something else to do begins: "skip gym today buy milk", "washed up now I need to hoover"
  const end = here.at(-1)?.to ?? to;
  for (let i = end + 1; i < to - 1; i++)
    if (
      (to - i > 4 && is(`${t[i]!.w} ${t[i + 1]!.w}`, 'i (need|have|must|gotta)')) ||
      (actsAt(t, i) &&
        !isSense(t[i]!) &&
        !is(t[i - 1]!.w, "{i}|{some}|not|never|they|he|she|cannot|\\w+n'?t"))
    ) {
      cuts.push(i);
      break;
    }
  return cuts;
};

/** The clauses that change what is known or ask about it, and the words that are left. */
export const knownIn = (
  given: string,
  known: readonly Known[],
  m: Moment,
): { found: Found[]; rest: string; carry: number | null } => {
  const t = tokens(given).map(singularDay);
  const line = new Line(t);
  const names = namesIn(t, known, indexOf(known));
  const clauses: Clause[] = [];
  for (let from = 0; from < t.length; ) {
    let to = from + 1;
    while (to < t.length && (!parts(t, to) || names.some((one) => one.from < to && one.to > to))) to++;
    while (from < to && SEAM.test(t[from]!.w)) from++;
    const cuts = [...parted(t, from, to, names), to];
    for (let i = 1; i < cuts.length; i++)
      if (cuts[i]! > cuts[i - 1]!) clauses.push(clauseAt(line, cuts[i - 1]!, cuts[i]!, names, m));
    from = to;
  }
  for (const c of clauses) c.alone = clauses.length === 1;
  const r: Reader = { known, m, line, last: null, did: null };
  const keysOf = ({ of }: Named): string[] => of.map((i) => known[i]!.key);
  const isBare = (c: Clause | undefined): c is Clause =>
    !!c?.names.length && !c.odd.length && !c.says.size && !c.size && !/ (to|on)$/.test(c.s);
  const hasWhen = ({ when }: Clause): boolean => !!(when.day || when.on || when.time);
  const daysOf = ({ when: { day, last } }: Clause): object => ({
    day: dayText(day!),
    ...(last && last !== day && { last: dayText(last) }),
  });
  const joined = (c: Clause | undefined): boolean => !!c && is(c.joint, 'and|or|,|\\+|&');
  /** "Cancel the dentist and gym", "dentist and gym are off": what is only named goes with its neighbour. */
  const along = (c: Clause, from: Made[] | null | undefined): Made[] | null => {
    const op = from?.[0]?.op;
    if (!op || !is(op.action, `done|stay|away|miss|remove|put|dueOn${hasWhen(c) ? '' : '|first'}`))
      return null;
    const day = c.when.day && dayText(c.when.day);
    const at =
      c.when.time && clockText(minuteOf(c.when.time, factsOf(line, m, m.now), c.when.day === m.today));
    const { date, start, till, on, ...same } = op as Extract<KnownOp, { action: 'put' }>;
    const own: object =
      op.action !== 'put'
        ? op.action === 'dueOn' || !day
          ? {}
          : daysOf(c)
        : hasWhen(c)
          ? { ...(day && { date: day }), ...(at && { start: at }) }
          : { date, start, till, on };
    return c.names.map((name) => ({ op: { ...same, ...own, keys: keysOf(name) } as KnownOp }));
  };
  // "Put physics and slides on Sunday"
  clauses.forEach((c, i) => {
    const next = clauses[i + 1];
    if (
      c.names.length &&
      /move|bin/.test([...c.says].join()) &&
      !hasWhen(c) &&
      next?.joint === 'and' &&
      next.names.length
    )
      if (!next.says.size || next.when.on) Object.assign(c.when, next.when);
  });
  const made = clauses.map((c, i) => {
    const before = i ? clauses[i - 1] : undefined;
    const shares =
      isBare(c) &&
      !c.when.till &&
      // "kitchen done, mum tomorrow", "paid the rent, now the essay"
      !(r.did === 'done' && (c.when.day! > m.today || holds(c.s, 'now|next|then'))) &&
      joined(c) &&
      !!before;
    // "Did the dishes and the laundry"
    const also = isBare(c) && c.joint === 'and' && !before?.names.length && before?.says.has('done');
    const shared = also
      ? along(c, [{ op: { action: 'done', keys: [] } }])
      : shares && r.did
        ? along(c, [{ op: r.op! }])
        : null;
    // "cancel gym and yoga tomorrow"
    if (shared && c.when.day && !hasWhen(before!) && r.did === 'miss') Object.assign(r.op!, daysOf(c));
    const ops = shared ?? changesIn(c, r);
    if (c.names.length) r.last = ops || !startsNew(t, c) ? c.names[0]!.of : null;
    r.did = ops ? (ops.at(-1)?.op.action ?? r.did) : null;
    if (ops?.length) r.op = ops.at(-1)!.op;
    return ops;
  });
  for (let i = clauses.length - 2; i >= 0; i--) {
    const next = clauses[i + 1]!;
    if (made[i] || !isBare(clauses[i]) || hasWhen(clauses[i]!) || !joined(next)) continue;
    // "Kitchen and bathroom cleaned"
    const { w } = t[next.to - 1]!;
    const over: Made[] | null = w === 'done' || isDid(w) ? [{ op: { action: 'done', keys: [] } }] : null;
    made[i] = along(clauses[i]!, made[i + 1] ?? over);
  }
  // "Swap gym and football": each takes the other's place
  clauses.forEach((c, i) => {
    const next = clauses[i + 1];
    const [one, two] = [c, next].map((x) => x?.names.length === 1 && known[x.names[0]!.of[0]!]);
    if (!one || !two || next!.joint !== 'and' || !/^((can|could) (you|we) )?(swap|switch) /.test(c.s)) return;
    const place = ({ day, at }: Known): object => ({ ...(day && { date: day }), ...(at && { start: at }) });
    const to = (a: Known, b: Known): Made[] => [
      { op: { action: 'put', keys: [a.key], ...place(b), swap: true } },
    ];
    const apart = one.day !== two.day || one.at || two.at;
    made[i] = apart ? to(one, two) : [{ op: { action: 'first', keys: [one.key, two.key], swap: true } }];
    made[i + 1] = apart ? to(two, one) : [];
  });
  // What stands by itself is wanted next, unless more is said of it; "groceries: bread" goes on to say what.
  const only = clauses.every(
    (c, i) =>
      made[i] ||
      !(c.names.length || c.odd.length) ||
      (isBare(c) &&
        !hasWhen(c) &&
        c.end !== ':' &&
        clauses[0]!.end !== ':' &&
        !/\d|\b(need|have|must|got) to\b/.test(c.s)) ||
      is(c.s, TALK),
  );
  clauses.forEach((c, i) => {
    if (made[i] || !only || !isBare(c)) return;
    const keys = keysOf(c.names[0]!);
    const { sort } = known[c.names[0]!.of[0]!]!;
    made[i] = [
      {
        op:
          sort === 'task' || sort === 'goal'
            ? { action: 'first', keys }
            : { action: 'tell', about: 'thing', keys },
      },
    ];
  });
  const head = clauses[0]?.pure && clauses[0].end === ':' ? clauses[0].when.day : undefined;
  if (head) made[0] = [];
  // Named among other work it is that work, and no second one. "Call mum and dad" goes on, though.
  clauses.forEach((c, i) => {
    const next = clauses[i + 1];
    if (made[i] || !isBare(c) || hasWhen(c) || c.end === ':' || c.joint === 'and') return;
    const { sort, day } = known[c.names[0]!.of[0]!]!;
    // "Tomorrow: dentist, laundry, post office"
    const date = head ? dayText(head) : day;
    if (
      head ||
      ((/task|routine/.test(sort) || (day === dayText(m.today) && clauses.length > 2 && !/\d/.test(c.s))) &&
        (!next || next.names.length || actsAt(t, next.from) || !actsAt(t, c.from)))
    )
      made[i] = [
        {
          op:
            sort === 'task' && date !== day
              ? { action: 'put', keys: keysOf(c.names[0]!), date: date! }
              : { action: 'stay', keys: keysOf(c.names[0]!) },
        },
      ];
  });
  const changed = new Set(made.flatMap((ops) => ops?.flatMap(({ op }) => op.keys) ?? []));

  const found: Found[] = [];
  const rest: string[] = [];
  let carry: number | null = head ?? null;
  let open = -1;
  const wordsOf = (from: Clause, to: Clause): string =>
    given.slice(from === clauses[0] ? 0 : t[from.from]!.from, t[to.to - 1]!.to);
  const leave = (to: number): void => {
    const words = open < 0 ? '' : wordsOf(clauses[open]!, clauses[to - 1]!);
    if (/\p{L}/u.test(words)) rest.push(words); // of "1. rent 2. laundry" no number is left
    open = -1;
  };
  clauses.forEach((c, i) => {
    const said = wordsOf(c, c);
    const [name] = c.names;
    const told = !!name && keysOf(name).some((key) => changed.has(key));
    const remark =
      name &&
      !NEW.test(said.toLowerCase()) &&
      (IS.test(`${said.toLowerCase()} `) ? told || !hasWhen(c) : told && !hasWhen(c)) &&
      !(name.from > c.from && actsAt(t, c.from));
    // "Make the essay smaller": a change of it that nobody here can make, and no new work.
    const about =
      name &&
      c.says.size &&
      c.odd.length < 2 &&
      !hasWhen(c) &&
      c.end !== ':' &&
      !NEW.test(said.toLowerCase()) &&
      !startsNew(t, c) &&
      !(name.from > c.from && actsAt(t, c.from) && !isSense(t[c.from]!));
    // "Go to the gym" is what stands there
    const goes = about && c.says.has('do') && /event|week/.test(known[name.of[0]!]!.sort);
    const stays = (): Made[] => (goes ? [{ op: { action: 'stay', keys: keysOf(name) } }] : left());
    const ops = made[i] ?? (remark ? (changed.size ? [] : left()) : about ? stays() : null);
    if (ops) {
      leave(i);
      // "Replied to Jonas": his name alone
      const head = name && t.slice(name.from, name.to).findIndex((x) => !isSense(x) && !is(x.w, 'to|the'));
      const called = name && { name: saidBy(t.slice(name.from + max(head!, 0), name.to)) };
      found.push(...ops.map((one) => ({ ...one, ...called, said })));
    } else if (open < 0) {
      open = i;
      // "No lecture tomorrow, so gym at 10"
      if ((c.joint === 'so' && c.when.time) || clauses[i - 1]?.end === 'i')
        carry = clauses[i - 1]?.when.day ?? null;
    }
  });
  leave(clauses.length);
  return { found: settled(found), rest: found.length ? rest.join('. ') : given, carry };
};

/** One word for each thing: the last that changes it. What was to stay does, also when the rest of its day goes. */
const settled = (found: Found[]): Found[] => {
  const last = new Map<string, Found>();
  const changed = new Set(found.flatMap(({ op }) => (op.action === 'stay' ? [] : op.keys)));
  for (const one of found) {
    const { op } = one;
    const key =
      op.action === 'tell' && op.about === 'now'
        ? 'now'
        : /lighten|tell|got|dayOff/.test(op.action)
          ? JSON.stringify(op)
          : op.keys.join() + (/dueOn|size/.test(op.action) ? op.action : '');
    // "Moved to the 22nd, 3pm"
    const before = last.get(key)?.op;
    if (before?.action === 'put' && op.action === 'put') {
      one.op = { ...before, ...op };
      if (op.start) delete one.op.after;
    }
    if (op.action !== 'stay' || !op.keys.some((one) => changed.has(one))) last.set(key, one);
  }
  const all = found.filter((one) => [...last.values()].includes(one));
  const day = all.findLast(({ op }) => op.action === 'lighten');
  day?.op.keys.push(...all.flatMap((one) => (one === day ? [] : one.op.keys)));
  return all.filter((one) => one.op.action !== 'lighten' || one === day);
};
