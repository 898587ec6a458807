// The key that opens what others have written. The server keeps it sealed with the password, so a new one takes it along.
import { api } from '../core/sync/api.ts';

/**
 * The key sealed anew; nothing when there is none, or when the old password is wrong, which the server then says. Fails
 * when it can't be fetched: a password changed without it would seal the person's whole history.
 */
export async function chatWrapped(old: string, fresh: string): Promise<{ chatWrapped?: string }> {
  const library = globalThis.TOLVEK_E2E;
  if (!library?.available()) return {};
  const { wrapped } = await api('/api/chat/identity');
  if (typeof wrapped !== 'string' || !wrapped) return {};
  const key = await library.unwrapPrivate(wrapped, old, true).catch(() => null);
  return key ? { chatWrapped: await library.wrapPrivate(key, fresh) } : {};
}
