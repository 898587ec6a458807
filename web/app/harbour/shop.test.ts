// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayAt } from '../base/days.ts';
import { HOMES } from '../core/records/shop.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { applyTheme } from '../rewards/themes.ts';
import { buy, equip, openShop, shopShow } from './shop.ts';

/**
 * Text of neighbouring elements runs together without spaces, hence expectations such as `A proper
 * rug208`.
 */
const sheet = () => document.getElementById('shopsheet')?.textContent ?? '';
/**
 * A label for screen readers goes before the visible text. If nothing matches the result is
 * undefined, so a missing button cannot pass for a disabled one.
 */
const button = (label: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('#shopsheet button')].find((b) =>
    (b.getAttribute('aria-label') ?? b.textContent)?.startsWith(label),
  );
const rich = (coins: number) => {
  S.earned = coins;
  S.coins = coins;
};

beforeEach(() => {
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  globalThis.TOLVEK_FLAG = () => true;
  replaceState(clone(DEFAULTS));
  // The accent sits on the root element, which the new body does not replace, so the theme of the
  // test before has to be taken off.
  applyTheme(null);
});

test('a theme is worn as soon as it is bought, and the way back stays', () => {
  rich(119);
  openShop('look');
  expect(button('Buy Coral')?.disabled).toBe(true);
  buy('th_coral', 'theme');
  expect(S.owned).toEqual([]);
  rich(130);
  // The first purchase takes 120 of the 130 coins. The second must neither charge again nor add a
  // second entry.
  buy('th_coral', 'theme');
  buy('th_coral', 'theme');
  expect([S.owned, S.coins, S.equipped.theme, document.documentElement.dataset['accent']]).toEqual([
    ['th_coral'],
    10,
    'coral',
    'coral',
  ]);
  expect(sheet()).toMatch(/TolvekWear.*Coral themeActive/s);
  equip(null, 'theme');
  expect(document.documentElement.dataset['accent']).toBeUndefined();
  applyTheme('amber');
  // Every plain object inherits a `constructor`, so a lookup that accepts inherited keys would
  // take this for a theme.
  applyTheme('constructor');
  expect(document.documentElement.dataset['accent']).toBeUndefined();
});

test('one boat at the mooring, any number of things on the jetty', () => {
  S.owned = ['hb_skiff', 'hb_ketch', 'hj_flag', 'hj_lanterns'];
  // Equipping again takes a thing off: the flag goes up and comes down, leaving the lanterns. The
  // ketch replaces the skiff, and the red paint, which is not owned, changes nothing.
  for (const id of ['hb_skiff', 'hb_ketch', 'hj_flag', 'hj_lanterns', 'hj_flag', 'hp_red'])
    equip(id, 'harbour');
  expect(S.equipped).toMatchObject({ boat: 'ketch', jetty: ['lanterns'] });
  expect(S.equipped.paint ?? null).toBeNull();
  equip('hb_ketch', 'harbour');
  expect(S.equipped.boat).toBeNull();
});

test('what a home asks for is sold in it, at its price', () => {
  S.owned = [HOMES[1]!.id];
  S.earned = 900 + 208;
  // One coin short of 208, so the first attempt must leave only the home in `owned`.
  S.coins = 207;
  openShop();
  shopShow('home');
  expect(sheet()).toMatch(/For your studio.*A proper rug208/s);
  buy('dc_rug', 'decor');
  expect(S.owned).toHaveLength(1);
  S.coins = 208;
  buy('dc_rug', 'decor');
  expect([S.owned, S.coins]).toEqual([['h_studio', 'dc_rug'], 0]);
});

test('what waits for a rank says so, and what is granted is never for sale', () => {
  rich(5000);
  openShop('look');
  expect(sheet()).toContain('The ReturnerAt Carrying');
  expect(sheet()).not.toContain('Anchored');
  // Coins are plentiful here, so only the rank and the missing offer can stop these two.
  buy('ti_return', 'title');
  buy('ti_anchored', 'title');
  expect(S.owned).toEqual([]);
});
