// Saying by hand what a commitment counts: a book that was finished, or what was used of a limit.

import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { uid } from '../core/ids.ts';
import { miles } from '../core/milestones.ts';
import type { GoalRecord, MilestoneRecord } from '../core/records/goal.ts';
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { guard } from '../frame/lock.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { bankMinutes } from '../progress/bank.ts';
import {
  clearPlanned,
  countReq,
  countUnit,
  isCounted,
  type Owner,
  plannedOf,
  requirementOf,
  stepCountUnit,
} from './counted.ts';
import { goalById } from './remove.ts';
import { rollCommitments } from './roll.ts';
import { amountOf, unitWord } from './words.ts';
import { missingOf } from './worth.ts';

/**
 * Only the newest rows of use are kept; past this many the oldest drop out.
 */
const USAGE_KEPT = 2000;
/** "How many pages": what is counted, before anybody knows how many. */
const MANY = 100;

/**
 * Rounds, then keeps the value in its range. What rounds to zero or is no number takes `none`
 * before the range applies: with 5 to 600 and 50 as `none`, 0.3 becomes 50 and not 5, while -4
 * becomes 5.
 */
const held = (value: number, least: number, most: number, none: number): number =>
  Math.min(most, Math.max(least, Math.round(value) || none));

/**
 * What the sheet and the logging both work from, so that they agree on which record counts and
 * which tasks are its work.
 */
interface CountTarget {
  goal: GoalRecord;
  step?: MilestoneRecord;
  /** The goal, or the step: what is counted. */
  rec: Owner;
  /**
   * As the requirement has it; `unitWord` turns it into the word that is shown.
   */
  unit: string;
  /** Its work. */
  scope(task: TaskRecord): boolean;
}

/** What is counted in things: a goal, or one's own step of a shared one. */
function countTarget(goalId: string, stepId: string): CountTarget | null {
  const goal = goalById(goalId);
  // An empty step id means the goal itself, which must be active and counted.
  if (!stepId)
    return goal && isCounted(goal)
      ? {
          goal,
          rec: goal,
          unit: countUnit(goal),
          // Tasks of a step are left out: a book logged on the goal must not clear what is planned
          // for one of its steps.
          scope: (task) => task.goalId === goal.id && !task.milestoneId,
        }
      : null;
  const step = miles(goal).find(({ id }) => id === stepId);
  // A step that somebody else owes, one that is done and one without a countable quantity can't be
  // logged.
  return goal && step && !step.owner && !step.done && countReq(step)
    ? {
        goal,
        step,
        rec: step,
        unit: stepCountUnit(step),
        scope: (task) => task.milestoneId === step.id,
      }
    : null;
}

/**
 * Skips the sittings that only lead up to a unit, so the sheet suggests the length of a row that
 * finishes something.
 */
const nextCountTask = ({ scope }: CountTarget): TaskRecord | undefined =>
  plannedOf(scope).find(({ units = 0 }) => units > 0);

/**
 * What was finished is a row of its own, and planned ones leave for it: two devices that both ticked one planned row would
 * have counted it once.
 */
export function logCountDone(goalId: string, n: number, mins: number, stepId = ''): boolean {
  const target = countTarget(goalId, stepId);
  if (!target) return false;
  const { goal, step, rec, unit, scope } = target;
  // An empty or unreadable number counts as one, and one entry can't be more than 999.
  const units = held(n, 1, 999, 1);
  const today = todayStr();
  const task: TaskRecord = {
    id: uid(),
    name: rec.name || goal.name,
    cat: String(rec.intent?.['cat'] ?? 'Other'),
    priority: 2,
    status: 'done',
    len: S.prefLen || 50,
    sessionsLeft: 0,
    sessionsTotal: 1,
    sessionsDone: 0,
    goalId: goal.id,
    milestoneId: step?.id ?? null,
    kind: 'total_quantity',
    units,
    unit,
    day: today,
    unitDue: today,
    created: Date.now(),
  };
  // The row is done from the start, so it isn't among the planned ones that leave on the next
  // line. Its units do the counting, and `bankMinutes` books the time on the same row.
  S.tasks.push(task);
  clearPlanned(scope, units);
  bankMinutes(task.name, task.cat ?? 'Other', held(mins, 1, 600, 1), task);
  // Comes after the clearing and the banking, so that the plan is laid from what is really left.
  quietly(rollCommitments);
  save();
  return true;
}

/**
 * The frame that both sheets share. `key` names the panel and the ids in it, and `fields` is a
 * function, so the fields are made anew at each drawing.
 */
