// What the notices room offers by name.
export { noticesAway, noticesBack } from './away.ts';
export { paintAppBadge } from './badge.ts';
export {
  remindAll,
  remindAll as scheduleRoutineNudges,
  remindAll as scheduleTaskNudges,
  remindDeliver,
} from './lay.ts';
export { askNotifications, setNotifOn, testLocalNote, wantNotices } from './permission.ts';
export {
  armBreakNudges,
  armSessionPings,
  clearBreakNudges,
  clearFocusNudges,
  clearSessionPings,
  screenLine,
} from './pings.ts';
export { setRemindStyle, setTaskAlert, toggleRemindLead } from './prefs.ts';
export { ringStart, stopRing } from './ring.ts';
export {
  sessNudgeSettingsHTML,
  setBrkPing,
  setNudgeShowTask,
  setSessPing,
  setTransitionWarn,
} from './session-settings.ts';
export {
  fixedRemindHTML,
  notifFieldHTML,
  nudgeSettingsHTML,
  pickFixedAlert,
  remindSettingsHTML,
  setIdleEvery,
  setIdleNudge,
  setNudgeHour,
  taskRemindHTML,
} from './settings.ts';
export { canNotify, localNote, note, notifState } from './show.ts';
export { ensurePush, testClosedNote } from './subscribe.ts';
