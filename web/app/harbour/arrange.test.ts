// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayAt } from '../base/days.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import {
  arrangeDrag,
  arrangeMirror,
  arrangeMove,
  arrangeReset,
  arrangeShow,
  openArrange,
} from './arrange.ts';

const sheet = () => document.getElementById('arrangesheet');
const layout = () => S.harbour?.layout;

// `openArrange` comes last because it draws from the state and the page set up above it. The
// defaults are cloned so that what one test moves doesn't reach the next.
beforeEach(() => {
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  globalThis.TOLVEK_FLAG = () => true;
  replaceState(clone(DEFAULTS));
  openArrange();
});

// The house goes 48 and then five times 8, which would be 88, and is held at 80. The layout must
// contain only the two things that were really changed.
test('things move by steps, are held on the shore and turned, put away and brought back', () => {
  expect(sheet()?.querySelectorAll('li')).toHaveLength(2);
  arrangeMove('h_room', 48);
  for (let n = 0; n < 5; n++) arrangeMove('h_room', 8);
  arrangeMirror('boat');
  arrangeShow('boat', false);
  // A house that isn't built yet, and one that nobody knows.
  arrangeMove('h_manor', 8);
  // Every plain object inherits a `constructor`, so looking this id up in the layout would find
  // something. The check against the list of ids has to turn it away first.
  arrangeMove('constructor', 8);
  expect(layout()).toEqual({
    h_room: { dx: 80, flip: false, hidden: false },
    boat: { dx: 0, flip: true, hidden: true },
  });
  expect(sheet()?.textContent).toContain('Bring back');
  expect(sheet()?.querySelector('[data-hidden]')).not.toBeNull();
  arrangeReset();
  expect(layout()).toEqual({});
});

test.each([
  ['off', '[data-move=boat]'],
  ['harbour', '[data-boat]'],
])('a drag moves by what it covered of the picture (skin %s)', (skin, thing) => {
  document.documentElement.dataset['skin'] = skin;
  arrangeReset();
  const picture = sheet()!.querySelector<SVGElement>('.harbour-svg')!;
  // The scale becomes 2 with this width, so ten pixels of the pointer count as twenty in the
  // picture.
  picture.getBoundingClientRect = () => ({ width: 196.5 }) as DOMRect;
  const boat = picture.querySelector(thing)!;
  const drag = (to: number) => {
    const down = new PointerEvent('pointerdown', { clientX: 100, bubbles: true });
    // The event is handed straight to `arrangeDrag` and never dispatched, so nobody else would set
    // its target.
    Object.defineProperty(down, 'target', { value: boat });
    arrangeDrag(down);
    picture.dispatchEvent(new PointerEvent('pointermove', { clientX: to }));
    expect(boat.getAttribute('transform')).toContain(`translate(${((to - 100) * 2).toFixed(1)} 0)`);
    picture.dispatchEvent(new PointerEvent('pointerup'));
  };
  // A press that ends where it began must leave no entry in the layout.
  drag(100);
  expect(layout()?.['boat']).toBeUndefined();
  drag(110);
  expect(layout()?.['boat']?.dx).toBe(20);
});
