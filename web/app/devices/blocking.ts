// What is held shut while somebody works, in Settings: whether at all, what does it on this device, and the sites. The
// list belongs to the account, so every computer obeys the same one. Nothing is named here that isn't there.
import { $ } from '../base/dom.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, on, press } from '../base/markup.ts';
import { nameList, plural, type TextKey, t, tHtml } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp, linuxDesktop, macDesktop, nativeApp, plug } from '../core/host.ts';
import { sess } from '../core/running.ts';
import { normSite, SITE_SUGGEST } from '../core/sites.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField, settingsField } from '../frame/choice.ts';
import { guard } from '../frame/lock.ts';
import { refreshSettings, reopenSettings } from '../frame/settings.ts';
import { toast } from '../frame/toast.ts';
import { minutesLeft } from '../session/clock.ts';
import { extSettingsHTML } from './downloads.ts';
import { focusMissing, focusOff, focusOn, focusStateNow, followHold } from './hold.ts';
import { iosHoldState } from './iphone.ts';
import { canHave, holdsSites } from './offers.ts';

/**
 * Draws the blocking part of the settings and answers its buttons. blockingSettingsHTML chooses
 * the controls for the device at hand and sets the list of sites below them. The buttons name
 * their handlers as text, and those change S, save it and have the settings drawn again, so the
 * markup is built afresh from the state each time. Changes to the list all end in changed, while
 * setFocusPref goes its own way because it may have to start or stop a hold.
 */
const NAMED_MAX = 12;

/**
 * The shared end of every change to the list. S.blockSites has to be replaced before the call, so
 * that what is saved, followed and drawn is the new list.
 */
function changed(): void {
  save();
  followHold();
  refreshSettings();
}

/** A session that runs lets go in the same moment: at its end nobody would tell the device any more. */
export function setFocusPref(pref: 'auto' | 'never'): void {
  // Worked out before S.focusPref is overwritten, since it compares the two. Choosing what is
  // already chosen, or choosing during a pause, leaves the hold alone.
  const running = !!sess && !sess.paused && pref !== S.focusPref;
  // Letting go comes before the new preference is set and holding comes after it, so neither call
  // is made while 'never' stands.
  if (running && pref === 'never') focusOff();
  S.focusPref = pref;
  // Holds for what is left of the session, not for its full length.
  if (running && pref === 'auto') focusOn(minutesLeft());
  save();
  reopenSettings();
}

const switchHTML = (...notes: string[]): Markup =>
  choiceField(
    t('settings.focusAutomation'),
    [
      ['auto', t('settings.onAutomatic')],
      ['never', t('settings.off')],
    ],
    S.focusPref,
    (pref) => press('setFocusPref', pref),
    ...notes,
  );

/** A text by the desktop program's system. */
const onSystem = <K extends TextKey>(win: K, mac: K, linux: K): K =>
  macDesktop() ? mac : linuxDesktop() ? linux : win;

const appsButton = (): Markup =>
  html`<button type="button" class="btn btn--secondary" ${press('openNativeApps')}>${esc(t('buttons.appsToBlock'))}</button>`;

/**
 * No list of names means that nothing has been reported, and then no line is drawn. An empty list
 * is an answer, and gets a line that says so.
 */
export function desktopAppsLine(): Markup {
  const names = focusStateNow()?.appNames;
  if (!Array.isArray(names)) return NONE;
  // Of 15 names the first 12 are written out. A shorter list stays whole.
  const line = names.length
    ? t('v2.desktop.appsList', { names: names.slice(0, NAMED_MAX).join(', ') })
    : t(macDesktop() ? 'v2.mac.appsNone' : 'v2.desktop.appsNone');
  return html`<p>${esc(line)}</p>`;
}

function desktopBlockingHTML(): Markup {
  // Only a plain false counts as unable to block. While no state is known, the usual note stands.
  // The key is used under Linux alone.
  const linux = focusStateNow()?.blocks === false ? 'v2.linux.noBlock' : 'v2.linux.blockNote';
  return html`${switchHTML()}<div class="field"><p class="fnote">${esc(t(onSystem('v2.desktop.blockNote2', 'v2.mac.blockNote', linux)))}</p>${desktopAppsLine()}${appsButton()}</div>`;
}

