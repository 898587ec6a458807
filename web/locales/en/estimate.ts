// The two ways of estimating a task (focus sessions, hours).
export default {
  focusSessions: 'Focus sessions',
  hours: 'Hours',
} as const;
