// What is only said: how somebody is, thanks, and how things stand. It is answered or left in the box, and never planned.

import { isDoing } from '../intent/facts.ts';
import type { Moment } from '../intent/interpret.ts';
import { headIn, is, phraseIn } from '../intent/phrases.ts';
import { upper } from '../intent/title.ts';
import { wordsOf } from '../intent/tokens.ts';
import { ATTENDED, CHORES, DOING, FOOD, NOT_THERE } from '../intent/vocabulary.en.ts';
import type { Item } from '../types.ts';
import { tell } from './asked.ts';
import { isDoable } from './doable.ts';
import { isDated, workOf } from './records.ts';
import { askedIn, GREETS, HELLO, THANKS } from './requests.ts';

const THINGS = [ATTENDED, CHORES, DOING, FOOD, NOT_THERE];
const REASON = /,? (or|but|so|because|which|cos) (?=(it|it's|its|i|i'm|he|she|they|we|that|there)\b)/i;
export const toldOf = (
  { ref, evidence }: Item,
  about: 'talk' | 'thanks' | 'left' | 'missing' | 'hello',
): Item => {
  const text = evidence.text.trim();
  return {
    ref,
    copies: 1,
    evidence: { text },
    intent: { title: text },
    op: tell(about),
  };
};
/** Neither a verb, nor a day, nor any word for work says that it is some. */
export const isUnproven = (item: Item): boolean => {
  const work = workOf(item);
  if (!work || item.list || item.checklist || isDated(work)) return false;
  const words = wordsOf(work.title);
  return !isDoing(words) && !THINGS.some((table) => phraseIn(table, words));
};
/** What is said to somebody who only told something. */
export const answered = (item: Item): Item => {
  const said = item.evidence.text.trim();
  if (THANKS.test(said)) return toldOf(item, 'thanks');
  if (HELLO.test(said) && (said.length < 16 || GREETS.test(said))) return toldOf(item, 'hello');
  return GREETS.test(said) ? toldOf(item, 'talk') : item;
};
/** "I work at the café Saturdays 9 to 3" is work at the café, and "books back by Friday or it's 12 euros" are books. */
export const titled = (item: Item): Item => {
  const work = workOf(item);
  if (!work) return item;
  const [head = '', ...more] = work.title.split(REASON);
  if (more.length && head.includes(' ')) {
    work.note ??= work.title;
    work.title = head;
  }
  if (work.at) work.title = upper(work.title.replace(/^(i|we) ((do|have|go to) |(?=work\b))/i, ''));
  return item;
};
/** A piece of new work that is none. Null when it is. */
export function talkOf(item: Item, m: Moment): Item | null {
  const said = item.evidence.text.trim();
  if (item.planner) return askedIn(said, m) === 'small' ? answered(toldOf(item, 'talk')) : null;
  const work = workOf(item);
  if (!work || item.list || item.checklist || work.protect) return null;
  titled(item);
  const [verb = '', ...rest] = wordsOf(work.title);
  const thing = rest.filter((w) => !is(w, 'the|my|our'));
  // "Move the piano lesson", and there is none
  // but "cancel the gym trial before the 25th" is to be done by then
  if (
    !work.deadline &&
    is(verb, 'skip|postpone|reschedule|cancel|move|push') &&
    headIn(ATTENDED, NOT_THERE, thing)
  )
    return { ...toldOf(item, 'missing'), intent: { title: thing.join(' ') } };
  return /\bremind\b/i.test(said) || isDoable(said, work) ? null : toldOf(item, 'left');
}

export const isTalk = ({ op }: Item): boolean =>
  op?.action === 'tell' && /talk|glad|noted|thanks|hello/.test(op.about);
/** One kind word is enough, and none is needed beside what was asked for. */
export const withoutEcho = (all: Item[]): Item[] => {
  // "Essay first, then the rest": once is enough
  const said = all.map(({ op }) => JSON.stringify(op));
  const items = all.filter((item, i) => !item.op || said.indexOf(said[i]!) === i);
  const [first] = items.filter(isTalk);
  const keysOf = ({ op }: Item): string[] => (op && 'keys' in op ? op.keys : []);
  // "Did a bit of the kitchen, the rest on Friday": it doesn't stay as it is
  const stays = (item: Item): boolean =>
    item.op?.action === 'stay' &&
    items.some(
      (other) => other.op?.action !== 'stay' && keysOf(other).some((key) => keysOf(item).includes(key)),
    );
  return items.every(isTalk)
    ? items.filter((item) => item === first)
    : items.filter((item) => !isTalk(item) && !stays(item));
};
