// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { workDay } from '../day/day-window.ts';
import { keepWholeDays } from '../day/whole-days.ts';
import { runUndo } from '../tasks/undo.ts';
import { wholeOff, wholeOffHTML } from './whole-off.ts';

// Walks one calendar through the card that asks about days off: yes, undo, yes again, then no. The
// clock is fixed because the card looks ahead from today, and the state is reset so that no
// earlier answer hides a question.
beforeEach(() => {
  // A Monday.
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 9) });
  document.body.innerHTML = '<main id="main"></main><div id="overlays"></div>';
  replaceState(clone(DEFAULTS));
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  vi.stubGlobal('TOLVEK_PLACE', {});
  S.workDays = [1, 2, 3, 4, 5];
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The bold heading of the card with the spaces round its dash taken out, or '' when nothing is
 * asked.
 */
const card = () =>
  String(wholeOffHTML())
    .match(/<b>(.*?)<\/b>/)?.[1]
    ?.replace(/\s*-\s*/, '-') ?? '';

test('a holiday of several days is asked about once, and closes them for work', () => {
  keepWholeDays('calendar', [
    { day: '2026-07-08', days: 1, title: 'Birthday of Ana' },
    { day: '2026-07-11', days: 2, title: 'Festival' },
    { day: '2026-07-13', days: 5, title: 'Lisbon' },
    { day: '2026-07-20', days: 5, title: 'Sprint 12' },
    { day: '2026-07-27', days: 5, title: 'Sprint 13' },
  ]);
  // The festival falls on Saturday and Sunday, which aren't in `workDays`, so there is nothing to
  // close and Lisbon comes first.
  expect(card()).toBe('Lisbon, 13-17 Jul');
  S.tasks = [
    { id: 'a', name: 'Report', status: 'queued', created: 1, len: 50, sessionsLeft: 1, day: '2026-07-14' },
  ] as unknown as typeof S.tasks;
  // An answer counts only for the question now open, so `from` must match it.
  wholeOff('2026-07-13', true);
  const open = () => [10, 13, 17, 20].map((day) => workDay(`2026-07-${day}`));
  expect([open(), S.tasks[0]?.day]).toEqual([[true, false, false, true], '2026-07-20']);
  expect(card()).toBe('Sprint 12, 20-24 Jul');
  runUndo();
  expect([open(), S.tasks[0]?.day, card()]).toEqual([
    [true, true, true, true],
    '2026-07-14',
    'Lisbon, 13-17 Jul',
  ]);
  // Undo took the answer back too, so Lisbon has to be answered again before the sprint's turn
  // comes. A no is kept as "sprint", without its number, and so settles Sprint 13 as well.
  wholeOff('2026-07-13', true);
  wholeOff('2026-07-20', false);
  // The next one of its kind is work as well.
  expect([card(), workDay('2026-07-20')]).toEqual(['', true]);
});
