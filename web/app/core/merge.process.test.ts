// Three devices of one account work, drop off, return in any order, retry, lose their store, run with wrong clocks and
// die in the middle of a save. SEED runs that world again, WORLDS sets how many follow it.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Plain } from '../base/records.ts';
import type { TaskRecord } from './records/task.ts';
import { type Random, random } from './testing/random.ts';
import { FakeServer, WorldDevice } from './testing/world.ts';

const MINUTE = 60_000;
const DAY = 86_400_000;
const PRICES: Record<string, number> = { th_coral: 120, hj_flag: 90, h_studio: 900 };
const KEY = 'tolvek.v1';

type List = 'tasks' | 'goals' | 'books' | 'routines' | 'timetable' | 'meds';
const LISTS: readonly List[] = ['tasks', 'tasks', 'tasks', 'goals', 'books', 'routines', 'timetable', 'meds'];
/** Where the rooms say what they take out. */
const GONE = {
  tasks: 'tasksGone',
  goals: 'goalsGone',
  books: 'booksGone',
  routines: 'routinesGone',
} as const;
const goneIn = (list: List) => (list in GONE ? GONE[list as keyof typeof GONE] : null);
type Row = Plain & { id: string; name: string };
const rows = (device: WorldDevice, list: List) => (device.S[list] ??= []) as unknown as Row[];

/** What became of one record, by what people did. */
interface Fate {
  list: List;
  gone: boolean;
  /** Who took it out or brought it back; nobody once several did and not all of them took it out. */
  by: WorldDevice | null;
  /** The name it was last given, while one device alone has named it. */
  name: string | null;
  namer: WorldDevice;
}

interface World {
  r: Random;
  server: FakeServer;
  devices: WorldDevice[];
  fates: Map<string, Fate>;
  /** Things on shopping lists, and whether somebody crossed them off. */
  items: Map<string, { task: string; gone: boolean; by: WorldDevice | null }>;
  /** What was noted of days and called by another name, and who did; nobody once several did. */
  notes: Map<string, { text: string | null; by: WorldDevice | null }>;
  /** What was paid and for which minutes, and by which device; nobody once it may be lost. */
  paid: Map<string, WorldDevice | null>;
  n: number;
}

const stored = (device: WorldDevice) => device.local.items.get(KEY);

/** Saves as a page does that may die while it writes. Says whether the change was stored. */
function saved(world: World, device: WorldDevice): boolean {
  const before = stored(device);
  const dies = world.r.chance(0.08);
  if (dies) device.local.left = world.r.below(3);
  device.here(({ store }) => store.save());
  const kept = stored(device) !== before;
  if (dies) device.open();
  return kept;
}

/** Edits of one task survive each other; every other record is taken whole from the device that edited it last. */
function edited(world: World, device: WorldDevice, row: Row, named = false): void {
  const fate = world.fates.get(row.id)!;
  if (fate.namer !== device && (named || fate.list !== 'tasks')) fate.name = null;
  else if (named && fate.name !== null) fate.name = row.name;
}

function takenOut(fate: Fate, device: WorldDevice, gone: boolean): void {
  if (fate.by && fate.by !== device && !(fate.gone && gone)) fate.by = null;
  fate.gone = gone;
}

function remove(device: WorldDevice, r: Random, list: List, row: Row): number {
  const at = rows(device, list).indexOf(row);
  rows(device, list).splice(at, 1);
  // Most rooms say what they take out; the save notices the rest.
  const marks = goneIn(list);
  if (marks && r.chance(0.7)) device.S[marks].push({ id: row.id, at: Date.now() });
  return at;
}

const DEEDS = ['add', 'add', 'rename', 'rename', 'remove', 'undo', 'finish', 'list', 'plan', 'buy'] as const;

/** Puts something on an errand's list, or crosses something off. */
function shop(world: World, device: WorldDevice, task: TaskRecord, n: number): void {
  const items = task.items ?? [];
  const item = world.r.chance(0.4) && items.length ? world.r.pick(items) : null;
  const id = item?.id ?? `item${n}`;
  const now = Date.now();
  if (item) task.itemsGone = { ...task.itemsGone, [id]: Math.max(now, item.at) };
  task.items = item ? items.filter((x) => x !== item) : [...items, { id, name: id, done: false, at: now }];
  if (!saved(world, device)) return;
  const by = world.items.get(id)?.by;
  world.items.set(id, { task: task.id, gone: !!item, by: by === null ? null : device });
}

