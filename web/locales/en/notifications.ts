// The notification permission states and the two daily notices.
export default {
  allowed: 'Allowed',
  blocked: 'Your browser is refusing notifications for Tolvek.',
  needsInstall: 'Add Tolvek to your home screen first',
  nudgeIfNotStarted: 'Nudge me if I have not started',
  on: 'Notifications on.',
  unasked:
    'Tolvek can tell you when something starts, when a session or a break is over, and little else. Your browser asks once, and nothing is sent until you say yes.',
  unsupported: 'This browser cannot show notifications',
  yourPlanForTheDay: 'Your plan for the day',
} as const;
