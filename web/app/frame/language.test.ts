// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { openState } from '../core/disk.ts';
import { S } from '../core/state.ts';
import { initI18n, setLanguage } from './language.ts';

const painted = vi.fn();
let announce = () => {};
const library = {
  manual: false,
  loads: true,
  speaks: 'en',
  getLanguage: () => library.speaks,
  onChange: (fn: () => void) => {
    announce = fn;
  },
  init: async () => ({ language: 'en', locale: 'en-GB' }),
  isManual: () => library.manual,
  getLocale: () => 'en-GB',
  t: (key: string) => key,
  // The change is announced before the answer returns, while setLanguage is still at work: a
  // second paint would show up in the count. A failed load answers with English, whatever was
  // asked for.
  choose: async () => {
    announce();
    return library.loads ? { language: 'de', locale: 'de-DE' } : { language: 'en', locale: 'en-GB' };
  },
};

beforeEach(() => {
  localStorage.clear();
  openState();
  document.body.innerHTML = '<div id="overlays"></div>';
  // The same object is reset, not replaced, because its functions read their flags from `library`.
  vi.stubGlobal('I18N', Object.assign(library, { manual: false, loads: true, speaks: 'en' }));
  board.render = painted.mockClear();
});

test('a language worked out from the browser is no choice of the account', async () => {
  await initI18n();
  expect([S.locale, painted.mock.calls.length]).toEqual([null, 0]);
  library.manual = true;
  await initI18n();
  expect(S.locale).toBe('en-GB');
});

test('the first screen is drawn again only when another language has come for it', async () => {
  vi.spyOn(library, 'init').mockImplementationOnce(async () => {
    // The timer lets initI18n's microtask note English as the language drawn. Only then does the
    // language turn to German, so the two differ and one repaint follows.
    await new Promise((go) => setTimeout(go));
    library.speaks = 'de';
    return { language: 'de', locale: 'de-DE' };
  });
  await initI18n();
  expect(painted).toHaveBeenCalledTimes(1);
});

test('a choice is kept and painted once; one that fails to load changes nothing and says so', async () => {
  await initI18n();
  // Forgets paints from the start, so that the count is of the choice alone.
  painted.mockClear();
  await setLanguage('de');
  expect([S.locale, painted.mock.calls.length]).toEqual(['de-DE', 1]);
  library.loads = false;
  await setLanguage('fr');
  expect(S.locale).toBe('de-DE');
  // The library's t returns the key itself, so the toast can be compared with a key.
  expect(document.getElementById('toast')?.textContent).toBe('errors.languageNotHere2');
});
