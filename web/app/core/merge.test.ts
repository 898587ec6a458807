/*
 * Feeds pairs of account copies to `mergeState` and compares the outcome with what one person
 * using two devices should end up with. Most cases are table rows of a title, this device's copy,
 * the other copy and the expected members. Each row goes through `merged`, which supplies
 * revisions one second apart and a fixed clock, and often through `told`, which cuts the result
 * down to the members the row names. Tests that need other revisions, a second merge or both
 * directions call the merge themselves. Nothing is carried from one case to the next, and the one
 * spy on the console is taken off again.
 */
import { describe, expect, test, vi } from 'vitest';
import { coerce } from './coerce.ts';
import { mergeState } from './merge.ts';
import { clone, type State } from './state.ts';

/**
 * Months count from zero, so 6 is July, and this moment falls on the day that many cases write out
 * as a string. The merge works with the largest of the clock and both revisions; as `merged` gives
 * no default revision above NOW, removal ages are measured from exactly here.
 */
const NOW = Date.UTC(2026, 6, 6, 12);
/**
 * Milliseconds in a minute. Cases about overlapping sittings place start and end on a real time
 * scale, so that one from 10 * MIN to 35 * MIN truly spans its 25 minutes.
 */
const MIN = 60_000;
const DAY = 86_400_000;
/**
 * Deliberately loose: a case writes just the members it needs, and the merge has to cope with all
 * others being absent. It also selects the overload of `mergeState` that takes `unknown`.
 */
type Copy = Record<string, unknown>;

/** This device's copy is the newer one unless a `rev` says otherwise. */
const merged = (mine: Copy, theirs: Copy): State =>
  mergeState({ rev: NOW, ...mine }, { rev: NOW - 1000, ...theirs }, NOW);

/** The members that a case speaks of; absent and undefined are one. */
const told = (record: object, want: Copy) =>
  Object.fromEntries(Object.keys(want).map((key) => [key, (record as Copy)[key]]));

