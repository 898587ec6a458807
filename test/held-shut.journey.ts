// What a session holds shut on this computer: real programs, and the tabs of a real browser.
import { strict as assert } from 'node:assert';
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import { journey, press, task, until } from './kit.ts';
import { atDesk, signedOut, signIn } from './program.ts';

/**
 * Node sets `exitCode` when a program ends by itself and `signalCode` when a signal ended it,
 * leaving the other null. Looking at just one would take some ended programs for running ones.
 */
const running = ({ exitCode, signalCode }: { exitCode: number | null; signalCode: string | null }) =>
  exitCode === null && signalCode === null;

journey(
  'programs that were chosen by keyboard close while a session runs, unless it is paused on the phone',
  { state: { tasks: [task('a', 'Write the letter', { len: 25 })] } },
  atDesk(async (ground, desk, line) => {
    const { page: phone } = ground;
    const one = await desk.start();
    const { host, program } = one;
    await signIn(one.page(), phone, line.url);
    // Works the picker by keyboard alone. An entry with `=` in front is typed as text, any other
    // is pressed as a key: `=calc` writes "calc", `Tab` moves on. It gives back the list that the
    // program has kept.
    const choose = async (...keys: string[]) => {
      one.choose('Programs to block');
      await until('the picker', async () => (await one.front()) === 'Programs to block', 15_000);
      // It has read its lists.
      await host.pageOf('Programs to block')?.locator('#loading').waitFor({ state: 'hidden' });
      for (const key of keys)
        if (key.startsWith('=')) one.type(key.slice(1));
        else one.keys(key);
      // The list is read once the window is gone; earlier it could still be the old one.
      await until('it to be kept', () => !host.pageOf('Programs to block'));
      return program.settings.apps;
    };
    // A program just started has no window for a moment, so each look raises it again until it is
    // in front or has ended.
    const closes = (name: string, title: string) => {
      const child = desk.run(name);
      return until(
        `${name} to be closed`,
        async () => {
          if (!(await one.front()).includes(title)) desk.raise(title);
          return !running(child);
        },
        15_000,
      );
    };
    // Opened before the session, so that one that was already there gets closed too. It is started
    // again further down.
    let calc = desk.run('xcalc');
    await until('the calculator', async () => (await one.front()) === 'Calculator', 15_000);
    const save = ['Tab', 'Tab', 'Tab', 'Tab', 'Return'];
    assert.deepEqual(await choose('=calc', 'Tab', 'space', 'Tab', '=XTerm', 'Return', ...save), [
      'xcalc',
      'xterm',
    ]);
    await press(one.page(), 'Start');
    await until('the hold', () => program.widget.session, 15_000);
    desk.raise('Calculator');
    await until('the calculator to be closed', () => !running(calc), 10_000);
    await closes('xterm', 'xterm');
    // The whole list is compared, so a second notice for the same program would fail as well.
    const said = host.record.notices.filter(({ title }) => title === 'In a session').map(({ body }) => body);
    assert.deepEqual(said, [
      'xcalc stays closed until your session ends.',
      'xterm stays closed until your session ends.',
    ]);

    // In the running session one is let go and another taken.
    const now = await choose('=calc', 'Tab', 'space', 'Tab', '=Mousepad', 'Return', ...save);
    // The same keys took xcalc in the first time; pressing space on it again takes it out.
    assert.deepEqual(now, ['xterm', 'mousepad']);
    calc = desk.run('xcalc');
    // Mousepad being closed proves that the new list is in force. Only then does it mean something
    // that the calculator stays open.
    await closes('mousepad', 'Mousepad');
    desk.raise('Calculator');
    // That nothing happens can't be awaited, so real time has to pass.
    await pause(1500);
    assert.ok(running(calc));

    // Installed before the page loads so that its timers run on this clock. The long hold on the
    // button then passes without 16 real seconds.
    await phone.clock.install();
    await phone.goto('/app');
    await press(phone, 'Lock this device too');
    await phone.locator('#pausebtn').click();
    await phone.locator('#holdbtn').focus();
    await phone.keyboard.down('Space');
    await phone.clock.runFor(16_000);
    await phone.keyboard.up('Space');
    await until('all to be open', () => !program.focusStatus().running, 15_000);
    // Opened during the pause and left alone. The same process has to be closed once the session
    // goes on.
    const terminal = desk.run('xterm');
    await until('the terminal', async () => (await one.front()) === 'xterm', 15_000);
    await pause(1500);
    assert.ok(running(terminal));
    await phone.locator('#resumebtn').click();
    await until('the terminal to be closed', () => !running(terminal), 15_000);
    await press(phone, 'Finish task');
    await press(phone, 'Yes, it is done');
    await until('the end', () => !program.focusStatus().running, 15_000);
  }),
);

