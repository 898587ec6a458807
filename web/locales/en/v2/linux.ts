// The desktop program on Linux.
export default {
  updateBody: 'A newer version of Tolvek for Linux is ready.',
  updateBodyRequired: 'This version of Tolvek for Linux no longer works. The newer one takes its place.',
  updateFine: 'Close Tolvek, put the new file where the old one was, and open it.',
} as const;
