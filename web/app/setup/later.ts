// What setup has put off until somebody has begun: a card on Now, a row in Settings, and the list both lead to.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { demoOn } from '../core/demo.ts';
import { needsDeviceSetup } from '../core/device-setup.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { wbOn } from '../core/wellbeing.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { sessPingFieldHTML } from '../notices/session-settings.ts';
import { nudgeFieldsHTML } from '../notices/settings.ts';
import { careStepHTML } from '../wellbeing/care-step.ts';
import { openSetup } from './device.ts';
import { later, markLater, slState } from './later-state.ts';

/** How long "Not now" holds, on every device. */
const LATER_MS = 48 * 3_600_000;
/**
 * Milliseconds between closing the list and opening the device walk.
 */
const AFTER_MS = 300;

type Part = 'device' | 'notify' | 'care';

function setupLaterParts(): { id: Part; done: boolean }[] {
  const state = later();
  const open = needsDeviceSetup();
  // The device row is there while this device needs setup, and stays as done once it was opened
  // from here. A device that needed nothing and was never opened from the list gets no row, so
  // nothing is ticked off that nobody did.
  const device = open || state.deviceShown ? [{ id: 'device' as const, done: !open }] : [];
  // Care also counts as done when wellbeing is already on, even if its part was never opened here.
  return [...device, { id: 'notify', done: !!state.notify }, { id: 'care', done: !!state.care || wbOn() }];
}

/**
 * Compared with true because the field can be missing as well as false, and neither means that
 * something was put off.
 */
const putOff = (): boolean => S.setupDeferred === true && !demoOn();
const setupLaterLeft = (): number => setupLaterParts().filter(({ done }) => !done).length;

function setupLaterDue(): boolean {
  const worked = S.memory.sessions + S.memory.done > 0;
  // A missing hideUntil counts as 0, which has always passed, so the card shows until "Not now" is
  // pressed for the first time. One session or one finished thing is enough to have worked.
  return putOff() && worked && (later().hideUntil ?? 0) <= Date.now() && setupLaterLeft() > 0;
}

export const setupLaterHTML = (): Markup =>
  setupLaterDue()
    ? html`<section class="notice" aria-label="${esc(t('v2.setupLater.title'))}"><p><b>${esc(t('v2.setupLater.title'))}</b></p><p class="fnote">${esc(t('v2.setupLater.body'))}</p>
    <div class="acts"><button type="button" class="btn btn--tertiary" id="slGo" ${press('openSetupLater')}>${esc(t('v2.setupLater.go'))}</button><button type="button" class="btn btn--tertiary" ${press('setupLaterHide')}>${esc(t('buttons.notNow'))}</button></div></section>`
    : NONE;

/** In Settings it stands until all of it is done, whatever "Not now" said. */
export const setupLaterSettingsHTML = (): Markup =>
  putOff() && setupLaterLeft() > 0
    ? html`<button type="button" class="btn btn--secondary btn--full" id="slSettings" ${press('leaveSettingsFor', 'openSetupLater')}>${icon('sun')}<span>${esc(t('v2.setupLater.title'))} · ${esc(plural('v2.setupLater.left', setupLaterLeft()))}</span></button>`
    : NONE;

export function setupLaterHide(): void {
  // Written through slState, which puts the record into S if there is none. The object from
  // later() may be a fresh one that belongs to nothing, and a change to it would be lost. Pressed
  // on Monday at nine, the card is back on Wednesday at nine.
  slState().hideUntil = Date.now() + LATER_MS;
  save();
  render();
}

function setupLaterListHTML(): Markup {
  const rows = setupLaterParts().map(
    ({ id, done }) =>
      html`<li><button type="button" data-id="${id as Markup}" ${press('setupLaterOpen', id)}><span><b>${esc(t(`v2.setupLater.${id}`))}</b><small>${esc(t(done ? 'v2.setupLater.isDone' : 'v2.setupLater.todo'))}</small></span>${icon('caret-down', { size: 16, cls: 'ic--right' })}</button></li>`,
  );
  return html`<p>${esc(t('v2.setupLater.sheetB'))}</p><ul class="setmenu">${rows}</ul>`;
}

/** The part that is open; none while the list shows. */
let openPart: 'notify' | 'care' | null = null;

function setupLaterPartHTML(id: 'notify' | 'care'): Markup {
  const inside = id === 'care' ? careStepHTML() : html`${nudgeFieldsHTML(true)}${sessPingFieldHTML()}`;
  return html`<p>${esc(t(id === 'care' ? 'v2.care.stepB' : 'v2.setup.acctNotify.b'))}</p><div class="setlist">${inside}</div>
    <button type="button" class="btn btn--primary btn--full" id="slDone" ${press('setupLaterDone', id)}>${esc(t('buttons.done'))}</button>`;
}

/**
 * Only the inside of the section, so that the first mount and each repaint draw from the same
 * place. Which part shows depends on openPart alone.
 */
function sheetHTML(): Markup {
  const title =
    openPart === 'care'
      ? t('v2.care.stepT')
      : t(openPart === 'notify' ? 'v2.setup.acctNotify.t' : 'v2.setupLater.title');
  const back =
    openPart &&
    html`<button class="btn btn--tertiary btn--small backbtn" type="button" ${press('setupLaterOpen', null)}>${icon('caret-down', { size: 18, cls: 'ic--left' })}${esc(t('v2.setupLater.title'))}</button>`;
  return html`<span class="grab"></span><div class="sheet-head sheet-head--in"><h2 id="slT" tabindex="-1">${esc(title)}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeOverlay', 'slater')}>${icon('x')}</button></div>
    <div class="laterbody" id="slbody">${back}${openPart ? setupLaterPartHTML(openPart) : setupLaterListHTML()}</div>`;
}

export function openSetupLater(): void {
  // Reset first, as the sheet may have been closed with a part open and has to begin with the
  // list.
  openPart = null;
  mountSheet(
    'slater',
    () => html`<section class="sheet" id="slatersheet" aria-labelledby="slT">${sheetHTML()}</section>`,
  );
}

export function setupLaterRepaint(): void {
  if (openPanel('slater')) repaintSheet('slater', () => sheetHTML());
}

/**
 * A part is drawn inside the sheet and null leads back to the list, but the device walk is a
 * screen of its own, so the sheet closes before it opens.
 */
export function setupLaterOpen(id: Part | null): void {
  if (id === 'device') {
    // Saved before leaving, so that the row is still listed, as done, once the device is set up.
    slState().deviceShown = true;
    save();
    closeOverlay('slater');
    setTimeout(openSetup, AFTER_MS);
    return;
  }
  openPart = id;
  setupLaterRepaint();
  // The repaint has replaced what was pressed, so focus moves to the new heading, which has
  // tabindex -1 for this.
  document.getElementById('slT')?.focus({ preventScroll: true });
}

export function setupLaterDone(id: 'notify' | 'care'): void {
  // Marked before counting. If notify was the last one open, the count is now 0 and the sheet
  // closes with a toast; otherwise the list comes back.
  markLater(id);
  if (setupLaterLeft()) setupLaterOpen(null);
  else {
    closeOverlay('slater');
    toast(t('v2.setupLater.allDone'));
  }
  // The card on Now and the row in Settings both depend on what is left, so both are drawn again.
  render();
  board.refreshSettings?.();
}
