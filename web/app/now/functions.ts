// What the Now room offers by name.
export { toggleWhy } from './pick.ts';
export { backToSession, renderNow } from './screen.ts';
export { comebackHTML, comebackStart, comebackStep } from './comeback.ts';
