// How the plan stands: whether the deadlines can be met, and how far today has come.
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t, uiLocale } from '../base/words.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { todayFocusMin } from '../progress/book.ts';
import { minutesOn } from '../tasks/days.ts';
import { workOn } from '../tasks/queue.ts';
import { nearestDeadline } from '../tasks/readiness.ts';
import { openRisks } from '../tasks/risks.ts';

const HOURS = { style: 'unit', unit: 'hour', unitDisplay: 'narrow', maximumFractionDigits: 0 } as const;

/** The plan holds, or by how many hours it falls short. Quiet while there is no open work. */
export function nowChipsHTML(): Markup {
  if (!S.tasks.some((task) => task.status !== 'done' && task.status !== 'paused')) return NONE;
  // Risks are worked out once a day; what the day has lost since shows at the nearest deadline.
  const risks = openRisks().reduce((sum, risk) => sum + risk.shortfallMin, 0);
  const lacks = Math.max(risks, nearestDeadline()?.shortMin ?? 0);
  if (!lacks)
    return html`<p class="standing">${icon('check-circle', { size: 18 })}${esc(t('v2.now.onTrack'))}</p>`;
  const short = Math.max(1, Math.round(lacks / 60));
  const hours = quietly(() => new Intl.NumberFormat(uiLocale(), HOURS).format(short)) ?? fmtHm(short * 60);
  return html`<button type="button" class="standing" ${press('go', 'plan')}>${icon('hourglass-medium', { size: 18 })}${esc(t('v2.now.short', { hours }))}</button>`;
}

/** Today's work so far, against what stands for it. */
export function todayStrip(): Markup {
  const tasks = workOn();
  const done = todayFocusMin();
  const left = tasks.reduce((sum, task) => sum + minutesOn(task), 0);
  if (!left && !done) return NONE;
  const pct = Math.round((done / (left + done)) * 100);
  const rest = left ? t('v2.redesign.dayPlanned', { time: fmtHm(left) }) : t('v2.redesign.dayAllDone');
  return html`<div class="todaystrip"><p class="today"><span><b class="num">${esc(fmtHm(done))}</b> ${esc(t('labels.doneToday'))}</span><span class="region-aside">${esc(rest)}</span></p><span class="bar"><span style="inline-size: ${pct}%"></span></span>${
    tasks.length > 1 && html`<p class="fnote">${esc(plural('v2.redesign.blocksLeft', tasks.length))}</p>`
  }</div>`;
}
