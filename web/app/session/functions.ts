// What the session room offers by name.
export { liveBanner, twinBanner } from './banners.ts';
export { askForgotIt, doForgotIt, fgCat } from './count-sheet.ts';
export { askMarkDone, doMarkDone } from './done-sheet.ts';
export { nowEdgeHTML } from './edge.ts';
export { countSitting, finishConfirm, keepAtIt } from './finish-ask.ts';
export { askFixedDone, doFixedDone } from './fixed-done.ts';
export { sayHowLong } from './how-long.ts';
export { continueLater } from './later.ts';
export { lengthSettingsHTML, setDefaultLen, setLen } from './length.ts';
export { joinLive, pollLive, startLiveLoop, unlockHere } from './live.ts';
export { nameVoyage, saveVoyageName, setVoyageCat } from './naming.ts';
export { fixedLateGo, sailFixed } from './on-fixed.ts';
export { keepOnTop } from './on-top.ts';
export {
  askPause,
  holdSettingsHTML,
  holdToPause,
  keepGoing,
  pickReason,
  setHoldSec,
  togglePause,
  typeReason,
} from './pause.ts';
export { restoreSession } from './restore.ts';
export { showReward } from './reward-moment.ts';
export { renderSession } from './screen.ts';
export { endAndSignOut } from './sign-out.ts';
export { beginNow, startThis } from './start.ts';
export { expandSession, minimiseSession, paintSessMini, resumeTask } from './strip.ts';
export { shareStart } from './tell-start.ts';
export { sailNow, sweepVoyages } from './voyage.ts';
