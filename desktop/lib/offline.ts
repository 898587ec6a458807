// Answering the site's own addresses from a copy of it, and telling a network that is away from one that is wrong.
import { createHash } from 'node:crypto';
import { extname, join, resolve, sep } from 'node:path';
import { policy } from '../../server/site/policy.ts';

const TYPES: Readonly<Record<string, string>> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.mp3': 'audio/mpeg',
  '.txt': 'text/plain; charset=utf-8',
  '.xml': 'application/xml',
};

export const typeOf = (file: string): string =>
  TYPES[extname(file).toLowerCase()] ?? 'application/octet-stream';

/** The file of a copy that answers an address, whether or not it is there. Null: the copy has nothing to say. */
export function bundledFile(folder: string, address: string, app: string): string | null {
  if (!URL.canParse(address) || new URL(address).origin !== new URL(app).origin) return null;
  let path: string;
  try {
    path = decodeURIComponent(new URL(address).pathname);
  } catch {
    return null;
  }
  if (path.startsWith('/api/') || path.includes('\0')) return null;
  if (path === '/' || !path) path = '/app.html';
  if (path.endsWith('/')) path += 'index.html';
  if (!extname(path)) path += '.html';
  const top = resolve(folder);
  const file = resolve(join(top, path));
  return file.startsWith(top + sep) ? file : null;
}

/** No connection, rather than a wrong one: a bad certificate is a network that is up. */
export const isNetDown = (code: number): boolean =>
  code === -7 || code === -21 || (code <= -100 && code > -200);

export const isSiteAnswer = (address: string, app: string, status: number): boolean =>
  URL.canParse(address) && new URL(address).host === new URL(app).host && status >= 1 && status <= 499;

/** A page from the copy is held to the same rules as the site's own. Its files were checked when they came. */
export function headersFor(file: string, data: Uint8Array): Record<string, string> {
  const headers: Record<string, string> = {
    'content-type': typeOf(file),
    'cache-control': 'no-store',
    'x-content-type-options': 'nosniff',
    // The page never keeps such an answer as the site's.
    'x-tolvek-bundled': '1',
  };
  if (extname(file) !== '.html') return headers;
  const page = new TextDecoder().decode(data);
  const inline = [...page.matchAll(/<script>([\s\S]*?)<\/script>/g)].map(
    ([, script]) =>
      `sha256-${createHash('sha256')
        .update(script as string)
        .digest('base64')}`,
  );
  headers['content-security-policy'] = policy(inline);
  headers['referrer-policy'] = 'strict-origin-when-cross-origin';
  return headers;
}
