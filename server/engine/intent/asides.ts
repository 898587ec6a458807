// Words that look like a date, a time or an amount and belong to the thing itself, and remarks around it: how much it
// matters, that it can wait, what it waits for, how far it is.

import { max } from '../values.ts';
import { actsAt, closes, type Facts, first, joins, type Rule, says, thingAt, wordsFrom } from './facts.ts';
import { Line, Place } from './line.ts';
import { is, piece, verbAt } from './phrases.ts';
import { onlyTells } from './telling.ts';
import { saidBy, type Token } from './tokens.ts';
import { dayAt, length, time } from './values.ts';
import { DOING } from './vocabulary.en.ts';
import { SESSION } from './words.en.ts';

const toEnd = (p: Place): 'keep' => {
  p.i = p.line.t.length;
  return 'keep';
};
const LABEL =
  'ward|chapter|ch|problem set|room|number|no|unit|question|q|act|season|episode|flat|gate|platform|size|grade|year|ex|lecture|lab(?! \\d+ (-|to) )|tutorial|step|building|block|assignment|homework|hw|draft|class|bus|page|p|week|day|exam|test|ticket|over|turn|age|essay|set';

const DAYS = '({wd}|today|tonight|tomorrow|(the )?{ord})( (at )?\\d[\\d:.]*( [ap]m)?)?';
const HOURS = '(at )?\\d[\\d:.]*( - \\d[\\d:.]*)?';

