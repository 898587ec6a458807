// What the demonstration offers by name.
export { demoBarClose, paintDemoBar } from './bar.ts';
export { demoSessionStarted, demoTabViewed, demoToSignup } from './events.ts';
export { demoInstall } from './install.ts';
export { demoRelabel } from './names.ts';
export { openTourFirst, openTourOffer, settingsToTour, startTour, tourPick, tourRowHTML } from './offer.ts';
export { walkBack, walkDone, walkNext, walkPause, walkStart } from './walk.ts';
