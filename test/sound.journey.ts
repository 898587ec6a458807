// The sounds made on the device, as they reach the ear: rendered by the browser, read from their files and measured.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { loudness, readWav, slopes } from './ear.ts';
import { type Ground, journey, until } from './kit.ts';

/** Keeps every file that the page makes and every element that it plays. */
async function overhear({ page }: Ground): Promise<void> {
  // Has to be called before the page is opened, as it only reaches documents loaded afterwards.
  // Every load begins with an empty record.
  await page.addInitScript(() => {
    const heard = {
      files: [] as Blob[],
      played: new Map<HTMLMediaElement, number>(),
      card: {} as Partial<Record<MediaSessionAction, MediaSessionActionHandler | null>>,
    };
    Object.assign(globalThis, { heard });
    const { createObjectURL } = URL;
    URL.createObjectURL = (blob) => {
      heard.files.push(blob as Blob);
      return createObjectURL(blob);
    };
    const { setActionHandler } = MediaSession.prototype;
    MediaSession.prototype.setActionHandler = function (action, handler) {
      // A handler that the page takes back is kept as null, and a later press then does nothing.
      heard.card[action] = handler;
      setActionHandler.call(this, action, handler);
    };
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      // Starts at 0 and only rises with changes of volume after this point, so a sound faded in
      // leaves its loudest moment here. Playing the element again starts the count anew.
      heard.played.set(this, 0);
      this.addEventListener('volumechange', () =>
        heard.played.set(this, Math.max(heard.played.get(this) ?? 0, this.volume)),
      );
      return play.call(this);
    };
  });
}

/**
 * Only tells the compiler about the object made in overhear, and has to be kept in step with it.
 */
declare const heard: {
  files: Blob[];
  played: Map<HTMLMediaElement, number>;
  card: Partial<Record<MediaSessionAction, MediaSessionActionHandler | null>>;
};

const files = (page: Page) => page.evaluate(() => heard.files.length);
/**
 * Elements cannot leave the page, so each is turned into plain values there.
 */
const played = (page: Page) =>
  page.evaluate(() => [...heard.played].map(([el, loudest]) => ({ paused: el.paused, loudest })));

/**
 * A Blob cannot leave the page either. It travels as the base64 text after the comma of a data
 * address and becomes bytes again here.
 */
const lastFile = async (page: Page) =>
  Buffer.from(
    await page.evaluate(async () => {
      const reader = new FileReader();
      reader.readAsDataURL(heard.files.at(-1) as Blob);
      await new Promise((done) => reader.addEventListener('load', done));
      return String(reader.result).split(',')[1] as string;
    }),
    'base64',
  );

async function openSounds(page: Page): Promise<void> {
  await page.goto('/app');
  await page.getByRole('button', { name: 'Settings' }).click();
  await page.getByRole('button', { name: /^Sessions/ }).click();
}

journey('generated sounds are what they are called, and without a seam', async (ground) => {
  const { page } = ground;
  await overhear(ground);
  await openSounds(page);
  await page.getByRole('button', { name: "I'll pick" }).click();
  const sounds = page.locator('.envlist button');
  // A recording that isn't there is not offered.
  assert.deepEqual(await sounds.locator('b').allInnerTexts(), [
    'Pink noise',
    'Brown noise',
    'White noise',
    'Rain',
  ]);

  const fall: Record<string, number[]> = {};
  // The names follow the order of the list checked above, because the buttons are picked by
  // position.
  for (const [i, name] of ['pink', 'brown', 'white', 'rain'].entries()) {
    await sounds.nth(i).click();
    await page.getByLabel('Sound volume').fill(String(30 + i));
    // Each sound adds exactly one file, so the third is there when three are counted.
    await until(`${name} is made`, async () => (await files(page)) === i + 1, 20_000);
    const { samples, rate, words, sizes } = readWav(await lastFile(page));
    // The size fits thirty seconds of 16-bit sound in one channel at 44,100 samples a second: 30 ×
    // 44,100 × 2 = 2,646,000 bytes, and 44 for the header.
    assert.deepEqual([words, ...sizes], ['RIFF,WAVE,fmt ,data', 2_646_044, 2_646_044]);
    assert.equal(samples.length / rate, 30);
    fall[name] = slopes(samples, rate, 500, 3);

    // The largest step between two neighbouring samples is the measure for the step from the last
    // sample back to the first. If the largest inside is 0.2, a seam of 0.15 passes and one of
    // 0.25 does not.
    let jump = 0;
    for (let at = 1; at < samples.length; at++)
      jump = Math.max(jump, Math.abs((samples[at] as number) - (samples[at - 1] as number)));
    const seam = Math.abs((samples[0] as number) - (samples.at(-1) as number));
    assert.ok(seam <= jump, `${name} jumps by ${seam} where it begins again, by ${jump} inside`);
    // The seconds around the seam are as loud as any others.
    const around = new Float64Array([...samples.subarray(-rate), ...samples.subarray(0, rate)]);
    assert.ok(Math.abs(loudness(around, rate) - loudness(samples, rate)) < 1, `${name} dips at its seam`);
  }
  // Pink noise falls by 3 dB an octave, brown by 6, and white stays level. With the 0.8 allowed,
  // pink may lie between -3.8 and -2.2. Rain has no such figure and is not compared.
  for (const [name, wanted] of Object.entries({ pink: -3, brown: -6, white: 0 }))
    for (const octave of fall[name] as number[])
      assert.ok(Math.abs(octave - wanted) < 0.8, `${name} changes by ${fall[name]?.join(' ')} dB an octave`);
});

