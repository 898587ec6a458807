// Changes to what is in the plan already. The engine only says which words asked for what; the application finds
// the thing. A clause is a change only when its form leaves no other reading.

import { clockText, dayText } from '../days.ts';
import { phraseOn } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import type { Words } from '../intent/patterns.ts';
import { phrases } from '../intent/phrases.ts';
import { tokens } from '../intent/tokens.ts';
import { at } from '../intent/values.ts';
import type { Op } from '../types.ts';
import { dayforms } from './dayforms.ts';
import {
  type Change,
  type Clause,
  type Destination,
  each,
  finder,
  isAttended,
  isBig,
  isPlanned,
  isSound,
  minuteIn,
  type Named,
  namedIn,
  PRONOUN,
  rule,
  tidy,
  when,
  written,
} from './naming.ts';

export type { Change } from './naming.ts';

type Told = { changes: Change[] } | null;
const edit = (title = 'it'): Told => ({ changes: [{ title, unclear: 'edit' }] });
/** A change of one thing; one that only says "it" needs to be looked at by somebody who knows the plan. */
function change(thing: Named, op: (target: string) => Op): Told {
  if (!thing.name) return null;
  const unclear = PRONOUN.test(thing.name) ? { unclear: 'reference' as const } : {};
  return { changes: [{ op: op(thing.name), title: thing.name, ...unclear }] };
}
const named = (c: Clause, words: Words): Named => namedIn(c, words.from, words.to);

function move(c: Clause, thing: Named, to: Destination): Told {
  const isToday = (to.day ?? thing.day) === c.m.today;
  return change(thing, (target) => ({
    action: 'move',
    target,
    ...when(thing),
    ...(to.day === undefined ? {} : { date: dayText(to.day) }),
    ...(to.time ? { start: clockText(minuteIn(c, to.time, isToday)) } : {}),
  }));
}
const drop = (thing: Named): Op => ({
  action: 'drop',
  target: thing.name,
  ...when(thing),
  ...(thing.all ? { all: true as const } : {}),
});

const MOVE =
  'move|push|(push back)|shift|reschedule|(bring forward)|postpone|delay|(put off)|(put back)|change|switch|rebook|bump|(pull forward)|defer|swap';
const LATE = 'postpone|delay|reschedule|defer|(put off)';
const BEEN = '(has been)|(have been)|was|is|are|got|has|been';
const MOVED = 'moved|rescheduled|pushed|postponed|changed|put|brought';
const TO = 'to|for|until|onto|from';
const DROP = 'cancel|drop|skip|delete|remove|scrap|bin|ditch|(bail on)|forget';
const CANT = "can't|cant|cannot|(can not)|won't|wont|not|(am not)|(i'm not)|(im not)";
const GOING =
  '(be able to)? doing|having|(make it to)|make|(go to)|(going to)|attend|do|(come to)|(get to)|going';
const IS = "is|are|'s";
const TAKES = 'is|takes|needs|(will take)|(will need)|(will be)';
const NOW = 'now|instead|please';
const MEAL = /^(?:dinner|lunch|breakfast|tea|coffee|food|cake|bread|pancakes)$/;
const CONTRACT =
  /^(?:membership|subscription|account|contract|tickets?|trial|policy|order|card|insurance|plan|debit|booking|licence|license|pass|photos?|files?|app|emails?|link|reservation|direct|intro|package|delivery|phone|newsletter)$/;
const NO_PLACE = /^(?:house|home|flat|apartment|out|in|abroad|country|money|furniture)$/;

/** What can be moved about in a plan: something named as such. */
const known = (x: Words): boolean => isAttended(x.said) || isBig(x.said) || isPlanned(x.said);

