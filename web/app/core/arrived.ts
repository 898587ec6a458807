// Work of another tab or device stands in the state now. What runs here takes it up, then the screen shows it: nobody who
// draws has to look for news.

import { board } from '../base/board.ts';

export function arrived(): void {
  for (const hear of [board.followRunning, board.followFirstRun, board.render, board.refreshSettings]) {
    try {
      hear?.();
    } catch (error) {
      console.debug(error);
    }
  }
}
