// Every function that is reached by name, gathered from the rooms. What isn't here can't be pressed.
export * from './account/functions.ts';
export * from './breaks/functions.ts';
export * from './buddies/functions.ts';
export * from './frame/functions.ts';
export * from './goals/functions.ts';
export * from './harbour/functions.ts';
export * from './notices/functions.ts';
export * from './now/functions.ts';
export * from './plan/functions.ts';
export * from './progress/functions.ts';
export * from './routines/functions.ts';
export * from './session/functions.ts';
export * from './sound/functions.ts';
export * from './tasks/functions.ts';
export * from './tell/functions.ts';
export * from './week/functions.ts';
export * from './wellbeing/functions.ts';
