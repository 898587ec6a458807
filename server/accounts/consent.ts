// What somebody agreed to, each answer with its day. The newest counts.

import { flag, text } from '../base/fields.ts';
import { badInput } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { addConsent } from './address.ts';

/** The wording that is asked for now. */
const HEALTH_VERSION = '2026-11-02';

export function consentRoutes(routes: Routes, services: Services): void {
  const { store, live } = services;

  routes.signed('POST', '/api/consent', async ({ account, body }) => {
    if (text(body, 'kind', 1, 20) !== 'health') throw badInput();
    const granted = flag(body, 'granted');
    await store.write(() => addConsent(services, account, 'health', granted, HEALTH_VERSION));
    live.hint(account, 'account');
    return { pending: false };
  });
}
