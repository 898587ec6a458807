// What scrolling does to the frame: the header leaves the harbour picture, and the dock's glass thickens as
// content runs behind it. At most one of each on a frame, and no glass while motion is held still.
import { eachFrame } from '../../lib/each-frame.ts';
import { quietly } from './quietly.ts';
import { paintPast } from './render.ts';
import { motionStill } from './still.ts';

const calm = ['(prefers-reduced-motion: reduce)', '(prefers-reduced-transparency: reduce)'];

const still = (): boolean =>
  motionStill() || (quietly(() => calm.some((query) => matchMedia(query).matches)) ?? false);

function thicken(): void {
  const dock = document.querySelector<HTMLElement>('#app > nav');
  if (!dock) return;
  const at = still() ? 0 : window.scrollY;
  // Set on the dock alone: on the root each step would restyle the whole page.
  dock.style.setProperty('--glass-thick', String(Math.min(1, at / 90)));
  dock.style.setProperty('--spec-x', `${30 + ((at % 320) / 320) * 40}%`);
}

const paintGlass = eachFrame(() => quietly(thicken));
const paintHead = eachFrame(() => quietly(paintPast));

export function startGlass(): void {
  window.addEventListener(
    'scroll',
    () => {
      // White type over a list is a matter of legibility, not of motion.
      paintHead();
      if (!still()) paintGlass();
    },
    { passive: true },
  );
  for (const query of calm) quietly(() => matchMedia(query).addEventListener('change', paintGlass));
}
