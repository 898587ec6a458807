// People who write to one another: on their devices what they wrote can be read, and nowhere else.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { barriers, button, type Ground, journey, pressHere, until } from './kit.ts';

/**
 * Takes the first button of that name, so an earlier one on the page wins where several match.
 */
const press = (page: Page, name: string | RegExp) => button(page, name).first().click();
/**
 * Touch matters here beyond the size of the window: on such a device Enter makes a new line in the
 * message box.
 */
const PHONE = { window: { viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true } };
const DESK = { window: { viewport: { width: 1280, height: 800 } } };
const PASSWORD = 'calm harbour';

/** Through the front door, with the password in hand: that is when a device gets its key. */
async function enter(page: Page, name: string, password = PASSWORD): Promise<void> {
  await page.goto('/login.html');
  await page.locator('#u').fill(name);
  await page.locator('#p').fill(password);
  await page.locator('#go').click();
  // The bubble shows once the app itself is open; before that a journey would still act on the
  // login page.
  await page.locator('#mailbtn:visible').waitFor();
}

/** Two who have just linked, each on a device of their own. */
async function two(ground: Ground, state = {}): Promise<[ana: Page, bo: Page]> {
  // bo_1 names ana as a buddy, so ana's account is made first. The state that is passed in goes to
  // ana alone.
  const { ask, another } = ground;
  await ask('POST', '/test/account', { username: 'ana', state: { onboarded: true, ...state } });
  await ask('POST', '/test/account', { username: 'bo_1', state: { onboarded: true }, buddies: ['ana'] });
  const ana = await another({ as: null, ...PHONE });
  const bo = await another({ as: null, ...DESK });
  await enter(ana, 'ana');
  await enter(bo, 'bo_1');
  return [ana, bo];
}

const bubble = (page: Page) => page.locator('#mailbtn');
/**
 * An empty text stands for no number at all: the mark must then be hidden, not merely empty.
 */
const number = (page: Page, text: string) =>
  until(`the bubble says "${text}"`, async () => {
    const mark = page.locator('#mailnum');
    return text ? (await mark.textContent()) === text && (await mark.isVisible()) : mark.isHidden();
  });
const box = (page: Page) => page.getByRole('textbox', { name: 'Write a message' });
const says = (page: Page, text: string) => page.locator('.say', { hasText: text }).waitFor();

/**
 * Comes back once the message stands in the writer's own sheet. That doesn't say the other person
 * has it; journeys wait for that with says on the other page.
 */
async function write(page: Page, text: string): Promise<void> {
  await box(page).fill(text);
  await press(page, 'Send');
  await says(page, text);
}

journey('two who have just linked write to each other', { as: null }, async (ground) => {
  const [ana, bo] = await two(ground);
  // The new link itself counts as the first unread thing, before anybody has written.
  await number(ana, '1');
  await bubble(ana).click();
  await ana.getByText('Linked. Say hello.').waitFor();
  await press(ana, /^bo_1/);
  await write(ana, 'See you at seven');
  await number(bo, '1');
  await bubble(bo).click();
  await press(bo, /^ana/);
  await says(bo, 'See you at seven');
  await number(bo, '');
  // At a computer Enter sends; on a phone it is a new line.
  await box(bo).fill('Seven it is');
  await box(bo).press('Enter');
  await says(ana, 'Seven it is');
  // The sides of the sheet tell who wrote what, and to a screen reader the words do.
  assert.deepEqual(await ana.locator('.say .vh').allTextContents(), ['You: ', 'bo_1: ']);
  await box(ana).fill('Good');
  await box(ana).press('Enter');
  assert.equal(await box(ana).inputValue(), 'Good\n');
  // What left their devices tells nobody.
  const { log } = await ground.ask<{ log: { path: string }[] }>('GET', '/test/log?path=/api/chat');
  // Without this, an empty log would pass the next check just as well. Both messages contain the
  // word seven, one of them with a capital.
  assert.ok(log.some(({ path }) => path.endsWith('/send')));
  assert.doesNotMatch(JSON.stringify(log), /seven/i);
  assert.deepEqual(await barriers(bo, '#mbsheet'), []);
  assert.deepEqual(await barriers(ana, '#mbsheet'), []);
});

