// The first minute with Tolvek: from a new account to Now in a handful of taps, or one setting at a time.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, journey, press, until } from './kit.ts';

const SMALL = { viewport: { width: 320, height: 568 } };

const asks = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true }).waitFor();
const onNow = (page: Page) =>
  until('nothing lies over Now', () => page.evaluate(() => !document.querySelector('#overlays > *')));

/** What somebody presses next is on the screen, however small it is. */
async function inView(page: Page, name: string): Promise<void> {
  await until(`"${name}" is in view`, async () => {
    const box = await button(page, name).boundingBox();
    return box && box.y >= 0 && box.y + box.height <= 568;
  });
  await press(page, name);
}

interface Kept {
  data: Record<string, unknown> & { profile?: { notes?: object; struggle?: string[] } };
}

journey(
  'a new account is on Now after four taps, and a second device asks none of it',
  { as: 'mira', fresh: true, window: SMALL },
  async ({ page, another, ask }) => {
    await page.goto('/app');
    await asks(page, 'What should Tolvek call you?');
    assert.equal(await page.locator('#acctname').inputValue(), 'mira');
    for (const name of ['Next', 'Next', 'Use recommended settings', 'Keep these settings']) {
      await inView(page, name);
      assert.deepEqual(await barriers(page), [], name);
    }
    await onNow(page);
    await until('the server knows', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/mira');
      return data['onboarded'] === true && data['prefLen'] === 50;
    });
    const phone = await another({ as: 'mira', fresh: true });
    await phone.goto('/app');
    await phone.getByText('Nothing is waiting.').waitFor();
    await phone.waitForTimeout(1500);
    await onNow(phone);
  },
);

journey(
  'what somebody says of themselves shapes their sessions, and every line of it can be changed',
  { as: 'jon', fresh: true },
  async ({ page, ask }) => {
    await page.goto('/app');
    const name = `<img src=x onerror=alert(1)>${'n'.repeat(500)}`;
    await page.locator('#acctname').evaluate((field, text) => {
      (field as HTMLInputElement).value = text;
      field.dispatchEvent(new Event('input', { bubbles: true }));
    }, name);
    await press(page, 'Next');
    await page.getByRole('checkbox', { name: 'I get pulled away' }).click();
    await page.getByText('Sessions keep counting when you leave').waitFor();
    // What was said is still there after a reload, from the first question on.
    await page.reload();
    assert.equal(await page.locator('#acctname').inputValue(), name.slice(0, 40));
    await press(page, 'Next');
    await page.getByRole('checkbox', { name: 'I get pulled away', checked: true }).waitFor();
    await press(page, 'Next');
    await press(page, 'Use recommended settings');
    const sessions = page.getByRole('button', { name: /^Sessions/ });
    assert.match(await sessions.innerText(), /25 minutes, short on purpose/);
    await page.reload();
    await sessions.click();
    await press(page, '90m');
    await until('the line says it', async () => /90 minutes$/.test(await sessions.innerText()));
    const day = page.getByRole('button', { name: /^How much a day/ });
    await day.click();
    await press(page, 'Fixed');
    await page.getByLabel('Hours a day').fill('40');
    await page.getByLabel('Hours a day').blur();
    assert.equal(await page.getByLabel('Hours a day').inputValue(), '16');
    await press(page, 'Keep these settings');
    await onNow(page);
    await until('it is kept', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/jon');
      return data['capHours'] === 16 && data['prefLen'] === 90 && data['name'] === name.slice(0, 40);
    });
    assert.equal(await page.locator('img[src="x"]').count(), 0);
  },
);

journey(
  'what ends the first run on the phone ends it on the computer',
  { as: 'ada', fresh: true, window: { viewport: { width: 1280, height: 800 } } },
  async ({ page, another, ask }) => {
    await page.goto('/app');
    await press(page, 'Next');
    await press(page, 'Next');
    await asks(page, 'How much do you want to set up?');
    await until(
      'the phone can know',
      async () => (await ask<Kept>('GET', '/test/state/ada')).data?.['obqDone'],
    );
    const phone = await another({ as: 'ada', fresh: true });
    await phone.goto('/app');
    await press(phone, 'Use recommended settings');
    await phone.getByRole('button', { name: /^Sessions/ }).click();
    await press(phone, '90m');
    await press(phone, 'Keep these settings');
    await onNow(page);
    await until(
      'the phone is right',
      async () => (await ask<Kept>('GET', '/test/state/ada')).data['prefLen'] === 90,
    );
  },
);

journey(
  'by hand it is one question at a time, and it goes on where it was left',
  { as: 'lena', fresh: true },
  async ({ page }) => {
    const at = (n: number) => page.getByText(new RegExp(`^${n} of \\d+`)).waitFor();
    await page.goto('/app');
    await press(page, 'Skip');
    await press(page, 'Go through it all');
    for (let n = 1; n < 5; n++) {
      await at(n);
      assert.deepEqual(await barriers(page), [], `question ${n}`);
      await press(page, 'Next');
    }
    await asks(page, 'Classes or shifts?');
    await press(page, 'Add a timetable');
    await page.getByRole('dialog', { name: 'Your week' }).waitFor();
    await page.goBack();
    await asks(page, 'Classes or shifts?');
    await press(page, 'Skip');
    await at(6);
    await page.reload();
    await at(6);
    await asks(page, 'Term dates?');
    for (const name of ['Skip', 'Next', 'Next', 'Next', 'Next', 'Next', 'Next']) await press(page, name);
    await asks(page, 'Anyone keeping you honest?');
    await press(page, 'Link someone');
    await page.locator('#budname:focus').waitFor();
    await page.keyboard.press('Escape');
    await press(page, 'Next');
    await asks(page, 'Tolvek is set up');
    await press(page, 'Keep these settings');
    await onNow(page);
  },
);
