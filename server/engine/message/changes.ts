// Changes to what is in the plan already. The engine only says which words asked for what; the application finds
// the thing. A clause is a change only when its form leaves no other reading.

import { dayText } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { type Groups, Line, numberAt, Place, piece } from '../intent/line.ts';
import { phraseIn } from '../intent/phrases.ts';
import { tokens, wordsOf } from '../intent/tokens.ts';
import { dayAt, length } from '../intent/values.ts';
import { ATTENDED } from '../intent/vocabulary.en.ts';
import { ORDERS } from './orders.ts';
import { tells, withoutTalk } from './requests.ts';
import {
  acts,
  attends,
  type Change,
  type Clause,
  change,
  clauseOf,
  EDIT,
  type Form,
  firstIn,
  formOf,
  IT,
  isKnown,
  isPlanned,
  joined,
  move,
  type Named,
  PLANNED,
  POINTS,
  thingIn,
  whenIn,
} from './things.ts';

export type { Change } from './things.ts';

/** What somebody may say, and what it asks for; null when the words around it leave another reading. */
type Way = [said: string, read: (c: Clause, form: Form) => Change[] | null];

piece('x', '.{1,80}?');
piece('be', '(?:(?:is|are|was|has|have|been|got|gets|just) )*');
piece('moved', 'moved|rescheduled|pushed|postponed|changed|put|brought|shifted|delayed');
piece(
  'move',
  'move|push|shift|swap|reschedule|postpone|delay|(?:bring|pull|put|take)(?= (?:.* )?(?:back|forward|off) )|change|switch|rebook|bump|defer|leave(?= .* until )|make(?= it )',
);
piece('who', '(?:(?:{some} )?\\S+(?: have| has| had| just)*(?: |$))');
piece('size', '(?=(?:{n}|an?|half|\\d+h\\d+) )');
piece(
  'drop',
  'forget(?: about)?|take(?= .* off (?:(?:my|the) (?:list|calendar|plan|schedule|diary)|{wd}|today|tomorrow) )|get rid of|cancel|drop|skip|delete|erase|remove|scrap|bin|ditch|bail(?: on)?|call off|clear',
);
piece('cant', "can't|cant|cannot|won't|wont");

// ---- how long

const SITTINGS = '(?:sittings?|sessions?|blocks?|chunks?)';
const MEALS = /^(?:dinner|lunch|breakfast|tea|coffee|food|cake|bread|pancakes)$/;
const SIZES: readonly Way[] = [
  // "the stats project is 5 hours in sittings of 50 minutes", "actually the report is 3 hours"
  [
    '(?<thing>{x}) (?:only |just )?(?:(?<should>(?:should|will) (?:only )?be)|is|are|takes|needs|(?:will|should) (?:probably |only )?(?:take|need))(?: (?:about|around|more like|actually|now|really|probably))* (?<size>{size}.+)',
    (c, { parts, said }) => {
      const p = new Place(c.line, parts['size']![0]);
      const total = length(p);
      const thing = thingIn(c, parts['thing']!);
      if (!total) return null;
      if (said['should']) return change('changeDuration', thing, { duration: total });
      const parted = p.eat(`(?:(?:in|as) )?${SITTINGS} of|in(?= .* ${SITTINGS})`);
      const sitting = parted ? length(p) : null;
      const known = /^(?:the|my) /.test(c.s) && isPlanned(c);
      if (!sitting && !known && !/\b(?:actually|now|longer|more like)\b|\bnot \d/.test(c.s)) return null;
      if (/ \d+ more /.test(c.s)) return EDIT; // to what is left, not in all
      if (!sitting && attends(c) && !isPlanned(c))
        return change('changeDuration', thing, { duration: total });
      return change('resize', thing, { total, ...(sitting && { sitting }) });
    },
  ],
  // "shorten the study block to 30 minutes", "make the essay 2 hours"
  [
    '(?:(?<sure>shorten|extend|lengthen)|cut|make|set|reduce|trim|change|(?:only )?give) (?<thing>{x})(?: down)?(?: (?<join>to|by|for|in))? (?<size>{size}.+)',
    (c, { parts, said }) => {
      const p = new Place(c.line, parts['size']![0]);
      const duration = length(p);
      const thing = thingIn(c, parts['thing']!);
      const known = said['sure'] || /^(?:only )?\w+ (?:the|my) /.test(c.s) || isKnown(c, 1);
      if (!duration || (p.i < c.t.length && !p.eat('(?:long|instead|only|now|max|today|tonight)(?= $)')))
        return null;
      if (!thing.name) return EDIT; // "make that 2 hours"
      if (/for|in/.test(said['join'] ?? '') || !known || MEALS.test(thing.name)) return null;
      return said['join'] === 'by' ? EDIT : change('changeDuration', thing, { duration });
    },
  ],
];

