// Builds the site into build/: scripts, styles, words, pages and their files, each asked for by its own content's hash.
// `--watch` builds again after every change.
import { createHash } from 'node:crypto';
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  watch,
  writeFileSync,
} from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join, resolve } from 'node:path';
import { performance } from 'node:perf_hooks';
import { pathToFileURL } from 'node:url';
import { type BuildOptions, build as bundle, type Plugin } from 'esbuild';
import { staleIn } from '../learned/fresh.ts';
import type { SiteFiles } from '../server/site/site-files.ts';
import { application as bothScripts, FIRST, REST } from './application.ts';
import { catalogueFaults, englishWords, wordsFor } from './catalogue.ts';
import { FILMED, FILMS } from './film-files.ts';
import { publicPages } from './pages.ts';
import { signInPage, signInScript, signInWords } from './sign-in.ts';

const top = resolve(import.meta.dirname, '..');
const web = join(top, 'web');
const { resolve: packaged } = createRequire(import.meta.url);

/** Where the source of a script stands that a page asks for. */
function sourceOf(script: string): string {
  const name = script.replace(/\.js$/, '');
  if (name === 'app') return 'app/main.ts';
  if (name === 'rest') return 'app/rest.ts';
  if (name === 'week') return 'app/demo/fresh.ts';
  if (name === 'locales/en') return 'locales/en/index.ts';
  if (name === 'harbour') return 'site/harbour.ts';
  if (name === 'ear') return '../learned/danger/ear.ts';
  if (name === 'config' || name === 'maint') return `lib/${name}.ts`;
  return `${name}.ts`;
}

/** `import sun from '….svg?raw'` gives the file's text, as the rule tests' own loader does. */
const rawText: Plugin = {
  name: 'raw text',
  setup(build) {
    build.onResolve({ filter: /\?raw$/ }, async ({ path, importer, resolveDir, kind }) => {
      const found = await build.resolve(path.slice(0, -4), { importer, resolveDir, kind });
      return found.errors.length ? found : { path: found.path, namespace: 'raw' };
    });
    build.onLoad({ filter: /./, namespace: 'raw' }, ({ path }) => ({
      contents: readFileSync(path, 'utf8'),
      loader: 'text',
      watchFiles: [path],
    }));
  },
};

const sha256 = (data: string | Uint8Array, as: 'hex' | 'base64' = 'hex') =>
  createHash('sha256').update(data).digest(as);

/** Every file below a folder, as paths from it. */
function filesIn(folder: string): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((f) => statSync(join(folder, f)).isFile())
    .map((f) => f.replaceAll('\\', '/'))
    .sort();
}

const icons = new Map<string, string>();

/** An icon in a page's own markup: its name, size and further classes, as in `{{icon sun-fill 24 nav-ic--f}}`. */
function icon(name: string, size: string, more = ''): string {
  const weight = /-(fill|bold)$/.exec(name)?.[1] ?? 'regular';
  const svg =
    icons.get(name) ?? readFileSync(packaged(`@phosphor-icons/core/assets/${weight}/${name}.svg`), 'utf8');
  icons.set(name, svg);
  const start = `<svg class="ic${more}" width="${size}" height="${size}" aria-hidden="true" focusable="false"`;
  return svg.replace('<svg xmlns="http://www.w3.org/2000/svg"', start);
}

/** Harbours in pages, drawn by the application's own hand: one that has begun for who signs in, and a grown one. */
async function harbours(): Promise<Record<'harbour' | 'showcase' | 'night' | 'quiet', string>> {
  const { stitchHarbourSVG } = await import(pathToFileURL(join(web, 'app/harbour/stitch.ts')).href);
  const { FULL } = await import(pathToFileURL(join(web, 'site/showcase.ts')).href);
  const bare = { boat: null, lamp: null, paint: null, jetty: [] };
  const dress = { boat: 'ketch', lamp: null, paint: 'ochre', jetty: ['lanterns', 'flag', 'crates'] };
  const grown = (sky: string): string =>
    stitchHarbourSVG({ ...FULL, sky, momentum: 14 }, 'hero', { dress, lay: {}, discovery: true, buoys: 4 });
  return {
    harbour: stitchHarbourSVG({ sky: 'day', reach: 2, momentum: 9, built: 3, lights: 2 }, 'hero', {
      dress: bare,
      lay: {},
      discovery: false,
      buoys: 0,
    }),
    showcase: grown('day'),
    // Two pictures on one page share no names.
    // Nothing is lit in it yet, and no boat lies there.
    quiet: stitchHarbourSVG({ sky: 'day', reach: 0, momentum: 9, built: 5, lights: 0 }, 'hero', {
      dress: bare,
      lay: { boat: { hidden: true } },
      discovery: false,
      buoys: 0,
    }).replace(/\bst-(?=day|wake)/g, 'st-quiet-'),
    night: grown('night').replaceAll('st-wake-', 'st-night-wake-'),
  };
}

