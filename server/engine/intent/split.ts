// A message divided into clauses, each about one thing. A new clause begins at a comma, an "and" or, for those who
// leave both out, at a new verb or a new thing right behind what is complete; but only when it can stand by itself.

import { clockText, daysFrom, dayText } from '../days.ts';
import type { Day as DayText, Relation } from '../types.ts';
import { max } from '../values.ts';
import { isRemark } from './asides.ts';
import { closes, type Facts, isDated, isDoing, says, thingAt, wordsFrom } from './facts.ts';
import { dayOfTime } from './intent.ts';
import { type Found, facts, type Moment, momentOf, type Over } from './interpret.ts';
import { Line, Place } from './line.ts';
import { holds, is, phraseAt, phrases, verbAt } from './phrases.ts';
import { eachNamed } from './rewritten.ts';
import { gathered, NOTHING, type Sentence } from './sentences.ts';
import { isPast } from './telling.ts';
import { begins, hangs, isShopping, type Piece } from './thoughts.ts';
import { clean, saidBy, tokens, wordsOf } from './tokens.ts';
import { type Day, dayAt, inWeek, isSet, length, span } from './values.ts';
import { ALSO_NOUNS, CHORES, DOING } from './vocabulary.en.ts';
import { DAY, STATES } from './words.en.ts';

export interface Clause {
  text: string;
  clean: string;
  rel?: Relation;
  carryDay?: DayText;
}
export interface Divided extends Clause {
  over?: Over; // the same words again, for another day or time they name
  under?: string; // what the heading above it says
  remark?: 'before' | 'behind' | 'aside'; // it only tells how things are, beside the work in its sentence
}

// ---- what points back

/** "the day before each one", "after that", "afterwards": the words without it, and what it says. */
const pointsBack = (text: string): { rel: Relation; rest: string } | null => {
  const t = tokens(text);
  const line = new Line(t);
  if (!/ (before|after)/.test(line.s)) return null;
  for (let i = 0; i < t.length; i++) {
    const p = new Place(line, i);
    p.eat('right|straight|directly|on');
    const unit = p.eat('(the |a |one )?(day|night|evening|morning|week)(?= (before|after))');
    const ahead = unit ? { n: 1, unit: unit.endsWith('week') ? 7 : 1 } : span(p);
    const days = ahead ? ahead.n * ahead.unit : 0;
    const side = p.eat('(before|after)(hand|wards?)?');
    if (!side) continue;
    const each = p.eat('(each|every)( \\w+)?') !== null;
    const ends = /^($|[,.;!?])/.test(p.rest) && (days || i);
    if (
      each ||
      ends ||
      /hand|ward/.test(side) ||
      p.eat(i ? 'that(?= ($|[^\\w\\s]))' : 'that') ||
      (days && (p.eat('to(?= \\w)') || length(p.at())))
    ) {
      const rest = text.slice(0, t[i]!.from) + text.slice(t[p.i - 1]!.to);
      return {
        rel: { side: side.startsWith('after') ? 'after' : 'before', days, each },
        rest: rest.replace(/\s+/g, ' ').replace(/^[\s,]+|[\s,]+$/g, ''),
      };
    }
  }
  return null;
};

// ---- where a new thought may begin

const ANEW =
  "((now )?(({i}) )?(need( to)?|gotta|have to|must|got to|should)|(don'?t|do not) (forget( to)?|plan|book|schedule)|remember to) (?=\\w)";
