// A told message read into items: changes to existing work, requests for advice, and new work clause by clause.

import { dayText } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import { type Moment, momentOf, readClause } from '../intent/interpret.ts';
import { eachNamed, writtenOut } from '../intent/rewritten.ts';
import { sentences } from '../intent/sentences.ts';
import { type Clause, type Divided, divide } from '../intent/split.ts';
import { isPast, onlyTells } from '../intent/telling.ts';
import { clean, wordsOf } from '../intent/tokens.ts';
import { DAY, SHORT_MONTHS, TELLING, WHO } from '../intent/words.en.ts';
import type { Context, Item, Message, Op } from '../types.ts';
import { type Change, changesOf } from './changes.ts';
import { corrected } from './corrected.ts';
import { gathered, prepared } from './gathered.ts';
import { workOf } from './records.ts';
import { askedIn, DONE, feels, isForeign, withoutTalk } from './requests.ts';
import { withoutEcho } from './talk.ts';
import { toldIn } from './told.ts';
import { IT, joins, newWork } from './work.ts';

type Reason = Message['coverage']['reasons'][number];
const MOST_ITEMS = 60;

export const fromParse = (given: unknown, context: unknown): Message => {
  const said = plain(clean(given));
  const m = momentOf(context);
  m.monthFirst = monthFirst(said) ?? m.monthFirst;
  const whole = eachNamed(said, m);
  m.far = /\bnext week\b/i.test(whole) || whole.split(NAMED).length > 2;
  const known = (context as Context | null)?.known;
  if (!known) return readWork(whole, m, context);
  const again = corrected(whole, known);
  if (again) {
    const read = fromParse(again[0], { ...(context as Context), known: [again[1]] });
    for (const item of read.items) item.evidence.text = whole;
    if (read.items.length === 1 && read.items[0]!.op) return { ...read, text: whole };
  }
  const heard = (context as Context).heard;
  const readNew = (text: string): Item[] => {
    const read = readWork(text, m, context).items.filter(
      (item) => !item.planner && (!item.op || item.op.action === 'addItems'),
    );
    if (read.length) return gathered(read);
    const alone = readClause(text, m, undefined, true);
    return alone ? [{ ref: 'i1', copies: 1, evidence: { text }, intent: alone.intent }] : [];
  };
  if (heard?.wish === 'new')
    return {
      v: 1,
      text: whole,
      items: prepared(readNew(whole)).map((item) => {
        // "Zadzwonić do babci", and that is in the plan already
        const work = workOf(item);
        const isDated = work && (work.at || work.startDate || work.deadline || work.recurrence);
        const name = isDated || item.list ? '' : bare(work?.title ?? '');
        const there = name && known.find((one) => bare(one.name) === name);
        return there ? { ...item, op: { action: 'stay' as const, keys: [there.key] } } : item;
      }),
      issues: [],
      coverage: { needsModel: false, reasons: [] },
    };
  const message = readWork(whole, m, context);
  const items = prepared(toldIn(message.items, whole, known, m, readNew, heard));
  const coverage =
    !message.items.length && !items.every(isLeft) ? { needsModel: false, reasons: [] } : message.coverage;
  return { ...message, text: whole, items: leftWhole(explained(withoutEcho(items), whole), whole), coverage };
};

/** "Do the laundry" is the laundry. */
const bare = (name: string): string => name.toLowerCase().replace(/^(?:do |go to )?(?:the |my )?/, '');
const isLeft = ({ op }: Item): boolean => op?.action === 'tell' && op.about === 'left';
/** What explains a change in its own sentence goes with it. */
const explained = (items: Item[], whole: string): Item[] =>
  items.filter((item, i) => {
    const { text } = item.evidence;
    const near = (other: Item | undefined): boolean => {
      if (!other?.op || isLeft(other)) return false;
      const [from, to] = [other.evidence.text, text].map((said) => whole.indexOf(said)).sort((a, b) => a - b);
      return !/[.!?\n]( |$)/.test(whole.slice(from, to));
    };
    return !isLeft(item) || !onlyTells(text) || !(near(items[i - 1]) || near(items[i + 1]));
  });

/** What is left stays in its own words, with all that was said up to the next thing. */
const leftWhole = (items: Item[], whole: string): Item[] => {
  return items.filter((item, i) => {
    if (!isLeft(item)) return true;
    if (i && isLeft(items[i - 1]!)) return false;
    const next = items.slice(i).find((other) => !isLeft(other));
    const from = i ? whole.indexOf(item.evidence.text) : 0;
    const to = next ? whole.indexOf(next.evidence.text) : whole.length;
    if (from >= 0 && to > from)
      item.evidence.text = whole.slice(from, to).replace(/^[\s,;.]+|[\s,;.]+((and|but|so)[\s,;]*)?$/g, '');
    return true;
  });
};

