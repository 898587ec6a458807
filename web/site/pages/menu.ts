// The menu of a narrow page. Without scripts its button is a link to the footer, which has every page.

const WIDE = '(min-width: 980px)';

export function startMenu(): void {
  const link = document.getElementById('menubtn');
  const panel = document.getElementById('menupanel');
  if (!link || !panel) return;
  const button = document.createElement('button');
  button.type = 'button';
  button.id = link.id;
  button.className = link.className;
  button.ariaLabel = link.ariaLabel;
  button.setAttribute('aria-controls', panel.id);
  button.append(...link.childNodes);
  link.replaceWith(button);

  /** What lies beneath the open menu. */
  const beneath = [...document.body.children].filter((el) => el !== panel && !el.contains(button));
  const open = (): boolean => panel.classList.contains('open');
  const turn = (to: boolean): void => {
    panel.classList.toggle('open', to);
    document.body.classList.toggle('menu-open', to);
    button.ariaExpanded = String(to);
    for (const el of beneath) el.toggleAttribute('inert', to);
  };
  const close = (): void => {
    if (!open()) return;
    turn(false);
    button.focus();
  };
  turn(false);
  button.addEventListener('click', () => {
    if (open()) return close();
    turn(true);
    panel.querySelector<HTMLElement>('a, button')?.focus();
  });
  panel.addEventListener('click', ({ target }) => {
    if ((target as Element).closest('a')) turn(false);
  });
  document.addEventListener('keydown', (event) => {
    if (!open()) return;
    if (event.key === 'Escape') close();
    if (event.key !== 'Tab') return;
    // The button that closes it belongs to the round, though it stands in the header.
    const stops = [button, ...panel.querySelectorAll<HTMLElement>('a, button')].filter(
      (el) => el.offsetParent,
    );
    const next = stops.indexOf(document.activeElement as HTMLElement) + (event.shiftKey ? -1 : 1);
    event.preventDefault();
    stops.at(next % stops.length)?.focus();
  });
  matchMedia(WIDE).addEventListener('change', ({ matches }) => {
    if (matches && open()) turn(false);
  });
}
