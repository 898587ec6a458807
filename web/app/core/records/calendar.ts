// The timetable, the imported calendars behind it, and the person's changes to entries a server keeps.

import type { ClockTime, Day, Instant } from '../plain.ts';

export interface TimetableEntry {
  id: string;
  name: string;
  /** 0 is Sunday. */
  day: number;
  start: ClockTime;
  /** May be "24:00". */
  end: ClockTime;
  kind?: 'class' | 'protected';
  date?: Day;
  from?: Day;
  until?: Day;
  skip?: Day[];
  zone?: string;
  /** Set by readers: the occurrence's day in the entry's own zone. */
  zoneDate?: Day;
  location?: string;
  link?: string;
  assumed?: boolean;
  source?: 'ics' | 'calendar' | 'feed' | 'mail';
  srcId?: string;
  uid?: string | null;
  calendar?: string;
  feed?: string;
  renamed?: boolean;
  /** Set by readers: the name the entry arrived with. */
  origName?: string;
  movedFrom?: { key: string; day: Day };
  series?: string;
  rule?: unknown;
  thru?: Day;
}

export interface Semester {
  start: Day | '';
  end: Day | '';
  examStart: Day | '';
  examEnd: Day | '';
  breaks: { from: Day; to: Day }[];
}

export interface CalSource {
  id: string;
  kind: 'ics';
  name: string | null;
  file: string | null;
  importedAt: Instant | null;
  /** 2 for an import whose events keep their own time zone. */
  v?: 2;
}

export interface FixedEdit {
  key: string;
  at: Instant;
  name?: string | null;
  place?: string | null;
  link?: string | null;
  off?: true;
  skip?: Day[];
}

export interface AttendanceEntry {
  at: Instant;
  classId: string;
  name: string;
  status: string;
}
