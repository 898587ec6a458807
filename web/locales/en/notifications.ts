// The notification permission states and the two daily notices.
export default {
  allowed: 'Allowed',
  blocked: 'Your browser is refusing notifications for Tolvek.',
  needsInstall: 'Add Tolvek to your home screen first',
  on: 'Notifications on.',
  unsupported: 'This browser cannot show notifications',
} as const;
