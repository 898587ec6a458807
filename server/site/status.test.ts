/*
 * Takes the status route through one day by setting the clock by hand, and checks what the notes
 * made on the way add up to. Each step builds on the one before: up, then closed, then a gap, so
 * their order matters. A second trial keeps no history and checks only the plain answer.
 */
import { expect, test } from 'vitest';
import { Trial } from '../testing.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

test('the status says what was when nobody answered, and what was closed', async () => {
  const trial = new Trial({ history: true });
  const { clock } = trial.services;
  const look = async () => (await trial.ask('GET', '/api/status')).body;
  const today = new Date(clock.now()).toISOString().slice(0, 10);
  const start = Date.parse(today) + 24 * HOUR;
  clock.set(start, false);
  trial.services.store.run('delete from up_day');
  trial.services.store.run('delete from incident');
  clock.runDue();
  clock.set(start + 10 * HOUR, false);
  expect(await look()).toMatchObject({ state: 'ok', uptime: 100, incidents: [] });

  await trial.ask('POST', '/test/maintenance', { on: true });
  expect(await look()).toMatchObject({ state: 'maintenance' });
  clock.set(start + 12 * HOUR, false);
  await trial.ask('POST', '/test/maintenance', { on: false });
  // The end is only written by the next note, a minute after the switch.
  clock.set(start + 12 * HOUR + MINUTE, false);
  const { incidents, days, uptime } = await look();
  expect(incidents).toMatchObject([{ kind: 'maintenance', minutes: 120 }]);
  expect((days as object[]).length).toBe(90);
  expect((days as object[]).slice(-2)).toMatchObject([{ day: today, pct: null }, { pct: uptime }]);
  // Up for ten of about twelve hours: 10 / 12 is 83.3 percent.
  expect(Math.round(Number(uptime))).toBe(83);

  // The computer slept: the clock jumps, and nothing was due on the way.
  const { store } = trial.services;
  // The last note now lies 11 minutes back at the next one, more than the three allowed, so that
  // one writes down a gap.
  store.run('update up_day set last_at = last_at - ?', 10 * MINUTE);
  clock.set(start + 12 * HOUR + 2 * MINUTE, false);
  expect((await look())['incidents']).toMatchObject([{ kind: 'down' }, { kind: 'maintenance' }]);
});

test('without a history nothing is noted', async () => {
  const trial = new Trial();
  expect((await trial.ask('GET', '/api/status')).body).not.toHaveProperty('history');
  await trial.ask('POST', '/test/status', { state: 'degraded' });
  expect((await trial.ask('GET', '/api/status')).body['state']).toBe('degraded');
});
