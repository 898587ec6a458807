// The box behind the card of a close deadline. It is filled in already, so that one tap is enough for a new plan of the
// hours left.

import { readerHTML } from '../account/training.ts';
import { icon } from '../base/icons.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { rescueOn } from '../core/flags.ts';
import { offline } from '../core/sync/network.ts';
import { guard } from '../frame/lock.ts';
import { netNote } from '../frame/net.ts';
import { mountSheet } from '../frame/sheets.ts';
import { noteFeature } from '../progress/research.ts';
import { leaveTelling } from './answers.ts';
import { planBox } from './box.ts';
import { boxHTML, footHTML } from './box-parts.ts';
import { noteUse } from './read.ts';
import { rescueLine, rescueState } from './rescue-card.ts';
import { SEED_NAME_MAX } from './rescue-seed.ts';

export function openRescue(): void {
  if (!rescueOn() || planBox()) return;
  if (offline()) {
    netNote(t('v2.rescue.subject'));
    return;
  }
  if (!guard()) return;
  noteFeature('rescue');
  const state = rescueState();
  const seed = () =>
    state?.due ? t('v2.rescue.seedDue', { name: state.name.slice(0, SEED_NAME_MAX) }) : t('v2.rescue.seed');
  let said = '';
  // Proposed in another language once that is chosen, as long as nobody has changed it.
  const text = () => {
    const stands = planBox()?.value;
    if (stands !== undefined && stands !== said) return stands;
    said = seed();
    return said;
  };
  // Nothing is focused: a phone's keyboard would rise over a sheet whose answer is one tap.
  mountSheet(
    'rescue',
    () => html`<section class="sheet sheet--framed" id="rescuesheet" aria-labelledby="rescuet"><span class="grab"></span>
    <div class="sheet-head"><h2 id="rescuet">${esc(t('v2.rescue.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(rescueLine(state))}</p>${boxHTML(text())}${readerHTML('sheet')}</div>${footHTML()}</section>`,
    { unanswered: leaveTelling },
  );
  noteUse('rescue_mode_entered', {
    due: !!state?.due,
    ...(state?.due && { hours: Math.max(0, Math.round(state.hoursAway)) }),
  });
}
