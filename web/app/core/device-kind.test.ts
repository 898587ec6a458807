// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { setDev } from './device.ts';
import { canAutomate, deviceId, deviceKind, needsSetup } from './device-kind.ts';

afterEach(() => vi.unstubAllGlobals());

const device = (userAgent: string, platform = '', maxTouchPoints = 0, [width, height] = [1440, 900]) => {
  vi.stubGlobal('navigator', { userAgent, platform, maxTouchPoints });
  vi.stubGlobal('screen', { width, height });
};

// A device that calls itself a Mac is told by its touch points and its screen: with 5 points, 820
// by 1180 is an iPad and 390 by 844 a phone. `ANDROID` is recognised in capitals, but `ipad` in
// small letters is not.
test.each([
  ['an iPad that says it is a Mac', ['Macintosh', 'MacIntel', 5, [820, 1180]], 'ipad'],
  ['a phone that says so', ['Macintosh', 'MacIntel', 5, [390, 844]], 'iphone'],
  ['a Mac', ['Macintosh', 'MacIntel', 0], 'desktop'],
  ['capitals', ['ANDROID 15', 'Linux'], 'android'],
  ['small letters', ['ipad'], 'desktop'],
  ['an iPod', ['iPod touch'], 'iphone'],
] as const)('%s', (_, is, kind) => {
  device(...(is as unknown as Parameters<typeof device>));
  expect(deviceKind()).toBe(kind);
});

test('a device keeps its name, and a linked computer has nothing to set up', () => {
  device('X11; Linux');
  // A stored id that is no text is replaced. The new one then stays, even when the device later
  // reports itself as Android.
  setDev({ deviceId: { odd: true } as never });
  const id = deviceId();
  expect(id).toMatch(/^desktop-\w{1,8}$/);
  expect([needsSetup(), canAutomate()]).toEqual([true, false]);
  setDev({ extLinked: true });
  device('Android');
  expect([deviceId(), needsSetup()]).toEqual([id, true]);
  device('X11; Linux');
  expect([needsSetup(), canAutomate()]).toEqual([false, true]);
});
