// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/ics.ts';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { setLockedBy } from '../core/lease.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { calendarFarOn } from '../day/far.ts';
import { dropEveryFixed, moveFixed } from '../day/fixed.ts';
import { editOf } from '../day/fixed-edits.ts';
import { classesOnDay } from '../day/timetable.ts';
import { takeInfo } from './load.ts';
import { disconnectCalendar, setCalendar } from './manage.ts';

// A Tuesday.
const NOW = '2026-11-17T09:00:00Z';
const zone = process.env.TZ;

/**
 * Entries are written in UTC and the expectations in local time. In November Berlin is one hour
 * ahead, so '11-20T17:00' shows as 18:00 there.
 */
const at = (text: string) => `2026-${text}:00Z`;
/**
 * Without a title or location the key is left out altogether, not set to undefined.
 */
const busy = (start: string, end: string, title?: string, location?: string) => ({
  start: at(start),
  end: at(end),
  ...(title && { title }),
  ...(location && { location }),
});
/**
 * The overrides are spread last, so a test can switch off `include` or `titles` for calendar 7 of
 * account 1.
 */
const answer = (entries: unknown[], calendar: object = {}) => ({
  providers: {},
  accounts: [
    {
      id: 1,
      provider: 'apple',
      calendars: [{ id: 7, name: 'Work', include: true, titles: true, entries, ...calendar }],
    },
  ],
});
/**
 * Reads a day as it is shown, which takes in far entries and changes made by hand, not just what
 * S.timetable holds.
 */
const on = (day: string) => classesOnDay(`2026-${day}`).map((e) => `${e.name} ${e.start}-${e.end}`);

// With the clock held here, a fold takes stretches that end after 16 November 00:00 UTC and start
// before 16 December 00:00 UTC.
beforeEach(() => {
  process.env.TZ = 'Europe/Berlin';
  vi.useFakeTimers({ now: new Date(NOW) });
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  process.env.TZ = zone;
  setLockedBy(null);
  vi.useRealTimers();
});

test('a conference stands on each of its days, and an event at night on both', () => {
  const entries = [
    busy('11-20T17:00', '11-22T11:00', 'Conference'),
    busy('11-25T22:00', '11-26T00:00', 'Late'),
  ];
  // The conference is folded as one entry from minute 1080 to 2 * 1440 + 720 = 3600, and only
  // reading it by day cuts it into three.
  expect(takeInfo(answer(entries))).toBe(true);
  expect(['11-20', '11-21', '11-22', '11-25', '11-26'].map(on)).toEqual([
    ['Conference 18:00-24:00'],
    ['Conference 00:00-24:00'],
    ['Conference 00:00-12:00'],
    ['Late 23:00-24:00'],
    ['Late 00:00-01:00'],
  ]);
});

test('two devices in two zones hold one week, and each shows its own clock', () => {
  const entries = [
    busy('11-16T23:30', '11-17T00:30', 'Early'),
    busy('11-18T08:00', '11-18T09:00', 'Call', 'Room 4'),
  ];
  takeInfo(answer(entries));
  const week = JSON.stringify(S.timetable);
  expect([on('11-17'), on('11-18')]).toEqual([['Early 00:30-01:30'], ['Call 09:00-10:00']]);
  process.env.TZ = 'America/New_York';
  // The second fold would write other clock times, but folds are compared by id, name, location
  // and uid, so the stored week stays as Berlin wrote it.
  expect([takeInfo(answer(entries)), JSON.stringify(S.timetable) === week]).toEqual([false, true]);
  expect([on('11-16'), on('11-18')]).toEqual([['Early 18:30-19:30'], ['Call 03:00-04:00']]);
  // A new title does change the comparison, so the calendar's entries are replaced, now on New
  // York's clock.
  expect(takeInfo(answer([busy('11-18T08:00', '11-18T09:00', 'Phone call', 'Room 4')]))).toBe(true);
  expect(on('11-18')).toEqual(['Phone call 03:00-04:00']);
});

test('without names there are none in the week, also where two stretches are alike', () => {
  const twice = [busy('11-18T08:00', '11-18T09:00'), busy('11-18T08:00', '11-18T09:00')];
  takeInfo(answer([busy('11-18T08:00', '11-18T09:00', 'Therapy', 'Ward 3')]));
  // Both stretches get the same id from their times. The second has "-2" added, which keeps the
  // ids apart.
  takeInfo(answer(twice, { titles: false }));
  expect(on('11-18')).toEqual(['Busy: Work 09:00-10:00', 'Busy: Work 09:00-10:00']);
  expect(new Set(S.timetable.map((e) => e.id)).size).toBe(2);
  expect(JSON.stringify(S)).not.toMatch(/Therapy|Ward/);
  takeInfo(answer(twice, { include: false }));
  expect(S.timetable).toEqual([]);
});

