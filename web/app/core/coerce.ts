// The repair: any copy of the account state, from whatever version, device or half-written store, becomes the shape
// that everything else relies on. Nothing here throws, what is good stays, and a second repair changes nothing.

import { isHhmm } from '../base/clock.ts';
import { validDay } from '../base/days.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { forgetInAccount } from './once-was.ts';
import { clone } from './plain.ts';
import { coerceBooks } from './records/book.ts';
import { coerceActiveBreak, coercePendingBreak } from './records/break.ts';
import { coerceSemester, coerceSources, coerceTimetable } from './records/calendar.ts';
import { repairHealth } from './records/consent.ts';
import { coercePays } from './records/counted.ts';
import { coerceDayPlan } from './records/dayplan.ts';
import { coerceGoals } from './records/goal.ts';
import {
  ATTENDANCE_MAX,
  coerceAchievements,
  coerceFeed,
  coerceMemory,
  coerceUsage,
  LOG_MAX,
  moments,
  numbers,
  PAUSES_MAX,
  REFLECTIONS_MAX,
  sittings,
} from './records/history.ts';
import { cut, days, held, id, over, padClock, records, texts, tombstones } from './records/hold.ts';
import { among } from './records/kinds.ts';
import { coerceLearn } from './records/learn.ts';
import {
  coerceCrossing,
  coerceCrossings,
  coerceEquipped,
  coerceHarbour,
  coerceTargets,
} from './records/reward.ts';
import { coerceRoutines } from './records/routine.ts';
import { coerceSession } from './records/session.ts';
import { spentTotal } from './records/shop.ts';
import { SOUND_IDS } from './records/sound.ts';
import { coerceTasks, trimFinished } from './records/task.ts';
import { coerceTrips, shelveFinished } from './records/trip.ts';
import { coerceCycle, coerceEnergy, coerceMeds, coerceWakingDay } from './records/wellbeing.ts';
import { type AddedState, type BaseState, DEFAULTS, type Profile, type State } from './state.ts';

/** Nothing the application writes is nested as deep or as long as this. */
const DEEPEST = 24;
const LONGEST = 20_000;

/**
 * Takes out, in place, what would break the page however well-typed it is: text without end, nesting that cannot be
 * written as text again, and a member that would become a prototype.
 */
function tame(value: object, left = DEEPEST): void {
  if (Array.isArray(value)) {
    for (let i = 0; i < value.length; i++) {
      const x: unknown = value[i];
      if (typeof x === 'string') {
        if (x.length > LONGEST) value[i] = cut(x, LONGEST);
      } else if (typeof x === 'object' && x !== null) {
        // With 24 levels allowed, an object 24 levels below the state stays and one at level 25
        // goes. In a list it becomes null instead of being removed, so the entries after it keep
        // their index.
        if (left) tame(x, left - 1);
        else value[i] = null;
      }
    }
    return;
  }
  const record = value as Plain;
  for (const key in record) {
    const x = record[key];
    // JSON text can carry `__proto__` as an ordinary member. Copied later by assignment, the way
    // `envStats` copies its keys, it would set the prototype of the target instead of adding a
    // member.
    if (key === '__proto__') delete record[key];
    else if (typeof x === 'string') {
      if (x.length > LONGEST) record[key] = cut(x, LONGEST);
    } else if (typeof x === 'object' && x !== null) {
      if (left) tame(x, left - 1);
      else delete record[key];
    }
  }
}

/**
 * Takes whatever was stored and the default of the part, and returns something of the part's type.
 * An absent part arrives as undefined and is treated like a wrong one.
 */
type Hold<T> = (value: unknown, standard: T) => T;

const text: Hold<string> = (v, standard) => (typeof v === 'string' ? v : standard);
const textOrNull: Hold<string | null> = (v) => (typeof v === 'string' ? v : null);
const yes: Hold<boolean> = (v, standard) => (typeof v === 'boolean' ? v : standard);
/**
 * `Number.isFinite` converts nothing, so the text '5' gives the default just as NaN and Infinity
 * do.
 */
const number: Hold<number> = (v, standard) => (Number.isFinite(v) ? (v as number) : standard);
const above0: Hold<number> = (v, standard) =>
  Number.isFinite(v) && (v as number) > 0 ? (v as number) : standard;
const word =
  <T extends string>(...words: T[]): Hold<T> =>
  (v, standard) =>
    among(words, v) ? v : standard;
