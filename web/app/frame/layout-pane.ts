// The Settings pane "Your layout". Nothing on a screen moves while it is being edited.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { CHECKED, EVENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField } from './choice.ts';
import {
  applyLayoutPreset,
  cloneLayout,
  LAYOUT_PRESET_IDS,
  LAYOUT_SCREENS,
  type Layout,
  layoutCustom,
  layoutHidden,
  layoutOf,
  layoutOrder,
  layoutSame,
  lockedSec,
  type PresetId,
  presetLayout,
  sectionIds,
  topSec,
} from './layout.ts';
import { part } from './paint.ts';
import { toast } from './toast.ts';

type Screen = (typeof LAYOUT_SCREENS)[number];

/** The editor's state lives as long as the page; only Done saves the draft. */
let layoutScreen: Screen = 'now';
/**
 * Null means that nothing is being edited: the pane then shows layoutOf(), and its rows have no
 * handles, arrows or boxes.
 */
let layoutDraft: Layout | null = null;

/** A row being dragged, and the pointer's height when it was taken and now. */
let layoutDrag: { id: string; row: HTMLElement; list: HTMLElement; y0: number; y?: number } | null = null;

const layoutPaint = () => board.refreshSettings?.();

/**
 * The key is put together from screen and section, and the cast keeps the compiler from checking
 * it: a new section needs its text in the catalogue under that key.
 */
const layoutLabel = (screen: Screen, id: string): string =>
  screen === 'plan' && id === 'tools'
    ? t('v2.planTools.layout')
    : t(`v2.layout.sec.${screen}.${id}` as TextKey);

/**
 * Whatever is neither "story" nor "now" is labelled as the plan, so a further screen needs a
 * branch of its own.
 */
const screenLabel = (screen: Screen): string =>
  screen === 'story' ? t('v2.nav.progress') : screen === 'now' ? t('nav.now') : t('nav.plan');

/**
 * Callers change the layout first; this stores it and redraws both the pane and the screen behind
 * it.
 */
function saved(): void {
  save();
  layoutPaint();
  board.render?.();
  toast(t('v2.layout.saved'));
}

/**
 * An unknown name is ignored. The draft stays as it is, so changes to several screens gather in
 * one draft until Done.
 */
export function layoutPick(screen: string): void {
  const found = LAYOUT_SCREENS.find((s) => s === screen);
  if (!found) return;
  layoutScreen = found;
  layoutPaint();
}

export function layoutEdit(): void {
  // A copy, because redraft writes into the draft in place and Cancel must leave the layout in use
  // untouched.
  layoutDraft = cloneLayout(layoutOf());
  layoutPaint();
}

export function layoutCancel(): void {
  layoutDraft = null;
  layoutPaint();
}

/** A ready-made layout applies at once; while editing it only replaces the draft. */
export function layoutPreset(id: PresetId): void {
  if (!LAYOUT_PRESET_IDS.includes(id)) return;
  if (layoutDraft) {
    // Replaces the whole draft, with the changes made on other screens too.
    layoutDraft = presetLayout(id);
    layoutPaint();
  } else if (applyLayoutPreset(id)) saved();
}

/** Changes the order or the hidden ones of the screen shown, on complete lists. */
function redraft(change: (order: string[], hidden: string[]) => void): void {
  if (!layoutDraft) return;
  const order = layoutOrder(layoutScreen, layoutDraft);
  const hidden = layoutHidden(layoutScreen, layoutDraft);
  change(order, hidden);
  layoutDraft.order[layoutScreen] = order;
  layoutDraft.hidden[layoutScreen] = hidden;
  // Holds even when the change leads back to a ready-made layout; layoutDone looks for a match
  // again.
  layoutDraft.preset = 'custom';
  layoutPaint();
}

/**
 * The id is taken out before it may be added, so hiding a section twice still leaves one entry.
 * Locked sections are refused here as well as by their disabled box.
 */
export function layoutToggle(id: string, show: boolean): void {
  if (lockedSec(layoutScreen, id)) return;
  redraft((_, hidden) => {
    const at = hidden.indexOf(id);
    if (at >= 0) hidden.splice(at, 1);
    if (!show) hidden.push(id);
  });
}

/**
 * Only the sign of `dir` counts. In a, b, c, moving b down gives from 1 and to 2: layoutDrop takes
 * b out, leaving a, c, and puts it back at 2, for a, c, b.
 */
