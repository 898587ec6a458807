// Builds what the desktop program carries beside the site (its pages, the scripts that join pages to it, and its words
// in every language that has them), and opens it.
import { execFileSync, spawn, spawnSync } from 'node:child_process';
import { copyFileSync, existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { build as bundle } from 'esbuild';
import type { Table } from '../desktop/lib/strings.ts';
import desktopWords from '../web/locales/en/v2/desktop.ts';
import lengthWords from '../web/locales/en/v2/length.ts';

const top = resolve(import.meta.dirname, '..');
const desktop = join(top, 'desktop');
/**
 * Everything built lands here, and Electron is started on this folder: it finds the `package.json`
 * written by `buildDesktop` and follows its `main` to `main.mjs`.
 */
export const BUILT = join(desktop, 'built');

const FAMILIES: Record<'desktop' | 'length', object> = { desktop: desktopWords, length: lengthWords };

/** Only whole languages: half a menu in another one helps nobody. */
export function desktopStrings(locales = join(top, 'web/locales')): Table {
  // Flattens the families into one table of full keys: a word `quit` in the family `desktop` would
  // become `v2.desktop.quit`.
  const keyed = (families: typeof FAMILIES) =>
    Object.fromEntries(
      Object.entries(families).flatMap(([family, words]) =>
        Object.entries(words).map(([name, text]) => [`v2.${family}.${name}`, String(text)]),
      ),
    );
  // English comes from the imported modules, so it is in the table even when the folder holds no
  // language at all.
  const table: Record<string, Record<string, string>> = { en: keyed(FAMILIES) };
  for (const file of readdirSync(locales)) {
    // A name such as `pt-BR.json` gives `pt-BR`. Whatever doesn't end in `.json` gives undefined,
    // and then the next line reads nothing and falls back to an empty object.
    const lang = /^([\w-]+)\.json$/.exec(file)?.[1];
    const { desktop, length } = (lang && JSON.parse(readFileSync(join(locales, file), 'utf8')).v2) ?? {};
    // One desktop word that is absent or not a string leaves the whole language out. The words of
    // `length` aren't checked, so a language can be listed without some of them.
    if (lang && desktop && Object.keys(desktopWords).every((name) => typeof desktop[name] === 'string'))
      table[lang] = keyed({ desktop, length: length ?? {} });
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
  // Each page needs a script and a style sheet of its own name: `x.html` asks for `x.ts` and
  // `x.css`, and the bundle fails if one isn't there.
  const named = (end: string) => pages.map((page) => join(desktop, 'pages', page.replace(/\.html$/, end)));
  // The four bundles don't depend on each other and run side by side. If one fails, nothing below
  // is written. `electron` stays external because Electron itself provides that module when the
  // program runs.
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
    bundle({
      ...options,
      entryPoints: [join(desktop, 'electron.ts')],
      outfile: join(BUILT, 'main.mjs'),
      format: 'esm',
      platform: 'node',
      external: ['electron'],
    }),
  ]);
  if (!existsSync(BUILT)) mkdirSync(BUILT);
  // The pages go in unchanged, beside their scripts and styles. Their folder exists by now because
  // the first bundle has written into it.
  for (const page of pages)
    writeFileSync(join(BUILT, 'pages', page), readFileSync(join(desktop, 'pages', page)));
  writeFileSync(join(BUILT, 'strings.json'), JSON.stringify(desktopStrings()));
  mkdirSync(join(BUILT, 'assets'), { recursive: true });
  copyFileSync(join(top, 'web/static/icon.png'), join(BUILT, 'assets/icon.png'));
  const manifest = {
    name: 'tolvek-desktop',
    productName: 'Tolvek',
    desktopName: 'tolvek.desktop',
    version: VERSION,
    main: 'main.mjs',
  };
  writeFileSync(join(BUILT, 'package.json'), JSON.stringify(manifest));
}

/**
 * Being a `const`, this has no value until the module has run to this point, so `buildDesktop`
 * can't be called from any line above.
 */
const VERSION: string = JSON.parse(readFileSync(join(top, 'package.json'), 'utf8')).version;

/** Where Electron's own program is. The package fetches it at the first start, where that is allowed. */
function electron(): string | null {
  const folder = join(top, 'node_modules/electron');
  // `path.txt` names the program within `dist`. Null means that either the note or the program it
  // names isn't there.
  const at = () => {
    const note = join(folder, 'path.txt');
    const path = existsSync(note) && join(folder, 'dist', readFileSync(note, 'utf8'));
    return path && existsSync(path) ? path : null;
  };
  // Without the package's folder there is nothing to fetch with, and `at()` answers null.
  if (at() || !existsSync(folder)) return at();
  console.log('Fetching Electron');
  // Holds everything up for at most five minutes. How it ended isn't looked at, because `at()`
  // then tells whether the program is there.
  spawnSync(process.execPath, [join(folder, 'install.js')], { stdio: 'ignore', timeout: 300_000 });
  return at();
}

/**
 * An empty `CHROMIUM` counts as none, and the script is asked instead.
 */
export const chromiumPath = (): string =>
  process.env['CHROMIUM'] || execFileSync(join(top, 'script/browser'), { encoding: 'utf8' }).trim();

/**
 * Opens the program on an address of the application. Answers once it has ended. `data` is its own folder, apart from
 * that of an installed Tolvek.
 */
export async function openDesktop(
  address: string,
  data: string,
  args: readonly string[],
  openOutside: (address: string) => void,
): Promise<void> {
  await buildDesktop();
  const env = { ...process.env, TOLVEK_URL: address };
  // `TOLVEK_DESKTOP=chromium` passes Electron by, and so its fetching too.
  const program = process.env['TOLVEK_DESKTOP'] === 'chromium' ? null : electron();
  if (program) {
    const more = { TOLVEK_DESKTOP_DATA: data, TOLVEK_WEB: join(top, 'build') };
    const child = spawn(program, [BUILT, ...args], { stdio: 'inherit', env: { ...env, ...more } });
    // A program that couldn't be started ends the wait as well, so the caller gets an answer and
    // no error in both cases.
    await new Promise<void>((done) => child.on('exit', () => done()).on('error', () => done()));
    return;
  }
  console.log(
    'Electron could not be had, so the program runs in Chromium. It has no icon in the tray there:',
  );
  console.log('start it again to see its window, and end it with Ctrl+C.');
  const { chromiumHost } = await import('../desktop/chromium.ts');
  const { start } = await import('../desktop/main/start.ts');
  const host = chromiumHost({
    chromium: chromiumPath(),
    data,
    built: BUILT,
    web: join(top, 'build'),
    version: VERSION,
    args,
    env,
    openOutside,
    said: (line) => console.log(line),
  });
  // Only the first signal of each kind is caught, so that the host can end in order. A second
  // Ctrl+C finds no listener and ends the process in the usual way.
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => host.quit());
  if (await start(host)) await host.ended;
}
