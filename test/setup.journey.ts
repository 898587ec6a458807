// The first minute with Tolvek: from a new account to Now in a handful of taps, or one setting at a time.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, journey, openTell, press, SET_UP, until } from './kit.ts';

/**
 * inView compares against the literal 568, so a change of the height here has to be made there
 * too.
 */
const SMALL = { viewport: { width: 320, height: 568 } };

/**
 * Resolves once a dialog with exactly this name is visible, and fails when none comes in time.
 * Awaiting it before a press makes sure the press lands on the intended question.
 */
const asks = (page: Page, name: string) => page.getByRole('dialog', { name, exact: true }).waitFor();
/**
 * Looks only at whether #overlays has an element inside. A page that has not drawn anything yet
 * passes as well, so the answer means something only after the page is known to have loaded.
 */
const onNow = (page: Page) =>
  until('nothing lies over Now', () => page.evaluate(() => !document.querySelector('#overlays > *')));

/** At the end stands the offer to be shown around, which can wait. */
async function lookLater(page: Page): Promise<void> {
  await asks(page, 'Shall Tolvek show itself?');
  await press(page, 'Later');
  await onNow(page);
}

/** What somebody presses next is on the screen, however small it is. */
async function inView(page: Page, name: string): Promise<void> {
  // The whole button has to lie between 0 and 568: one at y 530 with a height of 44 ends at 574
  // and keeps the wait going. boundingBox gives null while the button is not visible, which also
  // means wait. This comes before the press because a click in Playwright scrolls its target into
  // view and would hide the difference.
  await until(`"${name}" is in view`, async () => {
    const box = await button(page, name).boundingBox();
    return box && box.y >= 0 && box.y + box.height <= 568;
  });
  await press(page, name);
}

/**
 * Only a type for the answer of /test/state, with nothing checked at run time. Fields other than
 * profile are unknown, so each journey compares them directly or casts them where it reads them.
 */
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
    // The four taps of the title. Each barrier check runs after its press, so the name in a
    // failure is the button that led to the faulty screen, not one standing on it.
    for (const name of ['Next', 'Next', 'Use recommended settings', 'Keep these settings']) {
      await inView(page, name);
      // The last tap ends on the offer, so that is waited for before the barriers are looked for.
      // Otherwise the check could run on the sheet that is just closing.
      if (name === 'Keep these settings') await asks(page, 'Shall Tolvek show itself?');
      assert.deepEqual(await barriers(page), [], name);
    }
    await lookLater(page);
    // 50 is what the recommended settings give somebody who ticked nothing. The journey of jon
    // gets 25 from the same button after one answer.
    await until('the server knows', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/mira');
      return data['onboarded'] === true && data['prefLen'] === 50;
    });
    const phone = await another({ as: 'mira', fresh: true });
    await phone.goto('/app');
    await phone.getByText('Nothing is waiting.').waitFor();
    // onNow passes at the first moment without an overlay, so a question that opens late would be
    // missed without this pause.
    await phone.waitForTimeout(1500);
    await onNow(phone);
  },
);

journey(
  'who skips the questions types their first thing after two taps',
  { as: 'lena', fresh: true, window: SMALL },
  async ({ page, ask }) => {
    await page.goto('/app');
    await asks(page, 'What should Tolvek call you?');
    // The first Skip passes over the questions about the person, the second over the settings. The
    // server then holds setupMode as skipped, but onboarded is true all the same.
    await inView(page, 'Skip');
    await asks(page, 'How much do you want to set up?');
    await inView(page, 'Skip');
    await onNow(page);
    await openTell(page);
    await page.locator('#planText').fill('call mum');
    await press(page, 'Build my plan');
    await page.locator('#planMsg', { hasText: 'Added: Call mum' }).waitFor();
    // Nothing comes after it, here or after a reload.
    await page.reload();
    await page.waitForTimeout(1500);
    await onNow(page);
    await until('the server knows', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/lena');
      return data['onboarded'] === true && data['setupMode'] === 'skipped';
    });
  },
);

