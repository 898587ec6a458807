// Connected calendars, with a real calendar server behind them: what its owner changes there reaches the week, and what
// Tolvek plans stands on their phone.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { type Ground, journey, press, task, until } from './kit.ts';
import { hasRadicale, LOGIN, Radicale } from './radicale.ts';

/**
 * What is given as more goes in just before the end of the event, so it has to be whole lines,
 * each closed by a line break.
 */
const event = (uid: string, title: string, start: string, end: string, more = '') =>
  `BEGIN:VEVENT\nUID:${uid}\nSUMMARY:${title}\nDTSTART;TZID=Europe/Berlin:${start}\nDTEND;TZID=Europe/Berlin:${end}\n${more}END:VEVENT\n`;
/**
 * Two events share the uid m: a series on Tuesdays from 7 July at 10:00, and one exception to it.
 * The exception names the meeting of 14 July at 10:00, which therefore takes place on 16 July at
 * 13:00 instead.
 */
const weekly = (title: string) =>
  event('m', title, '20260707T100000', '20260707T110000', 'RRULE:FREQ=WEEKLY\n') +
  event(
    'm',
    title,
    '20260716T130000',
    '20260716T140000',
    'RECURRENCE-ID;TZID=Europe/Berlin:20260714T100000\n',
  );

/**
 * Has to run before a page connects, since the app's server learns here where the calendar server
 * is. The caller stops what it gets back.
 */
async function calendars({ ask }: Ground): Promise<Radicale> {
  const radicale = await Radicale.start();
  await ask('POST', '/test/caldav', { server: radicale.url });
  await radicale.calendar('work', 'Work', {
    meeting: weekly('Team meeting'),
    conference: event('c', 'Conference', '20260710T180000', '20260712T120000'),
  });
  return radicale;
}

async function openCalendars(page: Page): Promise<void> {
  await page.locator('nav [data-tab="plan"]').click();
  await page.locator('#planmore summary').click();
  await page.locator('#planmore').getByRole('button', { name: 'Bring in a calendar' }).click();
}

/**
 * Leaves the sheet open once the calendar Work is listed, so callers close it with Escape before
 * they look at the week.
 */
async function connect(page: Page): Promise<void> {
  await openCalendars(page);
  await page.getByLabel('Apple ID', { exact: true }).fill(LOGIN.appleId);
  await page.getByLabel('App-specific password').fill(LOGIN.password);
  await press(page, 'Connect iCloud');
  await page.getByRole('group', { name: 'Work' }).waitFor();
}

/** A day as "By the hour" shows it. */
async function hours(page: Page, daysOn: number): Promise<string[]> {
  // Goes one day on for each click, so 0 is today and 1 tomorrow. It closes the sheet again, which
  // lets it be called over and over while waiting.
  await page.locator('#dayviewbtn').click();
  for (let n = 0; n < daysOn; n++) await page.locator('#dvsheet [data-click="dayViewGo"]').last().click();
  const blocks = await page.locator('#dvfield .blk').allInnerTexts();
  await page.locator('#dvsheet').getByRole('button', { name: 'Close' }).click();
  // Line breaks inside a block become single spaces, so that it can be compared with one plain
  // string such as "Team meeting 10:00 to 11:00".
  return blocks.map((text) => text.replace(/\s+/g, ' '));
}

/** Waits while time passes for everybody. */
const soon = (later: Ground['later'], what: string, holds: () => unknown) =>
  until(
    what,
    async () => {
      if (await holds()) return true;
      await later(1);
      return false;
    },
    60_000,
  );

/** An hour of summer in UTC, as the clock in Berlin has it. */
const inBerlin = (clock = '') =>
  `${String(Number(clock.slice(0, 2)) + 2).padStart(2, '0')}:${clock.slice(2)}`;
/**
 * Picks hour and minute from the DTSTART and DTEND lines, in the order they stand:
 * DTSTART:20260706T130000Z gives 1300. A day without a clock time doesn't match, and no text gives
 * an empty list.
 */
const times = (text = '') => [...text.matchAll(/^DT(?:START|END).*:\d{8}T(\d{4})/gm)].map(([, time]) => time);

