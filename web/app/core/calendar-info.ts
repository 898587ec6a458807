// What the server last said of the connected calendars. It is held for as long as the page lives: what the week needs of
// it stands in the timetable.

import { isRecord, type Plain } from '../base/records.ts';
import { t } from '../base/words.ts';
import type { CalProvider } from './records/connected.ts';
import { cut, id, records } from './records/hold.ts';

const PROVIDERS: readonly CalProvider[] = ['google', 'microsoft', 'apple'];

/** When somebody is busy. It has a title only where names are on. */
export interface BusyStretch {
  /** Instants. */
  start: number;
  end: number;
  title: string;
  location: string;
  /** What stands for its name, also where names are off. */
  same: string;
}

export interface CalendarRow {
  id: string;
  name: string;
  include: boolean;
  titles: boolean;
  entries: BusyStretch[];
}

export interface Connection {
  id: string;
  provider: CalProvider;
  account: string;
  failing: boolean;
  writes: boolean;
  meetGranted: boolean;
  calendars: CalendarRow[];
}

interface CalendarInfo {
  /** Meeting links can be made. */
  meet: boolean;
  providers: Partial<Record<CalProvider, boolean>>;
  accounts: Connection[];
}

/** Null until the server has answered. */
let calInfo: CalendarInfo | null = null;

export const calAccounts = (): readonly Connection[] => calInfo?.accounts ?? [];
export const calProviders = (): CalendarInfo['providers'] => calInfo?.providers ?? {};
export const accountName = ({ provider, account }: Connection): string =>
  [t(`v2.calendars.${provider}`), account].filter(Boolean).join(', ');
/** Until the server has answered, they can: it has the last word. */
export const meetsHere = (): boolean => !calInfo || (calInfo.meet && calInfo.providers.google !== false);

const TITLE_MAX = 60;
const PLACE_MAX = 80;

const line = (v: unknown, max: number): string => (typeof v === 'string' ? cut(v.trim(), max).trimEnd() : '');
const moment = (v: unknown): number => (typeof v === 'string' ? Date.parse(v) : Number.NaN);

const stretchOf = (x: Plain): BusyStretch => ({
  start: moment(x.start),
  end: moment(x.end),
  title: line(x.title, TITLE_MAX),
  location: line(x.location, PLACE_MAX),
  same: line(x.same, TITLE_MAX),
});

const calendarOf = (x: Plain): CalendarRow => ({
  id: id(x.id),
  name: line(x.name, TITLE_MAX),
  include: x.include === true,
  titles: x.titles === true,
  entries: records(x.entries)
    .map(stretchOf)
    .filter(({ start, end }) => end > start),
});

const connectionOf = (x: Plain): Connection => ({
  id: id(x.id),
  provider: PROVIDERS.find((name) => name === x.provider) ?? 'microsoft',
  account: line(x.account, PLACE_MAX),
  failing: x.failing === true,
  writes: x.writes === true,
  meetGranted: x.meetGranted === true,
  calendars: records(x.calendars).map(calendarOf),
});

/** Keeps an answer. One without a list of connections is none: it must not empty the week. */
export function keepInfo(answer: Plain): boolean {
  if (!Array.isArray(answer.accounts)) return false;
  const offered = isRecord(answer.providers) ? answer.providers : {};
  calInfo = {
    meet: answer.meet !== false,
    providers: Object.fromEntries(PROVIDERS.map((name) => [name, offered[name] === true])),
    accounts: records(answer.accounts).map(connectionOf),
  };
  return true;
}
