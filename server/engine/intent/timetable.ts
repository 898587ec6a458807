// "10 standup 11 client 1 lunch 2-4 workshop": a day told by its hours. Each hour begins a thing of its own, which is
// written out so that the clauses can be read like any others.

import { type Calendar, dayAt } from './dates.ts';
import { closes, headOf, isDoing, phraseOn, tail } from './facts.ts';
import { timeAt } from './times.ts';
import { type Token, tokens } from './tokens.ts';
import { at, minutesUnit } from './values.ts';
import { ATTENDED } from './vocabulary.en.ts';

interface Hour {
  from: number;
  to: number; // the first word of the thing
  bare: boolean;
}
/** An hour, or a stretch of hours, with the name of something right behind it. */
function hourAt(t: readonly Token[], i: number): Hour | null {
  const from = at(t, i) === 'at' ? i + 1 : i;
  const start = timeAt(t, from, true);
  if (!start || /^\d{3}/.test(at(t, from))) return null;
  const end = at(t, start.to) === '-' ? timeAt(t, start.to + 1, true) : null;
  const to = end?.to ?? start.to;
  const thing = t[to]?.kind === 'word' && minutesUnit(t, to) === undefined;
  if (!thing || (closes(t, to) && !isDoing(tail(t, to)))) return null;
  return { from: i, to, bare: !end && start.bare && from === i };
}

export function timetable(text: string, c: Calendar): string {
  if ((text.match(/\d+/g)?.length ?? 0) < 3 || text.includes('\n')) return text;
  const t = tokens(text);
  const colon = t.findIndex((x) => x.w === ':');
  let first = colon > 0 && colon < 7 ? colon : headOf(t);
  first = dayAt(t, first, c)?.to ?? first;
  while (at(t, first) === ':' || at(t, first) === ',') first++;
  const hours: Hour[] = [];
  for (let i = first; i < t.length; i++) {
    const hour = hourAt(t, i);
    if (!hour) continue;
    hours.push(hour);
    i = hour.to;
  }
  // It begins with an hour, and something in it is plainly attended: "6 eggs 2 milks" is no timetable.
  if (hours.length < 3 || hours[0]!.from !== first || !hours.some((x) => phraseOn(ATTENDED, t, x.to)))
    return text;
  let said = text.slice(0, t[first]!.from);
  hours.forEach((hour, i) => {
    const end = hours[i + 1] ? t[hours[i + 1]!.from]!.from : text.length;
    const one = text.slice(t[hour.from]!.from, end).replace(/[\s,]+$/, '');
    said += `${i ? ', ' : ''}${hour.bare ? 'at ' : ''}${one}`;
  });
  return said;
}
