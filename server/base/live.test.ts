import { expect, test } from 'vitest';
import { settle, Trial } from '../testing.ts';

test('a ticket opens one stream, within a minute, while its sign-in stands', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  trial.pass(0);
  const ticket = async () => (await ana.ask('POST', '/api/live/ticket', {})).body['ticket'];
  const open = (given: unknown) => trial.app.request(`/api/live/stream?t=${given}`);
  const [first, second] = [await ticket(), await ticket()];
  const stream = await open(first);
  expect(stream.headers.get('content-type')).toBe('text/event-stream');
  expect(new TextDecoder().decode((await stream.body!.getReader().read()).value)).toBe(
    'event: ready\ndata: {}\n\n',
  );
  expect((await open(first)).status).toBe(403);
  trial.pass(61_000);
  expect((await open(second)).status).toBe(403);
  expect((await trial.ask('POST', '/api/live/ticket', {})).status).toBe(401);
  const last = await ticket();
  await ana.ask('POST', '/api/auth/signout', {});
  expect((await open(last)).status).toBe(403);
});

test('every open page of the account hears of a save, and nobody else does', async () => {
  const trial = new Trial();
  const [ana, ben] = [await trial.person(), await trial.person()];
  const pages = [await trial.listen(ana.token), await trial.listen(ana.token), await trial.listen(ben.token)];
  const save = { data: {}, rev: 1, base: null, deviceId: 'phone', deviceLabel: 'iPhone' };
  await ana.ask('PUT', '/api/state', save);
  await ana.ask('PUT', '/api/state', save); // refused: no change, no hint
  await settle();
  const hint = 'state {"deviceId":"phone"}';
  expect(pages.map(({ heard }) => heard.slice(1))).toEqual([[hint], [hint], []]);
});

test('the twenty-first page takes the place of the first, and a page that went away leaves none behind', async () => {
  const trial = new Trial();
  const ana = await trial.person();
  const pages = [];
  for (let i = 0; i < 21; i++) pages.push(await trial.listen(ana.token));
  await settle();
  expect(pages.map(({ isOpen }) => isOpen())).toEqual([false, ...Array(20).fill(true)]);
  for (const { close } of pages) close();
  await settle();
  expect(trial.services.live.isOpen(ana.id)).toBe(false);
});
