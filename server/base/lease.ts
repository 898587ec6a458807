// Which of a person's devices is in charge. Kept in memory: a restart frees them all.
import type { Clock } from './clock.ts';
import type { Live } from './live.ts';

const LEASE_MS = 60_000;

export type Lease = { device: string; label: string };

export class Leases {
  private readonly held = new Map<number, Lease & { until: number }>();

  constructor(
    private readonly clock: Clock,
    private readonly live: Live,
  ) {
    clock.on({
      at: () => {
        let first: number | null = null;
        for (const { until } of this.held.values()) if (first === null || until < first) first = until;
        return first;
      },
      run: (now) => {
        for (const [account, { until }] of this.held) if (until <= now) this.end(account);
      },
    });
  }

  holder(account: number): Lease | null {
    const lease = this.held.get(account);
    return lease && this.clock.isAhead(lease.until, LEASE_MS)
      ? { device: lease.device, label: lease.label }
      : null;
  }

  /** Gives or renews it, for an edit. Reading never does: a laptop left open keeps nobody off their phone. */
  give(account: number, lease: Lease): void {
    this.held.set(account, { ...lease, until: this.clock.now() + LEASE_MS });
  }

  /** Frees what this device holds: of one account, or of any when it cannot say whose. */
  release(device: string, account?: number): void {
    for (const [each, lease] of this.held)
      if (lease.device === device && (account === undefined || account === each)) this.end(each);
  }

  /** The other devices hear of it, pull and unlock themselves. */
  private end(account: number): void {
    const lease = this.held.get(account);
    this.held.delete(account);
    if (lease) this.live.hint(account, 'state', { deviceId: lease.device });
  }

  forget(account: number): void {
    this.held.delete(account);
  }
}
