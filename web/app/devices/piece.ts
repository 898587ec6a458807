// The one thing that this device lacks, offered on a card: a program for it, or the browser extension. Nothing here is a
// gate, so "Not now" means not today.
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { dev, setDev } from '../core/device.ts';
import { deviceKind, installedApp } from '../core/device-kind.ts';
import { needsDeviceSetup } from '../core/device-setup.ts';
import { S } from '../core/state.ts';
import { askCalmly } from '../frame/calmly.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { apkOffered, canHave, computerBrowser, desktopOffer, fileOf, type Program } from './offers.ts';

const DAY_MS = 86_400_000;
const LOOK_MS = 5000;
/** The extension speaks far more often than this. */
const SILENT_MS = 90_000;

/** Title, what it adds, the button, the small print. */
const PIECE: Record<Program, readonly [TextKey, TextKey, TextKey, TextKey]> = {
  apk: ['setup.piece.apk.t', 'setup.piece.apk.b', 'setup.piece.apk.btn', 'setup.piece.apk.fine'],
  ext: ['setup.piece.ext.t', 'setup.piece.ext.b', 'setup.piece.ext.btn', 'setup.piece.ext.fine'],
  exe: ['v2.setup.piece.exe.t', 'v2.setup.piece.exe.b', 'v2.setup.piece.exe.btn', 'v2.setup.piece.exe.fine2'],
  dmg: ['v2.mac.setupT', 'v2.mac.pieceB', 'v2.mac.btn', 'v2.mac.pieceFine'],
  linux: ['v2.linux.setupT', 'v2.linux.pieceB', 'v2.linux.btn', 'v2.linux.pieceFine'],
};

export function missingPiece(): Program | null {
  if (apkOffered()) return installedApp() ? null : 'apk';
  const offer = desktopOffer();
  if (offer) return offer;
  return computerBrowser() && canHave('ext') && !dev().extLinked ? 'ext' : null;
}

/** What they were called before: a "not now" of that day still holds. */
const WAS: Partial<Record<Program, string>> = {
  apk: 'android',
  exe: 'windows',
  dmg: 'mac',
  ext: 'extension',
};

const dismissedRecently = (key: Program): boolean =>
  [key, WAS[key] ?? key].some((name) => Date.now() - (dev().dismissed?.[name] ?? 0) < DAY_MS);

/** Offered while this page lives: acted on or waved away, it doesn't come again. */
let pieceShown: Program | null = null;

function due(): boolean {
  const key = missingPiece();
  if (!key) pieceShown = null;
  return !!key && key !== pieceShown && !dismissedRecently(key) && S.obqDone && !needsDeviceSetup();
}

function showPiece(): void {
  const key = missingPiece();
  if (!key) return;
  pieceShown = key;
  const extension = html`href="/extension.html" target="_blank" rel="noopener"`;
  const file = html`href="${esc(fileOf(key))}" download`;
  const link = (cls: Markup, where: Markup, does: Markup, label: string) =>
    html`<a class="btn btn--full ${cls}" ${where} ${does}>${esc(label)}</a>`;
  const other = () =>
    key !== 'ext' &&
    key !== 'apk' &&
    canHave('ext') &&
    link('btn--tertiary' as Markup, extension, press('dismissPiece', key), t('v2.setup.piece.exe.alt'));
  mountSheet('piece', () => {
    const [title, body, button, fine] = PIECE[key].map((text) => t(text)) as [string, string, string, string];
    return html`<section class="sheet ask" id="piecesheet" aria-labelledby="piecet"><span class="grab"></span>${icon('download-simple', { size: 28 })}
    <h2 id="piecet">${esc(title)}</h2><p>${esc(body)}</p>
    <div class="stack">${link('btn--primary' as Markup, key === 'ext' ? extension : file, press('closeOverlay', 'piece'), button)}${other()}
    <button type="button" class="btn btn--tertiary btn--full" ${press('dismissPiece', key)}>${esc(t('buttons.notNow'))}</button></div><p class="fnote">${esc(fine)}</p></section>`;
  });
}

/** Not today. */
export function declinePiece(key = missingPiece()): void {
  if (key) setDev({ dismissed: { ...dev().dismissed, [key]: Date.now() } });
}

export function dismissPiece(key: Program): void {
  declinePiece(key);
  pieceShown = null;
  closeOverlay('piece');
}

/** One that was taken out of the browser says no goodbye. */
function watchPieces(): void {
  const { extLinked, extSeen = 0 } = dev();
  if (deviceKind() === 'desktop' && extLinked && Date.now() - extSeen > SILENT_MS) {
    setDev({ extLinked: false });
    render();
  }
  if (due()) askCalmly('piece', showPiece, { may: due });
}

let watching = false;
export function maybeOfferPiece(): void {
  // Nothing to be had, nothing to miss.
  if (demoOn() || watching || !(dev().extLinked || (Object.keys(PIECE) as Program[]).some(canHave))) return;
  watching = true;
  watchPieces();
  setInterval(() => quietly(watchPieces), LOOK_MS);
}
