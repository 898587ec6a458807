// While the product is closed everybody gets a notice, but for who holds a pass.
import type { MiddlewareHandler } from 'hono';
import type { Clock } from './clock.ts';
import type { Live } from './live.ts';
import { Refusal } from './refusal.ts';
import type { Routes } from './route.ts';
import { hashOf, newKey } from './secrets.ts';
import type { Services } from './services.ts';

const PASS_MS = 12 * 3_600_000;

export class Maintenance {
  on = false;
  /** The whole site is off, not only the product. */
  down = false;
  note = '';
  private readonly passes = new Map<string, number>();

  constructor(
    private readonly clock: Clock,
    private readonly live: Live,
  ) {}

  set({ on = this.on, down = this.down, note = this.note }): void {
    this.on = on;
    this.down = down;
    this.note = note;
    if (on) this.live.closeAll();
  }

  /** Opens the gate for one browser and signs nobody in. */
  newPass(): string {
    const pass = `tv_${newKey()}`;
    this.passes.set(hashOf(pass).toString('hex'), this.clock.now() + PASS_MS);
    return pass;
  }

  isPass(pass: string | undefined): boolean {
    return !!pass && (this.passes.get(hashOf(pass).toString('hex')) ?? 0) > this.clock.now();
  }
}

// What has to answer while the product is closed.
const OPEN = /^\/api\/(?:maintenance|status|app-version|where|go\/[^/]*)$/;

export function maintenanceGate({ maintenance }: Services): MiddlewareHandler {
  return async (c, next) => {
    const { on, note } = maintenance;
    if (on && !OPEN.test(c.req.path) && !maintenance.isPass(c.req.header('x-tolvek-pass')))
      throw new Refusal(503, 'v2.server.off', undefined, { error: 'maintenance', note });
    await next();
  };
}

export function maintenanceRoutes(routes: Routes, { maintenance }: Services): void {
  routes.open('GET', '/api/maintenance', ({ header }) => {
    const { on, down, note } = maintenance;
    return { on, pass: maintenance.isPass(header('x-tolvek-pass')), note, down };
  });
}
