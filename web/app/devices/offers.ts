// The programs that can be had for this device. Each is offered only once its file is there.
import { tolvekAsset } from '../base/assets.ts';
import type { TextKey } from '../base/words.ts';
import { dev } from '../core/device.ts';
import { deviceKind } from '../core/device-kind.ts';
import { desktopApp, nativeApp } from '../core/host.ts';
import { S } from '../core/state.ts';

export type Program = 'exe' | 'dmg' | 'linux' | 'apk' | 'ext';

const FILES: Record<Program, readonly [file: string, there: () => boolean | undefined]> = {
  exe: ['tolvek-setup.exe', () => globalThis.TOLVEK_EXE],
  dmg: ['tolvek-mac.dmg', () => globalThis.TOLVEK_DMG],
  linux: ['tolvek-linux.AppImage', () => globalThis.TOLVEK_LINUX],
  apk: ['tolvek.apk', () => globalThis.TOLVEK_APK],
  ext: ['tolvek-extension.zip', () => globalThis.TOLVEK_EXTENSION],
};

export const canHave = (program: Program): boolean => FILES[program][1]() === true;
export const fileOf = (program: Program): string => tolvekAsset(FILES[program][0]);

/** The Android app, for a phone that doesn't have it yet. */
export const apkOffered = (): boolean => deviceKind() === 'android' && canHave('apk');

/** A computer on which Tolvek runs in a browser. */
export const computerBrowser = (): boolean => deviceKind() === 'desktop' && !desktopApp() && !nativeApp();

/** The program for the system under a computer's browser. An iPad may say that it is a Mac, and an Android phone that it runs Linux. */
function programHere(): 'exe' | 'dmg' | 'linux' | null {
  const agent = navigator.userAgent ?? '';
  if (!computerBrowser()) return null;
  if (agent.includes('Windows')) return 'exe';
  if (/Macintosh|Mac OS X/.test(agent)) return (navigator.maxTouchPoints ?? 0) > 1 ? null : 'dmg';
  return /Linux|X11/.test(agent) && !/Android|CrOS/.test(agent) ? 'linux' : null;
}

/** The program for this computer, which holds more shut than a browser can. */
export function desktopOffer(): 'exe' | 'dmg' | 'linux' | null {
  const program = programHere();
  return program && canHave(program) ? program : null;
}

/**
 * Whether this Tolvek has anything that holds sites shut. The list belongs to the account: it may be written on a phone for
 * the computer at home.
 */
export const holdsSites = (): boolean =>
  desktopApp() ||
  nativeApp() ||
  !!dev().extLinked ||
  S.blockSites.length > 0 ||
  (Object.keys(FILES) as Program[]).some(canHave);

/** What is said where one is offered. */
export const OFFER_WORDS = {
  exe: {
    app: 'v2.downloads.windowsApp',
    get: 'v2.setup.device.windows.t',
    recommend: 'v2.desktop.recommend',
    btn: 'v2.setup.piece.exe.btn',
    strip: 'v2.desktop.strip',
  },
  dmg: {
    app: 'v2.downloads.macApp',
    get: 'v2.mac.setupT',
    recommend: 'v2.mac.recommend',
    btn: 'v2.mac.btn',
    strip: 'v2.mac.strip',
  },
  linux: {
    app: 'v2.downloads.linuxApp',
    get: 'v2.linux.setupT',
    recommend: 'v2.linux.recommend',
    btn: 'v2.linux.btn',
    strip: 'v2.linux.strip',
  },
} as const satisfies Record<string, Record<string, TextKey>>;
