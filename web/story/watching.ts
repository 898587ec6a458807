// Plays one round of a session on the harbour when it comes into view. Then it stands, until somebody asks for more.
import { COINS, MINUTES, REACH, RING } from './watch.ts';

/**
 * The countdown needs five ticks from 25 to 0, which is 1900 ms, so it is through before the next
 * step comes.
 */
const STEP_MS = 2600;
const TICK_MS = 380;
const LAST = 3;
const FURTHEST = 8;

export function startWatching(still: boolean): void {
  const section = document.getElementById('play');
  const picture = section?.querySelector<HTMLElement>('.watch-pic');
  const skip = document.getElementById('watch-end');
  const again = document.getElementById('watch-again');
  if (!section || !picture || !skip || !again || still || !('IntersectionObserver' in window)) return;
  // The cast hides a null: a selector that the markup of `watch.ts` does not have makes `paint`
  // throw.
  const part = (selector: string) => picture.querySelector(selector) as SVGElement;
  const steps = [...section.querySelectorAll<HTMLButtonElement>('ol button')];
  const panes = [...picture.querySelectorAll('.pane')];

  let step = 0;
  let lit = 0;
  let coins = COINS;
  let reach = REACH;
  let minutes = MINUTES;
  let ship = -60;
  let over = false;
  let countdown = 0;
  let next = 0;

  const paint = () => {
    picture.dataset['step'] = String(step);
    steps.forEach((button, i) => {
      button.ariaCurrent = i === step ? 'step' : null;
    });
    panes.forEach((pane, i) => {
      pane.classList.toggle('on', i < lit);
    });
    part('.beam').style.opacity = (0.14 + 0.03 * reach).toFixed(2);
    part('.sails').style.transform = `translate(${ship}px, 168px)`;
    // At 25 minutes the offset is 0 and the ring is full; at 10 it is 45.24, with three fifths
    // gone.
    part('.ring').style.strokeDashoffset = String(RING * (1 - minutes / MINUTES));
    part('text').textContent = String(minutes);
    part('[data-lit]').textContent = String(lit);
    part('[data-lights]').textContent = lit === 1 ? 'light' : 'lights';
    part('[data-coins]').textContent = coins.toLocaleString('en-GB');
    part('[data-reach]').textContent = String(reach);
  };
  // Entering a step is what changes the totals. Going back to 0 leaves them, so another round adds
  // to the last. The countdown is stopped first, or an old one would go on beside the new.
  const run = (to: number) => {
    step = to;
    window.clearInterval(countdown);
    if (step === 1) {
      minutes = MINUTES;
      countdown = window.setInterval(() => {
        minutes = Math.max(0, minutes - 5);
        if (!minutes) window.clearInterval(countdown);
        paint();
      }, TICK_MS);
    }
    // After the tenth window the harbour starts over with one, while coins and reach stay.
    if (step === 2) lit = lit === panes.length ? 1 : lit + 1;
    if (step === LAST) {
      coins += 3;
      if (lit % 2 === 0) reach = Math.min(FURTHEST, reach + 1);
      ship = lit % 2 ? 300 : 236;
    }
    paint();
  };
  const playing = (on: boolean) => {
    over = !on;
    // Read before either button is hidden: a hidden one cannot keep the focus, and the keyboard
    // would lose its place.
    const held = document.activeElement === skip || document.activeElement === again;
    skip.hidden = !on;
    again.hidden = on;
    if (held) (on ? skip : again).focus({ preventScroll: true });
  };
  const rest = () => window.clearInterval(next);
  const go = () => {
    rest();
    next = window.setInterval(() => {
      run(step + 1);
      if (step === LAST) end();
    }, STEP_MS);
  };
  // Skipping runs the steps that are left instead of jumping to the last, so the round's window
  // and coins still count.
  const end = () => {
    rest();
    while (step < LAST) run(step + 1);
    playing(false);
  };

  skip.addEventListener('click', end);
  picture.addEventListener('click', () => {
    if (!over) end();
  });
  again.addEventListener('click', () => {
    run(0);
    playing(true);
    go();
  });
  steps.forEach((button, i) => {
    button.disabled = false;
    button.addEventListener('click', () => {
      rest();
      run(i);
      playing(false);
    });
  });
  playing(true);
  run(0);
  // Out of view the steps pause, and later go on from where they were. `over` keeps scrolling from
  // starting a finished round again.
  new IntersectionObserver(
    ([entry]) => {
      if (over) return;
      if (entry?.isIntersecting) go();
      else rest();
    },
    { threshold: 0.25 },
  ).observe(section);
}
