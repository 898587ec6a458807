// The running session's clock: what it shows, what is left until the next fixed thing, and the timer behind both.
import { board } from '../base/board.ts';
import { esc, html, type Markup } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { lockCardPosition, lockCardShows } from '../sound/lock-card.ts';
import { findTask } from '../tasks/measures.ts';
import { HIDDEN_BEAT_MS, noteAwake } from './awake.ts';
import { clockInDoubt, followClock } from './clock-set.ts';
import { edgeText } from './edge.ts';
import { owedBreak, recommendBreak } from './owed.ts';

/** Twice a second, so that no second is skipped. */
const BEAT_MS = 500;
const CARD_MS = 1000;

const two = (n: number) => String(n).padStart(2, '0');

const minSec = (sec: number): string => `${two(Math.floor(sec / 60))}:${two(sec % 60)}`;

/** A clock that counts. Its minutes go on past the hour. */
export function countText(seconds: number): string {
  return minSec(Math.max(0, Math.round(seconds)));
}

/** The length that it counts towards, with hours once there are any. */
export function sessClockOf(seconds: unknown): string {
  const sec = Math.max(0, Math.round(Number(seconds) || 0));
  const hours = Math.floor(sec / 3600);
  return hours ? `${hours}:${minSec(sec % 3600)}` : minSec(sec);
}

/** What the clock shows: the time left, the time over, or the time worked when there is no planned end. */
export function miniTime(): string {
  if (!sess) return '';
  const worked = elapsedSec();
  if (sess.openEnded) return countText(worked);
  const over = worked - sess.plannedSec;
  return over >= 0 ? `+${countText(over)}` : countText(-over);
}

/** Whole minutes that the session still has, at least one: what reminders and the host's focus mode are told. */
export const minutesLeft = (): number =>
  sess ? Math.max(1, Math.round((sess.plannedSec - elapsedSec()) / 60)) : 1;

/** The same as it is said, down to none. */
export const minutesShown = (): number =>
  sess ? Math.max(0, Math.round((sess.plannedSec - elapsedSec()) / 60)) : 0;

const timeLeftText = (): string => t('v2.window.minLeft', { count: minutesShown() });

/** How much of the planned time is left; nothing when there is no planned end. */
export const shareLeft = (): number => {
  const planned = sess?.plannedSec ?? 0;
  return planned > 0 && !sess?.openEnded ? Math.min(1, Math.max(0, 1 - elapsedSec() / planned)) : 0;
};

/** Time made visible: a bar that shrinks, and the next fixed thing. */
export function sessTimeVisHTML(): Markup {
  const left = shareLeft();
  const bar =
    !sess?.openEnded &&
    html`<div class="bar" id="sessbar" role="progressbar" aria-label="${esc(t('v2.timevis.left'))}" aria-valuemin="0" aria-valuemax="100" aria-valuenow="${Math.round(left * 100)}" aria-valuetext="${esc(timeLeftText())}"><span style="inline-size: ${esc((left * 100).toFixed(2))}%"></span></div>`;
  const text = edgeText();
  return html`${bar}<p class="fnote" id="sessedge"${!text && (' hidden' as Markup)}>${esc(text)}</p>`;
}

function write(id: string, text: string): void {
  const el = document.getElementById(id);
  if (el && el.textContent !== text) el.textContent = text;
}

/** Paints the clock wherever it shows. */
export function tick(): void {
  if (!sess) return;
  followClock();
  if (clockInDoubt) return;
  noteAwake();
  if (!sess.openEnded && !sess.overtime && elapsedSec() >= sess.plannedSec) enterOvertime();
  lockCardPosition();
  const time = miniTime();
  write('timer', time);
  document.getElementById('timer')?.style.setProperty('--signs', String(time.length));
  write('sessminitime', time);
  if (!document.getElementById('sessroot')) return;
  const left = shareLeft();
  const bar = document.getElementById('sessbar');
  bar?.setAttribute('aria-valuenow', String(Math.round(left * 100)));
  bar?.setAttribute('aria-valuetext', timeLeftText());
  (bar?.firstElementChild as HTMLElement | null)?.style.setProperty(
    'inline-size',
    `${(left * 100).toFixed(2)}%`,
  );
  document.getElementById('ringfg')?.setAttribute('stroke-dashoffset', String(left));
  const until = edgeText();
  write('sessedge', until);
  document.getElementById('sessedge')?.toggleAttribute('hidden', !until);
  board.lookForDose?.();
}

/** The planned length is a target: the session goes on until the person ends it, and a break is owed from here. */
function enterOvertime(): void {
  if (!sess || sess.overtime) return;
  sess.overtime = true;
  // On whichever tab or device that is first seen. By the next one the break may have been taken.
  if (S.flags.breakFor !== sess.startTs) {
    S.flags.breakFor = sess.startTs;
    const target = Math.round(sess.plannedSec / 60);
    const task = findTask(sess.taskId);
    if (!S.pendingBreak) owedBreak(recommendBreak(target, task), 'during_active_task', sess.taskId, target);
    save();
  }
  quietly(() => board.renderSession?.());
}

let timer: ReturnType<typeof setTimeout> | undefined;

export function stopTimer(): void {
  clearTimeout(timer);
  timer = undefined;
}

/**
 * Keeps the clock going. A hidden page wakes every second while the lock screen shows the session, else when the planned
 * time is over, and rarely besides: that it does says that the device is awake.
 */
export function armTimer(): void {
  stopTimer();
  if (!sess || sess.paused) return;
  const beat = () => {
    tick();
    armTimer();
  };
  if (!document.hidden) timer = setTimeout(beat, BEAT_MS);
  else if (lockCardShows()) timer = setTimeout(beat, CARD_MS);
  else {
    const left = sess.openEnded || sess.overtime ? HIDDEN_BEAT_MS : (sess.plannedSec - elapsedSec()) * 1000;
    timer = setTimeout(beat, Math.min(HIDDEN_BEAT_MS, Math.max(BEAT_MS, left)));
  }
}
