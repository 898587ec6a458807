// Where somebody is, and what follows from it: the place, the help lines, the way to an errand. The map is stood in for
// (server/map.ts); position and permission are the browser's own.
import { strict as assert } from 'node:assert';
import type { Page } from 'playwright-core';
import type { Held } from '../server/host.ts';
import { barriers, type Ground, journey, newTask, press, task, until } from './kit.ts';

const YORK = { latitude: 53.9591, longitude: -1.0815 };
/**
 * Both are needed: a position for the browser to report, and leave for the page to ask for it.
 */
const inYork = { geolocation: YORK, permissions: ['geolocation'] };

interface Asked {
  asked: { path: string; query: Record<string, string>; at: number }[];
}

/** The page asks the map of its own server, from its first moment on. */
async function onMap({ page, ask }: Ground, answers: object): Promise<() => Promise<Asked['asked']>> {
  // The answers have to stand, and the script below has to be added, before the page is opened. An
  // init script runs at the navigations that follow, not in a page already loaded.
  await ask('POST', '/test/map', answers);
  // As text: what prepares functions for this side would not be there.
  await page.addInitScript(`for (const name of ['TOLVEK_MAP_NAMES', 'TOLVEK_MAP_NEAR'])
    Object.defineProperty(globalThis, name, { get: () => '/test/map', set: () => undefined });`);
  // What comes back is a reader, not a list: every call fetches the questions put to the map up to
  // then.
  return async () => (await ask<Asked & Record<string, unknown>>('GET', '/test/map')).asked;
}

async function you(page: Page): Promise<void> {
  await press(page, 'Settings');
  await page.locator('[data-pane="you"]').click();
}
const place = (page: Page) => page.getByRole('textbox', { name: 'Location', exact: true });
/**
 * Looks inside `#locfield` because names such as Off also stand on other buttons in Settings.
 */
const mode = (page: Page, name: string) =>
  page.locator('#locfield').getByRole('button', { name, exact: true });
/**
 * What the server was told about the region, taken from its log. An empty list means that nothing
 * was sent.
 */
const regions = async ({ ask }: Ground) =>
  (await ask<{ log: { body: unknown }[] }>('GET', '/test/log?path=/api/region')).log.map(({ body }) => body);

const england = { address: { state: 'England', country: 'United Kingdom', country_code: 'GB' } };
/** A pharmacy a kilometre to the north. */
const pharmacy = {
  elements: [
    { lat: YORK.latitude + 0.009, lon: YORK.longitude, tags: { amenity: 'pharmacy' } },
    { lat: 'x', lon: null, tags: { amenity: 'pharmacy' } },
    null,
  ],
};
const prescription = task('a', 'Pick up prescription');

journey(
  'in York: the place fills itself in, the help lines are those of there, and the pharmacy is a walk away',
  {
    at: '2026-07-06T09:00',
    zone: 'Europe/Berlin',
    window: inYork,
    state: { tasks: [prescription], errandTravel: 45 },
  },
  async (ground) => {
    const { page } = ground;
    // The pharmacy's answer also holds an entry with useless coordinates and a null, which must be
    // passed over without losing the good one.
    const asked = await onMap(ground, { reverse: england, near: pharmacy });
    await page.goto('/app');
    // Gives a condition for `until`. In the patterns `[^}]*` can't cross a closing brace, so the
    // words must follow each other with no object ending between them.
    const kept = (what: string) => () =>
      page.evaluate<boolean>(`/${what}/.test(JSON.stringify(localStorage))`);
    // The day has to be planned before the place is known. Otherwise the first errand would be
    // given the short trip as well, and the hours below would differ.
    await until('the day to stand', kept('dayPlan[^}]*blocks[^}]*pre'));
    await you(page);
    await mode(page, 'Once').click();
    await until('the place', async () => (await place(page).inputValue()) === 'England, United Kingdom');
    assert.deepEqual(await barriers(page, '#setsheet'), []);
    await until('the region to be told', async () => (await regions(ground)).length === 1);
    assert.deepEqual(await regions(ground), [{ country: 'gb', region: 'England' }]);
    await until('both questions', async () => (await asked()).length === 2);
    await until('the way to the pharmacy', kept('mins[^}]*pharmacy'));
    const reverse = (await asked()).find(({ path }) => path === 'reverse');
    // The browser reports 53.9591 and -1.0815; the map is asked with two decimals, so the exact
    // position doesn't leave the page.
    assert.deepEqual([reverse?.query['lat'], reverse?.query['lon']], ['53.96', '-1.08']);
    await page.keyboard.press('Escape');
    // What stands in the day keeps its hours, with the usual trip of three quarters of an hour. What is new takes the short one.
    await press(page, 'Now');
    await newTask(page);
    await page.getByLabel('Task name').fill('Ask at the pharmacy');
    await press(page, 'Add to queue');
    const back = page.locator('.dvfield p', { hasText: 'The way' });
    await until('both trips', async () => (await back.count()) === 4);
    // Out and back for two errands. The first pair lies 55 minutes apart, the second 25, so the
    // new trip is shorter by half an hour where the stops are equally long.
    assert.deepEqual(await back.locator('.num').allTextContents(), ['09:00', '09:55', '10:45', '11:10']);
    // Clicks through the DOM, which works even where the button is covered or out of view. The
    // British help line then shows that the region took effect.
    await page.evaluate('document.querySelector("[data-click=openSOS]").click()');
    await page.locator('#sossheet').getByText('Samaritans').first().waitFor();
  },
);

