// What opens by itself waits until nothing lies over the screen and nobody is typing, and comes one at a time.
import { board } from '../base/board.ts';
import { quietly } from '../frame/quietly.ts';
import { showAnnouncement } from './popup.ts';

const AGAIN_MS = 3000;
let again: ReturnType<typeof setTimeout> | undefined;

export function comeUp(): void {
  clearTimeout(again);
  const waits = [quietly(showAnnouncement), quietly(() => board.scPartnerPrompts?.())].some(Boolean);
  if (waits) again = setTimeout(comeUp, AGAIN_MS);
}
