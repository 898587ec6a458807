// The warning before the next fixed thing, while a session runs.
export default {
  body: 'Find a good place to stop.',
  label: 'Warn me before the next fixed thing',
  note: 'Ten and five minutes before it, while a session runs.',
  title: '{name} in {time}',
} as const;
