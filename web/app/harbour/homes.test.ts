// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { recountCoins } from '../core/coins.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { homeHTML, homeShopHTML, moveHome } from './home-card.ts';
import { currentHome, decorFor, moveStatus } from './homes.ts';

/**
 * Checks when a move is allowed, what it costs and what the home card and the shop say about it.
 * Every case sets up its own account first. These are the first home's pieces, so all five
 * together meet its furnishing need.
 */
const ROOM = ['dc_lights', 'dc_guitar', 'dc_mug', 'dc_clock', 'dc_cushion'];

/** So many of the room's pieces, minutes of focus, and coins left after paying for what is owned. */
function account(pieces: number, focusMin: number, coins: number): void {
  replaceState(clone(DEFAULTS));
  S.owned = ROOM.slice(0, pieces);
  S.memory.focusMin = focusMin;
  S.earned = 1e6;
  // A million minus the balance is what the owned pieces cost. Adding the coins wanted leaves
  // exactly that many after the second count.
  S.earned = 1e6 - recountCoins() + coins;
  recountCoins();
}

beforeEach(() => {
  // The page is redrawn on a timer after a move. No test moves the clock on, so that drawing never
  // runs here.
  vi.useFakeTimers();
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
});
afterEach(() => vi.useRealTimers());

// In the second row furnishing stands at 60%, coins at 50% and hours at 48%, which gives the
// order. In the third, one minute and one coin short still leave both needs open.
test.each([
  ['nothing yet', [0, 0, 0], ['furnish', 'hours', 'coins']],
  ['the nearest first', [3, 12 * 60, 450], ['furnish', 'coins', 'hours']],
  ['almost counts as open', [5, 25 * 60 - 1, 899], ['coins', 'hours']],
  ['everything', [5, 25 * 60, 900], []],
] as const)('%s', (_, [pieces, minutes, coins], open) => {
  account(pieces, minutes, coins);
  const status = moveStatus();
  expect([status.open.map((need) => need.id), status.can]).toEqual([open, !open.length]);
});

test('moving costs the home, pays in experience and keeps what is left behind', () => {
  account(5, 1500, 950);
  expect(homeHTML()).toContain('Move in: A studio');
  moveHome();
  // The studio takes 900 of the 950 coins and joins the five pieces, which stay owned.
  expect([currentHome().id, S.coins, S.xp, S.owned.length]).toEqual(['h_studio', 50, 120, 6]);
  expect(decorFor('h_studio')).toHaveLength(4);
  moveHome();
  expect(S.owned).toHaveLength(6);
});

test('the shop says what is missing, and nothing above the last home', () => {
  account(5, 0, 0);
  const shop = homeShopHTML((piece) => piece.id as never);
  expect(shop).toContain('dc_lightsdc_guitar');
  expect(shop).toContain('A studio is next. More focused hours, more coins, and it is yours.');
  expect(shop).toContain('After that: a flat, a house and a manor.');
  // Owning a higher home is enough to live there; the ones below it need not be owned.
  S.owned = ['h_house'];
  expect(moveStatus().next?.id).toBe('h_manor');
  S.owned = ['h_manor'];
  expect([moveStatus().done, homeShopHTML(() => '' as never).includes('notice')]).toEqual([true, false]);
});
