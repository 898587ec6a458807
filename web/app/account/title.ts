// A title that came with a reward: whether to wear it is asked once, on one device.
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { lockedBy } from '../core/lease.ts';
import { SHOP } from '../core/records/shop.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { askCalmly } from '../frame/calmly.ts';
import { requestRender } from '../frame/render.ts';
import { closeOverlay, mountSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { owns, shopName } from '../rewards/stock.ts';

/**
 * Open means a title that is owned and was not asked about before. An empty id is no question. It
 * is checked when the question is queued and again when it is shown, because either answer may
 * have changed in between.
 */
const isOpenQuestion = (id: string): boolean => !!id && owns(id) && !S.titleAsked.includes(id);

function noteAsked(id: string): void {
  S.titleAsked = [...S.titleAsked, id];
  save({ edit: false });
}

function ask(id: string): void {
  if (!isOpenQuestion(id)) return;
  // Whoever closes it has answered.
  noteAsked(id);
  // A title that is worn already counts as asked, so taking it off later doesn't bring the sheet
  // up.
  if (S.equipped.title === id) return;
  // An id that the shop list doesn't hold still gets its sheet, under the general heading for a
  // new title.
  const item = SHOP.titles.find((title) => title.id === id);
  mountSheet(
    'wear',
    () => html`<section class="sheet" id="wearsheet" aria-labelledby="weart"><span class="grab"></span>
    <h2 id="weart">${esc(item ? shopName(item) : t('v2.reward.newTitle'))}</h2><p>${esc(t('messages.titleEarnedBody'))}</p>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('wearTitle', id)}>${esc(t('buttons.wearIt'))}</button>
    <button type="button" class="btn btn--tertiary btn--full" ${press('closeOverlay', 'wear')}>${esc(t('buttons.notNow'))}</button></div></section>`,
  );
}

/**
 * Only hands the question to askCalmly(), under a key of its own for each title. The condition
 * keeps it back while lockedBy() names a holder or rewards are hidden, and nothing is noted as
 * asked until ask() itself runs.
 */
export function askWearTitle(id: string): void {
  if (isOpenQuestion(id))
    askCalmly(`wear ${id}`, () => ask(id), { may: () => !lockedBy() && !rewardsHidden() });
}

export function wearTitle(id: string): void {
  if (owns(id)) {
    // titleAsked needs no change here: ask() added the id before the sheet opened.
    S.equipped.title = id;
    save();
  }
  closeOverlay('wear');
  requestRender();
  toast(t('success.worn'));
}