// The first rows show how a part finds its source. Stamps in `fieldAt` come before revisions:
// `prefLen` is stamped 10 here and 20 there, so 25 wins although this copy has the higher `rev`. A
// later stamp on a part that its copy lacks means removal, as with `layout` at 9 against 0. With
// no stamp on either side, absence means "nothing yet", so `holdSec` comes from the older copy,
// which has it.
describe('parts of the account', () => {
  // Totals are neither summed nor simply maximised, because both copies share a past. In the row
  // that adds up both devices' work, 125 minutes here plus the 10 that the other copy alone logged
  // give 135, and 540 coins plus its payment of 5 give 545. Side by side, the sittings run from
  // 0.1 to 25 and from 10 to 35 minutes, so just the 10 minutes after 25 are new: 125 becomes 135,
  // while the sessions still go from 3 to 4.
  test.each<[string, Copy, Copy, Copy]>([
    [
      'of equal revisions, this device is the newer',
      { rev: 5, name: 'A' },
      { rev: 5, name: 'B' },
      { name: 'A' },
    ],
    [
      'a part comes from the copy that changed it last, not from the one saved last',
      { prefLen: 50, fieldAt: { prefLen: 10 } },
      { prefLen: 25, fieldAt: { prefLen: 20 } },
      { prefLen: 25, fieldAt: { prefLen: 20 } },
    ],
    [
      'a part taken out later is out',
      { layout: { preset: 'x' } },
      { fieldAt: { layout: 9 } },
      { layout: undefined },
    ],
    ['a part nobody ever changed is kept from the copy that has it', {}, { holdSec: 30 }, { holdSec: 30 }],
    ['what runs here never crosses', { activeSess: { taskId: 'x' } }, {}, { activeSess: null }],
    [
      'coins are counted anew',
      { earned: 500, owned: ['th_coral'], coins: 9 },
      { earned: 400, owned: ['hb_skiff'], coins: 9999 },
      { earned: 500, owned: ['th_coral', 'hb_skiff'], coins: 160 },
    ],
    ['a balance is never below nothing', { earned: 100, owned: ['hb_skiff'] }, {}, { coins: 0 }],
    [
      'counters go up only',
      { memory: { sessions: 4, byCat: { Study: 9 } } },
      { memory: { sessions: 7, byCat: { Study: 3, Work: 1 } } },
      { memory: expect.objectContaining({ sessions: 7, byCat: { Study: 9, Work: 1 } }) },
    ],
    [
      'one entry for a moment, this device’s',
      { log: [{ at: 2, mins: 1 }, { mins: 5 }] },
      {
        log: [
          { at: 2, mins: 8 },
          { at: 1, mins: 3 },
        ],
      },
      {
        log: [
          { at: 1, mins: 3 },
          { at: 2, mins: 1 },
        ],
      },
    ],
    [
      'a session finished on two devices at once was worked once',
      { log: [{ at: 9, start: 1 }, { at: 12 }], feed: [{ at: 9, start: 1 }] },
      { log: [{ at: 8, start: 1 }, { at: 11, start: 10 }, { at: 13 }], feed: [{ at: 8, start: 1 }] },
      {
        log: [{ at: 8, start: 1 }, { at: 11, start: 10 }, { at: 12 }, { at: 13 }],
        feed: [{ at: 8, start: 1 }],
      },
    ],
    [
      'a laptop that slept through a session adds none of its hours',
      { log: [{ at: 900, start: 1, mins: 480, away: 460 }], memory: { focusMin: 580, sessions: 3 } },
      { log: [{ at: 30, start: 1, mins: 25 }], memory: { focusMin: 125, sessions: 3 } },
      { memory: expect.objectContaining({ focusMin: 125, sessions: 3 }) },
    ],
    [
      'what both devices slept through counts as it would on one',
      { log: [{ at: 16, start: 1, mins: 15, away: 15 }], memory: { focusMin: 115, sessions: 3 } },
      { log: [{ at: 17, start: 1, mins: 16, away: 14 }], memory: { focusMin: 116, sessions: 3 } },
      { memory: expect.objectContaining({ focusMin: 115, sessions: 3 }) },
    ],
    [
      'what was worked on where nobody could say that it was over counts and is paid, once',
      {
        log: [{ at: 22, start: 1, mins: 22 }],
        memory: { focusMin: 122, sessions: 3 },
        pays: [{ id: 'end 1', at: 22, coins: 40, xp: 40 }],
        earned: 140,
      },
      {
        log: [{ at: 2, start: 1, mins: 2, unfinished: true }],
        memory: { focusMin: 102, sessions: 2 },
        pays: [{ id: 'end 1', at: 2, coins: 22, xp: 27 }],
        earned: 122,
      },
      {
        log: [{ at: 22, start: 1, mins: 22 }],
        memory: expect.objectContaining({ focusMin: 122, sessions: 3 }),
        earned: 140,
      },
    ],
    [
      'work that was told and taken back neither counts nor pays, whoever else has heard of it',
      {
        log: [{ at: 3, start: 1, mins: 2 }],
        memory: { focusMin: 2, sessions: 1 },
        pays: [{ id: 'told 9', at: 9, coins: 0, xp: 0, back: true }],
        earned: 140,
        dayCount: { date: '2026-07-06', n: 1 },
      },
      {
        log: [
          { at: 3, start: 1, mins: 2 },
          { at: 9, mins: 30, late: true },
        ],
        feed: [{ at: 9, mins: 30, late: true }],
        memory: { focusMin: 32, sessions: 2 },
        pays: [{ id: 'told 9', at: 9, coins: 45, xp: 40, day: '2026-07-06' }],
        earned: 185,
        dayCount: { date: '2026-07-06', n: 2 },
      },
      {
        log: [{ at: 3, start: 1, mins: 2 }],
        feed: [],
        memory: expect.objectContaining({ focusMin: 2, sessions: 1 }),
        earned: 140,
        dayCount: { date: '2026-07-06', n: 1 },
      },
    ],
    [
      'what each device worked and was paid is added up',
      {
        log: [{ at: 30, start: 5, mins: 25, cat: 'Study' }],
        memory: { focusMin: 125, sessions: 3, byCat: { Study: 75 } },
        pays: [{ id: 'end 5', at: 30, coins: 40, xp: 30 }],
        earned: 540,
        xp: 130,
        dayCount: { date: '2026-07-06', n: 2 },
      },
      {
        log: [{ at: 40, start: 9, mins: 10, cat: 'Work', unfinished: true }],
        memory: { focusMin: 110, sessions: 2, byCat: { Study: 50 } },
        pays: [{ id: 'start 9', at: 31, coins: 5, xp: 10, day: '2026-07-06' }],
        earned: 505,
        xp: 110,
        dayCount: { date: '2026-07-06', n: 3 },
      },
      {
        memory: expect.objectContaining({ focusMin: 135, sessions: 3, byCat: { Study: 75 } }),
        earned: 545,
        xp: 140,
        dayCount: { date: '2026-07-06', n: 3 },
      },
    ],
    [
      'minutes that two devices timed side by side count once',
      {
        log: [{ at: 25 * MIN, start: 0.1 * MIN, mins: 25, cat: 'Work' }],
        memory: { focusMin: 125, sessions: 3, byCat: { Work: 125 } },
        pays: [{ id: `end ${0.1 * MIN}`, at: 25 * MIN, coins: 40, xp: 40 }],
        earned: 140,
      },
      {
        log: [{ at: 35 * MIN, start: 10 * MIN, mins: 25, cat: 'Work' }],
        memory: { focusMin: 125, sessions: 3, byCat: { Work: 125 } },
        pays: [{ id: `end ${10 * MIN}`, at: 35 * MIN, coins: 40, xp: 40 }],
        earned: 140,
      },
      {
        memory: expect.objectContaining({ focusMin: 135, sessions: 4, byCat: { Work: 135 } }),
        earned: 170,
      },
    ],
    [
      'not those of a device whose clock was wrong',
      { log: [{ at: 25 * MIN, start: 1, mins: 25 }], memory: { focusMin: 25 } },
      { log: [{ at: 30 * MIN, start: 5 * MIN, mins: 25, off: 25 * MIN }], memory: { focusMin: 25 } },
      { memory: expect.objectContaining({ focusMin: 50 }) },
    ],
    [
      'days in a row go on from one device to the other',
      { streak: { count: 6, last: '2026-07-06' } },
      { streak: { count: 1, last: '2026-07-07' } },
      { streak: { count: 7, last: '2026-07-07' } },
    ],
    [
      'the learning record is taken whole from the copy that saw more work',
      { learn: { est: { all: { n: 12 } }, focus: { n: 0 }, here: 1 } },
      { learn: { est: { all: { n: 6 } }, focus: { n: 6 } } },
      { learn: { est: { all: { n: 12 } }, focus: { n: 0 }, here: 1 } },
    ],
    [
      'a removed limit takes its readings up to then, not those of one made anew',
      { usageGone: [{ id: 'u', at: NOW - 5 }], usage: [{ id: 'u', at: NOW - 9 }] },
      { usage: [{ id: 'u', at: NOW - 1 }] },
      { usage: [{ id: 'u', at: NOW - 1 }] },
    ],
  ])('%s', (_, mine, theirs, want) => {
    // `told` goes first because a merge also fills in parts the row says nothing about. Within a
    // named member the comparison is exact, including list order, except where a row uses
    // `objectContaining`. An expected `undefined` is met by a missing member.
    expect(told(merged(mine, theirs), want)).toEqual(want);
  });

  // The log is cut to its newest 2000 entries while the totals cover all work, so totals
  // recomputed from the log would shrink to 20,000 minutes here.
  test('minutes that the log has forgotten stay counted', () => {
    // Times 1 to 2400 at 10 minutes each: 24,000 minutes of history that both devices share.
    const years = Array.from({ length: 2400 }, (_, i) => ({ at: i + 1, mins: 10 }));
    // With the extra entry there are 2401 sittings, or 24,010 minutes. The slice drops the oldest
    // 401 from the log, but `memory` still includes them.
    const copy = (extra: object) => ({
      log: [...years, extra].slice(-2000),
      memory: { focusMin: 24_010, sessions: 2401 },
    });
    const [a, b] = [copy({ at: 3000, mins: 10 }), copy({ at: 3001, mins: 10 })];
    // No revisions are given, so both read as 0, and on a tie the first copy ranks as the newer.
    const both = mergeState(a, b);
    // One copy's total plus the single entry it lacked: 24,010 + 10 minutes and 2401 + 1 sessions.
    // The joined log is cut to 2000 again.
    expect([both.log.length, both.memory.focusMin, both.memory.sessions]).toEqual([2000, 24_020, 2402]);
    // Merging a copy that is already contained must add nothing. Devices meet repeatedly, so a
    // total that grew here would grow at every meeting.
    expect(mergeState(both, a).memory).toEqual(both.memory);
  });

  // Each join in `mergeState` runs in its own guard. This breaks the one that reads the logs and
  // checks both the fallback and a join that runs after it.
  test('a rule that fails leaves its part and spoils nothing else', () => {
    // The guard reports through `console.warn`; the spy keeps the output quiet and records that
    // the report was made.
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    // A proxy around an array still passes `Array.isArray`, so it is taken for a real list, and
    // then reading any property, even `length`, throws. The failure thus happens inside the join,
    // not at a type check before it.
    const trap = new Proxy([], {
      get() {
        throw new Error('broken');
      },
    });
    // Neither copy has stamps, so revision 2 makes the first one the source of `log` before any
    // join runs. That choice is what remains when the join throws.
    const both = mergeState(
      { rev: 2, name: 'A', log: [{ at: 5 }], tasks: [{ id: 'a', name: 'a' }] },
      { rev: 1, log: trap, tasks: [{ id: 'b', name: 'b' }] },
      NOW,
    );
    // The join is evaluated before its result is assigned, so a throw leaves no half-written part
    // behind.
    expect(both.log).toEqual([{ at: 5 }]);
    // Tasks are joined after the work log and are given the log that was kept, so they still
    // unite.
    expect(both.tasks.map((t) => t.id)).toEqual(['b', 'a']);
    expect(warn).toHaveBeenCalled();
    warn.mockRestore();
  });

  // While it works, the merge passes parts on by reference; the deep copy at its end is what
  // separates the result from its inputs.
  test('neither copy is changed, and the result shares nothing with them', () => {
    // The steps exist in this copy alone, so the steps in the result can have come from nowhere
    // else. That makes them the right place to look for sharing.
    const mine = { rev: 2, tasks: [{ id: 'a', name: 'a', steps: [{ id: 's', text: 't' }] }] };
    // A deep snapshot is needed: a shallow one would share the steps and change along with them.
    const before = structuredClone(mine);
    const both = mergeState(mine, { rev: 1, tasks: [{ id: 'a', name: 'b' }] }, NOW);
    // Writes at the deepest level, where a copy of just the outer objects would still reach
    // `mine`.
    both.tasks[0]!.steps![0]!.text = 'changed';
    expect(mine).toEqual(before);
  });
});

