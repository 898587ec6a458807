// Something in the plan at another time, or due on another day.

import { dayText } from '../days.ts';
import { type Groups, numberAt, Place } from '../intent/line.ts';
import { dayAt } from '../intent/values.ts';
import {
  acts,
  attends,
  type Change,
  type Clause,
  change,
  clauseOf,
  EDIT,
  firstIn,
  IT,
  isKnown,
  joined,
  move,
  type Reader,
  thingIn,
  way,
  whenIn,
} from './things.ts';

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

export const MOVES: readonly Reader[] = [
  // "move dentist to Thursday at 3, yoga to 6 and gym to Friday"
  way('(?<verb>{move}) (?<all>.+ to .+ (?:,|and) .+ to .+)', (c, { parts }) => {
    const verb = c.t.slice(...parts['verb']!);
    const moves = joined(c, parts['all']!).map((one) => anew(clauseOf([...verb, ...c.t.slice(...one)], c.m)));
    return moves.every(Boolean) ? (moves.flat() as Change[]) : null;
  }),
  anew,
  // a whole series changes
  way('{x} (?:from now on|(?:is|are) now (?!due ).+)', (c) => (attends(c) ? EDIT : null)),
  way('(?<verb>{move}) (?<thing>.+)', (c, { parts, said }) => {
    const thing = thingIn(c, parts['thing']!);
    const known = isKnown(c, 1);
    const late = /^(?:postpone|delay|reschedule|defer|put)/.test(said['verb']!);
    if (IT.test(c.t[parts['thing']![0]]?.w ?? '') && (late || c.t.length < 7))
      return [{ ...move(c, thing, {})?.[0], title: 'it', unclear: 'reference' }];
    if (known && MORE_OR_LESS.test(c.s)) return EDIT;
    return late && (known || said['verb'] === 'postpone') ? move(c, thing, {}) : null;
  }),
  way('{x} {be}{moved} (?:by )?{size}.+', () => EDIT),
];
const MORE_OR_LESS =
  / (?:earlier|later|up|to (?:the |this )?(?:morning|afternoon|evening)|to (?:after|before) \w+|(?:back|forward|by)(?: (?:an?|one|two|\d+) \w+)?)$|\d+ (?:min|hour)|half an hour$/;