const NAMED = new RegExp(`\\b${DAY}\\b`, 'i');
const DONE_ALL = /(?<!not )\b(done|finished): ([^.\n]+)/gi;
const HOURS = new RegExp(
  `\\b(${DAY})[.:]? (off|\\d{1,2}(?::\\d\\d)?(?:[ap]m)? ?(?:-|to|till?) ?\\d{1,2}(?::\\d\\d)?(?:[ap]m)?)(?![\\d:])`,
  'gi',
);
/** "Next week mon to thu 9 to 4" */
const WEEKDAY = '(?:mon|tues|wednes|thurs|fri|satur|sun)day';
/** "Next week early shift Monday to Wednesday": the days are next week's. */
const NEXT_WEEK = new RegExp(
  `^next week,? (?!${WEEKDAY}\\b)(\\S+(?: \\S+)??) (?=${WEEKDAY} (?:to|till?|until|and|-) ${WEEKDAY}\\b)`,
  'i',
);
const WEEK = new RegExp(`(next week) (${DAY} (?:to|till?|until|-) ${DAY})\\b`, 'i');
/** What somebody does on these days, they do every week. */
const WORKS = new RegExp(
  `\\bi (?:usually |normally )?(work (?:(?:at|in|for) [^,.\\d]{2,30}? )?)(?:on )?((?:${DAY}(?:,| and| n| &)* )+${DAY} (?:from )?\\d)(?!.* week)`,
  'i',
);
/** "I work 9 to 5 monday to friday" */
const HOURS_OF_WORK = new RegExp(
  `^i (?:usually |normally |always )?(work) (\\d[^,]*?) (${DAY} (?:to|till?|until|-) ${DAY}|weekdays|every day)$`,
  'i',
);
/** "In the morning at 7 and in the evening at 7" */
const TWICE =
  /\b(?:every|in the|mornings?) ?(?:mornings?)? at (\d[\d:.]*)(?: ?am)? and (?:every|in the|evenings?) ?(?:evenings?)? at (\d[\d:.]*)\b/i;
