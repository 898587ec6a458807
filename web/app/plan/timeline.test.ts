// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { install } from '../../../server/engine/install.fixture.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { setNet } from '../core/sync/network.ts';
import { planTimelineHTML } from './timeline.ts';

const TODAY = '2026-11-17';
/**
 * What the stubbed engine answers when asked whether it missed something. It outlives a test, so
 * it is set back after each.
 */
let guesses = false;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T09:02`) });
  vi.stubGlobal('TOLVEK_FLAG', () => true);
  install(globalThis, { zone: 'UTC', uid: () => 'id' });
  vi.stubGlobal('TOLVEK_ENGINE', { mark: () => 0, missed: () => guesses, forgetDays() {} });
  replaceState(clone(DEFAULTS));
});
afterEach(() => {
  guesses = false;
  setNet(false);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('a day that began without a network shows its work without hours', () => {
  S.timetable = [{ id: 's', name: 'Seminar', day: 2, start: '15:00', end: '16:00', kind: 'class' }];
  S.tasks = [{ id: 'essay', name: 'Essay', status: 'queued', created: 1, len: 50 }];
  // What the client answers while it knows nothing.
  const placeDay = ({ tasks }: { tasks: object[] }) => ({ blocks: [], unplaced: tasks });
  Object.assign(globalThis.TOLVEK_PLACE as object, { placeDay });
  guesses = true;
  setNet(true);
  expect(String(planTimelineHTML(TODAY))).toMatch(/Seminar.*Essay/s);
});

// From 09:02 to 10:37 is 95 minutes, below the 120 from which hours are used. To 11:32 it is 150
// minutes, or 2.5 hours, which rounds up to 3.
test('the next fixed thing is as far as it is, in minutes and from two hours on in whole hours', () => {
  const next = (start: string) => {
    S.timetable = [{ id: 's', name: 'Seminar', day: 2, start, end: '20:00', kind: 'class' }];
    return /Next fixed thing · ([^<]*)/.exec(String(planTimelineHTML(TODAY)))?.[1];
  };
  expect([next('10:37'), next('11:32')]).toEqual(['in 95 min', 'in 3 hr']);
});

// The block runs from minute 490 to 540, which is 50 minutes, but the log holds 35 worked, and 35
// is what the row has to show.
test('a sitting is as long as was worked in it, whatever break lay within', () => {
  const [start, at] = [`${TODAY}T08:10`, `${TODAY}T09:00`].map((text) => new Date(text).getTime()) as [
    number,
    number,
  ];
  S.tasks = [{ id: 'essay', name: 'Essay', status: 'done', created: 1, len: 50, doneAt: at }];
  S.log = [{ at, mins: 35, cat: 'Study', start }];
  const blocks = [{ id: 'essay', from: 490, to: 540, part: 0, is: 'done' as const }];
  S.dayPlan = { date: TODAY, from: 485, blocks };
  expect(String(planTimelineHTML(TODAY))).toMatch(/08:10.*09:00.*Essay.*>35m</s);
});
