// Reads the answers of calendar servers in a thread of its own: a calendar may hold tens of thousands of events.
import { parentPort } from 'node:worker_threads';
import { eventsIn, type Reading } from './event-text.ts';
import { busyOf } from './provider.ts';

type Call = Reading & { answer: string };

parentPort?.on('message', ({ calls }: { calls: Call[] }) => {
  for (const { answer, ...reading } of calls) {
    let found: unknown;
    try {
      const events = eventsIn(answer, reading);
      found = reading.window ? busyOf(events) : events;
    } catch {
      found = { error: 'unread' };
    }
    parentPort?.postMessage(JSON.stringify(found));
  }
});
parentPort?.postMessage('ready');
