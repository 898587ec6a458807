// What the room of devices offers by name.
export {
  desktopChanged,
  focusMissing,
  focusOff,
  focusOn,
  focusSetupDone,
  focusSetupSkip,
  focusStateNow,
  openNativeApps,
  openNativeSetup,
  refreshFocusState,
} from './hold.ts';
export { iosHoldAuthorize, iosHoldPick, iosHoldState } from './iphone.ts';
export { wireLinks } from './links.ts';
export { barColour, initNative, splashDone } from './native.ts';
export { paintWidgets, sendNextUp } from './next-up.ts';
export { nativeLanguage } from './widget.ts';