journey(
  'whoever presses Off hears nothing more of it, and neither does the server',
  { at: '2026-07-06T09:00', window: inYork, state: { place: 'Leeds', tasks: [prescription] } },
  async (ground) => {
    const { page } = ground;
    // Five seconds of delay leave room to press Off while both questions are still on their way.
    const asked = await onMap(ground, { reverse: england, near: pharmacy, delayMs: 5000 });
    await page.goto('/app');
    await you(page);
    await mode(page, 'Once').click();
    await until('the region to be asked for', async () => (await asked()).length === 2);
    await mode(page, 'Off').click();
    // Longer than the delay, so the answers have had time to arrive. The place, the server's log
    // and the device's store must show no trace of them.
    await page.waitForTimeout(5500);
    assert.equal(await place(page).inputValue(), 'Leeds');
    assert.deepEqual(await regions(ground), []);
    const kept = await page.evaluate<Record<string, unknown>>(
      "JSON.parse(localStorage.getItem('tolvek.device.v1'))",
    );
    assert.deepEqual([kept['loc'], kept['near'], kept['locCc']], [null, null, '']);
  },
);

journey(
  'a map that answers anything else changes nothing',
  {
    at: '2026-07-06T09:00',
    window: inYork,
    state: { place: 'Leeds', tasks: [prescription], errandTravel: 45 },
  },
  async (ground) => {
    const { page, ask } = ground;
    // Stands for a network that answers with a page of its own, so what comes back isn't the
    // expected data at all.
    const asked = await onMap(ground, { instead: '<h1>Sign in to the hotel</h1>' });
    await page.goto('/app');
    await you(page);
    const answered = async () => (await asked()).length === 2;
    await mode(page, 'Once').click();
    await until('both questions', answered);
    assert.equal(await place(page).inputValue(), 'Leeds');

    // The right shape with wrong contents. Of these the state is taken, as plain text; the number
    // for a country isn't shown, and no region is told to the server.
    const odd = { address: { state: '<b>x</b>', country: 7, country_code: 'xyz' } };
    await ask('POST', '/test/map', { reverse: odd, near: { elements: [{ lat: 'x', lon: 'y' }, 3] } });
    await mode(page, 'Once').click();
    await until('the region as text', async () => (await place(page).inputValue()) === '<b>x</b>');
    assert.deepEqual(await regions(ground), []);
    await page.keyboard.press('Escape');
    await press(page, 'Plan');
    // 09:00 and the usual 45 minutes: without a usable pharmacy the trip keeps its set length.
    await page.getByText('09:45').first().waitFor();
  },
);

journey('a browser that refuses says how to go on', { window: { permissions: [] } }, async (ground) => {
  const { page } = ground;
  await onMap(ground, {});
  await page.goto('/app');
  await you(page);
  await mode(page, 'Once').click();
  await page
    .locator('#locfield [data-place-problem]')
    .getByText(/type your city/)
    .waitFor();
  // The button has to be there again, so that the person can try once more after changing their
  // mind.
  await mode(page, 'Once').waitFor();
});

/**
 * The page's own clock and zone, written out with day and hour. The patterns below stop at the
 * tens of the minutes, so a few minutes more don't matter.
 */
const hour = (page: Page) => page.evaluate<string>('new Date().toString()');

