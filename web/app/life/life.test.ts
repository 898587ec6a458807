// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { addDayStr, dayAt, todayStr } from '../base/days.ts';
import { setLockedBy } from '../core/lease.ts';
import { LIFE_BASES, LIFE_COST, LIFE_ORDER } from '../core/records/life.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { lifeArt } from './art.ts';
import { lifeHTML } from './block.ts';
import { lCar, lHull } from './kit.ts';
import { lifeFinish, lifeLevel } from './rules.ts';
import { lifeBackdrop, lifeSceneSVG } from './scene.ts';
import { lifeBuy, lifeWear, lifeZoneShopHTML, texWear } from './shop.ts';
import { floodCollect, floodDue } from './tide.ts';

const HOUR = 3_600_000;
/**
 * The balances are set, not added to, and leaving out hours puts the focus time back to 0, so a
 * second call in one test wipes what the first gave.
 */
const rich = (coins: number, hours = 0) => {
  S.earned = coins;
  S.coins = coins;
  S.memory.focusMin = hours * 60;
};
const bench = LIFE_BASES.find(({ id }) => id === 'bench')!;

// The clock stands still so that todayStr() and Date.now() agree on one day. DEFAULTS is cloned
// because the tests write into nested records such as S.memory, which would otherwise carry over.
beforeEach(() => {
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  globalThis.TOLVEK_FLAG = () => true;
  setLockedBy(null);
  replaceState(clone(DEFAULTS));
});

test('a lawn, and a navy bench on it, which is put away and brought back', () => {
  rich(420);
  // The level comes first: open() in the rules admits a thing only once its place has reached the
  // thing's level.
  lifeBuy('lx_garden1');
  lifeBuy('lf_bench_navy');
  expect([S.coins, lifeLevel('garden'), lifeFinish(bench)]).toEqual([0, 1, 'navy']);
  expect(lifeHTML()).toContain('A patch of lawn · 1 of 25');
  lifeWear('bench', 'navy');
  expect([lifeFinish(bench), S.equipped.life]).toEqual([null, { bench: '-' }]);
  lifeWear('bench', 'navy');
  expect(lifeFinish(bench)).toBe('navy');
  // Rose isn't owned, and lifeFinish picks among owned finishes alone, so navy goes on showing.
  lifeWear('bench', 'rose');
  expect(lifeFinish(bench)).toBe('navy');
  rich(1000);
  expect(lifeZoneShopHTML('marina')).toContain('Opens after 5 hr more of focus');
  expect(lifeZoneShopHTML('garden')).toContain('Navy · 120 each');
});

test('only what can be bought is bought, and once', () => {
  rich(1e6, 500);
  // With a million coins and 500 hours, neither price nor focus can be what refuses these. The
  // garden is still at level 0 here.
  const refused = [
    'lf_gazebo_navy',
    'lf_bench',
    'lx_constructor1',
    'tx_nothing',
    'lf_bench_gold',
    'dc_rug',
    '',
  ];
  for (const id of refused) lifeBuy(id);
  expect(S.owned).toEqual([]);
  // After level 1 only level 2 is next, so lx_garden3 is refused, and the repeats cost nothing
  // more.
  for (const id of ['lx_garden1', 'lx_garden3', 'lx_garden1', 'lf_shrub', 'lf_shrub', 'lf_hedge'])
    lifeBuy(id);
  expect(S.owned).toEqual(['lx_garden1', 'lf_shrub']);
  expect(S.coins).toBe(1e6 - 360);
  rich(1e6, 4);
  lifeBuy('lx_marina1');
  expect(lifeLevel('marina')).toBe(0);
  // 300 minutes are 5 full hours, just what the first marina level asks; the 4 hours before fell
  // short.
  S.memory.focusMin = 300;
  lifeBuy('lx_marina1');
  expect(lifeLevel('marina')).toBe(1);
});

test('a finish that nobody knows is no choice', () => {
  S.owned = ['lx_garden1', 'lf_bench_gold', 'lf_bench_teal'];
  // Gold is no known finish, even when owned, so the choice falls to the first owned one that is
  // known.
  S.equipped.life = { bench: 'gold', pool: 7 } as never;
  expect(lifeFinish(bench)).toBe('teal');
  expect(lifeZoneShopHTML('garden')).not.toContain('v2.');
});

test('a background is worn when it is bought, and taken off again', () => {
  rich(200);
  lifeBuy('tx_sand');
  expect(S.owned).toEqual([]);
  lifeBuy('tx_linen');
  const { dataset } = document.documentElement;
  expect([S.coins, S.equipped.tex, dataset['tex']]).toEqual([20, 'linen', 'linen']);
  texWear('linen');
  expect([S.equipped.tex, dataset['tex']]).toEqual([null, undefined]);
});

test('a car is as long as it says, and its outline closes', () => {
  // The top edge adds up to the length: 4 + 7 + 6 + 10 + 6 + 7 + 4 = 44.
  expect(lCar('c', 'd', 44, 12, 7, 10, [6, 6, 9])).toContain(
    'd="M-22 -7v-8q0-4 4-4h7l6 -9h10l6 9h7q4 0 4 4v8z"',
  );
  expect(lHull('c', 'd', 34, 8)).toContain('d="M-17 -8h34L12.92 0h-25.84z"');
});

test('everything has a drawing, in each of its finishes', () => {
  for (const base of LIFE_BASES) {
    // Plain objects inherit a "constructor", so a bare lookup by finish would find a function
    // instead of colours.
    const [coral, navy] = [lifeArt(base, 'constructor'), lifeArt(base, 'navy')];
    expect(coral, base.id).toMatch(/^<.*>$/);
    expect(coral + navy, base.id).not.toMatch(/NaN|undefined/);
    expect(coral !== navy, base.id).toBe(base.f);
  }
  S.owned = [...LIFE_COST.keys()];
  for (const place of LIFE_ORDER) expect(lifeSceneSVG(place)).not.toMatch(/NaN|undefined/);
  // These are the pier's posts: six of them mean that round(opened / 40) is 6.
  expect(lifeBackdrop('marina', 2).match(/width="4" height="16"/g)).toHaveLength(6);
});

test.each([
  [7, 24, 3],
  [14, 100, 10],
  [14, 3, 1],
  [14, 2, 0],
  [1, 48, 1],
  [0, 48, 0],
])('the tide: a start on %i days and %i hours away pay %i', (days, away, coins) => {
  S.startDays = Array.from({ length: days }, (_, i) => addDayStr(todayStr(), -i));
  S.lastSessionEnd = Date.now() - away * HOUR;
  expect(floodDue().coins).toBe(coins);
  expect([floodCollect(), floodCollect(), S.coins]).toEqual([coins, 0, coins]);
  if (!coins) expect(S.tideAt).toBe(0);
});

test('the tide waits for who is at work, and never began for who never was', () => {
  S.startDays = Array.from({ length: 14 }, (_, i) => addDayStr(todayStr(), -i));
  expect(floodCollect()).toBe(0);
  S.lastSessionEnd = Date.now() - 48 * HOUR;
  // Neither the lock nor the running session may use up the tide: the last call still pays all 10.
  setLockedBy('Phone');
  expect(floodCollect()).toBe(0);
  setLockedBy(null);
  S.activeSess = { startTs: Date.now() } as never;
  expect(floodCollect()).toBe(0);
  S.activeSess = null;
  expect(floodCollect()).toBe(10);
});
