/*
 * Tells from a whole Polish sentence what is wished for the things it names.
 */
import type { Rule } from './rule.ts';

/**
 * "Czynsz zapłacony" is ':done', but "czynsz nie zapłacony" and anything with "połow" are not.
 * "Mama kupi mleko" is ':gone', as somebody else does it; with "czy" in it, that rule doesn't
 * apply.
 */
export const PL: readonly Rule[] = [
  [/^(?!.*(?:połow|pół ))[^,]*(?<! nie) (?:zapłacon|zrobion|wysłan|posprzątan|oddan|napisan)[yea]$/, ':done'],
  [/^napisał[ae]m (?:wstęp|początek|połowę|kawałek) /, ':some'],
  [
    /^(?!.*\b(?:czy|jak|jesli|kiedy|kto|niech|sie|ze)\b).*\b(?:zrobi|zaplaci|kupi|zalatwi|ogarnie|odkurzy|wypierze)(?: |$)/,
    ':gone',
  ],
  [/^(?:usuń|usun|skasuj|wykreśl|wykresl|wyrzuć|odwołaj|odwolaj|anuluj) |^zapomnij o /, ':gone'],
  [
    /^(?:już )?(?:zrobił|zadzwonił|skończył|wysłał|zapłacił|posprzątał|napisał)[ae]m (?!.*(?:połow|godzin|minut|\d ?(?:h|min)\b))|(?:^|\s)już (?:\S+ )*\S+ł[ae]m$/,
    ':done',
  ],
  [/^odda(?:łam|łem) (?:swoją )?zmianę/, ':gone'],
  [/^(?!.*zmian)(?:.*\s)?(?:do \S+ jednak|jednak do \S+)$/, ':due'],
  [/^do \S+ (?:zadzwonię|pójdę|napiszę) /, ':put'],
];
