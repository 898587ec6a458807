// Five minutes on one small thing. They are counted by the clock: ticks stand still on a phone that is put away.
import { cardOf, onAct } from './steps.ts';

const SECONDS = 300;

export const clockText = (seconds: number): string =>
  `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

export function startTimer(element: HTMLElement): void {
  const card = cardOf(element);
  const clock = card.part('.play-clock');
  let left = SECONDS;
  let endsAt = 0;
  let tick = 0;

  const stop = () => window.clearInterval(tick);
  const finish = () => {
    stop();
    card.show('done');
  };
  const look = () => {
    left = Math.ceil((endsAt - Date.now()) / 1000);
    if (left > 0) clock.textContent = clockText(Math.min(left, SECONDS));
    else finish();
  };
  const run = () => {
    stop();
    endsAt = Date.now() + left * 1000;
    tick = window.setInterval(look, 250);
    look();
    card.show('run');
  };
  onAct(element, {
    start() {
      left = SECONDS;
      run();
    },
    pause() {
      stop();
      card.show('pause');
    },
    resume: run,
    finish,
    again: () => card.show('idle'),
  });
}
