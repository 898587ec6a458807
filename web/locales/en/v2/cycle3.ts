// A period as it goes, from Now.
export default {
  dayN: 'Day {day} of your period',
  howBtn: 'How is today?',
  howT: 'How is today?',
  howNote: 'All of it can be left out.',
  logged: 'Noted. The calendar knows a little more now.',
  firstLogged: 'Noted. From the next one on, the calendar learns your own length.',
  lateT: 'Your period may start any day now',
} as const;
