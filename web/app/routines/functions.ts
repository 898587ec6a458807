// What the routines room offers by name.
export { openRoutineSteps, saveRoutineSteps } from './edit.ts';
export { dedupeCoreRoutines, restoreMeals, seedMeals } from './meals.ts';
export {
  delRoutine,
  routineTimeDone,
  routineTimeTyped,
  toggleRoutineRemind,
} from './records.ts';
export { routinesRegionHTML, routinesStrip } from './rows.ts';
export { nextRoutineStep, openRoutine, roStop } from './run.ts';
export {
  addTemplateRoutine,
  commitRoutine,
  makeStepRoutine,
  openRoutineSheet,
  rtPick,
  rtSync,
} from './sheet.ts';
export { tickRoutine } from './today.ts';
