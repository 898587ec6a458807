// The texts of a page and the language it is read in: one lookup for every surface.
import type { I18nLibrary } from './globals.d.ts';
import * as choice from './i18n/choice.ts';
import * as gate from './i18n/gate.ts';
import * as page from './i18n/page.ts';
import * as texts from './i18n/texts.ts';

export const i18n: I18nLibrary = {
  register: texts.register,
  has: texts.has,
  t: texts.t,
  tHtml: texts.tHtml,
  tIn: texts.tIn,
  humanise: texts.humanise,
  onChange: choice.onChange,
  // Asked anew at each call, so a caller that holds this object sees a change of language at once.
  getLanguage: () => texts.now().language,
  getLocale: () => texts.now().locale,
  // Each entry is copied, so a caller that alters its list leaves the shared one as it was.
  getLanguages: () => texts.LANGUAGES.map((l) => ({ ...l })),
  getSupportedLanguages: () => texts.LANGUAGES.map((l) => l.code),

  beginIn: choice.beginIn,
  init: choice.init,
  apply: choice.apply,
  choose: choice.choose,
  useAccountLocale: choice.useAccountLocale,
  reconcileAccount: choice.reconcileAccount,
  pendingChoice: choice.pendingChoice,
  load: choice.load,
  isManual: choice.isManual,
  isOffered: gate.isOffered,
  switcherOn: gate.switcherOn,
  getOfferedLanguages: gate.getOfferedLanguages,
  loadGate: gate.loadGate,
  getGate: gate.getGate,
  localeAlternates: gate.localeAlternates,
  countryLang: gate.countryLang,
  countryToLanguage: gate.countryToLanguage,

  applyTranslations: page.applyTranslations,
  pathLanguage: page.pathLanguage,
  copyHref: page.copyHref,
};
// Set by the import itself, for scripts that read the global instead of importing. A script that
// runs before this module finds it undefined, which is why its declared type allows that.
globalThis.I18N = i18n;
