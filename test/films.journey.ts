// What the film of the first steps does, without camera and pauses: a screen that has changed under it is seen here first.
import { stepsOf } from '../script/film-files.ts';
import { guide, MOMENT, sampleWeek } from '../script/films/guide.ts';
import type { Hand } from '../script/films/hand.ts';
import { journey } from './kit.ts';

const window = { viewport: { width: 1280, height: 640 } };

journey(
  'What the page on setting up tells of a first look around can be done, line by line',
  { as: null, at: MOMENT, window },
  async ({ page, another, later }) => {
    // The state is built through the first page, so that page can close only once this one has
    // been given it.
    const own = await another({ as: 'sam', state: await sampleWeek(page), at: MOMENT, window });
    await page.close();
    own.setDefaultTimeout(8000);
    await own.goto('/app');
    // Takes the place of the film's hand: pointing becomes waiting until the thing is there, and a
    // rest takes no time.
    const hand: Hand = {
      page: own,
      to: (what) => what.waitFor(),
      press: (what) => what.click(),
      write: (field, text) => field.fill(text),
      show: (what) => what.scrollIntoViewIfNeeded(),
      rest: () => Promise.resolve(),
      passes: later,
    };
    // The lines share one page, so each starts from the screen the last one left. A line without
    // an action is passed over.
    for (const { id, lines } of stepsOf('guide').steps)
      for (const [i, line] of lines.entries())
        await guide[id]?.[i]?.(hand).catch((error) => {
          throw new Error(`"${line}" can't be followed: ${error}`);
        });
  },
);
