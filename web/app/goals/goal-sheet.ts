// "What do you want to be true?": one sentence becomes a goal, read by the same reader as everything that is told.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { intentOn, messageOn } from '../core/flags.ts';
import { failure, leave } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { micButton } from '../frame/dictation.ts';
import { enterField } from '../frame/focus.ts';
import { crisisInstead, helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { netNote } from '../frame/net.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { runIntent, setPendingIntent } from '../tell/intent.ts';
import { tellTolvek } from '../tell/tell.ts';
import { applyGoal, goalAsSaid, requestGoal } from './goal-request.ts';

const GOAL_EXAMPLES = [
  'v2.goal.example1',
  'v2.goal.example2',
  'v2.goal.example3',
  'v2.goal.example4',
] as const;
const box = () => document.getElementById('goalText') as HTMLTextAreaElement | null;

/**
 * Being offline is checked first, so nobody unlocks or types for a goal that couldn't be worked
 * out.
 */
export function openGoalSheet(): void {
  if (offline()) {
    netNote(t('v2.goals.settingAGoal'));
    return;
  }
  if (!guard()) return;
  mountSheet(
    'goal',
    () => html`<section class="sheet sheet--framed" id="goalsheet" aria-labelledby="goalt"><span class="grab"></span>
    <div class="sheet-head"><h2 id="goalt">${esc(t('goals.whatDoYouWantToBeTrue'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(t('help.goalOutcomeExplainer'))}</p>
      <form ${on('submit', 'runGoal')}><div class="plantext-wrap"><textarea class="input" id="goalText" rows="2" aria-labelledby="goalt" placeholder="${esc(t('placeholders.exampleGoal'))}"></textarea>${micButton('goalText')}</div><p class="msg" id="goalMsg" role="status"></p></form>
      <div class="stack">${GOAL_EXAMPLES.map((key) => html`<button type="button" class="btn btn--tertiary btn--small" ${press('fillGoal', ELEMENT)}>${esc(t(key))}</button>`)}</div></div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="goalGo" ${press('runGoal')}>${esc(t('buttons.workOutThePlan'))}</button></div></section>`,
  );
  enterField('goalText');
}

/**
 * Gets the pressed button itself and copies its text into the field. Nothing is sent yet, so the
 * example can be changed first.
 */
export function fillGoal(example: HTMLElement): void {
  const field = box();
  if (!field) return;
  field.value = example.textContent?.trim() ?? '';
  field.focus();
}

/**
 * Does nothing when the sheet has gone in the meantime. A message that is no failure also takes
 * the error look off again.
 */
function goalSay(message: string, failed = false): void {
  const line = document.getElementById('goalMsg');
  if (!line) return;
  line.textContent = message;
  line.classList.toggle('msg--error', failed);
}

function goalBusy(on: boolean): void {
  const button = document.getElementById('goalGo') as HTMLButtonElement | null;
  if (!button) return;
  button.disabled = on;
  button.textContent = t(on ? 'common.working' : 'buttons.workOutThePlan');
  // Cleared at the start and not at the end: askGoal may have written why it failed by the time
  // the button is released, and that has to stay.
  if (on) goalSay('');
}

/** The sheet whose goal is being worked out, or is there: it makes no second one. */
let settled: Element | null = null;

/** What came of it stands in the sheet, which then closes by itself. What a model has planned stands for longer. */
const READ_MS = 2000;
const PLANNED_MS = 2400;

/**
 * Text for the sheet and how many milliseconds it stands before the sheet closes. Where null is
 * given instead, no goal was made and the sheet stays open.
 */
interface Outcome {
  said: string;
  ms: number;
}

/**
 * Called by the button and by the form, so a disabled button alone wouldn't stop a second run. The
 * text is checked, the sheet claimed, the goal asked for, and then the claim is either kept for
 * good or given back.
 */
export async function runGoal(): Promise<void> {
  const sheet = document.getElementById('goalsheet');
  // The claim is on the element and not a plain flag, so a run still going in one sheet doesn't
  // block another sheet opened after it.
  if (sheet && sheet === settled) return;
  const text = box()?.value.trim() ?? '';
  if (!text) {
    goalSay(t('v2.goal.sayFirst'), true);
    box()?.focus();
    return;
  }
  if (helpInstead(box())) return;
  // Set before the first await. A second press in the same moment then finds the sheet claimed and
  // returns.
  settled = sheet;
  goalBusy(true);
  // Anything thrown becomes null here, so the button is released and the sheet can be tried again
  // instead of hanging at work.
  const outcome = await askGoal(text).catch(() => {
    goalSay(t('v2.plan.unreachable'), true);
    return null;
  });
  // Another one may have been opened since.
  const stands = openPanel('goal') === sheet;
  if (stands) goalBusy(false);
  if (!outcome) {
    // Gives the sheet back for another try, but leaves the claim alone when a newer sheet has
    // taken it since.
    if (settled === sheet) settled = null;
    return;
  }
  if (stands) goalSay(outcome.said);
  render();
  // The sheet is compared again when the time is up, because it may have been closed and another
  // opened while this one was being read.
  setTimeout(() => {
    if (openPanel('goal') === sheet) closeOverlay('goal');
  }, outcome.ms);
}

/** Gives what there is to say once there is a goal; nothing when there is none. */
async function askGoal(text: string): Promise<Outcome | null> {
  // Up to three readers take their turn: the message reader, the intent reader, then the model.
  // Each can finish the job or pass the text on; a crisis ends it at once and shows help in place
  // of a goal.
  if (messageOn()) {
    // This sheet has no room for a question: what is unclear is taken as it was written.
    const told = await tellTolvek(text, { noAsk: true, door: 'goal' }).catch(() => null);
    if (told && 'crisis' in told) {
      crisisInstead(text);
      return null;
    }
    if (told && 'failed' in told) {
      goalSay(told.text, true);
      return null;
    }
    // The message reader threw or wanted to ask something back, so the model gets the whole
    // sentence.
    if (!told || 'asked' in told) return askModel(text);
    const { added, changed, rest, left, reply } = told;
    // Nothing went into the plan. With text left over or no reply, the model may still make
    // something of it.
    if (!added && !changed) {
      if (rest || left || !reply) return askModel(text);
      // A question, or how somebody is: that is no goal.
      goalSay(reply);
      return null;
    }
    if (added) board.track?.('goal_set', { kind: 'message', tasks: added });
    // Nothing is left to work out, so what was said or the standard line will do.
    if (!rest) return { said: reply || t('v2.commit.set'), ms: READ_MS };
    board.track?.('planner_ai_fallback', { reason: 'goal' });
    // What is in the plan already isn't planned once more.
    const field = box();
    // Should the model fail now, the next press sends just this remainder, and the part already in
    // the plan isn't made twice.
    if (field) field.value = rest;
    return askModel(rest, reply);
  }
  if (intentOn()) {
    const run = await runIntent(text);
    if (run.crisis) {
      crisisInstead(text);
      return null;
    }
    if (run.owned) {
      const conflict = run.planned.capacity?.conflict === true;
      board.track?.('goal_set', { kind: run.intent.kind, tasks: run.added, conflict });
      const said = [run.reply, run.note].filter(Boolean).join('\n\n') || t('v2.commit.set');
      return { said, ms: READ_MS };
    }
    // What was read is put aside before the model is asked, so that applyGoal can take it up and
    // build the goal with both.
    setPendingIntent(run.intent);
  }
  return askModel(text);
}

/** `before`: what was said of the part that is in the plan. */
async function askModel(text: string, before = ''): Promise<Outcome | null> {
  // Puts what was said of the first part above the new message. Empty parts are dropped, so there
  // is no blank gap when either is missing.
  const after = (message: string) => [before, message].filter(Boolean).join('\n\n');
  const failed = (message: string) => {
    goalSay(after(message), true);
    return null;
  };
  // Without a model, or in the demo, the sentence itself becomes the goal. An empty text from
  // goalAsSaid means that none could be made.
  if (!modelThere() || demoOn()) {
    const said = await goalAsSaid(text);
    return said ? { said: after(said), ms: READ_MS } : failed(t('v2.goal.nothingUsable'));
  }
  if (aiOff()) {
    toast(t('v2.ai.offNothing'));
    // The toast gives the reason, so the sheet shows no more than what was said before, if
    // anything.
    return failed('');
  }
  if (offline()) {
    netNote(t('v2.goals.settingAGoal'));
    return null;
  }
  if (!token()) {
    leave();
    return null;
  }
  try {
    const answer = await requestGoal(text);
    if (answer.crisis) {
      crisisInstead(text);
      return null;
    }
    const said = applyGoal(answer);
    // Null alone means that the answer named no goal. Otherwise the goal is already built and
    // saved, and the longer reading time applies.
    return said === null ? failed(t('v2.goal.nothingUsable')) : { said: after(said), ms: PLANNED_MS };
  } catch (error) {
    // A failure with a status came with an answer, so its own message is shown. Without a status
    // or a message it counts as unreachable.
    return failed((failure(error).status && failure(error).message) || t('v2.plan.unreachable'));
  }
}
