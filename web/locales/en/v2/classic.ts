// Now without its harbour: the greeting, and what the one task's card says of it.
export default {
  done: '{time} done',
  final: 'final session',
  forward: '{count} focused sessions gets you ready. One now keeps you on the route.',
  greet: {
    afternoon: 'Good afternoon',
    evening: 'Good evening',
    late: 'Late one',
    morning: 'Good morning',
    stillUp: 'Still up',
  },
  left: '{count} sessions left',
  length: 'Length of the session',
  min: '{min} min',
  nextUp: 'Next up',
  now: 'Now · {why}',
  one: 'one session',
  rhythm: '{len}m on, {rest}m off',
  today: '{time} today',
  toGo: '{time} to go',
  waiting: 'waiting on someone',
} as const;
