// The ready-made routines (shower, groom, steps, desk, laundry, leave, morning, evening): a name and the steps of each, and the closing put-away step.
export default {
  steps: {
    name: 'Get the steps in',
  },
} as const;
