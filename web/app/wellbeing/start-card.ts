// What somebody who has just begun wished Tolvek to look after, offered on Now once there is time for it.
import { type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { cycleOn } from '../core/cycle.ts';
import { demoOn } from '../core/demo.ts';
import { S } from '../core/state.ts';
import { wbBtn, wbCard, wbNote } from './card.ts';

export type Wish = 'meds' | 'cycle';

export function wbStartHTML(): Markup {
  if (demoOn() || !S.obqDone) return NONE;
  const no = (wish: Wish) => wbBtn(t('buttons.notNow'), press('wbStartDrop', wish));
  if (S.wbStart?.meds && !S.meds?.length)
    return wbCard('start-meds', t('v2.care.startMedsT'), wbNote(t('v2.care.startMedsB')), [
      wbBtn(t('v2.med.add'), press('wbStartMeds')),
      no('meds'),
    ]);
  if (S.wbStart?.cycle && !cycleOn())
    return wbCard('start-cycle', t('v2.care.startCycleT'), wbNote(t('v2.cycle.consent')), [
      wbBtn(t('v2.cycle.turnOn'), press('wbStartCycle')),
      no('cycle'),
    ]);
  return NONE;
}
