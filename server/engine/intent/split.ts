// A message divided into clauses, each about one thing. A new clause begins at a comma, an "and" or, for those who
// leave both out, at a new verb or a new thing right behind what is complete; but only when it can stand by itself.

import { clockText, daysFrom, dayText } from '../days.ts';
import type { Day as DayText, Relation } from '../types.ts';
import { max } from '../values.ts';
import { isRemark } from './asides.ts';
import { closes, type Facts, isDoing, says, thingAt, wordsFrom } from './facts.ts';
import { comesToday, dayOfTime } from './intent.ts';
import { type Found, facts, type Moment, momentOf, type Over } from './interpret.ts';
import { Line, Place } from './line.ts';
import { holds, is, phraseAt, phrases, verbAt } from './phrases.ts';
import { eachNamed } from './rewritten.ts';
import { gathered, NOTHING, type Sentence } from './sentences.ts';
import { isPast } from './telling.ts';
import { begins, hangs, isLed, isShopping, type Piece } from './thoughts.ts';
import { clean, saidBy, tokens } from './tokens.ts';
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

const ONE = 'one|time|lecture|class|seminar|session|lesson|meeting|it|shift|exam';
const EACH_ONE = `(each|every)( (${ONE}))?`;
/** "the day before each one", "after that", "afterwards": the words without it, and what it says. */
const pointsBack = (text: string): { rel: Relation; rest: string } | null => {
  const t = tokens(text);
  const line = new Line(t);
  if (!/ (before|after|earl(y|ier)) ?/.test(line.s)) return null;
  for (let i = 0; i < t.length; i++) {
    const p = new Place(line, i);
    let days = 0;
    if (p.eat('(right |straight |directly )?(after|before)(?<ward>wards?|hand)'))
      return made(p.groups['ward'] === 'hand' ? 'before' : 'after', 0, false);
    p.eat('right|straight|directly|on');
    if (p.eat('(the |a |one )?(?<unit>day|night|evening|morning|week)(?= (before|after))'))
      days = p.groups['unit'] === 'week' ? 7 : 1;
    else {
      const ahead = span(p);
      if (ahead) days = ahead.n * ahead.unit;
    }
    const said = p.eat('before|after');
    const side = said && (said.startsWith('after') ? 'after' : 'before');
    if (!side) continue;
    if (p.eat(EACH_ONE)) return made(side, days, true);
    if (
      p.eat(i ? 'that(?= ($|[^\\w\\s]))' : 'that') ||
      (days && p.eat('to(?= \\w)')) ||
      (/^($|[,.;!?])/.test(p.rest) && (days || i > 0)) ||
      (days && length(new Place(line, p.i)))
    )
      return made(side, days, false);
    function made(side: Relation['side'], days: number, each: boolean) {
      const rest = text.slice(0, t[i]!.from) + text.slice(t[p.i - 1]!.to);
      return {
        rel: { side, days, each },
        rest: rest.replace(/\s+/g, ' ').replace(/^[\s,]+|[\s,]+$/g, '') || text,
      };
    }
  }
  return null;
};

// ---- where a new thought may begin

const JOIN = "((,|&|\\+|/|-|and|then|otherwise|plus|also|but|oh|btw|there'?s)( |$))+";
const ANEW =
  "(now )?(i |we )?(({i}) )?(need( to)?|gotta|have to|must|got to|should)|(don'?t|do not) (forget( to)?|plan|book|schedule)|remember to";
const BEGINS_ANEW = `(${ANEW}) (?=\\w)`;
/** "the fridge is empty, so food shop", but not "so cold" or "so I can sleep". */
const SO = `so(?= (${BEGINS_ANEW}|i'm \\w+ing |(i|we)'ll |(?!({some}|that|much|many|far|long|soon|i|we|you|it|he|she|they|\\w+'\\w+) )\\S))`;
const SO_MUCH = "is|are|was|it'?s|i'?m|been|feel|feeling|looks|not|or";
/** Verbs that open a new task even without a comma: "clean room take bins out". */
const OPENS = phrases(
  'buy|clean|take|pay|send|write|wash|tidy|fix|bring|feed|pick up|vacuum|hoover|renew|empty|get|make|do|cook|water|unload|submit|fill up',
);
const HOLDS =
  "to|and|or|not|how|have|has|got|{some}|of|for|with|i|we|you|they|he|she|it|that|who|which|should|can|will|could|don'?t|let|help|make|ask|tell|see|watch|go|is|are|be|some|any|no|new|by|at|on|in|from|please|before|after|when|if|come|then|just|can'?t|won't|get|via|re|also|too|now|about|than|thinks?|says?|said";
