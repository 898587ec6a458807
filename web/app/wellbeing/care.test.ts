// @vitest-environment happy-dom
import { buddyPlanFrom, type PlanRecord, setPlans } from '../core/plans.ts';
import '../../lib/i18n.ts';
import '../../locales/en/index.ts';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { zhm } from '../base/clock.ts';
import { HEALTH_V } from '../core/health.ts';
import { setSess } from '../core/running.ts';
import { markClean } from '../core/stamps.ts';
import { clone, DEFAULTS, replaceState, S } from '../core/state.ts';
import { restoreMeals } from '../routines/meals.ts';
import { routinesToday } from '../routines/today.ts';
import { commitmentsOn } from '../tasks/edges.ts';
import { runUndo } from '../tasks/undo.ts';
import { careItems, refillItem } from './care-notes.ts';
import { healthNo } from './consent.ts';
import { healthAgree, healthFieldHTML, healthWithdraw } from './consent-answer.ts';
import { bedDue, bedMore, bedWrap, energyAnswer } from './evening.ts';
import { wellbeingBannerHTML } from './line.ts';
import { deleteWbLog, setWbLog, wbLogHTML, wbLogLine, wbLogSnap } from './log.ts';
import {
  mealClash,
  mealEaten,
  mealLater,
  mealMove,
  mealRemindAt,
  mealSkip,
  setMealLink,
  wbHoldHTML,
} from './meals.ts';
import { moveMark } from './move.ts';
import { setWb } from './pane.ts';
import { morningSave, sleepLater, sleepNow, sleepUpNow } from './sleep.ts';

/**
 * Months count from 0, so 6 is July. Day 6 is a Monday, which the timetable entries below rely on.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2026, 6, day, hour, minute).getTime();
/**
 * The day comes last because most calls stay on the 6th.
 */
const now = (hour: number, minute = 0, day = 6) => vi.setSystemTime(at(day, hour, minute));
/** The card on Now. */
const card = () => {
  // Drawn anew at each call, so the answer follows the state and the fake clock of that moment.
  // The card stays in the page, where a test can fill in its fields. Without a card the result is
  // undefined.
  document.getElementById('main')!.innerHTML = wellbeingBannerHTML();
  return document.querySelector<HTMLElement>('#main [data-wb]')?.dataset['wb'];
};
const care = (more: object = {}) => {
  // Replaces the whole record: a second call in the same test loses what the first one passed in,
  // unless it is given again.
  S.wellbeing = { mode: 'balanced', bedtime: '23:00', wake: '07:00', askWake: false, ...more };
  // Written straight into the state, so no sheet opens. With `sent` true there is no answer left
  // to tell the server.
  S.healthConsent = { granted: true, v: HEALTH_V, at: 1, sent: true };
};
/**
 * Throws if there is no routine of that name. The meals are there because `beforeEach` restores
 * them.
 */
const mealId = (name: string) => S.routines.find((r) => r.name === name)!.id;

beforeEach(() => {
  // Each test starts at 10:00 on 6 July unless it moves the clock itself.
  vi.useFakeTimers({ now: at(6, 10) });
  document.body.innerHTML = '<div id="app"><main id="main"></main></div><div id="overlays"></div>';
  localStorage.clear();
  // A clone, since the tests write straight into S and push onto its lists.
  replaceState(clone(DEFAULTS));
  // Answers true for any flag but demo. With demo on, the consent field wouldn't show an agreement
  // as given.
  globalThis.TOLVEK_FLAG = (flag) => flag !== 'demo';
  restoreMeals(true);
});
afterEach(() => {
  // Neither a running session nor the fake clock may reach the next test.
  setSess(null);
  vi.useRealTimers();
});