test('what was moved or taken out stays so when names are turned off, and its name goes', async () => {
  const named = [
    { ...busy('11-18T08:00', '11-18T09:00', 'Therapy', 'Ward 3'), same: 'x1' },
    { ...busy('11-18T12:00', '11-18T13:00', 'Lunch'), same: 'x2' },
    { ...busy('11-25T08:00', '11-25T09:00', 'Therapy', 'Ward 3'), same: 'x1' },
    { ...busy('11-26T08:00', '11-26T09:00', 'Choir'), same: 'x3' },
  ];
  takeInfo(answer(named));
  const first = (day: string) => classesOnDay(`2026-${day}`)[0]!;
  moveFixed(first('11-18'), '2026-11-18', '2026-11-19', '10:00');
  dropEveryFixed(first('11-26'));
  // A name given by hand may tell as much as the calendar's own, so it has to go as well.
  Object.assign(editOf(first('11-25')), { name: 'Doctor Freud', place: 'Vienna' });
  save();
  // `same` stays when the names go. It becomes the entry's uid.
  const nameless = named.map(({ start, end, same }) => ({ start, end, same }));
  vi.stubGlobal('fetch', async () => Response.json(answer(nameless, { titles: false })));
  await setCalendar('7', 'titles', false);
  vi.unstubAllGlobals();
  expect(JSON.stringify(S)).not.toMatch(/Therapy|Ward|Lunch|Choir|Freud|Vienna/);
  expect(['11-18', '11-19', '11-25', '11-26'].map(on)).toEqual([
    ['Busy: Work 13:00-14:00'],
    ['Busy: Work 10:00-11:00'],
    ['Busy: Work 09:00-10:00'],
    [],
  ]);
  // The moved entry gets its name back through the key it was moved from. The name typed by hand
  // was deleted from its edit, so 25 November reads Therapy again.
  takeInfo(answer(named));
  expect(['11-18', '11-19', '11-25', '11-26'].map(on)).toEqual([
    ['Lunch 13:00-14:00'],
    ['Therapy 10:00-11:00'],
    ['Therapy 09:00-10:00'],
    [],
  ]);
});

test('what lies far ahead is shown and never stored', () => {
  const far = [busy('12-15T08:00', '12-15T09:00', 'Last'), busy('12-16T08:00', '12-18T09:00', 'Trip')];
  takeInfo(answer(far));
  // Trip starts after the window's end at 16 December 00:00 UTC, so it is kept outside the state.
  expect(S.timetable.map((e) => e.name)).toEqual(['Last']);
  expect(calendarFarOn('2026-12-16').map((e) => e.name)).toEqual(['Trip']);
  expect([on('12-15'), on('12-17')]).toEqual([['Last 09:00-10:00'], ['Trip 00:00-24:00']]);
  // A calendar full to the brim keeps its nearest ones here, and loses none.
  const many = Array.from({ length: 400 }, (_, i) =>
    busy(`11-18T08:${10 + (i % 40)}`, '11-18T12:00', `M${i}`),
  );
  takeInfo(answer(many));
  // The fold stores at most 300 entries, earliest start first. The other 100 go to the far ones,
  // and the day shows both.
  expect([S.timetable.length, on('11-18').length]).toEqual([300, 400]);
});

test('an answer that says nothing, or one while another device is in charge, changes nothing', () => {
  takeInfo(answer([busy('11-18T08:00', '11-18T09:00', 'Call')]));
  expect([takeInfo({}), on('11-18').length]).toEqual([false, 1]);
  setLockedBy('phone');
  // The empty answer would clear the week, but under another device's lock the fold is only marked
  // as owed.
  expect([takeInfo(answer([])), S.timetable.length]).toEqual([false, 1]);
  setLockedBy(null);
  // Neither stretch becomes an entry, yet the answer counts: Call is no longer in it and leaves
  // the week, hence true.
  expect([takeInfo(answer([{ start: 'x' }, busy('11-18T09:00', '11-18T08:00')])), S.timetable]).toEqual([
    true,
    [],
  ]);
});

test('a calendar leaves the week with what it holds, and what was moved by hand is one’s own and stays', async () => {
  const shift = [{ ...busy('11-18T08:00', '11-18T09:00', 'Shift'), same: 'x1' }];
  takeInfo(answer(shift));
  moveFixed(classesOnDay('2026-11-18')[0]!, '2026-11-18', '2026-11-19', '10:00');
  expect(['11-18', '11-19'].map(on)).toEqual([[], ['Shift 10:00-11:00']]);
  vi.stubGlobal('fetch', async () => Response.json({ providers: {}, accounts: [] }));
  // This takes the account's id, 1, where setCalendar takes the calendar's, 7. The answer without
  // accounts then folds to nothing, and the moved entry survives because it no longer counts as
  // the calendar's.
  await disconnectCalendar('1');
  vi.unstubAllGlobals();
  expect(['11-18', '11-19'].map(on)).toEqual([[], ['Shift 10:00-11:00']]);
});
