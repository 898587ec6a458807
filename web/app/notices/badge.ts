// How much waits for the person, where a mail program says it: before the title of the tab, on its icon, and on the
// installed application's own.
import { uiLocale } from '../base/words.ts';
import { quietly } from '../frame/quietly.ts';

const SIZE = 64;

/** What the page calls itself, and its own icon. Read once. */
let base: { title: string; icon: string | null } | null = null;
let shown = -1;

const iconLink = (): HTMLLinkElement | null => document.querySelector('link[rel~="icon"]');

function label(count: number): string {
  return count > 99 ? '99+' : (quietly(() => count.toLocaleString(uiLocale())) ?? String(count));
}

/** Drawn in the colours of the page, or not at all. */
function drawOn(icon: HTMLImageElement, count: number): string | null {
  const style = getComputedStyle(document.documentElement);
  const [ink, ground] = ['--ink', '--ground'].map((name) => style.getPropertyValue(name).trim());
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  const pen = canvas.getContext('2d');
  if (!ink || !ground || !pen) return null;
  pen.drawImage(icon, 0, 0, SIZE, SIZE);
  pen.fillStyle = ink;
  pen.beginPath();
  pen.arc(44, 20, 20, 0, 2 * Math.PI);
  pen.fill();
  const many = count > 9;
  pen.fillStyle = ground;
  pen.font = `600 ${many ? 22 : 28}px ${style.getPropertyValue('--font-ui').trim() || 'sans-serif'}`;
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.fillText(many ? '9+' : String(count), 44, 21);
  return canvas.toDataURL('image/png');
}

function paintBadgeIcon(count: number): void {
  const link = iconLink();
  const own = base?.icon;
  if (!link || !own) return;
  if (!count) {
    link.href = own;
    return;
  }
  const icon = new Image();
  icon.onload = () => {
    // Another count may have come meanwhile.
    if (count === shown) quietly(() => (link.href = drawOn(icon, count) ?? own));
  };
  icon.src = own;
}

export function paintAppBadge(given: number): void {
  const count = Math.max(0, Math.floor(Number(given)) || 0);
  if (count === shown) return;
  shown = count;
  base ??= { title: document.title.replace(/^\(\S+\)\s+/, ''), icon: iconLink()?.href ?? null };
  document.title = count ? `(${label(count)}) ${base.title}` : base.title;
  quietly(() => paintBadgeIcon(count));
  quietly(() => {
    const done = count ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.();
    done?.catch(() => undefined);
  });
}
