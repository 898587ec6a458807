// What the walkthrough shows, step by step. A step about something that this Tolvek lacks is left out.
import type { TextKey } from '../base/words.ts';
import { openMailbox } from '../chat/act.ts';
import { deviceKind } from '../core/device-kind.ts';
import { openSettings, setGo } from '../frame/settings.ts';
import { openGoalSheet } from '../goals/goal-sheet.ts';
import { openTeamSheet } from '../goals/team-sheet.ts';
import { openShop } from '../harbour/shop.ts';
import { openDayView } from '../plan/day-view.ts';
import { openCmdk } from '../plan/palette.ts';
import { openPlusSheet } from '../plan/plus.ts';
import { openPlanMore } from '../plan/tools.ts';
import { openWeekPlan } from '../plan/week-plan.ts';
import { sessionEndSequence } from '../session/lamp.ts';
import { openBooks } from '../tasks/books-sheet.ts';
import { openCalendarSheet } from '../week/calendar-sheet.ts';
import { openIcsImport } from '../week/import-sheet.ts';
import { openSemesterSheet } from '../week/semester-sheet.ts';
import { openWeekSheet } from '../week/week-sheet.ts';
import { walkFive, walkMini, walkSession, walkSteps } from './walk-session.ts';

/**
 * Keeps the walkthrough as one table of steps in playing order, with chapters that point into it
 * by key. walkList turns a chapter, or none, into the rows to play, and walk.ts takes these one
 * after another: it goes to the page, starts what the step runs and then aims at what the caption
 * is about. The order always comes from the table, so a chapter only chooses rows. A key in a
 * chapter that matches no row is passed over without an error.
 */
export interface WalkStep {
  /**
   * The key by which a chapter picks the step. It is no guide to the caption: s24 shows the text
   * v2.tour.s24b.
   */
  k: string;
  /** Its caption. */
  t: TextKey;
  /**
   * The page is changed before anything is run, so a sheet that the step opens comes up over the
   * right one.
   */
  go: 'now' | 'plan' | 'tasks' | 'progress';
  /**
   * Called 250 ms after the page has changed, and its result is ignored. The aim follows at 600
   * ms, so what it opens has some 350 ms to appear. Moving on sooner cancels the call.
   */
  run?: () => unknown;
  /** What the caption is about. Without it, the whole screen. */
  at?: string;
  /**
   * Asked once, when the list is built at the start. A step left out is also missing from the
   * total that the bar shows.
   */
  there?: () => boolean;
}

/**
 * Called while the table is built, it only keeps the id. The settings open when the returned
 * function is run by its step.
 */
const walkPane = (id: string) => (): void => {
  openSettings();
  setGo(id);
};
/**
 * Shows the end of a session with fixed figures and none behind it. The callback is empty because
 * the walkthrough moves on by its own timer.
 */
const lamp = () => sessionEndSequence(25, 1, () => undefined);
/**
 * A function, so that the device is asked when a list is made and not when the module loads.
 */
const computer = () => deviceKind() === 'desktop';

