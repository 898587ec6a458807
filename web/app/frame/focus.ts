// Focus in whatever lies over the screen: it moves into a layer that opens, stays inside while Tab goes round, and
// returns to what opened the layer. Done once, by looking at the host of layers, for every way of opening one.

import { deviceKind } from '../core/device-kind.ts';

const FOCUSABLE =
  'a[href], button:enabled, input:enabled, select:enabled, textarea:enabled, summary, iframe, [tabindex]:not([tabindex="-1"])';
/** Fields with parts that are stops of their own: only the browser knows which of them is the last. */
const PARTED = 'input:is([type="date"], [type="time"], [type="datetime-local"])';

interface Held {
  layer: HTMLElement;
  panel: HTMLElement;
  from: HTMLElement | null;
}

/** The layers on screen, oldest first. */
const focusStack: Held[] = [];

const topLayer = (): Held | null => focusStack.at(-1) ?? null;

const isLayer = (node: Node): node is HTMLElement =>
  node instanceof HTMLElement && (node.classList.contains('scrim') || node.classList.contains('session'));

/** What stays in reach beside every layer: the captions of the walkthrough. */
const beside = (): HTMLElement | null => document.querySelector('[data-beside]');

/** What Tab reaches in a panel. What lies in a closed fold is none of it: the focus would stand still there, or leave. */
function focusables(panel: HTMLElement): HTMLElement[] {
  return [...panel.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (el) =>
      !el.closest('[hidden], [inert]') &&
      el.getAttribute('aria-hidden') !== 'true' &&
      el.checkVisibility({ visibilityProperty: true }),
  );
}

function panelOf(layer: HTMLElement): HTMLElement {
  if (layer.classList.contains('session')) return layer;
  return (
    layer.querySelector<HTMLElement>('.sheet, .onboard, .reward, .lm-body') ??
    (layer.firstElementChild as HTMLElement | null) ??
    layer
  );
}

function labelDialog(panel: HTMLElement): void {
  if (panel.hasAttribute('aria-label') || panel.hasAttribute('aria-labelledby')) return;
  const heading = panel.querySelector('h1, h2, h3');
  if (!heading) return;
  heading.id ||= `dlgt${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`;
  panel.setAttribute('aria-labelledby', heading.id);
}

function focusOn(el: HTMLElement): void {
  try {
    el.focus({ preventScroll: true });
  } catch {
    // A layer that cannot take the focus still works.
  }
}

/** Headings take the focus when what had it is gone: a reader then goes on from there, and not from the page's top. */
export function focusHeading(heading: HTMLElement | null | undefined): void {
  if (!heading) return;
  if (!heading.hasAttribute('tabindex')) heading.setAttribute('tabindex', '-1');
  focusOn(heading);
}

/** A phone's keyboard opens once the sheet has slid in, not against it. */
const SLID_IN_MS = 220;

/**
 * Into the field that a sheet opens for, behind what stands in it already. On a computer at once: whoever types on after
 * the key that opened it loses no letter.
 */
export function enterField(id: string): void {
  const enter = () => {
    const field = document.getElementById(id);
    if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement)) return;
    focusOn(field);
    field.setSelectionRange(field.value.length, field.value.length);
  };
  if (deviceKind() === 'desktop') enter();
  else setTimeout(enter, SLID_IN_MS);
}

/** One that isn't drawn takes no focus, and one that is for the eye alone would say nothing. */
const canBeSaid = (heading: HTMLElement): boolean =>
  heading.isConnected && heading.checkVisibility() && !heading.closest('[aria-hidden="true"]');

/** What a part of the page is called, or the nearest heading above something that was in it. */
export function headingIn(el: Element, above: readonly HTMLElement[] = []): HTMLElement | undefined {
  const all = [...el.querySelectorAll<HTMLElement>('h1'), ...el.querySelectorAll<HTMLElement>('h2')];
  return above.filter(canBeSaid).at(-1) ?? all.find(canBeSaid);
}

/** For a focus that has lost its place: the layer on top, or else the screen. */
export function focusHome(): void {
  const panel = topLayer()?.panel;
  const main = document.getElementById('main');
  if (panel) focusOn(panel);
  else if (main) focusHeading(headingIn(main) ?? main);
}

