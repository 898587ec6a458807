// The Challenges screen: what runs, what comes, and what somebody is in.
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { coopOn } from '../core/flags.ts';
import { backWithin, pushWithin } from '../frame/history.ts';
import { modeBanner } from '../frame/lock.ts';
import { page, region, screenHead } from '../frame/page.ts';
import { part } from '../frame/paint.ts';
import { render } from '../frame/render.ts';
import { mainSlot } from '../frame/slot.ts';
import { TAB } from '../frame/tab.ts';
import { challengesHTML, chSummaryLine } from './detail.ts';
import { loadTogether } from './load.ts';
import type { ChallengeRecord } from './records.ts';
import { challenges, chOpen, findChallenge, sessionsFor, setOpen } from './state.ts';

/**
 * Draws the Challenges tab as a menu of rows, or as the detail of the one challenge whose id is in
 * chOpen. Opening, closing and history steps change that id through setOpen and then render, and
 * the markup reads it and the challenge list afresh. Opening compares with the old id before
 * setting the new one, so pressing what is already open pushes no second history entry. Closing
 * clears the id itself only when backWithin reports that it took no step back.
 */
export function chOpenOne(id: string): void {
  if (id !== chOpen) pushWithin(id);
  setOpen(id);
  render();
  window.scrollTo(0, 0);
  if (coopOn() && findChallenge(id)?.joined) void loadTogether(id);
}

export function chCloseOne(): void {
  if (backWithin()) return;
  setOpen(null);
  render();
}

/** A step through the history led to a screen, with this open in it or nothing. */
export function showWithin(tab: string, id: string): void {
  // The history says '' where chOpen has null, so both are compared as '' and `id || null` turns
  // it back. The id is set even while another tab is showing; only the painting waits for the
  // right tab.
  if (tab !== 'challenges' || (chOpen ?? '') === id) return;
  setOpen(id || null);
  if (TAB === tab) render();
}

function rowHTML(challenge: ChallengeRecord): Markup {
  const { id, title, joined } = challenge;
  // Only an explicit false counts as lost: with no sessions loaded, winnable is undefined and
  // nothing is said. Whatever is falsy here drops out of the line below, separator and all.
  const lost = joined && sessionsFor(id)?.winnable === false && t('v2.ch.notWinning');
  const line = [chSummaryLine(challenge), lost].filter(Boolean).join(' · ');
  return html`<li><button type="button" class="row chrow" ${press('chOpenOne', id)}><span class="row-main"><span class="row-name">${esc(title)}${joined && html` <span class="chbadge">${esc(t('v2.ch.inBadge'))}</span>`}</span><span class="row-meta">${esc(line)}</span></span><span class="row-end">${esc(t('v2.ch.open'))}</span>${icon('caret-down', { size: 18, cls: 'ic--right' })}</button></li>`;
}

const challengeMenuHTML = (list: readonly ChallengeRecord[] = challenges()): Markup =>
  html`<ul>${list.map(rowHTML)}</ul>`;

const group = (id: string, title: string, list: readonly ChallengeRecord[], open: boolean): Markup =>
  part(id, list.length ? region(title, challengeMenuHTML(list), { open, aside: String(list.length) }) : NONE);

/**
 * The counts overlap. With one running challenge joined, one running but not joined, and one
 * upcoming, it says 2 running, 1 coming up and 1 joined. Zero counts are left out, and the
 * fallback is used when all three are zero.
 */
function subtitle(): string {
  const all = challenges();
  const counts = [
    ['v2.ch.running', all.filter(({ upcoming }) => !upcoming).length],
    ['v2.ch.comingUp', all.filter(({ upcoming }) => upcoming).length],
    ['v2.ch.youAreIn', all.filter(({ joined }) => joined).length],
  ] as const;
  const said = counts.filter(([, count]) => count > 0).map(([key, count]) => t(key, { count }));
  return said.join(' · ') || t('v2.ch.nothingRunning');
}

/**
 * Running leaves out what is joined, but ahead doesn't, so a joined challenge that is still to
 * come stands in both groups. One's own group starts open. The running ones start open only
 * without it, and the coming ones only when both others are empty.
 */
function menu(): Markup {
  const mine = challenges().filter(({ joined }) => joined);
  const running = challenges().filter(({ joined, upcoming }) => !joined && !upcoming);
  const ahead = challenges().filter(({ upcoming }) => upcoming);
  const isIn = mine.length > 0;
  const others = html`${group('chrunning', t('v2.ch.runningNow'), running, !isIn)}${group('chahead', t('v2.ch.comingUpHead'), ahead, !isIn && !running.length)}`;
  const own = group('chmine', t('v2.ch.youAreInHead'), mine, true);
  // With nothing but one's own challenges, they take the page's first place instead of standing
  // beside two empty groups.
  return isIn && !running.length && !ahead.length ? page(own) : page(others, isIn ? own : undefined);
}

/**
 * The open id is looked up in the current list at each painting, so a challenge that has gone
 * gives way to the menu, or to the empty line, in the same pass.
 */
export function renderChallenges(): void {
  const all = challenges();
  const open = all.find(({ id }) => id === chOpen);
  // It has gone from the list.
  if (chOpen && !open) setOpen(null);
  const body = !all.length
    ? html`<p class="empty">${esc(t('challenges.noneRunning'))}</p>`
    : open
      ? page(challengesHTML(open))
      : menu();
  mainSlot().innerHTML = html`${modeBanner()}${screenHead(t('nav.challenges'), subtitle())}${board.offlineBanner?.()}${body}`;
}
