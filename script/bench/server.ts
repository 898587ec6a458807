// The server over its own connection, with its data on the disk.
import { mkdtempSync, rmSync } from 'node:fs';
import { get, request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { readSettings } from '../../server/base/settings.ts';
import { type Running, startServer } from '../../server/main.ts';
import { type Bench, times } from '../timing.ts';

export type Asking = { url: string; token: string };

/** Like a page: the body is at hand, and the answer counts once it has arrived whole. */
export function ask({ url, token }: Asking, method: string, path: string, body = ''): Promise<string> {
  // Anything but a 200 rejects, with the first 200 characters of the answer as the message, so a
  // bench stops instead of timing refusals.
  return new Promise((done, failed) => {
    // The length is in bytes, not characters: an "é" counts as two, and too small a number would
    // cut the body short.
    const headers = {
      'Content-Type': 'application/json',
      'Content-Length': Buffer.byteLength(body),
      Authorization: `Bearer ${token}`,
    };
    const sent = request(url + path, { method, headers }, (answer) => {
      let text = '';
      // With the encoding set on the stream, a character split between two chunks is still put
      // together properly.
      answer.setEncoding('utf8').on('data', (part) => (text += part));
      answer.on('end', () =>
        answer.statusCode === 200 ? done(text) : failed(new Error(text.slice(0, 200))),
      );
    });
    sent.on('error', failed).end(body);
  });
}

/**
 * Gives work a server of its own with one account, on a new folder. Whether work succeeds or
 * throws, the server is stopped first and its folder removed after that, while nothing writes to
 * it any more. If the start itself fails, running is still undefined and only the folder goes.
 */
export async function withServer<T>(work: (asking: Asking) => Promise<T>, push = 'off'): Promise<T> {
  const data = mkdtempSync(join(tmpdir(), 'tolvek-bench-'));
  let running: Running | undefined;
  try {
    // Port 0 lets the system choose a free one, which is why the address is read from running.
    running = await startServer({ ...readSettings([], {}), port: 0, data, test: true, limits: false, push });
    // The number instead of the name, so that looking up localhost, or trying it over IPv6 first,
    // doesn't get into the times.
    const url = running.url.replace('localhost', '127.0.0.1');
    const { token } = JSON.parse(await ask({ url, token: '' }, 'POST', '/test/account', '{}')) as Asking;
    return await work({ url, token });
  } finally {
    await running?.stop();
    rmSync(data, { recursive: true, force: true });
  }
}

/** A state of about 500 KB. */
export const tasks = Array.from({ length: 2500 }, (_, i) => ({
  id: `task-${i}`,
  name: `Something to do, number ${i}, with a few words more`,
  cat: 'Study',
  priority: 1 + (i % 3),
  created: 1_780_000_000_000 + i,
  editedAt: 1_780_000_000_000 + i * 7,
  deadline: null,
}));
const saved = (rev: number) =>
  JSON.stringify({
    data: { schema: 1, rev, tasks },
    rev,
    deviceId: 'phone',
    deviceLabel: 'iPhone',
    force: true,
  });

/** From the save to the moment at which the last of 500 open pages has heard of it. */
const hints = () =>
  withServer(async (asking) => {
    const people = [asking];
    for (let i = 1; i < 25; i++)
      people.push({ ...asking, ...(JSON.parse(await ask(asking, 'POST', '/test/account', '{}')) as Asking) });
    let heard = 0;
    let all = () => {};
    for (let i = 0; i < 500; i++) {
      // 500 pages over 25 people: each person has 20 open.
      const person = people[i % people.length]!;
      const { ticket } = JSON.parse(await ask(person, 'POST', '/api/live/ticket', '{}')) as {
        ticket: string;
      };
      // The next page is opened only when this one has said it is ready, so all 500 listen before
      // anything is timed. Without an agent each stream has a connection to itself. What says
      // "ready" isn't counted as a hint.
      await new Promise<void>((ready) => {
        get(`${asking.url}/api/live/stream?t=${ticket}`, { agent: false }, (stream) => {
          stream.on('error', () => {});
          stream.on('data', (said) => {
            if (String(said).includes('ready')) ready();
            else if (++heard === 500) all();
          });
        });
      });
    }
    return times(30, async (i) => {
      // The count and the promise are renewed before any save is sent; a hint arriving earlier
      // would be added to the old round. The 25 saves go out together, and each has to reach 20
      // pages, which makes the 500 that call all. A round ends when the saves have been answered
      // too.
      heard = 0;
      const done = new Promise<void>((last) => (all = last));
      const body = JSON.stringify({ data: {}, rev: 10 + i, deviceId: 'phone', force: true });
      await Promise.all([done, ...people.map((person) => ask(person, 'PUT', '/api/state', body))]);
    });
  });

const saves = (asking: Asking) => {
  // Made beforehand, so that writing 500 KB of JSON isn't timed. The 63 bodies serve an i from -3
  // to 59, with revs from 10 to 72, so each save brings a higher one than the save before.
  const bodies = Array.from({ length: 63 }, (_, i) => saved(10 + i));
  return times(60, (i) => ask(asking, 'PUT', '/api/state', bodies[i + 3]));
};

/** Each save is looked through for what it says of them. */
async function joinAll(asking: Asking): Promise<void> {
  const { challenges } = JSON.parse(await ask(asking, 'GET', '/api/challenges')) as {
    challenges: { id: number }[];
  };
  for (const { id } of challenges)
    await ask(asking, 'POST', '/api/challenges/join', JSON.stringify({ id, tzMin: 0, tzName: '' }));
}

export const benches: Bench[] = [
  { name: 'saving a state of 500 KB', under: 40, run: () => withServer(saves) },
  {
    name: 'saving a state of 500 KB, in four challenges',
    under: 40,
    // Joining is finished before the first timed save.
    run: () => withServer((asking) => joinAll(asking).then(() => saves(asking))),
  },
  {
    name: 'reading a state of 500 KB',
    under: 40,
    run: () =>
      withServer(async (asking) => {
        await ask(asking, 'PUT', '/api/state', saved(1));
        return times(60, () => ask(asking, 'GET', '/api/state'));
      }),
  },
  {
    name: 'what a start asks about the account, with a state of 500 KB',
    under: 1,
    unit: 'KB',
    run: () =>
      withServer(async (asking) => {
        await ask(asking, 'PUT', '/api/state', saved(1));
        // A size and not a time: one number, in thousands of bytes, so the budget of 1 is 1,000
        // bytes.
        return [Buffer.byteLength(await ask(asking, 'GET', '/api/auth/export?only=account')) / 1000];
      }),
  },
  {
    name: 'asking for the running session',
    under: 10,
    run: () => withServer((asking) => times(200, () => ask(asking, 'GET', '/api/session'))),
  },
  { name: 'a hint to 500 open pages', under: 50, run: hints },
];
