// @vitest-environment happy-dom
// Weeks of one person on three devices, one of them with two tabs, through the rooms themselves: sessions, breaks, voyages,
// purchases, things put off, sleeping laptops, wrong clocks that are put right, days without a network. In the end
// nothing is missing, nothing counts twice, and no device has taken a decision back. SEED runs that world again, WORLDS sets
// how many follow it.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { LogEntry } from './core/records/history.ts';
import { type Random, random } from './core/testing/random.ts';
import { FakeServer, type FakeStore, WorldDevice } from './core/testing/world.ts';

const MIN = 60_000;
const HOUR = 60 * MIN;
/**
 * Handed to hear() of the other tab at the end of a step in live().
 */
const WRITES = 'tolvek.v1.write';

/**
 * Loads the modules when called and not at the top of the file: each Page calls it from the
 * callback it gives to WorldDevice.make and keeps the result as its own rooms.
 */
async function rooms() {
  const [
    { board },
    running,
    breaks,
    session,
    start,
    finish,
    later,
    live,
    shared,
    voyage,
    bank,
    put,
    timed,
    visits,
    goals,
    plan,
    routines,
    { closeTop },
  ] = await Promise.all([
    import('./base/board.ts'),
    import('./core/running.ts'),
    import('./breaks/functions.ts'),
    import('./session/functions.ts'),
    import('./session/start.ts'),
    import('./session/finish.ts'),
    import('./session/later.ts'),
    import('./session/live.ts'),
    import('./session/shared.ts'),
    import('./session/voyage.ts'),
    import('./progress/bank.ts'),
    import('./tasks/later.ts'),
    import('./tasks/timed.ts'),
    import('./visits.ts'),
    import('./goals/functions.ts'),
    import('./plan/functions.ts'),
    import('./routines/functions.ts'),
    import('./frame/sheets.ts'),
  ]);
  const { syncMilestones } = goals;
  const { rolloverDay } = plan;
  const { seedMeals, dedupeCoreRoutines } = routines;
  // Fills the board by hand, so that optional calls through it, such as board.togglePause?.() in
  // act(), can reach these functions.
  Object.assign(board, breaks, session, {
    syncMilestones,
    rolloverDay,
    seedMeals,
    dedupeCoreRoutines,
    closeTop,
  });
  return {
    board,
    running,
    breaks,
    start,
    finish,
    later,
    live,
    shared,
    voyage,
    bank,
    put,
    timed,
    visits,
    closeTop,
  };
}
type Rooms = Awaited<ReturnType<typeof rooms>>;

/** The account's running session, as the server keeps it. */
class Sessions {
  live: Record<string, unknown> | null = null;

  /**
   * Applies the action in the body, if there is one, and answers with the session as it then
   * stands. A request without a body only reads. A pause or an end that does not match the running
   * session changes nothing, and its sender learns from the answer what is running.
   */
  answer(body: string | undefined): Response {
    if (body) {
      const { action, device, session = {} } = JSON.parse(body);
      const { live } = this;
      const devices = (live?.['devices'] ?? []) as { id: string }[];
      // A start replaces whatever was running. The sent session may override the pause defaults,
      // but not the owner or the list of devices, which are set after it. Joining when nothing
      // runs is the one case answered with an error status.
      if (action === 'start')
        this.live = { paused: false, pausedMs: 0, ...session, ownerId: device.id, devices: [device] };
      else if (action === 'join' && live) live['devices'] = [...devices, device];
      else if (action === 'join') return Response.json({ error: 'none' }, { status: 409 });
      else if (action === 'leave' && live) {
        live['devices'] = devices.filter(({ id }) => id !== device.id);
        // `devices` is still the list from before the leaving. Of two devices one may go and the
        // session lives on with the other; when the last one goes, it ends.
        if (devices.length < 2) this.live = null;
      } else if (action === 'pause' && live?.['startTs'] === session.startTs) Object.assign(live!, session);
      else if (
        action === 'end' &&
        (!live ||
          [live['startTs'], live['taskId']].some((x) => [session.startTs, session.taskId].includes(x)))
      )
        this.live = null;
    }
    return Response.json({ live: this.live });
  }
}

/**
 * Made anew for each seed and shared by all four pages. `now` is the true time, which a page sees
 * only through its own skew.
 */