/** Notes something of a day, gives a class of a calendar another name, or takes a note back. */
function note(world: World, device: WorldDevice): void {
  const { r, notes } = world;
  const n = world.n++;
  const { S } = device;
  const text = `Note ${n}`;
  if (r.chance(0.4)) {
    const key = `feed:1:Class ${r.below(12)}`;
    const others = (S.fixedEdits ?? []).filter((edit) => edit.key !== key);
    S.fixedEdits = [...others, { key, at: Date.now(), name: text }];
    if (saved(world, device)) noted(key, text);
    return;
  }
  const day = `2026-07-${10 + r.below(20)}`;
  const { [day]: was, ...others } = S.cycle?.notes ?? {};
  const next = was && r.chance(0.3) ? null : text;
  S.cycle = { on: true, consentAt: 1, ...S.cycle, notes: next ? { ...others, [day]: next } : others };
  if (saved(world, device)) noted(day, next);

  function noted(of: string, said: string | null): void {
    const by = notes.get(of)?.by;
    notes.set(of, { text: said, by: by === undefined || by === device ? device : null });
  }
}

/** One thing that a person does, written as the rooms write it. */
function act(world: World, device: WorldDevice): void {
  if (world.r.chance(0.15)) {
    note(world, device);
    return;
  }
  const { r, fates } = world;
  const n = world.n++;
  const list = r.pick(LISTS);
  const row = rows(device, list).length ? r.pick(rows(device, list)) : undefined;
  const deed = row ? r.pick(DEEDS) : 'add';
  const now = Date.now();
  if (!row || deed === 'add') {
    const id = `${list}${n}`;
    const more: Plain =
      list === 'goals' ? { milestones: [{ id: `m${n}`, name: `Step ${n}` }], status: 'active' } : {};
    if (list === 'tasks') Object.assign(more, { status: 'queued', created: now });
    const made = { id, name: `New ${n}`, ...more };
    rows(device, list).push(made);
    if (saved(world, device))
      fates.set(id, { list, gone: false, by: device, name: made.name, namer: device });
  } else if (deed === 'rename') {
    row.name = `Name ${n}`;
    if (saved(world, device)) edited(world, device, row, true);
  } else if (deed === 'remove') {
    remove(device, r, list, row);
    if (saved(world, device)) takenOut(fates.get(row.id)!, device, true);
  } else if (deed === 'undo') {
    const { opens } = device;
    const at = remove(device, r, list, row);
    if (!saved(world, device)) return;
    takenOut(fates.get(row.id)!, device, true);
    // A page that died has no undo to offer any more.
    if (device.opens !== opens) return;
    if (r.chance(0.5)) device.sync(world.server, r, 0.2);
    if (rows(device, list).some((x) => x.id === row.id)) return;
    rows(device, list).splice(at, 0, row);
    const marks = goneIn(list);
    if (marks) device.S[marks] = device.S[marks].filter((gone) => gone.id !== row.id);
    if (saved(world, device)) takenOut(fates.get(row.id)!, device, false);
  } else if (deed === 'finish' && list === 'tasks' && row.status !== 'done') {
    Object.assign(row, { status: 'done', doneAt: now, sessionsLeft: 0 });
    const { S } = device;
    const pay = `end ${row.id}`;
    if (!S.pays?.some(({ id }) => id === pay)) {
      S.pays = [...(S.pays ?? []), { id: pay, at: now, coins: 10, xp: 5 }];
      S.earned += 10;
      S.log.push({ at: now + n / 1000, start: Number(row.id.slice(5)) + 1, mins: 25, cat: 'Study' });
      S.memory.focusMin += 25;
      S.memory.sessions += 1;
    }
    device.here(({ coins }) => coins.recountCoins());
    if (!saved(world, device)) return;
    const by = world.paid.get(pay);
    world.paid.set(pay, by === null || (by && by !== device) ? null : device);
    edited(world, device, row);
  } else if (deed === 'list' && list === 'tasks' && row.status !== 'done') {
    shop(world, device, row as never, n);
  } else if (deed === 'buy') {
    const id = r.pick(Object.keys(PRICES));
    if (!device.S.owned.includes(id)) device.S.owned.push(id);
    device.here(({ coins }) => coins.recountCoins());
    saved(world, device);
  } else {
    row.day = '2026-07-06';
    device.here(({ store }) => store.save({ edit: false }));
  }
}

/** The store is cleared. What only this device knew is lost with it, and so is what can be said of it. */
function loseStore(world: World, device: WorldDevice): void {
  for (const fate of world.fates.values()) {
    if (fate.by !== device && fate.namer !== device) continue;
    fate.by = null;
    fate.name = null;
  }
  for (const each of [...world.items.values(), ...world.notes.values()])
    if (each.by === device) each.by = null;
  for (const [pay, by] of world.paid) if (by === device) world.paid.set(pay, null);
  if (world.r.chance(0.5)) device.local.items.clear();
  else device.local.items.delete(KEY);
  device.open();
}

