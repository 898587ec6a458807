// "What do you want to be true?": one sentence becomes a goal, read by the same reader as everything that is told.

import { board } from '../base/board.ts';
import { icon } from '../base/icons.ts';
import { ELEMENT, esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { offline } from '../core/sync/network.ts';
import { crisisInstead, helpInstead } from '../frame/help.ts';
import { guard } from '../frame/lock.ts';
import { netNote } from '../frame/net.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { tellTolvek } from '../tell/tell.ts';

const GOAL_EXAMPLES = [
  'v2.goals.example1',
  'v2.goals.example2',
  'v2.goals.example3',
  'v2.goals.example4',
] as const;
/** What was said can be read before the sheet goes. */
const READ_MS = 2000;

const box = () => document.getElementById('goalText') as HTMLTextAreaElement | null;

export function openGoalSheet(): void {
  if (offline()) {
    netNote(t('v2.goals.settingAGoal'));
    return;
  }
  if (!guard()) return;
  mountSheet(
    'goal',
    html`<section class="sheet sheet--framed" id="goalsheet" aria-labelledby="goalt"><span class="grab"></span>
    <div class="sheet-head"><h2 id="goalt">${esc(t('v2.goals.title'))}</h2><button class="btn-icon" type="button" aria-label="${esc(t('buttons.close'))}" ${press('closeTop')}>${icon('x')}</button></div>
    <div class="sheet-body"><p>${esc(t('help.goalOutcomeExplainer'))}</p>
      <form ${on('submit', 'runGoal')}><textarea class="input" id="goalText" rows="2" aria-labelledby="goalt" placeholder="${esc(t('placeholders.exampleGoal'))}"></textarea><p class="msg" id="goalMsg" role="status"></p></form>
      <div class="stack">${GOAL_EXAMPLES.map((key) => html`<button type="button" class="btn btn--tertiary btn--small" ${press('fillGoal', ELEMENT)}>${esc(t(key))}</button>`)}</div></div>
    <div class="sheet-foot"><button type="button" class="btn btn--primary btn--full" id="goalGo" ${press('runGoal')}>${esc(t('buttons.workOutThePlan'))}</button></div></section>`,
  );
  setTimeout(() => box()?.focus({ preventScroll: true }), 220);
}

export function fillGoal(example: HTMLElement): void {
  const field = box();
  if (!field) return;
  field.value = example.textContent?.trim() ?? '';
  field.focus();
}

function say(message: string, failed = false): void {
  const line = document.getElementById('goalMsg');
  if (!line) return;
  line.textContent = message;
  line.classList.toggle('msg--error', failed);
}

function busy(on: boolean): void {
  const button = document.getElementById('goalGo') as HTMLButtonElement | null;
  if (!button) return;
  button.disabled = on;
  button.textContent = t(on ? 'common.working' : 'buttons.workOutThePlan');
  if (on) say('');
}

export async function runGoal(): Promise<void> {
  const text = box()?.value.trim() ?? '';
  if (!text) {
    say(t('v2.goals.sayFirst'), true);
    box()?.focus();
    return;
  }
  if (helpInstead(box())) return;
  busy(true);
  // This sheet has no room for a question: what is unclear is taken as it was written.
  const told = await tellTolvek(text, { noAsk: true, door: 'goal' }).catch(() => null);
  busy(false);
  if (told && 'crisis' in told) {
    crisisInstead(text);
    return;
  }
  if (!told || 'failed' in told || !told.added) {
    say(told && 'failed' in told ? told.text : t('v2.goals.nothingUsable'), true);
    return;
  }
  say('reply' in told && told.reply ? told.reply : t('v2.commit.set'));
  board.track?.('goal_set', { kind: 'message', tasks: told.added });
  setTimeout(() => {
    if (openPanel('goal')) closeOverlay('goal');
    render();
  }, READ_MS);
}
