/*
 * Plays challenges through the API on a clock that the tests move by hand. Each test builds its
 * own Trial, publishes a challenge or takes the server's own, lets people join, moves time or
 * saves work, and then reads standing, board or rewards. The order matters: a window's status
 * comes from the clock at the moment of asking, and the first read after a loss uses up its news.
 * Only the revision counter is shared between tests.
 */
import { expect, test } from 'vitest';
import { type Person, settle, Trial } from '../testing.ts';

const at = (iso: string) => Date.parse(iso);
const MIN = 60_000;

/** The clock stands at a moment before anything is published. */
function trialAt(iso: string): Trial {
  const trial = new Trial();
  trial.services.clock.set(at(iso), false);
  return trial;
}
const publish = async (trial: Trial, given: object) =>
  (await trial.ask('POST', '/test/challenges', given)).body['id'] as number;
/**
 * The number of names gives the number of windows: days(3) comes back from standing as three
 * letters.
 */
const days = (n: number) => Array.from({ length: n }, (_, i) => `Day ${i + 1}`);

/**
 * The offset counts minutes east of UTC, so 60 goes with +01:00 and 780 with +13:00.
 */
const join = async (who: Person, id: number, tzName: string, tzMin: number) =>
  (await who.ask('POST', '/api/challenges/join', { id, tzMin, tzName })).body;
/**
 * Folds the windows into one letter each, in order: L locked, A available, M missed, C completed.
 * 'MAL' is a first day lost, a second open and a third still to come.
 */
const standing = async (who: Person, id: number) => {
  const { body } = await who.ask('GET', `/api/challenges/${id}/sessions`);
  const sessions = body['sessions'] as { status: string; unlockAt: string; expiresAt: string }[];
  return { ...body, sessions, says: sessions.map(({ status }) => status[0]).join('') } as Record<
    string,
    unknown
  > & { sessions: typeof sessions; says: string };
};
/**
 * Raised before it is sent, so a save carries a higher revision than the one before it, across
 * tests too.
 */
let rev = 1;
const keep = (who: Person, data: object) =>
  who.ask('PUT', '/api/state', { data, rev: ++rev, deviceId: 'd', force: true });

test('each begins at their own midnight, also where the clocks change', async () => {
  const trial = trialAt('2026-03-28T10:00:00Z');
  const id = await publish(trial, { taskNames: days(3), need: 2 });
  const [berlin, auckland] = [await trial.person(), await trial.person()];
  // In Berlin it is 11:00 on the 28th, so the first midnight to come is that of the 29th. That day
  // opens at +01:00 and is due at +02:00, because the clocks go forward in between.
  expect(await join(berlin, id, 'Europe/Berlin', 60)).toMatchObject({
    startsAt: '2026-03-29T00:00:00+01:00',
    tasks: [{ ord: 1, missed: false, pinned: true, dueAt: '2026-03-29T23:59:00+02:00' }, {}, {}],
  });
  expect((await join(auckland, id, 'Pacific/Auckland', 780))['startsAt']).toBe('2026-03-29T00:00:00+13:00');
  expect((await standing(berlin, id)).says).toBe('LLL');
  // Midnight in Auckland, 13 hours ahead, and only noon in Berlin: the same challenge is open for
  // one and locked for the other.
  trial.services.clock.set(at('2026-03-28T11:00:00Z'), false);
  expect((await standing(auckland, id)).says).toBe('ALL');
  expect((await standing(berlin, id)).says).toBe('LLL');
  // Listening has to begin before the clock reaches Berlin's midnight, or the hint sent at that
  // moment would be missed.
  const page = await trial.listen(berlin.token);
  trial.services.clock.set(at('2026-03-28T23:00:00Z'), false);
  await settle();
  expect(page.heard).toContain('challenges {}');
  expect((await standing(berlin, id)).says).toBe('ALL');
  // The day has 23 hours.
  trial.services.clock.set(at('2026-03-29T22:00:00Z'), false);
  expect((await standing(berlin, id)).says).toBe('MAL');
});

test('a run is lost once, is told once, and comes back with work that was saved late', async () => {
  const trial = trialAt('2026-07-06T00:00:00Z');
  const id = await publish(trial, { taskNames: days(3), need: 3, reward: 40 });
  const ana = await trial.person();
  await join(ana, id, 'UTC', 0);
  expect(await standing(ana, id)).toMatchObject({ says: 'ALL', winnable: true, justMissed: false });
  // Exactly one day: a window is over at its closing instant, not after it. Three are needed and
  // two can still be done, so the run is lost.
  trial.pass(24 * 60 * MIN);
  expect(await standing(ana, id)).toMatchObject({ says: 'MAL', winnable: false, justMissed: true });
  // The same question again with no time passed: the loss still counts as missed, but its news
  // went out with the first answer.
  expect(await standing(ana, id)).toMatchObject({ justMissed: false, missed: 1, missedBeforeJoin: 0 });
  const win = (n: number, more: object) => ({ id: `t${n}`, name: 'x', chWin: `${id}:${n}`, ...more });
  // A session done or the status 'done' completes a window, while minutes spent do not. So day 1
  // turns to C although it was over, day 2 stays A, and the two still required are the two that
  // can be done.
  await keep(ana, { tasks: [win(1, { sessionsDone: 1 }), win(2, { spentMin: 10 })] });
  expect(await standing(ana, id)).toMatchObject({ says: 'CAL', winnable: true, justMissed: false });
  const claim = async () => (await ana.ask('POST', '/api/rewards/claim', {})).body['claimed'];
  expect(await claim()).toEqual([]);
  const rest = [win(2, { status: 'done' }), win(3, { status: 'done' })];
  // Day 3 counts though it hasn't opened yet, as doneIn doesn't look at the time. The last two
  // entries are malformed and must not spoil the save.
  await keep(ana, { tasks: [win(1, { sessionsDone: 1 }), ...rest, null, { chWin: 5 }] });
  expect(await claim()).toEqual([{ kind: `challenge:${id}`, coins: 40 }]);
  // Who leaves and comes back has done what they did, and is not paid again.
  await ana.ask('POST', '/api/challenges/leave', { id });
  await join(ana, id, 'UTC', 0);
  expect((await standing(ana, id)).says).toBe('CCC');
});

