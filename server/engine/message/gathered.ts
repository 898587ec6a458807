// What belongs to a new thing and is none itself: "they need it by Tuesday", "about two hours", "bring a cake".

import { isDoing } from '../intent/facts.ts';
import { phraseIn } from '../intent/phrases.ts';
import { isFood } from '../intent/sentences.ts';
import { isTold } from '../intent/telling.ts';
import { wordsOf } from '../intent/tokens.ts';
import { ATTENDED, CHORES, FOOD } from '../intent/vocabulary.en.ts';
import type { Intent, Item } from '../types.ts';
import { workOf } from './records.ts';

const isThing = (title: string): boolean => {
  const words = wordsOf(title);
  return (
    !isTold(words, false) &&
    (isDoing(words) || [ATTENDED, CHORES, FOOD].some((table) => phraseIn(table, words) !== null))
  );
};
const isDated = ({ startDate, deadline, recurrence, windows }: Intent): boolean =>
  !!(startDate || deadline || recurrence || windows);
/** What one has along for something, or asks there. */
const ALONG = /^(?:bring|wear|be|keep|don'?t|ask (?:if|for|about|him|her|them|whether))\b/i;
/** "First one 3 November" says when the thing before it begins. */
const ONE = /^(?:(?:the )?(?:first|next) (?:one|time|visit)|start(?:ing|s)?(?: date)?|(?:the )?same time)$/i;

/** The things of one piece, each with what else is said of it. */
export function gathered(items: readonly Item[]): Item[] {
  const found: Item[] = [];
  let main: Item | undefined;
  for (const item of items) {
    const [work, thing] = [workOf(item), main && workOf(main)];
    const last = found.at(-1);
    // "Nappies, coffee": what is bought is one list
    if (last?.list && (item.list || (work && !isDated(work) && isFood(work.title)))) {
      last.list.push(...(item.list ?? [work!.title]));
      last.evidence = { text: `${last.evidence.text} ${item.evidence.text}` };
      continue;
    }
    if (!work || item.list || item.checklist) {
      found.push(item);
      continue;
    }
    const { startDate, deadline, dueAt, at, endAt, onDay, estimateMin } = work;
    const day = startDate ?? deadline;
    const told = isTold(wordsOf(work.title), false);
    // "Quiz by tonight, essay plan by Wednesday": two days are of two things
    const own =
      !told &&
      isDated(work) &&
      thing &&
      isDated(thing) &&
      (!day || day !== (thing.startDate ?? thing.deadline) || (!!at && !!thing.at)) &&
      !ONE.test(work.title);
    const along = thing?.kind === 'event' && ALONG.test(work.title);
    if (!main || !thing || own || (isThing(work.title) && !along)) {
      // "The letter came. Answer it": what is told first belongs to what is done about it
      const leads = thing && !isThing(thing.title) && !isDoing(wordsOf(thing.title)) && !isDated(thing) && !thing.at;
      const also = /^\W*(and|also|plus|then|&)\b/i.test(item.evidence.text);
      if (main && leads && (!also || isTold(wordsOf(thing.title), false))) {
        found.splice(found.indexOf(main), 1);
        work.note = `${main.evidence.text} ${work.note ?? ''}`.trim().slice(0, 400);
      }
      main = item;
      found.push(item);
      continue;
    }
    if (thing.recurrence && day && ONE.test(work.title)) thing.startDate = day;
    else if (!isDated(thing) && day) {
      // "A present for Lukas, his birthday is on Sunday": by then
      if (told && thing.kind !== 'event') Object.assign(thing, { deadline: day, ...(dueAt && { dueAt }) });
      else Object.assign(thing, { startDate, deadline, dueAt, onDay });
    }
    if (!thing.at && at && (thing.kind === 'event' || thing.startDate === day)) Object.assign(thing, { at, endAt });
    if (estimateMin && /\d|hour|half/.test(item.evidence.text)) thing.estimateMin = estimateMin;
    thing.note = `${thing.note ?? ''} ${item.evidence.text}`.trim().slice(0, 400);
  }
  return found;
}
