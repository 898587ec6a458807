// What the buddies room offers by name.
export { notifyTogether, seeTogether, togetherAlerts } from './alerts.ts';
export { loadPlans } from './load.ts';
export { acceptBuddy, loadBuddies, removeBuddy } from './people.ts';
export { bpSendSailNow, bpToggle, sailNowWith, sailWithLink } from './picker.ts';
export { answerPlan, cancelPlan, dismissPlan, plansHTML } from './plan-list.ts';
export { buddySettingsHTML, inviteBuddy } from './settings-rows.ts';
export { screenSig, watchTogether } from './together.ts';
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