// ---- at another time, due on another day

const PLACES = /^(?:house|home|flat|apartment|out|in|abroad|country|money|furniture|\d+)$/;
const OR =
  '(?:(?:can|could|shall) (?:we|i|you) (?:do|make|move|have) it(?: to)?|make it|(?:what|how) about|maybe)';
/** What stands between a thing and its new time. */
const TO = [
  '(?<due>(?:(?:is|are|now|actually|only|{not}) )*due(?: (?:by|on|until))?)',
  '(?<moved>{be}(?:{moved}|extended)(?: (?:us|me|it|back|forward))*(?: from {x})? (?:to|for|until)|(?:can|will have to|has to) wait (?:until|to)|(?:go|be|happen) (?:to|on|at))',
  '(?<is>(?:is|are|was|will be|starts|begins)(?: (?:actually |only )*(?<now>now))?(?: coming| starting)?)',
  `(?:, )?(?<or>${OR})`,
  'to|for|until|onto',
].join('|');
/** What is said in front of a thing that goes elsewhere: "they moved", "got an extension on", "I'd rather". */
const LED =
  "(?:{who})?(?:(?:got|have) )?(?:an? )?extension (?:on|for)|{who}(?:{moved}|extended) (?!(?:to|until|for|us|me|it|back|forward|from|by) )|(?:i'd|id|we'd|i would) rather|(?:can|could)(?= .* (?:go|be|happen) )";
/** Somebody or something is named, what it was, and where it goes: "they moved standup to 9:45", "dentist Friday instead". */
function anew(c: Clause): Change[] | null {
  const { t, s } = c;
  if (t.length > 40) return null;
  const p = new Place(c.line);
  const verb = p.eat('{move}|extend|set|update');
  const led = verb ?? p.eat(LED);
  const cant = !led && p.eat('(?:.{1,20} )?{cant}');
  if (!verb) p.eat('(?:do|have|make|start|put|go to|come to)(?= )');
  const from = p.i;

  // What it was: "instead of Wednesday", ", not Friday". Or no more than "instead" or "now".
  const was = firstIn(c, [from + 1, t.length], (q) => {
    if (!q.eat('(?:now )?(?:, )?(?<how>instead|rather than|now(?= $)|not)(?: of| on)?')) return null;
    const old = whenIn(c, [q.i, t.length]);
    return old || q.i >= t.length ? { how: q.groups['how']!, old } : null;
  });
  const end = was?.at ?? t.length;
  const swaps = /^(?:instead|rather)/.test(was?.how ?? '') || / rather/.test(led ?? '');

  // Where it goes: behind "to" and the like; with some words, right behind the thing.
  const goes =
    firstIn(c, [from + 1, end], (q) => {
      const to = q.eat(TO) && whenIn(c, [q.i, end]);
      return to ? { to, by: q.groups } : null;
    }) ??
    firstIn(c, [from, swaps || verb === 'make' ? end : from], (q) => {
      const to = whenIn(c, [q.i, end]);
      return to && { to, by: {} as Groups };
    });
  if (!goes) return null;
  const { at, to, by } = goes;
  const thing = thingIn(c, [from, at]);
  const left = t.findIndex((x, i) => i > at && x.w === 'from'); // "moved from Wednesday to Thursday"
  if (left > 0) thing.day ??= dayAt(new Place(c.line, left + 1), c.m)?.from;
  const { name } = thing;

  const due = by['due'];
  if (due || / (?:deadline|due date|extension|extended) /.test(` ${s} `)) {
    // "the essay is now due Monday", "essay due Monday instead"; but "essay due Monday" is new
    const isNew = due ? /^(?:(?:is|are|actually) )*due/.test(due) : !led && !by['moved'] && !by['now'];
    if (isNew && !was && !/ (?:earlier|later) /.test(s)) return null;
    if (to.last === undefined) return EDIT;
    const work = name.replace(
      /^(?:deadline|due date) (?:of|for|on)(?: (?:the|my))? | (?:deadline|due date)$/gi,
      '',
    );
    return change('changeDeadline', { name: work }, { deadline: dayText(to.last) });
  }

  const told = by['is']
    ? (by['now'] || was) && !acts(c)
    : cant
      ? by['or'] || swaps
      : led || by['moved'] || swaps;
  if (!told || PLACES.test(name) || numberAt(t, from)?.to === at || /^(?:extend|set|update)/.test(verb ?? ''))
    return null;
  if (!name) return thing.time && /^\w+ (?:my|the) /.test(s) ? EDIT : null; // "move my 3pm to 4"
  // "Monday's interview to Wednesday": the one nearest to it
  const day = was?.old?.day ?? thing.day;
  if (to.named && day !== undefined && day - to.day! > 3) to.day! += 7;
  return move(c, { ...thing, day }, to);
}

