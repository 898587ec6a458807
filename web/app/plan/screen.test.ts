// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { board } from '../base/board.ts';
import { painting } from '../base/once.ts';
import { daysText } from '../base/words.ts';
import { setSess } from '../core/running.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { setTab } from '../frame/tab.ts';
import { planSearch } from './find.ts';
import { planPickCue, planToggleGroup } from './list.ts';
import { cmdkResults } from './palette.ts';
import { renderPlan } from './screen.ts';
import { planSearchInput, planSearchKey } from './search.ts';
import { planPickDay } from './timeline.ts';
import { planCueOf } from './today.ts';
import { planFrom, planWindowGo, planWindowStep, planWindowTyped } from './window.ts';

const main = () => document.getElementById('main') as HTMLElement;
/**
 * Gives back `main` after painting, for the tests that look at its attributes or children.
 */
const draw = () => {
  painting(renderPlan);
  return main();
};
/**
 * Draws before it reads, so a change to `S` shows at the next call without a draw of its own.
 * Elements with no space between them run together, which is why an expected row reads like
 * `21:0007:00Ward10h`: from, to, name, length.
 */
const words = (selector: string) =>
  [...draw().querySelectorAll(selector)].map((el) => el.textContent?.replace(/\s+/g, ' ').trim());
/**
 * An open task of 50 minutes, named by its id. `more` is spread last and so wins over these
 * values.
 */
const task = (id: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: id,
  status: 'queued',
  created: 1,
  len: 50,
  ...more,
});
/**
 * The moment `n` hours before the faked noon: `hours(1)` is 11:00 today, `hours(30)` is 06:00 the
 * day before.
 */
const hours = (n: number) => Date.now() - n * 3_600_000;

beforeEach(() => {
  // Noon on a Tuesday, in local time. Timers stand still as well, until a test moves them on with
  // `advanceTimersByTime`.
  vi.useFakeTimers({ now: new Date('2026-10-20T12:00') });
  document.body.innerHTML = '<main id="main" data-screen="plan"></main><div id="overlays"></div>';
  // One test below counts the keys in here, so leftovers of another would make it fail.
  sessionStorage.clear();
  replaceState(clone(DEFAULTS));
  globalThis.TOLVEK_FLAG = () => true;
  board.renderPlan = renderPlan;
  setTab('plan');
});
// The flag function is a global and the clock is faked for the whole file, so both are given back
// after each test.
afterEach(() => {
  globalThis.TOLVEK_FLAG = undefined;
  vi.useRealTimers();
});

test('a paused session stands with its work, and ends as much later as it was paused', () => {
  S.tasks = [task('Read')];
  const hour = { startTs: hours(2), pausedMs: 0, paused: true, pauseStart: hours(2) + 120_000 };
  setSess({ ...hour, taskId: 'Read', plannedSec: 3000, openEnded: false, cue: null });
  expect(words('.dayline .is-planned')).toEqual(['10:0012:35Read50m']);
  setSess(null);
});

test('a session past its time ends now, and is as long as it has been', () => {
  S.tasks = [task('Read')];
  // Begun at 10:55 with 50 minutes planned, it was due to end at 11:45. Noon is past that, so the
  // row ends at 12:00 and counts 65 minutes.
  const hour = { startTs: hours(1) - 5 * 60_000, pausedMs: 0, paused: false, pauseStart: null };
  setSess({ ...hour, taskId: 'Read', plannedSec: 3000, openEnded: false, cue: null });
  expect(words('.dayline .is-planned')).toEqual(['10:5512:00Read1h 5m']);
  setSess(null);
});

test('a night shift is as long as it is, and the next day has what is left of it', () => {
  // `past` carries the shift 420 minutes beyond midnight, to 07:00. With the three hours from
  // 21:00 that makes ten on Wednesday; Thursday has no entry of its own and shows the seven after
  // midnight.
  S.timetable = [{ id: 'n', name: 'Ward', day: 3, start: '21:00', end: '24:00', past: 420 }];
  // Hides the imported `board` inside this test.
  const board = (day: string) => {
    planPickDay(day);
    return words('.dayboard li');
  };
  expect(board('2026-10-21')).toEqual(['21:0007:00Ward10h']);
  expect(board('2026-10-22')).toEqual(['00:0007:00Ward7h']);
});

test('an exam whose hour nobody said is among what its day holds', () => {
  const exam = task('Maths exam', { kind: 'event', day: '2026-10-22', snoozeUntil: '2026-10-22' });
  S.tasks = [exam, task('Physics exam', { kind: 'event', day: '2026-10-20' })];
  // Today's board may hold other rows, so only those that name an exam are compared. On the 22nd
  // the exam must be the whole board.
  expect(words('.dayboard li').filter((text) => text?.includes('exam'))).toEqual(['Physics exam']);
  planPickDay('2026-10-22');
  expect(words('.dayboard li')).toEqual(['Maths exam']);
});

