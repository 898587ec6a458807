// The first day in the engines that our other journeys don't drive.
import assert from 'node:assert/strict';
import type { Driver } from './driver.ts';
import { Firefox } from './firefox.ts';
import { journey, until } from './kit.ts';
import { WebKit } from './webkit.ts';

/**
 * Only the fields this journey looks at. Both lists may be missing while the account holds nothing
 * yet, hence the optional access below.
 */
interface Kept {
  data: { tasks?: { name: string; status: string }[]; log?: object[] };
}

/**
 * Each entry opens its engine only when its journey runs. `WebKit.open` is handed over bare and so
 * is called without `this`; the arrow keeps it for Firefox.
 */
const ENGINES: [string, () => Promise<Driver>][] = [
  ['WebKit', WebKit.open],
  ['Firefox', () => Firefox.open()],
];

for (const [name, open] of ENGINES)
  journey(
    `a first day in ${name}: an account, three things, a session, Settings and a reload`,
    { as: null },
    async ({ url, ask }) => {
      // This browser is not the kit's, so nothing else in this journey closes it: the `finally`
      // does, also when a step fails.
      const page = await open();
      try {
        await page.goto(`${url}/login#register`);
        await page.type('#u', 'mira');
        // Each engine has its own way of writing a date.
        await page.run(`document.querySelector('#dob').value = '1990-05-05'`);
        await page.type('#p', 'calm harbour');
        await page.press('I accept the terms');
        await page.press('Create');
        await page.press('open Tolvek');
        // Pressing waits until a button with these words can be pressed, so the steps need no
        // waits between them, but their order must be that of the setup.
        for (const next of ['Next', 'Next', 'Use recommended settings', 'Keep these settings'])
          await page.press(next);
        await page.press('Later');

        await page.press('Add something');
        await page.press('Tell Tolvek what is coming');
        await page.type('#planText', 'call mum, buy milk, dentist tomorrow at 15:00');
        await page.press('Build my plan');
        await page.sees('Added: Call mum');
        await page.press('Close');

        await page.press('Start');
        await page.press('Finish task');
        await page.press('Yes, it is done');
        await page.press('Settings');
        await page.press('Look');
        await page.press('Dark');

        const kept = async () => (await ask<Kept>('GET', '/test/state/mira')).data;
        // Asked of the server and not of the page: only once the finished session is kept there
        // does opening the page anew test what was saved. A missing log gives undefined and keeps
        // waiting.
        await until('the account to hold the day', async () => (await kept()).log?.length === 1);
        await page.goto(`${url}/app`);
        await page.press('Tasks');
        await page.sees('Buy milk');
        assert.equal(await page.run('return document.documentElement.dataset.theme'), 'dark');
        // Exactly one of the tasks may be done, the one the session was for; the others must come
        // through untouched.
        const done = (await kept()).tasks?.filter(({ status }) => status === 'done');
        assert.equal(done?.length, 1);
      } finally {
        await page.close();
      }
    },
  );
