// What the screen says about the connection: the dot in the header, the strip at the top of the screens, and the short
// answer of a control that needs the server.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { navFourOn } from '../core/flags.ts';
import { offline } from '../core/sync/network.ts';
import { toast } from './toast.ts';

export type SyncState = 'syncing' | 'saved' | 'offline' | 'idle';

let syncPainted = false;

/** With four tabs the strip says what matters; "syncing" and "saved" ask nothing of anybody. */
export const syncDotHidden = (): boolean => !syncPainted || navFourOn();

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

export function offlineBanner(): Markup {
  if (!offline()) return NONE;
  return html`<p class="notice notice--line" role="status">${esc(t('help.offlineNote'))}</p>`;
}

/** Instead of a request that cannot succeed. `what` names the thing, in the reader's language. */
export const netNote = (what: string): void => toast(t('errors.needsConnection', { what }));
