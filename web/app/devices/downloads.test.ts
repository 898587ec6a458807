// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dev, setDev } from '../core/device.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { blockingSettingsHTML } from './blocking.ts';
import { downloadsSettingsHTML, extSettingsHTML } from './downloads.ts';
import { focusAddHTML, recipeText, shortcutAdded, shortcutsHTML, shortcutsOpened } from './shortcuts.ts';

// Each test gets its own copy of DEFAULTS, so the links that one test writes into S are gone
// before the next.
beforeEach(() => replaceState(clone(DEFAULTS)));
// Stubs outlive a test unless they are taken back: the navigator or TolvekDesktop of one case
// would decide what the next is offered.
afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

const SWITCHES = ['TOLVEK_APK', 'TOLVEK_EXE', 'TOLVEK_DMG', 'TOLVEK_LINUX', 'TOLVEK_EXTENSION'];
const every = (value: unknown) => {
  for (const name of SWITCHES) vi.stubGlobal(name, value);
};
const device = (userAgent: string, platform = '', maxTouchPoints = 0) => {
  vi.stubGlobal('navigator', { userAgent, platform, maxTouchPoints });
  vi.stubGlobal('screen', { width: 820, height: 1180 });
};
/**
 * Counts only links from the site's root with the download attribute right after the address, so
 * the extension's link to its how-to page stays out.
 */
const files = (markup: string) => [...markup.matchAll(/href="\/([^"]+)" download/g)].map(([, file]) => file);

const APK = 'tolvek.apk';
const EXTENSION = 'tolvek-extension.zip';

// Each row holds a name, the arguments for device() and the files in the order the page shows
// them: phone app, computer program, extension.
test.each([
  ['Windows', ['Mozilla/5.0 (Windows NT 10.0; Win64)'], [APK, 'tolvek-setup.exe', EXTENSION]],
  ['a Mac', ['Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15)'], [APK, 'tolvek-mac.dmg', EXTENSION]],
  ['Linux', ['Mozilla/5.0 (X11; Linux x86_64)'], [APK, 'tolvek-linux.AppImage', EXTENSION]],
  ['a Chromebook', ['Mozilla/5.0 (X11; CrOS x86_64)'], [APK, EXTENSION]],
  ['an Android phone', ['Mozilla/5.0 (Linux; Android 15)'], [APK]],
  ['an iPhone', ['Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)'], []],
  ['an iPad that says it is a Mac', ['Mozilla/5.0 (Macintosh; Intel Mac OS X)', 'MacIntel', 5], []],
] as const)('%s is offered what runs on it, once it is there', (_, is, rows) => {
  device(...(is as unknown as Parameters<typeof device>));
  every(true);
  expect(files(downloadsSettingsHTML())).toEqual(rows);
  // Only the boolean switches a file on: with the string 'true' none of the three settings may
  // link one.
  every('true');
  expect(files(`${downloadsSettingsHTML()}${extSettingsHTML()}${blockingSettingsHTML()}`)).toEqual([]);
});

test('the desktop program is offered the phone app alone', () => {
  device('Mozilla/5.0 (Windows NT 10.0; Win64)');
  every(true);
  // The browser is still a Windows one, so this global alone takes the setup file and the
  // extension away.
  vi.stubGlobal('TolvekDesktop', { plugins: {}, platform: 'win32' });
  expect(files(downloadsSettingsHTML())).toEqual([APK]);
  expect(extSettingsHTML()).toBe('');
});

test('an iPhone’s shortcuts are run once all that can be added were', () => {
  const link = 'https://www.icloud.com/shortcuts/abc';
  const button = document.createElement('a');
  const ready = () => dev().focusReady === true;
  S.shortcutLinks = { focus: link, unfocus: link };
  shortcutAdded('unfocus', button);
  expect(ready()).toBe(false);
  shortcutAdded('focus', button);
  expect(ready()).toBe(true);

  // Both fields go back first, or ready() would still be true from the part above. With the
  // unfocus link empty, adding focus alone is enough.
  setDev({ focusReady: false, shortcutsAdded: {} });
  S.shortcutLinks = { focus: link, unfocus: '' };
  shortcutAdded('focus', button);
  expect(ready()).toBe(true);

  setDev({ focusReady: false, shortcutsAdded: {} });
  shortcutsOpened();
  expect(ready()).toBe(true);
});

test('a link that leads elsewhere is never a button', () => {
  // The second address starts with the right host name but goes on to another domain, which a
  // check of its beginning without the slash would let through.
  S.shortcutLinks = { focus: 'javascript:alert(1)', unfocus: 'https://www.icloud.com.example/shortcuts/' };
  expect(focusAddHTML()).toBe('');
  expect(shortcutsHTML()).not.toMatch(/href="(?!shortcuts:\/\/)/);
});

test('copied steps are plain text', () => {
  // The stub answers every key alike, so both steps read the same, and the bold tags must be gone
  // from them.
  vi.stubGlobal('I18N', { tHtml: () => 'Set <b>Focus</b>' });
  expect(recipeText('focus')).toBe('Tolvek Focus\n1. Set Focus\n2. Set Focus');
});
