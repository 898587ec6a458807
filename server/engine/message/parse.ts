// A told message read into items: changes to existing work, requests for advice, and new work clause by clause.

import { dayText } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import { type Moment, momentOf, readClause } from '../intent/interpret.ts';
import { eachNamed, writtenOut } from '../intent/rewritten.ts';
import { type Divided, divide } from '../intent/split.ts';
import { isPast, onlyTells } from '../intent/telling.ts';
import { clean, wordsOf } from '../intent/tokens.ts';
import { DAY, TELLING, WHO } from '../intent/words.en.ts';
import { inPlainerWords } from '../speech/english.ts';
import type { Context, Intent, Item, Message, Op } from '../types.ts';
import { type Change, changesOf } from './changes.ts';
import { corrected } from './corrected.ts';
import { gathered, prepared } from './gathered.ts';
import { isDated, keepNote, workOf } from './records.ts';
import { askedIn, DONE, feels, isForeign, withoutTalk } from './requests.ts';
import { withoutEcho } from './talk.ts';
import { calledSo, toldIn } from './told.ts';
import { IT, joins, newWork, plainName } from './work.ts';

/**
 * Builds the message from raw text in two layers. The inner reading divides the text into clauses
 * and sorts each into a change, a planner request, small talk, a remark or new work. The outer one
 * returns that as it is when no plan is known; otherwise it matches the items with the known work,
 * then drops or widens what is left unmatched. One moment object is shared by both and is written
 * to on the way, so its date order must be settled before any clause is read.
 */
const MOST_ITEMS = 60;

export const fromParse = (given: unknown, context: unknown): Message => {
  const said = inPlainerWords(clean(given));
  const m = momentOf(context);
  // A date in the text that can be read one way only outweighs the order the context brought.
  m.monthFirst = monthFirst(said) ?? m.monthFirst;
  const whole = eachNamed(said, m);
  m.far = /\bnext week\b/i.test(whole) || whole.split(NAMED).length > 2;
  const known = (context as Context | null)?.known;
  if (!known) return readWork(whole, m, context);
  const again = corrected(whole, known);
  if (again) {
    // A correction is read afresh in its corrected wording against the one entry it concerns.
    // Items and message then get the full text back, so that the evidence is what was really said.
    const read = fromParse(again[0], { ...(context as Context), known: [again[1]] });
    for (const item of read.items) item.evidence.text = whole;
    return { ...read, text: whole };
  }
  const heard = (context as Context).heard;
  // Reads text as new work only: planner requests and changes are dropped, except additions to the
  // shopping list. If nothing remains, the whole text is tried as a single clause, so the result
  // is empty only when that fails too.
  const readNew = (text: string): Item[] => {
    const read = readWork(text, m, context).items.filter(
      (item) => !item.planner && (!item.op || item.op.action === 'addItems'),
    );
    if (read.length) return gathered(read);
    const alone = readClause(text, m, undefined, true);
    return alone ? [{ ref: 'i1', copies: 1, evidence: { text }, intent: alone.intent }] : [];
  };
  // When new work is what was wanted, nothing is matched as a change. The one check is for an
  // undated item without a list whose title is in the plan already: it becomes a "stay" on that
  // entry's key and not a second copy.
  if (heard?.wish === 'new') {
    const items = prepared(readNew(whole)).map((item) => {
      const work = workOf(item);
      // "Zadzwonić do babci", and that is in the plan already
      const isOpen = work && !item.list && !isDated(work);
      const there = isOpen && calledSo(work.title, known);
      return there ? { ...item, op: { action: 'stay' as const, keys: [there.key] } } : item;
    });
    return { v: 1, text: whole, items, issues: [], coverage: { needsModel: false, reasons: [] } };
  }
  const message = readWork(whole, m, context);
  const items = prepared(toldIn(message.items, whole, known, m, readNew, heard));
  // When the first reading found nothing but the plan made sense of the words, its "unread" no
  // longer holds. With no items at all, or only left ones, the reasons stand.
  const coverage =
    !message.items.length && !items.every(isLeft) ? { needsModel: false, reasons: [] } : message.coverage;
  return { ...message, text: whole, items: leftWhole(explained(withoutEcho(items), whole), whole), coverage };
};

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
  const item = items.find(isLeft);
  if (!item) return items;
  const i = items.indexOf(item);
  const next = items[i + 1];
  // A left item in first place takes the text from its very beginning, so words before its own
  // evidence are kept. The end is the start of the next item's text, and a dangling "and", "but"
  // or "so" there is cut off.
  const from = i ? whole.indexOf(item.evidence.text) : 0;
  const to = next ? whole.indexOf(next.evidence.text) : whole.length;
  if (from >= 0 && to > from)
    item.evidence.text = whole.slice(from, to).replace(/^[\s,;.]+|[\s,;.]+((and|but|so)[\s,;]*)?$/g, '');
  return items;
};

const NAMED = new RegExp(`\\b${DAY}\\b`, 'i');

/** "The letter has come, file it" */
const explain = (work: Intent, { clean, text }: Divided): void => {
  const said = clean.replace(/^(my|the|our|an?) /i, '').split(' ');
  // The words before the first one that tells are the name: with "has" as that word, "letter"
  // stands in for "it" in the title. A name may have three words at most, and the full remark is
  // kept as a note even when no name is found.
  const to = said.findIndex((word, i) => i > 0 && (isPast(word) || TELLING.has(word)));
  if (to > 0 && to < 4 && !WHO.has(said[0]!)) {
    work.title = work.title.replace(IT, plainName(said.slice(0, to).join(' ')));
  }
  keepNote(work, '', text);
};

