// Whoever is signed in is let in, without the form in between: at once, and also when they sign in in another tab.

export function startSignedIn(): void {
  const links = [...document.querySelectorAll<HTMLAnchorElement>('a[href$="/login#register"]')].map(
    (link) => [link, link.href] as const,
  );
  const follow = () => {
    let signedIn = false;
    try {
      signedIn = !!localStorage.getItem('tolvek.token');
    } catch {
      // The sign-in page finds out itself.
    }
    document.documentElement.toggleAttribute('data-signed-in', signedIn);
    for (const [link, form] of links) link.href = signedIn ? '/app' : form;
  };
  follow();
  addEventListener('storage', follow);
  // The page as it was left may be shown again.
  addEventListener('pageshow', follow);
}
