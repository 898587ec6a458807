// Reading Tolvek in another language: one whose words arrive, and one whose words don't.
import assert from 'node:assert/strict';
import { button, journey, press, pressHere, task, until } from './kit.ts';

journey('a chosen language is read at once and after a reload; one that fails says so', async ({ page }) => {
  // The address bar's language choice is stubbed: the list offers English, German and Polish, and
  // each catalogue is answered by a route of its own.
  await page.route('**/api/locales*', (route) =>
    route.fulfill({ json: { enabled: true, langs: ['en', 'de', 'pl'] } }),
  );
  await page.route('**/locales/de.json', (route) =>
    route.fulfill({
      json: { nav: { now: 'Jetzt' }, settings: { language: 'Sprache', languages: { en: 'Englisch' } } },
    }),
  );
  // The request itself succeeds, but its body is not JSON, so the catalogue fails when it is
  // parsed and not on the way.
  await page.route('**/locales/pl.json', (route) => route.fulfill({ body: 'nothing' }));
  // Looked up afresh on each call, so it can be polled and still works after a reload.
  const now = () => page.locator('nav [data-tab=now]').innerText();

  await page.goto('/app');
  await page.getByRole('button', { name: 'Language' }).click();
  await page.getByRole('button', { name: 'German' }).click();
  await until('the tab is in German', async () => (await now()) === 'Jetzt');
  assert.equal(await page.locator('html').getAttribute('lang'), 'de');
  await page.reload();
  await until('it still is', async () => (await now()) === 'Jetzt');
  // The first screen doesn't wait for the catalogue, and isn't English until then.
  await page.route('**/locales/de.json*', () => {});
  // The handler just above neither answers nor aborts, so the catalogue stays on its way.
  // Playwright asks the route added last first, so it wins over the earlier one for the same file.
  await page.reload();
  // No polling here on purpose: the word has to be there as soon as the reload is over, while the
  // catalogue is still pending.
  assert.equal(await now(), 'Jetzt');
  // This takes away the pattern with the star and leaves the first route in place, so the next
  // reload gets its German words again.
  await page.unroute('**/locales/de.json*');
  await page.reload();

  await page.getByRole('button', { name: 'Sprache' }).click();
  // The German catalogue above translates the name of English and no other, so Polish is still
  // found under its English name.
  await page.getByRole('button', { name: 'Polish' }).click();
  await until('it says that it failed', () =>
    page.getByText('That language could not be loaded').isVisible(),
  );
  assert.equal(await now(), 'Jetzt');
  // The words on screen could be right while the failed choice was already stored. The reload
  // tells the two apart.
  await page.reload();
  await until('the choice before it stands', async () => (await now()) === 'Jetzt');
});

journey(
  'whoever signs up on the German page goes on in German, and is written to in German',
  { as: null, window: { locale: 'en-GB' } },
  async ({ page, ask, url }) => {
    // Before any of its scripts has run.
    assert.match(await (await fetch(`${url}/de/login`)).text(), /lang="de".*<h1[^>]*>Willkommen zurück</s);
    // The browser asks for British English, so German can come from nothing but the path.
    await page.goto('/de/login#register');
    await page.getByRole('heading', { name: 'Erstelle dein Konto' }).waitFor();
    // What is agreed to can be read, in the same language.
    const terms = page.getByRole('link', { name: 'Nutzungsbedingungen' });
    assert.equal(await terms.getAttribute('href'), '/de/terms');
    await page.getByLabel('Benutzername').fill('ada_l');
    await page.locator('#dob').fill('1990-05-01');
    await page.locator('#p').fill('a quiet harbour');
    await page.locator('#em').fill('ada@example.org');
    await page.locator('#cTerms').check();
    await page.locator('#go').click();
    await page.getByRole('heading', { name: 'Speichere diesen Code' }).waitFor();
    const { mails } = await ask<{ mails: { subject: string }[] }>('GET', '/test/mails?to=ada@example.org');
    // With no mail at all the subject becomes an empty string, which fails the match instead of
    // throwing.
    assert.match(mails[0]?.subject ?? '', /Adresse/);
    await page.locator('#recGo').click();
    await page.waitForURL('**/app.html');
    await page.locator('html[lang=de]').waitFor();
    // The first time no word of the language was there yet when the look was drawn.
    await page.locator('#themebtn[title="Wie dein System"]').waitFor();
    await page.goto('/de/about');
    // Being in the document is enough here; a button that the layout hides passes too.
    await page.locator('.siteacts .themebtn[title="Wie dein System"]').waitFor({ state: 'attached' });
  },
);

journey(
  'changed on one device while somebody writes on another and a session runs, it follows and loses nothing',
  { as: 'ada', at: '2026-07-06T10:00', state: { tasks: [task('a', 'Essay')], envMode: 'off' } },
  async ({ page, another }) => {
    const phone = await another({ as: 'ada', at: '2026-07-06T10:00' });
    await Promise.all([page.goto('/app'), phone.goto('/app')]);
    // Either of the two may be in charge.
    await pressHere(page, 'Start', page.locator('#timer'));
    await page.getByRole('button', { name: /^Minimise/ }).click();
    await page.getByRole('button', { name: 'Add something' }).click();
    await pressHere(page, /^A task/, page.locator('#tname'));
    // Left unfinished, so that the change of language meets an open sheet with unsaved input.
    await page.locator('#tname').fill('Half a name');

    await press(phone, 'Language');
    await phone.getByRole('button', { name: 'German' }).click();
    await button(phone, 'Aufgaben').waitFor();

    await page.locator('#sheet').getByRole('heading', { name: 'Aufgabe hinzufügen' }).waitFor();
    // The heading has already changed by now, so the sheet was drawn in German and the typed text
    // came through it.
    assert.equal(await page.locator('#tname').inputValue(), 'Half a name');
    await page.keyboard.press('Escape');
    // The running session is still there, and its button has the new language as well.
    await page.locator('#sessmini').getByRole('button', { name: 'Beenden' }).waitFor();
  },
);
