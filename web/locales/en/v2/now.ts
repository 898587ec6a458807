// The Now screen: the one next thing, and what stands around it.
import { counted } from '../../counted.ts';

/**
 * headline without a light has its own sentence, which still needs {day}; the spread adds the
 * counted forms beside it, so one light reads "1 light so far" and four read "4 lights so far".
 * doneToday needs a planned total, as in "2 of 5 done today", while doneTodayOnly does without
 * one. examToday and examUntilDone differ only in when the quiet ends.
 */
export default {
  backAt: 'Back at {time}. Next up: {name}',
  comingNext: 'Coming next',
  doneToday: '{done} of {planned} done today',
  doneTodayOnly: '{done} done today',
  emptyPlus: 'Nothing is waiting. Add what is coming with the plus button, or just set sail.',
  examToday: 'Exam run. Tolvek is showing you {name}, and quietening the rest until today is over.',
  examUntilDone: 'Exam run. Tolvek is showing you {name}, and quietening the rest until it is done.',
  focusBack: 'Back to the session',
  focusLabel: 'In session',
  focusNote: 'The next thing waits until you finish.',
  focusUnnamed: 'Unnamed Voyage',
  headline: {
    zero: '{day}. No lights yet.',
    ...counted('{day}. {count} light so far.', '{day}. {count} lights so far.'),
  },
  markDone: 'Mark {name} done',
  mustStart: '{name} has to start now to be done in time.',
  onTrack: 'The plan holds',
  short: 'The plan is {hours} short',
  suggested: 'Next for you',
} as const;
