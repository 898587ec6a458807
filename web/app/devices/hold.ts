// While somebody works, the device holds shut what they chose: through the phone's or the desktop program's blocker, or
// an iPhone's own shortcuts.

import type { FocusStatus } from '../../lib/plugins.d.ts';
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { canAutomate, focusVia } from '../core/device-kind.ts';
import { ask, desktopApp, inTime, nativeApp, plug } from '../core/host.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { DEFAULTS, S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';
import { requestRender } from '../frame/render.ts';
import { repaintAfterAsk } from '../frame/settings.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { minutesLeft } from '../session/clock.ts';
import { unnamed } from '../session/naming.ts';
import { findTask } from '../tasks/measures.ts';
import { iosSession, iosSessionSoon } from './iphone.ts';
import { fireScheme, runShortcut } from './scheme.ts';

const SITES_MAX = 100;
const NAME_MAX = 80;
const STANDARD_MIN = 50;
/** A setup that was offered so often and never finished is not offered again. */
const FOCUS_ASK_LIMIT = 2;

const focusAvailable = (): boolean => !!plug('TolvekFocus');

/** What the running session is called outside the page; nothing without one. */
function sessName(): string {
  const task = findTask(sess?.taskId);
  if (!task) return '';
  return (unnamed(task) ? t('buttons.sailNow') : task.name).slice(0, NAME_MAX);
}

const focusStart = (minutes: number, openEnded: boolean): Promise<FocusStatus | null | undefined> =>
  ask('TolvekFocus', 'start', {
    minutes: Math.round(minutes) || STANDARD_MIN,
    openEnded,
    sites: S.blockSites.slice(0, SITES_MAX),
    name: sessName(),
    ...(desktopApp() && S.nudgeShowTask !== true && { hush: true }),
  });

let focusPerm: FocusStatus | null = null;

/** The device's last answer. Null: it is not known yet, which is no refusal. */
export const focusStateNow = (): FocusStatus | null => focusPerm;

/** What the blocker cannot work without. Null while nothing is known. */
export function focusMissing(status: FocusStatus | null | undefined): ('apps' | 'overlay')[] | null {
  if (!status) return null;
  return [
    ...(status.canSeeApps === false ? (['apps'] as const) : []),
    ...(status.canOverlay === false ? (['overlay'] as const) : []),
  ];
}

export async function refreshFocusState(): Promise<void> {
  focusPerm = (await inTime(ask('TolvekFocus', 'status'))) ?? null;
  // Somebody has given the phone's blocker all it needs.
  if (nativeApp() && focusPerm?.canSeeApps && focusPerm.canOverlay && !dev().focusReady)
    setDev({ focusReady: true, focusAsks: 0 });
}

/** The desktop program has saved a choice that was made in its own windows. */
export async function desktopChanged(): Promise<void> {
  await refreshFocusState();
  quietly(repaintAfterAsk);
}

/** Offered over a session that runs already, never in front of the press that started it. */
function maybeOfferFocusSetup(status: FocusStatus | null | undefined): void {
  if (!focusMissing(status)?.length || (dev().focusAsks ?? 0) >= FOCUS_ASK_LIMIT) return;
  if (!document.getElementById('setupscrim')) board.openFocusSetup?.();
}

/** The session and the sites that the device was last told to hold. */
let heldFor = '';
const chosenNow = (): string => JSON.stringify([sess?.startTs, S.blockSites]);

function nativeFocus(on: boolean, minutes = 0): void {
  const open = on && !!sess?.openEnded;
  if (!focusAvailable()) {
    const long = on && minutes ? `&mins=${Math.round(minutes)}` : '';
    fireScheme(`tolvek://focus?on=${Number(on)}${long}${open ? '&open=1' : ''}`);
  } else if (on) {
    heldFor = chosenNow();
    void focusStart(minutes, open).then((status) => {
      if (status) focusPerm = status;
      maybeOfferFocusSetup(status);
      quietly(() => board.renderSession?.());
    });
  } else {
    heldFor = '';
    void ask('TolvekFocus', 'stop');
  }
}

/** The desktop program needs no permission; everything else is set up first. */
const holds = (): boolean =>
  !demoOn() && canAutomate() && S.focusPref !== 'never' && (!!dev().focusReady || desktopApp());

/** The phone speaks again already. An ending asks twice for it, and each shortcut takes the person to another app. */
let speaks = false;

export function focusOn(minutes: number): void {
  iosSession();
  speaks = false;
  if (!holds()) return;
  if (focusVia() === 'native') nativeFocus(true, minutes);
  else runShortcut(DEFAULTS.shortcutName, String(Math.round(minutes)));
}

/**
 * The desktop program that was started again in a session holds nothing, and one that runs holds what was chosen when it
 * was told. A phone goes on by itself.
 */
export function followHold(): void {
  if (!desktopApp() || !holds() || !sess || sess.paused || heldFor === chosenNow()) return;
  if (sess.openEnded || elapsedSec() < sess.plannedSec) focusOn(minutesLeft());
}

/** The sites that something on this device really holds shut just now. A phone holds its own choice of apps. */
function heldSites(): readonly string[] {
  if (!desktopApp()) return dev().extLinked ? S.blockSites : [];
  const { running, blocks, sites = S.blockSites } = focusPerm ?? {};
  return heldFor && running && blocks !== false && !sess?.overtime ? sites : [];
}

const SHUT_SHOWN = 6;

/** The sites that are held shut on this device. */
export function sessShutHTML(): Markup {
  const sites = heldSites().filter((site) => typeof site === 'string' && site.trim());
  if (!sites.length) return NONE;
  const names = sites.slice(0, SHUT_SHOWN).map((site) => site.replace(/^www\./, ''));
  const more = sites.length - names.length;
  return html`<div class="fnote" id="sessshut"><p>${esc(plural('v2.ext.held', sites.length))}</p><ul>${names.map(
    (name) => html`<li>${icon('lock-simple', { size: 14 })}${esc(name)}</li>`,
  )}${more > 0 && html`<li>+${more}</li>`}</ul></div>`;
}

export function focusOff(): void {
  // The session still stands, for a pause and for an end alike: what is true then is told a moment later.
  iosSessionSoon();
  if (!holds()) return;
  if (focusVia() === 'native') nativeFocus(false);
  else if (!speaks) runShortcut(DEFAULTS.unfocusName);
  speaks = true;
}

/** The setup's step is done: the phone is asked, not the button. */
export async function focusSetupDone(): Promise<void> {
  closeOverlay('setup');
  const status = await inTime(ask('TolvekFocus', 'status'));
  const ready = focusMissing(status)?.length === 0;
  setDev(ready ? { focusReady: true, focusAsks: 0 } : { focusAsks: (dev().focusAsks ?? 0) + 1 });
  requestRender();
}

export function focusSetupSkip(): void {
  closeOverlay('setup');
  setDev({ focusAsks: (dev().focusAsks ?? 0) + 1 });
  quietly(() => board.track?.('focus_setup_skipped'));
  requestRender();
}

/** The device's own screens: they resolve when somebody comes back from them. */
async function openScreen(verb: 'openSetup' | 'pickApps', address: string): Promise<void> {
  if (!focusAvailable()) {
    fireScheme(address);
    return;
  }
  await ask('TolvekFocus', verb);
  await desktopChanged();
}
export const openNativeSetup = (): Promise<void> => openScreen('openSetup', 'tolvek://setup');
export const openNativeApps = (): Promise<void> => openScreen('pickApps', 'tolvek://apps');
