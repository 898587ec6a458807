// Two looks at the record after every finished sitting: what it reached, and whether it was a long day.

import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { MILES } from '../core/achievements.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { mountSheet } from '../frame/sheets.ts';
import { todayFocusMin } from '../progress/book.ts';

const LONG_DAY_MIN = 8 * 60;
const VERY_LONG_MIN = 11 * 60;

/** Keeps what was newly reached; the title of the last of it is worth a line. The caller saves. */
export function checkMiles(): string | null {
  let last: string | null = null;
  for (const mile of MILES) {
    if (!mile.earned(S) || S.milestones.some((m) => m.id === mile.id)) continue;
    last = t(mile.title);
    S.milestones.push({ id: mile.id, t: last, ic: mile.icon, at: todayStr() });
  }
  return last;
}

/**
 * Says once a day that it was a long one, and once more when it was a very long one. Nothing is held back, and nobody
 * is interrupted: it can wait for the next end.
 */
export function checkStopping(): void {
  if (sess) return;
  const mins = todayFocusMin();
  const today = todayStr();
  const { flags } = S;
  const veryLong = mins >= VERY_LONG_MIN;
  if (mins < LONG_DAY_MIN || flags.veryLongNoted === today || (!veryLong && flags.longDayNoted === today))
    return;
  if (veryLong) flags.veryLongNoted = today;
  else flags.longDayNoted = today;
  save();
  mountSheet(
    'rest',
    () => html`<section class="sheet ask" id="restsheet" aria-labelledby="restt"><span class="grab"></span><h2 id="restt">${esc(t('v2.longDay.title', { time: fmtHm(mins) }))}</h2>
    <p>${esc(t(veryLong ? 'v2.longDay.veryLong' : 'v2.longDay.long'))}</p>
    <button type="button" class="btn btn--primary btn--full" ${press('closeOverlay', 'rest')}>${esc(t('buttons.iHearYou'))}</button></section>`,
  );
}
