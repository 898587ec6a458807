// The pause sheet.
export default {
  holdLabel: 'Hold to pause',
  holdNote: 'How long you hold before a session pauses. Longer gives the urge to stop time to pass.',
  other: 'Or say it in your own words',
} as const;
