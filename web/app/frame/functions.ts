// What the frame offers by name.
export {
  cycleTheme,
  setContrastPref,
  setMotionPref,
  setRewardsHidden,
  setTextPref,
  setThemeMode,
} from './appearance.ts';
export { askMic, dictate } from './dictation.ts';
export { haptic } from './haptic.ts';
export { openSOS, setSOSCountry } from './help-sheet.ts';
export { openLanguageSheet, setLanguage } from './language.ts';
export {
  layoutCancel,
  layoutDone,
  layoutEdit,
  layoutGrab,
  layoutMove,
  layoutPick,
  layoutPreset,
  layoutResetScreen,
  layoutToggle,
} from './layout-pane.ts';
export { offlineBanner, paintSync, placeSyncDot } from './net.ts';
export { stateAhead } from './newer.ts';
export { go, render, requestRender } from './render.ts';
export {
  leaveSettingsFor,
  openSettings,
  refreshSettings,
  reopenSettings,
  repaintAfterAsk,
  setGo,
} from './settings.ts';
export { closeOverlay, closeTop } from './sheets.ts';
export { takeOver } from './take-over.ts';
export { maintenanceLock, noteBuild, reloadWhenQuiet } from './updates.ts';
export { registerSW } from './worker.ts';
export {
  setZoneMode,
  zoneFieldHTML,
  zoneKey,
  zoneLeft,
  zonePicked,
  zoneReturn,
  zoneWanted,
} from './zone.ts';