interface World {
  r: Random;
  now: number;
  /** Every ten minutes in which a device was awake. */
  up: number[];
  server: FakeServer;
  sessions: Sessions;
  /** How far clocks were apart at most. */
  apart: number;
  /** Sittings in the record of some device, by their start. */
  booked: Set<number>;
  /** The day on which each thing that was put off comes back, by the one who put it off. */
  putOff: Map<string, { day: string | undefined; by: Page | null }>;
}

/**
 * Uses setImmediate because enter() replaces setTimeout with a list that only runTimers() works
 * through: waiting on that here would never end.
 */
const turn = () => new Promise((done) => setImmediate(done));

/** One page: its rooms, its screen and its timers. */
class Page {
  /**
   * make() fills in device and rooms, and the test sets world before it opens a page.
   */
  device!: WorldDevice;
  rooms!: Rooms;
  world!: World;
  /** Tabs of one browser have one clock. */
  clock = { skew: 0 };
  online = true;
  awake = true;
  /**
   * What this page has in the body, kept here while another page uses the document.
   */
  private nodes: Node[] = [];
  /**
   * Due times are on this page's own clock, so changing its skew brings them nearer or puts them
   * off.
   */
  private timers = new Map<number, { at: number; every?: number; work: () => void }>();
  private n = 0;

  static async make(name: string, local?: FakeStore): Promise<Page> {
    const page = new Page();
    page.device = await WorldDevice.make(
      name,
      () => page.now,
      local,
      async () => {
        page.rooms = await rooms();
      },
    );
    return page;
  }

  /**
   * A skew of HOUR makes this page read 09:00 when the world is at 08:00.
   */
  get now(): number {
    return this.world.now + this.clock.skew;
  }
  get S() {
    return this.device.S;
  }

  /**
   * All pages share one global scope, so each must put its own timers, network and screen in place
   * before anything of it runs. Without this, a timer set by one page would land in the list of
   * another.
   */
  private enter(): void {
    const set = (work: () => void, ms = 0, every?: number) => {
      this.timers.set(++this.n, { at: this.now + ms, work, ...(every && { every }) });
      return this.n;
    };
    vi.stubGlobal('setTimeout', (work: () => void, ms?: number) => set(work, ms));
    vi.stubGlobal('setInterval', (work: () => void, ms: number) => set(work, ms, ms));
    vi.stubGlobal('clearTimeout', (id: number) => this.timers.delete(id));
    vi.stubGlobal('clearInterval', (id: number) => this.timers.delete(id));
    vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
      // Fails with a TypeError, as fetch does when the network is gone. Paths other than the
      // session's fail even while online.
      if (!this.online || path !== '/api/session') throw new TypeError('Failed to fetch');
      return this.world.sessions.answer(init.body as string | undefined);
    });
    document.body.replaceChildren(...this.nodes);
  }

  /** Does something here, with all that follows from it at once. */
  async as(work: (rooms: Rooms) => unknown): Promise<void> {
    this.enter();
    this.device.here(() => work(this.rooms));
    // Each round lets pending promises go on and then runs what is due. Three rounds give work
    // started by a timer or an answer the chance to finish before another page takes over the
    // globals.
    for (let i = 0; i < 3; i++) {
      await turn();
      this.device.here(() => this.runTimers());
    }
    // Taken after the rounds, so that it holds what late answers and timers drew.
    this.nodes = [...document.body.childNodes];
    // Notes each sitting the first time any page has it in its log; check() later demands all of
    // them. Its length is tested only then. With six marks in `up` from two hours before its start
    // onwards, it must stay under 120 + 60 = 180 minutes. The two hours allow for a start read
    // from a clock that was ahead.
    for (const { start, mins } of this.S.log) {
      if (!start || this.world.booked.has(start)) continue;
      this.world.booked.add(start);
      // What was planned, an hour over, and all the time that any device was awake.
      const up = this.world.up.filter((at) => at >= start - 2 * HOUR).length * 10;
      expect(mins, 'a night that was booked').toBeLessThan(120 + up);
    }
  }

  private runTimers(): void {
    // Goes through a copy, since work may set and clear timers. One cleared by an earlier timer is
    // skipped, and one newly set waits for the next round.
    for (const [id, timer] of [...this.timers]) {
      if (timer.at > this.now || !this.timers.has(id)) continue;
      // Counts from now and not from the missed time: an interval of one minute runs once after
      // eight hours asleep, not 480 times. The entry is updated before the work, so that the work
      // can still clear it.
      if (timer.every) timer.at = this.now + timer.every;
      else this.timers.delete(id);
      timer.work();
    }
  }

  /**
   * A reload: timers and screen are gone, the storage stays. The modules are not loaded again, so
   * the session they hold in memory has to be cleared by hand before the device opens.
   */
  async open(): Promise<void> {
    this.timers.clear();
    this.nodes = [];
    await this.as(({ running }) => {
      document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
      running.setSess(null);
      this.device.open();
    });
    await this.as(() => {
      this.rooms.live.pollLive();
    });
  }

  /**
   * Exchanges with the server, then lets the breaks follow what arrived. Offline it does nothing.
   */
  async meet(loss = 0): Promise<void> {
    if (!this.online) return;
    await this.as(({ breaks }) => {
      this.device.sync(this.world.server, this.world.r, loss);
      breaks.followRunning();
    });
  }
}

