// How a reading is written in the tests: `kind "title"`, then what was found, as one would say it.

import type { Intent, Item, Message, Op, Recurrence } from './types.ts';

/**
 * Indexed by day number with Sunday at 0, so the entries must keep this order. The Monday-first
 * order in the output comes from the sort in `rhythm`, not from here.
 */
const DAYS = ['Su', 'Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa'];

/**
 * The pieces join in a fixed order: frequency, interval, weekdays, nth, day of the month,
 * exception. A monthly rhythm with days [5] and nth -1 gives `monthly Fr nth -1`.
 */
function rhythm(r: Recurrence): string {
  // The list is copied before sorting, because `sort` works in place and would reorder the reading
  // under test. `(d + 6) % 7` turns Sunday 0 into 6 and Monday 1 into 0, so [0, 1] prints as `Mo
  // Su`.
  const days = r.days
    ? ` ${[...r.days]
        .sort((a, b) => ((a + 6) % 7) - ((b + 6) % 7))
        .map((d) => DAYS[d])
        .join(' ')}`
    : '';
  // A test for truth is enough here: -1, the last of the month, counts as true and is printed.
  const nth = r.nth ? ` nth ${r.nth}` : '';
  const on = r.monthDay ? ` on ${r.monthDay}` : '';
  // Just the first and last dates are written, so the list has to be in date order, and a gap in
  // the middle would not show. `day` is declared further down, which works because nothing calls
  // `rhythm` until the module has loaded.
  const not = r.except ? ` not ${day(r.except[0]!)} to ${day(r.except.at(-1)!)}` : '';
  // An interval appears only when set: `weekly/2` against plain `weekly`.
  return `${r.freq}${r.interval ? `/${r.interval}` : ''}${days}${nth}${on}${not}`;
}

/** Days within 2026 are written month-day. */
const day = (text: string): string => text.replace(/^2026-/, '');

/**
 * The order of the pushes is part of the expected text, since the sentences are compared as whole
 * strings. Moving one line here breaks the rows that hold both parts.
 */
function intentText(i: Intent): string[] {
  const parts: string[] = [];
  // An event whose deadline is its own start day would say the same date twice, so its `due` is
  // dropped. A conference from 11-23 to 11-25 keeps it: `on 11-23, due 11-25`.
  const attended = i.kind === 'event' && i.deadline === i.startDate;
  if (i.recurrence) parts.push(rhythm(i.recurrence));
  const r = i.requirement;
  if (r?.shape === 'limit') parts.push(`max ${r.maxPerPeriod} ${r.unit}/${r.period}`);
  else if (r?.shape === 'quantity')
    parts.push(`total ${r.quantity ? `${r.quantity} ${r.unit}` : `${r.totalMinutes} min`}`);
  else if (r) {
    // What is neither a limit nor a quantity is a count per period, with its minutes when there
    // are any: `1/day of 20 min`.
    parts.push(
      `${r.occurrencesPerPeriod}/${r.period}${r.minutesPerOccurrence ? ` of ${r.minutesPerOccurrence} min` : ''}`,
    );
    if (r.targetOccurrences) parts.push(`run ${r.targetOccurrences}`);
  }
  if (i.startDate) parts.push(`${i.onDay ? 'on' : 'from'} ${day(i.startDate)}`);
  // A deadline with an hour wins over the bare day, and the day is then not written. `day`
  // shortens the front of such a text as well: 2026-11-17T15:00 becomes `11-17T15:00`.
  if (i.dueAt) parts.push(`cutoff ${day(i.dueAt)}`);
  else if (i.deadline && !attended) parts.push(`due ${day(i.deadline)}`);
  // An end hour is written only behind a start hour; without `at` it leaves no trace in the text.
  if (i.at) parts.push(`at ${i.at}${i.endAt ? `-${i.endAt}` : ''}`);
  if (i.endDate) parts.push(`end ${day(i.endDate)}`);
  if (i.estimateMin) parts.push(`${i.estimateMin}m`);
  // A named part of the day replaces the hours of its window, and a window with no end reads
  // `between 14:00-`.
  for (const w of i.windows ?? []) parts.push(w.anchor ?? `between ${w.from}-${w.to}`);
  // 2 is the usual weight and goes unsaid, so 1 and 3 stand out.
  if (i.priority !== 2) parts.push(`prio ${i.priority}`);
  if (i.travel) parts.push(`trip ${i.travel.minutes}`);
  for (const d of i.dependsOn ?? []) parts.push(`after "${d.label}"`);
  if (i.condition) parts.push(`if "${i.condition}"`);
  // Of protection, link and note only their presence is written. A note with other words gives the
  // same text.
  if (i.protect) parts.push('kept free');
  if (i.link) parts.push('link');
  if (i.note) parts.push('note');
  return parts;
}

function opText(op: Op, title: string): string {
  const { action, ...rest } = op;
  // The new title of a rename lies on the intent, not on the op, so it is added here as the last
  // field. The other fields keep the order in which the op was built. An empty list joins to
  // nothing, which is why rows read `{about talk, keys }`.
  const fields = Object.entries(action === 'rename' ? { ...rest, title } : rest).map(
    ([key, value]) =>
      `${key} ${Array.isArray(value) ? value.join('+') : typeof value === 'string' ? day(value) : value}`,
  );
  return fields.length ? `${action} {${fields.join(', ')}}` : action;
}

/**
 * Planner and op are looked at first, because each replaces the whole text. What is left is read
 * as an intent.
 */
function itemText(item: Item): string {
  if (item.planner) return `planner (${item.planner})`;
  if (item.op) return opText(item.op, item.intent?.title ?? '');
  // The cast relies on an item without planner or op carrying an intent; one without would throw
  // on the next line.
  const intent = item.intent as Intent;
  const parts = [`${intent.kind} "${intent.title}"`, ...intentText(intent)];
  if (item.copies > 1) parts.push(`x${item.copies}`);
  if (item.list) parts.push(`list ${item.list.join('+')}`);
  if (item.checklist) parts.push(`steps ${item.checklist.join('+')}`);
  if (item.rel) parts.push(`rel ${item.rel.side} ${item.rel.days}d${item.rel.each ? ' each' : ''}`);
  if (item.after) parts.push(`after ${item.after}`);
  if (item.afterFixed) parts.push(`after the next ${item.afterFixed}`);
  return parts.join(', ').replace('" ,', '",');
}

export function written(m: Message): string {
  const items = m.items.map(itemText).join(' ; ');
  // Just the issues that put a question are written; those of other severities are left out, so a
  // row says nothing about them.
  const asks = m.issues.filter((x) => x.severity === 'ask').map((x) => x.code);
  const model = m.coverage.reasons.length ? ` model:${m.coverage.reasons.join(',')}` : '';
  return `${items}${asks.length ? ` ?${asks.join(',')}` : ''}${model}`;
}
