// The account state: broken copies through the repair, and devices that work against each other. They run as the tests
// they are, again and again, each time in a process of its own: one that goes on for long slows down.
import { spawnSync } from 'node:child_process';

export function again(files: string[], worlds: number, rounds: number) {
  return (ms: number, seed: number): number => {
    const until = Date.now() + ms;
    let tries = 0;
    for (let next = seed; tries === 0 || Date.now() < until; next += worlds) {
      const run = spawnSync('node_modules/.bin/vitest', ['run', ...files], {
        env: { ...process.env, NO_COLOR: '1', SEED: `${next}`, WORLDS: `${worlds}`, ROUNDS: `${rounds}` },
        encoding: 'utf8',
      });
      if (run.status !== 0) throw new Error(`seed ${next}\n${run.stdout}${run.stderr}`);
      tries += worlds + rounds;
    }
    return tries;
  };
}

export const fuzz = again(
  ['web/app/core/merge.process', 'web/app/core/sync/exchange.process', 'web/app/core/coerce'],
  100,
  5000,
);
