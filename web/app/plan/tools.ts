// The tools of the Plan screen: the most used one in sight, the others behind a word.
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { openImportTasks } from '../tasks/import-sheet.ts';
import { openCalendarSheet } from '../week/calendar-sheet.ts';
import { openPhotoRead } from '../week/photo-sheet.ts';
import { openSemesterSheet } from '../week/semester-sheet.ts';
import { openWeekSheet } from '../week/week-sheet.ts';

/**
 * Draws the row of tools on the Plan screen: two buttons, and a menu made of a details element.
 * Whether the menu is open is kept in that element's own open attribute and nowhere else. A choice
 * in it goes by its key through planMorePick, which closes the menu and calls the opener found
 * here. Loading the module also puts listeners on the document, so a document has to exist by
 * then.
 */
const MORE = {
  week: openWeekSheet,
  term: openSemesterSheet,
  calendar: openCalendarSheet,
  tasks: openImportTasks,
  photo: openPhotoRead,
} as const;

/**
 * Looked up at every use, and null while the menu isn't drawn, which the callers allow for.
 */
const menu = () => document.getElementById('planmore') as HTMLDetailsElement | null;

export const openPlanMore = (): void => menu()?.setAttribute('open', '');
export const closePlanMore = (): void => menu()?.removeAttribute('open');

/** The menu goes before what was chosen in it comes. */
export function planMorePick(tool: keyof typeof MORE): void {
  menu()?.removeAttribute('open');
  // Nothing here waits for the opener to finish.
  void MORE[tool]();
}

/** All of the open menu is in view. */
export function planMoreOpened(details: HTMLElement): void {
  // The toggle event comes on closing too, hence the test. "nearest" doesn't scroll when the menu
  // is already in view.
  if (details.hasAttribute('open')) details.lastElementChild?.scrollIntoView({ block: 'nearest' });
}

/** A press beside the open menu, Tab past its end or Escape closes it. */
function leaveMenu(event: Event): void {
  // Tab isn't handled as a key: the focusin that follows it tells whether the focus has left the
  // menu.
  if (event instanceof KeyboardEvent && event.key !== 'Escape') return;
  const details = menu();
  if (!details?.hasAttribute('open')) return;
  const inside = details.contains(event.target as Node);
  // Presses and focus within the menu leave it open, while Escape closes it from inside as well.
  // The focusin set off by focusing the summary below ends here too.
  if (event.type !== 'keydown' && inside) return;
  // What has the focus is about to be hidden.
  if (inside) details.querySelector('summary')?.focus();
  details.removeAttribute('open');
}
// These three events bubble up to the document; plain focus wouldn't.
for (const leaving of ['pointerdown', 'focusin', 'keydown']) document.addEventListener(leaving, leaveMenu);

/**
 * `act` is put in as whole attributes, so a caller can send an id along with the press.
 */
const item = (label: string, act: Markup): Markup =>
  html`<button type="button" aria-haspopup="dialog" ${act}>${esc(label)}</button>`;

const planMoreHTML = (): Markup =>
  html`<details class="menu" id="planmore" ${on('toggle', 'planMoreOpened', ELEMENT)}><summary class="btn btn--tertiary btn--small">${esc(t('v2.planTools.more'))}${icon('caret-down', { size: 14 })}</summary><div><h3>${esc(t('v2.planTools.fixedH'))}</h3>${item(t('v2.planTools.fixed'), press('planMorePick', 'week'))}${item(t('v2.planTools.term'), press('planMorePick', 'term'))}<h3>${esc(t('v2.planTools.inH'))}</h3>${item(t('v2.plan.linkCalendar'), press('planMorePick', 'calendar'))}${item(t('v2.planTools.import'), html`id="importbtn" ${press('planMorePick', 'tasks')}`)}${modelThere() && !aiOff() && item(t('v2.planTools.photo'), html`id="photobtn" ${press('planMorePick', 'photo')}`)}</div></details>`;

export const planToolsHTML = (): Markup =>
  html`<div class="ptools"><button type="button" class="btn btn--tertiary btn--small" id="dayviewbtn" aria-haspopup="dialog" aria-label="${esc(t('v2.planTools.hours'))}" ${press('openDayView')}>${icon('clock-clockwise', { size: 16 })}${esc(t('v2.planTools.byHour'))}</button><button type="button" class="btn btn--tertiary btn--small" id="weekplanbtn" aria-haspopup="dialog" ${press('openWeekPlan')}>${icon('calendar-blank', { size: 16 })}${esc(t('v2.week.title'))}</button>${planMoreHTML()}</div>`;
