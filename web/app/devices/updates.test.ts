// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';

// What waits for a good moment looks for one also after the page has gone.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setInterval'] }));
// Dropping the loaded modules is why the test imports updates.ts inside its body: each host gets a
// fresh copy that has offered nothing yet.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  sessionStorage.clear();
  // It offers one update in the life of a page.
  vi.resetModules();
});

/**
 * Each entry sets up one host with an installed version, 0.3.0 or build 3, that the good answer
 * below exceeds.
 */
const hosts = {
  'the desktop program': () => {
    vi.stubGlobal('TolvekDesktop', { plugins: {}, platform: 'win32', version: '0.3.0' });
    vi.stubGlobal('TOLVEK_EXE', true);
  },
  'the Android app': () => {
    vi.stubGlobal('TolvekPhone', { native: () => true, plugins: {} });
    vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Linux; Android 15)' });
    vi.stubGlobal('TOLVEK_APP_BUILD', 3);
    vi.stubGlobal('TOLVEK_APK', true);
  },
};
/**
 * The minimum follows the latest unless given, so a malformed version stands in both places at
 * once.
 */
const released = (latest: unknown, minimum: unknown = latest) => ({
  desktop: { latest, minimum },
  android: { latest, minimum },
});

test.each(Object.entries(hosts))('%s is told of no version that is none', async (name, stand) => {
  const { checkAppUpdate } = await import('./updates.ts');
  const said = async (body: string, status = 200) => {
    vi.stubGlobal('fetch', async () => new Response(body, { status }));
    return checkAppUpdate();
  };
  stand();
  const bad = ['<!doctype html><title>Tolvek</title>', '', 'null', '[]', '"1.x"', '{"desktop":"1.x"}'];
  for (const latest of ['1.x', '', null, -1, {}, '99999.0.0.0.0']) bad.push(JSON.stringify(released(latest)));
  // The body is compared along with the result, so that a failure shows which one was taken for a
  // version.
  for (const body of bad) expect([body, await said(body)]).toEqual([body, null]);
  const good = JSON.stringify(name === 'the Android app' ? released(4, 1) : released('0.4.0', '0.1.0'));
  // A well-formed answer still counts for nothing when the status is an error.
  expect(await said(good, 500)).toBeNull();
  expect(document.querySelector('#updsheet')).toBeNull();
  // The same loaded module now makes its offer, so none of the bad answers used it up. Build 4
  // against 3, with a minimum of 1, is offered and not required.
  expect(await said(good)).toBe('offered');
  expect(sessionStorage.getItem('tolvek.updOffered')).toBe(
    name === 'the Android app' ? 'android:4' : 'win:0.4.0',
  );
});
