// The planning engine as a page knows it: true answers from the server, and the last ones when it can't be reached.
import assert from 'node:assert/strict';
import { journey, until } from './kit.ts';

journey('the order of work survives a lost connection', { as: 'ada' }, async ({ page }) => {
  const order = (...ids: string[]) =>
    page.evaluate((asked) => {
      const made: Record<string, number> = { old: 1, urgent: 2, fresh: 3 };
      const items = asked.map((id) => ({ id, created: made[id], priority: id === 'urgent' ? 3 : 2 }));
      const now = Math.floor(Date.now() / 60_000) * 60_000;
      const moment = { nowMs: now, today: new Date(now).toISOString().slice(0, 10) };
      return globalThis.TOLVEK_RANK!.order(items as never, moment as never);
    }, ids);
  const missed = () => page.evaluate(() => globalThis.TOLVEK_ENGINE!.mark());

  await page.goto('/app');
  // Before any answer: as they were made. Then the true order.
  assert.deepEqual(await order('old', 'urgent'), ['old', 'urgent']);
  await until('the true order', async () => (await order('old', 'urgent'))[0] === 'urgent');

  await page.route('**/api/engine', (route) => route.abort());
  assert.deepEqual(await order('fresh', 'old', 'urgent'), ['urgent', 'old', 'fresh']);
  const guesses = await missed();
  await order('fresh', 'old', 'urgent');
  assert.equal(await missed(), guesses + 1, 'a kept order is still a guess');
  // A new page has nothing but what was kept.
  await page.reload();
  assert.deepEqual(await order('fresh', 'old', 'urgent'), ['urgent', 'old', 'fresh']);

  await page.unroute('**/api/engine');
  await page.reload();
  await until('the true order again', async () => {
    const before = await missed();
    const ids = await order('fresh', 'old', 'urgent');
    return before === (await missed()) && ids.join() === 'urgent,old,fresh';
  });
});
