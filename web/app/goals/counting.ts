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
import { isOpen } from '../tasks/measures.ts';
import { goalById } from './remove.ts';
import { rollCommitments } from './roll.ts';
import { amountOf, requirementOf, stepProgressNumbers, typedProgress, unitWord } from './words.ts';
import { tasksOfGoal } from './worth.ts';

const USAGE_KEPT = 2000;
/** "How many pages": what is counted, before anybody knows how many. */
const MANY = 100;

const held = (value: number, least: number, most: number, none: number): number =>
  Math.min(most, Math.max(least, Math.round(value) || none));

/** What is counted in things, not in minutes: a goal, or one's own step of a shared one. */
interface Count {
  goal: GoalRecord;
  step?: MilestoneRecord;
  of: GoalRecord | MilestoneRecord;
}

export function countOf(goal: GoalRecord | undefined, step?: MilestoneRecord): Count | null {
  if (goal?.status !== 'active' || step?.owner || step?.done) return null;
  const of = step ?? goal;
  const r = requirementOf(of);
  return r?.shape === 'quantity' && !r.totalMinutes && (r.quantity ?? 0) > 0 ? { goal, of, step } : null;
}

function countTarget(goalId: string, stepId: string): Count | null {
  const goal = goalById(goalId);
  const step = miles(goal).find(({ id }) => id === stepId);
  return stepId && !step ? null : countOf(goal, step);
}

/** The next planned one of what is counted. */
function nextCountTask({ goal, step }: Count): TaskRecord | undefined {
  const day = (task: TaskRecord) => task.day ?? '';
  return tasksOfGoal(goal)
    .filter((task) => isOpen(task) && (task.milestoneId ?? '') === (step?.id ?? '') && (task.units ?? 0) > 0)
    .sort((a, b) => (day(a) < day(b) ? -1 : day(a) > day(b) ? 1 : 0))[0];
}

/** What is planned is ticked first, so that the count and the plan stay one thing. The minutes are shared out. */
function logCountDone(what: Count, count: number, minutes: number): void {
  const { goal, step, of } = what;
  const all = held(count, 1, 999, 1);
  const mins = held(minutes, 1, 600, 1);
  const share = (units: number) => Math.max(1, Math.round((mins * units) / all));
  let left = all;
  for (let task = nextCountTask(what); left > 0 && task; task = nextCountTask(what)) {
    task.units = Math.min(left, task.units ?? 1);
    left -= task.units;
    bankMinutes(task.name, task.cat ?? 'Other', share(task.units), task);
  }
  if (left > 0) {
    const today = todayStr();
    const task: TaskRecord = {
      id: uid(),
      name: of.name || goal.name,
      cat: String(of.intent?.['cat'] ?? 'Other'),
      priority: 2,
      status: 'queued',
      len: S.prefLen || 50,
      sessionsLeft: 1,
      sessionsTotal: 1,
      sessionsDone: 0,
      goalId: goal.id,
      milestoneId: step?.id ?? null,
      kind: 'total_quantity',
      units: left,
      unit: requirementOf(of)?.unit ?? '',
      day: today,
      unitDue: today,
      created: Date.now(),
    };
    S.tasks.push(task);
    bankMinutes(task.name, task.cat ?? 'Other', share(left), task);
  }
  quietly(rollCommitments);
  save();
}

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

const typed = (id: string): number => Number((document.getElementById(id) as HTMLInputElement | null)?.value);

export function openCountSheet(goalId: string, stepId = ''): void {
  const what = countTarget(goalId, stepId);
  if (!guard() || !what) return;
  const mins = held(nextCountTask(what)?.blockMin ?? 50, 5, 600, 50);
  const unit = requirementOf(what.of)?.unit ?? '';
  const field = (name: string, label: string, most: number, value: number, note?: string) =>
    html`<form class="field" ${on('submit', 'doCountLog', goalId, stepId)}><label for="${esc(name)}">${esc(label)}</label><input class="input" id="${esc(name)}" type="number" inputmode="numeric" min="1" max="${most}" value="${value}">${note && html`<p class="fnote">${esc(note)}</p>`}</form>`;
  sheet(
    'cnt',
    what.of.name || what.goal.name,
    'v2.count.title',
    () =>
      html`${field('cntn', t('v2.count.howMany', { unit: unitWord(unit, MANY) }), 999, 1)}${field('cntmin', t('errors.howLongDidItTake'), 600, mins, t('v2.count.minsNote'))}`,
    'buttons.yesItIsDone',
    press('doCountLog', goalId, stepId),
  );
}

export function doCountLog(goalId: string, stepId = ''): void {
  const what = countTarget(goalId, stepId);
  // Pressed twice, the sheet is on its way out already.
  if (!what || !openPanel('cnt')) return;
  const [count, minutes] = [typed('cntn'), typed('cntmin')];
  closeOverlay('cnt');
  const { goal, step } = what;
  // Asked before it counts: the next answer may still be on its way.
  const {
    done = 0,
    total = 0,
    unit = '',
  } = (step ? stepProgressNumbers(goal, step) : typedProgress(goal)) ?? {};
  logCountDone(what, count, minutes);
  const now = amountOf(done + held(count, 1, 999, 1));
  if (total) toast(t('v2.count.logged', { done: now, total: amountOf(total), unit: unitWord(unit, total) }));
  render();
}

/** Rows, not a sum: two devices that both add to a sum would lose one of the two. */
export function logLimitUse(id: string, amount: number): boolean {
  if (!(amount > 0) || !Number.isFinite(amount)) return false;
  const entry = { id: String(id), day: todayStr(), amount: Math.round(amount * 100) / 100, at: present() };
  S.usage = [...S.usage, entry].slice(-USAGE_KEPT);
  save();
  return true;
}

export function openLimitSheet(id: string): void {
  const goal = goalById(id);
  if (!guard() || !goal) return;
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
  if (!openPanel('limit') || !logLimitUse(id, typed('limn'))) return;
  closeOverlay('limit');
  toast(t('v2.limit.saved'));
  render();
}
