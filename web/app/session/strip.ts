// The session while other screens are used: a strip above the tabs with its clock, Pause and Finish.
import { board } from '../base/board.ts';
import { esc, html, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { paint } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeTakeover, sessHold } from '../frame/sheets.ts';
import { lockBackHTML } from '../sound/lock-card.ts';
import { armTimer, miniTime, tick } from './clock.ts';
import { sessTitle } from './naming.ts';
import { togglePause } from './pause.ts';
import { renderSession, sessFinishWord } from './screen.ts';

const there = () => document.getElementById('sessmini');

/** A break that is on has the strip's place. */
const breakMinOn = (): boolean => !!document.getElementById('brkmini');

/** Paints the strip or takes it away. */
export function paintSessMini(): void {
  sessHold(!!document.querySelector('.session:not([data-closing])'));
  quietly(() => board.paintBreakMini?.());
  const on = !!sess?.min && !S.activeBreak;
  document.documentElement.toggleAttribute('data-sessmini', on || breakMinOn());
  let strip = there();
  if (!on) {
    strip?.remove();
    return;
  }
  if (!strip) {
    strip = document.createElement('section');
    strip.id = 'sessmini';
    strip.className = 'strip deep';
    document.body.append(strip);
  }
  strip.ariaLabel = t('v2.session.miniLabel');
  const pause = sess?.paused
    ? html`<button type="button" class="btn btn--secondary btn--small" ${press('resumeTask')}>${esc(t('buttons.resume'))}</button>`
    : html`<button type="button" class="btn btn--secondary btn--small" ${press('askPause')}>${esc(t('buttons.pause'))}</button>`;
  paint(
    strip,
    html`${lockBackHTML()}<button type="button" class="strip-main" ${press('expandSession')}><span class="vh">${esc(t('v2.session.openFull'))} </span><b>${esc(sessTitle())}</b><span class="num num--ticking" id="sessminitime">${esc(miniTime())}</span></button>${pause}<button type="button" class="btn btn--primary btn--small" ${press('finishConfirm')}>${esc(sessFinishWord())}</button>`,
  );
}

export function minimiseSession(): void {
  if (!sess) return;
  sess.min = true;
  closeTakeover('sessroot');
  render();
}

export function expandSession(): void {
  if (!sess) return;
  if (S.activeBreak) {
    // Going back to the session is the end of its break, which comes here again.
    board.leaveBreak?.();
    return;
  }
  sess.min = false;
  paintSessMini();
  renderSession();
  tick();
  armTimer();
}

/** Back into the work, from a pause or from a break. */
export function resumeTask(): void {
  if (!sess) return;
  if (sess.paused) togglePause();
  else renderSession();
}
