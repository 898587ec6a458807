// Devices of one account as the whole exchange runs on them: each has the application's core, its store, its clock and its
// timers. How its requests go is said by the world it is in.

import { vi } from 'vitest';
import { FakeStore } from './world.ts';

const turn = () => new Promise((done) => setImmediate(done));

export async function freshCore() {
  vi.resetModules();
  const [board, exchange, queue, account, disk, known, network, state, store, stamps] = await Promise.all([
    import('../../base/board.ts'),
    import('../sync/exchange.ts'),
    import('../sync/queue.ts'),
    import('../sync/account.ts'),
    import('../disk.ts'),
    import('../known.ts'),
    import('../sync/network.ts'),
    import('../state.ts'),
    import('../store.ts'),
    import('../stamps.ts'),
  ]);
  board.board.pushCloud = exchange.pushCloud;
  return { board: board.board, exchange, queue, account, disk, known, network, state, store, stamps };
}
export type Core = Awaited<ReturnType<typeof freshCore>>;

export interface Around {
  now: number;
  person: { id: number; token: string };
  ask: (device: Device, path: string, init: RequestInit) => Promise<Response>;
}

export class Device {
  readonly local = new FakeStore();
  /** Pushes that wait for a burst of saves to end, and pauses between tries. */
  private timers = new Map<number, () => void>();
  private n = 0;
  busy = false;
  /** Pushes of a page that was hidden and stayed: they overlap whatever else it does. */
  readonly hidden = new Set<Promise<unknown>>();

  constructor(
    readonly name: string,
    readonly core: Core,
    /** How far its clock is ahead. */
    public skew: number,
    private readonly world: Around,
  ) {}

  get S() {
    return this.core.state.S;
  }

  enter(): void {
    vi.setSystemTime(this.world.now + this.skew);
    vi.stubGlobal('localStorage', this.local);
    vi.stubGlobal('navigator', { userAgent: this.name });
    vi.stubGlobal('fetch', (path: string, init: RequestInit) => this.world.ask(this, path, init));
    vi.stubGlobal('setTimeout', (work: () => void) => {
      this.timers.set(++this.n, work);
      return this.n;
    });
    vi.stubGlobal('clearTimeout', (id: number) => this.timers.delete(id));
  }

  /** Does something as this device, and waits until it has come to rest. */
  async as<T>(work: (core: Core) => T | Promise<T>): Promise<T> {
    this.busy = true;
    this.enter();
    let done = false;
    const run = (async () => {
      const result = await work(this.core);
      await this.core.queue.inQueue(async () => undefined);
      while (this.hidden.size) await Promise.all(this.hidden);
      return result;
    })().finally(() => {
      done = true;
    });
    for (; !done; await turn())
      // A pause ends a promise, which takes a value; a push that waits takes none.
      for (const [id, work] of this.timers) if (work.length === 1 && this.timers.delete(id)) work();
    this.busy = false;
    return run;
  }

  hide(): void {
    const push = Promise.resolve()
      .then(() => this.core.exchange.pushCloud({ leaving: true }))
      .finally(() => this.hidden.delete(push));
    this.hidden.add(push);
  }

  /** The page is opened, or opened again after it died. */
  async open(): Promise<void> {
    this.timers.clear();
    this.local.left = Number.POSITIVE_INFINITY;
    const { id, token } = this.world.person;
    this.local.items.set('tolvek.token', token);
    this.local.items.set('tolvek.user', JSON.stringify({ id }));
    await this.as(({ disk, account, known }) => {
      disk.openState();
      account.guardAccount();
      known.openKnown();
    });
  }

  /** All that it holds of the account, to compare it with another's. */
  content(): Promise<string> {
    return this.as(({ stamps }) => {
      const { rev, fieldAt, activeSess, activeBreak, schema, ...rest } = this.S;
      return stamps.canonJSON(rest);
    });
  }
}
