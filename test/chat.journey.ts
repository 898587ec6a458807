// People who write to one another: on their devices what they wrote can be read, and nowhere else.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, type Ground, journey, until } from './kit.ts';

const press = (page: Page, name: string | RegExp) => button(page, name).first().click();
const PHONE = { window: { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true } };
const DESK = { window: { viewport: { width: 1280, height: 800 } } };
const PASSWORD = 'calm harbour';

/** Through the front door, with the password in hand: that is when a device gets its key. */
async function enter(page: Page, name: string, password = PASSWORD): Promise<void> {
  await page.goto('/login.html');
  await page.locator('#u').fill(name);
  await page.locator('#p').fill(password);
  await page.locator('#go').click();
  await page.locator('#mailbtn:visible').waitFor();
}

/** Two who have just linked, each on a device of their own. */
async function two(ground: Ground): Promise<[ana: Page, bo: Page]> {
  const { ask, another } = ground;
  await ask('POST', '/test/account', { username: 'ana', state: { onboarded: true } });
  await ask('POST', '/test/account', { username: 'bo_1', state: { onboarded: true }, buddies: ['ana'] });
  const ana = await another({ as: null, ...PHONE });
  const bo = await another({ as: null, ...DESK });
  await enter(ana, 'ana');
  await enter(bo, 'bo_1');
  return [ana, bo];
}

const bubble = (page: Page) => page.locator('#mailbtn');
const number = (page: Page, text: string) =>
  until(`the bubble says "${text}"`, async () => {
    const mark = page.locator('#mailnum');
    return text ? (await mark.textContent()) === text && (await mark.isVisible()) : mark.isHidden();
  });
const box = (page: Page) => page.getByRole('textbox', { name: 'Write a message' });
const says = (page: Page, text: string) => page.locator('.say', { hasText: text }).waitFor();

async function write(page: Page, text: string): Promise<void> {
  await box(page).fill(text);
  await press(page, 'Send');
  await says(page, text);
}

journey('two who have just linked write to each other', { as: null }, async (ground) => {
  const [ana, bo] = await two(ground);
  await number(ana, '1');
  await bubble(ana).click();
  await ana.getByText('Linked. Say hello.').waitFor();
  await press(ana, /^bo_1/);
  await write(ana, 'See you at seven');
  await number(bo, '1');
  await bubble(bo).click();
  await press(bo, /^ana/);
  await says(bo, 'See you at seven');
  await number(bo, '');
  await write(bo, 'Seven it is');
  await says(ana, 'Seven it is');
  assert.deepEqual(await barriers(bo, '#mbsheet'), []);
  assert.deepEqual(await barriers(ana, '#mbsheet'), []);
});
