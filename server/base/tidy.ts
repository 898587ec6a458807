// What is over is taken out of the store, each hour: nothing is kept for longer than it is needed.
import type { Services } from './services.ts';
import { UNUSED_MS } from './tokens.ts';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;

/** Which rows go, and how old they have become by then. */
const OVER: [where: string, ms: number][] = [
  ['token where used_at < ?', UNUSED_MS],
  ['mail_key where ends_at < ?', 0],
  ['past_name where free_at < ?', 0],
  ['sitting where start_at < ?', 60 * DAY],
  ['plan where at < ?', 14 * DAY],
  ['report where at < ?', 365 * DAY],
  // By then every device has seen the end.
  ['plan where ended_at < ?', DAY],
];

export function tidyHourly({ clock, store, limits }: Services): void {
  let next = clock.now();
  clock.on({
    at: () => next,
    run: (now) => {
      next = now + HOUR;
      store.writeNow(() => {
        for (const [where, ms] of OVER) store.run(`delete from ${where}`, now - ms);
      });
      limits.forgetFull();
    },
  });
}
