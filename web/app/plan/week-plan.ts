// "Plan my week": what got done, what matters, how full the days are, and what is new. Four short steps, once a week.

import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { painting } from '../base/once.ts';
import { plural, t, weekdayName } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { shownName } from '../core/task.ts';
import { windowFor, workDay } from '../day/day-window.ts';
import { lightDay } from '../day/light-days.ts';
import { choiceField } from '../frame/choice.ts';
import { focusHeading } from '../frame/focus.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { completions } from '../progress/series.ts';
import { isTimed } from '../tasks/measures.ts';
import { workOn } from '../tasks/queue.ts';
import { openPlanner } from '../tell/sheet.ts';
import { wbBtn, wbCard, wbNote } from '../wellbeing/card.ts';
import { toggleLightDay } from '../wellbeing/recovery.ts';
import { dayBusyMin } from './busy.ts';
import { planFor } from './placed.ts';
import { pdayDate } from './timeline.ts';
import {
  pickForWeek,
  WEEK_FOCUS_MAX,
  weekApplyFocus,
  weekCandidates,
  weekFocusIds,
  weekPlanDue,
  weekPlanMark,
  weekPlanPrefs,
} from './week-picks.ts';

/**
 * Runs the weekly planning sheet, the banner that offers it and the setting for its weekday. The
 * sheet is one panel drawn from weekStep, and its buttons change the state or the step and then
 * have it painted again. Picks and light days take effect as they are pressed, but priorities are
 * raised and the week is marked as planned when the last step is finished. Skipping the offer
 * marks the week too, without touching priorities.
 */
const WEEK_MS = 7 * 86_400_000;
const DONE_SHOWN = 8;
/** More of a day than this, and nothing unexpected fits. */
const FULL = 0.85;
const TELL_MS = 380;

/**
 * Looks back seven times 24 hours from this moment, not to the start of a calendar week. The
 * counts cover everything in that time while the names stop at DONE_SHOWN: with 12 tasks done, the
 * line says 12 and the list holds 8.
 */
function weekBackHTML(): Markup {
  const since = Date.now() - WEEK_MS;
  const log = S.log.filter((entry) => entry.at > since);
  const done = completions().filter(({ at }) => at > since);
  const minutes = log.reduce((sum, entry) => sum + (entry.mins || 0), 0);
  const counts = `${plural('v2.week.backSessions', log.length)} ${plural('v2.week.backTasks', done.length)}`;
  const names = done.slice(0, DONE_SHOWN).map(({ name }) => html`<li>${esc(shownName(name))}</li>`);
  return html`<p class="wkbig num">${esc(fmtHm(minutes))}</p><p>${esc(counts)}</p>${
    names.length
      ? html`<ul class="wkdone">${names}</ul>`
      : html`<p class="fnote">${esc(t('v2.week.backNone'))}</p>`
  }`;
}

function weekFocusHTML(): Markup {
  const list = weekCandidates();
  if (!list.length) return html`<p>${esc(t('v2.week.focusNone'))}</p>`;
  // The picks come as strings, so task ids are turned into strings before they are compared.
  const picked = new Set(weekFocusIds());
  return html`<div class="chips wkpicks">${list.map(
    (task) =>
      html`<button type="button" class="chip" aria-pressed="${esc(String(picked.has(String(task.id))))}" ${press('weekFocusPick', task.id)}>${esc(task.name)}</button>`,
  )}</div><p class="fnote">${esc(t('v2.week.focusNote', { count: WEEK_FOCUS_MAX }))}</p>`;
}

