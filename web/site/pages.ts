// What every public page can do beyond being read: its theme, its menu, its header and its languages.
import { startHeader } from './pages/header.ts';
import { startLanguages } from './pages/languages.ts';
import { startMenu } from './pages/menu.ts';
import { startTheme } from './theme.ts';

startTheme();
startMenu();
startHeader();
startLanguages();
// Who is signed in is let in, without the form in between.
try {
  if (localStorage.getItem('tolvek.token'))
    for (const link of document.querySelectorAll<HTMLAnchorElement>('a[href="/login#register"]'))
      link.href = '/app';
} catch {
  // The sign-in page finds out itself.
}
