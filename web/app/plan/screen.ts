// The Plan tab: the chosen day in the order of time, what is on today, and the two weeks ahead.
import { board } from '../base/board.ts';
import { nowMin } from '../base/clock.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { navFourOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { offline } from '../core/sync/network.ts';
import { skinOn } from '../frame/appearance.ts';
import { modeBanner } from '../frame/lock.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { mainSlot } from '../frame/slot.ts';
import { planSub } from '../frame/subtitles.ts';
import { goalBehindHTML } from '../goals/fix.ts';
import { goalsHTML } from '../goals/panel.ts';
import { doneTodayHTML, planRisksHTML, planTogetherHTML } from './aside.ts';
import { dvBlocks } from './day-blocks.ts';
import { type Fortnight, planTimetableHTML } from './fortnight.ts';
import { planChipsHTML, planCommitmentHTML, planGroupsHTML } from './list.ts';
import { readinessHTML } from './readiness.ts';
import { paintPlanSearch, planSearchHTML } from './search.ts';
import { pdayChosen, pdayDate, planStitchTopHTML } from './timeline.ts';
import { planCue, planCueOf, planDoneToday, planToday } from './today.ts';
import { planToolsHTML } from './tools.ts';

const banners = (): Markup => html`${board.offlineBanner?.()}${board.twinBanner?.()}${board.liveBanner?.()}`;

const planHeadHTML = (): Markup =>
  screenHead(t('nav.plan'), pdayDate(todayStr(), { weekday: 'short', day: 'numeric', month: 'short' }));

/** What was done without a session counts too, whenever somebody thinks of it. */
const countButton = (): Markup =>
  html`<button type="button" class="btn btn--tertiary" ${press('askForgotIt')}>${esc(t('buttons.countSomethingNotHere'))}</button>`;

/** `told`: the day above says already how much of it is left. */
function listHTML(told: boolean): { chips: Markup; body: Markup } {
  const all = [...planToday(), ...planDoneToday()];
  const chosen = planCue();
  // A moment that nothing has any more shows everything again.
  const cue = all.some((task) => planCueOf(task) === chosen) ? chosen : null;
  const list = cue ? all.filter((task) => planCueOf(task) === cue) : all;
  return {
    chips: planChipsHTML(all),
    body: list.length
      ? html`${part('commit', planCommitmentHTML(list))}${planGroupsHTML(list)}`
      : told
        ? NONE
        : html`<p class="empty">${esc(t('v2.plan.empty'))}</p>`,
  };
}

/** The strip above says already what waits for a connection. */
const changeButton = (): Markup =>
  offline()
    ? NONE
    : html`<button type="button" class="btn btn--tertiary btn--small" aria-haspopup="dialog" ${press('openPlanner')}>${esc(t('v2.planTools.change'))}</button>`;

/** Nothing was ever written down: two weeks of clear days would only say so again. */
const unused = () => !S.tasks.length && !S.timetable.length;

const fortnightHTML = ({ load, empty, note, nav, html: cards }: Fortnight): Markup =>
  region(
    t('v2.plan.fortnight'),
    html`${part('search', planSearchHTML())}<div class="fort-body">${nav}${empty && html`<p class="fnote">${esc(note)}</p>`}${cards}</div>`,
    { open: true, cls: 'fortregion', act: changeButton(), ...(load > 0 && { aside: fmtHm(load) }) },
  );

const goalsRegionHTML = (): Markup =>
  part('goals', region(t('plan.goals'), html`${goalBehindHTML()}${goalsHTML()}`, { cls: 'goalsregion' }));

const togetherHTML = (): Markup =>
  part('together', region(t('v2.plan.together'), planTogetherHTML(), { cls: 'togregion' }));

function renderPlanFour(): void {
  const skin = skinOn();
  const top = skin ? planStitchTopHTML() : { head: planHeadHTML(), strip: NONE, day: NONE };
  const todayShown = skin && pdayChosen() === todayStr();
  const hours = dvBlocks(todayStr());
  // Above stands that nothing is planned, or what is still to come. With something ahead, today isn't over on any day.
  const told = skin && ((todayShown && !hours.length) || hours.some(({ to }) => to > nowMin()));
  const { chips, body } = listHTML(told);
  const fortnight = planTimetableHTML(todayShown);
  // Under another day's hours the list says whose it is.
  const whose =
    skin && !todayShown && body ? html`<h2 class="section-h pcommit">${esc(t('common.today'))}</h2>` : NONE;
  const main = html`${part('day', top.day)}${part('whose', whose)}${part('chips', chips)}${body}`;
  const side = html`${part('fortnight', unused() ? NONE : fortnightHTML(fortnight))}${part(
    'ready',
    region(t('v2.plan.readiness'), readinessHTML(), { open: true, cls: 'readyregion' }),
  )}${part('fit', region(t('v2.plan.doesNotFit'), planRisksHTML(), { cls: 'fitregion' }))}${goalsRegionHTML()}${togetherHTML()}${part(
    'done',
    region(t('v2.plan.alreadyDone'), html`${doneTodayHTML()}${countButton()}`, { cls: 'doneregion' }),
  )}`;
  mainSlot().innerHTML = html`${modeBanner()}${top.head}${top.strip}${planToolsHTML()}${banners()}${page(main, side)}`;
  paintPlanSearch();
}

/** The six-tab form: the fortnight alone, and what stands beside it. */
function renderPlanSix(): void {
  const { note, nav, html: cards } = planTimetableHTML();
  const main = region(t('v2.plan.timetable'), html`${nav}<p class="fnote">${esc(note)}</p>${cards}`, {
    open: true,
    cls: 'fortregion',
    act: changeButton(),
  });
  const side = html`${region(t('v2.plan.readiness'), readinessHTML(), { cls: 'readyregion' })}${region(t('v2.plan.doesNotFit'), planRisksHTML(), { cls: 'fitregion' })}${goalsRegionHTML()}${togetherHTML()}${region(t('v2.plan.alreadyDone'), countButton(), { cls: 'doneregion' })}`;
  mainSlot().innerHTML = html`${modeBanner()}${screenHead(t('nav.plan'), planSub())}${banners()}${page(main, side)}`;
}

export const renderPlan = (): void => (navFourOn() ? renderPlanFour() : renderPlanSix());