// Both copies start from the same plan of 4 sittings, so the numbers left on each cannot simply be
// compared: 3 and 3 may mean one sitting done or two. The times in `worked` tell them apart.
// Different times, 1 and 9, give 2 left, 2 done and 50 + 40 = 90 minutes; the same time on both
// gives 3 left and 1 done.
describe('work on a task', () => {
  // Merges two variants of one task and returns the single task that results. The revisions given
  // here override those of `merged`, so the second variant is the newer, the reverse of the other
  // tables.
  const one = (a: Copy, b: Copy): Copy => {
    // The common plan is 4 sittings of 50 minutes, 200 in all. A row's variant is spread over it
    // and needs to name just what differs.
    const both = { id: 't', name: 'Essay', status: 'queued', len: 50, sessionsLeft: 4 };
    const [task] = merged(
      { rev: 1, tasks: [{ ...both, ...a }] },
      { rev: 2, tasks: [{ ...both, ...b }] },
    ).tasks;
    return task as unknown as Copy;
  };

  // The 8 sittings of 25 minutes are the same 200 minutes as 4 of 50, so the new length and the
  // new count must travel together; mixing 25 with 4 would halve the work. When the other device
  // finished a sitting meanwhile, one is counted off by number, not by minutes: 8 - 1 = 7.
  test.each<[string, Copy, Copy, Copy]>([
    [
      'a sitting on each device is two',
      { sessionsLeft: 3, sessionsDone: 1, spentMin: 50, worked: [{ at: 1, mins: 50 }] },
      { sessionsLeft: 3, sessionsDone: 1, spentMin: 40, worked: [{ at: 9, mins: 40 }] },
      { sessionsLeft: 2, sessionsDone: 2, spentMin: 90 },
    ],
    [
      'one sitting that both booked is one',
      { sessionsLeft: 3, sessionsDone: 1, spentMin: 480, worked: [{ at: 1, mins: 480, away: 455 }] },
      { sessionsLeft: 3, sessionsDone: 1, spentMin: 50, worked: [{ at: 1, mins: 50 }] },
      { sessionsLeft: 3, sessionsDone: 1, spentMin: 50 },
    ],
    [
      'sittings of another length keep the work that is left',
      { len: 25, sessionsLeft: 8, remainMin: 200, editedAt: 5 },
      {},
      { len: 25, sessionsLeft: 8, remainMin: 200 },
    ],
    [
      'also when another device worked on it meanwhile',
      { len: 25, sessionsLeft: 8, remainMin: 200, editedAt: 5 },
      { sessionsLeft: 3, sessionsDone: 1, spentMin: 50, worked: [{ at: 9, mins: 50 }] },
      { len: 25, sessionsLeft: 7, sessionsDone: 1 },
    ],
  ])('%s', (_, a, b, want) => {
    expect(one(a, b)).toMatchObject(want);
  });

  // Here nothing links the two sittings by identity: starts, log entries and payment ids all
  // differ. Their overlap in time is what shows them to be one.
  test('the same work, timed on two devices that had not met, is one sitting', () => {
    // Builds an account as it stands after one sitting, with the log, the task, the payment and
    // the totals agreeing. The start time appears in the log entry, in `worked` and in the payment
    // id, so all three must be built from the same value.
    const copy = (start: number, at: number): Copy => ({
      log: [{ start, at, mins: (at - start) / MIN }],
      tasks: [
        {
          id: 't',
          name: 'Essay',
          sessionsLeft: 1,
          sessionsDone: 1,
          spentMin: (at - start) / MIN,
          worked: [{ at: start, mins: (at - start) / MIN }],
        },
      ],
      pays: [{ id: `end ${start}`, at, coins: 40, xp: 40 }],
      memory: { focusMin: (at - start) / MIN, sessions: 1 },
      earned: 40,
    });
    // 25 minutes on the laptop, from 1 to 26, and 28 on the phone, from 3 to 31. They overlap from
    // 3 to 26.
    const [laptop, phone] = [copy(1 * MIN, 26 * MIN), copy(3 * MIN, 31 * MIN)];
    const both = merged(laptop, phone);
    const { tasks, memory, earned } = both;
    // The span from 1 to 31 is 30 minutes, where plain addition would give 53. It stays one
    // session and is paid 40 once, although the two payments have different ids.
    expect([memory.focusMin, memory.sessions, earned]).toEqual([30, 1, 40]);
    // Each device had booked one sitting off the task already, so the count left stays at 1 and
    // must not be lowered a second time.
    expect(tasks[0]).toMatchObject({ sessionsLeft: 1, sessionsDone: 1, spentMin: 30 });
    // The result has to be stable when either source, or the result itself, arrives again, as it
    // does when devices synchronise in turn.
    for (const other of [laptop, phone, both]) {
      // `rev: 1` serves the two sources, which have no revision. The merged state brings its own,
      // which replaces the 1.
      const again = mergeState(both, { rev: 1, ...other }, NOW);
      expect([again.log, again.memory, again.tasks, again.earned]).toEqual([both.log, memory, tasks, earned]);
    }
  });

  // A removal mark may carry `cleared`, which ties it to the state the task had when it was tidied
  // away. Without that member the mark removes the task whatever was done to it.
  test('what was only cleared away comes back with what a person did to it, and what was removed stays away', () => {
    const run = { id: 'run', name: 'Run', status: 'done', doneAt: 7, editedAt: 7 };
    // Counts the tasks left, 1 or 0. The other copy needs the mark as well as the empty list,
    // since absence alone does not remove a task.
    const there = (mark: Copy) =>
      merged({ tasks: [run] }, { tasks: [], tasksGone: [{ id: 'run', at: NOW, ...mark }] }).tasks.length;
    // The task was last edited at 7. Cleared at 5, it has changed since and returns; cleared at 7,
    // there is nothing newer to save; with no `cleared`, the removal is final.
    expect([there({ cleared: 5 }), there({ cleared: 7 }), there({})]).toEqual([1, 0, 0]);
  });
});

