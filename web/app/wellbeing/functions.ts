// What the wellbeing room offers by name.
export { calmButtonHTML, calmEnd, calmLineHTML, calmOn, calmStart, paintCalm } from './calm.ts';
export { wellbeingBannerHTML } from './line.ts';
export { overKeep, overMove, overShow } from './overload.ts';
export { recoveryNo, recoveryYes, toggleLightDay } from './recovery.ts';
