// Doses are reminded of. What a notice says can be read by whoever stands beside: the name is the person's to show.

import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { MedRecord } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { wbPriority } from '../core/wellbeing.ts';
import { type Dose, doseEnds, medDoses, medKey, medStatus, snoozedUntil } from './doses.ts';

const MED_FOLLOW_MS = 30 * 60_000;

const medTitle = (m: MedRecord): string =>
  S.medShowName === true ? t('v2.med.takeNamed', { name: m.name }) : t('v2.med.reminder');

const medBody = (m: MedRecord): string =>
  S.medShowName === true ? [m.dose, m.note].filter(Boolean).join(' · ') : '';

const open = (dose: Dose): boolean =>
  dose.m.remind !== false && !/^(taken|skipped|missed)$/.test(medStatus(dose));

/** While wellbeing comes first, an unanswered dose is told of once more. */
export function scheduleMeds(): void {
  // One of late last evening may have been put off past midnight.
  const list = medDoses(addDayStr(todayStr(), -1), 3)
    .filter(open)
    .flatMap((dose) => {
      const at = snoozedUntil(dose) ?? dose.at;
      const tag = `med|${medKey(dose)}`;
      const said = { title: medTitle(dose.m), body: medBody(dose.m), until: doseEnds(dose), anyway: true };
      return [
        { ...said, at, tag },
        ...(wbPriority() ? [{ ...said, at: at + MED_FOLLOW_MS, tag: `${tag}|f` }] : []),
      ];
    });
  board.remindDeliver?.('med', list);
}
