// Tolvek as an app of its own on this device: the one way that suits it. The browser's own offer is kept until somebody
// asks for it.
import { board } from '../base/board.ts';
import { ELEMENT, esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { deviceKind, installedApp, iosDevice } from '../core/device-kind.ts';
import { desktopApp } from '../core/host.ts';
import { standing } from '../frame/choice.ts';
import { quietly } from '../frame/quietly.ts';
import { refreshSettings } from '../frame/settings.ts';
import { mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { apkOffered, fileOf } from './offers.ts';

/**
 * TypeScript's own DOM types lack this event, which only some browsers send.
 */
interface InstallOffer extends Event {
  prompt(): Promise<unknown>;
  userChoice: Promise<unknown>;
}

/**
 * Null until the browser makes its offer, and again once that is used up or the app is installed.
 * The button's label and doInstall both read it.
 */
let installPrompt: InstallOffer | null = null;

const counted = (event: string, how?: Record<string, unknown>) => quietly(() => board.gaTrack?.(event, how));

/**
 * The browser sends its offer when it sees fit and does not repeat it for a late listener, so this
 * has to run as the page opens.
 */
export function hearInstallOffer(): void {
  addEventListener('beforeinstallprompt', (event) => {
    // Keeps the browser from showing its own prompt; the event is held so that a later press can
    // call prompt() on it.
    event.preventDefault();
    installPrompt = event as InstallOffer;
    refreshSettings();
  });
  // Also comes when somebody installs from the browser's menu, so a held offer is dropped here
  // too.
  addEventListener('appinstalled', () => {
    installPrompt = null;
    toast(t('success.installed'));
    counted('install_completed');
    refreshSettings();
  });
}

/**
 * The first match counts: an installed app is never offered again, and a held offer goes before
 * the kind of device.
 */
function installState(): 'installed' | 'prompt' | 'ios' | 'manual' {
  if (installedApp()) return 'installed';
  if (installPrompt) return 'prompt';
  return iosDevice() ? 'ios' : 'manual';
}

/**
 * Asks in the same order as doInstall: the phone's file, then a held offer, then instructions.
 * Change both together, or the button promises something other than what it does.
 */
const installLabel = (): string =>
  t(apkOffered() ? 'install.downloadTheApp' : installPrompt ? 'v2.install.install' : 'v2.install.howTo');

/** As the system draws them, so that they can be found on the screen. */
const drawing = (path: string): Markup =>
  html`<svg viewBox="0 0 24 24" width="28" height="28" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true" focusable="false">${path as Markup}</svg>`;
/**
 * Bare shapes for the 24 by 24 box in drawing(), which puts them into the page unescaped. Pass it
 * only fixed strings like these two.
 */
const SHARE_ICON = '<path d="M12 15V3M8 6.5 12 3l4 3.5M8 10H5.5v11h13V10H16"/>';
const PLUS_ICON = '<rect x="4" y="4" width="16" height="16" rx="4"/><path d="M12 8.5v7M8.5 12h7"/>';

/**
 * The caller gives the note under the last step, as the setup and the sheet end differently.
 */
function stepsHTML(lastNote: string): Markup {
  const share = t(deviceKind() === 'ipad' ? 'v2.install.tapShareNoteIpad' : 'install.tapShareNote');
  const step = (icon: string, title: string, note: string) =>
    html`<li>${drawing(icon)}<span><b>${esc(title)}</b><small>${esc(note)}</small></span></li>`;
  return html`<ol class="installsteps">${step(SHARE_ICON, t('install.tapShare'), share)}${step(PLUS_ICON, t('install.addToHome'), lastNote)}</ol>`;
}

const installButton = (): Markup =>
  html`<button type="button" class="btn btn--secondary btn--full" ${press('doInstall', ELEMENT)}>${esc(installLabel())}</button>`;

/** The row in Settings. Once installed there is nothing to offer. */
export function installSettingsHTML(): Markup {
  if (installState() === 'installed' || desktopApp()) return NONE;
  const note = t(iosDevice() ? 'help.installRecommendedNote' : 'v2.install.note');
  return html`<div class="field">${standing(t('v2.install.title'), false, t('v2.install.recommended'))}<p class="fnote">${esc(note)}</p>${installButton()}</div>`;
}

/** The same as a step of this device's setup. */
export function installStepHTML(): Markup {
  if (installState() === 'installed') return html`<p>${esc(t('install.alreadyInstalled'))}</p>`;
  // An iPhone or iPad gets the steps written out here, where other devices get the button.
  if (!iosDevice()) return installButton();
  return html`${stepsHTML(t('install.thenOpenFromIcon'))}<p class="fnote">${esc(t('v2.iphone.whatWorks'))}</p>`;
}

/**
 * The link never joins the page; a click on it is enough. The empty download attribute asks for
 * saving without giving the file another name.
 */
function downloadApk(): void {
  const link = document.createElement('a');
  link.href = fileOf('apk');
  link.download = '';
  link.click();
}

export async function doInstall(button: HTMLElement): Promise<void> {
  // It can hold apps shut, which no page can: it goes before the browser's offer.
  if (apkOffered()) {
    counted('install_started', { method: 'apk' });
    downloadApk();
    toast(t('success.downloading'));
    return;
  }
  // The event stays in this local, because the shared variable is emptied before the wait while
  // prompt() and userChoice are still needed.
  const offer = installPrompt;
  if (!offer) {
    showInstallHow();
    return;
  }
  // A browser's offer is good for one time.
  installPrompt = null;
  // Stays disabled until the person has answered, so a second press can't open the instructions
  // over the browser's question.
  (button as HTMLButtonElement).disabled = true;
  counted('install_started', { method: 'prompt' });
  try {
    await offer.prompt();
    // Settles for yes and no alike, and the answer is not read: appinstalled is what counts a
    // finished install.
    await offer.userChoice;
  } catch {
    // It can be asked for again.
  }
  // Reached after a refusal or an error too, as the catch swallows it. With the offer gone, the
  // redrawn row reads as instructions until the browser offers again.
  (button as HTMLButtonElement).disabled = false;
  refreshSettings();
}

function showInstallHow(): void {
  const how = () =>
    iosDevice()
      ? html`<p>${esc(t('v2.install.ios'))}</p>${stepsHTML(t('install.addToHomeNote'))}`
      : html`<p>${esc(t('v2.install.browser'))}</p>`;
  mountSheet(
    'inst',
    () => html`<section class="sheet ask" id="instsheet" aria-labelledby="instt"><span class="grab"></span>
    <h2 id="instt">${esc(t('install.addToHomeScreen'))}</h2>${how()}
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'inst')}>${esc(t('buttons.gotIt'))}</button></div></section>`,
  );
}
