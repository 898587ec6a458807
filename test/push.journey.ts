// What reaches somebody whose page is closed or put away, through a push service of our own.
import { strict as assert } from 'node:assert';
import type { CDPSession, Page } from 'playwright-core';
import { Firefox } from './firefox.ts';
import { type Ground, journey, openTell, press, SET_UP, task, until } from './kit.ts';
import { PushService, Receiver } from './push-service.ts';

/** Nobody can point Chromium to another push service, so the page is given an address of ours. */
async function hears(page: Page, { subscription }: Receiver): Promise<void> {
  // Granted on the context, so the page meets no prompt, which nobody in a test run could answer.
  await page.context().grantPermissions(['notifications']);
  // As text: the page knows nothing of what a bundler adds to functions.
  await page.addInitScript(`{
    const given = ${JSON.stringify(subscription)};
    const held = async () => ({ ...given, options: {}, toJSON: () => given, unsubscribe: async () => true });
    PushManager.prototype.getSubscription = PushManager.prototype.subscribe = held;
  }`);
}

/**
 * Starts a push service and tells the server under test its address, so that what falls due is
 * sent there. The caller owns it and stops it at the end of its journey.
 */
async function service({ ask }: Ground): Promise<PushService> {
  const made = await new PushService().start();
  await ask('POST', '/test/push', { service: made.url });
  return made;
}

/**
 * A push the server holds back until its moment. `at` has the form the test clock takes: the
 * Firefox journey hands it straight to /test/clock.
 */
interface Planned {
  kind: string;
  title: string;
  body: string;
  at: number;
}
/**
 * Asks the server and not the page, so a line found here has really been handed over.
 */
const planned = async ({ ask }: Ground, who: string) =>
  (await ask<{ planned: Planned[] }>('GET', `/test/pushes/${who}`)).planned;

/** Another window in front of it, or none. */
const put = (page: Page, away: boolean) =>
  page.evaluate((is) => {
    // The value is set on this document and hides the browser's own getter. It has to stay
    // configurable, because the session journey calls this three times on one page and a fixed
    // property would throw at the second.
    Object.defineProperty(document, 'hidden', { value: is, configurable: true });
    Object.defineProperty(document, 'visibilityState', {
      value: is ? 'hidden' : 'visible',
      configurable: true,
    });
    // Focus is changed along with visibility, so the two give the same answer to whichever
    // question the page asks.
    document.hasFocus = () => !is;
    // Redefining the properties fires nothing by itself. The event comes last, when its listeners
    // can already read the new values.
    document.dispatchEvent(new Event('visibilitychange'));
  }, away);

/** The browser's worker, told what a push service would bring it. */
class Worker {
  /**
   * Empty until the browser has reported a registration. `of` waits for it to be filled, as an
   * empty string doesn't count as an answer there.
   */
  private registrationId = '';
  /**
   * Private, since a worker without its registration can't be sent anything: `of` hands one out
   * once the id is known.
   */
  private constructor(
    private readonly line: CDPSession,
    private readonly page: Page,
  ) {}

  /**
   * Opens a line to the browser's developer protocol and waits until it names the page's service
   * worker. The page must have been to the app before, or no registration of it is reported.
   */
  static async of(page: Page): Promise<Worker> {
    const worker = new Worker(await page.context().newCDPSession(page), page);
    worker.line.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      // The last of the reported registrations counts. A report with an empty list keeps the id
      // that was known before.
      worker.registrationId = registrations.at(-1)?.registrationId ?? worker.registrationId;
    });
    // Enabled after the listener is in place, so that the first report can't slip by unheard.
    await worker.line.send('ServiceWorker.enable');
    await until('the worker is known', () => worker.registrationId);
    return worker;
  }

  /**
   * Delivers the text to the worker as a push. The origin is read from the page's present address,
   * so the page must still be on the app. The text goes as it is, which lets a journey send
   * something that is not JSON.
   */
  async bring(data: string): Promise<void> {
    const { registrationId } = this;
    const origin = new URL(this.page.url()).origin;
    await this.line.send('ServiceWorker.deliverPushMessage', { origin, registrationId, data });
  }

  /**
   * Title and body are joined by a full stop and a space, so a notice without a body reads
   * "Tolvek. ", with the space at its end.
   */
  shown(): Promise<string[]> {
    return this.page.evaluate(async () => {
      const registration = await navigator.serviceWorker.ready;
      return (await registration.getNotifications()).map(({ title, body }) => `${title}. ${body}`);
    });
  }
}

