// What the screen says about the connection: the dot in the header, the strip at the top of the screens, and the short
// answer of a control that needs the server.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { isKept } from '../core/disk.ts';
import { navFourOn } from '../core/flags.ts';
import { heldBack, offline } from '../core/sync/network.ts';
import { restLate } from './rest.ts';
import { toast } from './toast.ts';

type SyncState = 'syncing' | 'saved' | 'offline' | 'idle';

let syncPainted = false;

/** With four tabs the strip says what matters; "syncing" and "saved" ask nothing of anybody. */
const syncDotHidden = (): boolean => !syncPainted || navFourOn();

export function placeSyncDot(): void {
  const dot = document.getElementById('syncdot');
  if (dot) dot.hidden = syncDotHidden();
}

const NAMES: Record<SyncState, () => string> = {
  syncing: () => t('common.syncing'),
  saved: () => t('common.synced'),
  offline: () => t('v2.net.notSynced'),
  idle: () => t('v2.net.idle'),
};

export function paintSync(state: SyncState): void {
  board.paintAccount?.();
  const dot = document.getElementById('syncdot');
  if (!dot) return;
  syncPainted = true;
  dot.hidden = syncDotHidden();
  dot.className = `syncdot ${state}`;
  dot.title = dot.ariaLabel = NAMES[state]();
}

/** Also what else keeps work on this device alone: nobody should find that out on another one. */
export function offlineBanner(): Markup {
  if (!restLate && !offline() && !heldBack) return NONE;
  const words = () => {
    if (restLate) return t('v2.frame.restLate');
    if (offline() && !isKept()) return t('v2.net.notKept');
    if (offline()) return t('help.offlineNote');
    return t(`v2.net.${heldBack!}`);
  };
  return html`<p class="notice notice--line" role="status">${esc(words())}</p>`;
}

/** `what` names the thing, in the reader's language. */
export const needsConnection = (what: string): string => t('errors.needsConnection', { what });

/** Instead of a request that cannot succeed. */
export const netNote = (what: string): void => toast(needsConnection(what));
