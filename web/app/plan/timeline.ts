// The top of the Plan screen: one day of the coming two weeks, written out as its title and drawn in the order of time.
import { nowMin, zhm } from '../base/clock.ts';
import { addDayStr, todayStr, validDay, weekdayOf } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { clockText, dayText, t, uiLocale, weekdayName } from '../base/words.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { offline } from '../core/sync/network.ts';
import type { TaskRecord } from '../core/task.ts';
import { attendanceFor } from '../day/timetable.ts';
import { helpMark } from '../frame/help-mark.ts';
import { part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { facts } from '../now/rows.ts';
import { findTask, isTimed } from '../tasks/measures.ts';
import { nameHTML } from '../tasks/piece-name.ts';
import { workOn } from '../tasks/queue.ts';
import { blockMin, type DayBlock, dvBlocks } from './day-blocks.ts';
import { dayRestHTML } from './day-rest.ts';
import { planFor } from './placed.ts';

const PDAY_KEY = 'tolvek.planDay';
const PDAY_SPAN = 14;
/** From this far ahead on hours are enough. */
const HOURS_FROM = 120;
const DAY_MIN = 1440;

/** The chosen day, for this visit: a new one opens on today. */
export function pdayChosen(): Day {
  const today = todayStr();
  const kept = quietly(() => sessionStorage.getItem(PDAY_KEY));
  return validDay(kept) && kept > today && kept < addDayStr(today, PDAY_SPAN) ? kept : today;
}

export function planPickDay(day: Day): void {
  const today = todayStr();
  quietly(() =>
    day === today ? sessionStorage.removeItem(PDAY_KEY) : sessionStorage.setItem(PDAY_KEY, day),
  );
  render();
}

export const pdayDate = dayText;

export const longDay = (day: Day): string =>
  pdayDate(day, { weekday: 'long', day: 'numeric', month: 'long' });

const planDayHeadHTML = (): Markup =>
  html`<header class="screen-head"><p class="over">${esc(t('nav.plan'))}</p><div class="titled"><h1 class="screen-title">${esc(longDay(pdayChosen()))}</h1>${helpMark()}</div></header>`;

function planStripHTML(): Markup {
  const today = todayStr();
  const chosen = pdayChosen();
  const days = Array.from({ length: PDAY_SPAN }, (_, i) => addDayStr(today, i));
  return html`<div class="daystrip" role="group" aria-label="${esc(t('v2.plan.fortnight'))}" data-scrolls>${days.map(
    (day) =>
      html`<button type="button"${day === today && (' aria-current="date"' as Markup)} aria-pressed="${esc(String(day === chosen))}" ${press('planPickDay', day)}><span class="vh">${esc(longDay(day))}</span><span aria-hidden="true">${esc(weekdayName(weekdayOf(day), 'narrow'))}</span><b class="num" aria-hidden="true">${Number(day.slice(8))}</b></button>`,
  )}</div>`;
}

/** How long until something, in words. */
function pdayIn(minutes: number): string {
  const [n, unit] =
    minutes < HOURS_FROM ? ([minutes, 'minute'] as const) : ([Math.round(minutes / 60), 'hour'] as const);
  const look = { numeric: 'auto', style: 'short' } as const;
  return quietly(() => new Intl.RelativeTimeFormat(uiLocale(), look).format(n, unit)) ?? fmtHm(minutes);
}

const labelOf = (b: DayBlock): string => b.label || b.name;

/** What a block opens. */
function pdayOpen(b: DayBlock, day: Day): Markup {
  if (b.fid) return press('openFixed', b.fid, day);
  if (b.taskId) return press('openTaskActions', b.taskId);
  return press('openDayView', day);
}

/** The next fixed thing of today, which all that can still move is laid around. */
function planAnchorHTML(day: Day): Markup {
  if (day !== todayStr()) return NONE;
  const now = nowMin();
  const next = dvBlocks(day).find((b) => b.kind === 'commitment' && b.from > now && !b.done && !b.over);
  if (!next) return NONE;
  const what = t('v2.planDay.at', { name: labelOf(next), time: zhm(next.from) });
  const inner = html`${icon('anchor-simple', { size: 22 })}<span><small>${facts([esc(t('v2.planDay.next')), esc(pdayIn(next.from - now))])}</small><b>${esc(what)}</b></span>`;
  return html`<button type="button" class="anchor" aria-haspopup="dialog" ${pdayOpen(next, day)}>${inner}</button>`;
}

/**
 * A check says that something happened: a class that is over, work that is done. Work left lying gets none, nor does a
 * class that was missed.
 */
function markOf(b: DayBlock, day: Day, over: boolean): Markup | false {
  const fixed = b.kind === 'commitment' && !b.taskId;
  const answer = b.fid && attendanceFor({ id: b.fid }, day)?.status;
  if (b.done || (over && fixed && (!answer || answer === 'attended')))
    return html`${icon('check-circle', { fill: true, size: 18 })}<span class="vh">${esc(t('buttons.done'))}</span>`;
  if (fixed) return icon('buildings', { size: 18 });
  return !!b.taskId && icon('dots-six-vertical', { size: 18 });
}

function blockHTML(b: DayBlock, day: Day, over: boolean): Markup {
  const start = zhm(b.from);
  // A calendar that gave no end gets none here.
  const open = !!b.fid && b.span === start;
  const look = [
    b.kind === 'planned' || b.kind === 'live'
      ? 'is-planned'
      : b.kind === 'commitment'
        ? 'is-fixed'
        : 'is-kept',
    (over || b.done) && 'is-past',
  ];
  // A night shift ends in the morning, not when the day does, and nobody knows when a session past its time will.
  const past = b.kind === 'live' && !!sess && elapsedSec() > sess.plannedSec;
  const end = past ? Math.max(b.from + 1, Math.min(b.to, nowMin())) : (b.ends ?? b.to);
  // Of a running session its work, not the pauses within it.
  const mins =
    b.kind === 'live' && sess
      ? Math.max(1, Math.round(Math.max(sess.plannedSec, elapsedSec()) / 60))
      : blockMin({ ...b, to: end }, day);
  const length = !open && html`<span class="row-end num">${esc(fmtHm(mins))}</span>`;
  const inner = html`<span class="when num">${esc(clockText(start))}${!open && html`<small>${esc(clockText(zhm(end > DAY_MIN ? end % DAY_MIN : end)))}</small>`}</span><span class="what">${markOf(b, day, over)}<span class="row-name">${nameHTML(labelOf(b))}</span>${length}</span>`;
  return html`<li class="${esc(look.filter(Boolean).join(' '))}"><button type="button" aria-haspopup="dialog" ${pdayOpen(b, day)}>${inner}</button></li>`;
}

const rowWithoutHour = ({ id, name }: TaskRecord, minutes?: number): Markup =>
  html`<li class="is-planned"><button type="button" aria-haspopup="dialog" ${press('openTaskActions', id)}><span class="when"></span><span class="what"><span class="row-name">${nameHTML(name)}</span>${!!minutes && html`<span class="row-end num">${esc(fmtHm(minutes))}</span>`}</span></button></li>`;

/** Work whose hours are still being worked out, or can't be without a network. Without it the day would seem free. */
function withoutHours(day: Day): Markup[] {
  const { guessed, unplaced } = planFor(day);
  return (guessed ? unplaced : []).flatMap(({ id, minutes }) => {
    const task = findTask(id);
    return task ? rowWithoutHour(task, minutes) : [];
  });
}

/** An exam or a party whose hour nobody said takes place that day all the same. */
const sometime = (day: Day): Markup[] =>
  workOn(day)
    .filter((task) => task.kind === 'event' && !isTimed(task))
    .map((task) => rowWithoutHour(task));

/** "11:30 AM" takes more room than "11:30". */
const halves = (): Markup | false => clockText('13:00') !== '13:00' && html` has-halves`;

export function planTimelineHTML(day: Day): Markup {
  const blocks = dvBlocks(day);
  const today = day === todayStr();
  // Today's work keeps its hours meanwhile. On a day that began without a network it has none.
  const keeps = today && !offline() && blocks.some((b) => b.kind === 'planned');
  const more = [...sometime(day), ...(scheduleOn() && !keeps ? withoutHours(day) : [])];
  const now = nowMin();
  const nowHTML = html`<li class="nowmark"><span class="num">${esc(clockText(zhm(now)))}</span>${esc(t('nav.now'))}</li>`;
  const ahead = blocks.findIndex((b) => b.from >= now);
  const at = !today || !blocks.length ? -1 : ahead < 0 ? blocks.length : ahead;
  const rows = blocks.map((b, i) => html`${i === at && nowHTML}${blockHTML(b, day, today && b.to <= now)}`);
  const line =
    blocks.length || more.length
      ? html`<ol class="dayline${halves()}">${rows}${at === blocks.length && nowHTML}${more}</ol>`
      : html`<p class="fnote">${esc(t('v2.planDay.empty'))}</p>`;
  return html`<section class="region dayboard">${part('anchor', planAnchorHTML(day))}${part('line', line)}${part('rest', dayRestHTML(day))}<button type="button" class="btn btn--tertiary" ${press('openPlusSheet', day)}>${icon('plus', { size: 18 })}${esc(t('v2.planDay.add'))}</button></section>`;
}

/** The pieces that the screen puts in their places. */
export const planStitchTopHTML = (): { head: Markup; strip: Markup; day: Markup } => ({
  head: planDayHeadHTML(),
  strip: planStripHTML(),
  day: planTimelineHTML(pdayChosen()),
});
