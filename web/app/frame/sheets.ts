// Everything that lies over the screen: mounting it, closing it, and closing whatever is on top.
import type { Markup } from '../base/markup.ts';
import { closedLayer, openedLayer } from './focus.ts';
import { layers, pushPanel } from './history.ts';
import { nodesOf, paint } from './paint.ts';
import { quietly } from './quietly.ts';

/** What leaves is drawn for this long. */
const LEAVING_MS = 420;
/** The second tap of two comes within this time, and as near as this to the first. */
const SECOND_TAP_MS = 500;
const SECOND_TAP_PX = 32;

/**
 * Every sheet there is, in the order in which they are closed when several are open: what is drawn over others
 * comes first. A sheet's backdrop is its key and "scrim", its panel its key and "sheet".
 */
const KEYS = [
  'pause',
  'finish',
  'howlong',
  'rest',
  'lock',
  'norun',
  'unsent',
  'access',
  'del',
  'r',
  'outsess',
  'upd',
  'inst',
  'so',
  'wear',
  'em',
  'att',
  'stuck',
  'ref',
  'lang',
  'ring',
  'cmdk',
  'med',
  'cycoff',
  'cycday',
  'cycset',
  'cycnow',
  'shop',
  'set',
  'man',
  'plan',
  'rt',
  'goal',
  'wk',
  'sm',
  'day',
  'calrm',
  'fxrm',
  'fx',
  'fxd',
  'fxl',
  'carry',
  'cal',
  'det',
  'help',
  'lm',
  'bp',
  'rmp',
  'sos',
  'vn',
  'rep',
  'md',
  'cnt',
  'fg',
  'chm',
  'ro',
  'rs',
  'ann',
  'mb',
  'tg',
  'td',
  'plus',
  'taskimport',
  'books',
  'to',
  'tour',
  'ob',
  'tact',
  'rlater',
  'order',
  'sesscheck',
  'slater',
  'acct',
  'obq',
  'ob2',
  'piece',
  'skip',
  'setup',
  'health',
  'healthoff',
  'sessask',
  'brkask',
  'task',
  'plink',
  'rescue',
  'gfix',
  'limit',
  'arrange',
  'shc',
  'pgs',
  'ics',
  'photo',
  'cycle',
  'dayview',
  'wkplan',
] as const;

export type OverlayKey = (typeof KEYS)[number];

type Place = readonly [backdrop: string, panel: string];

/** The sheets that are named otherwise. */
const OWN: Partial<Record<OverlayKey, Place>> = {
  lm: ['#lightscrim', '.lm-body'],
  pause: ['#pausescrim', '#pausecard'],
  setup: ['#setupscrim', '#setupcard'],
  finish: ['#finishscrim', '#finishcard'],
  task: ['#scrim', '#sheet'],
  brkask: ['#brkscrim', '#brkask'],
  cycle: ['#cyclescrim', '#cycsheet'],
  dayview: ['#dayviewscrim', '#dvsheet'],
};

const OVERLAYS = Object.fromEntries(
  KEYS.map((key): [OverlayKey, Place] => [key, OWN[key] ?? [`#${key}scrim`, `#${key}sheet`]]),
) as Record<OverlayKey, Place>;

/** Backdrops that only their own buttons remove: prompts and sequences that a stray swipe must not throw away. */
const HOLDS_GROUND: readonly string[] = ['pausescrim', 'obscrim', 'obqscrim', 'setupscrim', 'brkscrim'];

const host = () => document.getElementById('overlays');

let movedAt = 0;
let movedBy: Partial<MouseEvent> | undefined;
let keysToo = false;

/**
 * What lies under the finger has changed: a sheet came or went, or the next task took the place of the last. Who taps
 * everything twice meant what was there before: the second tap neither closes the sheet nor presses what has appeared
 * in its place. `keys`: nor does a second press of a key, where the focus has gone on to another question.
 */
