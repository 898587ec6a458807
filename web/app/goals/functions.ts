// What the goals room offers by name.
export { askCarry, carryDrop, carryKeep, followCarry } from './carry.ts';
export { doCountLog, openCountSheet, openLimitSheet, saveLimitUse } from './counting.ts';
export { askDelivered, notNeeded, setDelivered } from './delivered.ts';
export { applyExtend, applyHours, extendGoal, goalExtend, goalMoreHours, raiseGoalHours } from './fix.ts';
export { fillGoal, openGoalSheet, runGoal } from './goal-sheet.ts';
export { toggleMilestone } from './panel.ts';
export { dropGoal, dropMilestone, pauseGoal, resumeGoal } from './remove.ts';
export { revisionFieldHTML, revisionTick, setRevision } from './revision.ts';
export { rollSeries } from './series.ts';
export { replanGoals } from './spread.ts';
export { syncMilestones } from './sync.ts';
export {
  openTeamSheet,
  tgAdd,
  tgCreate,
  tgDrop,
  tgHours,
  tgName,
  tgSet,
  tgVal,
} from './team-sheet.ts';
