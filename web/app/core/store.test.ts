/*
 * Drives an edit on S through `save` into a fake localStorage and on to a mocked push, and back
 * again through `openState`. S belongs to the module and outlives a test, so tests that depend on
 * the state open it from a fresh store first. Fake timers make the gathering of saves and the
 * order of revisions exact. The later tests change who is signed in while a page stays open, and
 * the last one lets two separate devices share one store.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { dev, isMinor, me, setDev } from './device.ts';
import { load, openState } from './disk.ts';
import {
  ASIDE_KEY,
  DEMO_KEY,
  DKEY,
  ENGINE_KEY,
  forgetKeys,
  KEY,
  STORED_KEYS,
  TOKEN_KEY,
  USER_KEY,
  writeKey,
} from './keys.ts';
import { openKnown } from './known.ts';
import { meetServer } from './meet.ts';
import { clone, DEFAULTS, S } from './state.ts';
import { flushPending, persistLocal, pushSoon, save } from './store.ts';
import { FakeStore, WorldDevice } from './testing/world.ts';

const NOW = Date.UTC(2026, 6, 6, 12);
let local: FakeStore;
const push = vi.fn();
const remind = vi.fn();

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
  local = new FakeStore();
  vi.stubGlobal('localStorage', local);
  vi.stubGlobal('sessionStorage', new FakeStore());
  // The store reaches pushing and reminders through these slots of the board, so filling them
  // shows what would be sent without any network.
  Object.assign(board, { pushCloud: push, remindAll: remind });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  // `push` and `remind` are made once for the whole file. Without this, a check that nothing was
  // pushed would count the calls of earlier tests.
  vi.clearAllMocks();
});

/**
 * The token is what lets `pushSoon` and `flushPending` go on at all. The odd 'yes' is truthy
 * without being `true`, which the test about minors relies on.
 */
const signIn = (id = 'u1') => {
  local.setItem(TOKEN_KEY, 'token');
  local.setItem(USER_KEY, JSON.stringify({ id, isMinor: 'yes' }));
};
const stored = (key = KEY) => JSON.parse(local.getItem(key) ?? 'null');

describe('loading', () => {
  // Covers no entry at all, valid JSON of the wrong kind, text cut off in the middle, and an empty
  // record.
  test.each([null, 'null', '5', '"text"', 'true', '[]', '{"tasks": [', '{}'])(
    '%s gives a working state',
    (text) => {
      if (text !== null) local.setItem(KEY, text);
      openState();
      // An empty object matches any object here, so what `equipped` holds is left open while every
      // other default is compared.
      expect(S).toMatchObject(clone({ ...DEFAULTS, equipped: {} }));
      S.tasks.push({ id: 'a', name: 'a' });
      // The push above must land in a copy. An array shared with DEFAULTS would carry this task
      // into the next state made from them.
      expect(DEFAULTS.tasks).toEqual([]);
      save();
      expect(stored().tasks).toHaveLength(1);
    },
  );

  test('text that cannot be read is put aside once, before anything is saved over it', () => {
    local.setItem(KEY, '{"tasks": [{"na');
    openState();
    save();
    // A second unreadable text must not replace the first one put aside, which is the one that
    // held the person's work.
    local.setItem(KEY, 'worse');
    openState();
    expect(local.getItem(ASIDE_KEY)).toBe('{"tasks": [{"na');
  });

  test('parts that nothing here knows survive a load and a save', () => {
    local.setItem(KEY, '{"fromTomorrow": {"deep": [1]}}');
    openState();
    save();
    expect(stored().fromTomorrow).toEqual({ deep: [1] });
  });

  test('a store that was lost has nothing to say against the account', () => {
    // These revisions speak of a state that is no longer stored. Kept, they would set an empty
    // page against the account's copy; the theme concerns the device and stays.
    setDev({ lastPushedRev: 5, serverRev: 6, theme: 'dark' });
    openState();
    openKnown();
    expect(dev()).toEqual({ lastPushedRev: null, serverRev: null, theme: 'dark' });
  });
});

