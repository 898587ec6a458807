// What the progress room offers by name.
export { countLoggedBefore } from './bank.ts';
export { renderInsights } from './insights.ts';
export { closeLightMoment } from './light.ts';
export { noteBreakdown, noteFeature, noteFlow } from './research.ts';
export { openDetail, refreshInsights } from './scores.ts';
export { renderStory } from './story.ts';
export { setWeekTargetUI, weekSettingsHTML } from './week-settings.ts';
