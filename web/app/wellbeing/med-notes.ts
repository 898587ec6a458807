// Doses are reminded of. What a notice says can be read by whoever stands beside: the name is the person's to show.

import { doseUntil } from '../../lib/told.ts';
import { board } from '../base/board.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { wbPriority } from '../core/wellbeing.ts';
import { type Dose, doseAmount, doseAsks, medDoses, medKey } from './doses.ts';

const MED_FOLLOW_MS = 30 * 60_000;
/** A dose that nobody could be told of is named for so long: later, its hour would be taken for the next day's. */
const NAMED_MS = 12 * 3_600_000;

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
  const now = Date.now();
  // One of late last evening may have been put off past midnight, or slept through.
  const list = medDoses(addDayStr(todayStr(), -1), 4).flatMap((dose) => {
    if (dose.m.remind === false) return [];
    const at = doseAsks(dose);
    const again = at + MED_FOLLOW_MS;
    const until = doseUntil(dose.at, at);
    const missed = now >= until;
    const words = wordsFor(dose, missed);
    const tag = `med|${medKey(dose)}`;
    return [
      { ...words, at, tag, until: missed ? dose.at + NAMED_MS : until },
      ...(wbPriority() && again > now
        ? [{ ...words, at: again, tag: `${tag}|f`, until: doseUntil(dose.at, again) }]
        : []),
    ];
  });
  board.remindDeliver?.('med', list);
}
