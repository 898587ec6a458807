// What people would notice if it became slower, against its budget. Words after the command choose rows by name.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { byDay } from '../test/kit.ts';
import type { Bench } from './timing.ts';

const folder = join(import.meta.dirname, 'bench');
// At night the first screen rests, and there would be nothing to measure.
process.env['TZ'] = byDay();
const words = process.argv.slice(2);
let good = true;
console.log(`${'median'.padStart(9)}${'95 %'.padStart(9)}${'budget'.padStart(9)}`);
for (const file of readdirSync(folder).sort()) {
  const { benches } = (await import(join(folder, file))) as { benches: Bench[] };
  for (const { name, under, at: held = 0.5, unit = 'ms', run } of benches) {
    if (!words.every((word) => `${file} ${name}`.includes(word))) continue;
    const all = (await run()).sort((a, b) => a - b);
    const at = (part: number) => all[Math.min(all.length - 1, Math.floor(all.length * part))]!;
    const met = under === undefined || at(held) <= under;
    good &&= met;
    const row = [at(0.5).toFixed(1), at(0.95).toFixed(1), String(under ?? '')]
      .map((text) => text.padStart(9))
      .join('');
    console.log(`${row} ${unit}  ${name}${met ? '' : '  TOO SLOW'}`);
  }
}
process.exit(good ? 0 : 1);
