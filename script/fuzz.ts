// Tries what nobody thought of: every file in fuzz/ for some minutes, ten unless said. A second number is the seed of
// an earlier run.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

const [minutes = 10, seed = Date.now() % 2 ** 31] = process.argv.slice(2).map(Number);
const folder = join(import.meta.dirname, 'fuzz');
const files = readdirSync(folder);
console.log(`seed ${seed}`);
for (const file of files) {
  const { fuzz } = (await import(join(folder, file))) as { fuzz: (ms: number, seed: number) => number };
  try {
    console.log(`ok   ${file}: ${fuzz((minutes * 60_000) / files.length, seed)} tries`);
  } catch (e) {
    console.log(`FAIL ${file}\n${(e as Error).message}`);
    process.exitCode = 1;
  }
}