const dropThings = (c: Clause, x: Words): Told => {
  const [word, said] = [c.said[0]!, x.said];
  const thing = named(c, x);
  if (PRONOUN.test(said[0]!) && c.t.length <= 5) return change({ name: 'it', all: false }, () => drop(thing));
  // "cancel tomorrow's 10am"
  if (!thing.name && thing.time) return edit();
  if (said.some((w) => CONTRACT.test(w)) || /^(?:off|by|out|in|round|around|over|me)$/.test(said[0]!))
    return null;
  // "drop the kids at school", "remove the stain from the sofa", "cancel the trial by Friday"
  const apart =
    word === 'drop' ? /^(?:at|to|off|with|into|in|from|by|before|due)$/ : /^(?:by|before|due|from)$/;
  if (said.some((w, i) => apart.test(w) && !/^\d/.test(said[i + 1] ?? ''))) return null;
  const plain = /^(?:skip|drop|ditch|scrap|forget)$/.test(word);
  const dated = thing.day !== undefined || thing.time !== undefined;
  const sure =
    isAttended(said) ||
    /^["']$/.test(said[0]!) ||
    said.includes('task') ||
    (said[0] === 'the' && said.at(-1) === 'thing') ||
    (thing.all && dated) ||
    (isPlanned(said) && (dated || plain)) ||
    (isBig(said) && plain) ||
    (plain && dated && word !== 'drop');
  const changes = sure ? each(c, x.from, x.to, drop) : [];
  if (!changes.length) return null;
  return changes.every(isSound) ? { changes } : edit(changes[0]!.title);
};

const due = (c: Clause, x: Words, day: number): Told =>
  change(named(c, x), (target) => ({ action: 'changeDeadline', target, deadline: dayText(day) }));
const resize = (c: Clause, x: Words, total: number, sitting?: number): Told =>
  change(named(c, x), (target) => ({ action: 'resize', target, total, ...(sitting ? { sitting } : {}) }));
const last = (c: Clause, duration: number, x: Words): Told =>
  change(named(c, x), (target) => ({ action: 'changeDuration', target, duration }));
/** Told of something attended, on a day: without its day a whole series would go. */
const cancelled = (c: Clause, x: Words, day?: number): Told => {
  const thing = named(c, x);
  thing.day ??= day ?? (thing.time ? c.m.today : undefined);
  if (!isAttended(x.said) && !thing.time) return null;
  return thing.day === undefined ? edit(thing.name) : change(thing, () => drop({ ...thing, all: false }));
};

const find = finder<{ changes: Change[] }>([
  // "can't do dinner on Friday, Saturday instead?", "Mark can't Thursday, next week instead"
  rule(`${CANT} ${GOING} {thing} ,? {when} instead {last}`, (c, x, to) => move(c, named(c, x), to)),
  rule(`{thing} ${CANT} do|make|come|on? {day} ,? {when} instead {last}`, (c, x, day, to) =>
    move(c, { ...named(c, x), day }, to),
  ),
  // names and links
  rule('rename|(change the name of) {thing} to {thing} {last}', (c, x, to) => {
    const title = written(c.t.slice(to.from))
      .replace(/^["']|["']$/g, '')
      .slice(0, 120);
    const target = tidy(c.t.slice(x.from, x.to));
    return target ? { changes: [{ op: { action: 'rename', target }, title }] } : null;
  }),
  rule('remove|delete|take|drop the? link|links from|off|of|for {thing} {last}', (c, x) => {
    const target = tidy(c.t.slice(x.from, x.to));
    return { changes: [{ op: { action: 'removeLink', target }, title: target }] };
  }),
  // when it is due, how long it takes
  rule(`{thing} ${IS} now due on|by? {day} {last}`, due),
  rule(`{thing} ${IS} due on|by? {day} now|instead {last}`, due),
  rule(`{thing} due on|by? {day} instead {last}`, due),
  rule(
    'change|move|extend|push|set|shift|update|postpone the? deadline of|for|on {thing} to|until {day} {last}',
    due,
  ),
  rule('change|move|extend|push|set|shift|update|postpone {thing} deadline to|until {day} {last}', due),
  rule(`{thing} deadline ${BEEN}? now|moved|extended|changed|pushed to|until? {day} {last}`, due),
  rule('change|move|extend|push {thing} deadline {last}', (c, x) => edit(named(c, x).name)),
  rule(
    `{thing} ${TAKES}? {length} in sittings|sessions|blocks|chunks of {length} {last}`,
    (c, x, total, sitting) => resize(c, x, total, sitting),
  ),
  rule(`{thing} ${TAKES} actually|now|really|(more like) {length} {last}`, (c, x, total) =>
    resize(c, x, total),
  ),
  rule(`{thing} ${TAKES} {length} ,? not|now {thing}? {last}`, (c, x, total) => resize(c, x, total)),
  rule(`{thing} ${TAKES} {length} {last}`, (c, x, total) =>
    /\bactually\b/i.test(c.text) ? resize(c, x, total) : null,
  ),
  rule('{thing} should be {length} {last}', (c, x, length) => last(c, length, x)),
  rule(
    'shorten|extend|lengthen|cut|make|set|reduce|trim|change {thing} to? {length} long|instead|only|now|max? {last}',
    (c, x, length) => {
      const mine = /^(?:the|my)$/.test(x.said[0]!) || known(x) || /^(?:shorten|extend)$/.test(c.said[0]!);
      return !mine || MEAL.test(named(c, x).name) || /^(?:for|in|by)$/.test(x.said.at(-1)!)
        ? null
        : last(c, length, x);
    },
  ),
  rule(
    'shorten|extend|lengthen|cut|make|reduce {thing} by|shorter|longer|lighter|smaller {thing}? {last}',
    (c, x) => (known(x) ? edit(named(c, x).name) : null),
  ),
  // to another day or time
  rule(`${MOVE} {thing} ${TO} {when} ${NOW}? {last}`, (c, x, to) => {
    const thing = named(c, x);
    const moved = !/^(?:change|switch|swap)$/.test(c.said[0]!) || to.time !== undefined || isAttended(x.said);
    if (!thing.name && thing.time && /^(?:my|the)$/.test(x.said[0]!)) return edit();
    return !moved || NO_PLACE.test(thing.name) || x.said.includes('deadline') ? null : move(c, thing, to);
  }),
  rule(
    `put|bring|take {thing} (back to)|(forward to)|(off to)|(off until) {when} ${NOW}? {last}`,
    (c, x, to) => move(c, named(c, x), to),
  ),
  rule(`${LATE} {thing} {last}`, (c, x) =>
    c.said[0] === 'postpone' || known(x) || PRONOUN.test(x.said[0]!) ? move(c, named(c, x), {}) : null,
  ),
  rule(`${MOVE}|bring {thing} back|forward|up|earlier|later by? {thing}? {last}`, (c, x) =>
    known(x) ? edit(named(c, x).name) : null,
  ),
  rule(`${MOVE} {thing} by? {length} back|forward|up|earlier|later? {last}`, (c, x) =>
    known(x) ? edit(named(c, x).name) : null,
  ),
  rule(`{thing} ${BEEN}? now? ${MOVED} us|me|it|back|forward? ${TO} {when} ${NOW}? {last}`, (c, x, to) =>
    /^(?:they|he|she|i|we)$/.test(x.said[0]!) ? null : move(c, named(c, x), to),
  ),
  rule(`they|he|she|we ${MOVED} {thing} ${TO} {when} {last}`, (c, x, to) => move(c, named(c, x), to)),
  rule(`{thing} ${BEEN} ${MOVED} by|an|a|{length} {thing}? {last}`, (c, x) => edit(named(c, x).name)),
  rule(`{thing} ${IS} now at|on? {when} {last}`, (c, x, to) => move(c, named(c, x), to)),
  rule(`{thing} ${IS} at|on? {when} now {last}`, (c, x, to) => move(c, named(c, x), to)),
  rule(`{thing} ${IS} at|on? {when} ,? not {thing} {last}`, (c, x, to) => move(c, named(c, x), to)),
  rule('{thing} ,? from now on {last}', (c, x) => (isAttended(x.said) ? edit(named(c, x).name) : null)),
  rule('do|have? {thing} instead of {day} {last}', (c, x, old) => {
    const { day, time, ...thing } = named(c, x);
    return day === undefined ? null : move(c, { ...thing, day: old }, { day, ...(time ? { time } : {}) });
  }),
  rule('do|have? {thing} instead {last}', (c, x) => {
    const { day, time, ...thing } = named(c, x);
    const to = { ...(day === undefined ? {} : { day }), ...(time ? { time } : {}) };
    return (day === undefined && !time) || !(known(x) || /^(?:do|have)$/.test(c.said[0]!))
      ? null
      : move(c, thing, to);
  }),
  // off the plan
  rule(
    'clear off? my|the whole|entire? schedule|calendar|plans|agenda|diary for|on? {day}? {last}',
    (_, day) =>
      day === undefined
        ? edit('events')
        : { changes: [{ op: drop({ name: 'events', day, all: true }), title: 'events' }] },
  ),
  rule('clear my|the whole? morning|afternoon|evening|day {last}', () => edit('events')),
  rule(`${DROP} {thing} from my|the|today's|todays? calendar|plan|schedule|list|diary {last}`, dropThings),
  rule(`${DROP} {thing} {last}`, dropThings),
  rule(`{thing} ${BEEN}? cancelled|canceled|(called off)|(not happening) {last}`, (c, x) => cancelled(c, x)),
  rule(
    `{thing} ${BEEN}? cancelled|canceled|(called off)|(not happening) on? {date} {thing}? {last}`,
    cancelled,
  ),
  rule(`{thing} ${BEEN}? cancelled|canceled {thing} {last}`, (c, x) =>
    isAttended(x.said) ? edit(named(c, x).name) : null,
  ),
  rule(`{thing} ${BEEN} off {last}`, (c, x) => (/^(?:i|we)$/.test(x.said[0]!) ? null : cancelled(c, x))),
  rule(`{thing} ${BEEN} off on? {date} {last}`, cancelled),
  rule(`{thing} ${BEEN} off {thing} {last}`, (c, x) => (isAttended(x.said) ? edit(named(c, x).name) : null)),
  rule('they|she|he cancelled|canceled {thing} {last}', (c, x) => cancelled(c, x)),
  rule(`${CANT} ${GOING} {thing} {last}`, (c, x) =>
    isAttended(x.said) ? change(named(c, x), () => drop({ ...named(c, x), all: false })) : null,
  ),
  rule('no {thing} {last}', (c, x) => {
    const thing = named(c, x);
    if (!isAttended(x.said) && !isBig(x.said)) return null;
    if (thing.day === undefined) return x.said.includes('week') ? edit(thing.name) : null;
    return change(thing, () => drop(thing));
  }),
]);

const FINISHED = [
  "(?:(?:i'm|im|i am|i'll|ill) )?(?:going to |gonna )?be (?:\\S+ \\S+ )?late (?:to|for) .+",
  "(?:(?:i|i'm|im|i've|ive|have|'ve|just|already|finally) )*(?:finished|completed|done with|done)(?: with)? (?!by\\b|before\\b|at\\b).+",
  '(?:mark|tick|check) .{1,80} (?:as )?(?:done|complete|finished|off)|(?:tick|check) off .+',
  'i (?:(?:just|already|finally|have) )*(?:did|called|paid|bought|sent|submitted|handed in|went to|emailed|cleaned|wrote|read) .+',
  '(?:just |already |finally )*(?:did|called|paid|bought|sent|submitted|handed in|emailed|cleaned) (?!by\\b|to\\b).+',
  '(?!get |have |need |must |want )(?:\\S+ ){1,5}(?:is |are )?(?:done|finished|complete)',
];
const DONE = new RegExp(`^(?:${FINISHED.join('|')})$`);
/** What was done already: the engine has no word for it, the planner has. */
const done = (c: Clause): Change[] | null =>
  DONE.test(c.said.join(' ')) && !c.said.some((w) => /^(?:need|must|should|tomorrow|due)$/.test(w))
    ? [{ title: namedIn(c, 1, c.t.length).name || 'it', unclear: 'edit' }]
    : null;

const LINK_FOR =
  /^(?:here |here's |heres |here is |this is |add |and |the |a |zoom |teams |meet |meeting |video |joining )*(?:link|url)(?: (?:for|to|of) (.+?))?(?: is)?$/;
/** A link by itself, or with the name of what it belongs to. */
function links(c: Clause): Change[] | null {
  const at_ = c.t.findIndex((x) => x.kind === 'link');
  if (at_ < 0) return null;
  const before = c.said
    .slice(0, at_)
    .join(' ')
    .replace(/ ?[:,-]$/, '');
  const lead = LINK_FOR.exec(before);
  const rest = written(c.t.slice(at_ + 1));
  const details = !rest || /^[\s,(;]*(?:meeting id|id|passcode|password|pin|code)\b/i.test(rest);
  const behind = /^(?:is the link |link )?for (.+)/i.exec(rest);
  if ((before && !lead) || (!details && !behind)) return null;
  const target = tidy(tokens(lead?.[1] ?? behind?.[1] ?? ''));
  const meeting = details && rest ? { meeting: rest.slice(0, 200) } : {};
  const op: Op = {
    action: 'addLink',
    ...(target ? { target } : {}),
    link: c.t[at_]!.raw.replace(/^www/, 'https://www'),
    ...meeting,
  };
  return [{ op, title: target || 'Link' }];
}

const LEAD = phrases(
  "please|im sick|i'm sick|im ill|i'm ill|sorry|can i|could i|can you|could you|would you|can we|could we|i need to|i have to|i want to|i'd like to|" +
    "need to|have to|let's|lets|also|and|then|so|ok|okay|oh|actually|hey|hi|just|but|i should|i must|" +
    "we need to|i think i should|i'll|i will|i",
);
export function changesOf(text: string, m: Moment): Change[] | null {
  const all = tokens(text);
  let from = all.findIndex((x) => /[\p{L}\p{N}]/u.test(x.raw));
  if (from < 0) return null;
  const mine = from;
  for (let lead = phraseOn(LEAD, all, from); lead; lead = phraseOn(LEAD, all, from)) {
    from += lead;
    while (at(all, from) === ',') from++;
  }
  // "cancel everything tomorrow, I'm ill": the reason is no part of the name.
  const why = all.findIndex((x, i) => i > from + 1 && /^(?:because|im|i'm|sorry|cos)$/.test(x.w));
  let to = why > 0 ? why : all.length;
  while (to > from && /^(?:[.!,?]|please|thanks|oops|lol|sorry|ugh|argh|yay)$/.test(at(all, to - 1))) to--;
  if (at(all, to - 2) === 'same' && at(all, to - 1) === 'time') to -= 2;
  const clause = (start: number): Clause => {
    const t = all.slice(start, to);
    return { t, said: t.map((x) => x.w), m, text };
  };
  const c = clause(from);
  if (!c.t.length) return null;
  return dayforms(c.t, 0, c)?.changes ?? links(c) ?? find(c.t, 0, c)?.changes ?? done(clause(mine));
}