/** "Guitar tues n thurs" */
const N_DAYS = new RegExp(`(\\b${DAY}) n (?=${DAY}\\b)`, 'gi');
/** "Laundry i have to do today" */
const OWED = new RegExp(
  `(?<=\\w)(?: that)? i (?:have to|need to|must|should|gotta) do(?= (?:${DAY}|by|before|until)\\b)`,
  'gi',
);
/** "Maths 3h on Saturday and 2h on Sunday" is maths twice. */
const SITTING = `\\d+(?:[.:]\\d+)? ?(?:h|hours?|min|minutes?)(?: on)? ${DAY}`;
const BOTH = new RegExp(`^([^,.]{3,60}?) (${SITTING}),? (?:and|&|then) (${SITTING})$`, 'i');
/** "3 jobs tomorrow 8 12 and 3" */
const HOURS_ALONE = new RegExp(`(?<=\\b${DAY} )(\\d{1,2}),? (\\d{1,2}),? (?:and|n|&) (\\d{1,2})$`, 'i');
/** "Nights 25 26 27 Jan" */
const DATES = new RegExp(
  `\\b((?:\\d{1,2} ){2,}\\d{1,2}|\\d{1,2}(?:(?:,| and| &)+ \\d{1,2})+) (${SHORT_MONTHS})`,
  'gi',
);
/** "I just paid the rent" is as done as without it. */
const JUST = /^i(?:'ve| have)? (?:only |literally )?just (?!finished work)/i;
/** A rota's days each by themselves, and "3 hours of it today and 2 tomorrow" as two. */
const plain = (said: string): string => {
  const text = said
    .replace(JUST, 'i ')
    .replace(/^leave (.+) (?:for|until|till?) (tomor+ow|\w+day)$/i, 'move $1 to $2')
    // No parents are after tomorrow
    .replace(/^the day after tomorrow (?=parents)/i, 'in 2 days ')
    .replace(/(?<=\p{L}) ?[✓✔☑✅]\uFE0F?$/u, ' done')
    .replace(DONE_ALL, (_, word, all) => all.replace(/(?=, | and |$)/g, ` ${word}`))
    .replace(/^((?:[\w-]+, )*[\w-]+ and [\w-]+) (bought|got)(?=$|[,.]| (but|already))/i, '$2 $1')
    .replace(/(?<=\w) (all|the whole) day$/i, '')
    .replace(new RegExp(`\\b(${WEEKDAY}) week\\b(?! \\d+$)`, 'i'), 'a week on $1')
    .replace(DATES, (_, days, month) =>
      days
        .match(/\d+/g)
        .map((day: string) => `${day} ${month}`)
        .join(', '),
    )
    .replace(NEXT_WEEK, '$1 next week ')
    // "Antibiotics at 8 and 20 for 6 days"
    .replace(
      /(?<!\b(?:every|daily|each)\b.*)\bat (\d\S* (?:and|&) (?:at )?\d\S*) for (?=(?:\d+|one|two|three) (?:days|weeks?)\b|a week\b)/i,
      'every day at $1 for ',
    )
    .replace(/(\d(?: ?[ap]m)?) for a (?=(?:week|month)$)/i, '$1 for one ') // "daily at 8 for a week"
    .replace(WEEK, '$2 $1')
    .replace(/\b(at|by|in) like (?=\d|half|quarter)/gi, '$1 ')
    .replace(BOTH, '$1 $2. $1 $3')
    .replace(HOURS_ALONE, 'at $1, $2 and $3')
    .replace(WORKS, 'i $1every $2')
    .replace(HOURS_OF_WORK, '$1 $3 $2')
    .replace(
      /^((?:i )?work(?: (?:at|in|for) [^,.\d]{2,30}?)?) (?:on )?mon(?:days?)? ?(?:to|till?|until|-) ?fri(?:days?)?(?= (?:from )?\d)/i,
      '$1 every weekday',
    )
    .replace(/^i (?=work (?:\w+ (?:to|-) \w+|every weekday(?: from)?) \d)/i, '')
    .replace(OWED, '')
    .replace(N_DAYS, '$1 and ')
    .replace(/\bfrom (5|10|20|25) to (?=\d)/gi, 'from $1 till ')
    .replace(/,? \bdoors (?:open )?(?:at )?(?=\d)/i, ' at ')
    .replace(TWICE, 'every day at $1 and $2')
    .replace(/\b(is|are) (?:actually|now) (?=due\b)/i, '$1 ');
  const days = [...text.matchAll(HOURS)];
  // Whose hours they are is said before or behind them all: "lab Tue 1-4, lecture Mon 2-3" is no rota.
  const others = text.split(HOURS).filter((_, i) => i % 3 < 1);
  const rest = `${others.shift()} ${others.pop()}`.replace(/[,;:&\s]+/g, ' ').trim();
  if (days.length < 2 || rest.split(' ').length > 4 || !/^([,;:&\s]|and)*$/i.test(others.join('')))
    return text;
  return days.map(([, day, hours]) => `${hours === 'off' ? '' : rest || 'Shift'} ${day} ${hours}`).join('. ');
};

const readWork = (text: string, m: Moment, context: unknown): Message => {
  const locale = String((context as Context | null)?.locale ?? 'en');
  const items: Item[] = [];
  const reasons = new Set<Reason>();
  m.foreign = isForeign(text, locale);
  const add = (item: Omit<Item, 'ref' | 'copies'> & { copies?: number }): void => {
    if (items.length < MOST_ITEMS) items.push({ ref: `i${items.length + 1}`, copies: 1, ...item });
  };
  const advise = (said: string): void => {
    const last = items.at(-1);
    if (last?.planner === 'advice') last.evidence.text += ` ${said}`;
    else add({ evidence: { text: said }, intent: null, planner: 'advice' });
  };

  const read = new Map<string, Change[] | null>();
  const changes = (said: string): Change[] | null => {
    if (!read.has(said)) read.set(said, changesOf(said, m));
    return read.get(said) ?? null;
  };
  const isChange = (said: string): boolean => changes(said) !== null;
  const { work, talk, replan, late } = sorted(writtenOut(text, m), m, changes);
  const planned = (): void => {
    if (replan) add({ evidence: { text: talk }, intent: { title: replan.title }, op: replan.op! });
    else if (talk) advise(talk);
  };
  if (!late) planned();
  let unread = false;
  const idle: string[] = []; // how it is going, said beside the work
  // How things are explains what is done about it, and stands there as a note. Beside anything else it is a thing itself.
  const told: Divided[] = [];
  const settle = (beside?: Omit<Item, 'ref'>): void => {
    const work = beside && workOf(beside);
    const explains = (said: string): boolean =>
      !work || isDoing(wordsOf(work.title)) || /^(and |but )?(he|she|they|it|we|i|still|so)\b/i.test(said);
    for (const clause of told.splice(0)) {
      if (beside && explains(clause.clean)) {
        if (!work) continue;
        // "The letter has come, file it"
        const said = clause.clean.replace(/^(my|the|our|an?) /i, '').split(' ');
        const to = said.findIndex((word, i) => i > 0 && (isPast(word) || TELLING.has(word)));
        if (to > 0 && to < 4 && !WHO.has(said[0]!)) {
          const thing = said.slice(0, to).join(' ');
          work.title = work.title.replace(IT, thing).replace(/(?<=\b(?:new|another)) one$/i, ` ${thing}`);
        }
        work.note = `${work.note ? `${work.note} ` : ''}${clause.text}`.slice(0, 400);
      } else {
        const made = newWork(clause, m, items.at(-1));
        if (made) add(made.item);
      }
    }
  };
  for (const clause of work ? divide(work, m, isChange) : []) {
    const asked = clause.rel ? null : askedIn(clause.clean, m);
    if (asked === 'ask') {
      advise(clause.text);
      continue;
    }
    const found = clause.rel ? null : changes(clause.clean);
    if (found) {
      for (const change of found)
        addChange(clause, { ...change, ...(change.op && { op: onDay(change.op, clause) }) });
      continue;
    }
    if (asked === 'small' || clause.remark === 'aside') {
      idle.push(clause.text);
      continue;
    }
    if (clause.remark && !DONE.test(clause.clean)) {
      told.push(clause);
      if (clause.remark === 'behind') settle(items.at(-1));
      continue;
    }
    const made = newWork(clause, m, items.at(-1));
    if (!made) unread = true;
    else if (!joins(made.item, items.at(-1))) {
      settle(made.item);
      if (made.cut) reasons.add('long');
      add(made.item);
    }
  }
  function addChange(clause: Clause, change: Change): void {
    const evidence = { text: clause.text };
    const last = items.at(-1);
    // Two clauses may say one thing: "I'm late, replan my day".
    if (JSON.stringify(change.op) !== JSON.stringify(last?.op))
      add({ evidence, intent: { title: change.title }, op: change.op! });
  }

  settle(items.at(-1));
  if (late) planned(); // with all that was said before it
  if (!items.length && idle.length) advise(idle.join(', '));
  const alone = unread && !items.length && /\p{L}/u.test(text) ? readClause(text, m, undefined, true) : null;
  if (alone?.intent.windows || alone?.intent.startDate || alone?.intent.deadline) {
    unread = false;
    add({ evidence: { text }, intent: alone.intent });
  }
  if (m.foreign) reasons.add('language');
  if (unread || (!items.length && text)) reasons.add('unread');
  const order: Reason[] = ['language', 'long', 'unread'];
  const why = order.filter((reason) => reasons.has(reason));
  return { v: 1, text, items, issues: [], coverage: { needsModel: why.length > 0, reasons: why } };
};

/** "Half day Friday, finish at 1": a change on the day its clause is told for. */
const onDay = (op: Op, { over, carryDay }: Divided): Op => {
  const day = !over?.day ? carryDay : dayText(over.day);
  return day && (op.action === 'dayEnd' || op.action === 'dayStart') ? { ...op, day } : op;
};

/** "outline 11/24, draft 12/4": one date that leaves no choice settles the others. */
const monthFirst = (text: string): boolean | null => {
  const dates = [...text.matchAll(/(?<![\d/])(\d{1,2})\/(\d{1,2})(?![\d])/g)];
  const [us, eu] = [dates.some((x) => +x[2]! > 12 && +x[2]! < 32), dates.some((x) => +x[1]! > 12)];
  return us === eu ? null : us;
};

/**
 * Talk apart from work. A request for advice takes the sentences that go on about it; how somebody feels and a
 * greeting only count when nothing else was said.
 */
const sorted = (text: string, m: Moment, changes: (said: string) => Change[] | null) => {
  const work: string[] = [];
  const talk: string[] = [];
  const small: string[] = [];
  let [open, cut, late] = [false, false, false];
  let replan: Change | undefined;
  for (const { text: sentence, line } of sentences(text)) {
    const asked = askedIn(sentence, m); // "Morning:" greets nobody
    const [change] = (asked !== 'ask' && changes(sentence)) || [];
    const plans = change?.op?.action === 'replan';
    if (plans) [replan, late] = [change, work.length > 0];
    if (plans || asked === 'ask' || (open && asked)) {
      talk.push(...small.splice(0), sentence);
      open = true;
    } else if (!change && asked === 'small') small.push(sentence);
    else {
      const said = withoutTalk(sentence, (part) => feels(part, m) && !changes(part));
      cut ||= said !== sentence;
      work.push(line && work.length ? `\n${said}` : said);
      open = false;
    }
  }
  if (!work.length) talk.push(...small);
  // Nothing was sorted out: the text stays as it is, line breaks and all.
  return {
    work: talk.length || small.length || cut ? work.join(' ') : text,
    talk: talk.join(' '),
    replan,
    late,
  };
};
