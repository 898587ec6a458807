// The account state: broken copies through the repair, and devices that work against each other. They run as the tests
// they are, again and again, each time in a process of its own: one that goes on for long slows down.
import { spawnSync } from 'node:child_process';

const WORLDS = 100;
const ROUNDS = 5000;

export function fuzz(ms: number, seed: number): number {
  const until = Date.now() + ms;
  let tries = 0;
  for (let next = seed; tries === 0 || Date.now() < until; next += WORLDS) {
    const run = spawnSync(
      'node_modules/.bin/vitest',
      ['run', 'web/app/core/merge.process', 'web/app/core/sync/exchange.process', 'web/app/core/coerce'],
      {
        env: { ...process.env, NO_COLOR: '1', SEED: `${next}`, WORLDS: `${WORLDS}`, ROUNDS: `${ROUNDS}` },
        encoding: 'utf8',
      },
    );
    if (run.status !== 0) throw new Error(`seed ${next}\n${run.stdout}${run.stderr}`);
    tries += WORLDS + ROUNDS;
  }
  return tries;
}
