// What a session says at its end, and the one notice that a day has.
import { counted } from '../../counted.ts';

export default {
  dayDue: 'Due today: {names}.',
  dayLeft: counted('{count} thing left, about {time}.', '{count} things left, about {time}.'),
  dayNext: 'Worth starting with: {name}.',
  timeUp: 'Time is up',
} as const;
