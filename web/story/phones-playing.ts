// Plays what happens on each phone of the story page, once, when it comes into view. A tap on it or Escape ends it.

const FRAME_MS = 20;

/**
 * Returns the function that ends the scene early. Progress is worked out from the clock and not
 * from counted ticks, so a late tick catches up instead of slowing the scene.
 */
function play(phone: HTMLElement): () => void {
  const parts = [...phone.querySelectorAll<HTMLElement>('[data-at]')];
  const said = phone.querySelector<HTMLElement>('[data-typed]');
  const words = said?.textContent ?? '';
  const typed = document.createElement('span');
  const rest = document.createElement('span');
  rest.className = 'untyped';
  said?.replaceChildren(typed, rest);
  const began = performance.now();
  phone.classList.add('is-playing');
  let timer = 0;
  const end = () => {
    window.clearInterval(timer);
    phone.classList.remove('is-playing');
    said?.replaceChildren(words);
  };
  const look = () => {
    const now = performance.now() - began;
    if (now >= Number(phone.dataset['scene'])) {
      end();
      return;
    }
    for (const part of parts) {
      const { at, until, pressed } = part.dataset;
      part.classList.toggle('on', now >= Number(at) && (!until || now < Number(until)));
      if (pressed) part.classList.toggle('is-pressed', now >= Number(pressed));
    }
    // With 22 ms a letter, 1111 ms gives 50 letters. Past the typing time the count exceeds the
    // text, and slice then simply returns all of it.
    const shown = Math.floor((now / Number(said?.dataset['typed'] || 1)) * words.length);
    typed.textContent = words.slice(0, shown);
    rest.textContent = words.slice(shown);
  };
  // Drawn once before the timer starts, so parts due at 0 are on without waiting for a tick.
  look();
  timer = window.setInterval(look, FRAME_MS);
  return end;
}

export function startPhones(still: boolean): void {
  if (still || !('IntersectionObserver' in window)) return;
  const ends = new Map<Element, () => void>();
  const seen = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        if (!isIntersecting) continue;
        // Unobserved before it plays, so scrolling back does not start it again.
        seen.unobserve(target);
        ends.set(target, play(target as HTMLElement));
      }
    },
    { threshold: 0.35 },
  );
  for (const phone of document.querySelectorAll('[data-scene]')) {
    seen.observe(phone);
    phone.addEventListener('click', () => ends.get(phone)?.());
  }
  // Scenes that are over stay in the map. Ending one twice is harmless: the timer is already
  // cleared and the same words are put back.
  addEventListener('keydown', ({ key }) => {
    if (key === 'Escape') for (const end of ends.values()) end();
  });
}
