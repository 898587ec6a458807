// Which screen is shown, and which tab it belongs to.

import { navFourOn } from '../core/flags.ts';

/** The screen shown: "now", "plan", "tasks", "story", "insights" or "challenges". */
export let TAB = 'now';

/** For the tab switch. */
export function setTab(screen: string): void {
  TAB = screen;
}

/** The screens that the Progress tab holds. */
export const PROGRESS_SEGS: readonly string[] = ['story', 'insights', 'challenges'];

/** The one opened last: leaving Progress and coming back lands where the person was. */
let PROGRESS_SEG = 'story';

/** The screen to show when somebody asks for a tab. */
export function landOn(tab: string): string {
  if (tab === 'progress') return PROGRESS_SEG;
  if (PROGRESS_SEGS.includes(tab)) PROGRESS_SEG = tab;
  return tab;
}

export const navTabOf = (screen: string): string =>
  navFourOn() && PROGRESS_SEGS.includes(screen) ? 'progress' : screen;
