// Answering a sentence that wants work broken down: the task is found or added, and its steps suggested.
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { findTask } from '../tasks/measures.ts';
import { stepsTurnOn } from '../tasks/steps.ts';
import { stepsSuggest } from '../tasks/steps-suggest.ts';
import { tellTolvek } from './tell.ts';
import { toldTask } from './told-task.ts';

const NAME_MAX = 120;
/** A shorter name is found in too many words. */
const LEAST_NAME = 4;

/** The task of that name, else one that holds the words, else one whose name the words hold. */
export function stepsTaskNamed(name: string): TaskRecord | undefined {
  const said = name.toLowerCase();
  const open = S.tasks
    .filter((task) => task.status !== 'done' && task.kind !== 'travel' && task.name)
    .map((task) => ({ task, is: task.name.toLowerCase() }));
  const found =
    open.find(({ is }) => is === said) ??
    open.find(({ is }) => is.includes(said)) ??
    open.find(({ is }) => is.length >= LEAST_NAME && said.includes(is));
  return found?.task;
}

function addNamed(name: string): TaskRecord {
  const task = toldTask(name.slice(0, NAME_MAX), { cat: 'Other' });
  S.tasks.push(task);
  save();
  return task;
}

export async function tellSteps({ name }: { name: string }): Promise<{ crisis: true } | { text: string }> {
  let task = stepsTaskNamed(name);
  if (!task) {
    const told = await tellTolvek(name, { bucket: 'now', noAsk: true }).catch(() => null);
    if (told && 'crisis' in told) return told;
    task = findTask(told && 'ids' in told ? told.ids[0] : null) ?? addNamed(name);
  }
  const of = { name: task.name };
  if (aiOff() || !modelThere()) {
    stepsTurnOn(task.id);
    return { text: t('v2.steps.tellAiOff', of) };
  }
  const suggested = await stepsSuggest(task.id);
  if (suggested && 'crisis' in suggested) return suggested;
  if (!suggested) {
    stepsTurnOn(task.id);
    return { text: t('v2.steps.tellFail', of) };
  }
  const { steps, check } = suggested;
  const lines = [t('v2.steps.tellDone', of), ...steps.map((step, i) => `${i + 1}. ${step}`)];
  if (check) lines.push(t('v2.steps.suggestCheck'));
  return { text: lines.join('\n') };
}
