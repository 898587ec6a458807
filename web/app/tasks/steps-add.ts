// A new step, in the person's own words.
import { STEPS_MAX } from '../core/records/task.ts';
import { helpInstead } from '../frame/help.ts';
import { findTask } from './measures.ts';
import { newStep, stepsChanged, taskSteps } from './steps.ts';

/** Adds what stands in the field for a new step. */
export function stepAdd(id: string): void {
  const task = findTask(id);
  const field = document.getElementById('stepIn') as HTMLInputElement | null;
  const text = field?.value.trim();
  if (!task || !field || !text || helpInstead(field)) return;
  field.value = '';
  task.steps = [...taskSteps(task), newStep(text)].slice(0, STEPS_MAX);
  task.stepsOn = true;
  stepsChanged(task, true);
}
