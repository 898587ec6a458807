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

export interface Provider {
  list(): Promise<Listed[]>;
  /** What lies in the window; without one the first time of every event. */
  read(calendar: string, window?: Window): Promise<Found[]>;
  one(calendar: string, name: string): Promise<Standing | null>;
  /** False when something else stands there than `there`. */
  write(calendar: string, name: string, event: Written, there: Standing | null): Promise<boolean>;
  remove(calendar: string, name: string, there?: Standing): Promise<boolean>;
  /** A calendar of Tolvek's own, or the one that is there by this name. Gives what it is known by. */
  make(name: string): Promise<string>;
  drop(calendar: string): Promise<void>;
}
