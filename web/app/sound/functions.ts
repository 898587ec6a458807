// What the sound room offers by name.
export { chooseEnv, setEnvMode, skipEnv } from './choice.ts';
export { lockBack, lockCardPosition } from './lock-card.ts';
export { nudgeEnvVol, probeEnvFiles, setEnvVolPct, toggleEnvPlayback } from './player.ts';
export { cueSettingsHTML, envSettingsHTML, setCueSound } from './settings.ts';
