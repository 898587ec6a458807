// The harbour under a sky that moves with the clock, and on an account that holds nonsense.
import assert from 'node:assert/strict';
import { journey, until } from './kit.ts';

journey(
  'the sky moves each minute without a new drawing',
  { at: '2026-06-16T16:58' },
  async ({ page, later }) => {
    // Without the skin the picture shows its plate.
    await page.goto('/app?skin=off');
    const plate = page.locator('.harbour [data-part=sky-3]');
    await plate.waitFor();
    // A handle holds on to this very node, where a locator would quietly find its replacement.
    // That is how `isConnected` can later tell that the picture was kept.
    const picture = await page.locator('.harbour svg').elementHandle();
    // Two places carry the sky: the fill inside the picture and a variable on the root element for
    // the page around it. Both have to change.
    const seen = async () => [
      await plate.getAttribute('fill'),
      await page.evaluate(() => document.documentElement.style.getPropertyValue('--scene-sky')),
    ];
    const before = await seen();
    await later(2);
    await until('the colours have moved', async () =>
      (await seen()).every((colour, i) => colour !== before[i]),
    );
    assert.ok(await picture?.evaluate((svg) => svg.isConnected));
    assert.equal(await page.locator('.harbour').getAttribute('data-sky'), 'day');
    // From 17:00 to 17:30, which crosses into dusk. Here a new drawing is allowed, so the old
    // handle is no longer asked.
    await later(30);
    await until(
      'dusk is drawn anew',
      async () => (await page.locator('.harbour').getAttribute('data-sky')) === 'dusk',
    );
    assert.equal(await page.locator('html').getAttribute('data-scene'), 'golden');
  },
);

journey('a damaged account and device show a plain harbour', async ({ page }) => {
  // Runs before the page's own scripts, so the application finds the damage at its very first
  // read.
  await page.addInitScript(() => {
    localStorage.setItem('tolvek.device.v1', '{"theme":');
    // Stamped with the present moment, so the unknown kind is what has to be turned down, not the
    // age.
    localStorage.setItem('tolvek.weather.v1', JSON.stringify({ kind: 'hail', at: Date.now() }));
    const equipped = { boat: 'submarine', jetty: 'flag', lamp: 7 };
    localStorage.setItem(
      'tolvek.v1',
      JSON.stringify({ equipped, log: 'x', harbour: [], startDays: { a: 1 } }),
    );
  });
  await page.goto('/app');
  await page.locator('.harbour[data-built="1"][data-lights="0"][data-weather=clear]').waitFor();
  assert.equal(await page.locator('[data-boat=standard]').count(), 1);
  assert.match(await page.locator('h1').last().innerText(), /No lights yet/);
});

journey(
  'each sitting lights a window, as many as the house has',
  { at: '2026-06-16T18:30' },
  async ({ page, later }) => {
    await page.goto('/app');
    // Lit windows are told by their exact fill. Another colour in the drawing has to be changed
    // here too, or the count falls to 0.
    const lit = () => page.locator('[data-home] rect[fill="oklch(0.763 0.139 75.3)"]').count();
    const told = () => page.locator('#main h1').innerText();
    // The third sitting repeats the second row: the house has two windows, and neither the picture
    // nor the heading goes beyond them.
    for (const [windows, words] of [
      [1, 'Tuesday. 1 light so far.'],
      [2, 'Tuesday. 2 lights so far.'],
      [2, 'Tuesday. 2 lights so far.'],
    ] as const) {
      await page.getByRole('button', { name: 'Sail now', exact: true }).click();
      await later(12);
      await page.locator('#finishbtn').click();
      await later(1);
      await until(words, async () => (await told()) === words);
      assert.equal(await lit(), windows);
    }
  },
);