interface Joint {
  at: number; // the first joining word
  to: number; // the first word behind
  strong: boolean; // "need", "don't forget": nothing but a new thought
}
const joints = ({ tokens: t, line }: Found): Joint[] => {
  const list: Joint[] = [];
  const said = new Line(t);
  const start = new Place(said);
  while (start.i < t.length && start.eat('{lead}|{some}'));
  const head = start.i;
  const dayFirst = new Place(said, head).sees('{wd}'); // "mon gym tue rest wed gym"
  const things = unjoined(said, head);
  const given = new Place(said, head).sees('if|when|once|unless'); // what it hangs on comes first
  const sizeFirst = length(new Place(said, head)); // "2h maths 1h physics"
  let since = 0; // words of title since the last joint
  let acts = false; // the thought began with a verb
  let behindTime = false; // an hour or a date was said
  const join = (at: number, to: number, strong = false): void => {
    list.push({ at, to, strong });
    since = 0;
  };
  for (let i = head; i < t.length && list.length < 60; i++) {
    const p = new Place(said, i);
    behindTime ||= t[i - 1]?.taken === true && t[i - 1]!.kind !== 'word';
    // A day or a time has just been said.
    const behind = t[i - 1]?.taken === true || (since > 2 && p.behind('(at|by) \\d[\\d:.]*( am| pm)?'));
    const spaced = !(is(t[i]!.w, '[-/+&]') && (t[i]!.tight || t[i + 1]?.tight));
    if (
      spaced &&
      (p.eat(JOIN) || (p.w === 'so' && !p.behind(SO_MUCH) && p.eat(SO))) &&
      !p.sees('day|week|month')
    ) {
      const next = new Place(said, p.i);
      const anew = next.sees(BEGINS_ANEW) || (next.sees("(i|we|i'?m) (?=\\w)") && next.sees('{lead}'));
      if ((since || (behind && i > head)) && p.i < t.length) join(i, p.i, anew);
      i = p.i - 1;
      continue;
    }
    // "... and then I should probably": nothing yet
    if (
      !since &&
      list.length &&
      t[i]!.kind === 'word' &&
      p.eat('{lead}|(after|before) that') &&
      p.i < t.length
    ) {
      i = p.i - 1;
      continue;
    }
    if (!/[\p{L}\p{N}]/u.test(t[i]!.w)) continue;
    const size = sizeFirst && since > 0 && length(new Place(said, i));
    if (things.has(i) || size) join(i, i, things.has(i));
    if (since && !given && t[i]!.kind === 'word' && !t[i]!.taken) {
      const here = new Place(said, i);
      const held = here.behind(HOLDS);
      const ahead = wordsFrom(t, i);
      const verb = verbAt(DOING, ahead, 0);
      const plain =
        verb > 0 &&
        i + verb < t.length &&
        (!phraseAt(ALSO_NOUNS, ahead, 0) || is(ahead[verb], 'the|my|our')) &&
        isDoing(ahead);
      const opens =
        (acts || (behindTime && ahead[0] === 'bring')) &&
        since > 1 &&
        !held &&
        plain &&
        phraseAt(OPENS, ahead, 0) > 0 &&
        !is(ahead[verb] ?? 'on', '{to}|and|today|tonight|tomorrow|\\w+day');
      // "the battery is dead call the garage", "the letter came need to file it"
      const last = t[i - 1]!.w;
      const over =
        behind ||
        (since > 2 && !acts && !held && (STATES.has(last) || isPast(last) || is(t[i - 2]!.w, 'is|are')));
      if (here.sees(BEGINS_ANEW) && (over || (!held && !here.sees('need|must|have|should'))))
        join(i, i, true);
      else if (dayFirst ? here.sees('{wd}(?= (?!on |at |by )\\w)') && !held : datedThing(line, said, i))
        join(i, i);
      else if (over ? plain && !held : opens) join(i, i);
    }
    // "and at 14 bring the car": an hour leads to its thing
    if (!t[i]!.taken && (since || !(t[i]!.w === 'at' || t[i - 1]?.w === 'at'))) {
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
      words < 5 &&
      /^(?!and$|or$|to$)\p{L}/u.test(ahead[0]!) &&
      !(words > 1 && closes(new Place(said, i)))
    ) {
      i += thing || 1;
      words++;
    } else break;
  }
  things.delete(head);
  return things.size > 1 && words !== 1 && closes(new Place(said, i)) ? things : new Set();
};
/** "maths monday | physics wednesday", "up at 6 tomorrow | flight at 9": behind a day, another thing with its own. */
const datedThing = (line: Line, said: Line, i: number): boolean =>
  line.s[line.at[i]! - 2] !== '~' &&
  new Place(said, i).behind(
    '{wd}|week|tomorrow|today|tonight|\\d+ {month}|{month} \\d+|the {ord}|({wd}|tomorrow|today) \\d[\\d:.]* (am|pm)',
  ) &&
  !closes(new Place(said, i)) &&
  (said.t[i - 1]!.taken || !new Place(said, i).behind('the {ord}')) &&
  (/^([a-z]+ ){1,3}(is |on |by |due |next )*_/.test(new Place(line, i).rest) ||
    new Place(said, i).sees(
      '([a-z]+ ){1,3}?(is |on |by |due |next )*({wd}|today|tomorrow|the {ord}|\\d+ {month}|{month} \\d+|at \\d)',
    ));