journey('a volume dragged while its sound is still being made is the volume that plays', async (ground) => {
  const { page } = ground;
  await overhear(ground);
  await openSounds(page);
  const slider = page.getByLabel('Sound volume');
  // All twenty changes happen in one go, before the page can finish anything in between. The last
  // value is 69, hence the 0.69 expected below.
  await slider.evaluate((el: HTMLInputElement) => {
    for (let value = 50; value < 70; value++) {
      el.value = String(value);
      el.dispatchEvent(new Event('input', { bubbles: true }));
    }
  });
  await until(
    'it is heard and ends by itself',
    async () => {
      const all = await played(page);
      // An empty list would pass every check on its elements, so at least one must have played.
      return all.length > 0 && all.every((el) => el.paused);
    },
    20_000,
  );
  assert.deepEqual(await played(page), [{ paused: true, loudest: 0.69 }]);
  // Twenty changes of the slider must not make twenty files.
  assert.equal(await files(page), 1);
  assert.equal(await slider.inputValue(), '69');
});

journey('the lock screen shows the session, pauses it, and gives way to another app', async (ground) => {
  const { page } = ground;
  await overhear(ground);
  // Storage belongs to an origin, so some address of the server is opened first. The application
  // then finds the task when it starts.
  await page.goto('/api/where');
  await page.evaluate(() =>
    localStorage.setItem(
      'tolvek.v1',
      JSON.stringify({
        tasks: [{ id: 'a', name: 'Essay', status: 'queued', bucket: 'now' }],
        lockCard: 'always',
      }),
    ),
  );
  await page.goto('/app');
  await page.getByRole('button', { name: 'Start' }).click();
  // Elements at a volume of 0.001 are not counted as sounding.
  const sounds = () =>
    page.evaluate(() => [...heard.played.keys()].filter((el) => !el.paused && el.volume !== 0.001).length);
  const card = () =>
    page.evaluate(() => {
      const { metadata, playbackState } = navigator.mediaSession;
      return [metadata?.title, metadata?.artist, metadata?.album, playbackState].join();
    });
  /** What a press on the lock screen does. */
  const touch = (action: MediaSessionAction) =>
    page.evaluate((name) => heard.card[name]?.({ action: name }), action);

  await page.locator('#envskip').waitFor({ timeout: 20_000 });
  const name = await page.locator('.envbar > p').innerText();
  assert.equal(await card(), `Essay,Session running,Tolvek  ${name},playing`);
  // The name must change and exactly one sound remain, so the one before has to stop.
  await touch('nexttrack');
  await until(
    'another one plays',
    async () => {
      const now = await page.locator('.envbar > p').innerText();
      return now !== name && (await sounds()) === 1;
    },
    20_000,
  );

  // With the screen locked the page is out of sight, and the card's bar moves all the same.
  const moves = await page.evaluate(async () => {
    let told = 0;
    navigator.mediaSession.setPositionState = () => void told++;
    // The property set here hides the browser's own. It must be configurable, or it could not be
    // deleted afterwards to bring the true value back.
    Object.defineProperty(document, 'hidden', { value: true, configurable: true });
    await new Promise((passed) => setTimeout(passed, 5000));
    Reflect.deleteProperty(document, 'hidden');
    return told;
  });
  // Three to six calls are accepted.
  assert.ok(moves > 2 && moves < 7, `${moves} times in 5 seconds`);

  await touch('pause');
  await page.locator('#resumebtn').waitFor();
  assert.equal(await sounds(), 0);
  assert.match(await card(), /,paused$/);
  await touch('play');
  await page.locator('#pausebtn').waitFor();
  await until('the same sound goes on', async () => (await sounds()) === 1);

  // Another app takes the sound: the phone reports that as a pause, too.
  await page.evaluate(() => {
    for (const el of heard.played.keys()) el.pause();
  });
  await touch('pause');
  const back = page.getByRole('button', { name: 'Stop the other app and play here' });
  await back.waitFor();
  // Gives a wrongly paused session time to show its button before the count.
  await page.waitForTimeout(400);
  assert.equal(await page.locator('#resumebtn').count(), 0);
  await back.click();
  await back.waitFor({ state: 'detached' });
  assert.equal(await sounds(), 1);
});