/** "the fridge is empty, so food shop", but not "so cold" or "so I can sleep". */
const SO = `so(?= (${ANEW}|(i|we)'ll |(?!({some}|that|much|many|far|long|soon|i|we|you|it|he|she|they|\\w+'\\w+) )\\S))`;
const JOIN = `((,|&|\\+|/|-|and|then|otherwise|plus|also|but|oh|btw|there'?s)( |$))+|${SO}`;
/** Verbs that open a new task even without a comma: "clean room take bins out". */
const OPENS = phrases(
  'buy|clean|take|pay|send|write|wash|tidy|fix|bring|feed|pick up|vacuum|hoover|renew|empty|get|make|do|cook|water|unload|submit|fill up',
);
/** More would take long. */
const MOST_JOINTS = 60;
interface Joint {
  at: number; // the first joining word
  to: number; // the first word behind
  strong: boolean; // "need", "don't forget": nothing but a new thought
}
const joints = ({ tokens: t, line }: Found): Joint[] => {
  const list: Joint[] = [];
  const said = new Line(t);
  const start = new Place(said);
  while (start.eat('{lead}|{some}'));
  const head = start.i;
  const dayFirst = start.sees('{wd}'); // "mon gym tue rest wed gym"
  const given = start.sees('if|when|once|unless'); // what it hangs on comes first
  const sizeFirst = length(start); // "2h maths 1h physics"
  const things = unjoined(said, head);
  let since = 0; // words of title since the last joint
  let acts = false; // the thought began with a verb
  const join = (at: number, to = at, strong = false): void => {
    list.push({ at, to, strong });
    since = 0;
  };
  for (let i = head; i < t.length && list.length < MOST_JOINTS; i++) {
    const p = new Place(said, i);
    // A day or a time has just been said.
    const behind = t[i - 1]?.taken === true || (since > 2 && p.behind('(at|by) \\d[\\d:.]*( am| pm)?'));
    if (!(t[i]!.tight && is(p.w, '[-/+&]')) && p.eat(JOIN)) {
      if ((since || behind) && p.i < t.length) join(i, p.i, p.sees(ANEW));
      i = p.i - 1;
      continue;
    }
    // "... and then I should probably": nothing yet
    if (!since && list.length && p.eat('{lead}|(after|before) that')) {
      i = p.i - 1;
      continue;
    }
    if (!/[\p{L}\p{N}]/u.test(p.w)) continue;
    if (things.has(i) || (sizeFirst && since && length(p.at()))) join(i, i, things.has(i));
    if (since && !given && t[i]!.kind === 'word' && !t[i]!.taken) {
      const held = p.behind('{held}');
      const ahead = wordsFrom(t, i);
      const verb = verbAt(DOING, ahead, 0);
      const next = ahead[verb];
      const plain = verb > 0 && next && (!phraseAt(ALSO_NOUNS, ahead, 0) || is(next, 'the|my|our'));
      // "the battery is dead call the garage", "the letter came need to file it"
      const last = t[i - 1]!.w;
      const over =
        behind ||
        (since > 2 && !acts && !held && (STATES.has(last) || isPast(last) || is(t[i - 2]!.w, 'is|are')));
      const opens =
        over ||
        ((acts || p.w === 'bring') &&
          since > 1 &&
          !held &&
          phraseAt(OPENS, ahead, 0) > 0 &&
          !is(next, '{to}|and|today|tonight|tomorrow|\\w+day'));
      if (p.sees(ANEW) && (over || (!held && !p.sees('need|must|have|should')))) join(i, i, true);
      else if (
        (dayFirst ? p.sees('{wd}(?= (?!on |at |by )\\w)') : datedThing(line, said, i)) ||
        (plain && opens)
      )
        join(i);
    }
    // "and at 14 bring the car": an hour leads to its thing
    if (!t[i]!.taken && (since || !(p.w === 'at' || t[i - 1]?.w === 'at'))) {
      if (!since) acts = isDoing(wordsFrom(t, i));
      since++;
    }
  }
  return list;
};
/** "laundry dishes gym tonight", "print tickets charge phone pack snacks": three things and more, and nothing else. */
const unjoined = (said: Line, head: number): Set<number> => {
  const things = new Set<number>();
  let [i, words] = [head, 0]; // words of the thing so far; none behind one that is whole by its name
  const thingIn = (at: number): number =>
    max(phraseAt(CHORES, wordsFrom(said.t, at), 0), thingAt(new Place(said, at)));
  while (i < said.t.length) {
    const ahead = wordsFrom(said.t, i);
    const thing = thingIn(i);
    const verb = words === 1 || (words && phraseAt(ALSO_NOUNS, ahead, 0)) ? 0 : verbAt(DOING, ahead, 0);
    const both = thing && thingIn(i + thing); // "hoover bins", among other chores
    if (verb && !both && isDoing(ahead)) {
      things.add(i);
      [i, words] = [i + verb, 1];
    } else if (thing && !words) {
      things.add(i);
      i += thing;
      // "school nurse appointment" is one thing.
      if (
        new Place(said, i).eat(
          'appointment|class|club|interview|lesson|meeting|party|practice|session|shift|test|training',
        )
      )
        i++;
    } else if (
      words &&
      /^(?!and$|or$|to$)\p{L}/u.test(ahead[0]!) &&
      !(words > 1 && closes(new Place(said, i)))
    ) {
      i += thing || 1;
      words++;
    } else break;
  }
  things.delete(head);
  return things.size > 1 && closes(new Place(said, i)) ? things : new Set();
};
/** "maths monday | physics wednesday", "up at 6 tomorrow | flight at 9": behind a day, another thing with its own. */
const datedThing = (line: Line, said: Line, i: number): boolean => {
  const p = new Place(said, i);
  return (
    line.s[line.at[i]! - 2] !== '~' &&
    p.behind(
      '{wd}|week|tomorrow|today|tonight|\\d+ {month}|{month} \\d+|the {ord}|({wd}|tomorrow|today) \\d[\\d:.]* (am|pm)',
    ) &&
    !closes(p) &&
    p.sees(
      '([a-z]+ ){1,3}?(is |on |by |due |next )*({wd}|today|tomorrow|the {ord}|(\\d+ )?{month}|at \\d|\\d+(?= (,|$)))',
    )
  );
};

