// What the plan room offers by name.
export { dropPlanned, toggleDay } from './day-card.ts';
export { dayField } from './day-field.ts';
export { dayUnpinHTML, dayViewGo, dvDown, dvKey, dvUnpin, followDayView, openDayView } from './day-view.ts';
export { planPickCue, planToggleGroup } from './list.ts';
export { cmdkInput, cmdkKey, cmdkNav, cmdkRun } from './palette.ts';
export { todayPlan } from './placed.ts';
export { openPlusSheet, plusPick } from './plus.ts';
export { rolloverDay } from './replan.ts';
export { replanSay } from './replan-told.ts';
export { renderPlan } from './screen.ts';
export { planSearchClear, planSearchInput, planSearchKey } from './search.ts';
export { planPickDay } from './timeline.ts';
export { planMoreOpened, planMorePick } from './tools.ts';
export {
  openWeekPlan,
  setWeekPlanDay,
  weekFocusPick,
  weekLight,
  weekPlanBannerHTML,
  weekPlanDone,
  weekPlanFieldHTML,
  weekPlanSkip,
  weekPlanStep,
  weekToTell,
} from './week-plan.ts';
export { planWindowGo, planWindowStep, planWindowTyped } from './window.ts';
