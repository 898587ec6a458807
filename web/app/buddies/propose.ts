// Something with others at a time that suits all of them: said in one sentence, checked, and only then proposed.

import type { Answer } from '../../../server/model/answers.ts';
import { readerHTML } from '../account/training.ts';
import { todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, on, press } from '../base/markup.ts';
import { isRecord } from '../base/records.ts';
import { nameList, type TextKey, t } from '../base/words.ts';
import { modelReachable, modelThere } from '../core/ai.ts';
import { instantOf, said } from '../core/others.ts';
import { list, texts } from '../core/records/hold.ts';
import { api } from '../core/sync/api.ts';
import { enterField } from '../frame/focus.ts';
import { crisisInstead, helpInstead } from '../frame/help.ts';
import { closeOverlay, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { intentCtx, whenSaid } from '../tasks/planning.ts';
import { bpPaint, bpStep, pickedNames, planDraft, planWith, setPlanDraft } from './draft.ts';
import { showPlans } from './load.ts';
import { prettyWhen, timeFault, timeField } from './when.ts';

/**
 * Longest title, handed to `said` for the model's or engine's title and for the sentence used in
 * its place.
 */
const TITLE_MAX = 80;
/**
 * Shortest length in minutes. With the next constant it bounds whatever length was read from the
 * sentence.
 */
const MIN_MINS = 15;
const MAX_MINS = 600;
/**
 * Minutes assumed while nothing else is known: in a fresh draft, and when neither the model nor
 * the engine gives a usable length.
 */
const USUAL_MIN = 120;

const main = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--primary btn--full" ${does}>${esc(label)}</button>`;
const way = (label: string, does: Markup): Markup =>
  html`<button type="button" class="btn btn--tertiary btn--full" ${does}>${esc(label)}</button>`;
/**
 * Looks inside the `bp` panel, so the result is null when that panel is closed or the step on it
 * has no such field.
 */
const box = (id: string) => openPanel('bp')?.querySelector<HTMLInputElement>(`#${id}`) ?? null;

/* What */

const EXAMPLES = ['v2.buddy.eg1', 'v2.buddy.eg2', 'v2.buddy.eg3'] as const;

/**
 * Starts over with an empty draft. Every way back to here loses the title and time read before;
 * who was picked stays in `planWith`.
 */
export function bpAskWhat(): void {
  setPlanDraft({ title: '', mins: USUAL_MIN, at: null });
  bpPaint(
    () => t('buddyPlan.whatDoYouWantToDo'),
    () => html`<p>${esc(t('v2.buddy.withNames', { names: pickedNames() }))}</p>
    <form class="field" ${on('submit', 'bpRead')}><textarea class="input" id="bptext" rows="3" maxlength="400" aria-labelledby="bpt" placeholder="${esc(t('placeholders.buddyPlanExample'))}"></textarea><p class="fnote">${esc(t('help.timeIsOptional'))}</p>${readerHTML('buddy')}</form>
    <div class="chips">${EXAMPLES.map((key, i) => html`<button type="button" class="chip" ${press('bpFill', i)}>${esc(t(key))}</button>`)}</div>
    <div class="stack">${main(t('buttons.checkItOver'), press('bpRead'))}${way(t('buttons.back'), press('bpWho'))}</div>`,
  );
  // The field exists once the step has been painted, so this has to come after `bpPaint`.
  enterField('bptext');
}

/**
 * `example` is an index into `EXAMPLES`. An index out of range or a closed panel does nothing;
 * otherwise the example replaces what was typed.
 */
export function bpFill(example: number): void {
  const field = box('bptext');
  const key = EXAMPLES[example];
  if (!field || !key) return;
  field.value = t(key);
  field.focus();
}

/**
 * Paints over the step that was there, fields included, so whatever is needed from them must be
 * read before this is called.
 */
const wait = (title: TextKey, line: TextKey): void =>
  bpPaint(
    () => t(title),
    () => html`<p role="status">${esc(t(line))}</p>`,
  );

/** What a language model makes of it, where one may be asked. It words the title; a day and time that were said stand. */
async function modelReads(sentence: string): Promise<(Answer<'buddy'> & { crisis?: true }) | null> {
  // Null means that there is no reading from a model. `bpRead` then goes on with what the engine
  // finds.
  if (!modelThere() || !modelReachable()) return null;
  const body = { text: sentence, today: todayStr() };
  // A request that fails also ends as null, so a lost connection does not stop the plan from being
  // made.
  return api<Answer<'buddy'>>('/api/ai/buddy', { method: 'POST', body }).catch(() => null);
}

/**
 * Turns the sentence into a draft and goes straight on to the check. The model's title and length
 * come first, then the engine's, then the sentence itself and the usual length.
 */
export async function bpRead(): Promise<void> {
  const sentence = box('bptext')?.value.trim() ?? '';
  if (!sentence) {
    toast(t('errors.sayWhatToDo'));
    return;
  }
  // Comes before anything is sent or painted over, while the field with the sentence is still
  // there.
  if (helpInstead(box('bptext'))) return;
  wait('buddyPlan.readingThat', 'buddyPlan.workingOutWhatAndWhen');
  // Taken after the waiting text is painted and compared after each wait below. A different value
  // means the sheet has moved on, and the late answer must not paint over it.
  const step = bpStep();
  const reply = await modelReads(sentence);
  // Such a reply ends the planning here: no draft is made from the sentence, even if the reply has
  // a title.
  if (reply?.crisis) {
    if (step === bpStep()) crisisInstead(sentence);
    return;
  }
  // The two readings run side by side, and each turns its own failure into null, so one failing
  // does not throw away the other. Without an engine the first is simply undefined.
  const [read, when] = await Promise.all([
    globalThis.TOLVEK_ENGINE?.value('intent.interpret', [sentence, intentCtx()]).catch(() => null),
    whenSaid(sentence, reply).catch(() => null),
  ]);
  if (step !== bpStep()) return;
  // An empty record stands in for a failed or odd reading, so the lookups below need no checks of
  // their own.
  const own = isRecord(read) ? read : {};
  const title = reply?.title || own['title'];
  // Zero, a missing value and NaN all fall through to the next choice, down to 120.
  const mins = reply?.mins || Number(own['estimateMin']) || USUAL_MIN;
  // The sentence serves as title when the first choice comes out empty. The length is held between
  // 15 and 600 and rounded: 5 becomes 15, 47.6 becomes 48, 900 becomes 600.
  setPlanDraft({
    title: said(title, TITLE_MAX) || said(sentence, TITLE_MAX),
    mins: Math.round(Math.min(MAX_MINS, Math.max(MIN_MINS, mins))),
    at: instantOf(when),
  });
  // Called without a time, so it takes the one just put into the draft, which may be null.
  await bpCheck();
}

/* When */

/** `at`: a time picked by hand; else the one there is, if any. */
export async function bpCheck(at: number | null = planDraft?.at ?? null): Promise<void> {
  // Also true when there is no draft at all, so below this point there is one with a title.
  if (!planDraft?.title) {
    toast(t('errors.whatIsIt'));
    return;
  }
  // No time is no fault: the check then goes ahead without one. A time with a fault never reaches
  // the server.
  const fault = at === null ? '' : timeFault(at);
  if (fault) {
    otherTime(fault);
    return;
  }
  // Copied instead of changed in place, and kept in a constant so that the length sent below
  // belongs to this very check.
  const draft = { ...planDraft, at };
  setPlanDraft(draft);
  wait('v2.buddy.checking', 'buddyPlan.lookingAtWeek');
  // Read after the waiting text is up, as in `bpRead`; both the answer and the failure are dropped
  // if the step has changed since.
  const step = bpStep();
  // `getTimezoneOffset` counts minutes behind UTC, so the sign is turned: two hours ahead of UTC
  // gives -120 there and 120 here.
  const body = {
    with: planWith,
    at: at === null ? null : new Date(at).toISOString(),
    mins: draft.mins,
    tzMin: -new Date().getTimezoneOffset(),
  };
  try {
    const { free, busy, slots } = await api('/api/plans/check', { method: 'POST', body });
    if (step !== bpStep()) return;
    // Confirmation needs both a time and a plain `true`. With no time asked for, the answer leads
    // to the list of times, whatever `free` says. Slots that can't be read as a time are left out
    // of it.
    if (at !== null && free === true) bpConfirm(at);
    else
      bpSlots(
        at,
        texts(busy),
        list(slots).flatMap((slot) => instantOf(slot) ?? []),
      );
  } catch (error) {
    // A failure that arrives late is as unwelcome as a late answer, so the same test stands here.
    if (step !== bpStep()) return;
    const why = (error instanceof Error && error.message) || t('v2.buddy.tryAgainSoon');
    // The way back leads to the first step, which empties the draft.
    bpPaint(
      () => t('errors.couldNotCheck'),
      () => html`<p>${esc(why)}</p><div class="stack">${way(t('buttons.back'), press('bpAskWhat'))}</div>`,
    );
  }
}

/**
 * Serves two cases. With `at` null nobody is named as busy and the times are an offer; with a
 * time, the heading says who is busy then. An empty list of slots gets a sentence of its own.
 */
function bpSlots(at: number | null, busy: readonly string[], slots: readonly number[]): void {
  const rows = () =>
    slots.map(
      (slot) =>
        html`<li><button type="button" class="togpick" ${press('bpConfirm', slot)}><span class="row-name">${esc(prettyWhen(slot))}</span><span class="row-meta">${esc(t('buddyPlan.everyoneIsFree'))}</span></button></li>`,
    );
  bpPaint(
    () => (at === null ? t('v2.buddy.whenAllFree') : t('v2.buddy.busyThen', { who: nameList(busy) })),
    () => html`<p>${esc(t(at === null ? 'v2.buddy.nobodyHasAnything' : 'v2.buddy.pickAnother'))}</p>
    ${
      slots.length
        ? html`<div class="field"><span class="label" id="bptimes">${esc(t('buddyPlan.timesThatWork'))}</span><ul aria-labelledby="bptimes">${rows()}</ul></div>`
        : html`<p>${esc(t('buddyPlan.nothingSuitsEveryone'))}</p>`
    }
    <div class="stack">${way(t('buttons.chooseADifferentTime'), press('bpPickTime'))}${way(t('buttons.changeWhatItIs'), press('bpAskWhat'))}</div>`,
  );
}

/**
 * The form's submit and the button both end in `bpManual`, so Enter does the same as a press.
 */
export function bpPickTime(): void {
  if (!planDraft) return;
  const { title, mins } = planDraft;
  bpPaint(
    () => t('buddyPlan.whenSuitsYou'),
    () => html`<p>${esc(`${title}, ${fmtHm(mins)}.`)}</p>
    <form class="field" ${on('submit', 'bpManual')}><label for="bpat">${esc(t('forms.time'))}</label>${timeField('bpat')}</form>
    <div class="stack">${main(t('buttons.checkThat'), press('bpManual'))}${way(t('buttons.letTolvekFindOne'), press('bpCheck'))}</div>`,
  );
}

/** Says what is wrong with a time, where another one can be picked. */
function otherTime(fault: string): void {
  // The time with the fault leaves the draft, or the next `bpCheck` without an argument would take
  // it up again.
  if (planDraft) setPlanDraft({ ...planDraft, at: null });
  // If the time field is already on the sheet it is left alone, with what was typed in it;
  // otherwise the step that has one is painted first.
  if (!box('bpat')) bpPickTime();
  toast(fault);
}

/**
 * An empty or missing field is turned into NaN, which makes an invalid date, so it gets the same
 * message as text that can't be read as a time.
 */
export async function bpManual(): Promise<void> {
  const at = new Date(box('bpat')?.value || Number.NaN).getTime();
  if (Number.isNaN(at)) toast(t('errors.pickTime'));
  else await bpCheck(at);
}

/* The proposal */

export function bpConfirm(at: number): void {
  // A time to confirm is of no use without the title and length in the draft.
  if (!planDraft) return;
  // `bpSend` takes the time from the draft, and a slot pressed in the list may differ from the
  // time that was checked.
  setPlanDraft({ ...planDraft, at });
  const { title } = planDraft;
  bpPaint(
    () => prettyWhen(at),
    () => html`<p>${esc(t('v2.buddy.confirmSub', { why: t('v2.buddy.everyoneFreeThen'), title, names: pickedNames() }))}</p>
    <p class="fnote">${esc(t('help.askedNotTold'))}</p>
    <div class="stack">${main(t('buttons.proposeIt'), press('bpSend'))}${way(t('buttons.changeSomething'), press('bpAskWhat'))}</div>`,
  );
}

/**
 * Shared by all presses: a second one while the first is under way would propose the same plan
 * twice.
 */
let sending = false;

export async function bpSend(): Promise<void> {
  // Nothing is sent without a draft and a time in it.
  if (!planDraft?.at || sending) return;
  const { title, mins, at } = planDraft;
  // The sheet may have been open for long.
  const fault = timeFault(at);
  // The picker comes up in place of the confirmation, and nothing has been sent.
  if (fault) {
    otherTime(fault);
    return;
  }
  // Set after the early returns, which would otherwise leave it on, and before the first wait, so
  // no second press slips in between.
  sending = true;
  try {
    const body = { with: planWith, title, mins, at: new Date(at).toISOString() };
    await api('/api/plans', { method: 'POST', body });
  } catch (error) {
    // The draft and the sheet stay as they are, so the same proposal can be sent with another
    // press.
    toast((error instanceof Error && error.message) || t('errors.couldNotSend'));
    return;
  } finally {
    // Runs after success and failure alike, also with the `return` above.
    sending = false;
  }
  // Let go once the server has taken the plan, not before. The list is then loaded before the
  // message says it worked.
  setPlanDraft(null);
  closeOverlay('bp');
  await showPlans();
  toast(t('success.planProposed'));
}
