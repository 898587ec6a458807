// A platform for tests: nothing happens but what the test lets happen, on a clock that it moves.
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type {
  Answerer,
  Host,
  HostEvents,
  HostWindow,
  MenuItem,
  Notice,
  Sender,
  WindowEvents,
  WindowOptions,
} from './host.ts';

export interface FakeWindow extends HostWindow {
  options: WindowOptions;
  events: WindowEvents;
  address: string;
  sent: [channel: string, data: unknown][];
  shown: boolean;
  open: boolean;
  /** What the person does. */
  minimise(): void;
  restore(): void;
  pressClose(): void;
}

export interface FakeHost extends Host {
  windows: FakeWindow[];
  notices: (Notice & { open: boolean; press(): void })[];
  menu: MenuItem[];
  tooltip: string;
  events: HostEvents;
  /**
   * What was given to detach, in order; nothing is started.
   */
  handed: [command: string, args: string[]][];
  outside: string[];
  answerer: Answerer | null;
  ended: boolean;
  scripts: string[];
  /** Lets time pass; what falls due happens in its order. */
  pass(ms: number): Promise<void>;
  ask(channel: string, from: Partial<Sender>, ...given: unknown[]): Promise<unknown>;
  /** Chooses an item of the tray's menu, at any depth. */
  choose(label: string): void;
}

/**
 * An immediate runs after the promise callbacks already waiting, so chains that need nothing but
 * promises are through by then.
 */
const settled = () => new Promise((done) => setImmediate(done));

/**
 * Months count from 0, so the clock starts on 6 July 2026 at 14:00 local time. Whatever is in
 * change replaces the defaults.
 */
