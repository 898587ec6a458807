// What the buddies room offers by name.
export { seeTogether, togetherAlerts } from './alerts.ts';
export { askCancelPlan, cancelPlan } from './call-off.ts';
export { loadCheckin, releaseCheckin, setCheckin, stopCheckin } from './daily.ts';
export { loadPlans } from './load.ts';
export { acceptBuddy, loadBuddies, removeBuddy, unblockBuddy } from './people.ts';
export {
  bpSendSailNow,
  bpToggle,
  bpWho,
  openBuddyPlan,
  sailNowWith,
  sailWithLink,
} from './picker.ts';
export { openPlanLink, planLinkSave, planLinkSend } from './plan-link.ts';
export { answerPlan, dismissPlan } from './plan-list.ts';
export {
  bpAskWhat,
  bpCheck,
  bpConfirm,
  bpFill,
  bpManual,
  bpPickTime,
  bpRead,
  bpSend,
} from './propose.ts';
export { dropReportShot, openReport, pickReport, pickReportShot, sendReport, sendReports } from './report.ts';
export { openReschedule, sendReschedule } from './reschedule.ts';
export { buddySettingsHTML, inviteBuddy } from './settings-rows.ts';
export {
  followSharedName,
  followSharedPause,
  startAgreedSailNow,
  stopEndedSailNow,
  stopWatchingVoyage,
  tellBuddiesFinished,
  tellBuddiesNamed,
  tellBuddiesPaused,
  watchSharedVoyage,
} from './voyage.ts';
