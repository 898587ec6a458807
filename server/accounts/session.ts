// The focus session that an account runs: at most one, on any number of the person's devices.
import { type Fields, flag, isRecord, maybeText, number, record, text } from '../base/fields.ts';
import { badInput, Refusal } from '../base/refusal.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

const HOUR = 3_600_000;
/** A session that nobody ended is over by then. */
const LONGEST_MS = 14 * HOUR;
const MAX_MS = 8.64e15;

type Device = { id: string; label: string };
type LiveSession = {
  ownerId: string;
  startTs: number;
  /** How far the server's clock was ahead of the one that this start was read from. */
  ahead?: number;
  taskId: string | number | null;
  taskName: string;
  plannedSec: number;
  openEnded: boolean;
  paused: boolean;
  pausedMs: number;
  pausedAt: number | null;
  devices: Device[];
};
type Row = { account: number; record: string };

const maybeNumber = (fields: Fields, name: string): number =>
  fields[name] === undefined || fields[name] === null ? 0 : number(fields, name, 0, MAX_MS);

function taskIn({ taskId }: Fields): LiveSession['taskId'] | undefined {
  if (taskId === undefined || taskId === null || typeof taskId === 'number') return taskId;
  if (typeof taskId === 'string' && taskId.length <= 200) return taskId;
  throw badInput();
}

function started(session: Fields, device: Device): LiveSession {
  return {
    ownerId: device.id,
    startTs: number(session, 'startTs', 1, MAX_MS),
    ...(session['ahead'] != null && { ahead: number(session, 'ahead', -MAX_MS, MAX_MS) }),
    taskId: taskIn(session) ?? null,
    taskName: maybeText(session, 'taskName', 10_000).slice(0, 200),
    plannedSec: maybeNumber(session, 'plannedSec'),
    openEnded: session['openEnded'] === true,
    paused: false,
    pausedMs: 0,
    pausedAt: null,
    devices: [device],
  };
}

const joined = (live: LiveSession, device: Device): LiveSession =>
  live.devices.some(({ id }) => id === device.id) ? live : { ...live, devices: [...live.devices, device] };

/** What an action makes of the live session. The same record back means that nothing changed. */
function after(
  action: string,
  live: LiveSession | null,
  device: Device,
  session: Fields,
): LiveSession | null {
  if (action === 'start') {
    const next = started(session, device);
    // What people begin together begins on all devices of a person at once, and is one session.
    return live?.startTs === next.startTs && live.taskId === next.taskId ? joined(live, device) : next;
  }
  if (action === 'join') {
    if (!live) throw new Refusal(409, 'v2.server.noSession', 'noSession');
    return joined(live, device);
  }
  if (action === 'end') {
    // A device that slept may end what it ran long ago. The same work, begun a second time elsewhere, ends with it.
    const { startTs = live?.startTs } = session;
    return live && live.startTs !== startTs && String(live.taskId) !== String(taskIn(session)) ? live : null;
  }
  if (action === 'leave') {
    const devices = live?.devices.filter(({ id }) => id !== device.id) ?? [];
    if (!live || devices.length === live.devices.length) return live;
    // The session goes on with whoever stays, and one of them has to own it.
    const ownerId = live.ownerId === device.id ? devices[0]?.id : live.ownerId;
    return ownerId === undefined ? null : { ...live, devices, ownerId };
  }
  if (action !== 'pause') throw badInput();
  if (live?.startTs !== number(session, 'startTs', 0, MAX_MS)) return live;
  const paused = flag(session, 'paused');
  const pausedMs = maybeNumber(session, 'pausedMs');
  const pausedAt = paused ? maybeNumber(session, 'pausedAt') || null : null;
  return paused === live.paused && pausedMs === live.pausedMs && pausedAt === live.pausedAt
    ? live
    : { ...live, paused, pausedMs, pausedAt };
}

export function sessionRoutes(routes: Routes, services: Services): void {
  const { store, clock, live: streams, kept, sittings } = services;

  kept.push({
    take: (account) => ({
      sessions: store
        .all<{ device: string; start_at: number; end_at: number | null }>(
          'select device, start_at, end_at from sitting where account = ? order by start_at',
          account,
        )
        .map(({ device, start_at, end_at }) => ({
          device,
          start: new Date(start_at).toISOString(),
          end: end_at === null ? null : new Date(end_at).toISOString(),
        })),
    }),
  });

  const read = (account: number): LiveSession | null => {
    const row = store.one<Row>('select record from live_session where account = ?', account);
    return row ? (JSON.parse(row.record) as LiveSession) : null;
  };

  /**
   * When it ends by itself. A device whose clock is ahead must not keep its session for longer, and one whose clock is
   * far behind would have none.
   */
  function overAt({ startTs }: LiveSession): number {
    const now = clock.now();
    return (startTs > now - LONGEST_MS ? Math.min(startTs, now) : now) + LONGEST_MS;
  }

  /** Inside a write. When sittings began and ended is kept: what people are told about each other rests on it. */
  function keep(account: number, before: LiveSession | null, now: LiveSession | null): void {
    if (before?.startTs !== now?.startTs) {
      if (before)
        store.run('update sitting set end_at = ? where account = ? and end_at is null', clock.now(), account);
      if (now)
        store.run(
          'insert into sitting (account, device, start_at) values (?, ?, ?)',
          account,
          now.ownerId,
          now.startTs,
        );
    }
    if (!now) {
      store.run('delete from live_session where account = ?', account);
      return;
    }
    store.run(
      `insert into live_session (account, over_at, record) values (?, ?, ?)
       on conflict (account) do update set over_at = excluded.over_at, record = excluded.record`,
      account,
      overAt(now),
      JSON.stringify(now),
    );
  }

  routes.signed('GET', '/api/session', ({ account }) => ({ live: read(account) }));

  routes.signed('POST', '/api/session', async ({ account, body }) => {
    const action = text(body, 'action', 1, 20);
    const given = record(body, 'device');
    const device = { id: text(given, 'id', 1, 64), label: maybeText(given, 'label', 40) || 'computer' };
    const session = isRecord(body['session']) ? body['session'] : {};
    const { live, changed, turned } = await store.write(() => {
      const before = read(account);
      const now = after(action, before, device, session);
      if (now !== before) keep(account, before, now);
      return { live: now, changed: now !== before, turned: before?.startTs !== now?.startTs };
    });
    if (changed) streams.hint(account, 'session', { deviceId: device.id });
    if (turned) for (const tell of sittings) tell(account);
    return { live };
  });

  clock.on({
    at: () => store.one<{ at: number | null }>('select min(over_at) as at from live_session')?.at ?? null,
    run: (now) => {
      const over = store.all<Row>('select account, record from live_session where over_at <= ?', now);
      store.writeNow(() => {
        for (const { account, record: last } of over) keep(account, JSON.parse(last) as LiveSession, null);
      });
      for (const { account } of over) {
        streams.hint(account, 'session');
        for (const tell of sittings) tell(account);
      }
    },
  });
}