test('nothing is kept before it was agreed to, and what was chosen then goes on', () => {
  // Without an agreement the choice is held back as the next step, and the sheet opens instead.
  setWb('mode', 'balanced');
  expect([S.wellbeing?.mode, document.querySelectorAll('#healthsheet')]).toMatchObject([
    undefined,
    { length: 1 },
  ]);
  // Not now also forgets the held step, so balanced must not turn up later.
  healthNo();
  vi.advanceTimersByTime(500);
  setWb('mode', 'priority');
  // The agreement is stored before the held step runs, so the second choice, priority, now passes
  // the gate and is kept.
  healthAgree();
  expect([S.wellbeing?.mode, S.healthConsent?.granted]).toEqual(['priority', true]);
  // An agreement to another version of the wording doesn't count. As wellbeing is already in use,
  // the card that asks to read it again appears.
  S.healthConsent = { granted: true, v: '2026-10-01', at: 1, sent: true };
  setWb('askWake', false);
  expect(card()).toBe('health');
});

test('taking it back deletes what was kept of the body, and no time or length that was set', () => {
  // These are settings, not notes about the body, so they have to outlast the withdrawal. Only the
  // mode falls back to standard.
  const set = { bedtime: '22:30', wake: '06:30', mealWin: { Lunch: 45 }, water: { on: true, every: 3 } };
  care({ ...set, mode: 'priority' });
  Object.assign(S, {
    energy: { at: 1, level: 'low' },
    days: [{ date: '2026-07-05', wokeAt: 1, sleptAt: 2 }],
    wbAsk: { late: '2026-07-05' },
    meds: [{ id: 'm', name: 'Iron' }],
    medRefillSeen: { m: '2026-07-05' },
    moveDone: { '2026-07-06': true },
    hours: { start: '09:00', end: '20:00' },
  });
  markClean();
  // Gives Breakfast a count and a last time, so that the check further down can see both being
  // reset.
  mealEaten(mealId('Breakfast'));
  healthWithdraw();
  expect(S).toMatchObject({
    wellbeing: { ...set, mode: 'standard' },
    energy: null,
    healthConsent: { granted: false, sent: false },
    hours: { start: '09:00' },
  });
  for (const part of ['days', 'wbAsk', 'meds', 'medsGone', 'medRefillSeen', 'moveDone'] as const)
    expect(Object.keys(S[part] ?? { missing: 1 }), part).toEqual([]);
  // The meal itself stays as a routine; only its record of having been eaten goes.
  expect(S.routines.map((r) => [r.name, r.lastDone, r.count])).toContainEqual(['Breakfast', null, 0]);
  expect(card()).toBeUndefined();
});

test('Privacy says what is kept of a day that follows waking hours', () => {
  const said = () => {
    document.body.innerHTML = healthFieldHTML();
    return document.body.textContent;
  };
  expect(said()).toContain('None is kept.');
  // The same field picks another text here, because following waking hours keeps times even
  // without an agreement.
  S.window = 'awake';
  expect(said()).toContain('When you wake up and fall asleep is kept');
});

// Lunch is at 13:00, and both ends count: at 17:00 it is still asked about, a minute later no
// more.
test.each([
  [12, 59, undefined],
  [13, 0, 'meal'],
  [17, 0, 'meal'],
  [17, 1, undefined],
])('lunch is asked about from its time on, for four hours: %i:%i', (hour, minute, shown) => {
  care();
  // With Breakfast answered, a meal card can only be about Lunch.
  mealSkip(mealId('Breakfast'));
  now(hour, minute);
  expect(card()).toBe(shown);
});

test('a meal had, skipped or put off is not asked about; without wellbeing none is', () => {
  care();
  now(8, 10);
  // Put off at 08:10, the card goes at once and is back by 08:55, 45 minutes later.
  mealLater(mealId('Breakfast'));
  expect(card()).toBeUndefined();
  now(8, 55);
  expect(card()).toBe('meal');
  mealEaten(mealId('Breakfast'));
  // A second press on the same day must not count again: the count stays at 1, and no coins are
  // given.
  mealEaten(mealId('Breakfast'));
  expect([card(), S.routines[0]?.count, S.coins]).toEqual([undefined, 1, 0]);
  now(13, 10);
  // Lunch would be due at 13:10, so it is the empty wellbeing record that keeps the card away.
  S.wellbeing = {};
  expect(card()).toBeUndefined();
});

