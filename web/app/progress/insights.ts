// The Insights screen looks ahead: what the record says about how this person works, and what comes next. Each
// statement stands beside what it rests on, and no quiet week is a fall.
import { board } from '../base/board.ts';
import { addDayStr, dayDiffStr, todayStr, validDay } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { daysText, numberText, plural, sentence, t, weekdayName } from '../base/words.ts';
import { modelThere } from '../core/ai.ts';
import type { TaskRecord } from '../core/task.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { modeBanner } from '../frame/lock.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { mainSlot } from '../frame/slot.ts';
import { insightsSub } from '../frame/subtitles.ts';
import { growing } from '../tasks/grow.ts';
import { whatIs } from '../tasks/measures.ts';
import { planTasks } from '../tasks/queue.ts';
import { shopTripsHTML } from '../tasks/trips.ts';
import { figuresHTML, hoursFigure, roughly, statementHTML } from './figures.ts';
import { bestWeekday, completionStats, focusEffect } from './finished.ts';
import { bestWindow, type HourWindow, hhLabel, hourProfile } from './hours.ts';
import { learnedHTML } from './learnt.ts';
import { reviewHTML } from './review-card.ts';
import { nextRoomForecast } from './room.ts';
import { scoresHTML } from './scores.ts';
import { weekStats } from './series.ts';

/**
 * Takes whole minutes. Without minutes last week there is nothing to compare, so a first week gets
 * its own line. An equal week counts as ahead, by 0. With 90 now and 120 last week, the line names
 * 120 and the 30 still needed.
 */
function leadLine(now: number, last: number): string {
  if (!last) return t('v2.insights.weekFirst');
  return now >= last
    ? t('v2.insights.weekAhead', { hours: fmtHm(now - last) })
    : t('v2.insights.weekToMatch', { last: fmtHm(last), need: fmtHm(last - now) });
}

/** This week beside the last one. */
function leadHTML(): Markup {
  const [week, last] = [weekStats(0), weekStats(1)];
  const figures = figuresHTML([
    [hoursFigure(week.min), t('v2.insights.focusedLabel')],
    [esc(numberText(week.sessions)), plural('insights.sessions', week.sessions)],
    [hoursFigure(last.min), t('insights.finishedLastWeek'), true],
  ]);
  // Rounded before they are compared, so that the difference in the sentence is made of whole
  // minutes and a fraction cannot decide which line is said.
  const line = leadLine(Math.round(week.min), Math.round(last.min));
  return region(t('insights.thisWeek'), html`${figures}<p>${esc(line)}</p>`, { open: true });
}

/** From this share on the hours are a pattern, in per cent. */
const PATTERN = 25;

/**
 * `to` is not part of the window. When `from` is the greater one the window runs over midnight: 23
 * to 1 holds hours 23 and 0, but not 1.
 */
const inWindow = (hour: number, { from, to }: HourWindow): boolean =>
  from < to ? hour >= from && hour < to : hour >= from || hour < to;

