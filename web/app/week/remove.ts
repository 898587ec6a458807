// Taking something fixed out of the week: this one or every one, with the way back.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { serverKept } from '../core/records/calendar.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import {
  dropEveryFixed,
  dropFixed,
  fixedHasMore,
  fixedMeta,
  fixedSiblings,
  fixedWhole,
  noteGone,
  removeFixedDay,
} from '../day/fixed.ts';
import { editKey, editOf, fixedEdits } from '../day/fixed-edits.ts';
import type { ShownEntry } from '../day/shown.ts';
import { fixedLabel } from '../day/timetable.ts';
import { guard } from '../frame/lock.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { type Removed, restoreTasks } from '../tasks/remove.ts';
import { offerUndo } from '../tasks/undo.ts';
import { refreshWeek } from './week-sheet.ts';

/** The common end of a change made from a sheet. Gives the tasks that went with it. */
export function fixedDone(message?: string | null): Removed[] {
  closeOverlay('fxrm');
  closeOverlay('fx');
  const gone = followFixed();
  save();
  board.haptic?.(10);
  if (message) toast(message);
  refreshWeek();
  render();
  board.remindAll?.();
  return gone;
}

/** How a removal is taken back: what is gone returns, and the days that are skipped are those of before. */
function wayBack(e: ShownEntry): () => void {
  const kept = structuredClone(fixedSiblings(e));
  const edit = structuredClone(fixedEdits().find((x) => x.key === editKey(e)));
  return () => {
    if (serverKept(e)) {
      const now = editOf(e);
      delete now.off;
      delete now.skip;
      delete now.ones;
      if (edit?.off) now.off = true;
      if (edit?.skip) now.skip = edit.skip;
      if (edit?.ones) now.ones = edit.ones;
    } else {
      noteGone(kept, true);
      for (const was of kept) {
        const now = S.timetable.find((x) => x.id === was.id);
        if (!now) S.timetable.push(was);
        else if (was.skip) now.skip = was.skip;
        else delete now.skip;
      }
    }
    refreshWeek();
    board.remindAll?.();
  };
}

export function removeFixed(id: string, opened: Day | '', which: 'one' | 'all'): void {
  if (!guard()) return;
  const e = fixedWhole(id, opened);
  if (!e) return;
  const day = opened && e.on;
  const back = wayBack(e);
  if (which === 'all' || (serverKept(e) && !day)) dropEveryFixed(e);
  else if (day) {
    removeFixedDay(e, day);
    // Days that have passed need no hiding any more.
    const edit = serverKept(e) ? editOf(e) : null;
    if (edit?.skip) edit.skip = edit.skip.filter((d) => d >= todayStr());
    if (edit?.ones) edit.ones = edit.ones.filter((one) => one >= todayStr());
  } else dropFixed(new Set([e.kept]));
  const gone = fixedDone();
  offerUndo(t('v2.fixed.removed', { name: e.name }), () => {
    restoreTasks(gone);
    back();
  });
}

/** The answers there are. An entry of a calendar that is opened without a day has no single one to take out. */
export function removeChoicesHTML(e: ShownEntry, day: Day | '', looks: readonly [Markup, Markup]): Markup {
  const button = (look: Markup, label: string, which: 'one' | 'all') =>
    html`<button type="button" class="btn ${look} btn--full" ${press('removeFixed', e.id, day, which)}>${esc(label)}</button>`;
  if (!fixedHasMore(e, day)) return button(looks[0], t('buttons.remove'), 'one');
  const one = !!day || !serverKept(e);
  return html`${one && button(looks[0], t('v2.fixed.removeOne'), 'one')}${button(looks[one ? 1 : 0], t('v2.fixed.removeEvery'), 'all')}`;
}

/** The cross on a row. What is alone goes at once. */
export function askRemoveFixed(id: string, opened: Day | ''): void {
  if (!guard()) return;
  const e = fixedWhole(id, opened);
  if (!e) return;
  const day = opened && e.on;
  if (!fixedHasMore(e, day)) {
    removeFixed(id, day, 'one');
    return;
  }
  const looks = ['btn--primary', 'btn--secondary'] as unknown as [Markup, Markup];
  mountSheet(
    'fxrm',
    () => html`<section class="sheet" id="fxrmsheet" aria-labelledby="fxrmt"><span class="grab"></span>
    <h2 id="fxrmt">${esc(t('v2.cal.removeTitle', { name: fixedLabel(e) }))}</h2><p>${esc(fixedMeta(e, day))}</p>
    <div class="stack">${removeChoicesHTML(e, day, looks)}<button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'fxrm')}>${esc(t('v2.cal.keep'))}</button></div></section>`,
  );
}
