/**
 * One sentence that leads into the helplines, worded as an offer.
 */
export default {
  line: 'That sounds heavy. If it would help to talk to somebody, these lines are there.',
} as const;
