export default {
  onNow: '{name} is on now',
  start: 'Start',
  startsAt: '{name} starts at {time}',
  stop: 'Stop',
} as const;
