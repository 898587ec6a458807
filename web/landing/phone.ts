// Stepping into the application on the page, and out again. It is there only while somebody is inside.

export function startInside(): void {
  const place = document.getElementById('try-phone');
  const toggle = document.querySelector<HTMLButtonElement>('[aria-controls="try-phone"]');
  const door = place?.querySelector<HTMLElement>('.door');
  const phone = place?.querySelector<HTMLElement>('.phone');
  const screen = phone?.querySelector('.phone-screen');
  if (!place || !toggle || !door || !phone || !screen) return;

  const set = (open: boolean) => {
    if (open) {
      const frame = document.createElement('iframe');
      frame.title = place.dataset['title'] ?? '';
      frame.src = '/demo';
      screen.replaceChildren(frame);
    } else screen.replaceChildren();
    phone.hidden = !open;
    door.hidden = open;
    toggle.ariaExpanded = String(open);
    toggle.textContent = toggle.dataset[open ? 'leave' : 'enter'] ?? '';
  };
  toggle.addEventListener('click', () => set(phone.hidden !== false));
  door.addEventListener('click', () => {
    set(true);
    toggle.focus({ preventScroll: true });
  });
  // Whoever signs in has an application of their own now.
  addEventListener('storage', ({ key, newValue }) => {
    if (key === 'tolvek.token' && newValue && !phone.hidden) set(false);
  });
}
