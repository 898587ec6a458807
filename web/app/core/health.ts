// Whether somebody agreed that health information is kept. Nothing of it is kept before.

import { demoOn } from './demo.ts';
import type { HealthConsentRecord } from './records/wellbeing.ts';
import { S } from './state.ts';

/** The wording that is asked for now. The server records the same. */
export const HEALTH_V = '2026-11-02';

export const healthRec = (): HealthConsentRecord | null => S.healthConsent ?? null;

/** An older wording, or a withdrawal, asks again. */
export function healthOk(): boolean {
  const record = healthRec();
  return demoOn() || (record?.granted === true && record.v === HEALTH_V);
}
