// The session in a small window that stays above others: the desktop program's own, or the browser's.
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { ask, can, desktopApp, nativeApp } from '../core/host.ts';
import { sess } from '../core/running.ts';
import { paint } from '../frame/paint.ts';
import { miniTime } from './clock.ts';
import { sessTitle } from './naming.ts';

interface PipHost {
  requestWindow(size: { width: number; height: number }): Promise<Window>;
}

/** A browser opens no such window for a page in a frame. */
const pip = (): PipHost | undefined =>
  window.top === window
    ? (globalThis as { documentPictureInPicture?: PipHost }).documentPictureInPicture
    : undefined;

const desktopPopOut = (): boolean => desktopApp() && can('TolvekFocus', 'popOut');

const browserOnTop = (): boolean => !!pip() && !nativeApp() && !desktopApp();

export const onTopCan = (): boolean => desktopPopOut() || browserOnTop();

export const onTopButtonHTML = (): Markup =>
  onTopCan()
    ? html`<button type="button" class="btn btn--tertiary btn--small" id="sesspipbtn" aria-label="${esc(t('v2.pip.note'))}" ${press('keepOnTop')}>${esc(t('v2.pip.btn'))}</button>`
    : NONE;

let topWin: Window | null = null;
let topTimer: ReturnType<typeof setInterval> | undefined;

function stopOnTop(): void {
  clearInterval(topTimer);
  topWin = null;
}

function paintOnTop(): void {
  if (!topWin || topWin.closed) {
    stopOnTop();
    return;
  }
  if (!sess) {
    topWin.close();
    stopOnTop();
    return;
  }
  const paused = sess.paused && html`<p class="fnote">${esc(t('v2.pip.paused'))}</p>`;
  paint(
    topWin.document.body,
    html`<main class="sess-top-window"><p>${esc(sessTitle())}</p><p class="clock num num--ticking">${esc(miniTime())}</p>${paused}<button type="button" class="btn btn--secondary btn--small">${esc(t('v2.pip.open'))}</button></main>`,
  );
}

/** A window of its own begins without a look: it takes this page's. */
function dress(win: Window): void {
  const page = win.document;
  for (const style of document.querySelectorAll('link[rel="stylesheet"], style'))
    page.head.append(page.importNode(style, true));
  for (const { name, value } of document.documentElement.attributes)
    page.documentElement.setAttribute(name, value);
  page.title = t('v2.pip.btn');
  page.body.className = 'deep';
  page.body.addEventListener('click', (event) => {
    if ((event.target as Element).closest('button')) window.focus();
  });
}

export async function keepOnTop(): Promise<void> {
  if (!sess) return;
  if (desktopPopOut()) {
    await ask('TolvekFocus', 'popOut', { on: true });
    return;
  }
  if (!browserOnTop()) return;
  if (topWin && !topWin.closed) {
    topWin.focus();
    return;
  }
  try {
    const win = (await pip()?.requestWindow({ width: 300, height: 160 })) ?? null;
    if (!win) return;
    topWin = win;
    dress(win);
    win.addEventListener('pagehide', stopOnTop);
    paintOnTop();
    clearInterval(topTimer);
    topTimer = setInterval(paintOnTop, 1000);
  } catch {
    stopOnTop();
  }
}
