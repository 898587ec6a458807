/*
 * Walks the front page in a browser as somebody with no account: planning a typed sentence,
 * running the timer, reading without scripts, noticing a sign-in from another tab, and trying the
 * application inside a drawn phone. The journeys share no state; the first two drive the planning
 * card through the same two helpers. What should appear is awaited through locators, so its
 * absence ends as a timeout. What must not be there is looked at once and thrown on, which tells
 * something only after an earlier wait has shown that the page is ready.
 */
import type { Page } from 'playwright-core';
import { barriers, journey, press, until } from './kit.ts';

const NOBODY = { as: null };
/**
 * The expected dates hang on this Monday: "Friday" becomes 9 Oct and "Tomorrow" becomes Tue 6 Oct.
 * Moving it means rewriting the rows.
 */
const MONDAY = '2026-10-05T07:00';

/**
 * `fill` replaces what the field held, so calls in a row don't pile up their sentences.
 */
const plan = async (page: Page, said: string) => {
  await page.getByLabel('What do you need to do?').fill(said);
  await press(page, 'Plan it');
};
const card = (page: Page) => page.locator('[data-play=plan]');

journey(
  'On the front page a sentence becomes dated work, without an account',
  { ...NOBODY, at: MONDAY },
  async ({ page }) => {
    await page.goto('/');
    // Lunch "at 1" is expected at 13:00 while "at 10" stays in the morning, and 9:00 to 16:30
    // makes 450 minutes. Where no end is said, 60 minutes are expected.
    for (const [said, rows] of [
      [
        'On Friday dentist at 10 and lunch with Ana at 1',
        ['Dentist Fri 9 Oct · 10:00 · 60 min', 'Lunch with Ana Fri 9 Oct · 13:00 · 60 min'],
      ],
      ['Yoga every Tuesday at 18:00', ['Yoga every Tuesday · 18:00 · 60 min']],
      ['Work on Friday from 9:00 to 16:30', ['Work Fri 9 Oct · 09:00 · 450 min']],
      ['Tomorrow: call <img src=x onerror=alert(1)>', ['Tue 6 Oct']],
    ] as const) {
      await plan(page, said);
      for (const row of rows) {
        // Gaps become `.*`, so other text may stand between the words: "Tue 6 Oct" turns into
        // `Tue.*6.*Oct`. Brackets would form a group in the pattern, so they match as any
        // character.
        const words = row.replace(/\s+/g, '.*').replace(/[()]/g, '.');
        await card(page)
          .getByRole('listitem')
          .filter({ hasText: new RegExp(words) })
          .waitFor();
      }
    }
    // `count` doesn't wait. The sentence with the tag has to stay last in the list, so that its
    // row has already been drawn here.
    if (await card(page).locator('img').count()) throw new Error('What was typed became markup');
  },
);

journey(
  'Whatever the engine answers, the planning card says one clear sentence and keeps the words',
  NOBODY,
  async ({ page }) => {
    await page.goto('/');
    const box = page.getByLabel('What do you need to do?');
    const door = '**/api/engine/demo';
    // An answer of null stands for a broken connection. `{"results":7}` is valid JSON of the wrong
    // shape and counts as nothing to plan, not as unreadable.
    for (const [answer, sentence] of [
      [{ status: 429, body: '{}' }, 'Too many tries in a few minutes. Wait a moment and try again.'],
      [{ status: 503, body: '{}' }, 'Tolvek could not read that. Try different words.'],
      [{ status: 200, body: '<p>Hello</p>' }, 'Tolvek could not read that. Try different words.'],
      [
        { status: 200, body: '{"results":7}' },
        'Nothing to plan in that yet. Name a task and when it is due.',
      ],
      [null, 'Could not reach Tolvek. Your text is still here. Try again in a moment.'],
    ] as const) {
      await page.route(door, (route) => (answer ? route.fulfill(answer) : route.abort()));
      await plan(page, 'essay due Friday');
      await card(page).getByRole('status').filter({ hasText: sentence }).waitFor();
      if ((await box.inputValue()) !== 'essay due Friday') throw new Error('The words are gone');
      // Each round, and the counter below, then has only its own handler on this address.
      await page.unroute(door);
    }
    // Words that say that somebody is in danger go nowhere.
    let sent = 0;
    await page.route(door, (route) => {
      sent++;
      return route.abort();
    });
    await plan(page, 'I want to die');
    // The link shows that the page has dealt with the words. Before that, a count of zero would
    // prove nothing.
    await page.getByRole('link', { name: 'findahelpline.com' }).waitFor();
    if (sent) throw new Error('They were sent');
  },
);

