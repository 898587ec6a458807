// The planning engine's two doors: one for an account, an open one for the demonstration and the public pages.
import { accountOf } from '../accounts/accounts.ts';
import type { Fields } from '../base/fields.ts';
import { Ready, type Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { knownZone } from '../engine/days.ts';
import { asked, EngineThread } from './engine-thread.ts';

export function engineRoutes(routes: Routes, services: Services): void {
  const { limits, store } = services;
  const own = new EngineThread();
  // Whoever floods the open door keeps nobody waiting who is signed in.
  const open = new EngineThread();
  const answer = async (engine: EngineThread, body: Fields): Promise<Ready> =>
    new Ready(await engine.answer(asked(body)));

  routes.signed(
    'POST',
    '/api/engine',
    async ({ account, body }) => {
      // The zone of the page's clock is the account's: what others are told of its free time keeps to it.
      const zone = knownZone(body['zone']);
      if (zone === body['zone'] && zone !== accountOf(services, account).zone)
        await store.write(() => store.run('update account set zone = ? where id = ?', zone, account));
      return answer(own, body);
    },
    { kb: 4096 },
  );

  routes.open(
    'POST',
    '/api/engine/demo',
    ({ address, body }) => {
      limits.take('engine', address);
      return answer(open, body);
    },
    { kb: 512 },
  );
}
