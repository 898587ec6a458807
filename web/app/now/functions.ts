// What the Now room offers by name.

export { expandSession as backToSession } from '../session/strip.ts';
export { classicNowHTML } from './classic.ts';
export { comebackStep } from './comeback.ts';
export { comebackStart } from './comeback-start.ts';
export { startConvo } from './convo.ts';
export { toggleWhy } from './pick.ts';
export {
  askReflection,
  dropReflection,
  offerReflection,
  saveReflection,
  skipReflection,
} from './reflection.ts';
export { renderNow } from './screen.ts';
