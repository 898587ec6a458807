// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayAt } from '../base/days.ts';
import { HOMES, SHOP } from '../core/records/shop.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { nextRoomForecast } from '../progress/room.ts';
import { DECOR_ART, type DecorId } from './decor.ts';
import { decorShown, renderRoom } from './room.ts';

const ids = Object.keys(DECOR_ART) as DecorId[];

beforeEach(() => {
  // The sky in the windows and the forecast both depend on the present moment, so the clock stands
  // still at two in the afternoon.
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  // The tests write into S, even pushing onto its lists, so each one gets its own clone and
  // DEFAULTS stays as it was.
  replaceState(clone(DEFAULTS));
});

test.each([
  [29, 'A desk and your first plant', [], 0],
  [30, 'A lamp and a bookshelf', ['dc_plant'], 0],
  [300, 'A cat joins you', ['dc_plant', 'dc_shelf', 'dc_lamp'], 1],
  [1200, 'Your focus room', ['dc_rug', 'dc_plant', 'dc_shelf', 'dc_lamp', 'dc_cat'], 1],
])('after %i focused minutes', (minutes, next, standing, seas) => {
  S.memory.focusMin = minutes;
  document.body.innerHTML = renderRoom();
  // The tier is taken from the first digit of the picture's label. Without a label it becomes NaN,
  // which reaches no tier, so rows that expect furniture fail.
  const tier = Number(/\d/.exec(document.querySelector('svg')?.getAttribute('aria-label') ?? '')?.[0]);
  expect(document.body.textContent).toContain(next);
  expect(ids.filter((id) => decorShown(id, tier)).sort()).toEqual(standing.sort());
  // Opacity 0.55 tells the sea from the laptop's screen, which has the same fill at 0.5.
  expect(document.querySelectorAll('rect[fill="var(--tide)"][opacity="0.55"]')).toHaveLength(seas);
});

test('a room is full once its home is furnished as well', () => {
  S.memory.focusMin = 1200;
  expect(renderRoom()).not.toContain('Your room is full');
  S.owned = SHOP.decors.filter((piece) => piece.home === 'h_room').map((piece) => piece.id);
  expect(renderRoom()).toContain('Your room is full');
});

test('every piece for sale has its drawing, in every home', () => {
  expect(ids.sort()).toEqual(SHOP.decors.map((piece) => piece.id).sort());
  const plain = renderRoom();
  for (const home of HOMES) {
    // Homes add up from pass to pass, and `bare` is drawn anew for each. Focused time stays at its
    // default, below the first grant: a piece already granted would be in `bare` too, and adding
    // it would change nothing.
    S.owned = [...S.owned, home.id];
    const bare = renderRoom();
    for (const id of ids) {
      S.owned.push(id);
      expect(renderRoom(), id).not.toBe(bare);
      S.owned.pop();
    }
    expect(bare).not.toMatch(/NaN|undefined/);
  }
  expect(renderRoom()).not.toBe(plain);
});

test('what comes next, at the pace of these weeks', () => {
  expect(nextRoomForecast()).toEqual({ item: 'a desk and your first plant', days: null });
  S.log = [{ at: dayAt('2026-06-17', 10).getTime(), mins: 70 }];
  S.memory.focusMin = 70;
  expect(nextRoomForecast()).toEqual({ item: 'a lamp and a bookshelf', days: 5 });
  S.memory.focusMin = 1200;
  expect(nextRoomForecast()).toBeNull();
});
