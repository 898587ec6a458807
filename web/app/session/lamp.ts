// The end of a sitting: a window lights up, its minutes are counted, a quiet tone sounds. Only then come coins and the
// break. On a landmark day it is three times as large and as slow.
import { board } from '../base/board.ts';
import { minutesWord } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { ghostOn, juiceOn } from '../core/flags.ts';
import { rewardsHidden } from '../frame/appearance.ts';
import { nodesOf } from '../frame/paint.ts';
import { quietly } from '../frame/quietly.ts';
import { motionStill } from '../frame/still.ts';
import { playLampCue, playMilestoneCue } from '../sound/cues.ts';

export const JUICE_MS = 1600;
export const JUICE_STILL_MS = 600;
const LARGER = 3;
export const MILE_MS = JUICE_MS * LARGER;
/** Days in a row that are landmarks. */
const MILESTONE_DAYS: readonly number[] = [3, 7, 14, 30, 60, 100, 200, 365];
const COUNT_FROM = 400;
const COUNT_TO = 1100;
const GONE_MS = 200;

export const isMilestoneDay = (streak: number): boolean => MILESTONE_DAYS.includes(streak);

function juiceMotes(scale: number): Markup {
  const some = (least: number, span: number) => least + Math.random() * span;
  return html`${Array.from({ length: 6 + Math.floor(Math.random() * 5) }, () => {
    const dx = (some(-38, 76) * scale).toFixed(1);
    const dy = (some(-98, 46) * scale).toFixed(1);
    const wait = Math.round(some(0, 260) * scale);
    return html`<i class="juice-mote" style="${esc(`--dx: ${dx}px; --dy: ${dy}px; --wait: ${wait}ms; --size: ${some(0.5, 0.5).toFixed(2)}`)}"></i>`;
  })}`;
}

const juiceStage = (minutes: number, still: boolean, scale: number): Markup =>
  html`<div class="juice-scene"><i class="juice-bloom"></i><i class="juice-window"></i><i class="juice-reflect"></i>${
    ghostOn() ? html`<i class="juice-ghost"></i>` : NONE
  }${!still && juiceMotes(scale)}</div><p class="juice-count"><span class="juice-num num">${esc(minutesWord(still ? minutes : 0))}</span></p>`;

/** Fast at first, slowing into the minutes that were worked. */
function juiceTick(el: HTMLElement, minutes: number, scale: number): void {
  const from = performance.now();
  const step = () => {
    const ms = (performance.now() - from) / scale;
    const p = Math.min(1, Math.max(0, (ms - COUNT_FROM) / (COUNT_TO - COUNT_FROM)));
    el.textContent = minutesWord(Math.round(minutes * (1 - (1 - p) ** 5)));
    if (p < 1) requestAnimationFrame(step);
  };
  step();
}

/** How long what follows an ending waits for it. */
export function sessionEndHold(streak: number, arrives = false): number {
  if (!juiceOn()) return 0;
  return (motionStill() ? JUICE_STILL_MS : JUICE_MS) * (arrives || isMilestoneDay(streak) ? LARGER : 1);
}

/** Lights the lamp and starts its count. */
function light(minutes: number, landmark: boolean): HTMLElement {
  const still = motionStill();
  const scale = landmark ? LARGER : 1;
  const stage = document.createElement('div');
  stage.id = 'juice';
  stage.className = [still && 'still', landmark && 'milestone'].filter(Boolean).join(' ');
  stage.ariaHidden = 'true';
  stage.append(nodesOf(juiceStage(minutes, still, scale)));
  document.getElementById('juice')?.remove();
  document.body.append(stage);
  board.haptic?.(18);
  const number = stage.querySelector<HTMLElement>('.juice-num');
  if (number && !still) juiceTick(number, minutes, scale);
  return stage;
}

/** Plays the ending, and calls `done` exactly once, whatever happens. */
export function sessionEndSequence(minutes: number, streak: number, done: () => void, arrives = false): void {
  if (rewardsHidden()) {
    done();
    return;
  }
  const landmark = arrives || isMilestoneDay(streak);
  if (landmark) playMilestoneCue();
  else playLampCue();
  const stage = juiceOn() && quietly(() => light(minutes, landmark));
  if (!stage) {
    document.getElementById('juice')?.remove();
    done();
    return;
  }
  setTimeout(
    () => {
      stage.dataset['closing'] = '1';
      setTimeout(() => stage.remove(), GONE_MS);
      done();
    },
    sessionEndHold(streak, arrives),
  );
}
