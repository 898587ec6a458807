// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { sky } from '../../lib/sky.ts';

let lines: typeof import('./lines.ts');
let state: typeof import('../core/state.ts');
const seen = () => JSON.parse(localStorage.getItem('tolvek.device.v1') ?? '{}').quoteSeen as number[];

/** A new page load. */
async function visit() {
  vi.resetModules();
  await import('../../lib/i18n.ts');
  await import('../../locales/en/index.ts');
  state = await import('../core/state.ts');
  lines = await import('./lines.ts');
}

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date(2026, 5, 16, 10), toFake: ['Date'] });
  localStorage.clear();
  globalThis.TOLVEK_SKY = sky;
  globalThis.TOLVEK_FLAG = () => true;
  await visit();
});

test('one line a visit, and none comes back soon', async () => {
  localStorage.setItem('tolvek.device.v1', JSON.stringify({ quoteSeen: [0, 33, 'x', 5, 5] }));
  expect([lines.quoteOfVisit(), lines.quoteOfVisit()]).toEqual([seen().at(-1), seen().at(-1)]);
  expect(seen().slice(0, 2)).toEqual([5, 5]);
  const full = Array.from({ length: 24 }, (_, i) => i + 1);
  localStorage.setItem('tolvek.device.v1', JSON.stringify({ quoteSeen: full }));
  await visit();
  expect(lines.quoteOfVisit()).toBeGreaterThan(24);
  expect(seen()).toEqual([...full.slice(1), lines.quoteOfVisit()]);
});

test('the harbour is said in words, from the picture’s own reading', () => {
  expect(lines.nowHeadline()).toBe('Tuesday. No lights yet.');
  state.S.dayCount = { date: '2026-06-16', n: 20 };
  state.S.startDays = ['2026-06-16', '2026-06-15'];
  expect(lines.nowHeadline()).toBe('Tuesday. <span class="num">2</span> lights so far.');
  expect(lines.momentumLine()).toBe('Momentum: 2 days with a start in the last 14.');
  expect(lines.ghostLineText()).toBe('The next house stands after 3 more days with a session.');
  const corner = document.createElement('div');
  corner.innerHTML = lines.harbourCornerHTML();
  expect(corner.querySelectorAll('div p')).toHaveLength(3);
  state.S.rewardsHidden = true;
  expect(lines.nowHeadline()).toBe('Tuesday. <span class="num">2</span> sessions so far.');
  corner.innerHTML = lines.harbourCornerHTML();
  expect(corner.querySelector('div')).toBeNull();
});
