// Doses are reminded of. What a notice says can be read by whoever stands beside: the name is the person's to show.

import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { wbPriority } from '../core/wellbeing.ts';
import { type Dose, doseAmount, doseAsks, doseEnds, medDoses, medKey, medStatus } from './doses.ts';

const MED_FOLLOW_MS = 30 * 60_000;
/** A dose that nobody could be told of in time is still told of for so long. */
const TOLD_MS = 24 * 3_600_000;

function wordsFor({ m, time }: Dose, missed: boolean): { title: string; body: string } {
  const named = S.medShowName === true;
  // Whether to take it now is for a leaflet or a doctor to say.
  if (missed) return { title: named ? m.name : t('v2.med.reminder'), body: t('v2.med.wasAt', { time }) };
  return named
    ? {
        title: t('v2.med.takeNamed', { name: m.name }),
        body: [doseAmount(m), m.note].filter(Boolean).join(' · '),
      }
    : { title: t('v2.med.reminder'), body: '' };
}

/** While wellbeing comes first, an unanswered dose is told of once more. */
export function scheduleMeds(): void {
  // One of late last evening may have been put off past midnight, or slept through.
  const list = medDoses(addDayStr(todayStr(), -1), 4).flatMap((dose) => {
    const status = medStatus(dose);
    if (dose.m.remind === false || status === 'taken' || status === 'skipped') return [];
    const missed = status === 'missed';
    const key = `med|${medKey(dose)}`;
    const at = doseAsks(dose);
    const told = { ...wordsFor(dose, missed), key, anyway: true };
    return [
      { ...told, at, tag: key, until: at + TOLD_MS },
      ...(wbPriority() && !missed
        ? [{ ...told, at: at + MED_FOLLOW_MS, tag: `${key}|f`, until: doseEnds(dose) }]
        : []),
    ];
  });
  board.remindDeliver?.('med', list);
}
