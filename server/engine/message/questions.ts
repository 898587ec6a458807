// What is unclear about a message, whether to ask, and what an answer does. Somebody who came to get something out
// of their head is not interrogated: two questions at most.

import { between, clockMinute, clockText, dayNumber, dayText, mondayOf, weekday } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import { facts, type Moment, momentOf } from '../intent/interpret.ts';
import { Line, Place } from '../intent/line.ts';
import { is, phraseIn } from '../intent/phrases.ts';
import { upper } from '../intent/title.ts';
import { tokens, wordsOf } from '../intent/tokens.ts';
import { dayAt } from '../intent/values.ts';
import { ASKED_TIME, ATTENDED } from '../intent/vocabulary.en.ts';
import type { Intent, Issue, Item, Message } from '../types.ts';
import { floor, idText, max, record, text } from '../values.ts';
import { asMessage, copied, workOf } from './records.ts';

/**
 * Finds what is unclear in a message, picks the next question and writes the answer back into the
 * work. Checking runs each entry of the question table over the items and leaves open issues on
 * the message; deciding takes the first that waits, or says to commit; answering marks the issue
 * and lets the same table entry change the item. The issues are the only memory between these
 * steps: an answered one stays on the message, so it counts towards the limit and is not raised
 * again.
 */
const LONG_GONE = 10; // minutes
const MOST_ASKED = 2;

/**
 * Hours written down as the words they sound like: 8, 4, 2 and 1. All but the first are taken as
 * afternoon.
 */
const SOUNDS: Record<string, string> = {
  ate: '08:00',
  for: '16:00',
  to: '14:00',
  too: '14:00',
  won: '13:00',
};
/**
 * The word must end the text or stand before punctuation or a word such as "on" or "next". In
 * "look at for sale signs" nothing is matched.
 */
const SOUND = / ?\bat (ate|for|too?|won)(?=$|[,.] | (on|next|and|to\w+)\b)/i;

/** New work or a change, as it was said, and what stood before it. */
interface Told {
  item: Item;
  intent: Intent; // of new work: a change has none
  said: string;
  before: Item | undefined;
  m: Moment;
}
/**
 * A finder tells only what it found. Code, ref and severity are added by the check, so they cannot
 * differ from the table entry.
 */
type Found = Omit<Issue, 'code' | 'ref' | 'severity'> | null;
type Answer = (intent: Intent, choice: string, issue: Issue) => void;

/**
 * Work without a day gets one as its start; otherwise whichever of start and deadline it has is
 * moved, and both land on the same day. A due moment changes its date part and keeps its time. An
 * answer that is no date changes nothing.
 */
const setDay = (intent: Intent, day: string): void => {
  if (dayNumber(day) === null) return;
  if (!intent.startDate && !intent.deadline) Object.assign(intent, { startDate: day, onDay: true });
  if (intent.startDate) intent.startDate = day;
  if (intent.deadline) intent.deadline = day;
  if (intent.dueAt) intent.dueAt = day + intent.dueAt.slice(10);
};

const setTime = (intent: Intent, time: string): void => {
  const start = clockMinute(time);
  if (start === null) return;
  // The end must move before the start is overwritten, as the length is taken from the old pair:
  // 14:00 to 15:30 moved to 16:00 ends at 17:30.
  if (intent.at && intent.endAt) intent.endAt = clockText(start + between(intent.at, intent.endAt));
  intent.at = time;
  delete intent.windows;
};

