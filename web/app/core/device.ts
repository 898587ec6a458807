// What belongs to this browser: the device record, never synchronised, and the sign-in that the sign-in page leaves.

import { hasNews } from '../base/once.ts';
import { isRecord } from '../base/records.ts';
import { walkOn } from './demo.ts';
import { DKEY, TOKEN_KEY, USER_KEY } from './keys.ts';
import type { Day, Instant } from './plain.ts';
import type { DayPlanRecord } from './records/dayplan.ts';

/** Nothing in it has a default: an absent member means "not yet". */
export interface DeviceRecord {
  theme?: 'system' | 'light' | 'dark';
  motion?: 'still' | 'full';
  contrast?: 'more' | 'normal';
  textSize?: 'large' | 'larger' | 'normal';
  sceneryStill?: boolean;
  sceneAt?: Instant | null;
  weatherOff?: boolean;
  calm?: { until: Instant } | null;

  deviceId?: string;
  /** The `rev` of the last copy the server took from here. While `S.rev` differs, something is pending. */
  lastPushedRev?: number | null;
  /** The server's revision last seen here: what the next push is built on. */
  serverRev?: number | null;
  lastUserId?: string | null;

  pushOn?: boolean;
  pushEp?: string | null;
  pushToldOn?: Day | null;
  pushPlanEp?: string;
  pushPlanSig?: Record<string, string>;
  remindIds?: Record<string, number[]>;
  brkPingKey?: string | null;
  sessPingKey?: string | null;
  alarmsSet?: Record<string, Instant>;
  nudgeSeen?: Record<string, number[]>;
  /** What was shown here of late, by its tag. */
  noticesTold?: Record<string, Instant>;
  lockNext?: boolean;

  platformSent?: string;
  extLinked?: boolean;
  extSeen?: Instant;
  extVersion?: string;
  extLine?: 0 | 1;
  loc?: { lat: number; lon: number; at: Instant; mode: 'live' | 'once' } | null;
  locCc?: string;
  near?: { key: string; at: Instant; mins: Record<string, number | null> } | null;
  geo?: Record<string, { at: Instant; [found: string]: unknown }>;
  regionSent?: string;
  /** When each reminder to leave is said, or was. */
  leaveTold?: Record<string, Instant>;
  focusReady?: boolean;
  focusAsks?: number;
  shortcutsAdded?: Record<string, true>;
  setupDone?: boolean;
  setupStatus?: 'completed' | 'skipped';
  setupPlatform?: string;
  setupParts?: Record<string, { done?: boolean; skipped?: boolean; at?: Instant }>;
  dismissed?: Record<string, Instant>;
  coached?: string[];
  tellDraft?: string;
  tellTopics?: Record<string, number>;
  /** When the private diary was turned on; older records only say that it was. */
  wbLog?: Instant | true;
  planShapeDay?: Day;
  /** Today as it was laid here, for when the account's plan is that of a clock elsewhere. */
  dayPlan?: DayPlanRecord;
  calSyncSig?: string;
  /** The server's copy of the account by which that was last found to hold. */
  calSyncRev?: number | null;
  calAcks?: string[];
  /** What sessions came to here, by their start: another device may have ended them sooner. */
  wentOn?: Record<string, { mins: number; name: string }>;
  quoteSeen?: number[];
  apkTried?: Day;
}

/** What tells of the person or their account. The rest is this device's own set-up and outlives them. */
const PERSONAL = [
  'lastPushedRev',
  'serverRev',
  'lastUserId',
  'calm',
  'tellDraft',
  'tellTopics',
  'loc',
  'locCc',
  'near',
  'geo',
  'regionSent',
  'leaveTold',
  'noticesTold',
  'pushOn',
  'pushEp',
  'pushToldOn',
  'pushPlanSig',
  'brkPingKey',
  'sessPingKey',
  'wbLog',
  'planShapeDay',
  'dayPlan',
  'calSyncSig',
  'calSyncRev',
  'calAcks',
  'wentOn',
] as const satisfies readonly (keyof DeviceRecord)[];

const read = (key: string): string | null => {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
};

function readRecord(key: string): Record<string, unknown> | null {
  try {
    const value: unknown = JSON.parse(read(key) ?? 'null');
    return isRecord(value) ? value : null;
  } catch {
    return null;
  }
}

/** A record that a full or refused store did not take: it holds for this page, while the store says what it said. */
let unstored: { record: DeviceRecord; over: string | null } | undefined;

function write(record: DeviceRecord): void {
  hasNews();
  try {
    // The walkthrough plays on somebody's device, and changes nothing of it.
    if (walkOn()) throw new Error('not kept');
    localStorage.setItem(DKEY, JSON.stringify(record));
    unstored = undefined;
  } catch {
    unstored = { record, over: read(DKEY) };
  }
}

export function dev(): DeviceRecord {
  if (unstored && unstored.over === read(DKEY)) return { ...unstored.record };
  return readRecord(DKEY) ?? {};
}

/** Copies these members over the device record. */
export const setDev = (patch: DeviceRecord): void => write({ ...dev(), ...patch });

/** Takes the person out of the device record. */
export function forgetPerson(): void {
  const record = dev();
  for (const key of PERSONAL) delete record[key];
  write(record);
}

/** The sign-in token; empty when signed out. */
export const token = (): string => read(TOKEN_KEY) ?? '';

/** A change of the account may give this device a new sign-in. */
export function setToken(token: string): void {
  try {
    localStorage.setItem(TOKEN_KEY, token);
  } catch {
    // The next answer leads to the sign-in.
  }
}

export interface User {
  id?: string | number;
  username?: string;
  isMinor?: boolean;
  minorByAge?: boolean;
}

/** Who is signed in here. */
export const me = (): User | null => readRecord(USER_KEY);

/** The server's own record of who is signed in. */
export function setUser(user: User): void {
  try {
    localStorage.setItem(USER_KEY, JSON.stringify(user));
  } catch {
    // The record of the sign-in stands.
  }
}

/** An account that nobody asked about is no minor: the mark only ever takes something away. */
export const isMinor = (): boolean => me()?.isMinor === true;