// A dose key begins with the id of its medicine, and doses are joined after the medicines because
// they depend on the list that is left. A list holding just `n` drops the dose of `m`, whereas in
// the first row neither copy has a list and the dose stays.
describe('health', () => {
  // Days are joined member by member: this copy's `wokeAt` of 5 is kept over 3, and its empty
  // `sleptAt` is filled with 9. Answers unite within the same day, giving a, b and c. For `old`
  // the later day replaces the earlier one whole, so `x` is gone although the later list is empty.
  test.each<[string, Copy, Copy, Copy]>([
    [
      'a dose taken on one device beats a snooze on another, whatever the times',
      { medLog: { 'm|d|t': { s: 'snoozed', at: 9 } } },
      { medLog: { 'm|d|t': { s: 'taken', at: 1 } } },
      { medLog: { 'm|d|t': { s: 'taken', at: 1 } } },
    ],
    [
      'doses of a removed medicine go',
      { meds: [{ id: 'n', name: 'N' }], medLog: { 'm|d|t': { s: 'taken', at: 9 } } },
      {},
      { medLog: {} },
    ],
    [
      'a wake-up told here and a sleep told there are one day',
      { day: { date: '2026-07-06', wokeAt: 5, sleptAt: null } },
      { day: { date: '2026-07-06', wokeAt: 3, sleptAt: 9 } },
      { day: { date: '2026-07-06', wokeAt: 5, sleptAt: 9 } },
    ],
    [
      'answers of one day are joined, those of an earlier day are not',
      { wbAsk: { meals: { day: '2026-07-06', ids: ['b'] }, old: { day: '2026-07-05', ids: ['x'] } } },
      { wbAsk: { meals: { day: '2026-07-06', ids: ['a', 'c'] }, old: { day: '2026-07-06', ids: [] } } },
      { wbAsk: { meals: { day: '2026-07-06', ids: ['a', 'b', 'c'] }, old: { day: '2026-07-06', ids: [] } } },
    ],
  ])('%s', (_, mine, theirs, want) => {
    expect(told(merged(mine, theirs), want)).toEqual(want);
  });

  // The withdrawal has to act on both copies before any part is chosen. The other copy's medicines
  // are stamped NOW - 4000 and these have no stamp, so choosing by stamps first would bring the
  // wiped records back.
  test('what was recorded before consent was withdrawn is wiped, whichever device brings it', () => {
    const both = merged(
      {
        healthConsent: { granted: false, v: '1', at: NOW - 100, sent: false },
        meds: [],
        medLog: {},
        fieldAt: { healthConsent: NOW - 100 },
      },
      {
        meds: [{ id: 'm', name: 'Pill', created: '2026-05-01', editedAt: NOW - 5000 }],
        medLog: { 'm|2026-07-05|08:00': { s: 'taken', at: NOW - 4000 } },
        cycle: { on: true, consentAt: 5, starts: ['2026-06-01'] },
        energy: { at: NOW - 4000, level: 'low' },
        wbAsk: { wake: '2026-07-05' },
        days: [{ date: '2026-07-04', wokeAt: 5, sleptAt: 6 }],
        day: { date: '2026-07-06', wokeAt: 7, sleptAt: null },
        fieldAt: { meds: NOW - 4000, cycle: NOW - 4000, wbAsk: NOW - 4000 },
      },
    );
    expect(both).toMatchObject({
      meds: [],
      medLog: {},
      cycle: { on: false },
      energy: null,
      wbAsk: {},
      days: [],
    });
    // `toMatchObject` looks just at the members it is given. Searching the serialised state also
    // finds a medicine name or a cycle date left in any other part.
    expect(JSON.stringify(both)).not.toMatch(/Pill|2026-06-01/);
  });

  // Harder than a plain withdrawal: both copies say `granted: true`, and the stale records have
  // the later stamps, NOW - 5 against NOW - 40. What rules them out is that their consent, given
  // at 5, lies before the withdrawal at NOW - 100.
  test('nor does a device that had not heard of it, once consent was given again', () => {
    // Both copies hold the same routine, so the stale copy's tick has a record it could land on.
    const breakfast = (more: Copy) => ({ id: 'b', name: 'Breakfast', core: true, ...more });
    // A renewed consent still carries `withdrawnAt`. The merge takes the later withdrawal of the
    // two copies, so dropping this member would let older records in again.
    const agreedAgain = {
      healthConsent: { granted: true, v: '1', at: NOW - 50, sent: false, withdrawnAt: NOW - 100 },
      wellbeing: { mode: 'balanced' },
      meds: [{ id: 'z', name: 'Zinc' }],
      routines: [breakfast({ lastDone: null, count: 0 })],
      fieldAt: { healthConsent: NOW - 50, wellbeing: NOW - 40, meds: NOW - 40 },
    };
    const unaware = {
      healthConsent: { granted: true, v: '1', at: 5, sent: true },
      wellbeing: { mode: 'priority', bedtime: '22:22', move: { on: true, at: '17:17' } },
      meds: [{ id: 'm', name: 'Pill', editedAt: NOW - 5 }],
      medLog: { 'm|2026-07-06|08:00': { s: 'taken', at: NOW - 5 } },
      medRefillSeen: { m: '2026-07-06' },
      moveDone: { '2026-07-06': true },
      wbAsk: { late: '2026-07-06' },
      routines: [breakfast({ lastDone: '2026-07-06', count: 4 })],
      fieldAt: { healthConsent: NOW - 3, wellbeing: NOW - 5, meds: NOW - 5, wbAsk: NOW - 5 },
    };
    // Both directions are tried because `merged` gives its first argument the higher revision; the
    // outcome must not depend on which device does the merging.
    for (const both of [merged(agreedAgain, unaware), merged(unaware, agreedAgain)]) {
      expect(both).toMatchObject({
        healthConsent: { granted: true, withdrawnAt: NOW - 100 },
        wellbeing: { mode: 'balanced' },
        meds: [{ name: 'Zinc' }],
      });
      // The stale copy uses the same day in its doses, its answers and its routine's tick, and the
      // other copy does not contain it, so one search shows whether any of them slipped through.
      expect(JSON.stringify(both)).not.toMatch(/priority|22:22|17:17|Pill|2026-07-06/);
      // What an older application left behind is put right on opening.
      expect(
        coerce(clone({ ...both, ...unaware, healthConsent: agreedAgain.healthConsent, fieldAt: {} })).meds,
      ).toEqual([]);
    }
  });
});

