// When: days, clock times, deadlines, times of day, each with the part it plays.

import type { Cue } from '../types.ts';
import { floor, max, min } from '../values.ts';
import {
  actsAt,
  type Clue,
  closes,
  type Facts,
  first,
  joins,
  mentions,
  type Rule,
  thingAt,
} from './facts.ts';
import { ledTo, type Place } from './line.ts';
import { holds, is, phraseIn, piece } from './phrases.ts';
import { type Day, dayAt, days, inWeek, length, nextName, spanOrOne, type Time, time } from './values.ts';
import { ATTENDED, EXAMS, NUMBERED } from './vocabulary.en.ts';
import { LETTERS, SESSION } from './words.en.ts';

const clue = ({ min, sure, exact }: Time) => ({ min, sure, exact });
const BEFORE_THAT = 'breakfast|lunch|dinner|bed|bedtime|work|school|i|that|sleep';
const TODAY = ({ today }: Facts): Day => ({ from: today, form: 'plain' });
const lastOf = (day: Day): number => day.until ?? day.from;
const ends = (p: Place): boolean => !/^[\p{L}\p{N}~]/u.test(p.rest);
const seen = (p: Place): boolean => p.follows('_+'); // right behind something read

/** A clock time ends right before the words that are read. */
const timeBehind = (p: Place): boolean => {
  for (let k = 1; k < 6 && k <= p.start; k++) {
    const q = p.at(p.start - k);
    const at = time(q);
    if (at && q.i >= p.start && (!at.bare || at.exact)) return true;
  }
  return false;
};

// ---- from one time to another

const A_DAY = '{wd}|tomorrow|today|tonight|{ord}|\\d+ {month}|{month} \\d+';
const THE_DAY = `(on |the |next |this )*(${A_DAY})`;

const range: Rule[1] = (p, f) => {
  if (f.at) return false;
  const opened = p.i > p.start;
  const a = time(p, true);
  const join =
    a &&
    p.eat(`(${p.behind('between \\S+( \\S+)?') ? 'and|-|to' : '-|to|until|through|till'})( (about|around))?`);
  const b = join ? time(p, true) : null;
  const dated = seen(p) || p.follows(A_DAY);
  const until = join?.startsWith('until'); // "9 till 12" is nothing else
  if (!a || !b) return false;
  const head = first(p) && !p.w.endsWith('s');
  if (a.bare && b.bare && !opened) {
    // "10-12 deep work", "Thursday 2 to 4", "boiler man 8-1", but not "slides 5-9"
    const beside =
      dated ||
      until ||
      f.attended ||
      f.rhythm ||
      head ||
      (ends(p) && (b.min < a.min || a.exact)) ||
      p.sees(THE_DAY) ||
      mentions(f, 'work|busy|free|block');
    if (!beside) return false;
  }
  if (p.opener === 'between' && f.acts) f.window = { from: clue(a), to: clue(b) };
  else {
    f.at = clue(a);
    f.end = clue(b);
  }
  return true;
};

// ---- by when

piece('is', "(is|are|it'?s|they'?re|which is|they|it|the)");
const DUE =
  '({is} )*(due( back| in)?|needed)( (on|by|at|for|this))?|(to be )?hand(ed)? ?in( (on|by))?|(no|not) later than|(at the )?latest( by)?|(due|closing) date( is)?|(?<=, )last day|last day is|(it |they )?(expires?|expiring|runs? out|ends?|closes?(?! :)|lapses?)( on)?|(has|needs) to go out( on)?|cut ?-? ?off( is)?|by|before';
const cut = (f: Facts, day: number | null | undefined, { min, sure, exact }: Clue): true => {
  f.cutoff = { day: day ?? null, clue: { min, sure, exact } };
  return true;
};
/** The hour that something is due at, or the meal that stands for it. */
const hourAt = (p: Place, dated: boolean): Clue | null =>
  p.try(() => {
    const meal = p.eat(`(?<noon>lunch(time)?${dated ? '|(in the )?morning' : ''})|dinner(time)?|tea ?time`);
    const at = meal ? { min: p.groups['noon'] ? 720 : 1080, sure: true, exact: false, bare: true } : time(p);
    return at && (!at.bare || closes(p)) ? at : null;
  });

