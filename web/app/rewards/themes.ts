// What the page wears. A theme changes the warm colour of every control, a background lies behind every screen.
import { own } from '../base/records.ts';
import { LIFE_TEX } from '../core/records/life.ts';
import { skinOn } from '../frame/appearance.ts';

interface Theme {
  /** The accent, the same pressed, and the ink on it. */
  a: string;
  d: string;
  ink: string;
}

export const THEMES: Readonly<Record<string, Theme>> = {
  coral: { a: 'oklch(0.75 0.15 28)', d: 'oklch(0.66 0.16 25)', ink: 'oklch(0.23 0.06 25)' },
  violet: { a: 'oklch(0.73 0.15 300)', d: 'oklch(0.64 0.16 300)', ink: 'oklch(0.22 0.06 300)' },
  lime: { a: 'oklch(0.85 0.17 132)', d: 'oklch(0.74 0.17 134)', ink: 'oklch(0.26 0.08 132)' },
  rose: { a: 'oklch(0.78 0.13 350)', d: 'oklch(0.68 0.15 350)', ink: 'oklch(0.24 0.06 350)' },
  aurora: { a: 'oklch(0.76 0.12 185)', d: 'oklch(0.66 0.13 190)', ink: 'oklch(0.24 0.05 190)' },
  tide: { a: 'oklch(0.74 0.11 228)', d: 'oklch(0.64 0.12 232)', ink: 'oklch(0.24 0.05 232)' },
};

/** No theme, an unknown one, and the "amber" of older accounts are the colours the application ships with. */
export function applyTheme(id: string | null | undefined): void {
  const theme = id ? own(THEMES, id) : undefined;
  const root = document.documentElement;
  if (theme && id) root.dataset['accent'] = id;
  else delete root.dataset['accent'];
  // The harbour skin has its own shade of each theme, for light and for dark.
  const colours = theme && !skinOn() ? theme : undefined;
  const set = (name: string, colour: string | undefined) =>
    colour ? root.style.setProperty(name, colour) : root.style.removeProperty(name);
  set('--accent', colours?.a);
  set('--accent-deep', colours?.d);
  set('--accent-ink', colours?.ink);
}

export function applyTex(tex: string | null | undefined): void {
  const root = document.documentElement;
  if (tex && Object.hasOwn(LIFE_TEX, tex)) root.dataset['tex'] = tex;
  else delete root.dataset['tex'];
}
