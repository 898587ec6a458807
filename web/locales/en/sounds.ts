// The seven ambient sounds, a name and a one-line hint each.
export default {
  brownHint: 'Deeper again. Popular, though not directly studied.',
  brownNoise: 'Brown noise',
  deepFocus: 'Deep focus',
  deepHint: 'Slow, wordless, no melody to follow.',
  forest: 'Forest',
  forestHint: 'Wind and distant birds.',
  lofi: 'Lo-fi',
  lofiHint: 'Warm and repetitive. Some find it a distraction.',
  pinkHint: 'Softer than white. The one the research supports.',
  pinkNoise: 'Pink noise',
  rain: 'Rain',
  rainHint: 'Steady, with weight underneath.',
  whiteHint: 'Flat and bright. Best at covering other sound.',
  whiteNoise: 'White noise',
} as const;