describe('tasks', () => {
  // Both sides share the id and the name `Old`. A row that leaves the name out on one side can
  // therefore tell whose name was kept.
  const task = (more: Copy) => ({ id: 't', name: 'Old', created: 1, ...more });
  // Members of one task follow different clocks. An estimate of 6 made at 9 beats the one made at
  // 5, but the sitting done on the other side still counts: 6 - 1 = 5 left. `done` beats a later
  // edit, and gives way just to a `reopenedAt` after `doneAt`, here 6 against 4. A list item goes
  // when its mark is later than its adding, as with `x`, marked at 4 and added at 3.
  test.each<[string, Copy, Copy, Copy]>([
    ['equal edit times: the newer copy', { name: 'A' }, { name: 'B' }, { name: 'A' }],
    [
      'the copy edited last, though saved first',
      { name: 'A', editedAt: 5 },
      { name: 'B', editedAt: 9 },
      { name: 'B' },
    ],
    [
      'a sitting done there and a name given here',
      { name: 'A', editedAt: 9, sessionsDone: 1, sessionsLeft: 2 },
      { editedAt: 5, sessionsDone: 2, sessionsLeft: 1 },
      { name: 'A', sessionsDone: 2, sessionsLeft: 1 },
    ],
    [
      'a larger estimate made here is not undone by the smaller one there',
      { estAt: 9, sessionsLeft: 6, sessionsDone: 0, editedAt: 9 },
      { estAt: 5, sessionsLeft: 1, sessionsDone: 1, editedAt: 5 },
      { sessionsLeft: 5, sessionsDone: 1 },
    ],
    [
      'a name given here and a deadline set there later',
      { name: 'A', editedAt: 5, fieldAt: { name: 5 } },
      { deadline: '2026-08-01', deadlineSoft: true, editedAt: 9, fieldAt: { deadline: 9 } },
      { name: 'A', deadline: '2026-08-01', deadlineSoft: true },
    ],
    [
      'done on both: finished when it was finished first',
      { status: 'done', doneAt: 7, editedAt: 9 },
      { status: 'done', doneAt: 4 },
      { status: 'done', doneAt: 4 },
    ],
    [
      'done sticks',
      { status: 'queued', editedAt: 9 },
      { status: 'done', doneAt: 4 },
      { status: 'done', doneAt: 4 },
    ],
    [
      'unless it was taken up again since',
      { status: 'queued', reopenedAt: 6, editedAt: 6 },
      { status: 'done', doneAt: 4, editedAt: 4 },
      { status: 'queued', doneAt: undefined },
    ],
    [
      'a move between buckets has its own clock',
      { name: 'A', editedAt: 9, bucket: 'now', bucketAt: 2 },
      { editedAt: 5, bucket: 'later', bucketAt: 5 },
      { name: 'A', bucket: 'later', bucketAt: 5 },
    ],
    [
      'items of both, without those crossed off since they were added',
      {
        items: [
          { id: 'a', name: 'A', done: true, at: 5 },
          { id: 'x', name: 'X', at: 3 },
        ],
      },
      {
        items: [
          { id: 'a', name: 'A', at: 5 },
          { id: 'b', name: 'B', at: 0 },
        ],
        itemsGone: { x: 4 },
      },
      {
        items: [
          { id: 'b', name: 'B', done: false, at: 0 },
          { id: 'a', name: 'A', done: true, at: 5 },
        ].reverse(),
      },
    ],
    [
      'a shopped errand has no list',
      { shopped: 5 },
      { items: [{ id: 'a', name: 'A', at: 9 }] },
      { items: undefined },
    ],
    [
      'minutes of one day: the more',
      { todayDay: 'd', todayMin: 20 },
      { todayDay: 'd', todayMin: 35 },
      { todayMin: 35 },
    ],
    [
      'minutes of two days: those of the copy edited last',
      { todayDay: 'd', todayMin: 20 },
      { todayDay: 'c', todayMin: 35 },
      { todayMin: 20 },
    ],
  ])('%s', (_, mine, theirs, want) => {
    const [both] = merged({ tasks: [task(mine)] }, { tasks: [task(theirs)] }).tasks;
    // Rows that expect `undefined` check that a member is gone: a reopened task must not keep its
    // `doneAt`, nor a shopped errand its items.
    expect(told(both!, want)).toEqual(want);
  });
});

