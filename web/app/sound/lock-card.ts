// The running session on the phone's lock screen. Whatever plays media gets a card there: its title is the task, its
// bar the session's time. Without a sound a loop of silence can hold the card up, for those who chose so.
import { board } from '../base/board.ts';
import { esc, html, type Markup, NONE, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { elapsedSec, sess } from '../core/running.ts';
import { envById, envName } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { shownName, type TaskRecord } from '../core/task.ts';
import { quietly } from '../frame/quietly.ts';
import { findTask } from '../tasks/measures.ts';
import {
  noteSoundTaken,
  ourPause,
  pausedElsewhere,
  soundSession,
  soundWasTaken,
  takenAway,
} from './hand-over.ts';
import { envEl, envForTask, envPlaying, envUserPaused } from './playing.ts';
import { encodeWav } from './wav.ts';

const HOLDER_SECONDS = 2;
const HOLDER_VOLUME = 0.001;
/** A pause that comes with the phone taking the sound is known as one after this long. */
const HEARD_MS = 250;

const card = (): MediaSession | undefined => navigator.mediaSession;
const running = () => !!sess && !sess.paused;

let holderEl: HTMLAudioElement | null = null;
let soundHold = false;

/** A pause from the lock screen is being carried out: the sound is kept, so that the card stays. */
export const soundHeld = (): boolean => soundHold;

const lockCardOn = (): boolean => S.lockCard !== 'never';

/** The element the card hangs on. */
const lockSoundEl = (): HTMLAudioElement | null => (envPlaying && !envUserPaused ? envEl : holderEl);

/** Whether the phone shows the card now: only what plays has one. */
export const lockCardShows = (): boolean => !!card() && lockCardOn() && lockSoundEl()?.paused === false;

function fill(
  state: 'playing' | 'paused',
  words: { title: string; artist: string; album: string },
  skip: boolean,
): void {
  const media = card();
  if (!media) return;
  media.metadata = new MediaMetadata({
    ...words,
    artwork: [{ src: '/icon.png', sizes: '512x512', type: 'image/png' }],
  });
  media.playbackState = state;
  const handlers: Partial<Record<MediaSessionAction, MediaSessionActionHandler>> = {
    play: lockPlay,
    pause: lockPause,
    ...(skip && { nexttrack: () => void board.skipEnv?.() }),
  };
  // The sound is no recording: there is nothing to go back to, and nowhere to jump.
  const actions = [
    'play',
    'pause',
    'nexttrack',
    'previoustrack',
    'seekto',
    'seekforward',
    'seekbackward',
  ] as const;
  for (const action of actions) quietly(() => media.setActionHandler(action, handlers[action] ?? null));
}

const brand = () => globalThis.TOLVEK_BRAND?.get().name ?? '';

const nameOf = (task: TaskRecord | null | undefined) => shownName(task?.name ?? '');

/** The card of a sound. */
export function envMediaSession(id: string): void {
  const sound = envById(id);
  if (!card() || !lockCardOn() || !sound) return;
  const task = nameOf(envForTask());
  const name = envName(sound);
  const words = running()
    ? { title: task || name, artist: t('v2.session.miniLabel'), album: `${brand()}  ${name}` }
    : { title: name, artist: task || t('v2.lockback.session'), album: brand() };
  quietly(() => fill(envUserPaused ? 'paused' : 'playing', words, true));
  lockCardPosition();
}

/** The card of a session in silence. */
function sessionMediaSession(): void {
  if (!card() || !sess) return;
  const words = {
    title: nameOf(findTask(sess.taskId)) || t('v2.lockback.session'),
    artist: t(sess.paused ? 'v2.pip.paused' : 'v2.session.miniLabel'),
    album: brand(),
  };
  quietly(() => fill(sess?.paused ? 'paused' : 'playing', words, false));
}

export function clearMediaSession(): void {
  const media = card();
  if (!media) return;
  quietly(() => {
    media.playbackState = 'none';
    media.metadata = null;
  });
  for (const action of ['play', 'pause', 'nexttrack', 'previoustrack'] as const)
    quietly(() => media.setActionHandler(action, null));
}

/** After anything that the card shows has changed. */
export function refreshLockCard(): void {
  const media = card();
  if (!media) return;
  if (!lockCardOn()) {
    quietly(() => {
      media.metadata = null;
    });
    return;
  }
  if (envPlaying) envMediaSession(envPlaying);
  else sessionMediaSession();
  lockCardPosition();
}

/** The session's time as the card's bar. The phone goes on counting from what plays, so it is told every second. */
export function lockCardPosition(): void {
  const now = sess;
  const media = card();
  if (!now || !media?.setPositionState) return;
  const duration = Math.max(1, Math.round(now.plannedSec) || 0);
  quietly(() =>
    media.setPositionState({ duration, playbackRate: 1, position: Math.min(duration, elapsedSec()) }),
  );
}

function outputRate(): number {
  const ctx = new AudioContext();
  void ctx.close();
  return ctx.sampleRate;
}

/** Holds the card up during a session in silence, when the person asked for that. */
export function startCardHolder(): void {
  if (S.lockCard !== 'always' || envPlaying || holderEl) return;
  quietly(() => {
    const rate = outputRate();
    const silence = encodeWav({ length: HOLDER_SECONDS * rate }, rate);
    const el = new Audio(URL.createObjectURL(new Blob([silence], { type: 'audio/wav' })));
    el.loop = true;
    el.volume = HOLDER_VOLUME;
    noteSoundTaken(el, lockCardChanged);
    soundSession('playback');
    // Or the phone would draw a bar of two seconds.
    Object.defineProperty(el, 'duration', { get: () => Number.POSITIVE_INFINITY });
    holderEl = el;
    // Refused outside of a press: `lockBack` is one.
    void el.play().catch(() => undefined);
  });
}

export const cardHolderOn = (): boolean => holderEl !== null;

export function stopCardHolder(): void {
  const el = holderEl;
  if (!el) return;
  holderEl = null;
  ourPause(el);
  URL.revokeObjectURL(el.src);
  if (!envEl) soundSession('ambient');
}

/**
 * The card's pause. The phone reports the person's press and another app taking the sound alike; only the second has
 * stopped our sound already, or does so a moment later.
 */
function lockPause(): void {
  if (soundWasTaken() || pausedElsewhere(lockSoundEl())) return;
  setTimeout(() => {
    if (soundWasTaken()) return;
    if (!sess) {
      if (envPlaying) void board.toggleEnvPlayback?.();
      return;
    }
    if (sess.paused) return;
    soundHold = true;
    try {
      board.togglePause?.();
    } finally {
      soundHold = false;
    }
  }, HEARD_MS);
}

function lockPlay(): void {
  if (sess?.paused) board.togglePause?.();
  else if (!sess && envPlaying) void board.toggleEnvPlayback?.();
}

/** The phone has taken the card away while a session runs. */
const lockCardLost = (): boolean => running() && lockCardOn() && takenAway(lockSoundEl());

export function lockCardChanged(): void {
  if (!sess) return;
  if (sess.min) board.paintSessMini?.();
  else board.renderSession?.();
}

/** Takes the sound back. Within the press, which is what lets a phone start audio. */
export function lockBack(): void {
  soundSession('playback');
  const el = lockSoundEl();
  if (el) void el.play().catch(() => undefined);
  else startCardHolder();
  refreshLockCard();
  lockCardChanged();
}

export function lockBackHTML(): Markup {
  if (!lockCardLost()) return NONE;
  return html`<div class="lockback" role="status"><p>${esc(t('v2.lockback.line'))}</p><button class="btn btn--secondary btn--small" type="button" id="lockbackbtn" ${press('lockBack')}>${esc(t('v2.lockback.btn'))}</button></div>`;
}
