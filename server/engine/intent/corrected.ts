// "dentist Friday, no wait, Thursday at 3": who speaks or types in a hurry corrects in passing. What was taken back is
// left out before anything is read.

import { type Calendar, dayAt } from './dates.ts';
import { phraseOn } from './facts.ts';
import { phrases } from './phrases.ts';
import { timeAt } from './times.ts';
import { type Token, tokens } from './tokens.ts';
import { at } from './values.ts';

const TAKEN_BACK = phrases(
  'no wait|wait no|oh wait|wait|i mean|i meant|no i mean|sorry|no sorry|oops|scratch that|no actually|' +
    'actually no|actually|or rather|no make that|make that|no make it|make it',
);
/**
 * Tested on the raw text before any tokens are made. A phrase added to `TAKEN_BACK` that holds
 * none of these words would not be reached.
 */
const HINT =
  /\b(?:wait|i mean|i meant|sorry|oops|scratch that|same day|actually|or rather|make (?:that|it)|not .{2,20} but)\b/i;

type When = 'day' | 'time';
/**
 * The reading that goes further wins, and on a tie the day does.
 */
const sortAt = (t: readonly Token[], i: number, c: Calendar): { sort: When; to: number } | null => {
  const time = timeAt(t, i);
  const day = dayAt(t, i, c);
  if (day && day.to >= (time?.to ?? 0)) return { sort: 'day', to: day.to };
  return time && { sort: 'time', to: time.to };
};

const MOST = 6; // nobody takes back more in one breath

/**
 * Each pass makes one replacement and starts again on the new text, because the token positions no
 * longer fit it.
 */
export function corrected(text: string, c: Calendar, left = MOST): string {
  if (!left || !HINT.test(text)) return text;
  const t = tokens(text);
  let last = ''; // the day named last, in its own words
  for (let i = 0; i < t.length; i++) {
    if (last && at(t, i) === 'same' && at(t, i + 1) === 'day') {
      const from = t[at(t, i - 1) === 'the' ? i - 1 : i]!.from;
      return corrected(text.slice(0, from) + last + text.slice(t[i + 1]!.to), c, left - 1);
    }
    const day = dayAt(t, i, c);
    // A day found inside the one before it is passed over, so "next Friday" is kept whole and not
    // cut down to "Friday".
    if (day && (i === 0 || (dayAt(t, i - 1, c)?.to ?? 0) < day.to))
      last = text.slice(t[i]!.from, t[day.to - 1]!.to);
  }
  for (let i = 1; i < t.length; i++) {
    const said = phraseOn(TAKEN_BACK, t, i);
    const not = at(t, i - 1) === 'not' && sortAt(t, i, c);
    let from = -1;
    let to = i + said;
    if (not && at(t, not.to) === 'but' && sortAt(t, not.to + 1, c)) [from, to] = [i - 1, not.to + 1]; // "not today but tomorrow"
    if (said) {
      let end = i;
      while (end > 0 && /^[,.-]$/.test(at(t, end - 1))) end--;
      while (/^(?:[,.-]|at|on)$/.test(at(t, to))) to++;
      const next = sortAt(t, to, c);
      // Looks for what was taken back: it must end right where the correction begins and be of the
      // same sort as what follows. In "dentist Friday, no wait, Thursday at 3" the cut runs from
      // "Friday" up to "Thursday". The earliest start wins, so "next Friday" goes as a whole.
      for (let k = Math.max(0, end - 4); next && k < end && from < 0; k++) {
        const before = sortAt(t, k, c);
        if (before?.to === end && before.sort === next.sort) from = k;
      }
    }
    if (from < 0 || to >= t.length) continue;
    return corrected(text.slice(0, t[from]!.from) + text.slice(t[to]!.from), c, left - 1);
  }
  return text;
}
