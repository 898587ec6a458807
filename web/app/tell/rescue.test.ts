// @vitest-environment happy-dom
import '../../lib/config.ts';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import type { TaskRecord } from '../core/task.ts';
import { rescueBannerHTML, rescueState } from './rescue-card.ts';
import { rescueSeed } from './rescue-seed.ts';

// At 23:30 on the 17th, midnight opening the 19th is 24.5 hours off and the 20th 48.5, so the two
// dates fall on either side of the 48-hour limit.
beforeEach(() => {
  // Late in the evening: two calendar days are near at any hour.
  vi.useFakeTimers({ now: new Date('2026-11-17T23:30') });
  // The cases write to `S.tasks`, so each starts from its own copy and `DEFAULTS` stays as it was.
  replaceState(clone(DEFAULTS));
});
afterEach(() => vi.useRealTimers());

test.each<[string, boolean | null, string, Partial<TaskRecord>]>([
  ['the day after tomorrow', true, '2026-11-19', {}],
  ['in three days', false, '2026-11-20', {}],
  ['today, with all of it done', false, '2026-11-17', { blockMin: 60, todayMin: 60, todayDay: '2026-11-17' }],
  ['tomorrow, but it can give', null, '2026-11-18', { deadlineSoft: true }],
])('a deadline %s', (_, due, deadline, more) => {
  S.tasks = [{ id: 'a', name: 'Maths: part 2', status: 'queued', created: 1, len: 50, deadline, ...more }];
  // False means a deadline that isn't pressing; null means `rescueState` gave nothing, as for a
  // soft one.
  expect(rescueState()?.due ?? null).toBe(due);
  if (due) expect(rescueBannerHTML()).toContain('Maths is due on Thursday.');
  else expect(rescueBannerHTML()).toBe('');
});

test('an appointment hides no work that is due after it', () => {
  const task = (id: string, deadline: string, more = {}) => ({
    id,
    name: id,
    created: 1,
    len: 50,
    deadline,
    ...more,
  });
  S.tasks = [
    task('Dentist', '2026-11-18', { kind: 'event', at: '15:00', day: '2026-11-18' }),
    task('Essay', '2026-11-19'),
  ].map((each) => ({ ...each, status: 'queued' }));
  // The appointment comes a day sooner, yet the essay is named, with its one 50-minute length
  // owed.
  expect(rescueState()).toMatchObject({ name: 'Essay', owed: 50 });
  S.tasks.pop();
  expect(rescueState()).toBeNull();
});

test('the banner is marked as said where the card below it names the same work', () => {
  const due: TaskRecord = {
    id: 'a',
    name: 'Sketches',
    status: 'queued',
    created: 1,
    len: 50,
    deadline: '2026-11-19',
  };
  S.tasks = [due];
  expect(rescueBannerHTML()).toContain('data-said');
  // Without a deadline Post can't become the nearest one, but its earlier `created` puts it next
  // in the queue, so the card below no longer speaks of Sketches.
  S.tasks.push({ ...due, id: 'b', name: 'Post', deadline: null, created: 0 });
  expect(rescueBannerHTML()).toContain('Sketches');
  expect(rescueBannerHTML()).not.toContain('data-said');
});

// The name may have 1 to 120 characters, and outer spaces are trimmed. The row ending in "first"
// fails because the closing full stop is missing.
test.each([
  [true, '  Plan the hours I have left today. '],
  [true, 'Plan the hours I have left, with Maths first.'],
  [true, `Plan the hours I have left, with ${'x'.repeat(120)} first.`],
  [false, `Plan the hours I have left, with ${'x'.repeat(121)} first.`],
  [false, 'Plan the hours I have left, with  first'],
  [false, ''],
])('its own sentence is recognised: %s, %s', (is, text) => {
  expect(rescueSeed(text)).toBe(is);
});

// Five sessions of 50 minutes make 250; with 30 left today, 220 are short. After the day's end the
// whole 50 is missing.
test.each<[string, number, Partial<TaskRecord>, string]>([
  ['half an hour before the day ends', 220, { sessionsLeft: 5 }, '21:30'],
  ['once it is over', 50, {}, '23:30'],
  ['in the afternoon', 0, {}, '15:00'],
])('what is due tomorrow has the rest of today: %s', (_, shortMin, more, time) => {
  // Replaces the 23:30 set before each case.
  vi.setSystemTime(new Date(`2026-11-17T${time}`));
  S.tasks = [
    { id: 'a', name: 'Essay', status: 'queued', created: 1, len: 50, deadline: '2026-11-18', ...more },
  ];
  expect(rescueState()).toMatchObject({ fits: !shortMin, shortMin });
});
