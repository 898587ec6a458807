// Texts on screen: a repaint asks for hundreds, so each should cost less than a microsecond.
import '../../web/lib/brand.ts';
import '../../web/lib/i18n.ts';
import '../../web/locales/en/index.ts';
import { plural, t, tHtml } from '../../web/app/base/words.ts';
import { type Bench, times } from '../timing.ts';

const TIMES = 10_000;
/**
 * Exactly four keys: `i & 3` below runs through 0, 1, 2, 3 and begins again, so a fifth would
 * never be asked for.
 */
const KEYS = ['buttons.start', 'common.today', 'v2.weather.note', 'nav.now'] as const;
const name = 'Read chapter four';

/**
 * The lengths are summed so that every text is used and the engine cannot drop the calls as idle
 * work. A sum of 0 throws, because a lookup that finds nothing would look fast.
 */
function looked(what: string, look: (i: number) => string): Bench {
  return {
    name: `${TIMES} times ${what}`,
    under: 10,
    run: () =>
      times(50, () => {
        let length = 0;
        for (let i = 0; i < TIMES; i++) length += look(i).length;
        if (!length) throw new Error('No text came back.');
      }),
  };
}

export const benches: Bench[] = [
  looked('t', (i) => t(KEYS[i & 3] as (typeof KEYS)[number])),
  looked('t with a value', () => t('messages.noted', { name })),
  looked('tHtml with two values', (i) => tHtml('setup.acct.count', { n: i, total: 9 })),
  looked('plural', (i) => plural('v2.tide.sub', i % 7)),
];
