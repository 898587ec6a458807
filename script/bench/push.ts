// A thousand people's morning: everything is due at eight.
import { PushService, Receiver } from '../../test/push-service.ts';
import type { Bench } from '../timing.ts';
import { type Asking, ask, tasks, withServer } from './server.ts';

/**
 * PEOPLE times EACH are the 1,000 pushes that the bench below is named after, and the loop in rush
 * waits for exactly that many.
 */
const PEOPLE = 200;
const EACH = 5;

interface Rush {
  /** Until the last push has left. */
  all: number;
  /** How long somebody's saves took meanwhile. */
  saves: number[];
}

async function rush(): Promise<Rush> {
  const service = await new PushService().start();
  try {
    return await withServer(async (asking) => {
      // An hour ahead, so that nothing falls due while the accounts are still being made. The call
      // to /test/clock then moves the server's time to this moment, and all of it is due together.
      const at = Date.now() + 3_600_000;
      const items = Array.from({ length: EACH }, (_, i) => ({
        at,
        title: `Thing ${i}`,
        body: `At ${i}`,
        tag: `x|${i}`,
      }));
      const state = JSON.stringify({ state: { tasks: tasks.slice(0, 250) } });
      for (let i = 0; i < PEOPLE; i++) {
        const made = JSON.parse(await ask(asking, 'POST', '/test/account', state)) as Asking;
        const person = { ...asking, token: made.token };
        const { subscription } = new Receiver(service);
        const { endpoint } = subscription;
        await ask(person, 'POST', '/api/push/subscribe', JSON.stringify({ subscription }));
        await ask(person, 'POST', '/api/reminders/plan', JSON.stringify({ endpoint, group: 'timed', items }));
      }
      const saves: number[] = [];
      const from = performance.now();
      await ask(asking, 'POST', '/test/clock', JSON.stringify({ now: at }));
      // Saves one after the other for as long as pushes are missing, with a higher rev each time.
      // The count is looked at only between saves, so the total can run over by up to one save.
      for (let rev = 1; service.passed.length < PEOPLE * EACH; rev++) {
        const begun = performance.now();
        if (begun - from > 60_000) throw new Error('Not all pushes have left');
        const data = { schema: 1, rev, tasks: tasks.slice(0, 250) };
        const save = { data, rev, deviceId: 'phone', deviceLabel: 'iPhone', force: true };
        await ask(asking, 'PUT', '/api/state', JSON.stringify(save));
        saves.push(performance.now() - begun);
      }
      return { all: performance.now() - from, saves };
    }, service.url);
  } finally {
    // By now withServer has stopped the server, so the push service goes only after the one that
    // sends to it.
    service.stop();
  }
}

let once: Promise<Rush> | undefined;
/**
 * Both benches read one rush, and whichever runs first starts it. The promise is kept rather than
 * its result, so a call that comes meanwhile waits for the same rush, and a failure reaches both.
 */
const rushed = () => (once ??= rush());

export const benches: Bench[] = [
  { name: '1,000 pushes due at once have left', under: 5000, run: async () => [(await rushed()).all] },
  { name: 'a save meanwhile', under: 40, at: 0.95, run: async () => (await rushed()).saves },
];
