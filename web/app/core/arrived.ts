// Work of another tab or device stands in the state now. What runs here takes it up, then the screen shows it: nobody who
// draws has to look for news.

import { board } from '../base/board.ts';

export function arrived(): void {
  const all = [
    board.followRunning,
    board.followFirstRun,
    board.followCarry,
    board.dropReflection,
    board.dropAttendance,
    board.render,
    board.refreshSettings,
  ];
  for (const hear of all) {
    try {
      hear?.();
    } catch (error) {
      console.debug(error);
    }
  }
}
