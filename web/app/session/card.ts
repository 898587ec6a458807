// A silent line among the browser's notifications while a session runs: when it ends, or that it is paused. The phone's
// and the desktop's own programs show the session in their way.
import { minuteOf, zhm } from '../base/clock.ts';
import { t } from '../base/words.ts';
import { desktopApp, nativeApp } from '../core/host.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { findTask } from '../tasks/measures.ts';
import { sessTitle } from './naming.ts';

/** A newer card with it takes the place of the one before. */
const SESS_TAG = 'tolvek-session';
const SOON_MS = 400;

/** Nobody is asked for permission here. */
const allowed = (): boolean =>
  S.notifOn && typeof Notification === 'function' && Notification.permission === 'granted';

function bodyText(): string {
  if (!sess) return '';
  if (sess.paused) return t('v2.pip.paused');
  if (sess.openEnded) return t('v2.desktop.wCounting');
  const ends = new Date(Date.now() + Math.max(0, sess.plannedSec - elapsedSec()) * 1000);
  const time = zhm(minuteOf(ends));
  return t('v2.desktop.wEnds', { time });
}

async function show(worker: ServiceWorkerRegistration): Promise<void> {
  if (!sess) {
    for (const card of await worker.getNotifications({ tag: SESS_TAG })) card.close();
    return;
  }
  // A name on a screen that others may see is the person's choice.
  const named = S.nudgeShowTask === true && findTask(sess.taskId);
  await worker.showNotification(
    named ? t('v2.desktop.wFocusOn', { name: sessTitle() }) : t('v2.desktop.wFocus'),
    {
      body: bodyText(),
      tag: SESS_TAG,
      silent: true,
      requireInteraction: true,
      icon: '/icon.png',
      badge: '/icon.png',
    },
  );
}

function webSessionCard(): boolean {
  if (nativeApp() || desktopApp() || !allowed() || !navigator.serviceWorker) return false;
  void navigator.serviceWorker.ready.then(show).catch(() => undefined);
  return true;
}

let soon: ReturnType<typeof setTimeout> | undefined;

/** After a start, a pause, a resume and an end: once, when all of it has happened. */
export function webSessionCardSoon(): void {
  clearTimeout(soon);
  soon = setTimeout(webSessionCard, SOON_MS);
}
