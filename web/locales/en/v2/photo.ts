// Reading a timetable, a list or notes off photographs.
import { counted } from '../../counted.ts';

/**
 * addN and tooManyNow drop the number when there is one, while leftNow shows it in both forms.
 * limits sets three bounds side by side: 20, 8 and 4 would read "20 photos a week, 8 a day, 4 at a
 * time." assumed states a rule for the plan: an entry at 09:00 without an end runs until 10:00.
 * nothing2 is for photos in which nothing was found, unreadable2 for photos that could not be
 * read. importNote and privacy make promises about the photos, so they must change if the handling
 * does.
 */
export default {
  addN: counted('Add this one', 'Add these {count}'),
  assumed: 'No end on the photo, so it is planned as an hour.',
  busy2: 'A lot is being read just now. Try again in a minute.',
  calName: 'From photos',
  choose: 'Choose photos',
  how: 'A timetable, a list on paper, notes from the board. What stands on it is read, and you choose what comes in.',
  importNote:
    'Read off your photos, so look it over. Only what is ticked comes in, and the photos are not kept.',
  leftNow: counted('{count} photo can be read now.', '{count} photos can be read now.'),
  limits: '{week} photos a week, {day} a day, {max} at a time.',
  needsAccount2: 'Reading photos needs an account.',
  nextAt: 'Those were all for now. The next one can be read from {date}.',
  nothing2: 'No times and no tasks were found there. A photo from closer up may help.',
  off: 'Photos cannot be read just now. Everything else works.',
  previewTitle: 'What stands on your photos',
  privacy:
    'Your photos are made smaller here, without where and when they were taken, and sent to the language model once. Tolvek keeps none of them.',
  reading: 'Reading. This can take half a minute.',
  replaced: 'What was in your week already has been replaced, not doubled.',
  there: 'In your list already',
  title: 'Read photos',
  tooManyNow: counted('One photo at a time works now.', 'Up to {count} photos work now.'),
  unreadable2: 'These photos could not be read. Try a sharper one, with more light.',
} as const;
