import { strict as assert } from 'node:assert';
import { type Ground, journey, until } from './kit.ts';
import { type Desk, desk, signIn } from './program.ts';

/** A journey at a computer that has the program. */
const atDesk = (go: (ground: Ground, desk: Desk) => Promise<void>) => async (ground: Ground) => {
  const there = await desk(ground);
  try {
    await go(ground, there);
  } finally {
    await there.end();
  }
};

journey(
  'the desktop program’s window closes, the program runs on, and a second start brings it back',
  atDesk(async (ground, desk) => {
    await ground.page.goto('/app');
    const one = await desk.start();
    await signIn(one.page(), ground.page, ground.url);
    await until('the window', () => one.seen().length === 1);
    const { host } = one;
    const first = one.page();
    one.keys('alt+F4');
    await until(
      'the window to be gone',
      () => one.page() !== first && one.page() && !one.seen().length,
      15_000,
    );
    assert.deepEqual(
      host.record.notices.map(({ title }) => title),
      ['Tolvek is still running'],
    );
    await assert.rejects(desk.start(['--add']), /One runs already/);
    await until('the window to be back', () => one.seen().length === 1, 15_000);
    await one.page().locator('#sheet').waitFor();
    if (process.env['PICTURES']) one.picture(`${process.env['PICTURES']}/add.png`);
  }),
);
