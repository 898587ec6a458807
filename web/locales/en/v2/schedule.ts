// Timetable entry kinds and working days.
export default {
  days: 'Days',
  daysNote: 'Tap every day it happens.',
  keptTag: 'kept free',
  kindClass: 'Class or commitment',
  kindKept: 'Kept free',
  kindNote: 'No work is planned into time kept free: lunch, training, an evening off.',
  nothingSet: 'Nothing here yet.',
  what: 'What',
  workDays: 'Days you work',
  workDaysNote: 'Tolvek plans work only on these days. Whatever is fixed on another day stays where it is.',
} as const;
