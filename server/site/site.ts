// The site's own files: pages with and without ".html", their scripts, styles and pictures.
import { createHash } from 'node:crypto';
import { readFileSync, statSync } from 'node:fs';
import { open, readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, gzip } from 'node:zlib';
import { Hono } from 'hono';
import { accepted } from '../base/words.ts';
import { policy } from './policy.ts';
import type { SiteFiles } from './site-files.ts';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.vtt': 'text/vtt; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.xml': 'application/xml',
};

const READABLE = /^text\/|json$|xml$/;

/** Where Google's tag comes from and what it tells: known to no page unless the site has an id there. */
const GOOGLE: Readonly<Record<string, string>> = {
  'script-src': 'https://*.googletagmanager.com',
  'img-src': 'https://*.google-analytics.com https://*.googletagmanager.com',
  'connect-src':
    'https://*.google-analytics.com https://*.analytics.google.com https://*.googletagmanager.com',
};

export const withAnalytics = (policy: string): string =>
  policy.replace(/(script|img|connect)-src [^;]*/g, (line) => {
    const name = line.slice(0, line.indexOf(' '));
    return `${line} ${GOOGLE[name]}`;
  });

const NOTHING: SiteFiles = { files: {}, inline: {} };

/** The list of what was built, read again when there is a newer build. Before the first there is nothing. */
function listing(folder: string): () => SiteFiles {
  const file = join(folder, 'site.json');
  let at = 0;
  let kept: SiteFiles | undefined;
  return () => {
    const { mtimeMs } = statSync(file, { throwIfNoEntry: false }) ?? {};
    if (mtimeMs === undefined) return NOTHING;
    if (!kept || mtimeMs !== at) kept = JSON.parse(readFileSync(file, 'utf8')) as SiteFiles;
    at = mtimeMs;
    return kept;
  };
}

/** The languages that have a catalogue in the built site, English aside. */
export function publishedLanguages(folder: string): () => string[] {
  const list = listing(folder);
  return () =>
    Object.keys(list().files)
      .map((path) => /^locales\/([\w-]+)\.json$/.exec(path)?.[1])
      .filter((lang): lang is string => lang !== undefined && lang !== 'en');
}

/** Addresses that lead to a page of another name. */
const MOVED: Record<string, string> = {
  register: '/login#register',
  signin: '/login',
  legal: '/impressum',
  'tolvek-for-teens': '/tolvek-for-under-18',
};
/** Kept back from short links: languages, and names that belong to the site whether or not a file stands there. */
const RESERVED =
  'de en es fr it nl pl app index demo pull lang go ops www api test apk audio build css dist fonts html icons js json lib locales maint middleware pages site sitemap social styles txt videos well-known xml';

/** The first part of every address that the site answers itself, in lower case and without an ending. */
export function sitePaths(folder: string): () => ReadonlySet<string> {
  const list = listing(folder);
  let from: SiteFiles | undefined;
  let paths: ReadonlySet<string> = new Set();
  return () => {
    const built = list();
    if (built === from) return paths;
    from = built;
    const own = Object.keys(built.files).map((path) => (path.split('/')[0] as string).replace(/\..*$/, ''));
    paths = new Set(
      [...own, ...RESERVED.split(' '), ...Object.keys(MOVED)].map((name) => name.toLowerCase()),
    );
    return paths;
  };
}

/** The application's page, and the same one at /demo. */
const inApplication = (path: string): boolean => path === 'app.html' || path === 'demo.html';

const isSignIn = (path: string): boolean => /^(?:[a-z]{2}\/)?login\.html$/.test(path);

/** The file that answers an address, also without its ".html". */
function fileFor(address: string, { files }: SiteFiles): string | undefined {
  const asked = address.slice(1);
  const names = [
    asked || 'index.html',
    `${asked}.html`,
    // A language's own front page.
    `${asked.replace(/\/$/, '')}/index.html`,
  ];
  return names.find((name) => Object.hasOwn(files, name));
}

const CHOSEN = /(?:^|; *)tolvek_locale=([a-z]{2})\b/;

/**
 * The sign-in page has one address for everybody. It comes in the language that was chosen on the device, else in the
 * browser's: its scripts would turn to that one only after it was seen in English.
 */
function spoken(path: string, { files }: SiteFiles, header: (name: string) => string | undefined): string {
  if (path !== 'login.html') return path;
  const own = `${CHOSEN.exec(header('Cookie') ?? '')?.[1] ?? accepted(header('Accept-Language'))}/login.html`;
  return Object.hasOwn(files, own) ? own : path;
}

/** The stretch of a file that was asked for; beyond its end `from` is above `to`. Several at once get the whole file. */
export function partAsked(
  range: string | undefined,
  only: string | undefined,
  size: number,
): { from: number; to: number; size: number } | null {
  const [, first = '', last = ''] = /^bytes=(\d{0,15})-(\d{0,15})$/.exec(range ?? '') ?? [];
  // A weak mark can't vouch for single bytes, so what is asked for on its condition comes whole.
  if ((!first && !last) || only !== undefined) return null;
  if (!first) return { from: Number(last) ? Math.max(0, size - Number(last)) : size, to: size - 1, size };
  if (last && Number(last) < Number(first)) return null;
  return { from: Number(first), to: Math.min(size - 1, last ? Number(last) : size - 1), size };
}

