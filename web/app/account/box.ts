// Who is signed in here, a sync that always reports, and the ways out: the account's rows in Settings.
import { board } from '../base/board.ts';
import { $ } from '../base/dom.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { me } from '../core/device.ts';
import { unsent } from '../core/known.ts';
import { S } from '../core/state.ts';
import { syncNow } from '../core/sync/exchange.ts';
import { settingsField } from '../frame/choice.ts';
import { paint } from '../frame/paint.ts';
import { toast } from '../frame/toast.ts';
import { signingOut } from './sign-out.ts';

/** A sync that somebody asked for is under way. */
let byHand = false;

/**
 * The inside of the box without its frame, so that `paintAccount` can fill the same `#acctbox`
 * again. The busy states are read at each call, so a change of `byHand` shows only after another
 * painting.
 */
function boxHTML(): Markup {
  const name = me()?.username ?? '';
  const button = (busy: boolean, does: Markup, label: string, waiting: string) =>
    html`<button type="button" class="btn btn--secondary"${busy && (' disabled' as Markup)} ${does}>${esc(busy ? waiting : label)}</button>`;
  // Spreading the name takes its first whole character, where an index could cut an emoji in half.
  // "sam" gives "S", and an empty name gives "?".
  return html`<div class="who"><span class="who-face" aria-hidden="true">${esc(([...name][0] ?? '?').toUpperCase())}</span>
    <p><b>${esc(name || t('v2.account.you'))}</b><small>${esc(t(unsent() ? 'v2.net.notSynced' : 'settings.syncedToDevices'))}</small></p></div>
    <div class="pair">${button(byHand, press('manualSync'), t('buttons.syncNow'), t('common.syncing'))}
    ${button(signingOut, press('signOut'), t('buttons.signOut'), t('common.working'))}</div>`;
}

/** Nothing in the demonstration, where nobody is signed in. */
export const accountBoxHTML = (): Markup =>
  demoOn() ? NONE : html`<div class="field" id="acctbox">${boxHTML()}</div>`;

/**
 * Does nothing while the box isn't in the page, so a sync may end after Settings is gone.
 */
export function paintAccount(): void {
  const box = $('#acctbox');
  if (box) paint(box, boxHTML());
}

/** Reports in every case, and can't be left stuck. */
export async function manualSync(): Promise<void> {
  if (byHand) return;
  byHand = true;
  paintAccount();
  try {
    const reached = await syncNow();
    // Runs even when the exchange reached nobody, and is skipped where no `pollLive` is set. If it
    // throws, the message is the one for a failed sync.
    await board.pollLive?.();
    toast(
      reached
        ? t('success.syncComplete', { coins: S.coins, time: fmtHm(S.memory.focusMin) })
        : t('errors.couldNotReach'),
    );
  } catch {
    toast(t('errors.couldNotReach'));
  } finally {
    // The flag has to fall before the painting, which reads it: the other way round the button
    // would stay disabled.
    byHand = false;
    paintAccount();
  }
}

export const signOutAllHTML = (): Markup =>
  demoOn()
    ? NONE
    : settingsField(
        t('forms.signedInElsewhere'),
        html`<button type="button" class="btn btn--secondary btn--full" ${press('confirmSignOutAll')}>${esc(t('buttons.signOutAllDevices'))}</button>`,
      );
