// Lists that hang on an errand.
export default {
  heading: 'List',
  progress: '{done} of {total}',
  tellMore: 'Tell Tolvek what else to get',
} as const;
