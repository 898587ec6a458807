// Things moved to another day or time, and things taken off: "push the report to tomorrow", "lecture is cancelled".

import { clockText, dayText } from '../days.ts';
import { dayAt } from '../intent/dates.ts';
import { isDoing } from '../intent/facts.ts';
import { phraseAt, phraseIn, phrases } from '../intent/phrases.ts';
import type { Time } from '../intent/times.ts';
import { at, lengthAt } from '../intent/values.ts';
import { ATTENDED, BIG } from '../intent/vocabulary.en.ts';
import type { Op } from '../types.ts';
import {
  type Change,
  type Clause,
  destination,
  each,
  minute,
  type Named,
  namedIn,
  PRONOUN,
  type Reader,
  sound,
  when,
} from './naming.ts';

/**
 * With one of these as the whole name, the clause is about moving house, going out or shifting
 * money. That is something to do, not a change to the plan.
 */
const NO_PLACE = /^(?:house|home|flat|apartment|out|in|abroad|country|money|furniture)$/;
const MOVING = phrases(
  'move|push|push back|shift|reschedule|bring forward|postpone|delay|put off|put back|change|switch|' +
    'rebook|bump|pull forward|defer',
);
/**
 * Reads a clause as a move, trying the wordings without a leading verb first. Null means the
 * clause is no move. A change with `unclear` means that something is to change, but which thing or
 * how can't be settled from the words.
 */
export const move: Reader = (c) => {
  // "put the gym back to 8"
  const apart =
    /^(?:put|bring|take)$/.test(c.said[0]!) &&
    /\b(?:(?:back|forward) to|off (?:to|till|until))\b/.test(c.said.join(' '));
  // `verb` is also the index of the first word behind the verb. In "put the gym back to 8" the
  // thing splits the phrase, so the verb is "put" alone and the name starts at 1.
  const verb = apart ? 1 : phraseAt(MOVING, c.said, 0);
  // "standup is at 9:45 from now on": a whole series changes.
  const series = /^(.{2,40}?) (?:is |are )?(?:at )?\d.* from now on$/.exec(c.said.join(' '));
  if (series && phraseIn(ATTENDED, c.said)) return [{ title: series[1]!, unclear: 'edit' }];
  // "dentist Thursday instead of Wednesday"
  const instead = c.said.findIndex((w, i) => w === 'instead' && c.said[i + 1] === 'of');
  const old = instead >= 0 ? dayAt(c.t, instead + 2, c.m) : null;
  if (old) {
    // Cutting out "instead of Wednesday" leaves "dentist Thursday", so the one remaining day is
    // the new one. The old day goes with the thing and tells which dentist is meant.
    const t = [...c.t.slice(/^(?:do|have)$/.test(c.said[0]!) ? 1 : 0, instead), ...c.t.slice(old.to)];
    const { name, day } = namedIn({ ...c, t }, 0, t.length);
    if (name && day !== undefined) return [moveOf(c, { name, day: old.from, all: false }, { day })];
  }
  // "can we do the report tomorrow instead"
  const doing = /^(?:do|have)$/.test(c.said[0]!) ? 1 : 0;
  if (
    /\binstead\b/i.test(c.text) &&
    (doing || phraseAt(ATTENDED, c.said, 0) || phraseAt(PLANNED, c.said, 0))
  ) {
    const thing = namedIn(c, doing, c.t.length);
    if (thing.name && !PRONOUN.test(thing.name) && (thing.day !== undefined || thing.time)) {
      // The day and time read along with the name are where the thing goes, not where it is now.
      // They are taken off it, or the move would look for the report on the day it is moving to.
      const { day, time, ...rest } = thing;
      return [moveOf(c, rest, { ...(day !== undefined ? { day } : {}), ...(time ? { time } : {}) })];
    }
  }
  if (!verb) return moved(c);
  const word = c.said[0]!;
  if (/^(?:deadline|due date)$/.test(c.said.find((w) => w === 'deadline') ?? '')) return null;
  const to = destination(c, verb + 1);
  // These verbs say by themselves that something planned goes elsewhere. They may therefore stand
  // with "on", with a bare pronoun, or (except "put") without any new time.
  const late = /^(?:postpone|delay|reschedule|put|defer)$/.test(word);
  // "change the sheets on Friday" is work for Friday, so "on" counts as a destination with the
  // late verbs only.
  if (to && at(c.t, to.at) === 'on' && !late) return null;
  // "move it to Friday" keeps its operation, so the new day isn't lost while the reference is
  // open. Without a destination, and with a verb such as "push", the clause must be shorter than
  // seven tokens.
  if (PRONOUN.test(c.said[verb] ?? '') && (to || late || c.t.length < 7))
    return [{ ...(to ? moveOf(c, { name: 'it', all: false }, to) : {}), title: 'it', unclear: 'reference' }];
  if (!to) {
    const by =
      c.said.some((_, i) => i > verb && lengthAt(c.t, i) !== null) ||
      /\b(?:earlier|later|back|forward|up|to (?:the |this )?(?:morning|afternoon|evening))$/.test(
        c.said.join(' '),
      );
    const thing = namedIn(c, verb, c.t.length);
    const known =
      phraseIn(ATTENDED, c.said.slice(verb)) !== null ||
      BIG.some(([table]) => phraseIn(table, c.said.slice(verb)));
    // "move the meeting an hour later" gives a shift and no new time, so it is passed on as an
    // edit.
    if (by && known) return [{ title: thing.name || 'it', unclear: 'edit' }];
    // "postpone" is enough for any named thing; "delay", "defer" and "reschedule" also need a word
    // from the tables. The operation made then has neither a new date nor a new start.
    if (!late || word === 'put' || !thing.name || (word !== 'postpone' && !known)) return null;
    return [{ op: { action: 'move', target: thing.name, ...when(thing) }, title: thing.name }];
  }
  const thing = namedIn(c, verb, to.at);
  // "move my 3pm to 4" names its thing by time alone, which leaves no target to put into an
  // operation.
  if (!thing.name && thing.time && /^(?:my|the)$/.test(c.said[verb] ?? ''))
    return [{ title: 'it', unclear: 'edit' }];
  if (!thing.name || NO_PLACE.test(thing.name)) return null;
  // "change" is mostly said of other things, so with a day but no time it needs an attended event
  // behind it.
  if (word === 'change' && to.time === undefined && phraseIn(ATTENDED, c.said.slice(verb)) === null)
    return null;
  return [moveOf(c, thing, to)];
};
/**
 * `when(thing)` holds where the thing is now, `date` and `start` where it goes. Whichever of the
 * two the words leave out stays unset.
 */
