// "No gym on Friday and Saturday": what is off on several days is off on each of them.
import { DAY } from '../intent/words.en.ts';
import type { Message } from '../types.ts';

const ON = `(?:on )?(?!\\w+days\\b)${DAY}\\b`;
const DAYS = new RegExp(`^([^,.;:\\d]+?) on (${ON}(?:(?:,| and| or| &)+ ${ON})+)[.!]*$`, 'i');

/** Nothing for whatever isn't off on all days said. */
export function offEachDay(said: string, read: (said: string) => Message): Message | undefined {
  const [, off, days = ''] = DAYS.exec(said) ?? [];
  const each = (days.match(new RegExp(`\\b${DAY}\\b`, 'gi')) ?? []).map((day) => read(`${off} on ${day}`));
  const items = each.flatMap(({ items }, i) => items.map((item) => ({ ...item, ref: `d${i}${item.ref}` })));
  const isOff = items.length === each.length && items.every(({ op }) => op?.action === 'miss');
  return each[0] && isOff ? { ...each[0], text: said, items } : undefined;
}
