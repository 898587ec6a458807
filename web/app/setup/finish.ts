// What the first run leads to, whichever of the two it was.
import { present, S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { openSetupChoice } from './choice.ts';
import { applyProfile } from './profile.ts';
import { answers, obqAnswers } from './questions.ts';
import { fetchVoiceSoon } from './voice.ts';

/** The answers hold from here on. This device's own setup and what else can wait does so until the first session is done. */
export function finishFirstRun(): void {
  const profile = obqAnswers();
  const said =
    answers().struggle.length || profile.span || Object.values(profile.notes).some((n) => n.trim());
  if (!said) profile.skipped = true;
  profile.at = present();
  applyProfile();
  S.obqDone = true;
  S.setupDeferred = true;
  save();
  fetchVoiceSoon();
  openSetupChoice();
}