function moveOf(c: Clause, thing: Named, to: { day?: number; time?: Time }): Change {
  const op: Op = { action: 'move', target: thing.name, ...when(thing) };
  if (to.day !== undefined) op.date = dayText(to.day);
  // The flag says whether the thing ends up today: the new day decides, and the thing's own day if
  // no new one is given.
  if (to.time) op.start = clockText(minute(c, to.time, (to.day ?? thing.day) === c.m.today));
  return { op, title: thing.name };
}
/** "the dentist has been moved to Friday", "lecture is now at 3", "the dentist is at 4, not 3". */
function moved(c: Clause): Change[] | null {
  const said = c.said.join(' ');
  const verb =
    /^(.{2,60}?) (?:has been |was |is |got |has |have been |are |been )?(?:now |been )?(?:moved|rescheduled|pushed|postponed|changed|put|brought)(?: us| me| it| back| forward)*(?= (?:to|for|until|from|by|an?|\d))/.exec(
      said,
    );
  const now = verb ? -1 : c.said.findIndex((w, i) => w === 'now' && /^(?:is|are)$/.test(c.said[i - 1] ?? ''));
  const last = c.said.at(-1) === 'now' && !isDoing(c.said) ? c.t.length - 1 : -1; // "is at 11 now"
  // The place where the new time ends: at "not", or at a closing "now". In "standup is at 11 now"
  // it is 4, which is above 3 and leaves room for name, verb and time.
  const not = verb || now > 0 ? -1 : Math.max(last, c.said.indexOf('not'));
  const is = not > 3 ? c.said.findIndex((w) => w === 'is' || w === 'are') : -1;
  if (!verb && now < 2 && is < 1) return null;
  const end = verb ? verb[1]!.split(' ').length : now > 0 ? now - 1 : is;
  if (now > 0 && /^(?:due|the)$/.test(at(c.t, now + 1))) return null;
  // "is now at 3" reads like "to 3", and what it is not any more is left out.
  const from = now > 0 ? now : is;
  // One token is swapped for one, so positions up to `from` stay the same and `end` still fits the
  // uncut clause when the name is read from it.
  const t = verb
    ? c.t
    : [...c.t.slice(0, from), { ...c.t[from]!, w: 'to' }, ...c.t.slice(from + 1, not > 0 ? not : undefined)];
  // Cutting "not 3" off "at 4, not 3" can leave a comma at the end, which is dropped before the
  // destination is read.
  const to = destination(
    { ...c, t: t.filter((x, i) => i !== t.length - 1 || x.w !== ',') },
    verb ? end : from,
  );
  const thing = namedIn(c, 0, end);
  if (!thing.name) return null;
  // "the meeting was pushed by an hour" has a length but no new time, so it becomes an edit.
  if (!to)
    return verb && c.said.some((_, i) => lengthAt(c.t, i)) ? [{ title: thing.name, unclear: 'edit' }] : null;
  return PRONOUN.test(thing.name) || /^(?:deadline|due date)$/.test(thing.name)
    ? [{ title: 'it', unclear: 'reference' }]
    : [moveOf(c, thing, to)];
}

