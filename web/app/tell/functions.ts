// What the room for telling offers by name.
export { aiOffFieldHTML, setAiOff } from './ai-switch.ts';
export { answerMessage, answerTime, skipQuestions } from './answers.ts';
export { fillPlan, keepTellDraft } from './box.ts';
export { openRescue, rescueBannerHTML, rescueRegionHTML } from './rescue.ts';
export { openPlanner, redrawPlanBucket, runPlanner, setAiBucket } from './sheet.ts';
