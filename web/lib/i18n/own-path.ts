// A page's copies are named by whole addresses at the site's own domain, as search engines want them. Here, wherever
// the page is served from, each leads to its path.
export function ownPath(link: HTMLLinkElement): string | undefined {
  try {
    const canonical = document.head.querySelector<HTMLLinkElement>('link[rel="canonical"]');
    const to = new URL(link.getAttribute('href') ?? '', location.href);
    const own = [location.href, canonical?.getAttribute('href') ?? location.href];
    return own.some((href) => new URL(href, location.href).origin === to.origin) ? to.pathname : undefined;
  } catch {
    return undefined;
  }
}
