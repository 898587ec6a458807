// What can be had for this device, in Settings: the program for a computer, the browser extension, the phone app.
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { canAutomate, deviceKind, iosDevice } from '../core/device-kind.ts';
import { nativeApp } from '../core/host.ts';
import { settingsField, standing } from '../frame/choice.ts';
import { canHave, computerBrowser, desktopOffer, fileOf, OFFER_WORDS, type Program } from './offers.ts';
import { shortcutsHTML } from './shortcuts.ts';

const download = (program: Program, label: string, kind = 'secondary'): Markup =>
  html`<a class="btn btn--${esc(kind)}" href="${esc(fileOf(program))}" download>${esc(label)}</a>`;

/** The program that this computer's browser is offered, with what it adds. */
function desktopOfferHTML(): Markup {
  const offer = desktopOffer();
  if (!offer) return NONE;
  const { app, recommend, btn } = OFFER_WORDS[offer];
  return html`<div class="field"><span class="label">${esc(t(app))} <span class="opt">${esc(t('v2.desktop.recommended'))}</span></span>
    <p>${esc(t(recommend))}</p>${download(offer, t(btn))}</div>`;
}

function extensionHTML(): Markup {
  const linked = !!dev().extLinked;
  const there = canHave('ext');
  if (!there && !linked) return NONE;
  const get =
    there &&
    html`<div class="pair">${download('ext', t('buttons.download'))}
      <a class="btn btn--tertiary" href="/extension.html" target="_blank" rel="noopener">${esc(t('buttons.howToAdd'))}</a></div>
      <p class="fnote">${esc(t('help.extensionInstall'))}</p>`;
  return html`<div class="field">${standing(t('settings.browserExtension'), linked, t(linked ? 'status.connected' : 'status.notConnected'))}
    <p>${esc(t(linked ? 'settings.extensionConnected' : 'settings.extensionNotConnected'))}</p>${get}</div>`;
}

/** What holds sites shut on a computer. The desktop program needs neither. */
export const extSettingsHTML = (): Markup =>
  computerBrowser() ? html`${desktopOfferHTML()}${extensionHTML()}` : NONE;

/** Everything that can be had here, also what was turned down where it was offered. */
export function downloadsSettingsHTML(): Markup {
  const kind = deviceKind();
  const offer = desktopOffer();
  const phone = canHave('apk') && !nativeApp() && (kind === 'android' || kind === 'desktop');
  const rows = [
    phone && download('apk', t('downloads.androidApp')),
    offer && download(offer, t(OFFER_WORDS[offer].app)),
    computerBrowser() && canHave('ext') && download('ext', t('downloads.extension')),
  ].filter(Boolean);
  const files = rows.length > 0 && html`<div class="pair">${rows}</div>`;
  const shortcuts = iosDevice() && canAutomate() && shortcutsHTML();
  if (!files && !shortcuts) return NONE;
  return html`<h3 class="section-h">${esc(t('settings.downloads'))}</h3>
    ${settingsField(t('settings.downloadsForDevice'), html`${files}${shortcuts}`, t('help.downloadsNote'))}`;
}
