// Changing the account itself: its name, its password and its address. Each change asks for a proof, says in one line how
// it went, and draws Settings again from what the server then holds.
import { $ } from '../base/dom.ts';
import { ELEMENT, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { isMinor, me, setToken, setUser } from '../core/device.ts';
import { ApiError, api, failure } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { chatWrapped } from './chat-key.ts';
import { loadAccount } from './load.ts';
import { acct } from './record.ts';
import { updatesWorth } from './worth.ts';

/**
 * Measured on a new password only. The current one is sent at whatever length it has.
 */
const SHORTEST = 8;
/** Recovery codes have no small letters and no blanks. */
const CODE = /^[A-Z\d-]{8,}$/;

/**
 * A field that isn't in the page reads as empty. Nothing is trimmed here, because passwords must
 * arrive as typed; callers trim names, addresses and codes themselves.
 */
const typed = (id: string): string => $<HTMLInputElement>(`#${id}`)?.value ?? '';

interface Field {
  id: string;
  label: string;
  hint?: string;
  type?: 'password' | 'email';
  value?: string;
  /** What password managers and phones may fill in. */
  fill?: string;
  /** As recovery codes are written. */
  capitals?: boolean;
}
/**
 * `capitals` only asks on-screen keyboards for capital letters. What is typed on another keyboard
 * isn't changed by it.
 */
const box = ({ id, label, hint = '', type, value = '', fill = 'off', capitals }: Field): Markup =>
  html`<input class="input" id="${esc(id)}" type="${esc(type ?? 'text')}" aria-label="${esc(label)}" placeholder="${esc(hint)}" value="${esc(value)}" autocomplete="${esc(fill)}" autocapitalize="${esc(capitals ? 'characters' : 'none')}" spellcheck="false">`;

/** How something stands, beside its name. */
const badge = (state: string, good: boolean): Markup =>
  html` <span class="opt${good && (' opt--good' as Markup)}">${esc(state)}</span>`;

/**
 * Each group is a form of its own, so Enter in one of its fields submits that change and no other.
 * `does` carries the submit handler.
 */
const group = (title: string, state: Markup, does: Markup, inside: Markup, note: string): Markup =>
  html`<form class="field" ${does}><h4>${esc(title)}${state}</h4>${inside}<p class="fnote">${esc(note)}</p></form>`;

const submit = (label: string): Markup =>
  html`<button type="submit" class="btn btn--secondary">${esc(label)}</button>`;

function emailHTML(): Markup {
  // Before the account is known, nothing says that it has no address.
  if (!acct) return NONE;
  const { email, email_verified } = acct;
  // This one word chooses the badge, the label of the proof, the mail button and the note, so a
  // new state needs an entry in both tables below and a `status.` text.
  const state = email ? (email_verified ? 'confirmed' : 'unconfirmed') : 'none';
  // A code by mail is offered as proof only for a confirmed address. In the other states the label
  // asks for a recovery code alone.
  const proof = t(
    state === 'confirmed' ? 'placeholders.recoveryCodeOrEmailCode' : 'placeholders.recoveryCode',
  );
  const mail = {
    confirmed: () =>
      html`<button type="button" class="btn btn--tertiary" ${press('sendEmailOtp', ELEMENT)}>${esc(t('buttons.emailMeCode'))}</button>`,
    unconfirmed: () =>
      html`<button type="button" class="btn btn--tertiary" ${press('resendConfirm', ELEMENT)}>${esc(t('buttons.resendLink'))}</button>`,
    none: () => NONE,
  }[state]();
  const notes = {
    confirmed: t('v2.email.acctVerified'),
    unconfirmed: t('v2.email.acctUnconfirmed'),
    none: t('v2.email.acctNone'),
  };
  // The field starts with the present address, and submitting it empty asks for the address to be
  // removed. The tick for updates is offered only while there is no address, and not to a minor.
  return group(
    t('forms.email'),
    badge(t(`status.${state}`), state === 'confirmed'),
    on('submit', 'changeEmail'),
    html`${box({ id: 'acEmail', label: t('forms.email'), hint: t('placeholders.email'), type: 'email', value: email ?? '', fill: 'email' })}
    ${box({ id: 'acEmailProof', label: proof, hint: proof, capitals: true })}
    ${
      state === 'none' &&
      !isMinor() &&
      html`<label class="check"><input type="checkbox" id="acEmailMark"><span>${esc(t('forms.subscribeToUpdates'))}</span></label>`
    }
    <div class="pair">${mail}${submit(t(email ? 'v2.email.changeBtn' : 'forms.addYourEmail'))}</div>`,
    notes[state],
  );
}

/** Updates by mail. Whoever is protected is not asked. */
function updatesHTML(): Markup {
  if (!acct || isMinor()) return NONE;
  const { email, marketing, marketing_pending } = acct;
  // The order decides: without an address nothing else counts, and `marketing` wins over a pending
  // request. While pending, neither button is marked and only the no can be pressed, so a request
  // that waits for its link can still be withdrawn.
  const state = !email ? 'none' : marketing ? 'on' : marketing_pending ? 'pending' : 'off';
  const button = (on: boolean, label: string, chosen: boolean, off: boolean) =>
    html`<button type="button"${chosen && (' class="on"' as Markup)} aria-pressed="${esc(String(chosen))}"${off && (' disabled' as Markup)} ${press('setMarketing', on)}>${esc(label)}</button>`;
  const name = {
    none: () => t('status.needsAnAddress'),
    on: () => t('v2.email.on'),
    pending: () => t('status.waitingOnTheLink'),
    off: () => t('v2.email.off'),
  }[state]();
  const note = !email
    ? 'v2.email.updNoEmail'
    : state === 'pending'
      ? 'v2.email.updPending'
      : 'v2.email.updNormal';
  const notes = [
    t(note),
    email && updatesWorth() > 0 && t('v2.email.updWorth', { coins: updatesWorth() }),
    email && t('v2.email.updNothingAway'),
  ];
  return html`<div class="field" id="acupdates"><h4>${esc(t('buttons.subscribeToUpdates'))}${badge(name, state === 'on')}</h4>
    <div class="seg" role="group" aria-label="${esc(t('buttons.subscribeToUpdates'))}">${button(true, t('v2.email.subscribe'), state === 'on', state === 'none' || state === 'pending')}${button(false, t('buttons.noThanks'), state === 'off', state === 'none')}</div>
    <p class="fnote">${esc(notes.filter(Boolean).join(' '))}</p></div>`;
}

/**
 * Draws the three changes as separate forms, with the choice about updates below them. The
 * handlers find the fields by the ids given here, and `carryOut` finds the forms by the class
 * `acctchange`, so renaming either breaks them without an error.
 */
export function accountSettingsHTML(): Markup {
  if (demoOn()) return NONE;
  const secret = t('placeholders.yourPassword');
  const proof = t('placeholders.currentPasswordOrCode');
  const fresh = t('placeholders.newPassword');
  return html`<section class="acctchange"><h3 class="section-h">${esc(t('settings.panes.security'))}</h3>
    ${group(
      t('forms.username'),
      NONE,
      on('submit', 'changeUsername'),
      html`${box({ id: 'acUser', label: t('forms.username'), value: acct?.username ?? '', fill: 'username' })}
      ${box({ id: 'acUserPw', label: secret, hint: secret, type: 'password', fill: 'current-password' })}${submit(t('buttons.changeUsername'))}`,
      t('help.usernameChangeNote'),
    )}
    ${group(
      t('forms.password'),
      NONE,
      on('submit', 'changePassword'),
      html`${box({ id: 'acOld', label: proof, hint: proof, type: 'password', fill: 'current-password' })}
      ${box({ id: 'acNew', label: fresh, hint: fresh, type: 'password', fill: 'new-password' })}${submit(t('buttons.changePassword'))}`,
      t('help.passwordChangeNote'),
    )}
    ${emailHTML()}${updatesHTML()}</section>`;
}

/** The server's own sentence, or that it could not be reached. */
const problem = (error: unknown, otherwise: string): void =>
  toast((error instanceof ApiError && error.message) || otherwise);

/** Sends a change and shows the account as it is then. What `change` gives is the one line that is said. */
async function carryOut(change: () => Promise<string>): Promise<void> {
  // The steps depend on each other: the change goes first, then the record is loaded, then
  // Settings is drawn from it. If `change` throws, nothing is drawn or reset, so what was typed
  // stays in the fields for another try.
  try {
    const said = await change();
    await loadAccount();
    refreshSettings();
    // Drawn again, a field keeps what was typed into it: no password stays there.
    for (const form of document.querySelectorAll<HTMLFormElement>('.acctchange form')) form.reset();
    toast(said);
  } catch (error) {
    // `problem` shows the message of an `ApiError` and the general sentence for anything else. A
    // refused name is therefore wrapped in a new `ApiError`, which puts the application's own
    // words in place of the server's.
    problem(
      failure(error).body?.['code'] === 'notAllowed' ? new ApiError(t('v2.username.notAllowed')) : error,
      t('errors.couldNotChange'),
    );
  }
}

async function send(path: string, body: object): Promise<Record<string, unknown>> {
  const answer = await api(`/api/account/${path}`, { method: 'POST', body });
  // An answer may bring a new token. It is stored before the caller goes on, so it is in place
  // when `carryOut` loads the account.
  if (typeof answer['token'] === 'string') setToken(answer['token']);
  return answer;
}

export async function changeUsername(): Promise<void> {
  if (!guard()) return;
  // Trimmed and lowered before the check, so " Blue_Fox " passes and is sent as "blue_fox". A name
  // of two letters or with a hyphen is turned down without a request.
  const username = typed('acUser').trim().toLowerCase();
  const password = typed('acUserPw');
  if (!/^[a-z\d_]{3,20}$/.test(username)) return toast(t('errors.usernameFormat'));
  if (!password) return toast(t('errors.passwordRequired'));
  await carryOut(async () => {
    await send('username', { username, password });
    // The device keeps its own copy of the user, and the account box shows the name from there.
    // Without this step it would go on showing the old one.
    const user = me();
    if (user) setUser({ ...user, username });
    return t('success.usernameChanged');
  });
}

export async function changePassword(): Promise<void> {
  if (!guard()) return;
  // As it was typed: a password may begin with a blank.
  const proof = typed('acOld');
  const newPassword = typed('acNew');
  if (newPassword.length < SHORTEST) return toast(t('errors.passwordTooShort'));
  if (!proof) return toast(t('errors.proofRequired'));
  await carryOut(async () => {
    // Only this way sends what `chatWrapped` gives, since that takes the old password as well as
    // the new. With a recovery code the old password isn't known.
    const asPassword = async () =>
      send('password', { password: proof, newPassword, ...(await chatWrapped(proof, newPassword)) });
    // Trimmed only to test for a code and to send it as one; `asPassword` sends `proof` untouched.
    // "12345678" fits the pattern, so it goes as a recovery code first and, after a 403, once more
    // as a password. "secret12" has small letters and goes as a password straight away.
    const code = proof.trim();
    if (CODE.test(code))
      await send('password', { recoveryCode: code, newPassword }).catch((error) => {
        // A password can look like a code: "12345678".
        if (failure(error).status !== 403) throw error;
        // Reached after a 403 only. Any other failure, such as a lost connection, is thrown on and
        // ends the change without a second attempt.
        return asPassword();
      });
    else await asPassword();
    return t('success.passwordChanged');
  });
}

export async function changeEmail(): Promise<void> {
  if (!guard()) return;
  const email = typed('acEmail').trim().toLowerCase();
  const proof = typed('acEmailProof').trim();
  // Removing an address needs a proof too, so this stands ahead of everything that looks at
  // `email`.
  if (!proof) return toast(t(acct?.email_verified ? 'errors.enterRecoveryOrOtp' : 'errors.enterRecovery'));
  // A code may be typed in groups: "123 456" becomes "123456" and is sent as `otp`. Whatever isn't
  // exactly six digits goes as a recovery code, with its inner blanks left in.
  const digits = proof.replace(/\s/g, '');
  // The tick isn't drawn in every state. Where it is missing this is false, and `marketing` is
  // then left out of the request altogether.
  const marketing = !!$<HTMLInputElement>('#acEmailMark')?.checked;
  // Taken before the request, because the closing sentence depends on how things stood before the
  // change.
  const hadNews = !!(acct?.marketing || acct?.marketing_pending);
  await carryOut(async () => {
    const { sent, why, marketingPending } = await send('email', {
      email,
      ...(marketing && { marketing }),
      ...(/^\d{6}$/.test(digits) ? { otp: digits } : { recoveryCode: proof }),
    });
    // An empty address comes first, since a removal has no confirmation to report. After that,
    // `sent` must be exactly true before any sentence speaks of a confirmation mail.
    if (!email) return t(hadNews ? 'success.emailRemovedWithMarketing' : 'success.emailRemoved');
    if (sent !== true) return t(why === 'written' ? 'v2.email.written' : 'success.saved');
    if (marketingPending === true) return t('success.emailConfirmationWithMarketing');
    return t(hadNews ? 'success.emailConfirmationMarketingOff' : 'success.emailConfirmation');
  });
}

/** The button says that it sends, and can't be pressed again meanwhile. */
export async function whileSending<T>(pressed: HTMLElement, job: () => Promise<T>): Promise<T> {
  const label = pressed.textContent;
  pressed.toggleAttribute('disabled', true);
  pressed.textContent = t('common.sending');
  try {
    // The `await` matters: without it `finally` would run as soon as the job had started, and the
    // button would be free again while the mail is still being sent.
    return await job();
  } finally {
    pressed.toggleAttribute('disabled', false);
    pressed.textContent = label;
  }
}

/** Also after the screen was drawn again: each mail makes what the one before it carried worthless. */
let mailing = false;

async function mailed(
  pressed: HTMLElement,
  path: string,
  said: (answer: Record<string, unknown>) => string,
): Promise<void> {
  if (mailing || !guard()) return;
  // Set before the first `await`, so two quick presses can't both get through. The two kinds of
  // mail share this flag, so one also holds back the other.
  mailing = true;
  try {
    const answer = await whileSending(pressed, () => send(path, {}));
    // An answer without `sent` isn't an error and doesn't reach the `catch`. Any reason other than
    // `written` or `refused`, or none at all, is told as mail not being set up.
    if (answer['sent'] === true) toast(said(answer));
    else if (answer['why'] === 'written') toast(t('v2.email.written'), 8000);
    else toast(t(answer['why'] === 'refused' ? 'errors.couldNotSend' : 'errors.mailNotConfigured'));
  } catch (error) {
    problem(error, t('errors.couldNotSend'));
  } finally {
    mailing = false;
  }
}

/**
 * Falls back to a general wording when the answer names no address, so the sentence has no gap.
 */
const named = (value: unknown): string => (typeof value === 'string' && value) || t('v2.email.yourAddress');

export const resendConfirm = (pressed: HTMLElement): Promise<void> =>
  mailed(pressed, 'email/resend', ({ to }) => t('success.confirmationResent', { to: named(to) }));

export const sendEmailOtp = (pressed: HTMLElement): Promise<void> =>
  mailed(pressed, 'email/otp', ({ hint }) => t('success.otpSent', { hint: named(hint) }));

/** Each request makes a new link and kills the one in the inbox: a second press must not send. */
let marking = false;

export async function setMarketing(granted: boolean): Promise<void> {
  if (marking || !guard()) return;
  marking = true;
  try {
    const { pending, why } = await api('/api/consent', {
      method: 'POST',
      body: { kind: 'marketing', granted },
    });
    // Loaded for a yes as well as a no, since a yes may only have made the request pending, and
    // the buttons are drawn from the record.
    await loadAccount();
    refreshSettings();
    // A no is confirmed whatever else the answer holds. For a yes, a `why` means trouble with the
    // mail and is looked at before `pending`; otherwise `pending` decides between "check your
    // mail" and "on".
    if (!granted) toast(t('success.marketingOff'));
    else if (why) toast(t(why === 'written' ? 'v2.email.written' : 'errors.couldNotSend'), 8000);
    else toast(t(pending === true ? 'success.marketingCheckEmail' : 'success.marketingOn'), 4000);
  } catch (error) {
    problem(error, t('errors.couldNotChange'));
  } finally {
    // Released after a failure too, or the choice would stay dead until the page is loaded again.
    marking = false;
  }
}
