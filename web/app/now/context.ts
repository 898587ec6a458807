// Beside the one thing to do: what is true of the day.
import { board } from '../base/board.ts';
import { html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { cognitiveLoad, loadHTML } from '../tasks/load.ts';

export const routinesHTML = (): Markup =>
  region(t('tasks.routines'), board.routinesStrip?.() ?? NONE, { cls: 'nowroutines' });

const loadRegion = (): Markup =>
  region(t('labels.todaysLoad'), loadHTML(), {
    cls: 'loadregion',
    aside: t('v2.load.of', { load: cognitiveLoad().load }),
  });

/** In an exam run only the day itself. `routinesElsewhere`: they stand on the screen already. */
export const nowContext = (exam: boolean, routinesElsewhere: boolean): Markup =>
  html`${board.dayField?.()}${board.rescueRegionHTML?.()}${part('load', exam ? NONE : loadRegion())}${
    !exam && html`${!routinesElsewhere && routinesHTML()}${board.challengeLoadHTML?.()}`
  }`;
