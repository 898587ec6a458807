// Time made visible: until the next fixed thing, and what is left of a session.
export default {
  left: 'Time left',
  until: '{time} until {name}',
  untilBed: '{time} until bedtime',
} as const;
