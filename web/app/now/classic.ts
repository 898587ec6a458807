// Now without its harbour: a greeting, the one task with all that is known of it, and what comes after.
import { board } from '../base/board.ts';
import { todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { fmtHm, minutesText } from '../base/lengths.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { dayText, numberText, plural, t, uiLocale } from '../base/words.ts';
import { S } from '../core/state.ts';
import { catLabel, type TaskRecord } from '../core/task.ts';
import { dayButton } from '../day/day-button.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { activeMultipliers } from '../rewards/pay.ts';
import { blockProgress, howLong, isTimed } from '../tasks/measures.ts';
import { blockingEdge, nextTask, rankedQueue } from '../tasks/queue.ts';
import { fmtDue, whyNow } from '../tasks/when.ts';
import { nowContext } from './context.ts';
import { greeting } from './greet.ts';
import { modeNote, uiMode } from './mode.ts';
import { nothingFitsHTML } from './pick.ts';
import { cutoffHTML, facts } from './rows.ts';

/**
 * The link given as `actions` is drawn here only while the queue has tasks. With nothing queued
 * and no session, emptyHTML() draws it itself, so it never stands on the page twice.
 */
function nowHead(actions?: Markup): Markup {
  const day = new Date().toLocaleDateString(uiLocale(), { weekday: 'long', day: 'numeric', month: 'long' });
  return html`${screenHead(greeting())}<p class="region-aside">${esc(day)}</p>${dayButton(true)}${actions}`;
}

/**
 * A sitting may have another length than these. At 40 minutes, say, startHTML() shows all three
 * buttons and none is pressed.
 */
const LENGTHS = [25, 50, 90] as const;

/** Minutes of the sitting that the card speaks of. */
const lengthOf = (task: TaskRecord) => (task.blockMin ? S.blockCfg.len : howLong(task).sitting);

/**
 * Two pieces of plain text, not yet escaped: factsHTML() does that. The order of the checks
 * counts: a check-in has no length, so it is settled before block time and sessions are looked at.
 */
function sizeOf(task: TaskRecord): string[] {
  if (task.checkin) {
    const day = dayText(task.day ?? todayStr(), { day: 'numeric', month: 'short' });
    // filter() drops a missing name, so that the line is then the day alone, with no comma in
    // front.
    return [[task.planWith, day].filter(Boolean).join(', '), t('labels.oneMessage')];
  }
  if (task.blockMin)
    return [
      t('v2.classic.today', { time: fmtHm(task.blockMin) }),
      t('v2.classic.rhythm', { len: S.blockCfg.len, rest: S.blockCfg.shortBreak }),
    ];
  // A task without a count has one session to go. With 3 left the count is told; with 1 left of 4
  // it is the final one; with 1 left and a total of 1, or none, it is simply the one session.
  const left = task.sessionsLeft ?? 1;
  return [
    `${howLong(task).sitting} ${t('labels.minSession')}`,
    left > 1
      ? t('v2.classic.left', { count: left })
      : t((task.sessionsTotal ?? 1) > 1 ? 'v2.classic.final' : 'v2.classic.one'),
  ];
}

/**
 * The texts of sizeOf() hold what the person typed, such as the name in `planWith`, so they are
 * escaped here. What cutoffHTML() gives goes in as it is.
 */
const factsHTML = (task: TaskRecord): Markup =>
  html`<p class="row-meta">${facts([...sizeOf(task).map(esc), cutoffHTML(task)])}</p>`;

/**
 * Only a task that blockProgress() has an answer for gets the bar. nextUpHTML() takes the time
 * still to go from the same place, so the card and the rows agree.
 */
function progressHTML(task: TaskRecord): Markup {
  const share = blockProgress(task);
  return share
    ? html`<p class="today"><span>${esc(t('v2.classic.done', { time: fmtHm(share.done) }))}</span><span class="region-aside">${esc(t('v2.classic.toGo', { time: fmtHm(share.left) }))}</span></p><span class="bar"><span style="inline-size: ${share.pct}%"></span></span>`
    : NONE;
}

/**
 * Said only when both hold: the deadline is near and more than one session is left. With a single
 * session, or no count at all, there is nothing to spread, and the card leaves it out.
 */
function forwardHTML(task: TaskRecord): Markup {
  const due = fmtDue(task.deadline);
  const left = task.sessionsLeft ?? 1;
  return due?.near && left > 1
    ? html`<p class="route"><b>${esc(due.txt)}.</b> ${esc(t('v2.classic.forward', { count: left }))}</p>`
    : NONE;
}

/**
 * Reckoned for the very length that startHTML() marks as pressed, since both ask lengthOf(). An
 * empty list takes the whole row away, the × figure with it.
 */
function multipliersHTML(task: TaskRecord): Markup {
  if (rewardsHidden()) return NONE;
  const { list, mul } = activeMultipliers(lengthOf(task), task);
  return list.length
    ? html`<p class="chips">${list.map((m) => html`<span class="chip">${esc(`${m.label} · ${m.why}`)}</span>`)}<span class="chip on num">×${esc(numberText(mul))}</span></p>`
    : NONE;
}

function startHTML(task: TaskRecord): Markup {
  const current = lengthOf(task);
  const lengths = LENGTHS.map((len) => {
    // For a task with block time `current` is the length from the person's block settings, not its
    // own: with 50 set there, the button for 50 is the pressed one.
    const on = len === current;
    // aria-pressed needs the word "false" written out: without the attribute a screen reader would
    // not know the button as one that can be pressed in.
    return html`<button type="button" class="${on && ('on' as Markup)}" aria-pressed="${esc(String(on))}" ${press('setLen', len)}>${esc(minutesText(len))}</button>`;
  });
  return html`<button type="button" class="btn btn--primary btn--full" ${press('beginNow')}>${icon('play', { fill: true })}${esc(t('buttons.start'))}</button>
    ${multipliersHTML(task)}<div class="seg" role="group" aria-label="${esc(t('v2.classic.length'))}">${lengths}</div>`;
}

/** What somebody else was to have ready is asked about: it has no length. */
const askHTML = (): Markup =>
  html`<button type="button" class="btn btn--primary btn--full" ${press('beginNow')}>${esc(t('team.hasItArrived'))}</button>`;

/**
 * None of the card's buttons is given the task's id; it stands in `data-id` on the section alone.
 * A check-in gets one question in place of Start, without multipliers or lengths, yet its button
 * presses the same `beginNow`.
 */
function leadHTML(task: TaskRecord): Markup {
  const kind = task.checkin ? t('v2.session.waitingOnSomeone') : catLabel(task.cat);
  return html`<section class="region card nowpick nowsug" data-id="${esc(task.id)}"><p class="region-aside">${esc(`${kind} · ${t('v2.classic.now', { why: whyNow(task) })}`)}</p>
    <h2 class="screen-title">${esc(task.name)}</h2>${factsHTML(task)}${progressHTML(task)}${forwardHTML(task)}
    ${task.checkin ? askHTML() : startHTML(task)}
    <div class="pair"><button type="button" class="btn btn--tertiary" ${press('moveIt')}>${esc(t('buttons.notNowMoveIt'))}</button><button type="button" class="btn btn--tertiary" ${press('sailNow')}>${esc(t('buttons.somethingElseSailNow'))}</button></div></section>`;
}

/** The rows behind the lead. */
function nextUpHTML(list: readonly TaskRecord[]): Markup {
  // The first that applies gives the size: waiting for a check-in, time to go for block time, the
  // count when several sessions are left, else the minutes of one sitting. So 3 left reads as
  // three sessions, and 1 left as its minutes.
  return html`${list.map((task) => {
    const share = blockProgress(task);
    const left = task.sessionsLeft ?? 1;
    const size = task.checkin
      ? t('v2.classic.waiting')
      : share
        ? t('v2.classic.toGo', { time: fmtHm(share.left) })
        : left > 1
          ? plural('v2.insights.sessionsN', left)
          : t('v2.classic.min', { min: howLong(task).sitting });
    const at = isTimed(task) && esc(t('v2.why.at', { time: String(task.at) }));
    return html`<div class="row"><span class="row-main"><span class="row-name">${esc(task.name)}</span><span class="row-meta">${facts([esc(catLabel(task.cat)), at, esc(size), cutoffHTML(task)])}</span></span></div>`;
  })}`;
}

const emptyHTML =
  (): Markup => html`<section class="nowacts"><button type="button" class="btn btn--primary btn--full" ${press('sailNow')}>${icon('sailboat', { size: 22, fill: true })}${esc(t('buttons.sailNow'))}</button><p class="fnote">${esc(t('help.sailNowStartsStraightAway'))}</p>${board.sailWithLink?.()}</section>
  <div class="empty"><h2 class="section-h">${esc(t('now.nothingQueuedYet'))}</h2><p>${esc(t('now.nothingQueuedBody'))}</p><button type="button" class="btn btn--secondary" ${press('openPlanner')}>${esc(t('buttons.tellTolvek'))}</button><button type="button" class="btn btn--tertiary" ${press('openSheet')}>${esc(t('buttons.addSomethingYourself'))}</button></div>`;

/** `cards` draws what this screen shares with the harbour's; `session` stands in place of the task while one runs. */
export function classicNowHTML(cards: (...ids: string[]) => Markup, session: Markup): Markup {
  // With a session there is no lead, so nothing is taken out of the queue for the list below.
  const queue = rankedQueue();
  // The card shows what its Start would start.
  const lead = session ? null : nextTask();
  // Looked up only without a lead. While a session runs the result goes unused, because `session`
  // comes first in `main`.
  const edge = lead ? null : blockingEdge(queue);
  const exam = uiMode() === 'exam';
  // Compared by identity: nextTask() must give the same object that stands in the queue, or the
  // lead would be listed again below its card. The cut comes after the filter, so the lead uses up
  // none of the three places, or of the one in exam mode.
  const next = queue.filter((task) => task !== lead).slice(0, exam ? 1 : 3);
  // A running session keeps the usual page, even with nothing else queued.
  const empty = !queue.length && !session;
  const main = empty
    ? emptyHTML()
    : html`${session || (lead ? leadHTML(lead) : edge && nothingFitsHTML(edge))}${region(t('v2.classic.nextUp'), nextUpHTML(next))}`;
  // Drawn once and placed once: above the greeting when there is something to do, below it on the
  // empty page.
  const offline = cards('offline');
  return html`${!empty && offline}${cards('together', 'twin', 'live')}${nowHead(queue.length ? board.sailWithLink?.() : undefined)}
    ${empty && offline}${modeNote()}${cards('rescue', 'setup', 'analytics')}${page(main, nowContext(exam, false))}`;
}
