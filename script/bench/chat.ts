// Opening what others have written, in a real browser.

import type { Bench } from '../timing.ts';
import { withPage } from './browser.ts';

const MESSAGES = 200;
const KEYS = 5;

const opened = () =>
  withPage(async (page, url) => {
    // The sealing and opening below need only the TOLVEK_E2E found on this page, so no screen of
    // the app is opened.
    await page.goto(`${url}/login.html`);
    return page.evaluate(
      async ([count, keys]) => {
        const e2e = globalThis.TOLVEK_E2E!;
        const { privateKey, pub } = await e2e.genIdentity();
        const made = Array.from({ length: keys }, () => e2e.newChatKey());
        const grants = await Promise.all(
          made.map((key, i) => e2e.sealGrant(key, pub, e2e.grantAad(1, i + 1, 2))),
        );
        // Keys take turns: message 7 is sealed with made[2], and its additional data names that
        // key as 3, counted from one. Opening has to pass the same numbers again.
        const sealed = await Promise.all(
          Array.from({ length: count }, (_, i) =>
            e2e.encryptText(
              made[i % keys]!,
              `A line of an ordinary length, number ${i}`,
              e2e.msgAad(1, (i % keys) + 1, 3),
            ),
          ),
        );
        const all: number[] = [];
        for (let turn = 0; turn < 40; turn++) {
          const from = performance.now();
          // Opening the grants counts towards the time as well, and comes first because each
          // message needs its key from them.
          const open = await Promise.all(
            grants.map((grant, i) => e2e.openGrant(grant, privateKey, e2e.grantAad(1, i + 1, 2))),
          );
          await Promise.all(
            sealed.map((text, i) => e2e.decryptText(open[i % keys]!, text, e2e.msgAad(1, (i % keys) + 1, 3))),
          );
          // The first ten turns only warm up, which leaves 30 measurements.
          if (turn >= 10) all.push(performance.now() - from);
        }
        return all;
      },
      [MESSAGES, KEYS] as const,
    );
  }, 0);

export const benches: Bench[] = [
  { name: `opening a chat of ${MESSAGES} messages under ${KEYS} keys`, under: 20, run: opened },
];
