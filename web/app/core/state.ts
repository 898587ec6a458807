// The account state: one plain record that holds everything the person told the application and everything it
// recorded for them.

import { hasNews } from '../base/once.ts';
import type { ClockTime, Day, Instant, Tombstone } from './plain.ts';
import { clone } from './plain.ts';
import type { BookRecord } from './records/book.ts';
import type { BreakRecord, PendingBreak } from './records/break.ts';
import type { AttendanceEntry, CalSource, FixedEdit, Semester, TimetableEntry } from './records/calendar.ts';
import type { PayEntry } from './records/counted.ts';
import type { DayPlanRecord } from './records/dayplan.ts';
import type { GoalRecord } from './records/goal.ts';
import type {
  AchievementRecord,
  FeedEntry,
  LogEntry,
  MemoryCounters,
  PauseEntry,
  Reflection,
  Risk,
  UsageEntry,
} from './records/history.ts';
import type { LearnProfile } from './records/learn.ts';
import type { Crossing, CrossingMade, Equipped, HarbourPlace, WeekTarget } from './records/reward.ts';
import type { RoutineRecord } from './records/routine.ts';
import type { SessionSnapshot } from './records/session.ts';
import type { TaskRecord } from './records/task.ts';
import type { ShopTrip } from './records/trip.ts';
import type {
  CycleRecord,
  DoseAnswer,
  EnergyAnswer,
  HealthConsentRecord,
  MedRecord,
  WakingDay,
  WellbeingSettings,
} from './records/wellbeing.ts';

export type { ClockTime, Day, Instant, Tombstone } from './plain.ts';
export { clone } from './plain.ts';

export interface Profile {
  struggle: string[];
  peak: string[];
  domain: string[];
  want: string[];
  span: string | null;
  /** What they wrote under a question, by its id. */
  notes: Record<string, string>;
  sound?: string;
  skipped?: boolean;
  at?: Instant;
  /** What their notes said beside what they tapped. */
  fromNotes?: string[];
  [more: string]: unknown;
}

/** Marks that something was done once, or once a day. */
export interface Flags {
  lapsePending: boolean;
  lastOpenDay: Day | null;
  lastRebalance: Day | null;
  longDayNoted: Day | null;
  veryLongNoted: Day | null;
  /** The session whose break is owed, or was: it owes none a second time. */
  breakFor?: Instant;
  planShut?: unknown;
  tasksShut?: unknown;
  /** Missed sittings that somebody is asked about. */
  carryAsk?: string[];
  openDay?: unknown;
  planCue?: unknown;
  demoSeed?: { lang: string; names: Record<string, string> };
  laterNudgeDay?: Day;
  onedayNudgeMonth?: string;
  goalNudgeDay?: Day;
  explainedStart?: Instant;
  explainedReturn?: Instant;
}

/** The parts every account has. */
export interface BaseState {
  name: string;
  locale: string | null;
  place: string;
  placeCountry: string;
  acctSetup: boolean;
  onboarded: boolean;
  obqDone: boolean;
  profile: Profile | null;
  voice: { at?: Instant; [slot: string]: unknown } | null;
  pain: string | null;

  tasks: TaskRecord[];
  routines: RoutineRecord[];
  books: BookRecord[];
  goals: GoalRecord[];
  timetable: TimetableEntry[];
  attendance: AttendanceEntry[];
  semester: Semester | null;
  usage: UsageEntry[];
  risks: Risk[];
  inboxTaken: string[];
  aiContext: string;
  aiBucket: string;
  mealsSeeded: boolean;

  tasksGone: Tombstone[];
  goalsGone: Tombstone[];
  milesGone: Tombstone[];
  booksGone: Tombstone[];
  routinesGone: Tombstone[];
  usageGone: Tombstone[];
  /** Plans with others that the person put away: ids. */
  plansGone: string[];

  log: LogEntry[];
  feed: FeedEntry[];
  pauses: PauseEntry[];
  reflections: Reflection[];
  milestones: AchievementRecord[];
  memory: MemoryCounters;
  streak: { count: number; last: Day | null };
  startDays: Day[];
  lastSessionEnd: Instant;
  lastTaskDone: Instant;
  dayCount: { date: Day; n: number } | null;
  rankSeen: string | null;
  learn: LearnProfile;

  /** Always `earned` less the price of everything owned. */
  coins: number;
  xp: number;
  earned: number;
  owned: string[];
  rewardsGot: string[];
  titleAsked: string[];
  emailOfferSeen: boolean;
  equipped: Equipped;
  weekTargets: WeekTarget[];
  tideAt: Instant;
  discovery: { date: Day } | null;
  crossing: Crossing | null;
  crossings: CrossingMade[];
  cardShow: Record<string, boolean> | null;

