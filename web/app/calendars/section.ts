// The connected calendars in the sheet of calendars.
import { CHECKED, esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { labelled, type TextKey, t } from '../base/words.ts';
import {
  accountName,
  type CalendarRow,
  type Connection,
  calAccounts,
  calProviders,
} from '../core/calendar-info.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { calendarsOn, calSyncOn } from '../core/flags.ts';
import type { CalProvider } from '../core/records/connected.ts';
import { calBusy } from './connect.ts';

const APPLE_ACCOUNT = 'https://account.apple.com/';
const APPLE_STEPS = [
  'v2.guide.icloudConnectS1',
  'v2.guide.icloudConnectS2',
  'v2.guide.icloudConnectS3',
  'v2.guide.icloudConnectS4',
  'v2.calendars.appleStepHere',
] as const satisfies readonly TextKey[];

const note = (key: TextKey): Markup => html`<p class="fnote">${esc(t(key))}</p>`;
const disabled = (is: boolean): Markup => (is ? (' disabled' as Markup) : NONE);

const check = (id: string, label: string, checked: boolean, change: Markup, off = false): Markup =>
  html`<label class="check"><input type="checkbox" id="${esc(id)}"${checked && (' checked' as Markup)}${disabled(off)} ${change}><span>${esc(label)}</span></label>`;

function calendarHTML({ id, name, include, titles }: CalendarRow): Markup {
  const called = name || t('v2.calendars.busy');
  return html`<li><fieldset class="calone" data-id="${esc(id)}"><legend>${esc(called)}</legend>${check(
    `calin${id}`,
    t('v2.calendars.include'),
    include,
    on('change', 'setCalendar', id, 'include', CHECKED),
  )}${check(
    `calname${id}`,
    t('v2.calendars.titles'),
    titles,
    on('change', 'setCalendar', id, 'titles', CHECKED),
    !include,
  )}</fieldset></li>`;
}

function connectionHTML(connection: Connection): Markup {
  const { id, provider, account, failing, writes, calendars } = connection;
  const name = t(`v2.calendars.${provider}`);
  const label = labelled(t('v2.calendars.disconnect'), accountName(connection));
  const write =
    calSyncOn() &&
    check(`calwrite${id}`, t('v2.calsync.write'), writes, on('change', 'setCalWrites', id, CHECKED));
  return html`<div class="calacct" data-id="${esc(id)}"><div class="row"><div class="row-main"><span class="row-name">${esc(name)}</span>${account && html`<span class="row-meta">${esc(account)}</span>`}${failing && html`<span class="row-meta">${esc(t('v2.calendars.failing'))}</span>`}</div><button type="button" class="btn btn--tertiary btn--small" aria-label="${esc(label)}" ${press('disconnectCalendar', id)}>${esc(t('v2.calendars.disconnect'))}</button></div>${write}<ul>${calendars.map(calendarHTML)}</ul></div>`;
}

const has = (provider: CalProvider): boolean =>
  calAccounts().some((account) => account.provider === provider);

/** Apple has no page to agree on: its calendars open with a password that is made for one program. */
function appleFormHTML(offered: ReturnType<typeof calProviders>, another: boolean): Markup {
  if (!offered.apple) return NONE;
  const text = (id: string, type: 'email' | 'password', label: TextKey) =>
    html`<div class="field"><label for="${esc(id)}">${esc(t(label))}</label><input class="input" id="${esc(id)}" type="${esc(type)}" autocomplete="off" autocapitalize="off" spellcheck="false"></div>`;
  const title = t(another ? 'v2.calendars.appleAnother' : 'v2.calendars.appleTitle');
  return html`<form class="calapple" aria-labelledby="calapplet" novalidate ${on('submit', 'connectApple')}><h4 class="label" id="calapplet">${esc(title)}</h4>${note('v2.calendars.appleNote')}
    <ol>${APPLE_STEPS.map((step) => html`<li>${esc(t(step))}</li>`)}</ol>
    <a class="btn btn--secondary btn--full" href="${esc(APPLE_ACCOUNT)}" target="_blank" rel="noopener noreferrer">${esc(t('v2.calendars.appleOpen'))}</a>
    ${text('appleId', 'email', 'v2.calendars.appleId')}${text('applePass', 'password', 'v2.calendars.applePassword')}
    <button type="submit" class="btn btn--secondary btn--full"${disabled(calBusy)}>${esc(t('v2.calendars.appleConnect'))}</button>${note('v2.calendars.appleAfter')}</form>`;
}

const connectHTML = (provider: 'google' | 'microsoft', label: TextKey): Markup =>
  html`<button type="button" class="btn btn--secondary btn--full"${disabled(calBusy)} ${press('connectCalendar', provider)}>${esc(t(label))}</button>`;

export function calendarsSectionHTML(): Markup {
  if (!calendarsOn()) return NONE;
  const head = html`<h3 class="section-h">${esc(t('v2.calendars.title'))}</h3>`;
  if (demoOn())
    return html`<section class="region">${head}${note('v2.calendars.note2')}${connectHTML('google', 'v2.calendars.connectGoogle')}</section>`;
  if (!token()) return html`<section class="region">${head}${note('v2.calendars.needsAccount')}</section>`;
  const [accounts, offered] = [calAccounts(), calProviders()];
  if (!accounts.length && !Object.values(offered).includes(true)) return NONE;
  const google = has('google') ? 'v2.calendars.connectAnotherGoogle' : 'v2.calendars.connectGoogle';
  const outlook = has('microsoft') ? 'v2.calendars.connectAnotherMicrosoft' : 'v2.calendars.connectMicrosoft';
  const apple = offered.apple && !offered.google && !offered.microsoft;
  return html`<section class="region" id="calconnected">${head}${note(apple ? 'v2.calendars.noteApple' : 'v2.calendars.note2')}${calSyncOn() && note('v2.calsync.note')}
    ${accounts.map(connectionHTML)}${accounts.length > 0 && note('v2.calendars.titlesNote2')}
    <div class="stack">${offered.google && connectHTML('google', google)}${offered.microsoft && connectHTML('microsoft', outlook)}</div>
    ${appleFormHTML(offered, has('apple'))}</section>`;
}
