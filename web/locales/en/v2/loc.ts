// Whether this device's position may be used.
export default {
  live: 'While Tolvek is open',
  liveNote: 'Your position is followed while Tolvek is open, so the way to places stays right.',
  off: 'Off',
  offNote: 'Tolvek doesn’t know where you are. What you typed as your place still counts.',
  once: 'Once',
  onceNote:
    'Tolvek knows where you were when you pressed “Once”. Press it again when you are somewhere else.',
  private2:
    'OpenStreetMap is asked for the region with your position rounded to a kilometre, and for the nearest places to a hundred metres. It also looks up addresses that stand beside your appointments. Tolvek’s server is told the region.',
  title: 'This device’s position',
} as const;
