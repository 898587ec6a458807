// What a phone app and the desktop program need of the page as it opens. In a browser it changes nothing.
import { board } from '../base/board.ts';
import { ask, desktopApp, nativeApp } from '../core/host.ts';
import { paintBars } from '../frame/appearance.ts';
import { quietly } from '../frame/quietly.ts';
import { refreshNativeMic } from '../frame/speech.ts';
import { layPingsAgain } from '../notices/pings.ts';
import { refreshNativeNotify } from '../notices/show.ts';
import { hearExtension } from './extension.ts';
import { refreshFocusState } from './hold.ts';
import { hearInstallOffer } from './install.ts';
import { listenIosHeld, refreshIosHold } from './iphone.ts';
import { sendNextUp } from './next-up.ts';
import { hearShared } from './shared-in.ts';
import { nativeLanguage } from './widget.ts';

const MINUTE_MS = 60_000;
const SPLASH_MS = 3000;
let splashHidden = false;

/** The phone shows its own picture until the first screen stands. */
export function splashDone(): void {
  if (splashHidden) return;
  splashHidden = true;
  void ask('SplashScreen', 'hide', { fadeOutDuration: 200 });
}

/** The phone's own bar, in the colour of what stands beneath it. */
export function barColour(color: string, dark: boolean): void {
  if (!color) return;
  void ask('StatusBar', 'setBackgroundColor', { color });
  void ask('StatusBar', 'setStyle', { style: dark ? 'DARK' : 'LIGHT' });
}

export function initNative(): void {
  hearInstallOffer();
  hearExtension();
  const native = nativeApp();
  if (!native && !desktopApp()) return;
  document.documentElement.setAttribute(native ? 'data-native' : 'data-desktop', '1');
  // The next thing changes by itself, also behind other windows.
  setInterval(() => quietly(sendNextUp), MINUTE_MS);
  void refreshFocusState();
  nativeLanguage(globalThis.I18N?.getLanguage() ?? '');
  void refreshNativeNotify().then(() => {
    // What was worked out before the device had said that it may speak.
    layPingsAgain();
    board.remindAll?.();
  });
  if (!native) return;
  // The picture doesn't go by itself, also when nothing gets painted.
  setTimeout(splashDone, SPLASH_MS);
  quietly(paintBars);
  void refreshNativeMic();
  void refreshIosHold();
  listenIosHeld();
  void hearShared();
}