test('whoever joins when it is out of reach is told of no loss', async () => {
  const trial = trialAt('2026-07-06T00:00:00Z');
  const id = await publish(trial, { taskNames: days(3) });
  // An hour past the end of day 1, so that window was over before the joining and counts in
  // missedBeforeJoin.
  trial.pass(25 * 60 * MIN);
  const ana = await trial.person();
  await join(ana, id, 'UTC', 0);
  expect(await standing(ana, id)).toMatchObject({ winnable: false, justMissed: false, missedBeforeJoin: 1 });
  // Now 121 hours after the start. For three daily windows endOf gives 4 days and 1 hour, which is
  // 97.
  trial.pass(4 * 24 * 60 * MIN);
  expect(
    (await (await trial.person()).ask('POST', '/api/challenges/join', { id, tzMin: 0 })).body,
  ).toMatchObject({
    code: 'over',
  });
});

test('what everybody did is one sum, without a name or a number of anybody', async () => {
  const trial = trialAt('2026-07-06T00:00:00Z');
  const id = await publish(trial, { pace: 'target', quota: 50, reward: 60 });
  const [ana, bo] = [await trial.person({ username: 'ana' }), await trial.person({ username: 'bo_1' })];
  trial.pass(60 * MIN);
  const score = (who: Person, value: number, v = 2) =>
    who.ask('POST', '/api/challenges/score', { id, score: value, v });
  expect((await score(ana, 25)).status).toBe(404);
  for (const who of [ana, bo]) await join(who, id, '', 0);
  await score(ana, 25);
  // A lower score doesn't replace the 25, and the 99 sent with v 1 isn't taken either.
  await score(ana, 20);
  await score(ana, 99, 1);
  // More than there was time for.
  await score(bo, 1e9);
  const { body } = await ana.ask('GET', `/api/challenges/board?id=${id}`);
  // An hour has passed and the 1e9 counts as 61, so the sum is 86.
  expect(body).toEqual({ board: [], together: { people: 2, total: 25 + 61 } });
  const now = trial.services.clock.now();
  // Only the 45 minutes count: the entry at 1 lies before the start, and 'x' is no entry. That is
  // short of the quota of 50, which the next save meets exactly with 45 + 5.
  await keep(ana, { log: [{ at: now, mins: 45 }, { at: 1, mins: 90 }, 'x'] });
  expect((await ana.ask('GET', '/api/rewards')).body['rewards']).toEqual([]);
  await keep(ana, {
    log: [
      { at: now, mins: 45 },
      { at: now + 1, mins: 5 },
    ],
  });
  expect((await ana.ask('GET', '/api/rewards')).body['rewards']).toEqual([{ kind: `challenge:${id}` }]);
});

test("the server's own are there from the start, in everybody's language, and begin anew", async () => {
  const trial = new Trial({ boards: true });
  const ana = await trial.person({ username: 'ana' });
  const kid = await trial.person({ username: 'kid_1', dob: '2012-01-01' });
  type Shown = {
    id: number;
    title: string;
    pace: string;
    tasks: string[];
    joined: boolean;
    upcoming: boolean;
  };
  const list = async () => (await ana.ask('GET', '/api/challenges')).body['challenges'] as Shown[];
  const first = await list();
  expect(first.map(({ pace, tasks }) => [pace, tasks.length])).toEqual([
    ['daily', 14],
    ['weekly', 4],
    ['pool', 0],
    ['target', 0],
  ]);
  // Catches a text that is empty or still shows its 'v2.' key in place of words.
  expect(first.flatMap(({ title, tasks }) => [title, ...tasks]).filter((s) => !s || /v2\./.test(s))).toEqual(
    [],
  );
  const pool = first[2]!.id;
  for (const who of [ana, kid]) await join(who, pool, 'Europe/Berlin', 120);
  expect((await ana.ask('GET', `/api/challenges/board?id=${pool}`)).body['board']).toEqual([
    { place: 1, name: 'ana', score: 0, me: true },
    { place: 2, name: 'Someone', score: 0, me: false },
  ]);
  // Pool and target end after 14 days and daily after 15 days and an hour, so these three have
  // begun anew. Weekly runs for 29 days and an hour and is still the first one.
  trial.pass(17 * 24 * 60 * MIN);
  const later = await list();
  // The one that ended is shown for a while to whoever was in it.
  expect(later.map(({ pace, joined }) => `${pace} ${joined}`).sort()).toEqual([
    'daily false',
    'pool false',
    'pool true',
    'target false',
    'weekly false',
  ]);
});
