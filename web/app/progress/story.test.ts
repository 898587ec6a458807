// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { addDayStr, dayAt } from '../base/days.ts';
import { html } from '../base/markup.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { crossingLine, crossingSettle, crossingWouldArrive } from './crossing.ts';
import { hourLines, progressStatsHTML, progressWeekHTML } from './lead.ts';
import { renderStory } from './story.ts';
import { weekKeyNow } from './week.ts';

/**
 * Leaves the markup in the document, so a test can query its elements after reading the words.
 */
const text = (markup: string): string => {
  document.body.innerHTML = markup;
  return document.body.textContent ?? '';
};
function screen(): string {
  document.body.innerHTML = '<main id="main"></main>';
  renderStory();
  return document.body.textContent ?? '';
}
/**
 * Writes to the log alone. The totals in S.memory don't follow, so a test that needs them sets
 * them itself.
 */
const sat = (day: string, mins: number) => S.log.push({ at: dayAt(day, 10).getTime(), mins });

beforeEach(() => {
  // A Thursday.
  vi.useFakeTimers({ now: dayAt('2026-06-18', 14) });
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
  // The board outlives a test, and replaceState doesn't reach it.
  delete board.progressHarbourHTML;
});

test.each([
  [0, [0, 1]],
  [20, [0, 1]],
  [180, [0, 1, 2, 3]],
  [420, [0, 2, 4, 6, 8]],
  [540, [0, 3, 6, 9]],
])('a longest day of %i minutes stands under lines at %j hours', (peak, lines) => {
  // The top line is never below the peak, and the steps widen to keep the lines few: 420 minutes
  // are 7 hours, which steps of 2 cover at 8.
  expect(hourLines(peak)).toEqual(lines);
});

test('a rise is said, a quiet week is an amount', () => {
  S.memory.focusMin = 744;
  sat('2026-06-09', 120);
  sat('2026-06-15', 180);
  // 180 minutes against 120 is half as much again. The 744 minutes of all time are shown as whole
  // hours.
  expect(text(progressStatsHTML())).toContain('Focus time12h+50% on last week');
  // Over the same stretch: the end of last week is still to come.
  sat('2026-06-12', 600);
  // The 600 minutes fell on Friday, and last week is counted only up to Thursday 14:00.
  expect(text(progressStatsHTML())).toContain('+50%');
  sat('2026-06-09', 300);
  // Last week now has 420 minutes by the same point. This week's 180 are fewer, so the amount is
  // given and no fall is named.
  expect(text(progressStatsHTML())).toContain('Focus time12h3h this week');
  vi.setSystemTime(dayAt('2026-06-15', 11));
  // Eleven hours into Monday weekPair isn't ready, and the same hours of last week hold nothing to
  // compare with.
  expect(text(progressStatsHTML())).toContain('3h this week');
});

test("a bar ends where its hours are, and only this week's count", () => {
  sat('2026-06-14', 500);
  sat('2026-06-15', 120);
  sat('2026-06-17', 150);
  expect(text(progressWeekHTML())).toContain('4.5h in all');
  const bars = [...document.querySelectorAll<HTMLElement>('.plot b')].map((bar) => bar.style.blockSize);
  // The longest day, 150 minutes, stands under a top line of 3 hours, so the bars are 120 / 180
  // and 150 / 180. Sunday the 14th belongs to the week before.
  expect(bars).toEqual(['66.67%', '0.00%', '83.33%', '0.00%', '0.00%', '0.00%', '0.00%']);
});

test('what was done, for somebody new and for somebody who has begun', () => {
  // Neighbouring elements run together in textContent: "Level 10 of 100" is "Level 1" followed by
  // "0 of 100".
  expect(screen()).toMatch(/0h this week.*0 this week.*0of 3.*0h in all.*0sessions finishedLevel 10 of 100/s);
  expect(document.querySelectorAll('.plot, .spark, .feed')).toHaveLength(4);
  S.memory = { ...S.memory, sessions: 2, focusMin: 60, byCat: { Study: 60 } };
  // The name holds tags on purpose: they must come out as text, not as an element.
  S.feed = [{ nm: '<b>Essay</b>', mins: 60, at: Date.now(), partial: true }];
  S.milestones = [
    { id: 's1', at: '2026-06-17' },
    { id: 'gone', t: 'Seven in a row', ic: 'streak', at: '2026-06-18' },
  ];
  expect(screen()).toMatch(/2sessions finished.*Level 10 of 100/s);
  // An hour is past the 45 minutes of the first level, hence Lv 2. The later milestone comes
  // first.
  expect(screen()).toMatch(/Study.*Lv 2 · 1h.*<b>Essay<\/b> · partial.*1h · today.*Seven in a row.*First/s);
  S.rewardsHidden = true;
  expect(screen()).not.toMatch(/Level|Lv/);
});

test('the harbour and what stands under it are asked for by name', () => {
  board.progressHarbourHTML = (inner) => html`<section class="harbour">${inner}</section>`;
  S.memory.sessions = 1;
  screen();
  expect(document.querySelector('.harbour')?.textContent).toMatch(/Your light.*earned by finishing/s);
});

test('eight weeks reach a place, and the next crossing begins after them', () => {
  expect(crossingLine()).toMatch(/sets out with your next session/);
  // Seven weeks back, which makes the present week the eighth.
  const monday = addDayStr(weekKeyNow(), -49);
  vi.setSystemTime(dayAt(monday, 12));
  sat(monday, 25);
  // Nothing has arrived, but settling also has the effect of setting out: S.crossing now starts at
  // that Monday.
  expect([crossingWouldArrive(), crossingSettle()]).toEqual([false, null]);
  expect(S.crossing).toEqual({ from: monday, dest: 0 });
  // Seven weeks reach the target of 3 days, and the last stops at two, one day short.
  for (let week = 0; week < 8; week++)
    for (const day of week < 7 ? [0, 1, 2] : [0, 1]) sat(addDayStr(monday, 7 * week + day), 25);
  vi.setSystemTime(dayAt('2026-06-18', 14));
  expect(crossingLine()).toBe('7 of 8 weeks met, bound for Lantern Point.');
  // Today has no sitting yet, so one more would be the third day and complete the eighth week.
  expect([crossingSettle(), crossingWouldArrive()]).toEqual([null, true]);
  sat('2026-06-18', 25);
  // The second sitting of a day adds none.
  expect(crossingWouldArrive()).toBe(false);
  expect(crossingSettle()).toMatchObject({ dest: 0, name: 'Lantern Point', n: 1 });
  // The next crossing starts on the coming Monday, so this week can't count for both.
  expect([S.crossings, S.crossing]).toEqual([
    [{ dest: 0, at: '2026-06-18' }],
    { from: '2026-06-22', dest: 1 },
  ]);
  // An arrival is handed out once; settling again finds the new crossing just begun.
  expect(crossingSettle()).toBeNull();
});
