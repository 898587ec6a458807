// What the inbox offers by name.
export { copyCaptureKey, mintCaptureKey, revokeCaptureKey } from './capture-key.ts';
export { loadInbox } from './load.ts';
export { copyEmailAddress, mintEmailAddress, removeEmailAddress } from './mail-address.ts';
export { anywherePaneHTML, lookAnywhere } from './pane.ts';
