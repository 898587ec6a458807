// Which screen is shown, and which tab it belongs to.

import { board } from '../base/board.ts';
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
export let PROGRESS_SEG = 'story';

/** The screen to show when somebody asks for a tab. */
export function landOn(tab: string): string {
  if (tab === 'progress') return PROGRESS_SEG;
  if (PROGRESS_SEGS.includes(tab)) PROGRESS_SEG = tab;
  return tab;
}

/** The screens and what draws them. */
export const SCREENS = {
  now: 'renderNow',
  tasks: 'renderTasks',
  plan: 'renderPlan',
  insights: 'renderInsights',
  challenges: 'renderChallenges',
  story: 'renderStory',
} as const;

const drawn = (screen: string): boolean => Boolean(board[SCREENS[screen as keyof typeof SCREENS]]);

/** A tab is there when what it opens is. */
export const tabStands = (tab: string): boolean =>
  tab === 'progress' ? PROGRESS_SEGS.some(drawn) : drawn(tab);

export const navTabOf = (screen: string): string =>
  navFourOn() && PROGRESS_SEGS.includes(screen) ? 'progress' : screen;
