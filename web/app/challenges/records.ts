// Challenges as the server tells of them, read once where they come in: from an answer and from this device's own copy.
import { dayStr, validDay } from '../base/days.ts';
import { isRecord, type Plain } from '../base/records.ts';
import type { Day, Instant } from '../core/plain.ts';

/**
 * Serves twice: oneOf checks the server's word against it, and the type is made from it, so the
 * two can't drift apart.
 */
export const METRICS = ['focus_min', 'sessions', 'days_started'] as const;
export type Metric = (typeof METRICS)[number];
/**
 * The first two come in windows that open and close, see isPaced; the last two count work as it is
 * done, see isCounter. A pace of null is neither.
 */
const PACES = ['daily', 'weekly', 'pool', 'target'] as const;
type ChallengePace = (typeof PACES)[number];

/** A moment, and the day that it is for the person in the challenge. */
export interface ChallengeMoment {
  at: Instant;
  day: Day;
}

export interface ChallengeRecord {
  id: string;
  title: string;
  blurb: string;
  entrants: number;
  metric: Metric;
  reward: number;
  joined: boolean;
  upcoming: boolean;
  pace: ChallengePace | null;
  startsAt: ChallengeMoment | null;
  endsAt: ChallengeMoment | null;
  /** When it opens for this person. */
  localStartsAt: ChallengeMoment | null;
  /**
   * Zero stands for none. In counterProgress it is minutes for a target and a number of sessions
   * for a pool.
   */
  quota: number;
  sessionMin: number;
  taskNames: string[];
  /** How many tasks it hands out. */
  tasks: number;
  /**
   * The score the server is known to have. reconcileScores compares it with the one worked out
   * here, and a push that succeeds overwrites it.
   */
  myScore: number;
  /** Whether there is still time for it. */
  winnable: boolean;
}

const STATUSES = ['AVAILABLE', 'LOCKED', 'MISSED', 'COMPLETED'] as const;
export type Status = (typeof STATUSES)[number];

export interface ChallengeWindow {
  ord: number;
  status: Status;
  unlockAt: ChallengeMoment;
  expiresAt: ChallengeMoment;
}

export interface WindowsAnswer {
  sessions: ChallengeWindow[];
  winnable: boolean;
  /**
   * This and the counts below come from the server and are not derived from sessions, so they hold
   * even where a window was dropped as unreadable.
   */
  missed: number;
  missedBeforeJoin: number;
  required: number;
  canStillDo: number;
  startsAt: ChallengeMoment | null;
  /**
   * Makes loadChallengeSessions hand the challenge to missedSoon, which asks again before it shows
   * anything.
   */
  justMissed: boolean;
}

export interface BoardRow {
  place: number;
  name: string;
  score: number;
  me: boolean;
}

export interface TogetherTotal {
  people: number;
  total: number;
}

const text = (value: unknown, max = 500): string => (typeof value === 'string' ? value.slice(0, max) : '');
/**
 * Whatever isn't a finite number becomes 0, and so does anything below it: "12" gives 12, while
 * -3, null and a missing field give 0. Callers therefore can't tell a missing value from a real 0.
 */
const number = (value: unknown): number => (Number.isFinite(Number(value)) ? Math.max(0, Number(value)) : 0);
const oneOf = <T extends string>(known: readonly T[], value: unknown): T | null =>
  known.find((each) => each === value) ?? null;
const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
/**
 * Takes a number or a string of digits and gives a string. Fifteen digits still fit a JavaScript
 * number exactly, which matters because requests send Number(id).
 */
const idOf = (value: unknown): string => (/^\d{1,15}$/.test(String(value)) ? String(value) : '');

/** "2026-07-06T00:00:00+02:00": its first ten characters are the person's day, wherever this device is. */
function whenFrom(value: unknown): ChallengeMoment | null {
  const at = typeof value === 'string' ? Date.parse(value) : Number.NaN;
  if (Number.isNaN(at)) return null;
  // In the example above the moment is 22:00 on 5 July in UTC, so a device there would call it the
  // 5th; the text keeps the 6th. The device's own day is used only when these characters are no
  // valid day.
  const day = text(value, 10);
  return { at, day: validDay(day) ? day : dayStr(at) };
}