/** How many keys this browser keeps. */
const keysKept = (page: Page): Promise<number> =>
  page.evaluate(
    () =>
      new Promise<number>((done, failed) => {
        // Opening without a version takes the database as it is, or makes an empty one if there is
        // none. An empty one has no store called keys, and a transaction on it would throw, so
        // that case is answered with 0 first.
        const asked = indexedDB.open('tolvek-e2e');
        asked.onerror = () => failed(asked.error);
        asked.onsuccess = () => {
          const store = asked.result;
          if (!store.objectStoreNames.contains('keys')) return done(0);
          const count = store.transaction('keys').objectStore('keys').count();
          count.onsuccess = () => {
            store.close();
            done(count.result);
          };
        };
      }),
  );

async function signOut(page: Page): Promise<void> {
  await press(page, 'Settings');
  await press(page, /^Account/);
  await press(page, 'Sign out');
  await page.locator('#u').waitFor();
}

const open = async (page: Page, who: RegExp) => {
  await bubble(page).click();
  await press(page, who);
};
const close = (page: Page) => page.locator('#mbsheet').getByRole('button', { name: 'Close' }).click();

journey(
  'what was written opens on every device of a person, and with a new password',
  { as: null },
  async (ground) => {
    const [ana, bo] = await two(ground);
    await open(ana, /^bo_1/);
    await write(ana, 'See you at seven');
    // This device comes after the message was sent and has no key yet; the password typed at the
    // door brings it what it needs to read.
    const third = await ground.another({ as: null, ...PHONE });
    await enter(third, 'bo_1');
    await open(third, /^ana/);
    await says(third, 'See you at seven');
    await close(third);

    await press(bo, 'Settings');
    await press(bo, /^Account/);
    const old = bo.locator('#acOld');
    await old.fill(PASSWORD);
    await bo.locator('#acNew').fill('another harbour');
    // Its key can't be fetched: then nothing changes.
    await ground.ask('POST', '/test/fail', {
      method: 'GET',
      path: '/api/chat/identity',
      status: 500,
      body: { error: 'Not just now.' },
    });
    await pressHere(bo, 'Change password', bo.locator('#toast.show', { hasText: 'Not just now.' }));
    // The fields are still filled after the refusal, so the same press now goes through.
    await press(bo, 'Change password');
    await bo.locator('#toast.show', { hasText: 'Password changed' }).waitFor();
    // It was signed out by it, and comes back with the new one.
    await third.locator('#u').waitFor();
    // Being signed out from elsewhere takes the key off the device too, not just the session.
    assert.equal(await keysKept(third), 0);
    await enter(third, 'bo_1', 'another harbour');
    await open(third, /^ana/);
    await says(third, 'See you at seven');

    // A browser that has lost its key asks for the password.
    await third.evaluate(() => globalThis.TOLVEK_E2E?.forget());
    // The session outlives the reload while the key is gone, so the password is asked for in the
    // chat and not at the front door.
    await third.reload();
    await open(third, /^ana/);
    await third.getByText('Your messages are locked with a key only you hold.').waitFor();
    assert.equal(await box(third).count(), 0);
    // The password from before the change is tried first: it must no longer open the key.
    await third.getByLabel('Password').fill(PASSWORD);
    await press(third, 'Unlock messages');
    await third.getByText('That password did not open your key.').waitFor();
    await third.getByLabel('Password').fill('another harbour');
    await press(third, 'Unlock messages');
    await says(third, 'See you at seven');
    await close(third);
    await signOut(third);
    assert.equal(await keysKept(third), 0);
  },
);

