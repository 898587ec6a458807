// A first look around, in an account with a week in it.
import type { Page } from 'playwright-core';
import { button, type Hand, type Steps } from './hand.ts';

/** A Tuesday morning. */
export const MOMENT = '2026-10-06T09:20';

/** The demonstration's invented week, as the state of an account that asks nothing. */
export async function sampleWeek(page: Page, url = ''): Promise<Record<string, unknown>> {
  // With `url` left empty this is just `/demo`, which needs a base address set in the browser's
  // context.
  await page.goto(`${url}/demo`);
  await page.locator('script[data-rest]').waitFor({ state: 'detached' });
  // Runs the page's clock on by three seconds, so that timers due in that time fire without a real
  // wait.
  await page.clock.runFor(3000);
  const kept = await page.evaluate(() => localStorage.getItem('tolvek.demo.v1') ?? '{}');
  // What comes last wins: these three replace whatever the demonstration kept under the same
  // names.
  return { ...JSON.parse(kept), setupDeferred: false, wellbeing: { mode: 'off' }, meds: [] };
}

/**
 * Looks only in the navigation directly below `#app`, so a button of the same name elsewhere isn't
 * taken for the tab.
 */
const tab = ({ page }: Hand, name: string) => page.locator('#app > nav').getByRole('button', { name });
/**
 * Opens the sheet behind `#pfab` and picks an entry. The callers' patterns are tied to the
 * beginning only, so an entry may go on after those words.
 */
const add = async (hand: Hand, what: RegExp) => {
  await hand.press(hand.page.locator('#pfab'));
  await hand.rest(400);
  await hand.press(hand.page.locator('#plussheet').getByRole('button', { name: what }));
};
const close = (hand: Hand) => hand.press(button(hand, 'Close'));

/**
 * The keys are the ids of the steps on the written page, with one function for each of its lines,
 * in the same order. The steps share one window and run in the order of the page, so each begins
 * where the one before it stopped.
 */
export const guide: Steps = {
  'guide-now': [
    async (hand) => {
      await hand.to(hand.page.locator('.nowpick .row-name'));
      await hand.rest();
      await hand.to(hand.page.locator('#nowreason'));
    },
    (hand) => hand.press(button(hand, 'Start')),
    async (hand) => {
      await hand.rest(800);
      // Moves the page's clock on minute by minute with 60 ms between, so 24 minutes take about a
      // second and a half of film.
      await hand.passes(24);
      await hand.press(button(hand, 'Finish task'));
      await hand.rest(6000);
    },
  ],
  'guide-add-a-task': [
    async (hand) => {
      await add(hand, /^A task/);
      await hand.write(hand.page.getByLabel('Task name'), 'Water the plants');
      await hand.press(button(hand, 'Add to queue'));
      await hand.press(tab(hand, 'Tasks'));
      // The name may stand in several places, and Playwright refuses to act on more than one
      // match.
      await hand.to(hand.page.getByText('Water the plants').first());
    },
  ],
  'guide-tell': [
    (hand) => add(hand, /^Tell Tolvek/),
    async (hand) => {
      // Goes on in the sheet that the line before has opened.
      await hand.write(hand.page.locator('#planText'), 'Essay due Friday, about 6 hours');
      await hand.press(button(hand, 'Build my plan'));
      // Pointing waits for the text to appear, so the sheet isn't closed before the answer is
      // there.
      await hand.to(hand.page.getByText(/^Added: Essay/));
      await hand.rest(1500);
      await close(hand);
      await hand.press(tab(hand, 'Plan'));
      // Exact, so that longer texts which merely contain the word don't match.
      await hand.show(hand.page.getByText('Essay', { exact: true }).first());
      await hand.rest(1500);
    },
  ],
  'guide-goals': [
    async (hand) => {
      await add(hand, /^A goal/);
      // Only writes. The field stays open for the next line, which sends it.
      await hand.write(hand.page.locator('#goalText'), 'Run three times a week');
    },
    async (hand) => {
      await hand.press(button(hand, 'Work out the plan'));
      // The goals are shown only once the field has gone from the page.
      await hand.page.locator('#goalText').waitFor({ state: 'detached' });
      await hand.show(hand.page.locator('#main').getByRole('heading', { name: 'Goals', exact: true }));
      await hand.rest(2000);
    },
  ],
  'guide-week': [
    async (hand) => {
      await hand.press(tab(hand, 'Plan'));
      await hand.press(hand.page.locator('#planmore summary'));
      await hand.press(button(hand, 'Classes and shifts'));
      await hand.write(hand.page.locator('#wkName'), 'Choir');
      await hand.show(button(hand, 'Thu'));
      await hand.press(button(hand, 'Thu'));
      await hand.press(button(hand, 'Mon'));
      await hand.show(hand.page.locator('#wkEnd'));
      await hand.press(button(hand, 'Add to my week'));
      // Looked for within `#overlays`, where the new entry has to appear before the sheet is
      // closed.
      await hand.show(hand.page.locator('#overlays').getByText('Choir').first());
      await hand.rest();
      await close(hand);
    },
  ],
  'guide-routines': [
    async (hand) => {
      await hand.press(tab(hand, 'Tasks'));
      await hand.press(button(hand, 'Add a routine'));
      await hand.press(hand.page.locator('#overlays').getByRole('button', { name: /^Morning/ }));
      await hand.rest(2000);
      // `isVisible` answers at once and doesn't wait, so the rest before it gives the sheet time
      // to change. It is closed only if there is still a button for it.
      if (await button(hand, 'Close').isVisible()) await close(hand);
    },
  ],
  'guide-care': [
    async (hand) => {
      await hand.press(button(hand, 'Settings'));
      await hand.press(hand.page.getByRole('button', { name: /^Planning and wellbeing/ }));
      await hand.press(button(hand, 'Balance'));
      await hand.rest(3500);
      await hand.press(hand.page.locator('#overlays').getByRole('button', { name: 'Not now' }).last());
      // The button inside the sheet, not the one of the same name that opened it.
      await hand.press(hand.page.locator('#setsheet').getByRole('button', { name: 'Settings' }));
      await close(hand);
    },
  ],
  'guide-too-much': [
    async (hand) => {
      await hand.press(tab(hand, 'Now'));
      await hand.press(button(hand, 'Too much right now'));
      await hand.rest(3000);
      // Undoes what the step has shown, so that the following steps find the whole page again.
      await hand.press(button(hand, 'Show everything again'));
    },
  ],
  'guide-harbour': [
    async (hand) => {
      // No tab is pressed first: the step before has left `Now` open.
      await hand.to(hand.page.locator('.harbour--hero'));
      await hand.rest(2500);
      await hand.press(tab(hand, 'Progress'));
      await hand.rest(2500);
    },
  ],
  'guide-look': [
    async (hand) => {
      await hand.press(button(hand, 'Settings'));
      await hand.press(hand.page.getByRole('button', { name: /^Look/ }));
      await hand.press(button(hand, 'Dark'));
      await hand.rest(1500);
      // Back to the light look, in which the rest of the film is seen.
      await hand.press(button(hand, 'Light'));
      await hand.rest(800);
      await hand.press(hand.page.locator('#setsheet').getByRole('button', { name: 'Settings' }));
      await close(hand);
      await hand.press(tab(hand, 'Now'));
      await hand.rest(1500);
    },
  ],
};