test('a day whose hours are still being worked out is no empty one', () => {
  S.tasks = [task('Read', { day: '2026-10-22', snoozeUntil: '2026-10-22' })];
  // The placer lays no block and returns every task as unplaced. Read must then be listed with its
  // length but without hours, while the 23rd, which has no work, says that it is empty.
  vi.stubGlobal('TOLVEK_ENGINE', { mark: () => 0, missed: () => true, forgetDays() {} });
  vi.stubGlobal('TOLVEK_PLACE', {
    placeDay: ({ tasks }: { tasks: unknown[] }) => ({ blocks: [], unplaced: tasks }),
  });
  planPickDay('2026-10-22');
  expect(words('.dayboard li')).toEqual(['Read50m']);
  planPickDay('2026-10-23');
  expect(words('.dayboard .fnote')).toEqual(['Nothing on this day.']);
  vi.unstubAllGlobals();
});

// The last two rows settle what counts: an anchor outweighs the hour, so 08:00 with `dinner` is
// dinner, and a number in `at` is no time of day and gives no moment.
test.each([
  ['breakfast', { at: '08:59' }],
  ['midday', { at: '13:59' }],
  ['midday', { at: '14:00' }],
  ['midday', { anchor: 'afternoon' }],
  ['dinner', { at: '17:00' }],
  ['evening', { at: '20:00' }],
  ['dinner', { at: '08:00', anchor: 'dinner' }],
  [null, { at: 1_700_000_000_000 }],
] as const)('its moment is %s', (cue, more) => {
  expect(planCueOf(task('a', more))).toBe(cue);
});

test('the list of today: by kind, by moment, finished work of today among it', () => {
  // Mail was finished at 11:00, so it stays in its group and in the count, without a length. Old
  // was finished yesterday and Next week is put off to the 27th: neither is listed.
  S.tasks = [
    task('Dishes', { anchor: 'dinner', len: 10 }),
    task('Essay', { cat: 'Study' }),
    task('Knitting', { cat: 'Crafts' }),
    task('Mail', { cat: 'Study', status: 'done', doneAt: hours(1) }),
    task('Old', { status: 'done', doneAt: hours(30) }),
    task('Next week', { snoozeUntil: '2026-10-27' }),
  ];
  expect(words('.pgroup')).toEqual([
    'Study2 tasksEssay50mMail',
    'Other1 taskDishes10m',
    'Crafts1 taskKnitting50m',
  ]);
  expect(words('.pcommit')).toEqual(['After dinner: Dishes, 10m']);
  planPickCue('dinner');
  expect(words('.pgroup .row-name')).toEqual(['Dishes']);
  // No task is left at dinner now, so the choice made above no longer narrows the list and all
  // four names are back.
  S.tasks[0]!.anchor = null;
  expect(words('.pgroup .row-name')).toEqual(['Essay', 'Mail', 'Dishes', 'Knitting']);
  // A folded group keeps its place but not its names: Essay and Mail go, the others stay.
  planToggleGroup('Study');
  expect(words('.pgroup .row-name')).toEqual(['Dishes', 'Knitting']);
});

test('a day can be typed: nothing moves before it is whole', () => {
  draw();
  // A year typed digit by digit passes through years such as 2 and 20, which are valid dates too.
  // Even the whole date waits for the timer, so the window still begins today.
  for (const typed of ['0002-11-09', '0020-11-09', '2026-11-09']) planWindowTyped(typed);
  expect(planFrom()).toBe('2026-10-20');
  vi.advanceTimersByTime(1000);
  expect(planFrom()).toBe('2026-11-09');
  // Waiting doesn't help a year that is still incomplete: the window stays at 9 November. An
  // emptied field, below, leads back to today.
  planWindowTyped('0002-12-01');
  vi.advanceTimersByTime(1000);
  expect(planFrom()).toBe('2026-11-09');
  planWindowTyped('');
  vi.advanceTimersByTime(1000);
  expect(planFrom()).toBe('2026-10-20');
});

