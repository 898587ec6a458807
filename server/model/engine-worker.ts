// Runs in the engine's own thread: takes a request, says each result as it is ready.
import { randomInt } from 'node:crypto';
import { parentPort } from 'node:worker_threads';
import { callsOf } from '../engine/index.ts';

const uid = (): string => Array.from({ length: 10 }, () => randomInt(36).toString(36)).join('');

parentPort?.on('message', (body: unknown) => {
  for (const run of callsOf(body, uid)) parentPort?.postMessage(JSON.stringify(run()));
});
parentPort?.postMessage('ready');
