// Revising a finished book or goal some days later.
import { counted } from '../../counted.ts';

/**
 * Here {n} says which revision it is, while {count} in made says how many there are. A phrase from
 * afterDays fits the {days} in afterDone: "Comes back for revision 3 days after finishing."
 */
export default {
  afterDays: counted('{count} day after finishing', '{count} days after finishing'),
  afterDone: 'Comes back for revision {days}.',
  again: 'Revise it again later',
  ask: 'Revise it later',
  bookNote: 'Optional. The book stays read, and a revision comes back as a goal of its own.',
  goalName: 'Revision {n}: {name}',
  made: counted('{count} revision is in your plan.', '{count} revisions are in your plan.'),
  no: 'No',
  noteBody: '{name}, one session, some time in the next two days.',
  noteTitle: 'Revision {n} is in your plan',
  on: 'Revision {n} on {date}',
  step: 'Review {name}',
  taskName: 'Revision {n}: review {name}',
} as const;