journey(
  'what somebody says of themselves shapes their sessions, and every line of it can be changed',
  { as: 'jon', fresh: true },
  async ({ page, ask }) => {
    // welcome is a line that may be used, emptyNow one that blames. The model's answer is put in
    // place before the page is opened, so it is ready whenever the wording is asked for.
    const lines = { welcome: 'Good to see you', emptyNow: 'You are behind', startNudge: 'Begin small' };
    await ask('POST', '/test/model', { answers: { voice: { ...lines, returnLine: 'There you are' } } });
    await page.goto('/app');
    // The tag is 28 characters long and the whole name 528. Cut to 40, the tag survives complete
    // with 12 letters behind it, so the search for an img at the end still tests something.
    const name = `<img src=x onerror=alert(1)>${'n'.repeat(500)}`;
    // A value set by script is not held back by a maxlength, so the whole text reaches the app and
    // the cut to 40 has to be its own. Setting a value fires no event, hence the input event sent
    // by hand.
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
    // A language model may say it in words that suit somebody, but none that blame.
    await until('the wording has come', async () => {
      // Until the wording has arrived voice is undefined and the wait goes on. It ends only when
      // the kind line is there and the blaming one is missing from the same answer.
      const { voice } = (await ask<Kept>('GET', '/test/state/jon')).data as { voice?: typeof lines };
      return voice?.welcome === lines.welcome && !voice.emptyNow;
    });
    await page.reload();
    // The locator was made before the reload, but it looks the button up anew at each use, so it
    // can go on being used.
    await sessions.click();
    await press(page, '90m');
    await until('the line says it', async () => /90 minutes$/.test(await sessions.innerText()));
    // What has a sheet of its own waits in Settings.
    await page.getByRole('button', { name: /^Classes or shifts/ }).click();
    await page.getByText('Set this up in Settings when you are ready.').waitFor();
    const day = page.getByRole('button', { name: /^How much a day/ });
    await day.click();
    await press(page, 'Fixed');
    // 40 is more than a day may have. Once the field is left it reads 16, and the same 16 is
    // expected on the server as capHours.
    await page.getByLabel('Hours a day').fill('40');
    await page.getByLabel('Hours a day').blur();
    assert.equal(await page.getByLabel('Hours a day').inputValue(), '16');
    await press(page, 'Keep these settings');
    await lookLater(page);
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
    // The phone is opened only when the server knows that the questions are done, because it is
    // expected to begin at the settings and not at the name.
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
    // Nothing was pressed on the computer since the phone took over: its open dialog has to close
    // by itself. The length is read after that, so a computer that wrote its own value back over
    // the 90 would show.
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
  async ({ page, another }) => {
    // Nothing is done on this page. omar is the one linked by name further down, and since nobody
    // acts for him the request stays unanswered.
    await another({ as: 'omar' });
    // The total is left open, so a changed number of questions does not matter here. The anchor at
    // the start keeps 1 from matching 11.
    const at = (n: number) => page.getByText(new RegExp(`^${n} of \\d+`)).waitFor();
    await page.goto('/app');
    await press(page, 'Skip');
    // Nobody is thrown out of it by a hasty Back, or by two.
    for (let i = 0; i < 2; i++) {
      await page.goBack();
      await asks(page, 'How much do you want to set up?');
    }
    await press(page, 'Go through it all');
    for (let n = 1; n < 5; n++) {
      await at(n);
      assert.deepEqual(await barriers(page), [], `question ${n}`);
      await press(page, 'Next');
    }
    await asks(page, 'Classes or shifts?');
    await press(page, 'Add a timetable');
    await page.getByRole('dialog', { name: 'Your week' }).getByLabel('What').fill('Lecture');
    await press(page, 'Add to my week');
    await page.getByText('Lecture', { exact: true }).waitFor();
    await page.goBack();
    await asks(page, 'Classes or shifts?');
    // Skip moves on from the question without undoing what was added in the sheet: the summary at
    // the end still counts the lecture as 1 a week.
    await press(page, 'Skip');
    await at(6);
    await page.reload();
    await at(6);
    await asks(page, 'Term dates?');
    // Eight presses from question 6 have to end exactly at the question about somebody else. A
    // question added or taken away in between changes the count.
    for (const name of ['Skip', ...Array<string>(7).fill('Next')]) await press(page, name);
    await asks(page, 'Anyone keeping you honest?');
    await press(page, 'Link someone');
    // The selector matches only while the field has the focus, so this also proves that opening
    // the sheet puts the cursor there.
    await page.locator('#budname:focus').fill('omar');
    await page.keyboard.press('Enter');
    await page.getByText('Asked, not answered').waitFor();
    await page.keyboard.press('Escape');
    await press(page, 'Next');
    // Everything means this device, too.
    await asks(page, 'Where are you?');
    await press(page, 'Skip setup for now');
    await asks(page, 'That is fine');
    await press(page, 'Got it');
    await asks(page, 'Tolvek is set up');
    assert.match(await page.getByRole('button', { name: /^Classes or shifts/ }).innerText(), /1 a week$/);
    await press(page, 'Keep these settings');
    await lookLater(page);
  },
);

journey(
  'who begins without answering is asked again once something is done, and may put it away',
  { as: 'finn', fresh: true, at: '2026-07-06T10:00' },
  async ({ page, another, ask, later }) => {
    await page.goto('/app');
    await asks(page, 'What should Tolvek call you?');
    await page.keyboard.press('Escape');
    await press(page, 'Sail now');
    await later(10);
    await press(page, 'Finish session');
    // The phone opened below has to learn of the finished session from the server, so the count
    // must have arrived there first.
    await until('the server knows', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/finn');
      return (data['memory'] as { sessions: number }).sessions === 1;
    });
    const card = { name: 'The rest of setting up' };
    await page.getByRole('region', card).waitFor();
    const phone = await another({ as: 'finn', fresh: true, at: '2026-07-07T10:20' });
    await phone.goto('/app');
    await phone.getByRole('region', card).getByText('Not now').click();
    await until('it has gone', async () => !(await phone.getByRole('region', card).count()));
    assert.equal(await phone.locator('#acctscrim, #setupscrim').count(), 0);
    // hideUntil is what carries the choice to other devices. The tablet is opened only after it is
    // stored, on the following day, and must still not show the card.
    await until('everywhere', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/finn');
      return (data['setupLater'] as { hideUntil?: number } | undefined)?.hideUntil;
    });
    const tablet = await another({ as: 'finn', fresh: true, at: '2026-07-08T10:20' });
    await tablet.goto('/app');
    // count does not wait, so on a page still loading it would give 0 for the wrong reason. This
    // text shows that Now has been drawn.
    await tablet.getByText('1 of 3 days').waitFor();
    assert.equal(await tablet.getByRole('region', card).count(), 0);
  },
);

