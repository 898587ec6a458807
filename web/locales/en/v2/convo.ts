// The planner box's five conversation starters: a button label and the sentence put into the box.
export default {
  semester: {
    label: 'Plan my semester',
    seed: 'Help me plan this whole semester. Ask me what I need to know first.',
  },
  revision: {
    label: 'Plan exam revision',
    seed: 'I need a revision plan for my exams. Ask what you need, then build it.',
  },
  behind: {
    label: 'The plan no longer matches reality',
    seed: 'The plan no longer matches what is actually happening. Rebuild it around what is actually left, and tell me what to drop.',
  },
  burnout: {
    label: "I'm burnt out",
    seed: 'I am burnt out. Cut this week back to the minimum that stops things getting worse, and say plainly what I am letting go.',
  },
  week: {
    label: 'Just plan my week',
    seed: 'Plan the coming week around what I already have on.',
  },
} as const;