export function fakeHost(change: Partial<Host> = {}, at = new Date(2026, 6, 6, 14, 0).getTime()): FakeHost {
  let now = at;
  const timers = new Set<{ at: number; go: () => void; every?: number }>();
  // Times are absolute: at 1000, a wait of 250 falls due at 1250. The returned function cancels
  // the timer, also from within its own callback.
  const wait = (ms: number, go: () => void, every?: number) => {
    const timer = { at: now + ms, go, ...(every !== undefined && { every }) };
    timers.add(timer);
    return () => void timers.delete(timer);
  };
  const served = new Map<string, (from: Sender, ...given: unknown[]) => unknown>();
  // This folder is really made on the disk; the ones named below it are only paths until somebody
  // creates them.
  const folder = mkdtempSync(join(tmpdir(), 'tolvek-test-'));

  const host: FakeHost = {
    platform: 'linux',
    systemVersion: '6.1.0',
    version: '1.0.6',
    installed: true,
    args: [],
    env: { TOLVEK_URL: 'http://localhost:4180/app' },
    executable: '/opt/Tolvek/tolvek',
    pid: 4242,
    release: { host: '', key: '' },
    words: { en: {}, de: {} },
    folders: {
      data: join(folder, 'data'),
      config: join(folder, 'config'),
      temp: join(folder, 'temp'),
      pages: join(folder, 'pages'),
      web: join(folder, 'web'),
    },
    windows: [],
    notices: [],
    menu: [],
    tooltip: '',
    events: {} as HostEvents,
    handed: [],
    outside: [],
    answerer: null,
    ended: false,
    scripts: [],

    now: () => now,
    after: wait,
    every: (ms, go) => wait(ms, go, ms),
    uptime: () => 5000,
    idle: () => 0,
    alone: async () => true,
    listen: (events) => void (host.events = events),
    // The events come from listen, which must have been called first. The host counts as ended
    // only after both handlers have run.
    quit() {
      host.events.leaving(false);
      host.events.gone();
      host.ended = true;
    },
    permit: () => undefined,
    serve: (channel, answer) => void served.set(channel, answer),
    open(options, events) {
      // Closed windows stay in the list, so an id is never given twice and is always the window's
      // place plus one.
      const window: FakeWindow = {
        id: host.windows.length + 1,
        options,
        events,
        address: '',
        sent: [],
        shown: false,
        open: true,
        load: (address) => void (window.address = address),
        async run(script) {
          host.scripts.push(script);
          return true;
        },
        send: (channel, data) => void window.sent.push([channel, data]),
        show() {
          // Only the change from hidden to shown counts as coming back, so a second show in a row
          // tells nothing. The first show of a new window does tell it.
          const was = window.shown;
          window.shown = true;
          if (!was) events.back?.();
        },
        flash: () => undefined,
        // Closes without asking the closing handler; pressClose is the way that asks.
        close() {
          window.open = window.shown = false;
          events.closed?.();
        },
        visible: () => window.shown,
        area: () => ({ x: options.x ?? 0, y: options.y ?? 0, width: options.width, height: options.height }),
        // Size and place live in the options themselves, where area reads them, so the object
        // given to open changes too.
        resize: (width, height) => Object.assign(options, { width, height }),
        move: (x, y) => Object.assign(options, { x, y }),
        keepOnTop: (onTop) => Object.assign(options, { onTop }),
        minimise() {
          window.shown = false;
          events.away?.();
        },
        restore: () => window.show(),
        pressClose() {
          // Only an explicit false keeps the window, which is then minimised. No handler, or one
          // that returns nothing, lets it close.
          if (events.closing?.() === false) window.minimise();
          else window.close();
        },
      };
      host.windows.push(window);
      return window;
    },
    tray: () => ({ draw: (tooltip, menu) => void Object.assign(host, { tooltip, menu }) }),
    macMenu: () => undefined,
    shortcut: () => true,
    canNotify: () => true,
    notify(notice, press) {
      // A closed notice stays in the list with open set to false, so a test can still look at it.
      const shown = { ...notice, open: true, press };
      host.notices.push(shown);
      return () => void (shown.open = false);
    },
    screens: () => [{ x: 0, y: 0, width: 1600, height: 1000 }],
    openOutside: (address) => void host.outside.push(address),
    login: { set: () => undefined, state: () => ({ on: false, blocked: false, byItself: false }) },
    online: () => true,
    fetch: async () => new Response(''),
    intercept(by) {
      host.answerer = by;
      return true;
    },
    forgetWorkers: async () => undefined,
    tool: async () => null,
    helper: () => null,
    ours: () => false,
    chooseFiles: async () => [],
    // push returns the new length, which is at least 1, so this is true each time.
    detach: (command, args) => !!host.handed.push([command, args]),

    async pass(ms) {
      const end = now + ms;
      for (;;) {
        // Work begun by the last callback may set new timers, and these must be known before the
        // next one is picked.
        await settled();
        // The sort is stable, so timers due at the same moment run in the order they were added.
        const [next] = [...timers].filter((timer) => timer.at <= end).sort((a, b) => a.at - b.at);
        if (!next) break;
        // The clock stands at the due time while the callback runs. A timer already overdue
        // doesn't turn it back.
        now = Math.max(now, next.at);
        // The next turn is set before the callback, so that this can still stop it. With
        // every(500) at time 0, pass(1200) runs it at 500 and 1000, leaves it due at 1500 and ends
        // at 1200.
        if (next.every) next.at += next.every;
        else timers.delete(next);
        next.go();
      }
      now = end;
      await settled();
    },
    async ask(channel, from, ...given) {
      // A channel that nobody serves gives undefined. Fields in from replace the default sender's.
      return served.get(channel)?.({ address: 'http://localhost:4180/app', window: 1, ...from }, ...given);
    },
    choose(label) {
      // Looks through one level first and only then into the submenus, so of two equal labels the
      // outer one wins.
      const find = (items: MenuItem[]): MenuItem | undefined =>
        items.find((item) => item.label === label) ??
        items.flatMap((item) => (item.items ? (find(item.items) ?? []) : []))[0];
      const item = find(host.menu);
      if (!item?.choose || item.disabled) throw new Error(`Nothing to choose: ${label}`);
      item.choose();
    },
  };
  // The same object is returned, not a copy, so the functions above, which go through host, see
  // the replacements.
  return Object.assign(host, change);
}
