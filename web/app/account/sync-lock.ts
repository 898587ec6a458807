// On opening, and on coming back, the application is held for a moment while the server has something from another
// device: nothing is done on a stale copy.
import { esc, html } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { sess } from '../core/running.ts';
import { pause, serverMoved, syncNow } from '../core/sync/exchange.ts';
import { nodesOf } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';

const SYNC_LOCK_MAX_MS = 8000;

const lock = () => document.getElementById('synclock') as HTMLDialogElement | null;

/** A modal dialog: it lies above every sheet, and the focus returns to the field that somebody was writing in. */
function showSyncLock(): void {
  if (lock()) return;
  document.body.append(
    nodesOf(html`<dialog id="synclock" aria-labelledby="synclockt"><div role="status"><span class="synclock-bar" aria-hidden="true"></span>
    <h2 id="synclockt">${esc(t('v2.synclock.title'))}</h2><p>${esc(t('v2.synclock.sub'))}</p></div></dialog>`),
  );
  lock()?.addEventListener('cancel', (event) => event.preventDefault());
  quietly(() => lock()?.showModal());
}

function hideSyncLock(): void {
  const held = lock();
  quietly(() => held?.close());
  held?.remove();
}

let meeting: Promise<unknown> = Promise.resolve();

/** Ends when this copy has met the server's, or can't: only then does the application work anything out by itself. */
export const metServer = async (): Promise<void> => void (await meeting);

/** The pull of the opening page. It goes on by itself when it takes longer than anybody should wait. */
export async function syncOnOpen(): Promise<void> {
  if (!token() || demoOn()) return;
  const moved = await serverMoved().catch(() => false);
  if (moved && !sess) showSyncLock();
  try {
    meeting = syncNow().catch(() => false);
    await Promise.race([meeting, pause(SYNC_LOCK_MAX_MS)]);
  } finally {
    hideSyncLock();
  }
}
