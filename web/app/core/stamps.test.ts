/*
 * Checks how stampEdits tells edits, removals and returns apart. Apart from the check of
 * canonJSON, a test fills `S` through `start`, changes it directly and calls `stampEdits`, which
 * compares it with the snapshot left by `markClean` or by the call before. `S` and that snapshot
 * outlive a test, so without `start` the leftovers of the last one would count as changes. The
 * clock is faked and stands still until `later` moves it, so stamps can be compared with exact
 * instants.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { Plain } from '../base/records.ts';
import { coerce } from './coerce.ts';
import { mergeState, UNSTAMPED } from './merge.ts';
import { TASK_OWN, type TaskRecord } from './records/task.ts';
import { canonJSON, markClean, stampEdits } from './stamps.ts';
import { clone, replaceState, S } from './state.ts';
import { random } from './testing/random.ts';
import { yearsOfUse } from './testing/years.ts';

const NOW = Date.UTC(2026, 6, 6, 12);
const later = (ms = 1000) => vi.setSystemTime(Date.now() + ms);

/**
 * The order matters: markClean takes its snapshot of the state just put in place, so what coerce
 * filled in or rewrote is not taken for an edit.
 */
function start(state: object): void {
  replaceState(coerce(state));
  markClean();
}
const task = (id: string): TaskRecord => S.tasks.find((t) => t.id === id)!;

beforeEach(() => {
  vi.useFakeTimers({ now: NOW });
});
afterEach(() => {
  vi.useRealTimers();
});

test('what the application clears away is marked as that, a removal by hand is not', () => {
  start({ tasks: ['a', 'b', 'c'].map((id) => ({ id, name: id, editedAt: 5 })) });
  S.tasks = S.tasks.filter(({ id }) => id !== 'a');
  // The application has written this removal itself. Because `edit` is false, stampEdits adds
  // `cleared` to the mark, with the task's last `editedAt`, 5.
  S.tasksGone.push({ id: 'a', at: NOW });
  stampEdits(false);
  S.tasks = S.tasks.filter(({ id }) => id !== 'b');
  stampEdits();
  expect(S.tasksGone.map(({ id, cleared }) => [id, cleared])).toEqual([
    ['a', 5],
    ['b', undefined],
  ]);
});

// Undefined is left out of a record but becomes null in a list, where leaving it out would shift
// what follows. Capitals sort before small letters, so `A` comes first.
test('one text for a value, whatever the order of its keys', () => {
  expect(canonJSON({ b: [1, undefined, { d: null, c: 'x"' }], a: undefined, A: Number.NaN })).toBe(
    '{"A":null,"b":[1,null,{"c":"x\\"","d":null}]}',
  );
});

describe('stamps', () => {
  /** The stamps by the long way: every part's and every task's canonical text, compared with the last ones. */
  function expected() {
    // Call it before the changes, and the function it returns after them but before stampEdits:
    // otherwise the stamps themselves would show up as differences.
    const parts = (state: Plain) =>
      Object.fromEntries(
        Object.keys(state)
          .filter((part) => !UNSTAMPED.has(part))
          .map((part) => [part, canonJSON(state[part])]),
      );
    // `at` counts only as text, a clock time. A change from 5 to 6 alters the part `tasks` but is
    // no edit of the task.
    const own = (t: Plain) =>
      canonJSON(
        Object.fromEntries(
          [...TASK_OWN, ...(typeof t.at === 'string' ? ['at'] : [])].map((key) => [key, t[key]]),
        ),
      );
    const before = clone(S) as unknown as Plain;
    return () => {
      const now = clone(S) as unknown as Plain;
      const [was, is] = [parts(before), parts(now)];
      const old = new Map((before.tasks as Plain[]).map((t) => [t.id, own(t)]));
      return {
        parts: Object.keys({ ...was, ...is }).filter((part) => was[part] !== is[part]),
        tasks: S.tasks.filter((t) => old.has(t.id) && old.get(t.id) !== own(t as never)).map((t) => t.id),
      };
    };
  }

  test('are those of comparing every text, for any change', () => {
    // A fixed seed, so that a failing round comes again in the next run.
    const r = random(5);
    start(yearsOfUse({ finished: 5, open: 8, years: 0.1, sittingsADay: 1 }));
    const reordered = (t: object) => Object.fromEntries(Object.entries(t).reverse());
    for (let i = 0; i < 400; i++) {
      // Gives each round an instant of its own. A stamp equal to Date.now() can then only come
      // from this round.
      later();
      const find = expected();
      // Runs down to 0 inclusive, so even a draw of 0 makes one change.
      for (let n = r.below(4); n >= 0; n--) {
        const at = r.below(S.tasks.length);
        const one = S.tasks[at]!;
        // Some of these may change nothing: a value can be drawn that is there already, and
        // reordered keys alter the text but not the content. Such a round must leave `rev` as it
        // was.
        r.pick([
          () => (one.name = `Name ${r.below(3)}`),
          () => (one.at = r.pick(['10:00', '11:00', 5, 6, null])),
          () => (one.day = r.pick(['2026-07-06', null])),
          () => (one.steps = r.pick([undefined, [{ id: 's', text: 'x' }]])),
          () => (S.tasks[at] = reordered(one) as unknown as TaskRecord),
          () => (S.hours = reordered(S.hours) as typeof S.hours),
          () => (S.prefLen = r.pick([25, 50])),
          () => (S.holdSec = r.pick([undefined, 30])),
          () => (S.activeSess = r.pick([null, { taskId: 'x', startTs: i } as never])),
          () => S.log.push({ at: NOW + i, mins: 5 }),
        ])();
      }
      const want = find();
      const { rev } = S;
      expect(stampEdits()).toBe(want.parts.length > 0);
      if (!want.parts.length) expect(S.rev).toBe(rev);
      const stamped = Object.keys(S.fieldAt ?? {}).filter((part) => S.fieldAt?.[part] === Date.now());
      expect(stamped.sort()).toEqual(want.parts.sort());
      expect(S.tasks.filter((t) => t.editedAt === Date.now()).map((t) => t.id)).toEqual(want.tasks);
      // Holds because stampEdits puts the text of a stamped record into the new snapshot.
      expect(stampEdits(), 'its own stamps are no change').toBe(false);
    }
  });

  test('what the application worked out is no edit of the record', () => {
    start({ tasks: [{ id: 'a', name: 'A' }] });
    task('a').priority = 3;
    stampEdits(false);
    expect(S.fieldAt!.tasks).toBe(S.rev);
    expect(task('a').editedAt).toBeUndefined();
  });

  test('a task keeps the time it is pinned to, and an edit stamp that is later than now', () => {
    start({
      tasks: [
        { id: 'a', name: 'A', at: '9:05' },
        { id: 'b', name: 'B', at: 7, editedAt: NOW + 5000 },
      ],
    });
    later();
    // Both tasks are edited at NOW + 1000. The first takes that stamp; the second keeps NOW +
    // 5000, since a stamp never moves back.
    for (const t of S.tasks) t.snoozeUntil = '2026-07-09';
    stampEdits();
    expect(S.tasks).toMatchObject([
      { at: '09:05', editedAt: NOW + 1000 },
      { at: 7, editedAt: NOW + 5000 },
    ]);
  });
});

