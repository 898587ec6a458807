// The server is killed at random moments of a run of commands. What it answered must be there when it starts
// again, whole, and of the command that was under way either everything or nothing.
// Longer runs: TOLVEK_CRASHES=300 npx vitest run server/crash
import type { ChildProcess } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import type { Fields } from './base/fields.ts';
import { kill, spawnServer } from './testing.ts';

const CRASHES = Number(process.env['TOLVEK_CRASHES'] ?? 2);
const PEOPLE = 4;

/**
 * Made once and used for every start, since what is checked after a crash is what the earlier
 * process left in this folder.
 */
const folder = mkdtempSync(join(tmpdir(), 'tolvek-crash-'));
let server: ChildProcess | undefined;
afterAll(() => {
  server?.kill('SIGKILL');
  rmSync(folder, { recursive: true, force: true });
});

async function start(): Promise<string> {
  const { url, child } = await spawnServer(folder, '--limits', 'off');
  server = child;
  return url;
}

async function ask(
  url: string,
  token: string,
  method: string,
  path: string,
  body?: unknown,
): Promise<Fields> {
  const response = await fetch(url + path, {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
    ...(body !== undefined && { body: JSON.stringify(body) }),
  });
  const answer = (await response.json()) as Fields;
  if (!response.ok)
    throw new Error(`${method} ${path}: ${response.status} ${JSON.stringify(answer).slice(0, 200)}`);
  return answer;
}

/** What one person's store may hold: the value last answered, or the one just sent. */
type Part = { answered: unknown; sent: unknown };
type Person = { token: string; rev: number | null; n: number; data: Part; session: Part; locale: Part };

async function work(url: string, person: Person, isOver: () => boolean, answered: () => void): Promise<void> {
  const device = { id: 'phone', label: 'iPhone' };
  // The order matters: `sent` is set before the request leaves and `answered` once the reply is
  // there. If the kill comes in between, with 6 answered and 7 sent, either may be found
  // afterwards.
  const change = async (part: Part, value: unknown, send: () => Promise<Fields>) => {
    part.sent = value;
    const answer = await send();
    part.answered = value;
    answered();
    return answer;
  };
  while (!isOver()) {
    const n = ++person.n;
    // The name has a random length, for `n` = 12 up to 2 × 59,999 = 119,998 characters, so the
    // writes differ widely in size.
    const data = { n, tasks: [{ id: 't', name: String(n).repeat(Math.floor(Math.random() * 60_000)) }] };
    const saved = await change(person.data, data, () =>
      ask(url, person.token, 'PUT', '/api/state', { data, rev: n, base: person.rev, deviceId: 'phone' }),
    );
    person.rev = saved['rev'] as number;
    const session = { startTs: Date.now() + n, taskName: `Sitting ${n}` };
    await change(person.session, session.startTs, () =>
      ask(url, person.token, 'POST', '/api/session', { action: 'start', device, session }),
    );
    const locale = `en-x-${n}`;
    await change(person.locale, locale, () =>
      ask(url, person.token, 'POST', '/api/user/locale', { language: 'en', locale }),
    );
  }
}

test(`everything answered is there after ${CRASHES} crashes`, {
  timeout: 30_000 + CRASHES * 10_000,
}, async () => {
  let url = await start();
  const people: Person[] = [];
  for (let i = 0; i < PEOPLE; i++) {
    const { token } = await ask(url, '', 'POST', '/test/account', {});
    const none = () => ({ answered: undefined, sent: undefined });
    people.push({ token: token as string, rev: null, n: 0, data: none(), session: none(), locale: none() });
  }
  for (let crash = 0; crash < CRASHES; crash++) {
    let over = false;
    let begun = () => {};
    // The executor runs at once, so `begun` is already the resolver when `map` passes it on. The
    // first answer to any person resolves it, and later calls do nothing.
    const first = new Promise<void>((done) => (begun = done));
    const working = people.map((person) =>
      work(url, person, () => over, begun).catch((fault) => {
        // Only the crash may end a command.
        if (!over) throw fault;
      }),
    );
    await first;
    await new Promise((done) => setTimeout(done, Math.random() * 400));
    // Must be set before the kill: requests that break off then count as part of the crash, while
    // a fault before it is thrown on. Waiting for the workers as well makes sure that none still
    // changes its person while the checks below run.
    over = true;
    await Promise.all([kill(server!), ...working]);

    url = await start();
    for (const person of people) {
      const { data, rev, chosenLocale } = await ask(url, person.token, 'GET', '/api/state');
      const { live } = await ask(url, person.token, 'GET', '/api/session');
      // An empty record counts as nothing stored, which fits a person whose `answered` is still
      // undefined.
      const found: [Part, unknown][] = [
        [person.data, Object.keys(data as Fields).length ? data : undefined],
        [person.session, (live as Fields | null)?.['startTs']],
        [person.locale, (chosenLocale as Fields | undefined)?.['locale']],
      ];
      for (const [part, value] of found) {
        expect([part.answered, part.sent]).toContainEqual(value);
        // Whether the unanswered command was kept is settled here: the value found is the one
        // permitted value until something new is sent.
        part.answered = part.sent = value;
      }
      // Taken from the server, because an answer lost in the crash leaves the person's own `rev`
      // behind, and the next save sends it as `base`.
      person.rev = rev as number;
    }
  }
});
