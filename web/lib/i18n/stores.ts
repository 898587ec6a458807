// Cookies and browser stores that may be refused: reading then gives nothing and writing does nothing, so that
// no store can hold up the first paint.

type Kind = 'localStorage' | 'sessionStorage';

export function readStore(kind: Kind, key: string): string | null {
  try {
    return globalThis[kind].getItem(key);
  } catch {
    return null;
  }
}

export function writeStore(kind: Kind, key: string, value: string): void {
  try {
    globalThis[kind].setItem(key, value);
  } catch {
    // Refused or full.
  }
}

export function removeStore(kind: Kind, key: string): void {
  try {
    globalThis[kind].removeItem(key);
  } catch {
    // Refused.
  }
}

export function readCookie(name: string): string | null {
  try {
    for (const pair of document.cookie.split('; '))
      if (pair.startsWith(`${name}=`)) return decodeURIComponent(pair.slice(name.length + 1));
  } catch {
    // Refused, or written by something else.
  }
  return null;
}

export function writeCookie(name: string, value: string, seconds: number): void {
  try {
    const secure = location.protocol === 'https:' ? '; Secure' : '';
    // biome-ignore lint/suspicious/noDocumentCookie: the cookie store is not in every browser
    document.cookie = `${name}=${encodeURIComponent(value)}; Path=/; Max-Age=${seconds}; SameSite=Lax${secure}`;
  } catch {
    // Refused.
  }
}
