// The Now screen: what to do right now. It composes what many rooms have to say, in one order.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { calmOn } from '../core/calm.ts';
import { harbourOn, momentumOn, redesignOn } from '../core/flags.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { isVoyage } from '../core/task.ts';
import { dayButton } from '../day/day-button.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { focusBusy } from '../frame/busy.ts';
import { helpMark } from '../frame/help-mark.ts';
import { page, region } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { mainSlot } from '../frame/slot.ts';
import { sayAloud } from '../frame/toast.ts';
import {
  discoveryLine,
  ghostLabelText,
  ghostLineText,
  harbourCornerHTML,
  momentumLine,
  nowHeadline,
  seasonLine,
} from '../harbour/lines.ts';
import { harbourScene } from '../harbour/scene.ts';
import { nowWeekHTML } from '../progress/week-strip.ts';
import { laterAskHTML } from '../tasks/later-card.ts';
import { findTask, isOpen } from '../tasks/measures.ts';
import { blockingEdge, nextTask, rankedQueue } from '../tasks/queue.ts';
import { fixedNowHTML, fixedOnNow, joinOnNow, meetNowHTML } from '../week/now-card.ts';
import { medDue } from '../wellbeing/doses.ts';
import { comebackHTML } from './comeback.ts';
import { nowContext, routinesHTML } from './context.ts';
import { modeNote, uiMode } from './mode.ts';
import { nothingFitsHTML, nowFirstHTML, nowPickHTML } from './pick.ts';
import { nowRowsHTML } from './rows.ts';
import { nowChipsHTML } from './standing.ts';

