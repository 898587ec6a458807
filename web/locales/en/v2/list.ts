// Lists that hang on an errand.
export default {
  heading: 'List',
  hide: 'Fold the list of {name}',
  progress: '{done} of {total}',
  remove: 'Take {name} off the list',
  show: 'Show the list of {name}',
  tellMore: 'Tell Tolvek what else to get',
} as const;
