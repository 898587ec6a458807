// Changing the account itself: its name, its password and its address. Each change asks for a proof, says in one line how
// it went, and draws Settings again from what the server then holds.
import { $ } from '../base/dom.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { me, setToken, setUser } from '../core/device.ts';
import { api, failure } from '../core/sync/api.ts';
import { guard } from '../frame/lock.ts';
import { refreshSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { acct, loadAccount } from './record.ts';

const SHORTEST = 8;
/** Recovery codes have no small letters and no blanks. */
const CODE = /^[A-Z\d-]{8,}$/;

const typed = (id: string): string => $<HTMLInputElement>(`#${id}`)?.value ?? '';

interface Field {
  id: string;
  label: string;
  hint?: string;
  type?: 'password' | 'email';
  value?: string;
  /** What password managers and phones may fill in. */
  fill?: string;
}
const box = ({ id, label, hint = '', type, value = '', fill = 'off' }: Field): Markup =>
  html`<input class="input" id="${esc(id)}" type="${esc(type ?? 'text')}" aria-label="${esc(label)}" placeholder="${esc(hint)}" value="${esc(value)}" autocomplete="${esc(fill)}" autocapitalize="none" spellcheck="false">`;

const group = (title: string, state: string, does: Markup, inside: Markup, note: string): Markup =>
  html`<form class="field" ${does}><h4>${esc(title)}${state && html` <span class="opt">${esc(state)}</span>`}</h4>${inside}<p class="fnote">${esc(note)}</p></form>`;

const submit = (label: string): Markup =>
  html`<button type="submit" class="btn btn--secondary">${esc(label)}</button>`;

function emailHTML(): Markup {
  const { email, email_verified } = acct ?? {};
  const state = email ? (email_verified ? 'confirmed' : 'unconfirmed') : 'none';
  const proof = t(
    state === 'confirmed' ? 'placeholders.recoveryCodeOrEmailCode' : 'placeholders.recoveryCode',
  );
  const mail = {
    confirmed: () =>
      html`<button type="button" class="btn btn--tertiary" ${press('sendEmailOtp')}>${esc(t('buttons.emailMeCode'))}</button>`,
    unconfirmed: () =>
      html`<button type="button" class="btn btn--tertiary" ${press('resendConfirm')}>${esc(t('buttons.resendLink'))}</button>`,
    none: () => NONE,
  }[state]();
  const notes = {
    confirmed: t('v2.email.acctVerified'),
    unconfirmed: t('v2.email.acctUnconfirmed'),
    none: t('v2.email.acctNone'),
  };
  return group(
    t('forms.email'),
    t(`status.${state}`),
    on('submit', 'changeEmail'),
    html`${box({ id: 'acEmail', label: t('forms.email'), hint: t('v2.email.example'), type: 'email', value: email ?? '', fill: 'email' })}
    ${box({ id: 'acEmailProof', label: proof, hint: proof })}
    <div class="pair">${submit(t(email ? 'v2.email.changeBtn' : 'forms.addYourEmail'))}${mail}</div>`,
    notes[state],
  );
}

export function accountSettingsHTML(): Markup {
  if (demoOn()) return NONE;
  const secret = t('placeholders.yourPassword');
  const proof = t('placeholders.currentPasswordOrCode');
  const fresh = t('placeholders.newPassword');
  return html`<section class="acctchange"><h3 class="section-h">${esc(t('settings.panes.security'))}</h3>
    ${group(
      t('forms.username'),
      '',
      on('submit', 'changeUsername'),
      html`${box({ id: 'acUser', label: t('forms.username'), value: acct?.username ?? '', fill: 'username' })}
      ${box({ id: 'acUserPw', label: secret, hint: secret, type: 'password', fill: 'current-password' })}${submit(t('buttons.changeUsername'))}`,
      t('help.usernameChangeNote'),
    )}
    ${group(
      t('forms.password'),
      '',
      on('submit', 'changePassword'),
      html`${box({ id: 'acOld', label: proof, hint: proof, type: 'password', fill: 'current-password' })}
      ${box({ id: 'acNew', label: fresh, hint: fresh, type: 'password', fill: 'new-password' })}${submit(t('buttons.changePassword'))}`,
      t('help.passwordChangeNote'),
    )}
    ${emailHTML()}</section>`;
}

const problem = (error: unknown, otherwise: string): void =>
  toast((error instanceof Error && error.message) || otherwise);

/** Sends a change and shows the account as it is then. What `change` gives is the one line that is said. */
async function carryOut(change: () => Promise<string>): Promise<void> {
  try {
    const said = await change();
    await loadAccount();
    refreshSettings();
    // Drawn again, a field keeps what was typed into it: no password stays there.
    for (const form of document.querySelectorAll<HTMLFormElement>('.acctchange form')) form.reset();
    toast(said);
  } catch (error) {
    problem(
      failure(error).body?.['code'] === 'notAllowed' ? new Error(t('v2.username.notAllowed')) : error,
      t('errors.couldNotChange'),
    );
  }
}

async function send(path: string, body: object): Promise<Record<string, unknown>> {
  const answer = await api(`/api/account/${path}`, { method: 'POST', body });
  if (typeof answer['token'] === 'string') setToken(answer['token']);
  return answer;
}

export async function changeUsername(): Promise<void> {
  if (!guard()) return;
  const username = typed('acUser').trim().toLowerCase();
  const password = typed('acUserPw');
  if (!/^[a-z\d_]{3,20}$/.test(username)) return toast(t('errors.usernameFormat'));
  if (!password) return toast(t('errors.passwordRequired'));
  await carryOut(async () => {
    await send('username', { username, password });
    const user = me();
    if (user) setUser({ ...user, username });
    return t('success.usernameChanged');
  });
}

export async function changePassword(): Promise<void> {
  if (!guard()) return;
  const proof = typed('acOld').trim();
  const newPassword = typed('acNew');
  if (newPassword.length < SHORTEST) return toast(t('errors.passwordTooShort'));
  if (!proof) return toast(t('errors.proofRequired'));
  await carryOut(async () => {
    await send('password', { [CODE.test(proof) ? 'recoveryCode' : 'password']: proof, newPassword });
    return t('success.passwordChanged');
  });
}

export async function changeEmail(): Promise<void> {
  if (!guard()) return;
  const email = typed('acEmail').trim().toLowerCase();
  const proof = typed('acEmailProof').trim();
  if (!proof) return toast(t(acct?.email_verified ? 'errors.enterRecoveryOrOtp' : 'errors.enterRecovery'));
  const digits = proof.replace(/\s/g, '');
  const hadNews = !!(acct?.marketing || acct?.marketing_pending);
  await carryOut(async () => {
    const { sent, why } = await send('email', {
      email,
      ...(/^\d{6}$/.test(digits) ? { otp: digits } : { recoveryCode: proof }),
    });
    if (!email) return t(hadNews ? 'success.emailRemovedWithMarketing' : 'success.emailRemoved');
    if (sent !== true) return t(why === 'written' ? 'v2.email.written' : 'success.saved');
    return t(hadNews ? 'success.emailConfirmationMarketingOff' : 'success.emailConfirmation');
  });
}

async function mailed(path: string, said: (answer: Record<string, unknown>) => string): Promise<void> {
  if (!guard()) return;
  try {
    const answer = await send(path, {});
    if (answer['sent'] === true) toast(said(answer));
    else if (answer['why'] === 'written') toast(t('v2.email.written'), 8000);
    else toast(t(answer['why'] === 'refused' ? 'errors.couldNotSend' : 'errors.mailNotConfigured'));
  } catch (error) {
    problem(error, t('errors.couldNotSend'));
  }
}

const named = (value: unknown): string => (typeof value === 'string' && value) || t('v2.email.yourAddress');

export const resendConfirm = (): Promise<void> =>
  mailed('email/resend', ({ to }) => t('success.confirmationResent', { to: named(to) }));

export const sendEmailOtp = (): Promise<void> =>
  mailed('email/otp', ({ hint }) => t('success.otpSent', { hint: named(hint) }));
