// Sharing the phone's sound with other apps. A page has one audio session; unless told otherwise the phone takes
// whatever it plays for music, and a short cue would stop the person's own.
import { quietly } from '../frame/quietly.ts';

interface AudioSession {
  type: string;
  readonly state?: string;
}

interface Marked extends HTMLAudioElement {
  /** Stopped by something else than this application, and not played since. */
  tolvekTaken?: boolean;
  /** This application is stopping it. */
  tolvekPausing?: boolean;
}

/** A pause reported this soon after the sound was taken is the phone's, not the person's. */
const TAKEN_MS = 3000;

let soundTakenAt = 0;

const audioSession = () => (navigator as { audioSession?: AudioSession }).audioSession;

/** "ambient" mixes with other audio; "playback" takes the sound, and keeps it while the screen is locked. */
export function soundSession(kind: 'ambient' | 'playback'): void {
  quietly(() => {
    const session = audioSession();
    if (session) session.type = kind;
  });
}

/** Watches an element for pauses that are not ours. `changed` is called when it was taken and when it plays again. */
export function noteSoundTaken(el: HTMLAudioElement | null, changed: () => void): void {
  const marked = el as Marked | null;
  marked?.addEventListener('pause', () => {
    if (marked.tolvekPausing) return;
    soundTakenAt = Date.now();
    marked.tolvekTaken = true;
    quietly(changed);
  });
  marked?.addEventListener('play', () => {
    if (!marked.tolvekTaken) return;
    marked.tolvekTaken = false;
    quietly(changed);
  });
}

export function ourPause(el: HTMLAudioElement): void {
  const marked: Marked = el;
  marked.tolvekPausing = true;
  quietly(() => el.pause());
  // The pause is reported before the next turn.
  setTimeout(() => {
    marked.tolvekPausing = false;
  });
}

export const takenAway = (el: HTMLAudioElement | null): boolean =>
  !!el?.paused && (el as Marked).tolvekTaken === true;

export const pausedElsewhere = (el: HTMLAudioElement | null): boolean =>
  !!el?.paused && !(el as Marked).tolvekPausing;

/** Whether another app has just taken the sound. */
export function soundWasTaken(): boolean {
  return audioSession()?.state === 'interrupted' || Date.now() - soundTakenAt < TAKEN_MS;
}
