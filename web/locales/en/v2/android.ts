// Ending a sitting that does not finish its task.
export default {
  endSession: 'End session',
} as const;