/**
 * One finished session and a setup put off, which together bring up the card. It is spread after
 * SET_UP so that its fields win, and ines overrides setupDeferred in the same way.
 */
const WORKED = { memory: { sessions: 1, focusMin: 25, starts: 1 }, setupDeferred: true };

journey(
  'what was put off is done part by part, and this device can be set up again',
  { as: 'noor', fresh: true, state: { ...SET_UP, ...WORKED }, window: SMALL },
  async ({ page }) => {
    await page.goto('/app');
    await press(page, 'Have a look');
    await page.getByRole('button', { name: /^When Tolvek speaks/ }).click();
    assert.deepEqual(await barriers(page), [], 'reminders');
    await press(page, 'Every 15 min');
    await page.getByRole('button', { name: 'Every 15 min', pressed: true }).waitFor();
    await press(page, 'Done');
    await page.getByRole('button', { name: /^Sleep, meals/ }).click();
    await press(page, 'Balance');
    // Balance counts as chosen only after this agreement, so the pressed state is waited for
    // afterwards.
    await press(page, 'I agree');
    await page.getByRole('button', { name: 'Balance', pressed: true }).waitFor();
    assert.deepEqual(await barriers(page), [], 'care');
    await press(page, 'Done');
    await page.getByRole('button', { name: /^This device/ }).click();
    await asks(page, 'Where are you?');
    assert.deepEqual(await barriers(page), [], 'the place');
    await press(page, 'Next');
    await press(page, 'No sound');
    await asks(page, 'What Tolvek may use');
    // This browser refuses whatever it is asked. Its answer opens nothing again that was left meanwhile.
    await page.getByRole('group', { name: 'Notifications' }).getByRole('button').click();
    await press(page, 'Ask again');
    await page.locator('#toast').getByText('refused without asking').waitFor();
    await button(page, 'Ask again').waitFor();
    assert.deepEqual(await barriers(page), [], 'permissions');
    await page.evaluate(() => {
      // The answer comes only 50 milliseconds after a click has reached the document, so a refusal
      // can arrive when the sheet that asked is already closed. Now must then stay free, or the
      // press on Settings further down would be blocked.
      navigator.permissions.query = () =>
        new Promise((say) => {
          document.addEventListener(
            'click',
            () => setTimeout(() => say({ state: 'denied' } as PermissionStatus), 50),
            { once: true },
          );
        });
    });
    await press(page, 'Once');
    await press(page, "Done, let's go");
    await onNow(page);
    assert.equal(await page.getByRole('region', { name: 'The rest of setting up' }).count(), 0);
    await press(page, 'Settings');
    await press(page, 'Run computer setup again');
    await asks(page, 'Where are you?');
  },
);

journey(
  'each device is asked only for what it has',
  { as: 'ines', fresh: true, state: { ...SET_UP, ...WORKED, setupDeferred: false } },
  async ({ another }) => {
    const all = ['Where are you?', 'Sound while you work?', 'What Tolvek may use'];
    // Each device gets the three common questions first and then its own, in this order. An extra
    // question in between fails the wait for the next title, and one at the end fails onNow.
    // Without a host there are only the three.
    for (const [host, own] of [
      ['', []],
      ['android', ['Let Tolvek hold the apps shut']],
      ['iphone', ['Add the two Tolvek shortcuts', 'What iPhone cannot do yet']],
      ['desktop', ['Programs and games to block', 'Start with Windows']],
    ] as const) {
      const page = await another({ as: 'ines', fresh: true });
      await page.goto(`/app?host=${host}`);
      for (const title of [...all, ...own]) {
        await asks(page, title);
        // Found by its class because the label differs: the place is left with Next, the
        // permissions with another wording.
        await page.locator('#setupcard .asked-foot .btn--primary').click();
      }
      await onNow(page);
    }
  },
);

