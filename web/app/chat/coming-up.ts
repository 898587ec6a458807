// What others have to say and to ask comes up by itself, at a good moment.
import { board } from '../base/board.ts';
import { askCalmly } from '../frame/calmly.ts';
import { quietly } from '../frame/quietly.ts';
import { announcement } from './notices.ts';
import { showAnnouncement } from './popup.ts';

export function comeUp(): void {
  if (announcement) askCalmly('announcement', showAnnouncement, { may: () => !!announcement });
  quietly(() => board.scPartnerPrompts?.());
}