describe('the fortnight', () => {
  const invitation = 'Nothing is planned yet. Whatever is coming up will stand here.';

  test('is there on the first day, with its search and the way to tell what is coming', () => {
    expect(words('.fortregion :is(.fnote, .btn)')).toEqual(['Change it', invitation]);
    expect(main().querySelector('#plansearch')).toBeTruthy();
    // Classes aren't planned, and are no work.
    S.timetable = [{ id: 'k', name: 'Lab', day: 4, start: '10:00', end: '12:00', kind: 'class' }];
    expect(words('.fortregion .fnote')).toEqual([invitation]);
    // Two tasks of 50 minutes make the 1h 40m; the class above adds nothing to it.
    S.tasks = [task('Essay'), task('Slides', { snoozeUntil: '2026-10-22' })];
    expect(words('.fortregion .region-head .region-aside')).toEqual(['1h 40m']);
  });

  test("today's card stays open", () => {
    S.tasks = [task('Essay')];
    // The selector would catch a fold button as well. Only the name comes back, so today's card
    // has none.
    expect(words('.fort [aria-current] :is(.row-name, button.fold-h)')).toEqual(['Essay']);
  });

  test('moves by two weeks across the change of clocks, and forgets today', () => {
    // Counted in calendar days: 20 October and fourteen give 3 November, even where one of those
    // days has 23 or 25 hours.
    planWindowStep(1);
    expect(planFrom()).toBe('2026-11-03');
    // There is no 30 February, so the window stays where it was.
    planWindowGo('2027-02-30');
    expect(planFrom()).toBe('2026-11-03');
    planWindowStep(-1);
    // A window that begins today is the usual one and leaves no key behind.
    expect(sessionStorage.length).toBe(0);
    expect(daysText('2026-10-20', '2026-11-02', { year: 'numeric' })).toMatch(/^20 Oct\s*-\s*2 Nov 2026$/);
  });

  test('shows what was finished on days that have gone, and open work where it can be done', () => {
    S.tasks = [
      task('Open', { dueAt: '2026-10-12T10:00' }),
      task('Finished', { status: 'done', doneAt: new Date('2026-10-14T10:00').getTime() }),
    ];
    S.timetable = [{ id: 'k', name: 'Lab', day: 4, start: '10:00', end: '12:00', kind: 'class' }];
    planWindowGo('2026-10-08');
    S.flags.openDay = '2026-10-14';
    // Days that end in `clear` are dropped. The Thursday class leaves the 8th and the 15th; the
    // open task was due on the 12th, which has gone, so its 50 minutes stand under today.
    expect(words('.fort > li').filter((line) => !line?.endsWith('clear'))).toEqual([
      expect.stringMatching(/^Thu8 Oct/),
      'Wed14 OctFinished',
      expect.stringMatching(/^Thu15 Oct/),
      expect.stringMatching(/^Today20 Oct ?50m/),
    ]);
  });
});

describe('the search', () => {
  beforeEach(() => {
    // The last two lie either side of the limit for finished work: 13 days ago is found, 15 days
    // ago is not. The third would run to 00:30, and its end is given as 23:59.
    S.tasks = [
      task('École normale', { deadline: '2026-10-21', location: 'Łódź' }),
      task('Exam: maths', { note: 'bring the école card' }),
      task('Maths', { at: '23:30', day: '2026-10-20', len: 60 }),
      task('Old maths', { status: 'done', doneAt: hours(13 * 24) }),
      task('Older maths', { status: 'done', doneAt: hours(15 * 24) }),
    ];
    // 17 February is 120 days ahead and is found, the day after is not. `9:05` comes out as
    // `09:05`, and the `protected` entry is left out.
    S.timetable = [
      { id: 'k', name: 'Maths', date: '2027-02-17', day: 3, start: '9:05', end: '10:00', kind: 'class' },
      { id: 'l', name: 'Maths', date: '2027-02-18', day: 4, start: '09:05', end: '10:00', kind: 'class' },
      { id: 'm', name: 'Maths', date: '2026-10-21', day: 3, start: '09:05', end: '10:00', kind: 'protected' },
    ];
  });
  // An absent day or hour leaves its place blank, so ` - Exam: maths` is a find with neither.
  const found = (query: string) => planSearch(query).map((r) => `${r.day} ${r.at}-${r.end} ${r.name}`);

  // Accents and capitals don't matter and words may come in any order, but `ł` is a letter of its
  // own: `lodz` misses Łódź, `łodz` finds it. Notes and places are searched too.
  test.each([
    ['ecole', ['2026-10-21 - École normale', ' - Exam: maths']],
    ['MATHS exam', [' - Exam: maths']],
    ['lodz', []],
    ['łodz', ['2026-10-21 - École normale']],
    ['  ', []],
    [
      'maths',
      [
        '2026-10-20 23:30-23:59 Maths',
        '2027-02-17 09:05-10:00 Maths',
        '2026-10-07 - Old maths',
        ' - Exam: maths',
      ],
    ],
  ])('%s', (query, rows) => expect(found(query)).toEqual(rows));

  test('takes the screen while something is typed, and gives it back', () => {
    draw();
    planSearchInput(`exam${' '.repeat(90)}x`);
    expect(words('.found .row-name')).toEqual(['Exam: maths']);
    expect(main().hasAttribute('data-searching')).toBe(true);
    planSearchKey(new KeyboardEvent('keydown', { key: 'Escape' }));
    // Drawing writes the markup anew, and the field must have the focus all the same.
    draw();
    expect(main().hasAttribute('data-searching')).toBe(false);
    expect(document.activeElement?.id).toBe('plansearch');
  });
});

test('the command bar: something new first, then what is there, then where to go', () => {
  // Twenty matching tasks could fill all twelve places. The class in the tenth shows that they
  // leave room for other kinds.
  S.tasks = [...Array(20)].map((_, i) => task(`Plan part ${i}`));
  S.timetable = [{ id: 'k', name: 'Planning group', day: 3, start: '10:00', end: '12:00', kind: 'class' }];
  const labels = cmdkResults('plan').map((c) => c.label);
  expect([labels.length, labels[0], labels[2], labels[9]]).toEqual([
    12,
    'Add “plan”',
    'Start Plan part 0',
    'Planning group, Wed 21 Oct',
  ]);
  expect(cmdkResults('').map((c) => c.label)[1]).toBe('Plan');
});
