// How the application looks on this device: each choice is one attribute of the root element, and the stylesheets
// hold all of what it does. The same attributes are written before the first paint, so nothing changes after it.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { labelled, t } from '../base/words.ts';
import { calmOn } from '../core/calm.ts';
import { dev, setDev } from '../core/device.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { haptic } from './haptic.ts';
import { paint } from './paint.ts';
import { quietly } from './quietly.ts';
import { toast } from './toast.ts';

const root = document.documentElement;
const asks = (what: string): boolean => quietly(() => matchMedia(`(prefers-${what})`).matches) ?? false;

/** Writes an attribute of the root, or takes it away. */
function mark(name: string, value: string | false | undefined): void {
  if (value) root.setAttribute(name, value);
  else root.removeAttribute(name);
}

/* Theme */

const TH_ICON = { light: 'sun', dark: 'moon', system: 'monitor' } as const;
type ThemeChoice = keyof typeof TH_ICON;

const isTheme = (v: unknown): v is ThemeChoice => v === 'light' || v === 'dark' || v === 'system';

export function themePref(): ThemeChoice {
  const { theme } = dev();
  return isTheme(theme) ? theme : 'system';
}

function resolvedTheme(): 'light' | 'dark' {
  const pref = themePref();
  return pref !== 'system' ? pref : asks('color-scheme: dark') ? 'dark' : 'light';
}

const themeLabel = (pref: ThemeChoice): string =>
  pref === 'light'
    ? t('success.themeLight')
    : pref === 'dark'
      ? t('success.themeDark')
      : t('success.themeSystem');

export function paintThemeBtn(): void {
  const button = document.getElementById('themebtn');
  if (!button) return;
  const label = themeLabel(themePref());
  paint(button, icon(TH_ICON[themePref()]));
  button.title = label;
  button.ariaLabel = `${labelled(t('settings.theme'), label)}. ${t('success.themeChange')}.`;
}

/** The harbour's palette over the default one: what was asked for in the address, else what is shipped. */
export function skinOn(): boolean {
  const asked = quietly(() => localStorage.getItem('tolvek.skin'));
  return asked === 'harbour' || (asked !== 'off' && (globalThis.TOLVEK_FLAG?.('harbourUI') ?? false));
}

function applyThemeMode(): void {
  const theme = resolvedTheme();
  mark('data-skin', skinOn() && 'harbour');
  quietly(paintThemeBtn);
  mark('data-theme', theme);
  // With the next frame: asking now would have the whole page's styles worked out once more before it is painted.
  requestAnimationFrame(() => quietly(paintBars));
}

/** The browser's own bars can't read a custom property: they get the value it has now. */
export function paintBars(): void {
  const theme = resolvedTheme();
  const ground = getComputedStyle(root).getPropertyValue('--ground').trim();
  document
    .querySelector('meta[name="theme-color"]')
    ?.setAttribute('content', ground || (theme === 'dark' ? '#0d1424' : '#f8fafc'));
  quietly(() => board.barColour?.(ground, theme === 'dark'));
}

export function setThemeMode(choice: ThemeChoice): void {
  setDev({ theme: choice });
  applyThemeMode();
  board.refreshSettings?.();
}

/** The header's button: light, dark, the device's own, and round again. */
export function cycleTheme(): void {
  const next = { light: 'dark', dark: 'system', system: 'light' } as const;
  const choice = next[themePref()];
  setThemeMode(choice);
  toast(themeLabel(choice));
  haptic(8);
}

/* Motion, contrast, text size */

export const motionPref = (): 'still' | 'full' => (dev().motion === 'still' ? 'still' : 'full');

function contrastChosen(): 'more' | 'normal' | '' {
  const { contrast } = dev();
  return contrast === 'more' || contrast === 'normal' ? contrast : '';
}

export const contrastPref = (): 'more' | 'normal' =>
  contrastChosen() || (asks('contrast: more') ? 'more' : 'normal');

export function textPref(): 'normal' | 'large' | 'larger' {
  const { textSize } = dev();
  return textSize === 'large' || textSize === 'larger' ? textSize : 'normal';
}

/** The only writer of these three: a calm period holds the screen still as well as the setting does. */
export function applyAccess(): void {
  const still = motionPref() === 'still' || calmOn();
  mark('data-motion', still && 'still');
  mark('data-contrast', contrastPref() === 'more' && 'more');
  const text = textPref();
  mark('data-text', text !== 'normal' && text);
}

export function setMotionPref(value: string): void {
  setDev({ motion: value === 'still' ? 'still' : 'full' });
  applyAccess();
  board.refreshSettings?.();
}

export function setContrastPref(value: string): void {
  setDev({ contrast: value === 'more' ? 'more' : 'normal' });
  applyAccess();
  board.refreshSettings?.();
}

export function setTextPref(value: string): void {
  setDev({ textSize: value === 'large' || value === 'larger' ? value : 'normal' });
  applyAccess();
  board.refreshSettings?.();
  // All around it has grown: whoever pressed it may want the next size.
  document.querySelector('.setlist :focus')?.scrollIntoView({ block: 'nearest' });
}

/* Rewards */

/** Every screen asks here, so that all of them agree. Coins are counted all the same. */
export const rewardsHidden = (): boolean => S.rewardsHidden === true || calmOn();

export function setRewardsHidden(hidden: boolean): void {
  S.rewardsHidden = hidden === true;
  save();
  board.render?.();
  board.refreshSettings?.();
}

/* The moving sky */

export const sceneryMoving = (): boolean => dev().sceneryStill !== true;

/** The look at start-up: already written before the first paint, but for what needs the page and the words. */
export function startAppearance(): void {
  quietly(applyThemeMode);
  quietly(applyAccess);
  quietly(() =>
    matchMedia('(prefers-color-scheme: dark)').addEventListener('change', () => {
      if (themePref() === 'system') applyThemeMode();
    }),
  );
  quietly(() => matchMedia('(prefers-contrast: more)').addEventListener('change', applyAccess));
}
