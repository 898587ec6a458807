// The chat list, groups, unread counts and the refusals, one text per refusal code that the server sends.
import { counted } from '../../counted.ts';

/**
 * Covers a chat from linking and grouping through writing and reading to reporting. Messages that
 * stay closed have two separate texts: unlock asks for the password on this device, while sealed
 * waits for somebody else in the chat to open it, so swapping them would send the reader to the
 * wrong remedy. Likewise noCrypto points to another browser or the app, and noEscrow only asks for
 * patience. The promise in readNote2 names both the people in the chat and the team's separate
 * key, so it has to match who can really read. Both forms of unreadLabel are identical because "1
 * new" and "3 new" need no plural, unlike noticesUnread.
 */
export default {
  buddies: 'Buddies',
  button: 'Chat',
  cannotGroup: 'Those people cannot be in a group together.',
  create: 'Start the group',
  empty: 'Write something first.',
  failed: 'That did not send. Try again.',
  groupName: 'Group name',
  groupPick: 'Who is in it',
  groups: 'Groups',
  leave: 'Leave the group',
  linkRefused:
    'That link cannot be sent. Links that hide where they go, or point at a number instead of a site, are not allowed.',
  needName: 'Give the group a name.',
  newBuddy: 'Linked. Say hello.',
  newGroup: 'New group',
  noBuddies: 'Link with a buddy and you can talk to them here.',
  noCrypto:
    'This browser cannot encrypt messages, so chat does not work here. Try an up-to-date browser or the app.',
  noEscrow: 'Chat is being set up. Try again in a little while.',
  noMessages: 'Nothing yet. Say hello, or propose a plan.',
  notLinked: 'You can only talk to people you are linked with.',
  off: 'Chat is off for a moment. Everything else works.',
  placeholder: 'Write a message',
  plan: 'Propose a plan',
  readNote2:
    'Messages are encrypted on your device. Only the people in this chat can read them, and the Tolvek team can open them with a separate key to stop scams and to look into reports.',
  report: 'Report and block',
  sealed:
    'This message cannot be opened on this device yet. It opens once somebody in the chat opens the chat again.',
  send: 'Send',
  title: 'Chat',
  tolvek: 'Tolvek',
  tolvekReadOnly: 'Tolvek sends notices here. It cannot be replied to.',
  tolvekSub: 'Notices from the Tolvek team',
  unlock: 'Unlock messages',
  unlockBody:
    'Your messages are locked with a key only you hold. Type your Tolvek password once on this device to open them.',
  unlockWrong:
    'That password did not open your key. Try again, or reset your password from the sign-in page.',
  noticesUnread: counted('{count} unread notice', '{count} unread notices'),
  unreadLabel: counted('Chat, {count} new', 'Chat, {count} new'),
} as const;
