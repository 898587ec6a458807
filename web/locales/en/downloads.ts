// Names of the downloadable pieces: the Android app, the browser extension, the two iOS shortcuts.
export default {
  androidApp: 'Android app',
  extension: 'Browser extension',
  focusShortcut: 'Focus shortcut (iOS)',
  unfocusShortcut: 'Unfocus shortcut (iOS)',
} as const;