const unique = (v: unknown) => [...new Set(texts(v))];
/**
 * Keeps the end of the list: with a maximum of 3, five entries lose their first two.
 */
const last = <T>(items: T[], max: number) => (items.length > max ? items.slice(-max) : items);
const gone = (max: number) => (v: unknown) => tombstones(v, max);
/**
 * Entries that give an empty id are dropped before the cut, so they take no place from the others.
 */
const idList = (max: number) => (v: unknown) => last(Array.isArray(v) ? v.map(id).filter(Boolean) : [], max);
/**
 * The default may itself be a word. `above0` hands it back unexamined, so the cast only satisfies
 * the type.
 */
const ping: Hold<number | 'end' | 'off'> = (v, standard) =>
  v === 'end' || v === 'off' ? v : above0(v, standard as number);
const sessPing: Hold<BaseState['sessPing']> = (v, standard) =>
  v === 'marks' ? v : ping(v, standard as number);

/** Written when none was given, and never changed. */
const PROFILE: Profile = { struggle: [], peak: [], domain: [], want: [], span: null, notes: {} };

/**
 * Null stands for no profile, and anything that is no record becomes that. Otherwise `PROFILE`
 * fills in what is missing, and a note that is no text is dropped alone while the others stay.
 */
function coerceProfile(v: unknown): Profile | null {
  if (!isRecord(v)) return null;
  const profile = over(v, PROFILE);
  for (const list of ['struggle', 'peak', 'domain', 'want'] as const) profile[list] = texts(profile[list]);
  const notes = Object.entries(profile.notes).filter(([, note]) => typeof note === 'string');
  return { ...profile, notes: Object.fromEntries(notes) };
}