// ---- the pieces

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
    const anew = pieces.length ? /^\s*again (?=at|in|on|for)/i.exec(sentence.slice(start, to)) : null;
    if (anew) start += anew[0].length;
    const text = sentence.slice(start, to).trim();
    if (!/[\p{L}\p{N}\p{Extended_Pictographic}]/u.test(text)) return;
    const read = facts(text, m);
    if (!read.title.words.length && NOTHING.test(text)) return; // "thu nothing"
    const rel = pointsBack(text)?.rel;
    // "physio Monday and Wednesday at 9 for 4 weeks"
    const title = is(read.title.words.join(' '), '(next )?{n} (week|month)s') ? [] : read.title.words;
    const piece: Piece = {
      from,
      to,
      start,
      joint,
      strong,
      title,
      one: title.length === 1,
      named: /^\p{Lu}/u.test(read.title.capitals[0] ?? ''),
      facts: read.facts,
      when: says(read.facts),
      back: !!rel && (pieces.length > 0 || !rel.each),
      change: change(text),
      list: topic === true && !pieces.length,
      remark: change(text) ? null : isRemark(read.tokens, () => read.facts),
    };
    // "call mum, she's ill, tomorrow at 5"
    if (pieces.length > 1 && pieces.at(-1)!.remark === 'tells' && (!piece.title.length || isLed(piece)))
      pieces.pop();
    const last = pieces.at(-1);
    // "driving lesson Friday 5-6 and Saturday 10-11", "maths 2h today and 1h tomorrow": the same thing once more.
    const { day, rhythm } = piece.facts;
    if (
      last &&
      !piece.title.length &&
      (anew ||
        (day ? (last.facts.day?.from ?? day.from) !== day.from : rhythm?.days && last.facts.rhythm?.days)) &&
      last.title.length &&
      sized(piece.facts) &&
      (anew || sized(last.facts))
    ) {
      pieces.push({
        ...piece,
        title: last.title,
        again: last.again ?? facts(sentence.slice(last.start, last.to), m).title.whole,
      });
      return;
    }
    if (last && !begins(last, piece, listing === true)) {
      last.to = to;
      if (!piece.remark) last.remark = null;
      last.one &&= piece.one;
      if (!piece.remark) last.title = [...(hangs(last) ? [] : last.title), ...piece.title].slice(0, 60);
      last.when ||= piece.when;
      last.facts = { ...piece.facts, ...last.facts };
    } else {
      if (last && /,/.test(joint)) listing = true;
      pieces.push(piece);
    }
  };
  const names = sentence.split(/,|&| and /);
  const bought = names.length > 2 && isShopping(names.map((name) => wordsFrom(tokens(name), 0)));
  // "lecture Monday at 10, Tuesday and Thursday lab at 2": days named together belong to what follows them.
  const places = bought ? [] : joints(found);
  const leadsOn = (at: number): boolean => {
    const last = pieces.at(-1);
    const { facts: said, title } = facts(sentence.slice(start, t[at]!.from).trim(), m);
    return !!last && !title.words.length && !!said.day && !sized(said) && sized(last.facts);
  };
  for (const place of places) {
    const cut = t[place.at]!.from;
    if (leadsOn(place.at)) continue;
    if (cut > start) close(cut);
    [from, strong, start] = [cut, place.strong, t[place.to]?.from ?? sentence.length];
    joint = wordsFrom(t, place.at, place.to - place.at).join(' ');
  }
  close(sentence.length);
  // What was gathered from several pieces is read again as one.
  return pieces.map((piece) => ({ ...piece, facts: facts(wholeOf(sentence, piece), m).facts }));
};
/** Whether it says at what time or for how long: "yoga Tuesday and Thursday at 6" says it once for both. */
const sized = ({ at, length, part }: Facts): boolean => Boolean(at || length || part);
const wholeOf = (sentence: string, { again, start, to }: Piece): string =>
  `${again ? `${again} ` : ''}${sentence.slice(start, to).trim()}`;

