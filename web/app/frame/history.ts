// The page's history. Each change of screen, what is opened within one, and each layer over it has an entry, so that
// Back undoes one thing at a time. A layer closed in another way leaves its entry used up: the next push takes its place.
import { TAB } from './tab.ts';

interface Entry {
  tolvekTab: string;
  tolvekPanel: boolean;
  /** What is open within the screen, by its id: one challenge of their list. */
  within: string;
  /** How many layers lay over the screen, this entry's own included. */
  depth: number;
  /** Counts up with every push: tells Back from Forward. */
  step: number;
}

function entryOf(state: unknown): Entry {
  const s = (state && typeof state === 'object' ? state : {}) as Partial<Entry>;
  return {
    tolvekTab: typeof s.tolvekTab === 'string' ? s.tolvekTab : 'now',
    tolvekPanel: s.tolvekPanel === true,
    within: typeof s.within === 'string' ? s.within : '',
    depth: Number(s.depth) || 0,
    step: Number(s.step) || 0,
  };
}

let here = entryOf(null);

const owners = new WeakSet<Element>();

/** The layers over the screen, lowest first, without those on their way out. */
export function layers(): HTMLElement[] {
  const host = document.getElementById('overlays');
  return host ? ([...host.children] as HTMLElement[]).filter((l) => !l.dataset['closing']) : [];
}

const openPanels = () => layers().filter((l) => owners.has(l)).length;

function push(entry: Omit<Entry, 'step'>, open: number): void {
  // In a frame Back belongs to the page around it.
  if (window.parent !== window) return;
  const usedUp = here.tolvekPanel && here.depth > open;
  const next = { ...entry, step: here.step + (usedUp ? 0 : 1) };
  try {
    if (usedUp) history.replaceState(next, '');
    else history.pushState(next, '');
    here = next;
  } catch {
    // Some web views refuse entries: Back then leaves the page.
  }
}

export function pushTab(tab: string): void {
  push({ tolvekTab: tab, tolvekPanel: false, within: '', depth: 0 }, openPanels());
}

/** Something was opened within the screen. Back closes it, and leaves the screen only then. */
export function pushWithin(id: string): void {
  push({ tolvekTab: TAB, tolvekPanel: false, within: id, depth: 0 }, openPanels());
}

/** The screen's own way back is the same step. False when no entry stands for what is open. */
export function backWithin(): boolean {
  if (!here.within || here.tolvekTab !== TAB) return false;
  history.back();
  return true;
}

/** Called once the new layer lies in the host, so that Back closes it instead of leaving the page. */
export function pushPanel(layer = layers().at(-1)): void {
  const open = openPanels();
  if (layer) owners.add(layer);
  push({ tolvekTab: TAB, tolvekPanel: true, within: here.within, depth: open + 1 }, open);
}

/** What Back may not close has its entry again, or the next Back would leave the page under it. */
export function holdPanel(layer: HTMLElement): void {
  if (!owners.has(layer)) return;
  const open = openPanels();
  push({ tolvekTab: TAB, tolvekPanel: true, within: here.within, depth: open }, open);
}

/** After a reload the page starts on Now, whatever its entry said: the entry counts as used up. */
export function startHistory(): void {
  here = entryOf(history.state);
  if (!here.step) return;
  here = { ...here, tolvekTab: TAB, tolvekPanel: true, within: '', depth: 1 };
  try {
    history.replaceState(here, '');
  } catch {
    // As above.
  }
}

/** Where a step through the history led, and whether it went back over a layer's entry. */
export function landed(state: unknown): { tab: string; within: string; overPanel: boolean } {
  const left = here;
  here = entryOf(state);
  return { tab: here.tolvekTab, within: here.within, overPanel: left.tolvekPanel && here.step < left.step };
}
