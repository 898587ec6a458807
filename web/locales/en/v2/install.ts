// Tolvek as an app of its own on this device.
export default {
  browser: 'Open your browser’s menu and choose Install, or Add to home screen. Not every browser has it.',
  howTo: 'Show me how',
  install: 'Install',
  ios: 'Two steps in Safari, and Tolvek stands among your apps.',
  note: 'Tolvek then has an icon and a window of its own, and opens without the browser around it.',
  recommended: 'recommended',
  tapShareNoteIpad: 'The square with an arrow, at the top of Safari',
  title: 'Install',
} as const;