export function oneTapOnly(keys = false): void {
  movedAt = performance.now();
  // A slow phone draws for long. What is tapped until then is tapped on what stood there before.
  queueMicrotask(() => {
    movedAt = performance.now();
  });
  movedBy = window.event as MouseEvent | undefined;
  keysToo = keys;
  window.addEventListener('click', dropSecondTap, true);
}

/** Phones count every tap as a first one: there the place tells. */
const isSecondTap = (event: PointerEvent): boolean =>
  event.detail > 1 ||
  (keysToo && event.isTrusted && event.detail === 0) ||
  (event.detail === 1 &&
    movedBy?.detail === 1 &&
    event.pointerType !== 'mouse' &&
    Math.hypot(event.clientX - (movedBy.clientX ?? 0), event.clientY - (movedBy.clientY ?? 0)) <
      SECOND_TAP_PX);

function dropSecondTap(event: PointerEvent): void {
  if (event.timeStamp - movedAt > SECOND_TAP_MS) window.removeEventListener('click', dropSecondTap, true);
  else if (isSecondTap(event)) {
    event.preventDefault();
    event.stopImmediatePropagation();
  }
}

const unanswered = new WeakMap<Element, () => void>();

/** Whether anything at all lies over the screen, moments that pass by themselves included. */
export const anyOverlayOpen = (): boolean =>
  (host()?.childElementCount ?? 0) > 0 || document.querySelector('#sheet, #juice, .reward') !== null;

/** What draws each open panel again, for when the language changes under it. */
const again = new WeakMap<Element, () => void>();

/** What stands inside the one element that this markup is. */
const inside = (markup: Markup): Markup =>
  markup.slice(markup.indexOf('>') + 1, markup.lastIndexOf('</')) as Markup;

/** Draws every open sheet again, in the language that now holds. What was typed and unfolded stays. */
export function redrawSheets(): void {
  for (const key of KEYS) quietly(() => redrawSheet(key));
}

/** Draws an open sheet again, as it was drawn last. */
export function redrawSheet(key: OverlayKey): void {
  const panel = openPanel(key);
  if (panel) again.get(panel)?.();
}

/** For a sheet whose content is worked out elsewhere. */
export function redrawBy(key: OverlayKey, draw: () => void): void {
  const panel = openPanel(key);
  if (panel) again.set(panel, draw);
}

/**
 * Opens a sheet. Its markup is one element of class "sheet" with the key and "sheet" as its id. Asked for twice it
 * opens once; asked for while it is closing, it opens anew. `onDismiss`: a press beside it does this instead of closing.
 * `unanswered`: what leaving it without an answer means, by a press beside it, Escape or Back; it closes the sheet.
 */
export function mountSheet(
  key: OverlayKey,
  draw: () => Markup,
  options: { scrimId?: string; onDismiss?: () => void; unanswered?: () => void } = {},
): void {
  const over = host();
  const id = options.scrimId ?? OVERLAYS[key][0].slice(1);
  const there = document.getElementById(id);
  if (!over || (there && !there.dataset['closing'])) return;
  there?.remove();

  const scrim = document.createElement('div');
  scrim.className = 'scrim';
  scrim.id = id;
  oneTapOnly();
  // Only a press that began on the backdrop closes: selecting text and letting go outside must not lose a form.
  let began = false;
  scrim.addEventListener('pointerdown', (event) => {
    began = event.target === scrim;
  });
  scrim.addEventListener('click', (event) => {
    if (event.target === scrim && began)
      (options.onDismiss ?? options.unanswered ?? (() => closeOverlay(key)))();
  });
  scrim.append(nodesOf(draw()));
  const panel = scrim.querySelector(OVERLAYS[key][1]);
  if (panel) again.set(panel, () => paint(panel, inside(draw()), true));
  if (options.unanswered) unanswered.set(scrim, options.unanswered);
  over.append(scrim);
  // At once: whoever opened it may put the focus on something inside, which is no place to come back to.
  openedLayer(scrim);
  requestAnimationFrame(() => {
    if (scrim.dataset['closing']) return;
    scrim.classList.add('show');
    scrim.firstElementChild?.classList.add('show');
  });
  pushPanel();
}

