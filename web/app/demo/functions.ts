// What the demonstration offers by name.
export { demoBarClose, paintDemoBar } from './bar.ts';
export { demoSessionStarted, demoTabViewed, demoToSignup } from './events.ts';
export { openTourFirst, openTourOffer, startTour, tourPick, tourRowHTML } from './offer.ts';
export { demoInstall, demoRelabel } from './start.ts';
export { walkBack, walkDone, walkNext, walkPause, walkStart } from './walk.ts';
