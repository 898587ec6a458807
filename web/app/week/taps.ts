// A tap on the name of something fixed: its sheet, or with a second tap its meeting.
import type { Day } from '../core/plain.ts';
import { fixedFind, fixedLink } from '../day/fixed.ts';
import { linkTap } from '../tasks/links.ts';
import { openFixed, openFixedLink } from './fixed-sheet.ts';

export function fixedTap(id: string, day: Day | ''): void {
  const open = () => openFixed(id, day);
  if (fixedLink(fixedFind(id, day))) linkTap(`fx|${id}|${day}`, () => openFixedLink(id, day), open);
  else open();
}
