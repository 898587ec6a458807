// The public half of somebody's chat key, and the short text by which it is known. Page and server ask the same
// functions: written in another alphabet, every second fingerprint would be another one.

export type PublicKey = { kty: 'EC'; crv: 'P-256'; x: string; y: string };

/** The alphabet of everything that is written here. None of it is a full stop. */
export function b64(bytes: ArrayBuffer | Uint8Array): string {
  let text = '';
  for (const byte of bytes instanceof Uint8Array ? bytes : new Uint8Array(bytes))
    text += String.fromCharCode(byte);
  return btoa(text);
}

/** Nothing but the four members travels on. A private member is refused rather than dropped: it was sent by mistake. */
export function pubOf(key: unknown): PublicKey {
  const { kty, crv, x, y, d } = (key ?? {}) as Record<string, unknown>;
  if (kty !== 'EC' || crv !== 'P-256' || !x || !y || d !== undefined) throw new Error('badkey');
  return { kty, crv, x: String(x), y: String(y) };
}

export async function fingerprint(key: unknown): Promise<string> {
  const { x, y } = pubOf(key);
  return b64(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(`${x}.${y}`))).slice(0, 22);
}
