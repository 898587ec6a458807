// What the chat's room offers by name.
export {
  backToChats,
  chatGroupToggle,
  chatKey,
  chatPlan,
  createGroup,
  deleteMail,
  keepWriting,
  leaveChat,
  openChat,
  openChatWith,
  openMail,
  openMailbox,
  openNewGroup,
  openTolvekThread,
  sendChat,
  unlockChat,
} from './act.ts';
export { scPartnerPrompts, sessCheckAnswer, sessCheckMessage, stopCheckingIn } from './asked.ts';
export { sessCheckReplyTo, sessCheckStop } from './checks.ts';
export { paintMailDot } from './load.ts';
export { loadMail } from './mail.ts';
export { openSessCheckPick, sessCheckAsk, sessCheckToggle } from './pick.ts';
export { closeAnnouncement } from './popup.ts';
export { keepDraft } from './state.ts';
export { sessCheckHTML, sessCheckSend } from './timer.ts';
