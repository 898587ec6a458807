// The site's own files: pages with and without ".html", their scripts, styles and pictures.
import { readFileSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { Hono } from 'hono';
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
  '.txt': 'text/plain; charset=utf-8',
  '.xml': 'application/xml',
};

/** No script runs but the site's own files and the page's first-paint script; markup only through the page's writer. */
function policy(inline: string[]): string {
  return [
    "default-src 'self'",
    `script-src 'self' ${inline.map((hash) => `'${hash}'`).join(' ')}`.trim(),
    "style-src 'self'",
    "style-src-attr 'unsafe-inline'",
    "img-src 'self' data: blob:",
    "media-src 'self' data: blob:",
    "object-src 'none'",
    "base-uri 'none'",
    "form-action 'self'",
    "frame-ancestors 'self'",
    "require-trusted-types-for 'script'",
    'trusted-types tolvek',
  ].join('; ');
}

/** The list of what was built, read again when there is a newer build. */
function listing(folder: string): () => SiteFiles & { has: Set<string> } {
  const file = join(folder, 'site.json');
  let at = 0;
  let kept: (SiteFiles & { has: Set<string> }) | undefined;
  return () => {
    const { mtimeMs } = statSync(file);
    if (!kept || mtimeMs !== at) {
      const read = JSON.parse(readFileSync(file, 'utf8')) as SiteFiles;
      kept = { ...read, has: new Set(read.files) };
      at = mtimeMs;
    }
    return kept;
  };
}

/** The languages that have a catalogue in the built site, English aside. */
export function publishedLanguages(folder: string): () => string[] {
  const list = listing(folder);
  return () =>
    list()
      .files.map((path) => /^locales\/([\w-]+)\.json$/.exec(path)?.[1])
      .filter((lang): lang is string => lang !== undefined && lang !== 'en');
}

export function site(pages: string): Hono {
  const app = new Hono();
  const list = listing(pages);

  app.get('/en/*', (c) =>
    c.redirect(`/${c.req.path.slice(4).replace(/^[/\\]+/, '')}${new URL(c.req.url).search}`, 301),
  );

  app.get('*', async (c) => {
    const { build, has, inline } = list();
    const asked = c.req.path.slice(1);
    const path = [asked || 'index.html', `${asked}.html`, asked === 'demo' ? 'app.html' : ''].find((p) =>
      has.has(p),
    );
    if (!path) return c.text('Not found', 404);
    c.header('Content-Type', TYPES[extname(path)] ?? 'application/octet-stream');
    c.header('X-Content-Type-Options', 'nosniff');
    // A file asked for by its build or named after its content never changes; everything else is asked for again.
    const fixed = c.req.query('v') === build || path.startsWith('fonts/');
    c.header('Cache-Control', fixed ? 'public, max-age=31536000, immutable' : 'no-cache');
    if (path.endsWith('.html')) c.header('Content-Security-Policy', policy(inline[path] ?? []));
    return c.body(await readFile(join(pages, path)));
  });
  return app;
}
