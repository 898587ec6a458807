// What the guide offers by name.
export { closeCoachLine, coachAct, coachDefer, coachForTab, paintCoachLine } from './coach.ts';
export { helpToManual, openHelp } from './help.ts';
export {
  finishOnboard,
  introAgain,
  painsDone,
  replayTour,
  togglePain,
  tourBack,
  tourNext,
} from './intro.ts';
export {
  guideRowHTML,
  openManual,
  redoQuestions,
  showManDemo,
  toggleMan,
} from './manual.ts';