export function layoutMove(id: string, dir: number): void {
  if (!layoutDraft) return;
  const order = layoutOrder(layoutScreen, layoutDraft);
  const from = order.indexOf(id);
  const to = from + (dir < 0 ? -1 : 1);
  const other = order[to];
  // Past either end there is no neighbour, and an unknown id has no place to start from. Sections
  // held at the top neither move nor change places with one that would.
  if (from < 0 || !other || topSec(layoutScreen, id) || topSec(layoutScreen, other)) return;
  layoutDrop(id, to);
  // The arrow that was pressed may have reached its end.
  const row = document.querySelector(`#layoutList [data-id="${id}"]`);
  // When the pressed arrow is now disabled, or the focus is no longer in the row, the row's first
  // enabled button takes it, so that somebody on a keyboard can go on from the same row.
  if (!row?.contains(document.activeElement) || (document.activeElement as HTMLButtonElement).disabled)
    row?.querySelector<HTMLElement>('.btn-icon:enabled')?.focus({ preventScroll: true });
}

/**
 * Arrows and dragging both end here. `to` is a position in the list without the moved section.
 */
function layoutDrop(id: string, to: number): void {
  if (!sectionIds(layoutScreen).includes(id) || topSec(layoutScreen, id)) return;
  redraft((order) => {
    order.splice(order.indexOf(id), 1);
    // The top sections stand first, so their number is the lowest place allowed. With t, a, b left
    // and t held at the top, 0 becomes 1, just after t, and 9 becomes 3, the end.
    const top = order.filter((s) => topSec(layoutScreen, s)).length;
    order.splice(Math.max(top, Math.min(order.length, Math.trunc(to))), 0, id);
  });
}

/**
 * Drops the draft's own lists for the screen shown and leaves the other screens alone. Editing
 * goes on, and nothing is saved until Done.
 */
export function layoutResetScreen(): void {
  if (!layoutDraft) return;
  delete layoutDraft.order[layoutScreen];
  delete layoutDraft.hidden[layoutScreen];
  layoutDraft.preset = 'custom';
  layoutPaint();
}

export function layoutDone(): void {
  const draft = layoutDraft;
  // Cleared before anything is painted, so that the pane comes back out of editing.
  layoutDraft = null;
  if (!draft) {
    layoutPaint();
    return;
  }
  for (const screen of LAYOUT_SCREENS) {
    // All three are read before the deletes below, because they are worked out from the lists that
    // are deleted. A screen that isn't custom keeps no lists of its own; a custom one keeps both.
    const custom = layoutCustom(screen, draft);
    const order = layoutOrder(screen, draft);
    const hidden = layoutHidden(screen, draft);
    delete draft.order[screen];
    delete draft.hidden[screen];
    if (!custom) continue;
    draft.order[screen] = order;
    draft.hidden[screen] = hidden;
  }
  // Compared once the lists are tidied: a draft that was changed back to equal a ready-made layout
  // gets that name again.
  draft.preset = LAYOUT_PRESET_IDS.find((id) => layoutSame(draft, presetLayout(id))) ?? 'custom';
  S.layout = draft;
  saved();
}

export function layoutGrab(event: Event, id: string): void {
  const list = document.getElementById('layoutList');
  const row = list?.querySelector<HTMLElement>(`[data-id="${id}"]`);
  if (!layoutDraft || !list || !row || topSec(layoutScreen, id)) return;
  event.preventDefault();
  // `y` stays unset until the pointer moves, so a mere press on the handle drops nothing.
  layoutDrag = { id, row, list, y0: (event as PointerEvent).clientY };
  row.classList.add('is-drag');
  // Set for the length of one drag, so nothing is left behind.
  document.onpointermove = layoutDragMove;
  document.onpointerup = layoutDragEnd;
  document.onpointercancel = layoutDragEnd;
}

/**
 * Only the look changes: taken at 200 and now at 260, the row is drawn 60 pixels lower. The order
 * stays as it was until the pointer is let go.
 */
function layoutDragMove(event: PointerEvent): void {
  if (!layoutDrag) return;
  layoutDrag.y = event.clientY;
  layoutDrag.row.style.transform = `translateY(${event.clientY - layoutDrag.y0}px)`;
}

function layoutDragEnd(): void {
  const drag = layoutDrag;
  // The drag and its handlers are cleared before the early returns, so none of them leaves the
  // page still dragging.
  layoutDrag = null;
  document.onpointermove = document.onpointerup = document.onpointercancel = null;
  if (!drag) return;
  drag.row.classList.remove('is-drag');
  drag.row.style.transform = '';
  const { y } = drag;
  if (y === undefined) return;
  // The dragged row is left out, so that the index found counts in the way layoutDrop expects.
  const others = [...drag.list.children].filter((row) => row !== drag.row);
  // Finds the first row whose middle lies below the pointer. With middles at 20, 60 and 100, a
  // pointer at 70 gives 2, before the third row; at 120 there is none, and the section goes to the
  // end.
  const under = others.findIndex((row) => {
    const { top, height } = row.getBoundingClientRect();
    return top + height / 2 > y;
  });
  layoutDrop(drag.id, under < 0 ? others.length : under);
}

