// How much told work matters, asked under the reply that says what was added.
import { esc, html } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { paint } from '../frame/paint.ts';
import { prioRowHTML } from './buckets.ts';
import { findTask } from './measures.ts';

/**
 * Bounds the rows only: with 15 tasks that qualify, the first 12 in the order of the ids get one.
 */
const SHOWN = 12;

/** What the reply on screen added. */
let tellPrioIds: string[] = [];

export function showTellPriorities(ids: readonly string[]): void {
  tellPrioIds = ids.map(String);
  paintTellPriorities();
}

/**
 * Every paint looks the ids up afresh, so a task that has since been done, fixed or removed loses
 * its row. When none is left, or the reply itself is gone, the block goes too.
 */
export function paintTellPriorities(): void {
  const reply = document.getElementById('planMsg');
  const shown = document.getElementById('tellPrio');
  const tasks = tellPrioIds
    .flatMap((id) => findTask(id) ?? [])
    .filter((task) => task.status !== 'done' && !task.fixed);
  if (!reply || !tasks.length) {
    shown?.remove();
    return;
  }
  // An existing block is painted again where it stands; only a new one is placed after the reply.
  const place = shown ?? document.createElement('div');
  if (!shown) {
    place.id = 'tellPrio';
    reply.after(place);
  }
  paint(
    place,
    html`<p class="fnote">${esc(t('v2.priority.tellHead'))}</p>${tasks
      .slice(0, SHOWN)
      .map(
        (task) =>
          html`<div class="field" role="group" aria-label="${esc(task.name)}"><span class="label">${esc(task.name)}</span>${prioRowHTML(task)}</div>`,
      )}`,
  );
}