/** What must be the same everywhere: all but the steering of the synchronisation. */
const content = (device: WorldDevice) =>
  device.here(({ stamps }) =>
    Object.entries(device.S)
      .filter(([part]) => !['rev', 'fieldAt', 'activeSess', 'activeBreak', 'schema'].includes(part))
      .map(([part, value]) => `${part}: ${stamps.canonJSON(value)}`)
      .sort(),
  );

function settle(world: World): void {
  for (let i = 0; i < 12; i++) {
    for (const device of world.devices) device.sync(world.server, world.r, 0);
    const [first, ...others] = world.devices.map(content);
    if (others.every((other) => other.join() === first!.join())) return;
  }
  const [a, b, c] = world.devices.map(content);
  expect(b).toEqual(a);
  expect(c).toEqual(a);
}

function check(world: World): void {
  const device = world.devices[0]!;
  for (const [id, { list, gone, by, name }] of world.fates) {
    const row = rows(device, list).find((x) => x.id === id);
    if (by) expect(!row, `${id} should be ${gone ? 'gone' : 'there'}`).toBe(gone);
    if (row && name && by) expect(row.name, `the name of ${id}`).toBe(name);
  }
  for (const [id, { task, gone, by }] of world.items) {
    const errand = device.S.tasks.find((t) => t.id === task);
    // An errand that was removed and brought back is as it was where it was brought back.
    if (!errand || errand.status === 'done' || errand.backAt || !by) continue;
    expect(!errand.items?.some((x) => x.id === id), `${id} should be ${gone ? 'gone' : 'there'}`).toBe(gone);
  }
  for (const [of, { text, by }] of world.notes) {
    const edit = device.S.fixedEdits?.find(({ key }) => key === of);
    if (by) expect(edit?.name ?? device.S.cycle?.notes?.[of] ?? null, `what was noted of ${of}`).toBe(text);
  }
  const { earned, owned, coins, pays = [], log, memory } = device.S;
  for (const [pay, by] of world.paid)
    if (by) expect(pays.filter(({ id }) => id === pay).length, `how often ${pay} was paid`).toBe(1);
  expect(earned, 'what was ever earned').toBe(pays.reduce((sum, pay) => sum + pay.coins, 0));
  const minutes = log.reduce((sum, { mins }) => sum + mins, 0);
  expect([memory.focusMin, memory.sessions], 'what was worked').toEqual([minutes, log.length]);
  expect(coins).toBe(Math.max(0, earned - owned.reduce((sum, id) => sum + PRICES[id]!, 0)));
}

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('three devices end equal, nothing is lost and nothing returns', async () => {
  let time = Date.UTC(2026, 6, 6, 8);
  const skew = new Map<string, number>();
  const devices: WorldDevice[] = [];
  for (const name of ['phone', 'laptop', 'tablet'])
    devices.push(await WorldDevice.make(name, () => time + (skew.get(name) ?? 0)));

  const { SEED, WORLDS } = process.env;
  const first = Number(SEED ?? 1);
  const worlds = Number(WORLDS ?? (SEED ? 1 : 80));
  for (let seed = first; seed < first + worlds; seed++) {
    const r = random(seed);
    const world: World = {
      r,
      server: new FakeServer(),
      devices,
      fates: new Map(),
      items: new Map(),
      notes: new Map(),
      paid: new Map(),
      n: 0,
    };
    // Minutes, hours, some days ahead, or a clock that fell back by years.
    for (const { name } of devices)
      skew.set(name, r.pick([0, 0, 90_000, -40 * MINUTE, 5 * DAY, -9 * DAY, -6000 * DAY]));
    for (const device of devices) {
      device.local.items.clear();
      device.open();
    }
    try {
      for (let step = 0; step < 80; step++) {
        time += r.pick([0, 1, 1000, 5 * MINUTE, 90 * MINUTE]);
        const device = r.pick(devices);
        if (r.chance(0.3)) {
          const dies = r.chance(0.1);
          if (dies) device.local.left = r.below(8);
          device.sync(world.server, r, 0.25);
          if (dies) device.open();
        } else if (r.chance(0.015)) device.here(() => loseStore(world, device));
        else device.here(() => act(world, device));
      }
      settle(world);
      check(world);
    } catch (e) {
      throw new Error(`In the world of SEED=${seed}: ${e instanceof Error ? e.message : e}`, { cause: e });
    }
  }
}, 3_600_000);