/** The day of what is named here, or its hour: "the exam on 15 December", "the kids get back at 4". */
const dayOfIts = (p: Place, f: Facts): { day?: Day; at?: Time | null; on: boolean } | null => {
  const most = min(p.i + 8, p.line.t.length);
  for (let k = p.i + 1; k < most; k++) {
    p.i = k;
    const on = !!p.eat('on');
    const day = dayAt(p, f);
    if (day) return { day, on };
    const at = !f.attended && p.eat('at') ? time(p) : null;
    if (at) return { at, on };
  }
  return null;
};

const due: Rule[1] = (p, f) => {
  if (f.due || f.cutoff) return false;
  const { said } = p;
  const before = said === 'before';
  const strict = before || said === 'by';
  // "3 days before Christmas", "before bed"
  if (before && (p.follows('(day|night|week|month)s?') || (p.sees(BEFORE_THAT) && !p.sees('i .*at \\d'))))
    return false;
  if (f.attended && /^ends?/.test(said)) return false;
  // A day and an hour, whichever comes first
  let day: Day | null = null;
  let at: Clue | null = null;
  for (let end = p.i; ; end = p.i) {
    p.eat('[:(,]|about|around|like|at|on|is|by|(the )?latest');
    const named: Day | null = day ? null : p.eat('tonight|bedtime') ? TODAY(f) : dayAt(p, f);
    const hour: Clue | null = named || at ? null : hourAt(p, !!day);
    day ??= named;
    at ??= hour;
    if (!named && !hour) {
      p.i = end;
      break;
    }
  }
  if (at) {
    p.eat(',');
    cut(f, day ? lastOf(day) : f.day?.from, at);
    if (!day) f.day = undefined;
    return true;
  }
  if (!day) {
    // "before the exam on 15 December", but "gym before shift tomorrow" is tomorrow as well.
    const its = before ? dayOfIts(p, f) : null;
    if (its?.at) return cut(f, f.day?.from, its.at);
    if (!its?.day || (!its.on && its.day.form === 'plain')) return false;
    f.due = { day: max(f.today, its.day.from - 1) };
    return true;
  }
  if (before && p.follows('{wd}')) return false; // "the Sunday before Christmas"
  if (p.eat("'s")) p.i += thingAt(p); // "before Thursday's session"
  const part = p.eat('(in the )?(afternoon|evening|night)|{eod}|(at )?(the )?latest');
  // A month, a week or a weekend that something is to be done by is over before it begins.
  const ahead = day.until ? strict && day.from > f.today : before && day.form !== 'edge' && !part;
  f.due = {
    day: ahead ? max(f.today, day.from - 1) : lastOf(day),
    ...(day.said !== undefined && { said: day.said }),
  };
  return true;
};

/** What lasts until a day; until a day is by then for everything else. */
const LASTS =
  'stay|borrow|keep|hold|leave|look|mind|visit|wait|stop|no|not|quit|holiday|away|here|off|use|sleep|rest|closed|open|gone|free|busy';
const until: Rule[1] = (p, f) => {
  const from = p.i;
  const hour = time(p);
  // An hour something lasts until is no beginning; what stands before "until" ends there.
  if (hour && (!hour.bare || closes(p)) && !f.at) return ++p.start > 0 && 'keep';
  p.i = from;
  let day = dayAt(p, f);
  if (!day && p.opener === 'through') return false;
  day ??= dayOfIts(p, f)?.day ?? null;
  if (!day) return false;
  const last = day.form === 'month' ? day.from - 1 : lastOf(day);
  if (timeBehind(p)) f.rhythm ??= { freq: 'daily' }; // "at 8 and 20 until Sunday"
  if (f.rhythm || f.per) f.until = last;
  else if (f.due || mentions(f, LASTS))
    return 'keep'; // how long, not when
  else f.due = { day: last };
  return true;
};

// ---- the day

const OPENS = ledTo(
  '{opens}',
  '(one|some|any) (day|week|weekend)( in)?|on|for|at( least)?|over|during|in( about)?|around|come|sometime( on)?|after|@',
);
const BOOKING = 'book|reserve|order|organi[sz]e|hire|rent|look|find|research|check';
/** Bought, written or booked for a day: by that day. But these are done on it. */
const ON_IT = 'be|bring|go|come|join|schedule|plan|put|set|add|save|leave|keep|pay|call|wash|meet';

