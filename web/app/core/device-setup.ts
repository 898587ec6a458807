// How far this device's own setup has come: said here alone, for Settings, the walk and the list of what was put off. No
// other device shares it.
import { dev } from './device.ts';
import { type DeviceKind, deviceKind, needsSetup } from './device-kind.ts';

interface DeviceSetup {
  deviceId: string | null;
  platform: DeviceKind;
  status: 'not_started' | 'skipped' | 'completed';
  /** Gone through to its end on this kind of device. */
  setupForThisPlatform: boolean;
  /** Null where there is no extension to connect. */
  extensionConnected: boolean | null;
  focusReady: boolean;
  /** The kinds of device that this browser was set up as. */
  everySetupSeen: string[];
}

export function deviceSetupState(): DeviceSetup {
  const platform = deviceKind();
  const { deviceId, setupDone, setupStatus, setupPlatform, setupParts = {}, extLinked, focusReady } = dev();
  const status = setupDone ? (setupStatus ?? 'completed') : 'not_started';
  return {
    deviceId: deviceId ?? null,
    platform,
    status,
    setupForThisPlatform:
      !!setupParts[platform]?.done ||
      (status === 'completed' && (!setupPlatform || setupPlatform === platform)),
    extensionConnected: platform === 'desktop' ? !!extLinked : null,
    focusReady: !!focusReady,
    everySetupSeen: Object.keys(setupParts),
  };
}

/** One that was set up as another kind, such as a tablet that now says it is a computer, is asked again. */
export function needsDeviceSetup(): boolean {
  const { status, platform } = deviceSetupState();
  const { setupPlatform = platform } = dev();
  return needsSetup() && (status === 'not_started' || setupPlatform !== platform);
}
