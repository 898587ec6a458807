// Wakes what can be played on the front page. Everything else on it is words and pictures.

import { startAmbient, startReveal } from '../landing/moving.ts';
import { startInside } from '../landing/phone.ts';
import { startPictures } from '../landing/pictures.ts';
import { startPlan } from '../landing/plan.ts';
import { cardOf, onAct } from '../landing/steps.ts';
import { startTimer } from '../landing/timer.ts';

const wake = (name: string, start: (element: HTMLElement) => void) => {
  const element = document.querySelector<HTMLElement>(`[data-play="${name}"]`);
  if (element) start(element);
};

wake('timer', startTimer);
wake('plan', startPlan);
wake('back', (element) => {
  const card = cardOf(element);
  onAct(element, { back: () => card.show('done'), again: () => card.show('idle') });
});
startInside();
startPictures();
startReveal();
startAmbient();
