// What came of the sentence that set a goal: it stays in the sheet until somebody has read it.
import { fmtHm, hoursText } from '../base/lengths.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { facts } from './parts.ts';
import { shortDay } from './words.ts';

const partHTML = ({ name, due, plannedMin }: MilestoneRecord): Markup =>
  html`<li class="row"><span class="row-main"><span class="row-name">${esc(name ?? '')}</span><span class="row-meta">${facts(!!plannedMin && fmtHm(plannedMin), !!due && shortDay(due))}</span></span></li>`;

const goalHTML = ({ name, hoursPerWeek, targetDate, milestones }: GoalRecord): Markup =>
  html`<section><h3 class="section-h">${esc(name)}</h3><p class="fnote">${facts(!!hoursPerWeek && t('v2.goals.perWeek', { hours: hoursText(hoursPerWeek) }), !!targetDate && shortDay(targetDate))}</p>${milestones.length > 0 && html`<ul>${milestones.map(partHTML)}</ul>`}</section>`;

/** What stands inside the sheet then. `said`: what there is to say about it. */
export const workedOutHTML = (goals: readonly GoalRecord[], said: string): Markup =>
  html`<span class="grab"></span><div class="sheet-head"><h2 id="goalt" tabindex="-1">${esc(t(goals.length ? 'v2.goals.added' : 'v2.commit.set'))}</h2></div>
    <div class="sheet-body">${goals.map(goalHTML)}<p class="msg" id="goalMsg" role="status">${esc(said)}</p></div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="goalDone" ${press('closeOverlay', 'goal')}>${esc(t('buttons.done'))}</button></div>`;
