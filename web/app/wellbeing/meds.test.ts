// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { HEALTH_V } from '../core/health.ts';
import type { MedRecord } from '../core/records/wellbeing.ts';
import { type RunningSession, setSess } from '../core/running.ts';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { runUndo } from '../tasks/undo.ts';
import { calmEnd, calmStart } from './calm.ts';
import { dosesMeant, medDaysLeft, medDue, medKey, medLow, medOnDay, medUnsaid } from './doses.ts';
import { wellbeingBannerHTML } from './line.ts';
import { wbHoldHTML } from './meals.ts';
import { doseHere, medLeave, medRefillLater, medSnooze, medTaken, medUncover } from './med-cards.ts';
import { scheduleMeds } from './med-notes.ts';
import {
  medCorrect,
  medPaneHTML,
  medPickCount,
  medPickFreq,
  medPickTime,
  medPickWhen,
  openMed,
  removeMed,
  saveMed,
  setMedOnNow,
} from './med-sheet.ts';

const now = (hour: number, minute = 0, day = 6) => vi.setSystemTime(new Date(2026, 6, day, hour, minute));
const med = (more: Partial<MedRecord> = {}): MedRecord => {
  S.meds = [{ id: 'm', name: 'Iron', times: ['08:00'], freq: 'daily', from: '2026-07-01', ...more }];
  return S.meds[0]!;
};
const due = () => medDue()?.time;

beforeEach(() => {
  vi.useFakeTimers();
  now(8);
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => false;
  S.healthConsent = { granted: true, v: HEALTH_V, at: 1, sent: true };
});
afterEach(() => vi.useRealTimers());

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

test('a covered name is shown after a press, for that dose alone', () => {
  med({ times: ['08:00', '08:30'], count: 1 });
  setMedOnNow(false);
  for (const mode of ['balanced', 'priority'] as const) {
    S.wellbeing = { mode };
    S.medLog = {};
    now(mode === 'balanced' ? 8 : 10, 15);
    const shown = () => String(wellbeingBannerHTML()) + String(wbHoldHTML());
    expect(shown()).toContain('Show it');
    expect(shown()).not.toContain('Iron');
    medUncover(medKey(medDue()!));
    expect(shown()).toContain('Iron');
  }
  // What runs low names it as well.
  for (const time of ['08:00', '08:30']) medTaken('m', '2026-07-06', time);
  S.wellbeing = { mode: 'balanced' };
  expect(medLow()?.name).toBe('Iron');
  expect(String(wellbeingBannerHTML())).toMatch(/^(?!.*Iron).*Show it/s);
});

test('a wrong answer is put right the next day, with its tablet', () => {
  const m = med({ count: 10 });
  medTaken('m', '2026-07-06', '08:00');
  now(9, 0, 7);
  medCorrect('m', '2026-07-06', '08:00');
  expect([S.medLog?.['m|2026-07-06|08:00']?.s, m.count]).toEqual(['skipped', 10]);
  runUndo();
  expect([S.medLog?.['m|2026-07-06|08:00']?.s, m.count]).toEqual(['taken', 9]);
  medCorrect('m', '2026-07-06', '08:00');
  medCorrect('m', '2026-07-06', '08:00');
  expect([S.medLog?.['m|2026-07-06|08:00']?.s, m.count]).toEqual(['taken', 9]);
});

test('a session shows the dose that falls due in it, and also once its time has gone by', () => {
  med();
  const shown = (began: number, hour: number) => {
    now(hour, 5);
    setSess({ startTs: new Date(2026, 6, 6, began).getTime() } as RunningSession);
    return doseHere();
  };
  expect([shown(7, 7), shown(7, 8), shown(7, 11), shown(11, 11)]).toEqual(['', 'med', 'medwas', '']);
  setSess(null);
});

test('while it is too much, a dose is the one thing, whatever the planner looks after', () => {
  med();
  expect(wbHoldHTML()).toBe('');
  calmStart();
  expect(wbHoldHTML()).toContain('Iron is due');
  calmEnd();
});

test('answers: put off it comes back, taken it is counted off once', () => {
  med({ count: 1, perDose: 2 });
  medSnooze('m', '2026-07-06', '08:00');
  expect(due()).toBeUndefined();
  now(8, 10);
  expect(due()).toBe('08:00');
  medTaken('m', '2026-07-06', '08:00');
  expect([due(), S.meds?.[0]?.count]).toEqual([undefined, 0]);
  S.meds![0]!.count = 5;
  medTaken('m', '2026-07-06', '08:00');
  expect(S.meds?.[0]?.count).toBe(5);
});

