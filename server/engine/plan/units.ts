// How long one of a counted thing takes.

import type { Ready } from '../context.ts';
import { singular } from '../intent/phrases.ts';
import { COUNTED } from '../intent/vocabulary.en.ts';

/** Minutes for one: what finished work has shown, else the usual length; null when neither is known. */
export function minutesOfOne(unit: string | undefined, context: Ready): number | null {
  const said = unit?.trim().toLowerCase() ?? '';
  if (said === '') return null;
  if (Object.hasOwn(context.unitTable, said)) return context.unitTable[said]!;
  // "Past papers" are known better than "papers", and "long chapters" as chapters.
  const words = said.split(/\s+/);
  words.push(singular(words.pop()!));
  for (let from = 0; from < words.length; from++) {
    const minutes = COUNTED.get(words.slice(from).join(' '));
    if (minutes !== undefined) return minutes;
  }
  return null;
}
