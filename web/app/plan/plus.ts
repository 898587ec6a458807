// The one place for adding things.
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { openBuddyPlan } from '../buddies/picker.ts';
import type { Day } from '../core/plain.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { openGoalSheet } from '../goals/goal-sheet.ts';
import { openTeamSheet } from '../goals/team-sheet.ts';
import { openSheet } from '../tasks/add-sheet.ts';
import { openBooks } from '../tasks/books-sheet.ts';
import { openPlanner } from '../tell/sheet.ts';

/** What was chosen opens once the menu has gone: two sheets never lie on one another. */
const AFTER_MS = 220;

/**
 * The rows of the menu, in the order they are drawn. `id` is what a pressed row hands to
 * `plusPick`, which finds `open` by it, so a new row needs no change there. The id `tell` must
 * stay free, since `plusPick` looks for that one first.
 */
const PLUS_OPTIONS = [
  {
    id: 'task',
    key: 'v2.plan.plusTask',
    sub: 'v2.plan.plusTaskSub',
    // The day is the third argument of `openSheet`, hence the wrapper; the other openers are
    // handed it as their first.
    open: (day: Day | '') => openSheet('', '', day),
  },
  { id: 'goal', key: 'v2.plan.plusGoal', sub: 'v2.plan.plusGoalSub', open: openGoalSheet },
  { id: 'team', key: 'v2.plan.plusTeam', sub: 'v2.plan.plusTeamSub', open: openTeamSheet },
  { id: 'buddy', key: 'v2.plan.plusBuddy', sub: 'v2.plan.plusBuddySub', open: openBuddyPlan },
  { id: 'books', key: 'v2.books.plus', sub: 'v2.books.plusSub', open: openBooks },
] as const;

/** `day`: the one it was asked for under. */
export function openPlusSheet(day: Day | '' = ''): void {
  mountSheet(
    'plus',
    () => html`<section class="sheet" id="plussheet" aria-labelledby="plust"><span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="plust">${esc(t('v2.plan.plusTitle'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <ul class="setmenu">${PLUS_OPTIONS.map(
      ({ id, key, sub }) =>
        html`<li><button type="button" ${press('plusPick', id, day)}><span><b>${esc(t(key))}</b><small>${esc(t(sub))}</small></span></button></li>`,
    )}</ul>
    <button type="button" class="btn btn--tertiary btn--full" ${press('plusPick', 'tell')}>${esc(t('v2.plan.plusTell'))}</button></section>`,
  );
}

export function plusPick(id: string, day: Day | '' = ''): void {
  // `tell` has its button below the list, and its opener takes no day.
  const open = id === 'tell' ? () => openPlanner() : PLUS_OPTIONS.find((o) => o.id === id)?.open;
  // An unknown id leaves the menu as it is.
  if (!open) return;
  closeOverlay('plus');
  // Pressing `goal` under 2026-10-22 closes the menu at once and calls
  // `openGoalSheet('2026-10-22')` 220 ms later.
  setTimeout(() => open(day), AFTER_MS);
}
