// A session that runs on another device.
export default {
  running: '{name} is running on your {devices}. {left} to go.',
} as const;
