// "Call the doctor, a letter that I don't dare to open, tidy up": what is said of a thing is a part of its name, and no reason
// for the call.
import { plainly } from '../heard/heard.ts';
import type { Intent, Item, Known } from '../types.ts';

/** What begins no name, and what says more of one. */
const THAT: Record<string, readonly [not: string, that: string]> = {
  de: ['ich|er|sie|es|wir|da|das ist|sag', ',? (?:die|den|das|der) (?:ich|mir|mich) '],
  es: ['yo|es|hay|tengo|dice|creo|ya|espero', ' que (?:no|me|llevo|tengo) '],
  fr: ["je|j'[^ ]+|il|elle|on|c'est|faut|dire", " (?:que je |que j'|qui me )"],
  it: ['io|è|ho|devo|dice|credo|così|spero|dire', ' che (?:non|mi|ho|evito|devo) '],
  nl: ['ik|hij|ze|het is|weet|we|zeg', ' (?:die|dat) (?:ik|me) '],
  pl: ['ja|jest|mam|myślę', ',? któr\\p{L}+ '],
};

/** A list without such things, and these by themselves. */
export function setAside(
  said: string,
  language: string,
  known: readonly Known[],
): [rest: string, aside: Item[]] {
  const [not, that] = THAT[language] ?? [];
  const things: string[] = [];
  const item = new RegExp(
    `(?:^|[,;\\n]) ?(?!(?:${not}) )([\\p{L}']+(?: [\\p{L}']+){0,6}?${that}[^,;.!?\\n\\d]+)(?=[,;\\n]|$)`,
    'giu',
  );
  const rest = !that
    ? said
    : said
        .replace(item, (all, thing: string) => {
          // What is known already is no new thing
          const its = known.flatMap(({ name }) => plainly(name).match(/\p{L}{5,}/gu) ?? []);
          if (its.some((word) => plainly(thing).includes(word))) return all;
          things.push(
            thing
              .trim()
              .replace(
                /^(?:(?:und|y|et|e|en|i|oraz) )?(?:(?:une?|l[ea]s?|el|los|una|il|lo|gli|een|het|de|der|die|das|den|eine?n?) |l')?/i,
                '',
              ),
          );
          return '';
        })
        .replace(/^[,;\s]+/, '');
  if (!things.length || !rest) return [said, []];
  const aside = things.map((text, i): Item => {
    const title = text[0]!.toUpperCase() + text.slice(1);
    const intent: Intent = { kind: 'task', title, cat: 'Other', priority: 2, source: text };
    return { ref: `a${i}`, copies: 1, evidence: { text }, intent };
  });
  return [rest, aside];
}
