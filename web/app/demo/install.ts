// The demonstration's first step: an invented week takes the place of an account, before anything is drawn.
import type { FlagName } from '../../lib/globals.d.ts';
import { isRecord } from '../base/records.ts';
import { demoOn, walkOn } from '../core/demo.ts';
import { DEMO_KEY } from '../core/keys.ts';
import { S, type State } from '../core/state.ts';
import { persistLocal, setState } from '../core/store.ts';
import { COMEBACK_DAYS } from '../now/comeback.ts';
import { daysSinceStart } from '../rewards/start-days.ts';
import { demoOpened } from './events.ts';
import { seedLang, seedNames } from './names.ts';
import { demoSeed } from './week.ts';

/** On in this page, whatever its configuration says. */
const DEMO_FLAGS: readonly FlagName[] = [
  'harbour',
  'navFour',
  'sessionEndSequence',
  'rescueMode',
  'weeklyRhythm',
];

/** The week of an earlier visit, if there is a whole one. */
function storedWeek(): Partial<State> | null {
  try {
    const kept: unknown = JSON.parse(localStorage.getItem(DEMO_KEY) ?? 'null');
    return isRecord(kept) && isRecord(kept['flags']) && isRecord(kept['flags']['demoSeed']) ? kept : null;
  } catch {
    return null;
  }
}

/** Puts an earlier visit's week in place. One that has gone cold would greet a stranger as somebody who was away. */
function restored(): boolean {
  const kept = walkOn() ? null : storedWeek();
  if (!kept) return false;
  setState(kept);
  return (daysSinceStart() ?? COMEBACK_DAYS) < COMEBACK_DAYS;
}

export function demoInstall(): boolean {
  if (!demoOn()) return false;
  for (const flag of DEMO_FLAGS) if (globalThis.TOLVEK_FLAGS) globalThis.TOLVEK_FLAGS[flag] = true;
  const seeded = !restored();
  if (seeded) {
    // The walkthrough makes no sound, not even in its sessions.
    setState({ ...demoSeed(), ...(walkOn() && { envMode: 'off', cueSound: false, cueSoundChosen: true }) });
    S.flags.demoSeed = { lang: seedLang(), names: seedNames(S) };
  }
  persistLocal();
  if (!walkOn()) demoOpened(seeded);
  return true;
}