const MOVES: readonly Way[] = [
  // "move dentist to Thursday at 3, yoga to 6 and gym to Friday"
  [
    '(?<verb>{move}) (?<all>.+ to .+ (?:,|and) .+ to .+)',
    (c, { parts }) => {
      const verb = c.t.slice(...parts['verb']!);
      const moves = joined(c, parts['all']!).map((one) =>
        anew(clauseOf([...verb, ...c.t.slice(...one)], c.m)),
      );
      return moves.every(Boolean) ? (moves.flat() as Change[]) : null;
    },
  ],
  ['.+', anew],
  // a whole series changes
  ['{x} (?:from now on|(?:is|are) now (?!due ).+)', (c) => (attends(c) ? EDIT : null)],
  [
    '(?<verb>{move}) (?<thing>.+)',
    (c, { parts, said }) => {
      const thing = thingIn(c, parts['thing']!);
      const known = isKnown(c, 1);
      const late = /^(?:postpone|delay|reschedule|defer|put)/.test(said['verb']!);
      if (IT.test(c.t[parts['thing']![0]]?.w ?? '') && (late || c.t.length < 7))
        return [{ ...move(c, thing, {})?.[0], title: 'it', unclear: 'reference' }];
      if (known && MORE_OR_LESS.test(c.s)) return EDIT;
      return late && (known || said['verb'] === 'postpone') ? move(c, thing, {}) : null;
    },
  ],
  ['{x} {be}{moved} (?:by )?{size}.+', () => EDIT],
];
const MORE_OR_LESS =
  / (?:earlier|later|up|to (?:the |this )?(?:morning|afternoon|evening)|to (?:after|before) \w+|(?:back|forward|by)(?: (?:an?|one|two|\d+) \w+)?)$|\d+ (?:min|hour)|half an hour$/;

// ---- taken off

const CONTRACT =
  / (?:membership|subscription|contract|trial|policy|order|debit|licen[cs]e|pass|package|delivery|newsletter)s?\b| (?:plan|by|before|due)\b/;
/** Taking something away needs its name and nothing else: "all meetings after 3" would take too many. */
const VAGUE =
  /\b(?:after|before|for|until|during|except|but|that|which|i|we|you|rest|next|this|last|when|if|and|me)\b/i;
