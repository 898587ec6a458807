// What the room of devices offers by name.
export {
  addSite,
  blockingSettingsHTML,
  dropSite,
  setFocusPref,
  suggestSite,
} from './blocking.ts';
export { downloadsSettingsHTML, extSettingsHTML } from './downloads.ts';
export {
  desktopChanged,
  focusOff,
  focusOn,
  focusSetupDone,
  focusSetupSkip,
  followHold,
  openNativeApps,
  openNativeSetup,
  refreshFocusState,
  sessShutHTML,
} from './hold.ts';
export { doInstall, installSettingsHTML } from './install.ts';
export { iosHoldAuthorize, iosHoldPick } from './iphone.ts';
export { wireLinks } from './links.ts';
export { lockNextFieldHTML, setLockNext } from './lock-row.ts';
export { paintModeStrip } from './mode-strip.ts';
export { barColour, initNative, splashDone } from './native.ts';
export { paintWidgets, sendNextUp } from './next-up.ts';
export { dismissPiece, maybeOfferPiece } from './piece.ts';
export { reportPlatform, sendAgeSignal } from './reports.ts';
export { deviceSetupCardHTML } from './setup-card.ts';
export { copySteps, saveLink, shortcutAdded, shortcutsOpened } from './shortcuts.ts';
export { runSelfUpdate } from './update-sheet.ts';
export { checkAppUpdate, extAnnounced } from './updates.ts';
export { nativeLanguage } from './widget.ts';
export { addPhoneWidget, pickDesktopWidget, setWidgetTop, widgetSettingsHTML } from './widget-settings.ts';
