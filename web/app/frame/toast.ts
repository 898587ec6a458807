// The one short message at the bottom of the screen. Its element stands in the page from the start: a reader
// does not say what a live region holds the moment it appears.

let toastT: ReturnType<typeof setTimeout> | null = null;
let aloudT: ReturnType<typeof setTimeout> | undefined;

const FADED_MS = 400;
const ANSWERED_MS = 300;
const ALOUD_MS = 5000;

/** Says a text for a moment. A later one takes its place at once. */
export function toast(message: string, ms = 2100): void {
  let el = document.getElementById('toast');
  if (!el) {
    el = document.createElement('div');
    el.id = 'toast';
    el.className = 'toast';
    el.role = 'status';
    el.ariaLive = 'polite';
    el.ariaAtomic = 'true';
    document.body.append(el);
  }
  el.textContent = message;
  el.classList.add('show');
  if (toastT) clearTimeout(toastT);
  toastT = setTimeout(() => {
    el.classList.remove('show');
    // Whoever reads the page to its end would find an hour-old message there.
    toastT = setTimeout(() => el.replaceChildren(), FADED_MS);
  }, ms);
}

/** Says a text to those who listen to the page, where others see what has changed. */
export function sayAloud(text: string): void {
  const el = document.getElementById('aloud');
  if (!el) return;
  clearTimeout(aloudT);
  // Emptied before: the same words again are news again. After what was pressed has been answered.
  el.replaceChildren();
  aloudT = setTimeout(() => {
    el.textContent = text;
    aloudT = setTimeout(() => el.replaceChildren(), ALOUD_MS);
  }, ANSWERED_MS);
}
