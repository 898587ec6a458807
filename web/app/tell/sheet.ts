// The sheet behind "Tell Tolvek": one box for whatever is in somebody's head.

import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import { readerHTML } from '../account/training.ts';
import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { offline } from '../core/sync/network.ts';
import { BUCKETS, bucketLabel, bucketOf, bucketSub, isBucket } from '../core/task.ts';
import { enterField } from '../frame/focus.ts';
import { crisisInstead, showConcern } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { netNote } from '../frame/net.ts';
import { mountSheet } from '../frame/sheets.ts';
import { CONVOS } from '../now/convo.ts';
import { noteFeature } from '../progress/research.ts';
import { choiceRow, mark } from '../tasks/add-sheet.ts';
import { planLaterDaysHTML } from '../tasks/later.ts';
import { leaveTelling, skipQuestions } from './answers.ts';
import { aiBusy, aiSay, boxUnchanged, leaveForLater, planBox, sendBox } from './box.ts';
import { boxHTML, footHTML } from './box-parts.ts';
import { meetTold, meetWanted } from './meet.ts';
import { pending } from './pending.ts';
import { askPlanner } from './planner.ts';
import { planExHTML } from './topics.ts';

const bucket = () => bucketOf({ bucket: S.aiBucket });

const whereHTML = (): Markup =>
  html`<div class="field"><span class="label">${esc(t('forms.whereItGoes'))}</span>${choiceRow(
    'planBucket',
    t('forms.whereItGoes'),
    bucket(),
    BUCKETS.map((b) => [b, bucketLabel(b)] as const),
    (b) => press('setAiBucket', b),
    true,
  )}<p class="fnote" id="planBucketNote">${esc(bucketSub(bucket()))}</p></div>${planLaterDaysHTML()}`;

const startersHTML = (): Markup =>
  html`<div class="chips">${CONVOS.map(
    ({ id, label }) =>
      html`<button type="button" class="chip" ${press('startConvo', id)}>${esc(label)}</button>`,
  )}</div>`;

const memoryHTML = (): Markup | '' =>
  S.aiContext.trim() &&
  html`<details><summary class="fold-h"><span>${esc(t('planner.whatTolvekRemembers'))}</span>${icon('caret-down', { size: 18 })}</summary><p class="fnote">${esc(S.aiContext)}</p></details>`;

const sheetHTML = (
  text: string,
): Markup => html`<section class="sheet sheet--framed tell" id="plansheet" aria-labelledby="plant"><span class="grab"></span>
    <div class="sheet-head"><h2 id="plant">${esc(t('buttons.tellTolvek'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body">
      ${boxHTML(text, true)}
      ${readerHTML('sheet')}
      <p class="fnote">${esc(t('help.tellTolvekNote'))}</p>
      ${whereHTML()}${board.meetToggleHTML?.('tell')}
      ${startersHTML()}${planExHTML()}
      ${memoryHTML()}
    </div>
    ${footHTML()}</section>`;

/** `text`: a first sentence to change, in place of what was being written. */
export function openPlanner(text?: string): void {
  // The rescue sheet has the same box. Two would answer for one another.
  if (planBox()) return;
  if (offline()) netNote(t('v2.plan.planningAI'));
  if (offline() || !guard()) {
    if (text) leaveForLater(text);
    return;
  }
  noteFeature('planner');
  mountSheet('plan', () => sheetHTML(text ?? dev().tellDraft ?? ''), { unanswered: leaveTelling });
  enterField('planText');
}

export function setAiBucket(to: string): void {
  if (!isBucket(to)) return;
  S.aiBucket = to;
  save();
  redrawPlanBucket();
}

/** Only the row and what hangs on it: whatever is being typed stays. */
export function redrawPlanBucket(): void {
  const row = document.getElementById('planBucket');
  if (!row) return;
  mark('planBucket', bucket());
  const note = document.getElementById('planBucketNote');
  if (note) note.textContent = bucketSub(bucket());
  const later = document.getElementById('planLaterDays');
  if (later) later.hidden = bucket() !== 'later';
}

export async function runPlanner(): Promise<void> {
  // Sent once more without an answer: then it goes in as it is.
  if (pending?.question && boxUnchanged()) return skipQuestions();
  const text = sendBox();
  if (!text) {
    aiSay(t('v2.plan.tellFirst'), true);
    planBox()?.focus();
    return;
  }
  // All of it, also what is too much to be read in one go.
  const whole = planBox()?.value ?? '';
  if (looksLikeCrisis(whole)) {
    // What was answered before is no answer to this.
    aiSay('');
    crisisInstead(whole);
    showConcern();
    return;
  }
  // It belongs to what was said before.
  document.getElementById('concernline')?.remove();
  try {
    const planned = await askPlanner(meetWanted(text));
    if (planned === 'owned' || planned === 'planned') meetTold();
  } finally {
    aiBusy(false);
  }
}