test('when they come first, meals keep their time in the day and hold Now', () => {
  care({ mode: 'priority', mealWin: { Lunch: 45 } });
  now(13, 10);
  // Minutes since midnight: 13:00 is 780, and Lunch with its own length of 45 ends at 825. The
  // other two last 30 minutes.
  expect(commitmentsOn().map((c) => [c.name, c.from, c.to])).toEqual([
    ['Breakfast', 480, 510],
    ['Lunch', 780, 825],
    ['Dinner', 1140, 1170],
  ]);
  mealSkip(mealId('Breakfast'));
  // While a meal holds Now, the hold speaks for it and no card is drawn beside it.
  expect([wbHoldHTML().includes('13:00 to 13:45'), card()]).toEqual([true, undefined]);
  mealEaten(mealId('Lunch'));
  expect([wbHoldHTML(), commitmentsOn().length]).toEqual(['', 2]);
  // Undoing has to bring back the hold and take the count down together, or the meal would count
  // as eaten while still being held.
  runUndo();
  expect([wbHoldHTML().includes('Lunch'), S.routines.find((r) => r.name === 'Lunch')?.count ?? 0]).toEqual([
    true,
    0,
  ]);
});

test('a class over lunch offers the next free half hour, for today', () => {
  care({ mode: 'priority' });
  now(11);
  // Day 1 is Monday, the day of the fake clock. The lecture covers all of Lunch from 13:00, and
  // the first free time after it is 13:45, or 825.
  S.timetable.push({ id: 'k', name: 'Lecture', day: 1, start: '12:30', end: '13:45', kind: 'class' });
  expect(mealClash()).toMatchObject({ r: { name: 'Lunch' }, with: { name: 'Lecture' }, slot: 825 });
  expect(card()).toBe('clash');
  mealMove(mealId('Lunch'), '13:45');
  expect([mealClash(), commitmentsOn().find((c) => c.name === 'Lunch')?.from]).toEqual([null, 825]);
  // A week later, again a Monday with the same lecture, Lunch is back at 780: the move held for
  // one day only.
  expect(commitmentsOn('2026-07-13').find((c) => c.name === 'Lunch')?.from).toBe(780);
});

test('a routine of one’s own can stand for a meal, and is one then', () => {
  S.routines.push({ id: 'own', name: 'Soup', at: '12:15', anchor: 'midday' });
  // The three meals are routines too, yet they aren't listed here; only the added one is.
  expect(routinesToday().map((r) => r.id)).toEqual(['own']);
  care({ mode: 'priority' });
  setMealLink('Lunch', 'own');
  // Once linked it leaves the list of routines and takes the place of Lunch, second among the
  // commitments.
  expect([routinesToday(), commitmentsOn()[1]?.name]).toEqual([[], 'Soup']);
  setMealLink('Lunch', '');
  expect(commitmentsOn()[1]?.name).toBe('Lunch');
});

test('bedtime is said once a night, before it and, with open work, after it', () => {
  care();
  // Moves the clock and asks. The calls in one array run from left to right, and 22:20 can follow
  // 23:30.
  const due = (hour: number, minute = 0) => {
    now(hour, minute);
    return bedDue();
  };
  // With bedtime at 23:00 the card starts at 22:15, 45 minutes before. From 23:00 on it needs open
  // work, and there is none yet.
  expect([due(22, 14), due(22, 15), due(23, 0), due(23, 30)]).toEqual([false, true, false, false]);
  S.tasks.push({ id: 'a', name: 'Essay', status: 'queued', created: 1 });
  // Now there is an open task, so 23:30 counts as well. Asking alone uses nothing up: 22:20 is
  // still due afterwards.
  expect([due(23, 30), due(22, 20)]).toEqual([true, true]);
  // Pressed at 22:20, it gives half an hour: quiet at 22:49, due again at 22:50.
  bedMore();
  expect([due(22, 49), due(22, 50)]).toEqual([false, true]);
  // Ends the evening and moves the open task to the next day, the 7th.
  bedWrap();
  expect([bedDue(), S.tasks[0]?.snoozeUntil]).toEqual([false, '2026-07-07']);
  // After midnight the new day keeps its work.
  vi.setSystemTime(at(8, 0, 30));
  expect(bedDue()).toBe(true);
  // At 00:30 on the 8th the night still belongs to the 7th, so the task moves to the 8th, the day
  // that has just begun, and not to the 9th.
  bedWrap();
  expect(S.tasks[0]?.snoozeUntil).toBe('2026-07-08');
});