/** What the whole screen turns on, worked out once for each painting. */
interface Moment {
  /** A session runs, here or on another device. */
  busy: boolean;
  /** Something that is due holds the screen until it is answered. */
  hold: Markup;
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

/** What nothing fits before, when that is so. */
const blocked = () => (nextTask() ? null : blockingEdge(rankedQueue()));

function suggestionHTML({ busy, hold }: Moment): Markup {
  if (busy) return nowFocusHTML();
  if (hold) return hold;
  if (fixedOnNow()) return NONE;
  const task = nextTask();
  if (task) return redesignOn() ? nowPickHTML(task) : nowFirstHTML(task);
  const edge = blocked();
  if (edge) return nothingFitsHTML(edge);
  // What waits for a later day is no reason to say anything.
  return S.tasks.some(isOpen) ? NONE : html`<p class="nowsug">${esc(t('v2.now.emptyPlus'))}</p>`;
}

/** The next fixed thing, unless what holds the screen comes first. */
const edgeHTML = ({ busy, hold }: Moment): Markup | undefined =>
  busy || hold || fixedOnNow() ? NONE : board.nowEdgeHTML?.();

const lineHTML = (): Markup =>
  html`<div class="nowline"><h1>${nowHeadline()}</h1>${nowChipsHTML()}${helpMark()}</div>`;

function sailHTML({ busy, hold }: Moment): Markup {
  if (busy || hold) return NONE;
  return html`<section class="nowacts"><button type="button" class="btn ${(joinOnNow() ? 'btn--secondary' : 'btn--primary') as Markup} btn--full" aria-describedby="sailnote" ${press('sailNow')}>${icon('sailboat', { size: 22, fill: true })}${esc(t('buttons.sailNow'))}</button><p class="vh" id="sailnote">${esc(t('help.sailNowStartsStraightAway'))}</p>${board.sailWithLink?.()}${board.calmButtonHTML?.()}</section>`;
}

const picture = (): Markup => harbourScene({ crop: 'hero', ghostLabel: ghostLabelText() });

/** The picture in words, for those who don't see it. */
function harbourInWords(): Markup {
  if (rewardsHidden()) return NONE;
  const lines = [
    seasonLine(),
    momentumOn() && momentumLine(),
    esc(ghostLineText()),
    esc(discoveryLine()),
  ].filter(Boolean);
  return html`<h2 class="vh">${esc(t('v2.progressScreen.harbour'))}</h2>${lines.map((line) => html`<p class="vh">${line}</p>`)}`;
}

/** What follows the suggestion, where the screen lists it. */
function comingNextHTML({ busy }: Moment): Markup {
  if (redesignOn() || busy) return NONE;
  const first = nextTask();
  if (!first) return NONE;
  const next = rankedQueue().filter((task) => task !== first);
  const rows = nowRowsHTML(next.slice(0, uiMode() === 'exam' ? 1 : 4), {});
  return region(t('v2.now.comingNext'), rows, { cls: 'nowq nowq--next' });
}

function contextHTML(now: Moment): Markup {
  const exam = uiMode() === 'exam';
  const main = html`${!exam && routinesHTML()}${comingNextHTML(now)}`;
  const side = html`${modeNote()}${dayButton(true)}${nowContext(exam, true)}`;
  // One column when there is nothing for a second.
  return main ? page(main, side) : side && page(side);
}

/** Top to bottom. A card whose room doesn't stand, or that has nothing to say, leaves no trace. */
const CARDS: readonly [id: string, draw: (now: Moment) => Markup | undefined][] = [
  ['hero', picture],
  ['corner', harbourCornerHTML],
  ['offline', () => board.offlineBanner?.()],
  ['together', () => board.togetherAlerts?.()],
  ['twin', () => board.twinBanner?.()],
  ['live', () => board.liveBanner?.()],
  ['rescue', () => board.rescueBannerHTML?.()],
  ['setup', () => board.setupLaterHTML?.()],
  ['analytics', () => board.gaAskHTML?.()],
  ['wellbeing', () => board.wellbeingBannerHTML?.()],
  ['later', laterAskHTML],
  ['line', lineHTML],
  ['edge', edgeHTML],
  ['words', harbourInWords],
  ['fixed', () => fixedNowHTML()],
  ['meeting', meetNowHTML],
  ['suggest', suggestionHTML],
  ['week', nowWeekHTML],
  ['cycle', ({ busy }) => (busy ? NONE : board.cycleNowHTML?.())],
  ['sail', sailHTML],
  ['context', contextHTML],
];

/** Too much right now: the one thing, and nothing beside it. */
function calmHTML({ busy, hold }: Moment): Markup {
  const task = busy || hold ? null : nextTask();
  const one = busy ? nowFocusHTML() : hold || (task ? nowPickHTML(task) : NONE);
  return html`${board.calmLineHTML?.()}${part('suggest', one)}`;
}

/** These ask something. Above a dose that holds the screen nothing else does. */
const ASKING = ['together', 'rescue', 'setup', 'analytics', 'wellbeing', 'later'];

function cardsHTML(now: Moment, only?: readonly string[]): Markup {
  const silent = now.hold && medDue() ? ASKING : [];
  return html`${CARDS.filter(([id]) => !only || only.includes(id)).map(([id, draw]) =>
    part(id, silent.includes(id) ? NONE : (quietly(() => draw(now)) ?? NONE)),
  )}`;
}

/** The first painting is the first screen alone; what lies below it follows a frame later. */
const FIRST = CARDS.map(([id]) => id).slice(
  0,
  CARDS.findIndex(([id]) => id === 'week'),
);
let begun = false;
function begin(): boolean {
  if (begun) return false;
  begun = true;
  requestAnimationFrame(() => setTimeout(render));
  return true;
}

export function renderNow(): void {
  const first = begin() ? FIRST : undefined;
  const busy = focusBusy();
  const now: Moment = { busy, hold: (!busy && board.wbHoldHTML?.()) || NONE };
  const draw = () => {
    if (!harbourOn())
      return (
        board.classicNowHTML?.((...ids) => cardsHTML(now, ids), now.busy ? nowFocusHTML() : now.hold) ?? NONE
      );
    if (calmOn()) return calmHTML(now);
    return cardsHTML(now, first);
  };
  mainSlot().innerHTML = quietly(comebackHTML) || draw();
  quietly(sayAsked);
}

/** What Now asked when it was last drawn. */
let asked: readonly string[] = [];

/** A question that comes up by itself is seen. Whoever listens to the page is told, unless they just came or stand on it. */
function sayAsked(): void {
  const main = document.getElementById('main');
  // Beneath a session it waits, as what asks does.
  if (!main || main.inert) return;
  const cards = [...main.querySelectorAll('[data-wb], [data-hold]')];
  const question = (card: Element) => card.getAttribute('aria-label') ?? '';
  const news = cards.filter(
    (card) => !asked.includes(question(card)) && !card.contains(document.activeElement),
  );
  asked = cards.map(question);
  if (news.length && main.hasAttribute('data-repaint')) sayAloud(news.map(question).join('. '));
}
