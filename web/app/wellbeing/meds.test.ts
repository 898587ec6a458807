// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { HEALTH_V } from '../core/health.ts';
import type { MedRecord } from '../core/records/wellbeing.ts';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { runUndo } from '../tasks/undo.ts';
import { calmEnd, calmStart } from './calm.ts';
import { scheduleMeds } from './care-notes.ts';
import { medDaysLeft, medDue, medLow, medOnDay } from './doses.ts';
import { wellbeingBannerHTML } from './line.ts';
import { wbHoldHTML } from './meals.ts';
import { doseHereHTML, medRefillLater, medSnooze, medTaken } from './med-cards.ts';
import {
  medPaneHTML,
  medPickCount,
  medPickFreq,
  medPickTime,
  medPickWhen,
  openMed,
  removeMed,
  saveMed,
} from './med-sheet.ts';

/**
 * Months count from 0, so month 6 is July and `now(8)` is 08:00 local time on Monday 6 July 2026.
 */
const now = (hour: number, minute = 0, day = 6) => vi.setSystemTime(new Date(2026, 6, day, hour, minute));
/**
 * Replaces the whole list, so a test has exactly one medicine, with the id `m`. It answers with
 * the record read back from S, so a test works on what the state holds.
 */
const med = (more: Partial<MedRecord> = {}): MedRecord => {
  S.meds = [{ id: 'm', name: 'Iron', times: ['08:00'], freq: 'daily', from: '2026-07-01', ...more }];
  return S.meds[0]!;
};
const due = () => medDue()?.time;

beforeEach(() => {
  vi.useFakeTimers();
  // The default dose of 08:00 falls due at this very minute.
  now(8);
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  // A copy, because the tests write into S and would otherwise alter DEFAULTS for the next one.
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => false;
  S.healthConsent = { granted: true, v: HEALTH_V, at: 1, sent: true };
});
afterEach(() => vi.useRealTimers());

// The window holds its first minute and not its last: 01:29 is 119 minutes after 23:30 and still
// due, 01:30 is 120 and no longer. The day has changed by then, so the dose of the day before must
// be looked at too.
test('a dose is due for two hours, past midnight as well', () => {
  med({ times: ['23:30'] });
  const at = (hour: number, minute: number, day: number) => {
    now(hour, minute, day);
    return due();
  };
  expect([at(23, 29, 6), at(23, 30, 6), at(1, 29, 7), at(1, 30, 7)]).toEqual([
    undefined,
    '23:30',
    '23:30',
    undefined,
  ]);
});

// At 07:00 on 7 July neither dose is asked about: yesterday's is long past its two hours and
// today's is an hour away. The clock stays there for the history checks that follow.
test('a dose is asked about for two hours, and noted as taken from the history after that', () => {
  med({ count: 10, created: '2026-07-01' });
  const asked = (hour: number, minute = 0, day = 6) => {
    now(hour, minute, day);
    return [String(doseHereHTML()).includes('Iron is due'), wellbeingBannerHTML() !== ''];
  };
  expect([asked(8, 30), asked(10, 5), asked(7, 0, 7)]).toEqual([
    [true, true],
    [false, false],
    [false, false],
  ]);
  // Draws the pane afresh on each call and reads from each row the word for its answer and whether
  // a button is offered. Only an unanswered dose has the button.
  const history = () => {
    document.body.innerHTML = medPaneHTML();
    const rows = [...document.querySelectorAll<HTMLElement>('ul > li')];
    return rows
      .slice(0, 2)
      .map((row) => [/no answer|taken/.exec(row.textContent ?? '')?.[0], !!row.querySelector('button')]);
  };
  expect(history()[0]).toEqual(['no answer', true]);
  medTaken('m', '2026-07-06', '08:00');
  // Without `perDose` one tablet is counted off, 10 to 9. Undoing must bring back both the answer
  // and the tablet.
  expect([history()[0], S.meds?.[0]?.count]).toEqual([['taken', false], 9]);
  runUndo();
  expect([history()[0], S.meds?.[0]?.count]).toEqual([['no answer', true], 10]);
  // Doses from before it was noted were never anybody's to answer.
  now(14);
  // The medicine starts on the very day of the dose, so the day alone would let 08:00 through.
  // Only its having been noted at 14:00 keeps that dose out of the history.
  med({ created: '2026-07-06', from: '2026-07-06', editedAt: Date.now() });
  expect(history()).toEqual([]);
});

