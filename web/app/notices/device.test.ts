// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/clock.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DeviceNotice, Lent } from '../../lib/plugins.d.ts';
import { board } from '../base/board.ts';
import { dev } from '../core/device.ts';
import { emptyOutside } from '../core/outside.ts';
import { setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { startNotices } from './beat.ts';
import * as notices from './functions.ts';
import { refreshNativeNotify } from './show.ts';

/** What arrived: "page" or "device" or "alarm", and when. */
let arrived: string[] = [];
/**
 * Writes who spoke and the local time to the minute, such as "page 14:15", so a delay of some
 * seconds doesn't change the result.
 */
const told = (by: string, at = Date.now()) =>
  arrived.push(`${by} ${new Date(at).toTimeString().slice(0, 5)}`);

/**
 * Takes the place of the browser's Notification. Constructing one is what shows it, so the
 * constructor does the recording.
 */
class Shown {
  static permission = 'granted';
  close() {}
  constructor() {
    told('page');
  }
}

/** A phone that shows what is laid on it when its time comes. */
function phone(): Required<Pick<Lent, 'LocalNotifications' | 'TolvekFocus'>> & {
  laid: Map<number, DeviceNotice>;
} {
  const laid = new Map<number, DeviceNotice>();
  // Runs on the fake clock, so phone() has to be called after beforeEach has installed it. A
  // notice is told only if its deletion succeeds, hence once.
  setInterval(() => {
    for (const [id, { schedule }] of laid)
      if (schedule.at.getTime() <= Date.now() && laid.delete(id)) told('device');
  }, 1000);
  return {
    laid,
    LocalNotifications: {
      // Laying a notice under an id that is already there replaces it, so laying the same one
      // again doesn't make it ring twice.
      schedule: async ({ notifications }) => {
        for (const notice of notifications) laid.set(notice.id, notice);
      },
      cancel: async ({ notifications }) => {
        for (const { id } of notifications) laid.delete(id);
      },
      checkPermissions: async () => ({ display: 'granted' }),
      createChannel: async () => undefined,
    },
    TolvekFocus: {
      // Recorded when the alarm is set, not when it would ring; the time in the entry is the one
      // asked for.
      setAlarm: async ({ hour, minutes }) => arrived.push(`alarm ${hour}:${minutes}`),
    },
  };
}

/**
 * The ways in which a plugin's verb can fail; the keys complete the test's title. Throwing at once
 * and rejecting are kept apart because only the second yields a promise, and the last one is
 * settled by nobody.
 */
const MANNERS = {
  lacks: null,
  throws: () => {
    throw new Error('no');
  },
  refuses: () => Promise.reject(new Error('not implemented')),
  'refuses late': () => new Promise((_, no) => setTimeout(no, 1000)),
  'never answers': () => new Promise(() => undefined),
};

beforeEach(() => {
  // Two in the afternoon, half an hour before the dentist. The tests expect the reminder a quarter
  // of an hour ahead, at 14:15.
  vi.useFakeTimers({ now: new Date('2026-07-06T14:00') });
  vi.stubGlobal('Notification', Shown);
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  document.body.innerHTML = '<main id="main"></main>';
  localStorage.clear();
  arrived = [];
  setSess(null);
  replaceState({ ...clone(DEFAULTS), nudge: { on: false, hour: 14 } });
  S.tasks = [{ id: 'd', name: 'Dentist', status: 'queued', created: 1, at: '14:30' }];
  Object.assign(board, notices);
});
// The beat and the phone both run on intervals that nothing else stops, so they are cleared before
// the real clock returns.
afterEach(() => {
  vi.clearAllTimers();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The plugins are stubbed before anything asks for them. The refresh is not awaited: with a verb
 * that answers late or not at all it could settle only as the fake clock moves, which the last
 * line does.
 */
async function open(plugins: Lent): Promise<void> {
  vi.stubGlobal('TolvekPhone', { native: () => true, plugins });
  startNotices();
  void refreshNativeNotify().then(notices.remindAll);
  await vi.advanceTimersByTimeAsync(10_000);
}

const verbs = [
  ['LocalNotifications', 'schedule'],
  ['LocalNotifications', 'cancel'],
  ['LocalNotifications', 'checkPermissions'],
  ['LocalNotifications', 'createChannel'],
  ['TolvekFocus', 'setAlarm'],
] as const;

// Five verbs in five manners make 25 cases.
test.each(
  verbs.flatMap(([plugin, verb]) => Object.keys(MANNERS).map((manner) => [plugin, verb, manner] as const)),
)('a reminder arrives once where %s.%s %s', async (plugin, verb, manner) => {
  const device = phone();
  Object.assign(device[plugin], { [verb]: MANNERS[manner as keyof typeof MANNERS] });
  await open(device);
  // Ends after 14:40, past both the reminder and the appointment, so a late second notice would be
  // caught too.
  await vi.advanceTimersByTimeAsync(40 * 60_000);
  // Only a failing schedule keeps the notice off the device, and then the page says it. The other
  // verbs may fail without moving it. The whole list is compared, so silence and a double both
  // fail.
  expect(arrived).toEqual([`${verb === 'schedule' ? 'page' : 'device'} 14:15`]);
});

test('an alarm stands for its notice, is set once, and what it refuses late is a notice', async () => {
  S.remind = { timed: { leads: [15], style: 'alarm' } };
  const device = phone();
  await open(device);
  // Asked a second time on purpose: the alarm is known by its tag and must not be set again, and
  // its notice must not be laid beside it.
  notices.remindAll();
  await vi.advanceTimersByTimeAsync(40 * 60_000);
  expect(arrived).toEqual(['alarm 14:15']);
});

test('a session takes nothing off the device, and leaving all of it', async () => {
  const device = phone();
  await open(device);
  expect(device.laid.size).toBe(1);
  setSess({ taskId: 'x', startTs: Date.now(), plannedSec: 3600, pausedMs: 0, paused: false } as never);
  notices.remindAll();
  await vi.advanceTimersByTimeAsync(1000);
  // Looks for the one title instead of comparing the whole list, since a running session may lay
  // notices of its own.
  expect([...device.laid.values()].map(({ title }) => title)).toContain('Dentist');
  emptyOutside();
  await vi.advanceTimersByTimeAsync(0);
  // The remembered ids must go along with the notices, or the page would go on believing that the
  // device speaks for them.
  expect([device.laid.size, dev().remindIds]).toEqual([0, {}]);
});

test('a phone holds the doses of three days, and the desktop program leaves those it slept through to the page', async () => {
  S.tasks = [];
  S.meds = [{ id: 'm', name: 'Iron', times: ['14:30', '22:00'] }] as never;
  const device = phone();
  await open(device);
  // Two doses a day over three days, starting with today's 14:30, which is still ahead at 14:00.
  expect(device.laid.size).toBe(6);
  // The program shows nothing that is over ten minutes late.
  vi.stubGlobal('TolvekDesktop', { native: () => true, plugins: device });
  vi.stubGlobal('TolvekPhone', undefined);
  // The clock jumps without running the timers between, as in a sleep. The next beat sees a gap of
  // over 150 seconds, waits 15 more and lays the reminders anew, so a minute is enough.
  vi.setSystemTime(new Date('2026-07-06T15:30'));
  device.laid.clear();
  await vi.advanceTimersByTimeAsync(60_000);
  // By the page, which lays it for now.
  expect(arrived).toEqual(['device 15:30']);
  // The computer was off at ten, and the program begins at eleven; opened again, it says nothing twice.
  vi.setSystemTime(new Date('2026-07-06T23:00'));
  device.laid.clear();
  // A start of the desktop program looks back 24 hours, which from 23:00 covers both doses of the
  // day. The 14:30 one was told already, so only that of 22:00 may follow, and the second round
  // must add nothing.
  for (let i = 0; i < 2; i++) {
    startNotices();
    await vi.advanceTimersByTimeAsync(60_000);
  }
  // The first entry is the one checked above.
  expect(arrived.slice(1)).toEqual(['device 23:00']);
});
