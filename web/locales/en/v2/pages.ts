// The question after a reading session.
export default {
  reachedLabel: 'You planned from page {from}. What page are you on?',
  right: 'That is right',
  skip: 'Skip',
  title: '{name}',
} as const;
