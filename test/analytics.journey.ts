// Google Analytics, where a site has an id there: asked once, one view for each screen, and nothing after a no.
import assert from 'node:assert/strict';
import type { BrowserContext } from 'playwright-core';
import { withAnalytics } from '../server/site/site.ts';
import { type Ground, journey, press, until } from './kit.ts';

/**
 * This origin is answered by the routes set in atTheBrand, so no page may go there before they
 * stand.
 */
const SITE = 'https://tolvek.example';

/** In place of Google's tag: it keeps a cookie, and sends every event that it is handed. */
const STAND_IN = `
document.cookie = '_ga=GA1.1.1; path=/; Secure';
const send = (args) => args[0] === 'event' && fetch('https://www.google-analytics.com/g/collect?en=' + args[1] +
  '&dl=' + encodeURIComponent((args[2] || {}).page_location || ''), { method: 'POST', mode: 'no-cors' });
const all = globalThis.dataLayer;
[...all].forEach(send);
all.push = (...more) => { more.forEach(send); return Array.prototype.push.apply(all, more); };`;

/** This journey's server at the brand's own address, built with an id. */
async function atTheBrand(context: BrowserContext, url: string): Promise<string[]> {
  // This same array is handed back below and goes on filling while the page runs, so a caller must
  // keep it and not a copy.
  const sent: string[] = [];
  // The address in the browser stays the brand's, so cookies, storage and the policy are judged by
  // that origin, while the answers come from the journey's server.
  await context.route(`${SITE}/**`, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    // A stream has no end that could be waited for.
    if (pathname.startsWith('/api/live')) return route.abort();
    const answer = await route.fetch({ url: url + pathname + search });
    const headers = answer.headers();
    const policy = headers['content-security-policy'];
    // The browser enforces what withAnalytics returns, so a policy that left out one of the hosts
    // would stop the tag here as well.
    if (pathname === '/app' && policy) headers['content-security-policy'] = withAnalytics(policy);
    if (pathname !== '/config.js') return route.fulfill({ response: answer, headers });
    const text = await answer.text();
    // Two quote marks directly after the equals sign are replaced by a quoted id; the rest of the
    // script stays as it was served.
    const body = text.replace(/(TOLVEK_GA_ID=)["'`]{2}/, '$1"G-TEST1234"');
    // If the setting were written in another way, nothing would be replaced, and this says so at
    // once instead of a question that fails to appear later.
    assert.notEqual(body, text);
    return route.fulfill({ response: answer, headers, body });
  });
  await context.route('https://www.googletagmanager.com/**', (route) =>
    route.fulfill({ contentType: 'text/javascript', body: STAND_IN }),
  );
  await context.route('https://www.google-analytics.com/**', (route) => {
    const { searchParams } = new URL(route.request().url());
    sent.push(`${searchParams.get('en')} ${searchParams.get('dl')}`);
    return route.fulfill({ status: 204 });
  });
  return sent;
}

/**
 * The account has to exist first, because its token goes into the new window's storage. The routes
 * are set last but before the page is handed back, so the caller's first goto already meets them.
 */
async function signedIn({ ask, another, url }: Ground) {
  const { token, user } = await ask<{ token: string; user: unknown }>('POST', '/test/account', {
    username: 'ada',
    email: 'ada@example.org',
    confirmed: true,
    marketing: true,
    state: {
      memory: { sessions: 1, focusMin: 25, starts: 1 },
      onboarded: true,
      acctSetup: true,
      obqDone: true,
      // Else Now asks about that first.
      setupDeferred: false,
    },
  });
  // Storage belongs to one origin, so these entries are filed under SITE below; under the server's
  // own address the page would not find them.
  const localStorage = [
    { name: 'tolvek.token', value: token },
    { name: 'tolvek.user', value: JSON.stringify(user) },
    // Nobody is asked before the device is set up.
    { name: 'tolvek.device.v1', value: JSON.stringify({ setupDone: true }) },
  ];
  const page = await another({
    as: null,
    window: { storageState: { cookies: [], origins: [{ origin: SITE, localStorage }] } },
  });
  return { page, token, sent: await atTheBrand(page.context(), url) };
}

journey(
  'analytics ask once, count each screen once, and end with a no elsewhere',
  { as: null },
  async (ground) => {
    const { page, token, sent } = await signedIn(ground);
    const { url, complaints } = ground;
    await page.goto(`${SITE}/app`);
    const ask = page.getByText('May Google Analytics count how Tolvek is used?');
    await ask.waitFor();
    // The question is on the screen and unanswered, and until then no event may have gone out.
    assert.deepEqual(sent, []);
    await press(page, 'Allow');
    await ask.waitFor({ state: 'detached' });
    await until('the first view', () => sent.length === 1);
    // The first screen is visited again on purpose: a return to it is a view of its own, which
    // makes three.
    await page.locator('nav [data-tab="plan"]').click();
    await page.locator('nav [data-tab="now"]').click();
    await until('three views', () => sent.length === 3);
    // A view that was sent twice would arrive late, and the comparison below would then find a
    // fourth entry.
    await page.waitForTimeout(500);
    assert.deepEqual(
      sent,
      ['now', 'plan', 'now'].map((screen) => `page_view ${SITE}/app/${screen}`),
    );
    const cookies = async () => (await page.context().cookies(SITE)).map(({ name }) => name);
    assert.deepEqual(await cookies(), ['_ga']);

    // A no on another device.
    const headers = { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` };
    // The test sends this itself with the account's token, straight to the server's address, so
    // the open page has no part in the answer being changed.
    const body = JSON.stringify({ kind: 'analytics', granted: false });
    assert.equal((await fetch(`${url}/api/consent`, { method: 'POST', headers, body })).status, 200);
    await press(page, 'Settings');
    await until('the cookies are gone', async () => (await cookies()).length === 0);
    await page.keyboard.press('Escape');
    await page.locator('nav [data-tab="plan"]').click();
    // That nothing is sent can't be waited for, so a fixed second passes. A view of the plan
    // screen would have been the fourth entry.
    await page.waitForTimeout(1000);
    assert.equal(sent.length, 3);
    // The live stream is out of reach here.
    assert.deepEqual(
      complaints.filter((text) => !/live|ERR_FAILED/.test(text)),
      [],
    );
    // Emptied in place, because the array belongs to the ground that was handed in; a new one
    // would leave the old complaints there.
    complaints.length = 0;
  },
);
