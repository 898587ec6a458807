// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { setDev } from './device.ts';
import { deviceSetupState, needsDeviceSetup } from './device-setup.ts';

afterEach(() => {
  vi.unstubAllGlobals();
  // `setDev` merges into the record already stored, so without this a row would inherit members
  // such as `setupDone` from the row before it.
  localStorage.clear();
});

const IPAD = 'Mozilla/5.0 (iPad; CPU OS 18_0 like Mac OS X)';
const COMPUTER = 'Mozilla/5.0 (Windows NT 10.0; Win64)';

// The last three columns are the status, `setupForThisPlatform` and `needsDeviceSetup()`. In the
// tablet row the agent reads as `desktop` while the record says `ipad`, so a completed setup is
// still asked for again.
test.each([
  ['never set up', COMPUTER, {}, 'not_started', false, true],
  ['set up before kinds were noted', COMPUTER, { setupDone: true }, 'completed', true, false],
  [
    'skipped',
    IPAD,
    { setupDone: true, setupStatus: 'skipped', setupPlatform: 'ipad' },
    'skipped',
    false,
    false,
  ],
  ['set up as a tablet', COMPUTER, { setupDone: true, setupPlatform: 'ipad' }, 'completed', false, true],
  ['linked with its extension', COMPUTER, { extLinked: true }, 'not_started', false, false],
] as const)('a device that was %s', (_, userAgent, record, status, forThis, needs) => {
  // No platform and no touch points rule out the Mac-like iPad, leaving the agent alone to decide
  // the kind.
  vi.stubGlobal('navigator', { userAgent, platform: '', maxTouchPoints: 0 });
  setDev(record);
  const state = deviceSetupState();
  expect([state.status, state.setupForThisPlatform, needsDeviceSetup()]).toEqual([status, forThis, needs]);
});
