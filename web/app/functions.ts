// Every function that is reached by name, gathered from the rooms. What isn't here can't be pressed.
export * from './frame/functions.ts';
export * from './harbour/functions.ts';
export { comebackHTML, comebackStart, comebackStep } from './now/comeback.ts';
export * from './session/functions.ts';
export * from './tasks/functions.ts';