/** Every part that an account has, and how it is held to its type. */
const PARTS: { [K in keyof BaseState]: Hold<BaseState[K]> } = {
  name: text,
  locale: textOrNull,
  place: text,
  placeCountry: text,
  acctSetup: yes,
  onboarded: yes,
  obqDone: yes,
  profile: coerceProfile,
  voice: (v) => (isRecord(v) ? v : null),
  pain: textOrNull,

  tasks: coerceTasks,
  routines: coerceRoutines,
  books: coerceBooks,
  goals: coerceGoals,
  timetable: coerceTimetable,
  attendance: (v) => last(moments(v), ATTENDANCE_MAX),
  semester: coerceSemester,
  usage: (v) => v as BaseState['usage'], // with the removals, below
  risks: (v) => records(v) as unknown as BaseState['risks'],
  inboxTaken: idList(100),
  aiContext: text,
  aiBucket: text,
  mealsSeeded: yes,

  tasksGone: gone(1000),
  goalsGone: gone(400),
  milesGone: gone(400),
  booksGone: gone(200),
  routinesGone: gone(200),
  usageGone: (v) => tombstones(v, 200, 40),
  plansGone: idList(200),

  log: (v) => last(sittings(v), LOG_MAX),
  feed: coerceFeed,
  pauses: (v) => last(moments(v), PAUSES_MAX),
  reflections: (v) => last(moments(v), REFLECTIONS_MAX),
  milestones: coerceAchievements,
  memory: coerceMemory,
  streak: over,
  // Repeated days go before the cut, so up to thirty different days can stay. Unlike the logs
  // above, this keeps the start of the list.
  startDays: (v) => [...new Set(days(v))].slice(0, 30),
  lastSessionEnd: number,
  lastTaskDone: number,
  // A count without a real date belongs to no day, so the whole part becomes null.
  dayCount: (v) => (isRecord(v) && validDay(v.date) ? { date: v.date, n: held(v.n, 0, 1e6) } : null),
  rankSeen: textOrNull,
  learn: coerceLearn,

  coins: number,
  xp: number,
  earned: number,
  owned: unique,
  rewardsGot: unique,
  titleAsked: unique,
  emailOfferSeen: yes,
  equipped: coerceEquipped,
  weekTargets: coerceTargets,
  tideAt: above0,
  discovery: (v) => (isRecord(v) && validDay(v.date) ? { date: v.date } : null),
  crossing: coerceCrossing,
  crossings: coerceCrossings,
  cardShow: (v) => (isRecord(v) ? (v as Record<string, boolean>) : null),

  prefLen: above0,
  activeSess: coerceSession,
  activeBreak: coerceActiveBreak,
  pendingBreak: coercePendingBreak,
  block: (v) => (isRecord(v) ? { taskId: id(v.taskId) || null, sinceLong: held(v.sinceLong, 0, 1e6) } : null),
  blockCfg: over,
  breakCfg: over,
  focusPref: word('auto', 'never'),
  // `off` is taken as `never`. A word that is not listed, such as `sound`, gives the default.
  lockCard: (v, standard) => (v === 'off' ? 'never' : word('auto', 'always', 'never')(v, standard)),
  sessPing,
  brkPing: ping,
  nudgeShowTask: yes,
  blockSites: texts,
  shortcutName: text,
  unfocusName: text,
  shortcutLinks: over,

  envMode: word('auto', 'manual', 'off'),
  envPick: (v) => (among(SOUND_IDS, v) ? v : null),
  envVol: (v, standard) => held(v, 0, 1, standard),
  envLast: textOrNull,
  // Rebuilt member by member, so whatever else an entry held is dropped. A name of more than 80
  // characters, or an entry that is no record, is left out, and each of the four counts is held
  // between 0 and 100,000.
  envStats: (v) => {
    const out: BaseState['envStats'] = {};
    if (!isRecord(v)) return out;
    for (const [sound, x] of Object.entries(v)) {
      if (sound.length > 80 || !isRecord(x)) continue;
      const count = (n: unknown) => held(n, 0, 100_000);
      out[sound] = { kept: count(x.kept), picks: count(x.picks), skips: count(x.skips), n: count(x.n) };
    }
    return out;
  },
  cueSound: (v) => !!v, // with the choice, below
  // Only true itself counts as a choice. Neither 1 nor 'yes' does, and the sound then ends up on.
  cueSoundChosen: (v) => v === true,

  notifOn: yes,
  nudge: over,
  idleNudge: yes,

  // Start and end are repaired apart from each other: a start of 7:30 becomes 07:30, while a
  // missing end takes the default of 22:00.
  hours: (v, standard) => {
    const { start, end, ...rest } = over(v, standard);
    const clock = (t: string, none: string) => {
      const padded = padClock(t);
      // 24:00 is accepted by name, beside whatever `isHhmm` accepts, so hours that end at midnight
      // keep their end.
      return isHhmm(padded) || padded === '24:00' ? padded : none;
    };
    return { ...rest, start: clock(start, standard.start), end: clock(end, standard.end) };
  },
  window: word('hours', 'free', 'awake'),
  capMode: word('auto', 'fixed'),
  capHours: above0,
  capacityMode: word('dynamic', 'manual'),
  manualCapacityMin: number,
  day: coerceWakingDay,

  flags: over,
  rev: number,
  accessGrants: records,
};

/** Parts that their owners add: one of another kind is taken out, so that it reads as "nothing yet" again. */
const ADDED: { [K in keyof AddedState]?: 'list' | 'record' | 'yes' | 'number' | 'text' } = {
  schema: 'number',
  timetableGone: 'list',
  medsGone: 'list',
  pays: 'list',
  dayPlan: 'record',
  days: 'list',
  workDays: 'list',
  dayStarts: 'record',
  dayEnds: 'record',
  wbAsk: 'record',
  wellbeing: 'record',
  energy: 'record',
  meds: 'list',
  medLog: 'record',
  medRefillSeen: 'record',
  medShowName: 'yes',
  cycle: 'record',
  cycleSeen: 'text',
  cycleSeenE: 'text',
  wbMeals: 'record',
  wbStart: 'record',
  lightDays: 'record',
  moveDone: 'record',
  healthConsent: 'record',
  weekPlan: 'record',
  weekFocus: 'record',
  transitionWarn: 'yes',
  errandTravel: 'number',
  loggedCounted: 'yes',
  layout: 'record',
  rewardsHidden: 'yes',
  remind: 'record',
  fixedAlert: 'record',
  idleEvery: 'number',
  lastFreeNudge: 'number',
  aiInsights: 'record',
  aiOff: 'yes',
  aiRemindDays: 'number',
  holdSec: 'number',
  sosCountry: 'text',
  cats: 'list',
  peakWindows: 'list',
  pains: 'list',
  obStage: 'text',
  setupMode: 'text',
  setupAt: 'text',
  setupChanged: 'list',
  setupEdited: 'list',
  setupDeferred: 'yes',
  setupLater: 'record',
};