/** Gives an open sheet new content, replacing only what differs. `draw` gives what stands inside its panel. */
export function repaintSheet(key: OverlayKey, draw: () => Markup): void {
  const panel = openPanel(key);
  if (!panel) return;
  again.set(panel, () => paint(panel, draw(), true));
  paint(panel, draw(), true);
}

/** The panel of a sheet that is open and not on its way out. */
export function openPanel(key: OverlayKey): HTMLElement | null {
  const [backdrop, panel] = OVERLAYS[key];
  const scrim = document.querySelector<HTMLElement>(backdrop);
  return scrim && !scrim.dataset['closing'] ? scrim.querySelector<HTMLElement>(panel) : null;
}

/** While it fades out it is nobody's any more: not the finger's, the keyboard's or the screen reader's. */
function fading(layer: HTMLElement): void {
  layer.dataset['closing'] = '1';
  layer.inert = true;
  layer.ariaHidden = 'true';
  closedLayer(layer);
}

function leave(layer: HTMLElement, panel: Element | null): void {
  if (layer.dataset['closing']) return;
  oneTapOnly();
  panel?.classList.remove('show');
  layer.classList.remove('show');
  fading(layer);
  setTimeout(() => layer.remove(), LEAVING_MS);
}

export function closeOverlay(key: OverlayKey): void {
  const [backdrop, panel] = OVERLAYS[key];
  const layer = document.querySelector<HTMLElement>(backdrop);
  if (layer) leave(layer, layer.querySelector(panel));
}

/** Closes what is on top. What is held, and a running session or break, stays, and so does all beneath it. */
export function closeTop(): boolean {
  if (layers().some((l) => l.id === 'pausescrim')) return false;
  for (const layer of layers().reverse()) {
    if (HOLDS_GROUND.includes(layer.id) || layer.classList.contains('session')) return false;
    if (!layer.id) continue;
    const asked = unanswered.get(layer);
    if (asked) {
      asked();
      return true;
    }
    const key = KEYS.find((k) => OVERLAYS[k][0] === `#${layer.id}`);
    leave(layer, layer.querySelector(key ? OVERLAYS[key][1] : '.sheet'));
    return true;
  }
  return false;
}

type TakeoverId = 'sessroot' | 'brkroot';

/**
 * Paints the running session or the break over the whole screen, in a layer of its own: an open sheet, a
 * half-written answer and a slider under the finger stay as they are.
 */
export function paintTakeover(id: TakeoverId, cls: string, markup: Markup): HTMLElement | null {
  const over = host();
  if (!over) return null;
  let layer = layers().find((l) => l.id === id);
  const opened = !layer;
  if (!layer) {
    document.getElementById(id)?.remove();
    layer = document.createElement('section');
    layer.id = id;
  }
  layer.className = `session ${cls}`;
  paint(layer, markup);
  if (opened) {
    oneTapOnly();
    // Under the sheets that are open already, over everything else.
    const sheets = layers().filter((l) => l.classList.contains('scrim'));
    over.insertBefore(layer, sheets[0] ?? null);
    pushPanel(layer);
  }
  return layer;
}

/** Puts what lies behind the session's or the break's screen out of reach, or gives it back. */
export function sessHold(on: boolean): void {
  for (const el of document.querySelectorAll<HTMLElement>('.skiplink, #app > *')) el.inert = on;
  document.documentElement.toggleAttribute('data-held', on);
}

/** Takes the session's or the break's screen away; `after` runs once it has gone. */
export function closeTakeover(id: TakeoverId, after?: () => void, ms = 260): void {
  const layer = layers().find((l) => l.id === id);
  if (layer) {
    oneTapOnly();
    // First: the focus goes back there.
    sessHold(false);
    fading(layer);
  }
  setTimeout(
    () => {
      layer?.remove();
      after?.();
    },
    layer ? ms : 0,
  );
}