/** What the phone itself reports, not what was asked of it. */
function blockingStateLine(): Markup {
  // Three answers are told apart: none yet gives the general note, an empty list means ready, and
  // a list with entries asks for permissions. The test for none must come first, as the next line
  // reads the length.
  const missing = focusMissing(focusStateNow());
  if (!missing) return html`<p class="fnote">${esc(t('help.androidFocusNote'))}</p>`;
  return missing.length
    ? html`<p class="notice notice--line">${esc(t('v2.blocking.needsPermissions'))}</p>`
    : html`<p>${esc(t('v2.blocking.ready'))}</p>`;
}

/** In a browser the buttons lead into the app, so they are there once there is one. */
const androidBlockingHTML = (): Markup =>
  nativeApp() || canHave('apk')
    ? html`${switchHTML()}<div class="field">${blockingStateLine()}<div class="pair">${appsButton()}<button type="button" class="btn btn--secondary" ${press('openNativeSetup')}>${esc(t('buttons.permissions'))}</button></div>
      <button type="button" class="btn btn--secondary btn--full" ${press('openFocusSetup')}>${esc(t('buttons.setUpBlocking'))}</button></div>`
    : NONE;

/** What an iPhone can hold shut itself, and how to have it go quiet by hand. */
function iosHoldHTML(): Markup {
  // Without the plugin, as in a browser, only the switch and its note remain.
  if (!plug('TolvekIOS')) return NONE;
  // The state may not be there yet. Then screenTime is undefined, its field is left out, and
  // chosen counts as 0.
  const { screenTime, authorized, chosen = 0 } = iosHoldState() ?? {};
  const apps = chosen > 0 ? plural('v2.android.appsBlocked', chosen) : t('v2.android.nothingChosen');
  // One button serves two stages: until access is authorized it asks for that, and afterwards it
  // opens the choice of apps. The count is shown only in the second.
  const screen =
    screenTime &&
    settingsField(
      t('v2.iosHold.stTitle'),
      html`<button type="button" class="btn btn--secondary" ${authorized ? press('iosHoldPick') : press('iosHoldAuthorize')}>${esc(t(authorized ? 'v2.android.chooseApps' : 'v2.iosHold.stAllow'))}</button>
      <p>${esc(authorized ? apps : t('v2.iosHold.stDenied'))}</p>`,
      t('v2.iosHold.stNote'),
    );
  const steps = ['v2.iosHold.step1', 'v2.iosHold.step2', 'v2.iosHold.step3', 'v2.iosHold.step4'] as const;
  return html`${screen}<div class="field" id="iosHold"><span class="label">${esc(t('v2.iosHold.title'))}</span><p>${esc(t('v2.iosHold.intro'))}</p>
    <ol class="recipe">${steps.map((step) => html`<li><span>${esc(t(step))}</span></li>`)}</ol>
    <a class="btn btn--secondary" href="shortcuts://" target="_blank" rel="noopener">${esc(t('buttons.openShortcuts'))}</a></div>`;
}

const iosBlockingHTML = (): Markup => html`${switchHTML(t('v2.blocking.iosFocusNote'))}${iosHoldHTML()}`;

export function addSite(): void {
  const field = $<HTMLInputElement>('#siteIn');
  if (!field || !guard()) return;
  const site = normSite(field.value);
  // What was typed stays in the field here, so that it can be corrected.
  if (!site) {
    toast(t('errors.invalidSite'));
    return;
  }
  // Emptied before the search for a duplicate, so a site already listed clears the field as well.
  field.value = '';
  // Compares the normalised form, the same one that is stored, so another spelling with the same
  // result counts as a duplicate.
  if (S.blockSites.includes(site)) {
    toast(t('errors.alreadyOnList'));
    return;
  }
  S.blockSites = [...S.blockSites, site];
  changed();
}

export function dropSite(site: string): void {
  if (!guard()) return;
  S.blockSites = S.blockSites.filter((each) => each !== site);
  changed();
}

