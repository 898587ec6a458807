// The one sheet about a run that can't be a clean one any more. It takes nothing away and asks nothing.
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { unsent } from '../core/known.ts';
import { pushCloud } from '../core/sync/exchange.ts';
import { askCalmly, goodMoment } from '../frame/calmly.ts';
import { mountSheet } from '../frame/sheets.ts';
import type { WindowsAnswer } from './records.ts';
import { findChallenge } from './state.ts';

function missedSheet(id: string): void {
  const challenge = findChallenge(id);
  if (!challenge) return;
  const daily = challenge.pace === 'daily';
  mountSheet(
    'chm',
    () => html`<section class="sheet ask" id="chmsheet" aria-labelledby="chmt"><span class="grab"></span>
    <h2 id="chmt">${esc(t(daily ? 'v2.ch.dayWentBy' : 'v2.ch.weekShort'))}</h2>
    <p>${esc(t(daily ? 'v2.ch.dayClosed' : 'v2.ch.weekClosed'))}</p>
    <p>${esc(t('challenges.brokenRunBody'))}</p>
    <p class="fnote">${esc(t('challenges.secondHalfNote'))}</p>
    <button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'chm')}>${esc(t('buttons.keepGoing'))}</button></section>`,
  );
}

type Ask = (id: string) => Promise<WindowsAnswer | null>;

/**
 * Waits for a quiet moment and then asks again: work that was begun before midnight and finished after it still completes
 * its day, once the server has it.
 */
export function missedSoon(id: string, ask: Ask): void {
  askCalmly(`missed ${id}`, () => void askMissed(id, ask));
}

async function askMissed(id: string, ask: Ask): Promise<void> {
  if (unsent()) await pushCloud().catch(() => undefined);
  const now = await ask(id);
  if (now?.winnable) return;
  if (goodMoment()) missedSheet(id);
  else missedSoon(id, ask);
}
