// Consent to health information: what a withdrawal deletes, and that no copy brings it back.

import { isRecord, type Plain } from '../../base/records.ts';
import type { Instant } from '../plain.ts';
import { instant, records } from './hold.ts';

/** When consent was withdrawn last, also where it was given again since. */
export const withdrawnAt = (consent: unknown): Instant =>
  isRecord(consent)
    ? Math.max(instant(consent.withdrawnAt), consent.granted === false ? instant(consent.at) : 0)
    : 0;

const MEALS = ['Breakfast', 'Lunch', 'Dinner'];
/** A meal stays one of the day's routines. When it was had goes. */
const unhad = (r: Plain): Plain =>
  r.core && MEALS.includes(String(r.name)) ? { ...r, lastDone: null, count: 0 } : r;

/** What a withdrawal leaves of each part that holds health information. Whatever is kept about the body has a line. */
const LEAVES: Readonly<Record<string, (was: unknown) => unknown>> = {
  // Times and lengths that somebody set say nothing of how they are.
  wellbeing: (was) => ({ ...(isRecord(was) && was), mode: 'standard' }),
  energy: () => null,
  moveDone: () => ({}),
  wbMeals: () => ({}),
  routines: (was) => records(was).map(unhad),
  meds: () => [],
  // That something was removed tells that it was there.
  medsGone: () => [],
  medLog: () => ({}),
  medRefillSeen: () => ({}),
  medShowName: () => false,
  cycle: () => ({ on: false }),
  cycleSeen: () => '',
  cycleSeenE: () => '',
  day: (was) => (isRecord(was) ? { ...was, wokeAt: null, sleptAt: null } : null),
  days: () => [],
  wbAsk: () => ({}),
  wbStart: () => ({}),
};

/** These are kept without consent, too: a day that follows waking hours needs to know when somebody woke. */
const ALSO_WITHOUT = ['day', 'days', 'wbAsk', 'wbStart'];

/** Deletes it all, in place. Nothing that `but` names. */
export function deleteHealth(state: object, but: (part: string) => boolean = () => false): void {
  const parts = state as Plain;
  for (const [part, leave] of Object.entries(LEAVES))
    if (parts[part] !== undefined && !but(part)) parts[part] = leave(parts[part]);
}

const stampsOf = (copy: Plain): Plain => (isRecord(copy.fieldAt) ? copy.fieldAt : {});

/** What a withdrawal should have deleted and some copy still holds. */
export function repairHealth(state: object): void {
  const copy = state as Plain;
  const withdrawn = withdrawnAt(copy.healthConsent);
  if (!withdrawn) return;
  const given = isRecord(copy.healthConsent) && copy.healthConsent.granted === true;
  const stamps = stampsOf(copy);
  deleteHealth(copy, (part) => (given || ALSO_WITHOUT.includes(part)) && instant(stamps[part]) > withdrawn);
}

/**
 * A copy as it takes part in a merge. One that has not heard of the last withdrawal brings no health information,
 * neither from before nor what was noted there since.
 */
export function withoutWithdrawn(copy: Plain, withdrawn: Instant): Plain {
  const { healthConsent } = copy;
  const agreedSince =
    isRecord(healthConsent) && healthConsent.granted === true && instant(healthConsent.at) > withdrawn;
  if (withdrawnAt(healthConsent) >= withdrawn || agreedSince) return copy;
  const isHealth = (stamp: string) =>
    stamp !== 'routines' && Object.hasOwn(LEAVES, stamp.split('.')[0] as string);
  const stamps = Object.entries(stampsOf(copy)).filter(([name]) => !isHealth(name));
  const out = { ...copy, fieldAt: Object.fromEntries(stamps) };
  deleteHealth(out);
  return out;
}

/** The later answer holds, and the last withdrawal stays known. */
export function joinConsent(x: unknown, y: unknown): Plain | undefined {
  const [a, b] = [x, y].filter(isRecord);
  if (!a || !b) return a;
  const [at, bt] = [instant(a.at), instant(b.at)];
  const holds = at === bt ? { ...a, sent: a.sent === true || b.sent === true } : at > bt ? a : b;
  const withdrawn = Math.max(withdrawnAt(a), withdrawnAt(b));
  return withdrawn ? { ...holds, withdrawnAt: withdrawn } : holds;
}