const readWork = (text: string, m: Moment, context: unknown): Message => {
  const locale = String((context as Context | null)?.locale ?? 'en');
  const items: Item[] = [];
  m.foreign = isForeign(text, locale);
  const add = (item: Omit<Item, 'ref' | 'copies'> & { copies?: number }): void => {
    // Items past the limit are dropped without a word. The ref comes from the current length, so
    // refs run i1, i2, i3 without gaps.
    if (items.length < MOST_ITEMS) items.push({ ref: `i${items.length + 1}`, copies: 1, ...item });
  };

  // Dividing the text and walking its clauses may ask about the same words, so each answer is
  // kept. A null is an answer too, which is why the map is asked with has.
  const read = new Map<string, Change[] | null>();
  const changes = (said: string): Change[] | null => {
    if (!read.has(said)) read.set(said, changesOf(said, m));
    return read.get(said) ?? null;
  };
  let [unread, cut] = [false, false];
  // How things are explains what is done about it, and stands there as a note. Beside anything else it is a thing itself.
  const told: Divided[] = [];
  // Empties the waiting remarks, so none is used twice. With nothing beside them, or with work
  // that is not a doing, each is tried as work of its own; beside a doing it becomes a note there.
  // Where the neighbour has no work to explain, the remark is let go.
  const settle = (beside?: Omit<Item, 'ref'>): void => {
    const work = beside && workOf(beside);
    for (const clause of told.splice(0)) {
      if (!beside || (work && !isDoing(wordsOf(work.title)))) {
        const made = newWork(clause, m, items.at(-1));
        if (made) add(made.item);
      } else if (work) explain(work, clause);
    }
  };
  let isTalk = !changes(text) && askedIn(text, m) === 'small';
  const work = isTalk ? '' : withoutTalk(writtenOut(text, m), (part) => feels(part, m));
  for (const clause of divide(work, m, (said) => changes(said) !== null)) {
    const evidence = { text: clause.text };
    const asked = clause.rel ? null : askedIn(clause.clean, m);
    const last = items.at(-1);
    // "Flight at 6:20, leave at 3" ends no day
    const leaves = (last?.intent as Intent | null)?.at && /^leave /.test(clause.clean);
    // A clause that hangs on another, a leaving time after timed work and a request for advice are
    // never tried as changes.
    const found = clause.rel || leaves || asked === 'ask' ? null : changes(clause.clean);
    if (found) {
      // Two clauses may say one thing: "I'm late, replan my day".
      for (const { op, title } of found)
        if (JSON.stringify(op) !== JSON.stringify(last?.op))
          add({ evidence, intent: { title }, op: onDay(op, clause) });
    } else if (asked && (last?.planner || last?.op?.action === 'replan'))
      last.evidence.text += ` ${clause.text}`;
    else if (asked === 'ask') add({ evidence, intent: null, planner: 'advice' });
    else if (asked === 'small' || clause.remark === 'aside') isTalk = true;
    else if (clause.remark && !DONE.test(clause.clean)) {
      told.push(clause);
      // A remark behind its thing belongs to the item already added, so it is settled before later
      // work can claim it.
      if (clause.remark === 'behind') settle(last);
    } else {
      const made = newWork(clause, m, last);
      if (!made) unread = true;
      else if (!joins(made.item, last)) {
        // Waiting remarks go first: those that become work of their own then stand before this
        // item, in the order they were said.
        settle(made.item);
        cut ||= made.cut;
        add(made.item);
      }
    }
  }
  settle(items.at(-1));
  if (!items.length && isTalk) add({ evidence: { text }, intent: null, planner: 'advice' });
  // A last try on the undivided text, made only when a clause failed and nothing else came of the
  // message. It counts only if it yields a date, since otherwise the text stays unread.
  const alone = unread && !items.length ? readClause(text, m, undefined, true) : null;
  if (alone && isDated(alone.intent)) {
    unread = false;
    // "Every day at 8 and 20"
    for (const clue of [undefined, ...alone.facts.moreTimes])
      add({ evidence: { text }, intent: readClause(text, m, clue && { clue }, true)!.intent });
  }
  const reasons: Message['coverage']['reasons'] = [];
  if (m.foreign) reasons.push('language');
  if (cut) reasons.push('long');
  if (unread || (!items.length && text)) reasons.push('unread');
  return { v: 1, text, items, issues: [], coverage: { needsModel: reasons.length > 0, reasons } };
};

/** "Half day Friday, finish at 1": a change on the day its clause is told for. */
const onDay = (op: Op, { over, carryDay }: Divided): Op => {
  // The day found in the clause itself wins over the one carried from elsewhere. Other operations
  // are returned unchanged.
  const day = !over?.day ? carryDay : dayText(over.day);
  return day && (op.action === 'dayEnd' || op.action === 'dayStart') ? { ...op, day } : op;
};

/** "outline 11/24, draft 12/4": one date that leaves no choice settles the others. */
const monthFirst = (text: string): boolean | null => {
  const dates = [...text.matchAll(/(?<![\d/])(\d{1,2})\/(\d{1,2})(?![\d])/g)];
  // In 11/24 only the second number is above 12, so the month is first: true. 24/11 gives false.
  // If neither kind occurs, or both do, the text settles nothing and null leaves the context's
  // order.
  const [us, eu] = [dates.some((x) => +x[2]! > 12), dates.some((x) => +x[1]! > 12)];
  return us === eu ? null : us;
};
