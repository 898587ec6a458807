// What somebody agreed to, each answer with its day. The newest counts.
import { addConsent } from './address.ts';
import { flag, text } from './fields.ts';
import { badInput } from './refusal.ts';
import type { Routes } from './route.ts';
import type { Services } from './services.ts';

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
