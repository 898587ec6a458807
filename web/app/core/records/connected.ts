// What the server's doors for connected calendars take and answer. Types alone, shared by page and server.
import type { Day } from '../plain.ts';

export type CalProvider = 'google' | 'microsoft' | 'apple';

/** When somebody is busy. Instants are ISO 8601 text in UTC; name and place only where names are on. */
export interface CalStretch {
  start: string;
  end: string;
  title?: string;
  location?: string;
  /** The same for all of a calendar's events by one name, whether names are on or off. */
  same?: string;
}

export interface ConnectedCalendar {
  id: number;
  /** May be empty. */
  name: string;
  /** Counted. Without it there are no entries. */
  include: boolean;
  titles: boolean;
  /** From yesterday (in UTC) to 180 days ahead, in their order. What runs on from before is among them, whole. */
  entries: CalStretch[];
}

interface CalConnection {
  id: number;
  provider: CalProvider;
  /** Whose it is there, such as an address. */
  account?: string;
  /** It has stopped answering, or takes the password no more. */
  failing: boolean;
  /** A calendar named "Tolvek" is kept in it. Off until somebody turns it on. */
  writes: boolean;
  /** Its owner lets Tolvek make meeting links with it. */
  meetGranted: boolean;
  calendars: ConnectedCalendar[];
}

/** What somebody changed in a "Tolvek" calendar: it is gone, or it has another time, title or day. */
export interface CalChange {
  key: string;
  gone?: true;
  /** Never one without the other. */
  start?: string;
  end?: string;
  title?: string;
  day?: Day;
  /** When it began as Tolvek had written it. Not of what has no hours. */
  stood?: string;
}

export interface CalendarState {
  providers: Record<CalProvider, boolean>;
  /** Meeting links can be made here. */
  meet: boolean;
  accounts: CalConnection[];
  /** Those that nobody has acknowledged yet, at most 50. */
  changes?: CalChange[];
  /** Disconnected, and yet Tolvek's own calendar could not be taken out of the account. */
  left?: boolean;
}

/** What the "Tolvek" calendars are to hold: something with hours, or something of a day. */
export interface CalEvent {
  /** At most 160 characters of A-Z, a-z, 0-9, "_", "." and "-". */
  key: string;
  /** 1 to 120 characters. */
  title: string;
  start?: string;
  end?: string;
  day?: Day;
  location?: string;
  link?: string;
}

export interface CalPush {
  /** All of them, at most 400. */
  events: CalEvent[];
  /** The keys of changes that are done here. */
  ack: string[];
}

export interface CalPushed {
  changes: CalChange[];
  /** There are others beyond these. */
  more: boolean;
}
