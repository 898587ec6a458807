// Ending a sitting that does not finish its task.
export default {
  endSession: 'Finish session',
} as const;
