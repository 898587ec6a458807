// Titles and bodies of the local notifications, and the notification settings' notes.
import { counted } from '../../counted.ts';

/**
 * The way to allow notifications depends on where Tolvek runs, so androidApp, androidWeb, ios, mac
 * and other each give a route of their own, and install covers an iPhone or iPad that must first
 * open Tolvek from the home screen. closedSoon promises about ten seconds, so the delay of the
 * test has to match it and leave time to close Tolvek. In goalDue {count} is days and {time} is
 * the work left: 3 and 2h read "Due in 3 days with 2h left." In goalToday {count} is sessions
 * instead. Both forms of each pair need the same placeholders, or a value goes missing for one
 * number.
 */
export default {
  androidApp: 'Open the Settings app, then Apps, Tolvek, Notifications, and allow them.',
  androidWeb:
    "Open your browser's site settings for this page and allow notifications. In Chrome that is the icon at the left of the address bar.",
  challengeDue: 'Due in about two hours.',
  challengeDueFor: 'Due in about two hours, for {title}.',
  closedFailed:
    'The test could not be sent. Turn notifications off and on again in Settings, then try once more.',
  closedNoPush:
    'This device cannot receive notifications with Tolvek closed yet. Turn notifications on first.',
  closedSoon: 'A test arrives in about ten seconds. Close Tolvek now to see it arrive.',
  closedTest: 'Test with Tolvek closed',
  freeBody: '{name}. Starting is the only hard part.',
  freeTitle: 'You have about {time} clear',
  ios: 'Open the Settings app, scroll down to Tolvek, tap Notifications, and allow them.',
  goalDue: counted(
    'Due in {count} day with {time} left. You can move the date or add hours in Plan.',
    'Due in {count} days with {time} left. You can move the date or add hours in Plan.',
  ),
  goalToday: counted(
    '{step} is set for today. {count} session, {time}.',
    '{step} is set for today. {count} sessions, {time}.',
  ),
  install:
    'On an iPhone or iPad notices only reach you from the home screen: press Share, then Add to Home Screen, and open Tolvek from there.',
  mac: 'In Safari, open Settings, Websites, Notifications, find {domain} and set it to Allow. If Tolvek is installed, check System Settings, Notifications too.',
  onlyOpen:
    'Notices come while Tolvek is open. With it closed this browser could not be reached; Tolvek tries again by itself.',
  other:
    "Open your browser's settings for this site and allow notifications. In most browsers that is the icon at the left of the address bar. On Windows, check Focus Assist is not holding them back as well.",
  pushOff: 'Push is not configured on the server',
  routine: 'Time for it.',
  stillOff: 'Set. Notifications are off on this device, so look under Settings, Reach to let them through.',
  testBody: 'If you can see this, notifications are working.',
} as const;
