// The theme button of the public pages. The choice is the device's, the same that the application keeps.
import { t } from '../app/base/words.ts';

const CHOICES = ['light', 'dark', 'system'] as const;
type Choice = (typeof CHOICES)[number];
const KEY = 'tolvek.device.v1';

function device(): Record<string, unknown> {
  try {
    return (JSON.parse(localStorage.getItem(KEY) ?? '') ?? {}) as Record<string, unknown>;
  } catch {
    return {};
  }
}

const chosen = (): Choice => CHOICES.find((c) => c === device()['theme']) ?? 'system';

const LABELS = {
  light: () => t('success.themeLight'),
  dark: () => t('success.themeDark'),
  system: () => t('success.themeSystem'),
};

function paintTheme(): void {
  const choice = chosen();
  const dark =
    choice === 'dark' || (choice === 'system' && matchMedia('(prefers-color-scheme: dark)').matches);
  document.documentElement.dataset['theme'] = dark ? 'dark' : 'light';
  const ground = getComputedStyle(document.documentElement).getPropertyValue('--ground').trim();
  if (ground) document.querySelector('meta[name="theme-color"]')?.setAttribute('content', ground);
  for (const button of document.querySelectorAll<HTMLElement>('.themebtn')) {
    for (const [i, icon] of [...button.children].entries())
      icon.toggleAttribute('hidden', CHOICES[i] !== choice);
    button.ariaLabel = `${t('settings.theme')}: ${LABELS[choice]()}. ${t('success.themeChange')}.`;
    button.title = LABELS[choice]();
  }
}

/** One step along system, light, dark and back. */
export function cycleTheme(): void {
  const next = { light: 'dark', dark: 'system', system: 'light' } as const;
  try {
    localStorage.setItem(KEY, JSON.stringify({ ...device(), theme: next[chosen()] }));
  } catch {
    // Nothing is kept where nothing can be.
  }
  paintTheme();
}

export function startTheme(): void {
  paintTheme();
  for (const button of document.querySelectorAll('.themebtn')) button.addEventListener('click', cycleTheme);
  matchMedia('(prefers-color-scheme: dark)').addEventListener('change', paintTheme);
  // The page is in its language from the start, its scripts' words a moment later.
  globalThis.I18N?.onChange(paintTheme);
}
