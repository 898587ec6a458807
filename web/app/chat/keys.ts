// This device's key of the account, and the keys of chats that it opens.
import type { ChatKeys, KeptKey, KeyBytes } from '../../lib/globals.d.ts';
import { me } from '../core/device.ts';

/** Nothing where the page can't seal: an old browser, or one that was reached without a safe connection. */
export const e2eLib = (): ChatKeys | undefined =>
  globalThis.TOLVEK_E2E?.available() ? globalThis.TOLVEK_E2E : undefined;

const chatUid = (): string => String(me()?.id ?? '');

/**
 * `fp` is how the server knows the account's key. Without one the account has none any more, and with another the one
 * here belongs to a password that is gone: it is forgotten, so that the person is asked instead of locked out.
 */
export async function chatPrivate(fp: string): Promise<KeptKey | null> {
  const library = e2eLib();
  const id = chatUid();
  const entry = library && id ? await library.kept(id) : null;
  if (!entry?.privateKey || fp === entry.fp) return entry;
  await library?.forget(id);
  return null;
}

/** What was opened once on this page: a chat is read anew with every line that arrives. */
const opened = new Map<string, KeyBytes>();

/** By their numbers. One that doesn't open is left out. */
export type OpenKeys = ReadonlyMap<number, KeyBytes>;

export async function chatOpenKeys(
  chat: string,
  me: string,
  grants: ReadonlyMap<number, string>,
  { privateKey }: KeptKey,
): Promise<OpenKeys> {
  const library = e2eLib();
  const keys = new Map<number, KeyBytes>();
  if (library)
    await Promise.all(
      [...grants].map(async ([epoch, grant]) => {
        try {
          const bound = library.grantAad(chat, epoch, me);
          const key = opened.get(bound + grant) ?? (await library.openGrant(grant, privateKey, bound));
          opened.set(bound + grant, key);
          keys.set(epoch, key);
        } catch {
          // Its messages stay sealed until somebody hands this account the key again.
        }
      }),
    );
  return keys;
}
