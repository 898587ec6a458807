// Beside the one thing to do: what is true of the day.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { workDay } from '../day/day-window.ts';
import { region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { cognitiveLoad, loadHTML } from '../tasks/load.ts';
import { isOpen } from '../tasks/measures.ts';
import { overloadNow } from '../wellbeing/overload.ts';
import { leftFull, modeNote, uiMode } from './mode.ts';

export const routinesHTML = (): Markup =>
  region(t('tasks.routines'), board.routinesStrip?.() ?? NONE, { cls: 'nowroutines' });

const loadRegion = (): Markup =>
  region(t('labels.todaysLoad'), loadHTML(!!modeNote()), {
    cls: 'loadregion',
    aside: t('v2.load.of', { load: cognitiveLoad().load }),
  });

/** There are no hours to lay while nothing is waiting, nor on a day off. */
const rescueHTML = (): Markup | undefined =>
  S.tasks.some(isOpen) && workDay(todayStr()) ? board.rescueRegionHTML?.() : NONE;

/** A day that is too full is only told so where no card asks about it: when nothing in it can wait. */
const loadShows = (exam: boolean): boolean =>
  !exam && workDay(todayStr()) && !(uiMode() === 'heavy' && (leftFull() || overloadNow()));

/** In an exam run only the day itself. `routinesElsewhere`: they stand on the screen already. */
export const nowContext = (exam: boolean, routinesElsewhere: boolean): Markup =>
  html`${board.dayField?.()}${rescueHTML()}${part('load', loadShows(exam) ? loadRegion() : NONE)}${
    !exam &&
    html`${!routinesElsewhere && routinesHTML()}${uiMode() !== 'heavy' && board.challengeLoadHTML?.()}`
  }`;
