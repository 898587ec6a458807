// The task: every unit of work there is, from an errand to an appointment, is one of these.

import type { Day, Instant } from '../plain.ts';

export type TaskStatus = 'queued' | 'done' | 'paused';
export type AnchorId = 'breakfast' | 'morning' | 'midday' | 'afternoon' | 'dinner' | 'evening';

/** A window of the day, as clock times "HH:MM". */
export interface TaskWindow {
  from: string | null;
  to: string | null;
  hard: boolean;
}

export interface Dependency {
  ref: string | null;
  label: string;
  kind: string;
}

export interface TaskStep {
  id: string;
  text: string;
  done?: boolean;
  /** 'tolvek' on a suggested step. */
  by?: string;
}

export interface ListItem {
  id: string;
  name: string;
  done: boolean;
  at: Instant;
}

/** What the engine read in a sentence. Stored as it came; only its reader knows more of it. */
export type Intent = Record<string, unknown>;

export type RequirementShape = 'sessions' | 'time' | 'frequency' | 'quantity' | 'limit';

export interface Requirement {
  shape: RequirementShape;
  period?: string;
  minutesPerOccurrence?: number;
  occurrencesPerPeriod?: number;
  targetOccurrences?: number;
  quantity?: number;
  unit?: string;
  totalMinutes?: number;
  maxPerPeriod?: number;
}

export interface TaskRecord {
  id: string;
  name: string;
  cat?: string;
  /** 3 is top priority, 2 normal, 1 low. */
  priority?: number;
  note?: string;
  link?: string;
  meeting?: string;
  location?: string;
  kind?: string;
  intent?: Intent | null;
  fromAI?: boolean;
  via?: string;

  status?: TaskStatus;
  /** Also its place within its priority group: "Not now" moves it to the present. */
  created?: Instant;
  doneAt?: Instant;
  bucket?: string;
  bucketAt?: Instant;
  laterAskedAt?: Instant | null;
  onedayAskedAt?: Instant | null;
  remindOn?: Day;
  snoozeUntil?: Day | null;
  day?: Day | null;
  myOrder?: number;
  deferrals?: number;
  deferAt?: Instant;
  deferMin?: number;
  rolledOver?: number;
  rolledOn?: Day;
  rollsLearned?: boolean;

  /** Minutes of one sitting. */
  len?: number;
  sessionsLeft?: number;
  sessionsTotal?: number;
  sessionsDone?: number;
  spentMin?: number;
  spentSec?: number;
  startedOn?: Day[];
  remainMin?: number;
  blockMin?: number | null;
  estMode?: 'sessions' | 'hours';
  estMin?: number;
  estSessions?: number;
  estAt?: Instant;
  estOwn?: boolean;
  estLearned?: boolean;
  origMin?: number;
  todayMin?: number;
  todayDay?: Day;
  whole?: boolean;
  steps?: TaskStep[];
  stepsOn?: boolean;
  stepsCheck?: boolean;

  /** A clock time on a timed task; on every other one the instant of its last edit. */
  at?: string | Instant | null;
  editedAt?: Instant;
  deadline?: Day | null;
  deadlineSoft?: boolean;
  /** "YYYY-MM-DDTHH:MM" in local time. */
  dueAt?: string;
  fixed?: boolean;
  pinned?: boolean;
  fixedEnd?: boolean;
  anchor?: AnchorId | null;
  recur?: 'daily' | 'weekdays' | null;
  win?: TaskWindow;
  alert?: 'note' | 'alarm' | 'both';
  fixedKey?: string;
  fixedStart?: string;
  laterOf?: string;
  openEnded?: boolean;
  /** A session's placeholder, never a plan item. */
  voyage?: boolean;

  goalId?: string | null;
  milestoneId?: string | null;
  checkin?: boolean;
  memberId?: string;
  planWith?: string;
  planId?: string;
  chId?: string;
  chWin?: string;
  chTitle?: string;
  chPace?: string;
  due?: string;
  made?: Instant;
  book?: string;
  pages?: number;
  from?: number;
  to?: number;
  course?: string;
  units?: number;
  unit?: string;
  unitDue?: Day;
  dependsOn?: Dependency[];
  blocked?: boolean;
  optional?: boolean;
  travelFor?: string;
  travelTo?: string;
  travelOf?: string;
  back?: boolean;
  arriveOnly?: boolean;
  arriveBy?: string;
  followOf?: string;
  travelMin?: number;
  errand?: boolean;
  errandKind?: string;

  items?: ListItem[];
  itemsGone?: Record<string, Instant>;
  shopped?: Instant;

  /** The instant an undo brought it back: stronger than any earlier removal. */
  backAt?: Instant;
}
