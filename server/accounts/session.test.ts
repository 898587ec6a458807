/*
 * Drives the one live session of an account through its routes, with a phone and a laptop acting
 * for the same person. Every test starts from running(), which gives a new person, helpers that
 * post actions, and a listener whose hints show whether the other devices were told. Actions build
 * on what earlier ones left on the server, so the order of calls within a test matters. Moving the
 * trial's clock stands in for the hours that end a session or date a sitting.
 */
import { describe, expect, test } from 'vitest';
import type { Fields } from '../base/fields.ts';
import { settle, Trial } from '../testing.ts';

const HOUR = 3_600_000;
const PHONE = { id: 'phone', label: 'iPhone' };
const LAPTOP = { id: 'laptop', label: 'computer' };

async function running() {
  const trial = new Trial();
  trial.pass(0);
  const startTs = trial.services.clock.now();
  const ana = await trial.person();
  // The session key is left out when none is given. An end without it takes the start of whatever
  // is running, and so ends that.
  const act = async (action: string, device: Fields, session?: Fields) =>
    ana.ask('POST', '/api/session', { action, device, ...(session && { session }) });
  const start = (device: Fields, given: Fields = {}) =>
    act('start', device, {
      taskId: 't1',
      taskName: 'Report',
      plannedSec: 1500,
      startTs,
      openEnded: false,
      ...given,
    });
  const live = async () => (await ana.ask('GET', '/api/session')).body['live'] as Fields | null;
  const { heard } = await trial.listen(ana.token);
  // splice(0) empties the list as it reads it, so each call returns just the hints since the one
  // before. The greeting 'ready {}' is left out because no action causes it.
  const hints = async () => {
    await settle();
    return heard.splice(0).filter((hint) => hint !== 'ready {}');
  };
  return { trial, ana, startTs, act, start, live, hints };
}

