// The week as a card: seven days side by side, what they came to, and what comes next.

import { weekdayOf } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { numberText, plural, t, weekdayName } from '../base/words.ts';
import { catLabel } from '../core/task.ts';
import { daysSaid, figuresHTML } from './figures.ts';
import { type WeekReview, weekReview } from './review.ts';

/**
 * Both parts are escaped here, so callers hand over plain text, task names and notes included.
 */
const line = (lead: string, rest: string): Markup => html`<p><b>${esc(lead)}</b> ${esc(rest)}</p>`;

/** The days side by side, and what they came to. */
function daysHTML(week: WeekReview): Markup {
  // At least 1, so a week without focus divides by 1 and draws flat bars instead of NaN. The
  // busiest day otherwise sets the full height: with a peak of 120 minutes, a day of 30 stands at
  // 25%.
  const peak = Math.max(1, ...week.byDay);
  // The bars are one image to a screen reader, so their figures have to be put into words for the
  // label.
  const said = daysSaid(week.days.map((day, i) => [day, week.byDay[i] ?? 0]));
  const days = week.days.map((day, i) => {
    const up = Math.round(((week.byDay[i] ?? 0) / peak) * 100);
    return html`<span><i><b style="block-size: ${up}%"></b></i>${esc(weekdayName(weekdayOf(day), 'narrow'))}</span>`;
  });
  const figures = figuresHTML([
    [esc(fmtHm(week.mins)), t('v2.insights.focusedLabel')],
    [esc(numberText(week.activeDays)), plural('v2.insights.daysShowedUp', week.activeDays)],
    [esc(numberText(week.finished)), plural('insights.sittingsFinished', week.finished)],
    [esc(numberText(week.comebacks)), t('insights.cameBackAfterAPause')],
  ]);
  return html`<div class="days" role="img" aria-label="${esc(said)}">${days}</div>${figures}`;
}

export function reviewHTML(): Markup {
  const week = weekReview();
  // Focus or a coming deadline is enough for a card. Slipped tasks and notes alone are not: they
  // appear only on a card that is drawn anyway. With deadlines but no focus, the days are drawn
  // flat.
  if (!week.mins && !week.ahead) return NONE;
  // Stays empty when no kind of work had any minutes, and the line is then left out.
  const went = week.top.map(([cat, mins]) => `${catLabel(cat)} ${fmtHm(mins)}`).join(', ');
  return html`<div class="card review">${daysHTML(week)}${
    went && line(t('insights.whereItWent'), `${went}.`)
  }${
    week.slipped.length > 0 &&
    line(t('insights.keepsSliding'), `${week.slipped.join(', ')}. ${t('v2.insights.tooBigNotYou')}`)
  }${
    week.ahead > 0 &&
    line(t('insights.comingUp'), `${fmtHm(week.aheadMin)} ${t('v2.insights.againstDeadlines')}`)
  }${week.notes.length > 0 && line(t('insights.youSaid'), week.notes.map((note) => `“${note}”`).join(' '))}</div>`;
}