test('a dose that nobody answered in time can still be noted, until the next one or until it is left', () => {
  med({ times: ['08:00', '20:00'], count: 9 });
  const asked = (hour: number, minute = 0, day = 6) => {
    now(hour, minute, day);
    return medUnsaid()?.time;
  };
  expect([asked(2), wellbeingBannerHTML().includes('There was a dose at 20:00 (Sunday).')]).toEqual([
    '20:00',
    true,
  ]);
  // The evening before; while this morning's is due, that one alone is asked about.
  expect([asked(7), asked(9, 59), asked(10)]).toEqual(['20:00', undefined, '08:00']);
  medTaken('m', '2026-07-06', '08:00');
  expect([medUnsaid(), S.meds?.[0]?.count]).toEqual([null, 8]);
  runUndo();
  expect(medUnsaid()?.time).toBe('08:00');
  // It doesn't wait behind the word that few are left.
  S.meds![0]!.count = 2;
  expect([medLow()?.name, wellbeingBannerHTML().includes('08:00')]).toEqual(['Iron', true]);
  medLeave('m', '2026-07-06', '08:00');
  expect([asked(10, 1), asked(19, 59), asked(22)]).toEqual([undefined, undefined, '20:00']);
  // Doses from before it was noted were never anybody's to answer.
  med({ created: '2026-07-06', editedAt: new Date(2026, 6, 6, 14).getTime() });
  expect([asked(14), String(medPaneHTML()).includes('2026-07-06')]).toEqual([undefined, false]);
});

test('"took my pill" is about the dose of now, and never about one of hours later', () => {
  med({ times: ['08:00', '23:30'] });
  const meant = (hour: number, minute: number, day: number) => {
    now(hour, minute, day);
    return dosesMeant('took my pill').map(({ day, time }) => `${day} ${time}`);
  };
  expect(meant(0, 10, 7)).toEqual(['2026-07-06 23:30']);
  expect(meant(7, 40, 7)).toEqual(['2026-07-06 23:30']);
  medTaken('m', '2026-07-06', '23:30');
  expect(meant(7, 40, 7)).toEqual(['2026-07-07 08:00']);
  medTaken('m', '2026-07-07', '08:00');
  expect([meant(15, 0, 7), meant(22, 0, 7)]).toEqual([[], ['2026-07-07 23:30']]);
});

test('a reminder keeps the name to itself, unless it may say it', () => {
  med({ times: ['09:00', '20:00'], note: 'with food', from: '2026-07-06' });
  const deliver = vi.fn();
  board.remindDeliver = deliver;
  const told = () => {
    scheduleMeds();
    return deliver.mock.lastCall?.[1].map((x: { title: string; body: string }) =>
      `${x.title} ${x.body}`.trim(),
    );
  };
  expect(told()).toEqual(Array(6).fill('Medication reminder'));
  S.medShowName = true;
  expect(told()).toEqual(Array(6).fill('Time for Iron with food'));
  delete board.remindDeliver;
});

test('a time that was set stays when there are more of them, and the new one comes in between', () => {
  openMed('');
  const times = () =>
    [...document.querySelectorAll<HTMLInputElement>('#medsheet [type="time"]')].map((box) => box.value);
  medPickTime(0, '09:30');
  medPickCount('2');
  medPickWhen(true);
  expect(times()).toEqual(['09:30', '20:00']);
  medPickTime(1, '21:15');
  medPickCount('3');
  expect(times()).toEqual(['09:30', '21:15', '14:00']);
  medPickCount('2');
  expect(times()).toEqual(['09:30', '21:15']);
});

test.each<[string, Partial<MedRecord>, number]>([
  ['from every second day', { freq: 'every', every: 2 }, 3],
  ['from every day', {}, 7],
])('with other days between two doses the next follows the last one taken: %s', (_, was, every) => {
  med(was);
  S.medLog = { 'm|2026-07-03|08:00': { at: 1, s: 'taken' }, 'm|2026-07-05|08:00': { at: 2, s: 'taken' } };
  openMed('m');
  medPickFreq('every');
  document.querySelector<HTMLInputElement>('#medevery')!.value = String(every);
  saveMed();
  const next = Array.from({ length: 9 }, (_, i) => i + 6).find((day) =>
    medOnDay(S.meds![0]!, `2026-07-${String(day).padStart(2, '0')}`),
  );
  expect(next).toBe(5 + every);
});

test('every few days counts from the first, and the last day is still one', () => {
  const days = (m: MedRecord) =>
    ['2026-07-01', '2026-07-02', '2026-07-04', '2026-07-07'].map((day) => medOnDay(m, day));
  expect(days(med({ freq: 'every', every: 3 }))).toEqual([true, false, true, true]);
  expect(days(med({ until: '2026-07-01' }))).toEqual([true, false, false, false]);
  expect(days(med({ freq: 'days', days: [3] }))).toEqual([true, false, false, false]);
});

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
  now(8, 0, 7);
  expect(medLow()?.id).toBe('m');
});

test('the sheet: three at their own times, what is missing is said, and removing can be taken back', () => {
  openMed('');
  const fault = () => document.querySelector('#medsheet [role="alert"]')?.textContent;
  saveMed();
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
  vi.advanceTimersByTime(500);

  openMed(id);
  medPickWhen(false);
  saveMed();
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
  expect([S.meds, S.medLog]).toEqual([[], {}]);
  runUndo();
  expect([S.meds?.length, Object.keys(S.medLog ?? {})]).toEqual([1, [`${id}|2026-07-06|08:00`]]);
});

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
