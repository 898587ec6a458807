// The card of a goal that several people work towards: one's own part with its progress, and what is waited for.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { labelled, numberText, plural, t } from '../base/words.ts';
import { teamMembers } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { part } from '../frame/paint.ts';
import { fmtDue } from '../tasks/when.ts';
import { countReq } from './counted.ts';
import { bar, coinsOf, doneOf, factLine, headHTML } from './parts.ts';
import { tgDay, tgDepState, tgMine, tgOwner, tgTheirs } from './team.ts';
import { stepProgressText } from './words.ts';
import { tasksOfGoal, tasksOfStep } from './worth.ts';

/**
 * Builds the card as markup and changes nothing itself: its buttons carry an action's name with
 * the ids of goal and step. teamGoalHTML splits the steps into one's own and those of others, and
 * hands them to mineHTML and theirsHTML. Both wrap a row in part under the step's id and end it
 * with the button made here, whose label the caller words.
 */
const removeHTML = (goal: GoalRecord, step: MilestoneRecord, label: string): Markup =>
  html`<button type="button" class="btn-icon" aria-label="${esc(label)}" ${press('dropMilestone', goal.id, step.id)}>${icon('x', { size: 16 })}</button>`;

function mineHTML(goal: GoalRecord, step: MilestoneRecord): Markup {
  const work = tasksOfStep(step);
  // Where there is such a text, it stands in place of the tally of tasks, and the coins are left
  // out.
  const counted = stepProgressText(goal, step);
  // Stays false for a step without tasks, so no coins are named for it.
  const coins = !counted && work.length > 0 && coinsOf(goal, step);
  const tick = step.done ? icon('check-circle', { fill: true, size: 22 }) : html`<i class="goal-step"></i>`;
  const name = step.name || t('v2.goals.step');
  return part(
    step.id,
    html`<li class="row${step.done && (' is-done' as Markup)}"><span class="tick" aria-hidden="true">${tick}</span><button type="button" class="row-main" ${press('toggleMilestone', goal.id, step.id)}><span class="row-name">${esc(name)}</span><span class="row-meta num">${factLine(counted || doneOf(work), coins, tgDay(step.due))}</span></button>${
      !step.done &&
      countReq(step) &&
      html`<button type="button" class="btn btn--tertiary btn--small goal-log" aria-haspopup="dialog" aria-label="${esc(`${t('v2.count.log')}: ${name}`)}" ${press('openCountSheet', goal.id, step.id)}>${esc(t('v2.count.log'))}</button>`
    }${removeHTML(goal, step, t('v2.teamGoal.removeAndWork', { name }))}</li>`,
  );
}

function theirsHTML(goal: GoalRecord, step: MilestoneRecord): Markup {
  const { k, txt } = tgDepState(step);
  const [name, what] = [tgOwner(goal, step), step.name || t('v2.goals.step')];
  // Marks a date that is close or gone by, for these two states alone.
  const near = (k === 'late' || k === 'due') && (' is-near' as Markup);
  // A row that is 'off' looks settled like one that is 'in', but keeps its button for asking; only
  // 'in' drops it.
  const settled = k === 'in' || k === 'off';
  return part(
    step.id,
    html`<li class="row${settled && (' is-done' as Markup)}"><span class="row-main"><span class="row-name">${esc(labelled(name, what))}</span><span class="row-meta${near}">${factLine(tgDay(step.due), txt)}</span></span>${
      k !== 'in' &&
      html`<button type="button" class="btn btn--secondary btn--small" aria-haspopup="dialog" aria-label="${esc(t('v2.teamGoal.askAbout', { name, what }))}" ${press('askDelivered', goal.id, step.id)}>${esc(t('v2.teamGoal.ask'))}</button>`
    }${removeHTML(goal, step, t('v2.teamGoal.stopTracking', { name: what }))}</li>`,
  );
}

export function teamGoalHTML(goal: GoalRecord): Markup {
  const [mine, theirs] = [tgMine(goal), tgTheirs(goal)];
  const own = new Set(mine.map(({ id }) => id));
  // Progress is one's own: tasks of other people's steps, tasks without a step and check-ins are
  // left out. With eight tasks on own steps, two of them check-ins and three of the rest done, the
  // bar stands at 3 / 6, or 50.
  const work = tasksOfGoal(goal).filter((task) => own.has(task.milestoneId ?? '') && !task.checkin);
  const done = work.filter((task) => task.status === 'done').length;
  const people = teamMembers(goal).length;
  // The hours are given only to somebody who has a step of their own here.
  const meta = factLine(
    people > 0 && plural('v2.teamGoal.others', people),
    mine.length > 0 &&
      !!goal.hoursPerWeek &&
      t('v2.teamGoal.hoursForYou', { hours: numberText(goal.hoursPerWeek) }),
    fmtDue(goal.targetDate)?.txt,
  );
  // The bar needs at least one task, since 0 / 0 would give it NaN. A group without steps leaves
  // out its heading too, so a goal with neither shows just its head.
  return html`${headHTML(goal, meta)}${
    mine.length
      ? html`<h3 class="fnote">${esc(t('v2.teamGoal.yours'))}</h3>${work.length > 0 && bar((done / work.length) * 100)}<ul>${mine.map((step) => mineHTML(goal, step))}</ul>`
      : NONE
  }${
    theirs.length
      ? html`<h3 class="fnote">${esc(t('team.waitingOn'))}</h3><ul>${theirs.map((step) => theirsHTML(goal, step))}</ul><p class="fnote">${esc(t('help.teamDatesNote'))}</p>`
      : NONE
  }`;
}