journey(
  'the program holds what its session says, also when a site is added or the program starts again in the middle',
  {
    state: {
      tasks: [task('a', 'Write the letter', { len: 25 })],
      blockSites: ['example.com', 'reddit.com/r/linux'],
    },
  },
  atDesk(async ({ page: phone }, desk, line) => {
    const one = await desk.start();
    await signIn(one.page(), phone, line.url);
    await press(one.page(), 'Start');
    // Joined with commas, so the number of sites and their order count too.
    const said = async (page: Page) => (await page.locator('#sessshut li').allTextContents()).join();
    // Under Linux nobody sees which part of a site is open.
    await until('one lock', async () => (await said(one.page())) === 'example.com', 15_000);

    await phone.goto('/app');
    await press(phone, 'Settings');
    await phone.locator('[data-pane="blocking"]').click();
    const site = phone.getByRole('textbox', { name: /Sites to hold shut/ });
    await site.fill('news.example');
    await site.press('Enter');
    // The site is entered before and after this step, yet the list may hold it only once.
    await press(phone, 'Work here instead');
    await site.fill('news.example');
    await site.press('Enter');
    await until('the second', async () => (await said(one.page())) === 'example.com,news.example', 20_000);
    // What the page says and what the program really holds are two things, and have to agree.
    assert.deepEqual(one.program.focusStatus().sites, ['example.com', 'news.example']);

    await one.host.kill();
    // Nobody signs in or presses Start again: the new program has to find the session and its
    // sites by itself.
    const two = await desk.start();
    await until('the hold', () => two.program.focusStatus().sites?.length === 2, 20_000);
    await until('its locks', async () => (await said(two.page())) === 'example.com,news.example', 15_000);

    // Settings say so as well, and offer no such part.
    await two.page().locator('#sessminbtn').click();
    await press(two.page(), 'Settings');
    await two.page().locator('[data-pane="blocking"]').click();
    await two.page().getByText('On this computer these stay open: reddit.com/r/linux.').waitFor();
    assert.equal(await two.page().getByRole('button', { name: 'youtube.com/shorts' }).count(), 0);
  }),
);

journey(
  'an editor that a session closes asks about its text first',
  atDesk(async (_, desk) => {
    const one = await desk.start();
    await signedOut(one.page());
    const { program } = one;
    const letter = join(desk.data, 'letter');
    writeFileSync(letter, '');
    // Without this option Mousepad may hand the file to an instance that is already open and end,
    // and `editor` would then be the wrong process to watch.
    const editor = desk.run('mousepad', '--disable-server', letter);
    await until('the editor', async () => /Mousepad/.test(await one.front()), 20_000);
    one.type('Dear Anna');
    // The star at the front of the title marks text that isn't saved. Without it there would be
    // nothing to ask about.
    await until('its text', async () => /^\*/.test(await one.front()));
    program.settings.apps = ['mousepad'];
    program.startFocus({ minutes: 25 });
    const asked = async () => (await one.front()) === 'Save Changes';
    await until('its question in front', asked, 15_000);
    // The question has to stay for as long as somebody thinks, with the program neither answering
    // it nor ending the editor.
    await pause(3000);
    // Thought better of it: whenever it comes back it is only put away.
    one.keys('Escape');
    await until('it to be away', async () => (await one.front()) !== 'Save Changes');
    for (let times = 0; times < 2; times++) {
      desk.raise('letter');
      await until('it to be in front', async () => /Mousepad/.test(await one.front()));
      // Neither the editor nor its question may be in front, so being put away can't be mistaken
      // for being asked again.
      await until('it to be away again', async () => !/Mousepad|Save/.test(await one.front()), 20_000);
    }
    program.stopFocus();
    assert.ok(running(editor), 'ended with its text');
    desk.raise('letter');
    // Gives a session that hadn't really stopped the time to put the window away again, in which
    // case the keys below would miss it.
    await pause(3000);
    one.keys('ctrl+s');
    // The file began empty, so these words can only have come from the editor that was left alive.
    await until('the text', () => readFileSync(letter, 'utf8').trim() === 'Dear Anna');
  }),
);

journey(
  'of a blocked site only the tab closes, and no other window gets its key',
  atDesk(async (_, desk) => {
    const one = await desk.start();
    await signedOut(one.page());
    const { host } = one;
    const keys = join(desk.data, 'keys');
    // xev writes down each key its window receives. `exec` puts it in the place of the shell, so
    // that the process started here is xev itself.
    desk.run('sh', '-c', `exec xev -name Diary -event keyboard > '${keys}'`);
    const browser = desk.browse('Tea', 'Notes');
    await until(
      'the browser',
      async () => (await one.seen()).some((title) => /^(Tea|Notes)/.test(title)),
      20_000,
    );
    desk.browse('Example - Home');
    const raised = async () => {
      desk.raise('Example - Home');
      return (await one.front()).startsWith('Example - Home');
    };
    await until('the site in front', raised, 20_000);
    const { tool } = host;
    // Another window comes to the front between the look at it and the key.
    host.tool = (command, args, ms) => {
      if (args.includes('ctrl+w')) desk.raise('Diary');
      return tool(command, args, ms);
    };
    one.program.startFocus({ minutes: 25, sites: ['example.com'] });
    await until('the other window', async () => (await one.front()) === 'Diary', 15_000);
    host.tool = tool;
    // A stray key needs a moment to reach the file.
    await pause(500);
    assert.doesNotMatch(readFileSync(keys, 'utf8'), /KeyPress/);
    // The counterpart: a key that is meant for Diary does get written down, so the silence before
    // it wasn't a deaf recorder.
    one.keys('a');
    await until('a key of its own', () => /KeyPress/.test(readFileSync(keys, 'utf8')));

    await until(
      'another tab in its place',
      async () => !(await raised()) && /^(Tea|Notes)/.test(await one.front()),
      15_000,
    );
    // Time enough for a second closing key, which would take an innocent tab with it.
    await pause(3000);
    assert.match(await one.front(), /^(Tea|Notes)/);
    assert.ok(running(browser));
    assert.deepEqual(host.record.notices.at(-1)?.body, 'example.com stays closed until your session ends.');
  }),
);
