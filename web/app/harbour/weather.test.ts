// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';

const MIN = 60_000;
/**
 * Loaded afresh for each test, because weather.ts keeps its record, its asking flag and the time
 * of its last request in module variables.
 */
let weather: typeof import('./weather.ts');
let state: typeof import('../core/state.ts');
let ask: ReturnType<typeof vi.fn>;
let render: ReturnType<typeof vi.fn>;

const answers = (answer: unknown) => ask.mockImplementation(async () => ({ json: async () => answer }));
const asked = () => ask.mock.calls.map(([address]) => String(address));

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date(2026, 5, 15, 12) });
  vi.resetModules();
  localStorage.clear();
  ask = vi.fn();
  render = vi.fn();
  vi.stubGlobal('fetch', ask);
  vi.stubGlobal('TOLVEK_CLOCK', { zone: 'America/Argentina/Buenos_Aires' });
  // repaintSky draws only while a .harbour or .room is on the page.
  document.body.innerHTML = '<div class="harbour"></div>';
  state = await import('../core/state.ts');
  weather = await import('./weather.ts');
  // Imported after the reset, so this is the very board that the fresh weather.ts draws through.
  Object.assign((await import('../base/board.ts')).board, { render });
  // "soon" is no instant, so the record holds null for the sunset.
  answers({ ok: true, kind: 'rain', rise: 1_000, set: 'soon' });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
  delete (board as { render?: unknown }).render;
});

test('asks for a place at most once in half an hour, and draws only what changed', async () => {
  expect(await weather.refreshWeather()).toBe(true);
  expect(asked()).toEqual(['/api/weather?place=&tz=Buenos+Aires']);
  expect(weather.harbourWeather()).toEqual({ kind: 'rain', rise: 1_000, set: null });
  // An answer 29 minutes old is still fresh; at exactly 30 it no longer is, and the next call
  // asks.
  vi.advanceTimersByTime(29 * MIN);
  expect(await weather.refreshWeather()).toBe(false);
  vi.advanceTimersByTime(MIN);
  expect(await weather.refreshWeather()).toBe(true);
  // Two requests but one drawing: the second answer has the same kind, place and sunrise as the
  // first.
  expect([ask.mock.calls.length, render.mock.calls.length]).toEqual([2, 1]);
});

test('an answer that makes no sense keeps the old one, for six hours', async () => {
  await weather.refreshWeather();
  // An unknown kind, an `ok` that isn't exactly true, and no record at all. Forced, since
  // otherwise the fresh answer would stop the request.
  for (const odd of [{ ok: true, kind: 'hail' }, { ok: 1, kind: 'snow' }, null]) {
    answers(odd);
    expect(await weather.refreshWeather(true)).toBe(false);
  }
  ask.mockRejectedValue(new Error('offline'));
  expect(await weather.refreshWeather(true)).toBe(false);
  expect(weather.harbourWeather()?.kind).toBe('rain');
  // The age has to be under six hours, so at exactly 360 minutes the record counts for nothing.
  vi.advanceTimersByTime(360 * MIN);
  expect(weather.harbourWeather()).toBeNull();
});

test('switched off it forgets, and drops the answer that was under way', async () => {
  // Holds the pending request's resolver, so that the answer can land after the switch.
  let land = (_: unknown) => {};
  ask.mockImplementation(() => new Promise((resolve) => (land = resolve)));
  const under = weather.refreshWeather();
  weather.setWeather(false);
  land({ json: async () => ({ ok: true, kind: 'snow' }) });
  expect(await under).toBe(false);
  expect([weather.harbourWeather(), localStorage.getItem(weather.WX_KEY)]).toEqual([null, null]);
  expect(await weather.refreshWeather(true)).toBe(false);
  expect(ask).toHaveBeenCalledTimes(1);
});

test('a sky is not drawn over typing or a running session', async () => {
  weather.repaintSky();
  expect(render).toHaveBeenCalledTimes(1);
  // From here each call meets one obstacle: a focused field, a running session, then a page
  // without a harbour. The count stays at the first drawing.
  document.body.insertAdjacentHTML('beforeend', '<input>');
  document.querySelector('input')?.focus();
  weather.repaintSky();
  document.querySelector('input')?.remove();
  state.S.activeSess = { taskId: 'a' } as never;
  weather.repaintSky();
  state.S.activeSess = null;
  document.body.innerHTML = '<p></p>';
  weather.repaintSky();
  expect(render).toHaveBeenCalledTimes(1);
});