// A removal is remembered as a mark with an id and a time, because a row that is merely absent
// would return from the next copy that still has it.
describe('removals', () => {
  // Without extras the row has neither `editedAt` nor `backAt`, so nothing in it speaks against a
  // removal.
  const row = (more: Copy = {}) => ({ id: 'x', name: 'X', ...more });
  // An edit at NOW does not save a row removed at NOW - 9; `backAt` does if it is later than the
  // mark. Age is judged with the revision of the copy that brings the mark: one from 41 days ago
  // in a copy saved 40 days ago was a day old then, so it is kept for others to hear of. One of 31
  // days in a fresh copy still removes, then lapses.
  test.each<[string, Copy, Copy, { there: boolean; marks: number }]>([
    [
      'a removal stands, whatever was edited since',
      { tasks: [row({ editedAt: NOW })] },
      { tasksGone: [{ id: 'x', at: NOW - 9 }] },
      { there: false, marks: 1 },
    ],
    [
      'one older than 30 days removes once more and is let go',
      { tasks: [row()] },
      { tasksGone: [{ id: 'x', at: NOW - 31 * DAY }] },
      { there: false, marks: 0 },
    ],
    [
      'one from a device that was away is carried on from today',
      { tasks: [row()] },
      { rev: NOW - 40 * DAY, tasksGone: [{ id: 'x', at: NOW - 41 * DAY }] },
      { there: false, marks: 1 },
    ],
    [
      'an undo is stronger than the removal before it',
      { tasks: [row({ backAt: NOW - 5 })] },
      { tasksGone: [{ id: 'x', at: NOW - 9 }] },
      { there: true, marks: 0 },
    ],
    [
      'and weaker than the one after it',
      { tasks: [row({ backAt: NOW - 9 })] },
      { tasksGone: [{ id: 'x', at: NOW - 5 }] },
      { there: false, marks: 1 },
    ],
  ])('%s', (_, mine, theirs, want) => {
    const both = merged(mine, theirs);
    // Both halves matter: a row that is gone while its mark is lost too could come back from a
    // third device, and a mark that outlived an undo would remove the row again.
    expect({ there: both.tasks.length > 0, marks: both.tasksGone.length }).toEqual(want);
  });
});

