// The invented week: it is always under way, whatever the day and the hour, and nothing in it has passed its date.
import { hhmmToMin, nowMin } from '../base/clock.ts';
import { addDayStr, dayAt, dayStr, todayStr, weekdayOf } from '../base/days.ts';
import { type TextKey, t } from '../base/words.ts';
import type { LogEntry } from '../core/records/history.ts';
import type { TaskRecord } from '../core/records/task.ts';
import type { State } from '../core/state.ts';

const MIN_MS = 60_000;
const HOUR_MS = 60 * MIN_MS;
const DAY_MS = 24 * HOUR_MS;

/** Minutes in a sitting, from six days ago to yesterday. On a day without one nothing was begun. */
const BEFORE = [45, 90, 0, 50, 120, 25];
const TODAY_MIN = 75;
/** What has been done by then on a day that is too young for all of it. */
const EARLY_MIN = 25;
const BEGINS = [9, 30] as const;

const COINS = 1240;
/** The price of the two homes that stand in the harbour. */
const SPENT = 900 + 2600;

const midnight = (): number => dayAt(todayStr()).getTime();

/** What was finished today, an hour ago if the day is as old as that. */
const lastDone = (now: number): number => Math.max(now - HOUR_MS, midnight());

/** Worked on four hours ago, or yesterday afternoon: nobody did before they got up. */
function workedAt(now: number): number {
  const at = now - 4 * HOUR_MS;
  return at < dayAt(todayStr(), ...BEGINS).getTime() ? dayAt(addDayStr(todayStr(), -1), 16).getTime() : at;
}

/** Today's sitting lies between midnight and now. */
function sittingToday(now: number): LogEntry[] {
  const begun = dayAt(todayStr(), ...BEGINS).getTime();
  const whole = begun + TODAY_MIN * MIN_MS;
  const at = whole <= now ? whole : Math.min(now, Math.max(lastDone(now), midnight() + EARLY_MIN * MIN_MS));
  const start = whole <= now ? begun : Math.max(midnight(), at - EARLY_MIN * MIN_MS);
  const mins = Math.floor((at - start) / MIN_MS);
  return mins ? [{ at, start, mins, cat: 'Work' }] : [];
}

function sittings(now: number): LogEntry[] {
  const before = BEFORE.flatMap((mins, i): LogEntry[] => {
    const back = BEFORE.length - i;
    const start = dayAt(addDayStr(todayStr(), -back), ...BEGINS).getTime();
    return mins ? [{ at: start + mins * MIN_MS, start, mins, cat: back % 2 ? 'Study' : 'Work' }] : [];
  });
  return [...before, ...sittingToday(now)];
}

/** An hour that is over says nothing to who looks in after it: then the work goes where there is room. */
const ahead = (at: string): Partial<TaskRecord> => ((hhmmToMin(at) ?? 0) + 50 > nowMin() ? { at } : {});

function tasks(now: number, book: string): TaskRecord[] {
  const today = todayStr();
  const task = (id: string, name: string, cat: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
    id,
    name,
    cat,
    status: 'queued',
    priority: 2,
    len: 50,
    sessionsLeft: 1,
    sessionsTotal: 1,
    bucket: 'now',
    created: now - 6 * DAY_MS,
    ...more,
  });
  const done = { status: 'done', sessionsLeft: 0, sessionsDone: 1 } as const;
  const step = (id: string, key: TextKey, ticked = false) => ({ id, text: t(key), done: ticked });
  // Some of it has an hour. The rest goes where there is room, and can wait when the week is to be lighter.
  return [
    task('d1', t('v2.demo.t1'), 'Study', {
      priority: 3,
      sessionsLeft: 2,
      sessionsTotal: 3,
      sessionsDone: 1,
      remainMin: 100,
      deadline: addDayStr(today, 4),
      ...ahead('14:00'),
      stepsOn: true,
      steps: [step('ds1', 'v2.demo.step1', true), step('ds2', 'v2.demo.step2'), step('ds3', 'v2.demo.step3')],
    }),
    task('d2', t('v2.demo.t2'), 'Study', { len: 25, ...ahead('10:00') }),
    task('d3', t('v2.demo.t3'), 'Study', { bucket: 'later' }),
    task('d4', t('v2.demo.t4'), 'Work', { len: 25, ...ahead('08:30') }),
    task('d5', t('v2.demo.t5'), 'Work', { ...done, doneAt: lastDone(now), spentMin: 25 }),
    task('db0read', t('v2.books.taskName', { name: book, from: 1, to: 40 }), 'Study', {
      ...done,
      doneAt: now - 7 * DAY_MS,
      book: 'db0',
      pages: 40,
      from: 1,
      to: 40,
    }),
    task('rev-book-db0-1-t0', t('v2.revision.taskName', { n: 1, name: book }), 'Study', {
      goalId: 'rev-book-db0-1',
      milestoneId: 'rev-book-db0-1-m0',
      origMin: 50,
      estMode: 'sessions',
      estMin: 50,
      estSessions: 1,
    }),
  ];
}

