// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { calmOn } from '../core/calm.ts';
import { dev, setDev } from '../core/device.ts';
import { calmEnd, calmStart, calmUntil, paintCalm } from './calm.ts';

/**
 * A copy, because the dataset itself changes with the page.
 */
const marks = () => ({ ...document.documentElement.dataset });

beforeEach(() => {
  // Ten past eleven at night, so that the two hours end after midnight, at 01:10.
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 23, 10) });
  localStorage.clear();
});
afterEach(() => {
  delete (globalThis as { TOLVEK_FLAG?: unknown }).TOLVEK_FLAG;
  vi.useRealTimers();
});

test('a device that keeps still by choice stays so afterwards', () => {
  setDev({ motion: 'still' });
  calmStart();
  expect([calmUntil(), marks()]).toEqual(['01:10', { calm: 'on', motion: 'still' }]);
  calmEnd();
  expect(marks()).toEqual({ motion: 'still' });
  setDev({ motion: 'full' });
  calmStart();
  // calmMotion appears only where calm itself brought the stillness; above, the device was still
  // already and has no such mark.
  expect(marks()).toMatchObject({ motion: 'still', calmMotion: '1' });
  // One millisecond past the end. The timer only asks for a render, so the marks are painted by
  // hand.
  vi.advanceTimersByTime(2 * 3_600_000 + 1);
  paintCalm();
  expect([calmOn(), marks()]).toEqual([false, {}]);
});

test('a damaged record, or a clock set back by days, is no calm period', () => {
  // An end a whole day ahead lies further off than a calm period can last.
  for (const calm of ['on', {}, { until: '9' }, { until: Date.now() + 86_400_000 }, 7]) {
    setDev({ calm: calm as never });
    expect(calmOn()).toBe(false);
  }
});

test('the demonstration leaves the device as it is', () => {
  globalThis.TOLVEK_FLAG = () => true;
  localStorage.setItem('tolvek.demo', '1');
  history.replaceState(null, '', '?demo=1');
  calmStart();
  // Calm is on, yet nothing was written to the device's record.
  expect([calmOn(), dev().calm]).toEqual([true, undefined]);
  calmEnd();
  history.replaceState(null, '', '/');
});