/** Whether the words from `p.start` say when, rather than naming something that holds a day. */
const says = (p: Place, { form }: Day, prefix: string): boolean => {
  const behind = thingAt(p) > 0;
  // "8 December ten past nine", "at 3 Friday lunch with Sam"
  const clear = time(p.at())?.bare === false || timeBehind(p);
  const free = closes(p) || clear || p.sees('\\d.*') || (behind && first(p));
  if (form === 'plain') return true;
  if (form === 'month') return /^(in|during|over|some|one|any)/.test(prefix);
  if (form === 'feast') {
    if (prefix && (free || !behind)) return true; // but "for Christmas dinner"
    return p.i - p.start > (prefix ? 2 : 1);
  }
  if (form === 'date' || form === 'edge') return free || first(p) || behind || seen(p) || !!prefix;
  if (prefix) return form === 'name' || free;
  // "sun cream" and "sat nav" are no days.
  if (free || seen(p)) return true;
  if (p.sees('cream|screen|hat|nav|dress')) return false;
  return first(p) || !!phraseIn(ATTENDED, [p.last]);
};

const day: Rule[1] = (p, f) => {
  let prefix = p.i > p.start ? p.opener : '';
  const begun = p.i;
  const found = inWeek(days(p, f), f.week);
  if (!found) return false;
  const word = p.line.t[begun]!;
  // "put a coat on tomorrow", "bring the washing in next week"
  if (is(prefix, 'on|in') && is(word.w, 'today|tomorrow|next|this')) {
    p.start = begun;
    prefix = '';
  }
  if (p.sees("'s")) {
    // "tomorrow's lecture at 2" is tomorrow; "tomorrow's slides" are wanted then; "Friday's slides" may be last Friday's.
    p.i++;
    if (!f.acts && !f.day && thingAt(p)) {
      f.day = found;
      return true;
    }
    // "cake for Wednesday's bake sale"
    if (!found.until && prefix === 'for') f.due = { day: found.from };
    return 'keep';
  }
  // "book day 4 March costume"
  if (!says(p, found, prefix) && (f.acts || !/\d \S*[a-z]/.test(p.said) || found.form !== 'date'))
    return false;
  // "ask Sophie to swap shifts on Sunday": that is Sophie's day.
  if (f.acts && prefix === 'on' && p.follows('(ask|tell) (\\S+ ){1,3}to \\S.*')) return 'keep';
  // "email HR about my leave in December": the day belongs to what is talked about.
  const topic = f.acts && !timeBehind(p) ? / (about|regarding|re) [^,]*$/.exec(p.prior) : null;
  if (topic && (found.until || / \w{3,}ing /.test(topic[0]))) return 'keep';
  if (prefix === 'after') {
    f.starts = lastOf(found) + 1;
    return true;
  }
  // "the lesson plans for next week by Sunday": no day to do them on
  const joins = is(p.last || ',', "[^\\w'].*|{i}");
  if (f.due && found.from > f.due.day && !joins) return 'keep';
  const known = f.day;
  // "plan the lessons for next week on Sunday"
  if (known?.until && prefix === 'on' && / for (this|next) (week|month) /.test(` ${f.said.join(' ')} `)) {
    f.day = found;
    return true;
  }
  if (known) {
    if (known.until && known.until - known.from < 8 && is(found.form, 'name|short')) {
      // "next week, maybe on Wednesday"
      f.week = known;
      f.day = { ...inWeek(found, known)!, form: 'plain' };
      return true;
    }
    // "Monday and Wednesday", without a rhythm
    const joined = p.follows('_+( (and|,|&|\\+|/))?');
    if (found.from === known.from && !found.until) return true; // said twice
    if (f.rhythm || found.until || known.until || !joined) return false;
    f.moreDays.push(found);
    return true;
  }
  const books = f.acts && mentions(f, BOOKING);
  if (prefix === 'for') {
    if (f.due && books) return 'keep';
    // "slides for Thursday's 2pm presentation" are still slides for a presentation.
    const behind = p.at();
    time(behind);
    if (behind.i < p.line.t.length && !closes(behind)) p.start = begun;
  }
  const repeats = f.rhythm || f.per;
  const there = f.acts && neededThere(p, f);
  // "study for the final, it's on 12 December, 2 hours every day"
  if (repeats && !f.until && f.acts && phraseIn(EXAMS, f.said)) {
    f.until = lastOf(found);
    return true;
  }
  if (!repeats && !f.due && (f.acts || !f.attended)) {
    if ((found.form === 'edge' && !found.until) || / least /.test(p.said)) {
      f.due = { day: found.from };
      return true;
    }
    if (prefix === 'for' && f.acts && found.form === 'short') f.dayWord = word.raw;
    else if (prefix === 'for' && !(f.acts && !books && mentions(f, ON_IT))) {
      f.due = { day: found.from > f.today ? found.from : lastOf(found) };
      return found.form === 'feast' || books ? 'keep' : true;
    } else if (there) {
      f.due = { day: lastOf(found) };
      return true;
    }
  }
  f.day = found;
  return true;
};
/** "buy wine for the party on Saturday": the day is the party's, and the wine is needed by then. */
const neededThere = (p: Place, f: Facts): boolean => {
  const what = / for ([^,]*?)( (on|in|at) [^,]*)?$/.exec(p.prior);
  return !!what && !!phraseIn(ATTENDED, what[1]!.trim().split(' ')) && !mentions(f, ON_IT);
};

