// A week lived through with classes, a job, errands, an essay and a rent: wherever one looks, every screen says the same.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { journey, press, task, until } from './kit.ts';

const tab = (page: Page, name: string) => page.locator(`nav [data-tab="${name}"]`).click();

/** "1h 40m" in minutes. */
const minutes = (text: string): number => {
  // Both parts may be missing: "1h 40m" gives 100, "45m" gives 45 and "2h" gives 120. The length
  // has to stand at the beginning, for a text that starts with anything else matches as empty and
  // gives 0.
  const [, h = 0, m = 0] = /(?:(\d+)h)? ?(?:(\d+)m)?/.exec(text.trim()) ?? [];
  return Number(h) * 60 + Number(m);
};

interface Block {
  name: string;
  from: string;
  mins: number;
}

/**
 * Cuts by position, so the hour needs two digits: "15:00" becomes 900.
 */
const at = (clock: string): number => Number(clock.slice(0, 2)) * 60 + Number(clock.slice(3, 5));

/** Each piece with its start and its length on its day, from rows of "name|from|to": a night shift ends in the morning. */
const blocksOf = (rows: readonly string[]): Block[] =>
  rows.map((row) => {
    const [name = '', from = '', to = ''] = row.split('|');
    // An end that is not later than the start belongs to the next day, so the piece is counted up
    // to midnight only. From 22:00 to 02:00 gives 1440 - 1320 = 120 minutes.
    return { name, from, mins: (at(to) > at(from) ? at(to) : 1440) - at(from) };
  });

const board = async (page: Page): Promise<Block[]> => {
  const rows = await page
    .locator('.dayline > li:not(.nowmark)')
    .evaluateAll((all) =>
      all.map((r) =>
        [r.querySelector('.row-name'), r.querySelector('.when')?.firstChild, r.querySelector('.when small')]
          .map((part) => part?.textContent)
          .join('|'),
      ),
    );
  return blocksOf(rows);
};

/** The same day by the hour, as long as it is drawn. */
const hours = async (page: Page): Promise<Block[]> => {
  const rows = await page
    .locator('#dvfield .blk')
    .evaluateAll((all) => all.map((b) => [b.querySelector('b')?.textContent, b.getAttribute('style')]));
  const two = (n: number) => String(n).padStart(2, '0');
  return rows.map(([name, style]) => {
    // The first two whole numbers in the style are taken as start and length in minutes, so 850
    // and 50 become 14:10 and 50. A style that names anything else before them would break this
    // reading.
    const [from = 0, mins = 0] = (style?.match(/\d+/g) ?? []).map(Number);
    return { name: name ?? '', from: `${two(Math.floor(from / 60))}:${two(from % 60)}`, mins };
  });
};

/** Rows of a list with the length that each one names. */
const lengths = async (page: Page, row: string): Promise<Map<string, number>> => {
  const found = await page
    .locator(row)
    .evaluateAll((rows) =>
      rows.map((r) => [r.querySelector('.row-name')?.textContent, r.querySelector('.row-end')?.textContent]),
    );
  // Rows without a name or a length are left out. If a name comes twice, the last row counts.
  return new Map(found.flatMap(([name, text]) => (name && text ? [[name, minutes(text)]] : [])));
};

/** What the fortnight has on today, each with its minutes there. */
const ofToday = async (page: Page): Promise<Map<string, number>> => {
  const card = page.locator('.fort > li[aria-current="date"]');
  const folded = card.locator('[aria-expanded="false"]');
  // Clicked only when it is folded, since a click on an open card would close it.
  if (await folded.count()) await folded.click();
  // A day off holds nothing that can wait.
  if ((await card.locator('.fold-h').innerText()).endsWith('clear')) return new Map();
  await card.locator('.fort-day').waitFor();
  const rows = await card
    .locator('.fort-day .row:not(.is-done)')
    .evaluateAll((all) =>
      all.map((r) => [r.querySelector('.row-name')?.textContent, r.querySelector('.row-meta')?.textContent]),
    );
  // The length is the part that consists of nothing but hours and minutes, so "1h 40m" is taken
  // and "15:00" is not. An empty part fits the pattern as well, but counts as missing just below,
  // and its row is left out.
  const length = (meta: string) => meta.split(' · ').find((text) => /^(?:\d+h)?(?: ?\d+m)?$/.test(text));
  return new Map(
    rows.flatMap(([name, meta]) =>
      name && meta && length(meta) ? [[name, minutes(length(meta) as string)]] : [],
    ),
  );
};

