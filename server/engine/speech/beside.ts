// "Finished chapter 4, start on chapter 5 tomorrow", "can't do gym today, maybe a walk instead": what stands beside a change
// and is no part of it.
import { tell } from '../message/asked.ts';
import type { Item, Message } from '../types.ts';
import { isWhen } from './shifts.ts';

const INSTEAD =
  /^([^,;.]{4,})[,;.] (?:but |and |so |then )?((maybe|perhaps|i might) [^,;.]+|[^,;.]+ instead)[.!]*$/i;
/** The same thing by another number. */
const NUMBERED =
  /^([^,;.]*?\b(\p{L}{4,}) (\d+)\b[^,;.]*)[,;.] (?:and |so |then )?([^,;.]*\b\2 (?!\3\b)\d+\b(?! ?\p{L}*(?:am|pm|min|hour))[^,;.]*)$/iu;

const isNew = ({ op, planner, intent }: Item): boolean => !op && !planner && !!intent;

/** Both read by themselves, where the second names nothing of the plan. */
export function withBeside(said: string, whole: Message, read: (said: string) => Message): Message {
  if (!whole.items.every(({ op }) => op && 'keys' in op)) return whole;
  const [, before, behind, maybe] = INSTEAD.exec(said) ?? [];
  const [, one = before, , , other = behind] = NUMBERED.exec(said) ?? [];
  const thing = other?.replace(/^(?:maybe|perhaps|i might) | instead$/gi, '');
  if (!one || !other || !thing || isWhen(thing)) return whole;
  // "Not in on Saturday, doing Friday 5 to 11 instead" was all that it is about
  const isMoved = one === before && whole.items.some(({ op }) => op!.action === 'put');
  const beside = isMoved ? [] : read(thing).items;
  if (!beside[0] || !beside.every(isNew)) return whole;
  // "Can't do gym today, a walk instead" was heard as a whole, but "maybe" is said of the second alone
  const { items } = maybe || one !== before ? read(one) : whole;
  const own = { ref: 'b0', copies: 1, evidence: { text: other }, intent: { title: other }, op: tell('left') };
  const more = maybe ? [own] : beside.map((item) => ({ ...item, ref: `b${item.ref}` }));
  return { ...whole, items: [...items, ...more] };
}