describe('removals', () => {
  test('are recorded, whether or not who took the record out said so', () => {
    start({
      tasks: [{ id: 'a', name: 'A' }],
      meds: [{ id: 'm', name: 'M' }],
      timetable: [
        { id: 'c', name: 'Mine', start: '10:00', end: '11:00', day: 1 },
        { id: 'f', name: 'Theirs', start: '10:00', end: '11:00', day: 1, source: 'feed' },
      ],
      goals: [{ id: 'g', name: 'G', milestones: [{ id: 'm1' }, { id: 'm2' }] }],
    });
    S.tasks = [];
    S.meds = [];
    S.timetable = [];
    S.goals[0]!.milestones.shift();
    stampEdits();
    // The lesson `f` comes from a feed and leaves no mark, as its server hands it out anew. `m1`
    // is found through its goal, whose other milestone stays.
    const ids = [S.tasksGone, S.medsGone, S.timetableGone, S.milesGone].map((gone) => gone?.map((g) => g.id));
    expect(ids).toEqual([['a'], ['m'], ['c'], ['m1']]);
  });

  test('are lifted by an undo, which says when the record came back', () => {
    start({ tasks: [{ id: 'a', name: 'A' }], routines: [{ id: 'r', name: 'Lunch', core: true }] });
    const [one] = S.tasks.splice(0);
    const [lunch] = S.routines.splice(0);
    // Two marks for one routine: its id, and the key that still names it when it returns under
    // another id.
    S.routinesGone.push({ id: 'r', at: NOW }, { id: 'core:lunch', at: NOW });
    stampEdits();
    later();
    S.tasks.push(one!);
    S.routines.push({ ...lunch!, id: 'another' });
    // Even with the list emptied, the return is noticed: stampEdits remembers the marks it saw at
    // the call before.
    S.routinesGone = [];
    stampEdits();
    expect(S.tasksGone).toEqual([]);
    expect([task('a').backAt, S.routines[0]!.backAt]).toEqual([Date.now(), Date.now()]);
  });

  test('work taken up again says so, and a move between buckets has its moment', () => {
    // `reopenedAt` is the later of now and `doneAt` + 1, here NOW and NOW - 4, so NOW.
    start({ tasks: [{ id: 'a', name: 'A', status: 'done', doneAt: NOW - 5, bucket: 'later' }] });
    Object.assign(task('a'), { status: 'queued', bucket: 'now' });
    stampEdits();
    expect(task('a')).toMatchObject({ reopenedAt: NOW, bucketAt: NOW });
  });
});

test('a wiped calendar leaves no day behind, and none comes back from a device that had not heard', () => {
  start({ cycle: { on: true, consentAt: 1 } });
  S.cycle = { on: true, consentAt: 1, starts: ['2026-06-08'], notes: { '2026-06-09': 'Slow' } };
  stampEdits();
  // Stands for a device that still has the June days and hasn't heard of the wipe.
  const asleep = clone(S);
  later();
  S.cycle = { on: false };
  stampEdits();
  // Searches the whole state, so a day left in the name of a stamp would be found too. The text
  // cut short matches both the 8th and the 9th.
  expect(JSON.stringify(S)).not.toContain('2026-06-0');

  later();
  S.cycle = { on: true, consentAt: Date.now(), starts: ['2026-07-06'] };
  stampEdits();
  asleep.cycle!.notes!['2026-07-05'] = 'Later';
  // Merged both ways round, because the result must not depend on which copy comes first.
  for (const both of [mergeState(S, asleep), mergeState(asleep, S)]) {
    expect(both.cycle?.starts).toEqual(['2026-07-06']);
    expect(JSON.stringify(both)).not.toContain('2026-06-0');
  }
});
