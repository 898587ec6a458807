// The calendar library: what reads calendars and links on a page. The server reads links by the same rules.
import * as links from './ics/links.ts';
import { parse } from './ics/parse.ts';
import { toTimetable } from './ics/timetable.ts';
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
  parse,
  toTimetable,
  wallToInstant,
};
