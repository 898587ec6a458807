import { expect, test } from 'vitest';
import { readSettings } from './base/settings.ts';
import { settle, Trial } from './testing.ts';

test('the next such requests end as told, and the log shows what was sent and what was not', async () => {
  const trial = new Trial();
  const [ana, ben] = [await trial.person({ username: 'ana' }), await trial.person({ username: 'ben' })];
  const fail = {
    method: 'POST',
    path: '/api/session*',
    username: 'ana',
    status: 429,
    body: { retryAfterSec: 2 },
    times: 2,
  };
  await trial.ask('POST', '/test/fail', fail);
  const end = { action: 'end', device: { id: 'phone' } };
  const states = [];
  // Only ana uses up the rule: her first request takes `times` from 2 to 1, ben's does not match,
  // her second takes it to 0, and her third is answered as usual.
  for (const { ask } of [ana, ben, ana, ana]) states.push((await ask('POST', '/api/session', end)).status);
  expect(states).toEqual([429, 200, 429, 200]);
  const { log } = (await trial.ask('GET', '/test/log?path=/api/session')).body as { log: object[] };
  expect(log).toHaveLength(4);
  expect(log[3]).toMatchObject({
    method: 'POST',
    path: '/api/session',
    status: 200,
    username: 'ana',
    body: end,
  });
});

test('the clock can be moved and given back, and an account shown as the server holds it', async () => {
  const trial = new Trial();
  const ana = await trial.person({ username: 'ana', state: { tasks: [{ id: 't' }] } });
  await trial.ask('POST', '/test/clock', { now: '2027-01-01T00:00:00Z', run: false });
  const { body } = await trial.ask('POST', '/test/clock', { add: 86_400_000, run: false });
  expect(body).toEqual({ now: Date.parse('2027-01-02T00:00:00Z') });
  // A body that is no record is treated as an empty one, so neither `add` nor `now` is there and
  // the clock goes back to real time.
  await trial.ask('POST', '/test/clock', 'null');
  expect(Math.abs(trial.services.clock.now() - Date.now())).toBeLessThan(1000);
  expect((await trial.ask('GET', '/test/state/ana')).body).toMatchObject({
    data: { tasks: [{ id: 't' }] },
    lease: null,
    live: null,
  });
  const { heard, isOpen } = await trial.listen(ana.token);
  await trial.ask('POST', '/test/stream', { username: 'ana', event: 'state', data: '{broken' });
  await trial.ask('POST', '/test/stream', { username: 'ana', close: true });
  await settle();
  expect([heard.at(-1), isOpen()]).toEqual(['state {broken', false]);
});

test('they exist only when asked for, and only on this machine', () => {
  expect(readSettings([], {}).test).toBe(false);
  expect(() => readSettings(['--test', '--host', '0.0.0.0'], {})).toThrow('only there on 127.0.0.1');
  expect(
    readSettings(['--port=0', '--watch', '--limits', 'off'], { TOLVEK_PORT: '9', TOLVEK_COUNTRY: 'DE' }),
  ).toMatchObject({
    port: 0,
    limits: false,
    country: 'de',
  });
  for (const flags of [
    ['--port', '99999'],
    ['--port', '80a'],
    ['--country', 'Germany'],
    ['--site', 'ftp://x'],
    ['--weather', 'maybe'],
  ])
    expect(() => readSettings(flags, {})).toThrow(/^The setting "\w+" must be /);
});
