// One line in the evening on what moved forward: optional, answerable on a bad day, and never scored.
import { fmtHm } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { helpInstead } from '../frame/help.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { anyOverlayOpen, closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { focusByDay } from '../progress/series.ts';
import { reward } from '../rewards/reward.ts';

const EVENING_HOUR = 20;
const NOTE_MAX = 180;
const KEPT = 120;
/** After the start, and between two looks whether the screen is free. */
const SETTLE_MS = 2600;
const AGAIN_MS = 5000;

/** Once a day, in the evening, and only when there is something to look back on. */
export function reflectionDue(): boolean {
  const today = todayStr();
  if (new Date().getHours() < EVENING_HOUR || S.reflections.some((r) => r.day === today)) return false;
  return S.log.some((entry) => dayStr(entry.at) === today);
}

/** Asked once after a start, as soon as nothing else is open. */
export function offerReflection(): void {
  const look = () => {
    if (!quietly(reflectionDue)) return;
    if (sess || document.hidden || anyOverlayOpen()) setTimeout(look, AGAIN_MS);
    else quietly(askReflection);
  };
  setTimeout(look, SETTLE_MS);
}

export function askReflection(): void {
  if (sess || openPanel('ref')) return;
  const time = fmtHm(focusByDay(1)[0] ?? 0);
  mountSheet(
    'ref',
    html`<section class="sheet" id="refsheet" aria-labelledby="reft"><span class="grab"></span><h2 id="reft">${esc(t('reflection.whatMovedForward'))}</h2>
    <p>${esc(t('v2.reflect.about', { time }))}</p>
    <form ${on('submit', 'saveReflection')}><input class="input" id="refText" maxlength="${NOTE_MAX}" autocomplete="off" enterkeyhint="done" aria-labelledby="reft" placeholder="${esc(t('placeholders.reflectionExample'))}"></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('saveReflection')}>${esc(t('buttons.saveIt'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('skipReflection')}>${esc(t('buttons.notTonight'))}</button></div></section>`,
    // A line half written is not lost to a press beside it.
    { unanswered: skipReflection, onDismiss: () => undefined },
  );
  setTimeout(() => document.getElementById('refText')?.focus({ preventScroll: true }), 120);
}

function keep(note: string | null): void {
  S.reflections = [...S.reflections, { day: todayStr(), note, at: Date.now() }].slice(-KEPT);
  save();
  closeOverlay('ref');
}

export function saveReflection(): void {
  const box = document.getElementById('refText') as HTMLInputElement | null;
  if (helpInstead(box)) return;
  const said = box?.value.trim() ?? '';
  keep(said.slice(0, NOTE_MAX) || null);
  if (said)
    reward({
      coins: 8,
      xp: 10,
      what: `reflection ${todayStr()}`,
      msg: t('v2.reflect.noted'),
      sub: t('v2.reflect.worth'),
    });
  render();
}

export const skipReflection = (): void => keep(null);
