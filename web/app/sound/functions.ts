// What the sound room offers by name. A session imports the rest: `envForSession`, `bankEnv` and `stopEnv` around its
// pauses and its end, `startCardHolder`, `refreshLockCard` and `stopCardHolder` for the lock screen, `envStrip` and
// `lockBackHTML` on its screen, `primeCues` in the press that ends it and `playLampCue` or `playMilestoneCue` after.
export { chooseEnv, setEnvMode, skipEnv } from './choice.ts';
export { lockBack } from './lock-card.ts';
export { nudgeEnvVol, probeEnvFiles, setEnvVolPct, toggleEnvPlayback } from './player.ts';
export { setupSoundTry } from './sample.ts';
export { cueSettingsHTML, envSettingsHTML, focusSettingsHTML, setCueSound, setLockCard } from './settings.ts';
