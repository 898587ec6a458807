// Challenges: what somebody is in, which of its days or weeks are theirs to do, and how they stand. A day is a day on
// the clock of whoever joined, so two people who join together may begin hours apart.
import { type Fields, listIn } from '../base/fields.ts';
import { instantOf, shownBy, type Zone } from '../base/local.ts';
import type { Services } from '../base/services.ts';
import type { Language, WordKey } from '../base/words.ts';

export const DAY = 86_400_000;
const HOUR = 3_600_000;
const DAY_MIN = 1440;

export const METRICS = ['focus_min', 'sessions', 'days_started'] as const;
export const PACES = ['daily', 'weekly', 'pool', 'target'] as const;
export type Metric = (typeof METRICS)[number];
export type Pace = (typeof PACES)[number];

export type Challenge = {
  id: number;
  own: Own | null;
  title: string;
  blurb: string;
  names: string;
  metric: Metric;
  pace: Pace;
  starts_at: number;
  ends_at: number;
  windows: number;
  need: number;
  quota: number;
  session_min: number;
  reward: number;
};
export type Entrant = Zone & {
  challenge: number;
  account: number;
  joined_at: number;
  score: number;
  done: string;
  lost: number;
};

/** One that is made here: its windows, or its days when it has none. */
type Plan = Omit<Challenge, 'id' | 'own' | 'starts_at' | 'ends_at' | 'title' | 'blurb' | 'names'>;

/** The server's own, which begin anew when they end. Somebody manages each in a bad week. */
const OWN = {
  daily: {
    pace: 'daily',
    metric: 'days_started',
    windows: 14,
    need: 10,
    quota: 0,
    session_min: 10,
    reward: 80,
  },
  weekly: {
    pace: 'weekly',
    metric: 'sessions',
    windows: 4,
    need: 3,
    quota: 0,
    session_min: 25,
    reward: 80,
  },
  pool: { pace: 'pool', metric: 'sessions', windows: 0, need: 0, quota: 10, session_min: 25, reward: 60 },
  target: {
    pace: 'target',
    metric: 'focus_min',
    windows: 0,
    need: 0,
    quota: 300,
    session_min: 25,
    reward: 60,
  },
} as const satisfies Record<Pace, Plan>;
export type Own = keyof typeof OWN;
const OWN_DAYS = 14;

export const isPaced = ({ pace }: { pace: Pace }): boolean => pace === 'daily' || pace === 'weekly';
const spanOf = ({ pace }: { pace: Pace }): number => (pace === 'weekly' ? 7 : 1);

/** By then it is over for everybody: the last midnight anywhere comes a day after the first. */
export const endOf = (start: number, { pace, windows }: { pace: Pace; windows: number }): number =>
  start + (isPaced({ pace }) ? (windows * spanOf({ pace }) + 1) * DAY + HOUR : OWN_DAYS * DAY);

/** Inside a write. */
export function publish({ store }: Services, given: Omit<Challenge, 'id'>): number {
  const { own, title, blurb, names, metric, pace, starts_at, ends_at } = given;
  const { windows, need, quota, session_min, reward } = given;
  return store.run(
    `insert into challenge (own, title, blurb, names, metric, pace, starts_at, ends_at, windows, need, quota,
       session_min, reward) values (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)`,
    own,
    title,
    blurb,
    names,
    metric,
    pace,
    starts_at,
    ends_at,
    windows,
    need,
    quota,
    session_min,
    reward,
  ).id;
}

/** Inside a write. Each of the server's own that isn't running begins. Says whether one did. */
export function publishOwn(services: Services, now: number): boolean {
  const running = services.store
    .all<{ own: Own }>('select own from challenge where own is not null and ends_at > ?', now)
    .map(({ own }) => own);
  const missing = (Object.keys(OWN) as Own[]).filter((own) => !running.includes(own));
  for (const own of missing) {
    const plan = OWN[own];
    const ends_at = endOf(now, plan);
    publish(services, { ...plan, own, title: '', blurb: '', names: '[]', starts_at: now, ends_at });
  }
  return missing.length > 0;
}

/** What it is called, in the reader's language. */
export function wordsOf(
  { words }: Services,
  { own, title, blurb, names, windows }: Challenge,
  language: Language,
): { title: string; blurb: string; names: string[] } {
  if (!own) return { title, blurb, names: JSON.parse(names) as string[] };
  const say = (what: string | number) => words.say(language, `v2.server.challenge.${own}${what}` as WordKey);
  return {
    title: say('T'),
    blurb: say('B'),
    names: Array.from({ length: windows }, (_, i) => say(i + 1)),
  };
}