// ---- the pieces

/** Whether it says at what time or for how long: "yoga Tuesday and Thursday at 6" says it once for both. */
const sized = ({ at, length }: Facts): boolean => !!(at || length);
const wholeOf = (sentence: string, { again, start, to }: Piece): string =>
  `${again ? `${again} ` : ''}${sentence.slice(start, to).trim()}`;

/** "The bank closes at 4" says no more than that. */
const SHUTS = /\w (closes|shuts)( at)? \d\S*$/i;

const piecesOf = (
  { text: sentence, topic, listing }: Sentence,
  m: Moment,
  change: (text: string) => boolean,
): Piece[] => {
  const found = facts(sentence, m);
  const t = found.tokens;
  const pieces: Piece[] = [];
  let [from, start, joint, strong] = [0, 0, '', false];
  const close = (to: number): void => {
    // "walk the dog at 8 and again at 9"
    const anew = /^\s*again (?=at|in|on|for)/i.exec(sentence.slice(start, to))?.[0] ?? '';
    start += anew.length;
    const text = sentence.slice(start, to).trim();
    if (!text) return;
    const read = facts(text, m);
    if (!read.title.words.length && NOTHING.test(text)) return; // "thu nothing"
    // "physio Monday and Wednesday at 9 for 4 weeks"
    const title = is(read.title.words.join(' '), '(next )?{n} (week|month)s') ? [] : read.title.words;
    const changes = change(text);
    const piece: Piece = {
      from,
      to,
      start,
      joint,
      strong,
      title,
      one: title.length === 1,
      facts: read.facts,
      back: pointsBack(text) !== null,
      change: changes,
      list: topic === true,
      remark: changes
        ? null
        : !pieces.length && SHUTS.test(text)
          ? 'tells'
          : isRemark(read.tokens, () => read.facts),
    };
    const last = pieces.at(-1);
    // "driving lesson Friday 5-6 and Saturday 10-11", "maths 2h today and 1h tomorrow": the same thing once more.
    const { day, rhythm } = piece.facts;
    if (
      last &&
      !title.length &&
      (anew ||
        (sized(last.facts) &&
          sized(piece.facts) &&
          (day ? (last.facts.day?.from ?? day.from) !== day.from : rhythm?.days)))
    ) {
      const again = last.again ?? facts(sentence.slice(last.start, last.to), m).title.whole;
      pieces.push({ ...piece, title: last.title, again });
    } else if (last && !begins(last, piece, listing === true)) {
      last.to = to;
      last.one &&= piece.one;
      last.facts = { ...piece.facts, ...last.facts };
      if (piece.remark) return;
      last.remark = null;
      last.title = [...(hangs(last) ? [] : last.title), ...title].slice(0, 60);
    } else {
      if (last && /,/.test(joint)) listing = true;
      pieces.push(piece);
    }
  };
  const names = sentence.split(/,|&| and /);
  const bought = names.length > 2 && isShopping(names.map(wordsOf));
  for (const place of bought ? [] : joints(found)) {
    const cut = t[place.at]!.from;
    // "lecture Monday at 10, Tuesday and Thursday lab at 2": days named together belong to what follows them.
    const last = pieces.at(-1);
    const { facts: said, title } = facts(sentence.slice(start, cut).trim(), m);
    if (last && !title.words.length && said.day && sized(last.facts) && t[place.at]!.w !== ',') continue;
    if (cut > start) close(cut);
    [from, strong, start] = [cut, place.strong, t[place.to]!.from];
    joint = wordsFrom(t, place.at, place.to - place.at).join(' ');
  }
  close(sentence.length);
  // What was gathered from several pieces is read again as one.
  return pieces.map((piece) => ({ ...piece, facts: facts(wholeOf(sentence, piece), m).facts }));
};

