// What the account's room offers by name, with what the synchronisation offers to every floor.
export { pushCloud, releaseLease } from '../core/sync/exchange.ts';
export { liveVisibility } from '../core/sync/live.ts';
export { accountBoxHTML, manualSync, paintAccount, signOutAllHTML } from './box.ts';
export {
  accountSettingsHTML,
  changeEmail,
  changePassword,
  changeUsername,
  resendConfirm,
  sendEmailOtp,
} from './change.ts';
export { initCloud } from './cloud.ts';
export { loadAccount } from './record.ts';
export { confirmSignOutAll, signOut, signOutAnyway, signOutEverywhere } from './sign-out.ts';
export { metServer, syncOnOpen } from './sync-lock.ts';
