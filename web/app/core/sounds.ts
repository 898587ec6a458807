// The ambient sounds a session can play: the catalogue that settings, set-up, playback and the automatic choice
// read, and what this visit knows of them.
import { tolvekAsset } from '../base/assets.ts';
import { type TextKey, t } from '../base/words.ts';
import { SOUND_IDS, type SoundId } from './records/sound.ts';
import { S } from './state.ts';

export interface SoundEntry {
  id: SoundId;
  name: TextKey;
  hint: TextKey;
  /** Noise is made on the device and always there; a file only once it was found. */
  kind: 'noise' | 'file';
  /** What is known of its effect on attention. White and pink noise have a small measured benefit. */
  ev: 'studied' | 'untested' | 'preference';
}

const SOUNDS: Record<SoundId, Omit<SoundEntry, 'id'>> = {
  pink: { name: 'sounds.pinkNoise', hint: 'sounds.pinkHint', kind: 'noise', ev: 'studied' },
  brown: { name: 'sounds.brownNoise', hint: 'sounds.brownHint', kind: 'noise', ev: 'untested' },
  white: { name: 'sounds.whiteNoise', hint: 'sounds.whiteHint', kind: 'noise', ev: 'studied' },
  rain: { name: 'sounds.rain', hint: 'sounds.rainHint', kind: 'noise', ev: 'preference' },
  forest: { name: 'sounds.forest', hint: 'sounds.forestHint', kind: 'file', ev: 'preference' },
  deep: { name: 'sounds.deepFocus', hint: 'sounds.deepHint', kind: 'file', ev: 'preference' },
  lofi: { name: 'sounds.lofi', hint: 'sounds.lofiHint', kind: 'file', ev: 'preference' },
};

/** In the order of every list. The first is what a preview of the volume plays when none is chosen. */
export const ENVS: readonly SoundEntry[] = SOUND_IDS.map((id) => ({ id, ...SOUNDS[id] }));

export const envById = (id: unknown): SoundEntry | null => ENVS.find((e) => e.id === id) ?? null;
export const envName = (e: SoundEntry | null): string => (e ? t(e.name) : '');
export const envHint = (e: SoundEntry | null): string => (e ? t(e.hint) : '');

/** Whether a recorded file was found; absent while nobody has looked. */
export const filesPresent: Partial<Record<SoundId, boolean>> = {};

/** The address of a sound's recorded file. */
export const ENV_FILE = (id: SoundId): string => tolvekAsset(`audio/${id}.mp3`);

export const envAvailable = (e: SoundEntry): boolean => e.kind === 'noise' || filesPresent[e.id] === true;
export const availableEnvs = (): SoundEntry[] => ENVS.filter(envAvailable);

/** From 0 to 1. */
export function envVolume(): number {
  const volume = Number(S.envVol);
  return Number.isFinite(volume) ? Math.min(1, Math.max(0, volume)) : 0.45;
}
