// What the wellbeing room offers by name.
export { calmButtonHTML, calmEnd, calmLineHTML, calmStart, paintCalm } from './calm.ts';
export { careAlso, wbStartCycle, wbStartDrop, wbStartMeds } from './care-step.ts';
export { healthNo, healthReview } from './consent.ts';
export {
  healthAgree,
  healthFieldHTML,
  healthSendLater,
  healthWithdraw,
  healthWithdrawAsk,
} from './consent-answer.ts';
export {
  cycleEnergySeen,
  cycleNowHTML,
  cyclePeriodEnd,
  cyclePeriodStart,
  cycleSeen,
  cycleTodayFlow,
  cycleTodaySym,
  openCycleToday,
} from './cycle.ts';
export { cycleConsent, cycleOff, cycleOffDo, cycleSet } from './cycle-pane.ts';
export {
  cycleIdk,
  cycleRowAdd,
  cycleRowDrop,
  cycleRowFlow,
  cycleRowSet,
  cycleRowSym,
  cycleRowsSave,
  openCycleSetup,
} from './cycle-setup.ts';
export {
  cycleFlow,
  cycleMark,
  cycleNote,
  cyclePast,
  cycleShift,
  cycleSym,
  openCycle,
  openCycleDay,
} from './cycle-sheet.ts';
export { lookForDose } from './dose-look.ts';
export {
  bedLeave,
  bedMore,
  bedWrap,
  energyAnswer,
  energySkip,
  lateNo,
  lateYes,
} from './evening.ts';
export { fiveNoteHTML, startFive, stepsFromNow } from './five-start.ts';
export { wellbeingBannerHTML } from './line.ts';
export { deleteWbLog, setWbLog, wbLogSnap } from './log.ts';
export {
  mealEaten,
  mealKeep,
  mealLater,
  mealMove,
  mealMoveTyped,
  mealSkip,
  mealSoon,
  setMealAt,
  setMealLink,
  setMealWin,
  wbDue,
  wbDueHTML,
  wbHoldHTML,
} from './meals.ts';
export {
  doseHereHTML,
  medRefilled,
  medRefillLater,
  medSkip,
  medSnooze,
  medTaken,
} from './med-cards.ts';
export {
  medPickCount,
  medPickDay,
  medPickFreq,
  medPickTime,
  medPickWhen,
  openMed,
  removeMed,
  saveMed,
  setMedShowName,
} from './med-sheet.ts';
export { moveLater, moveMark, moveSkip, setCareNotify, setMove, setWater } from './move.ts';
export { overKeep, overMove, overShow } from './overload.ts';
export { setWb, setWbTime, wbSpanFix, wellbeingPaneHTML } from './pane.ts';
export { recoveryNo, recoveryYes } from './recovery.ts';
export {
  morningDur,
  morningSave,
  morningWakeOnly,
  sleepChoose,
  sleepLater,
  sleepNow,
  sleepPick,
  sleepUpNow,
  wakeSkip,
} from './sleep.ts';
