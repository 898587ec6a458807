// The programs that can be had for this device. Each is offered only once its file is there.
import { tolvekAsset } from '../base/assets.ts';
import type { TextKey } from '../base/words.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp, nativeApp } from '../core/host.ts';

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

/** A computer on which Tolvek runs in a browser. */
export const computerBrowser = (): boolean => deviceKind() === 'desktop' && !desktopApp() && !nativeApp();

/** The system under a computer's browser. An iPad may say that it is a Mac, and an Android phone that it runs Linux. */
function systemHere(): 'windows' | 'mac' | 'linux' | null {
  const agent = navigator.userAgent ?? '';
  if (!computerBrowser()) return null;
  if (agent.includes('Windows')) return 'windows';
  if (/Macintosh|Mac OS X/.test(agent)) return (navigator.maxTouchPoints ?? 0) > 1 ? null : 'mac';
  return /Linux|X11/.test(agent) && !/Android|CrOS/.test(agent) ? 'linux' : null;
}

/** The program for this computer, which holds more shut than a browser can. */
export function desktopOffer(): 'windows' | 'mac' | 'linux' | null {
  const system = systemHere();
  return system && canHave(system) ? system : null;
}

/** What is said where one is offered. */
export const OFFER_WORDS = {
  windows: {
    app: 'v2.downloads.windowsApp',
    recommend: 'v2.desktop.recommend',
    btn: 'v2.setup.piece.exe.btn',
    strip: 'v2.desktop.strip',
  },
  mac: {
    app: 'v2.downloads.macApp',
    recommend: 'v2.mac.recommend',
    btn: 'v2.mac.btn',
    strip: 'v2.mac.strip',
  },
  linux: {
    app: 'v2.downloads.linuxApp',
    recommend: 'v2.linux.recommend',
    btn: 'v2.linux.btn',
    strip: 'v2.linux.strip',
  },
} as const satisfies Record<string, Record<string, TextKey>>;
