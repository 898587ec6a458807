// What the programs around the page ask and tell: which releases there are, what somebody opens Tolvek with, and the age
// band that a phone's store gives.
import { accountOf, userOf } from '../accounts/accounts.ts';
import { badInput } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

const SOURCES = ['play', 'apple'];
const YOUNG = ['under13', '13to15', '16to17'];
const KINDS_MAX = 10;

export function deviceRoutes(routes: Routes, services: Services): void {
  const { store, instead } = services;

  // A program without a release is left out, and nothing was released yet.
  routes.open('GET', '/api/app-version', () => instead.versions ?? {});

  // Heard and not kept: nobody here counts devices.
  routes.signed('POST', '/api/platforms/seen', ({ body: { kinds } }) => {
    if (!Array.isArray(kinds) || kinds.length > KINDS_MAX || !kinds.every((kind) => typeof kind === 'string'))
      throw badInput();
    return {};
  });

  // The band itself is kept nowhere. Of two ages the younger one counts, so it only ever adds protection.
  routes.signed('POST', '/api/age/signal', async ({ body, account }) => {
    const { source, band } = body;
    if (!SOURCES.includes(String(source)) || ![...YOUNG, '18plus'].includes(String(band))) throw badInput();
    if (YOUNG.includes(String(band)))
      await store.write(() => store.run('update account set protected = 1 where id = ?', account));
    const { isMinor, minorByAge } = userOf(services, accountOf(services, account));
    return { isMinor, minorByAge };
  });
}
