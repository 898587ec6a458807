// How the plan stands: whether the deadlines can be met, and how far today has come.
import { board } from '../base/board.ts';
import { nowMin, zhm } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { todayFocusMin } from '../progress/book.ts';
import { clashToday } from '../tasks/edges.ts';
import { cognitiveLoad, plannedToday } from '../tasks/load.ts';
import { isAppointment, lastDay } from '../tasks/measures.ts';
import { overfull } from '../tasks/overfull.ts';
import { workOn } from '../tasks/queue.ts';
import { nearestDeadline, shortInAll } from '../tasks/readiness.ts';
import { openRisks } from '../tasks/risks.ts';

/** Something of today stood at an hour that went by without it. */
function wentBy(): boolean {
  const open = new Set(workOn().map(({ id }) => String(id)));
  const now = nowMin();
  return (board.piecesOfToday?.() ?? []).some((b) => !b.is && b.to <= now && open.has(b.id));
}

/** Nothing else on the screen says otherwise. */
const holds = (): boolean =>
  !clashToday() &&
  board.leavesOver?.() !== true &&
  !overfull() &&
  !wentBy() &&
  cognitiveLoad().band !== 'over' &&
  workOn().every((task) => (lastDay(task) ?? todayStr()) >= todayStr()) &&
  (nearestDeadline()?.fits ?? true);

/** Two appointments at once are no matter of how much there is to do. */
export function nowClashHTML(): Markup {
  const clash = clashToday();
  if (!clash) return NONE;
  const [{ name }, other] = clash;
  const names = t('v2.planDay.at', { name: other.name, time: zhm(other.from) });
  return html`<button type="button" class="standing" ${press('go', 'plan')}>${icon('hourglass-medium', { size: 18 })}${esc(t('v2.answer.clash', { name, names }))}</button>`;
}

/** The plan holds, or by how much it falls short. Quiet while there is no open work. */
export function nowChipsHTML(): Markup {
  if (!S.tasks.some((task) => task.status !== 'done' && task.status !== 'paused')) return NONE;
  const short = openRisks().length ? shortInAll() : 0;
  // One line says how it stands: what is said of today, or of what is due next.
  if (board.rescueBannerHTML?.() || (short && overfull())) return NONE;
  if (!short)
    return holds()
      ? html`<p class="standing">${icon('check-circle', { size: 18 })}${esc(t('v2.now.onTrack'))}</p>`
      : NONE;
  return html`<button type="button" class="standing" ${press('planShowShort')}>${icon('hourglass-medium', { size: 18 })}${esc(t('v2.now.short', { hours: fmtHm(short) }))}</button>`;
}

/** Today's work so far, against what stands for it. */
export function todayStrip(): Markup {
  const tasks = workOn();
  const done = todayFocusMin();
  const left = plannedToday();
  if (!left && !done) return NONE;
  const total = Math.max(left + done, 1);
  const pct = Math.min(100, Math.round((done / total) * 100));
  // Where somebody has to be takes its time of the day, and is no work.
  const work = tasks.filter((task) => !isAppointment(task)).length;
  // In the evening the day may have no room for what it still offers: not all of it is done then.
  const rest = left
    ? t('v2.redesign.dayPlanned', { time: fmtHm(left) })
    : !work && !overfull() && t('v2.redesign.dayAllDone');
  return html`<div class="todaystrip"><p class="today"><span><b class="num">${esc(fmtHm(done))}</b> ${esc(t('labels.doneToday'))}</span>${rest && html`<span class="region-aside">${esc(rest)}</span>`}</p><span class="bar"><span style="inline-size: ${pct}%"></span></span>${
    work > 1 &&
    board.leavesOver?.() !== true &&
    html`<p class="fnote">${esc(plural('v2.redesign.blocksLeft', work))}</p>`
  }</div>`;
}
