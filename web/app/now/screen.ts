// The Now screen: what to do right now. It composes what many rooms have to say, in one order.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { isVoyage } from '../core/task.ts';
import { focusBusy } from '../frame/busy.ts';
import { modeBanner } from '../frame/lock.ts';
import { page } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { mainSlot } from '../frame/slot.ts';
import { ghostLabelText, harbourCornerHTML, nowHeadline } from '../harbour/lines.ts';
import { harbourScene } from '../harbour/scene.ts';
import { nowWeekHTML } from '../progress/week-strip.ts';
import { expandSession } from '../session/strip.ts';
import { dayButton } from '../tasks/day-sheet.ts';
import { laterAskHTML } from '../tasks/later.ts';
import { findTask, isOpen } from '../tasks/measures.ts';
import { blockingEdge, nextTask, rankedQueue } from '../tasks/queue.ts';
import { nothingFitsHTML, nothingQueuedHTML, nowPickHTML } from './pick.ts';

/** What the whole screen turns on, worked out once for each painting. */
interface Moment {
  /** A session runs, here or on another device. */
  busy: boolean;
  /** Something that is due holds the screen until it is answered. */
  hold: Markup;
}

/** Back to the session that runs here. */
export function backToSession(): void {
  expandSession();
}

/** While somebody works, the next thing waits. */
function nowFocusHTML(): Markup {
  const note = html`<p class="fnote">${esc(t('v2.now.focusNote'))}</p>`;
  if (!sess)
    return html`<section class="region card nowpick nowsug" data-session="elsewhere">${note}</section>`;
  const task = findTask(sess.taskId);
  const name = task?.name && !isVoyage(task) ? task.name : t('v2.now.focusUnnamed');
  return html`<section class="region card nowpick nowsug" data-session="here"><h2 class="section-h">${esc(t('v2.now.focusLabel'))}</h2><p class="row-name">${esc(name)}</p>${note}<button type="button" class="btn btn--primary btn--full" ${press('backToSession')}>${esc(t('v2.now.focusBack'))}</button></section>`;
}

function suggestionHTML({ busy, hold }: Moment): Markup {
  if (busy) return nowFocusHTML();
  if (hold) return hold;
  const task = nextTask();
  if (task) return nowPickHTML(task);
  const edge = blockingEdge(rankedQueue());
  return edge ? nothingFitsHTML(edge) : nothingQueuedHTML(S.tasks.some(isOpen));
}

/** Whether the plan holds, once something works that out. */
const lineHTML = (): Markup =>
  html`<div class="nowline"><h1>${nowHeadline()}</h1>${board.nowChipsHTML?.()}</div>`;

const sailHTML = ({ busy, hold }: Moment): Markup =>
  busy || hold
    ? NONE
    : html`<section class="nowacts"><button type="button" class="btn btn--primary btn--full" aria-describedby="sailnote" ${press('sailNow')}>${icon('sailboat', { size: 22, fill: true })}${esc(t('buttons.sailNow'))}</button><p class="vh" id="sailnote">${esc(t('help.sailNowStartsStraightAway'))}</p>${board.sailWithLink?.()}${board.calmButtonHTML?.()}</section>`;

const picture = (): Markup => harbourScene({ crop: 'hero', ghostLabel: ghostLabelText() });

const contextHTML = (): Markup =>
  page(
    html`${board.routinesStripHTML?.()}`,
    html`${board.modeNote?.()}${dayButton(true)}${board.nowContextHTML?.()}`,
  );

/** Top to bottom. A card whose room doesn't stand, or that has nothing to say, leaves no trace. */
const CARDS: readonly [id: string, draw: (now: Moment) => Markup | undefined][] = [
  ['hero', picture],
  ['corner', harbourCornerHTML],
  ['offline', () => board.offlineBanner?.()],
  ['together', () => board.togetherAlerts?.()],
  ['lock', modeBanner],
  ['twin', () => board.twinBanner?.()],
  ['live', () => board.liveBanner?.()],
  ['rescue', () => board.rescueBannerHTML?.()],
  ['setup', () => board.setupLaterHTML?.()],
  ['wellbeing', () => board.wellbeingBannerHTML?.()],
  ['later', laterAskHTML],
  ['line', lineHTML],
  ['edge', ({ busy, hold }) => (busy || hold ? NONE : board.nowEdgeHTML?.())],
  ['fixed', () => board.fixedNowHTML?.()],
  ['suggest', suggestionHTML],
  ['week', nowWeekHTML],
  ['cycle', ({ busy }) => (busy ? NONE : board.cycleNowHTML?.())],
  ['sail', sailHTML],
  ['context', contextHTML],
];

export function renderNow(): void {
  const comeback = quietly(() => board.comebackHTML?.());
  if (comeback) {
    mainSlot().innerHTML = comeback;
    return;
  }
  const now: Moment = { busy: focusBusy(), hold: board.wbHoldHTML?.() ?? NONE };
  const calm = board.calmOn?.();
  const cards = calm
    ? html`${board.calmLineHTML?.()}${part('suggest', suggestionHTML(now))}`
    : html`${CARDS.map(([id, draw]) => part(id, quietly(() => draw(now)) ?? NONE))}`;
  mainSlot().innerHTML = cards;
}