// Each row has the deadlines of its tasks, the day each one is expected to be put off to, and the
// words of the toast. A task due on the 7th stays where it is, while one without a deadline goes
// there.
test.each([
  ['what can wait', [null, '2026-07-07'], ['2026-07-07', undefined], 'What can wait is on Tuesday now.'],
  ['nothing that is due by then', ['2026-07-07'], [undefined], 'There is nothing to move.'],
])('stopping for the night moves %s, and says so', (_, due, days, said) => {
  care();
  now(22, 30);
  S.tasks = due.map((deadline, i) => ({ id: `${i}`, name: 'Essay', status: 'queued', deadline }));
  bedWrap();
  expect(S.tasks.map((task) => task.snoozeUntil)).toEqual(days);
  expect(document.getElementById('toast')?.textContent).toContain(said);
});

test('one card at a time: the next one comes once the first is answered', () => {
  // At 08:30 both Breakfast and the question about energy are open. The meal goes first, and
  // answering it lets the other one through.
  care({ askEnergy: true });
  now(8, 30);
  expect(card()).toBe('meal');
  mealSkip(mealId('Breakfast'));
  expect(card()).toBe('energy');
  energyAnswer('low');
  expect([card(), S.energy?.level]).toEqual([undefined, 'low']);
  setSess({ taskId: 'a' } as never);
});

test('the morning card writes both times, and refuses a night that cannot be', () => {
  care({ askWake: true, askMeal: false });
  now(7, 20);
  expect(card()).toBe('morning');
  const field = (id: string) => document.querySelector<HTMLInputElement>(`#${id}`)!;
  // From 07:10 to 07:20 would be a night of ten minutes. It is refused, and no day is begun.
  field('wbSleptAt').value = '07:10';
  field('wbWokeAt').value = '07:20';
  morningSave();
  expect(S.day).toBeNull();
  // 23:30 lies after the waking time on the clock, so it is taken as the evening before, the 5th.
  // Waking goes to the current day, falling asleep to the last of the past days.
  field('wbSleptAt').value = '23:30';
  morningSave();
  expect([S.day?.wokeAt, S.days?.at(-1)?.sleptAt]).toEqual([at(6, 7, 20), at(5, 23, 30)]);
  expect(card()).toBeUndefined();
});

test('a night in which clocks are changed has the hours that were slept', () => {
  // The zone has to be fixed, as the test needs a night with a clock change. In Berlin clocks go
  // back on 25 October 2026, so 23:00 to 07:00 looks like 8 hours and lasts 9.
  vi.stubEnv('TZ', 'Europe/Berlin');
  care({ askWake: true, askMeal: false });
  vi.setSystemTime(new Date(2026, 9, 25, 7));
  expect([card(), document.getElementById('wbnightdur')?.textContent]).toEqual(['morning', '9h of sleep']);
  morningSave();
  // The start is still 23:00 by the clock on the 24th; the extra hour shows only in the length.
  expect(S.days?.at(-1)?.sleptAt).toBe(new Date(2026, 9, 24, 23).getTime());
  vi.unstubAllEnvs();
});

test('the night card waits an hour twice at most, and brings the morning to who is up', () => {
  care({ askWake: true, askMeal: false, askBed: false });
  // A day that was begun and has no end yet, which is what the night card asks about.
  S.day = { date: '2026-07-06', wokeAt: at(6, 7), sleptAt: null };
  now(23, 10);
  expect(card()).toBe('sleep');
  sleepLater();
  expect(card()).toBeUndefined();
  // 61 minutes after the first delay, and past midnight, the card is back.
  now(0, 11, 7);
  expect(card()).toBe('sleep');
  sleepLater();
  // Nearly two hours after the second delay it stays away: two are the most.
  now(2, 0, 7);
  expect(card()).toBeUndefined();
  // Forgets the delays, so that the other answers can be tried in the same night.
  S.wbAsk = {};
  sleepUpNow();
  expect(card()).toBe('morning');
  S.wbAsk = {};
  sleepNow();
  // Falling asleep is written with the time of the press, 02:00 on the 7th, although the day it
  // closes began on the 6th.
  expect([S.day?.sleptAt, card()]).toEqual([at(7, 2), undefined]);
});