export const KEEPS: readonly Rule[] = [
  // "Thursday, not Wednesday, at 10", "not today but tomorrow"
  ['not( on| at)?', (p, f) => dayAt(p, f) ?? time(p)],
  // "gym Tuesday or Wednesday", "at 5 or 5.30": neither is settled; but "2 or 3 hours"
  [`${DAYS} or ${DAYS}|${HOURS} or ${HOURS}`, (p) => closes(p) && 'keep', / or /],
  ['not the \\S+ one', () => true],
  // No day and no time: money, "24/7", "Happy Mondays", "last Friday's notes"
  [
    'happy {wds}|24/7(?! \\d)|24( -)? hours?(?= \\w)|[£$€] \\d[\\d.,]*|\\d[\\d.,]* (€|quid|pounds?|eur(os?)?|dollars?|bucks)|' +
      'yesterday|(?<! (every|the) )(last|past|previous) ({wd}|week|month|year|night|weekend)s?(?! of)',
    () => 'keep',
  ],
  // "2nd interview on 27 Nov": the first, the second and the third of something, when another day is named
  ['\\d(st|nd|rd)(?= (?!{month} )[a-z].* ({wd}|{month}|today|tomorrow|tonight) )', (p) => first(p) && 'keep'],
  // "ask the boss for Friday off", "watch Wednesday on Netflix"
  ['(?<=for )(?=(\\S+ ){1,3}off )', (p, f) => dayAt(p, f) && 'keep'],
  // After read, watch, play or see: two or more capitalised words are a name.
  [
    '(finish |re)?(read|reading|watch|watching)|finish|buy|return|play|stream|listen to',
    (p) => {
      let [to, capitals] = [p.i, 0];
      for (let k = p.i; k < p.line.t.length; k++) {
        const { raw, w } = p.line.t[k]!;
        // "watch Dune on Saturday", "watch Dune Saturday"
        const last = /^(on|at|by|for|(?!Ruby)\p{Lu}.*)$/u.test(p.line.t[k - 1]!.raw);
        const day = last && k > p.i && /.day$/.test(w) && closes(p.at(k + 1));
        if (/^\p{Lu}[\p{Ll}'.]/u.test(raw) && !day) [to, capitals] = [k + 1, capitals + 1];
        else if (!capitals) break;
      }
      p.start = p.i;
      p.i = to;
      return capitals > 1 && 'keep';
    },
  ],
  // "The SAT exam on March 13"
  [
    'sat',
    (p) =>
      (p.line.t[p.start]!.raw === 'SAT' ? p.last !== 'on' && !p.sees('\\d.*') : p.sees('exam|test|prep')) &&
      'keep',
  ],
  // "chapter 3", "chapters 3, 4 and 5", "week 2 readings"
  [
    `(?<! (a|per|every|each|this|next) )(${LABEL})s?( #)?(?= \\d)`,
    (p) => {
      const from = p.i;
      if (
        !p.eat(
          `\\d+{not am|pm|:|(-|to) \\d+ (am|pm|{month})|h|hours?|minutes?|days?|weeks?|times|x|{month}}( (,|and|to|-|&|or|\\+) \\d+{not am|pm})*`,
        )
      )
        return false;
      p.start = from;
      return 'keep';
    },
  ],
  // "about Monday", "re: Christmas", "I rang them today"
  [
    '(?<! ({ord}|week|end|start|rest|\\d) )(about|of|re|regarding|called|since|than) ({wd}|{month}|today|tomorrow|tonight|the weekend|{feast}){not at|\\d\\S*}|' +
      '(i|we|he|she|they|that) (bought|got|had|was|were|did|saw|went|made|sent|ordered|missed|read|rang|called|came|said)( \\w+){0,3}? (today|tonight|{wd}|at \\d\\S*)',
    (p) => !first(p) && 'keep',
  ],
  // "the Monday meeting", "black Friday", "Monday motivation"
  [
    '({some}|that|black|good) ({wd}|{month})( (morning|afternoon|evening|night))?',
    (p, f) => (p.opener !== 'the' || (!joins(f) && !closes(p))) && 'keep',
  ],
  // "renew the passports, we fly at Easter", "... because it's due Friday": what explains has days and times of its own.
  [
    `(?<=[,(-] )(we|he|she|they|{some} \\w+(?= (goes|starts) ))('\\w+)? (?!{i}|run|turn|close)\\w+(?!.* at \\d)|(?<= (because|although|though?|since(?= (i|we|it|it's))) )\\S+`,
    (p) => !first(p) && toEnd(p),
    /[,(-] | (because|although|though?|since) /,
  ],
  // "ask Priya if she can come on Saturday", "tell Tom dinner is at 8": what is said holds its own times.
  [
    "(ask|tell|text|message|email|check|see|find|know|wonder|figure)( (?!and)\\S+){0,5}? ((if|whether|what|where|how|why|who)|(is|are|was|will|starts|can|can'?t|won'?t|has|i'?m|i'll|we're|he's|she's|they're))",
    (p) => first(p) && toEnd(p),
  ],
  // "check in 24h before the flight, Sat 6am": the time is the flight's.
  [
    '(?={lasts} )',
    (p) =>
      !first(p) &&
      length(p) &&
      p.eat('before (?!({day}|bed|work|school|lunch|dinner|breakfast|i) )') &&
      toEnd(p),
    / before /,
  ],
];

const REMARK =
  "nothing( on)?(?= ($|[.!,]))|((and|but) )?(it'?s|it has|it is|that'?s|which is) (been|{i}|too|very|my turn(?! to))(?!.* (important|far) )|" +
  "(((have|did) not|(have|did)n'?t|not)( (even|{i}|yet|not))* (started|begun|done|prepared|written|packed|eaten|slept|bought|booked|touched|looked|opened)(?! {some} ))";
const HIGH = '((very|{i}|super) )?(urgent(ly)?|important|critical|crucial)|asap|immediately';
const LOW =
  'no (rush|hurry|pressure)|not ((that|very|super|so) )?(urgent|important|a priority)|low(est)? prio(rity)?|whenever';
const IS = "((it|it'?s|is|this|that's|they're|are) )*";
const ASIDE = `(${REMARK})`;
/** A fragment that says nothing new, or only how things are. Its facts are asked for only where its words sound so. */
export const isRemark = (t: readonly Token[], read: () => Facts): 'aside' | 'tells' | null => {
  const line = new Line(t);
  if (new Place(line).sees(ASIDE)) return 'aside';
  if (!onlyTells(saidBy(t))) return null;
  const f = read();
  const day = f.day?.from === f.today ? undefined : f.day; // "Finn is ill today"
  return f.acts || says({ ...f, day }) ? null : 'tells';
};

/** "when I get home" names an hour nobody said. */
const HOME = /^(i|we|there'?s) (.* )?(see|go|am|work|school|home|back|up|in|here|time|a|off|out)(?= |$)/i;
const DONE =
  "is|are|was|have|(?!{wd} )\\w+(s|ed|n't)|come|done|got|it'?s|know|paid|ready|receive|said|sent|there's";
/** "once Sam has confirmed the hours", "if it rains": what the work waits for, in words. */
const waits = (p: Place, f: Facts): boolean => {
  const word = p.opener;
  const from = p.i;
  const head = first(p);
  if (
    !is(word, 'if|unless') &&
    !p.sees(
      `((i|i've|we|he|she|they|it|it's|{some}) |\\S+ (?=(${DONE}) ))(\\S+ ){0,4}?(${DONE}|i|we)|no \\w+`,
    )
  )
    return false;
  p.eat('[^,;:\\n]+?(?= ([,;:\\n]|$))');
  const { t } = p.line;
  if (head && p.i >= t.length) {
    // "once Jo sends the file do the deck"
    p.i = t.findIndex(
      (_, i) => i > from + 1 && verbAt(DOING, wordsFrom(t, i), 0) > 0 && !is(t[i - 1]!.w, '{held}'),
    );
    if (p.i < 0) return false;
  }
  const label = saidBy(t.slice(from, p.i)).slice(0, 90);
  if (HOME.test(label)) return false;
  if (is(word, 'if|unless')) f.condition = word === 'if' ? label : `unless ${label}`;
  else f.waits = label;
  return true;
};
piece('ride', 'bus|train|car|bike|tube|tram|taxi');
export const ASIDES: readonly Rule[] = [
  // "a card for mum, her birthday is on Sunday", "ring her back, she's only in till 1": wanted by then
  [
    "((s?he'?s|they'?re|it'?s|is) (only )?(in|open|there|free) until|(his|her|their) \\w+ (is|are)|(he|she) (turns|~+) \\S+|(?<=, )(\\w+ ){1,3}?(ends|expires|runs out|closes|shuts|is due)|(?<! ({some}|before|until) )(post )?\\w+ (closes|shuts))( on| at| in(?= {month}))?",
    (p, f) => {
      if (!f.acts && p.last !== ',') return false;
      const day = dayAt(p, f);
      const at = time(p);
      // "It expires in February": before that month begins
      if (day) f.due = { day: day.form === 'month' ? max(f.today, day.from - 1) : day.from };
      else if (at) f.cutoff = { day: null, clue: at };
      return day ?? at;
    },
  ],
  // "schedule a call with Priya", "add the dentist to my calendar"
  [
    '(schedule|set up|add|put( in)?)( {some})?',
    (p, f) => {
      const adds = p.opener === 'add' && actsAt(p); // "add call the bank"
      const thing = thingAt(p);
      const noted =
        (thing && (!/^put/.test(p.said) || closes(p.at(p.i + thing)))) ||
        adds ||
        p.sees('.* (in|on|into|to) (the|my) (calendar|diary|planner|schedule)');
      if (!first(p) || !noted || /^\S+ on ($|at|for|by)/.test(p.rest)) return false; // "put dinner on"
      f.acts = adds;
      return true;
    },
  ],
  [
    '((the |join |via )?(link|url)( is)?( :)? |at |via |on )?(?=(https?://|www\\.)\\S+)',
    (p, f) => {
      const { raw } = p.line.t[p.i++]!;
      if (f.link) return false;
      f.link = raw.startsWith('www') ? `https://${raw}` : raw;
      // What is needed to get in comes along with it.
      if (p.sees('([,(;] )*(meeting id|id|passcode|password|pin|code)')) {
        f.meeting = saidBy(p.line.t.slice(p.i))
          .slice(0, 90)
          .replace(/^[\s,(;]+|[\s)]+$/g, '');
        p.i = p.line.t.length;
      }
      return true;
    },
  ],
  [REMARK, (p) => !first(p) && (p.eat('[^,.;:!?\\n]*?(?= ([,.;:!?\\n]|and|$))') ?? true)],
  [
    `(?<! (see|ask|check|out|wonder|know|look|looking|ask \\S+) )(once|when(?!.* at \\d\\S*( [ap]m)? $)|after(?! ((the|my) )?(${SESSION}) )|as soon as|if|unless)(?! (a|per|every|each|this|possible|that|{wd}|\\d+) )`,
    waits,
  ],
  [
    "soon|from now on|after all|real quick|before i forget(?= $)|any ?time|maybe|probably|prob|ideally|hopefully|if (possible|there'?s time|i can)|i (think|guess|suppose)|or something|or whatever|is (crazy|insane|packed)|tbh|lol|basically|kinda|perhaps|honestly|seriously|you know|somehow|btw|fyi|etc|as well|" +
      '((needs?|has|have) to|{i}) be (finished|done|ready|in|out|sent|paid|submitted)|oops|yay|((they|she|he) )?(wants?|needs?) (it|them)( (out|done|finished|ready|back|sent|in))?(?= (by|before|for|on|today|tomorrow|{wd}))|(they|she|he) (wants?|needs?) it|(she|he|they) said|apparently|ugh|argh|haha|omg|um|uh|lmao',
    () => true,
  ],
  [
    'first(?! (of|{counted}|{wd}) )|now|actually|finally|right|like|literally|wait|anyway|yeah|yes|well|hmm|damn|shit|fuck|crap|so|ok',
    (p) => first(p) && p.i < p.line.t.length && !p.sees('for|on|until|in|now'),
  ],
  [`${IS}(${LOW})`, (_, f) => (f.weight = 1)],
  [`${IS}(${HIGH})( :)?`, (_, f) => (f.weight = 3)],
  [
    'some ?(day|time)|at some point|eventually|when (i|you) (have|get|find) (the |a )?(time|chance|minute|energy)|one day(?! (a|per|off|at|this) )|in the future',
    (_, f) => {
      f.someday = true;
      return true;
    },
  ],
  // "20 minutes away", "a 30 minute drive", "it takes an hour to get there"
  [
    '((it|takes?|leave|allow|about|roughly|is|which|and|by) )*(?=({n}|an?|half|\\d+h\\d+) )',
    (p, f) => {
      const minutes = length(p);
      if (!minutes || minutes > 1000) return false;
      const there =
        p.eat(
          '(to (get|go) (there|to)|each way|there|away|walk (away|from|there))( (by|from|on) ({ride}|foot|here|home))?',
        ) ||
        // but "20 minute walk after lunch"
        (f.attended &&
          !f.acts &&
          !first(p) &&
          p.eat('({ride} )?(drive|walk|commute|trip|travel time|travel)|(by )?{ride}(?= ($|[^\\w\\s]))'));
      if (!there) return false;
      f.journey = minutes;
      return true;
    },
  ],
];
