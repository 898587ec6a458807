// Runs in the engine's own thread: takes a request, says each result as it is ready.
import { randomInt } from 'node:crypto';
import { parentPort } from 'node:worker_threads';
import { callsOf } from '../engine/index.ts';

const uid = (): string => Array.from({ length: 10 }, () => randomInt(36).toString(36)).join('');

parentPort?.on('message', (body: unknown) => {
  for (const run of callsOf(body, uid)) parentPort?.postMessage(JSON.stringify(run()));
});
// The first sentence is the slowest, and on a busy machine it would be taken for one that never ends.
for (const run of callsOf({ calls: [{ fn: 'intent.interpret', args: ['dentist tomorrow at 10', {}] }] }, uid))
  run();
parentPort?.postMessage('ready');
