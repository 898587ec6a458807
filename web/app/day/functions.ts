// What the day room offers by name.
export {
  dayPaneHTML,
  errandFieldHTML,
  setCapacityMode,
  setCapHours,
  setCapMode,
  setHours,
  setManualCapacityHours,
  setWindow,
  setWorkDay,
  setYou,
  youPaneHTML,
} from './day-pane.ts';
export { markSlept, markWoke, openDaySheet, useDayTime } from './day-sheet.ts';
export { setUsualTrip } from './usual-trip.ts';
