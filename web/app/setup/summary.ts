// What setup has set, line by line, each of them open to change, and the one button that keeps it.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { controlHTML, freeSite, holdSite, pickValue } from './control.ts';
import { edited, msetup, rowOf, type SetupRow } from './rows.ts';
import { showScreen } from './screen.ts';
import { endFirstRun } from './stage.ts';

/** Why a setting was chosen, as it is kept: the words follow the language. */
const REASONS = {
  short: 'v2.recommend.short',
  peak: 'v2.recommend.peak',
  blockPulled: 'v2.recommend.blockPulled',
  autoPick: 'v2.recommend.autoPick',
  autoSplit: 'v2.recommend.autoSplit',
} as const satisfies Record<string, TextKey>;
/**
 * Renaming a key in the table makes entries already stored under the old one lose their reason,
 * since isReason no longer knows it.
 */
export type Reason = keyof typeof REASONS;

/** A setting and why it was chosen; without a setting it is a plain line. */
export type SummaryEntry = [row: string | null, reason: Reason | null];

/**
 * Own keys only, or a stored text such as 'constructor' would pass and be looked up as a reason.
 */
const isReason = (v: unknown): v is Reason => typeof v === 'string' && Object.hasOwn(REASONS, v);

/**
 * Reads the stored list without relying on its shape. What is no array is dropped, and an unfit
 * half becomes null: ['len', 'short'] stays whole, while ['len', 'x'] becomes ['len', null] and
 * still shows its row.
 */
const entries = (): SummaryEntry[] =>
  (S.setupChanged ?? []).flatMap((entry): SummaryEntry[] => {
    if (!Array.isArray(entry)) return [];
    const [row, reason] = entry as unknown[];
    return [[typeof row === 'string' ? row : null, isReason(reason) ? reason : null]];
  });

/** The one line that is open. */
let sumOpen: string | null = null;

/** What has a sheet of its own waits in Settings. */
const sumEditor = (row: SetupRow): Markup =>
  html`<div class="sumedit">${controlHTML(row) || html`<p class="fnote">${esc(t('help.setUpLaterInSettings'))}</p>`}</div>`;

function sumRow(row: SetupRow, reason: Reason | null): Markup {
  const open = sumOpen === row.id;
  // The reason speaks for the suggested value, so it goes once the person has changed that row.
  const why = reason && !S.setupEdited?.includes(row.id) && html`, ${esc(t(REASONS[reason]))}`;
  return html`<li><button type="button" class="fold-h" aria-expanded="${esc(String(open))}" ${press('sumToggle', row.id)}><span><b>${esc(row.label ?? row.t)}</b><span>${esc(row.show())}${why}</span></span>${icon('caret-down', { size: 18 })}</button>${open && sumEditor(row)}</li>`;
}

export function paintSummary(): void {
  // Rows that do not apply here are left out of the map, so a stored entry naming one of them
  // draws nothing below, neither as a row nor as a plain line.
  const rows = new Map(msetup().flatMap((row) => (row.skipIf ? [] : [[row.id, row] as const])));
  const listed = entries().flatMap(([id, reason]) => {
    const row = id ? rows.get(id) : undefined;
    if (row) return [sumRow(row, reason)];
    return !id && reason ? [html`<li class="sumline">${esc(t(REASONS[reason]))}</li>`] : [];
  });
  // Whatever the entries name is kept out of the second list, so no setting stands on the screen
  // twice.
  const named = new Set(entries().map(([id]) => id));
  const rest = [...rows.values()].filter((row) => !named.has(row.id));
  const more =
    rest.length > 0 &&
    html`<h3 class="section-h">${esc(t('onboarding.notSuggestedStillYours'))}</h3><p class="fnote">${esc(t('onboarding.notSuggestedNote'))}</p><ul class="sumlist">${rest.map((row) => sumRow(row, null))}</ul>`;
  showScreen('setup', paintSummary, {
    view: 'summary',
    step: 'summary',
    head: html`<span>${esc(t('setup.ready'))}</span>`,
    title: t('onboarding.tolvekIsSetUp'),
    line: t(listed.length ? 'setup.someChoices' : 'setup.nothingChanged'),
    body: html`${listed.length > 0 && html`<ul class="sumlist">${listed}</ul>`}${more}<p class="fnote">${esc(t('help.leftInSettings'))}</p>`,
    foot: html`<button type="button" class="btn btn--primary btn--full" ${press('endSetup')}>${esc(t('v2.setupChoice.accept'))}</button>`,
  });
}

/**
 * Entering the summary closes every line. Redrawing goes through paintSummary instead, which
 * leaves the open line open.
 */
export function showSetupSummary(): void {
  sumOpen = null;
  paintSummary();
}

export function sumToggle(id: string): void {
  // One id is held, so opening a line closes the one before it, and pressing the open line closes
  // it.
  sumOpen = sumOpen === id ? null : id;
  paintSummary();
}

export function sumPick(id: string, value: string): void {
  const row = rowOf(id);
  // A value that is not taken is neither tracked nor drawn.
  if (!pickValue(row, value)) return;
  board.track?.('setup_edited', { setting: id });
  // Nothing moves under the thumb.
  if (!row?.slider) paintSummary();
}

export function sumAddSite(): void {
  // When no site was taken, the row does not count as edited and the screen stays as it is.
  if (!holdSite()) return;
  edited('block');
  paintSummary();
}

/**
 * Unlike adding, this does not ask whether anything changed: the row counts as edited and is
 * redrawn either way.
 */
export function sumDropSite(site: string): void {
  freeSite(site);
  edited('block');
  paintSummary();
}

/** "Keep these settings": they hold already. */
export const endSetup = (): void => endFirstRun();
