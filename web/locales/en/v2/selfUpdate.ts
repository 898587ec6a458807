// A program that updates itself.
export default {
  androidFine: 'Android asks once before it installs. Nothing of yours is touched.',
  confirm: 'Android asks now. Confirm there.',
  desktopFine: 'Tolvek closes for a moment and opens again. Nothing of yours is touched.',
  downloading: 'Downloading, {percent}%',
  failed: 'That didn’t work. The download below does the same.',
  installing: 'Installing. Tolvek opens again by itself.',
  needsPermission: 'Allow Tolvek to install updates, then press again.',
  now: 'Update now',
} as const;
