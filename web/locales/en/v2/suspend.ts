export default {
  goingTitle: 'This account is due to be deleted',
  title: 'This account is paused',
} as const;
