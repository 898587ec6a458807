// What bears a name in the invented week, and in which language.
import { isRecord, type Plain } from '../base/records.ts';
import type { State } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';

type Visit = (slot: string, holder: Plain, field: string) => void;

/** Before the reader's catalogue has come, every text is the English one. */
export function seedLang(): string {
  const lang = quietly(() => globalThis.I18N?.getLanguage());
  return lang && quietly(() => globalThis.I18N?.has(lang)) ? lang : 'en';
}

/** Every place in which the week holds a name: a map of their texts, or each of them visited. */
export function seedNames(state: Partial<State>, visit?: Visit): Record<string, string> {
  const names: Record<string, string> = {};
  const slot = (key: string, holder: unknown, field: string): void => {
    if (!isRecord(holder) || typeof holder[field] !== 'string') return;
    if (visit) visit(key, holder, field);
    else names[key] = holder[field];
  };
  for (const task of state.tasks ?? []) {
    slot(`t:${task.id}`, task, 'name');
    for (const step of task.steps ?? []) slot(`s:${task.id}:${step.id}`, step, 'text');
  }
  for (const entry of state.timetable ?? []) {
    slot(`c:${entry.id}`, entry, 'name');
    slot(`l:${entry.id}`, entry, 'location');
  }
  for (const med of state.meds ?? []) {
    slot(`md:${med.id}`, med, 'name');
    slot(`mdd:${med.id}`, med, 'dose');
  }
  for (const routine of state.routines ?? []) if (!routine.core) slot(`rt:${routine.id}`, routine, 'name');
  for (const book of state.books ?? []) slot(`b:${book.id}`, book, 'name');
  for (const goal of state.goals ?? []) {
    slot(`g:${goal.id}`, goal, 'name');
    slot(`r:${goal.id}`, goal.revisionOf, 'name');
    for (const step of goal.milestones) slot(`m:${goal.id}:${step.id}`, step, 'name');
  }
  state.feed?.forEach((entry, i) => {
    slot(`f:${i}`, entry, 'nm');
  });
  return names;
}
