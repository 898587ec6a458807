// How far the first run has come. It belongs to the account: what ends it on one device ends it on all.
import { board } from '../base/board.ts';
import { lockedBy } from '../core/lease.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay } from '../frame/sheets.ts';
import { takeCharge } from '../frame/take-over.ts';

const OB_STAGES = ['questions', 'walkthrough', 'setup_choice', 'setup', 'summary', 'done'] as const;
type ObStage = (typeof OB_STAGES)[number];

const OFFER_MS = 240;

/** Once over, it stays over: whoever answers the questions again is not new. */
export const obStage = (): ObStage =>
  S.onboarded ? 'done' : (OB_STAGES.find((stage) => stage === S.obStage) ?? 'questions');

/** Whoever answers here is here: another device that stands open keeps nobody from it. */
export function answersHere(): void {
  if (lockedBy()) void takeCharge();
}

/** A reload goes on from here. */
export function setObStage(stage: ObStage): void {
  if (stage !== S.obStage) answersHere();
  S.obStage = stage;
  if (stage === 'done') S.onboarded = true;
  save();
}

/** Every way through setup ends here. Who has `skipped` it wants to begin, and finds the rest in Settings. */
export function endFirstRun(skipped = false): void {
  closeOverlay('setup');
  setObStage('done');
  render();
  if (!skipped) setTimeout(() => quietly(() => board.openTourFirst?.()), OFFER_MS);
}

/** Whoever has worked already is not new, also when they closed the first question: the rest waits in the list for later. */
export function hadFirstRun(): void {
  S.acctSetup = true;
  S.obqDone = true;
  S.setupDeferred ??= true;
  setObStage('done');
  render();
}
