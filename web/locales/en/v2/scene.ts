// The setting for the sky that follows the hour.
export default {
  label: 'Moving sky',
  on: 'Moving',
  off: 'Still',
  note: 'The harbour keeps the time of day. Still holds the sky as it is now.',
} as const;
