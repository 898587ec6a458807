// What the program's own pages share: their data, its words, and the system's light.
import type { PageBridge } from '../bridge/bridge.ts';

declare global {
  /** Lent by the program. */
  var page: PageBridge;
}

export interface PageData {
  lang?: string;
  strings?: Record<string, string>;
}

export const $ = (id: string): HTMLElement => document.getElementById(id) as HTMLElement;

export const wordsIn =
  ({ strings }: PageData, family = 'desktop') =>
  (name: string, values: Record<string, string | number> = {}): string =>
    (strings?.[`v2.${family}.${name}`] ?? '').replace(/\{(\w+)\}/g, (_, key: string) =>
      String(values[key] ?? ''),
    );

/** Draws the page once its data is there. Without any it stays empty. */
export async function opened<T extends PageData>(draw: (data: T) => void): Promise<void> {
  const root = document.documentElement;
  const dark = matchMedia('(prefers-color-scheme: dark)');
  const light = () => {
    root.dataset['theme'] = dark.matches ? 'dark' : 'light';
  };
  light();
  dark.addEventListener('change', light);
  if (matchMedia('(prefers-contrast: more)').matches) root.dataset['contrast'] = 'more';
  const data = (await globalThis.page.data()) as T | null;
  if (!data) return;
  root.lang = data.lang || 'en';
  draw(data);
}
