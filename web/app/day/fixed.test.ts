// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { coerceSources, type TimetableEntry } from '../core/records/calendar.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import {
  dropEveryFixed,
  fixedClash,
  fixedFind,
  fixedHasMore,
  moveFixed,
  removeFixedDay,
  renameFixed,
} from './fixed.ts';
import { editKey } from './fixed-edits.ts';
import { shownFrom, toEntryZone } from './shown.ts';
import { classesInWeek, classesOnDay } from './timetable.ts';
import '../../lib/ics.ts';

// A Tuesday.
const TODAY = '2026-11-17';
/**
 * Two days after TODAY, in the same week, and so weekday 4 for whatever is moved there.
 */
const THURSDAY = '2026-11-19';
/**
 * The Tuesday after, which shows whether a change to one day has touched the weekly entry.
 */
const NEXT = '2026-11-24';

beforeEach(() => {
  // A time without a zone is local, so "today" is the same date wherever the tests run.
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:00`).getTime() });
  // A copy, so that what one test writes into the state never reaches DEFAULTS or the next test.
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Has a weekday and no date, so it comes back each Tuesday unless a test says otherwise.
 */
const weekly = (more: Partial<TimetableEntry> = {}): TimetableEntry => ({
  id: 'lab',
  name: 'Lab',
  day: 2,
  start: '10:00',
  end: '11:30',
  kind: 'class',
  ...more,
});
/**
 * Shares name and hours with the typed one, so the two differ by where they come from. Its edits
 * are kept under "calendar:uni:Lab".
 */
const synced = (more: Partial<TimetableEntry> = {}) =>
  weekly({ id: 'cal@uni-1', source: 'calendar', calendar: 'uni', location: 'Room 4', ...more });

const on = (day: string) => classesOnDay(day).map((e) => `${e.name} ${e.start}-${e.end}`);
/**
 * Finds the entry as it is shown on that day, which is what the edits expect to be given.
 */
const at = (id: string, day: string) => fixedFind(id, day)!;

test('one week of a class moves, keeps its length, and the others stay', () => {
  S.timetable = [weekly({ from: '2026-10-06', until: '2026-12-15', assumed: true })];
  // The 90 minutes from 10:00 to 11:30 are kept, so a start at 14:15 ends at 15:45.
  const moved = moveFixed(at('lab', TODAY), TODAY, THURSDAY, '14:15');
  expect([on(TODAY), on(THURSDAY), on(NEXT)]).toEqual([[], ['Lab 14:15-15:45'], ['Lab 10:00-11:30']]);
  // The moved day is a single dated entry with an id of its own, and takes over neither the term's
  // range nor its assumed mark.
  expect(moved).toEqual(weekly({ id: 'lab-20261119', date: THURSDAY, day: 4, start: '14:15', end: '15:45' }));

  // What was moved there is not lost when another week's comes to the same day.
  moveFixed(at('lab', NEXT), NEXT, THURSDAY, '16:00');
  expect(on(THURSDAY)).toEqual(['Lab 14:15-15:45', 'Lab 16:00-17:30']);

  // A second tap on what has gone already.
  expect(moveFixed(shownFrom(weekly(), TODAY), TODAY, THURSDAY)).toBeNull();
  // The weekly entry and its two moved days: the refused second tap added nothing.
  expect(S.timetable).toHaveLength(3);

  // A moved day moves on as itself, and keeps its minutes past midnight.
  moveFixed(at('lab-20261119', THURSDAY), THURSDAY, null, '23:00');
  // A null day keeps the date. From 23:00 the 90 minutes run to 00:30, so they are shown in two
  // pieces, split at midnight.
  expect([on(THURSDAY), on('2026-11-20')]).toEqual([
    ['Lab 16:00-17:30', 'Lab 23:00-24:00'],
    ['Lab 00:00-00:30'],
  ]);
});

test('a day that a calendar keeps is hidden there, and stands here as one’s own', () => {
  S.timetable = [synced(), synced({ id: 'cal@uni-2', day: 5 })];
  moveFixed(at('cal@uni-1', TODAY), TODAY, THURSDAY);
  // The server hands its entries out afresh.
  S.timetable = [...S.timetable.filter((e) => !e.source), synced()];
  // Tuesday stays empty although the fresh entry carries no skip, because the change is kept
  // beside the entries and found by its key.
  expect([on(TODAY), on(THURSDAY), on(NEXT)]).toEqual([[], ['Lab 10:00-11:30'], ['Lab 10:00-11:30']]);
  const own = fixedFind('mv-caluni-1-20261119', THURSDAY);
  // Without a source it counts as the person's own and outlasts a reload; movedFrom still says
  // which entry and day it came from.
  expect([own?.source, own?.location, own?.movedFrom]).toEqual([
    undefined,
    'Room 4',
    { key: 'calendar:uni:Lab', day: TODAY },
  ]);
});

test('one day goes, or every one of its kind, and never a namesake from elsewhere', () => {
  const typed = [weekly(), weekly({ id: 'lab2', day: 4 }), weekly({ id: 'seminar', name: 'Seminar' })];
  S.timetable = [...typed, synced()];
  removeFixedDay(at('lab', TODAY), TODAY);
  removeFixedDay(at('cal@uni-1', TODAY), TODAY);
  // Both Labs are gone today and back a week later, when they stand beside the seminar.
  expect([on(TODAY), on(NEXT).length]).toEqual([['Seminar 10:00-11:30'], 3]);
  // The argument is a weekday. Taking out one date leaves the weekly pattern as it was, and the
  // Lab on Thursday is not part of it.
  expect(classesInWeek(2).map((e) => e.id)).toEqual(['lab', 'seminar', 'cal@uni-1']);

  // The number is how many entries went. The calendar's Lab goes alone, though typed ones share
  // its name.
  expect(dropEveryFixed(at('cal@uni-1', NEXT))).toBe(1);
  expect(classesOnDay(NEXT).map((e) => e.id)).toEqual(['lab', 'seminar']);
  // Two, since the Thursday Lab was typed under the same name and goes as well.
  expect(dropEveryFixed(at('lab', NEXT))).toBe(2);
  expect(classesOnDay(NEXT).map((e) => e.id)).toEqual(['seminar']);
});

test('whether there are more, and what runs at the same time', () => {
  const kept = weekly({ id: 'k', name: 'Lunch', kind: 'protected' });
  S.timetable = [
    kept,
    weekly({ date: TODAY }),
    weekly({ id: 'b', name: 'Talk', start: '11:00', end: '12:00' }),
  ];
  // The Lab is dated and has no other day, while the Talk repeats weekly.
  expect([fixedHasMore(at('lab', TODAY), TODAY), fixedHasMore(at('b', TODAY), TODAY)]).toEqual([false, true]);
  expect(fixedClash(at('b', TODAY), TODAY)).toContain('overlaps');
  // Starting at 12:00, just as the Talk ends, is no clash: an end is not part of its entry.
  expect(fixedClash(shownFrom(weekly({ id: 'c', start: '12:00', end: '13:00' }), TODAY), TODAY)).toBe('');
});

test('an entry of another zone stands on the day and hour it has here', () => {
  vi.stubEnv('TZ', 'Asia/Kolkata');
  // The skipped date is one of Berlin. Its lesson would fall on the 25th in Kolkata, which is why
  // that day is empty below. An unknown zone leaves the hours as written.
  S.timetable = [
    weekly({ start: '20:00', end: '22:00', zone: 'Europe/Berlin', skip: [NEXT] }),
    weekly({ id: 'lost', name: 'Lost', zone: 'Nowhere/Atall' }),
  ];
  // 20:00 in Berlin is 00:30 of the next day.
  expect([on(TODAY), on('2026-11-18'), on('2026-11-25')]).toEqual([
    ['Lost 10:00-11:30'],
    ['Lab 00:30-02:30'],
    [],
  ]);
  // The way back: 04:00 on Tuesday in Kolkata is four and a half hours earlier in Berlin, and so
  // still Monday.
  expect(toEntryZone(S.timetable[0]!, TODAY, '04:00')).toEqual({ day: '2026-11-16', clock: '23:30' });
  // The day that goes is the one of the entry's own zone.
  removeFixedDay(at('lab', '2026-11-18'), '2026-11-18');
  expect([S.timetable[0]?.skip, on('2026-11-18')]).toEqual([[TODAY, NEXT], []]);
  vi.unstubAllEnvs();
});

test('of two lessons of one name on one day, the other stays when one is taken out or moved', () => {
  const later = { id: 'cal@uni-2', start: '14:00', end: '15:00' };
  // Both share one edit key, so skipping the whole day would hide the pair. The edit has to name
  // the id along with the day.
  S.timetable = [synced({ date: TODAY }), synced({ date: TODAY, ...later })];
  removeFixedDay(at('cal@uni-1', TODAY), TODAY);
  expect(on(TODAY)).toEqual(['Lab 14:00-15:00']);
  // The kept edit has to come through this with the first lesson still hidden, as the empty day
  // below shows.
  coerceSources(S);
  moveFixed(at('cal@uni-2', TODAY), TODAY, THURSDAY);
  expect([on(TODAY), on(THURSDAY)]).toEqual([[], ['Lab 14:00-15:00']]);
});

test('how something reminds goes along when a day of it is moved, or when it is named anew', () => {
  S.timetable = [synced(), weekly({ id: 'own', name: 'Shift', day: 3 })];
  // Written in the form that editKey builds, one for a calendar's entry and one for a typed one.
  S.fixedAlert = { 'calendar:uni:Lab': 'alarm', 'typed:null:Shift': 'both' };
  const moved = moveFixed(at('cal@uni-1', TODAY), TODAY, THURSDAY);
  renameFixed(S.timetable[1]!, 'Early shift');
  // Moving and renaming both give a new key, and the style must be found under it.
  expect([moved, S.timetable[1]].map((e) => S.fixedAlert![editKey(e!)])).toEqual(['alarm', 'both']);
});

test('a day kept free still shows what stands there', () => {
  const off = { id: 'off', name: 'Festival', date: TODAY, start: '00:00', end: '24:00' };
  const job = weekly({ id: 'job', name: 'Job', start: '09:00', end: '14:00' });
  S.timetable = [weekly({ name: 'Analysis lecture' }), job, weekly({ ...off, kind: 'protected' })];
  // Shown by start time, not in the order of the list. The protected day covers all hours yet
  // hides neither entry.
  expect(on(TODAY)).toEqual(['Festival 00:00-24:00', 'Job 09:00-14:00', 'Analysis lecture 10:00-11:30']);
});