/** The pages of the application itself: a new one is a new service worker, and a changed word elsewhere is not. */
const APPLICATION = ['app.html', 'login.html'];

/** At /demo the application's page has the invented week with it. */
const WEEK = 'week.js';
const withWeek = (page: string): string =>
  page.replace(`<script src="/${FIRST}"`, (script) => `<script src="/${WEEK}"></script>\n${script}`);

/** What a page asks for. */
const askedBy = (page: string): string[] =>
  [...page.matchAll(/(?:src|href|data-inline|data-rest|data-ear)="\/([\w/.-]+\.(?:js|css))"/g)].map(
    ([, path]) => path as string,
  );

/** The English words that the first screen needs. The others come with the second script. */
const FIRST_WORDS = 'locales/en-now.js';

/** The few words that scripts of public pages draw. Such a page never loads a catalogue. */
const pageWords = (lang: string) => `site/words-${lang}.js`;

export interface Built {
  hash: string;
  /** Scripts that a page names and nobody has written yet. */
  missing: string[];
  ms: number;
}

/** `translations` are a test's own, in place of those of the public pages. */
export async function build(
  out = join(top, 'build'),
  translations?: Parameters<typeof publicPages>[1],
): Promise<Built> {
  const from = performance.now();
  const stale = staleIn();
  if (stale.length)
    throw new Error(
      `What these readers learned is older than its texts: ${stale.join(', ')}. Run \`npm run learn\`.`,
    );
  const options = {
    outdir: out,
    bundle: true,
    write: false,
    // Safari knows some properties by a name of its own, which is added to the styles. Scripts stay as they are.
    target: ['es2022', 'safari18'],
    supported: { 'regexp-unicode-property-escapes': true },
    minify: true,
    sourcemap: 'linked',
    legalComments: 'none',
    loader: { '.woff2': 'file' },
    assetNames: 'fonts/[name]-[hash]',
    plugins: [rawText],
    logLevel: 'silent',
  } satisfies BuildOptions;
  // The bundler works in a program of its own: the longest of its work begins before the pages are written here.
  const scripts = bothScripts(join(web, sourceOf(FIRST)), join(web, sourceOf(REST)), options);
  scripts.catch(() => {});
  const templates = new Map(
    readdirSync(web)
      .filter((f) => f.endsWith('.html'))
      .map((f) => [f, readFileSync(join(web, f), 'utf8')]),
  );
  const application = new Set(APPLICATION.flatMap((name) => [name, ...askedBy(templates.get(name) ?? '')]));
  templates.set('demo.html', withWeek(templates.get('app.html') ?? ''));
  const open = publicPages(web, translations);
  for (const [name, page] of open.templates) templates.set(name, page);

  // What pages ask for is what gets built, the service worker, which scripts ask for, and the harbour by itself.
  const asked = new Set(existsSync(join(web, 'sw.ts')) ? ['sw.js', 'harbour.js'] : []);
  for (const page of templates.values()) for (const path of askedBy(page)) asked.add(path);
  // A page may name a script before somebody has written it: it is left out, and said.
  asked.delete(FIRST_WORDS);
  for (const lang of open.languages) asked.delete(pageWords(lang));
  const missing = [...asked].filter((path) => path.endsWith('.js') && !existsSync(join(web, sourceOf(path))));
  for (const path of missing) asked.delete(path);
  const entries = [...asked]
    .filter((path) => path !== FIRST && path !== REST)
    .map((path) => ({
      in: join(web, path.endsWith('.css') ? path : sourceOf(path)),
      out: path.replace(/\.\w+$/, ''),
    }));
  const made = await bundle({ ...options, entryPoints: entries, format: 'iife' });
  const files = new Map<string, Uint8Array>();
  for (const file of made.outputFiles) files.set(file.path.slice(out.length + 1), file.contents);
  const text = new TextEncoder();
  const read = (path: string) => new TextDecoder().decode(files.get(path));
  for (const path of filesIn(join(web, 'static'))) files.set(path, readFileSync(join(web, 'static', path)));
  const recorded = filesIn(join(web, 'static/audio')).join(' ');
  if (files.has('config.js'))
    files.set('config.js', text.encode(read('config.js').replace('__AUDIO__', recorded)));
  const catalogues = new Map<string, unknown>();
  for (const path of filesIn(join(web, 'locales'))) {
    if (!/^[a-z]{2}\.json$/.test(path)) continue;
    const words: unknown = JSON.parse(readFileSync(join(web, 'locales', path), 'utf8'));
    catalogues.set(path, words);
    files.set(`locales/${path}`, text.encode(JSON.stringify(words)));
  }
  const faults = catalogueFaults(files.has('locales/en.js') ? read('locales/en.js') : '', catalogues);
  if (faults.length) throw new Error(faults.join('\n'));
  for (const [path, script] of await scripts) files.set(path, text.encode(script));

  const page = templates.get('demo.html') ?? '';
  const loaded = [...page.matchAll(/<script src="\/([\w/.-]+)"/g)].map(([, path]) => read(path as string));
  const words = wordsFor([page, ...loaded].join('\n'), englishWords(read('locales/en.js')));
  files.set(FIRST_WORDS, text.encode(`globalThis.I18N?.register('en',${JSON.stringify(words)});\n`));

  // Pages that stand without a stylesheet know their faces by name. The others ask for them early: what isn't there when
  // they are painted first stays away until the next page.
  const faces: string[] = [];
  for (const [name, face] of [
    ['text', /atkinson[\w-]*-latin-wght-normal/],
    ['title', /bricolage[\w-]*-latin-wght-normal/],
  ] as const) {
    const [path, data] = [...files].find(([path]) => face.test(path)) ?? [];
    if (!data) continue;
    files.set(`fonts/${name}.woff2`, data);
    faces.push(`<link rel="preload" href="/${path}" as="font" type="font/woff2" crossorigin>`);
  }

  const site = new Set([
    'fonts/text.woff2',
    'fonts/title.woff2',
    ...open.files.keys(),
    ...[...open.languages].map(pageWords),
  ]);
  for (const path of asked) if (!application.has(path) && path !== 'sw.js') site.add(path).add(`${path}.map`);
  const drawn = [...site].filter((path) => path.startsWith('site/') && files.has(path)).map(read);
  for (const lang of open.languages) {
    const all = lang === 'en' ? englishWords(read('locales/en.js')) : catalogues.get(`${lang}.json`);
    const some = JSON.stringify(wordsFor(drawn.join('\n'), all ?? {}));
    files.set(pageWords(lang), text.encode(`globalThis.I18N?.register('${lang}',${some});\n`));
  }
  const signIn = templates.get('login.html') ?? '';
  const runs = askedBy(signIn).filter((path) => /^(?:site|lib)\/.*js$/.test(path) && files.has(path));
  for (const [path, words] of catalogues) {
    const lang = path.slice(0, 2);
    const has = (name: string) => templates.has(`${lang}/${name}.html`);
    templates.set(`${lang}/login.html`, signInPage(signIn, lang, words, has));
    files.set(
      signInWords(lang),
      text.encode(signInScript([signIn, ...runs.map(read)].join('\n'), lang, words)),
    );
    site.add(signInWords(lang));
  }
  for (const [path, made] of open.files) files.set(path, text.encode(made));
  for (const path of filesIn(join(web, 'pages')).filter((name) => name.endsWith('.png'))) {
    files.set(path, readFileSync(join(web, 'pages', path)));
    site.add(path);
  }

  for (const name of Object.values(FILMED))
    for (const [path, end] of [
      ['videos', 'mp4'],
      ['social', 'webp'],
    ]) {
      files.set(`${path}/${name}.${end}`, readFileSync(join(FILMS, `${name}.${end}`)));
      site.add(`${path}/${name}.${end}`);
    }

  const all = createHash('sha256');
  for (const [path, data] of [...files, ...templates].sort(([a], [b]) => (a < b ? -1 : 1)))
    if (!site.has(path) && !(templates.has(path) && !application.has(path)) && !path.endsWith('.map'))
      all.update(`${path}\0`).update(data);
  const hash = all.digest('hex').slice(0, 8);
  // The service worker names its stores after the build, and the second script finds only its own first one.
  for (const path of ['sw.js', FIRST, REST])
    if (files.has(path)) files.set(path, text.encode(read(path).replaceAll('__BUILD__', hash)));

  const pictures = await harbours();
  const sumOf = (path: string) => {
    const data = files.get(path);
    return data ? `?v=${sha256(data).slice(0, 8)}` : '';
  };
  const inline: Record<string, string[]> = {};
  const inlined = new Set<string>();
  for (const [name, template] of templates) {
    const hashes: string[] = [];
    const page = template
      .replace('__BUILD__', hash)
      .replace(/<script src="\/([^"]+)"><\/script>\n?/g, (tag, path: string) =>
        missing.includes(path) ? '' : tag,
      )
      // A page that is drawn by another hand stands in the same frame.
      .replace(
        /\{\{(header|footer)\}\}/g,
        (_, part: 'header' | 'footer') => open.frame(name.replace(/\.html$/, ''), 'en')[part],
      )
      .replace('{{faces}}', () => faces.join('\n'))
      .replace(/\{\{icon ([\w-]+) (\d+)([\w -]*)\}\}/g, (_, name: string, size: string, more: string) =>
        icon(name, size, more),
      )
      .replace(
        /\{\{(harbour|showcase|night|quiet)\}\}/g,
        (_, which: keyof typeof pictures) => pictures[which],
      )
      .replace(
        /((?:src|href|poster|data-rest|data-ear)="\/([\w/.-]+\.(?:js|css|png|webp|json|mp4|vtt)))"/g,
        (_, start: string, path: string) => `${start}${sumOf(path)}"`,
      )
      .replace(/<script data-inline="\/([\w/.-]+)"><\/script>/g, (_, path: string) => {
        const script = read(path).replace(/\n?\/\/# sourceMappingURL=.*\s*$/, '');
        if (/<\/script|<!--/i.test(script)) throw new Error(`${path}: text that would end its own script`);
        inlined.add(path).add(`${path}.map`);
        hashes.push(`sha256-${sha256(script, 'base64')}`);
        return `<script>${script}</script>`;
      });
    inline[name] = hashes;
    files.set(name, text.encode(page));
  }
  for (const path of inlined) files.delete(path);

  const sums = Object.fromEntries([...files].map(([path, data]) => [path, sha256(data)]));
  const manifest = join(out, 'webbundle.json');
  const kept = existsSync(manifest) ? JSON.parse(readFileSync(manifest, 'utf8')) : {};
  // The desktop program keeps the application with it, not the pages about it.
  const listed = [...files]
    .filter(([path]) => !path.endsWith('.map') && !site.has(path))
    .filter(([path]) => !templates.has(path) || application.has(path))
    .map(([path, data]) => [path, sums[path], data.length]);
  // The oldest programs that can run this copy: one that is older keeps the one it has.
  const needs = JSON.parse(read('bundle-needs.json'));
  const same = JSON.stringify(kept.files) === JSON.stringify(listed);
  // The number rises with every build that differs, on whatever machine it was made.
  const seq = same ? kept.seq : Math.max((Number(kept.seq) || 0) + 1, Math.floor(Date.now() / 1000));
  const bundled = text.encode(JSON.stringify({ format: 1, seq, needs, files: listed }));
  files.set('webbundle.json', bundled);
  const analytics = files.has('config.js') && /TOLVEK_GA_ID\s*=\s*["'`]G-/.test(read('config.js'));
  const maps = files.has('config.js')
    ? [...read('config.js').matchAll(/TOLVEK_MAP_\w+\s*=\s*["'`](https:\/\/[\w.-]+)/g)].map(
        ([, origin]) => origin as string,
      )
    : [];
  const whole: SiteFiles = {
    files: { ...sums, 'webbundle.json': sha256(bundled) },
    inline,
    ...(analytics && { analytics }),
    ...(maps.length > 0 && { maps }),
  };
  files.set('site.json', text.encode(JSON.stringify(whole)));

  for (const path of filesIn(out)) if (!files.has(path)) rmSync(join(out, path));
  for (const [path, data] of files) {
    const file = join(out, path);
    if (existsSync(file) && readFileSync(file).equals(data)) continue;
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, data);
  }
  return { hash, missing, ms: performance.now() - from };
}

/** Builds and says how it went. */
async function once(): Promise<boolean> {
  try {
    const { hash, missing, ms } = await build();
    console.log(`Built ${hash} in ${(ms / 1000).toFixed(1)} s`);
    if (missing.length) console.log(`Left out, not written yet: ${missing.join(', ')}`);
    return true;
  } catch (e) {
    console.error((e as Error).message);
    return false;
  }
}

/** Builds, and builds again after every change. */
export async function buildAndWatch(): Promise<void> {
  await once();
  let soon: NodeJS.Timeout | undefined;
  let running: Promise<unknown> = Promise.resolve();
  watch(web, { recursive: true }, () => {
    clearTimeout(soon);
    soon = setTimeout(() => {
      running = running.then(once);
    }, 60);
  });
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  if (process.argv.includes('--watch')) await buildAndWatch();
  else if (!(await once())) process.exitCode = 1;
}
