// @vitest-environment happy-dom
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { runUndo } from '../tasks/undo.ts';
import { openRoutineSteps, saveRoutineSteps } from './edit.ts';
import { dedupeCoreRoutines, mealsMissing, restoreMeals, seedMeals } from './meals.ts';
import { delRoutine, setRoutineTime } from './records.ts';
import { nextRoutineStep, openRoutine } from './run.ts';
import { addTemplateRoutine, makeStepRoutine, openRoutineSheet, rtPick } from './sheet.ts';
import { localSplit } from './split.ts';
import { routineAt, routineSteps } from './steps.ts';
import { routinesToday, tickRoutine } from './today.ts';

/**
 * Pushes straight into the list and goes round addRoutine, so a field that isn't given is absent,
 * not null or 0. The id doubles as the name unless `more` brings one.
 */
const routine = (id: string, more: object = {}) => {
  S.routines.push({ id, name: id, ...more });
  return S.routines.at(-1)!;
};

beforeEach(() => {
  // Months count from 0, so this is 6 July 2026 at nine local time, and today reads '2026-07-06'.
  // Date.now and timers stand still until a test moves them.
  vi.useFakeTimers({ now: new Date(2026, 6, 6, 9) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  // A copy, as the tests push into S.routines and would otherwise carry their routines over into
  // the defaults of the next one.
  replaceState(clone(DEFAULTS));
  markClean();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('meals come once, a removed one stays away, and asking brings it back', () => {
  seedMeals();
  expect(S.routines.map((r) => [r.name, r.anchor, r.order, r.at, r.remind])).toEqual([
    ['Breakfast', 'breakfast', 0, '08:00', false],
    ['Lunch', 'midday', 1, '13:00', false],
    ['Dinner', 'dinner', 2, '19:00', false],
  ]);
  const lunch = S.routines[1]!;
  delRoutine(lunch.id);
  // Two entries: delRoutine itself adds the key made from the name, which holds off any seeded
  // lunch, and the routine's own id stands beside it.
  expect(S.routinesGone.map((gone) => gone.id).sort()).toEqual(['core:lunch', lunch.id].sort());
  seedMeals();
  expect([S.routines.length, mealsMissing()]).toEqual([2, true]);

  expect(restoreMeals(true)).toBe(1);
  expect(restoreMeals(true)).toBe(0);
  // Asking lifts only the key of the name. The old id stays gone, which is why the lunch that
  // returns has to come under a new one.
  expect(S.routinesGone.map((gone) => gone.id)).toEqual([lunch.id]);
  expect(S.routines.find((r) => r.name === 'Lunch')?.id).not.toBe(lunch.id);
});

test('a routine of a meal’s name is that meal', () => {
  // No meal stands in the list yet, so this one is taken as the lunch: it keeps its id and its
  // 12:10 and becomes core, and no second lunch is added.
  routine('mine', { name: 'Lunch', at: '12:10' });
  restoreMeals(true);
  expect(S.routines.filter((r) => r.name === 'Lunch')).toMatchObject([
    { id: 'mine', at: '12:10', core: true },
  ]);
});

test('a breakfast of one’s own is a routine beside the meal, and takes no meal along', () => {
  restoreMeals(true);
  // Here the core breakfast is already there, so the same name stays an ordinary routine.
  // routinesToday lists it and leaves the three meals out.
  routine('mine', { name: 'Breakfast' });
  expect(routinesToday().map((r) => r.id)).toEqual(['mine']);
  delRoutine('mine');
  // delRoutine writes the key of a name only for a core routine. Without that check, 'mine' would
  // leave the key of breakfast behind and keep the real meal away.
  expect([S.routines.length, S.routinesGone]).toEqual([3, []]);
});

test('the breakfasts of three devices become the one that was had last', () => {
  const days = ['2026-05-01', null, '2026-05-03'];
  for (const [i, lastDone] of days.entries())
    routine(`${i}`, { name: 'Breakfast', core: true, lastDone, count: [4, 9, 2][i], remind: i === 0 });
  expect(dedupeCoreRoutines()).toBe(2);
  // The one kept is '2', done last on 3 May. Its count becomes the highest of 4, 9 and 2, not
  // their sum, and a reminder set on any of them lives on.
  expect(S.routines).toMatchObject([{ id: '2', count: 9, remind: true }]);
  expect(dedupeCoreRoutines()).toBe(0);
});

test('a removed routine comes back to its place, and to stay', () => {
  for (const id of ['a', 'b', 'c']) routine(id);
  // 'b' is not core, so delRoutine adds no entry for it by itself, yet one is expected. Marking
  // the state clean once 'b' is in it makes the difference from the breakfast above, which left
  // none.
  markClean();
  delRoutine('b');
  expect(S.routinesGone.map((gone) => gone.id)).toEqual(['b']);
  runUndo();
  expect(S.routines.map((r) => r.id)).toEqual(['a', 'b', 'c']);
  expect(S.routinesGone).toEqual([]);
  expect(S.routines[1]?.backAt).toBeGreaterThan(0);
});

test('a clock time brings its part of the day; without one nothing reminds', () => {
  const r = routine('a', { anchor: 'breakfast', at: '08:00', remind: true });
  setRoutineTime('a', '20:00');
  expect(r).toMatchObject({ at: '20:00', anchor: 'evening', remind: true });
  // No valid time, so it is taken as none: `at` is emptied and the reminder goes with it, while
  // the part of the day stays what 20:00 had made it.
  setRoutineTime('a', '25:00');
  expect(r).toMatchObject({ at: null, anchor: 'evening', remind: false });
});

test('the day’s routines go by part of the day, then by clock time, then by their own order', () => {
  restoreMeals(true);
  routine('late', { anchor: 'evening', at: '20:15' });
  routine('vague', { anchor: 'morning', order: 5 });
  routine('first', { anchor: 'morning', order: 0 });
  routine('timed', { anchor: 'morning', at: '09:45', order: 9 });
  routine('dishes', { anchor: 'dinner' });
  // 'timed' has order 9 and still leads the morning, as a clock time goes before `order`. 'first'
  // and 'vague' have no time and fall back on 0 and 5. The meals are not in this list.
  expect(routinesToday().map((r) => r.id)).toEqual(['timed', 'first', 'vague', 'dishes', 'late']);
});

test('a tick counts and pays once a day', () => {
  const r = routine('a', { cat: 'Fitness' });
  tickRoutine('a');
  tickRoutine('a');
  // The second tick of the same day changes nothing: still 1 on the count, 4 coins and 10 for
  // Fitness.
  expect([r.lastDone, r.count, S.coins, S.memory.byCat]).toEqual(['2026-07-06', 1, 4, { Fitness: 10 }]);
});

// Words before a colon give the name, commas and dashes included; without them the first step
// lends its own. The colon in 7:30 and the dot in 1.5 part nothing. A text with a single thing in
// it gives null.
test.each([
  ['Morning: coffee, shower, teeth', 'Morning', ['Coffee', 'Shower', 'Teeth']],
  ['coffee then shower', 'Coffee', ['Coffee', 'Shower']],
  ['Morning, first thing: coffee, shower', 'Morning, first thing', ['Coffee', 'Shower']],
  ['1. Shoes on 2. Out of the door', 'Shoes on', ['Shoes on', 'Out of the door']],
  ['- coffee\n- shower', 'Coffee', ['Coffee', 'Shower']],
  ['Desk\n- cups out\n- wipe', 'Desk', ['Cups out', 'Wipe']],
  ['Before bed - weekdays: teeth; lights', 'Before bed - weekdays', ['Teeth', 'Lights']],
  ['get dressed, check e-mail, out', 'Get dressed', ['Get dressed', 'Check e-mail', 'Out']],
  [
    'At 7:30 up, 20 squats and then 1.5 l of water',
    'At 7:30 up',
    ['At 7:30 up', '20 squats', '1.5 l of water'],
  ],
  ['clean the whole flat', null, null],
  ['  ', null, null],
])('what is written finds its steps: %s', (text, name, steps) => {
  expect(localSplit(text)).toEqual(name && { name, steps });
});

test('every guided routine ends with tidying up, once', () => {
  // Drops the first step, so the expected lists show only the end, where the tidying step is added
  // or not.
  const last = (steps: string[], tpl?: string) => routineSteps({ steps, ...(tpl && { tpl }) }).slice(1);
  expect(last(['a', 'b', ' '])).toEqual(['b', 'Put it away']);
  expect(last(['a', 'Put the rest where it lives'])).toEqual(['Put the rest where it lives']);
  expect(last(['a', 'Alles aufräumen'], 'rt_desk')).toEqual(['Alles aufräumen']);
  expect(last(['a', 'Lights down'], 'rt_evening')).toEqual(['Lights down', 'Put it away']);
  // Nothing but blanks gives no steps at all, not a lone tidying step. Such a routine stays one to
  // tick.
  expect(routineSteps({ steps: [''] })).toEqual([]);
});

/** The selector by which a focused button is found again after a repaint is one that happy-dom can't read. */
function opened(id: string): void {
  openRoutine(id);
  (document.activeElement as HTMLElement | null)?.blur();
}

test('step by step: a doubled tap is one, and the last step finishes it', () => {
  // The progress is yesterday's, so the routine starts again at its first step although stepAt
  // says 2.
  const r = routine('a', { steps: ['Cups out', 'Wipe'], coins: 6, stepDay: '2026-07-05', stepAt: 2 });
  opened('a');
  const shown = () => document.querySelector('#rosheet h2')?.textContent;
  expect(shown()).toBe('Cups out');
  nextRoutineStep('a', 0);
  // The clock hasn't moved since the tap before, so this one falls within NEXT_MS and is dropped,
  // even though it names the right step.
  nextRoutineStep('a', 1);
  expect([shown(), routineAt(r)]).toEqual(['Wipe', 1]);
  vi.advanceTimersByTime(600);
  // Late enough to count, but it comes from the button of step 0 while the routine stands at 1. It
  // only draws the step again.
  nextRoutineStep('a', 0);
  expect(routineAt(r)).toBe(1);
  // Two steps are written and the tidying one makes three. Pressing at 1 and 2 brings stepAt to 3,
  // past the last, which closes the sheet and ticks the routine.
  for (const i of [1, 2]) {
    vi.advanceTimersByTime(600);
    nextRoutineStep('a', i);
  }
  expect([r.lastDone, S.coins, document.querySelector('#rosheet.show')]).toEqual(['2026-07-06', 6, null]);
  // Done today, so opening it neither draws the sheet nor pays again.
  openRoutine('a');
  expect(S.coins).toBe(6);
});

test('an evening that runs past midnight is finished as that evening', () => {
  const r = routine('a', { steps: ['Phone away', 'Put it away'] });
  // The time of the last tap lives in the module and isn't reset between tests, so the clock here
  // must be later than in the test before. This one leaves it at 00:02 on 7 July: a later test
  // that taps Next at nine on the 6th would have its taps dropped.
  vi.setSystemTime(new Date(2026, 6, 6, 23, 59));
  opened('a');
  nextRoutineStep('a', 0);
  vi.setSystemTime(new Date(2026, 6, 7, 0, 2));
  nextRoutineStep('a', 1);
  // The day was fixed when the routine was opened at 23:59. Both the stored progress and the tick
  // go by it, not by the clock.
  expect([r.lastDone, r.count]).toEqual(['2026-07-06', 1]);
});

const write = (text: string) => {
  const box = document.querySelector<HTMLTextAreaElement>('#rttext');
  if (box) box.value = text;
};

test('a written routine becomes steps; without any a model is asked, and nothing is made up', async () => {
  const answers = [
    { status: 404, body: { error: 'no' } },
    { status: 200, body: { name: 'Flat', steps: [...'abcdefghijkl'] } },
  ];
  const asked = vi.fn(async () => {
    const { status, body } = answers.shift()!;
    return new Response(JSON.stringify(body), { status });
  });
  vi.stubGlobal('fetch', asked);
  openRoutineSheet();
  // Three characters, one short of what makeStepRoutine reads, so no routine comes of it.
  write('abc');
  await makeStepRoutine();
  write('Morning: coffee, shower, teeth');
  await makeStepRoutine();
  expect(asked).not.toHaveBeenCalled();
  expect(S.routines).toMatchObject([
    {
      name: 'Morning',
      anchor: 'morning',
      coins: 6,
      custom: true,
      steps: ['Coffee', 'Shower', 'Teeth', 'Put it away'],
    },
  ]);
  // Nothing to part it by, and the model isn't there yet: no request goes out and no routine is
  // added.
  write('clean the whole flat');
  await makeStepRoutine();
  expect(asked).not.toHaveBeenCalled();
  vi.stubGlobal('TOLVEK_MODEL', true);
  localStorage.setItem('tolvek.token', 'x');
  await makeStepRoutine();
  expect(S.routines).toHaveLength(1);
  // The failed request before left the text in its box, so the same words are sent again without
  // being written anew.
  await makeStepRoutine();
  expect(S.routines[1]).toMatchObject({ name: 'Flat', coins: 12 });
  // Of twelve steps answered nine are kept, and the tidying step makes ten. The coins go by the
  // nine: 3 + 9 = 12.
  expect(S.routines[1]?.steps).toHaveLength(10);
});

test('a routine is for the morning until another part of the day is chosen', async () => {
  openRoutineSheet();
  write('Evening walk: shoes, keys');
  await makeStepRoutine();
  rtPick('dinner');
  write('Dishes: wash, dry');
  await makeStepRoutine();
  // The word 'Evening' in the text has no say. Only the chosen chip counts, and it stays chosen
  // from one routine to the next while the sheet is open.
  expect(S.routines.map((r) => r.anchor)).toEqual(['morning', 'dinner']);
});

test('a ready-made routine is added once', () => {
  openRoutineSheet();
  const offered = () => document.querySelectorAll('.rt-tpl').length;
  expect(offered()).toBe(8);
  addTemplateRoutine('rt_shower');
  addTemplateRoutine('rt_shower');
  addTemplateRoutine('rt_nothing');
  // The second press is refused as already held, and an unknown id does nothing. The shower leaves
  // the offer, so 8 becomes 7.
  expect([S.routines.map((r) => r.name), offered()]).toEqual([['Shower'], 7]);
});

test('the steps of a routine can be put right, and nobody is done by that', () => {
  const r = routine('Desk', {
    steps: ['Clear', 'Wipe', 'Put it away'],
    stepAt: 2,
    stepDay: '2026-07-06',
    coins: 5,
  });
  const say = (text: string) => {
    openRoutineSteps('Desk');
    document.querySelector<HTMLTextAreaElement>('#rtsteps')!.value = text;
    saveRoutineSteps('Desk');
    vi.advanceTimersByTime(500);
  };
  say(' \n');
  // A text of blanks only is no wish to have no steps: the old three stay.
  expect(r.steps).toHaveLength(3);
  say('Clear it all\n\n Bin ');
  // It stood at 2 of three steps. With two left, 2 would be past the end and count as finished, so
  // it is held at 1, the last one. The coins stay 5.
  expect([r.steps, routineSteps(r), routineAt(r), r.coins]).toEqual([
    ['Clear it all', 'Bin'],
    ['Clear it all', 'Bin'],
    1,
    5,
  ]);
});
