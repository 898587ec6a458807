// What the week room offers by name.
export { askAttendance, dropAttendance, offerAttendance, recordAttendance } from './attendance.ts';
export { openCalendarSheet, refreshCalSheet } from './calendar-sheet.ts';
export { addFeed, dropFeed, loadFeeds } from './feeds.ts';
export { openFixed, openFixedLink, saveFixed } from './fixed-sheet.ts';
export { icsCommit, icsTaskTick, icsTick, openIcsImport } from './import-sheet.ts';
export { askDropSource, dropSource } from './imported.ts';
export { photoChoose } from './photo-sheet.ts';
export { askRemoveFixed, removeFixed } from './remove.ts';
export { clearSemester, commitSemester, openSemesterSheet } from './semester-sheet.ts';
export { yourWeekHTML } from './settings.ts';
export { fixedTap } from './taps.ts';
export {
  commitClass,
  openWeekSheet,
  wkPickDay,
  wkPickKind,
  wkSync,
} from './week-sheet.ts';