describe('the running session', () => {
  test('starts on one device, is joined, paused and left, and ends for everybody', async () => {
    const { startTs, act, start, live, hints } = await running();
    expect(await live()).toBeNull();
    expect(await act('join', LAPTOP)).toMatchObject({ status: 409, body: { code: 'noSession' } });
    const begun = {
      ownerId: 'phone',
      startTs,
      taskId: 't1',
      taskName: 'Report',
      plannedSec: 1500,
      openEnded: false,
      paused: false,
      pausedMs: 0,
      pausedAt: null,
      devices: [PHONE],
    };
    expect((await start(PHONE)).body).toEqual({ live: begun });
    // The same start and task again only joins, and the phone is already in, so the record stays
    // the same and no hint goes out.
    expect((await start(PHONE)).body).toEqual({ live: begun });
    expect(await live()).toEqual(begun);
    await act('join', LAPTOP);
    expect((await act('join', LAPTOP)).body['live']).toMatchObject({ devices: [PHONE, LAPTOP] });
    // Four actions, two hints: the repeated start and the repeated join changed nothing.
    expect(await hints()).toEqual(['session {"deviceId":"phone"}', 'session {"deviceId":"laptop"}']);

    const pause = { paused: true, pausedMs: 0, pausedAt: startTs + 60_000 };
    // A pause of an earlier session changes nothing, and nobody hears of it.
    expect((await act('pause', PHONE, { ...pause, startTs: startTs - 1 })).body['live']).toMatchObject({
      paused: false,
    });
    expect(await hints()).toEqual([]);
    // The laptop does not own the session; a pause asks only for the matching startTs.
    expect((await act('pause', LAPTOP, { ...pause, startTs })).body['live']).toMatchObject(pause);
    await act('pause', LAPTOP, { startTs, paused: false, pausedMs: 5000, pausedAt: null });
    expect(await live()).toMatchObject({ paused: false, pausedMs: 5000, pausedAt: null });

    // The owner leaves: who stays owns it, so that the phone, restarted, does not end it.
    expect((await act('leave', PHONE)).body['live']).toMatchObject({ ownerId: 'laptop', devices: [LAPTOP] });
    expect((await act('leave', PHONE)).body['live']).toMatchObject({ ownerId: 'laptop' });
    // With the last device gone there is nobody left to own the session, so it ends.
    expect((await act('leave', LAPTOP)).body).toEqual({ live: null });
    await start(PHONE, { startTs: startTs + 1 });
    expect((await act('end', LAPTOP)).body).toEqual({ live: null });
    // Clears the hints of the start and the end above, so that the next check sees only the end of
    // nothing.
    await hints();
    expect((await act('end', LAPTOP)).body).toEqual({ live: null });
    expect(await hints()).toEqual([]);
  });

  test('is not ended by a device that means an earlier one, unless that was the same work', async () => {
    const { startTs, act, start, live } = await running();
    await start(PHONE);
    await act('end', LAPTOP, { startTs: startTs - HOUR, taskId: 't0' });
    // A missing taskId does not count as the same work: with another start it leaves the session
    // running.
    await act('end', LAPTOP, { startTs: startTs - HOUR });
    expect(await live()).toMatchObject({ startTs });
    await act('end', LAPTOP, { startTs: startTs - HOUR, taskId: 't1' });
    expect(await live()).toBeNull();
  });

  test('is replaced by a newer one, and each sitting is kept with its end', async () => {
    const { trial, ana, startTs, act, start } = await running();
    await start(PHONE);
    trial.pass(HOUR);
    // Another startTs replaces the session instead of joining it, so the phone is no longer among
    // the devices.
    expect((await start(LAPTOP, { startTs: startTs + HOUR })).body['live']).toMatchObject({
      ownerId: 'laptop',
      devices: [LAPTOP],
    });
    trial.pass(HOUR);
    // The phone is not in this session any more, yet its end counts, because it names no start.
    await act('end', PHONE);
    const at = (hours: number) => new Date(startTs + hours * HOUR).toISOString();
    // A sitting begins at the startTs its device sent and ends by the server's clock. The
    // replacement closed the phone's sitting at hour 1, the same hour at which the laptop's
    // begins.
    expect((await ana.ask('GET', '/api/auth/export')).body['sessions']).toEqual([
      { device: 'phone', start: at(0), end: at(1) },
      { device: 'laptop', start: at(1), end: at(2) },
    ]);
  });

  test('that begins on two devices at once is one', async () => {
    const { act, start } = await running();
    await start(PHONE);
    // Start and task both match, so the laptop joins and the phone stays owner.
    expect((await start(LAPTOP)).body['live']).toMatchObject({ ownerId: 'phone', devices: [PHONE, LAPTOP] });
    expect((await act('leave', PHONE)).body['live']).toMatchObject({ ownerId: 'laptop' });
  });

  // The 14 hours run from the earlier of start and server time. A start a week ahead therefore
  // counts as now, and one a day behind, whose 14 hours would already be over, counts as now too.
  // All three cases end at the same moment.
  test.each([
    ['on time', 0],
    ['by a clock that is a week ahead', 7 * 24 * HOUR],
    ['by a clock that is a day behind', -24 * HOUR],
  ])('is over 14 hours after its start, begun %s', async (_, ahead) => {
    const { trial, startTs, start, live, hints } = await running();
    await start(PHONE, { startTs: startTs + ahead });
    await hints();
    // One second short of 14 hours; the next step lands exactly on the end, which already counts
    // as over.
    trial.pass(14 * HOUR - 1000);
    expect(await live()).not.toBeNull();
    trial.pass(1000);
    expect(await live()).toBeNull();
    // No device ended it, so the hint names none.
    expect(await hints()).toEqual(['session {}']);
  });

  // Each of these throws before anything is stored, which is why no session may be live
  // afterwards.
  test.each<[string, Fields]>([
    ['an unknown action', { action: 'stop', device: PHONE }],
    ['no device', { action: 'end' }],
    ['a start without its instant', { action: 'start', device: PHONE, session: { taskId: 't1' } }],
    ['a task that is a record', { action: 'start', device: PHONE, session: { startTs: 1, taskId: {} } }],
  ])('refuses %s', async (_, body) => {
    const { ana, live } = await running();
    expect((await ana.ask('POST', '/api/session', body)).status).toBe(400);
    expect(await live()).toBeNull();
  });
});
