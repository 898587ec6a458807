/*
 * Sorts a few Italian sentences: "mamma chiamata" is ':done', "cancella ..." is ':gone'.
 */
import type { Rule } from './rule.ts';

export const IT: readonly Rule[] = [
  [/^(?:cancella|elimina|rimuovi) /, ':gone'],
  [/^\S+(?: \S+)? (?:chiamat|sentit)[oa]$/, ':done'],
];