const sheet = (
  key: 'cnt' | 'limit',
  name: string,
  title: TextKey,
  fields: () => Markup,
  button: TextKey,
  does: Markup,
): void =>
  mountSheet(
    key,
    () => html`<section class="sheet ask" id="${esc(key)}sheet" aria-labelledby="${esc(key)}t"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="${esc(key)}t">${esc(t(title))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', key)}>${icon('x')}</button></div>
    <p class="fnote">${esc(name)}</p>${fields()}<button type="button" class="btn btn--primary btn--full" ${does}>${esc(t(button))}</button></section>`,
  );

/**
 * A missing field gives NaN and an empty one 0. `held` turns both into its usual value, and
 * `logLimitUse` refuses both.
 */
const typed = (id: string): number => Number((document.getElementById(id) as HTMLInputElement | null)?.value);

export function openCountSheet(goalId: string, stepId = ''): void {
  const target = countTarget(goalId, stepId);
  if (!guard() || !target) return;
  // Suggests the length of the next planned row that finishes a unit, or 50 minutes where there is
  // none.
  const mins = held(nextCountTask(target)?.blockMin ?? 50, 5, 600, 50);
  // Each field is a form of its own, so Enter in either logs the same as the button.
  const field = (name: string, label: string, most: number, value: number, note?: string) =>
    html`<form class="field" ${on('submit', 'doCountLog', goalId, stepId)}><label for="${esc(name)}">${esc(label)}</label><input class="input" id="${esc(name)}" type="number" inputmode="numeric" min="1" max="${most}" value="${value}">${note && html`<p class="fnote">${esc(note)}</p>`}</form>`;
  sheet(
    'cnt',
    target.rec.name || target.goal.name,
    'v2.count.title',
    () =>
      html`${field('cntn', t('v2.count.howMany', { unit: unitWord(target.unit, MANY) }), 999, 1)}${field('cntmin', t('errors.howLongDidItTake'), 600, mins, t('v2.count.minsNote'))}`,
    'buttons.yesItIsDone',
    press('doCountLog', goalId, stepId),
  );
}

export function doCountLog(goalId: string, stepId = ''): void {
  const target = countTarget(goalId, stepId);
  // Pressed twice, the sheet is on its way out already.
  if (!target || !openPanel('cnt')) return;
  // Both are read before the sheet closes, since its fields go with it.
  const [count, minutes] = [typed('cntn'), typed('cntmin')];
  closeOverlay('cnt');
  if (!logCountDone(goalId, count, minutes, stepId)) return;
  const total = countReq(target.rec)?.quantity ?? 0;
  // What is done is found from what is missing: with 28 in all and 25 missing, 3 are reported.
  // `S.tasks` is read again here, after the logging, so the new row is in it.
  const done = total - (missingOf(target.rec, S.tasks.filter(target.scope)) ?? 0);
  const unit = unitWord(target.unit, total);
  toast(t('v2.count.logged', { done: amountOf(done), total: amountOf(total), unit }));
  render();
}

/** Rows, not a sum: two devices that both add to a sum would lose one of the two. */
export function logLimitUse(id: string, amount: number): boolean {
  // Refuses zero, negative amounts, NaN and Infinity, so no row is written for an empty field.
  if (!(amount > 0) || !Number.isFinite(amount)) return false;
  // Two decimals are kept: 12.346 becomes 12.35.
  const entry = { id: String(id), day: todayStr(), amount: Math.round(amount * 100) / 100, at: present() };
  S.usage = [...S.usage, entry].slice(-USAGE_KEPT);
  save();
  return true;
}

export function openLimitSheet(id: string): void {
  const goal = goalById(id);
  if (!guard() || !goal) return;
  // The unit only chooses the label. The number is logged as it is typed, with no conversion.
  const label = requirementOf(goal)?.unit === 'minutes' ? 'v2.limit.minutes' : 'v2.limit.amount';
  sheet(
    'limit',
    goal.name,
    'v2.limit.howMuch',
    () =>
      html`<form class="field" ${on('submit', 'saveLimitUse', goal.id)}><label for="limn">${esc(t(label))}</label><input class="input" id="limn" type="number" inputmode="decimal" min="0" step="any" autocomplete="off"></form>`,
    'buttons.save',
    press('saveLimitUse', goal.id),
  );
}

export function saveLimitUse(id: string): void {
  // A closed panel stops a second press from logging twice. A refused amount returns before the
  // closing, so the sheet stays open for another try.
  if (!openPanel('limit') || !logLimitUse(id, typed('limn'))) return;
  closeOverlay('limit');
  toast(t('v2.limit.saved'));
  render();
}
