// The one offer to confirm or add an address, after the first session: shown once, on one device.
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, type Markup, press } from '../base/markup.ts';
import { t, tHtml } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { lockedBy } from '../core/lease.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { askCalmly } from '../frame/calmly.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { editEmailFromNag, noEmailLine } from './card.ts';
import { setMarketing, whileSending } from './change.ts';
import { acct } from './record.ts';
import {
  confirmWorth,
  emailOfferCase,
  emailWorth,
  type OfferCase,
  rewardOutstanding,
  updatesWorth,
} from './worth.ts';

/**
 * The label is text and is escaped; the class is one of two literals, which is why it may be cast
 * to Markup.
 */
const button = (label: string, does: Markup, first = false): Markup =>
  html`<button type="button" class="btn ${(first ? 'btn--primary' : 'btn--secondary') as Markup} btn--full" ${does}>${esc(label)}</button>`;

/**
 * A line that is false drops out, so callers can write a condition in place of a line without
 * leaving an empty paragraph.
 */
const lines = (...all: (Markup | false)[]): Markup =>
  html`${all.filter(Boolean).map((line) => html`<p>${line}</p>`)}`;

/**
 * Chooses by case: 'both' and 'email' have an address that waits for its link, 'updates' asks only
 * for the subscription, and what remains has no address yet. The coin amounts are read anew at
 * each call, so a repaint shows what is still to be had.
 */
function contentHTML(which: OfferCase): { title: string; body: Markup; acts: Markup } {
  const email = acct?.email ?? '';
  const coins = confirmWorth();
  const updates = updatesWorth();
  const often = updates > 0 && html`<span class="fnote">${esc(t('help.updatesFrequency'))}</span>`;
  const resend = button(t('buttons.sendTheLinkAgain'), press('resendConfirm', ELEMENT), true);
  const change = button(t('buttons.changeTheAddress'), press('offerToSecurity'));
  // Gives false when the updates are worth nothing, and the button is then left out.
  const subscribing = (label: string, first = false) =>
    updates > 0 && button(label, press('offerSubscribe', ELEMENT), first);
  // The two differ in what they say of the updates: 'email' adds a line with their coins and the
  // total outstanding, and a subscribe button of its own, while 'both' has neither.
  if (which === 'both' || which === 'email') {
    const both = which === 'both';
    const pays = both ? 'v2.email.offerBoth' : 'v2.email.offerEmail';
    return {
      title: t('forms.verifyYourEmail'),
      body: lines(
        coins ? tHtml(pays, { email, coins }) : esc(t('v2.email.offerPlain', { email })),
        esc(t('help.emailResetNote')),
        !both &&
          updates > 0 &&
          html`${esc(t('help.subscribeAlsoWorth'))} ${tHtml('v2.email.extraTotal', { coins: updates, total: rewardOutstanding() })}`,
        often,
      ),
      acts: html`${resend}${!both && subscribing(t('v2.email.subscribePlus', { coins: updates }))}${change}`,
    };
  }
  if (which === 'updates')
    return {
      title: t('buttons.subscribeToUpdates'),
      body: lines(
        html`${esc(t('help.confirmedSubscribeWorth'))} ${tHtml('v2.email.lastPart', { coins: updates })}`,
        often,
      ),
      acts: html`${subscribing(t('v2.email.subscribePlusShort', { coins: updates }), true)}`,
    };
  // The coin line appears only when more is outstanding than the address alone brings. With 10 for
  // the address and 30 in all it names 30; with 10 and 10 it is left out.
  const all = rewardOutstanding();
  const text = emailWorth() ? 'v2.email.coinsTitleBold' : 'v2.email.coinsBold';
  return {
    title: t('forms.addYourEmail'),
    body: lines(
      esc(`${t('v2.email.noAddressYet')} ${noEmailLine()}`),
      all > emailWorth() && html`${esc(t('help.addConfirmSubscribeWorth'))} ${tHtml(text, { coins: all })}`,
      often,
    ),
    acts: button(t('buttons.addAnEmailAddress'), press('offerToSecurity'), true),
  };
}

/**
 * Only the inside of the sheet, so that the first mount and a later repaint share it. The
 * heading's id is the one that the section around it names as its label.
 */
export function emailOfferHTML(which: OfferCase): Markup {
  const { title, body, acts } = contentHTML(which);
  return html`<span class="grab"></span><div class="sheet-head sheet-head--in"><h2 id="emt">${esc(title)}</h2><button type="button" class="btn-icon" aria-label="${esc(t('buttons.close'))}" ${press('closeEmailOffer')}>${icon('x')}</button></div>
    ${body}<div class="stack">${acts}<button type="button" class="btn btn--tertiary btn--full" ${press('closeEmailOffer')}>${esc(t('buttons.notNow'))}</button></div>
    <p class="fnote">${esc(t('help.staysInSettings'))}</p>`;
}

function showEmailOffer(): void {
  // Worked out again here, since the account may have changed between the asking and the showing.
  const which = emailOfferCase();
  if (!which || S.emailOfferSeen) return;
  // When it is shown, not when it is answered: closed once, it never comes back.
  S.emailOfferSeen = true;
  save({ edit: false });
  // The case is fixed for this mount; repaintEmailOffer passes a new one when the account changes.
  mountSheet(
    'em',
    () => html`<section class="sheet" id="emsheet" aria-labelledby="emt">${emailOfferHTML(which)}</section>`,
  );
}

/**
 * Needs a sign-in outside the demo, an offer not yet seen, at least one session and something left
 * to offer.
 */
const due = (): boolean =>
  !!token() && !demoOn() && !S.emailOfferSeen && S.memory.sessions > 0 && emailOfferCase() !== null;

/** At the first start after a finished session, once ever: the first visit already asks for enough. */
export function maybeEmailOffer(): void {
  // The conditions are tested now and again through may, because a sign-out or a changed account
  // can come in between. That later test also holds the offer back while another device is in
  // charge.
  if (due()) askCalmly('offer', showEmailOffer, { may: () => due() && !lockedBy() });
}

export const closeEmailOffer = (): void => closeOverlay('em');

/** Draws the open offer for the account as it is now. Once nothing is left to offer, it goes by itself. */
export function repaintEmailOffer(): void {
  if (!openPanel('em')) return;
  const which = emailOfferCase();
  if (which) repaintSheet('em', () => emailOfferHTML(which));
  else closeEmailOffer();
}

export async function offerSubscribe(pressed: HTMLElement): Promise<void> {
  // The repaint waits for the sending, so that it judges the account as it stands afterwards:
  // either a smaller offer is drawn or the sheet closes.
  await whileSending(pressed, () => setMarketing(true));
  repaintEmailOffer();
}

export function offerToSecurity(): void {
  // The offer was marked as seen when it was shown, so it doesn't return if the person leaves
  // without giving an address.
  closeEmailOffer();
  editEmailFromNag();
}
