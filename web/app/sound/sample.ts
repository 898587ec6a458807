// A few seconds of sound for somebody who is asked whether they want any.
import { t, uiLocale } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { envById, envName } from '../core/sounds.ts';
import { envSuggest } from './choice.ts';
import { playEnv, stopEnv } from './player.ts';
import { envPlaying } from './playing.ts';

const SAMPLE_MS = 12_000;

let sample: ReturnType<typeof setTimeout> | undefined;

/** A session's own sound plays on. */
export function hushSample(): void {
  // Cleared first, or the timer of an earlier sample could cut short one begun later.
  clearTimeout(sample);
  if (envPlaying && !sess) stopEnv(true);
}

const label = (text: string): void => {
  const tryIt = document.getElementById('sndTry');
  if (tryIt) tryIt.textContent = text;
};

/**
 * One button for both: a press while a sound plays goes to `hushSample`, any other starts a
 * sample.
 */
export async function setupSoundTry(): Promise<void> {
  if (envPlaying) {
    hushSample();
    label(t('buttons.hearItFirst'));
    return;
  }
  label(t('common.starting'));
  const id = envSuggest(null) ?? 'pink';
  if (!(await playEnv(id))) {
    label(t('errors.cannotPlayHere'));
    return;
  }
  const name = envName(envById(id));
  label(t('buttons.stopSound', { name: uiLocale().startsWith('en') ? name.toLowerCase() : name }));
  // Set only once `playEnv` has answered true, so the time a sound takes to be made or loaded is
  // not taken from its twelve seconds.
  sample = setTimeout(() => {
    // A session begun in the meantime keeps the sound.
    if (sess) return;
    stopEnv();
    label(t('buttons.hearItAgain'));
  }, SAMPLE_MS);
}