async function readPart(path: string, from: number, length: number): Promise<Uint8Array<ArrayBuffer>> {
  const file = await open(path);
  try {
    const data = new Uint8Array(length);
    const { bytesRead } = await file.read(data, 0, length, from);
    return data.subarray(0, bytesRead);
  } finally {
    await file.close();
  }
}

/** Packs each content once, when somebody first asks. Brotli takes a second for a large script: gzip goes out meanwhile. */
function packer(): (sum: string, accepted: string, content: () => Promise<Buffer>) => Promise<Packed> {
  const quick = new Map<string, Promise<Buffer>>();
  const small = new Map<string, Buffer | null>();
  return async (sum, accepted, content) => {
    if (/\bbr\b/.test(accepted)) {
      const packed = small.get(sum);
      if (packed) return { encoding: 'br', data: packed };
      if (packed === undefined) {
        small.set(sum, null);
        void content()
          .then((data) => promisify(brotliCompress)(data))
          .then(
            (data) => small.set(sum, data),
            () => small.delete(sum),
          );
      }
    }
    if (!/\bgzip\b/.test(accepted)) return { data: await content() };
    let packed = quick.get(sum);
    if (!packed) {
      packed = content().then((data) => promisify(gzip)(data));
      packed.catch(() => quick.delete(sum));
      quick.set(sum, packed);
    }
    return { encoding: 'gzip', data: await packed };
  };
}

interface Packed {
  encoding?: 'br' | 'gzip';
  data: Buffer;
}

/** What the page configuration says differs by server, not by build. */
const CONFIG = 'config.js';

/**
 * `others` are the origins whose scripts the sign-in page may load, and `own` what this server has to say at the end of the
 * page configuration.
 */
export function site(pages: string, others = '', own = () => ''): Hono {
  const app = new Hono();
  const list = listing(pages);
  const pack = packer();

  app.get('/en/*', (c) => {
    // As sent: a decoded path could hold what doesn't belong into a header.
    const { pathname, search } = new URL(c.req.url);
    return c.redirect(`/${pathname.slice('/en/'.length).replace(/^\/+/, '')}${search}`, 301);
  });

  app.get('*', async (c) => {
    const built = list();
    const found = fileFor(c.req.path, built);
    if (!found) {
      const moved = MOVED[c.req.path.slice(1)];
      // A page that has no copy in this language is read in English.
      const english = /^\/(?:de|es|fr|it|nl|pl)(\/.*|$)/.exec(c.req.path)?.[1];
      if (moved && Object.hasOwn(MOVED, c.req.path.slice(1))) return c.redirect(moved);
      if (english !== undefined && (english.length < 2 || fileFor(english, built)))
        return c.redirect(english || '/');
      return c.req.path === '/' ? c.redirect('/app') : c.text('Not found', 404);
    }
    const path = spoken(found, built, (name) => c.req.header(name));
    const added = path === CONFIG ? own() : '';
    const sum = `${added && createHash('sha256').update(added).digest('hex').slice(0, 8)}${built.files[path]}`;
    const type = TYPES[extname(path)] ?? 'application/octet-stream';
    // A file asked for by its content or named after it never changes; everything else is asked for again.
    const fixed =
      (path !== CONFIG && c.req.query('v') === sum.slice(0, 8) && !path.endsWith('.html')) ||
      /^fonts\/.+-[0-9A-Z]{8}\./.test(path);
    c.header('Cache-Control', fixed ? 'public, max-age=31536000, immutable' : 'no-cache');
    c.header('ETag', `W/"${sum.slice(0, 16)}"`);
    c.header('X-Content-Type-Options', 'nosniff');
    if (path.endsWith('.html')) {
      const usual = policy(
        built.inline[path] ?? [],
        isSignIn(path) ? others : '',
        inApplication(path) ? built.maps : [],
      );
      const counted = built.analytics && inApplication(path);
      c.header('Content-Security-Policy', counted ? withAnalytics(usual) : usual);
      c.header('Referrer-Policy', 'strict-origin-when-cross-origin');
    }
    if (c.req.header('If-None-Match')?.includes(sum.slice(0, 16))) return c.body(null, 304);
    c.header('Content-Type', type);

    const file = join(pages, path);
    const content = async () => Buffer.concat([await readFile(file), Buffer.from(added)]);
    if (!READABLE.test(type)) {
      c.header('Accept-Ranges', 'bytes');
      // Without it nobody can jump in a recording, and some devices play none at all.
      const part = partAsked(c.req.header('Range'), c.req.header('If-Range'), statSync(file).size);
      if (!part) return c.body(await readFile(file));
      const { from, to, size } = part;
      if (from > to) return c.body(null, 416, { 'Content-Range': `bytes */${size}` });
      return c.body(await readPart(file, from, to - from + 1), 206, {
        'Content-Range': `bytes ${from}-${to}/${size}`,
      });
    }
    c.header('Vary', `Accept-Encoding${found === 'login.html' ? ', Accept-Language, Cookie' : ''}`);
    const { encoding, data } = await pack(sum, c.req.header('Accept-Encoding') ?? '', content);
    if (encoding) c.header('Content-Encoding', encoding);
    return c.body(new Uint8Array(data));
  });
  return app;
}
