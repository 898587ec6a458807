// The plain values that the account state is made of.

/** "YYYY-MM-DD", a calendar day of the application's clock. */
export type Day = string;
/** "HH:MM". */
export type ClockTime = string;
/** Milliseconds since the epoch. */
export type Instant = number;

/** Says that an id was removed, so that a copy which still holds the record cannot bring it back. */
export interface Tombstone {
  id: string;
  at: Instant;
  /** When other devices first heard of it, where that was long after its own date. */
  heard?: Instant;
  /**
   * The application cleared it away by itself, as it was last edited then. What a person did to it later, on whichever
   * device, is stronger.
   */
  cleared?: Instant;
}

/** A deep copy that shares nothing with its source: plain data survives the trip through JSON exactly. */
export const clone = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T;
