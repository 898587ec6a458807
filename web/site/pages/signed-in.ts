// Whoever is signed in is let in, without the form in between: at once, and also when they sign in in another tab.

export function startSignedIn(): void {
  const links = document.querySelectorAll<HTMLAnchorElement>('a[href="/login#register"]');
  const follow = () => {
    let signedIn = false;
    try {
      signedIn = !!localStorage.getItem('tolvek.token');
    } catch {
      // The sign-in page finds out itself.
    }
    document.documentElement.toggleAttribute('data-signed-in', signedIn);
    for (const link of links) link.href = signedIn ? '/app' : '/login#register';
  };
  follow();
  addEventListener('storage', follow);
  // The page as it was left may be shown again.
  addEventListener('pageshow', follow);
}