/** Minutes against the hours of the clock. */
function whenHTML(): Markup {
  const hours = hourProfile(90);
  const { n: count, days } = hours;
  // Below six sittings, or with fewer than three days among them, no pattern is claimed and no
  // bars are drawn.
  if (count < 6 || days < 3) return html`<p>${esc(t('insights.rhythmLearning'))}</p>`;
  const found = bestWindow(hours);
  // A window under the share in PATTERN is dropped here, once. The sentence, its basis and the
  // marked columns below all ask `best`, so they cannot disagree.
  const best = found && found.share >= PATTERN ? found : null;
  const said = best
    ? t('insights.mostProductiveBetween', { from: hhLabel(best.from), to: hhLabel(best.to) })
    : t('insights.spreadAcrossTheDay');
  const basis = best
    ? t('insights.windowShare', { pct: best.share, hours: fmtHm(best.mins), count, days })
    : t('insights.fromSittings', { count, days });

  const used = hours.mins.flatMap((mins, hour) => (mins > 0 ? [hour] : []));
  // One empty hour is kept on either side of the hours in use, inside the clock: work from 9 to 14
  // is drawn from 8 to 15.
  const from = Math.max(0, Math.min(...used) - 1);
  const to = Math.min(23, Math.max(...used) + 1);
  // At least 1, so the division for the heights never meets a zero.
  const peak = Math.max(1, ...hours.mins);
  // Above nine columns, labels are kept on hours that divide by three: from 8 to 18 these are 09,
  // 12, 15 and 18. The other columns stay, with an empty label.
  const crowded = to - from + 1 > 9;
  const columns = hours.mins.slice(from, to + 1).map((mins, i) => {
    // `slice` starts again at 0, so the offset has to be added to get back the hour of the clock.
    const hour = from + i;
    const label = crowded && hour % 3 ? '' : String(hour).padStart(2, '0');
    const mark = best && inWindow(hour, best) ? (' class="is-peak"' as Markup) : '';
    // The tallest bar is 58 pixels and an hour without work keeps 4. Half of the peak gives 27 + 4
    // = 31.
    return html`<span${mark}><b style="block-size: ${Math.round((mins / peak) * 54) + 4}px"></b><small>${esc(label)}</small></span>`;
  });
  // The bars are hidden from screen readers; the sentence above and the basis below say the
  // finding in words.
  return html`<p><b>${esc(said)}</b></p><div class="hourbars" aria-hidden="true">${columns}</div><p class="fnote">${esc(basis)}</p>`;
}

/** What comes off the list, and when. */
function finishHTML(): Markup {
  const stats = completionStats();
  const { dated, lifetime, thisWeek, lastWeek, lastWeekSoFar, span } = stats;
  // Asks for `lifetime` and not `dated`: tasks finished without a known day still deserve their
  // figures.
  if (!lifetime) return html`<p>${esc(t('insights.nothingFinishedYet'))}</p>`;
  const said: Markup[] = [];
  // Rounded to one decimal before the plural is chosen, so the form of the words is picked for
  // nearly the number that is printed.
  const perDay = Math.round(stats.perDay * 10) / 10;
  if (dated >= 2 && span >= 3)
    said.push(
      statementHTML(
        plural('insights.aboutPerDay', perDay, { n: roughly(perDay) }),
        t('insights.perDayWhy', { count: dated, days: span }),
      ),
    );
  // Measured against last week up to the same point, not against the whole of it, which is what
  // the figure further down shows. Five now and three by then give 2 more; two against five give
  // -3, printed as 3. An equal count says nothing.
  const more = thisWeek - lastWeekSoFar;
  if (dated >= 3 && stats.trendReady && lastWeekSoFar > 0 && more)
    said.push(
      statementHTML(
        more > 0
          ? t('insights.moreThanLastWeek', { n: more })
          : t('insights.fewerThanLastWeek', { n: -more }),
        t('insights.weekAgainstWeek', { now: thisWeek, before: lastWeekSoFar }),
      ),
    );
  const best = bestWeekday(stats);
  if (best)
    said.push(
      statementHTML(
        sentence(t('insights.bestDayIs', { day: weekdayName(best.day, 'long') })),
        t('insights.bestDayWhy', { n: best.n, total: dated }),
      ),
    );
  const effect = focusEffect();
  // The gap must be above 0.15 tasks a day: a rate of 2 beside 0.1 is said, 0.5 beside 0.4 is not.
  // The opposite finding is left unsaid.
  if (effect && effect.withRate > effect.withoutRate + 0.15)
    said.push(
      statementHTML(
        t('insights.sittingDaysFinishMore'),
        t('insights.sittingDaysWhy', {
          on: roughly(effect.withRate),
          off: roughly(effect.withoutRate),
          days: effect.days,
        }),
      ),
    );
  // The sentences above rest on dated tasks, while the all-time figure counts the others too. The
  // footnote explains that difference and appears when there is one.
  const undated = lifetime - dated;
  return html`${figuresHTML([
    [esc(numberText(lifetime)), t('insights.finishedAllTime')],
    [esc(numberText(thisWeek)), t('insights.finishedThisWeek')],
    [esc(numberText(lastWeek)), t('insights.finishedLastWeek'), true],
  ])}${
    said.length ? html`<ul class="said">${said}</ul>` : html`<p>${esc(t('insights.finishingLearning'))}</p>`
  }${undated > 0 && html`<p class="fnote">${esc(t('insights.undatedCompletions', { n: undated }))}</p>`}`;
}

