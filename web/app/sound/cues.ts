// The short sound that marks a session's end: a switch, a light, a sparkle. Made of plain tones, nothing recorded.
import { calmOn } from '../core/calm.ts';
import { S } from '../core/state.ts';
import { quietly } from '../frame/quietly.ts';

interface CueLayer {
  type: OscillatorType;
  freq: number;
  /** The pitch it falls to. */
  fallTo?: number;
  /** Seconds. */
  start: number;
  dur: number;
  peak: number;
}

const LAMP: readonly CueLayer[] = [
  { type: 'triangle', freq: 150, fallTo: 70, start: 0, dur: 0.09, peak: 0.5 },
  { type: 'sine', freq: 220, start: 0.02, dur: 0.9, peak: 0.2 },
  { type: 'sine', freq: 330, start: 0.02, dur: 0.9, peak: 0.09 },
  { type: 'sine', freq: 2400, fallTo: 2000, start: 0.3, dur: 0.22, peak: 0.12 },
];

/** Lower, longer, fuller: for a day that is a landmark. */
const MILESTONE: readonly CueLayer[] = [
  { type: 'triangle', freq: 120, fallTo: 55, start: 0, dur: 0.12, peak: 0.55 },
  { type: 'sine', freq: 220, start: 0.02, dur: 1, peak: 0.2 },
  { type: 'sine', freq: 330, start: 0.02, dur: 1, peak: 0.14 },
  { type: 'sine', freq: 440, start: 0.02, dur: 1, peak: 0.09 },
  { type: 'sine', freq: 2400, fallTo: 2000, start: 0.34, dur: 0.22, peak: 0.13 },
  { type: 'sine', freq: 3200, fallTo: 2600, start: 0.42, dur: 0.28, peak: 0.1 },
];

/** A gain cannot rise from nothing. */
const SILENT = 0.0001;

const cuesOn = (): boolean => globalThis.TOLVEK_FLAG?.('sessionSound') === true && S.cueSound && !calmOn();

let cueCtx: AudioContext | null = null;

function cueContext(): AudioContext | null {
  return (
    quietly(() => {
      cueCtx ??= new AudioContext();
      if (cueCtx.state === 'suspended') void cueCtx.resume().catch(() => undefined);
      return cueCtx;
    }) ?? null
  );
}

/** To be called within a press, the only moment in which a browser lets sound begin. The cue comes later. */
export function primeCues(): void {
  if (cuesOn()) cueContext();
}

function cueTone(ctx: BaseAudioContext, { type, freq, fallTo, start, dur, peak }: CueLayer): void {
  const from = ctx.currentTime + start;
  const tone = new OscillatorNode(ctx, { type, frequency: freq });
  tone.frequency.setValueAtTime(freq, from);
  if (fallTo) tone.frequency.exponentialRampToValueAtTime(fallTo, from + dur);
  const gain = new GainNode(ctx, { gain: SILENT });
  gain.gain.setValueAtTime(SILENT, from);
  gain.gain.exponentialRampToValueAtTime(peak, from + Math.min(0.015, dur / 4));
  gain.gain.exponentialRampToValueAtTime(SILENT, from + dur);
  tone.connect(gain).connect(ctx.destination);
  tone.start(from);
  tone.stop(from + dur + 0.02);
}

function play(layers: readonly CueLayer[]): void {
  const ctx = cuesOn() ? cueContext() : null;
  if (!ctx) return;
  quietly(() => {
    for (const layer of layers) cueTone(ctx, layer);
  });
}

export const playLampCue = (): void => play(LAMP);
export const playMilestoneCue = (): void => play(MILESTONE);
