// What belongs to a new thing and is none itself: "they need it by Tuesday", "about two hours", "both of them".

import { isDoing } from '../intent/facts.ts';
import { phraseIn } from '../intent/phrases.ts';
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

/** The things of one piece, each with what else is said of it. */
export function gathered(items: readonly Item[]): Item[] {
  const found: Item[] = [];
  let main: Item | undefined;
  for (const item of items) {
    const [work, thing] = [workOf(item), main && workOf(main)];
    if (!work || item.list || item.checklist) {
      found.push(item);
      continue;
    }
    const told = isTold(wordsOf(work.title), false);
    // "Quiz by tonight, essay plan by Wednesday": two days are of two things
    const own = !told && isDated(work) && thing && isDated(thing);
    if (!main || !thing || own || isThing(work.title)) {
      // "The letter came. Answer it": what is told first belongs to what is done about it
      if (main && thing && !isThing(thing.title) && !isDated(thing) && !thing.at) {
        found.splice(found.indexOf(main), 1);
        work.note = `${main.evidence.text} ${work.note ?? ''}`.trim().slice(0, 400);
      }
      main = item;
      found.push(item);
      continue;
    }
    const { startDate, deadline, dueAt, at, endAt, onDay, estimateMin } = work;
    const day = startDate ?? deadline;
    if (!isDated(thing) && day) {
      // "A present for Lukas, his birthday is on Sunday": by then
      if (told && thing.kind !== 'event') Object.assign(thing, { deadline: day, ...(dueAt && { dueAt }) });
      else Object.assign(thing, { startDate, deadline, dueAt, onDay });
    }
    if (!thing.at && at && thing.kind === 'event') Object.assign(thing, { at, endAt });
    if (estimateMin && /\d|hour|half/.test(item.evidence.text)) thing.estimateMin = estimateMin;
    thing.note = `${thing.note ?? ''} ${item.evidence.text}`.trim().slice(0, 400);
  }
  return found;
}
