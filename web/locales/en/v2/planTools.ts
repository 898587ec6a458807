// The tools of the Plan screen.
export default {
  byHour: 'By the hour',
  change: 'Change it',
  fixed: 'Classes and shifts',
  fixedH: 'The shape of the week',
  hours: 'Today by the hour',
  import: 'Bring tasks along',
  inH: 'From elsewhere',
  layout: 'Tools',
  more: 'More',
  photo: 'Read it off a photo',
  term: 'Term',
  termSet: 'Term (set)',
} as const;