/** Every name in it is in the language of the page. */
export function demoSeed(): Partial<State> {
  const now = Date.now();
  const today = todayStr();
  const day = (n: number) => addDayStr(today, n);
  const book = t('v2.demo.book0');
  const log = sittings(now);
  return {
    onboarded: true,
    acctSetup: true,
    obqDone: true,
    mealsSeeded: false,
    name: '',
    owned: ['h_studio', 'h_flat'],
    coins: COINS,
    earned: COINS + SPENT,
    xp: 980,
    equipped: { theme: null, title: null },
    prefLen: 50,
    memory: {
      sessions: 71,
      focusMin: 4830,
      done: 41,
      starts: 76,
      lapses: 0,
      returns: 4,
      byCat: { Study: 3100, Work: 1730 },
    },
    streak: { count: 3, last: today },
    dayCount: { date: today, n: 6 },
    log,
    startDays: [...new Set([today, ...log.map(({ at }) => dayStr(at)).reverse()])],
    tasks: tasks(now, book),
    wellbeing: { mode: 'balanced', bedtime: '23:00', wake: '07:00', meals: true },
    meds: [
      {
        id: 'dm1',
        name: t('v2.demo.med1'),
        dose: t('v2.demo.medDose'),
        times: ['21:00'],
        freq: 'daily',
        days: [],
        every: 2,
        from: '',
        until: '',
        note: '',
        remind: true,
        snooze: 10,
        created: day(-20),
        count: 24,
        perDose: 1,
        refillAt: 7,
      },
    ],
    timetable: [
      {
        id: 'demo-c1',
        name: t('v2.demo.icsLecture'),
        day: weekdayOf(today),
        start: '11:30',
        end: '12:45',
        location: t('v2.demo.room'),
      },
    ],
    routines: [
      {
        id: 'demo-rt-steps',
        name: t('v2.routineTpl.steps.name'),
        cat: 'Care',
        anchor: 'afternoon',
        order: 0,
        lastDone: null,
        count: 3,
        core: false,
        at: '17:30',
        remind: false,
      },
    ],
    books: [
      {
        id: 'db0',
        name: book,
        pages: 40,
        added: now - 10 * DAY_MS,
        planned: false,
        paused: false,
        finishBy: null,
        kind: 'coursebook',
        revision: { after: 7, made: true },
        doneOn: day(-7),
      },
      {
        id: 'db1',
        name: t('v2.demo.book1'),
        pages: 320,
        added: now - 2 * DAY_MS,
        planned: false,
        paused: false,
        finishBy: null,
      },
    ],
    goals: [
      {
        id: 'rev-book-db0-1',
        name: t('v2.revision.goalName', { n: 1, name: book }),
        why: '',
        hoursPerWeek: 1,
        targetDate: day(2),
        status: 'active',
        created: now,
        milestones: [
          {
            id: 'rev-book-db0-1-m0',
            name: t('v2.revision.step', { name: book }),
            due: day(2),
            done: false,
            plannedMin: 50,
            paid: false,
            everHadTasks: true,
          },
        ],
        origPlanned: 50,
        pot: 20,
        revisionOf: { kind: 'book', id: 'db0', name: book, study: true },
        revisionN: 1,
        revision: { after: 14 },
      },
    ],
    feed: [
      { nm: t('v2.demo.t5'), cat: 'Work', mins: 25, at: lastDone(now) },
      { nm: t('v2.demo.t1'), cat: 'Study', mins: 50, at: workedAt(now) },
    ],
  };
}
