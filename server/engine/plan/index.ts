// From an intent to a plan, and everything that keeps a plan going: the functions the engine offers under "planner.".

export {
  blockedBy,
  checkpointState,
  followFor,
  followGoal,
  followRule,
  followTask,
  travelFor,
} from './around.ts';
export { topUp } from './commitment.ts';
export { weeklyCostMin } from './cost.ts';
export { schedule } from './deal.ts';
export { plan, planned } from './planned.ts';
export { doneMinutes, progress } from './progress.ts';
export { seriesDates, seriesThrough } from './rhythm.ts';