export function suggestSite(site: string): void {
  // A second press before the button is gone adds nothing twice.
  if (S.blockSites.includes(site)) return;
  S.blockSites = [...S.blockSites, site];
  changed();
}

/** Under Linux nobody sees which part of a site is open. */
const canHold = (site: string): boolean => !linuxDesktop() || !site.includes('/');

/** Who reads the list. */
function readerHTML(): Markup {
  if (desktopApp()) return NONE;
  // Either is enough: the extension can be had here, or one is already linked.
  const extension = canHave('ext') || dev().extLinked;
  return html`<p class="fnote">${esc(t(extension ? 'settings.extensionReadsList' : 'v2.blocking.onComputers'))}</p>`;
}

/** What holds them shut, and which of them stay open. */
function holderHTML(): Markup {
  if (!desktopApp())
    return canHave('ext') ? html`<p class="fnote">${tHtml('help.extensionDownload')}</p>` : NONE;
  // The note on the programs says already that nothing can be.
  if (focusStateNow()?.blocks === false) return NONE;
  // Outside Linux canHold accepts every site, so this is empty and the second sentence is left
  // out. Under Linux, example.com/news would be named in it and example.com would not.
  const open = S.blockSites.filter((site) => !canHold(site));
  return html`<p class="fnote">${esc(t(onSystem('v2.desktop.sitesNote', 'v2.mac.sitesNote', 'v2.linux.sitesNote')))}${open.length > 0 && html` ${esc(t('v2.linux.notHeld', { sites: nameList(open) }))}`}</p>`;
}

function sitesSettingsHTML(): Markup {
  const sites = S.blockSites.map(
    (site) =>
      html`<li class="chip">${esc(site)}<button type="button" class="btn-icon" aria-label="${esc(t('v2.redesign.ob.remove', { name: site }))}" ${press('dropSite', site)}>${icon('x', { size: 16 })}</button></li>`,
  );
  // A suggestion goes once it is on the list and returns when it is dropped. Under Linux those
  // with a path are not offered.
  const more = SITE_SUGGEST.filter((site) => canHold(site) && !S.blockSites.includes(site)).map(
    (site) =>
      html`<button type="button" class="btn btn--tertiary btn--small" ${press('suggestSite', site)}>${icon('plus', { size: 14 })}${esc(site)}</button>`,
  );
  // The id siteIn ties the label to the field and is also how addSite finds it, so the three
  // change together.
  return html`<h3 class="section-h">${esc(t('settings.onComputer'))}</h3>
    <form class="field" ${on('submit', 'addSite')}><label for="siteIn">${esc(t('settings.sitesToBlock'))} <span class="opt">${esc(t('settings.duringSession'))}</span></label>
    ${readerHTML()}${!linuxDesktop() && html`<p class="fnote">${esc(t('v2.blocking.partNote'))}</p>`}
    ${sites.length ? html`<ul class="sites">${sites}</ul>` : html`<p>${esc(t('settings.noSitesYet'))}</p>`}
    <div class="fieldrow"><input class="input" id="siteIn" autocomplete="off" autocapitalize="none" spellcheck="false" inputmode="url" placeholder="${esc(SITE_SUGGEST[0])}"><button type="submit" class="btn btn--secondary">${esc(t('buttons.add'))}</button></div>
    ${more.length > 0 && html`<div class="sites">${more}</div>`}
    ${holderHTML()}</form>`;
}

export function blockingSettingsHTML(): Markup {
  // An iPhone's own shortcuts can be switched off here, too.
  if (!holdsSites() && !dev().focusReady) return NONE;
  const kind = deviceKind();
  // The desktop program is asked for first, because the kind 'desktop' alone leads to the
  // extension's part. Whatever is neither desktop nor Android gets the iPhone's.
  const holds = desktopApp()
    ? desktopBlockingHTML()
    : kind === 'desktop'
      ? extSettingsHTML()
      : kind === 'android'
        ? androidBlockingHTML()
        : iosBlockingHTML();
  // The sites follow even where the first part is empty, as on Android with no app to be had.
  return html`${holds}${sitesSettingsHTML()}`;
}
