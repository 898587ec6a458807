// What the programs around the page ask and tell: which releases there are, what somebody opens Tolvek with, and the age
// band that a phone's store gives.
import { asText } from '../../web/app/base/records.ts';
import { accountOf, userOf } from '../accounts/accounts.ts';
import { hearBand } from '../accounts/age.ts';
import { badInput } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

const SOURCES = ['play', 'apple'];
const BANDS = ['under13', '13to15', '16to17', '18plus'];
const KINDS_MAX = 10;

export function deviceRoutes(routes: Routes, services: Services): void {
  const { instead } = services;

  // A program without a release is left out, and nothing was released yet.
  routes.open('GET', '/api/app-version', () => instead.versions ?? {});

  // Heard and not kept: nobody here counts devices.
  routes.signed('POST', '/api/platforms/seen', ({ body: { kinds } }) => {
    if (!Array.isArray(kinds) || kinds.length > KINDS_MAX || !kinds.every((kind) => typeof kind === 'string'))
      throw badInput();
    return {};
  });

  routes.signed('POST', '/api/age/signal', async ({ body, account }) => {
    const { source, band } = body;
    if (!SOURCES.includes(asText(source)) || !BANDS.includes(asText(band))) throw badInput();
    await hearBand(services, account, asText(band));
    const { isMinor, minorByAge } = userOf(services, accountOf(services, account));
    return { isMinor, minorByAge };
  });
}