describe('goals, routines, books, classes', () => {
  // Both copies use the same goal id, so the goals are joined and the cases can concentrate on the
  // steps inside them.
  const goal = (steps: Copy[], more: Copy = {}) => ({ id: 'g', name: 'G', milestones: steps, ...more });

  // The goal edited last, at 9, has the step without any answer. Taking the step whole from it
  // would lose the delivery and the `paid` marks, and make a settled step look open.
  test('the latest answer about a step survives a newer copy without it, and what was paid stays paid', () => {
    const [both] = merged(
      { goals: [goal([{ id: 'm', name: 'M' }], { at: 9 })] },
      {
        goals: [
          goal([{ id: 'm', name: 'M', status: 'delivered', checkedAt: 5, paid: true, done: true }], {
            paid: true,
          }),
        ],
      },
    ).goals;
    expect(both).toMatchObject({ paid: true, milestones: [{ status: 'delivered', paid: true, done: true }] });
  });

  // The steps carry no time of their own here, so the `at` of their goal, 9 against 5, dates the
  // name.
  test('a step named on the copy edited last keeps that name', () => {
    const [both] = merged(
      { goals: [goal([{ id: 'm', name: 'New' }], { at: 9 })] },
      { goals: [goal([{ id: 'm', name: 'Old' }], { at: 5 })] },
    ).goals;
    expect(both!.milestones[0]!.name).toBe('New');
  });

  // Step removals have their own list, apart from that of goals. With the goal in one copy there
  // is no pair to join, so the marks must also be applied to goals that pass through alone.
  test('a step removed on one device leaves a goal that only the other holds', () => {
    const both = merged({ goals: [goal([{ id: 'm' }, { id: 'n' }])] }, { milesGone: [{ id: 'm', at: NOW }] });
    expect(both.goals[0]!.milestones.map((m) => m.id)).toEqual(['n']);
  });

  // Repeats in `skipDays` carry meaning, so a plain union would lose a skip. Each day is kept as
  // often as in the copy that has it more.
  test('days are skipped as often as on the copy that skipped them more', () => {
    // `a` and `c` are the same day on purpose: this copy skipped it twice, the other once.
    const [a, b, c] = ['2025-03-01', '2025-03-02', '2025-03-01'];
    const both = merged(
      { goals: [goal([], { skipDays: [a, c] })] },
      { goals: [goal([], { skipDays: [a, b] })] },
    );
    // Twice for the first day, from this copy, and once for the second, from the other.
    expect(both.goals[0]!.skipDays).toEqual([a, c, b]);
  });

  // Devices can create the same core routine under different ids, so these are matched by name.
  // The counts 3, 7 and 5 become the largest, not the sum.
  test('breakfasts of three devices are one', () => {
    const meal = (id: string, count: number, more: Copy = {}) => ({
      id,
      name: 'Breakfast',
      core: true,
      count,
      ...more,
    });
    const both = merged({ routines: [meal('a', 3), meal('b', 7)] }, { routines: [meal('c', 5)] });
    // The id `c` comes from the older copy and the count 7 from the newer, so the survivor is a
    // blend of the records and not one of them picked whole.
    expect(both.routines).toEqual([meal('c', 7)]);
    // The mark names the core routine by kind rather than by a device's id, so it reaches the
    // breakfast called `a` here.
    const gone = merged({ routines: [meal('a', 3)] }, { routinesGone: [{ id: 'core:breakfast', at: NOW }] });
    expect(gone.routines).toEqual([]);
  });

  // The settings follow `editedAt`, which the first copy has at 9. The tick and its count come
  // from the other copy, so recording a tick needs no edit time.
  test('a routine changed on one device and ticked on another is both', () => {
    const both = merged(
      { routines: [{ id: 'r', name: 'New', at: '09:00', editedAt: 9, lastDone: null, count: 1 }] },
      { routines: [{ id: 'r', name: 'Old', at: null, lastDone: '2026-07-06', count: 2 }] },
    );
    expect(both.routines[0]).toMatchObject({ name: 'New', at: '09:00', lastDone: '2026-07-06', count: 2 });
  });

  // The later `at`, 9, wins over the higher revision. A missing `revision` in that copy means it
  // was taken out, so the old one must not be filled in.
  test('a book is as it was changed last, its revision too', () => {
    const both = merged(
      { books: [{ id: 'b', name: 'Old', revision: { after: 1 }, at: 5 }] },
      { books: [{ id: 'b', name: 'New', paused: true, planned: true, at: 9 }] },
    );
    expect(both.books).toEqual([{ id: 'b', name: 'New', paused: true, planned: true, at: 9 }]);
  });

  // The cycle is joined in pieces, each note having its own stamp in `fieldAt` under a dotted
  // name. A stamp for a piece that is absent records its removal.
  test('days noted on two devices are all kept, a note taken back stays away, and a wiped calendar stays empty', () => {
    const noted = (notes: Copy, fieldAt: Copy) => ({
      cycle: { on: true, consentAt: 1, starts: ['2026-07-01'], notes },
      fieldAt: { cycle: 5, ...fieldAt },
    });
    // Note `c` is stamped 7 but not present: it was taken back here, which beats the other copy's
    // `c` of 4. Note `a` was written at 9.
    const mine = noted({ a: 'Mine' }, { cycle: 9, 'cycle.notes.a': 9, 'cycle.notes.c': 7 });
    const theirs = noted({ b: 'Theirs', c: 'Old' }, { 'cycle.notes.b': 5, 'cycle.notes.c': 4 });
    expect(merged(mine, theirs).cycle).toEqual({
      on: true,
      consentAt: 1,
      starts: ['2026-07-01'],
      notes: { a: 'Mine', b: 'Theirs' },
    });
    // The whole cycle is stamped 6 here and 9 in `mine`, yet the wipe must hold. It is recorded by
    // the stamp on `cycle.consentAt`, which the other copy has none of.
    const wiped = { cycle: { on: false }, fieldAt: { cycle: 6, 'cycle.consentAt': 6 } };
    expect(merged(mine, wiped).cycle).toEqual({ on: false });
  });

  test('sites and hours that two devices changed apart are both kept, and a site that was taken out stays away', () => {
    // The stamps single out what this device changed: it added one site and moved the start. The
    // old site has no stamp here, so its presence is no claim that it was wanted lately.
    const mine = {
      blockSites: ['old.example', 'video.example'],
      hours: { start: '09:30', end: '18:00' },
      fieldAt: { blockSites: 5, 'blockSites.video.example': 5, hours: 5, 'hours.start': 5 },
    };
    // Stamp 8 for the old site, which this list lacks, is its removal. The start has no stamp of
    // its own, so 09:00 is merely what stood there before and yields to 09:30.
    const theirs = {
      blockSites: ['news.example'],
      hours: { start: '09:00', end: '20:00' },
      fieldAt: {
        blockSites: 9,
        'blockSites.news.example': 9,
        'blockSites.old.example': 8,
        hours: 9,
        'hours.end': 9,
      },
    };
    // The pieces decide by their own stamps, so exchanging the copies, and with them the
    // revisions, must not alter the outcome.
    for (const both of [merged(mine, theirs), merged(theirs, mine)]) {
      // The order of the sites may follow the direction of the merge, so it is levelled by sorting
      // a copy.
      expect([...both.blockSites].sort()).toEqual(['news.example', 'video.example']);
      expect(both.hours).toEqual({ start: '09:30', end: '20:00' });
    }
  });

  // A row found in one list alone was either added there or removed from the other. An `editedAt`
  // on it counts as proof of adding; without one, the list with the later stamp is believed.
  test('a class added on each device is there twice; without proof the later list holds', () => {
    const entry = (id: string, more: Copy = {}) => ({ id, name: id, ...more });
    // Gives the other copy the later list, although its revision is lower.
    const later = { fieldAt: { timetable: 9 } };
    const stamped = merged(
      { timetable: [entry('a', { editedAt: 5 })] },
      { timetable: [entry('b', { editedAt: 6 })], ...later },
    );
    // The later list leads and the row saved from the other follows, hence b before a.
    expect(stamped.timetable.map((c) => c.id)).toEqual(['b', 'a']);
    const plain = merged({ timetable: [entry('a')] }, { timetable: [entry('b')], ...later });
    // Without `editedAt`, `a` is taken as removed from the later list and is dropped.
    expect(plain.timetable.map((c) => c.id)).toEqual(['b']);
  });
});
