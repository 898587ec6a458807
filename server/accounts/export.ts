// Everything that is kept for a person, as they may take it along. The page reads `account` from it at each start.

import { Ready } from '../base/route.ts';
import type { Services } from '../base/services.ts';
import { type Account, ageOn, dayOf, isMinorByAge, isProtected } from './accounts.ts';

const instant = (ms: number) => new Date(ms).toISOString();

/** The day somebody turns 18; who was born on 29 February does so on 1 March. */
function adultOn(dob: string): string {
  const [y, m, d] = dob.split('-').map(Number);
  return new Date(Date.UTC(y! + 18, m! - 1, d!)).toISOString().slice(0, 10);
}

export function exportOf(services: Services, account: Account): Ready {
  const { store, clock, kept } = services;
  const now = clock.now();
  const { id, dob } = account;
  const byAge = isMinorByAge(account, now);
  const madeOn = dayOf(account, account.created_at);
  const consents = store.all<{ kind: string; granted: number; at: number; version: string | null }>(
    'select kind, granted, at, version from consent where account = ? order by id',
    id,
  );
  const newest = new Map(consents.map((consent) => [consent.kind, consent]));
  const analytics = newest.get('analytics');
  const state = store.one<{ rev: number; data: string }>('select rev, data from state where account = ?', id);
  const rest = {
    account: {
      id,
      username: account.username,
      email: account.email,
      email_verified: account.email_at !== null,
      marketing: account.marketing === 1,
      marketing_pending: account.marketing_pending === 1,
      is_minor: isProtected(account, now),
      minor_by_age: byAge,
      ga_consent: analytics?.granted === 1,
      ...(analytics && { ga_at: instant(analytics.at) }),
      training_optout: newest.get('training')?.granted === 0,
      ...(dob && { adult_on: adultOn(dob) }),
      // Only of who was protected by age when they came.
      ...(dob && !byAge && ageOn(dob, madeOn) < 18 && { adult_since: adultOn(dob) }),
      health: newest.get('health')?.granted === 1,
      created_at: instant(account.created_at),
    },
    consents: consents.map(({ kind, granted, at, version }) => ({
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
