// By when: "due Friday", "before the exam on 15 December", "by 5 tomorrow", and the last day of a rhythm.

import type { DayFound } from './dates.ts';
import { type Clue, closes, type Facts, type Finder, fact, keep, noting } from './facts.ts';
import { timeAt } from './times.ts';
import { TAKEN } from './tokens.ts';

type Said = Partial<Facts>;
const lastOf = (day: DayFound): number => day.until ?? day.from;
const by = (day: number | null, clue: Clue): Said => ({ cutoff: { day, clue }, day: undefined });
const hour = (min: number): Clue => ({ min, sure: true, exact: false });

/** The day something is due: before it begins, where it is to be done before a day, or by a week or a month. */
function due(f: Facts, how: string, day: DayFound): Said {
  const begins = how !== 'due' && day.until !== undefined && day.from > f.today;
  const last = begins || (how === 'before' && day.until === undefined) ? day.from - 1 : lastOf(day);
  const from =
    how !== 'before' && day.until !== undefined && !begins && day.from > f.today ? { from: day.from } : {};
  return {
    due: { day: Math.max(f.today, last), ...from, ...(day.said === undefined ? {} : { said: day.said }) },
  };
}

const said = noting([
  fact('{by} {clock} latest|(at the latest)?', (f, _, clue) => by(f.day?.from ?? null, clue)),
  fact('{by} {clock} on|,? {date}', (_f, _, clue, day) =>
    day.until === undefined ? by(day.from, clue) : null,
  ),
  fact('{by} {date} at|@|,|by|before? {clock}', (_f, _, day, clue) => by(lastOf(day), clue)),
  fact('{by} {date} at|by? eod|cob|eob|latest|(the latest)|night|evening|afternoon|tonight?', due),
  fact('{by} {date} morning|lunch|lunchtime|noon|midday', (_f, _, day) => by(lastOf(day), hour(720))),
  fact('{by} tonight at? {clock}', (f, _, clue) => by(f.today, clue)),
  fact('by tonight|bedtime', (f) => ({ due: { day: f.today } })),
  fact('by lunch|lunchtime {end}', (f) => by(f.day?.from ?? null, hour(720))),
  fact('by dinner|dinnertime|teatime {end}', (f) => by(f.day?.from ?? null, hour(1080))),
  // "before Thursday's session", "before the exam on 15 December", "tidy up before they come at 6"
  fact('before {whose} {attended}', (f, day) => due(f, 'before', day)),
  fact('by {whose} {attended}', (f, day) => due(f, 'due', day)),
  fact('before ... on {date}', (f, day) => due(f, 'before', day)),
  fact('before ... {date}', (f, day) => (day.form === 'plain' ? null : due(f, 'before', day))),
  fact('by the|my|her|his|our|their ... on {date}', (f, day) => due(f, 'due', day)),
  fact('before ... at {clock}', (f, clue) => by(f.day?.from ?? null, clue)),
  fact('before ... {date} at? {clock}', (_, day, clue) => (day.form === 'plain' ? by(day.from, clue) : null)),
]);
const deadline: Finder = (t, i, f) => (f.due || f.cutoff || f.said[0] === 'no' ? 0 : said(t, i, f));

const passed = (f: Facts): Said | null =>
  f.day && !f.due ? { due: { day: lastOf(f.day) }, day: undefined } : null;
/** "Friday deadline", "Monday at the latest": the day said before is the last. */
const turned = noting([
  fact('latest|(at the latest)', passed),
  fact(`<${TAKEN} (last day)`, passed),
  fact("the|is|its|it's? deadline is|for?", passed),
  fact(`<${TAKEN} due`, passed),
  fact('due {last}', passed),
]);

/** "until June": the rhythm's last day. */
const ends = noting([
  fact('until|through {date}', (f, day) => {
    const last = day.form === 'month' ? day.from - 1 : lastOf(day);
    return f.rhythm || f.per ? { until: last } : null;
  }),
  fact('until ... on? {date}', (f, day) => (f.rhythm || f.per ? { until: lastOf(day) } : null)),
  fact(`<${TAKEN} until {date}`, (f, day) => (f.due ? null : { due: { day: lastOf(day) } })),
]);
/** An hour something lasts until is no beginning: it stays in the title. */
const lasts: Finder = (t, i, f) => {
  const time = t[i]!.w === 'until' && !f.at ? timeAt(t, i + 1) : null;
  return time && (!time.bare || closes(t, time.to)) ? keep(t, i, time.to) : 0;
};

export const DUE: readonly Finder[] = [ends, lasts, deadline];
export const DEADLINE: readonly Finder[] = [turned];
