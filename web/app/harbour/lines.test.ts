// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { sky } from '../../lib/sky.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import {
  ghostLineText,
  harbourCornerHTML,
  momentumLine,
  nowHeadline,
  QUOTE_COUNT,
  quoteOfVisit,
} from './lines.ts';

// Only `Date` is faked, so timers still run. The month counts from 0, which makes this 16 June
// 2026, a Tuesday, as the headlines below expect.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 5, 16, 10), toFake: ['Date'] });
  localStorage.clear();
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_SKY = sky;
  globalThis.TOLVEK_FLAG = () => true;
});

// Has to run before anything else here asks for a line: the choice is held in the module, and
// neither clearing the storage nor replacing the state resets it.
test('one line a visit, and none of the last ones', () => {
  const last = Array.from({ length: 24 }, (_, i) => i + 3);
  // The first three are no valid numbers and must be dropped. The rest are 3 to 26, so the choice
  // falls among 1, 2 and 27 to 32; storing it pushes out the 3.
  const kept = [0, QUOTE_COUNT + 1, 'x', ...last];
  localStorage.setItem('tolvek.device.v1', JSON.stringify({ quoteSeen: kept }));
  const line = quoteOfVisit();
  expect(last).not.toContain(line);
  expect(quoteOfVisit()).toBe(line);
  expect(JSON.parse(localStorage.getItem('tolvek.device.v1') ?? '').quoteSeen).toEqual([
    ...last.slice(1),
    line,
  ]);
});

test('the harbour is said in words, from the picture’s own reading', () => {
  expect(nowHeadline()).toBe('Tuesday. No lights yet.');
  S.dayCount = { date: '2026-06-16', n: 20 };
  S.startDays = ['2026-06-16', '2026-06-15'];
  expect(nowHeadline()).toBe('Tuesday. <span class="num">2</span> lights so far.');
  expect(momentumLine()).toBe('Momentum: 2 days with a start in the last 14.');
  expect(ghostLineText()).toBe('The next house stands after 3 more days with a session.');
  const corner = document.createElement('div');
  corner.innerHTML = harbourCornerHTML();
  // Season, momentum and next house; the discovery line is empty and filtered out.
  expect(corner.querySelectorAll('div p')).toHaveLength(3);
  S.rewardsHidden = true;
  expect(nowHeadline()).toBe('Tuesday. <span class="num">2</span> sessions so far.');
  corner.innerHTML = harbourCornerHTML();
  // Hiding rewards removes the lines but leaves the quote.
  expect([corner.querySelector('div'), corner.querySelector('blockquote') === null]).toEqual([null, false]);
});
