// The coach marks shown on a tab's first visit (plan, insights, tasks, story, defer).
export default {
  defer: {
    title: 'Nothing bad just happened',
  },
  insights: {
    title: 'Read from the record, not from memory',
  },
  plan: {
    cta: 'Set my first goal',
    title: 'This is your next two weeks',
  },
  story: {
    title: 'None of this can go down',
  },
  tasks: {
    title: 'Everything you have on',
  },
} as const;
