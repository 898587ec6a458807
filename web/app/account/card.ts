// The card in Settings that says what an address is worth, and the way there.
import { ELEMENT, esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor } from '../core/device.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { openSettings, setGo } from '../frame/settings.ts';
import { openPanel } from '../frame/sheets.ts';
import { acct } from './record.ts';
import {
  confirmWorth,
  emailWorth,
  rewardOffer,
  rewardOutstanding,
  rewardPaid,
  updatesAsked,
  updatesWorth,
} from './worth.ts';

/** Where signing in and the address that recovers it live together. */
export function editEmailFromNag(): void {
  // The pane is chosen 60 ms after Settings was asked for, and only if `openPanel('set')` gives
  // something by then. Otherwise nothing more happens.
  openSettings();
  setTimeout(() => {
    if (openPanel('set')) setGo('security');
  }, 60);
}

/**
 * `ELEMENT` hands over the pressed button itself, which `resendConfirm` needs to disable it and
 * change its label while the mail is sent.
 */
const again = (): Markup =>
  html`<button type="button" class="btn btn--tertiary" ${press('resendConfirm', ELEMENT)}>${esc(t('buttons.sendItAgain'))}</button>`;
const subscribe = (): Markup =>
  html`<button type="button" class="btn btn--tertiary" ${press('setMarketing', true)}>${esc(t('buttons.subscribeToUpdates'))}</button>`;

/**
 * Lines may be `false`, so callers can write a condition in place. They are filtered out before
 * joining, which leaves no double blanks.
 */
const card = (title: string, lines: (string | false)[], note: boolean, acts: Markup = NONE): Markup =>
  html`<section class="notice rewardcard"><p><b>${esc(title)}</b><br>${esc(lines.filter(Boolean).join(' '))}</p>${
    note && html`<p class="fnote">${esc(t('help.updatesFrequencyShort'))}</p>`
  }${acts && html`<div class="acts">${acts}</div>`}</section>`;

/** What an address pays, and all together when that is more. */
export function noEmailLine(): string {
  const coins = emailWorth();
  return coins ? t('v2.email.noEmailPays', { coins }) : t('v2.email.noEmailOnly');
}

/** At the top of the pane Account. The first case that fits. */
export function rewardCardHTML(): Markup {
  if (demoOn() || !acct) return NONE;
  const { email, email_verified, marketing } = acct;
  const updates = updatesWorth();
  const more = rewardOutstanding();
  // The second sentence appears only if it names more than the first: with 50 for the address and
  // 80 outstanding it says 80, with 50 and 50 it is left out.
  if (!email)
    return card(
      t('settings.noEmailOnAccount'),
      [noEmailLine(), more > emailWorth() && t('v2.email.bothCoins', { coins: more })],
      updates > 0,
    );
  const offered = !isMinor() && !updatesAsked();
  if (!email_verified) {
    const worth = confirmWorth();
    // The total is named only when updates pay something, for example 50 + 30 = 80. The button to
    // subscribe depends on `offered` alone, so it can stand without that sentence.
    const subscribing = offered && updates > 0;
    return card(
      t('v2.email.notConfirmedTitle', { email }),
      [
        t('v2.email.notConfirmedBody'),
        worth > 0 && t('v2.email.confirmPays', { coins: worth }),
        subscribing && t('v2.email.subscribeTotal', { coins: worth + updates }),
      ],
      subscribing,
      html`${again()}${offered && subscribe()}`,
    );
  }
  const title = t('v2.email.confirmedTitle', { email });
  // From here on the address is confirmed. Someone protected, or already asked about updates, sees
  // what is waiting but gets no button.
  if (!marketing && updates)
    return offered
      ? card(title, [t('v2.email.updatesWorth', { coins: updates })], true, subscribe())
      : card(title, [t('v2.email.updatesWaiting', { coins: updates })], false);
  // The last case only looks back on what was paid, so it needs a paid reward and rewards that
  // aren't hidden.
  if (rewardsHidden() || !rewardPaid('email_verified')) return NONE;
  const { total, emailCoins } = rewardOffer();
  return card(
    title,
    [t('v2.email.allPaid', { coins: rewardPaid('email_updates') ? total : emailCoins })],
    false,
  );
}
