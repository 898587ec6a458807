// The desktop program on a Mac.
export default {
  updateBody: 'A newer version of Tolvek for Mac is ready.',
  updateBodyRequired: 'This version of Tolvek for Mac no longer works. The newer one takes its place.',
  updateFine: 'Open the file and drag Tolvek into Applications. It takes the old one’s place.',
} as const;
