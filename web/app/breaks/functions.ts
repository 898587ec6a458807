// What the breaks room offers by name.
export { nextBlockChunk } from './chain.ts';
export {
  askBreak,
  followOffer,
  keepGoingOwed,
  stopAfterFinish,
  takeBreakNow,
} from './offer.ts';
export {
  endBreakAndNext,
  endBreakNow,
  extendBreak,
  followRunning,
  leaveBreak,
  restoreBreak,
  skipToNext,
  stopBreakAndWork,
  takeOwedBreak,
} from './run.ts';
export {
  expandBreak,
  minimiseBreak,
  owedBreakHTML,
  paintBreak,
  paintBreakMini,
} from './screen.ts';
