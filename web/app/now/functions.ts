// What the Now room offers by name.

export { comebackHTML, comebackStart, comebackStep } from './comeback.ts';
export { toggleWhy } from './pick.ts';
export { backToSession, renderNow } from './screen.ts';
