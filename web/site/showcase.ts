// A harbour at full growth, for pages without an account: an ordinary account state, from which the application's own
// modules work out the picture.
import { addDayStr, dayAt, todayStr } from '../app/base/days.ts';
import { HOMES } from '../app/core/records/shop.ts';
import { clone, DEFAULTS, type State } from '../app/core/state.ts';
import { RANKS } from '../app/rewards/ranks.ts';

export interface Shown {
  /** Houses that stand, 1 to 5. */
  built: number;
  /** Today's sittings, a lit window each. */
  lights: number;
  /** The rank's place, from 0: how far the lighthouse reaches. */
  reach: number;
}

export const FULL: Shown = { built: 5, lights: 13, reach: 5 };

const MOMENTUM = 14;
const DAYS = 30;

export function showcase({ built, lights, reach }: Shown): State {
  const today = todayStr();
  const back = (days: number) => addDayStr(today, -days);
  const days = (count: number) => Array.from({ length: count }, (_, i) => back(i));
  const { memory } = clone(DEFAULTS);
  return {
    ...clone(DEFAULTS),
    owned: HOMES.slice(1, built).map(({ id }) => id),
    dayCount: { date: today, n: lights },
    startDays: days(MOMENTUM),
    // None today: what is lit is said above.
    log: days(DAYS + 1)
      .slice(1)
      .map((day) => ({ at: dayAt(day, 9).getTime(), mins: 25 })),
    memory: { ...memory, focusMin: (RANKS[reach]?.hours ?? 0) * 60 },
    crossings: [1, 2, 3, 4],
    equipped: {
      ...DEFAULTS.equipped,
      boat: 'ketch',
      jetty: ['lanterns', 'flag', 'crates'],
      paint: 'ochre',
    },
    discovery: { date: today },
    cueSound: false,
  } as unknown as State;
}