// The dose is due from the start, yet the hold stays empty until calm begins: it is calm that
// brings the dose there.
test('while it is too much, a dose is the one thing, whatever the planner looks after', () => {
  med();
  expect(wbHoldHTML()).toBe('');
  calmStart();
  expect(wbHoldHTML()).toContain('Iron is due');
  calmEnd();
});

test('answers: put off it comes back, taken it is counted off once', () => {
  // One tablet left and two to a dose: the count must stop at 0 and not reach -1.
  med({ count: 1, perDose: 2 });
  medSnooze('m', '2026-07-06', '08:00');
  expect(due()).toBeUndefined();
  // Ten minutes on, the delay has run out while the two hours of the dose are still open, so it is
  // asked about again.
  now(8, 10);
  expect(due()).toBe('08:00');
  medTaken('m', '2026-07-06', '08:00');
  expect([due(), S.meds?.[0]?.count]).toEqual([undefined, 0]);
  // The count is raised by hand, as a refill would, so that a second answer to the same dose would
  // show: 5 would become 3.
  S.meds![0]!.count = 5;
  medTaken('m', '2026-07-06', '08:00');
  expect(S.meds?.[0]?.count).toBe(5);
});

test('a reminder keeps the name to itself, unless it may say it', () => {
  med({ times: ['09:00', '20:00'], note: 'with food', from: '2026-07-06' });
  const deliver = vi.fn();
  board.remindDeliver = deliver;
  // Plans the reminders again and reads the list from the second argument of the last delivery.
  // Title and body are joined, so a name in either would be noticed.
  const told = () => {
    scheduleMeds();
    return deliver.mock.lastCall?.[1].map((x: { title: string; body: string }) =>
      `${x.title} ${x.body}`.trim(),
    );
  };
  // Six reminders fit two doses a day over three days, as both times of 6 July are still ahead at
  // 08:00.
  expect(told()).toEqual(Array(6).fill('Medication reminder'));
  S.medShowName = true;
  expect(told()).toEqual(Array(6).fill('Time for Iron with food'));
  // The hook sits on the shared board and not in S, so resetting the state would leave it in place
  // for later tests.
  delete board.remindDeliver;
});

test('times are all the person’s own or all the usual ones', () => {
  openMed('');
  const fields = () => [...document.querySelectorAll<HTMLInputElement>('#medsheet [type="time"]')];
  const times = () => fields().map((box) => box.value);
  // Setting a value from script fires no event, so the handler is called by hand with the same
  // time.
  const type = (i: number, time: string) => {
    fields()[i]!.value = time;
    medPickTime(i, time);
  };
  medPickCount('2');
  type(0, '09:30');
  medPickWhen(true);
  // The 09:30 was typed before the doses were spread over the day, and it isn't mixed into the
  // usual pair.
  expect(times()).toEqual(['08:00', '20:00']);
  type(1, '21:15');
  medPickCount('3');
  expect(times()).toEqual(['08:00', '14:00', '20:00']);
  // An empty field says nothing yet.
  medPickCount('');
  medPickCount('2');
  // The 21:15 was typed for two doses. Three showed their usual times without it, and going back
  // to two brings it up again.
  expect(times()).toEqual(['08:00', '21:15']);
  medPickWhen(false);
  expect(times()).toEqual(['08:00']);
});

test.each<[string, Partial<MedRecord>, number]>([
  ['from every second day', { freq: 'every', every: 2 }, 3],
  ['from every day', {}, 7],
])('with other days between two doses the next follows the last one taken: %s', (_, was, every) => {
  med(was);
  // Two doses are logged so that the later one has to win: the count starts from 5 July, not from
  // 3 July or from the start on 1 July. Every third day then gives 8 July, where counting from 1
  // July would give 7 July.
  S.medLog = { 'm|2026-07-03|08:00': { at: 1, s: 'taken' }, 'm|2026-07-05|08:00': { at: 2, s: 'taken' } };
  openMed('m');
  medPickFreq('every');
  document.querySelector<HTMLInputElement>('#medevery')!.value = String(every);
  saveMed();
  // Tries 6 to 14 July and takes the first day with a dose. That reaches far enough for the longer
  // case, 5 + 7 = 12 July.
  const next = Array.from({ length: 9 }, (_, i) => i + 6).find((day) =>
    medOnDay(S.meds![0]!, `2026-07-${String(day).padStart(2, '0')}`),
  );
  expect(next).toBe(5 + every);
});

