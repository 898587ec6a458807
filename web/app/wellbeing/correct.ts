// A dose that was noted as taken and wasn't.
import { own } from '../base/records.ts';
import type { MedRecord } from '../core/records/wellbeing.ts';
import { S } from '../core/state.ts';
import { type Dose, isCounted, medKey, medLogSet, medPerDose } from './doses.ts';

/** What was counted off for it is in the box again. Gives how many. */
export function putBack(m: MedRecord, key: string): number {
  if (own(S.medLog, key)?.s !== 'taken' || !isCounted(m)) return 0;
  const back = medPerDose(m);
  m.count += back;
  return back;
}

export function missDose(dose: Omit<Dose, 'at'>): void {
  putBack(dose.m, medKey(dose));
  medLogSet(medKey(dose), { s: 'skipped' });
}