const isSound = ({ name }: Named): boolean => {
  const said = wordsOf(name);
  if (/^["'].*["']$/.test(name)) return true;
  return (
    !VAGUE.test(name) &&
    said.length < 7 &&
    !(said.length > 1 && isDoing(said) && !phraseIn(ATTENDED, said) && !phraseIn(PLANNED, said))
  );
};
const drop = (thing: Named): Change[] | null =>
  change('drop', thing, { ...(thing.all && { all: true as const }) });
const off: Way[1] = (c, { parts, said }) => {
  const [from, end] = parts['thing']!;
  const verb = said['verb']!;
  const rest = ` ${said['thing']}`;
  if (
    /^ (?:(?:it|them|him|her) )?(?:off|by|out|in|round|around|over|me|arriving|coming|hire)\b|^ \S+ (?:is|are) /.test(
      rest,
    )
  )
    return null; // "bin day is Wednesday"
  if (IT.test(c.t[from]!.w) && end <= 5) return POINTS;
  // "drop the kids at school", "cancel Netflix", "remove the stain from the sofa"
  if ((verb === 'drop' && / \S+ (?:at|to|off|round|into|in) (?!\d)/.test(rest)) || CONTRACT.test(rest))
    return null;
  const listed =
    / (?:from|off) (?:(?:my|the|to\w+ 's) )?(?:\w+ )?(?:calendar|plan|schedule|list|diary|today|tomorrow|\w*day)$/.exec(
      rest,
    );
  if (/ from /.test(rest) && !listed) return null;
  const whole = thingIn(c, [from, end]);
  if (!whole.name && whole.time) return EDIT;
  const dated = whole.day !== undefined || whole.time !== undefined;
  const plain = /^(?:skip|drop|ditch|scrap|take)$/.test(verb);
  const known =
    /^ ["']| task\b|^ the .*thing$|^ the rest of/.test(rest) ||
    attends(c, from) ||
    (whole.all && verb !== 'clear' && (dated || verb === 'cancel')) || // "clear my desk every Friday" is work
    (isPlanned(c, from) && (plain || dated || /^ (?:the|my) /.test(rest))) ||
    // "cancel piano on Thursday"; but "cancel Netflix on Friday" is a thing to do
    (dated && verb !== 'drop' && (plain || (verb === 'cancel' && /^[a-z\d]/.test(whole.name))));
  if (!known) return null;
  // One operation for each thing joined by "and" or a comma.
  const last = listed ? end - listed[0].trim().split(' ').length : end;
  const things = joined(c, [from, last]).flatMap((part): Named[] => {
    const { name, all, day = whole.day } = thingIn(c, part);
    if (name ? /^(?:everything|all|plans|events?)$/i.test(name) : all) return [{ name: 'events', day, all }];
    return name ? [{ name, day, all }] : [];
  });
  if (!things.length || !things.every(isSound)) return EDIT;
  return things.slice(0, 8).flatMap((one) => drop(one) ?? []);
};

/** What says that a thing is off: behind it, or before it with whoever cancelled it or cannot come. */
const GONE = [
  '{be}(?:cancelled|canceled|called off|scrapped)|{be}(?:{not} )?(?:be )?(?:happening|going ahead|taking place)',
  "(?:isn't|isnt|not) on(?= (?:this|today|tomorrow|tonight|{wd}|$))|fell through",
  '(?:(?:is|are|was|been|just) )+(?:\\w+ed )?off{not school|work|sick|to|for}|(?<=ing )off(?= (?:today|tonight|tomorrow|on|this|$))',
  '(?<no>no(?: (?:need|time) (?:for|to go to))?)|(?<cant>pulled out of|bailed on|{not}(?: (?:be|able to|going to|gonna|need to))* (?:doing|having|making|make it to|make|at|go to|going to|attend|do|come to|get to|going|need|meeting for|have(?: time for)?|got))',
].join('|');
function gone(c: Clause): Change[] | null {
  const { line, t, s } = c;
  const q = line.find(GONE);
  if (!q) return null;
  const i = q.start;
  const { no, cant } = q.groups;
  const why = t.findIndex((x, k) => k >= q.i && x.w === ','); // "dentist cancelled, they'll call back"
  const end = why < 0 ? t.length : why;
  const [before, after] = [thingIn(c, [0, i]), thingIn(c, [q.i, end])];
  const ahead = no || cant || (after.name && attends(c, q.i));
  const { all: _, ...thing } = ahead ? after : before;
  const day = thing.day ?? (ahead ? before : after).day ?? (thing.time && c.m.today);
  const known = isKnown(c) || (cant && day !== undefined) || (!cant && /^(?:the|my|our) /.test(s));
  // "ask Tim whether the match is off"
  if (!known || !thing.name || (ahead ? i > (no ? 0 : 3) : i > 1 && acts(c))) return null;
  if (/^(?:any|energy|time)/.test(thing.name) || (no && / (?:before|after|until) /.test(s))) return null;
  if (day !== undefined || cant) return drop({ ...thing, day });
  if (no) return /\bweek\b/.test(s) ? EDIT : null;
  // Without its day a whole series would go.
  return (!ahead && q.i < end) || SERIES.test(thing.name) ? EDIT : drop(thing);
}
const DROPS: readonly Way[] = [
  [
    'clear (?:off )?(?:everything (?:off|from|on) )?(?:(?:my|the) )?(?<whole>.+)',
    (c, { parts }) => {
      const { name, day = /\bday$/.test(name) ? c.m.today : undefined } = thingIn(c, parts['whole']!);
      if (
        name &&
        !/^(?:(?:whole|entire|schedule|calendar|plans|agenda|diary|morning|afternoon|evening|day) ?)+$/.test(
          name,
        )
      )
        return null;
      return day === undefined ? EDIT : drop({ name: 'events', day, all: true });
    },
  ],
  ['(?<verb>{drop}) (?<thing>.+)', off],
  ['.+', gone],
];
const SERIES =
  /\b(?:lecture|class|lesson|seminar|tutorial|lab|training|practice|rehearsal|choir|band|club|gym|yoga|pilates|football|swimming|therapy|stand ?up|shift|school|work)/i;

// ---- what only somebody who knows the plan can carry out

const EDITS = [
  "(?:(?:i|i'm|im|i've|ive|we|we've|have|just|already|finally) )*(?:finished|completed|done|did|took|paid|bought|sent|submitted|handed in|went to|wrote|(?:call|email|clean|wash|post|print|return|order|water|walk|book|hoover|answer)ed|(?<=already )(?!have|got|late|on|in|due)\\w+)(?: with)? (?!with |by |before |at |to |this |today|everything).+",
  '(?:mark|tick|check) .{1,80} (?:as )?(?:done|complete|finished|off)|(?:tick|ticked|check|cross|crossed) off .+',
  '(?!(?:get|have|need|must|want|let|tell|ask|check|make) )(?:\\S+ ){1,5}?(?:(?:is |are )?(?:done|finished|complete)|(?:is|are) (?:sent|paid|answered))',
  '(?!i |we )\\S+ {cant}(?: (?:do|make))? (?:{wd}|today|tomorrow).*',
  'make .{2,60} (?:shorter|longer|earlier|later|smaller|bigger)',
  'undo (?:it|that|this)|stop remind(?:ing)? me .+|add (?:an?|half an|\\d+|another) (?:hours?|minutes?) to .+',
  '.{2,60} (?:starts|ends|is|begins) (?:an?|half an|\\d+) (?:hours?|minutes?) (?:later|earlier|longer|shorter)',
].join('|');
const edits: Way = [
  EDITS,
  (c) =>
    (/\b(?:need|must|should|tomorrow|due)\b/.test(c.s) && !/ (?:later|earlier)$/.test(c.s)) ||
    (/(?<! as|ing) done$/.test(c.s) && acts(c)) // "call it done"
      ? null
      : EDIT,
];

const WAYS: readonly Way[] = [...SIZES, ...MOVES, ...DROPS, edits];
function first(ways: readonly Way[], c: Clause): Change[] | null {
  for (const [said, read] of ways) {
    const form = formOf(c, said);
    const found = form && read(c, form);
    if (found) return found;
  }
  return null;
}

const LEAD =
  "{lead}|(?:good|bad) news :?|(?:im|i'm) (?:sick|ill)|sorry|(?:can|could) (?:i|we)|actually|i will|argh";
export function changesOf(text: string, m: Moment): Change[] | null {
  const all = tokens(withoutTalk(text, (part) => tells(part, m) && !changesOf(part, m)));
  const p = new Place(new Line(all));
  while (p.i < all.length && (p.eat(LEAD) || (!/[\p{L}\p{N}"']/u.test(p.w) && ++p.i)));
  // "cancel everything tomorrow I'm ill"
  const why = all.findIndex((x, i) => i > p.i + 1 && /^(?:because|im|i'm|sorry|cos)$/.test(x.w));
  let to = why > 0 ? why : all.length;
  while (to > p.i && new Place(p.line, to).behind(TAIL)) to--;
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
  for (const read of ORDERS) {
    const found = read(c);
    if (found) return found;
  }
  return first(WAYS, c);
}
const DOING_SO =
  /^(?:(mov|postpon|reschedul|chang)|(skip|drop|swap|scrap)[pt]|(push|shift|cancel|ditch|delay|bail|bump|shorten|extend)l?)ing$/;
const TAIL =
  '[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|yay|anymore|any|any more|any longer|after all|same time|same|at the|at|though|tho';