/**
 * Draws one thing to do and does it if the state allows; otherwise the step passes without effect.
 * The order of the branches matters. With a session running, 0 to 6 all reach the ways of ending
 * it, because the branches before need there to be none. Without one, 5 and 6 do nothing.
 */
async function act(world: World, page: Page): Promise<void> {
  const { r, putOff } = world;
  const { S } = page;
  const n = r.below(12);
  await page.as(
    ({ board, running, breaks, start, finish, later, live, voyage, bank, put, timed, closeTop }) => {
      const { sess } = running;
      // Tasks whose id begins with w are worked on, and those with p are put off.
      const open = S.tasks.filter(({ id, status }) => id.startsWith('w') && status === 'queued');
      // What is asked comes first.
      const asked = (id: string) => !!document.querySelector(`#${id}:not([data-closing])`);
      if (asked('howlongscrim')) r.pick([() => board.sayHowLong?.(), closeTop])();
      else if (n < 3 && !sess && open.length) start.startSession(r.pick(open), r.pick([10, 25, 50]));
      else if (n === 3 && !sess) voyage.sail(25, r.chance(0.5));
      else if (n === 4 && !sess) void live.joinLive();
      else if (n < 7 && sess)
        r.pick([
          () => finish.completeSession(),
          () => finish.completeSession(true),
          later.continueLater,
          finish.abandon,
        ])();
      else if (n === 7 && sess && !sess.overtime) board.togglePause?.();
      else if (n === 8 && S.activeBreak)
        r.pick([breaks.endBreakNow, breaks.stopBreakAndWork, breaks.extendBreak])();
      else if (n === 8) breaks.takeOwedBreak();
      else if (n === 9 && open.length && !sess)
        bank.bankMinutes('Told', 'Work', r.pick([5, 40]), r.pick(open));
      else if (n === 10) {
        const id = r.pick(['th_coral', 'hj_flag', 'hj_crates']);
        if (!S.owned.includes(id)) S.owned.push(id);
        page.device.here(({ coins, store }) => {
          coins.recountCoins();
          store.save();
        });
      } else if (n === 11) {
        const task = r.pick(S.tasks.filter(({ id }) => id.startsWith('p')));
        if (!task) return;
        if (r.chance(0.5)) put.setRemindIn(task.id, 2 + r.below(20));
        else {
          timed.moveTaskTo(task, `2026-08-${10 + r.below(20)}`);
          page.device.here(({ store }) => store.save());
        }
        // The first page to put a task off is remembered, and stays so while it alone does it. As
        // soon as a second page does the same, `by` becomes null for good, because which decision
        // should win is then no longer plain, and check() skips the task. The two tabs count as
        // two pages here.
        const by = putOff.get(task.id)?.by;
        putOff.set(task.id, { day: said(task), by: by === undefined || by === page ? page : null });
      }
    },
  );
}

/**
 * Joins both fields into one text, so that a change in either shows in a single comparison.
 */
const said = ({ remindOn, snoozeUntil }: { remindOn?: string; snoozeUntil?: string | null }) =>
  `${remindOn} ${snoozeUntil}`;

/** Time goes on. Whoever is awake sees it pass. */
async function pass(world: World, pages: Page[], minutes: number): Promise<void> {
  // Nobody leaves a device awake over night.
  if (minutes > 2 * 60) for (const page of pages) page.awake = false;
  // Goes in steps of ten minutes at most: 25 becomes 10, 10 and 5. Each adds up to 899 ms, so that
  // times do not stay on round values. The empty work in as() is enough to run the timers that
  // fell due.
  for (let left = minutes; left > 0; left -= 10) {
    world.now += Math.min(10, left) * MIN + world.r.below(900);
    if (pages.some(({ awake }) => awake)) world.up.push(world.now);
    for (const page of pages) if (page.awake) await page.as(() => undefined);
  }
}

