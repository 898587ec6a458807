// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';

// Checks the public showcase harbour under a fixed clock: full growth, the same after midnight,
// then a smaller one.
vi.useFakeTimers({ now: new Date(2026, 5, 15, 13) });
const on = ['harbour', 'momentum', 'ghostObject', 'discovery', 'crossings', 'weeklyRhythm'];
globalThis.TOLVEK_FLAG = (name) => on.includes(name);
// Rain is stored so that the expected clear sky proves the showcase ignores local weather.
localStorage.setItem('tolvek.weather.v1', JSON.stringify({ kind: 'rain', at: Date.now() }));
/**
 * Imported after the setup, since the module builds its showcase while loading; a static import
 * would run first.
 */
const { TOLVEK_HARBOUR: harbour } = await import('./harbour.ts');

test('the showcase is a harbour at full growth, also tomorrow, and a page can show a smaller one', () => {
  const full = {
    built: 5,
    capacity: 13,
    lights: 13,
    earned: 13,
    reach: 5,
    momentum: 14,
    shown: 30,
    next: null,
  };
  expect(harbour.harbourState()).toMatchObject({ ...full, weather: 'clear' });
  const page = document.createElement('div');
  const draw = () => {
    page.innerHTML = harbour.harbourScene();
    return [page.querySelectorAll('[data-crossing]').length, page.querySelectorAll('[data-variant]').length];
  };
  const [buoys, dressed] = draw();
  expect(buoys).toBe(4);
  expect(dressed).toBe(2);
  // Five past midnight, so the next call must rebuild the showcase for a new day.
  vi.setSystemTime(new Date(2026, 5, 16, 0, 5));
  expect(harbour.harbourState()).toMatchObject(full);

  harbour.setState({ built: 2, lights: 3, reach: 1 });
  expect(harbour.state()).toEqual({ built: 2, lights: 3, reach: 1 });
  expect(harbour.harbourState()).toMatchObject({ built: 5, lights: 3, reach: 1 });
  // Without an argument nothing is reset, so lights stays 3.
  harbour.setState();
  expect(harbour.state().lights).toBe(3);
});
