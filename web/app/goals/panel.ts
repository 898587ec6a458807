// Goals on the Plan screen: what the week can carry, and each goal with how far it is and what it still needs.

import { USUAL_HOURS } from '../../lib/goal-news.ts';
import { icon } from '../base/icons.ts';
import { fmtHm, hoursText, wholeHours } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { numberText, plural, t } from '../base/words.ts';
import { intentOn } from '../core/flags.ts';
import { isCommitment, isLimit } from '../core/intent.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import { offline } from '../core/sync/network.ts';
import { capacityState } from '../day/week-capacity.ts';
import { part } from '../frame/paint.ts';
import { toast } from '../frame/toast.ts';
import { fmtDue } from '../tasks/when.ts';
import { isCounted } from './counted.ts';
import { goalPace } from './pace.ts';
import { bar, coinsOf, doneOf, factLine, headHTML, stepCoins } from './parts.ts';
import { goalById } from './remove.ts';
import { revisionFieldHTML } from './revision.ts';
import { isTeamGoal } from './team.ts';
import { teamGoalHTML } from './team-card.ts';
import { progressLine, requirementLine, shortDay, typedProgress } from './words.ts';
import { goalProgress, tasksOfStep } from './worth.ts';

/** What is counted the way it was said has no steps. */
function commitmentHTML(goal: GoalRecord): Markup {
  const progress = typedProgress(goal);
  const button = (label: string, act: Markup) =>
    html`<button type="button" class="btn btn--tertiary btn--small goal-log" aria-haspopup="dialog" ${act}>${esc(label)}</button>`;
  const log = isLimit(goal)
    ? button(t('v2.limit.log'), press('openLimitSheet', goal.id))
    : isCounted(goal) && button(t('v2.count.log'), press('openCountSheet', goal.id));
  const note = goal.capNote && html`<p class="fnote">${esc(goal.capNote)}</p>`;
  return html`${headHTML(goal, esc(requirementLine(goal)))}${progressLine(goal)}${progress && progress.kind !== 'limit' && bar(progress.pct)}${log}${note}`;
}

function stepHTML(goal: GoalRecord, step: MilestoneRecord): Markup {
  const work = tasksOfStep(step);
  const count = doneOf(work);
  const coins = work.length > 0 && coinsOf(goal, step);
  const tick = step.done ? icon('check-circle', { fill: true, size: 22 }) : html`<i class="goal-step"></i>`;
  const name = step.name || t('v2.goals.step');
  return part(
    step.id,
    html`<li class="row${step.done && (' is-done' as Markup)}"><span class="tick" aria-hidden="true">${tick}</span><button type="button" class="row-main" ${press('toggleMilestone', goal.id, step.id)}><span class="row-name">${esc(name)}</span><span class="row-meta num">${factLine(count, coins, step.due && shortDay(step.due))}</span></button><button type="button" class="btn-icon" aria-label="${esc(t('v2.goals.removeStep', { name }))}" ${press('dropMilestone', goal.id, step.id)}>${icon('x', { size: 16 })}</button></li>`,
  );
}

function willNotFitHTML(goal: GoalRecord): Markup {
  const pace = goalPace(goal);
  if (!pace || pace.ok || !pace.days) return NONE;
  const why = t('v2.goals.lateWhy', {
    work: fmtHm(pace.leftMin),
    days: plural('v2.goals.daysLeft', pace.days),
    week: hoursText(goal.hoursPerWeek || USUAL_HOURS),
  });
  return html`<div class="notice"><p><b>${esc(t('goals.willNotFit'))}</b></p><p>${esc(why)}</p><div class="btns"><button type="button" class="btn btn--tertiary" ${press('extendGoal', goal.id)}>${esc(t('buttons.moveTheDate'))}</button><button type="button" class="btn btn--tertiary" ${press('raiseGoalHours', goal.id)}>${esc(t('buttons.moreHours'))}</button></div></div>`;
}

