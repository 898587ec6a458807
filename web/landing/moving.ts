// Lets the front page answer: to scrolling, and to the pointer of a mouse. With motion off nothing here begins.
import { eachFrame } from '../lib/each-frame.ts';
import { still } from './pictures.ts';

const SETTLED = 0.5;

const within = (value: number, most: number) => Math.max(-most, Math.min(most, value));

/** Says to one element at a time where the pointer is in it, from -1 to 1 both ways. */
function leaning(selector: string): (target: Element | null, x: number, y: number) => void {
  let last: HTMLElement | null = null;
  return (target, x, y) => {
    const now = target?.closest<HTMLElement>(selector) ?? null;
    if (now !== last) for (const name of ['--tx', '--ty']) last?.style.removeProperty(name);
    last = now;
    if (!now) return;
    const { left, top, width, height } = now.getBoundingClientRect();
    now.style.setProperty('--tx', (((x - left) / width) * 2 - 1).toFixed(3));
    now.style.setProperty('--ty', (((y - top) / height) * 2 - 1).toFixed(3));
  };
}

function followPointer(back: HTMLElement, front: HTMLElement): void {
  const [glow, ring, dot] = [
    back.querySelector('.glow'),
    front.querySelector('.ring'),
    front.querySelector('.dot'),
  ] as HTMLElement[] as [HTMLElement, HTMLElement, HTMLElement];
  const at = { x: innerWidth / 2, y: innerHeight / 3 };
  const trails = [
    { part: glow, speed: 0.18, ...at },
    { part: ring, speed: 0.32, ...at },
  ];
  const put = (part: HTMLElement, x: number, y: number) => {
    part.style.translate = `${x.toFixed(1)}px ${y.toFixed(1)}px`;
  };
  const follow = eachFrame(() => {
    let left = 0;
    for (const trail of trails) {
      trail.x += (at.x - trail.x) * trail.speed;
      trail.y += (at.y - trail.y) * trail.speed;
      left += Math.abs(at.x - trail.x) + Math.abs(at.y - trail.y);
      put(trail.part, trail.x, trail.y);
    }
    if (left > SETTLED) follow();
  });
  const look = eachFrame(() => {
    for (const picture of document.querySelectorAll<SVGElement>('.vig.is-live')) {
      const { left, top, width, height } = picture.getBoundingClientRect();
      const far = (from: number, size: number) => within(from / Math.max(200, size), 1).toFixed(2);
      picture.style.setProperty('--lx', far(at.x - left - width / 2, width));
      picture.style.setProperty('--ly', far(at.y - top - height / 2, height));
    }
  });
  const tilt = leaning('.pictures:not(.pictures--how) > li');
  const lean = leaning('.front .btn');

  addEventListener(
    'pointermove',
    ({ clientX, clientY, target, pointerType }) => {
      if (pointerType !== 'mouse' || still()) return;
      Object.assign(at, { x: clientX, y: clientY });
      const over = target instanceof Element ? target : null;
      front.classList.add('is-on');
      back.classList.add('is-on');
      front.classList.toggle(
        'is-over',
        !!over?.closest('a, button, summary, [role=button], input, select, textarea'),
      );
      put(dot, clientX, clientY);
      tilt(over, clientX, clientY);
      lean(over, clientX, clientY);
      look();
      follow();
    },
    { passive: true },
  );
  for (const kind of ['pointerdown', 'pointerup', 'pointercancel'] as const)
    addEventListener(kind, () => front.classList.toggle('is-down', kind === 'pointerdown'));
  document.documentElement.addEventListener('pointerleave', () => {
    front.classList.remove('is-on');
    back.classList.remove('is-on');
    tilt(null, 0, 0);
    lean(null, 0, 0);
  });
}

export function startAmbient(): void {
  const back = document.getElementById('ambient');
  const front = document.getElementById('pointer');
  if (!back || !front || still()) return;
  let shown = -1;
  const scrolled = eachFrame(() => {
    const most = Math.max(1, document.documentElement.scrollHeight - innerHeight);
    const now = Math.max(0, Math.min(1, scrollY / most));
    if (Math.abs(now - shown) <= 0.001) return;
    shown = now;
    for (const part of [back, front]) part.style.setProperty('--scrolled', now.toFixed(4));
  });
  addEventListener('scroll', scrolled, { passive: true });
  scrolled();
  if (matchMedia('(hover: hover) and (pointer: fine)').matches) followPointer(back, front);
}

const STAGGERED = '.pictures, .plays, .prices';

/** Parts come in when they are scrolled to. What is in view already stays as it is. */
export function startReveal(): void {
  if (still() || !('IntersectionObserver' in window)) return;
  const parts = document.querySelectorAll<HTMLElement>(
    `#main > section:not(:first-child) > .page-x > :not(${STAGGERED}), #main :is(${STAGGERED}) > li, body > footer > *`,
  );
  const seen = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        if (!isIntersecting) continue;
        target.classList.add('is-in');
        seen.unobserve(target);
      }
    },
    { rootMargin: '0px 0px -8% 0px' },
  );
  const below = [...parts].filter((part) => part.getBoundingClientRect().top >= innerHeight);
  let count = 0;
  let before: Element | null = null;
  for (const part of below) {
    const parent = part.parentElement;
    count = parent === before ? count + 1 : 0;
    before = parent;
    const delay = parent?.matches(STAGGERED) ? Math.min(count, 7) * 60 : Math.min(count, 4) * 70;
    part.style.setProperty('--lp-reveal-d', `${delay}ms`);
    part.classList.add('lp-reveal');
    seen.observe(part);
  }
}