test('every few days counts from the first, and the last day is still one', () => {
  const days = (m: MedRecord) =>
    ['2026-07-01', '2026-07-02', '2026-07-04', '2026-07-07'].map((day) => medOnDay(m, day));
  // From 1 July in steps of three come 1, 4 and 7 July, so 2 July is the odd one out.
  expect(days(med({ freq: 'every', every: 3 }))).toEqual([true, false, true, true]);
  expect(days(med({ until: '2026-07-01' }))).toEqual([true, false, false, false]);
  // 1 July 2026 is a Wednesday, which is weekday 3.
  expect(days(med({ freq: 'days', days: [3] }))).toEqual([true, false, false, false]);
});

// The days follow from the average use, rounded down: 10 tablets at 2 a dose are 5 doses, and at
// three a week 5 × 7 / 3 = 11.67 gives 11. Five doses every third day give 15. A count of 0 means
// none left, an empty one that nothing is known.
test.each([
  [{ count: 24, times: ['08:00', '20:00'] }, 12],
  [{ count: 10, perDose: 2, freq: 'days', days: [1, 3, 5] }, 11],
  [{ count: 5, freq: 'every', every: 3 }, 15],
  [{ count: 0 }, 0],
  [{ count: '' }, null],
] as const)('tablets last: %j', (more, left) => {
  expect(medDaysLeft(med(more as never))).toBe(left);
});

test('what runs low is said once a day', () => {
  med({ count: 7 });
  expect(medLow()?.id).toBe('m');
  medRefillLater('m');
  expect(medLow()).toBeNull();
  // No tablet was taken in between, so the count is still 7 and only the new date brings the
  // message back.
  now(8, 0, 7);
  expect(medLow()?.id).toBe('m');
});

test('the sheet: three at their own times, what is missing is said, and removing can be taken back', () => {
  openMed('');
  const fault = () => document.querySelector('#medsheet [role="alert"]')?.textContent;
  saveMed();
  // A refused save must not even create the list.
  expect([fault(), S.meds]).toEqual(['It needs a name.', undefined]);
  document.querySelector<HTMLInputElement>('#medname')!.value = ' Iron ';
  medPickCount('3');
  medPickWhen(true);
  medPickTime(1, '13:00');
  saveMed();
  expect(S.meds).toMatchObject([
    { name: 'Iron', times: ['08:00', '13:00', '20:00'], perDose: 1, freq: 'daily' },
  ]);
  const id = S.meds![0]!.id;
  // Timers run only when the test moves the clock, so whatever the save set for the next half
  // second runs here, before the sheet opens again.
  vi.advanceTimersByTime(500);

  openMed(id);
  medPickWhen(false);
  saveMed();
  // Taking all at once keeps the first time and turns three doses of one into one dose of three,
  // so the daily amount stays the same.
  expect(S.meds).toMatchObject([{ times: ['08:00'], perDose: 3 }]);
  for (const shown of [medPaneHTML(), wellbeingBannerHTML()]) expect(shown).toContain('3 at once');
  vi.advanceTimersByTime(500);
  openMed(id);
  medPickFreq('every');
  saveMed();
  expect(S.meds).toMatchObject([{ freq: 'every', every: 2 }]);

  medTaken(id, '2026-07-06', '08:00');
  markClean();
  removeMed(id);
  // Removing a medicine takes its answers out of the log as well, so undoing has to restore both
  // under the same id.
  expect([S.meds, S.medLog]).toEqual([[], {}]);
  runUndo();
  expect([S.meds?.length, Object.keys(S.medLog ?? {})]).toEqual([1, [`${id}|2026-07-06|08:00`]]);
});

// The answer was logged under 08:00, a time the medicine no longer has. At 09:05 the moved dose
// must still count as taken, or it would be taken twice. The evening dose had no answer, so it
// falls due at its new time.
test('a dose that was taken stays taken when its time is set anew', () => {
  med({ times: ['08:00', '20:00'], created: '2026-07-01' });
  medTaken('m', '2026-07-06', '08:00');
  openMed('m');
  medPickTime(0, '09:00');
  medPickTime(1, '21:30');
  saveMed();
  now(9, 5);
  expect([S.meds?.[0]?.times, due()]).toEqual([['09:00', '21:30'], undefined]);
  now(21, 30);
  expect(due()).toBe('21:30');
});