/** Every question in the order of asking: when there is one, and what its answer does to new work. */
const QUESTIONS: Record<string, { ofChange?: true; find(told: Told): Found; answer?: Answer }> = {
  weekdayClash: {
    find({ intent, said, m }) {
      const f = facts(said, m).facts;
      const name = f.day?.said ?? f.due?.said;
      const date = dayNumber(intent.startDate ?? intent.deadline);
      if (name === undefined || date === null || weekday(date) === name) return null;
      // The nearest day with the said name is offered beside the date. For a Wednesday with
      // "Monday" said, ahead is 5, more than 3, so near is two days back; if that lies before
      // today, the Monday a week later is offered.
      const ahead = (name - weekday(date) + 7) % 7;
      const near = ahead <= 3 ? date + ahead : date + ahead - 7;
      const [provided, other] = [dayText(date), dayText(near < m.today ? near + 7 : near)];
      return { field: 'date', provided, said: other, options: [provided, other] };
    },
    answer: setDay,
  },
  dayOrWord: {
    find({ intent, said, m }) {
      const word = intent.startDate && facts(said, m).facts.dayWord;
      if (!word) return null;
      return {
        field: 'date',
        word,
        title: `${intent.title} for ${word}`,
        options: [intent.startDate!, '__word'],
      };
    },
    answer(intent, choice, { title }) {
      if (choice !== '__word') return setDay(intent, choice);
      for (const key of ['startDate', 'deadline', 'onDay'] as const) delete intent[key];
      if (title) intent.title = title;
    },
  },
  soundsLike: {
    find({ intent, said, m }) {
      const sound = intent.at ? null : SOUND.exec(said);
      return sound && { field: 'start', provided: SOUNDS[sound[1]!.toLowerCase()]!, said: dayText(m.today) };
    },
    // "Lunch at won" answered with 13:00 becomes "Lunch" at that time, today if it had no start
    // day. The sound leaves the title before the title is looked up to see whether a task is
    // really an event, and a title that would end up empty is kept.
    answer(intent, choice, issue) {
      if (clockMinute(choice) === null) return;
      setTime(intent, choice);
      intent.title = intent.title.replace(SOUND, '').trim() || intent.title;
      if (!intent.startDate && issue.said) setDay(intent, issue.said);
      if (phraseIn(ATTENDED, wordsOf(intent.title)) && intent.kind === 'task') intent.kind = 'event';
    },
  },
  chronology: {
    find({ item, intent, before, m }) {
      const other = before && workOf(before);
      if (!intent.at || !other?.at || !/^[\s,]*(and )?then\b/i.test(item.evidence.text)) return null;
      const today = dayText(m.today);
      // Times are compared as text, which works because hours have two digits. After something at
      // 14:00 with no end or estimate, "then" at 13:00 offers 15:00, an hour later, or 13:00 as
      // said.
      if ((intent.startDate ?? today) !== (other.startDate ?? today) || intent.at >= other.at) return null;
      const end = other.endAt ?? clockText(clockMinute(other.at)! + (other.estimateMin ?? 60));
      return { field: 'start', provided: intent.at, other: before!.ref, options: [end, intent.at] };
    },
    answer: setTime,
  },
  pastTime: {
    find({ intent: { at, recurrence, startDate }, m }) {
      if (!at || recurrence || m.now === null || startDate !== dayText(m.today)) return null;
      // Ten minutes of grace: at 14:10 a start of 14:00 passes, at 14:11 it is asked about.
      // Repeating work is left out, since its next turn is still to come.
      if (clockMinute(at)! >= m.now - LONG_GONE) return null;
      return { field: 'date', provided: at, options: ['tomorrow', 'keep'] };
    },
    answer(intent, choice) {
      const start = dayNumber(intent.startDate);
      if (choice === 'tomorrow' && start !== null) setDay(intent, dayText(start + 1));
    },
  },
  when: {
    ofChange: true,
    find({ item: { op }, said, m }) {
      // Only a move that has found its things but says no place to go needs this question.
      if (op?.action !== 'put' || !op.keys.length) return null;
      if (['date', 'start', 'till', 'by', 'after', 'days'].some((said) => said in op)) return null;
      // "Postpone it to next week": one of its days.
      const t = tokens(said);
      const line = new Line(t);
      const week = t
        .map((_, i) => dayAt(new Place(line, i), m))
        .find((day) => day?.until && day.from > m.today);
      const days = week
        ? [week.from, floor((week.from + week.until!) / 2)]
        : [m.today + 1, m.today + 2, mondayOf(m.today) + 7];
      // Without a week, tomorrow, the day after and next Monday compete, and the first and last
      // are offered. On a Sunday tomorrow is that Monday, so the set drops the double and Monday
      // and Tuesday remain. The day it is already on is no option.
      const free = [...new Set(days)].map(dayText).filter((day) => day !== op.on);
      return { field: 'date', options: [free[0]!, free.at(-1)!] };
    },
  },
  missingTime: {
    find({ intent }) {
      const { kind, at, onDay, protect, title } = intent;
      // Only an event fixed to a day is asked for its time, and only if its title is of a kind
      // that normally has one. There are no options, as any clock time will do.
      if (kind !== 'event' || at || !onDay || protect) return null;
      return phraseIn(ASKED_TIME, wordsOf(title)) ? { field: 'start' } : null;
    },
    answer: setTime,
  },
  sameSlot: {
    find({ item: { copies }, intent: { at } }) {
      if (!at || copies < 2) return null;
      // No answer is written here: the choice stays on the issue, and "sequential" is read from
      // there when the copies are made.
      return { field: 'start', count: copies, provided: at, options: ['sequential', 'together'] };
    },
  },
  countMismatch: {
    find({ item, intent }) {
      const got = item.checklist?.length ?? 0;
      // "3 calls" with two names gives 3 against 2. A title without a count from 2 to 20, or work
      // without a checklist, raises nothing.
      const count = +(/^(\d{1,2}) \S*s\b/.exec(intent.title)?.[1] ?? 0);
      if (!got || count < 2 || count > 20 || count === got) return null;
      return { field: 'count', provided: count, got };
    },
  },
  unresolvedReference: {
    find({ intent, before }) {
      const [verb = '', what = '', next] = wordsOf(intent.title);
      // Anything said before, a note or a link may be what "it" points at, so only a first item
      // without them is asked about. "Send this to" is open, while "send this letter" names its
      // thing.
      if (before || intent.note || intent.link || !isDoing([verb])) return null;
      const pointing = is(what, 'this|that|those|these') && is(next, '(to|by|for|up)?');
      return pointing || is(what, 'it|them') ? { field: 'title' } : null;
    },
  },
};

