// Starting is one tap, pausing a long press: the urge to stop mostly passes while the button is held. A reason is
// offered and never asked for. Going on is always one tap.

import { board } from '../base/board.ts';
import { secondsWord } from '../base/lengths.ts';
import { EVENT, esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { type TextKey, t } from '../base/words.ts';
import { PAUSES_MAX, type PauseEntry } from '../core/records/history.ts';
import { persistSess, type RunningSession, sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { choiceField } from '../frame/choice.ts';
import { quietly } from '../frame/quietly.ts';
import { closeOverlay, mountSheet, openPanel, repaintSheet } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { noteAwake } from './awake.ts';
import { armTimer, tick } from './clock.ts';
import { cancelHold, holding, startHold } from './hold.ts';
import { renderSession } from './screen.ts';
import { tellDevicesPaused } from './shared.ts';
import { standDown, standUp } from './stand.ts';

const HOLD_PAUSE_SEC = 15;
const HOLD_CHOICES = [15, 30, 60, 90, 120] as const;

export const holdPauseSec = (): number =>
  HOLD_CHOICES.find((choice) => choice === S.holdSec) ?? HOLD_PAUSE_SEC;

/** What is logged stays in these words, whatever language the buttons speak: one reason is one word. */
const PAUSE_REASONS: readonly { word: string; label: TextKey }[] = [
  { word: 'Need a real break', label: 'v2.pauseReason.break' },
  { word: 'Something urgent', label: 'v2.pauseReason.urgent' },
  { word: 'Drifted off it', label: 'v2.pauseReason2.drifted' },
  { word: "Just don't want to", label: 'v2.pauseReason2.dontWant' },
];

const NOTE_MAX = 120;
let pauseReason: string | null = null;
let pauseNote = '';

const cardHTML =
  (): Markup => html`<span class="grab"></span><h2 id="pauset">${esc(t('v2.pauseAsk2.title'))}</h2>
  <p>${esc(t('v2.pauseAsk2.body'))}</p>
  <div class="chips" role="group" aria-labelledby="pauset">${PAUSE_REASONS.map(
    ({ word, label }, i) =>
      html`<button type="button" class="chip" aria-pressed="${esc(String(word === pauseReason))}" ${press('pickReason', i)}>${esc(t(label))}</button>`,
  )}</div>
  <div class="field"><label for="pausenote">${esc(t('v2.pauseAsk.other'))}</label><input class="input" id="pausenote" maxlength="${NOTE_MAX}" autocomplete="off" placeholder="${esc(t('v2.pauseAsk2.otherHint'))}" ${on('input', 'typeReason', VALUE)}></div>
  <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('keepGoing')}>${esc(t('buttons.keepGoing'))}</button>
  <button type="button" class="btn btn--secondary btn--full hold" id="holdbtn" ${on('pointerdown', 'holdToPause', EVENT)} ${on('keydown', 'holdToPause', EVENT)} ${on('click', 'holdToPause', EVENT)} aria-describedby="holdfor">${esc(t('buttons.holdToPause'))}<span class="hold-left num" aria-hidden="true"></span></button><span id="holdfor" hidden>${esc(secondsWord(holdPauseSec()))}</span></div>`;

/** Asks before a pause; on a paused session it simply goes on. */
export function askPause(): void {
  if (openPanel('pause')) return;
  if (!sess || sess.paused) {
    togglePause();
    return;
  }
  pauseReason = null;
  pauseNote = '';
  mountSheet(
    'pause',
    () =>
      html`<section class="sheet deep ask" id="pausecard" aria-labelledby="pauset">${cardHTML()}</section>`,
    // Only its own buttons answer it.
    { onDismiss: () => undefined },
  );
}

/** Picking the reason that is picked already takes it back. */
export function pickReason(index: number): void {
  const word = PAUSE_REASONS[index]?.word ?? null;
  pauseReason = word === pauseReason ? null : word;
  repaintSheet('pause', () => cardHTML());
}

export function typeReason(text: string): void {
  pauseNote = text.slice(0, NOTE_MAX);
}

let keyed = false;

/** A screen reader presses a button without holding it: the wait then runs by itself, and a second press ends it. */
function pressedUnheld(event: MouseEvent): void {
  // The end of a press by finger, mouse or keyboard, which was a hold.
  if (event.detail > 0 || keyed) return;
  if (holding()) {
    cancelHold();
    toast(t('messages.goodCall'));
    return;
  }
  startHold('holdbtn', holdPauseSec(), confirmPause, true);
  toast(t('v2.pauseAsk2.waits', { time: secondsWord(holdPauseSec()) }), 5000);
}

export function holdToPause(event: Event): void {
  if (event.type === 'click') {
    pressedUnheld(event as MouseEvent);
    return;
  }
  if (event instanceof KeyboardEvent) {
    if (event.key !== ' ' && event.key !== 'Enter') return;
    event.preventDefault();
    if (event.repeat) return;
    keyed = true;
    window.addEventListener('keyup', () => setTimeout(() => (keyed = false)), { once: true });
  } else event.preventDefault();
  startHold('holdbtn', holdPauseSec(), confirmPause);
}

function answered(entry: Omit<PauseEntry, 'at'>): void {
  S.pauses = [...S.pauses, { at: Date.now(), ...entry }].slice(-PAUSES_MAX);
  save();
  cancelHold();
  closeOverlay('pause');
}

export function keepGoing(): void {
  if (!openPanel('pause')) return;
  answered({ reason: pauseReason, resumed: true });
  quietly(() => board.track?.('pause_prompt', { outcome: 'kept_going', typed: false }));
  board.haptic?.(12);
  toast(t('messages.goodCall'));
}

/** Held to the end. By then the session may have been paused or ended elsewhere. */
function confirmPause(): void {
  if (!sess || sess.paused || !openPanel('pause')) return;
  const note = pauseReason ? '' : pauseNote.trim();
  answered({ reason: pauseReason ?? (note ? 'Other' : null), resumed: false, ...(note && { note }) });
  quietly(() => board.track?.('pause_prompt', { outcome: 'paused', typed: !!note }));
  togglePause();
}

/** After every change of the pause: everything that shows it, and what the device does meanwhile. */
function pauseChanged(): void {
  if (sess?.paused) standDown();
  else standUp();
}

function repaint(): void {
  if (document.getElementById('sessroot')) renderSession();
  quietly(() => board.paintSessMini?.());
  tick();
  armTimer();
}

/** Pauses, or goes on. Everybody is told, nobody is asked. */
export function togglePause(): void {
  if (!sess) return;
  noteAwake();
  const now = Date.now();
  if (sess.paused) sess.pausedMs += Math.max(0, now - (sess.pauseStart ?? now));
  sess.paused = !sess.paused;
  sess.pauseStart = sess.paused ? now : null;
  // Known to the other tabs with the pause itself.
  sess.untold = true;
  persistSess();
  const { paused } = sess;
  quietly(() => board.tellBuddiesPaused?.(paused));
  void tellDevicesPaused();
  pauseChanged();
  repaint();
}

type PauseState = Pick<RunningSession, 'startTs' | 'paused' | 'pausedMs'> & { pausedAt?: unknown };

/** Takes over what another device of the person did. True when that changed anything here. */
export function followDevicePause(theirs: Partial<PauseState> | null | undefined): boolean {
  if (!sess || !theirs || Number(theirs.startTs) !== sess.startTs) return false;
  const paused = theirs.paused === true;
  const banked = Math.max(0, Number(theirs.pausedMs) || 0);
  if (paused === sess.paused && banked === sess.pausedMs) return false;
  const turned = paused !== sess.paused;
  noteAwake();
  sess.paused = paused;
  sess.pausedMs = banked;
  const at = Number(theirs.pausedAt);
  sess.pauseStart = !paused ? null : at ? at - (sess.clockMs ?? 0) : Date.now();
  persistSess();
  if (turned) {
    // The question has been answered elsewhere.
    cancelHold();
    closeOverlay('pause');
    pauseChanged();
  }
  repaint();
  return true;
}

/* The length of the hold, in Settings */

export function setHoldSec(value: number): void {
  S.holdSec = HOLD_CHOICES.find((choice) => choice === Number(value)) ?? HOLD_PAUSE_SEC;
  save();
  board.refreshSettings?.();
}

export const holdSettingsHTML = (): Markup =>
  choiceField(
    t('v2.pauseAsk.holdLabel'),
    HOLD_CHOICES.map((choice) => [choice, secondsWord(choice)] as const),
    holdPauseSec(),
    (choice) => press('setHoldSec', choice),
    t('v2.pauseAsk.holdNote'),
  );
