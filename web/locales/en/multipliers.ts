// The four reward multipliers, a name and the reason it applied.
export default {
  depth: 'Longer session',
  depthWhy: '{mins} minutes in one go',
  planned: 'Planned ahead',
  plannedWhy: 'you scheduled this in advance',
  return: 'Coming back',
  returnWhy: 'first in {days} days',
  rhythm: 'Rhythm',
  rhythmWhy: '{days} of the last 14 days',
} as const;
