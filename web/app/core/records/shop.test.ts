/*
 * Checks the coin prices, the balance counted from them, and which worn pieces and colours survive
 * cleaning.
 */
import { expect, test } from 'vitest';
import { LIFE_COST } from './life.ts';
import { lifeEquipClean } from './reward.ts';
import { balance, SHOP, shopCost } from './shop.ts';

test('everything that can be owned has its price', () => {
  // Decor is priced by its home: dc_rug is 130 × 1.6 = 208 and dc_studio 1100 × 5.2 = 5720. An
  // unknown id costs 0.
  const prices = {
    dc_rug: 208,
    dc_studio: 5720,
    h_house: 7000,
    th_tide: 450,
    ti_anchored: 0,
    hj_crates: 80,
    lx_garden2: 1400,
    lf_shrub: 60,
    lf_bench_slate: 120,
    // A base that comes in finishes is owned by its finishes.
    lf_bench: 0,
    tx_sand: 500,
    from_tomorrow: 0,
  };
  expect(Object.fromEntries(Object.keys(prices).map((id) => [id, shopCost(id)]))).toEqual(prices);
  expect(LIFE_COST.size).toBe(446);
  // The price map is keyed by id, so a repeated id would silently take the later price.
  const ids = Object.values(SHOP).flatMap((items) => items.map((item) => item.id));
  expect(new Set(ids).size).toBe(ids.length);
});

test('the balance is what was earned less what is owned, and never below nothing', () => {
  // 500 − (120 + 220) leaves 160; 200 − 208 stops at 0; null owns nothing.
  expect([balance(500, ['th_coral', 'hb_skiff']), balance(200, ['dc_rug']), balance(90, null)]).toEqual([
    160, 0, 90,
  ]);
});

test('only words that can be drawn are worn', () => {
  const worn = {
    bench: 'navy',
    pool: '-',
    Bench: 'navy',
    sofa: 'Navy',
    tv: 'abcdefghijk',
    abcdefghijklmnopq: 'navy',
  };
  expect(lifeEquipClean(worn)).toEqual({ bench: 'navy', pool: '-' });
  expect(lifeEquipClean([['bench', 'navy']])).toEqual({});
});
