// A routine as people write it down, taken apart into its steps. Most texts hold their own separators.

import { uiLocale } from '../base/words.ts';

export interface WrittenRoutine {
  name: string;
  steps: string[];
}

export const NAME_CHARS = 40;
export const ROUTINE_STEPS_MAX = 9;

/** A line, a comma, "then", and, in one line, the next number or bullet. */
const BETWEEN = /[\n,;·]|\b(?:and then|then)\b|(?=\s(?:\d{1,2}[.)]|[-*•])\s)/i;
const BULLET = /^(?:[-*•]+|\d{1,2}[.)](?!\d)|\s)+/;
/** What may end a name. Neither the colon of a clock time nor the hyphen within a word does. */
const NAMED = /\s*(?::(?!\d)|–|-(?=\s))\s*/g;

function piecesOf(text: string): string[] {
  const pieces = text.split(BETWEEN).map((piece) => {
    const step = piece.replace(BULLET, '').trim();
    return step.charAt(0).toLocaleUpperCase(uiLocale()) + step.slice(1);
  });
  return pieces.filter((step) => step.length > 1 && step.length < 80);
}

/** A name and what follows it, the longest name first: it may hold a dash of its own. */
function namings(text: string): { name: string; rest: string }[] {
  const found: { name: string; rest: string }[] = [];
  for (const mark of text.matchAll(NAMED)) {
    const name = text.slice(0, mark.index).trim();
    if (name.length > NAME_CHARS || /[:\n]/.test(name)) break;
    // Before a dash commas part the steps already.
    if (/[,;·]/.test(name) && !mark[0].includes(':')) continue;
    if (name.length > 1 && !BULLET.test(name))
      found.unshift({ name, rest: text.slice(mark.index + mark[0].length) });
  }
  return found;
}

/** The name and the steps of a written routine; null when there is nothing to part it by. */
export function localSplit(text: string): WrittenRoutine | null {
  const whole = text.trim();
  for (const { name, rest } of [...namings(whole), { name: '', rest: whole }]) {
    const steps = piecesOf(rest).slice(0, ROUTINE_STEPS_MAX);
    if (steps.length > 1) return { name: name || (steps[0] as string).slice(0, NAME_CHARS), steps };
  }
  return null;
}