/** The minutes still to be done of each piece of work on the board. */
const ahead = async (page: Page): Promise<Map<string, number>> => {
  const names = await page
    .locator('.dayline > li.is-planned:not(:has(svg + .vh))')
    .evaluateAll((all) =>
      all.map((r) => [r.querySelector('.row-name')?.textContent, r.querySelector('.row-end')?.textContent]),
    );
  const sum = new Map<string, number>();
  // Several sittings of one piece of work are added up: two of 50 minutes make 100. The fortnight
  // has one figure for each name, and this is compared with it.
  for (const [name, text] of names) if (name && text) sum.set(name, (sum.get(name) ?? 0) + minutes(text));
  return sum;
};

/**
 * Turns each piece into text such as "14:10 Essay 50" and sorts it, so two screens can be compared
 * whatever order they draw in.
 */
const sorted = (blocks: readonly Block[]) => blocks.map((b) => `${b.from} ${b.name} ${b.mins}`).sort();

/** What can be next by the board: what was left lying, and the first piece to come. */
const comesNext = (page: Page): Promise<string[]> =>
  page.locator('.dayline > li').evaluateAll((rows) => {
    // Without a mark for the present this is -1. Every row then lies after it, and only the first
    // open one is given.
    const now = rows.findIndex((r) => r.matches('.nowmark'));
    // The same test for open work as in ahead(). The two have to change together, or they would
    // speak of different pieces.
    const open = rows.filter((r) => r.matches('.is-planned:not(:has(svg + .vh))'));
    const next = open.find((r) => rows.indexOf(r) > now);
    return open
      .filter((r) => r === next || rows.indexOf(r) < now)
      .map((r) => r.querySelector('.row-name')?.textContent ?? '');
  });

/** Reads every screen, and finds one story. Gives the board. */
async function agree(page: Page, when: string): Promise<Block[]> {
  await tab(page, 'plan');
  await until(`the day is laid ${when}`, () => page.locator('.dayboard').isVisible());
  let day: Block[] = [];
  // The board may still be redrawn, so it is read until two readings in a row are equal. A board
  // with nothing on it passes at the first.
  await until(`the board stands still ${when}`, async () => {
    const before = sorted(day).join();
    day = await board(page);
    return before === sorted(day).join();
  });
  await page.locator('#dayviewbtn').click();
  await until(`the day view says what the board says ${when}`, async () => {
    // Both are read anew in each round. The board that matched is the one that all later checks
    // use and that the caller gets.
    day = await board(page);
    return sorted(await hours(page)).join() === sorted(day).join();
  });
  await page.keyboard.press('Escape');

  // All that is needed from the plan is read before the tab changes, because these helpers see
  // only what is on the screen at the moment.
  const next = await comesNext(page);
  const due = await ofToday(page);
  const planned = await ahead(page);
  // The description steers this check: "on a day off" must have no work planned, and every other
  // text must have some. It also keeps the loop below from passing because there was nothing to
  // compare.
  assert.equal(planned.size > 0, when !== 'on a day off');
  // Goes one way only: what the board has must be in the fortnight with the same minutes, while
  // further work in the fortnight is let through.
  for (const [name, mins] of planned) assert.equal(due.get(name), mins, `the fortnight’s ${name} ${when}`);

  // All sittings of a piece of work make its length in the lists.
  const listed = await lengths(page, '.pgroup .row:not(.is-done)');
  await tab(page, 'tasks');
  const tasks = await lengths(page, '#main .row:not(.is-done)');
  for (const [name, length] of listed) assert.equal(tasks.get(name), length, `${name} ${when}`);
  for (const b of day) {
    // A class has no such length and is passed over. For work in the list, one sitting may be as
    // long as the whole but not longer, such as 50 minutes of an essay of 480.
    const whole = listed.get(b.name);
    if (whole) assert.ok(b.mins <= whole, `${b.name}: ${b.mins} of ${whole} ${when}`);
  }
  await tab(page, 'now');
  const pick = page.locator('.nowpick .row').first();
  // With nothing on offer the checks in here are skipped, for this asks once and does not wait.
  if (await pick.isVisible()) {
    const name = (await pick.locator('.row-name').innerText()).trim();
    const offered = minutes(await pick.locator('.row-end').innerText());
    if (next.length) assert.ok(next.includes(name), `${name} is offered, and ${next} is next ${when}`);
    // In this block the name stands for the lengths of the offered work's pieces on the board, and
    // hides the map above. The offer may be shorter than a piece, such as 25 of 50 minutes, but
    // must fit into at least one. Work with no piece today passes.
    const planned = day.filter((b) => b.name === name).map((b) => b.mins);
    assert.ok(!planned.length || planned.some((mins) => offered <= mins), `${name} ${offered} ${when}`);
  }
  return day;
}

