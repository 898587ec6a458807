// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/ics.ts';
import type { TimetableEntry } from '../core/records/calendar.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { classesOnDay } from '../day/timetable.ts';
import { runUndo } from '../tasks/undo.ts';
import { openFixed, saveFixed } from './fixed-sheet.ts';
import { removeFixed } from './remove.ts';
import { commitClass, openWeekSheet, wkPickDay } from './week-sheet.ts';

// A Tuesday.
const TODAY = '2026-11-17';
const THURSDAY = '2026-11-19';
/**
 * The Tuesday after TODAY, to tell a change to one week from a change to all of them.
 */
const NEXT = '2026-11-24';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:00`).getTime() });
  replaceState(clone(DEFAULTS));
  // Sheets are mounted into the overlays element, and every test gets a fresh page so that no
  // field of an earlier one is found.
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * A weekly class on Tuesdays, as days count from Sunday as 0. Without from or until it stands in
 * every week, so TODAY and NEXT both have it.
 */
const lab = (more: Partial<TimetableEntry> = {}): TimetableEntry => ({
  id: 'lab',
  name: 'Lab',
  day: 2,
  start: '10:00',
  end: '11:30',
  kind: 'class',
  ...more,
});
/**
 * Spread over a lab, this makes it an entry that a calendar keeps, which the app treats
 * differently from one's own.
 */
const synced = { id: 'cal1', source: 'calendar', calendar: 'uni' } as const;

/**
 * Asks for the day as it is shown rather than for the stored records, so edits kept elsewhere and
 * shifts split at midnight are seen too.
 */
const on = (day: string) => classesOnDay(day).map((e) => `${e.name} ${e.start}-${e.end}`);

/** Opens an entry, changes fields of its sheet, and saves. */
function change(id: string, day: string, values: Record<string, string | boolean>): void {
  // A sheet left from an earlier change has fields with the same ids, and the lookup below could
  // find those instead.
  document.getElementById('overlays')?.replaceChildren();
  openFixed(id, day);
  for (const [name, value] of Object.entries(values)) {
    const input = document.getElementById(`fx${name}`) as HTMLInputElement;
    if (typeof value === 'boolean') input.checked = value;
    else input.value = value;
  }
  saveFixed(id, day);
}

test('the list holds what the coming seven days do, Sunday first', () => {
  // Seen from Tuesday 17 November, Old ended years ago and New is far from starting, so neither is
  // listed. Fair falls on the Friday of these seven days and Choir on their Sunday.
  S.timetable = [
    lab({ id: 'old', name: 'Old', until: '2020-01-01' }),
    lab({ id: 'new', name: 'New', day: 4, from: '2099-01-01' }),
    lab({ id: 'once', name: 'Fair', day: 5, date: '2026-11-20' }),
    lab(),
    lab({ id: 'choir', name: 'Choir', day: 0 }),
  ];
  openWeekSheet();
  const rows = [...document.querySelectorAll('.wkday')].map((x) => [...x.querySelectorAll('h3, .row-name')]);
  expect(rows.map((x) => x.map((y) => y.textContent))).toEqual([
    ['Sunday', 'Choir'],
    ['Tuesday', 'Lab'],
    ['Friday', 'Fair'],
  ]);
});

test('a class is written down once for all its days', () => {
  openWeekSheet();
  const name = document.getElementById('wkName') as HTMLInputElement;
  name.value = ' Studio ';
  // Monday is picked from the start, so adding 3 gives Monday and Wednesday. Weekdays run from 0
  // to 6, and 7 adds nothing. Picking must not redraw the name field, or the text typed so far
  // would be lost.
  wkPickDay(3);
  wkPickDay(7);
  expect(name.value).toBe(' Studio ');
  commitClass();
  expect(S.timetable.map((e) => [e.day, e.name, e.start, e.end])).toEqual([
    [1, 'Studio', '09:00', '10:30'],
    [3, 'Studio', '09:00', '10:30'],
  ]);
  expect([name.value, new Set(S.timetable.map((e) => e.id)).size]).toEqual(['', 2]);

  // The start is 09:00, so this class would end as it begins. It is refused: the count stays at
  // two, and the name stays in its field to be corrected.
  name.value = 'Backwards';
  (document.getElementById('wkEnd') as HTMLInputElement).value = '09:00';
  commitClass();
  expect([S.timetable.length, name.value]).toEqual([2, 'Backwards']);
});

test('a class that is added leaves an appointment of its name where it stands', () => {
  // The names differ only in their capital, so they could be taken for the same thing; length and
  // notes must survive all the same.
  const gym = { id: 'g', name: 'Gym', status: 'queued', kind: 'event', created: 1, len: 60, at: '10:00' };
  S.tasks = [{ ...gym, day: '2026-11-18', notes: 'Bring the card' } as TaskRecord];
  openWeekSheet();
  (document.getElementById('wkName') as HTMLInputElement).value = 'gym';
  commitClass();
  expect(S.tasks).toMatchObject([{ id: 'g', len: 60, notes: 'Bring the card' }]);
});

test('one week is renamed and the term keeps its name', () => {
  S.timetable = [lab({ until: '2026-12-15' })];
  change('lab', TODAY, { name: 'Exam', every: false });
  expect([on(TODAY), on(NEXT)]).toEqual([['Exam 10:00-11:30'], ['Lab 10:00-11:30']]);
  // A blank name is no new name, so the class is still called Lab.
  change('lab', NEXT, { name: ' ' });
  expect(on(NEXT)).toEqual(['Lab 10:00-11:30']);
});

test('every one at that time gets the new time, and every one the name', () => {
  // Entry b has the same hours as the one changed and takes both the new start and the name. Entry
  // c has other hours and takes the name alone. The calendar's own Lab is left as it is.
  S.timetable = [
    lab(),
    lab({ id: 'b', day: 4 }),
    lab({ id: 'c', day: 4, start: '18:00', end: '19:00' }),
    lab({ ...synced, day: 4, start: '07:00', end: '08:00' }),
  ];
  change('lab', TODAY, { name: 'Workshop', start: '09:00' });
  expect(on(THURSDAY)).toEqual(['Lab 07:00-08:00', 'Workshop 09:00-11:30', 'Workshop 18:00-19:00']);
});

test('what a calendar keeps is changed beside it; a new time for one day makes it one’s own', () => {
  S.timetable = [lab({ ...synced, location: 'Room 4' })];
  change('cal1', TODAY, { name: 'Practical', place: '' });
  // The stored record keeps its name while the shown one has the new one. An emptied place stays
  // empty and doesn't fall back to Room 4.
  expect([S.timetable[0]?.name, classesOnDay(NEXT)[0]]).toMatchObject([
    'Lab',
    { name: 'Practical', location: '' },
  ]);
  // No day but this one gets the new time; a week later the renamed class still has its old hours.
  change('cal1', TODAY, { start: '12:00', end: '12:45' });
  expect([on(TODAY), on(NEXT)]).toEqual([['Practical 12:00-12:45'], ['Practical 10:00-11:30']]);
});

test.each([
  ['one day of a series', [lab({ skip: [NEXT] })], 'lab', TODAY, 'one'],
  ['all of a kind', [lab(), lab({ id: 'b', day: 4 })], 'lab', TODAY, 'all'],
  ['one day of a calendar', [lab(synced)], 'cal1', TODAY, 'one'],
  ['all of a calendar', [lab(synced)], 'cal1', '', 'all'],
] as const)('%s goes, and comes back', (_, entries, id, day, which) => {
  // A copy, since removing changes entries in place and the table of cases should stay as written.
  // The first case already skips NEXT, which shows that undo brings back the earlier skips instead
  // of clearing them all.
  S.timetable = structuredClone([...entries]) as TimetableEntry[];
  const before = [on(TODAY), on(THURSDAY), on(NEXT)];
  removeFixed(id, day, which);
  expect(on(TODAY)).toEqual([]);
  runUndo();
  expect([on(TODAY), on(THURSDAY), on(NEXT)]).toEqual(before);
});

test('a new time for an event from another zone keeps its day, for one week and for all', () => {
  vi.stubEnv('TZ', 'America/New_York');
  // New York is five hours behind UTC in November, so Wednesday 00:00 there is Tuesday 19:00 here.
  // The skipped 2 December is therefore the evening of the 1st.
  const utc = { zone: 'UTC', start: '00:00', end: '02:30', day: 3 };
  // Tuesdays from 19:00 to 21:30 in New York are Wednesdays there.
  S.timetable = [lab({ ...utc, from: '2026-11-18', until: '2026-12-09', skip: ['2026-12-02'] })];
  const evenings = () => [TODAY, NEXT, '2026-12-01', '2026-12-08'].map((day) => on(day).join());
  expect(evenings()).toEqual(['Lab 19:00-21:30', 'Lab 19:00-21:30', '', 'Lab 19:00-21:30']);
  // 18:00 here is 23:00 UTC on Tuesday, a day earlier than the event was stored. It must still
  // show on the same Tuesday.
  change('lab', TODAY, { start: '18:00', every: false });
  expect(evenings()).toEqual(['Lab 18:00-21:30', 'Lab 19:00-21:30', '', 'Lab 19:00-21:30']);
  // Changes all weeks, yet the one that was given its own time before keeps 18:00, and the skipped
  // one stays empty.
  change('lab', NEXT, { start: '17:30', end: '23:00' });
  expect(evenings()).toEqual(['Lab 18:00-21:30', 'Lab 17:30-23:00', '', 'Lab 17:30-23:00']);
  // Opened as all of its weeks, it has the hours of its row.
  openFixed('lab', '');
  expect(['fxstart', 'fxend'].map((id) => (document.getElementById(id) as HTMLInputElement).value)).toEqual([
    '17:30',
    '23:00',
  ]);
  vi.unstubAllEnvs();
});

test('dates on either side of a change of clocks are one time here', () => {
  vi.stubEnv('TZ', 'America/New_York');
  vi.setSystemTime(new Date('2026-10-27T12:00Z'));
  // Clocks go back on 1 November, so 14:00 UTC in October and 15:00 UTC in November are both 10:00
  // in New York. The stored hours differ, but changing one date has to move the other with it.
  const dates = ['2026-10-28', '2026-11-04'].map((date, i) =>
    lab({ id: `d${i}`, date, zone: 'UTC', start: i ? '15:00' : '14:00', end: i ? '16:00' : '15:00' }),
  );
  S.timetable = dates;
  change('d0', '2026-10-28', { start: '09:00', end: '10:30' });
  expect([on('2026-10-28'), on('2026-11-04')]).toEqual([['Lab 09:00-10:30'], ['Lab 09:00-10:30']]);
  vi.unstubAllEnvs();
});

test('a night shift is typed as people say it, and midnight is an end', () => {
  S.timetable = [lab({ start: '22:00', end: '23:00' })];
  const wednesday = '2026-11-18';
  // Ending before it starts, the shift runs into the next day and shows as two parts, one up to
  // 24:00 and one from 00:00.
  change('lab', TODAY, { end: '06:00' });
  expect([on(TODAY), on(wednesday)]).toEqual([['Lab 22:00-24:00'], ['Lab 00:00-06:00']]);
  // This opens the part after midnight. With its end at 00:00 nothing of it is left on Wednesday,
  // and the evening before stays whole.
  change('lab', wednesday, { end: '00:00' });
  expect([on(TODAY), on(wednesday)]).toEqual([['Lab 22:00-24:00'], []]);
  // An hour before the start in the wrong half of the day is a slip.
  change('lab', TODAY, { start: '10:00', end: '09:00' });
  expect(on(TODAY)).toEqual(['Lab 22:00-24:00']);
});