journey('after a recovery a friend’s device hands the old messages back', { as: null }, async (ground) => {
  const { ask, another } = ground;
  await ask('POST', '/test/account', { username: 'ana', state: { onboarded: true } });
  // Not made through two, because the recovery code in this answer is needed further down.
  const made = await ask<{ recoveryCode: string }>('POST', '/test/account', {
    username: 'bo_1',
    state: { onboarded: true },
    buddies: ['ana'],
  });
  const ana = await another({ as: null, ...PHONE });
  const bo = await another({ as: null, ...DESK });
  await enter(ana, 'ana');
  await enter(bo, 'bo_1');
  await open(ana, /^bo_1/);
  await write(ana, 'From before');
  await close(ana);
  await signOut(bo);
  await press(bo, 'Forgotten your password?');
  await bo.getByLabel('Username').fill('bo_1');
  await bo.getByLabel('Recovery code').fill(made.recoveryCode);
  await bo.getByLabel('New password').fill('a new harbour');
  await press(bo, 'Set a new password');
  await press(bo, /open Tolvek/);
  await bo.locator('#mailbtn:visible').waitFor();
  await open(bo, /^ana/);
  // The code brings the account back, but not the old messages: this one was written before the
  // recovery and can't be read here yet.
  await bo.getByText('This message cannot be opened on this device yet.').waitFor();
  await write(bo, 'I am back');
  // From here on only ana's device is used. The chat stays open at bo_1, and the old text has to
  // appear there.
  await open(ana, /^bo_1/);
  await says(ana, 'I am back');
  // Without a touch.
  await says(bo, 'From before');
});

journey(
  'in a group a first message of two at once arrives twice, and a draft stays in its chat',
  { as: null },
  async (ground) => {
    const { ask, another } = ground;
    const [ana, bo] = await two(ground);
    await ask('POST', '/test/account', {
      username: 'cy_1',
      state: { onboarded: true },
      buddies: ['ana', 'bo_1'],
    });
    const cy = await another({ as: null, ...PHONE });
    await enter(cy, 'cy_1');
    await bubble(ana).click();
    await press(ana, 'New group');
    await press(ana, 'bo_1');
    await press(ana, 'cy_1');
    await press(ana, 'Start the group');
    await ana.getByText('Give the group a name.').waitFor();
    await ana.getByLabel('Group name').fill('<i>Study</i>');
    await press(ana, 'Start the group');
    await box(ana).waitFor();
    await open(bo, /^<i>Study/);
    await box(bo).waitFor();
    await box(ana).fill('I was first');
    await box(bo).fill('No, I was');
    // Neither has written in this group before, and the two sends start together. Both messages
    // must reach both people, whichever is first.
    await Promise.all([press(ana, 'Send'), press(bo, 'Send')]);
    for (const page of [ana, bo]) {
      await says(page, 'I was first');
      await says(page, 'No, I was');
    }
    await open(cy, /^<i>Study/);
    await says(cy, 'No, I was');
    await press(cy, 'Leave the group');
    await cy.getByText('Notices from the Tolvek team').waitFor();
    await until('the group is gone', async () => !(await cy.getByRole('button', { name: /Study/ }).count()));

    // Somebody left, so a new key is due. The line is slow, and another chat is opened meanwhile.
    await bo.route('**/api/chat/*/key', async (route) => {
      // The delay is meant to cover the steps up to the draft: Send, Back, the other chat. So the
      // first message is still on its way while another chat is on the screen.
      await new Promise((done) => setTimeout(done, 1500));
      await route.continue();
    });
    await box(bo).fill('Only the two of us');
    await press(bo, 'Send');
    await press(bo, 'Back');
    await press(bo, /^ana/);
    await box(bo).fill('Half a thou');
    // Its arrival shows that the slow send is through; the half second after it gives the sender's
    // page time to react.
    await says(ana, 'Only the two of us');
    await bo.waitForTimeout(500);
    // The late end of the send may neither empty this draft nor draw its message into the wrong
    // chat.
    assert.equal(await box(bo).inputValue(), 'Half a thou');
    assert.equal(await bo.locator('.say').count(), 0);
    await press(bo, 'Back');
    await press(bo, /^<i>Study/);
    await says(bo, 'Only the two of us');
    // Once and not twice, although the chat was left and opened again while the message was being
    // sent.
    assert.equal(await bo.locator('.say', { hasText: 'Only the two of us' }).count(), 1);
    assert.equal(await box(bo).inputValue(), '');

    // What can't be sent stays in its box, with one sentence.
    for (const text of ['look: bit.ly/x', 'http://2130706433', 'https://name@example.org']) {
      // The three are a bare address without a scheme, a host written as one number, and an
      // address with a name before the host.
      await box(bo).fill(text);
      await press(bo, 'Send');
      await bo.getByText('That link cannot be sent.').waitFor();
      assert.equal(await box(bo).inputValue(), text);
    }
    await box(bo).fill('');
    await write(bo, '<img src=x onerror=alert(1)> \u202edesrever https://example.org/a');
    await says(ana, '<img src=x onerror=alert(1)>');
  },
);

