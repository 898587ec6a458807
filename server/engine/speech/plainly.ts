// Orders that everybody gives in the same few words, in the languages that have a table. They are too short to be heard by
// their neighbours: a thing that is to go must not come twice.

import { DE } from './sayings/de.ts';
import { ES } from './sayings/es.ts';
import { IT } from './sayings/it.ts';
import type { Rule } from './sayings/rule.ts';

const RULES: Record<string, readonly Rule[]> = { de: DE, es: ES, it: IT };

/** Accents are left out as often as not. */
const fold = (words: string): string =>
  words.normalize('NFD').replace(/\p{M}/gu, '').replace(/ł/g, 'l').replace(/ß/g, 'ss');
const folded = new Map<string, readonly Rule[]>();
const rulesOf = (language: string): readonly Rule[] => {
  let rules = folded.get(language);
  if (!rules) {
    rules = (RULES[language] ?? []).map(
      ([said, wish]): Rule => [new RegExp(fold(said.source), said.flags), wish],
    );
    folded.set(language, rules);
  }
  return rules;
};

/** "Mi jefa está de vacaciones": her days, and not those of whoever says so. */
const OTHERS =
  /^(?:(?:i|la|il|el|los|las|de|het) )?(?:meine?|mis?|mon|ma|mes|mi[oa]|miei|mie|mijn|m'n|moj|moja|moi|maz|zona|szef\p{L}*|chef\p{L}*|jef[ae]|capo|baas|koleg\p{L}*|kolez\p{L}*|colleg\p{L}*|companer\p{L}*|kolleg\p{L}*|papa|mam[am]?a|tata|oma|opa) (?!schicht|tag|turn|dia|jour|shift)/u;
export const isOfOthers = (said: string): boolean => OTHERS.test(fold(said.toLowerCase()).trim());
/** What such a sentence wishes for the things that are named in it; nothing for all else. */
export function wishIn(said: string, language: string): string | undefined {
  if (said.length > 160) return undefined;
  const text = fold(said.toLowerCase())
    .replace(/’/g, "'")
    .replace(/^[\s¿¡]+|(?:(?<!\d)\.|[\s!?])+$/g, '')
    .replace(/,/g, '');
  if (/^\p{L}.*[✓✔☑✅]/u.test(text)) return 'done';
  const found = rulesOf(language)
    .find(([pattern]) => pattern.test(text))?.[1]
    .slice(1);
  // "Did I pay the rent?", "when is it due?"
  return found && /\?\s*$/.test(said) && /^(?:done|due|notnow)$/.test(found) ? undefined : found;
}