// biome-ignore format: a table is read by its rows
const WALK_STEPS: readonly WalkStep[] = [
  { k: 's1', t: 'v2.tour.s1', go: 'now' },
  { k: 's2', t: 'v2.tour.s2', go: 'now' },
  { k: 's3', t: 'v2.tour.s3', go: 'now' },
  { k: 's19', t: 'v2.tour.s19', go: 'now', at: '.nowweek' },
  { k: 's4', t: 'v2.tour.s4', go: 'now', at: '.nowpick' },
  { k: 's5', t: 'v2.tour.s5', go: 'now', run: lamp, at: '.nowacts' },
  { k: 's6', t: 'v2.tour.s6', go: 'now', at: '.nowacts' },
  { k: 's20', t: 'v2.tour.s20', go: 'now', run: openMailbox },
  { k: 's21', t: 'v2.tour.s21', go: 'now', run: walkPane('reach'), at: '#budname' },
  { k: 's7', t: 'v2.tour.s7', go: 'plan' },
  { k: 's8', t: 'v2.tour.s8', go: 'plan', run: () => openPlusSheet() },
  { k: 's9', t: 'v2.tour.s9', go: 'plan', run: openGoalSheet },
  { k: 's10', t: 'v2.tour.s10', go: 'plan', run: openTeamSheet },
  { k: 's22', t: 'v2.tour.s22', go: 'plan', run: openBooks },
  { k: 's26', t: 'v2.tour.s26', go: 'plan', run: openBooks, at: '#bookssheet .rev-field' },
  { k: 's11', t: 'v2.tour.s11', go: 'plan', run: openWeekSheet },
  { k: 's24', t: 'v2.tour.s24b', go: 'plan', run: openCalendarSheet, at: '#calsheet .section-h' },
  { k: 's23', t: 'v2.tour.s23', go: 'plan', run: openIcsImport },
  { k: 's35', t: 'v2.tour.s35b', go: 'plan', run: openPlanMore, at: '#importbtn' },
  { k: 's12', t: 'v2.tour.s12', go: 'plan', run: openSemesterSheet },
  { k: 's13', t: 'v2.tour.s13', go: 'tasks', at: '.rt-row' },
  { k: 's14', t: 'v2.tour.s14', go: 'progress' },
  { k: 's15', t: 'v2.tour.s15', go: 'progress', run: () => openShop() },
  { k: 's16', t: 'v2.tour.s16', go: 'progress', at: '.room' },
  { k: 's28', t: 'v2.tour.s28', go: 'now', at: '#nowreason' },
  { k: 's29', t: 'v2.tour.s29b', go: 'now', run: walkPane('wellbeing'), at: '#setsheet .seg' },
  { k: 's30', t: 'v2.tour.s30', go: 'now', at: '.rescueregion' },
  { k: 's31', t: 'v2.tour.s31', go: 'now', run: walkSession },
  { k: 's32', t: 'v2.tour.s32', go: 'now', run: walkMini, at: '#sessmini' },
  { k: 's33', t: 'v2.tour.s33', go: 'now', run: walkFive, at: '.five' },
  { k: 's34', t: 'v2.tour.s34', go: 'now', run: walkPane('look'), at: '#setsheet [data-click=setRewardsHidden]' },
  { k: 's27', t: 'v2.tour.s27', go: 'now', run: walkPane('layout'), at: '#setsheet .setlist' },
  { k: 's37', t: 'v2.tour.s37', go: 'now', run: walkPane('you'), at: '#locfield' },
  { k: 's38', t: 'v2.tour.s38', go: 'now', run: walkPane('devices') },
  { k: 's17', t: 'v2.tour.s17', go: 'now', run: openSettings },
  { k: 's25', t: 'v2.tour.s25', go: 'now', run: walkPane('anywhere'), at: '#setsheet .capture-steps' },
  { k: 's18', t: 'v2.tour.s18', go: 'now' },
  { k: 's39', t: 'v2.tour.s39', go: 'now', run: walkSteps, at: '#tactsheet [id^=steps-]' },
  { k: 's40', t: 'v2.tour.s40b', go: 'plan', run: () => openDayView(), at: '#dvfield' },
  { k: 's41', t: 'v2.tour.s41', go: 'now', run: walkSession, at: '#sessbar' },
  { k: 's42', t: 'v2.tour.s42', go: 'plan', run: openWeekPlan, at: '#wkbody' },
  { k: 's43', t: 'v2.tour.s43', go: 'now', run: openCmdk, at: '#cmdkin', there: computer },
  { k: 's44', t: 'v2.tour.s44', go: 'now', at: '.nowcalm' },
  { k: 's45', t: 'v2.tour.s45', go: 'now', run: walkPane('wellbeing'), at: '#setsheet [data-click=setWbLog]' },
  { k: 's46', t: 'v2.tour.s46b', go: 'now', run: walkPane('reach') },
];

/**
 * The const assertion keeps each id as a literal type. Without it ChapterId would widen to any
 * string.
 */
const CHAPTERS = [
  { id: 'basics', steps: 's1 s2 s3 s19 s4 s5 s6' },
  { id: 'plan', steps: 's7 s8 s9 s10 s22 s26 s11 s13' },
  { id: 'calendars', steps: 's24 s23 s35 s12' },
  { id: 'together', steps: 's20 s21' },
  { id: 'progress', steps: 's14 s15 s16' },
  { id: 'day', steps: 's28 s29 s30 s31 s32 s33' },
  { id: 'look', steps: 's34 s27 s37 s38' },
  { id: 'settings', steps: 's17 s25 s18' },
  { id: 'tools', steps: 's39 s40 s41 s42 s43 s44 s45 s46' },
] as const;
/**
 * Taken from the table, so a new chapter there is a valid id at once.
 */
export type ChapterId = (typeof CHAPTERS)[number]['id'];

/**
 * Split at single spaces: 's20 s21' becomes two keys.
 */
export const WALK_CHAPTERS: readonly { id: ChapterId; steps: readonly string[] }[] = CHAPTERS.map(
  ({ id, steps }) => ({ id, steps: steps.split(' ') }),
);

/**
 * Takes anything, as the name comes from the address of the page. With no name there it gets
 * undefined and answers false.
 */
export const isChapter = (id: unknown): id is ChapterId => CHAPTERS.some((chapter) => chapter.id === id);

/** The steps of a chapter, or all of them, in their order. */
export function walkList(chapter: ChapterId | ''): WalkStep[] {
  // The empty string finds no chapter, which leaves this undefined and lets every key through.
  const only = WALK_CHAPTERS.find(({ id }) => id === chapter)?.steps;
  // For 'tools' on a computer this gives eight steps. On another device s43 drops out and seven
  // are left.
  return WALK_STEPS.filter(({ k, there }) => (!only || only.includes(k)) && (!there || there()));
}
