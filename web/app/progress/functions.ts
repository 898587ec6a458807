// What the progress room offers by name.
export { noteBreakdown, noteFlow } from './research.ts';
