// Random calendars, against another reader of them, in several zones.
import { spawnSync } from 'node:child_process';

const ROUNDS = 2000;
const ZONES = 4;

export function fuzz(ms: number, seed: number): number {
  const until = Date.now() + ms;
  let tries = 0;
  // One run happens even if ms is already used up. The seed moves on by ROUNDS: from 7, the runs
  // get 7, 2007, 4007.
  for (let next = seed; tries === 0 || Date.now() < until; next += ROUNDS) {
    const run = spawnSync('node_modules/.bin/vitest', ['run', 'web/lib/ics/second-opinion'], {
      env: { ...process.env, NO_COLOR: '1', SEED: `${next}`, ROUNDS: `${ROUNDS}` },
      encoding: 'utf8',
    });
    // Given as the second number, this seed starts with the failing run.
    if (run.status !== 0) throw new Error(`seed ${next}\n${run.stdout}${run.stderr}`);
    tries += ZONES * ROUNDS;
  }
  return tries;
}
