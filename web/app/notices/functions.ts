// What the notices room offers by name.
export { paintAppBadge } from './badge.ts';
export { noticesAway } from './beat.ts';
export { remindAll, remindDeliver } from './lay.ts';
export { askNotifications, setNotifOn, testLocalNote } from './permission.ts';
export {
  armBreakNudges,
  armSessionPings,
  clearBreakNudges,
  clearFocusNudges,
  clearSessionPings,
  linesBack as noticesBack,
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
  toggleNudge,
} from './settings.ts';
export { localNote, note, wantNotices } from './show.ts';
export { ensurePush, testClosedNote } from './subscribe.ts';
export { notifyTogether } from './together.ts';
