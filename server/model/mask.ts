// What a model may read of what people wrote: no link, no passcode, and no name of somebody they are linked with. What was
// taken out comes back with the answer.
import { maskForModel } from '../../web/lib/ics/links.ts';
import type { Fields } from '../base/fields.ts';

/** The same record with each of its texts changed. */
function eachText<T>(value: T, change: (text: string) => string): T {
  if (typeof value === 'string') return change(value) as T;
  if (Array.isArray(value)) return value.map((one) => eachText(one, change)) as T;
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, eachText(one, change)])) as T;
}

export interface Masked {
  said: Fields;
  back<T>(answer: T): T;
}

export function masked(said: Fields, names: readonly string[]): Masked {
  const taken = new Map<string, string>();
  const markOf = (kind: string, text: string): string => {
    for (const [mark, known] of taken) if (known === text) return mark;
    const mark = `⟦${kind}_${taken.size + 1}⟧`;
    taken.set(mark, text);
    return mark;
  };
  const named = names.length ? new RegExp(`(?<![\\w⟦])(?:${names.join('|')})(?!\\w)`, 'gi') : null;
  const hide = (text: string): string => {
    const { text: plain, map } = maskForModel(text);
    // Marks that a page has put in are its own to exchange.
    const ours = plain.replace(/⟦LINK_\d+⟧/g, (mark) => {
      const link = map[mark.slice(1, -1)];
      return link && !text.includes(mark) ? markOf('URL', link) : mark;
    });
    return named ? ours.replace(named, (name) => markOf('NAME', name)) : ours;
  };
  return {
    said: eachText(said, hide),
    back: (answer) =>
      eachText(answer, (text) => text.replace(/⟦(?:URL|NAME)_\d+⟧/g, (mark) => taken.get(mark) ?? '')),
  };
}
