// Reads calendars in a thread of its own: a file may hold tens of thousands of events.
import { parentPort } from 'node:worker_threads';
import { readCalendar } from './read.ts';

parentPort?.on('message', ({ calls }: { calls: { text: string; now: number }[] }) => {
  for (const { text, now } of calls) parentPort?.postMessage(JSON.stringify(readCalendar(text, now)));
});
parentPort?.postMessage('ready');