if (hasRadicale) {
  journey(
    'a connected calendar is in the week, and the week is in the calendar',
    {
      at: '2026-07-06T09:00',
      state: {
        tasks: [
          task('essay', 'Essay', { sessionsLeft: 5, len: 40, deadline: '2026-07-20' }),
          task('call', 'Call the bank', { at: '15:00', kind: 'event', day: '2026-07-06' }),
        ],
      },
    },
    async (ground) => {
      const { page, ask, later } = ground;
      const radicale = await calendars(ground);
      const saved = async () =>
        (
          await ask<{ data: { tasks: { id: string; at?: string; sessionsLeft: number }[] } }>(
            'GET',
            '/test/state/somebody',
          )
        ).data;
      // The owner's own file, read before anything is connected and compared twice further down:
      // connecting, writing and disconnecting may not change it.
      const theirs = () => radicale.ask('GET', 'work/conference.ics');
      const before = await theirs();

      await page.goto('/app');
      await connect(page);
      await page.keyboard.press('Escape');
      assert.deepEqual(await hours(page, 1), ['Team meeting 10:00 to 11:00']);
      // 11 July lies between the start on the 10th at 18:00 and the end on the 12th at 12:00, so
      // the block is cut to the whole day.
      assert.deepEqual(await hours(page, 5), ['Conference 00:00 to 24:00']);
      // 14 July is the Tuesday whose meeting was moved away; 16 July, two days on, has it at
      // 13:00.
      assert.deepEqual(await hours(page, 8), []);
      assert.deepEqual(await hours(page, 10), ['Team meeting 13:00 to 14:00']);
      await radicale.put('work', 'meeting', weekly('Planning'));
      await soon(later, 'the new name is here', async () =>
        (await hours(page, 1)).join().startsWith('Planning'),
      );

      // Moved by hand, it is kept under the name it came with.
      await page.locator('[data-click="planPickDay"]').nth(1).click();
      await page.locator('.row-name', { hasText: 'Planning' }).click();
      await page.locator('#fxstart').fill('14:00');
      await page.locator('#fxend').fill('15:00');
      await page.locator('#fxsheet').getByRole('button', { name: 'Save' }).click();
      assert.deepEqual(await hours(page, 1), ['Planning 14:00 to 15:00']);

      await openCalendars(page);
      await page.getByLabel('Show event names').uncheck();
      await soon(later, 'no name is kept', async () => {
        const text = JSON.stringify(await saved());
        // "Busy: Work" has to be there as well, or a state without any events would pass.
        return text.includes('Busy: Work') && !/Planning|Conference|Team/.test(text);
      });
      await page.keyboard.press('Escape');
      assert.deepEqual(await hours(page, 1), ['Busy: Work 14:00 to 15:00']);
      await openCalendars(page);

      await page.getByLabel('Put my tasks in a Tolvek calendar here').check();
      const written = async (title: string) => (await radicale.tolvek()).events.get(title)?.text;
      await soon(
        later,
        'the task is in the calendar',
        async () => times(await written('Call the bank'))[0] === '1300',
      );
      await page.keyboard.press('Escape');
      // Moves start and end together, from 13:00 and 13:50 to 14:00 and 14:50 in UTC, which is
      // 16:00 to 16:50 in Berlin. The pattern has one group, so $100Z is read as $1 followed by
      // 00Z.
      await radicale.edit('Call the bank', (text) => text.replace(/T13(\d\d)00Z/g, 'T14$100Z'));
      await soon(later, 'the task has moved', async () =>
        (await hours(page, 0)).includes('Call the bank 16:00 to 16:50'),
      );
      // Killed, it has no moment for a goodbye.
      const killer = await page.context().newCDPSession(page);
      const crashed = page.waitForEvent('crash');
      // Not awaited: the page that would answer is gone, and a rejection because of that must not
      // end the journey.
      killer.send('Page.crash').catch(() => undefined);
      await crashed;
      await page.close();

      // Another page of the same context shares its storage, so it finds what the crashed page had
      // kept on the device.
      const again = await page.context().newPage();
      await again.goto('/app');
      await again.locator('nav [data-tab="plan"]').click();
      const calls = async () => (await hours(again, 0)).filter((text) => text.startsWith('Call'));
      assert.deepEqual(await calls(), ['Call the bank 16:00 to 16:50']);
      await soon(
        later,
        'the server has it',
        async () => (await saved()).tasks.find(({ id }) => id === 'call')?.at === '16:00',
      );

      // One sitting of several is deleted there: the others keep their hours.
      await soon(later, 'the essay is in the calendar', () => written('Essay'));
      const sittings = async () => (await hours(again, 0)).filter((text) => text.startsWith('Essay'));
      const all = await sittings();
      const { path, text } = (await radicale.tolvek()).events.get('Essay')!;
      // The calendar has the start in UTC, the blocks have it in Berlin: 0800 becomes 10:00. The
      // space on both sides makes it match a start, which "to" follows, and not a time at the end
      // of a block.
      const gone = all.find((each) => each.includes(` ${inBerlin(times(text)[0])} `));
      assert(gone && all.length > 1, all.join());
      await radicale.ask('DELETE', path);
      const rest = all.filter((each) => each !== gone).join();
      await soon(later, 'that sitting is gone', async () => (await sittings()).join() === rest);
      // Another one comes back with Undo, here and there, to where it stood.
      await soon(
        later,
        'nothing is offered any more',
        async () => !(await again.locator('#undobar.show').count()),
      );
      const { ref } = await radicale.tolvek();
      // With Depth 1 the answer lists what lies directly in the calendar. Counting the names that
      // end in .ics gives the number of events there.
      const count = async () =>
        (await radicale.ask('PROPFIND', `${ref}/`, undefined, { Depth: '1' })).match(/\.ics</g)?.length;
      const stood = await count();
      // The bar from the first deletion had to be gone by now; otherwise Undo could be pressed for
      // the wrong sitting.
      await radicale.ask('DELETE', (await radicale.tolvek()).events.get('Essay')!.path);
      // The offer stands for seconds of the page's own time, and minutes pass here at once: it is taken as it comes.
      await again.evaluate(() => {
        const watch = new MutationObserver(() => {
          const bar = document.querySelector('#undobar.show');
          if (!bar?.textContent?.includes('deleted in your calendar')) return;
          // Stops watching before the click, since the click changes the page too and would call
          // this again.
          watch.disconnect();
          [...bar.querySelectorAll('button')].find((each) => each.textContent === 'Undo')?.click();
          // The bar goes away but this mark stays, so the journey can wait for it however quickly
          // the minutes pass.
          document.documentElement.dataset['undone'] = '';
        });
        watch.observe(document.body, { subtree: true, childList: true, attributes: true });
      });
      await soon(later, 'it is offered back', () => again.locator('html[data-undone]').count());
      assert.equal((await sittings()).join(), rest);
      await soon(later, 'it is there again, too', async () => (await count()) === stood);
      assert.equal((await sittings()).join(), rest);
      assert.deepEqual(
        [await calls(), times(await written('Call the bank')), await theirs()],
        [['Call the bank 16:00 to 16:50'], ['1400', '1450'], before],
      );

      // Nothing of the plan stays behind there, and what was moved by hand stays here.
      await openCalendars(again);
      await again.getByRole('button', { name: /^Disconnect: iCloud/ }).click();
      await again.getByText('Calendar disconnected.').waitFor();
      assert.deepEqual([(await radicale.tolvek()).ref, await theirs()], ['', before]);
      await again.keyboard.press('Escape');
      assert.deepEqual(await hours(again, 1), ['Busy: Work 14:00 to 15:00']);
      // Connected again, its calendar doesn't bring that event a second time.
      await connect(again);
      await again.keyboard.press('Escape');
      // A list of one: had the meeting come in afresh, a block from 10:00 to 11:00 would stand
      // beside it.
      assert.deepEqual(await hours(again, 1), ['Planning 14:00 to 15:00']);
      radicale.stop();
    },
  );

  journey(
    'one calendar on two clocks: Berlin and New York show their own, and fall silent',
    { as: 'frida', at: '2026-07-06T15:30', state: { tasks: [task('a', 'Essay', { sessionsLeft: 2 })] } },
    async (ground) => {
      const { page, another, later } = ground;
      const radicale = await calendars(ground);
      // 09:30 in New York is 15:30 in Berlin, so both devices stand at the same moment.
      const there = await another({ as: 'frida', at: '2026-07-06T09:30', zone: 'America/New_York' });
      let sent = 0;
      for (const device of [page, there])
        device.on('request', (request) => {
          // Requests such as POST and PUT to the state or the calendar push count as sent; reading
          // doesn't.
          if (
            /^P/.test(request.method()) &&
            /\/api\/(state|calendar\/push)$/.test(new URL(request.url()).pathname)
          )
            sent++;
        });
      await page.goto('/app');
      await connect(page);
      await page.getByLabel('Put my tasks in a Tolvek calendar here').check();
      await page.keyboard.press('Escape');
      await there.goto('/app');
      await there.locator('nav [data-tab="plan"]').click();
      const both = () => Promise.all([hours(page, 1), hours(there, 1)]);
      const wanted = (name: string) =>
        JSON.stringify([[`${name} 10:00 to 11:00`], [`${name} 04:00 to 05:00`]]);
      await radicale.put('work', 'meeting', weekly('Planning'));
      await soon(
        later,
        'both show it on their own clock',
        async () => JSON.stringify(await both()) === wanted('Planning'),
      );
      await until(
        'both fall silent',
        async () => {
          // Every try begins from zero and lets four minutes pass. If the two devices kept
          // rewriting what the other had stored, no such stretch would be without a request.
          sent = 0;
          for (let minute = 0; minute < 4; minute++) await later(1);
          return !sent;
        },
        60_000,
      );
      radicale.stop();
    },
  );
}
