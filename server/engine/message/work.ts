// A clause as new work, and its place beside what was said right before it.

import { clockMinute, clockText, dayNumber, dayText } from '../days.ts';
import { isDoing, SORTS } from '../intent/facts.ts';
import { type Moment, type Reading, readClause } from '../intent/interpret.ts';
import { numberAt } from '../intent/line.ts';
import { holds, is, phraseAt, phraseIn, verbAt } from '../intent/phrases.ts';
import type { Divided } from '../intent/split.ts';
import { isPast, isTold, wordsIn } from '../intent/telling.ts';
import { upper } from '../intent/title.ts';
import { tokens } from '../intent/tokens.ts';
import { ATTENDED, DOING, NOT_THERE } from '../intent/vocabulary.en.ts';
import type { Intent, Item, Relation } from '../types.ts';
import { max, min } from '../values.ts';
import { listOf } from './lists.ts';
import { workOf } from './records.ts';

type New = Omit<Item, 'ref'>;

/** Null when the clause gives no title. `cut`: its title says less than was said. */
export const newWork = (clause: Divided, m: Moment, last?: Item): { item: New; cut: boolean } | null => {
  const said = clause.under ? `${clause.clean.replace(/[.?]+$/, ',')} ${clause.under}` : clause.clean;
  const reading = readClause(said, { ...m, carry: dayNumber(clause.carryDay) ?? m.carry }, clause.over);
  if (!reading) return null;
  const { intent, title, facts } = reading;
  intent.source = clause.text;
  const { title: head, ...lists } =
    /task|project/.test(intent.kind) && (!intent.at || facts.acts) // but "kids' tea at 5"
      ? listOf(title.note && !title.cut ? title.text : title.whole, facts.said.includes('need'))
      : {};
  // "Order fish by 11" has an hour of its own, which a list can't keep
  if (intent.dueAt && lists.list?.length === 1) delete lists.list;
  // "Batteries for the remote"
  const [thing, more] = lists.list ?? [];
  const what = more || intent.deadline ? -1 : title.whole.indexOf(`${thing} for `);
  if (what >= 0) lists.list = [title.whole.slice(what)];
  if (head) {
    intent.title = upper(head);
    delete intent.note;
    if (facts.length === undefined) delete intent.estimateMin;
  }
  const copies = copiesIn(intent);
  const item: New = {
    evidence: { text: clause.text },
    // "3 shifts mon wed fri" are one on each day
    copies: (copies && (clause.over || facts.moreTimes.length) ? 1 : copies) ?? facts.copies ?? 1,
    intent,
    ...lists,
    ...(facts.afterFixed && { afterFixed: facts.afterFixed }),
  };
  placeBeside(item, reading, clause, last, m.today);
  return { item, cut: !!title.cut && !head };
};

/** What was just spoken of, and no "her mum". */
export const IT =
  /(?<=\w )(it|them|him|her)\b(?=$| (up|off|out|back|in|on|down|to|from|for|at|by|about|with|a|the|some)\b)/i;
