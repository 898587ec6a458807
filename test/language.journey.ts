// Reading Tolvek in another language: one whose words arrive, and one whose words don't.
import assert from 'node:assert/strict';
import { journey, until } from './kit.ts';

journey('a chosen language is read at once and after a reload; one that fails says so', async ({ page }) => {
  await page.route('**/api/locales*', (route) =>
    route.fulfill({ json: { enabled: true, langs: ['en', 'de', 'pl'] } }),
  );
  await page.route('**/locales/de.json', (route) =>
    route.fulfill({
      json: { nav: { now: 'Jetzt' }, settings: { language: 'Sprache', languages: { en: 'Englisch' } } },
    }),
  );
  await page.route('**/locales/pl.json', (route) => route.fulfill({ body: 'nothing' }));
  const now = () => page.locator('nav [data-tab=now]').innerText();

  await page.goto('/app');
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('button', { name: 'German' }).click();
  await until('the tab is in German', async () => (await now()) === 'Jetzt');
  assert.equal(await page.locator('html').getAttribute('lang'), 'de');
  await page.reload();
  await until('it still is', async () => (await now()) === 'Jetzt');

  await page.getByRole('button', { name: 'Sprache' }).click();
  await page.getByRole('button', { name: 'Polish' }).click();
  await until('it says that it failed', () =>
    page.getByText('That language could not be loaded').isVisible(),
  );
  assert.equal(await now(), 'Now');
  await page.reload();
  await until('the choice before it stands', async () => (await now()) === 'Jetzt');
});
