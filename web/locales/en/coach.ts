// The coach marks shown on a tab's first visit (plan, insights, tasks, story, defer).
export default {
  defer: {
    body: 'It went further back in your plan, and the next thing is here. Its deadline has not moved. <b>After four times Tolvek asks what would help.</b>',
    title: 'Nothing bad just happened',
  },
  insights: {
    body: 'How long your work really takes and when it goes best, from the sessions you finish.',
    title: 'Read from the record, not from memory',
  },
  plan: {
    cta: 'Set my first goal',
    title: 'This is your next two weeks',
  },
  story: {
    body: 'Hours, houses and coins stay, whatever a week was like.',
    title: 'None of this can go down',
  },
  tasks: {
    body: 'Now is what matters at the moment. What has a later day stands in the plan until then.',
    title: 'Everything you have on',
  },
} as const;
