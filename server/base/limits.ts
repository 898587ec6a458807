// How often something may be tried: buckets that refill evenly, kept in memory.
import type { Clock } from './clock.ts';
import { tooMany } from './refusal.ts';

const MIN = 60_000;

/** How many, in how long. */
const RULES = {
  token: [600, MIN],
  address: [240, MIN],
  loginName: [10, 10 * MIN],
  loginAddress: [60, 10 * MIN],
  register: [20, 60 * MIN],
  recoverName: [10, 60 * MIN],
  recoverAddress: [30, 60 * MIN],
  resetMail: [3, 60 * MIN],
  resetAddress: [20, 60 * MIN],
  proof: [10, 10 * MIN],
  mail: [6, 60 * MIN],
  dob: [3, 24 * 60 * MIN],
  buddy: [20, 60 * MIN],
  chat: [60, MIN],
  report: [20, 24 * 60 * MIN],
  feed: [20, 60 * MIN],
  inbox: [60, MIN],
  connect: [10, 10 * MIN],
  save: [120, MIN],
  engine: [300, 5 * MIN],
  model: [60, 60 * MIN],
} as const satisfies Record<string, readonly [count: number, ms: number]>;

export type Limit = keyof typeof RULES;

export class Limits {
  /** For each bucket the instant at which it is full again. */
  private readonly full = new Map<string, number>();

  constructor(
    private readonly clock: Clock,
    private readonly on: boolean,
  ) {}

  /** Takes one try out; false, or how long to wait in ms, when there is none left. */
  private wait(limit: Limit, who: string | number): number {
    if (!this.on) return 0;
    const [count, ms] = RULES[limit];
    const key = `${limit} ${who}`;
    const now = this.clock.now();
    const known = this.full.get(key) ?? 0;
    // None takes that long to fill: the clock was put back since.
    const full = Math.max(known > now + 2 * ms ? 0 : known, now) + ms / count;
    if (full > now + ms + 1e-6) return full - now - ms;
    this.full.set(key, full);
    return 0;
  }

  take(limit: Limit, who: string | number): void {
    const wait = this.wait(limit, who);
    if (wait > 0) throw tooMany(wait);
  }

  /** The same for what must not show that it was refused. */
  may(limit: Limit, who: string | number): boolean {
    return this.wait(limit, who) === 0;
  }

  /** What was right after all costs nothing. */
  giveBack(limit: Limit, who: string | number): void {
    const [count, ms] = RULES[limit];
    const key = `${limit} ${who}`;
    const full = this.full.get(key);
    if (full !== undefined) this.full.set(key, full - ms / count);
  }

  forgetFull(): void {
    const now = this.clock.now();
    for (const [key, full] of this.full) if (full <= now) this.full.delete(key);
  }
}