journey(
  'a zone chosen on one tab holds on all, and brings the person back to where they chose it',
  { at: '2026-07-06T20:00' },
  async ({ page }) => {
    await page.goto('/app');
    const second = await page.context().newPage();
    await second.goto('/app');
    // The second tab is left in the middle of adding a task, which has to hold off its reload.
    await second.getByRole('button', { name: 'Add something' }).click();
    await second.getByRole('button', { name: /^A task/ }).click();

    await you(page);
    // Choosing reloads the page. The wait for `load` is set up together with the press, since a
    // quick reload could be over before a later wait began.
    await Promise.all([page.waitForEvent('load'), press(page, 'A fixed one')]);
    const pick = page.getByRole('combobox', { name: 'Which time zone' });
    await pick.focus();
    await Promise.all([page.waitForEvent('load'), pick.selectOption('Pacific/Auckland')]);
    // Found without opening Settings again, which is how the journey sees that the person is back
    // where they were.
    await pick.waitFor();
    // Ten hours ahead: 20:00 on Monday is 06:00 on Tuesday in Auckland.
    assert.match(await hour(page), /^Tue Jul 07 2026 06:0/);
    assert.deepEqual(await barriers(page, '#setsheet'), []);

    // Ten seconds with the sheet open change nothing. After Escape the same ten seconds bring the
    // reload, so it was the sheet that held it.
    await second.clock.runFor(10_000);
    assert.match(await hour(second), /^Mon Jul 06 2026 20:0/);
    await second.keyboard.press('Escape');
    const loaded = second.waitForEvent('load');
    await second.clock.runFor(10_000);
    await loaded;
    assert.match(await hour(second), /^Tue Jul 07 2026 06:0/);
  },
);

journey(
  'a zone chosen during a session waits for its end',
  { at: '2026-07-06T20:00', state: { tasks: [task('a', 'Write the letter', { len: 25 })] } },
  async ({ page, later }) => {
    await page.goto('/app');
    const second = await page.context().newPage();
    await second.goto('/app');
    await press(page, 'Start');
    await later(1);
    await page.locator('#sessminbtn').click();
    await you(page);
    await press(page, 'A fixed one');
    const pick = page.getByRole('combobox', { name: 'Which time zone' });
    await pick.focus();
    await pick.selectOption('Pacific/Auckland');
    await page.getByText('once your session has ended').waitFor();
    await page.keyboard.press('Escape');
    await later(1);
    // A minute after the choice both tabs still show the old hour, the one without the session on
    // its screen as well.
    for (const tab of [page, second]) assert.match(await hour(tab), /^Mon Jul 06 2026 20:0/);

    await press(page, 'Finish task');
    await press(page, 'Yes, it is done');
    await press(page, 'Stop for now');
    // The clock goes on in steps of six seconds until the tab has reloaded. Reading the hour
    // during a reload throws, so that attempt counts as an empty string and is made again.
    for (const tab of [page, second])
      await until('the new zone', async () => {
        await later(0.1);
        return /^Tue Jul 07 2026 06:/.test(await hour(tab).catch(() => ''));
      });
  },
);

journey(
  'an address beside an appointment says when to leave, also with the application closed',
  {
    at: '2026-07-06T13:00',
    zone: 'Europe/London',
    window: inYork,
    state: { tasks: [task('a', 'Dentist', { at: '14:00' })] },
  },
  async (ground) => {
    const { page, ask, later } = ground;
    const there = [{ lat: String(YORK.latitude + 0.009), lon: String(YORK.longitude) }];
    // The map knows the address without its floor, while the field gets `3rd floor` too. An answer
    // therefore shows that the floor was taken out before asking.
    const asked = await onMap(ground, { reverse: england, search: { '12 High Street, York': there } });
    await page.goto('/app?host=android');
    await press(page, 'Tasks');
    await page
      .getByRole('button', { name: /^Dentist/ })
      .first()
      .click();
    const field = page.getByRole('textbox', { name: 'Place', exact: true });
    await field.fill('12 High Street, 3rd floor, York');
    await field.press('Enter');
    await press(page, 'Use my location');
    await until('the search', async () => (await asked()).some(({ path }) => path === 'search'));
    await later(0.1);
    // 14:00 less 20 minutes of way is 13:40, and five minutes to spare make it 13:35.
    await page.getByText('About 20m from where you are. Leave at 13:35.').waitFor();
    assert.deepEqual(await barriers(page, '#tactsheet'), []);
    // Typing, Enter and the use of the location together cost one search.
    assert.equal((await asked()).filter(({ path }) => path === 'search').length, 1);

    const told = async () =>
      (await ask<Held & Record<string, unknown>>('GET', '/test/host?host=android')).notices
        .filter(({ title }) => title === 'Leave for 12 High Street')
        .map(({ at }) => at);
    // London is an hour ahead of UTC in July: leaving at 13:35 is 12:35 there, and the notice
    // comes ten minutes before. Two notices would be joined by a comma and not match.
    await until('the phone to know', async () => String(await told()) === '2026-07-06T12:25:00.000Z', 20_000);
    await page.getByLabel('Time', { exact: true }).fill('15:00');
    await page.locator('#tactsheet').getByRole('button', { name: 'Save' }).last().click();
    await later(0.1);
    // An hour later throughout: leave at 14:35, notice at 14:25, which is 13:25 in UTC. The
    // earlier notice must be gone, not merely joined by the new one.
    await until(
      'the new hour alone',
      async () => String(await told()) === '2026-07-06T13:25:00.000Z',
      20_000,
    );
  },
);
