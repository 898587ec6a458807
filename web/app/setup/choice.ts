// How much somebody wants to set up: everything chosen for them, or one question at a time.
import { board } from '../base/board.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { recommendedPlan } from './recommended.ts';
import { showScreen } from './screen.ts';
import { endFirstRun, setObStage } from './stage.ts';
import { showSetupSummary } from './summary.ts';
import { manualStepsNote } from './walk.ts';

/**
 * The id goes on the note, and the button passed in has to name the same id in its
 * aria-describedby. That link is how a screen reader reads the time and the line along with the
 * button, so the two must change together.
 */
function doorHTML(id: string, button: Markup, time: string, line: string): Markup {
  return html`<div class="door">${button}<p class="fnote" id="${esc(id)}"><b>${esc(time)}.</b> ${esc(line)}</p></div>`;
}

export function openSetupChoice(): void {
  setObStage('setup_choice');
  paintChoice();
}

/**
 * Kept apart from openSetupChoice and handed to showScreen as the painter, so painting through it
 * doesn't set the stage again.
 */
function paintChoice(): void {
  showScreen('setup', paintChoice, {
    view: 'choice',
    step: 'choice',
    head: html`<span>${esc(t('onboarding.setUpTolvek'))}</span><button type="button" class="btn btn--tertiary btn--small" ${press('skipSetup')}>${esc(t('buttons.skip'))}</button>`,
    title: t('onboarding.howMuchToSetUp'),
    line: t('v2.setupChoice2.note'),
    body: html`${doorHTML(
      'doorrec',
      html`<button type="button" class="btn btn--primary btn--full" aria-describedby="doorrec" ${press('runRecommended')}>${esc(t('v2.setupChoice.recommended'))}</button>`,
      t('onboarding.aboutAMinute'),
      t('v2.setupChoice2.recSub'),
    )}${doorHTML(
      'doorall',
      html`<button type="button" class="btn btn--secondary btn--full" aria-describedby="doorall" ${press('startManualSetup')}>${esc(t('v2.setupChoice2.full'))}</button>`,
      t('onboarding.aboutFiveMinutes'),
      manualStepsNote(),
    )}`,
  });
}

/** Nothing is set that nobody has seen: what there is holds until it is changed in Settings. */
export function skipSetup(): void {
  S.setupMode = 'skipped';
  endFirstRun(true);
}

export function runRecommended(): void {
  const chosen = recommendedPlan();
  S.setupMode = 'recommended';
  S.setupChanged = chosen;
  // resumeFirstRun goes by the stage: with 'summary' it opens the summary, where without it the
  // choice could be asked a second time. The mode and the list of changes are in S before that.
  setObStage('summary');
  board.track?.('setup_recommended', { items: chosen.length });
  showSetupSummary();
}
