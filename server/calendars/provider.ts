// What the server asks of a calendar account somewhere else, whoever keeps it: to list, read, write and remove. What is to
// stand there, and what a person changed in it, is decided by the one who asks.

/** It doesn't take what opened it. */
export class Denied extends Error {}
/** The calendar isn't there any more. */
export class Missing extends Error {}

export type Listed = {
  /** What it is known by there. */
  ref: string;
  name: string;
  /** Another one whenever anything in it has changed; empty where that isn't told. */
  tag: string;
};

/** When something is: its hours as instants, or its day. */
export type Times = { start: number; end: number } | { day: string };

/** One event, or one time of a repeated one. */
export type Found = Times & {
  /** What the event is known by in its calendar. */
  name: string;
  title: string;
  location?: string;
  /** It keeps nobody busy. */
  free?: true;
};

/** What Tolvek puts into a calendar. */
export type Written = Times & { title: string; location?: string; link?: string };

/** An event as it stands there now, and what proves that it still does when it is written over. */
export type Standing = { found: Found; tag: string; text: string };

export type Window = { from: number; to: number };

/** When somebody is busy. */
export type Busy = { start: number; end: number; title?: string; location?: string };

/** The nearest ones of a calendar: nobody is busier than that. */
const MOST_BUSY = 4000;

/** What of it keeps somebody busy, in its order. What has no hours doesn't. */
export function busyOf(found: readonly Found[]): Busy[] {
  const busy: Busy[] = [];
  for (const event of found)
    if (!('day' in event) && !event.free && event.end > event.start)
      busy.push({
        start: event.start,
        end: event.end,
        ...(event.title && { title: event.title }),
        ...(event.location && { location: event.location }),
      });
  return busy.sort((a, b) => a.start - b.start || a.end - b.end).slice(0, MOST_BUSY);
}

export interface Provider {
  list(): Promise<Listed[]>;
  busy(calendar: string, window: Window): Promise<Busy[]>;
  /** Every event once: of a repeated one the first time. */
  read(calendar: string): Promise<Found[]>;
  one(calendar: string, name: string): Promise<Standing | null>;
  /** False when something else stands there than `there`. */
  write(calendar: string, name: string, event: Written, there: Standing | null): Promise<boolean>;
  remove(calendar: string, name: string, there?: Standing): Promise<boolean>;
  /** A calendar of Tolvek's own, or the one that is there by this name. Gives what it is known by. */
  make(name: string): Promise<string>;
  drop(calendar: string): Promise<void>;
}