test('moving has its time: offered for three hours, kept free when it comes first, done for the day', () => {
  care({ askMeal: false, move: { on: true, at: '17:30' } });
  // Hides the outer `at` within this test: it sets the clock and gives the card.
  const at = (hour: number, minute: number) => {
    now(hour, minute);
    return card();
  };
  expect([at(17, 29), at(17, 30), at(20, 30), at(20, 31)]).toEqual([undefined, 'move', 'move', undefined]);
  const kept = () =>
    commitmentsOn()
      .filter((c) => c.name === 'Movement')
      .map((c) => [c.from, c.to]);
  // In balanced mode moving is offered but keeps no time free in the day.
  expect(kept()).toEqual([]);
  care({ mode: 'priority', askMeal: false, move: { on: true, at: '23:50' } });
  // 23:50 is 1430. The time kept free stops at midnight, 1440, and doesn't run into the next day.
  expect(kept()).toEqual([[1430, 1440]]);
  moveMark();
  expect([kept(), card()]).toEqual([[], undefined]);
});

/** From half past twelve, with others. */
const agreed = (mins: number) => {
  // Half past twelve in local time, passed on as an ISO string in UTC. The length decides whether
  // the plan reaches past the start of Lunch at 13:00.
  const at = new Date(2026, 6, 7, 12, 30).toISOString();
  setPlans([buddyPlanFrom({ id: 1, state: 'agreed', title: 'Coffee', at, mins }) as PlanRecord]);
};

test('notices of the day: meals, water between waking and bed, and half an hour before bedtime', () => {
  care({ wake: '06:30', bedtime: '22:30', water: { on: true, every: 3 } });
  // A meal with its own reminder isn't told of a second time: 08:00 is missing from the times
  // below.
  S.routines[0]!.remind = true;
  const told = () => careItems('2026-07-07').map((x) => new Date(x.at).toTimeString().slice(0, 5));
  // Grouped by kind, not sorted by time: two meals, then bed at 22:00, then water. Water counts in
  // steps of three hours from waking at 06:30; after 21:30 the next would fall past bedtime.
  expect(told()).toEqual(['13:00', '19:00', '22:00', '09:30', '12:30', '15:30', '18:30', '21:30']);
});

// Lunch is at 13:00, and its reminder moves to the end of what is on then: 12:50 plus 30 minutes
// gives 13:20, and 12:30 plus 55 gives 13:25. The plan of 150 minutes would end at 15:00; for that
// the reminder doesn't wait and stays at 13:00.
test.each<[string, () => unknown, string]>([
  [
    'a class',
    () => S.timetable.push({ id: 'k', name: 'Lecture', day: 2, start: '12:30', end: '13:20' }),
    '13:20',
  ],
  [
    'a task with a clock time',
    () =>
      S.tasks.push({
        id: 'd',
        name: 'Dentist',
        status: 'queued',
        created: 1,
        snoozeUntil: '2026-07-07',
        at: '12:50',
        len: 30,
      }),
    '13:20',
  ],
  ['an agreed plan', () => agreed(55), '13:25'],
  ['nothing that outlasts it', () => agreed(150), '13:00'],
])('the reminder of a meal waits for %s', (_, happens, time) => {
  care();
  happens();
  const at = mealRemindAt(S.routines.find((r) => r.name === 'Lunch')!, '2026-07-07');
  // Cleared before the check, so that a failing row leaves no plan to the next one.
  setPlans([]);
  expect(zhm(at)).toBe(time);
});

