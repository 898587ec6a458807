// Whether everything works right now and, where that is wanted, how it was in the last 90 days: each minute up is
// noted, so a gap says for itself that nobody answered.
import type { Fields } from '../base/fields.ts';
import type { Routes } from '../base/route.ts';
import type { Services } from '../base/services.ts';

const MINUTE = 60_000;
const DAY = 86_400_000;
const DAYS = 90;
/** A restart is no incident. */
const GAP_MS = 3 * MINUTE;

const dayOf = (ms: number) => new Date(ms).toISOString().slice(0, 10);
const instant = (ms: number) => new Date(ms).toISOString();

interface UpDay {
  day: string;
  first_at: number;
  last_at: number;
  up_ms: number;
}
interface Incident {
  kind: string;
  from_at: number;
  to_at: number | null;
}

/** Notes that the server is up, and what was between the last time and now. */
function note({ store, maintenance }: Services, now: number): void {
  const last = store.one<{ at: number | null }>('select max(last_at) as at from up_day')?.at ?? now;
  const since = Math.max(0, now - last);
  const closed = maintenance.on || maintenance.down;
  store.writeNow(() => {
    const open = store.one<{ id: number }>(
      "select id from incident where kind = 'maintenance' and to_at is null",
    );
    if (closed && !open) store.run("insert into incident (kind, from_at) values ('maintenance', ?)", now);
    if (!closed && open) store.run('update incident set to_at = ? where id = ?', now, open.id);
    const gone = since >= GAP_MS;
    if (gone && !open)
      store.run("insert into incident (kind, from_at, to_at) values ('down', ?, ?)", last, now);
    store.run(
      `insert into up_day (day, first_at, last_at, up_ms) values (?, ?, ?, ?)
       on conflict (day) do update set last_at = excluded.last_at, up_ms = up_ms + excluded.up_ms`,
      dayOf(now),
      now,
      now,
      gone || closed ? 0 : since,
    );
    store.run('delete from up_day where day < ?', dayOf(now - DAYS * DAY));
    store.run('delete from incident where to_at < ?', now - DAYS * DAY);
  });
}

const percent = (part: number, whole: number) =>
  whole > 0 ? Math.round(Math.min(1, part / whole) * 10_000) / 100 : null;

function history({ store, maintenance }: Services, now: number): Fields {
  const noted = store.all<UpDay>('select * from up_day order by day');
  const last = noted.at(-1);
  // Since the last note it has been up, or nobody could answer now.
  if (last && !maintenance.on && now - last.last_at < GAP_MS) last.up_ms += now - last.last_at;
  const since = noted[0]?.first_at ?? now;
  const byDay = new Map(noted.map((row) => [row.day, row.up_ms]));
  const days = Array.from({ length: DAYS }, (_, i) => {
    const day = dayOf(now - (DAYS - 1 - i) * DAY);
    const from = Math.max(since, Date.parse(day));
    const to = Math.min(now, Date.parse(day) + DAY);
    return { day, pct: to - from < MINUTE ? null : percent(byDay.get(day) ?? 0, to - from) };
  });
  const up = noted.reduce((sum, row) => sum + row.up_ms, 0);
  const incidents = store.all<Incident>('select * from incident order by from_at desc limit 100');
  return {
    history: true,
    since: instant(since),
    uptime: now - since < MINUTE ? null : percent(up, now - since),
    days,
    incidents: incidents.map(({ kind, from_at, to_at }) => ({
      kind,
      from: instant(from_at),
      to: to_at === null ? null : instant(to_at),
      minutes: Math.round(((to_at ?? now) - from_at) / MINUTE),
    })),
  };
}

export function statusRoutes(routes: Routes, services: Services): void {
  const { settings, clock, maintenance, mails, instead } = services;

  if (settings.history) {
    let next = clock.now();
    clock.on({
      at: () => next,
      run: (now) => {
        next = now + MINUTE;
        note(services, now);
      },
    });
  }

  routes.open('GET', '/api/status', () => {
    const state = maintenance.on || maintenance.down ? 'maintenance' : 'ok';
    // What isn't set up here is left out: photos are read by a model, and some servers send no mail.
    const parts = [
      ...['app', 'sync', 'ai'],
      ...(settings.model ? ['photos'] : []),
      ...(mails.posted ? ['mail'] : []),
    ];
    return {
      state,
      components: parts.map((id) => ({ id, state })),
      ...(settings.history && history(services, clock.now())),
      ...instead.status,
    };
  });
}
