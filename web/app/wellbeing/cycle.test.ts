// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { cycleConfidence, cycleLoggedDays, cyclePhases, cyclePredict } from '../core/cycle.ts';
import { HEALTH_V } from '../core/health.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { windowFor } from '../day/day-window.ts';
import { runUndo } from '../tasks/undo.ts';
import {
  cycleBannerHTML,
  cycleNowHTML,
  cycleOpenStart,
  cyclePeriodEnd,
  cyclePeriodStart,
  cycleTodayFlow,
} from './cycle.ts';
import { cycleConsent, cycleOffDo, cycleSet } from './cycle-pane.ts';
import {
  cycleRowAdd,
  cycleRowDrop,
  cycleRowSet,
  cycleRowsApply,
  cycleRowsSave,
  type PastPeriod,
} from './cycle-setup.ts';
import { cycleMark, cycleShift, openCycle } from './cycle-sheet.ts';

// Runs the estimate, the card on Now, the calendar, the planning hours and the form for earlier
// periods against a fixed clock. Before each test it is 10 March 2026, ten in the morning, with a
// fresh page, empty storage and default state; tests that need another day move the clock. They
// mostly call the handlers directly and then look at S.cycle or at what was drawn. The expected
// dates follow from counting days on from the starts given.
beforeEach(() => {
  // Date counts months from 0, so 2 is March.
  vi.useFakeTimers({ now: new Date(2026, 2, 10, 10) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  // A clone, so that what a test writes does not end up in DEFAULTS. The consent below must come
  // after it, as the whole state is replaced.
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => false;
  S.healthConsent = { granted: true, v: HEALTH_V, at: 1, sent: true };
});
afterEach(() => vi.useRealTimers());

/**
 * The least a record needs here: turned on, with its first days.
 */
const of = (...starts: string[]) => ({ on: true, consentAt: 1, starts });

// Each row has the starts, the fields expected and the confidence in percent. One start is taken
// with 28 days: 20 February leads to 20 March, three days either way. Gaps of 28 and 29 days give
// 29 and a range of two days either way around 1 April; 26 and 35 give 31, marked as varying. In
// the last row the starts are 10 days apart, and the length stays at 28.
test.each([
  [['2026-02-20'], { len: 28, from: '2026-03-17', to: '2026-03-23', preliminary: true }, 20],
  [['2026-01-05', '2026-02-02', '2026-03-03'], { len: 29, from: '2026-03-30', to: '2026-04-03' }, 55],
  [['2026-01-01', '2026-01-27', '2026-03-03'], { len: 31, varies: true, from: '2026-03-29' }, 43],
  [['2026-02-20', '2026-03-02'], { len: 28, preliminary: true, count: 2 }, 20],
])('the next start is a range, as sure as what is known: %j', (starts, expected, sure) => {
  const p = cyclePredict(of(...starts), '2026-03-10');
  expect(p).toMatchObject(expected);
  expect(cycleConfidence(p)).toBe(sure);
});

test('a day that has passed is never expected, and a lengthy period is cut', () => {
  // 28 days after 9 February is 9 March, yesterday: the start is late and the range begins today.
  // From 10 February it would be today, which is not late yet.
  expect(cyclePredict(of('2026-02-09'), '2026-03-10')).toMatchObject({
    late: true,
    next: '2026-03-09',
    from: '2026-03-10',
  });
  expect(cyclePredict(of('2026-02-10'), '2026-03-10')?.late).toBe(false);
  // The period is noted with 20 days, of which 14 are counted.
  const long = { ...of('2026-02-01'), ends: { '2026-02-01': '2026-02-20' } };
  expect(cycleLoggedDays(long, '2026-03-10').size).toBe(14);
  expect(cyclePredict({ on: true }, '2026-03-10')).toBeNull();
});

test('phases lie around an ovulation two weeks before the next start', () => {
  const phases = (len: number) =>
    cyclePhases({ ...of('2026-03-01'), len }, '2026-03-10')?.phases.map((x) => `${x.id} ${x.to.slice(8)}`);
  // With 28 days the next start is 29 March, and 14 days before it, the 15th, ovulation ends. With
  // 21 days that is the 8th, right after the period, so no follicular phase is left.
  expect(phases(28)).toEqual(['period 05', 'follicular 12', 'ovulation 15', 'luteal 28']);
  expect(phases(21)).toEqual(['period 05', 'ovulation 08', 'luteal 21']);
  // One start says where every later cycle stands.
  expect(cyclePhases(of('2025-12-01'), '2026-03-10')).toMatchObject({ day: 16, phase: 'luteal' });
  expect(cyclePhases(of('2026-02-10'), '2026-03-10')).toMatchObject({ day: 1, phase: 'period' });
});

test('where today stands is told as a guess', () => {
  // 27 days have gone since 11 February, so today is day 28. The next start is reckoned for 11
  // March, three days either way.
  S.cycle = of('2026-02-11');
  expect(cycleNowHTML()).toContain('Day 28, probably after ovulation');
  expect(cycleNowHTML()).toContain('may start 8 Mar to 14 Mar');
});

test('from Now a period is begun and ended; one forgotten closes by itself', () => {
  expect(cycleNowHTML()).toBe('');
  cycleConsent();
  // Begun twice on the same day, the period is still one start.
  cyclePeriodStart();
  cyclePeriodStart();
  expect([S.cycle?.starts, cycleNowHTML().includes('Day 1 of your period')]).toEqual([['2026-03-10'], true]);
  const chosen = () => document.querySelector('#cycnowsheet .seg [aria-pressed=true]')?.textContent;
  expect(chosen()).toBe('None');
  cycleTodayFlow(2);
  expect([chosen(), S.cycle?.flow]).toEqual(['Medium', { '2026-03-10': 2 }]);
  // 23 March is the fourteenth day of a period begun on the 10th and still counts as open; the
  // 24th is the fifteenth and does not.
  vi.setSystemTime(new Date(2026, 2, 23, 10));
  expect(cycleOpenStart()).toBe('2026-03-10');
  vi.setSystemTime(new Date(2026, 2, 24, 10));
  expect(cycleOpenStart()).toBeNull();
  vi.setSystemTime(new Date(2026, 2, 14, 10));
  cyclePeriodEnd();
  expect(S.cycle).toMatchObject({ ends: { '2026-03-10': '2026-03-14' } });
  expect(S.cycle?.open).toBeUndefined();
  // Undo takes the end away and makes the period open again.
  runUndo();
  expect(cycleOpenStart()).toBe('2026-03-10');
});

test('a period that goes on is one in the calendar as well, for as long as it is or usually is', () => {
  S.cycle = { ...of('2026-03-04'), open: '2026-03-04' };
  openCycle();
  const marks = () => {
    // Moving by no months draws the calendar again, which it does not do by itself when the clock
    // is changed.
    cycleShift(0);
    return [...document.querySelectorAll<HTMLElement>('.cycday[data-mark=logged]')].map(
      (day) => day.textContent,
    );
  };
  // Still open, the period is marked from the 4th up to today. Set back to the 5th, the marks
  // reach the 8th: five days, the usual length, though only two have passed.
  expect(cycleNowHTML()).toContain('Day 7 of your period');
  expect(marks()).toEqual(['4', '5', '6', '7', '8', '9', '10']);
  vi.setSystemTime(new Date(2026, 2, 5, 10));
  expect(marks()).toEqual(['4', '5', '6', '7', '8']);
});

test('planned for, a period makes days lighter; turned off with all of it, nothing comes back', () => {
  S.hours = { start: '08:00', end: '18:00' };
  S.cycle = of('2026-03-09');
  // Minutes since midnight: 1080 is 18:00 as set above, 840 is 14:00.
  expect(windowFor('2026-03-11').end).toBe(1080);
  cycleSet('plan', true);
  // The period from 9 March is taken as five days, so the 11th is lighter and the 14th is not. The
  // next start falls on 6 April, 28 days on.
  expect([windowFor('2026-03-11').end, windowFor('2026-03-14').end, windowFor('2026-04-06').end]).toEqual([
    840, 1080, 840,
  ]);
  // Not noted for long: no day is lighter but those that may be.
  const ends = (...days: string[]) => days.map((day) => windowFor(day).end);
  // Expected on 3 March and overdue, it may begin today: the five days from the 10th are lighter,
  // the 15th is not.
  S.cycle = { ...S.cycle, on: true, starts: ['2026-02-03'] };
  expect(ends('2026-03-10', '2026-03-14', '2026-03-15')).toEqual([840, 840, 1080]);
  // Two cycles of 28 days after 20 January is 17 March, so lighter days begin there and not today.
  S.cycle = { ...S.cycle, starts: ['2026-01-20'] };
  expect(ends('2026-03-10', '2026-03-16', '2026-03-17')).toEqual([1080, 1080, 840]);
  S.cycle = { ...S.cycle, starts: ['2026-03-09'] };
  // Turned off with false, the starts are kept and are there again after consent. With true
  // nothing but the switch is left.
  cycleOffDo(false);
  cycleConsent();
  expect(S.cycle?.starts).toEqual(['2026-03-09']);
  cycleOffDo(true);
  expect(S.cycle).toEqual({ on: false });
});

test('the next one is said when it is near, if that was asked for', () => {
  S.cycle = of('2026-02-13');
  expect(cycleBannerHTML()).toBe('');
  // 28 days after 13 February is 13 March, three days from the 10th and just near enough. Seen
  // from the 9th it is four days, and nothing is said.
  S.cycle = { ...S.cycle, remind: true };
  expect(cycleBannerHTML()).toContain('next days');
  vi.setSystemTime(new Date(2026, 2, 9, 10));
  expect(cycleBannerHTML()).toBe('');
});

test('the calendar pages through every month, and a start goes with its end', () => {
  S.cycle = of('2026-03-02');
  openCycle();
  const month = () => document.querySelector('.cychead b')?.textContent;
  // Thirteen steps from March 2026 must give thirteen different names; a skipped or repeated month
  // would show in the count or in the last name.
  const seen = Array.from({ length: 13 }, () => {
    cycleShift(1);
    return month();
  });
  expect([new Set(seen).size, seen[0], seen.at(-1)]).toEqual([13, 'April 2026', 'April 2027']);
  cycleMark('2026-03-06', 'end');
  expect(S.cycle?.ends).toEqual({ '2026-03-02': '2026-03-06' });
  cycleMark('2026-03-02', 'start');
  expect(S.cycle).toMatchObject({ starts: [], ends: {} });
  // No start is left for this end to belong to, so it is not stored.
  cycleMark('2026-03-02', 'end');
  expect(S.cycle?.ends).toEqual({});
});

// Each case has its rows, the part of the record to look for and the number of rows taken. A
// period of 14 days keeps its end; with 15 the end is dropped but the start still counts.
test.each<[string, Partial<PastPeriod>[], object, number]>([
  [
    'a first day alone',
    [{ start: '2026-02-10', flow: 2, sym: ['cramps'] }],
    { flow: { '2026-02-10': 2 } },
    1,
  ],
  [
    'a last day on the fourteenth day',
    [{ start: '2026-02-01', end: '2026-02-14', flow: 1 }],
    { ends: { '2026-02-01': '2026-02-14' } },
    1,
  ],
  ['a last day after that', [{ start: '2026-02-01', end: '2026-02-15' }], { ends: {} }, 1],
  ['none yet to come', [{ start: '2026-04-01' }, {}, { start: '2026-02-01' }], { starts: ['2026-02-01'] }, 1],
])('of earlier periods it takes %s', (_, rows, want, count) => {
  const blank: PastPeriod = { start: '', end: '', flow: 0, sym: [] };
  const taken = cycleRowsApply(
    rows.map((row) => ({ ...blank, ...row })),
    { on: true },
    '2026-03-10',
  );
  expect([taken.record, taken.count]).toMatchObject([want, count]);
});

test('turned on with nothing noted, earlier periods are asked for; each row keeps what is its own', () => {
  S.cycle = { on: false };
  cycleConsent();
  const starts = () =>
    [...document.querySelectorAll<HTMLInputElement>('#cycsetsheet [id^="cycstart"]')].map((box) => box.value);
  // Setting the value here fires no event, so the handler is called as well. The rows it fills are
  // what the next redraw is made from.
  const type = (i: number, day: string) => {
    document.querySelectorAll<HTMLInputElement>('#cycsetsheet [id^="cycstart"]')[i]!.value = day;
    cycleRowSet(i, 'start', day);
  };
  // Saved without any date, the form stays open and says what is needed.
  cycleRowsSave();
  expect(document.querySelector('#cycsetsheet [role="alert"]')?.textContent).toContain('first day');
  type(0, '2026-01-12');
  cycleRowAdd();
  type(1, '2026-02-09');
  cycleRowAdd();
  expect(starts()).toEqual(['2026-01-12', '2026-02-09', '']);
  // The second row moves up and keeps its date.
  cycleRowDrop(0);
  expect(starts()).toEqual(['2026-02-09', '']);
  cycleRowsSave();
  expect(S.cycle).toMatchObject({ on: true, starts: ['2026-02-09'] });
  // Saving leads on to the calendar. The s flag lets the dot match line breaks between its two
  // texts.
  expect(document.querySelector('#cycsheet')?.textContent).toMatch(/surer.*Lighter days during a period/s);
});
