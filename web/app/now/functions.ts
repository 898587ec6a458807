// What the Now room offers by name.

export { comebackStart, comebackStep } from './comeback.ts';
export { startConvo } from './convo.ts';
export { toggleWhy } from './pick.ts';
export { askReflection, offerReflection, saveReflection, skipReflection } from './reflection.ts';
export { backToSession, renderNow } from './screen.ts';
