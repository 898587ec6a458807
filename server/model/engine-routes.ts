// The planning engine's two doors: one for an account, an open one for the demonstration and the public pages.
import { join } from 'node:path';
import { accountOf } from '../accounts/accounts.ts';
import { type Fields, isRecord } from '../base/fields.ts';
import { badInput } from '../base/refusal.ts';
import { Ready, type Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { Threads } from '../base/thread.ts';
import { knownZone } from '../engine/days.ts';
import { MOST_CALLS } from '../engine/index.ts';

export const ENGINE = join(import.meta.dirname, 'engine-worker.ts');

/** Only what the engine reads: nothing else of a request needs to travel. */
function asked({ zone, tables, calls }: Fields): Fields {
  if (!Array.isArray(calls) || calls.length > MOST_CALLS) throw badInput();
  return { zone, tables: isRecord(tables) ? tables : {}, calls };
}

export function engineRoutes(routes: Routes, services: Services): void {
  const { limits, store } = services;
  const own = new Threads(services.threads, ENGINE);
  // Whoever floods the open door keeps nobody waiting who is signed in.
  const open = new Threads(services.threads, ENGINE);
  const answer = async (engine: Threads, who: number | string, body: Fields): Promise<Ready> =>
    new Ready(await engine.answer(who, body));

  routes.signed(
    'POST',
    '/api/engine',
    async ({ account, body }) => {
      const question = asked(body);
      // The zone of the page's clock is the account's: what others are told of its free time keeps to it.
      const zone = knownZone(body['zone']);
      if (zone === body['zone'] && zone !== accountOf(services, account).zone)
        await store.write(() => store.run('update account set zone = ? where id = ?', zone, account));
      return answer(own, account, question);
    },
    { kb: 4096 },
  );

  routes.open(
    'POST',
    '/api/engine/demo',
    ({ address, body }) => {
      limits.take('engine', address);
      return answer(open, address, asked(body));
    },
    { kb: 512 },
  );
}