describe('saving', () => {
  test('a full store and a refused one leave a page that works on, and the next write holds everything', () => {
    openState();
    local.full = true;
    setDev({ deviceId: 'mine' });
    expect(dev().deviceId).toBe('mine');
    S.name = 'Ada';
    expect(() => save()).not.toThrow();
    expect(persistLocal()).toBe(false);
    local.full = false;
    // The write that failed is not repeated by itself. This one stores the whole device record, so
    // the id set while the store was full arrives with the theme.
    setDev({ theme: 'dark' });
    expect(stored(DKEY)).toEqual({ deviceId: 'mine', theme: 'dark' });
    S.prefLen = 25;
    save();
    expect(stored()).toMatchObject({ name: 'Ada', prefLen: 25 });

    // Unlike the full store above, this one throws on reading too, so loading has to fall back to
    // an empty state.
    const refuse = () => {
      throw new DOMException('denied', 'SecurityError');
    };
    vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse, removeItem: refuse });
    expect(load()).toMatchObject({ tasks: [] });
    openState();
    S.name = 'Bob';
    expect(() => save()).not.toThrow();
    expect(S.name).toBe('Bob');
  });

  test('in a full store, work done now takes the place of what can be had again', () => {
    openState();
    local.items.set(ENGINE_KEY, 'old answers');
    // Every write fails while the engine's entry exists, so the save can only succeed if that
    // entry is removed and the write tried again.
    local.setItem = (key, value) => {
      if (local.items.has(ENGINE_KEY)) throw new DOMException('full', 'QuotaExceededError');
      local.items.set(key, value);
    };
    S.name = 'Ada';
    save();
    expect(stored().name).toBe('Ada');
  });

  test('of two tabs that write at the same moment neither loses its work', () => {
    let hear: (event: object) => unknown = () => undefined;
    // Stands before `openState` so that the listener is caught, and the test can deliver the other
    // tab's event by hand.
    vi.stubGlobal('addEventListener', (_: string, listener: typeof hear) => {
      hear = listener;
    });
    openState();
    S.tasks.push({ id: 'a', name: 'Mine' } as never);
    save();
    // The other tab's state took the place of this one's, but the mark that stayed is this one's.
    local.setItem(KEY, JSON.stringify({ ...stored(), tasks: [{ id: 'b', name: 'Theirs' }] }));
    hear({ key: writeKey(KEY) });
    // Both places are checked: the merge has to be written back, not merely shown on this page.
    for (const { tasks } of [stored(), S])
      expect(tasks.map(({ id }: { id: string }) => id).sort()).toEqual(['a', 'b']);
  });

  test('a burst is pushed once, 600 ms after its last save', () => {
    signIn();
    openState();
    S.name = 'A';
    save();
    // The second save starts the wait anew: saved at 300 ms, the push is due at 900. At 899
    // nothing has gone out, and one millisecond later there is exactly one push.
    vi.advanceTimersByTime(300);
    S.name = 'B';
    save();
    vi.advanceTimersByTime(599);
    expect(push).not.toHaveBeenCalled();
    vi.advanceTimersByTime(1);
    expect(push).toHaveBeenCalledTimes(1);
  });

  test('a copy that does not name its revision gets the one the server knows it by', () => {
    signIn();
    openState();
    meetServer({ tasks: [{ id: 'a', name: 'a' }] }, 77);
    expect([S.tasks.length, S.rev, dev().lastPushedRev]).toEqual([1, 77, 77]);
  });

  test('a save in which nothing changed leaves nothing pending', () => {
    signIn();
    openState();
    S.name = 'A';
    save();
    // Stands for a push that the server accepted. The timer of the first save is then run out and
    // its call cleared, so that only later pushes count.
    setDev({ lastPushedRev: S.rev });
    vi.runAllTimers();
    push.mockClear();
    const { rev } = S;
    // With the clock moved on, a needless stamp would show as a higher revision.
    vi.setSystemTime(NOW + 5000);
    save();
    flushPending();
    vi.runAllTimers();
    expect(S.rev).toBe(rev);
    expect(push).not.toHaveBeenCalled();
  });

  test('signed out, it is stored and reminded, and nothing is sent', () => {
    openState();
    S.name = 'A';
    save();
    pushSoon();
    flushPending();
    vi.runAllTimers();
    expect(stored().name).toBe('A');
    expect(remind).toHaveBeenCalled();
    expect(push).not.toHaveBeenCalled();
  });

  test('leaving sends at once what is pending', () => {
    signIn();
    openState();
    S.name = 'A';
    save();
    flushPending();
    expect(push).toHaveBeenCalledWith({ leaving: true });
    // Running the timers proves that `flushPending` also cancelled the waiting push; otherwise the
    // same state would go out twice.
    vi.runAllTimers();
    expect(push).toHaveBeenCalledTimes(1);
  });

  test('work saved after another tab has sent its copy is pending, by whatever clock that was dated', () => {
    signIn();
    openState();
    // The other tab's revision lies five seconds ahead. Dated by the clock alone, the first edit
    // would fall below it and the second would equal it, and both would pass for already sent.
    setDev({ lastPushedRev: NOW + 5000 });
    for (const at of [NOW, NOW + 5000]) {
      vi.setSystemTime(at);
      S.name = `at ${at}`;
      save();
      expect(S.rev).toBeGreaterThan(NOW + 5000);
    }
  });

  test('revisions never go back, though the clock does', () => {
    openState();
    S.name = 'A';
    save();
    const { rev } = S;
    // The clock goes back a whole day, yet the revision must still grow, and the changed field
    // must carry that same revision.
    vi.setSystemTime(NOW - 86_400_000);
    S.name = 'B';
    save();
    expect(S.rev).toBeGreaterThan(rev);
    expect(S.fieldAt!.name).toBe(S.rev);
  });
});

