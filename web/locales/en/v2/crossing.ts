// Crossings: weeks that meet the weekly target, bound for one of 8 destinations.
export default {
  arrived: 'You made it to {dest}. A landmark stands in your harbour.',
  notYet: 'Your first crossing sets out with your next session.',
  position: '{met} of {of} weeks met, bound for {dest}.',
  share: 'Share your harbour',
  title: 'This crossing',
  dest: {
    '0': 'Lantern Point',
    '1': 'Grey Rock',
    '2': 'the Long Reach',
    '3': 'Heron Bay',
    '4': 'the Outer Light',
    '5': 'Still Water',
    '6': 'North Sound',
    '7': 'the Far Harbour',
  },
} as const;
