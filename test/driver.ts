// A browser engine without a driver of our browser library, by the commands that all of them take: an element is found and
// pressed as a hand would, which fails where something lies on it.
import { until } from './kit.ts';

/** Where it is about noon: what is set for in an hour is then set for today. Signs are turned round in these names. */
const ahead = 12 - new Date().getUTCHours();
export const NOON = `Etc/GMT${ahead > 0 ? '-' : '+'}${Math.abs(ahead)}`;

/** What follows a session takes its time. */
const PATIENCE = 40_000;

export abstract class Driver {
  protected abstract tell(command: string, given: object): Promise<unknown>;
  abstract close(): Promise<void>;

  protected async ready(): Promise<void> {
    await this.tell('WebDriver:SetTimeouts', { implicit: 10_000, script: 60_000, pageLoad: 60_000 });
    await this.tell('WebDriver:SetWindowRect', { width: 390, height: 844 });
  }

  async goto(url: string): Promise<void> {
    await this.tell('WebDriver:Navigate', { url });
  }

  async type(where: string, text: string): Promise<void> {
    const using = { using: 'css selector', value: where };
    const found = (await this.tell('WebDriver:FindElement', using)) as { value: Record<string, string> };
    await this.tell('WebDriver:ElementSendKeys', { id: Object.values(found.value)[0], text });
  }

  /** A button, a tab or a box, by its words: as a whole first, or by a part of them. Until it can be pressed. */
  async press(words: string): Promise<void> {
    let fault: unknown;
    await until(
      `"${words}" to be pressed`,
      async () => {
        const found = await this.run<Record<string, string> | null>(
          `const all = [...document.querySelectorAll('button, a, label')].filter((el) => el.checkVisibility() && !el.closest('[inert]'));
        const name = (el) => (el.getAttribute('aria-label') ?? el.textContent).replace(/\\s+/g, ' ').trim();
        const el = all.find((el) => name(el) === args[0]) ?? all.find((el) => name(el).includes(args[0]));
        const place = () => { const { x, y } = el.getBoundingClientRect(); return x + ' ' + y; };
        const was = el && place();
        // A sheet slides in, and the hand would meet what lies where it was. Nor does anybody press twice in a moment.
        await new Promise((go) => setTimeout(go, 500));
        return el?.isConnected && place() === was ? el : null`,
          words,
          // The page may be leaving.
        ).catch(() => null);
        if (!found) return false;
        const done = this.tell('WebDriver:ElementClick', { id: Object.values(found)[0] });
        return done.then(
          () => true,
          (e) => {
            fault = e;
            return false;
          },
        );
      },
      PATIENCE,
    ).catch((e: Error) => {
      throw new Error(fault ? `${e.message}: ${fault}` : e.message);
    });
  }

  /** Waits until the page says this. */
  async sees(words: string): Promise<void> {
    await until(`"${words}"`, () => this.run('return document.body.innerText.includes(args[0])', words));
  }

  /** Runs the body of an asynchronous function in the page. */
  async run<T>(body: string, ...args: unknown[]): Promise<T> {
    const script = `const done = arguments[arguments.length - 1]; (async (...args) => { ${body} })(...arguments).then((value) => done({ value }), (fault) => done({ fault: String(fault) }));`;
    const answer = (await this.tell('WebDriver:ExecuteAsyncScript', { script, args, newSandbox: false })) as {
      value: { value: T; fault?: string };
    };
    if (answer.value.fault) throw new Error(answer.value.fault);
    return answer.value.value;
  }
}
