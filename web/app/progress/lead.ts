// What Story opens with: three amounts, this week as bars, and the harbour that they built.
import { board } from '../base/board.ts';
import { addDayStr, dayStr, weekdayOf } from '../base/days.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { numberText, plural, t, weekdayName } from '../base/words.ts';
import { navFourOn, weeklyOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { progressCrossingHTML } from './crossing.ts';
import { minutesInHours, riseText } from './figures.ts';
import { completionStats } from './finished.ts';
import { doneByDay, focusByDay, SPARK_DAYS, weekPair } from './series.ts';
import { sparklineSVG } from './sparkline.ts';
import { weekDaysSeries, weekKeyNow, weekNow } from './week.ts';

const WEEKS_SHOWN = 8;

/**
 * What weekLine needs for either kind of amount, minutes or tasks. Both numbers must cover the
 * same stretch of their week, or a rise on a Tuesday would be measured against seven days.
 */
interface Amounts {
  now: number;
  /** Over the same stretch of last week. */
  before: number;
  /**
   * False while the comparison has too little behind it; the rise is then not said, whatever the
   * numbers are.
   */
  ready: boolean;
}

/** A rise is said. Anything else is the amount that this week holds. */
function weekLine({ now, before, ready }: Amounts, amount: string): Markup {
  // `before > 0` also protects the division below. From 60 to 90 the share passed on is 0.5; an
  // equal or lower week falls through to the plain amount.
  const rise = ready && before > 0 && now > before;
  return rise
    ? html`<p class="is-rise">${esc(t('v2.progressScreen.deltaWeek', { delta: riseText((now - before) / before) }))}</p>`
    : html`<p>${esc(t('v2.progressScreen.amountWeek', { amount }))}</p>`;
}

const statHTML = (label: string, value: string, line: Markup, spark: Markup): Markup =>
  html`<div class="stat"><h2>${esc(label)}</h2><p class="fig num">${esc(value)}</p>${line}${spark}</div>`;

export function progressStatsHTML(): Markup {
  const focus = weekPair();
  const { lifetime, thisWeek, lastWeekSoFar, trendReady } = completionStats();
  // Brings the task counts into the shape that weekPair already has, so one function words both
  // lines.
  const finished = { now: thisWeek, before: lastWeekSoFar, ready: trendReady };
  const { days, target, met } = weekNow();
  const week = met ? t('v2.week.met') : plural('v2.week.of', target);
  return html`<section class="pgstats">${statHTML(
    t('insights.focusTime'),
    minutesInHours(S.memory.focusMin),
    weekLine(focus, minutesInHours(focus.now)),
    sparklineSVG(focusByDay(SPARK_DAYS), 1),
  )}${statHTML(
    t('insights.tasksCompleted'),
    numberText(lifetime),
    weekLine(finished, numberText(thisWeek)),
    sparklineSVG(doneByDay(SPARK_DAYS), 2),
  )}${
    weeklyOn() &&
    statHTML(
      t('v2.week.label'),
      numberText(days),
      html`<p>${esc(week)}</p>`,
      sparklineSVG(weekDaysSeries(WEEKS_SHOWN), 3),
    )
  }</section>`;
}

/** Grid lines on whole hours, four gaps at most, the last one at or above the longest day. */
export function hourLines(peakMin: number): number[] {
  const peak = Math.max(1, Math.ceil(peakMin / 60));
  const step = Math.ceil(peak / 4);
  return Array.from({ length: Math.ceil(peak / step) + 1 }, (_, i) => i * step);
}

/** This week from Monday on, one bar a day. */
export function progressWeekHTML(): Markup {
  const monday = weekKeyNow();
  // Seeded with seven zeros: a day without work keeps its bar, and the order of insertion keeps
  // Monday first.
  const minutes = new Map(Array.from({ length: 7 }, (_, i) => [addDayStr(monday, i), 0]));
  for (const { at, mins } of S.log) {
    const day = dayStr(at);
    // A day that was not seeded lies outside this week and is passed over. The test is against
    // undefined because a sum of 0 is a valid start. Minutes that are negative or no number add
    // nothing.
    const sum = minutes.get(day);
    if (at > 0 && sum !== undefined) minutes.set(day, sum + Math.max(0, Number(mins) || 0));
  }
  const days = [...minutes];
  const total = days.reduce((sum, [, mins]) => sum + mins, 0);
  const lines = hourLines(Math.max(...minutes.values()));
  // The cast holds because hourLines returns at least two entries.
  const top = lines.at(-1) as number;
  // Grid and bars share this one scale. With a top of 6 hours, 270 minutes stand at 4.5 / 6,
  // written as 75.00%.
  const up = (hours: number) => esc(`${((hours / top) * 100).toFixed(2)}%`);
  const grid = lines.map(
    (hours) => html`<i style="--up: ${up(hours)}">${esc(minutesInHours(hours * 60))}</i>`,
  );
  const bars = days.map(
    ([day, mins]) =>
      html`<span><b style="block-size: ${up(mins / 60)}"></b><small data-letter="${esc(weekdayName(weekdayOf(day), 'narrow'))}">${esc(weekdayName(weekdayOf(day)))}</small></span>`,
  );
  // The plot is hidden from screen readers, so the total beside the heading is what they get of
  // the week.
  return region(
    t('v2.progressScreen.weekTitle'),
    html`<div class="plot" aria-hidden="true">${grid}${bars}</div>`,
    { cls: 'card pgweek', aside: t('v2.progressScreen.weekTotal', { amount: minutesInHours(total) }) },
  );
}

/** `inner`: what stands under the picture of the harbour. */
export function progressLeadHTML(inner: Markup): Markup {
  if (!navFourOn()) return NONE;
  // Hidden rewards take away the last two parts here. The harbour hook is called either way,
  // because it also carries `inner`; if no such hook is set, `inner` is not drawn.
  const plain = rewardsHidden();
  return html`${part('stats', progressStatsHTML())}${part('weekbars', progressWeekHTML())}${part(
    'harbour',
    board.progressHarbourHTML?.(inner) ?? NONE,
  )}${part('life', plain ? NONE : html`${board.lifeHTML?.()}`)}${part('crossing', plain ? NONE : progressCrossingHTML())}`;
}
