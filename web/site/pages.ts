// What every public page can do beyond being read: its theme, its menu, its header and its languages.
import { startHeader } from './pages/header.ts';
import { startLanguages } from './pages/languages.ts';
import { startMenu } from './pages/menu.ts';
import { startSignedIn } from './pages/signed-in.ts';
import { startTheme } from './theme.ts';

startTheme();
startMenu();
startHeader();
startLanguages();
startSignedIn();
