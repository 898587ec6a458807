// Several devices of one account and a server, in one process. Each device is its own copy of the application's core
// with its own store and its own clock; the network loses requests and answers.

import { vi } from 'vitest';
import type { Plain } from '../../base/records.ts';
import type { State } from '../state.ts';
import type { Random } from './random.ts';

export class FakeStore {
  items = new Map<string, string>();
  /** Writes that still succeed before the page dies; then nothing is written until it is opened again. */
  left = Number.POSITIVE_INFINITY;
  full = false;

  getItem = (key: string): string | null => this.items.get(key) ?? null;
  setItem = (key: string, value: string): void => {
    if (this.full) throw new DOMException('The quota has been exceeded.', 'QuotaExceededError');
    if (this.left <= 0) return;
    this.left--;
    this.items.set(key, value);
  };
  removeItem = (key: string): void => {
    this.items.delete(key);
  };
}

async function freshCore() {
  vi.resetModules();
  return {
    state: await import('../state.ts'),
    store: await import('../store.ts'),
    disk: await import('../disk.ts'),
    device: await import('../device.ts'),
    known: await import('../known.ts'),
    meet: await import('../meet.ts'),
    coins: await import('../coins.ts'),
    stamps: await import('../stamps.ts'),
  };
}

/** Refuses what was built on an older copy, and a save that would empty the account. */
export class FakeServer {
  data: State | null = null;
  rev = 0;

  put(data: State, rev: number, base: number | null): { rev: number } | { data: State; rev: number } {
    const holds = (s: State) => s.tasks.length + s.goals.length + s.books.length + s.log.length > 0;
    const empties = this.data && holds(this.data) && !holds(data) && !data.tasksGone.length;
    if (this.data && (base !== this.rev || empties))
      return { data: structuredClone(this.data), rev: this.rev };
    this.data = structuredClone(data);
    this.rev = Math.max(rev, this.rev + 1);
    return { rev: this.rev };
  }
}

export class WorldDevice {
  /** What hears of writes by other tabs. */
  private heard: ((event: { key: string }) => void)[] = [];
  /** The server's revision that this page's copy holds. */
  private seen: number | null = null;
  /** How often the page was opened. */
  opens = 0;

  private constructor(
    readonly name: string,
    private readonly core: Awaited<ReturnType<typeof freshCore>>,
    private readonly clock: () => number,
    readonly local: FakeStore,
  ) {}

  /**
   * A device, or with the store of another one a second tab of its browser. `also` loads what else stands on this copy of
   * the core.
   */
  static async make(
    name: string,
    clock: () => number,
    local = new FakeStore(),
    also?: () => Promise<unknown>,
  ): Promise<WorldDevice> {
    const core = await freshCore();
    await also?.();
    return new WorldDevice(name, core, clock, local);
  }

  /** The browser tells this tab of a write by another one. */
  hear(key: string): void {
    this.here(() => {
      for (const listener of this.heard) listener({ key });
    });
  }

  /** Everything a device does happens at its own time and on its own store. */
  here<T>(work: (core: Awaited<ReturnType<typeof freshCore>>) => T): T {
    vi.setSystemTime(this.clock());
    vi.stubGlobal('localStorage', this.local);
    vi.stubGlobal('addEventListener', (type: string, listener: () => void) => {
      if (type === 'storage') this.heard = [listener];
    });
    return work(this.core);
  }

  get S(): State {
    return this.core.state.S;
  }

  /** The page is opened, or opened again after it died. */
  open(): void {
    this.opens++;
    this.local.left = Number.POSITIVE_INFINITY;
    this.local.items.set('tolvek.token', 't');
    this.local.items.set('tolvek.user', '{"id":"u1"}');
    this.here(({ disk, known }) => {
      disk.openState();
      known.openKnown();
      this.seen = known.known.seen;
    });
  }

  get dead(): boolean {
    return this.local.left <= 0;
  }

  /** Only once a copy is stored may the device say what it holds. */
  private saw(rev: number): void {
    this.seen = rev;
    this.here(({ device }) => device.setDev({ serverRev: rev }));
  }

  /** One pull and the push that it asks for, while the network loses requests and answers and the page may die. */
  sync(server: FakeServer, r: Random, loss: number): void {
    if (this.dead || r.chance(loss)) return;
    let push = true;
    if (server.data) {
      const { rev } = server;
      const data = structuredClone(server.data) as unknown as Plain;
      const met = this.here(({ meet, store }) => {
        const found = meet.meetServer(data, rev);
        store.persistLocal();
        return found;
      });
      this.saw(rev);
      push = met.push || met.plan;
    }
    if (push) this.push(server, r, loss);
  }

  private push(server: FakeServer, r: Random, loss: number): void {
    for (let i = 0; i < 6 && !this.dead; i++) {
      if (r.chance(loss)) return;
      const copy = this.here(({ meet }) => meet.forCloud());
      const answer = server.put(copy, copy.rev, this.seen);
      if (r.chance(loss)) return;
      if (!('data' in answer)) {
        this.here(({ device }) => device.setDev({ lastPushedRev: copy.rev }));
        this.saw(answer.rev);
        return;
      }
      const met = this.here(({ meet, store }) => {
        const found = meet.meetServer(answer.data as unknown as Plain, answer.rev);
        store.persistLocal();
        return found;
      });
      this.saw(answer.rev);
      if (!met.push && !met.plan) return;
    }
  }
}