function steppedHTML(goal: GoalRecord): Markup {
  const paused = goal.status === 'paused';
  const { done, total, pct } = goalProgress(goal);
  const meta = factLine(
    paused && t('v2.pause.pausedLabel'),
    !!goal.hoursPerWeek && t('setup.rows.week.show.manual', { n: numberText(goal.hoursPerWeek) }),
    fmtDue(goal.targetDate)?.txt,
    total > 0 && t('v2.progress.ofWhich', { done, total }),
  );
  const rest = html`<button type="button" class="btn btn--tertiary btn--small" ${paused ? press('resumeGoal', goal.id) : press('pauseGoal', goal.id)}>${esc(t(paused ? 'v2.pause.resume' : 'v2.pause.pause'))}</button>`;
  const steps = miles(goal);
  const list = steps.length > 0 && html`<ul>${steps.map((step) => stepHTML(goal, step))}</ul>`;
  return html`${headHTML(goal, meta, rest)}${total > 0 && bar(pct)}${!paused && willNotFitHTML(goal)}${goal.why && html`<p class="fnote">${esc(goal.why)}</p>`}${!paused && revisionFieldHTML(goal)}${list}`;
}

function capacityHTML(): Markup {
  const { cap, used, pct, over, tight } = capacityState();
  const note = over ? t('goals.overCommitted') : tight ? t('goals.closeToLimit') : '';
  const line = factLine(
    t('v2.goals.capUsed', { hours: wholeHours(used) }),
    t('v2.goals.capCan', { hours: wholeHours(cap) }),
  );
  return html`<div class="goal-cap"><p class="fnote">${line}</p>${bar(pct)}${note && html`<p class="fnote">${esc(note)}</p>`}</div>`;
}

const withOthers = (): Markup =>
  html`<button type="button" class="btn btn--tertiary" aria-haspopup="dialog" ${press('openTeamSheet')}>${esc(t('buttons.setOneWithOthers'))}</button>`;

function cardHTML(goal: GoalRecord): Markup {
  if (isTeamGoal(goal)) return teamGoalHTML(goal);
  return intentOn() && (isCommitment(goal) || isLimit(goal)) ? commitmentHTML(goal) : steppedHTML(goal);
}

export function goalsHTML(): Markup {
  const goals = S.goals.filter((goal) => goal.status === 'active' || goal.status === 'paused');
  if (!goals.length)
    return html`<p class="fnote">${esc(t('help.goalOutcomeNote'))}</p><div class="btns"><button type="button" class="btn btn--secondary" aria-haspopup="dialog"${offline() && (' disabled' as Markup)} ${press('openGoalSheet')}>${esc(t('v2.goals.setAGoal'))}</button>${withOthers()}</div>`;
  return html`${capacityHTML()}${goals.map((goal) =>
    part(
      goal.id,
      html`<div class="goal${goal.status === 'paused' && (' is-paused' as Markup)}" role="group" aria-label="${esc(goal.name)}">${cardHTML(goal)}</div>`,
    ),
  )}<div class="btns"><button type="button" class="btn btn--tertiary" aria-haspopup="dialog" ${press('openGoalSheet')}>${esc(t('buttons.addAnotherGoal'))}</button>${withOthers()}</div>`;
}

/** A step is never ticked by hand. Pressed, it says what it still needs. */
export function toggleMilestone(goalId: string, stepId: string): void {
  const goal = goalById(goalId);
  const step = miles(goal).find((each) => each.id === stepId);
  if (!goal || !step) return;
  const coins = stepCoins(goal, step);
  const left = tasksOfStep(step).filter((task) => task.status !== 'done').length;
  if (step.done) toast(plural('success.milestonePaid', coins));
  else if (!left) toast(t('errors.nothingPlannedForStep'));
  else toast(plural('info.sessionsRemaining', left, { coins }));
}
