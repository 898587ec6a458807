// Plays the opening once. Everything runs on one timeline in the browser's own animations, so that Skip ends all of it
// and Replay begins all of it.
import { LENGTH, STOPS, type Stop } from './timeline.ts';

const CURVE = 'cubic-bezier(.22,1,.36,1)';

function keyframes(stops: readonly Stop[]): Keyframe[] {
  const first = stops[0] as Stop;
  const last = stops.at(-1) as Stop;
  const whole = [
    ...(first.at > 0 ? [{ ...first, at: 0 }] : []),
    ...stops,
    ...(last.at < LENGTH ? [{ ...last, at: LENGTH }] : []),
  ];
  return whole.map(({ at, easing = CURVE, ...look }) => ({ ...look, easing, offset: at / LENGTH }));
}

/** One part on the timeline: it holds its first look until it moves, and its last one after. */
const tl = (part: HTMLElement, stops: readonly Stop[]): Animation =>
  part.animate(keyframes(stops), { duration: LENGTH, fill: 'both' });

/** The region that carries the action stays in view on every shape of window. */
export function regionFor(width: number, height: number, window: number): { box: string; narrow: boolean } {
  // As far to the left as the ship reaches while it is loaded.
  if (window < 760) return { box: '462 125 618 515', narrow: true };
  const aspect = width / Math.max(height, 1);
  const high = 1200 / aspect;
  const f = (value: number) => value.toFixed(1);
  if (high >= 640) {
    // Less sea at the sides and more sky above, but nothing that matters is cut off.
    const wide = Math.min(1200, Math.max(820, 640 * aspect));
    const left = (285 * (1200 - wide)) / 380;
    return {
      box: `${f(left)} ${f(640 - wide / aspect)} ${f(wide)} ${f(wide / aspect)}`,
      narrow: false,
    };
  }
  if (high >= 520) return { box: `0 ${f(640 - high)} 1200 ${f(high)}`, narrow: false };
  const wide = 520 * aspect;
  return { box: `${f(600 - wide / 2)} 120 ${f(wide)} 520`, narrow: false };
}

export function startOpening(still: boolean): void {
  const section = document.getElementById('story');
  const scene = document.getElementById('scene');
  const skip = document.getElementById('skip');
  const replay = document.getElementById('replay');
  if (!section || !scene || !skip || !replay) return;

  const reframe = () => {
    const { width, height } = scene.getBoundingClientRect();
    const { box, narrow } = regionFor(width, height, innerWidth);
    scene.setAttribute('viewBox', box);
    scene.setAttribute('preserveAspectRatio', narrow ? 'xMidYMax meet' : 'xMidYMax slice');
    section.classList.toggle('is-narrow', narrow);
  };
  reframe();
  addEventListener('resize', reframe);

  const running = [section, ...section.querySelectorAll<HTMLElement>('[data-tl]')].map((part) =>
    tl(part, STOPS[part.dataset['tl'] ?? ''] ?? []),
  );
  const [first] = running as [Animation];
  const playing = (on: boolean) => {
    const held = document.activeElement === skip || document.activeElement === replay;
    section.classList.toggle('is-playing', on);
    skip.hidden = !on;
    replay.hidden = on;
    if (held) (on ? skip : replay).focus({ preventScroll: true });
  };
  const end = () => {
    for (const animation of running) animation.finish();
    playing(false);
  };
  first.onfinish = () => playing(false);
  skip.addEventListener('click', end);
  replay.addEventListener('click', () => {
    for (const animation of running) {
      animation.currentTime = 0;
      animation.play();
    }
    playing(true);
  });
  if (still) end();
  else playing(true);
}
