// When a session and a break say something, and what: short lines that fit how far it has come. No line comes again
// before the others of its kind have been said.
import type { TextKey } from '../base/words.ts';
import { dev, setDev } from '../core/device.ts';
import type { TaskRecord } from '../core/task.ts';
import { frictionScore } from '../tasks/friction.ts';

/** How many lines there are of each kind. */
const LINES = 10;
/** A plan holds at most this many moments before its end. */
const MOMENTS_MAX = 59;
/** A session without an end is planned this far ahead. */
const NUDGE_OPEN_MIN = 240;
export const NUDGE_CHOICES = [3, 15, 30] as const;
const EVERY_MAX = 120;
const EVERY_STANDARD = 3;

type WorkKind = 'study' | 'code' | 'write' | 'admin' | 'creative' | 'home' | 'move' | 'hard';
type FocusKind =
  | 'start'
  | 'back'
  | 'settle'
  | 'steady'
  | 'open'
  | 'halfway'
  | 'long'
  | 'body'
  | 'drift'
  | 'nearEnd'
  | WorkKind;
type LineKind = FocusKind | 'brkStart' | 'brkMid' | 'brkEnd';

export interface Spoken {
  /** Minutes from now. */
  m: number;
  /** What kind of line; none when the time is up. */
  kind?: LineKind;
}

const words = (list: string): RegExp =>
  new RegExp(
    `(?<![\\p{L}\\p{N}])(?:${list.replaceAll(' ', '|').replaceAll('*', '\\p{L}*')})(?![\\p{L}\\p{N}])`,
    'iu',
  );

/** In the order in which they are tried. An asterisk stands for any ending. */
const WORK: readonly (readonly [WorkKind, RegExp])[] = [
  [
    'study',
    words(
      'study studying revis* exam lecture homework chapter flashcard flashcards learn* lernen klausur prüfung estudiar examen réviser studiare esame studeren tentamen nauka egzamin',
    ),
  ],
  [
    'code',
    words(
      'code coding bug debug* deploy* refactor* api script program* commit merge frontend backend feature',
    ),
  ],
  [
    'write',
    words(
      'write writing essay draft report article blog thesis paper research schreiben aufsatz escribir écrire scrivere schrijven pisa*',
    ),
  ],
  [
    'admin',
    words(
      'email emails e-mail e-mails inbox admin invoice invoices tax taxes form forms bill bills bank paperwork appointment call calls reply',
    ),
  ],
  ['creative', words('design draw* paint* music sketch* photo* video compose guitar piano art')],
  [
    'home',
    words(
      'clean* laundry dishes tidy vacuum* groceries cook* kitchen bathroom house putzen limpiar ménage pulire schoonmaken sprzątanie',
    ),
  ],
  ['move', words('gym running jog* walk workout yoga exercise stretch* swim* cycl* training sport')],
];
const BY_CAT: ReadonlyMap<string, WorkKind> = new Map([
  ['Study', 'study'],
  ['Reading', 'study'],
  ['Admin', 'admin'],
  ['Fitness', 'move'],
]);
const HARD = 60;

export function taskKind(task: TaskRecord | null | undefined): WorkKind | null {
  if (!task) return null;
  if (frictionScore(task) >= HARD) return 'hard';
  return WORK.find(([, said]) => said.test(task.name))?.[0] ?? BY_CAT.get(task.cat ?? '') ?? null;
}

export type NudgePace = number | 'marks' | 'end' | 'off';

/** How often something is said, of a setting: one of its names, or minutes. What makes no sense is the standard. */
export function nudgeEvery(setting: unknown): NudgePace {
  if (setting === 'off' || setting === 'end' || setting === 'marks') return setting;
  const minutes = Math.round(Number(setting));
  return minutes >= 1 ? Math.min(EVERY_MAX, minutes) : EVERY_STANDARD;
}

/** The one kind that fits a minute in between. `last` holds when the rarer ones were said. */
function kindAt(
  m: number,
  i: number,
  length: number | null,
  every: number,
  last: Map<string, number>,
  work: WorkKind | null,
): FocusKind {
  const since = (kind: string) => m - (last.get(kind) ?? 0);
  if (length !== null) {
    const half = Math.round(length / 2);
    if (length - m <= 5) return 'nearEnd';
    if (!last.has('halfway') && m >= half && half > 10) return 'halfway';
  }
  if (m <= 10) return 'settle';
  if (m >= 60 && since('long') >= 30) return 'long';
  if (since('body') >= 25) return 'body';
  if (every <= 5 && i % 3 === 2) return 'drift';
  if (work && i % 2 === 0) return work;
  return length === null ? 'open' : 'steady';
}

/**
 * The moments of a session with so many minutes left, or null for one without an end. `first` is said at once: nothing
 * when only a setting changed.
 */
export function focusMoments(
  minutes: number | null,
  setting: unknown,
  first: 'start' | 'back' | null,
  work: WorkKind | null,
): Spoken[] {
  const every = nudgeEvery(setting);
  if (every === 'off') return [];
  const out: Spoken[] = first ? [{ m: 0, kind: first }] : [];
  const length = minutes === null ? null : Math.max(1, Math.round(minutes));
  const until = length ?? NUDGE_OPEN_MIN;
  if (every === 'marks' && length !== null && length >= 6)
    out.push({ m: Math.round(length / 2), kind: 'halfway' });
  if (typeof every === 'number') {
    const last = new Map<string, number>();
    for (let i = 0, m = every; m < until && out.length < MOMENTS_MAX; i++, m += every) {
      const kind = kindAt(m, i, length, every, last, work);
      last.set(kind, m);
      out.push({ m, kind });
    }
  }
  if (length !== null) out.push({ m: length });
  return out;
}

/** The moments of a break. `fresh`: it begins now. */
export function breakMoments(minutes: number, setting: unknown, fresh: boolean): Spoken[] {
  const every = nudgeEvery(setting);
  if (every === 'off') return [];
  const length = Math.max(1, Math.round(minutes));
  const out: Spoken[] = [];
  if (typeof every === 'number') {
    if (fresh) out.push({ m: 0, kind: 'brkStart' });
    for (let m = every; m < length && out.length < MOMENTS_MAX; m += every) out.push({ m, kind: 'brkMid' });
  }
  out.push({ m: length, kind: 'brkEnd' });
  return out;
}

/** A line of a kind that was not said since the last round of all ten, and never the same twice in a row. */
export function pickNudge(kind: LineKind, random: () => number = Math.random): TextKey {
  const all = Array.from({ length: LINES }, (_, i) => i + 1);
  const seen = dev().nudgeSeen ?? {};
  let said = (Array.isArray(seen[kind]) ? seen[kind] : []).filter((n) => all.includes(n));
  let free = all.filter((n) => !said.includes(n));
  if (!free.length) {
    free = all.filter((n) => n !== said.at(-1));
    said = [];
  }
  const line = free[Math.floor(random() * free.length)] as number;
  setDev({ nudgeSeen: { ...seen, [kind]: [...said, line] } });
  return `v2.nudge.${kind}.m${line}` as TextKey;
}