function dayHTML(day: Day): Markup {
  const name = html`<b id="wk${esc(day)}">${esc(pdayDate(day, { weekday: 'short', day: 'numeric' }))}</b>`;
  // A day off ends here, before any window or plan is asked for.
  if (!workDay(day))
    return html`<li><span>${name}</span><span class="fnote">${esc(t('v2.week.dayOff'))}</span></li>`;
  const { start, end } = windowFor(day);
  // A day without a plan still gets its line: its work and what is left over then count as 0.
  const plan = quietly(() => planFor(day));
  // A window whose end is 0 has no room, and the share below isn't worked out for it, which avoids
  // dividing by 0.
  const room = end && end - start;
  const fixed = dayBusyMin(day, workOn(day).filter(isTimed));
  const work = plan?.blocks.reduce((sum, b) => sum + b.to - b.from, 0) ?? 0;
  const free = Math.max(0, room - fixed - work);
  // While a plan is a guess, what it leaves unplaced doesn't yet mean that the day lacks room.
  const left = plan?.guessed ? 0 : (plan?.unplaced.length ?? 0);
  // One task without a place is enough to make a day full. Otherwise the share decides: of 540
  // minutes, 120 fixed and 350 of work are 87 percent, which is full, and with 330 of work it is
  // 83 percent, which isn't.
  const full = left > 0 || (room > 0 && (fixed + work) / room > FULL);
  const line = t('v2.week.dayLine', { fixed: fmtHm(fixed), work: fmtHm(work), free: fmtHm(free) });
  const light = lightDay(day);
  return html`<li class="${full && ('is-full' as Markup)}"><span>${name}<span class="row-meta">${esc([line, left > 0 && plural('v2.week.noRoom', left)].filter(Boolean).join(' '))}</span></span><button type="button" class="chip" aria-pressed="${esc(String(light))}" aria-describedby="wk${esc(day)}" ${press('weekLight', day)}>${esc(t(light ? 'v2.recover.isLight' : 'v2.recover.makeLight'))}</button></li>`;
}

const weekLoadHTML = (): Markup =>
  html`<ul class="wkload">${Array.from({ length: 7 }, (_, i) => dayHTML(addDayStr(todayStr(), i)))}</ul><p class="fnote">${esc(t('v2.week.loadNote'))}</p>`;

const weekNewHTML = (): Markup =>
  html`<p>${esc(t('v2.week.newNote'))}</p><button type="button" class="btn btn--secondary btn--full" ${press('weekToTell')}>${icon('sparkle')}${esc(t('v2.week.tell'))}</button>`;

/**
 * The order here is the order of the steps, and the step count and the last step follow from its
 * length. The bodies are functions, so a step is built from the state at the time it is drawn.
 */
const STEPS = [
  ['v2.week.backT', weekBackHTML],
  ['v2.week.focusT', weekFocusHTML],
  ['v2.week.loadT', weekLoadHTML],
  ['v2.week.newT', weekNewHTML],
] as const;

/**
 * Outlives the sheet, which is why opening sets it back to the first step.
 */
let weekStep = 0;

function sheetHTML(): Markup {
  const [title, body] = STEPS[weekStep] ?? STEPS[0];
  const last = weekStep === STEPS.length - 1;
  const back =
    weekStep > 0 &&
    html`<button type="button" class="btn btn--secondary" ${press('weekPlanStep', -1)}>${esc(t('buttons.back'))}</button>`;
  // On the last step the same button finishes the plan instead of going on.
  const on = last ? press('weekPlanDone') : press('weekPlanStep', 1);
  return html`<span class="grab"></span>
  <div class="sheet-head"><h2 id="wkplant">${esc(t('v2.week.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'wkplan')}>${icon('x')}</button></div>
  <div class="sheet-body" id="wkbody"><div><p class="fnote">${esc(t('setup.stepOf', { n: weekStep + 1, total: STEPS.length }))}</p><h3 class="section-h">${esc(t(title))}</h3></div>${body()}</div>
  <div class="sheet-foot"><div class="pair">${back}<button type="button" class="btn btn--primary" ${on}>${esc(t(last ? 'buttons.done' : 'buttons.next'))}</button></div></div>`;
}

