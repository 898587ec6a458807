// Somebody's chat key: the public half for others to seal to, the private one sealed with a password that isn't kept.
import { type Fields, text } from '../base/fields.ts';
import { badInput } from '../base/refusal.ts';
import type { Services } from '../base/services.ts';

export type Identity = { pub: string; fp: string; wrapped: string };

export const identityOf = ({ store }: Services, account: number): Identity | undefined =>
  store.one<Identity>('select pub, fp, wrapped from chat_identity where account = ?', account);

/** A private key as a device seals it. */
export function wrappedIn(body: Fields, name: string): string {
  const wrapped = text(body, name, 1, 1000);
  if (!/^w1\.\d{4,7}(\.[\w+/=-]+){3}$/.test(wrapped)) throw badInput();
  return wrapped;
}

/** Inside a write. */
export function rewrapChatKey({ store }: Services, account: number, wrapped: string | undefined): void {
  if (wrapped) store.run('update chat_identity set wrapped = ? where account = ?', wrapped, account);
  else store.run('delete from chat_identity where account = ?', account);
}
