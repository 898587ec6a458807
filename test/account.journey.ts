// Having an account: making one, coming back without the password, leaving, and what each failure says.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, press, SET_UP, until } from './kit.ts';

const heading = (page: Page, name: string) => page.getByRole('heading', { name }).waitFor();
/**
 * The label is matched from start to end, so "Password" does not also find "New password", while
 * "Email" still finds "Email optional".
 */
const fill = (page: Page, label: string, text: string) =>
  page.getByLabel(new RegExp(`^${label}( optional)?$`)).fill(text);
const inApp = (page: Page) => page.locator('#main h1').waitFor();

for (const colorScheme of ['light', 'dark'] as const)
  journey(
    `a stranger has an account in a minute, ${colorScheme}`,
    { as: null, window: { colorScheme } },
    async ({ page, ask }) => {
      await page.goto('/app');
      await heading(page, 'Welcome back');
      assert.deepEqual(await barriers(page), []);
      await press(page, /New here/);
      // The button is below the screen now. Who works by keyboard goes on at the top of the form.
      await page.keyboard.press('Tab');
      assert.equal(await page.evaluate(() => document.activeElement?.id), 'u');
      // Typed with a capital M and S on purpose: the page and the state path below both have to
      // know the account as mira_s.
      await fill(page, 'Username', 'Mira_S');
      await fill(page, 'Date of birth', '1990-05-05');
      await fill(page, 'Password', 'calm harbour');
      await page.getByLabel('I accept the terms').check();
      assert.deepEqual(await barriers(page), []);
      // Pressed before anybody could say that the name is free: one press is enough.
      await page.keyboard.press('Enter');
      await heading(page, 'Save this code');
      assert.match(await page.locator('#recCode').innerText(), /^\w{5}-\w{5}-\w{5}$/);
      await page.getByText('Your username is mira_s.').waitFor();
      assert.deepEqual(await barriers(page), []);
      await press(page, /open Tolvek/);
      await inApp(page);
      // A heading on the screen does not prove that the server holds anything, so the server
      // itself is asked.
      await until('the account holds their first state', async () => {
        const { data } = await ask<{ data: { name?: string } }>('GET', '/test/state/mira_s');
        return data.name === 'mira_s';
      });
      for (const name of ['Next', 'Next', 'Use recommended settings', 'Keep these settings'])
        await press(page, name);
      // Whoever is signed in already and opens the sign-in address lands in the app, not on the
      // form.
      await page.goto('/login');
      await inApp(page);
      await press(page, 'Settings');
      await page.getByRole('button', { name: /^Account/ }).click();
      await page.waitForTimeout(500);
      assert.deepEqual(await barriers(page), []);
    },
  );

journey(
  'each failure says one thing, and changes nothing',
  { as: null },
  async ({ page, ask, complaints }) => {
    // This account makes "ada" a name that exists, both for the refused sign-in and for the taken
    // username further down.
    await ask('POST', '/test/account', { username: 'ada' });
    // Besides the exact text, each refusal must leave no token behind and the button ready again.
    // The steps share one page, so a button left disabled would stop the next one.
    const says = async (text: string) => {
      await page.getByRole('alert').getByText(text, { exact: true }).waitFor();
      assert.equal(await page.evaluate(() => localStorage.getItem('tolvek.token')), null);
      assert.equal(await page.locator('#go').isEnabled(), true);
    };
    // Has the server give a chosen reply to a POST on this path, for failures that cannot be had
    // by typing.
    const instead = (path: string, more: object) =>
      ask('POST', '/test/fail', { method: 'POST', path, ...more });
    const go = () => page.locator('#go').click();

    await page.goto('/login');
    await go();
    await says('Enter your username.');
    await fill(page, 'Username', 'ada');
    // Five characters, so the length is what is complained of. "not the one" has eleven, passes
    // that check and is refused as a wrong password.
    await fill(page, 'Password', 'short');
    await go();
    await says('Password needs at least 8 characters.');
    await fill(page, 'Password', 'not the one');
    await go();
    await says('That username and password do not match.');
    // Status 200 with a web page in place of JSON, as a network's own sign-in page might send: it
    // must not count as signed in.
    await instead('/api/auth/login', { status: 200, body: '<!doctype html>' });
    await go();
    await says('Could not reach the server. Try again in a moment.');
    // 240 seconds are told as 240 / 60 = 4 minutes.
    await instead('/api/auth/login', { status: 429, body: { error: '…', retryAfterSec: 240 } });
    await go();
    await says('That was a lot of tries. Try again in 4 minutes.');
    await page.context().setOffline(true);
    await go();
    await says('Could not reach the server. Try again in a moment.');
    // Back online before the next goto, which has to load from the server.
    await page.context().setOffline(false);

    await page.goto('/login#register');
    await fill(page, 'Username', 'ada');
    await page.getByText('That username is taken.').waitFor();
    await fill(page, 'Password', 'calm harbour');
    // Counted from today so that the person stays too young whenever this runs: in 2030 the date
    // is 2020-01-01, which makes them ten.
    const year = new Date().getFullYear();
    // A valid value for a date field, but the year is 90. It is answered with advice about digits,
    // not taken for a very old person.
    await fill(page, 'Date of birth', '0090-01-01');
    await go();
    await says('Write the year with all four digits, such as 1990.');
    await fill(page, 'Date of birth', `${year - 10}-01-01`);
    await go();
    await says('You need to be a little older to have an account.');
    // With the date mended, the taken name is next in line. The form names one problem at a time,
    // so each mended field brings out the following message.
    await fill(page, 'Date of birth', '1990-01-01');
    await go();
    await says('Pick a username that is available.');
    await fill(page, 'Username', 'bo_b');
    await go();
    await says('You need to accept the terms to create an account.');
    await page.getByLabel('I accept the terms').check();
    await fill(page, 'Email', 'bob@example');
    await go();
    await says('That email address does not look right.');
    // The address may be left out, and a bad one would stop the last attempt before it came to the
    // name.
    await fill(page, 'Email', '');
    // Free when it was typed, and somebody else's a moment later.
    await page.getByText('bo_b is available').waitFor();
    await ask('POST', '/test/account', { username: 'bo_b' });
    await go();
    await says('That username is taken.');

    // The form opens even for an unknown link; the refusal comes when the new password is sent.
    await page.goto('/login?reset=nothing_known');
    await fill(page, 'New password', 'another harbour');
    await go();
    await says('That link has expired. Ask for a new one.');
    // Emptied in place, because the array came in from the kit and a new one assigned here would
    // not reach it.
    complaints.length = 0;
  },
);

