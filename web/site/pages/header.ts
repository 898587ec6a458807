// The header: a rule beneath it once the page has moved, and its links in the menu where they don't fit.

const MOVED = 8;

export function fitHeader(): void {
  const row = document.querySelector<HTMLElement>('.sitenav');
  const root = document.documentElement;
  root.classList.remove('nav-tight');
  if (row?.offsetParent && row.scrollWidth > row.clientWidth + 1) root.classList.add('nav-tight');
}

export function startHeader(): void {
  const head = document.querySelector('.sitehead');
  const stick = () => head?.classList.toggle('is-stuck', scrollY > MOVED);
  stick();
  addEventListener('scroll', stick, { passive: true });
  fitHeader();
  addEventListener('resize', fitHeader);
  void document.fonts?.ready.then(fitHeader);
}