const isWeek = (day: Day | null | undefined): boolean => !!day?.until && day.until - day.from < 8;

const FETCHED = /^(pick|collect|fetch|meet)\b.* (him|her|them|it)\b/;
/** Said for all of them: "the report and the slides are both due Thursday". */
const FOR_ALL =
  / (all|both) (due|\S+day|tomorrow|tonight)\b| are (all|both) |[-,:] (all|both|every|each) (on |by |this |next )?\S+\W*$/;
/** "laundry and dishes tonight", "iron shirts, pack the bag and print tickets on Friday": all of them then. */
const shareLast = (pieces: readonly Piece[], { facts: f }: Piece): boolean =>
  pieces.length > 1 &&
  !sized(f) &&
  pieces.every(
    (x, i) =>
      (i === pieces.length - 1 || !(says(x.facts) || x.remark)) &&
      (!i || is(x.joint, 'and|,|')) &&
      (phraseAt(CHORES, x.title, 0) === x.title.length || (pieces.length > 2 && isDoing(x.title))),
  );

export const divide = (text: string, m: Moment, change: (text: string) => boolean): Divided[] => {
  const all: Divided[] = [];
  let last: number | null = null;
  let spoken = false; // it was named, not only meant
  for (const one of gathered(text, m)) {
    const { text: sentence, under } = one;
    const pieces = piecesOf(one, m, change);
    const above = under ? facts(under, m).facts : null;
    // "Tomorrow I have ...", "on Friday, ...": a day at the head covers everything the sentence goes on to name.
    const p = new Place(new Line(tokens(sentence)));
    while (p.eat('{lead}|on|for'));
    const first = dayAt(p, m);
    let covers = first && first.form !== 'feast' ? (pieces[0]?.facts.day ?? first).from : null;
    let week = [above?.day, first].find(isWeek) ?? null;
    const final = pieces.at(-1);
    const end =
      final && (FOR_ALL.test(sentence) || shareLast(pieces, final)) && facts(wholeOf(sentence, final), m);
    if (end && is(final.title.join(' '), 'all|both|every|each')) pieces.pop();
    // "before Friday I need to read two papers, write a summary and see my supervisor"
    const by = /^(before|by) .{2,30}?(?=,? (i|we) )/i.exec(sentence)?.[0] ?? '';
    const both = end ? saidBy(end.tokens.filter((x) => x.taken)) : by;
    for (const [i, piece] of pieces.entries()) {
      const f = piece.facts;
      week = f.week ?? week;
      const title = piece.title.join(' ');
      const named = inWeek(f.day, week);
      // "take the car in Tuesday, collect it Thursday": never before it was brought
      const own: Day | undefined =
        last !== null && named?.form === 'name' && named.from < last && FETCHED.test(title)
          ? { ...named, from: named.from + 7 }
          : named;
      const clause: Divided = {
        text: sentence.slice(piece.from, piece.to).trim(),
        clean: wholeOf(sentence, piece),
        ...(piece.remark && { remark: piece.remark === 'aside' ? 'aside' : i ? 'behind' : 'before' }),
      };
      const back = piece.back ? pointsBack(clause.clean) : null;
      if (back) {
        clause.rel = back.rel;
        clause.clean = back.rest;
      }
      const dated = isDated(f);
      if (above && (!dated || f.due || !says(above))) clause.under = under!;
      else if (both && !dated) clause.under = both;
      // "after that pick up the kids at 3" is on the same day; "the day before" has one of its own.
      if (!dated && !(back && !f.at)) {
        // "party on Saturday at 8, bring cake"
        const along =
          f.at ||
          f.cutoff ||
          f.part ||
          (/\bthen$/.test(piece.joint) && spoken) ||
          /^(bring|wear|stay)\b/.test(title) ||
          FETCHED.test(title) ||
          // "clean the flat on Saturday, hoovering and the windows"
          (is(pieces[0]!.title[0], 'clean|tidy|pack|admin|garden') && !isDoing(piece.title)) ||
          // "up at 6 tomorrow, shower, work at 9": what lies between two hours of a day is on it
          (pieces.slice(0, i).some((x) => x.facts.at) && pieces.slice(i).some((x) => x.facts.at)) ||
          // "meet Carlos at 4 and take him home"
          (piece.joint === 'and' && pieces[i - 1]?.facts.at && holds(title, 'him|them'));
        const carry = (i ? covers : null) ?? (along ? last : null);
        if (carry !== null) clause.carryDay = dayText(carry);
      }
      if (i && own) covers = null; // "mon gym, tue dentist, laundry"
      spoken ||= !!own;
      if (own && !own.until) last = own.from;
      else if (f.partDay === 'today' || (f.at && !dated && last === null)) last = dayOfTime(f);
      // "gym Monday and Wednesday at 7 and 18", "work 9-5 Monday to Thursday": the same thing on each day, at each time.
      const days =
        own?.until && isSet(own) && f.end && !f.rhythm
          ? daysFrom(own.from, own.until)
          : own && f.moreDays.length
            ? [own, ...f.moreDays].map((x) => x.from).sort((a, b) => a - b)
            : [];
      const moved = !dated && week ? week : own !== f.day ? own : undefined;
      const again: (Over | undefined)[] = days.length
        ? days.slice(0, 7).map((day) => ({ day }))
        : [moved && { day: moved.from, until: moved.until }];
      for (const over of again) all.push({ ...clause, ...(over && { over }) });
      for (const clue of f.moreTimes) all.push({ ...clause, over: { clue } });
    }
  }
  return all;
};