journey(
  'friends look in on a session, and hear how long it has been going but never on what',
  { as: null },
  async (ground) => {
    const { ask, another, later } = ground;
    const AT = '2026-07-06T09:00';
    const work = { id: 't1', name: 'Tax return', status: 'queued', created: 1, len: 90, sessionsLeft: 1 };
    const state = { onboarded: true, envMode: 'off', holdSec: 15 };
    await ask('POST', '/test/account', { username: 'ana', state: { ...state, tasks: [work] } });
    await ask('POST', '/test/account', { username: 'bo_1', state, buddies: ['ana'] });
    const ana = await another({ as: null, at: AT, ...PHONE });
    const bo = await another({ as: null, at: AT, ...DESK });
    // Some answers never end.
    const heard: string[] = [];
    bo.on('response', (answer) => {
      // Not awaited, and a failed read ends in String, whose result nobody uses, so an answer
      // without an end holds nothing up.
      if (answer.url().includes('/api/')) answer.text().then((text) => heard.push(text), String);
    });
    await enter(ana, 'ana');
    await enter(bo, 'bo_1');
    await press(ana, 'Start');
    await ana.locator('#timer').waitFor();
    await press(ana, 'Ask somebody to check in');
    await press(ana, 'bo_1');
    await press(ana, 'Ask them');
    await bo.getByText('ana asks you to check in').waitFor();
    // An answer that didn't arrive leaves the question open.
    await ask('POST', '/test/fail', { method: 'POST', path: '/api/checkin/session/*', status: 500 });
    await press(bo, 'Yes, I will check in');
    await bo.getByText('That did not send. Try again.').waitFor();
    await press(bo, 'Yes, I will check in');
    await ana.getByText('checking in').waitFor();
    // Twenty minutes of work, a pause of fifteen, then eight: 43 have passed, but the session has
    // run for 28, so bo_1 isn't asked yet. Three more make 31, past the half hour.
    await later(20);
    await ana.locator('#pausebtn').click();
    await ana.locator('#holdbtn').hover();
    await ana.mouse.down();
    // Half a second more than the 15 seconds set as holdSec. The mouse has to stay down for all of
    // it.
    await ana.clock.runFor(15_500);
    await ana.mouse.up();
    await later(15);
    await press(ana, /^Resume/);
    await later(8);
    assert.equal(await bo.getByText('How is it going for ana?').count(), 0);
    await later(3);
    await bo.getByText('ana has been going for 30 minutes.').waitFor();
    await press(bo, 'Write to ana');
    await write(bo, 'You can do it');
    await ana.getByText('You can do it').waitFor();
    const reply = ana.getByRole('textbox', { name: 'Answer bo_1' });
    // Typed in two halves with a message coming in between. If the new message redrew the field,
    // the first half or the focus would be lost.
    await reply.pressSequentially('Thank ');
    await write(bo, 'Nearly there');
    await ana.getByText('Nearly there').waitFor();
    await reply.pressSequentially('you');
    assert.equal(await reply.inputValue(), 'Thank you');
    assert.deepEqual(await barriers(ana, '#sesscheck'), []);
    await ana.locator('#sesscheck').getByRole('button', { name: 'Send' }).click();
    await says(bo, 'Thank you');
    assert.equal(await reply.inputValue(), '');
    // Answers that name ana must have been heard; otherwise the next check would hold for an empty
    // list too.
    assert.ok(heard.some((text) => text.includes('ana')));
    assert.ok(!heard.join('\n').includes('Tax return'));
  },
);