// ---- the time of day, and the clock

const PARTS: [Cue, string][] = [
  ['breakfast', '(at|before|with|over) breakfast|before school|when i wake up|after waking up'],
  ['midday', '(at|during|over|around) lunch(time)?|(in (my|the) )?lunch ?break|lunchtime'],
  ['dinner', '(at|with|over|around) (dinner(time)?|tea ?time)'],
  [
    'morning',
    'first thing( in the morning)?|(in the|this) morning|after breakfast|before (work|lunch)|morning|early|am',
  ],
  ['afternoon', '(in the|this|late) afternoon|after lunch|before dinner|afternoon|pm'],
  [
    'evening',
    '(in the|this|one|any|some) evening|(late )?tonight( after dinner)?|at night|after dinner|(before|at) bed(time)?|before (i go to bed|sleep)|last thing|evening|eve|night',
  ],
];
const part =
  (cue: Cue): Rule[1] =>
  (p, f) => {
    const { said } = p;
    // "8 in the morning", "lunch break 12:30 to 1:15"
    if (/^(in the|at night)/.test(said) && timeBehind(p)) return false;
    const bare = is(said, 'morning|afternoon|evening|night|am|pm|early|lunchtime|eve');
    // "morning" alone belongs to a day or a rhythm; elsewhere to the thing ("evening dress", "morning pages").
    if (bare && !seen(p)) return false;
    if (f.part) return bare || f.part === cue;
    f.part = cue;
    if (/^this|tonight|^at lunch/.test(said)) f.partDay = 'today';
    else if (/^first|^in the morning/.test(said) && f.now !== null && f.now >= 600) f.partDay = 'next';
    return true;
  };

