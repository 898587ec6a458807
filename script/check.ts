// Every check in the order of its cost: format, lint and the order of the rooms, types, rules, and journeys in a real browser.
// `--fast` leaves the journeys out.
import { spawn } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { performance } from 'node:perf_hooks';

const fast = process.argv.includes('--fast');
// No colours: what is said here is read in files too.
const env = { ...process.env, NO_COLOR: '1' };
const bin = (name: string) => `node_modules/.bin/${name}`;

function run(title: string, command: string, args: string[]): Promise<boolean> {
  const from = performance.now();
  return new Promise((done) => {
    const child = spawn(command, args, { stdio: ['ignore', 'pipe', 'pipe'], env });
    let said = '';
    child.stdout.on('data', (d) => (said += d));
    child.stderr.on('data', (d) => (said += d));
    child.on('error', (e) => {
      console.log(`${title}: ${e.message}`);
      done(false);
    });
    child.on('close', (code) => {
      const secs = ((performance.now() - from) / 1000).toFixed(1);
      console.log(`${code === 0 ? 'ok  ' : 'FAIL'} ${title} (${secs} s)`);
      if (code !== 0) console.log(said.trimEnd());
      else for (const line of said.split('\n')) if (/^\s*(Tests|\d+ passed)/.test(line)) console.log(line);
      done(code === 0);
    });
  });
}

// One program for each place code lives in, so that each knows only its own platform.
const places = ['.', 'web', 'server', 'server/engine', 'desktop', 'desktop/bridge'].filter((p) =>
  existsSync(`${p}/tsconfig.json`),
);

const quick = await Promise.all([
  run('format and lint', bin('biome'), ['check', '--error-on-warnings', '.']),
  run('the order of the rooms', bin('tsx'), ['script/rooms.ts']),
  ...places.map((p) => run(`types in ${p}`, bin('tsc'), ['-p', p])),
]);
let good = quick.every(Boolean);
if (good) good = await run('rules', bin('vitest'), ['run', '--reporter=dot']);
const journeys = existsSync('test') && readdirSync('test').some((f) => f.endsWith('.journey.ts'));
if (good && !fast && journeys) good = await run('journeys', bin('tsx'), ['script/journeys.ts']);
process.exit(good ? 0 : 1);