/**
 * Leaves out the parts named here, so they may differ between pages that count as agreed. Sorting
 * makes the order of the parts irrelevant.
 */
const content = (page: Page) =>
  page.device.here(({ stamps }) =>
    Object.entries(page.S)
      .filter(([part]) => !['rev', 'fieldAt', 'activeSess', 'activeBreak', 'schema'].includes(part))
      .map(([part, value]) => `${part}: ${stamps.canonJSON(value)}`)
      .sort(),
  );

/**
 * One round may not be enough: what the last page sends reaches the first only in the next.
 * Nothing is lost on the way here, and the first agreement ends it.
 */
async function settle(pages: Page[]): Promise<void> {
  for (let i = 0; i < 12; i++) {
    for (const page of pages) await page.meet();
    const [first, ...others] = pages.map(content);
    if (others.every((other) => other.join() === first?.join())) return;
  }
  // Still not agreed after twelve rounds: comparing the lists themselves makes the failure show
  // which parts differ.
  const [first, ...others] = pages.map(content);
  for (const other of others) expect(other).toEqual(first);
}

/**
 * Unfinished entries are no sittings, though check() adds their minutes to the total like any
 * others.
 */
const counts = (log: readonly LogEntry[]) => log.filter(({ unfinished }) => !unfinished).length;

/**
 * Looks at one page only, which is enough because settle() has made the others equal to it.
 */
function check(world: World, { S }: Page): void {
  const starts = S.log.flatMap(({ start }) => start ?? []);
  expect(new Set(starts).size, 'sittings that count twice').toBe(starts.length);
  expect(
    [...world.booked].filter((start) => !starts.includes(start)),
    'sittings that are missing',
  ).toEqual([]);
  const minutes = S.log.reduce((sum, { mins }) => sum + mins, 0);
  expect([S.memory.focusMin, S.memory.sessions], 'minutes and sittings').toEqual([minutes, counts(S.log)]);
  // Nobody works twice at once: between its first and its last minute a day has no more of them.
  const timed = S.log.filter(({ start, late }) => start && !late);
  // Begun on another device, its start may have been read from a clock that was ahead.
  const ran = timed.flatMap(({ start = 0, at, mins }) => [
    [Math.min(start, at - mins * MIN), 1] as const,
    [at, -1] as const,
  ]);
  let [span, open, since] = [0, 0, 0];
  // Sweeps over starts (+1) and ends (-1) and adds up the time in which at least one sitting was
  // open. At the same instant starts come first. Sittings from 0 to 25 and from 20 to 45 give a
  // span of 45 but a sum of 50; with clocks never apart the limit is 45 + 3, so this overlap
  // fails.
  for (const [at, by] of ran.sort(([a, x], [b, y]) => a - b || y - x)) {
    if (open) span += at - since;
    open += by;
    since = at;
  }
  const sum = timed.reduce((all, { mins }) => all + mins, 0);
  // Between two sittings a clock was put right, and they only seem to overlap.
  expect(sum, 'minutes that count twice').toBeLessThanOrEqual(span / MIN + 1.5 * timed.length + world.apart);
  const pays = S.pays ?? [];
  expect(S.earned, 'what was earned').toBe(pays.reduce((sum, { coins }) => sum + coins, 0));
  for (const [id, { day, by }] of world.putOff) {
    const task = S.tasks.find((one) => one.id === id);
    if (by && task) expect(said(task), `${id} was put off on one device`).toBe(day);
  }
}

