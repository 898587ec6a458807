// The place of a task, in its sheet, with when to leave for it.
import { isHhmm } from '../base/clock.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, on, press, VALUE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { locHere } from '../core/where.ts';
import { findTask } from '../tasks/measures.ts';
import { repaintTaskSheet } from '../tasks/task-sheet.ts';
import { geoLookup, geoOf, mappable, tripFromHere } from './geo.ts';
import { hasJourney, hhmmOf, startOfTask } from './leave.ts';
import { useLocation } from './position.ts';

const PLACE_MAX = 80;
const EARLY_MIN = 5;

/**
 * Goes through what is missing, one thing at a time: a place and a start, a reason to reckon at
 * all, this device's position, the place's own position, and the trip. The first gap decides the
 * note, and only with all of them known is a time to leave given.
 */
function placeNoteHTML(task: TaskRecord): Markup {
  const { id, location: place = '' } = task;
  const note = (text: string) => html`<p class="fnote">${esc(text)}</p>`;
  const start = startOfTask(task);
  if (!place || start === null) return note(t('v2.leave.note'));
  if (hasJourney(id) || !mappable(place) || !globalThis.TOLVEK_MAP_NAMES) return NONE;
  // The hidden line is where useLocation writes why it failed. Without a line marked like this on
  // the page, the message would come up as a toast.
  if (!locHere())
    return html`${note(t('v2.leave.needLoc'))}<button type="button" class="btn btn--tertiary" ${press('placeFromHere', id)}>${esc(t('buttons.useMyLocation'))}</button><p role="status" data-place-problem hidden></p>`;
  const there = geoOf(place);
  if (!there) {
    // Painting starts the lookup and doesn't wait for it. Until geoOf has something to give, the
    // note says that the place is being looked for; "none" is an answer too, and ends that.
    void geoLookup(place);
    return note(t('v2.leave.finding'));
  }
  if (there === 'none') return note(t('v2.leave.notFound'));
  const minutes = tripFromHere(place)?.minutes;
  if (!minutes) return note(t('v2.leave.here'));
  // Counted back from the start with five minutes to spare: for 14:00 and a trip of 25 minutes it
  // says 13:30.
  const time = hhmmOf(start - (minutes + EARLY_MIN) * 60_000);
  return note(t('v2.leave.eta', { mins: fmtHm(minutes), time }));
}

export function taskPlaceHTML(task: TaskRecord): Markup {
  // A task without an hour gets the field only if it has a place already, so that the place can
  // still be changed or emptied.
  if (task.kind === 'travel' || task.status === 'done' || !(isHhmm(task.at) || task.location)) return NONE;
  return html`<div class="field"><label for="tactplace">${esc(t('v2.leave.label'))}</label><input class="input" id="tactplace" data-task="${esc(task.id)}" maxlength="${PLACE_MAX}" autocomplete="off" value="${esc(task.location ?? '')}" ${on('change', 'setTaskPlace', task.id, VALUE)}>${placeNoteHTML(task)}</div>`;
}

export function setTaskPlace(id: string, value: string): void {
  const task = findTask(id);
  if (!task) return;
  // The limit of the input is applied again here, after runs of white space have become single
  // spaces.
  const place = value.replace(/\s+/g, ' ').trim().slice(0, PLACE_MAX);
  // An emptied field removes the property, so that no task carries an empty place.
  if (place) task.location = place;
  else delete task.location;
  save();
  repaintTaskSheet(task.id);
}

/** The note of the sheet that is open. */
export function repaintPlace(): void {
  // The input carries the id of its task. With no such field on the page there is nothing to
  // repaint.
  const id = document.getElementById('tactplace')?.dataset['task'];
  if (id) repaintTaskSheet(id);
}

export async function placeFromHere(id: string): Promise<void> {
  await useLocation('once');
  // Only a position that was found repaints the sheet. After a failure the reason stands in the
  // sheet's status line, which a fresh drawing would give back empty and hidden.
  if (locHere()) repaintTaskSheet(id);
}
