// What the learning record says to the person it is about: a statement, and what it rests on.
import { counted } from '../../counted.ts';

/**
 * The direction is in the words, so {pct} is meant as a plain amount without a sign: a task said
 * to take 60 minutes that takes 75 gives 25 for catLonger. lengthSuits sets two lengths side by
 * side, such as 25 and 35 minutes, while lengthMatches needs only the number of sessions behind
 * it.
 */
export default {
  allLess: 'Work takes you about {pct}% less than you say',
  allLonger: 'Work takes you about {pct}% longer than you say',
  breakFollowsHours: 'How long a break lasts follows from how long you sat.',
  breaksStayOwed: 'A break you skip stays yours to take later.',
  breaksTaken: 'You take {n}% of your breaks',
  catLonger: '{cat} takes about {pct}% longer than you say',
  catShorter: '{cat} takes about {pct}% less than you say',
  clockKeepsGoing: 'The clock keeps going, and all of it counts.',
  fromEstimated: counted('From {count} task with an estimate.', 'From {count} tasks with an estimate.'),
  fromNOfThem: 'From {n} of them.',
  lengthMatches: 'From {n} sessions. Your usual length fits you.',
  lengthSuits: 'From {n} sessions. Your usual length is {mins} minutes; {snap} may suit you better.',
  runPast: '{n}% of your sessions run past their time',
  sitFor: 'You sit for about {len}',
} as const;
