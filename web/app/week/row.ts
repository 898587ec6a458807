// One line for what stands fixed: in the week, and on a day.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { icsDateLabel, t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import { fixedIsDone } from '../day/attended.ts';
import { fixedClash, fixedLink } from '../day/fixed.ts';
import type { ShownEntry } from '../day/shown.ts';
import { fixedLabel, fixedSpan, keptFree } from '../day/timetable.ts';

const facts = (...all: (string | false | undefined)[]): Markup =>
  html`<span class="row-meta">${esc(all.filter(Boolean).join(' · '))}</span>`;

const nameHTML = (e: ShownEntry): Markup => html`<span class="row-name">${esc(fixedLabel(e))}</span>`;

const removeHTML = (e: ShownEntry, day: Day | ''): Markup =>
  html`<button type="button" class="btn-icon" aria-label="${esc(t('v2.fixed.removeName', { name: e.name }))}" ${press('askRemoveFixed', e.id, day)}>${icon('x', { size: 18 })}</button>`;

const openHTML = (e: ShownEntry, day: Day | '', meta: Markup): Markup =>
  html`<button type="button" class="row-main" aria-haspopup="dialog"${fixedLink(e) && html` title="${esc(t('v2.fixed.joinHint'))}"`} ${press('fixedTap', e.id, day)}>${nameHTML(e)}${meta}</button>`;

/** As the week lists it: a weekly entry is opened as all of its weeks. */
export function weekRowHTML(e: ShownEntry): Markup {
  const day = e.kept.date ? e.on : '';
  const meta = facts(fixedSpan(e), day && icsDateLabel(day), keptFree(e) && t('v2.schedule.keptTag'));
  return html`<div class="row" data-id="${esc(e.id)}">${openHTML(e, day, meta)}${removeHTML(e, day)}</div>`;
}

/** As a day lists it. Time kept free is changed where it was set, in the week. */
export function fixedRowHTML(e: ShownEntry, day: Day): Markup {
  if (keptFree(e))
    return html`<div class="row" data-id="${esc(e.id)}"><div class="row-main">${nameHTML(e)}${facts(fixedSpan(e), t('v2.schedule.keptTag'))}</div></div>`;
  const done = fixedIsDone(e, day);
  const meta = facts(
    fixedSpan(e),
    t(done ? 'buttons.done' : 'v2.redesign.dayFixed'),
    !done && fixedClash(e, day),
  );
  return html`<div class="row${done && (' is-done' as Markup)}" data-id="${esc(e.id)}">${openHTML(e, day, meta)}${removeHTML(e, day)}</div>`;
}
