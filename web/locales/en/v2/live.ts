// A session that runs on another device.
export default {
  on: '<b>{name}</b> is running on your {devices}.',
  paused: '<b>{name}</b> is paused on your {devices}.',
  running: '<b>{name}</b> is running on your {devices}. {left} to go.',
  twinApp:
    '{brand} is also open in the app on your home screen on this {device}. iOS keeps those separate, so stick to one of them.',
  twin: '{brand} is also open in another browser, or on another {device}. Changes here still save.',
  twinBrowser:
    '{brand} is also open in Safari on this {device}. iOS keeps those separate, so stick to one of them.',
} as const;
