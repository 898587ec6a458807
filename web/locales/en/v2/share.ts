// Sharing one's progress, as a picture or a sentence.
import { counted } from '../../counted.ts';

/**
 * The progress line is built from finished phrases, not bare numbers: sessions gives "12
 * sessions", tasks "4 tasks" and times "3 times", as in "4 tasks finished. Came back 3 times." In
 * weekLine the plural follows the length of the span, {count}, while {days} is filled in plainly:
 * "1 of 7 days".
 */
export default {
  button: 'Share your harbour',
  line: 'My harbour, built one session at a time.',
  onCard: 'On the picture',
  progress: '{sessions}, {hours} of focus, {done} finished. Came back {returns}.',
  rowCats: 'What it went to',
  rowCountry: 'Your country',
  rowHours: 'Hours focused',
  rowName: 'Your name',
  rowPlace: 'Your place',
  rowSessions: 'Sessions',
  rowToday: "Today's lights",
  saved: 'The picture is in your downloads.',
  sessions: counted('{count} session', '{count} sessions'),
  start: 'I am starting to focus now, for {duration}.',
  startOn: 'I am starting on {name} now, for {duration}.',
  story: 'Share as a story',
  tasks: counted('{count} task', '{count} tasks'),
  times: counted('{count} time', '{count} times'),
  title: 'Share',
  weekLine: counted('{days} of {count} day', '{days} of {count} days'),
} as const;
