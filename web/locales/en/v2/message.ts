// What Tell Tolvek says it did with a message.
import { counted } from '../../counted.ts';

/**
 * busyNothing, errorNothing and offlineNothing give different causes for the same outcome, and
 * each promises that the words are kept, so whoever shows them must not clear what was typed.
 * added for one thing has no number. addedNamesCount has a fixed plural, so it suits totals above
 * one; addedNames does without a total.
 */
export default {
  added: counted('Added.', 'Added {count} things.'),
  addedNames: 'Added: {names}.',
  addedNamesCount: 'Added: {names}. {count} pieces in all.',
  andMore: '{count} more',
  busyNothing: 'Nothing was added: a lot is being asked just now. Your words are kept. Try again in {wait}.',
  checkTimes: 'Please check the times.',
  errorNothing: 'Nothing was added: I could not read that. Your words are kept. Shorter pieces help.',
  keptYours: 'The time you said holds.',
  linkTask: 'Open the link',
  moveDeclined: 'That one stays as it was.',
  movePast: '{day} has passed.',
  noTime: 'One of them has no time yet.',
  notFound: 'I found nothing called "{name}".',
  offlineNothing: 'Nothing was added: reading this needs a connection. Your words are kept.',
  processed: 'Read by rules first. A language model sees only what they leave over, without links or codes.',
  readAlone: 'I took it down as you wrote it.',
  reference: 'Reference: {code}.',
  shopping: 'Shopping',
} as const;