function challengeFrom(value: unknown): ChallengeRecord | null {
  const id = isRecord(value) ? idOf(value.id) : '';
  // The id is the one thing that can't be done without. Every other field falls back to a default,
  // so a challenge with gaps still gets through.
  if (!isRecord(value) || !id) return null;
  return {
    id,
    title: text(value.title, 200),
    blurb: text(value.blurb),
    entrants: number(value.entrants),
    metric: oneOf(METRICS, value.metric) ?? 'focus_min',
    reward: number(value.reward),
    joined: value.joined === true,
    upcoming: value.upcoming === true,
    pace: oneOf(PACES, value.pace),
    startsAt: whenFrom(value.startsAt),
    endsAt: whenFrom(value.endsAt),
    localStartsAt: whenFrom(value.localStartsAt),
    quota: number(value.quota),
    sessionMin: number(value.sessionMin),
    taskNames: list(value.taskNames).map((name) => text(name, 200)),
    tasks: list(value.tasks).length,
    myScore: number(value.myScore),
    winnable: value.winnable !== false,
  };
}

/** Null when nothing in it can be read: what is known then stays. An empty list is an answer. */
export function challengesFrom(value: unknown): ChallengeRecord[] | null {
  if (!Array.isArray(value)) return null;
  const known = new Map<string, ChallengeRecord>();
  for (const each of value) {
    const challenge = challengeFrom(each);
    // The first of two with the same id wins, and the Map keeps the order in which the server sent
    // them.
    if (challenge && !known.has(challenge.id)) known.set(challenge.id, challenge);
  }
  // Three entries with one readable give a list of one; three with none readable give null; an
  // empty array gives an empty list.
  return known.size || !value.length ? [...known.values()] : null;
}

function windowFrom(value: unknown): ChallengeWindow | null {
  if (!isRecord(value)) return null;
  const [status, unlockAt, expiresAt] = [
    oneOf(STATUSES, value.status),
    whenFrom(value.unlockAt),
    whenFrom(value.expiresAt),
  ];
  const ord = number(value.ord);
  // An ord that can't be read has become 0 by now, so asking for more than 0 drops it too. It has
  // to be right, as windowKey ties the window to its task by it.
  return status && unlockAt && expiresAt && Number.isInteger(ord) && ord > 0
    ? { ord, status, unlockAt, expiresAt }
    : null;
}

export function windowsFrom(value: Plain): WindowsAnswer | null {
  // Null lets askWindows keep the answer it stored before.
  if (!Array.isArray(value.sessions)) return null;
  return {
    sessions: value.sessions.map(windowFrom).filter((window) => window !== null),
    winnable: value.winnable !== false,
    missed: number(value.missed),
    missedBeforeJoin: number(value.missedBeforeJoin),
    required: number(value.required),
    canStillDo: number(value.canStillDo),
    startsAt: whenFrom(value.startsAt),
    justMissed: value.justMissed === true,
  };
}

/**
 * Anything but an array gives an empty board, not null, so openBoard stores it and the board is
 * drawn as empty.
 */
export const boardFrom = (value: unknown): BoardRow[] =>
  list(value)
    .filter(isRecord)
    .map((row) => ({
      place: number(row.place),
      name: text(row.name, 60),
      score: number(row.score),
      me: row.me === true,
    }));

/**
 * Null makes loadTogether leave the total that was already known.
 */
export const totalFrom = (value: unknown): TogetherTotal | null =>
  isRecord(value) ? { people: number(value.people), total: number(value.total) } : null;

export const isPaced = ({ pace }: { pace: ChallengePace | null }): boolean =>
  pace === 'daily' || pace === 'weekly';
export const isCounter = ({ pace }: { pace: ChallengePace | null }): boolean =>
  pace === 'pool' || pace === 'target';

/** The key that a window's task carries. */
export const windowKey = (id: string, ord: number): string => `${id}:${ord}`;