/**
 * One class or shift for the timetable. The days count from Monday as 1, so 3 is a Wednesday.
 */
const weekly = (id: string, name: string, day: number, start: string, end: string) => ({
  id,
  name,
  day,
  start,
  end,
  kind: 'class',
  editedAt: 1,
});

journey(
  'a week with classes, a job, errands, an essay and the rent is one story on every screen',
  {
    as: 'mira',
    at: '2026-07-06T09:00',
    state: {
      workDays: [1, 2, 3, 4, 5],
      hours: { start: '08:00', end: '23:30' },
      tasks: [
        task('essay', 'Essay', {
          estMode: 'hours',
          estMin: 480,
          sessionsLeft: 10,
          sessionsTotal: 10,
          deadline: '2026-07-10',
          priority: 3,
          created: 2,
        }),
        task('rent', 'Pay rent', { len: 15, dueAt: '2026-07-06T18:00', created: 3 }),
        task('milk', 'Buy milk', { created: 4 }),
        task('dentist', 'Dentist', {
          at: '15:00',
          kind: 'event',
          day: '2026-07-07',
          deadline: '2026-07-07',
          snoozeUntil: '2026-07-07',
          len: 45,
          created: 5,
        }),
      ],
      timetable: [
        weekly('stats', 'Statistics', 1, '11:00', '12:30'),
        { ...weekly('job', 'Night shift', 3, '20:00', '24:00'), past: 120 },
        weekly('lab', 'Lab', 4, '10:00', '13:00'),
      ],
    },
  },
  async ({ page, another, later }) => {
    await page.goto('/app');
    const monday = await agree(page, 'on Monday at nine');
    const rent = monday.find((b) => b.name === 'Pay rent');
    // Times with two digits for the hour sort as text just as they do by the clock, so "09:15"
    // comes before "18:00".
    assert.ok(rent && rent.from < '18:00', 'the rent is to be paid before six');

    /** The same account, looked at on another day: what was open before has gone to sleep. */
    let open = page;
    // The new device is given the account but no state, so what it shows has to come from what the
    // account has kept. The variable moves on to the new page, and the next call closes that one.
    const comeBack = async (time: string, zone?: string): Promise<Page> => {
      await later(0.2);
      await open.close();
      open = await another({ as: 'mira', at: time, ...(zone && { zone }) });
      await open.goto('/app');
      // Whoever looks in after a class is asked about it.
      const asked = open.locator('#attsheet');
      // The question comes on some visits only, so running out of time is an answer too and is let
      // go. The second function catches just that: if the press itself fails, the journey still
      // fails.
      await asked.waitFor({ timeout: 4000 }).then(
        () => press(open, 'I went'),
        () => undefined,
      );
      await asked.waitFor({ state: 'detached' });
      return open;
    };

    // Worked on at ten past two: there it stands.
    const afternoon = await comeBack('2026-07-06T14:10');
    await tab(afternoon, 'tasks');
    await afternoon.locator('.row-name', { hasText: 'Essay' }).first().click();
    await press(afternoon, 'Start');
    // Fifty minutes from ten past two end at three, and the board has to show just that: a piece
    // of Essay at 14:10 that is 50 minutes long.
    await later(50);
    await press(afternoon, 'Finish session');
    await press(afternoon, 'Stop for now');
    await afternoon.locator('#brkstop').waitFor({ state: 'detached' });
    const worked = await agree(afternoon, 'on Monday at three');
    assert.ok(worked.some((b) => b.name === 'Essay' && b.from === '14:10' && b.mins === 50));

    const tuesday = await agree(await comeBack('2026-07-07T09:00'), 'on Tuesday');
    assert.ok(tuesday.some((b) => b.name === 'Dentist' && b.from === '15:00' && b.mins === 45));
    await agree(await comeBack('2026-07-08T15:00'), 'before the night shift');
    const after = await agree(await comeBack('2026-07-09T09:00'), 'after the night shift');
    // The shift begins on Wednesday at 20:00 and runs 120 minutes past midnight. Thursday shows
    // that rest as a piece of its own from 00:00.
    assert.ok(after.some((b) => b.name === 'Night shift' && b.from === '00:00' && b.mins === 120));
    await agree(await comeBack('2026-07-10T09:00', 'America/New_York'), 'in New York');
    // The 11th is a Saturday, which is not among the working days from 1 to 5. The text has to be
    // exactly this one, for agree() goes by it when it expects no planned work.
    await agree(await comeBack('2026-07-11T10:00'), 'on a day off');
  },
);