/** The first midnight on somebody's clock from its start on: the day it is. */
function firstDay({ starts_at }: Challenge, clock: Zone): number {
  const { day } = shownBy(clock, starts_at);
  return instantOf(clock, day, 0) >= starts_at ? day : day + 1;
}

/** When it begins for somebody. */
export const opensFor = (challenge: Challenge, clock: Zone): number =>
  isPaced(challenge) ? instantOf(clock, firstDay(challenge, clock), 0) : challenge.starts_at;

export type Status = 'AVAILABLE' | 'LOCKED' | 'MISSED' | 'COMPLETED';
export type Window = {
  ord: number;
  status: Status;
  unlock: number;
  /** The last minute of its last day: whoever reads the day alone is right. */
  expires: number;
  over: number;
};

export function windowsOf(challenge: Challenge, clock: Zone, done: readonly number[], now: number): Window[] {
  if (!isPaced(challenge)) return [];
  const span = spanOf(challenge);
  const first = firstDay(challenge, clock);
  return Array.from({ length: challenge.windows }, (_, i) => {
    const from = first + i * span;
    const unlock = instantOf(clock, from, 0);
    const over = instantOf(clock, from + span, 0);
    const open = now < unlock ? 'LOCKED' : now < over ? 'AVAILABLE' : 'MISSED';
    return {
      ord: i + 1,
      status: done.includes(i + 1) ? 'COMPLETED' : open,
      unlock,
      expires: instantOf(clock, from + span - 1, DAY_MIN - 1),
      over,
    };
  });
}

export const doneOf = ({ done }: Pick<Entrant, 'done'>): number[] => JSON.parse(done) as number[];

/** How somebody stands. A run is lost only once what is left can't make up for it. */
export function standingOf({ need }: Challenge, windows: readonly Window[], joinedAt: number) {
  const count = (...which: Status[]) => windows.filter(({ status }) => which.includes(status)).length;
  const required = Math.max(0, need - count('COMPLETED'));
  const canStillDo = count('AVAILABLE', 'LOCKED');
  return {
    winnable: required <= canStillDo,
    missed: count('MISSED'),
    missedBeforeJoin: windows.filter(({ status, over }) => status === 'MISSED' && over <= joinedAt).length,
    required,
    canStillDo,
  };
}

/** When something of it next opens or closes for somebody. */
export function nextFor(challenge: Challenge, clock: Zone, now: number): number | null {
  const times = isPaced(challenge)
    ? windowsOf(challenge, clock, [], now).flatMap(({ unlock, over }) => [unlock, over])
    : [challenge.starts_at, challenge.ends_at];
  return times.find((at) => at > now) ?? null;
}

/** The windows that a saved state says are done, with those known before: time can only add to them. */
export function doneIn(data: Fields, id: number, known: readonly number[]): number[] {
  const done = new Set(known);
  for (const task of listIn(data, 'tasks')) {
    const win = task['chWin'];
    if (typeof win !== 'string' || !win.startsWith(`${id}:`)) continue;
    if (task['status'] === 'done' || Number(task['sessionsDone']) > 0) done.add(Number(win.split(':')[1]));
  }
  return [...done].filter((ord) => Number.isSafeInteger(ord) && ord > 0).sort((a, b) => a - b);
}

/** Whether what was asked for is there: the windows, or the sittings or minutes within its time. */
export function isMet(challenge: Challenge, done: readonly number[], data: Fields): boolean {
  const { pace, need, quota, windows, starts_at, ends_at } = challenge;
  if (isPaced(challenge)) return done.filter((ord) => ord <= windows).length >= need;
  if (!quota) return false;
  let got = 0;
  for (const { at, mins } of listIn(data, 'log'))
    if (Number(at) >= starts_at && Number(at) <= ends_at)
      got += pace === 'pool' ? 1 : Math.max(0, Number(mins) || 0);
  return got >= quota;
}

/** A moment as somebody's clock writes it: its first ten characters are their day. */
export function localText(clock: Zone, at: number): string {
  const { day, minute } = shownBy(clock, at);
  const east = day * DAY_MIN + minute - Math.floor(at / 60_000);
  const off = Math.abs(east);
  const two = (n: number) => String(n).padStart(2, '0');
  const shown = new Date(at + east * 60_000).toISOString().slice(0, 19);
  return `${shown}${east < 0 ? '-' : '+'}${two(Math.floor(off / 60))}:${two(off % 60)}`;
}
