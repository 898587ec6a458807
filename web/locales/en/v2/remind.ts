// Reminders before something starts, and how they are chosen.
import { counted } from '../../counted.ts';

/**
 * Reminder wording that depends on where Tolvek runs: the alarm texts and the closed texts each
 * promise something different, so swapping two would promise a delivery the device does not give.
 * {wait} has to be a bare length such as "10 minutes", because before shows it alone while
 * routineIn puts "In" in front of it. The count text ends in "for each", so its number is per item
 * and not a total.
 */
export default {
  alarmApp: 'An alarm rings in your phone’s own clock, also with Tolvek closed.',
  alarmDesktop: 'An alarm rings in a window of its own while Tolvek runs, also in the background.',
  alarmIos: 'An iPhone lets no app set an alarm, so a notice comes instead.',
  alarmWeb: 'An alarm rings for a minute at most, and only while Tolvek is open here.',
  atStart: 'At the start',
  before: '{wait}',
  channel: 'Reminders',
  channelDesc: 'What starts soon, routines and anything else you asked to be reminded of.',
  closedApp: 'Reminders come also when Tolvek is closed.',
  closedNeedsPush:
    'Reminders come while Tolvek is open, also in a tab behind others. With Tolvek closed, none arrive.',
  closedWeb: 'Reminders come also when Tolvek is closed, while this device is online.',
  count: counted('{count} reminder for each.', '{count} reminders for each.'),
  in: 'At {time}, in {wait}.',
  none: 'No reminders.',
  now: 'It is time: {time}.',
  onNow: '{name} is on now',
  routineIn: 'In {wait}.',
  routineLabel: 'Remind me before a routine',
  start: 'Start',
  startsAt: '{name} starts at {time}',
  stop: 'Stop',
  style: {
    alarm: 'Alarm',
    both: 'Both',
    default: 'As in Settings',
    note: 'Notice',
  },
  styleLabel: 'How it reminds you',
  thisOne: 'Remind me of this with',
  timedLabel: 'Remind me before something with a time',
} as const;
