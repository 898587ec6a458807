/*
 * The three journeys run on /pull with nobody signed in: one plans a day by the clock, one plays
 * the opening scene, and one plays a session on the harbour. Each begins with its own settings,
 * such as a time or reduced motion, and asks for a further page through another when a second
 * condition has to be tried. Checks mostly wait for a text or a state to appear; where a plain
 * count or list decides, an Error is thrown by hand. The journeys share no state but the constant
 * NOBODY.
 */
import { barriers, journey, press, until } from './kit.ts';

const NOBODY = { as: null };

journey(
  'On the story page a day is read and placed around what is fixed, and late in the evening nothing is suggested',
  { ...NOBODY, at: '2026-10-05T07:00' },
  async ({ page, another }) => {
    const placed = page.locator('#day-placed li');
    await page.goto('/pull');
    await press(page, 'Plan my day');
    await page.locator('#day-now').getByText('45 min. 1 hr until Gym').waitFor();
    // The text of a row can hold line breaks between its time and its name. Without one space in
    // their place, a beginning such as "08:00 Gym" would not match.
    const rows = (await placed.allInnerTexts()).map((row) => row.replace(/\s+/g, ' '));
    for (const row of [
      '08:00 Gym',
      '10:00 Lectures 10:00 to 13:00',
      '13:05 Essay writing',
      '18:00 Dinner with Sam',
    ])
      if (!rows.some((each) => each.startsWith(row))) throw new Error(`${row} is not in ${rows.join(' | ')}`);

    // Eleven o'clock lies within the lectures from 10:00 to 13:00, so the page has to name what is
    // going on and its end instead of work to begin.
    const lecture = await another({ ...NOBODY, at: '2026-10-05T11:00' });
    await lecture.goto('/pull');
    await press(lecture, 'Plan my day');
    await lecture.locator('#day-now').getByText('Lectures, until 13:00.').waitFor();

    const late = await another({ ...NOBODY, at: '2026-10-05T23:30' });
    await late.goto('/pull');
    await press(late, 'Plan my day');
    await late.getByText('It is time to wind down.').waitFor();
    // A count does not wait, so it is taken only after the wind-down message shows that the plan
    // is there.
    if (await late.locator('#day-placed .slot--work').filter({ hasText: 'lecture videos' }).count())
      throw new Error('Work is placed in the night');
  },
);

journey(
  'The opening of the story fits every window, can be ended and played again, and is whole without scripts',
  { ...NOBODY, window: { reducedMotion: 'reduce' } },
  async ({ page, another }) => {
    await page.goto('/pull');
    for (const width of [320, 759, 760, 2400]) {
      await page.setViewportSize({ width, height: 844 });
      // While the cards are taken aboard, and at the end.
      for (const time of [10_600, 16_300])
        await until(`all is in view at ${width} after ${time} ms`, () =>
          page.evaluate((time) => {
            // The timeline is known by its duration and set to the wanted moment, so nobody waits
            // sixteen seconds. Other animations are left as they are.
            for (const each of document.getAnimations())
              if (each.effect?.getComputedTiming().duration === 16_300) each.currentTime = time;
            const scene = document.getElementById('scene')?.getBoundingClientRect();
            return [
              '.ship',
              '[data-tl=today]',
              '[data-tl=person]',
              '[data-tl=card0]',
              '[data-tl=card5]',
            ].every((name) => {
              const part = document.querySelector(`#scene ${name}`)?.getBoundingClientRect();
              // One pixel is allowed on either side for rounding. A part that is missing gives a
              // false result, so it fails the check and is not passed over.
              return scene && part && part.left >= scene.left - 1 && part.right <= scene.right + 1;
            });
          }, time),
        );
    }
    await press(page, 'Replay');
    await press(page, 'Skip');
    await page.getByRole('button', { name: 'Replay' }).waitFor();
    const found = await barriers(page);
    if (found.length) throw new Error(found.join('\n'));
    const still = await another({ ...NOBODY, window: { javaScriptEnabled: false } });
    await still.goto('/pull');
    await still.getByText('Planning your own day needs scripts').waitFor();
  },
);

journey(
  'On the story page one session plays on the harbour, can be ended, and goes on where somebody presses',
  NOBODY,
  async ({ page, another }) => {
    await page.goto('/pull');
    const play = page.locator('#play');
    await play.scrollIntoViewIfNeeded();
    await play.getByRole('button', { name: 'Skip' }).click();
    await play.getByText('1 light today').waitFor();
    await play.getByRole('button', { name: 'A window lights' }).click();
    await play.getByText('2 lights today').waitFor();
    const phone = page.locator('#how .phonecard').first();
    await phone.scrollIntoViewIfNeeded();
    await until('it plays', () => phone.evaluate((card) => card.classList.contains('is-playing')));
    await page.keyboard.press('Escape');
    // Escape has to take the class away again, which shows that the card can be stopped from the
    // keyboard.
    await until('it stands', () => phone.evaluate((card) => !card.classList.contains('is-playing')));
    const still = await another({ ...NOBODY, window: { reducedMotion: 'reduce' } });
    await still.goto('/pull');
    // With reduced motion the lights stand at four without a press on Skip or on a window.
    await still.locator('#play').getByText('4 lights today').waitFor();
  },
);