journey(
  'what a hostile device seals is plain text, and a late yes hears that the session is over',
  { as: null },
  async (ground) => {
    const tasks = [{ id: 't1', name: 'Tax return', status: 'queued', created: 1, len: 90, sessionsLeft: 1 }];
    const [ana, bo] = await two(ground, { tasks });
    await open(ana, /^bo_1/);
    await open(bo, /^ana/);
    // Its page neither tidies nor checks what it sends.
    const seal = (as: string) =>
      bo.evaluate(`(() => {
        const library = globalThis.TOLVEK_E2E;
        const kept = (globalThis.sealed ??= library.encryptText);
        library.encryptText = async (key, text, bound) => ${as};
      })()`);
    const bad = '<img src=x onerror=alert(1)><b>Hi</b> \u202egnp.exe http://2130706433 https://bit.ly/x ';
    // Whatever is typed, 5000 characters are sealed: the markup, and an x for each place left.
    await seal(`kept(key, ${JSON.stringify(bad)} + 'x'.repeat(5000 - ${bad.length}), bound)`);
    await box(bo).fill('one');
    await press(bo, 'Send');
    await says(ana, '<img src=x onerror=alert(1)><b>Hi</b>');
    const line = ana.locator('.say').first();
    // At the reader's end the text is cut to 1000 characters, and no image, bold text or link is
    // built from it.
    assert.equal((await line.locator('p').textContent())?.length, 1000);
    assert.equal(await line.locator('img, b, a').count(), 0);

    // The last eight characters of the sealed text are exchanged, so it no longer opens.
    await seal(`(await kept(key, text, bound)).slice(0, -8) + 'AAAAAAAA'`);
    await box(bo).fill('two');
    await press(bo, 'Send');
    await says(ana, 'This message cannot be opened on this device yet.');
    await seal('kept(key, text, bound)');
    await write(bo, 'three');
    await says(ana, 'three');
    await close(ana);
    await close(bo);

    await press(ana, 'Start');
    await press(ana, 'Ask somebody to check in');
    await press(ana, 'bo_1');
    await press(ana, 'Ask them');
    await bo.getByText('ana asks you to check in').waitFor();
    // The session ends while the question is still open at bo_1, whose yes then comes too late.
    await press(ana, 'Finish task');
    await press(ana, 'Yes, it is done');
    await press(bo, 'Yes, I will check in');
    await bo.locator('#toast.show', { hasText: 'over' }).waitFor();
  },
);

journey('a daily check-in is set and ended in Settings', { as: null }, async (ground) => {
  const [ana, bo] = await two(ground);
  await press(ana, 'Settings');
  await press(ana, /^Reach/);
  await ana.getByLabel('By when').fill('09:30');
  await press(ana, 'Set');
  await ana.getByText('bo_1 hears when you begin, or by 09:30').waitFor();
  await press(bo, 'Settings');
  await press(bo, /^Reach/);
  await bo.getByText('ana lets you know when they begin, by 09:30').waitFor();
  await press(bo, 'Stop taking part');
  // The button is back without a touch from ana, since the other side ended it. Asking for the
  // exact name keeps Settings from matching.
  await ana.getByRole('button', { name: 'Set', exact: true }).waitFor();
});
