// What the account's room offers by name, with what the synchronisation offers to every floor.
export { pushCloud, releaseLease } from '../core/sync/exchange.ts';
export { liveVisibility } from '../core/sync/live.ts';
export { accessGrantsHTML, answerAccess, checkAccessRequests, revokeAccess } from './access.ts';
export { gaPage, gaTrack } from './analytics.ts';
export { gaAskHTML, gaFieldHTML, setGaConsent } from './analytics-ask.ts';
export { emailNagHTML, hideEmailNag } from './bar.ts';
export { accountBoxHTML, manualSync, paintAccount, signOutAllHTML } from './box.ts';
export { editEmailFromNag, rewardCardHTML } from './card.ts';
export {
  accountSettingsHTML,
  changeEmail,
  changePassword,
  changeUsername,
  resendConfirm,
  sendEmailOtp,
  setMarketing,
} from './change.ts';
export { initCloud } from './cloud.ts';
export { confirmDelete, dataFieldHTML, downloadEverything, reallyDelete } from './data.ts';
export { loadAccount } from './load.ts';
export {
  closeEmailOffer,
  maybeEmailOffer,
  offerSubscribe,
  offerToSecurity,
  repaintEmailOffer,
} from './offer.ts';
export { askMinorSafe, minorSafeHTML, saveAdultDay, usageFieldHTML } from './protection.ts';
export { confirmReset, doReset, resetRowHTML } from './reset.ts';
export { confirmSignOutAll, signOut, signOutAnyway, signOutEverywhere } from './sign-out.ts';
export { metServer, syncOnOpen } from './sync-lock.ts';
export { wearTitle } from './title.ts';
export { setTraining, trainingFieldHTML } from './training.ts';
export { setTracking, track, trackProduct } from './usage.ts';
