// What the wellbeing room offers by name.
export { calmButtonHTML, calmEnd, calmLineHTML, calmOn, calmStart, paintCalm } from './calm.ts';