piece('street', 'road|rd|street|st|lane|ave|drive|way');
const COSTS = 'pay|give|transfer|lend|owes?|buy|deposit|refund|fine|bill|costs?|money|fees?|price';
/** Whether a number by itself is a time here, with nothing but the words around it to say so. */
const isTime = (p: Place, from: number, at: Time, led: boolean, f: Facts): boolean => {
  const free = closes(p);
  const thing = thingAt(p);
  if (led)
    return (
      free ||
      thing > 0 ||
      (/^\p{L}/u.test(p.w) &&
        (first(p) || (p.behind('at \\S+') && at.min % 15 === 0 && !p.sees('\\w+s|a side|.*({street})'))))
    );
  // "dinner for 4 on Saturday"
  if (!at.exact && is(p.line.t[from - 1]?.w, 'for|of|with|to|in|than|the|an?|my')) return false;
  const word = p.line.t[from]!.w;
  const dated = !!(f.day || f.partDay || f.rhythm);
  if (is(word, '\\d{4}'))
    return (
      !p.sees('words') &&
      at.min % (f.attended ? 5 : 15) === 0 &&
      (f.attended || f.said.includes('meet') || (dated && (free || seen(p))))
    );
  if (is(word, '\\d+\\.\\d+')) {
    return (
      (at.min % 5 === 0 || mentions(f, 'train|bus|flight|tram')) &&
      (first(p) || (!mentions(f, COSTS) && (f.acts || f.attended || seen(p) || ends(p))))
    );
  }
  if ((at.min >= 780 && !(free && seen(p))) || !/^\d/.test(word)) return false;
  if (seen(p) && dated) return free || (!f.acts && !/s$/.test(p.w)); // but "tomorrow 10 emails"
  // "Nora 10 tomorrow", but not "Calculus 2 on Friday at 10:00"
  if (/^_/.test(p.rest) && !f.acts && !first(p)) return !/ at \d|\d:\d\d| [ap] ?m /.test(p.rest);
  if (first(p) && thing) {
    const behind = p.at(p.i + thing); // "9 standup"
    return closes(behind) && !behind.behind('\\S+s');
  }
  // "pick up the kids 3", "bed 10"
  if (!ends(p)) return false;
  if (f.acts) return mentions(f, 'wake|bed|pick|collect|fetch|meet|drop|leave|alarm');
  // "gym 6", "dinner with mum 7", but not "lecture 3"
  return f.attended && !phraseIn(NUMBERED, f.said);
};

/** "drop Theo at football for 9": there by then. */
const REACHED = /^(drop|be|drive|go|come|get (to|there|home|back))\b/;

const NOT = "no|not|never|don'?t";

const clock: Rule[1] = (p, f) => {
  const prefix = p.said;
  const from = p.i;
  const at = f.at ? null : time(p);
  if (!at || p.follows('after|past|before|until')) return false;
  if (prefix === '' && /^\d+ to \d/.test(p.line.s.slice(p.line.at[from])) && !closes(p)) return false; // "5 to 10 photos"
  const led = holds(prefix, 'at|around|from|start\\w*|opens?|doors|kickoff');
  const open = p.eat('onwards|(-|until|to) (late|close|finish)(?= ($|[^a-z]))'); // "8 till late"
  if (
    at.bare &&
    !open &&
    !(prefix === 'for' && REACHED.test(f.said.join(' ')) && closes(p)) &&
    !isTime(p, from, at, led, f)
  )
    return false;
  const owned = /'s$/.test(p.line.t[p.start - 1]?.raw ?? '');
  if (f.acts && (p.follows('the') || (!closes(p) && (owned || p.follows('{some}'))))) {
    // "take the 8:15 bus" is done at its hour; "prepare for my 2pm call", "fix the 7 o'clock alarm" are not.
    if (!owned && joins(f)) f.at = { ...clue(at), exact: true };
    return 'keep';
  }
  if (/^for/.test(prefix) && f.acts && !f.cutoff && !mentions(f, 'alarm|set|wake|ready')) {
    // "order pizza for 7pm": to be there by then.
    cut(f, f.day?.from, at);
    return 'keep';
  }
  f.at = clue(at);
  p.eat('(start|kick ?off|finish)(?= ($|[^a-z\\s]|no|w|with))');
  for (let more = p.i; f.moreTimes.length < 6; more = p.i) {
    const joined = p.eat('(and|,|&)( at)?');
    const next = time(p);
    if (!next || !closes(p) || (!joined && next.bare)) {
      p.i = more;
      break;
    }
    // "at 8, 2 and 8"
    f.moreTimes.push(
      next.min === f.at.min && !next.sure ? { ...clue(next), min: next.min + 720, sure: true } : clue(next),
    );
    // "At 8 and 20": the first is in the morning
    if (f.moreTimes.at(-1)!.min >= 780) f.at = { ...f.at, sure: true };
  }
  return true;
};

const soon: Rule[1] = (p, f) => {
  if (f.at || f.now === null) return false;
  // "check the oven in 10"
  const minutes = length(p) ?? (p.eat('(?<n>\\d0|\\d?5)') && ends(p) ? +p.groups['n']! : null);
  if (!minutes || !(closes(p) || first(p))) return false;
  f.ahead = minutes;
  return true;
};