describe('whose state it is', () => {
  const demo = (search: string) => {
    vi.stubGlobal('TOLVEK_FLAG', (name: string) => name === 'demo');
    vi.stubGlobal('location', { search, pathname: '/app.html' });
  };

  test('the demonstration never touches the account, and ends with a sign-in', () => {
    local.setItem(KEY, '{"name":"Mine"}');
    demo('?demo=1');
    openState();
    expect(S.name).toBe('');
    S.name = 'Visitor';
    save();
    expect([stored().name, stored(DEMO_KEY).name]).toEqual(['Mine', 'Visitor']);
    // Signed in on another tab while this one still shows the demonstration.
    signIn();
    S.name = 'Still the visitor';
    save();
    vi.runAllTimers();
    expect(stored().name).toBe('Mine');
    expect(push).not.toHaveBeenCalled();
  });

  // '?demo=12' shows that the whole value counts, not its beginning. A sign-in ends the
  // demonstration but not the tour.
  test.each([
    ['?tour=1', true, true],
    ['?demo=1', true, false],
    ['?demo=12', false, false],
    ['', false, false],
  ])('%s: a demonstration signed out %s, signed in %s', async (search, out, signedIn) => {
    const { demoOn } = await import('./demo.ts');
    demo(search);
    expect(demoOn()).toBe(out);
    signIn();
    expect(demoOn()).toBe(signedIn);
  });

  test('a page left open while somebody else signs in keeps its hands off their state', () => {
    signIn('ada');
    openState();
    S.name = 'Ada';
    save();
    // Storage now belongs to somebody else while S still holds Ada's state. The push from her
    // first save is also still waiting, and it asks whose page this is only when it fires.
    local.setItem(KEY, '{"name":"Bob"}');
    signIn('bob');
    S.name = 'Ada again';
    save();
    flushPending();
    vi.runAllTimers();
    expect(stored().name).toBe('Bob');
    expect(push).not.toHaveBeenCalled();
  });

  test('signing out leaves nothing of the person; clearing the device nothing of its set-up', () => {
    // Fills every known key, so that each wider scope can be checked by what it leaves behind.
    for (const key of Object.keys(STORED_KEYS)) local.setItem(key, 'x');
    const left = () => [...local.items.keys()];
    forgetKeys('signIn');
    expect(left()).toContain(KEY);
    expect(left()).not.toContain(TOKEN_KEY);
    forgetKeys('account');
    for (const key of [KEY, ASIDE_KEY, USER_KEY, 'tolvek.engine.v1', 'tolvek.wblog.v1'])
      expect(left()).not.toContain(key);
    expect(left()).toContain(DKEY);
    forgetKeys('device');
    expect(left()).not.toContain(DKEY);
    expect(left()).toContain('tolvek.locale');
  });

  test('nobody is a minor until the record says exactly so', () => {
    signIn();
    expect([me()?.id, isMinor()]).toEqual(['u1', false]);
    local.setItem(USER_KEY, '{"isMinor":true}');
    expect(isMinor()).toBe(true);
    local.setItem(USER_KEY, '{broken');
    expect([me(), isMinor()]).toEqual([null, false]);
  });
});

test('two tabs of one browser keep each other’s work, and the session that runs in one of them', async () => {
  const one = await WorldDevice.make('one', () => NOW);
  // Shares the first device's storage but has a state of its own and a clock 5 ms ahead.
  const two = await WorldDevice.make('two', () => NOW + 5, one.local);
  one.open();
  two.open();
  const running = { taskId: 'a', plannedSec: 60, startTs: NOW, openEnded: false } as never;
  one.S.tasks.push({ id: 'a', name: 'From one' });
  one.S.activeSess = running;
  one.here(({ store }) => store.save());
  // The browser has not told the second tab yet.
  two.S.tasks.push({ id: 'b', name: 'From two' });
  // This tab knows neither the first task nor the running session. Its save has to take in what is
  // stored, or its own list and its empty `activeSess` would erase both.
  two.here(({ store }) => store.save());
  const kept = JSON.parse(one.local.getItem(KEY) as string);
  expect(kept.tasks.map((t: { id: string }) => t.id).sort()).toEqual(['a', 'b']);
  expect(kept.activeSess).toEqual(running);

  for (const tab of [one, two]) {
    tab.hear(`${KEY}.write`);
    expect(tab.S.tasks.map((t) => t.id).sort()).toEqual(['a', 'b']);
    expect(tab.S.activeSess).toEqual(running);
  }
});