beforeEach(() => {
  // Only these two are faked: turn() needs the real setImmediate, and the other timers belong to
  // each page.
  vi.useFakeTimers({ toFake: ['Date', 'performance'] });
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const work = (id: string, more: object = {}) => ({
  id,
  name: id,
  status: 'queued',
  created: 1,
  len: 25,
  sessionsLeft: 9,
  sessionsTotal: 9,
  ...more,
});

/** What a page does that is looked at again. */
async function wake(page: Page): Promise<void> {
  page.awake = true;
  await page.meet(0.1);
  await page.as(({ visits }) => visits.bringUpToDate());
}

/**
 * One step for one page: its network, sleep, clock or a reload at one chance in twelve each, a
 * meeting at two, and something done by the person at six.
 */
async function live(world: World, pages: Page[]): Promise<void> {
  const { r } = world;
  const page = r.pick(pages);
  const n = r.below(12);
  if (n === 0) page.online = !page.online;
  else if (n === 1) page.awake = false;
  else if (n === 2) {
    // Zero stands twice, so that half of the draws put the clock right. Phone and tab share the
    // clock object and change together.
    page.clock.skew = r.pick([0, 0, HOUR, -20 * MIN]);
    const skews = pages.map(({ clock }) => clock.skew / MIN);
    // Zero, the true time, is always counted in: one clock an hour ahead gives 60, and with
    // another 20 minutes behind it is 80. The largest value is kept, since old sittings keep their
    // times.
    world.apart = Math.max(world.apart, Math.max(...skews, 0) - Math.min(...skews, 0));
  } else if (n === 3) await page.open();
  else if (n < 6) {
    if (!page.awake) await wake(page);
    await page.meet(0.2);
    await page.as((rooms) => rooms.live.pollLive());
  } else {
    if (!page.awake) await wake(page);
    await act(world, page);
  }
  // What one tab has written the other one hears.
  const [first, second] = pages as [Page, Page];
  // Only the first two pages share a storage. A tab that is asleep does not hear of the write.
  if (page === first || page === second) {
    const other = page === first ? second : first;
    if (other.awake) await other.as(() => other.device.hear(WRITES));
  }
}

test('weeks on three devices end with the same truth on all of them', async () => {
  const phone = await Page.make('phone');
  const pages = [phone, await Page.make('tab', phone.device.local)];
  // Must be the same object and not a copy, or a later skew would reach only one of the tabs.
  (pages[1] as Page).clock = phone.clock;
  for (const name of ['laptop', 'tablet']) pages.push(await Page.make(name));

  const { SEED, WORLDS } = process.env;
  const first = Number(SEED ?? 1);
  // Without either variable seeds 1 to 3 run, with SEED alone just that one, and SEED=7 with
  // WORLDS=5 runs 7 to 11.
  const worlds = Number(WORLDS ?? (SEED ? 1 : 3));
  for (let seed = first; seed < first + worlds; seed++) {
    const r = random(seed);
    // Math.random gets a sequence of its own, so that a draw inside the app does not shift the
    // choices made with `r`.
    const chance = random(seed + 1);
    vi.spyOn(Math, 'random').mockImplementation(() => chance());
    const world: World = {
      r,
      now: Date.UTC(2026, 6, 6, 8),
      up: [],
      apart: 0,
      server: new FakeServer(),
      sessions: new Sessions(),
      booked: new Set(),
      putOff: new Map(),
    };
    for (const page of pages) {
      // The pages outlive a world, so all that the last one left in them has to be reset before
      // they open.
      Object.assign(page, { world, online: true, awake: true });
      page.clock.skew = 0;
      page.device.local.items.clear();
    }
    try {
      for (const page of pages) await page.open();
      await phone.as(() => {
        const tasks = [0, 1, 2, 3, 4].flatMap((i) => [
          work(`w${i}`),
          work(`p${i}`, { snoozeUntil: '2026-07-06' }),
        ]);
        phone.S.tasks.push(...(tasks as never[]));
        phone.device.here(({ store }) => store.save());
      });
      // The phone meets the server first, so the others receive its tasks in this same round.
      for (const page of pages) await page.meet();
      for (let step = 0; step < 60; step++) {
        await pass(world, pages, r.pick([0, 5, 5, 25, 60, 90, 480]));
        await live(world, pages);
      }
      for (const page of pages) {
        page.online = true;
        page.clock.skew = 0;
      }
      for (const page of pages) if (!page.awake) await wake(page);
      for (const page of pages) {
        // Pages finish one after another, each asking first what is running, so that no session is
        // left open when the logs are compared.
        await page.as((rooms) => rooms.live.pollLive());
        await page.as(({ running, finish }) => running.sess && finish.completeSession());
      }
      await settle(pages);
      check(world, phone);
    } catch (e) {
      throw new Error(`In the world of SEED=${seed}: ${e instanceof Error ? e.message : e}`, { cause: e });
    }
  }
}, 3_600_000);
