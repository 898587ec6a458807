// Which screen is shown, and which tab it belongs to.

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

/** Both flags are read at every paint, so that one that changes takes effect at once. */
export const navFourOn = (): boolean => globalThis.TOLVEK_FLAG?.('navFour') ?? false;
export const redesignOn = (): boolean => globalThis.TOLVEK_FLAG?.('redesign') ?? false;

/** The screen to show when somebody asks for a tab. */
export function landOn(tab: string): string {
  if (tab === 'progress') return PROGRESS_SEG;
  if (PROGRESS_SEGS.includes(tab)) PROGRESS_SEG = tab;
  return tab;
}

export const navTabOf = (screen: string): string =>
  navFourOn() && PROGRESS_SEGS.includes(screen) ? 'progress' : screen;
