// The ambient sounds: what they are called and how they are made is the sound room's.

export const SOUND_IDS = ['pink', 'brown', 'white', 'rain', 'forest', 'deep', 'lofi'] as const;
export type SoundId = (typeof SOUND_IDS)[number];
