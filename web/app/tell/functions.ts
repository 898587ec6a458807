// What the room for telling offers by name.
export { aiOffFieldHTML, setAiOff } from './ai-switch.ts';
export { answerMessage, answerTime, skipQuestions } from './answers.ts';
export { fillPlan, keepTellDraft } from './box.ts';
export { openRescue } from './rescue.ts';
export { rescueBannerHTML, rescueRegionHTML } from './rescue-card.ts';
export { openPlanner, runPlanner, setAiBucket } from './sheet.ts';