function outlookRow({ name, deadline, sessionsLeft }: TaskRecord): Markup {
  // A deadline that has passed is held at 0 and reads as due today, not as a negative number of
  // days.
  const days = Math.max(0, dayDiffStr(todayStr(), deadline as string));
  // Zero or no sessions left still counts as one, since the task is not done.
  const left = sessionsLeft || 1;
  const values = {
    sessions: plural('v2.insights.sessionsN', left),
    days: plural('v2.insights.daysN', days),
  };
  // One session a day is the measure: 2 in 2 days fit, 3 in 2 days are told as 1.5 a day. With 0
  // days the line for today is chosen first, so the division below never has a zero under it.
  const fits = days > 0 && left <= days;
  const line = !days
    ? plural('v2.insights.dueToday', left)
    : fits
      ? t('v2.insights.onTrack', values)
      : t('v2.insights.aimFor', { ...values, perDay: roughly(left / days) });
  return html`<div class="row"><div class="row-main"><span class="row-name">${esc(name)}</span><span class="row-meta${!fits && (' is-near' as Markup)}">${esc(line)}</span></div></div>`;
}

function outlookHTML(): Markup {
  // The check for a valid day comes first because the sort and outlookRow both cast the deadline
  // to a string. An appointment is left out even when it carries a deadline. The nearest deadline
  // stands first; `filter` made a new array, so sorting leaves the planner's list as it was.
  const due = planTasks()
    .filter((task) => validDay(task.deadline) && whatIs(task) !== 'appointment')
    .sort((a, b) => dayDiffStr(b.deadline as string, a.deadline as string));
  return due.length ? growing('outlook', due, outlookRow) : html`<p>${esc(t('insights.noDeadlines'))}</p>`;
}

function unlockHTML(): Markup {
  const next = nextRoomForecast();
  if (!next) return html`<p>${esc(t('insights.roomFull'))}</p>`;
  const { item, days } = next;
  // Compared with null and not by truth, because 0 days is a forecast and null means there is no
  // pace to make one from.
  if (days === null) return html`<p>${esc(t('v2.insights.fcNoPace', { item }))}</p>`;
  return html`<p class="until"><b class="num">~${esc(numberText(days))}</b> ${esc(plural('v2.insights.fcDayUnit', days))}<span>${esc(t('v2.insights.fcUntil', { item }))}</span></p>`;
}

export function renderInsights(): void {
  const scores = modelThere() ? scoresHTML() : NONE;
  // From six days back to today is seven days with both ends, the same stretch that the review
  // adds up.
  const main = html`${part('lead', leadHTML())}${part('week', region(t('plan.yourWeek'), reviewHTML(), { aside: daysText(addDayStr(todayStr(), -6), todayStr()) }))}${part(
    'finish',
    region(t('insights.whatYouFinish'), finishHTML(), { open: true }),
  )}${part('scores', region(t('v2.insights.yourScores'), scores))}${part('outlook', region(t('v2.insights.deadlineOutlook'), outlookHTML()))}`;
  // With rewards hidden the forecast is not even computed, as unlockHTML is called in the other
  // branch alone.
  const side = html`${part('when', region(t('insights.whenYouWork'), whenHTML(), { open: true }))}${part(
    'learned',
    region(t('v2.insights.learned'), learnedHTML()),
  )}${part('unlock', rewardsHidden() ? NONE : region(t('v2.insights.nextUnlock'), unlockHTML()))}${part('trips', region(t('v2.list.tripsHeading'), shopTripsHTML()))}`;
  const head = screenHead(t('nav.insights'), insightsSub());
  // The page is built as one string and put in place at once, so elements from an earlier drawing
  // are replaced and references to them go stale. The banners on `board` are optional hooks: one
  // that nobody has set gives undefined in its place.
  mainSlot().innerHTML = html`${head}${board.offlineBanner?.()}${board.twinBanner?.()}${board.liveBanner?.()}${modeBanner()}${page(main, side)}`;
}