function fits(kind: string, v: unknown): boolean {
  if (kind === 'list') return Array.isArray(v);
  // Null passes for every kind except a list, which the line above has already settled. That is
  // why the steps in `coerce` test such a part before they read into it.
  if (v === null) return true;
  if (kind === 'record') return isRecord(v);
  if (kind === 'number') return Number.isFinite(v);
  return typeof v === (kind === 'yes' ? 'boolean' : 'string');
}

/**
 * Holds a copy of the account state to its shape. The records in it are repaired in place and shared with the result,
 * so hand over a copy of your own. Parts that nothing here names pass through as they are.
 */
export function coerce(copy: unknown): State {
  // A clone, since the result shares these parts: a caller that changes one of its lists must not
  // change `DEFAULTS` for the next call.
  const standard = clone(DEFAULTS);
  if (!isRecord(copy)) return standard;
  // Has to come before the holds, which walk and copy what is in `copy` and get it with its depth
  // and length already limited.
  tame(copy);
  forgetInAccount(copy);

  // The spread is what lets parts that no table names through. It copies the outer level only, so
  // lists and records are still those of `copy`.
  const out: Plain = { ...standard, ...copy };
  for (const part of Object.keys(PARTS) as (keyof BaseState)[]) {
    // Each hold gets the raw value with the default beside it and settles a missing part itself:
    // `voice`, for one, becomes null when absent, whatever the default is.
    out[part] = (PARTS[part] as Hold<unknown>)(copy[part], standard[part]);
  }
  for (const [part, kind] of Object.entries(ADDED)) {
    if (out[part] !== undefined && !fits(kind, out[part])) delete out[part];
  }

  const state = out as unknown as State;
  // `fieldAt` is in neither table, so it is held here.
  if (state.fieldAt !== undefined) state.fieldAt = numbers(state.fieldAt);
  // The table made sure of a list and no more. Its entries are held one by one here, and those
  // that give null are dropped.
  if (state.days) state.days = state.days.map(coerceWakingDay).filter((day) => day !== null);
  if (state.cycle) state.cycle = coerceCycle(state.cycle as unknown as Plain);
  if (state.energy) state.energy = coerceEnergy(state.energy);
  if (state.meds) state.meds = coerceMeds(state.meds);
  if (state.workDays) state.workDays = state.workDays.filter(Number.isInteger);
  if (state.dayPlan) {
    const plan = coerceDayPlan(state.dayPlan);
    if (plan) state.dayPlan = plan;
    else delete state.dayPlan;
  }
  if (state.wellbeing) {
    const { bedtime, wake } = state.wellbeing;
    if (bedtime) state.wellbeing.bedtime = padClock(bedtime);
    if (wake) state.wellbeing.wake = padClock(wake);
  }
  if (state.timetableGone) state.timetableGone = tombstones(state.timetableGone, 1000);
  if (state.medsGone) state.medsGone = tombstones(state.medsGone, 200);
  if (state.pays) state.pays = coercePays(state.pays);
  // Starts from the raw readings but needs `usageGone` already held, so it has to follow the
  // table. With a removal at 5, a reading of the same id at 4 goes and one at 6 stays.
  state.usage = coerceUsage(copy.usage, state.usageGone);
  // Off takes both a false `cueSound` and a true `cueSoundChosen`; a false that nobody chose turns
  // into true. Both are booleans by now, through the table.
  state.cueSound = !state.cueSoundChosen || state.cueSound;
  // From before the balance was worked out: what is there, and what was bought with the rest, was earned.
  if (state.earned < state.coins) state.earned = state.coins + spentTotal(state.owned);
  // Coins paid under the old mark must not be claimed a second time.
  if (copy.emailRewarded && !state.rewardsGot.includes('email_verified'))
    state.rewardsGot.push('email_verified');

  state.shopTrips = coerceTrips(state.shopTrips);
  // Must follow the repair of the trips, which it adds to, and come before the tasks are trimmed:
  // a finished errand's items move into a trip here, and an errand trimmed first would take them
  // with it.
  shelveFinished(state);
  // Needs the timetable already held: entries of an unknown source bring a source such as
  // `ics-earlier` into `calSources`.
  coerceSources(state);
  state.harbour = coerceHarbour(state.harbour);
  repairHealth(state);
  // By the size of what is left.
  state.tasks = trimFinished(state);
  return state;
}
