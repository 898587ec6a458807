// The account state: broken copies through the repair, and devices that work against each other. They run as the tests
// they are, only longer.
import { spawnSync } from 'node:child_process';

/** What one of each takes, in milliseconds, on an ordinary machine. */
const WORLD = 40;
const ROUND = 1.5;

export function fuzz(ms: number, seed: number): number {
  const worlds = Math.max(1, Math.round(ms / 2 / WORLD));
  const rounds = Math.max(1, Math.round(ms / 2 / ROUND));
  const run = spawnSync(
    'node_modules/.bin/vitest',
    ['run', 'web/app/core/merge.process', 'web/app/core/coerce'],
    {
      env: { ...process.env, NO_COLOR: '1', SEED: `${seed}`, WORLDS: `${worlds}`, ROUNDS: `${rounds}` },
      encoding: 'utf8',
    },
  );
  if (run.status !== 0) throw new Error(run.stdout + run.stderr);
  return worlds + rounds;
}
