// Crossings: weeks that meet the weekly target, bound for one of 8 destinations.
export default {
  notYet: 'Your first crossing sets out with your next session.',
  position: '{met} of {of} weeks met, bound for {dest}.',
  share: 'Share your harbour',
  title: 'This crossing',
} as const;