const DROPPING = /^(?:cancel|drop|skip|delete|remove|scrap|bin|ditch|bail|clear)$/;
/**
 * One of these words anywhere behind the verb, as in "cancel my gym membership", makes it an
 * errand, and `drop` returns null.
 */
const CONTRACT =
  /^(?:membership|subscription|account|contract|tickets?|trial|policy|order|card|insurance|plan|debit|booking|licence|license|pass|photos?|files?|app|emails?|link|reservation|direct|intro|package|delivery|phone|newsletter)$/;
/**
 * Weaker signs than the attended events: in `drop` they count only with a day, a time or one of
 * the plain verbs. `move` uses them too, for "workout Friday instead".
 */
const PLANNED = phrases(
  'call|study block|block|session|study session|revision|workout|laundry|cleaning|shopping|groceries|' +
    'errand|reading|plan|plans|practice|run|walk|task|everything|event|all',
);
/**
 * Removes something only when there is enough evidence that it is in the plan. Doubtful clauses
 * end as null or as an unclear change. Clauses without a dropping verb up front go to `dropped`.
 */
export const drop: Reader = (c) => {
  const word = c.said[0]!;
  if (/^clear (?:my|the) (?:whole )?(?:morning|afternoon|evening|day)$/.test(c.said.join(' ')))
    return [{ title: 'events', unclear: 'edit' }];
  const cleared =
    /^clear (?:off )?(?:everything (?:off|from|on) )?(?:my|the) (?:whole |entire )?(?:schedule|calendar|plans|agenda|diary)\b/.exec(
      c.said.join(' '),
    );
  if (cleared) {
    const { day } = namedIn(c, cleared[0].split(' ').length, c.t.length);
    // "clear my calendar" without a day must not empty the whole plan, so an operation on all
    // events is made only for a named day.
    return day === undefined
      ? [{ title: 'events', unclear: 'edit' }]
      : [{ op: dropOf({ name: 'events', day, all: true }), title: 'events' }];
  }
  if (!DROPPING.test(word)) return dropped(c);
  let from = 1;
  // With these words the verb means something else, as in "drop off", "drop by" or "clear out".
  if (/^(?:off|by|out|in|round|around|over|me)$/.test(at(c.t, from))) return null;
  if (word === 'bail' && at(c.t, from) === 'on') from++;
  // "drop the kids at school"
  if (
    word === 'drop' &&
    c.said.some(
      (w, i) => i > 1 && /^(?:at|to|off|round|with|into|in)$/.test(w) && !/^\d/.test(c.said[i + 1] ?? ''),
    )
  )
    return null;
  if (PRONOUN.test(at(c.t, from)) && c.t.length <= 5) return [{ title: 'it', unclear: 'reference' }];
  const rest = c.said.slice(from);
  if (
    !rest.length ||
    rest.some((w) => CONTRACT.test(w)) ||
    /^(?:by|before|due)$/.test(rest.find((w) => /^(?:by|before|due)$/.test(w)) ?? '')
  )
    return null;
  // "delete the recordings from my laptop" isn't about the plan. What is taken "from" something
  // must end in a word for the plan or for a near day.
  if (
    rest.includes('from') &&
    !/^(?:calendar|plan|schedule|list|diary|day|today|tomorrow)$/.test(rest.at(-1)!)
  )
    return null;
  const thing = namedIn(c, from, c.t.length);
  // "cancel tomorrow's 10am"
  if (!thing.name && thing.time) return [{ title: 'it', unclear: 'edit' }];
  const attended = phraseIn(ATTENDED, rest) !== null;
  const planned = phraseIn(PLANNED, rest) !== null;
  const big = BIG.some(([table]) => phraseIn(table, rest) !== null);
  const dated = thing.day !== undefined || thing.time !== undefined;
  const plain = word === 'skip' || word === 'drop' || word === 'ditch' || word === 'scrap';
  // "skip" with a planned word is enough by itself; "cancel" with a word that is merely planned
  // also needs a day or a time. A date alone doesn't do for "drop", since "drop the keys tomorrow"
  // is an errand.
  const known =
    /^["']$/.test(rest[0]!) ||
    attended ||
    rest.includes('task') ||
    (rest[0] === 'the' && rest.at(-1) === 'thing') ||
    (thing.all && dated) ||
    (planned && (dated || plain)) ||
    (big && plain) ||
    (plain && dated && word !== 'drop');
  if (!known) return null;
  // "remove gym from my calendar" ends the names at 2, just before "from". If there is no "from",
  // the sum falls below `from` and the next step takes the whole clause.
  const end = /^(?:calendar|plan|schedule|list|diary)$/.test(rest.at(-1)!)
    ? rest.lastIndexOf('from') + from
    : c.t.length;
  // "... from today's schedule" says the day behind the name.
  const day = thing.day;
  // A day found in the clause goes to each name in a list. A day of the name's own is spread later
  // and so wins.
  return sound(
    each(c, from, end > from ? end : c.t.length, (one) => dropOf(day === undefined ? one : { day, ...one })),
  );
};
const dropOf = (thing: Named): Op => ({
  action: 'drop',
  target: thing.name,
  ...when(thing),
  ...(thing.all ? { all: true as const } : {}),
});

/** "tomorrow's lecture is cancelled", "no lecture tomorrow", "I can't make the meeting on Thursday". */
function dropped(c: Clause): Change[] | null {
  const said = c.said.join(' ');
  const attended = phraseIn(ATTENDED, c.said) !== null;
  // A plain "off" counts only straight after "is", "are" or "was"; "called off" needs no such
  // word.
  const off =
    /^(.{2,80}?) (?:is |are |was |got |has been |have been |been )*(?:cancelled|canceled|called off|not happening|(?<=\b(?:is|are|was) )off)(?: .{0,30})?$/.exec(
      said,
    );
  // "i was off sick after the lecture" is about the speaker, so such openings are ruled out even
  // though an event is named.
  if (off && attended && !/^(?:i|we|day)\b/.test(said)) {
    const end = off[1]!.split(' ').length;
    const thing = namedIn(c, 0, end);
    const after = namedIn(c, end, c.t.length);
    // "lecture is cancelled tomorrow" has its day behind the verb, outside the words that the name
    // was read from.
    if (thing.day === undefined && after.day !== undefined) thing.day = after.day;
    if (!thing.name) return null;
    // Without its day a whole series would go.
    if (thing.day === undefined) return [{ title: thing.name, unclear: 'edit' }];
    return [{ op: dropOf(thing), title: thing.name }];
  }
  const lead =
    /^(?:i )?(?:can't|cant|cannot|can not|won't|wont|am not|i'm not|im not|not) (?:be able to )?(?:doing|having|make it to|make|go to|going to|attend|do|come to|get to|going)(?= )/.exec(
      said,
    );
  const no = c.said[0] === 'no' && attended;
  if (!attended || (!lead && !no)) return null;
  // The pattern stops before the blank, so counting words gives the index of the next one: "i
  // can't make" is 3 words, and the name starts at 3.
  const from = lead ? lead[0].split(' ').length : 1;
  const thing = namedIn(c, from, c.t.length);
  // "no lecture" alone says too little and gives null. With "week" in it, several days may be
  // meant, so it becomes an edit.
  if (no && thing.day === undefined)
    return c.said.includes('week') ? [{ title: thing.name, unclear: 'edit' }] : null;
  if (PRONOUN.test(thing.name)) return [{ title: 'it', unclear: 'reference' }];
  // Not being able to go concerns one occasion, so `all` is forced off whatever the name was read
  // as.
  return thing.name ? [{ op: dropOf({ ...thing, all: false }), title: thing.name }] : null;
}
