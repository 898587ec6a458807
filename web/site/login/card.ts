// The card of the sign-in page: its elements by name, its message line, and a field that must be looked at again.

export const at = <E extends HTMLElement = HTMLElement>(id: string): E =>
  document.getElementById(id) as unknown as E;
export const field = (id: string): HTMLInputElement => at<HTMLInputElement>(id);

/** An element with its text and whatever stands in it. */
export function make<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  more: Partial<HTMLElementTagNameMap[K]> = {},
  ...inside: (Node | string)[]
): HTMLElementTagNameMap[K] {
  const el = Object.assign(document.createElement(tag), more);
  el.append(...inside);
  return el;
}

export const show = (id: string, shown: boolean): void => {
  at(id).hidden = !shown;
};

/** Leads to the heading of what stands in the card now: whoever brought it there begins at its top. */
export function toHeading(): void {
  at('title').tabIndex = -1;
  at('title').focus();
}

/**
 * One sentence for the person. Nothing takes the last one away. `about`: what it speaks of. Above the buttons of a long
 * form it would be off the screen.
 */
export function say(text: string, kind: 'error' | 'good' = 'error', about?: Element | null): void {
  const line = at('msg');
  if (about) about.after(line);
  else document.querySelector('#card > .acts')?.before(line);
  line.className = kind === 'error' ? 'msg msg--error' : 'msg';
  line.textContent = text;
  line.hidden = !text;
}

/** What is wrong is said before what the field says of itself anyway, such as the form of a name. */
function describe(input: HTMLElement, wrong: boolean): void {
  const own = (input.getAttribute('aria-describedby') ?? '').replace(/^msg ?/, '');
  const all = `${wrong ? 'msg ' : ''}${own}`.trim();
  if (all) input.setAttribute('aria-describedby', all);
  else input.removeAttribute('aria-describedby');
}

/** Says what is wrong with a field and leads there. */
export function badField(id: string, text: string): void {
  const input = field(id);
  say(text, 'error', input.closest('.field, .check'));
  input.setAttribute('aria-invalid', 'true');
  describe(input, true);
  input.focus({ preventScroll: true });
  input.scrollIntoView({ block: 'center', behavior: 'smooth' });
}

export function clearMarks(event: Event): void {
  const input = event.target;
  if (!(input instanceof HTMLElement) || !input.hasAttribute('aria-invalid')) return;
  input.removeAttribute('aria-invalid');
  describe(input, false);
}
