// Where the things of the harbour stand: moved along the shore, turned round or put away. It changes nothing of what
// is built or lit.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { EVENT, esc, html, type Markup, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { placementOn } from '../core/flags.ts';
import type { HarbourPlace } from '../core/records/reward.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { harbourScene } from './scene.ts';
import { harbourState } from './state.ts';
import { ARRANGE_MAX, HARBOUR_SLOTS, HARBOUR_WIDE } from './world.ts';

/** What one press of a button moves. */
const ARRANGE_STEP = 8;

/** The houses that stand, and the boat. */
const arrangeIds = (): string[] => [
  ...HARBOUR_SLOTS.slice(0, harbourState().built).map((slot) => slot.id),
  'boat',
];

/**
 * Every change to a single thing passes through here: the id is checked, the entry made if it is
 * missing, `set` alters it in place, and `changed` saves and repaints.
 */
function change(id: string, action: string, set: (place: HarbourPlace) => void): void {
  // Ids arrive from buttons and drags as plain strings. Without this check an unbuilt house or an
  // unknown word would leave an entry in the saved layout.
  if (!arrangeIds().includes(id)) return;
  S.harbour ??= { layout: {} };
  const { layout } = S.harbour;
  // An entry exists only for things that were touched at least once; everything else counts as
  // unmoved, unturned and shown.
  layout[id] ??= { dx: 0, flip: false, hidden: false };
  set(layout[id]);
  changed(action);
}

/**
 * The state has to be altered before this is called, since saving and both repaints, of the sheet
 * and of the page behind it, read it afresh.
 */
function changed(action: string): void {
  save();
  board.track?.('object_moved', { action });
  repaintSheet('arrange', () => sheetHTML());
  render();
}

export const arrangeMove = (id: string, by: number): void =>
  change(id, 'move', (place) => {
    // Rounded first and then held between the two ends. With an end of 80, a thing at 76 moved by
    // 8 stops at 80, and one press back takes it to 72.
    place.dx = Math.min(ARRANGE_MAX, Math.max(-ARRANGE_MAX, Math.round(place.dx + by)));
  });

export const arrangeMirror = (id: string): void =>
  change(id, 'mirror', (place) => {
    place.flip = !place.flip;
  });

export const arrangeShow = (id: string, shown: boolean): void =>
  change(id, shown ? 'show' : 'hide', (place) => {
    place.hidden = !shown;
  });

/**
 * The whole layout is replaced, so hidden and turned things go back as well, and not just the
 * moved ones.
 */
export function arrangeReset(): void {
  S.harbour = { layout: {} };
  changed('reset');
}

/** What can be taken hold of, in either picture. */
const MOVABLE = '[data-move], [data-home], [data-boat]';
/**
 * The fallback is right only for elements that match `MOVABLE`: one with neither `data-move` nor
 * `data-home` must then have matched by `data-boat`.
 */
const movedBy = ({ dataset }: SVGElement): string => dataset['move'] ?? dataset['home'] ?? 'boat';