const isWeek = (day: Day | null | undefined): boolean => !!day?.until && day.until - day.from < 8;

const FETCHED = /^(pick|collect|fetch|meet)\b.* (him|her|them|it)\b/;

export const divide = (text: string, m: Moment, change: (text: string) => boolean): Divided[] => {
  const all: Divided[] = [];
  let last: number | null = null;
  let spoken = false; // it was named, not only meant
  const lines = text.includes('\n');
  for (const one of gathered(text, m)) {
    const { text: sentence, under } = one;
    const pieces = piecesOf(one, m, change);
    const above = under ? facts(under, m).facts : null;
    const head = above?.day && !above.day.until ? above.day.from : null;
    // "Tomorrow I have ...", "on Friday, ...": a day at the head covers everything the sentence goes on to name.
    const p = new Place(new Line(tokens(sentence)));
    while (p.eat('{lead}|on|for') && p.i < p.line.t.length);
    const first = dayAt(p, m);
    const onDay = (day: Day, f: Facts | undefined): number =>
      f && !m.far && comesToday(f) ? m.today : day.from;
    let covers = first && !first.until && first.form !== 'feast' ? onDay(first, pieces[0]?.facts) : null;
    let week = [above?.day, first].find(isWeek) ?? null;
    // "laundry and dishes tonight": chores named by a word alone share the day behind them.
    const isChore = ({ title }: Piece): boolean => phraseAt(CHORES, title, 0) === title.length;
    // "the report and the slides are both due Thursday"
    const final = pieces.at(-1);
    const end =
      final &&
      (/ (all|both) due | are (all|both) |([-,:] (all|both|every|each) (on |by |this |next )?\S+| (all|both) (\S+day|tomorrow|tonight))\W*$/.test(
        sentence,
      ) ||
        // "iron shirts, pack the bag and print tickets on Friday", "laundry and dishes tonight"
        (pieces.length > 1 &&
          !final.facts.at &&
          !final.facts.length &&
          pieces.every(
            (x, i) =>
              (x === final || !(x.when || x.change || x.remark)) &&
              (!i || is(x.joint, 'and|,|')) &&
              (isChore(x) || (pieces.length > 2 && isDoing(x.title))),
          ))) &&
      facts(wholeOf(sentence, final), m);
    if (end && is(final.title.join(' '), 'all|both|every|each')) pieces.pop();
    // "before Friday I need to read two papers, write a summary and see my supervisor"
    const by = /^(?:before|by) .{2,30}?(?=,? (?:i|we) )/i.exec(sentence)?.[0] ?? '';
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
        ...(piece.remark === 'aside' && { remark: 'aside' }),
        // Of several lines each is a thing.
        ...(piece.remark === 'tells' && !(lines && pieces.length < 2) && { remark: i ? 'behind' : 'before' }),
      };
      const back = piece.back ? pointsBack(clause.clean) : null;
      if (back) {
        clause.rel = back.rel;
        clause.clean = back.rest;
      }
      const dated = own || f.due || f.rhythm || f.per || f.partDay || (f.cutoff && f.cutoff.day !== null);
      // "after that pick up the kids at 3" is on the same day; "the day before" has one of its own.
      const apart = back && (back.rel.days > 0 || !f.at);
      const later = week && f.due && f.due.day < week.from;
      if (above && (!dated || later || !says(above))) clause.under = under!;
      else if (both && !(f.rhythm || dated)) clause.under = both;
      if (!dated && !apart && !f.someday) {
        // "party on Saturday at 8, bring cake"
        const along =
          f.at ||
          f.window ||
          f.cutoff ||
          (/\bthen$/.test(piece.joint) && spoken) ||
          /^(bring|wear|stay)\b/.test(title) ||
          /\b(first thing|in the (morning|afternoon|evening))\b/i.test(clause.clean) ||
          FETCHED.test(title) ||
          // "up at 6 tomorrow, shower, work at 9": what lies between two hours of a day is on it
          (pieces.slice(0, i).some((x) => x.facts.at) &&
            pieces.slice(i).some((x) => x.facts.at && !x.facts.day)) ||
          (piece.joint === 'and' &&
            !pieces[i - 1]?.change &&
            pieces[i - 1]?.facts.at &&
            holds(title, 'him|them')); // "meet Carlos at 4 and take him home"
        const carry = (i ? covers : null) ?? head ?? (along ? last : null);
        if (carry !== null) clause.carryDay = dayText(carry);
      }
      if (i && own && own.from !== covers) covers = null; // "mon gym, tue dentist, laundry"
      spoken ||= !!own;
      if (own && !own.until) last = onDay(own, f);
      else if (f.cutoff?.day) last = f.cutoff.day;
      else if (f.partDay === 'today' || (f.at && !dated && last === null)) last = dayOfTime(f);
      // "gym Monday and Wednesday at 7 and 18", "work 9-5 Monday to Thursday": the same thing on each day, at each time.
      const hours = own?.until && isSet(own) && (f.end || f.length) && !f.rhythm;
      const days = hours
        ? daysFrom(own.from, own.until!)
        : own && f.moreDays.length
          ? [own, ...f.moreDays].map((x) => x.from).sort((a, b) => a - b)
          : [];
      const moved = !dated && week && !under ? week : own !== f.day ? own : undefined;
      const again: (Over | undefined)[] = days.length
        ? days.slice(0, 7).map((day) => ({ day }))
        : [moved && { day: moved.from, ...(moved.until && { until: moved.until }) }];
      for (const over of again) all.push({ ...clause, ...(over && { over }) });
      for (const clue of f.moreTimes) all.push({ ...clause, over: { clue } });
    }
  }
  return all;
};

const OWN_DAYS = new RegExp(`,? ?\\b(?:on |every )?${DAY}(?:(?:,| and| &|,? to| -)+ ${DAY})*\\b,?`, 'i');
const HOUR = '\\d{1,2}(?:[:.]\\d\\d)?(?: ?[ap]m)?';
const OWN_HOURS = new RegExp(`\\b(?:at )?${HOUR}(?:(?:,| and| &)+(?: at)? ${HOUR})+`, 'i');

/** What is said of several days or hours stands for each of them by itself. */
const alone = ({ over, under: _, remark: __, ...clause }: Divided): Clause => {
  if (over?.day)
    return {
      ...clause,
      clean: clause.clean.replace(OWN_DAYS, '').trim(),
      carryDay: dayText(over.day),
    };
  if (over?.clue)
    return { ...clause, clean: clause.clean.replace(OWN_HOURS, `at ${clockText(over.clue.min % 1440)}`) };
  return clause;
};

export const split = (
  text: unknown,
  context: unknown,
  change: (text: string) => boolean = () => false,
): Clause[] => {
  const m = momentOf(context);
  return divide(eachNamed(clean(text), m), m, change).map(alone);
};
