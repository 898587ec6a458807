// The demonstration's first step: an invented week takes the place of an account, before anything is drawn.
import type { FlagName } from '../../lib/globals.d.ts';
import { walkOn } from '../core/demo.ts';
import { S } from '../core/state.ts';
import { setState } from '../core/store.ts';
import { COMEBACK_DAYS } from '../now/comeback.ts';
import { daysSinceStart } from '../rewards/start-days.ts';

/** On in this page, whatever its configuration says. */
const DEMO_FLAGS: readonly FlagName[] = [
  'harbour',
  'navFour',
  'sessionEndSequence',
  'rescueMode',
  'weeklyRhythm',
];

/** The week in place is a new one. Unknown until there is one. */
export let weekIsNew: boolean | undefined;

/** An earlier visit's week, which the store had. One that has gone cold would greet a stranger as somebody who was away. */
const goesOn = (): boolean =>
  !walkOn() && !!S.flags.demoSeed && (daysSinceStart() ?? COMEBACK_DAYS) < COMEBACK_DAYS;

/** False while the script that makes a week isn't there. */
export function openWeek(): boolean {
  if (weekIsNew !== undefined) return true;
  for (const flag of DEMO_FLAGS) if (globalThis.TOLVEK_FLAGS) globalThis.TOLVEK_FLAGS[flag] = true;
  const fresh = !goesOn();
  if (fresh) {
    const week = globalThis.TOLVEK_WEEK?.();
    if (!week) return false;
    // The walkthrough makes no sound, not even in its sessions.
    setState({ ...week, ...(walkOn() && { envMode: 'off', cueSound: false, cueSoundChosen: true }) });
  }
  weekIsNew = fresh;
  return true;
}