/** Drawn again when the engine has said what each day holds. */
function paintWeekPlan(): void {
  // This can be called back after the sheet was closed. Stopping here also ends the chain of
  // repaints.
  if (!openPanel('wkplan')) return;
  const engine = globalThis.TOLVEK_ENGINE;
  // Taken before the sheet is drawn, because drawing the load step is what asks for the plans of
  // the days.
  const since = engine?.mark() ?? 0;
  repaintSheet('wkplan', () => painting(sheetHTML));
  engine?.again(since, paintWeekPlan);
}

export function openWeekPlan(): void {
  if (!guard()) return;
  // Has to come before the sheet is mounted, since mounting draws the step that weekStep names.
  weekStep = 0;
  board.track?.('feature_used', { feature: 'week_plan' });
  mountSheet(
    'wkplan',
    () =>
      html`<section class="sheet sheet--framed" id="wkplansheet" aria-labelledby="wkplant">${painting(sheetHTML)}</section>`,
  );
}

export function weekPlanStep(by: number): void {
  // Kept from 0 to 3 with the four steps, so a further "Next" on the last one stays there.
  weekStep = Math.min(STEPS.length - 1, Math.max(0, weekStep + by));
  paintWeekPlan();
  // Looked up after the repaint, so that the scrolling and the focus land on the new step.
  const body = document.getElementById('wkbody');
  if (body) body.scrollTop = 0;
  // Another step is read out, and a second Enter doesn't press what now stands where "Next" was.
  focusHeading(body?.querySelector<HTMLElement>('h3'));
}

/**
 * A fourth pick is turned away in pickForWeek without a message; the repaint then shows the chips
 * as they were.
 */
export function weekFocusPick(id: string): void {
  pickForWeek(String(id));
  paintWeekPlan();
}

export function weekLight(day: Day): void {
  toggleLightDay(day);
  paintWeekPlan();
}

export function weekPlanDone(): void {
  if (!guard()) return;
  // Neither this nor the mark saves by itself, so one save after both covers them. Until now a
  // pick was just an id kept for the week, and here its task gets priority 3.
  weekApplyFocus();
  weekPlanMark();
  save();
  closeOverlay('wkplan');
  render();
}

export function weekToTell(): void {
  weekPlanDone();
  // The finished sheet is told to close first, and the planner follows after a short wait.
  setTimeout(() => openPlanner(''), TELL_MS);
}

/**
 * Lets the offer go for the week ahead. It comes back on its weekday once that week is another
 * one.
 */
export function weekPlanSkip(): void {
  weekPlanMark();
  save();
  render();
}

/** The offer, on the chosen day of the week until it is taken or let go. */
export const weekPlanBannerHTML = (): Markup =>
  weekPlanDue()
    ? wbCard('week', t('v2.week.offer'), wbNote(t('v2.week.offerBody')), [
        wbBtn(t('v2.week.start'), press('openWeekPlan')),
        wbBtn(t('v2.week.notThisWeek'), press('weekPlanSkip')),
      ])
    : NONE;

export function weekPlanFieldHTML(): Markup {
  const { on, day } = weekPlanPrefs();
  // Monday stands first in the list, though Sunday is 0 in the numbers that are stored.
  const days = [1, 2, 3, 4, 5, 6, 0].map((d) => [d, weekdayName(d)] as const);
  return choiceField(
    t('v2.week.setLabel'),
    [...days, [-1, t('buttons.off')] as const],
    on ? day : -1,
    (d) => press('setWeekPlanDay', d),
    t('v2.week.setNote'),
  );
}

/** A weekday, or -1 for never. */
export function setWeekPlanDay(n: number): void {
  // Turning it off keeps the weekday and the last marked week: day 3 followed by -1 leaves day 3
  // with `on` false. Choosing any weekday turns it on again.
  S.weekPlan = n < 0 ? { ...S.weekPlan, on: false } : { ...S.weekPlan, on: true, day: n };
  save();
  board.refreshSettings?.();
}
