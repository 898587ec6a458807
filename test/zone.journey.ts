// A person who keeps the time of another zone: the whole page follows, in a browser with its own date type.
import assert from 'node:assert/strict';
import { journey } from './kit.ts';

// Checks a fixed zone from two sides. The first journey stores the zone before the page loads and
// compares what the page's dates say with a time worked out for that zone by name. The second
// chooses the zone by hand in Settings and follows the focus and the typing through the field.
journey("a fixed zone moves the page's clock", async ({ page }) => {
  // Runs before the page's own scripts, so the zone is already stored when they start.
  await page.addInitScript(() => {
    localStorage.setItem('tolvek.zone', JSON.stringify({ mode: 'fixed', zone: 'Asia/Kolkata' }));
  });
  await page.goto('/app');
  const read = await page.evaluate(() => {
    // One date for all readings, so no minute can turn between them.
    const d = new Date();
    const there = { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' } as const;
    return {
      fixed: globalThis.TOLVEK_CLOCK.patched,
      shown: `${String(d.getHours()).padStart(2, '0')}:${String(d.getMinutes()).padStart(2, '0')}`,
      there: d.toLocaleTimeString('en-GB', { ...there, timeZone: 'Asia/Kolkata' }),
      back: +new Date(d.getFullYear(), d.getMonth(), d.getDate(), d.getHours(), d.getMinutes()) <= +d,
      zone: new Intl.DateTimeFormat().resolvedOptions().timeZone,
    };
  });
  assert.equal(read.fixed, true);
  assert.equal(read.shown, read.there);
  // The date is put together again from its parts without the seconds, so it can't be later than
  // `d`. Parts read in Kolkata but put together in UTC would land five and a half hours ahead.
  assert.equal(read.back, true);
  // Engines differ in which of the two names they give this zone.
  assert.match(read.zone, /^Asia\/(Kolkata|Calcutta)$/);
});

journey('whoever asks for a fixed zone stands before the zones when the page is back', async ({ page }) => {
  await page.goto('/app');
  await page.getByRole('button', { name: 'Settings' }).first().click();
  // The word boundary keeps out names that begin with "Your".
  await page.getByRole('button', { name: /^You\b/ }).click();
  await page.getByRole('button', { name: 'A fixed one' }).click();
  await page.locator('#zoneField [data-zone="fixed"]:focus').waitFor();
  await page.keyboard.press('Tab');
  await page.locator('#zonePick:focus').waitFor();
  assert.equal(
    await page.locator('#zonePick').evaluate((el) => el.getBoundingClientRect().bottom < innerHeight),
    true,
  );
  // Typed letter by letter, a name is chosen once it is whole.
  const kept = () => page.evaluate(() => JSON.parse(localStorage.getItem('tolvek.zone') ?? '').zone);
  const before = await kept();
  await page.keyboard.type('Atlantic/Can');
  // Twelve letters in, the name isn't whole, and the zone from before must still be stored.
  assert.equal(await kept(), before);
  await page.keyboard.press('Enter');
  await page.locator('#zoneField .fnote', { hasText: 'Atlantic/Canary' }).waitFor();
});
