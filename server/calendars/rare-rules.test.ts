/*
 * Checks repetitions by the days of a month against ical.js: each rule is read by `eventsOf` and
 * by that library, and both must give the same starts within one window. A rule that isn't
 * followed is tried by itself at the end.
 */
import ICAL from 'ical.js';
import { expect, test } from 'vitest';
import { eventsOf } from './event-text.ts';

const DAY = 86_400_000;
const FROM = Date.UTC(2026, 8, 1);
const TO = FROM + 400 * DAY;

/** What another reader makes of the same rule. */
function theirs(rule: string, start: string): number[] {
  const starts: number[] = [];
  const all = ICAL.Recur.fromString(rule).iterator(ICAL.Time.fromDateTimeString(start));
  for (let next = all.next(); next; next = all.next()) {
    const at = Date.parse(`${next.toString()}Z`);
    // A rule without COUNT or UNTIL never ends, so the window has to stop the loop.
    if (at > TO) break;
    if (at >= FROM) starts.push(at);
  }
  return starts;
}

// The series start before the window, so earlier times must be counted too: of the 12 from
// 2026-04-30, five fall before September and seven remain.
test.each([
  ['FREQ=MONTHLY;BYDAY=1MO', '2025-03-03'],
  ['FREQ=MONTHLY;BYDAY=-1FR;INTERVAL=2', '2026-07-31'],
  ['FREQ=MONTHLY;BYMONTHDAY=15', '2026-01-15'],
  ['FREQ=MONTHLY;BYMONTHDAY=31', '2026-01-31'],
  ['FREQ=MONTHLY;BYMONTHDAY=-1;COUNT=12', '2026-04-30'],
  ['FREQ=MONTHLY;BYMONTHDAY=1,15;UNTIL=20270301T000000', '2026-01-01'],
  ['FREQ=MONTHLY;BYDAY=MO,TU,WE,TH,FR;BYSETPOS=-1', '2026-06-30'],
  ['FREQ=MONTHLY;BYDAY=TU;BYSETPOS=2', '2026-06-09'],
  ['FREQ=MONTHLY;BYDAY=FR;BYMONTHDAY=13', '2026-02-13'],
  ['FREQ=MONTHLY;BYDAY=2WE;BYMONTH=3,9', '2026-03-11'],
  ['FREQ=YEARLY;BYMONTH=11;BYDAY=4TH', '2024-11-28'],
  ['FREQ=YEARLY;BYMONTH=5,10;BYMONTHDAY=4', '2026-05-04'],
])('%s from %s on', (rule, day) => {
  // UNTIL gets its Z only here, to match the UTC start; ical.js is given both without a zone.
  const text = `BEGIN:VEVENT\nUID:a\nSUMMARY:A\nDTSTART:${day.replaceAll('-', '')}T090000Z\nDURATION:PT1H\nRRULE:${rule.replace(/(T\d{6})$/, '$1Z')}\nEND:VEVENT`;
  const found = eventsOf(text, 'a', { window: { from: FROM, to: TO }, zone: null });
  const starts = found.map((event) => ('start' in event ? event.start : 0));
  const expected = theirs(rule, `${day}T09:00:00`);
  // Otherwise two empty lists would pass as equal.
  expect(expected.length).toBeGreaterThan(0);
  expect(starts).toEqual(expected);
});

test('a rule that nobody can follow gives its first start', () => {
  const text = 'BEGIN:VEVENT\nUID:a\nDTSTART:20260903T090000Z\nRRULE:FREQ=YEARLY;BYWEEKNO=20\nEND:VEVENT';
  expect(eventsOf(text, 'a', { window: { from: FROM, to: TO }, zone: null })).toHaveLength(1);
});
