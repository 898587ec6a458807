// The programs that can be had for this device. Each is offered only once its file is there.
import { tolvekAsset } from '../base/assets.ts';
import { deviceKind } from '../core/device-kind.ts';

export type Program = 'windows' | 'mac' | 'linux' | 'android' | 'extension';

const FILES: Record<Program, readonly [file: string, there: () => boolean | undefined]> = {
  windows: ['tolvek-setup.exe', () => globalThis.TOLVEK_EXE],
  mac: ['tolvek-mac.dmg', () => globalThis.TOLVEK_DMG],
  linux: ['tolvek-linux.AppImage', () => globalThis.TOLVEK_LINUX],
  android: ['tolvek.apk', () => globalThis.TOLVEK_APK],
  extension: ['tolvek-extension.zip', () => globalThis.TOLVEK_EXTENSION],
};

export const canHave = (program: Program): boolean => FILES[program][1]() === true;
export const fileOf = (program: Program): string => tolvekAsset(FILES[program][0]);

/** The Android app, for a phone that doesn't have it yet. */
export const apkOffered = (): boolean => deviceKind() === 'android' && canHave('android');
