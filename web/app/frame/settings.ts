// The Settings sheet: a menu of panes, each answering one question. A pane without anything in it isn't offered.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { me } from '../core/device.ts';
import { focusHeading } from './focus.ts';
import { layoutPaneHTML } from './layout-pane.ts';
import { lookPaneHTML } from './look-pane.ts';
import { quietly } from './quietly.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from './sheets.ts';

interface Pane {
  id: string;
  label: () => string;
  sub: () => string;
  /** A line drawing on a grid of 24. */
  icon: string;
  /** What the pane holds, top to bottom, with its headings. A room that adds a row adds it here, in its place. */
  rows: (TextKey | (() => Markup | null | undefined))[];
  /** What is to be done when somebody opens it: drawing it changes nothing. */
  opens?: () => void;
}

/** In the order of the menu. */
const SET_PANES: readonly Pane[] = [
  {
    id: 'you',
    label: () => t('settings.panes.you'),
    sub: () => t('settings.panes.youSub'),
    icon: '<circle cx="12" cy="8" r="4"/><path d="M4.5 20.5a7.5 7.5 0 0 1 15 0"/>',
    rows: [
      'settings.you',
      () => board.youPaneHTML?.(),
      () => board.locFieldHTML?.(),
      () => board.errandFieldHTML?.(),
      () => board.zoneFieldHTML?.(),
      () => board.weatherFieldHTML?.(),
      () => board.yourWeekHTML?.(),
      () => board.dayPaneHTML?.(),
    ],
  },
  {
    id: 'wellbeing',
    label: () => t('v2.wb.pane'),
    sub: () => t('v2.wb.paneSub'),
    icon: '<path d="M19.5 14.5A8 8 0 0 1 9.5 4.5a8 8 0 1 0 10 10Z"/>',
    rows: [() => board.wellbeingPaneHTML?.()],
    opens: () => board.wbLogSnap?.(),
  },
  {
    id: 'anywhere',
    label: () => t('v2.inbox.title'),
    sub: () => t('v2.settings.panes.anywhereSub'),
    icon: '<circle cx="12" cy="12" r="9"/><path d="M12 8v8M8 12h8"/>',
    rows: [() => board.anywherePaneHTML?.()],
    opens: () => board.lookAnywhere?.(),
  },
  {
    id: 'security',
    label: () => t('settings.account'),
    sub: () => t('v2.settings.panes.accountSub'),
    icon: '<rect x="5" y="11" width="14" height="9" rx="2"/><path d="M8 11V8a4 4 0 0 1 8 0v3"/>',
    rows: [
      'settings.account',
      () => board.accountBoxHTML?.(),
      () => board.rewardCardHTML?.(),
      () => board.accountSettingsHTML?.(),
      () => board.signOutAllHTML?.(),
    ],
  },
  {
    id: 'sessions',
    label: () => t('settings.panes.sessions'),
    sub: () => t('v2.settings.panes.sessionsSub'),
    icon: '<circle cx="12" cy="13" r="8"/><path d="M12 9v4l2.5 2M9.5 2.5h5"/>',
    rows: [
      'settings.sessions',
      () => board.lengthSettingsHTML?.(),
      () => board.holdSettingsHTML?.(),
      () => board.focusSettingsHTML?.(),
      () => board.sessNudgeSettingsHTML?.(),
      () => board.envSettingsHTML?.(),
      () => board.cueSettingsHTML?.(),
      () => board.weekSettingsHTML?.(),
    ],
  },
  {
    id: 'blocking',
    label: () => t('v2.settings.panes.blocking'),
    sub: () => t('v2.settings.panes.blockingSub'),
    icon: '<circle cx="12" cy="12" r="9"/><path d="M5.6 5.6l12.8 12.8"/>',
    rows: ['v2.settings.panes.blocking', () => board.blockingSettingsHTML?.()],
  },
  {
    id: 'reach',
    label: () => t('settings.panes.reach'),
    sub: () => t('settings.panes.reachSub'),
    icon: '<path d="M6 16.5V11a6 6 0 0 1 12 0v5.5l1.5 2h-15ZM10 21h4"/>',
    rows: [
      'settings.notifications',
      () => board.notifFieldHTML?.(),
      () => board.nudgeSettingsHTML?.(),
      () => board.remindSettingsHTML?.(),
      () => board.buddySettingsHTML?.(),
    ],
  },
  {
    id: 'devices',
    label: () => t('settings.panes.devices'),
    sub: () => t(`v2.settings.panes.${globalThis.TOLVEK_EXTENSION === true ? 'devicesSub' : 'devicesSub2'}`),
    icon: '<rect x="7" y="2.5" width="10" height="19" rx="2.5"/><path d="M11 18.5h2"/>',
    rows: [
      () => board.installSettingsHTML?.(),
      () => board.widgetSettingsHTML?.(),
      () => board.extSettingsHTML?.(),
      () => board.downloadsSettingsHTML?.(),
    ],
  },
  {
    id: 'look',
    label: () => t('settings.panes.look'),
    sub: () => t('settings.panes.lookSub'),
    icon: '<circle cx="12" cy="12" r="9"/><path d="M12 3a9 9 0 0 0 0 18Z" fill="currentColor"/>',
    rows: [lookPaneHTML],
  },
  {
    id: 'layout',
    label: () => t('v2.layout.title'),
    sub: () => t('v2.layout.paneSub'),
    icon: '<rect x="4" y="4" width="16" height="6" rx="2"/><rect x="4" y="13" width="16" height="4" rx="1.5"/><path d="M4 20.5h8"/>',
    rows: [layoutPaneHTML],
  },
  {
    id: 'privacy',
    label: () => t('settings.panes.privacy'),
    sub: () => t('settings.panes.privacySub'),
    icon: '<path d="M12 3l7.5 3v5.5c0 4.6-3.1 8-7.5 9.5-4.4-1.5-7.5-4.9-7.5-9.5V6Z"/>',
    rows: [
      () => board.accessGrantsHTML?.(),
      'settings.privacy',
      () => board.minorSafeHTML?.(),
      () => board.usageFieldHTML?.(),
      () => board.aiOffFieldHTML?.(),
      () => board.trainingFieldHTML?.(),
      () => board.healthFieldHTML?.(),
      () => board.gaFieldHTML?.(),
      () => board.dataFieldHTML?.(),
    ],
  },
];

