// What is said and what isn't, of somebody with this account. The page and the server both have to agree.

const DAY = '2026-07-06';
/**
 * Due at 12:05, the moment at which a case is asked unless it names another.
 */
const dose = { id: 'm', name: 'Iron', times: ['12:05'], from: DAY, freq: 'daily' };
/**
 * Serves both as the end of the dose's tag and as its key in `medLog`, so the log entries in the
 * cases belong to the very dose the tag names.
 */
const doseKey = `m|${DAY}|12:05`;
/**
 * Day 1 is the Monday of `DAY`. The start at 12:20 lies 15 minutes after the usual moment, in step
 * with the 15 that ends its `fx` tag.
 */
const lecture = { id: 'l', name: 'Lecture', day: 1, start: '12:20', end: '13:20' };
/**
 * Its tag, `rt|r|0|0`, carries no day, so whether it is done today has to be judged from
 * `lastDone` and the moment asked about.
 */
const routine = {
  id: 'r',
  name: 'Stretch',
  anchor: 'midday',
  order: 0,
  count: 0,
  at: '12:05',
  lastDone: null,
};
/**
 * The cases that need a change spread this into a new object, so the shared record stays as it is
 * for the others.
 */
const task = { id: 't', name: 'Dentist', status: 'queued', created: 1, at: '12:20', day: DAY };

/**
 * One question and its expected answer: given this state, is the reminder with this tag told at
 * that moment?
 */
interface Case {
  what: string;
  /**
   * Read by `aboutOf` in told.ts: `task|t|15` and `tolvek-ch-t` both lead to task `t`. The water
   * tag matches no pattern and gives null, so `isTold` has nothing to check as still open.
   */
  tag: string;
  /** On that Monday, in UTC; 12:05 unless said. */
  at?: string;
  /**
   * Holds only the parts that matter to the case, so whoever reads it must cope with absent lists
   * and logs; the water case has none at all.
   */
  state: Record<string, unknown>;
  /** Somebody with extra protection. */
  minor?: true;
  /**
   * For a dose `isTold` skips the quiet hours. That is why, at 22:30 with extra protection, the
   * appointment is expected to stay silent and the dose to be told.
   */
  told: boolean;
}

/**
 * Many descriptions read on from the one before ("one that is done", "a dose in them"), so the
 * order carries meaning. The case of rest and good night expects true because `isTold` asks about
 * neither.
 */
export const TOLD: readonly Case[] = [
  { what: 'an appointment', tag: 'task|t|15', state: { tasks: [task] }, told: true },
  {
    what: 'one of somebody who rests and has said good night',
    tag: 'task|t|15',
    state: {
      tasks: [task],
      activeBreak: { startTs: 1783339200000, endTs: 1783346400000 },
      day: { date: DAY, wokeAt: null, sleptAt: 1783335600000 },
      wellbeing: { irregular: true },
    },
    told: true,
  },
  {
    what: 'one that is done',
    tag: 'task|t|15',
    state: { tasks: [{ ...task, status: 'done' }] },
    told: false,
  },
  { what: 'when to leave for it', tag: `lv|t|t|${DAY}`, state: { tasks: [task] }, told: true },
  { what: 'work put aside', tag: `later|t|${DAY}`, state: { tasks: [task] }, told: true },
  {
    what: 'a challenge whose task is done',
    tag: 'tolvek-ch-t',
    state: { tasks: [{ ...task, status: 'done' }] },
    told: false,
  },
  { what: 'a lecture', tag: `fx|l|${DAY}|15`, state: { timetable: [lecture] }, told: true },
  {
    what: 'one that is left out that day',
    tag: `fx|l|${DAY}|15`,
    state: { timetable: [{ ...lecture, skip: [DAY] }] },
    told: false,
  },
  {
    what: 'when to leave for one that somebody went to',
    tag: `lv|f|l|${DAY}`,
    state: {
      timetable: [lecture],
      attendance: [{ key: `${DAY}|l`, name: 'Lecture', status: 'attended', at: 1 }],
    },
    told: false,
  },
  { what: 'a routine', tag: 'rt|r|0|0', state: { routines: [routine] }, told: true },
  {
    what: 'one that is done today',
    tag: 'rt|r|0|0',
    state: { routines: [{ ...routine, lastDone: DAY }] },
    told: false,
  },
  { what: 'a dose', tag: `med|${doseKey}`, state: { meds: [dose], medLog: {} }, told: true },
  {
    what: 'one that was put off until now',
    tag: `med|${doseKey}`,
    state: { meds: [dose], medLog: { [doseKey]: { s: 'snoozed', at: 1, until: 1783339500000 } } },
    told: true,
  },
  {
    what: 'the second call for one that was taken',
    tag: `med|${doseKey}|f`,
    state: { meds: [dose], medLog: { [doseKey]: { s: 'taken', at: 1 } } },
    told: false,
  },
  { what: 'a glass of water', tag: `care|water|725|${DAY}`, state: {}, told: true },
  {
    what: 'a walk that was had',
    tag: `care|move|${DAY}`,
    state: { moveDone: { [DAY]: true } },
    told: false,
  },
  {
    what: 'an appointment in the quiet hours',
    tag: 'task|t|15',
    at: '22:30',
    state: { tasks: [{ ...task, at: '22:45' }] },
    minor: true,
    told: false,
  },
  {
    what: 'a dose in them',
    tag: `med|${doseKey}`,
    at: '22:30',
    state: { meds: [dose] },
    minor: true,
    told: true,
  },
  {
    what: 'with notices off, nothing',
    tag: 'task|t|15',
    state: { tasks: [task], notifOn: false },
    told: false,
  },
];
