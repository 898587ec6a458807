// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { dayAt } from '../base/days.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { openDetail, refreshInsights, scoresHTML } from './scores.ts';

/**
 * Stands in for fetch in both tests; each starts with it reset, so call counts and the last call
 * belong to that test alone.
 */
const asked = vi.fn();
/**
 * The same Response comes back for each call and its body can be read only once, so a test that
 * reaches the server twice needs a second answer.
 */
const answer = (status: number, body: unknown) =>
  asked.mockResolvedValue(new Response(JSON.stringify(body), { status }));
const button = () => document.body.querySelector('button') as HTMLButtonElement;
const stats = () => JSON.parse(asked.mock.lastCall?.[1].body).stats;

// The order matters: scoresHTML reads the state, so the page is built after the defaults are back.
// Without a token refreshInsights would leave before asking.
beforeEach(() => {
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  vi.stubGlobal('fetch', asked.mockReset());
  localStorage.setItem('tolvek.token', 't');
  replaceState(clone(DEFAULTS));
  document.body.innerHTML = `<main id="main"></main><div id="overlays"></div>${scoresHTML()}`;
});

test('what the model said is held to its limits, kept, and read in full', async () => {
  // Ninety minutes that ended at ten began at half past eight: 30 fall in hour 8 and 60 in hour 9.
  S.log = [{ at: dayAt('2026-06-18', 10).getTime(), mins: 90 }];
  const scores = Array.from({ length: 8 }, () => ({ label: 'x'.repeat(40), score: 140, note: '<b>why</b>' }));
  answer(200, { summary: 'Good.', scores, boosts: [{ title: 'Start early' }, 'x'] });
  await refreshInsights(button());
  expect(stats()).toMatchObject({
    bestTimeOfDay: 'morning',
    minutesByHour: { 8: 30, 9: 60 },
    bestHours: { from: 8, to: 10, shareOfAllFocus: 100 },
    avgWeeklyMinutes: 90,
  });
  expect(S.aiInsights).toMatchObject({ summary: 'Good.', boosts: [{ title: 'Start early', why: '' }] });
  // Eight scores came and six are kept, with labels cut from 40 characters to 28 and 140 brought
  // down to 100.
  expect(S.aiInsights?.scores).toHaveLength(6);
  expect(S.aiInsights?.scores[0]).toEqual({ label: 'x'.repeat(28), score: 100, note: '<b>why</b>' });
  openDetail('boost', 3);
  expect(document.getElementById('detsheet')).toBeNull();
  openDetail('score', 0);
  // The tags show up in textContent only because they were escaped; parsed as markup, they would
  // be missing here.
  expect(document.getElementById('detsheet')?.textContent).toContain('100 out of 100<b>why</b>');
});

test('a refusal leaves the button, another try and what was kept', async () => {
  answer(503, { error: 'Not just now.', code: 'off' });
  await refreshInsights(button());
  expect([button().disabled, button().textContent, S.aiInsights]).toEqual([false, 'Try again', undefined]);
  S.aiOff = true;
  await refreshInsights(button());
  // Still the one call from before: the switch stops the second try ahead of any request.
  expect(asked).toHaveBeenCalledTimes(1);
  expect(scoresHTML()).toContain('switched off in Settings');
});
