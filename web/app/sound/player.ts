// Playing an ambient sound: one element at a time, which comes and goes softly.
import { board } from '../base/board.ts';
import type { SoundId } from '../core/records/sound.ts';
import { sess } from '../core/running.ts';
import { ENV_FILE, ENVS, envAvailable, envById, envVolume, filesPresent } from '../core/sounds.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { noteSoundTaken, ourPause, soundSession } from './hand-over.ts';
import {
  cardHolderOn,
  clearMediaSession,
  envMediaSession,
  lockCardChanged,
  refreshLockCard,
  soundHeld,
} from './lock-card.ts';
import { envEl, envPlaying, envUserPaused, setEnvEl, setEnvPaused, setEnvPlaying } from './playing.ts';
import { releaseEnvAudio, renderEnv } from './render.ts';

const PREVIEW_MS = 2500;
/** A file that takes longer to answer is not waited for: the sound belongs to the start of a session. */
const PROBE_MS = 4000;

/** Called once, while the application starts. */
export function startSound(): void {
  soundSession('ambient');
  addEventListener('pagehide', releaseEnvAudio);
}

let probing: Promise<void> | undefined;

/** Looks which of the recorded sounds are there. */
export function probeEnvFiles(): Promise<void> {
  probing ??= (async () => {
    const { TOLVEK_ASSET_BASE: elsewhere, TOLVEK_AUDIO: here } = globalThis;
    for (const { id } of ENVS.filter((e) => e.kind === 'file' && !(e.id in filesPresent))) {
      // The build has looked already.
      if (!elsewhere && here !== undefined && !here.split(' ').includes(`${id}.mp3`)) {
        filesPresent[id] = false;
        continue;
      }
      try {
        const answer = await fetch(ENV_FILE(id), { method: 'HEAD', signal: AbortSignal.timeout(PROBE_MS) });
        filesPresent[id] = answer.ok;
      } catch {
        // A host of its own may refuse the question and still serve the file.
        filesPresent[id] = !!elsewhere;
      }
    }
    probing = undefined;
  })();
  return probing;
}

/** Counts starts and stops: a start that was overtaken gives up. */
let turn = 0;
let starting: SoundId | null = null;
let envFade: ReturnType<typeof setInterval> | undefined;
let volPreviewT: ReturnType<typeof setTimeout> | undefined;

function setLevel(el: HTMLAudioElement, volume: number): void {
  quietly(() => {
    el.volume = Math.min(1, Math.max(0, volume));
  });
}

/** By hand: a media element has no ramps. */
function ramp(steps: number, ms: number, step: (share: number) => void, after?: () => void) {
  let n = 0;
  const timer = setInterval(() => {
    n++;
    step(n / steps);
    if (n < steps) return;
    clearInterval(timer);
    after?.();
  }, ms);
  return timer;
}

function release(el: HTMLAudioElement): void {
  ourPause(el);
  quietly(() => {
    el.removeAttribute('src');
    el.load();
  });
}

/** True once the sound plays. What played before is stopped. */
export async function playEnv(id: string): Promise<boolean> {
  stopEnv(true);
  const mine = ++turn;
  const sound = envById(id);
  if (!sound || !envAvailable(sound)) return false;
  starting = sound.id;
  // Until it plays, and if it never does, the card is the session's.
  refreshLockCard();
  try {
    const source = sound.kind === 'file' ? ENV_FILE(sound.id) : await renderEnv(sound.id);
    if (!source || mine !== turn) return false;
    soundSession('playback');
    const el = new Audio(source);
    setEnvEl(el);
    noteSoundTaken(el, lockCardChanged);
    el.loop = true;
    el.preload = 'auto';
    el.volume = 0;
    await el.play();
    if (mine !== turn) return false;
    const target = envVolume();
    envFade = ramp(16, 100, (share) => setLevel(el, target * share));
    setEnvPlaying(sound.id);
    S.envLast = sound.id;
    envMediaSession(sound.id);
    return true;
  } catch {
    // Stopped before it began is no fault of the file.
    if (mine !== turn) return false;
    if (sound.kind === 'file') filesPresent[sound.id] = false;
    setEnvPlaying(null);
    setEnvEl(null);
    soundSession(cardHolderOn() ? 'playback' : 'ambient');
    return false;
  } finally {
    if (mine === turn) starting = null;
  }
}

/** Stops the sound, with a fade unless at once. The caller banks the minutes first. */
export function stopEnv(immediate = false): void {
  if (soundHeld() && envEl) {
    ourPause(envEl);
    setEnvPaused(true);
    return;
  }
  turn++;
  starting = null;
  clearInterval(envFade);
  const el = envEl;
  setEnvEl(null);
  if (el && immediate) release(el);
  else if (el) {
    const from = el.volume;
    ramp(
      9,
      90,
      (share) => setLevel(el, from * (1 - share)),
      () => release(el),
    );
  }
  setEnvPlaying(null);
  clearMediaSession();
  soundSession(cardHolderOn() ? 'playback' : 'ambient');
}

function applyEnvVolume(): void {
  clearInterval(envFade);
  if (envEl && envPlaying && !envUserPaused) setLevel(envEl, envVolume());
}

/** The sliders follow where they stand: nothing is repainted under the finger. */
function showVolume(): void {
  const value = String(Math.round(envVolume() * 100));
  for (const slider of document.querySelectorAll<HTMLInputElement>('.envvol'))
    if (slider.value !== value) slider.value = value;
}

function setEnvVolume(volume: number): void {
  S.envVol = Math.min(1, Math.max(0, volume));
  save();
  applyEnvVolume();
  showVolume();
  if (!sess) previewEnvVolume();
}

export const setEnvVolPct = (percent: number | string): void => setEnvVolume((Number(percent) || 0) / 100);

export const nudgeEnvVol = (by: number): void => setEnvVolPct(Math.round((envVolume() + by) * 100));

/** Lets a volume be heard while no session runs. Each move of a slider lengthens it. */
function previewEnvVolume(): void {
  if (S.envMode === 'off') return;
  const id = envById(S.envPick)?.id ?? ENVS[0]!.id;
  if (envPlaying === id) applyEnvVolume();
  // One that is still being made has its whole time ahead of it.
  else if (starting !== id) void playEnv(id).then((plays) => plays && endPreview());
  endPreview();
}

function endPreview(): void {
  clearTimeout(volPreviewT);
  volPreviewT = setTimeout(() => {
    if (!sess && !starting) stopEnv();
  }, PREVIEW_MS);
}

/** A minute of quiet, and back to the same place. */
export async function toggleEnvPlayback(): Promise<void> {
  const el = envEl;
  if (!el || !envPlaying) return;
  if (envUserPaused) {
    setEnvPaused(false);
    applyEnvVolume();
    void el.play().catch(() => undefined);
  } else {
    ourPause(el);
    setEnvPaused(true);
  }
  quietly(() => {
    if (navigator.mediaSession) navigator.mediaSession.playbackState = envUserPaused ? 'paused' : 'playing';
  });
  if (sess) board.renderSession?.();
}
