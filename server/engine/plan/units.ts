// How long one of a counted thing takes.

import type { Ready } from '../context.ts';

const USUAL = new Map<string, number>(
  Object.entries({
    book: 360,
    page: 2,
    chapter: 45,
    video: 20,
    lecture: 90,
    episode: 30,
    km: 8,
    mile: 12,
    exercise: 15,
    problem: 15,
    question: 10,
    article: 20,
    paper: 60,
    word: 0.1,
    lesson: 30,
    flashcard: 1,
    application: 60,
    essay: 240,
    module: 120,
    song: 15,
    sketch: 20,
  }),
);

/** Minutes for one: what finished work has shown, else the usual length; null when neither is known. */
export function minutesOfOne(unit: string | undefined, context: Ready): number | null {
  const said = unit?.trim().toLowerCase() ?? '';
  if (said === '') return null;
  if (Object.hasOwn(context.unitTable, said)) return context.unitTable[said]!;
  const words = said.split(/\s+/);
  const one = words.at(-1)!;
  return USUAL.get(one) ?? USUAL.get(one.replace(/s$/, '')) ?? null;
}
