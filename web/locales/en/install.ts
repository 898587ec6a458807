// Adding the web application to a phone's home screen, and the Android download.
export default {
  addToHome: 'Add to Home Screen',
  addToHomeNote: 'Scroll down the list to find it, then tap Add',
  addToHomeScreen: 'Add Tolvek to your home screen',
  alreadyInstalled: 'Already installed. Nothing to do here.',
  androidWillAsk:
    'Android will ask whether to allow an install from your browser. That is expected: Tolvek is not on the Play Store yet.',
  downloadTheApp: 'Download the app',
  tapShare: 'Tap Share',
  tapShareNote: 'The square with an arrow, at the bottom of Safari',
  thenOpenFromIcon: 'Then open Tolvek from the new icon and carry on here',
} as const;
