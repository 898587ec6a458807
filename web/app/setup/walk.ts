// Every setting by itself, one question a screen. It may be left at any of them, and goes on there after a reload.
import { board } from '../base/board.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { plural, t } from '../base/words.ts';
import { needsDeviceSetup } from '../core/device-setup.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { controlHTML, freeSite, holdSite, pickValue } from './control.ts';
import { openSetup, showSetup } from './device.ts';
import { msetup, type SetupRow } from './rows.ts';
import { setupView, showScreen } from './screen.ts';
import { setObStage } from './stage.ts';
import { paintSummary, type SummaryEntry, showSetupSummary } from './summary.ts';

const STEP_MIN = 1 / 3;
/** In place of a question: all of them are behind. */
const THROUGH = 'through';

/** What the summary reads back after a walk. */
const READ_BACK = ['window', 'len', 'sessPing', 'envMode', 'block'];

const applies = (row: SetupRow): boolean => !row.skipIf;

/** What the door to it promises. */
export const manualStepsNote = (): string =>
  plural('v2.setupChoice.manualSteps', msetup().filter(applies).length);

/** Where it stands among all rows, also those that this device passes over. One that no longer applies gives way to the next. */
function at(): number {
  const rows = msetup();
  const from = Math.max(
    0,
    rows.findIndex((row) => row.id === S.setupAt),
  );
  const next = rows.findIndex((row, i) => i >= from && applies(row));
  return next < 0 ? rows.length : next;
}

export function startManualSetup(): void {
  S.setupDeferred = false;
  S.setupMode = 'manual';
  S.setupChanged = [];
  delete S.setupAt;
  setObStage('setup');
  paintManualSetup();
}

const moreHTML = (row: SetupRow): Markup =>
  row.action
    ? html`<button type="button" class="btn btn--secondary btn--full" ${press('msAction')}>${esc(row.action.label)}</button>`
    : controlHTML(row, true);

/** After the last question there is nothing to skip to. */
const canSkip = (row: SetupRow): boolean => !!row.skippable && row.id !== msetup().at(-1)?.id;

export function paintManualSetup(): void {
  if (S.setupAt === THROUGH) {
    finishManualSetup();
    return;
  }
  const rows = msetup();
  const index = at();
  const row = rows[index];
  if (!row) {
    finishManualSetup();
    return;
  }
  const left = Math.round((rows.length - index) * STEP_MIN);
  const count = t('setup.stepOf', { n: index + 1, total: rows.length });
  const back =
    index > 0 &&
    html`<button type="button" class="btn btn--tertiary" ${press('msBack')}>${esc(t('buttons.back'))}</button>`;
  showScreen('setup', paintManualSetup, {
    view: 'walk',
    step: row.id,
    head: html`<span>${esc(left ? `${count}, ${t('setup.minLeft', { n: left })}` : count)}</span><button type="button" class="btn btn--tertiary btn--small" ${press('finishManualSetup')}>${esc(t('buttons.skipTheRest'))}</button>`,
    title: row.t,
    line: row.b,
    body: moreHTML(row),
    foot: html`${back}<button type="button" class="btn btn--primary" ${press('msNext')}>${esc(t(canSkip(row) ? 'buttons.skip' : 'buttons.next'))}</button>`,
  });
}

/** Whichever of the two is open is drawn anew. */
export function paintSetup(): void {
  const view = setupView();
  if (view === 'summary') paintSummary();
  else if (view === 'walk') paintManualSetup();
  else if (view === 'device') showSetup();
}

function goTo(row: SetupRow | undefined): void {
  S.setupAt = row?.id ?? THROUGH;
  save();
  paintManualSetup();
}

export const msNext = (): void =>
  goTo(
    msetup()
      .slice(at() + 1)
      .find(applies),
  );
export const msBack = (): void => goTo(msetup().slice(0, at()).filter(applies).at(-1) ?? msetup()[0]);

export function msPick(value: string): void {
  const row = msetup()[at()];
  // Nothing moves under the thumb.
  if (pickValue(row, value) && !row?.slider) paintManualSetup();
}

export function msAddSite(tapped?: string): void {
  if (!holdSite(tapped)) return;
  save();
  paintManualSetup();
}

export function msDropSite(site: string): void {
  freeSite(site);
  save();
  paintManualSetup();
}

/** What is set on a sheet of its own: it opens over the question. */
export const msAction = (): void => msetup()[at()]?.action?.open();

/** Who goes through everything sets this device up as well, and then sees what came of it. */
export function finishManualSetup(): void {
  const steps = S.setupAt === THROUGH ? msetup().length : at();
  if (needsDeviceSetup()) {
    S.setupAt = THROUGH;
    save();
    openSetup();
    return;
  }
  S.setupChanged = READ_BACK.map((id): SummaryEntry => [id, null]);
  delete S.setupAt;
  setObStage('summary');
  board.track?.('setup_manual', { steps });
  showSetupSummary();
}
