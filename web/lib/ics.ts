// The calendar library: what reads links and other zones' hours on a page. The server reads links by the same rules. What
// reads files joins it with the second script (`ics-files.ts`).
import * as links from './ics/links.ts';
import { inZone, wallToInstant } from './ics/wall.ts';

globalThis.TOLVEK_ICS = {
  meetingLink: links.meetingLink,
  findLinks: links.findLinks,
  providerOf: links.providerOf,
  safeLink: links.safeLink,
  maskLink: links.maskLink,
  maskForModel: links.maskForModel,
  meetingDetails: links.meetingDetails,
  inZone,
  wallToInstant,
} as typeof TOLVEK_ICS;
