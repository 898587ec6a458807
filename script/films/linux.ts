// Setting up in a browser on Linux: from the site to a window of its own.
import { button, type Steps } from './hand.ts';
import type { FilmedHand } from './stage.ts';

/** Where this browser has its own buttons, from the right edge and the top of the screen. */
const INSTALL_SIGN = [210, 92] as const;
/**
 * Measured in pixels of the screen: on one 1920 wide, `pressAt` goes to 1920 − 716 = 1204 from the
 * left and 343 from the top.
 */
const INSTALL = [716, 343] as const;
const ALLOW = [260, 247] as const;

/**
 * Goes on from the site's front page. Each step relies on the one before: the account made first
 * is the one that gets its own window.
 */
export const linux: Steps<FilmedHand> = {
  'linux-open': [
    async (hand) => {
      const { page } = hand;
      await hand.press(page.getByRole('banner').getByRole('link', { name: 'Open Tolvek' }));
      await hand.write(page.locator('#u'), 'robin');
      await hand.to(page.locator('#dob'));
      // Filled in one go, in the form a date field takes whatever the browser's language.
      await page.locator('#dob').fill('2004-05-12');
      await hand.rest(600);
      await hand.write(page.locator('#p'), 'one-small-step');
      await hand.press(page.locator('#cTerms'));
      await hand.press(page.locator('#go'));
      await hand.press(button(hand, 'I have saved it, open Tolvek'));
      // `Next` stands twice because two screens in a row have it. The rest after each press lets
      // the following screen come.
      for (const next of ['Next', 'Next', 'Use recommended settings', 'Keep these settings', 'Later']) {
        await hand.press(button(hand, next));
        await hand.rest(700);
      }
    },
  ],
  'linux-install': [
    async (hand) => {
      // Playwright's locators reach only into the page, so the browser's own buttons are pressed
      // by their place on the screen.
      await hand.pressAt(...INSTALL_SIGN);
      await hand.rest(800);
      await hand.pressAt(...INSTALL);
      // Waits until the page stands in its own window and fills the screen with it. The same
      // `page` serves the steps that follow.
      await hand.moved();
      await hand.rest(1500);
    },
  ],
  'linux-notifications': [
    async (hand) => {
      await hand.press(button(hand, 'Settings'));
      await hand.press(hand.page.getByRole('button', { name: /^Reach/ }));
      await hand.press(button(hand, 'Ask me now'));
      await hand.rest(800);
      await hand.pressAt(...ALLOW);
      await hand.rest(1500);
      await hand.page.keyboard.press('Escape');
      await hand.rest(600);
    },
  ],
  'linux-start': [
    async (hand) => {
      await hand.press(button(hand, 'Sail now'));
      await hand.rest(4000);
    },
  ],
};
