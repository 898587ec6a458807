// The Plan tab: the chosen day in the order of time, what is on today, and the two weeks ahead.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { navFourOn } from '../core/flags.ts';
import type { TaskRecord } from '../core/task.ts';
import { skinOn } from '../frame/appearance.ts';
import { modeBanner } from '../frame/lock.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { mainSlot } from '../frame/slot.ts';
import { planSub } from '../frame/subtitles.ts';
import { goalBehindHTML } from '../goals/fix.ts';
import { goalsHTML } from '../goals/panel.ts';
import { doneTodayHTML, planRisksHTML, planTogetherHTML } from './aside.ts';
import { type Fortnight, planTimetableHTML } from './fortnight.ts';
import { planChipsHTML, planCommitmentHTML, planGroupsHTML } from './list.ts';
import { readinessHTML } from './readiness.ts';
import { paintPlanSearch, planSearchHTML } from './search.ts';
import { pdayDate, planStitchTopHTML } from './timeline.ts';
import { planCue, planCueOf, planDoneToday, planToday } from './today.ts';
import { planToolsHTML } from './tools.ts';

/**
 * Looked up on `board` at each draw; one that nobody has put there is skipped.
 */
const banners = (): Markup => html`${board.offlineBanner?.()}${board.twinBanner?.()}${board.liveBanner?.()}`;

const planHeadHTML = (): Markup =>
  screenHead(t('nav.plan'), pdayDate(todayStr(), { weekday: 'short', day: 'numeric', month: 'short' }));

/** What was done without a session counts too, whenever somebody thinks of it. */
const countButton = (): Markup =>
  html`<button type="button" class="btn btn--tertiary" ${press('askForgotIt')}>${esc(t('buttons.countSomethingNotHere'))}</button>`;

/** What is on today, as far as it belongs to the chosen moment. One that nothing has any more shows everything. */
function listHTML(all: readonly TaskRecord[]): Markup {
  // With `dinner` chosen and two of five tasks at dinner, those two are listed; with none there,
  // all five. Without a choice the filter would pick the tasks that have no moment, so its result
  // is then left unused.
  const cue = planCue();
  const chosen = all.filter((task) => planCueOf(task) === cue);
  const list = cue && chosen.length ? chosen : all;
  return list.length
    ? html`${part('commit', planCommitmentHTML(list))}${planGroupsHTML(list)}`
    : html`<p class="empty">${esc(t('v2.plan.empty'))}</p>`;
}

/**
 * Both forms take their region from here, so the button and the sum are the same in each. With
 * nothing planned, `false` is spread, which adds no key, and the heading gets no sum.
 */
const fortnightRegion = (title: string, { planned }: Fortnight, body: Markup): Markup =>
  region(title, body, {
    open: true,
    cls: 'fortregion',
    act: html`<button type="button" class="btn btn--tertiary btn--small" aria-haspopup="dialog" ${press('openPlanner')}>${esc(t('v2.planTools.change'))}</button>`,
    ...(planned > 0 && { aside: fmtHm(planned) }),
  });

function fortnightHTML(): Markup {
  const fortnight = planTimetableHTML();
  const { empty, note, nav, html: cards } = fortnight;
  // The note is drawn only for an empty fortnight here, whereas the six-tab form shows it each
  // time.
  return fortnightRegion(
    t('v2.plan.fortnight'),
    fortnight,
    html`${part('search', planSearchHTML())}<div class="fort-body">${nav}${empty && html`<p class="fnote">${esc(note)}</p>`}${cards}</div>`,
  );
}

/**
 * `goalBehindHTML` comes first, so what it has to say stands above the goals.
 */
const goalsRegionHTML = (): Markup =>
  part('goals', region(t('plan.goals'), html`${goalBehindHTML()}${goalsHTML()}`, { cls: 'goalsregion' }));

const togetherHTML = (): Markup =>
  part('together', region(t('v2.plan.together'), planTogetherHTML(), { cls: 'togregion' }));

function renderPlanFour(): void {
  // Both branches give the same three keys, so the template below needs no case of its own:
  // without the skin the plain heading stands in, and strip and day are empty.
  const top = skinOn() ? planStitchTopHTML() : { head: planHeadHTML(), strip: NONE, day: NONE };
  // The chips get this whole list, finished work included. `listHTML` gets it too and narrows it
  // by itself, so a chosen moment doesn't take tasks away from the chips.
  const all = [...planToday(), ...planDoneToday()];
  const main = html`${listHTML(all)}${part('fortnight', fortnightHTML())}`;
  const side = html`${part(
    'ready',
    region(t('v2.plan.readiness'), readinessHTML(), { open: true, cls: 'readyregion' }),
  )}${part('fit', region(t('v2.plan.doesNotFit'), planRisksHTML(), { cls: 'fitregion' }))}${goalsRegionHTML()}${togetherHTML()}${part(
    'done',
    region(t('v2.plan.alreadyDone'), html`${doneTodayHTML()}${countButton()}`, { cls: 'doneregion' }),
  )}`;
  // `banners` stands below the day and above the chips here; in the six-tab form it follows the
  // heading directly.
  mainSlot().innerHTML = html`${modeBanner()}${top.head}${top.strip}${planToolsHTML()}${part('day', top.day)}${banners()}${part('chips', planChipsHTML(all))}${page(main, side)}`;
  // Has to come after the line above, which replaces the slot's markup whole: anything done to the
  // old elements would be gone with them.
  paintPlanSearch();
}

/** The six-tab form: the fortnight alone, and what stands beside it. */
function renderPlanSix(): void {
  const fortnight = planTimetableHTML();
  const { note, nav, html: cards } = fortnight;
  const main = fortnightRegion(
    t('v2.plan.timetable'),
    fortnight,
    html`${nav}<p class="fnote">${esc(note)}</p>${cards}`,
  );
  // Readiness isn't asked to start open here, and the last region has the button alone, without
  // the list of what was done today.
  const side = html`${region(t('v2.plan.readiness'), readinessHTML(), { cls: 'readyregion' })}${region(t('v2.plan.doesNotFit'), planRisksHTML(), { cls: 'fitregion' })}${goalsRegionHTML()}${togetherHTML()}${region(t('v2.plan.alreadyDone'), countButton(), { cls: 'doneregion' })}`;
  mainSlot().innerHTML = html`${modeBanner()}${screenHead(t('nav.plan'), planSub())}${banners()}${page(main, side)}`;
}

/**
 * The form is asked for at each draw, and either one writes the slot from scratch, so neither
 * relies on what the other left there.
 */
export const renderPlan = (): void => (navFourOn() ? renderPlanFour() : renderPlanSix());
