// What is switched on. Every reader asks the page configuration at the moment of use, so that a flag that changes
// takes effect with the next repaint.
import type { FlagName } from '../../lib/globals.d.ts';
import { demoOn } from './demo.ts';
import { token } from './device.ts';

const flag = (name: FlagName): boolean => globalThis.TOLVEK_FLAG?.(name) ?? false;
const reader = (name: FlagName) => (): boolean => flag(name);

export const navFourOn = reader('navFour');
export const redesignOn = reader('redesign');
/** The other first run, which asks for an outcome and plans the first week. */
export const secondRunOn = reader('onboarding2');

export const juiceOn = reader('sessionEndSequence');
export const rescueOn = reader('rescueMode');
export const comebackOn = reader('comebackScreen');

export const harbourOn = reader('harbour');
export const momentumOn = reader('momentum');
export const ghostOn = reader('ghostObject');
export const placementOn = reader('placement');
export const discoveryOn = reader('discovery');
export const tideOn = reader('tide');
export const weeklyOn = reader('weeklyRhythm');
export const crossingsOn = (): boolean => flag('crossings') && weeklyOn();

export const coopOn = reader('cooperativeChallenges');
export const chatOn = reader('chat');
export const calendarsOn = reader('calendarConnect');
export const calSyncOn = (): boolean => flag('calendarSync') && calendarsOn() && !!token() && !demoOn();

/** The engine reads sentences into intents, and what they become carries them. */
export const intentOn = (): boolean =>
  flag('intentEngine') && !!globalThis.TOLVEK_INTENT && !!globalThis.TOLVEK_PLANNER;
export const messageOn = (): boolean => flag('intentV2') && intentOn() && !!globalThis.TOLVEK_MESSAGE;
/** Work is placed at real times of working days. */
export const scheduleOn = (): boolean => flag('schedule') && !!globalThis.TOLVEK_PLACE;
