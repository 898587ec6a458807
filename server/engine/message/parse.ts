// A told message read into items: changes to existing work, requests for advice, and new work clause by clause.

import { clockMinute, clockText, dayNumber, dayText } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import { type Moment, momentOf, readClause } from '../intent/interpret.ts';
import { numberAt } from '../intent/line.ts';
import { phraseIn } from '../intent/phrases.ts';
import { writtenOut } from '../intent/rewritten.ts';
import { sentences } from '../intent/sentences.ts';
import { type Clause, type Divided, divide } from '../intent/split.ts';
import { upper } from '../intent/title.ts';
import { clean, tokens, wordsOf } from '../intent/tokens.ts';
import { ATTENDED } from '../intent/vocabulary.en.ts';
import type { Context, Intent, Item, Message, Op, Relation } from '../types.ts';
import { type Change, changesOf } from './changes.ts';
import { listOf } from './lists.ts';
import { workOf } from './records.ts';
import { askedIn, feels, isForeign, withoutTalk } from './requests.ts';

type Reason = Message['coverage']['reasons'][number];
const MOST_ITEMS = 60;

export function fromParse(given: unknown, context: unknown): Message {
  const text = clean(given);
  const m = momentOf(context);
  m.monthFirst = monthFirst(text) ?? m.monthFirst;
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

  const known = new Map<string, Change[] | null>();
  const changes = (said: string): Change[] | null => {
    if (!known.has(said)) known.set(said, changesOf(said, m));
    return known.get(said) ?? null;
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
    const work = beside?.intent && 'kind' in beside.intent ? (beside.intent as Intent) : null;
    for (const clause of told.splice(0)) {
      const does = work && isDoing(wordsOf(work.title));
      if (
        beside &&
        (!work || does || /^(?:and |but )?(?:he|she|they|it|we|i|still|so)\b/i.test(clause.clean))
      ) {
        if (work) work.note = `${work.note ? `${work.note} ` : ''}${clause.text}`.slice(0, 400);
      } else {
        const item = newWork(clause, m, items);
        if (item) add(item);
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
    if (clause.remark) {
      told.push(clause);
      if (clause.remark === 'behind') settle(items.at(-1));
      continue;
    }
    const item = newWork(clause, m, items);
    if (!item) unread = true;
    else {
      settle(item);
      if (item.cut) reasons.add('long');
      delete item.cut;
      add(item);
    }
  }
  function addChange(clause: Clause, change: Change): void {
    const evidence = { text: clause.text };
    const last = items.at(-1);
    if (
      change.unclear === 'reference' &&
      change.op?.action === 'move' &&
      last?.op?.action === 'drop' &&
      !last.op.all
    ) {
      // "cancel the dentist and make it Thursday" moves the dentist.
      const { target, targetDate } = last.op;
      last.op = { ...change.op, target, ...(targetDate ? { targetDate } : {}) };
      return;
    }
    if (change.unclear) {
      reasons.add(change.unclear);
      add({ evidence, intent: { title: clause.text }, planner: 'edit' });
    } else if (change.op && !(change.op.action === 'replan' && last?.op?.action === 'replan'))
      add({ evidence, intent: { title: change.title }, op: change.op });
  }

  settle(items.at(-1));
  if (late) planned(); // with all that was said before it
  if (!items.length && idle.length) advise(text);
  const alone = unread && !items.length && /\p{L}/u.test(text) ? readClause(text, m, undefined, true) : null;
  if (
    alone?.intent.windows ||
    alone?.intent.startDate ||
    alone?.intent.deadline ||
    alone?.intent.recurrence
  ) {
    unread = false;
    add({ evidence: { text }, intent: alone.intent });
  }
  if (m.foreign) reasons.add('language');
  if (unread || (!items.length && text)) reasons.add('unread');
  const order: Reason[] = ['edit', 'reference', 'language', 'long', 'unread'];
  const why = order.filter((reason) => reasons.has(reason));
  return { v: 1, text, items, issues: [], coverage: { needsModel: why.length > 0, reasons: why } };
}

/** "Half day Friday, finish at 1", "yoga is off tomorrow and Friday": a change on the day its clause is told for. */
function onDay(op: Op, { over, carryDay }: Divided): Op {
  const day = over?.day === undefined ? carryDay : dayText(over.day);
  if (!day) return op;
  if (op.action === 'dayEnd' || op.action === 'dayStart') return { ...op, day };
  return op.action === 'drop' ? { ...op, targetDate: day } : op;
}

/** "outline 11/24, draft 12/4": one date that leaves no choice settles the others. */
function monthFirst(text: string): boolean | null {
  const dates = [...text.matchAll(/(?<![\d/])(\d{1,2})\/(\d{1,2})(?![\d])/g)];
  const [us, eu] = [dates.some((x) => +x[2]! > 12 && +x[2]! < 32), dates.some((x) => +x[1]! > 12)];
  return us === eu ? null : us;
}

/**
 * Talk apart from work. A request for advice takes the sentences that go on about it; how somebody feels and a
 * greeting only count when nothing else was said.
 */
function sorted(text: string, m: Moment, changes: (said: string) => Change[] | null) {
  const work: string[] = [];
  const talk: string[] = [];
  const small: string[] = [];
  let [open, cut, late] = [false, false, false];
  let replan: Change | undefined;
  for (const { text: sentence, line } of sentences(text)) {
    const asked = /^[^?]+:(?: |$)/.test(sentence) ? null : askedIn(sentence, m); // "Morning:" greets nobody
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
}

/** A clause as new work; null when it gives no title. */
type New = Omit<Item, 'ref'> & { cut?: boolean };
function newWork(clause: Divided, m: Moment, before: readonly Item[]): New | null {
  const carry = dayNumber(clause.carryDay);
  const said = clause.under ? `${clause.clean.replace(/[.?]+$/, ',')} ${clause.under}` : clause.clean;
  const reading = readClause(said, { ...m, carry }, clause.over);
  if (!reading) return null;
  const { intent, title, facts } = reading;
  intent.source = clause.text;
  const item: New = { ...(title.cut && { cut: true }), evidence: { text: clause.text }, copies: 1, intent };
  const listed =
    (intent.kind === 'task' || intent.kind === 'project') && (!intent.at || facts.acts) // but "kids' tea at 5"
      ? listOf(title.note && !title.cut ? title.text : title.whole, facts.said.includes('need'))
      : {};
  if (listed.title) {
    intent.title = upper(listed.title);
    delete intent.note;
    delete item.cut;
    if (facts.length === undefined) delete intent.estimateMin;
  }
  if (listed.list) item.list = listed.list;
  if (listed.checklist) item.checklist = listed.checklist;
  if (facts.afterFixed) item.afterFixed = facts.afterFixed;
  copies(item, intent, facts.copies);
  const last = before.at(-1);
  const other = last && workOf(last);
  const { rel } = clause;
  const own = dayNumber(intent.startDate);
  if (!other && rel?.days && !rel.each && own !== null) {
    // "the day before, pack for the trip on the 20th"
    intent.startDate = dayText(Math.max(m.today, own + daysOff(rel)));
    return item;
  }
  // "flight at 9, be there 2 hours before", "drain it 10 minutes later"
  const later = / later\b/.test(clause.clean) ? facts.ahead : undefined;
  const apart =
    later ?? (rel?.days === 0 && !rel.each && !/\bfor\b/.test(clause.clean) ? facts.length : undefined);
  const over = clockMinute((rel?.side !== 'before' && other?.kind === 'event' && endOf(other)) || other?.at);
  if (other && apart && over !== null) {
    intent.at = clockText(over + (rel?.side === 'before' ? -apart : apart));
    if (other.startDate) [intent.startDate, intent.onDay] = [other.startDate, true];
    delete intent.estimateMin;
    return item;
  }
  if (!last || !other) return rel ? { ...item, rel } : item;
  if (LEAVING.test(title.words.join(' ')) && !(facts.at ?? facts.cutoff?.clue)?.sure) leadsUp(intent, other);
  // "exam on the 14th, revise every day until then", "wedding on the 12th, need a dress by then"
  const date = other.deadline ?? other.startDate;
  const then = /\b(until|till?|by|before) then\b/i.test(clause.clean) ? date : undefined;
  if (date && / then[.!]*$/i.test(clause.clean) && !then && !intent.startDate && !intent.deadline)
    [intent.startDate, intent.onDay] = [date, true]; // "pay day is Friday, pay rent then"
  if (then && intent.recurrence) intent.endDate ??= then;
  else if (then && !intent.deadline) {
    intent.deadline = then;
    if (other.at) intent.dueAt = `${then}T${other.at}`; // "party at 3, tidy up by then"
  }
  if (rel) pointBack(item, intent, rel, last, other, m.today);
  if (
    facts.waits &&
    /^(?:that|it|this)(?:'s| is) (?:done|finished|sorted|out of the way)$/i.test(facts.waits)
  ) {
    item.after = last.ref;
    delete intent.dependsOn;
  }
  return item;
}
const LEAVING = /^(?:leave|check|wake|up|be|get|arrive|there)\b(?!.* back| home)/;

const daysOff = ({ side, days }: Relation): number => (side === 'after' ? days : -days);
/** "the day before", "after that": where the work stands beside the thing it points back at. */
function pointBack(
  item: Omit<Item, 'ref'>,
  intent: Intent,
  rel: Relation,
  last: Item,
  other: Intent,
  today: number,
): void {
  item.rel = rel;
  const day = dayNumber(other.startDate ?? other.deadline);
  const on = (n: number): void => {
    intent.startDate = dayText(Math.max(n, today));
    intent.onDay = true;
  };
  const over = endOf(other);
  if (rel.each) return;
  if (rel.days) {
    if (day !== null && !intent.startDate && !intent.deadline) on(day + daysOff(rel));
  } else if (over && rel.side === 'before') {
    // "plumber at 4, tidy up before": done by then.
    intent.deadline = other.startDate ?? '';
    intent.dueAt = `${intent.deadline}T${other.at}`;
  } else if (over) {
    // "work 8 to 4, gym after": from the end of what has its hours.
    intent.windows = [{ from: over, to: '', hard: true }];
    if (!intent.startDate && day !== null) on(day);
  } else if (rel.side === 'after') item.after = last.ref;
  else if (day !== null) intent.deadline ??= dayText(day); // "new term 11 January, buy a diary before"
}

/** "flight 6:45 Friday, leave the house at 4": at four in the morning; "lands at 22:15, leave at 9": at nine at night. */
function leadsUp(intent: Intent, other: Intent): void {
  const [at, then] = [clockMinute(intent.at ?? intent.dueAt?.slice(11)), clockMinute(other.at)];
  const day = intent.startDate ?? intent.deadline;
  if (at === null || then === null || day !== other.startDate || at % 720 >= then) return;
  const late = (at % 720) + 720 < then;
  if (at <= then && !(late && /^leave/i.test(intent.title))) return;
  const before = clockText((at % 720) + (late ? 720 : 0));
  if (intent.at) intent.at = before;
  else intent.dueAt = `${day}T${before}`;
}

/** "3 interviews at 14:00": three of one thing. */
function copies(item: Omit<Item, 'ref'>, intent: Intent, said: number | undefined): void {
  if (said) item.copies = said;
  if (intent.kind !== 'event') return;
  const t = tokens(intent.title);
  const amount = numberAt(t, 0);
  if (!amount || amount.n < 2 || amount.n > 12 || amount.to >= t.length) return;
  const rest = t.slice(amount.to).map((x) => x.w);
  const thing = phraseIn(ATTENDED, rest);
  if (!thing || !/s$/.test(rest[thing.at + thing.length - 1] ?? '')) return;
  item.copies = amount.n;
  intent.title = upper(intent.title.slice(t[amount.to]!.from));
}

/** When the thing before is over, if it is an event that says so. */
function endOf(intent: Intent): string | null {
  if (intent.recurrence || !intent.at || !intent.startDate) return null;
  if (intent.endAt) return intent.endAt;
  const start = clockMinute(intent.at);
  return start === null ? null : clockText(Math.min(1439, start + (intent.estimateMin ?? 60)));
}
