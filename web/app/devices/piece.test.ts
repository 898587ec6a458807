// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { setDev } from '../core/device.ts';
import { missingPiece } from './piece.ts';

// Without this, a file flag set for one row would still count in the next, and the row with
// nothing to have would find the exe.
afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
});

const ALL = ['TOLVEK_APK', 'TOLVEK_EXE', 'TOLVEK_DMG', 'TOLVEK_LINUX', 'TOLVEK_EXTENSION'];
const WINDOWS = 'Mozilla/5.0 (Windows NT 10.0; Win64)';
const ANDROID = 'Mozilla/5.0 (Linux; Android 15)';
/**
 * "Mac OS X" stands in this agent too, so it is computerBrowser() that keeps an iPhone from being
 * offered the dmg.
 */
const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)';

test.each([
  ['Windows, with everything there', WINDOWS, ALL, 'exe'],
  ['Windows, with the extension alone', WINDOWS, ['TOLVEK_EXTENSION'], 'ext'],
  ['Windows, with nothing to have', WINDOWS, [], null],
  ['an Android phone', ANDROID, ALL, 'apk'],
  ['an iPhone', IPHONE, ALL, null],
] as const)('%s', (_, userAgent, there, piece) => {
  vi.stubGlobal('navigator', { userAgent, platform: '', maxTouchPoints: 0 });
  vi.stubGlobal('screen', { width: 820, height: 1180 });
  for (const name of there) vi.stubGlobal(name, true);
  expect(missingPiece()).toBe(piece);
});

test('a linked extension is not missing, and the desktop program needs none', () => {
  vi.stubGlobal('navigator', { userAgent: WINDOWS, platform: '', maxTouchPoints: 0 });
  vi.stubGlobal('TOLVEK_EXTENSION', true);
  // Inside the desktop program computerBrowser() is false, so the extension isn't missed although
  // its file is there.
  vi.stubGlobal('TolvekDesktop', { plugins: {}, platform: 'win32' });
  expect(missingPiece()).toBeNull();
  // Back in a plain browser, with no exe to be had, the second null can come only from extLinked.
  vi.stubGlobal('TolvekDesktop', undefined);
  setDev({ extLinked: true });
  expect(missingPiece()).toBeNull();
});