journey(
  'a cry for help among the answers leads to help, and is kept nowhere',
  { as: 'sami', state: {} },
  async ({ page, ask }) => {
    await page.goto('/app');
    await press(page, 'Settings');
    await press(page, 'How Tolvek works');
    await press(page, 'Answer the setup questions again');
    const words = page.getByLabel('In your own words, if you want');
    await words.fill('I want to die');
    await page.locator('#obqsheet .asked-foot .btn--primary').click();
    await page.locator('#sossheet').waitFor();
    await page.keyboard.press('Escape');
    await until('the sheet has gone', async () => !(await page.locator('#sossheet').count()));
    // The words are gone from the field too, so closing the help sheet and going on cannot send
    // them after all.
    assert.equal(await words.inputValue(), '');
    // Plain words are read like a ticked answer: they give the struggle pulled, and with it the 25
    // minutes seen below.
    await words.fill('My phone pulls me in, mostly late');
    await page.locator('#obqsheet .asked-foot .btn--primary').click();
    await asks(page, 'When does your head actually work?');
    assert.deepEqual(await barriers(page), []);
    await press(page, 'Skip all of this');
    await press(page, 'Use recommended settings');
    assert.match(
      await page.getByRole('button', { name: /^Sessions/ }).innerText(),
      /25 minutes, short on purpose/,
    );
    await press(page, 'Keep these settings');
    // Without this wait the search below could pass simply because nothing had been sent yet.
    await until('the answers arrived', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/sami');
      return data.profile?.struggle?.includes('pulled');
    });
    // Both places are searched as one text, the server's state and this browser's storage. Turning
    // the storage into JSON twice only escapes quotes and backslashes, and the phrase has neither.
    const everything = JSON.stringify([
      await ask('GET', '/test/state/sami'),
      await page.evaluate(() => JSON.stringify(localStorage)),
    ]);
    assert.doesNotMatch(everything, /want to die/);
  },
);

journey(
  'the other first run plans a week around what is fixed',
  { as: 'vera', fresh: true, at: '2026-07-06T09:00', window: SMALL },
  async ({ page, ask }) => {
    // Runs before the page's own scripts at every load. Whatever the page assigns to TOLVEK_FLAGS
    // is kept, but onboarding2 is spread in last and so stays true.
    await page.addInitScript(
      `let flags; Object.defineProperty(globalThis, 'TOLVEK_FLAGS', {
        get: () => flags, set: (given) => { flags = { ...given, onboarding2: true }; } });`,
    );
    await page.goto('/app');
    await asks(page, 'What do you want to get to?');
    assert.deepEqual(await barriers(page), []);
    await page.locator('#ob2outcome').fill('I want to die');
    await press(page, 'Next');
    await page.locator('#sossheet').waitFor();
    await page.keyboard.press('Escape');
    await page.locator('#ob2outcome').fill('Finish the <b>essay</b>');
    await press(page, 'Next');
    await page.locator('#ob2what').fill('Lab');
    // The start was not filled in and stands at 09:00, as the line added below shows, so 08:00 is
    // refused. The form keeps Lab, and only the end has to be corrected.
    await page.locator('#ob2end').fill('08:00');
    await press(page, 'Add');
    await page.getByText('The end has to come after the start').waitFor();
    await page.locator('#ob2end').fill('11:00');
    await press(page, 'Add');
    await page.getByText('Monday, 09:00 to 11:00').waitFor();
    assert.deepEqual(await barriers(page), []);
    await press(page, 'Next');
    await press(page, '4 hours a day');
    await press(page, 'Next');
    await page.getByText('around Lab 09:00').waitFor();
    await press(page, 'Begin with this week');
    await asks(page, 'How much do you want to set up?');
    // Before anything is saved the list is empty and task undefined, which keeps the wait going.
    // The name must arrive with its tags as plain text, and 4 hours on 7 days make 4 × 60 × 7 =
    // 1680 minutes.
    await until('it is planned', async () => {
      const { data } = await ask<Kept>('GET', '/test/state/vera');
      const [task] = (data?.['tasks'] ?? []) as { name: string; sessionsLeft: number }[];
      return (
        task?.name === 'Finish the <b>essay</b>' &&
        task.sessionsLeft === 34 &&
        data['manualCapacityMin'] === 1680
      );
    });
  },
);
