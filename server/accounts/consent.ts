// What somebody agreed to, each answer with its day. The newest counts.

import { flag, text } from '../base/fields.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { accountOf, isProtected } from './accounts.ts';
import { addConsent, mailConfirmation } from './address.ts';

const KINDS = ['analytics', 'training', 'health', 'marketing'];
/** The wording that is asked for now. */
const HEALTH_VERSION = '2026-11-02';

export function consentRoutes(routes: Routes, services: Services): void {
  const { store, clock, live, limits, mails } = services;

  /** A yes counts once the link in the mail was opened: anybody can type an address. */
  async function askForUpdates(id: number): Promise<{ pending: boolean; why?: string }> {
    const { email, marketing } = accountOf(services, id);
    if (!email) throw new Refusal(409, 'v2.server.noEmail', 'noEmail');
    if (marketing) return { pending: false };
    limits.take('mail', id);
    await store.write(() => store.run('update account set marketing_pending = 1 where id = ?', id));
    live.hint(id, 'account');
    const sent = await mailConfirmation(services, id);
    // Nobody is told to look for a mail that was never on its way.
    if (sent && mails.posted) return { pending: true };
    return { pending: true, why: sent ? 'written' : 'refused' };
  }

  routes.signed('POST', '/api/consent', async ({ account, body }) => {
    const kind = text(body, 'kind', 1, 20);
    if (!KINDS.includes(kind)) throw badInput();
    const granted = flag(body, 'granted');
    const guarded = kind === 'analytics' || kind === 'marketing';
    if (granted && guarded && isProtected(accountOf(services, account), clock.now()))
      throw new Refusal(403, 'v2.server.minorSafe', 'minorSafe');
    if (granted && kind === 'marketing') return askForUpdates(account);
    await store.write(() => {
      addConsent(services, account, kind, granted, kind === 'health' ? HEALTH_VERSION : null);
      if (kind === 'health' && !granted)
        store.run(
          `delete from planned where kind in ('med', 'care')
           and subscription in (select id from subscription where account = ?)`,
          account,
        );
      if (kind === 'marketing')
        store.run('update account set marketing = 0, marketing_pending = 0 where id = ?', account);
    });
    live.hint(account, 'account');
    return { pending: false };
  });
}
