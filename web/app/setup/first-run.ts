// The first minute of a new account: what to call somebody and what usually stops them, then how much they want to set up.

import { esc, html, type Markup, on, press, VALUE } from '../base/markup.ts';
import { t, tHtml } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { needsDeviceSetup } from '../core/device-setup.ts';
import { secondRunOn } from '../core/flags.ts';
import { cut } from '../core/records/hold.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { askCalmly } from '../frame/calmly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, openPanel } from '../frame/sheets.ts';
import { answersHTML } from './answers.ts';
import { openSetupChoice } from './choice.ts';
import { openSetup } from './device.ts';
import { finishFirstRun } from './finish.ts';
import { paintObq } from './obq.ts';
import { toggleAnswer } from './profile.ts';
import { type QuestionId, questionOf } from './questions.ts';
import { type SetupScreen, setupView, showScreen } from './screen.ts';
import { openOnboard2 } from './second.ts';
import { hadFirstRun, obStage } from './stage.ts';
import { showSetupSummary } from './summary.ts';
import { paintManualSetup } from './walk.ts';

const NAME_MAX = 40;
const ACCT_STEPS = ['name', 'struggle'] as const;

let acctStep = 0;
/** The first run is on screen here, and ends when another device ends it. */
let running = false;

const nameHTML = (): Markup =>
  html`<form ${on('submit', 'acctNext')}><input class="input" id="acctname" autocomplete="given-name" maxlength="${NAME_MAX}" aria-labelledby="accttitle" placeholder="${esc(t('forms.yourName'))}" value="${esc(S.name)}" ${on('input', 'acctName', VALUE)}></form>`;

export function acctName(name: string): void {
  S.name = cut(name, NAME_MAX);
  save();
}

function acctCopy(step: (typeof ACCT_STEPS)[number]): Pick<SetupScreen, 'title' | 'line'> {
  if (step === 'name') return { title: t('setup.acct.name.t'), line: t('setup.acct.name.b') };
  const { t: title, b: line } = questionOf(step);
  return { title: t(title), line: t(line) };
}

function paintAcct(): void {
  const step = ACCT_STEPS[acctStep] ?? 'name';
  const back =
    acctStep > 0 &&
    html`<button type="button" class="btn btn--tertiary" ${press('acctBack')}>${esc(t('buttons.back'))}</button>`;
  showScreen('acct', paintAcct, {
    step,
    head: html`<span>${tHtml('setup.acct.count', { n: acctStep + 1, total: ACCT_STEPS.length })}</span><button type="button" class="btn btn--tertiary btn--small" ${press('finishAcct')}>${esc(t('buttons.skip'))}</button>`,
    ...acctCopy(step),
    body: step === 'name' ? nameHTML() : answersHTML(step),
    foot: html`${back}<button type="button" class="btn btn--primary" ${press('acctNext')}>${esc(t('buttons.next'))}</button>`,
  });
}

export function openAcct(): void {
  if (openPanel('acct')) return;
  if (secondRunOn() && !S.obqDone) {
    openOnboard2();
    return;
  }
  acctStep = 0;
  paintAcct();
  // One question with one field. A phone's keyboard would cover what it is for.
  const field = deviceKind() === 'desktop' ? document.querySelector<HTMLInputElement>('#acctname') : null;
  field?.focus({ preventScroll: true });
  field?.select();
}

export function acctBack(): void {
  acctStep = Math.max(0, acctStep - 1);
  paintAcct();
}

export function acctNext(): void {
  if (acctStep >= ACCT_STEPS.length - 1) {
    finishAcct();
    return;
  }
  acctStep += 1;
  paintAcct();
}

export function obqToggle(id: QuestionId, value: string): void {
  toggleAnswer(id, value);
  if (openPanel('obq')) paintObq();
  else if (openPanel('acct')) paintAcct();
}

export function finishAcct(): void {
  const again = obStage() === 'done';
  S.acctSetup = true;
  save();
  closeOverlay('acct');
  if (again) render();
  else finishFirstRun();
}

/** Goes on where the account stands. */
export function resumeFirstRun(): void {
  const stage = obStage();
  if (stage === 'done') {
    // Who set everything up by hand does so on each of their devices.
    if (S.setupDeferred === false && needsDeviceSetup()) askCalmly('device setup', openSetup);
    return;
  }
  if (S.memory.starts) {
    hadFirstRun();
    return;
  }
  running = true;
  if (stage === 'summary') showSetupSummary();
  else if (stage === 'setup') paintManualSetup();
  else if (S.acctSetup && S.obqDone) openSetupChoice();
  else openAcct();
}

/** Only their account can say whether somebody is new, and not every device has reached it yet. */
const known = (): boolean => typeof dev().serverRev === 'number';

/** Whoever has begun something while the account was fetched is let finish it. */
export function maybeOnboard(): void {
  // An account from before there was a first run has had it, too.
  if (S.onboarded && S.setupDeferred === undefined) hadFirstRun();
  else if (known() && (S.onboarded || S.memory.starts)) resumeFirstRun();
  else askCalmly('first run', resumeFirstRun, { may: known, first: true });
}

/** The account has moved on elsewhere: what was answered there is not asked here. */
export function followFirstRun(): void {
  if (!running) return;
  if (!S.onboarded) {
    if (!S.acctSetup || !openPanel('acct')) return;
    closeOverlay('acct');
    resumeFirstRun();
    return;
  }
  running = false;
  closeOverlay('acct');
  closeOverlay('ob2');
  if (setupView() !== 'device') closeOverlay('setup');
}
