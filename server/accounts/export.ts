// Everything that is kept for a person, as they may take it along, and the account's own record, which pages read.

import type { Fields } from '../base/fields.ts';
import { Ready } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { type Account, adultOn, adultSince, isMinorByAge, isProtected } from './accounts.ts';

const instant = (ms: number) => new Date(ms).toISOString();

/** What the page asks at each start: a dozen fields, whatever else the account holds. */
export function accountRecord({ store, clock }: Services, account: Account): Fields {
  const now = clock.now();
  const { id, dob } = account;
  const since = adultSince(account, now);
  const newest = new Map(consentsOf(store, id).map((consent) => [consent.kind, consent]));
  const analytics = newest.get('analytics');
  return {
    id,
    username: account.username,
    email: account.email,
    email_verified: account.email_at !== null,
    marketing: account.marketing === 1,
    marketing_pending: account.marketing_pending === 1,
    is_minor: isProtected(account, now),
    minor_by_age: isMinorByAge(account, now),
    ga_consent: analytics?.granted === 1,
    ...(analytics && { ga_at: instant(analytics.at) }),
    training_optout: newest.get('training')?.granted === 0,
    ...(dob && { adult_on: adultOn(dob) }),
    ...(since && { adult_since: since }),
    health: newest.get('health')?.granted === 1,
    created_at: instant(account.created_at),
  };
}

const consentsOf = (store: Services['store'], id: number) =>
  store.all<{ kind: string; granted: number; at: number; version: string | null }>(
    'select kind, granted, at, version from consent where account = ? order by id',
    id,
  );

export function exportOf(services: Services, account: Account): Ready {
  const { store, kept } = services;
  const { id } = account;
  const state = store.one<{ rev: number; data: string }>('select rev, data from state where account = ?', id);
  const rest = {
    account: accountRecord(services, account),
    consents: consentsOf(store, id).map(({ kind, granted, at, version }) => ({
      kind,
      granted: granted === 1,
      at: instant(at),
      ...(version && { version }),
    })),
    ...Object.assign({}, ...kept.map(({ take }) => take(id))),
  };
  // The state is handed on as it is stored: half a megabyte need not be read and written again.
  return new Ready(
    `${JSON.stringify(rest).slice(0, -1)},"state":{"rev":${state?.rev ?? 0},"data":${state?.data ?? '{}'}}}`,
  );
}