/** Writes onto the message what is unclear about it. Answered issues stay; open ones are found anew. */
export const check = (value: unknown, context: unknown): Message => {
  const message = asMessage(value);
  const m = momentOf(context);
  // Unasked issues from the table are dropped and found again, as the work may have changed since.
  // Those with codes the table does not know were raised elsewhere and could not be found anew
  // here, so they stay.
  const kept = message.issues.filter(
    (x) => x.severity !== 'ask' || x.asked || !Object.hasOwn(QUESTIONS, x.code),
  );
  const done = new Set(kept.map((x) => `${x.code} ${x.ref}`));
  const open: Issue[] = [];
  // Table order outside and item order inside: the first open issue is the most pressing kind, not
  // the first item's.
  for (const [code, { ofChange, find }] of Object.entries(QUESTIONS)) {
    message.items.forEach((item, i) => {
      const { ref, evidence, op } = item;
      const intent = workOf(item);
      if ((ofChange ? !op : !intent) || done.has(`${code} ${ref}`)) return;
      const found = find({ item, intent: intent!, said: evidence.text, before: message.items[i - 1], m });
      if (found) open.push({ code, ref, severity: 'ask', ...found });
    });
  }
  message.issues = [...kept, ...open];
  return message;
};

/**
 * The pending issues include the question itself.
 */
export interface Decision {
  decision: 'ask' | 'commit' | 'commitWithNote';
  question: Issue | null;
  pending: Issue[];
}
export const decide = (value: unknown, options: unknown): Decision => {
  const { issues } = copied(value);
  const pending = issues.filter((x) => x.severity === 'ask' && !x.asked);
  // A question put aside for later counts as well, so it uses up one of the two.
  const answered = issues.filter((x) => x.severity === 'answered' || x.asked).length;
  const [question] = pending;
  if (question && record(options)?.quiet !== true && answered < MOST_ASKED)
    return { decision: 'ask', question, pending };
  // Whatever is still open, noted or put aside turns a plain commit into one with a note.
  const noted = question || issues.some((x) => x.severity === 'note' || x.asked);
  return { decision: noted ? 'commitWithNote' : 'commit', question: null, pending };
};

/** "3 calls: Mum and Dad" is a call to each, and one more where three was right. */
const oneEach = (message: Message, item: Item, work: Intent, count: number): void => {
  const what = upper(/^\d+ (\S+?)s\b/.exec(work.title)?.[1] ?? '');
  const { checklist = [], ...one } = item;
  // With three right and a list of Mum and Dad, the empty third name gives "Call Mum", "Call Dad"
  // and "Call". A count below the list's length removes no name. The first keeps the item's ref
  // and the others add .1 and .2, so issues on the old ref still find it.
  const all = [...checklist, ...Array.from({ length: max(0, count - checklist.length) }, () => '')];
  message.items.splice(
    message.items.indexOf(item),
    1,
    ...all.map((name, i) => {
      const title = `${what} ${name}`.trim();
      return { ...one, ref: i ? `${item.ref}.${i}` : item.ref, intent: { ...work, title } };
    }),
  );
};

export const answer = (value: unknown, question: unknown, choice: unknown): Message => {
  const message = copied(value);
  const said = idText(choice).slice(0, 200);
  const { code, ref, field } = record(question) ?? {};
  if (typeof code !== 'string' || typeof ref !== 'string') return message;
  let issue = message.issues.find((x) => x.code === code && x.ref === ref && x.severity === 'ask');
  if (!issue) {
    // Questions about the target are raised by the application and only marked here.
    issue = { ...(question as Issue), field: text(field, 40) };
    message.issues.push(issue);
  }
  issue.answer = said;
  // "Later": the time stays open, and isn't asked for again.
  const open = code === 'missingTime' && clockMinute(said) === null;
  Object.assign(issue, open ? { severity: 'ask', asked: true } : { severity: 'answered' });
  const item = message.items.find((x) => x.ref === ref);
  const intent = item && workOf(item);
  // A change has no work for a table answer to write to, so the day or time chosen for it is put
  // on its operation further down.
  if (intent && Object.hasOwn(QUESTIONS, code)) QUESTIONS[code]!.answer?.(intent, said, issue);
  // This replaces the item in the message by several, which a table answer cannot do as it sees
  // only the work.
  if (code === 'countMismatch' && intent) oneEach(message, item, intent, +said);
  if (code === 'when' && item?.op?.action === 'put') {
    if (dayNumber(said) !== null) item.op.date = said;
    else if (clockMinute(said) !== null) item.op.start = said;
  }
  return message;
};
