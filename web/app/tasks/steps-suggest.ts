// Steps suggested by the language model, when somebody asks for them.

import { isRecord } from '../base/records.ts';
import { t } from '../base/words.ts';
import { aiOff, modelReachable } from '../core/ai.ts';
import { STEP_LEN, STEPS_MAX } from '../core/records/task.ts';
import { api } from '../core/sync/api.ts';
import { crisisInstead, helpInstead } from '../frame/help.ts';
import { netNote } from '../frame/net.ts';
import { toast } from '../frame/toast.ts';
import { findTask } from './measures.ts';
import { newStep, stepsChanged, stepsRepaint, taskSteps } from './steps.ts';

/** The task whose steps are being suggested: one at a time. */
let stepsBusy: string | null = null;

export const suggesting = (id: string): boolean => stepsBusy === String(id);

export type Suggested = { crisis: true } | { steps: string[]; check: boolean } | null;

/** Null when nothing came of it: the task then keeps the steps it had. */
export async function stepsSuggest(id: string): Promise<Suggested> {
  const asked = findTask(id);
  if (!asked || stepsBusy !== null || aiOff()) return null;
  if (helpInstead(null, asked.name)) return { crisis: true };
  if (!modelReachable()) {
    netNote(t('v2.steps.suggest'));
    return null;
  }
  stepsBusy = String(id);
  asked.stepsOn = true;
  asked.steps = taskSteps(asked);
  stepsRepaint(asked);

  const body = { text: asked.name, minutes: Number.isFinite(asked.len) ? asked.len : null };
  const answer = await api('/api/ai/tasksteps', { method: 'POST', body }).catch(() => null);
  stepsBusy = null;
  // The sheet may be closed by now, and the task gone.
  const task = findTask(id);
  if (!task) return null;
  if (answer?.['crisis'] === true) {
    stepsRepaint(task);
    crisisInstead(task.name);
    return { crisis: true };
  }
  const given = Array.isArray(answer?.['steps']) ? (answer['steps'] as unknown[]) : [];
  const steps = given
    .map((step) => (isRecord(step) && typeof step['label'] === 'string' ? step['label'] : ''))
    .map((text) => text.trim().slice(0, STEP_LEN).trimEnd())
    .filter(Boolean);
  if (!steps.length) {
    stepsRepaint(task);
    toast(t(answer ? 'v2.steps.suggestNone' : 'v2.steps.suggestFail'));
    return null;
  }
  const check = answer?.['review'] === true;
  const fresh = steps.map((text) => ({ ...newStep(text), by: 'tolvek' as const }));
  task.steps = [...taskSteps(task), ...fresh].slice(0, STEPS_MAX);
  task.stepsOn = true;
  if (check) task.stepsCheck = true;
  else delete task.stepsCheck;
  stepsChanged(task);
  return { steps, check };
}