export const WHEN: readonly Rule[] = [
  // "chem lab w 1-4": a letter of a timetable
  [
    '(m|t|with|th|f)(?= \\d[\\d:.]* - \\d)',
    (p, f) => {
      const name = LETTERS[p.line.t[p.start]!.raw.toLowerCase()];
      if (name === undefined || !f.attended) return false;
      f.day = { from: nextName(f.today, name), form: 'plain' };
      return true;
    },
  ],
  [ledTo('{hours}', 'from|between|at|on'), range, / (-|to|until|through|till|and) /],
  ['until|through|till', until],
  [DUE, due],
  [
    '(in|over|within|during) (the )?next|within',
    (p, f) => {
      const minutes = f.now === null ? null : length(p); // "within 2 hours", "within 48 hours"
      const by = (f.now ?? 0) + (minutes ?? 0);
      if (minutes && minutes < 1440)
        return cut(f, f.today + floor(by / 1440), { min: by % 1440, sure: true, exact: true });
      const days = minutes ? { n: floor(minutes / 1440), unit: 1 } : spanOrOne(p);
      if (days) f.due = { day: f.today + days.n * days.unit };
      return days;
    },
  ],
  // "from Monday to Wednesday", "starting next week", "the exam starts on the 11th"
  [
    '(from|between|start(s|ing)?|beginning)( (on|from|in))?',
    (p, f) => {
      const found = p.follows('days?|weeks?|early|late') ? null : days(p, f);
      if (!found || f.day || (found.form === 'feast' && !closes(p))) return false; // "start Christmas shopping"
      const last = !found.until && p.eat('and') ? dayAt(p, f) : null;
      if (last) found.until = lastOf(last);
      const starts = /^(start|begin)/.test(p.opener);
      const open = found.form === 'plain' || found.form === 'month'; // "from January"
      if (found.until && !open) f.day = found;
      else if (starts && f.attended && !f.rhythm && !f.per) f.day = found;
      else if (
        starts ||
        f.rhythm ||
        f.per ||
        first(p) ||
        (found.form === 'month' && found.from - f.today < 100)
      )
        f.starts = found.from;
      else return f.acts && found.form === 'name' && !found.until && closes(p) ? 'keep' : false; // "reply to the emails from Tuesday"
      return true;
    },
  ],
  [OPENS, day],
  ...PARTS.map(([cue, said]): Rule => [said, part(cue)]),
  ['in( about)?|after(?= (\\d+|an) (minutes?|hours?) )|(?=(\\S+ ){1,4}(from now|later) )', soon],
  [
    'after|not before',
    (p, f) => {
      const at = f.window || f.at || is(f.said[0]!, NOT) ? null : time(p);
      if (!at || (at.bare && !closes(p))) return false;
      f.window = { from: clue(at) };
      return true;
    },
  ],
  [
    ledTo(
      '{hours}',
      '(at|around|about|approx|roughly|from|by|(?<! (they|it|we|i|he|she|to) )(start|open)(s|ing)?|for|exactly|all|each|both)( (at|around|about))?',
    ),
    clock,
  ],
  // "Friday deadline", "essay deadline is Friday": the day that went before is the last.
  [
    "((the|is|it'?s) )*(deadline( (is|for))?|due|(at the )?latest)",
    (p, f) => {
      if (!f.day || f.due || !(ends(p) || seen(p))) return false;
      f.due = { day: lastOf(f.day) };
      f.day = undefined;
      return true;
    },
  ],
  [
    '(right )?now|later',
    (p, f) => {
      if (!ends(p) || first(p) || p.behind('(for|not|until|from) \\w+')) return false;
      f.day = { from: f.today, form: 'plain' };
      return true;
    },
  ],
  // "after class": behind the next fixed session of that name. Work is over by the evening.
  [
    `after (the |my )?(?<what>${SESSION})`,
    (p, f) => {
      const what = p.groups['what']!;
      // "After the lecture return the books"
      const leads = first(p) && (actsAt(p) || (p.eat(',') && actsAt(p)));
      if (!leads && !closes(p)) return false;
      const acts = f.acts || leads;
      if ((f.day?.from ?? f.today) === f.today && !f.rhythm && acts)
        f.afterFixed = what.replace(/(?<=ss)es$|(?<=[^s])s$/, '');
      else if (/work|shift|school/.test(what) && !f.part) f.part = 'evening';
      else return false;
      return true;
    },
  ],
];
