// What is over is taken out of the store, each hour, and what was deleted out of its files, each minute: nothing is kept
// for longer than it is needed.
import type { Services } from './services.ts';
import { UNUSED_MS } from './tokens.ts';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** Which rows go, and how old they have become by then. */
const OVER: [where: string, ms: number][] = [
  ['token where used_at < ?', UNUSED_MS],
  ['mail_key where ends_at < ?', 0],
  ['past_name where free_at < ?', 0],
  ['sitting where start_at < ?', 60 * DAY],
  ['plan where at < ?', 14 * DAY],
  ['report where at < ?', 365 * DAY],
  ['event where at < ?', 180 * DAY],
  ['access_request where asked_at < ?', 365 * DAY],
  ['chat_message where at < ?', 365 * DAY],
  ['past_block where to_at < ?', 365 * DAY],
  ['buddy_no where at < ?', 30 * DAY],
  // A key stays for as long as there is something it opens.
  [
    `chat_grant where ? > 0 and epoch < (select epoch from chat where id = chat)
     and not exists (select 1 from chat_message as m where m.chat = chat_grant.chat and m.epoch = chat_grant.epoch)`,
    0,
  ],
  ['session_check where asked_at < ?', DAY],
  ['notice where at < ?', 180 * DAY],
  ['inbox where at < ?', 60 * DAY],
  ['challenge where ends_at < ?', 90 * DAY],
  ['photo_read where at < ?', 7 * DAY],
  // By then every device has seen the end.
  ['plan where ended_at < ?', DAY],
];

export function keepTidy({ clock, store, limits }: Services): void {
  let next = clock.now();
  let emptied = next;
  clock.on({
    at: () => (store.isLogged ? emptied + MINUTE : null),
    run: (now) => {
      emptied = now;
      store.emptyLog();
    },
  });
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
