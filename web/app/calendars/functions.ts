// What the calendars room offers by name.
export { connectApple, connectCalendar, takeCalendarReturn } from './connect.ts';
export { loadCalendars } from './load.ts';
export { disconnectCalendar, setCalendar, setCalWrites } from './manage.ts';
export {
  meetAttach,
  meetForTask,
  meetToggle,
  meetToggleHTML,
  planMakeHTML,
  planMeet,
  taskMakeHTML,
} from './meet.ts';
export { calendarsSectionHTML } from './section.ts';
export { calSyncSoon } from './sync.ts';
