// A timetable on paper: photographed, read, looked over and taken in.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, journey, press, until } from './kit.ts';

/** As a camera makes them: 4032 by 3024, drawn in the page. */
const photograph = (page: Page): Promise<string> =>
  page.evaluate(() => {
    // The size matters more than the picture: it is well above what is sent in the end, so the
    // reduction can be measured. The return value is bare base64, with the prefix up to the comma
    // cut off.
    const canvas = Object.assign(document.createElement('canvas'), { width: 4032, height: 3024 });
    const pen = canvas.getContext('2d');
    pen?.fillRect(400, 300, 2000, 900);
    return canvas.toDataURL('image/jpeg', 0.5).split(',')[1] ?? '';
  });

const sizeOf = (page: Page, address: string) =>
  page.evaluate(async (src) => {
    // The natural size is known once the picture is decoded; read earlier it could be 0 by 0.
    const picture = Object.assign(new Image(), { src });
    await picture.decode();
    return [picture.naturalWidth, picture.naturalHeight];
  }, address);

journey(
  'photographs of a timetable are read once, looked over and taken in, and added twice they double nothing',
  { as: 'pia', at: '2026-10-13T10:15' },
  async ({ page, ask }) => {
    // What both classes share. Maths and Physics differ in name, start and day, so they stand as
    // two entries.
    const weekly = { end: '10:30', location: 'Hall B', until: null, date: null };
    const photos = {
      events: [
        { ...weekly, name: 'Maths', start: '09:00', days: ['mon'] },
        { ...weekly, name: 'Physics', start: '08:30', days: ['thu'] },
      ],
      tasks: [{ name: 'Buy a lab coat', due: '2026-10-23', minutes: 30 }],
    };
    // The button for photos sits in a part of Plan that starts folded, and a reload folds it
    // again.
    const plan = async () => {
      await page.locator('nav [data-tab="plan"]').click();
      await page.locator('#planmore > summary').click();
    };
    await page.goto('/app');
    await plan();
    // Without a language model nothing could read them, so nobody is offered it.
    assert.equal(await page.locator('#photobtn').count(), 0);

    await ask('POST', '/test/model', { answers: { photos } });
    // The page was opened before there was a model, so it is loaded again to offer the button.
    await page.reload();
    const file = {
      name: 'IMG_1.jpg',
      mimeType: 'image/jpeg',
      buffer: Buffer.from(await photograph(page), 'base64'),
    };
    const preview = page.locator('#icssheet');
    // Six may be read at first. The round takes three, which leaves three for the second; the
    // attempt without a network costs none, or the second round would begin with two.
    for (const left of [6, 3]) {
      await plan();
      await page.locator('#photobtn').click();
      const sheet = page.locator('#photosheet');
      await sheet.getByText(`${left} photos can be read now.`).waitFor();
      const choose = async (count: number) => {
        // Waiting starts before the press, because the chooser may open at once.
        const chosen = page.waitForEvent('filechooser');
        await press(page, 'Choose photos');
        await (await chosen).setFiles(Array(count).fill(file));
      };
      if (left === 6) {
        assert.deepEqual(await barriers(page, '#photosheet'), []);
        await page.context().setOffline(true);
        await choose(1);
        await sheet.getByText('Photos cannot be read just now.').waitFor();
        await page.context().setOffline(false);
      }
      await choose(3);
      await preview.getByText('Buy a lab coat').waitFor();
      // The second time the task is there already, and the classes are renewed.
      const fresh = left === 6 ? 3 : 2;
      assert.equal(await preview.getByRole('checkbox', { checked: true }).count(), fresh);
      if (left === 6) assert.deepEqual(await barriers(page, '#icssheet'), []);
      await press(page, `Add these ${fresh}`);
      await preview.waitFor({ state: 'detached' });
    }
    const { asked } = await ask<{ asked: { whole: string }[] }>('GET', '/test/model');
    const sent = asked[0]?.whole.match(/data:image\/jpeg;base64,[^"]+/g) ?? [];
    // The first request alone holds the three photos, and they were made smaller before sending:
    // 4032 by 3024 becomes 1600 by 1200, the same four to three.
    assert.deepEqual([sent.length, await sizeOf(page, sent[0] ?? '')], [3, [1600, 1200]]);

    type Kept = { data: { timetable: { name: string }[]; tasks: { name: string }[] } };
    // Reads the server's copy, classes before tasks. As the whole text is compared, a class or
    // task kept twice would never match.
    const names = async () => {
      const { data } = await ask<Kept>('GET', '/api/state', undefined, 'pia');
      return [...data.timetable, ...data.tasks].map(({ name }) => name).join();
    };
    await until('each is there once', async () => (await names()) === 'Maths,Physics,Buy a lab coat', 20_000);
  },
);
