// The weekly rhythm: days with a session against the target one chose.
import { counted } from '../../counted.ts';

export default {
  doneThisWeek: 'done this week',
  label: 'This week',
  met: 'Your week is met.',
  of: counted('of {count} day', 'of {count} days'),
  setting: 'Days a week',
  settingNote: 'A day counts once a session in it has ended.',
  shelters: counted(
    '{count} day is put aside for a week that falls short.',
    '{count} days are put aside for a week that falls short.',
  ),
  sheltersNone: 'Each week you meet puts a day aside for one that falls short.',
} as const;
