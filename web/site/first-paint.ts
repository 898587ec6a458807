// Runs in the head, before anything is painted, so that the first paint is already in the person's own look.
// Whatever fails leaves the page as it is written.
(() => {
  // A press before the application's script is there: the last one, which that takes up.
  let early: HTMLElement | undefined;
  const note = ({ target }: MouseEvent): void => {
    early = (target as Element).closest<HTMLElement>('[data-click]') ?? early;
  };
  addEventListener('click', note);
  globalThis.TOLVEK_EARLY = () => {
    removeEventListener('click', note);
    return early;
  };
  try {
    const root = document.documentElement;
    const asked = new URLSearchParams(location.search).get('skin');
    if (asked === 'harbour' || asked === 'off') localStorage.setItem('tolvek.skin', asked);
    // The page is written in the skin that is shipped.
    if (localStorage.getItem('tolvek.skin') === 'off') delete root.dataset['skin'];

    let device: Record<string, unknown> = {};
    try {
      const kept: unknown = JSON.parse(localStorage.getItem('tolvek.device.v1') ?? '');
      if (kept && typeof kept === 'object') device = kept as Record<string, unknown>;
    } catch {}
    const prefers = (what: string) => matchMedia(`(prefers-${what})`).matches;
    const { theme, contrast, textSize: text, motion } = device;
    const dark = theme === 'dark' || (theme !== 'light' && prefers('color-scheme: dark'));
    root.dataset['theme'] = dark ? 'dark' : 'light';
    if (motion === 'still') root.dataset['motion'] = 'still';
    if (contrast === 'more' || (contrast !== 'normal' && prefers('contrast: more')))
      root.dataset['contrast'] = 'more';
    if (text === 'large' || text === 'larger') root.dataset['text'] = text;

    const ground = getComputedStyle(root).getPropertyValue('--ground').trim();
    document
      .querySelector('meta[name="theme-color"]')
      ?.setAttribute('content', ground || (dark ? '#0d1424' : '#f8fafc'));
  } catch {}
})();
