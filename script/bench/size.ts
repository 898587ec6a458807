// What a browser has to fetch before the application stands, compressed; and the engine, which nobody fetches but
// somebody has to understand.
import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { gzipSync } from 'node:zlib';
import { build as bundle } from 'esbuild';
import { build } from '../build.ts';
import type { Bench } from '../timing.ts';

const out = resolve(import.meta.dirname, '../../build');
const { ms } = await build();
const page = readFileSync(join(out, 'app.html'), 'utf8');
const asked = [...page.matchAll(/(?:src|href)="\/([\w/.-]+\.(?:js|css))["?]/g)].map(
  ([, path]) => path as string,
);
/** What comes once the first screen stands, and what hears danger: it changes only when that is learned anew. */
const LATER = { 'rest.js': 450, 'ear.js': 155 };
const zipped = (...paths: string[]) =>
  paths.reduce((sum, path) => sum + gzipSync(readFileSync(join(out, path))).length / 1024, 0);
const sizes = asked.map((path) => zipped(path));

const engine = await bundle({
  entryPoints: [resolve(import.meta.dirname, '../../server/engine/index.ts')],
  bundle: true,
  minify: true,
  format: 'esm',
  charset: 'utf8',
  write: false,
  outdir: '/',
  metafile: true,
});
/** What other languages need is counted by itself, and what was learned nobody has to read. */
const parts = Object.values(engine.metafile.outputs).flatMap(({ inputs }) => Object.entries(inputs));
const speeches = parts.filter(([path]) => /speech\//.test(path));
/** What a language has of its own: its table. */
const ownOf = (language: string) => speeches.filter(([path]) => path.endsWith(`speech/${language}.ts`));
const LANGUAGES = ['de', 'es', 'fr', 'it', 'nl', 'pl'];
const own = LANGUAGES.flatMap(ownOf);
const learned = parts.filter(([path]) => /learned\/.*weights/.test(path));
const sum = (all: typeof parts) =>
  all.reduce((bytes, [, { bytesInOutput }]) => bytes + bytesInOutput, 0) / 1024;

export const benches: Bench[] = [
  { name: 'the build', under: 2000, run: () => [ms] },
  ...asked.map((path, i): Bench => ({ name: path, unit: 'KB', run: () => [sizes[i] as number] })),
  ...Object.entries(LATER).map(
    ([name, under]): Bench => ({ name, unit: 'KB', under, run: () => [zipped(name)] }),
  ),
  {
    name: 'the first script with its words',
    unit: 'KB',
    under: 140,
    run: () => [zipped('app.js', 'locales/en-now.js')],
  },
  {
    name: 'scripts and styles of the first screen',
    unit: 'KB',
    under: 180,
    run: () => [sizes.reduce((sum, size) => sum + size, 0)],
  },
  {
    name: 'the planning engine, minified',
    unit: 'KB',
    under: 210,
    run: () => [sum(parts.filter((part) => !speeches.includes(part) && !learned.includes(part)))],
  },
  ...LANGUAGES.map(
    (language): Bench => ({
      name: `beside it, ${language}`,
      unit: 'KB',
      under: 25,
      run: () => [sum(ownOf(language))],
    }),
  ),
  {
    name: 'and what these tables share',
    unit: 'KB',
    run: () => [sum(speeches.filter((part) => !own.includes(part)))],
  },
];