journey('a forgotten password is replaced, by mail and by code', { as: null }, async ({ page, ask }) => {
  // The code is kept for the second half, where it opens the account after the password has
  // already been replaced by mail.
  const { recoveryCode } = await ask<{ recoveryCode: string }>('POST', '/test/account', {
    username: 'ada',
    email: 'ada@example.org',
    confirmed: true,
    state: SET_UP,
  });
  await page.goto('/login');
  await press(page, 'Forgotten your password?');
  page.once('dialog', (dialog) => void dialog.accept(' Ada@example.org '));
  await press(page, 'have a link sent to it instead');
  await page.getByText('If that address is on a confirmed account').waitFor();
  let link = '';
  // The text on the page says "if", so it does not prove that a mail was sent. While the list is
  // empty the optional chaining yields no link, and the asking goes on.
  await until('the mail is there', async () => {
    const { mails } = await ask<{ mails: { links: string[] }[] }>('GET', '/test/mails?to=ada@example.org');
    link = mails[0]?.links[0] ?? '';
    return link;
  });
  // Just the path and query are used, so the page stays on the server under test whatever host the
  // mail names.
  await page.goto(new URL(link).pathname + new URL(link).search);
  await fill(page, 'New password', 'another harbour');
  await press(page, 'Set it');
  await page.getByText('Password changed. Sign in with the new one.').waitFor();
  await fill(page, 'Username', 'ada');
  await fill(page, 'Password', 'another harbour');
  await press(page, 'Sign in');
  await inApp(page);

  await press(page, 'Settings');
  await press(page, /^Account/);
  await press(page, 'Sign out');
  await heading(page, 'Welcome back');
  // The form that they came in by names nobody to whoever goes back to it.
  await page.goBack();
  await heading(page, 'Welcome back');
  assert.equal(await page.getByLabel('Username').inputValue(), '');
  await press(page, 'Forgotten your password?');
  await fill(page, 'Username', 'ada');
  // Typed as people copy it by hand: "AB12C-DE34F-GH56J" becomes "ab12c de34f gh56j", and has to
  // be accepted all the same.
  await fill(page, 'Recovery code', recoveryCode.toLowerCase().replaceAll('-', ' '));
  await fill(page, 'New password', 'a third harbour');
  await press(page, 'Set a new password');
  await heading(page, 'Save this code');
  // Using the code brings a new one, which is why it is shown for saving again.
  assert.notEqual(await page.locator('#recCode').innerText(), recoveryCode);
  await press(page, /open Tolvek/);
  await inApp(page);
});

journey('name, password and address are changed in Settings', { as: 'ada' }, async ({ page, ask }) => {
  await page.goto('/app');
  await inApp(page);
  await press(page, 'Settings');
  await press(page, 'Change');
  assert.deepEqual(await barriers(page), []);
  // Exact matching is needed because a plain label search takes parts of words and ignores case,
  // and several labels here contain "password".
  const box = (label: string) => page.getByLabel(label, { exact: true });
  await box('Username').fill('Ada_L');
  await box('your password').fill('not the one');
  await press(page, 'Change username');
  await page.getByText('That is not your password.').waitFor();
  // Only the password is typed again: the refusal has to leave the new username in its box.
  await box('your password').fill('calm harbour');
  await page.keyboard.press('Enter');
  await page.getByText('Username changed.').waitFor();
  // The name comes back in lower case as it was stored, and the password does not stay in the
  // form.
  assert.deepEqual(
    [await box('Username').inputValue(), await box('your password').inputValue()],
    ['ada_l', ''],
  );

  await box('current password, or recovery code').fill('calm harbour');
  await box('new password, 8 or more').fill('a new harbour');
  await press(page, 'Change password');
  await page.getByText('Password changed. Other devices are signed out.').waitFor();
  // This device stays signed in though the others are signed out, and the reload shows that its
  // token still works.
  await page.reload();
  await inApp(page);
  // The reload ran on a token, so the new name and password are tried together in a sign-in of
  // their own.
  await ask('POST', '/api/auth/login', { username: 'ada_l', password: 'a new harbour', turnstile: '' });
});