export function openedLayer(layer: HTMLElement): void {
  if (focusStack.some((h) => h.layer === layer)) return;
  const panel = panelOf(layer);
  if (!layer.classList.contains('session')) {
    if (!panel.hasAttribute('role')) panel.setAttribute('role', 'dialog');
    // A message over everything is said, not entered.
    if (panel.getAttribute('role') !== 'status' && !beside()) panel.setAttribute('aria-modal', 'true');
    labelDialog(panel);
  }
  const had = document.activeElement;
  const from = had instanceof HTMLElement && had !== document.body ? had : null;
  // A session that starts beneath an open sheet waits for its turn.
  const above = focusStack.findIndex(
    (h) => h.layer.isConnected && layer.compareDocumentPosition(h.layer) & Node.DOCUMENT_POSITION_FOLLOWING,
  );
  if (above >= 0) {
    focusStack.splice(above, 0, { layer, panel, from: null });
    return;
  }
  focusStack.push({ layer, panel, from });
  // Whoever listens to the captions stays there, whatever the walkthrough opens.
  if (from && (panel.contains(from) || beside()?.contains(from))) return;
  if (!panel.hasAttribute('tabindex')) panel.setAttribute('tabindex', '-1');
  focusOn(panel);
}

export function closedLayer(layer: HTMLElement): void {
  const at = focusStack.findIndex((h) => h.layer === layer);
  if (at < 0) return;
  const wasTop = at === focusStack.length - 1;
  const [held] = focusStack.splice(at, 1);
  if (!wasTop) {
    // What was opened from it goes back to where it came from itself.
    for (const above of focusStack)
      if (above.from && layer.contains(above.from)) above.from = held?.from ?? null;
    return;
  }
  // What was done in the layer may have had its opener drawn anew.
  const had = held?.from;
  const from = had?.isConnected ? had : had?.id ? document.getElementById(had.id) : null;
  // A heading that was drawn anew no longer takes it by itself.
  if (from?.matches('h1, h2, h3')) focusHeading(from);
  else if (from) focusOn(from);
  if (!from || document.activeElement !== from) focusHome();
}

const SHOWN = 'a, button, input, select, textarea, summary, [tabindex="0"]';

/** Browsers leave what is half in view where it is, such as the last chip of a row: whoever tabs there wouldn't see it. */
export function showFocus({ target }: Event): void {
  if (target instanceof HTMLElement && target.matches(SHOWN) && target.matches(':focus-visible'))
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

/** Keeps Tab inside the layer on top. */
export function trapTab(event: KeyboardEvent): void {
  if (event.key !== 'Tab' || event.defaultPrevented) return;
  const panel = topLayer()?.panel;
  const other = beside();
  if (!panel?.isConnected && !other) return;
  const stops = [panel, other].flatMap((each) => (each?.isConnected ? focusables(each) : []));
  const [first, last] = [stops[0], stops.at(-1)];
  if (!first || !last) {
    event.preventDefault();
    return;
  }
  const at = document.activeElement;
  const outside = !at || at === panel || !(panel?.contains(at) || other?.contains(at));
  // What lies between the two is no stop.
  const over = other && stops[stops.indexOf(at as HTMLElement) + (event.shiftKey ? -1 : 1)];
  const next =
    over && !outside
      ? over
      : event.shiftKey
        ? outside || at === first
          ? last
          : null
        : outside || at === last
          ? first
          : null;
  if (!next) return;
  if (!outside && at.matches(PARTED)) {
    setTimeout(() => document.activeElement !== at && next.focus());
    return;
  }
  event.preventDefault();
  next.focus();
}

/**
 * A button that can't be pressed while its press is worked on loses the focus to nothing. It comes back with the button,
 * unless somebody has gone elsewhere meanwhile.
 */
export function watchDisabled(): void {
  let waits: HTMLElement | null = null;
  new MutationObserver((records) => {
    for (const { target } of records) {
      if (!(target instanceof HTMLElement)) continue;
      const off = target.hasAttribute('disabled');
      if (off && document.activeElement === target) waits = target;
      if (off || target !== waits) continue;
      waits = null;
      if (document.activeElement === document.body) focusOn(target);
    }
  }).observe(document.body, { subtree: true, attributeFilter: ['disabled'] });
}

/** Watches the host of layers, and takes in what already lies there, such as a restored session. */
export function watchLayers(host: HTMLElement): void {
  for (const layer of host.children) if (isLayer(layer)) openedLayer(layer);
  new MutationObserver((records) => {
    for (const record of records) {
      for (const node of record.removedNodes) if (isLayer(node)) closedLayer(node);
      for (const node of record.addedNodes) if (isLayer(node) && node.isConnected) openedLayer(node);
    }
  }).observe(host, { childList: true });
}