  prefLen: number;
  activeSess: SessionSnapshot | null;
  activeBreak: BreakRecord | null;
  pendingBreak: PendingBreak | null;
  block: { taskId: string | null; sinceLong: number } | null;
  blockCfg: { len: number; shortBreak: number; longEvery: number; longBreak: number };
  breakCfg: { tiers: { upTo: number | null; mins: number }[]; extend: number };
  focusPref: 'auto' | 'never';
  /** The session on the phone's lock screen: while a sound plays, during every session, or not at all. */
  lockCard: 'auto' | 'always' | 'never';
  sessPing: number | 'marks' | 'end' | 'off';
  brkPing: number | 'end' | 'off';
  nudgeShowTask: boolean;
  blockSites: string[];
  shortcutName: string;
  unfocusName: string;
  shortcutLinks: { focus: string; unfocus: string; add?: string };

  envMode: 'auto' | 'manual' | 'off';
  envPick: string | null;
  envVol: number;
  envLast: string | null;
  envStats: Record<string, { kept: number; picks: number; skips: number; n: number }>;
  cueSound: boolean;
  cueSoundChosen: boolean;

  notifOn: boolean;
  nudge: { on: boolean; hour: number };
  idleNudge: boolean;

  hours: { start: ClockTime; end: ClockTime };
  window: 'hours' | 'free' | 'awake';
  capMode: 'auto' | 'fixed';
  capHours: number;
  capacityMode: 'dynamic' | 'manual';
  manualCapacityMin: number;
  day: WakingDay | null;

  flags: Flags;
  /** The last save here, or the revision taken over in a merge. */
  rev: Instant;
  accessGrants: unknown[];
}

/** The parts that their owners add: absent means "nothing yet". */
export interface AddedState {
  /** When each part last changed on the device that holds this copy. */
  fieldAt?: Record<string, Instant>;
  schema?: number;
  /** Removals that nobody but the save writes. */
  timetableGone?: Tombstone[];
  medsGone?: Tombstone[];
  /** What was paid last, and for what. */
  pays?: PayEntry[];
  shopTrips?: ShopTrip[];
  calSources?: CalSource[];
  fixedEdits?: FixedEdit[];
  harbour?: { layout: Record<string, HarbourPlace> };
  dayPlan?: DayPlanRecord | null;
  days?: WakingDay[];
  workDays?: number[] | null;
  dayStarts?: Record<Day, ClockTime>;
  dayEnds?: Record<Day, ClockTime>;

  /** Answers to wellbeing questions, by day or by night. */
  wbAsk?: Record<string, unknown>;
  wellbeing?: WellbeingSettings;
  energy?: EnergyAnswer | null;
  meds?: MedRecord[];
  medLog?: Record<string, DoseAnswer>;
  medRefillSeen?: Record<string, Day>;
  medShowName?: boolean;
  cycle?: CycleRecord;
  cycleSeen?: string;
  cycleSeenE?: string;
  wbMeals?: Record<Day, Record<string, ClockTime>>;
  wbStart?: { meds?: boolean; cycle?: boolean };
  lightDays?: Record<Day, boolean>;
  moveDone?: Record<Day, boolean>;
  healthConsent?: HealthConsentRecord;

  weekPlan?: { on?: boolean; day?: number; last?: string };
  weekFocus?: { week: string; ids: string[] };
  transitionWarn?: boolean;
  errandTravel?: number;
  loggedCounted?: boolean;
  layout?: { preset?: string; order?: Record<string, string[]>; hidden?: Record<string, string[]> };
  rewardsHidden?: boolean;
  remind?: Record<string, { leads?: number[]; style?: string }>;
  fixedAlert?: Record<string, 'note' | 'alarm' | 'both'>;
  idleEvery?: number;
  lastFreeNudge?: Instant;
  aiInsights?: {
    at: Instant;
    summary: string;
    scores: { label: string; score: number; note: string }[];
    boosts: { title: string; why: string }[];
  };
  aiOff?: boolean;
  aiRemindDays?: number;
  holdSec?: number;
  sosCountry?: string;

  autoPick?: boolean;
  autoSplit?: boolean;
  blockOn?: boolean;
  buddyPrompt?: boolean;
  nudgesOn?: boolean;
  showProof?: boolean;
  cats?: string[];
  coachFor?: unknown;
  peakWindows?: unknown[];
  quietOutsidePeak?: boolean;
  pains?: string[];
  obStage?: string;
  focusAuto?: boolean;
  setupMode?: string;
  /** The question at which the walk through all settings stands. */
  setupAt?: string;
  /** What the summary lists: a setting, and why it was chosen. */
  setupChanged?: unknown[];
  setupEdited?: string[];
  setupDeferred?: boolean;
  setupLater?: Record<string, unknown>;
  deviceSetupOffered?: boolean;
}

