// The one short message at the bottom of the screen. Its element stands in the page from the start: a reader
// does not say what a live region holds the moment it appears.

let toastT: ReturnType<typeof setTimeout> | null = null;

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
  toastT = setTimeout(() => document.getElementById('toast')?.classList.remove('show'), ms);
}
