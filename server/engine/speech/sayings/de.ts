/*
 * Tells from a whole German sentence what is wished for the things it names; the first match
 * counts in wishIn.
 */
import type { Rule } from './rule.ts';

/**
 * The lookbehind keeps "miete nicht löschen" from being ':gone'.
 */
export const DE: readonly Rule[] = [
  [/ hat angerufen termin (?:erst|jetzt|ist) /, ':put'],
  [
    /^(?:ich )?habe? (?:grad |gerade |eben |schon |vorhin )?mit .* (?:telefoniert|gesprochen|geredet)$|\bist angerufen$/,
    ':done',
  ],
  [/\b(?:verlängerung|aufschub)\b.* (?:abgabe|bis) /, ':due'],
  [/^(?:bitte )?(?:lösch|streich)e? |(?<!nicht|nich) (?:löschen|streichen)$/, ':gone'],
  [/^(?:hab|bin|war) ich schon /, ':ask'],
  [/ (?:stunden?|min(?:uten)?) (?:später|früher)(?: zu[mr]? \S+)?$/, ':put'],
];
