// What the cards of goals share.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { labelled, t } from '../base/words.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { seasonCoins } from '../rewards/season.ts';
import { joined } from './words.ts';
import { msShare } from './worth.ts';

export const bar = (pct: number): Markup =>
  html`<span class="bar"><span style="inline-size: ${Math.min(100, Math.max(0, Math.round(pct)))}%"></span></span>`;

export const factLine = (...parts: Parameters<typeof joined>[0]): Markup => esc(joined(parts));

/** How much of a step's work is done; nothing where there is none. */
export const doneOf = (work: readonly TaskRecord[]): string =>
  work.length ? `${work.filter((task) => task.status === 'done').length}/${work.length}` : '';

/** What a step pays as the season has it now, or paid then. */
export function stepCoins(goal: GoalRecord, step: MilestoneRecord): number {
  const share = msShare(goal, step);
  return S.pays?.find(({ id }) => id === `step ${step.id}`)?.coins ?? (share && seasonCoins(share, 'deep'));
}

/** The same, as short as the step's line. */
export function coinsOf(goal: GoalRecord, step: MilestoneRecord): string | false {
  const coins = stepCoins(goal, step);
  return coins > 0 && !rewardsHidden() && `${coins}c`;
}

const removeHTML = (goal: GoalRecord): Markup =>
  html`<button type="button" class="btn-icon" aria-label="${esc(labelled(t(goal.team ? 'buttons.removeTeamGoal' : 'buttons.removeGoal'), goal.name))}" ${press('dropGoal', goal.id)}>${icon('x', { size: 18 })}</button>`;

export const headHTML = (goal: GoalRecord, meta: Markup, more?: Markup): Markup =>
  html`<div class="goal-head"><span class="row-main"><span class="row-name">${esc(goal.name)}</span>${meta && html`<span class="row-meta">${meta}</span>`}</span>${more}${removeHTML(goal)}</div>`;
