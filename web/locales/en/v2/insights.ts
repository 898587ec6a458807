// What Insights and Story say, and the words for amounts that other screens borrow.
import { counted } from '../../counted.ts';

/**
 * daysN and sessionsN carry their number, but daysShowedUp has no {count}, so the figure has to
 * stand beside it. In aimFor the units must arrive inside the values: "6 sessions" and "3 days"
 * with 2 read "6 sessions in 3 days: about 2 a day". weekToMatch takes the gap, not the target: 5h
 * last week and 3h so far leave 2h for {need}.
 */
export default {
  againstDeadlines: 'of work is due in the next seven days.',
  aimFor: '{sessions} in {days}: about {perDay} a day',
  daysN: counted('{count} day', '{count} days'),
  daysShowedUp: counted('day with focus', 'days with focus'),
  deadlineOutlook: 'Deadlines ahead',
  doneFillsIn: 'This page fills in as you go. Your first session is its first line.',
  doneOnlyGrows: 'All of this is done, and it only ever grows.',
  dueToday: counted('{count} session, due today', '{count} sessions, due today'),
  focusedLabel: 'focused',
  learned: 'What Tolvek has noticed',
  onTrack: '{sessions} in {days}: that fits',
  scoreMine: 'Score my momentum',
  sessionsN: counted('{count} session', '{count} sessions'),
  tooBigNotYou: 'It is the size of the work, not you.',
  weekAhead: '{hours} more than all of last week.',
  weekEven: 'As much as all of last week.',
  weekFirst: 'Every session of this week shows up here.',
  weekToMatch: 'Last week came to {last}. Another {need} would match it.',
  whatYouHaveDone: 'What you have done',
  yourScores: 'Your scores',
} as const;