/** A drag along the picture; the rows of buttons below do the same for everybody who doesn't drag. */
export function arrangeDrag(event: Event): void {
  const down = event as PointerEvent;
  const grip = down.target instanceof Element ? down.target.closest<SVGElement>(MOVABLE) : null;
  const picture = grip?.closest('svg');
  const id = grip && movedBy(grip);
  // Anything but the main button is left alone, so a right click keeps its menu.
  if (!picture || !id || down.button > 0) return;
  down.preventDefault();
  // Pointer distances are in screen pixels and places in the picture's own units. A picture twice
  // as wide in units as on screen gives 2. A measured width of 0 falls back to a scale of 1 and
  // avoids dividing by zero.
  const scale = HARBOUR_WIDE / (picture.getBoundingClientRect().width || HARBOUR_WIDE);
  // One thing may consist of several shapes with the same id, and all of them have to move
  // together. Their own transforms are remembered so that each step starts from them.
  const shapes = [...picture.querySelectorAll<SVGElement>(MOVABLE)]
    .filter((shape) => movedBy(shape) === id)
    .map((shape) => ({ shape, placed: shape.getAttribute('transform') ?? '' }));
  let by = 0;
  const move = (e: PointerEvent) => {
    // Measured from where the pointer went down, not added up step by step, so rounding in the
    // drawn transform never accumulates.
    by = (e.clientX - down.clientX) * scale;
    // The shift stands before the shape's own transform and therefore works along the picture's
    // axis. Placed after it, a turned thing would run against the pointer.
    for (const { shape, placed } of shapes)
      shape.setAttribute('transform', `translate(${by.toFixed(1)} 0) ${placed}`.trim());
  };
  // Runs for a release and for a cancelled pointer alike. The drawn shift is taken off first, so
  // that it isn't added to the place which `arrangeMove` stores and repaints.
  const end = () => {
    picture.removeEventListener('pointermove', move);
    picture.removeEventListener('pointerup', end);
    picture.removeEventListener('pointercancel', end);
    for (const { shape, placed } of shapes)
      if (placed) shape.setAttribute('transform', placed);
      else shape.removeAttribute('transform');
    // A distance that rounds to 0 stores nothing, so a mere tap makes no entry, saves nothing and
    // isn't tracked.
    if (Math.round(by)) arrangeMove(id, Math.round(by));
  };
  // Keeps the moves and the release coming to the picture when the pointer leaves it. The call is
  // optional for surroundings that lack the method.
  picture.setPointerCapture?.(down.pointerId);
  picture.addEventListener('pointermove', move);
  picture.addEventListener('pointerup', end);
  picture.addEventListener('pointercancel', end);
}

/**
 * `at` is the position in `arrangeIds`. The boat stands last there, so it doesn't disturb the
 * numbers of the houses, which begin at 1.
 */
function rowHTML(id: string, at: number): Markup {
  const name = id === 'boat' ? t('v2.arrange.boat') : t('v2.arrange.house', { n: at + 1 });
  const { hidden = false } = S.harbour?.layout[id] ?? {};
  const step = (by: number, label: string, cls: string) =>
    html`<button type="button" class="btn-icon" aria-label="${esc(label)}" ${press('arrangeMove', id, by)}>${icon('caret-down', { cls })}</button>`;
  // The visible word is the same in every row, so the label adds the name of the thing for those
  // who hear the button instead of seeing its row.
  const verb = (act: Markup, text: string) =>
    html`<button type="button" class="btn btn--tertiary btn--small" aria-label="${esc(`${text}: ${name}`)}" ${act}>${esc(text)}</button>`;
  return part(
    id,
    html`<li class="row"><span class="row-main"><span class="row-name">${esc(name)}</span></span>${step(-ARRANGE_STEP, t('v2.arrange.left', { name }), 'ic--left')}${step(ARRANGE_STEP, t('v2.arrange.right', { name }), 'ic--right')}<span class="verbs">${verb(press('arrangeMirror', id), t('v2.arrange.mirror'))}${verb(press('arrangeShow', id, hidden), t(hidden ? 'v2.arrange.show' : 'v2.arrange.hide'))}</span></li>`,
  );
}

const sheetHTML = (): Markup =>
  html`<span class="grab"></span><div class="sheet-head"><h2 id="arranget">${esc(t('v2.arrange.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
  <div class="sheet-body">${part('picture', html`<div class="arrange" ${on('pointerdown', 'arrangeDrag', EVENT)}>${harbourScene({ crop: 'hero', arrange: true })}</div>`)}<p class="fnote">${esc(t('v2.arrange.note'))}</p><ul>${arrangeIds().map(rowHTML)}</ul></div>
  <div class="sheet-foot"><button type="button" class="btn btn--tertiary btn--full" ${press('arrangeReset')}>${esc(t('v2.arrange.reset'))}</button></div>`;

/**
 * Does nothing when placing is switched off or the sheet is already open, so there is never a
 * second `arrangesheet` in the page.
 */
export function openArrange(): void {
  if (!placementOn() || openPanel('arrange')) return;
  mountSheet(
    'arrange',
    () =>
      html`<section class="sheet sheet--framed" id="arrangesheet" aria-labelledby="arranget">${sheetHTML()}</section>`,
  );
}
