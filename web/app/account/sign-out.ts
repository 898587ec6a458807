// Leaving this browser, or all of them. The last work goes up first; what cannot be sent is never lost without a word.
import { board } from '../base/board.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { dev, token } from '../core/device.ts';
import { forgetKeys } from '../core/keys.ts';
import { unsent } from '../core/known.ts';
import { forgetLast } from '../core/last-write.ts';
import { cancelPush } from '../core/push.ts';
import { sess } from '../core/running.ts';
import { forgetAccount } from '../core/sync/account.ts';
import { api, leave } from '../core/sync/api.ts';
import { pause, pushCloud, releaseLease } from '../core/sync/exchange.ts';
import { closeLive } from '../core/sync/live.ts';
import { stopSyncLoop } from '../core/sync/loop.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { flushCaches } from '../frame/updates.ts';

/** Longer than this nobody waits for a server that doesn't answer. */
const WAIT_MS = 10_000;

export type Where = 'here' | 'everywhere';

/** The server then drops everything it would still have sent to this browser. */
async function endSignIn(where: Where): Promise<void> {
  const here = where === 'here';
  const endpoint = here ? dev().pushEp : null;
  await api(here ? '/api/auth/signout' : '/api/auth/signout-all', {
    method: 'POST',
    body: endpoint ? { endpoint } : {},
  });
}

/** Nothing of this account stands here any more, nor arrives, even when the server could not be told. */
async function silence(): Promise<void> {
  const worker = await navigator.serviceWorker?.getRegistration();
  for (const notice of (await worker?.getNotifications()) ?? []) notice.close();
  await (await worker?.pushManager?.getSubscription())?.unsubscribe();
}

/**
 * The one way out. What each step of it removes stands beside the keys (`core/keys.ts`). `tell` goes out with the sign-in
 * that is forgotten next: whatever comes back, this browser has signed out.
 */
async function wayOut(
  step: 'account' | 'device',
  tell?: () => Promise<void>,
  why?: Parameters<typeof leave>[0],
): Promise<void> {
  stopSyncLoop();
  cancelPush();
  quietly(closeLive);
  const told = tell?.().catch(() => undefined);
  forgetAccount();
  // With nothing planned any more, nothing is left to remind of.
  quietly(() => board.remindAll?.());
  if (step === 'device') forgetKeys('device');
  const rest = [told, silence().catch(() => undefined), forgetLast(), step === 'device' && flushCaches()];
  await Promise.race([Promise.all(rest), pause(WAIT_MS)]);
  leave(why);
}

const goOut = (where: Where): Promise<void> =>
  wayOut('account', () => {
    // The next device finds the account free.
    quietly(releaseLease);
    return endSignIn(where);
  });

/** The account is gone, and with it every sign-in. */
export const goneFromServer = (): Promise<void> => wayOut('account', undefined, '#deleted');

/** The account lives on, and its server hears nothing of this. */
export const clearDevice = (): Promise<void> => wayOut('device');

/** Sends the last work. False while some of it is on this device alone. */
async function sentAll(): Promise<boolean> {
  if (!unsent()) return true;
  await Promise.race([pushCloud().catch(() => false), pause(WAIT_MS)]);
  return !unsent();
}

/** The last work is on its way. */
export let signingOut = false;

async function out(where: Where): Promise<void> {
  if (signingOut) return;
  if (sess) {
    askToEnd(where);
    return;
  }
  signingOut = true;
  quietly(() => board.paintAccount?.());
  try {
    const sent = await sentAll();
    // The server had ended the sign-in already: what is here waits for the same person's return.
    if (!token()) return;
    if (sent) await goOut(where);
    else askToLose(where);
  } finally {
    signingOut = false;
    quietly(() => board.paintAccount?.());
  }
}

export const signOut = (): Promise<void> => out('here');

export function signOutEverywhere(): Promise<void> {
  closeOverlay('so');
  return out('everywhere');
}

/** Who signs out in the middle of a session would leave it running on every other device. */
function askToEnd(where: Where): void {
  mountSheet(
    'outsess',
    () => html`<section class="sheet" id="outsesssheet" aria-labelledby="outsesst"><span class="grab"></span>
    <h2 id="outsesst">${esc(t('v2.signout.running'))}</h2><p>${esc(t('v2.signout.runningBody'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'outsess')}>${esc(t('buttons.staySignedIn'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('endAndSignOut', where)}>${esc(t('v2.signout.endFirst'))}</button></div></section>`,
  );
}

function askToLose(where: Where): void {
  mountSheet(
    'unsent',
    () => html`<section class="sheet" id="unsentsheet" aria-labelledby="unsentt"><span class="grab"></span>
    <h2 id="unsentt">${esc(t('v2.signout.title'))}</h2><p>${esc(t('v2.signout.body'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'unsent')}>${esc(t('buttons.staySignedIn'))}</button>
    <button type="button" class="btn btn--tertiary btn--danger btn--full" ${press('signOutAnyway', where)}>${esc(t('v2.signout.lose'))}</button></div></section>`,
  );
}

export function signOutAnyway(where: Where): void {
  closeOverlay('unsent');
  void goOut(where);
}

/** It signs this device out too, so it asks. */
export function confirmSignOutAll(): void {
  mountSheet(
    'so',
    () => html`<section class="sheet" id="sosheet" aria-labelledby="sot"><span class="grab"></span>
    <h2 id="sot">${esc(t('dialogs.signOutAll.title'))}</h2><p>${esc(t('dialogs.signOutAll.body'))}</p><p class="fnote">${esc(t('dialogs.signOutAll.note'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'so')}>${esc(t('buttons.staySignedIn'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('signOutEverywhere')}>${esc(t('buttons.signOutEverywhere'))}</button></div></section>`,
  );
}
