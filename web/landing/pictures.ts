// Pictures move for a moment when they come into view, and again under the pointer. Then they stand still.

export const still = (): boolean =>
  document.documentElement.dataset['motion'] === 'still' ||
  matchMedia('(prefers-reduced-motion: reduce)').matches;

const MOMENT_MS = 5000;

export function startPictures(): void {
  if (still() || !('IntersectionObserver' in window)) return;
  const ending = new WeakMap<Element, number>();
  const rest = (picture: Element) => {
    window.clearTimeout(ending.get(picture));
    picture.classList.remove('is-live');
  };
  const play = (picture: Element) => {
    if (picture.classList.contains('is-live') || still()) return;
    picture.classList.add('is-live');
    ending.set(
      picture,
      window.setTimeout(() => rest(picture), MOMENT_MS),
    );
  };
  const seen = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) (isIntersecting ? play : rest)(target);
    },
    { rootMargin: '0px 0px -10% 0px', threshold: 0.5 },
  );
  for (const picture of document.querySelectorAll('.vig')) {
    seen.observe(picture);
    (picture.closest('li') ?? picture).addEventListener('pointerenter', () => play(picture));
  }
}
