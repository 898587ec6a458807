// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../lib/brand.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { forgetPerson } from '../core/device.ts';
import { TOKEN_KEY } from '../core/keys.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import { setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import * as notices from './functions.ts';
import { sayReminders, startReminders } from './lay.ts';
import { noteTold } from './show.ts';

/**
 * Each request that went through the faked fetch, in the order of sending. The tests count in it
 * by position: plans().slice(2) is what was sent after the first two plans.
 */
const asked: { path: string; body: Record<string, unknown>; keepalive: boolean }[] = [];
/**
 * The status that a request is to fail with. 0 lets it through as 200.
 */
let refuses: (path: string, group: unknown) => number = () => 0;
/**
 * What the page itself showed, as "title. body". Nothing that went to the server lands here.
 */
const said: string[] = [];

class Shown {
  static permission = 'granted';
  close() {}
  constructor(title: string, { body }: { body: string }) {
    said.push(`${title}. ${body}`);
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  // Without a zone this is local time, so a routine at 08:00 is an hour ahead in whatever zone the
  // test runs.
  vi.setSystemTime(new Date('2026-07-06T07:00'));
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  vi.stubGlobal('Notification', Shown);
  vi.stubGlobal('PushManager', class {});
  const subscription = { endpoint: 'https://push.example/1', options: {}, toJSON: () => ({}) };
  const pushManager = { getSubscription: async () => subscription, subscribe: async () => subscription };
  const registration = { pushManager, update: async () => undefined };
  Object.defineProperty(navigator, 'serviceWorker', {
    configurable: true,
    value: { addEventListener: () => undefined, register: async () => registration },
  });
  // A refusal changes the status alone: the body is the same JSON for each path, and the call
  // still resolves, as a real fetch does on a 404.
  vi.stubGlobal('fetch', async (path: string, { body, keepalive }: RequestInit) => {
    const sent = JSON.parse(String(body ?? '{}'));
    asked.push({ path, body: sent, keepalive: !!keepalive });
    const status = refuses(path, sent.group) || 200;
    return new Response(JSON.stringify({ key: 'k', enabled: true, ok: true }), { status });
  });
  localStorage.clear();
  localStorage.setItem(TOKEN_KEY, 'token');
  // Emptied in place. Both are constants that the fake fetch and Shown write to, so they cannot be
  // replaced by new arrays.
  asked.length = said.length = 0;
  refuses = () => 0;
  setSess(null);
  // The day's notice and the idle nudge are off, so that the plans hold what a test lays and
  // nothing of these two.
  replaceState({ ...clone(DEFAULTS), idleNudge: false, nudge: { on: false, hour: 14 } });
  Object.assign(board, notices);
});
afterEach(() => {
  // Before the real clock comes back: what still waits on the fake one must not run on into the
  // next test.
  vi.clearAllTimers();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const routine = (name: string): RoutineRecord =>
  ({
    id: name,
    name,
    anchor: 'morning',
    order: 0,
    lastDone: null,
    count: 0,
    at: '08:00',
    remind: true,
  }) as RoutineRecord;
const plans = () => asked.filter(({ path }) => path === '/api/reminders/plan').map(({ body }) => body);
/**
 * Three seconds are enough for the 1200 ms that a change waits before it is handed over. The async
 * form also lets the promises between the timers settle.
 */
const lay = async (ms = 3000) => {
  startReminders(Date.now());
  await vi.advanceTimersByTimeAsync(ms);
};

test('what is laid is handed over once, and under a new address again', async () => {
  await notices.ensurePush();
  S.routines = [routine('Tablets')];
  await lay();
  // Two items, because a plan reaches 48 hours ahead: from 07:00, today's 08:00 is 1 hour off and
  // tomorrow's 25, while the day after is 49 and falls out. Groups without items are not sent, as
  // an empty plan counts as held already.
  expect(plans()).toMatchObject([{ group: 'routine', items: [{ title: 'Tablets' }, {}] }]);
  await lay();
  // Laying the same again gives the same sign for the group, so no second request goes out.
  expect(plans().length).toBe(1);
  // The server has forgotten this browser.
  S.tasks = [{ id: 'a', name: 'Dentist', status: 'queued', created: 1, at: '14:00' }];
  let known = false;
  // Plans get a 404 until the browser has subscribed anew. The first try, with the dentist alone,
  // is refused and is the second plan in the list. The 404 clears the signs, so the try after it
  // carries both groups.
  refuses = (path) => {
    if (path === '/api/push/subscribe') known = true;
    return path === '/api/reminders/plan' && !known ? 404 : 0;
  };
  // Longer than usual: the wait of 1200 ms is gone through twice, once before the refused try and
  // once after the new subscription.
  await lay(6000);
  expect(
    plans()
      .slice(2)
      .map(({ group }) => group)
      .sort(),
  ).toEqual(['routine', 'timed']);
  // Somebody else signs in here, and their plan is whole.
  forgetPerson();
  localStorage.setItem(TOKEN_KEY, 'another');
  await notices.ensurePush();
  await lay();
  expect(
    plans()
      .slice(4)
      .map(({ group }) => group)
      .sort(),
  ).toEqual(['routine', 'timed']);
  S.notifOn = false;
  await lay();
  // With notices off, a group that the server still holds is sent once more without items, which
  // clears it there.
  expect(
    plans()
      .slice(6)
      .map(({ items }) => items),
  ).toEqual([[], []]);
});

test('a page that is put away sends what was laid a moment ago, and no name of a medicine', async () => {
  await notices.ensurePush();
  await lay();
  const told = { at: Date.now() + 3_600_000, title: 'Time for Iron', body: 'with food' };
  notices.remindDeliver('med', [{ ...told, tag: 'med|m|2026-07-06|08:00' }]);
  S.tasks = [{ id: 'a b/c', name: 'Dentist', status: 'queued', created: 1, at: '14:00' }];
  notices.remindAll();
  // Less than the 1200 ms of the usual wait, so a plan seen below was sent by noticesAway and not
  // by the timer.
  await vi.advanceTimersByTimeAsync(200);
  notices.noticesAway();
  const timed = plans().find(({ group }) => group === 'timed');
  // The space and the slash of the id have become underscores in the tag. The 15 at its end is the
  // standard lead for what has a clock time.
  expect(timed?.['items']).toMatchObject([{ title: 'Dentist', tag: 'task|a_b_c|15' }]);
  expect(asked.at(-1)?.keepalive).toBe(true);
  expect(JSON.stringify(plans())).not.toMatch(/Iron|food/);
});

test('three things at eight are three notices, and what a push has said the page leaves', async () => {
  await notices.ensurePush();
  S.routines = ['Tablets', 'Stretching', 'Water'].map(routine);
  await lay();
  const items = plans().at(-1)?.['items'] as { tag: string }[];
  // The three share one moment, so the tag alone keeps them apart. A tag that was the same for all
  // would leave one notice.
  expect(items.filter(({ tag }) => /\|0\|0$/.test(tag))).toHaveLength(3);
  // This moves the clock without running the timers that were due on the way, so what is said
  // below comes from the direct call to sayReminders.
  vi.setSystemTime(new Date('2026-07-06T08:00:01'));
  noteTold('rt|Water|0|0');
  sayReminders(Date.now());
  expect(said).toEqual(['Tablets. Time for it.', 'Stretching. Time for it.']);
});