const OWN_DAYS = new RegExp(`,? ?\\b(on |every )?${DAY}((,| and| &|,? to| -)+ ${DAY})*\\b,?`, 'i');
const HOUR = '\\d{1,2}([:.]\\d\\d)?( ?[ap]m)?';
const OWN_HOURS = new RegExp(`\\b(at )?${HOUR}((,| and| &)+( at)? ${HOUR})+`, 'i');

/** What is said of several days or hours stands for each of them by itself. */
const alone = ({ over, under, remark: _, ...clause }: Divided, m: Moment): Clause => {
  if (over?.day)
    return {
      ...clause,
      clean: clause.clean.replace(OWN_DAYS, '').trim(),
      carryDay: dayText(over.day),
    };
  if (over?.clue)
    return { ...clause, clean: clause.clean.replace(OWN_HOURS, `at ${clockText(over.clue.min % 1440)}`) };
  // "Tomorrow: call Anna"
  const day = under && facts(under, m).facts.day;
  return day && !day.until ? { ...clause, carryDay: dayText(day.from) } : clause;
};

export const split = (
  text: unknown,
  context: unknown,
  change: (text: string) => boolean = () => false,
): Clause[] => {
  const m = momentOf(context);
  return divide(eachNamed(clean(text), m), m, change).map((one) => alone(one, m));
};
