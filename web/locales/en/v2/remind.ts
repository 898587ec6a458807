export default {
  start: 'Start',
  stop: 'Stop',
} as const;