/** The pane shown, or null for the menu. */
let setPane: string | null = null;
/** Where the menu was scrolled to when a pane was opened. */
let menuAt = 0;

const paneOf = (id: string | null) => SET_PANES.find((p) => p.id === id);

/** Empty when there is nothing under its headings. */
function settingsPaneBody(id: string): Markup {
  const rows = paneOf(id)?.rows ?? [];
  const drawn = rows.map((row) => typeof row === 'function' && quietly(row));
  if (!drawn.some(Boolean)) return NONE;
  return html`${rows.map((row, at) => (typeof row === 'function' ? drawn[at] : html`<h3 class="section-h">${esc(t(row))}</h3>`))}`;
}

const paneIcon = (drawing: string): Markup =>
  html`<svg viewBox="0 0 24 24" width="20" height="20" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true" focusable="false">${drawing as Markup}</svg>`;

/** The one place that names who is signed in, with the way to change it. */
function settingsWhoHTML(): Markup {
  const username = demoOn() ? '' : me()?.username;
  if (!username) return NONE;
  const change =
    paneOf('security') &&
    html` <button class="btn btn--tertiary btn--small" type="button" ${press('setGo', 'security')}>${esc(t('buttons.change'))}</button>`;
  return html`<p class="fnote">${esc(t('v2.settings.signedInAs', { username }))}${change}</p>`;
}

/** The pages about Tolvek and who runs it. */
const SITE_LINKS: readonly (readonly [string, () => string])[] = [
  ['/about', () => t('links.about')],
  ['/creator', () => t('links.creator')],
  ['/privacy', () => t('links.privacy')],
  ['/terms', () => t('links.terms')],
  ['/impressum', () => t('links.impressum')],
];

function menuHTML(): Markup {
  const rows = SET_PANES.filter((p) => settingsPaneBody(p.id)).map(
    (p) =>
      html`<li><button type="button" data-pane="${esc(p.id)}" ${press('setGo', p.id)}>${paneIcon(p.icon)}<span><b>${esc(p.label())}</b><small>${esc(p.sub())}</small></span>${icon('caret-down', { size: 16, cls: 'ic--right' })}</button></li>`,
  );
  const links = SITE_LINKS.map(
    ([address, name], i) =>
      html`${i > 0 && html`<span>·</span>`}<a href="${esc(address)}" target="_blank" rel="noopener">${esc(name())}</a>`,
  );
  return html`<span class="grab"></span>
    <div class="sheet-head sheet-head--in"><h2 id="sett">${esc(t('settings.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    ${settingsWhoHTML()}<div class="stack">${board.guideRowHTML?.()}${board.tourRowHTML?.()}${board.deviceSetupCardHTML?.()}${board.setupLaterSettingsHTML?.()}</div>
    <ul class="setmenu">${rows}</ul>${board.resetRowHTML?.()}
    <p class="fnote setlinks">${links}</p>`;
}

