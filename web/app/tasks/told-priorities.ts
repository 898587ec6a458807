// How much told work matters, asked under the reply that says what was added.
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { paint } from '../frame/paint.ts';
import { prioRowHTML } from './buckets.ts';
import { findTask } from './measures.ts';
import { wholeName } from './piece-names.ts';

const SHOWN = 12;

/** What the reply on screen added. */
let tellPrioIds: string[] = [];

export function showTellPriorities(ids: readonly string[]): void {
  tellPrioIds = ids.map(String);
  paintTellPriorities();
}

/** One thing may be several tasks: "Essay (1 of 4)", or "Exam: core concepts" and what else prepares for it. */
export function thingOf({ name, goalId }: TaskRecord): string {
  const exam = goalId ? S.goals.find((goal) => goal.id === goalId && goal.kind === 'event_prep') : undefined;
  return exam?.name ?? wholeName(name);
}

export function paintTellPriorities(): void {
  const reply = document.getElementById('planMsg');
  const shown = document.getElementById('tellPrio');
  const things = new Map<string, TaskRecord[]>();
  for (const task of tellPrioIds.flatMap((id) => findTask(id) ?? [])) {
    if (task.status === 'done' || task.fixed) continue;
    const name = thingOf(task);
    things.set(name, [...(things.get(name) ?? []), task]);
  }
  if (!reply || !things.size) {
    shown?.remove();
    return;
  }
  const place = shown ?? document.createElement('div');
  if (!shown) {
    place.id = 'tellPrio';
    reply.after(place);
  }
  paint(
    place,
    html`<p class="fnote">${esc(t('v2.priority.tellHead'))}</p>${[...things]
      .slice(0, SHOWN)
      .map(([name, tasks]) => {
        const [first, ...more] = tasks as [TaskRecord, ...TaskRecord[]];
        const row = prioRowHTML(first, (value) =>
          press('setTaskPriority', first.id, value, ...more.map((task) => task.id)),
        );
        return html`<div class="field" role="group" aria-label="${esc(name)}"><span class="label">${esc(name)}</span>${row}</div>`;
      })}`,
  );
}
