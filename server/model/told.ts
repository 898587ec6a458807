// Words that were sent to the language model are kept only where whoever runs the server says so, without anything that
// leads back to a person, and never those of somebody who objects, who is protected, or who wrote them in a mail.
import { randomBytes } from 'node:crypto';
import { accountOf, isProtected } from '../accounts/accounts.ts';
import type { Services } from '../base/services.ts';
import { THIRD_PARTY_DOORS } from './third-party.ts';

export async function keepTold(
  services: Services,
  account: number,
  door: string,
  words: string,
): Promise<void> {
  const { settings, store, clock } = services;
  if (!settings.training || THIRD_PARTY_DOORS.includes(door)) return;
  if (isProtected(accountOf(services, account), clock.now())) return;
  const answer = store.one<{ granted: number }>(
    "select granted from consent where account = ? and kind = 'training' order by id desc limit 1",
    account,
  );
  if (answer?.granted === 0) return;
  await store.write(() => store.run('insert into told (id, words) values (?, ?)', randomBytes(16), words));
}