/** "The kitchen's clean, mop it" is about the kitchen. */
export const plainName = (said: string): string => said.replace(/'s( clean)?$/, '');
/** What needs something to be done with. */
const BARE =
  /^(collect|fetch|pick up|post|return|take back|renew|send( off| back)?|submit|hand in|drop off|print|sign|deliver|bring back)(?=$| (to|at|from) )/i;
const SPOKEN_TO = 'call|ring|phone|text|message|email|ask|tell|meet|see|visit|contact|chase|invite';
/** What something is done with: "the CV" of "the CV to Jo", "boxes" of "out boxes at noon". */
const OBJECT =
  /^((in|out|up|off|over|back|down) )?(.+?)( (in|on|out|up|off|over|back|down|to|for|from|at|by|about|with)\b.*)?$/;
/**
 * "Update the CV and send it to Jo" sends the CV. "Invoice for Hansen, send it today" is one thing: then `last` says both.
 */
export const joins = (item: New, last: Item | undefined): boolean => {
  const [work, other] = [workOf(item), last && workOf(last)];
  if (!work || !other) return false;
  const said = wordsIn(other.title);
  const { startDate, deadline, onDay, at, dueAt } = work;
  const isOpen = !other.startDate && !other.deadline;
  // "Dad's pills, collect before 6"
  if ((deadline || startDate) && isOpen && !isDoing(said)) work.title = work.title.replace(BARE, '$& it');
  const it = IT.exec(work.title)?.[1];
  if (!it || other.kind === 'event' || last?.list) return false;
  // "Water bill", but "sign form"
  const isNoun =
    is(said[1], 'for|from|of') ||
    (SORTS.test(said[0]!) && said[0] !== 'sign' && phraseAt(NOT_THERE, said, 1));
  const verb = isDoing(said) && !isNoun ? verbAt(DOING, said, 0) : 0;
  if (verb) {
    const name = OBJECT.exec(other.title.split(' ').slice(verb).join(' '))?.[3];
    if (name && (it === 'them' || is(said[0], SPOKEN_TO) === (it !== 'it')))
      work.title = work.title.replace(IT, name);
    return false;
  }
  if (
    isTold(said, false) ||
    isPast(said[0]!) ||
    !is(work.title, '\\S+( up| back| off| in)? (it|them)( (up|out|off|in|back)| (to|at|from) .+)?')
  )
    return false;
  other.title = work.title.replace(IT, other.title[0]!.toLowerCase() + other.title.slice(1));
  // "The bank closes at 4, call them at 2"
  if (isOpen || at) Object.assign(other, { startDate, deadline, onDay, at, dueAt });
  return true;
};

/** "3 interviews at 14:00": three of one thing, which is then named without the number. */
const copiesIn = (intent: Intent): number | undefined => {
  const t = tokens(intent.title);
  const amount = intent.kind === 'event' ? numberAt(t, 0) : null;
  if (!amount || amount.n < 2) return;
  const rest = t.slice(amount.to).map((x) => x.w);
  const thing = phraseIn(ATTENDED, rest);
  if (!thing || !/s$/.test(rest[thing.at + thing.length - 1] ?? '')) return;
  intent.title = upper(intent.title.slice(t[amount.to]!.from));
  return amount.n;
};

const LEAVING = /^(leave|check|wake|up|be|get|arrive|there)\b(?!.* back| home)/;
export const daysOff = ({ side, days }: Relation): number => (side === 'after' ? days : -days);

/** "Be there 2 hours before", "the day after", "by then": days and times that the thing before gives. */
function placeBeside(
  item: New,
  { intent, title, facts }: Reading,
  { clean, rel }: Divided,
  last: Item | undefined,
  today: number,
): void {
  const other = last && workOf(last);
  const own = dayNumber(intent.startDate);
  // "the day before, pack for the trip on the 20th"
  if (!other && rel?.days && own) intent.startDate = dayText(max(today, own + daysOff(rel)));
  else if (rel) item.rel = rel;
  if (!other) return;
  const side = rel?.each ? undefined : rel?.side;
  // "flight at 9, be there 2 hours before", "drain it 10 minutes later"
  const later = / later\b/.test(clean) ? facts.ahead : undefined;
  const apart = later ?? (side && !rel!.days && !holds(clean, 'for') ? facts.length : undefined);
  const over = clockMinute(other.at);
  if (apart && over !== null) {
    intent.at = clockText(over + (side === 'before' ? -apart : apart));
    if (other.startDate) [intent.startDate, intent.onDay] = [other.startDate, true];
    delete intent.estimateMin;
    delete item.rel;
    return;
  }
  if (LEAVING.test(title.words.join(' '))) leadsUp(intent, other);
  const date = other.startDate ?? other.deadline;
  const day = dayNumber(date);
  const on = (n: number): void => {
    if (!intent.startDate && !intent.deadline)
      Object.assign(intent, { startDate: dayText(max(n, today)), onDay: true });
  };
  if (/\b(until|till?|by|before) then\b/i.test(clean) || (side === 'before' && !rel!.days)) {
    // "exam on the 14th, revise every day until then", "party at 3, tidy up by then", "plumber at 4, tidy up before"
    if (!date) return;
    if (intent.recurrence) intent.endDate ??= date;
    else if (!intent.deadline)
      Object.assign(intent, { deadline: date, ...(other.at && { dueAt: `${date}T${other.at}` }) });
  } else if (side && rel!.days) {
    if (day !== null) on(day + daysOff(rel!));
  } else if (side) {
    // "work 8 to 4, gym after": from the end of what has its hours
    const end = endOf(other);
    if (end) intent.windows = [{ from: end, to: '', hard: true }];
    else item.after = last.ref;
    if (end && day !== null) on(day);
  } else if (day !== null && / then[.!]*$/i.test(clean)) on(day); // "pay day is Friday, pay rent then"
}

/** "flight 6:45 Friday, leave the house at 4": at four in the morning; "lands at 22:15, leave at 9": at nine at night. */
const leadsUp = (intent: Intent, other: Intent): void => {
  const [at, then] = [clockMinute(intent.at ?? intent.dueAt?.slice(11)), clockMinute(other.at)];
  const day = intent.startDate ?? intent.deadline;
  if (at === null || then === null || day !== other.startDate || at % 720 >= then) return;
  const late = (at % 720) + 720 < then;
  const before = clockText((at % 720) + (late ? 720 : 0));
  if (intent.at) intent.at = before;
  else intent.dueAt = `${day}T${before}`;
};

/** When the thing before is over, if it is an event that says so. */
const endOf = (intent: Intent): string | null => {
  if (intent.recurrence || !intent.at || !intent.startDate) return null;
  if (intent.endAt) return intent.endAt;
  const start = clockMinute(intent.at);
  return start === null ? null : clockText(min(1439, start + (intent.estimateMin ?? 60)));
};
