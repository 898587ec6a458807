// What Tolvek does, as six cards. Three of them can be played. A card holds all its pictures and words from the start
// and shows those of the step it is in (`steps.ts`): no script writes markup or words into this page.
import { esc, html, type Markup } from '../app/base/markup.ts';
import { type Copy, picture, rich, section, text } from './draw.ts';
import type { Scene } from './scenes.ts';
import type { Word } from './words.ts';

/** What stands in a card during these steps. */
const during = (steps: string, shown: boolean, inner: Markup): Markup =>
  html`<div data-in="${esc(steps)}"${!shown && html` hidden`}>${inner}</div>`;

const button = (copy: Copy, act: string, word: Word): Markup =>
  html`<button class="btn btn--secondary" type="button" data-act="${esc(act)}">${text(copy, word)}</button>`;

const card = (copy: Copy, scene: Scene, word: Word): Markup =>
  html`<li class="card play">${picture(scene)}<h3>${text(copy, word)}</h3></li>
`;

function timer(copy: Copy): Markup {
  return html`<li class="card play" data-play="timer">
<div class="play-pics">${during('idle', true, picture('go'))}${during('run pause', false, picture('focus'))}${during('done', false, picture('back'))}</div>
<h3>${text(copy, 'start')}</h3>
<div class="play-body">
<p class="play-clock num num--ticking" role="timer" data-in="run pause" hidden>5:00</p>
<p data-in="run pause" hidden>${text(copy, 'timerRunning')}</p>
<p role="status" data-done="${text(copy, 'timerDone')}"></p>
${during('idle', true, button(copy, 'start', 'timerStart'))}
${during('run', false, html`${button(copy, 'pause', 'timerPause')} ${button(copy, 'finish', 'timerFinish')}`)}
${during('pause', false, html`${button(copy, 'resume', 'timerResume')} ${button(copy, 'finish', 'timerFinish')}`)}
${during('done', false, button(copy, 'again', 'again'))}
</div>
</li>
`;
}

/** What the planning card can answer, by name. */
const ANSWERS = {
  nothing: 'planNothing',
  many: 'planTooMany',
  failed: 'planFailed',
  away: 'planAway',
  done: 'planDone',
} as const satisfies Record<string, Word>;

function plan(copy: Copy): Markup {
  const answers = Object.entries(ANSWERS).map(
    ([name, word]) => html` data-${esc(name)}="${text(copy, word)}"`,
  );
  return html`<li class="card play" data-play="plan">
${picture('talk')}
<h3>${text(copy, 'plan')}</h3>
<form class="play-body" data-rest="/site/danger.js" data-ear="/ear.js">
<label class="vh" for="play-plan">${text(copy, 'planLabel')}</label>
<textarea class="input" id="play-plan" rows="3" maxlength="600" placeholder="${text(copy, 'planExample')}"></textarea>
<button class="btn btn--primary" disabled data-busy="${text(copy, 'planBusy')}">${text(copy, 'planGo')}</button>
<p role="status"${answers}></p>
<ul class="planned" tabindex="0" aria-label="${text(copy, 'planDone')}" data-due="${text(copy, 'planDue')}" data-every="${text(copy, 'planEvery')}" hidden></ul>
${help(copy)}
</form>
</li>
`;
}

/** Stands in place of a plan when somebody's words say that they are in danger. */
export const help = (copy: Copy): Markup =>
  html`<p class="danger" role="alert" tabindex="-1" hidden>${rich(copy, 'danger')}</p>`;

function back(copy: Copy): Markup {
  return html`<li class="card play" data-play="back">
<div class="play-pics">${during('idle', true, picture('light'))}${during('done', false, picture('back'))}</div>
<h3>${text(copy, 'recover')}</h3>
<div class="play-body">
<p role="status" data-done="${text(copy, 'backDone')}"></p>
${during('idle', true, button(copy, 'back', 'back'))}
${during('done', false, button(copy, 'again', 'again'))}
</div>
</li>
`;
}

export const whatPlay = (copy: Copy): Markup =>
  section(
    copy,
    'what',
    ['whatOver', 'what'],
    html`<ul class="plays">
${timer(copy)}${plan(copy)}${card(copy, 'steer', 'steer')}${back(copy)}${card(copy, 'eat', 'wellbeing')}${card(copy, 'aboard', 'motivated')}</ul>`,
  );
