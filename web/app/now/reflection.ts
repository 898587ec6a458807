// One line in the evening on what moved forward: optional, answerable on a bad day, and never scored.

import { dayStr, todayStr } from '../base/days.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, on, press } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { askCalmly } from '../frame/calmly.ts';
import { enterField } from '../frame/focus.ts';
import { helpInstead } from '../frame/help.ts';
import { quietly } from '../frame/quietly.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, mountSheet, openPanel } from '../frame/sheets.ts';
import { focusByDay } from '../progress/series.ts';
import { reward } from '../rewards/reward.ts';

const EVENING_HOUR = 20;
const NOTE_MAX = 180;
const KEPT = 120;
const SETTLE_MS = 2600;

/** Once a day, in the evening, and only when there is something to look back on. */
export function reflectionDue(): boolean {
  const today = todayStr();
  if (new Date().getHours() < EVENING_HOUR || S.reflections.some((r) => r.day === today)) return false;
  return S.log.some((entry) => dayStr(entry.at) === today);
}

/** Asked once after a start. */
export function offerReflection(): void {
  const offer = () => {
    if (reflectionDue()) askCalmly('reflection', askReflection, { may: reflectionDue });
  };
  setTimeout(() => quietly(offer), SETTLE_MS);
}

/** The day that was asked about: the answer can come after midnight. */
let askedOn = '';

export function askReflection(): void {
  if (sess || openPanel('ref')) return;
  askedOn = todayStr();
  const minutes = focusByDay(1)[0] ?? 0;
  mountSheet(
    'ref',
    () => html`<section class="sheet" id="refsheet" aria-labelledby="reft"><span class="grab"></span><h2 id="reft">${esc(t('reflection.whatMovedForward'))}</h2>
    <p>${esc(t('v2.reflect.about', { time: fmtHm(minutes) }))}</p>
    <form ${on('submit', 'saveReflection')}><input class="input" id="refText" maxlength="${NOTE_MAX}" autocomplete="off" enterkeyhint="done" aria-labelledby="reft" placeholder="${esc(t('placeholders.reflectionExample'))}"></form>
    <div class="stack"><button type="button" class="btn btn--primary btn--full" ${press('saveReflection')}>${esc(t('buttons.saveIt'))}</button><button type="button" class="btn btn--tertiary btn--full" ${press('skipReflection')}>${esc(t('buttons.notTonight'))}</button></div></section>`,
    // A line half written is not lost to a press beside it.
    { unanswered: leave, onDismiss: () => undefined },
  );
  enterField('refText');
}

/** Nobody looks back on an evening in the morning, nor once more on the laptop. What was typed stays. */
const MORNING_HOUR = 5;
export function dropReflection(): void {
  const morning = askedOn !== todayStr() && new Date().getHours() >= MORNING_HOUR;
  const answered = S.reflections.some(({ day }) => day === askedOn);
  if ((morning || answered) && openPanel('ref') && !box()?.value.trim()) closeOverlay('ref');
}

/** One entry for each day, also where another device has answered meanwhile. */
function keep(note: string | null): void {
  const day = askedOn || todayStr();
  const before = S.reflections.find((entry) => entry.day === day)?.note;
  const line = before && note && before !== note ? `${before} ${note}` : note || before;
  const others = S.reflections.filter((entry) => entry.day !== day);
  S.reflections = [...others, { day, note: line?.slice(0, NOTE_MAX) ?? null, at: Date.now() }].slice(-KEPT);
  save();
  closeOverlay('ref');
}

const box = (): HTMLInputElement | null => document.getElementById('refText') as HTMLInputElement | null;

export function saveReflection(): void {
  if (helpInstead(box())) return;
  const said = box()?.value.trim() ?? '';
  keep(said.slice(0, NOTE_MAX) || null);
  if (said)
    reward({
      coins: 8,
      xp: 10,
      what: `reflection ${askedOn}`,
      msg: t('v2.reflect.noted'),
      sub: t('v2.reflect.worth'),
    });
  render();
}

export const skipReflection = (): void => keep(null);

/** By Escape or Back. A line that was typed is an answer. */
const leave = (): void => (box()?.value.trim() ? saveReflection() : skipReflection());
