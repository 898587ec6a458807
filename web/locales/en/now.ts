// The Now screen's empty state.
export default {
  nothingQueuedBody: 'Tell Tolvek what is coming and it will build the plan, or add something yourself.',
  nothingQueuedYet: 'Nothing queued yet',
} as const;
