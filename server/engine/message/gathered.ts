// What belongs to a new thing and is none itself: "they need it by Tuesday", "about two hours", "bring a cake".

import { dayNumber, dayText } from '../days.ts';
import { isDoing } from '../intent/facts.ts';
import { facts, type Moment } from '../intent/interpret.ts';
import { phraseAt, phraseIn } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { upper } from '../intent/title.ts';
import { tokens, wordsOf } from '../intent/tokens.ts';
import { ATTENDED, CHORES, FOOD, STUDYING } from '../intent/vocabulary.en.ts';
import type { Clock, Day, Item, Known } from '../types.ts';
import { isApart, tells } from './apart.ts';
import { namesIn } from './known-names.ts';
import { mayBeBought } from './lists.ts';
import { isDated, keepNote, workOf } from './records.ts';
import { daysOff } from './work.ts';

const isThing = (title: string): boolean => {
  const words = wordsOf(title);
  return (
    !tells(title) &&
    (isDoing(words) || [ATTENDED, CHORES, FOOD].some((table) => phraseIn(table, words) !== null))
  );
};
/** What one has along for something, or asks there. */
const ALONG = /^(bring|wear|take|park|be|keep|don'?t|say|ask (if|for|about|him|her|them|whether))\b/i;
/** "Answer by Friday", "text him", "put it in": done with what was named before. */
const POINTS = /^[a-z]+( (it|them|him|her|that|one|some|up|out|off|back|in|down|for|again|first|by))*$/i;
const isPointing = (title: string): boolean => {
  const said = wordsOf(title);
  return POINTS.test(title) && isDoing(said) && !phraseIn(CHORES, said);
};
/** "First one 3 November" says when the thing before it begins. */
const ONE = /^((the )?(first|next) (one|time|visit)|start(ing|s)?( date)?|(the )?same time)$/i;

/** By the time of what is spoken of. */
const BY = /\b(before|by) (it|that|then)\b|\bbefore(hand)?\W*$/i;

/** A name with nothing more said of it: "kitchen", "oat milk". */
const isBare = (item: Item, most = 3): boolean => {
  const work = workOf(item);
  const said = wordsOf(work?.title ?? '');
  return (
    !!work && !item.list && !isDated(work) && said.length <= most && !isDoing(said) && !tells(work.title)
  );
};
/** What is to buy; a thing with nothing more said of it may well be. */
const listOf = (item: Item): string[] | undefined => {
  const { title, note } = workOf(item) ?? { title: '' };
  // "Cream, halloumi, rice": the second was taken for more about the first
  return isBare(item, 4) && mayBeBought(title) ? [title, ...(note?.match(/\p{L}[^,]*/gu) ?? [])] : item.list;
};

/** The things of one piece, each with what else is said of it. */
export function gathered(items: readonly Item[]): Item[] {
  // "Kitchen, bathroom, hall", "each day: stretch, water, vitamins"
  const [when, ...more] = items.map((item) => {
    const { recurrence, startDate, title = '' } = { ...workOf(item) };
    return tells(title) ? title : JSON.stringify(recurrence ?? startDate);
  });
  const isAlike = when && more.every((one) => one === when);
  if (items[2] && (isAlike || items.slice(0, -1).every((item) => isBare(item)))) return [...items];
  const found: Item[] = [];
  let main: Item | undefined;
  for (const [i, item] of items.entries()) {
    const work = workOf(item);
    const thing = main && workOf(main);
    const last = found.at(-1);
    // "Nappies, coffee, a new kettle": what is bought is one list
    const [bought, more] = last ? [listOf(last), listOf(item)] : [];
    if (last && bought && more && !(work && isDated(work)) && [...bought, ...more].some(isFood)) {
      last.list = [...bought, ...more];
      last.intent = { ...last.intent!, title: 'Shopping' };
      last.evidence = { text: `${last.evidence.text} ${item.evidence.text}` };
      continue;
    }
    // Of a limit nothing more is said, and it is said of nothing else
    if (!work || item.list || item.checklist || work.kind === 'limit') {
      found.push(item);
      continue;
    }
    const { startDate, deadline, dueAt, at, endAt, onDay, estimateMin } = work;
    const { text } = item.evidence;
    const day = startDate ?? deadline;
    const its = thing?.startDate ?? thing?.deadline;
    const told = tells(work.title);
    const acts = isDoing(wordsOf(work.title));
    const also = /^\W*(and|also|plus|then|&)\b/i.test(text);
    // What has a day or an hour of its own is never lost in a note
    const own =
      (!told &&
        !ONE.test(work.title) &&
        isDated(work) &&
        thing &&
        isDated(thing) &&
        (day !== its || ((at ?? dueAt) && thing.at))) ||
      (work.kind === 'event' && startDate) ||
      work.protect ||
      item.rel?.each ||
      (acts && BY.test(text)); // "... must get her a card before then"
    const along =
      (thing?.kind === 'event' && ALONG.test(work.title)) ||
      (isPointing(work.title) && !!thing && !tells(thing.title));
    const likely =
      !along && (isThing(work.title) || (also && acts && !/ (it|them|him|her)\b/i.test(work.title)));
    const before = items[i - 1];
    const isNew =
      own || (likely && (also || (acts && day !== its))) || ((before && isApart(before, item)) ?? likely);
    if (!thing || isNew) {
      // "The letter came. Answer it": what is told first belongs to what is done about it
      const leads = thing && !isThing(thing.title) && !isDoing(wordsOf(thing.title)) && !isDated(thing);
      if (main && leads && (!also || tells(thing.title))) {
        found.splice(found.indexOf(main), 1);
        keepNote(work, main.evidence.text);
      }
      main = item;
      found.push(item);
      continue;
    }
    if (thing.recurrence && day && ONE.test(work.title)) thing.startDate = day;
    else if (!its && !thing.recurrence && day) {
      // "A present for Lukas, his birthday is on Sunday": by then
      if (told && !at && thing.kind !== 'event') Object.assign(thing, { deadline: day, dueAt });
      else Object.assign(thing, { startDate, deadline, dueAt, onDay });
    }
    if (!thing.at && at) Object.assign(thing, { at, endAt });
    if (estimateMin && /\d|hour|half/.test(text)) thing.estimateMin = estimateMin;
    keepNote(thing, '', text);
  }
  return found;
}

/** On the day of what is spoken of. */
const ON =
  /^(?!\W*(\w+ )?(ask|tell)\b).*\b(same|that) (day|morning|afternoon|evening|night)\b| then[.!]*$|^\W*(and )?(bring|wear)\b|\bfor (it|that)[.!]*$/i;
const SAID =
  / (on )?(the )?(same|that) (day|morning|afternoon|evening|night)\b| (before|by) (it|that|then)\b/i;

/** "Dentist done, next one 3 May" */
const AGAIN =
  /^((the |my |a )?(next|new|another) (one|visit|time|appointment|date|session)|(back |go )?again|rebooked)$/i;
/** What is said of new work by the day of known things: "... so I need slides by then", "get it washed before the party". */
export function daysGiven(items: readonly Item[], known: readonly Known[], m: Moment): void {
  let spoken: Partial<Known> = {};
  for (const [i, item] of items.entries()) {
    const { op, evidence } = item;
    const { day: on, due, cutoff, partDay } = facts(evidence.text.replace(/^(, )?(and )?/, ''), m).facts;
    const said = on?.from ?? due?.day ?? cutoff?.day ?? (partDay && m.today);
    const work = workOf(item);
    if (work && AGAIN.test(work.title) && spoken.name) work.title = spoken.name;
    else if (work && !work.at && !work.recurrence && isPointing(work.title)) {
      // "Ring him" says too little by itself
      if (spoken.name) work.title = `${spoken.name}: ${work.title.toLowerCase()}`;
      else if (i) keepNote(work, `${items[i - 1]!.evidence.text}.`);
    }
    const thing = op && 'keys' in op ? known.find(({ key }) => op.keys.includes(key)) : undefined;
    const { date, day: off, start } = (op ?? {}) as { date?: Day; day?: Day; start?: Clock };
    // "Essay done, gym at 6": the day the essay was planned for says nothing of the gym
    const stands = op?.action !== 'done' && /event|week/.test(thing?.sort ?? '') ? thing!.day : undefined;
    const moved = date ?? off ?? stands;
    if (thing) {
      const { day: _, ...rest } = thing;
      spoken = { ...rest, ...(moved && { day: moved }), ...(start && { at: start }) };
    } else if (said) spoken = { day: dayText(said) };
    if (!work || said || work.recurrence) continue;
    const { text } = evidence;
    const t = tokens(text);
    const before = t.findIndex(({ w }) => w === 'before');
    const [name] = before > 0 ? namesIn(t.slice(before), known) : [];
    const named = name && name.from < 3 ? known[name.of[0]!] : undefined;
    const { day, at, sort } = named ?? spoken;
    const by = named || BY.test(text);
    if (!day || !(by || (work.at && !/remind/i.test(text)) || item.rel?.days || ON.test(text))) continue;
    work.title = work.title.replace(SAID, '');
    const own = work.dueAt?.slice(10);
    if (own) Object.assign(work, { deadline: day, dueAt: day + own });
    else if (item.rel?.days) {
      const on = dayNumber(day)! + daysOff(item.rel);
      if (on >= m.today) Object.assign(work, { startDate: dayText(on), onDay: true });
    } else if (work.at || !by)
      Object.assign(work, { startDate: day, onDay: true, ...(work.kind === 'event' && { deadline: day }) });
    else if (named && sort !== 'task' && day > dayText(m.today)) work.deadline = dayText(dayNumber(day)! - 1);
    else Object.assign(work, { deadline: day, ...(at && { dueAt: `${day}T${at}` }) });
  }
}

const FOR_EXAM = /^\W*(\w+ for ((?! on )[^,\d])+?) (for )?(\d[\d.:]* ?(h|hours?|min\w*)|(half )?an hour)\b/i;
/** "Exam on the 3rd, revise two hours a day": who says how they prepare needs no other plan for it. */
export function prepared(items: readonly Item[]): Item[] {
  const works = items.map(workOf);
  for (const [i, work] of works.entries()) {
    // "Hoover and do the bathroom on Saturday morning", "on Saturday morning hoover and do the bathroom": both
    const first = works[i - 1];
    const also = /^\W*(and|n|&) (?!on |\w+day\b|to(night|morrow)\b)/i.test(items[i]!.evidence.text);
    if (!also || first?.kind !== 'task' || !work?.startDate || work.at) continue;
    if (!isDated(first)) Object.assign(first, { startDate: work.startDate, onDay: work.onDay });
    const windows = [first, work].flatMap((one) => one.windows ?? []);
    if (first.startDate === work.startDate && windows.length === 1) first.windows = work.windows = windows;
  }
  for (const exam of works) {
    // "Study for the test 3h on Saturday": the day is the studying's
    const said = exam?.kind === 'event_prep' && FOR_EXAM.exec(exam.source);
    if (said) {
      Object.assign(exam, { kind: 'task', title: upper(said[1]!), startDate: exam.deadline, onDay: true });
      delete exam.deadline;
    }
    if (exam?.kind !== 'event_prep' || !exam.deadline || exam.estimateMin) continue;
    const own = works.filter(
      (work) =>
        work &&
        work !== exam &&
        phraseAt(STUDYING, wordsOf(work.title), 0) &&
        (work.recurrence || work.estimateMin),
    );
    for (const study of own) {
      if (study!.recurrence) study!.endDate ??= exam.deadline;
      else study!.deadline ??= exam.deadline;
    }
    if (own.length) Object.assign(exam, { kind: 'event', startDate: exam.deadline, onDay: true });
  }
  return [...items];
}