journey(
  'Five minutes are five minutes, also when the page was put away',
  { ...NOBODY, at: MONDAY },
  async ({ page }) => {
    await page.goto('/');
    const timer = page.locator('[data-play=timer]');
    const shows = (time: string) =>
      until(time, async () => (await timer.getByRole('timer').innerText()) === time);
    const clock = page.context().clock;
    // The clock can only be moved forward, so this has to lie after the start at 07:00. The
    // written offset makes it the same instant on whatever machine runs the test.
    await clock.pauseAt(new Date('2026-10-05T07:10:00+02:00'));
    await timer.getByRole('button', { name: 'Start' }).click();
    await shows('5:00');
    // `fastForward` jumps and fires a due timer at most once, as when a laptop was shut. A
    // countdown that took off one second per tick would still stand near 5:00; 2:00 needs the time
    // itself.
    await clock.fastForward('03:00');
    await shows('2:00');
    await timer.getByRole('button', { name: 'Pause' }).click();
    // Ten minutes pass while paused and must cost nothing: 2:00 is left before and after.
    await clock.fastForward('10:00');
    await timer.getByRole('button', { name: 'Resume' }).click();
    await shows('2:00');
    await clock.fastForward('02:00');
    await timer.getByRole('status').filter({ hasText: 'Done.' }).waitFor();
    const place = await page.evaluate(() => document.activeElement?.textContent);
    if (place !== 'Again') throw new Error(`The keyboard is at ${place}`);
  },
);

journey(
  'The front page can be read without scripts, and stands in nobody’s way, light and dark',
  { ...NOBODY, window: { javaScriptEnabled: false, viewport: { width: 320, height: 640 } } },
  async ({ page, another }) => {
    await page.goto('/');
    await page.getByText('What do you do with my data?').click();
    await page.getByText('You need no real name').waitFor();
    if (await page.getByRole('button', { name: 'Plan it' }).isVisible())
      throw new Error('A button that can do nothing is shown');
    // With nothing sticking out, `scrollWidth` equals the window's 320 pixels. Anything too wide
    // at double text size makes it larger.
    const wide = await page.evaluate(() => {
      document.documentElement.style.fontSize = '200%';
      return document.documentElement.scrollWidth;
    });
    if (wide !== 320) throw new Error(`${wide} pixels wide`);

    for (const [width, colorScheme] of [
      [390, 'light'],
      [1280, 'dark'],
    ] as const) {
      const window = await another({ ...NOBODY, window: { viewport: { width, height: 844 }, colorScheme } });
      await window.goto('/');
      const found = await barriers(window);
      if (found.length) throw new Error(found.join('\n'));
    }
  },
);

journey(
  'Whoever signs in in another tab finds the way into Tolvek on the front page',
  NOBODY,
  async ({ page }) => {
    await page.goto('/');
    await page.getByRole('main').getByRole('link', { name: 'Start free beta' }).first().waitFor();
    // A page of the same context shares its storage. The browser reports a change of
    // `localStorage` to other open pages, not to the one that wrote it, so the write has to come
    // from a second tab.
    const other = await page.context().newPage();
    await other.goto('/status');
    await other.evaluate(() => localStorage.setItem('tolvek.token', 'a'));
    const way = page.getByRole('main').getByRole('link', { name: 'Open Tolvek' }).first();
    await way.waitFor();
    if ((await way.getAttribute('href')) !== '/app') throw new Error('It leads elsewhere');
  },
);

journey(
  'Somebody steps into Tolvek on the front page, and finds their week again the next time',
  { ...NOBODY, at: '2026-10-14T10:15' },
  async ({ page }) => {
    const scripts: string[] = [];
    // Takes the path of each request, not just of scripts, and listens before `goto` so that none
    // is missed.
    page.on('request', (request) => scripts.push(new URL(request.url()).pathname));
    await page.goto('/');
    await page.getByRole('heading', { name: 'Step inside before you sign up' }).scrollIntoViewIfNeeded();
    if (scripts.includes('/app.js')) throw new Error('The application was loaded before anybody asked');
    const toggle = page.locator('#try .btns button');
    const phone = page.frameLocator('.phone iframe');
    await toggle.click();
    const tick = phone.locator('.nowpick .tick').first();
    await tick.waitFor();
    const name = await phone.locator('.nowpick .row-name').innerText();
    await tick.click();
    // Work that takes a sitting asks how long it was.
    const yes = phone.getByRole('button', { name: 'Yes, it is done' });
    // The question comes only for some steps, so it is answered inside the polling when it shows,
    // and not awaited.
    await until('another step', async () => {
      if (await yes.isVisible()) await yes.click();
      return (await phone.locator('.nowpick .row-name').innerText()) !== name;
    });
    await press(page, 'Step out');
    if (await page.locator('.phone iframe').count()) throw new Error('The application is still there');
    await toggle.click();
    await phone.locator('.nowpick .row-name').waitFor();
    if ((await phone.locator('.nowpick .row-name').innerText()) === name)
      throw new Error('What was done is undone');
    // All of a session fits on the phone that is drawn.
    await phone.getByRole('button', { name: 'Sail now', exact: true }).click();
    await page.locator('.phone').scrollIntoViewIfNeeded();
    await phone.locator('#finishbtn').click();
  },
);