export type State = BaseState & AddedState;

/** Never written. Take a `clone` of what is to be changed. */
export const DEFAULTS: BaseState = {
  name: '',
  locale: null,
  place: '',
  placeCountry: '',
  acctSetup: false,
  onboarded: false,
  obqDone: false,
  profile: null,
  voice: null,
  pain: null,

  tasks: [],
  routines: [],
  books: [],
  goals: [],
  timetable: [],
  attendance: [],
  semester: null,
  usage: [],
  risks: [],
  inboxTaken: [],
  aiContext: '',
  aiBucket: 'now',
  mealsSeeded: false,

  tasksGone: [],
  goalsGone: [],
  milesGone: [],
  booksGone: [],
  routinesGone: [],
  usageGone: [],
  plansGone: [],

  log: [],
  feed: [],
  pauses: [],
  reflections: [],
  milestones: [],
  memory: { sessions: 0, focusMin: 0, done: 0, starts: 0, lapses: 0, returns: 0, byCat: {} },
  streak: { count: 0, last: null },
  startDays: [],
  lastSessionEnd: 0,
  lastTaskDone: 0,
  dayCount: null,
  rankSeen: null,
  learn: {
    v: 1,
    est: { all: { n: 0, est: 0, act: 0 }, byCat: {} },
    focus: { n: 0, target: 0, actual: 0, over: 0, byLen: {} },
    breaks: { offered: 0, taken: 0, skipped: 0, recMin: 0, tookMin: 0, back: 0 },
    byHour: {},
    byCue: {},
    rolls: {},
    firstHour: {},
    firstDay: '',
    feats: {},
    at: 0,
  },

  coins: 0,
  xp: 0,
  earned: 0,
  owned: [],
  rewardsGot: [],
  titleAsked: [],
  emailOfferSeen: false,
  equipped: { theme: null, title: null },
  weekTargets: [],
  tideAt: 0,
  discovery: null,
  crossing: null,
  crossings: [],
  cardShow: null,

  prefLen: 50,
  activeSess: null,
  activeBreak: null,
  pendingBreak: null,
  block: null,
  blockCfg: { len: 50, shortBreak: 10, longEvery: 120, longBreak: 30 },
  breakCfg: {
    tiers: [
      { upTo: 25, mins: 5 },
      { upTo: 50, mins: 5 },
      { upTo: 75, mins: 10 },
      { upTo: 120, mins: 15 },
      { upTo: 180, mins: 20 },
      { upTo: null, mins: 30 },
    ],
    extend: 5,
  },
  focusPref: 'auto',
  lockCard: 'auto',
  sessPing: 3,
  brkPing: 'end',
  nudgeShowTask: false,
  blockSites: [],
  shortcutName: 'Tolvek Focus',
  unfocusName: 'Tolvek Unfocus',
  shortcutLinks: { focus: '', unfocus: '' },

  envMode: 'auto',
  envPick: null,
  envVol: 0.45,
  envLast: null,
  envStats: {},
  cueSound: true,
  cueSoundChosen: false,

  notifOn: true,
  nudge: { on: true, hour: 14 },
  idleNudge: true,

  hours: { start: '08:00', end: '22:00' },
  window: 'hours',
  capMode: 'auto',
  capHours: 10,
  capacityMode: 'dynamic',
  manualCapacityMin: 1200,
  day: null,

  flags: {
    lapsePending: false,
    lastOpenDay: null,
    lastRebalance: null,
    longDayNoted: null,
    veryLongNoted: null,
  },
  rev: 0,
  accessGrants: [],
};

/** The account state of this page. Read it where it is used: synchronising replaces it whole. */
export let S: State = clone(DEFAULTS);

/** Puts another state in place of this one. For the store and the synchronisation; everybody else writes in place. */
export function replaceState(next: State): void {
  S = next;
  hasNews();
}

/**
 * The present, for everything that copies are compared by: edits, removals, moves. It is never earlier than the newest
 * change this state knows, or a device whose clock is slow would lose its edits in every merge.
 */
export const present = (): Instant => Math.max(Date.now(), S.rev + 1);

/**
 * Shortcuts for the iPhone's Shortcuts app, because a web page cannot install one itself. Empty ones draw no offer;
 * the account's own `shortcutLinks` come first.
 */
export const SHORTCUT_FOCUS_URL = '';
export const SHORTCUT_UNFOCUS_URL = '';
export const SHORTCUT_ADD_URL = '';
