// What a browser has to fetch before the application stands, compressed.
import { readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { gzipSync } from 'node:zlib';
import { build } from '../build.ts';
import type { Bench } from '../timing.ts';

const out = resolve(import.meta.dirname, '../../build');
const { ms } = await build();
const page = readFileSync(join(out, 'app.html'), 'utf8');
const asked = [...page.matchAll(/(?:src|href)="\/([\w/.-]+\.(?:js|css))["?]/g)].map(
  ([, path]) => path as string,
);
const sizes = asked.map((path) => gzipSync(readFileSync(join(out, path))).length / 1024);

export const benches: Bench[] = [
  { name: 'the build', under: 2000, run: () => [ms] },
  ...asked.map((path, i): Bench => ({ name: path, unit: 'KB', run: () => [sizes[i] as number] })),
  {
    name: 'scripts and styles together',
    unit: 'KB',
    under: 500,
    run: () => [sizes.reduce((sum, size) => sum + size, 0)],
  },
];