test('tablets that run low are told of in the morning, with their note only where that may be', () => {
  care();
  S.meds = [{ id: 'm', name: 'Iron', times: ['08:00'], count: 5, note: 'with food' }];
  // Five tablets at one a day are few enough to be told of. It is 10:00, so the notice is for now,
  // and its body stays empty until names may be shown.
  expect(refillItem()).toMatchObject([{ at: at(6, 10), title: 'A medication is running low', body: '' }]);
  now(11);
  S.medShowName = true;
  // At 11:00 the morning has passed, so the notice is for 10:00 on the next day.
  expect(refillItem()).toMatchObject([{ at: at(7, 10), body: 'with food' }]);
});

test('the diary keeps what today held, says what days have in common, and goes with the agreement', () => {
  care();
  energyAnswer('low');
  // An answer given while the diary is off leaves no trace in it.
  expect(localStorage.getItem('tolvek.wblog.v1')).toBeNull();
  setWbLog(true);
  for (const level of ['low', 'okay', 'high'] as const) energyAnswer(level);
  mealEaten(mealId('Breakfast'));
  moveMark();
  const kept = () => JSON.parse(localStorage.getItem('tolvek.wblog.v1') ?? '{}')['2026-07-06'];
  const before = kept();
  // Drawing it writes nothing.
  wbLogHTML();
  // `before` was read ahead of the drawing; the entry must be the same after it.
  expect([kept(), before.moved]).toEqual([before, true]);
  wbLogSnap();
  expect(kept()).toMatchObject({
    energy: ['low', 'okay', 'high'],
    meals: 1,
    mealsOf: 3,
    breakfast: true,
  });
  // Focus is in minutes: 130 reads as 2h 10m, 115 as 1h 55m.
  const day = (breakfast: boolean, focus: number) => ({ mealsOf: 3, meals: 1, breakfast, focus });
  const days = { a: day(true, 130), b: day(true, 130), c: day(false, 115), d: day(false, 115) };
  expect(wbLogLine(days)).toBe('With breakfast there were 2h 10m of focus on a day, without it 1h 55m.');
  // With 117 on one day the average without breakfast is 116, only 14 minutes below 130. The 15 of
  // the line before were enough to be named; here the plain count of days comes instead.
  expect(wbLogLine({ ...days, d: day(false, 117) })).toBe('Of 4 days, 0 had every meal.');
  expect(wbLogLine({ a: day(true, 1) })).toContain('After a few days');
  // No day with breakfast means nothing to compare, so this too ends in the plain count.
  const unsaid = { mealsOf: 3, meals: 0, breakfast: false, focus: 60 };
  expect(wbLogLine({ a: unsaid, b: unsaid, c: unsaid })).toBe('Of 3 days, 0 had every meal.');
  healthWithdraw();
  expect(localStorage.getItem('tolvek.wblog.v1')).toBeNull();
  healthAgree();
  // The withdrawal also cleared the setting on this device, so agreeing anew doesn't start the
  // diary again.
  wbLogSnap();
  expect(localStorage.getItem('tolvek.wblog.v1')).toBeNull();
});

test('the diary asks first, and stops where a withdrawal arrives, with what it holds', () => {
  setWbLog(true);
  expect(document.querySelector('#healthsheet')).not.toBeNull();
  healthAgree();
  energyAnswer('low');
  const kept = localStorage.getItem('tolvek.wblog.v1');
  // Written by hand, as if it had come from another device: `healthWithdraw` doesn't run, so
  // nothing here deletes the diary. It is dated one past the state's own revision.
  S.healthConsent = { granted: false, v: HEALTH_V, at: S.rev + 1, sent: true };
  energyAnswer('high');
  document.body.innerHTML = wbLogHTML();
  // The entry is unchanged, without the later answer. The page still shows it, says that nothing
  // new is written and offers both keeping one and deleting it.
  expect([localStorage.getItem('tolvek.wblog.v1'), document.body.textContent]).toEqual([
    kept,
    expect.stringMatching(/Little.*Nothing new is written here.*Keep one.*Delete it/),
  ]);
  // Agreeing anew doesn't turn it on again.
  vi.advanceTimersByTime(1000);
  healthAgree();
  energyAnswer('high');
  expect(localStorage.getItem('tolvek.wblog.v1')).toBe(kept);
  deleteWbLog();
  expect(localStorage.getItem('tolvek.wblog.v1')).toBeNull();
});