/**
 * The worker has to run in these windows: `navigator.serviceWorker.ready` waits for ever where
 * none is registered.
 */
const WINDOW = { serviceWorkers: 'allow' } as const;

// The path of one reminder: typed in the page, handed to the server when the page is hidden, sent
// to our push service, heard by the receiver, and brought to the browser's worker by hand.
journey(
  'a page that is put away right after a line was written has handed it over, and one voice says it',
  { as: 'noa', at: '2026-07-06T09:00', state: { tasks: [task('b', 'Bank')] }, window: WINDOW },
  async (ground) => {
    const { page, later } = ground;
    const pushes = await service(ground);
    const phone = new Receiver(pushes);
    // Before the page is opened: an init script works from the next navigation on, and the app
    // must find our subscription when it first asks.
    await hears(page, phone);
    await page.goto('/app');
    await page.evaluate(() => navigator.serviceWorker.ready);
    // The device has to be subscribed before anything is planned, or the server has nowhere to
    // send it.
    await until('the browser is known', async () =>
      page.evaluate(() => /"pushOn":true/.test(localStorage.getItem('tolvek.device.v1') ?? '')),
    );
    await openTell(page);
    await page.locator('#planText').fill('Dentist at 14:00');
    await press(page, 'Build my plan');
    // Waits for the page's own storage and no longer, so that the page is hidden while the line is
    // still fresh.
    await page.waitForFunction(() => /"name":"Dentist"/.test(localStorage.getItem('tolvek.v1') ?? ''));
    await put(page, true);
    await until('the server has it', async () =>
      (await planned(ground, 'noa')).some(({ title }) => title === 'Dentist'),
    );
    // 285 minutes after 09:00 it is 13:45, a quarter of an hour before the dentist. That is where
    // the "in 15m" below comes from.
    await later(4 * 60 + 45);
    await until('one push', () => phone.heard.some(({ title }) => title === 'Dentist'));
    const dentist = phone.heard.find(({ title }) => title === 'Dentist');
    assert.equal(dentist?.['body'], 'At 14:00, in 15m.');

    // The push ended at the receiver and not in the browser, so the same content is now passed on
    // to the worker.
    const worker = await Worker.of(page);
    await worker.bring(JSON.stringify(dentist));
    // Exactly one: a second notice for Dentist, from the page itself for example, would fail here.
    await until(
      'one notice',
      async () => (await worker.shown()).filter((line) => line.startsWith('Dentist')).length === 1,
    );
    // Content that can't be parsed must still lead to a notice, with the app's name as its title
    // and an empty body.
    await worker.bring('no JSON');
    await until('something is shown all the same', async () => (await worker.shown()).includes('Tolvek. '));
    pushes.stop();
  },
);

// Looked at, the page leaves nothing with the server. Hidden, it hands over its lines, takes them
// back when it is seen again, and hands them over once more.
journey(
  'a session that is put away speaks through the server, and keeps still while somebody looks',
  { as: 'noa', at: '2026-07-06T09:00', state: { tasks: [task('e', 'Essay', { len: 25 })] }, window: WINDOW },
  async (ground) => {
    const { page, later } = ground;
    const pushes = await service(ground);
    const phone = new Receiver(pushes);
    await hears(page, phone);
    await page.goto('/app');
    await until('the browser is known', async () =>
      page.evaluate(() => /"pushOn":true/.test(localStorage.getItem('tolvek.device.v1') ?? '')),
    );
    await press(page, 'Start');
    await page.locator('#pausebtn').waitFor();
    // Six seconds of page time give it the chance to hand something over, so that finding nothing
    // below means something.
    await page.clock.runFor(6000);
    // Filtered by kind, so that pushes planned for other reasons don't count.
    const lines = async () => (await planned(ground, 'noa')).filter(({ kind }) => kind === 'focus');
    assert.equal((await lines()).length, 0, 'a page that is looked at speaks for itself');
    await put(page, true);
    await until('the lines are with the server', async () => (await lines()).length > 5);
    await later(4);
    await until('the first has come', () => phone.heard.length === 1);
    // What comes during the session makes no sound. The tag is the same as that of the last one,
    // and a browser replaces a notice by a newer one with its tag.
    assert.deepEqual([phone.heard[0]?.['tag'], phone.heard[0]?.['silent']], ['tolvek-session', true]);
    await put(page, false);
    await until('they are taken back', async () => !(await lines()).length);
    await put(page, true);
    await until('and handed over again', async () => (await lines()).length > 0);
    // 4 and 22 minutes make 26, one more than the 25 of the session.
    await later(22);
    await until('time is up', () => phone.heard.some(({ title }) => title === 'Time is up'));
    const end = phone.heard.filter(({ title }) => title === 'Time is up');
    // Compared as a whole list: it came once, and it has no `silent` field, unlike the line before
    // it.
    assert.deepEqual(end, [{ title: 'Time is up', body: '', tag: 'tolvek-session', again: true }]);
    pushes.stop();
  },
);

