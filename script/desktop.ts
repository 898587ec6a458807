// Builds what the desktop program carries beside the site: its pages, the scripts that join pages to it, and its words
// in every language that has them.
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { build as bundle } from 'esbuild';
import type { Table } from '../desktop/lib/strings.ts';
import desktopWords from '../web/locales/en/v2/desktop.ts';

const top = resolve(import.meta.dirname, '..');
const desktop = join(top, 'desktop');
export const BUILT = join(desktop, 'built');

/** Only whole languages: half a menu in another one helps nobody. */
export function desktopStrings(locales = join(top, 'web/locales')): Table {
  const keyed = (words: object) =>
    Object.fromEntries(Object.entries(words).map(([name, text]) => [`v2.desktop.${name}`, String(text)]));
  const table: Record<string, Record<string, string>> = { en: keyed(desktopWords) };
  for (const file of readdirSync(locales)) {
    const lang = /^([\w-]+)\.json$/.exec(file)?.[1];
    const words = lang && JSON.parse(readFileSync(join(locales, file), 'utf8')).v2?.desktop;
    if (words && Object.keys(desktopWords).every((name) => typeof words[name] === 'string'))
      table[lang] = keyed(words);
  }
  return table;
}

export async function buildDesktop(): Promise<void> {
  const pages = readdirSync(join(desktop, 'pages')).filter((file) => file.endsWith('.html'));
  const options = {
    bundle: true,
    target: 'es2022',
    minify: true,
    legalComments: 'none',
    logLevel: 'silent',
  } as const;
  const named = (end: string) => pages.map((page) => join(desktop, 'pages', page.replace(/\.html$/, end)));
  await Promise.all([
    bundle({
      ...options,
      entryPoints: [...named('.ts'), ...named('.css')],
      outdir: join(BUILT, 'pages'),
      format: 'iife',
      loader: { '.woff2': 'file' },
      assetNames: '[name]-[hash]',
    }),
    bundle({ ...options, entryPoints: [join(desktop, 'bridge/chromium.ts')], outdir: BUILT, format: 'iife' }),
    bundle({
      ...options,
      entryPoints: [join(desktop, 'bridge/electron.ts')],
      outfile: join(BUILT, 'bridge.cjs'),
      format: 'cjs',
      external: ['electron'],
    }),
  ]);
  if (!existsSync(BUILT)) mkdirSync(BUILT);
  for (const page of pages)
    writeFileSync(join(BUILT, 'pages', page), readFileSync(join(desktop, 'pages', page)));
  writeFileSync(join(BUILT, 'strings.json'), JSON.stringify(desktopStrings()));
}
