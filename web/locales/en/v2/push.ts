// What a session says at its end, and the one notice that a day has.
import { counted } from '../../counted.ts';

/**
 * A key ending in T is the title and the one ending in B the body, so askT goes with askB and
 * notYetT with notYetB. The day lines have no title of their own here. idleB changes noun and verb
 * together, "1 thing is" but "3 things are", and both forms need {name}. checkT gives minutes as a
 * bare number, since the unit is in the sentence.
 */
export default {
  askB: 'Open Tolvek to answer.',
  askT: '{name} asks you to check in on their session',
  beganB: 'Their first session of the day began at {time}.',
  beganT: '{name} has begun',
  chatB: 'Open Tolvek to read it.',
  chatT: '{name} wrote to you',
  checkB: 'A short line from you can carry somebody a long way.',
  checkT: '{name} has been going for {min} minutes',
  dayDue: 'Due today: {names}.',
  dayLeft: counted('{count} thing left, about {time}.', '{count} things left, about {time}.'),
  dayNext: 'Worth starting with: {name}.',
  idleB: counted(
    '{count} thing is there for today. {name} would be a start.',
    '{count} things are there for today. {name} would be a start.',
  ),
  idleT: 'There is still room in today',
  notYetB: 'No session has begun by {time}. A few minutes still count.',
  notYetT: 'Your daily check-in with {name}',
  testB: 'This came with Tolvek closed. It works.',
  timeUp: 'Time is up',
} as const;
