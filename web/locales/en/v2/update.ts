// A newer version of the program around the page.
export default {
  body: 'A newer version of the Android app is ready.',
  bodyDesktop: 'A newer version of Tolvek for Windows is ready.',
  bodyExt: 'A newer version of the browser extension is ready.',
  bodyRequired: 'This version of the Android app no longer works. The newer one takes its place.',
  bodyRequiredDesktop: 'This version of Tolvek for Windows no longer works. The newer one takes its place.',
  bodyRequiredExt: 'This version of the browser extension no longer holds your sites shut.',
  downloadExt: 'Download the extension',
  downloadWindows: 'Download the new version',
  extFine: 'Put the new files where the old ones are, then load the extension again.',
  title: 'There is a newer version',
  titleRequired: 'Tolvek needs an update here',
  whatChanged: 'What changed',
  windowsFine: 'Open the file and follow its steps. It takes the old one’s place.',
} as const;