// Here a real Firefox subscribes by itself and receives through its own connection. The browser
// keeps its real time, and the server's clock is moved instead.
journey(
  'in a closed Firefox a reminder is shown once, and nobody on the way could read it',
  { as: 'noa' },
  async (ground) => {
    const { ask, url } = ground;
    const pushes = await service(ground);
    const firefox = await Firefox.open(pushes.url);
    try {
      const { token, user } = await ask<{ token: string; user: unknown }>('POST', '/test/account', {
        username: 'ben',
        state: SET_UP,
      });
      await firefox.goto(`${url}/login.html?`);
      await firefox.run(
        `localStorage.setItem('tolvek.token', args[0]); localStorage.setItem('tolvek.user', JSON.stringify(args[1]));`,
        token,
        user,
      );
      await firefox.goto(`${url}/app`);
      // One hour from now by the browser's clock, in two forms: one to type, such as 15:05, and
      // one as the browser's language writes it, which the notice is compared with.
      const [time, written] = await firefox.run<[string, string]>(
        `const at = new Date(Date.now() + 3600000);
         const look = new Intl.DateTimeFormat(navigator.language, { hour: 'numeric', minute: '2-digit' });
         return [at.toTimeString().slice(0, 5), look.format(at)];`,
      );
      await until(
        'it has subscribed',
        () => firefox.run(`return /"pushOn":true/.test(localStorage.getItem('tolvek.device.v1') ?? '')`),
        30_000,
      );
      await firefox.press('Add something');
      await firefox.press('Tell Tolvek what is coming');
      await firefox.type('#planText', `Dentist at ${time}`);
      await firefox.press('Build my plan');
      // Undefined until the server has planned it, which `until` takes as not yet.
      const ahead = async () =>
        (await ask<{ planned: Planned[] }>('GET', '/test/pushes/ben')).planned.find(
          ({ title }) => title === 'Dentist',
        );
      await until('it is handed over', ahead, 15_000);
      // Leaves the app, so that no page of it is open when the push arrives.
      await firefox.goto('about:blank');
      // The server's clock jumps to the very moment the reminder is due, which spares the wait of
      // three quarters of an hour.
      await ask('POST', '/test/clock', { now: (await ahead())?.at });
      await until('it has passed', () => pushes.passed.length === 1);
      assert.equal(pushes.passed[0]?.isSigned(), true);
      // The service in between sees the body as it travels, and the title must not be readable in
      // it.
      assert.equal(pushes.passed[0]?.body.includes('Dentist'), false);
      // Notices can be read from a page of the same origin, which about:blank is not.
      await firefox.goto(`${url}/login.html?`);
      const shown = () =>
        firefox.run<string[]>(
          `const registration = await navigator.serviceWorker.getRegistration();
         return (await registration.getNotifications()).map((notice) => notice.title + '. ' + notice.body);`,
        );
      await until('it is shown', async () => (await shown()).length > 0, 15_000);
      assert.deepEqual(await shown(), [`Dentist. At ${written}, in 15m.`]);
    } finally {
      // Also after a failed step, or the browser and the service would outlive the journey.
      await firefox.close();
      pushes.stop();
    }
  },
);
