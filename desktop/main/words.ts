// The program's words in the person's language. A Mac has apps and a menu bar where others have programs and a tray.
import { localeOf, wordsOf } from '../lib/strings.ts';
import type { Program } from './program.ts';

const MAC_WORDS: Readonly<Record<string, string>> = {
  'v2.desktop.trayRunning': 'v2.desktop.macTrayRunning',
  'v2.desktop.pickTitle': 'v2.desktop.macPickTitle',
  'v2.desktop.pickNote2': 'v2.desktop.macPickNote',
  'v2.desktop.pickNone': 'v2.desktop.macPickNone',
  'v2.desktop.pickName': 'v2.desktop.macPickName',
  'v2.desktop.pickBrowse': 'v2.desktop.macPickBrowse',
  'v2.desktop.pickSearch': 'v2.desktop.macPickSearch',
  'v2.desktop.pickLoading': 'v2.desktop.macPickLoading',
};

export function words(p: Program) {
  const { pick, t } = wordsOf(p.host.words);
  const word = (key: string) => (p.host.platform === 'darwin' && MAC_WORDS[key]) || key;
  const lang = () => pick(p.settings.lang);
  return {
    lang,
    tr: (key: string, values?: Readonly<Record<string, unknown>>) => t(lang(), word(key), values),
    timeText: (at: number) =>
      new Date(at).toLocaleTimeString(localeOf(lang()), { hour: '2-digit', minute: '2-digit' }),
  } satisfies Partial<Program>;
}