function settingsPaneHTML(id: string): Markup {
  const pane = paneOf(id);
  if (!pane) {
    setPane = null;
    return menuHTML();
  }
  return html`<span class="grab"></span>
    <button class="btn btn--tertiary btn--small backbtn" type="button" ${press('setGo', null)}>${icon('caret-down', { size: 18, cls: 'ic--left' })}${esc(t('settings.title'))}</button>
    <h2 class="screen-title" id="sett">${esc(pane.label())}</h2>
    <div class="setlist">${settingsPaneBody(id)}</div>`;
}

/** All of Settings as one text, on no screen: whatever can't be found in it can't be reached. */
export const settingsAllHTML = (): Markup =>
  html`${menuHTML()}${SET_PANES.map(({ id }) => settingsPaneBody(id))}`;

const settingsSheetHTML = (): Markup => (setPane ? settingsPaneHTML(setPane) : menuHTML());

/** Opens on the menu, whatever pane was open last. */
export function openSettings(): void {
  setPane = null;
  if (openPanel('set')) {
    refreshSettings();
    return;
  }
  mountSheet(
    'set',
    () => html`<section class="sheet" id="setsheet" aria-labelledby="sett">${settingsSheetHTML()}</section>`,
  );
  // What it shows of the account and of this device is asked for now, and painted when it comes.
  const { loadAccount, loadPlans, loadBuddies, probeEnvFiles, desktopChanged } = board;
  for (const load of [loadAccount, loadPlans, loadBuddies, probeEnvFiles, desktopChanged])
    quietly(() => load?.().then(refreshSettings, () => undefined));
}

/** What is chosen in Settings opens once they have gone. */
const LEAVES_MS = 300;
type Beyond =
  | 'openManual'
  | 'openObq'
  | 'openSemesterSheet'
  | 'openSetup'
  | 'openSetupLater'
  | 'openTourOffer'
  | 'openWeekSheet';

export function leaveSettingsFor(sheet: Beyond): void {
  closeOverlay('set');
  setTimeout(() => board[sheet]?.(), LEAVES_MS);
}

/** Repaints the open sheet. For whatever changes something that it shows. */
export function refreshSettings(): void {
  board.setupLaterRepaint?.();
  if (!openPanel('set')) return;
  repaintSheet('set', () => settingsSheetHTML());
}

/** Layers that draw some of the same rows and repaint themselves. */
const DRAWS_ROWS = ['acctscrim', 'setupscrim', 'ob2scrim'];

/** The same, and opens the sheet when it is closed, but never over the first run. */
export function reopenSettings(): void {
  if (openPanel('set')) refreshSettings();
  else if (!DRAWS_ROWS.some((id) => document.getElementById(id))) openSettings();
}

/** Shows a pane, or the menu. A pane begins at its top; the menu comes back as it was left. */
export function setGo(id: string | null): void {
  const from = setPane;
  const sheet = openPanel('set');
  if (sheet && !from) menuAt = sheet.scrollTop;
  const pane = paneOf(id);
  setPane = pane ? id : null;
  if (pane?.opens) quietly(pane.opens);
  if (!sheet) {
    reopenSettings();
    return;
  }
  refreshSettings();
  sheet.scrollTop = setPane ? 0 : menuAt;
  // A pane says its name first. The way back stands before it.
  if (setPane) focusHeading(sheet.querySelector<HTMLElement>('#sett'));
  else if (from) sheet.querySelector<HTMLElement>(`[data-pane="${from}"]`)?.focus({ preventScroll: true });
}

/**
 * After a permission was asked for: whichever of the surfaces that ask is open. Some answers come late, when somebody has
 * gone on or has finished.
 */
export function repaintAfterAsk(): void {
  if (openPanel('set')) refreshSettings();
  else if (openPanel('setup')) board.paintSetup?.();
}
