// What the session room offers by name.
export { askMarkDone, doMarkDone } from './done-sheet.ts';
export { finishConfirm } from './finish.ts';
export { setLen } from './length.ts';
export { renderSession } from './screen.ts';
export { beginNow, startThis } from './start.ts';
export { sailNow } from './voyage.ts';
