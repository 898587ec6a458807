// What is taken off the plan, or fell through.

import { isDoing } from '../intent/facts.ts';
import { phraseIn } from '../intent/phrases.ts';
import { wordsOf } from '../intent/tokens.ts';
import { ATTENDED } from '../intent/vocabulary.en.ts';
import {
  acts,
  attends,
  type Change,
  type Clause,
  change,
  EDIT,
  IT,
  isKnown,
  isPlanned,
  joined,
  type Named,
  PLANNED,
  POINTS,
  type Reader,
  thingIn,
  way,
} from './things.ts';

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
/** "Skip gym today", "cancel piano on Thursday"; but "cancel Netflix" and "drop the kids at school" are things to do. */
const off = way('(?<verb>{drop}) (?<thing>.+)', (c, { parts, said }) => {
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
  const taken = attends(c, from) ? 'at|to|off|round|into|in' : 'at|to|off|round|into|in|with';
  if ((verb === 'drop' && new RegExp(` \\S+ (?:${taken}) (?!\\d)`).test(rest)) || CONTRACT.test(rest))
    return null;
  const listed =
    / (?:from|off) (?:(?:my|the|to\w+ 's) )?(?:\w+ )?(?:calendar|plan|schedule|list|diary|today|tomorrow|\w*day)$/.exec(
      rest,
    );
  if (/ from /.test(rest) && !listed) return null; // "remove the stain from the sofa"
  const whole = thingIn(c, [from, end]);
  if (!whole.name && (whole.time || whole.day !== undefined)) return EDIT;
  const dated = whole.day !== undefined || whole.time !== undefined;
  const plain = /^(?:skip|drop|ditch|scrap|take)$/.test(verb);
  const known =
    /^ ["']| task\b|^ the (?:.*thing$|rest of)/.test(rest) ||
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
});

/** What says that a thing is off: behind it, or before it with whoever cancelled it or cannot come. */
const GONE = [
  '{be}(?:cancelled|canceled|called off|scrapped)|{be}(?:{not} )?(?:be )?(?:happening|going ahead|taking place)',
  "(?:isn't|isnt|not) on(?= (?:this|today|tomorrow|tonight|{wd}|$))|fell through",
  '(?:(?:is|are|was|been|just) )+(?:\\w+ed )?off{not school|work|sick|to|for}|(?<=ing )off(?= (?:today|tonight|tomorrow|on|this|$))',
  '(?<no>no(?: (?:need|time) (?:for|to go to))?)|(?<cant>pulled out of|bailed on|{not}(?: (?:be|able to|going to|gonna|need to))* (?:doing|having|making|make it to|make|at|go to|going to|attend|do|come to|get to|going|need|meeting for|have(?: time for)?|got))',
].join('|');
/** "The match is off", "dentist cancelled", "can't make yoga tonight", "no choir this week". */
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
export const DROPS: readonly Reader[] = [
  way('clear (?:off )?(?:everything (?:off|from|on) )?(?:(?:my|the) )?(?<whole>.+)', (c, { parts }) => {
    const { name, day = /\bday$/.test(name) ? c.m.today : undefined } = thingIn(c, parts['whole']!);
    if (
      name &&
      !/^(?:(?:whole|entire|schedule|calendar|plans|agenda|diary|morning|afternoon|evening|day) ?)+$/.test(
        name,
      )
    )
      return null;
    return day === undefined ? EDIT : drop({ name: 'events', day, all: true });
  }),
  off,
  gone,
];
const SERIES =
  /\b(?:lecture|class|lesson|seminar|tutorial|lab|training|practice|rehearsal|choir|band|club|gym|yoga|pilates|football|swimming|therapy|stand ?up|shift|school|work)/i;