function presetsHTML(current: string): Markup {
  return html`<div class="field"><span class="label">${esc(t('v2.layout.presets'))}</span>
    <ul class="presets">${LAYOUT_PRESET_IDS.map((id) => {
      const chosen = id === current;
      return html`<li><button type="button" class="preset${chosen && (' on' as Markup)}" aria-pressed="${esc(String(chosen))}" ${press('layoutPreset', id)}><b>${esc(t(`v2.layout.preset.${id}`))}</b><small>${esc(t(`v2.layout.presetSub.${id}`))}</small></button></li>`;
    })}</ul>${current === 'custom' && html`<p class="fnote">${esc(t('v2.layout.yours'))}</p>`}</div>`;
}

/**
 * Hidden sections keep their row, only marked as off, or there would be no box to bring them back
 * with. The word for hidden is shown just outside editing, where no box says it.
 */
function rowHTML(id: string, at: number, order: string[], hidden: string[]): Markup {
  const label = layoutLabel(layoutScreen, id);
  const top = topSec(layoutScreen, id);
  const locked = lockedSec(layoutScreen, id);
  const off = hidden.includes(id);
  const tag = [
    locked && t('v2.layout.always'),
    top && t('v2.layout.top'),
    !layoutDraft && off && t('v2.layout.hidden'),
  ]
    .filter(Boolean)
    .join(' · ');
  const name = html`<span class="row-main"><span class="row-name">${esc(label)}</span>${tag && html`<span class="row-meta">${esc(tag)}</span>`}</span>`;
  const arrow = (dir: -1 | 1, stuck: boolean) =>
    html`<button class="btn-icon" type="button"${stuck && (' disabled' as Markup)} aria-label="${esc(
      dir < 0 ? t('v2.layout.up', { name: label }) : t('v2.layout.down', { name: label }),
    )}" ${press('layoutMove', id, dir)}>${icon('caret-down', { cls: dir < 0 ? 'ic--up' : '' })}</button>`;
  // The first place that can move. In t, a, b with t held at the top it is 1: a cannot go up and
  // b, the last, cannot go down, which agrees with what layoutMove refuses.
  const first = order.findIndex((s) => !topSec(layoutScreen, s));
  const tools =
    layoutDraft &&
    html`${arrow(-1, top || at === first)}${arrow(1, top || at === order.length - 1)}<label class="check"><input type="checkbox"${!off && (' checked' as Markup)}${locked && (' disabled' as Markup)} aria-label="${esc(t('v2.layout.show', { name: label }))}" ${on('change', 'layoutToggle', id, CHECKED)}></label>`;
  const grip =
    layoutDraft &&
    (top
      ? html`<span class="handle"></span>`
      : html`<span class="handle" ${on('pointerdown', 'layoutGrab', EVENT, id)}>${icon('dots-six-vertical')}</span>`);
  // layoutMove and layoutGrab find the row again by its data-id.
  return part(
    id,
    html`<li class="row${off && (' is-off' as Markup)}" data-id="${esc(id)}">${grip}${name}${tools}</li>`,
  );
}

/**
 * Draws the draft while there is one and the layout in use otherwise, so the same rows serve for
 * looking and for editing.
 */
export function layoutPaneHTML(): Markup {
  const layout = layoutDraft ?? layoutOf();
  const order = layoutOrder(layoutScreen, layout);
  const hidden = layoutHidden(layoutScreen, layout);
  const acts = layoutDraft
    ? html`<button class="btn btn--primary" type="button" id="layoutDone" ${press('layoutDone')}>${esc(t('v2.layout.done'))}</button><button class="btn btn--tertiary" type="button" ${press('layoutCancel')}>${esc(t('buttons.cancel'))}</button><button class="btn btn--tertiary" type="button" ${press('layoutResetScreen')}>${esc(t('v2.layout.reset'))}</button>`
    : html`<button class="btn btn--secondary" type="button" id="layoutEdit" ${press('layoutEdit')}>${esc(t('v2.layout.customize'))}</button>`;
  return html`${presetsHTML(layout.preset)}
    ${choiceField(
      t('v2.layout.screen'),
      LAYOUT_SCREENS.map((screen) => [screen, screenLabel(screen)] as const),
      layoutScreen,
      (screen) => press('layoutPick', screen),
    )}
    <ol class="layout-list${layoutDraft && (' is-editing' as Markup)}" id="layoutList" aria-label="${esc(screenLabel(layoutScreen))}">${part(
      'rows',
      html`${order.map((id, at) => rowHTML(id, at, order, hidden))}`,
    )}</ol>
    <p class="fnote">${esc(layoutDraft ? t('v2.layout.editNote') : t('v2.layout.note'))}</p>
    <div class="btns">${acts}</div>`;
}
