// Three devices and the server itself: every push and pull is the real one. The network loses requests and answers, others
// save in between, pages die. SEED runs that world again, WORLDS sets how many follow it.
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Trial } from '../../../../server/testing.ts';
import type { TaskRecord } from '../records/task.ts';
import { type Around, type Core, Device, freshCore } from '../testing/devices.fixture.ts';
import { type Random, random } from '../testing/random.ts';

const MINUTE = 60_000;
interface World extends Around {
  r: Random;
  trial: Trial;
  /**
   * Chance of failing at each of the two points where a request can get lost. `live` sets it to 0
   * for the last rounds, which also turns off the other interruptions in `ask`.
   */
  loss: number;
  devices: Device[];
  /** What somebody does while a request is on its way. */
  meanwhile: (device: Device, core: Core) => void;
}

/** The network loses requests and answers, and others are faster. */
async function ask(world: World, device: Device, path: string, init: RequestInit): Promise<Response> {
  const { r, trial, devices, loss } = world;
  const lost = () => {
    if (device.local.left <= 0 || r.chance(loss)) throw new TypeError('Failed to fetch');
  };
  // Lost here, the request has never reached the server. Lost at the second call, after
  // `trial.app.request`, a push may already be saved there though the device hears only a failure.
  lost();
  const other = r.pick(devices);
  if (loss && !other.busy && !device.hidden.size && r.chance(0.2)) {
    await other.as(({ exchange }) => exchange.syncNow());
    // The other device's whole sync ran in between, so the asking one has to be put back before
    // its own request goes on.
    device.enter();
  }
  if (loss && r.chance(0.2)) world.meanwhile(device, device.core);
  if (loss && !device.hidden.size && r.chance(0.1)) device.hide();
  const answer = await trial.app.request(path, init);
  lost();
  return answer;
}

/** What people did with one task. */
interface Fate {
  gone: boolean;
  /** Who took it out or brought it back; nobody once several did and not all of them took it out. */
  by: Device | null;
  /** Another device took it out as well: one of them alone can't bring it back. */
  twice?: boolean;
  /** The server has answered it as saved. */
  safe?: boolean;
}

interface Life {
  fates: Map<string, Fate>;
  undo: Map<Device, { task: TaskRecord }>;
  paid: number;
  n: number;
}

/**
 * Does one deed on the device's state and saves it. What it means for the fates and coins waits in
 * `done`, and is noted only when the stored copy has changed: a deed whose write never got there
 * is expected of nobody later.
 */
async function act(life: Life, device: Device, r: Random): Promise<void> {
  const n = life.n++;
  const { tasks } = device.S;
  const task = tasks.length ? r.pick(tasks) : undefined;
  const taken = life.undo.get(device);
  const before = device.local.items.get('tolvek.v1');
  const dies = r.chance(0.05);
  if (dies) device.local.left = r.below(3);
  let done: () => void = () => undefined;
  const tells = (id: string, gone: boolean) => () => {
    // Say the iPhone made and removed t5, and the iPad removes it too: `twice` is set, `by` stays
    // the iPhone and the task must end gone. If the iPhone then brings it back, `by` becomes null,
    // and nothing sets it again, so the end is left open.
    const fate = life.fates.get(id) as Fate;
    if (fate.gone && gone) fate.twice = true;
    else if (fate.by !== device || fate.twice) fate.by = null;
    fate.gone = gone;
    fate.safe = false;
  };
  // 0 and 1 make a task, 2 removes one, 3 finishes one, 4 and 5 rename; 3 on a finished task
  // renames as well. Where there is no task, one is made.
  const deed = r.below(6);
  await device.as(({ store }) => {
    if (taken && r.chance(0.6) && !tasks.some((x) => x.id === taken.task.id)) {
      tasks.push(taken.task);
      device.S.tasksGone = device.S.tasksGone.filter((gone) => gone.id !== taken.task.id);
      done = tells(taken.task.id, false);
      life.undo.delete(device);
    } else if (!task || deed < 2) {
      const id = `t${n}`;
      tasks.push({ id, name: `New ${n}`, status: 'queued', created: Date.now() } as TaskRecord);
      done = () => life.fates.set(id, { gone: false, by: device });
    } else if (deed === 2) {
      tasks.splice(tasks.indexOf(task), 1);
      device.S.tasksGone.push({ id: task.id, at: Date.now() });
      done = () => {
        tells(task.id, true)();
        life.undo.set(device, { task });
      };
    } else if (deed === 3 && task.status !== 'done') {
      Object.assign(task, { status: 'done', doneAt: Date.now() });
      device.S.earned += 10;
      done = () => {
        life.paid += 10;
      };
    } else task.name = `Name ${n}`;
    store.save();
  });
  if (device.local.items.get('tolvek.v1') !== before) done();
  if (dies) {
    await device.open();
    life.undo.delete(device);
  }
}

/** What the server has answered as saved outlives the device. */
async function answered(life: Life, device: Device): Promise<void> {
  // With nothing unsent, what this device did is at the server, so its fates count as safe even if
  // its store is cleared later.
  if (await device.as(({ known }) => known.unsent())) return;
  for (const fate of life.fates.values()) if (fate.by === device) fate.safe = true;
}

/** The browser's store is cleared, and with it what only this device knew. */
async function loseStore(life: Life, device: Device): Promise<void> {
  // Fates not yet answered lose their `by`, so the last check leaves them open; those that are
  // safe must still come true from the server's copy.
  for (const fate of life.fates.values()) if (fate.by === device && !fate.safe) fate.by = null;
  life.undo.delete(device);
  device.local.items.clear();
  await device.open();
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.spyOn(console, 'debug').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function live(seed: number, cores: Core[]): Promise<void> {
  // Choices are drawn from this one generator in order. A draw added or left out shifts those
  // after it, and a seed then gives another world.
  const r = random(seed);
  const life: Life = { fates: new Map(), undo: new Map(), paid: 0, n: 0 };
  const meanwhile = (device: Device, { store }: Core) => {
    const id = `m${life.n++}`;
    const before = device.local.items.get('tolvek.v1');
    device.S.tasks.push({ id, name: 'Typed on', status: 'queued', created: Date.now() } as TaskRecord);
    store.save();
    if (device.local.items.get('tolvek.v1') !== before) life.fates.set(id, { gone: false, by: device });
  };
  const trial = new Trial({ limits: false });
  const world: World = {
    r,
    trial,
    person: await trial.person(),
    now: Date.UTC(2026, 6, 6, 8),
    loss: 0.2,
    devices: [],
    meanwhile,
    ask: (device, path, init) => ask(world, device, path, init),
  };
  const names = ['iPhone', 'iPad', 'computer'];
  world.devices = cores.map(
    (core, i) => new Device(names[i] as string, core, r.pick([0, 0, 90_000, -40 * MINUTE]), world),
  );
  for (const device of world.devices) await device.open();
  for (let step = 0; step < 60; step++) {
    world.now += r.pick([0, 1000, 5 * MINUTE, 90 * MINUTE]);
    trial.services.clock.set(world.now, false);
    const device = r.pick(world.devices);
    const dies = r.chance(0.08);
    if (dies) device.local.left = r.below(8);
    // Out of 100 steps about 20 are pulls, 24 pushes and the other 56 deeds. A step that dies does
    // no deed, because `act` has deaths of its own.
    if (r.chance(0.2)) await device.as(({ exchange }) => exchange.syncNow());
    else if (r.chance(0.3)) await device.as(({ exchange }) => exchange.pushCloud({ leaving: r.chance(0.3) }));
    else if (!dies) await act(life, device, r);
    if (dies) {
      await device.open();
      life.undo.delete(device);
    }
    await answered(life, device);
    if (r.chance(0.02)) await loseStore(life, device);
  }
  world.loss = 0;
  let all: string[] = [];
  // One round may not do: what the computer sends last reaches the iPhone only in the next. The
  // rounds end as soon as the three copies are equal, or after six.
  for (let i = 0; i < 6 && (i === 0 || new Set(all).size > 1); i++) {
    for (const device of world.devices) await device.as(({ exchange }) => exchange.syncNow());
    all = [];
    for (const device of world.devices) all.push(await device.content());
  }
  expect(all[1]).toBe(all[0]);
  expect(all[2]).toBe(all[0]);
  const { S } = world.devices[0] as Device;
  for (const [id, { gone, by }] of life.fates)
    if (by)
      expect(!S.tasks.some((t) => t.id === id), `${id} should be ${gone ? 'gone' : 'there'}`).toBe(gone);
  // Only an upper bound: coins of a device whose store was cleared before they were sent are in
  // `paid` but rightly missing here.
  expect(S.earned, 'coins counted twice').toBeLessThanOrEqual(life.paid);
}

test('three devices and the server end equal, nothing is lost and nothing returns', async () => {
  const cores = [await freshCore(), await freshCore(), await freshCore()];
  const { SEED, WORLDS } = process.env;
  const first = Number(SEED ?? 1);
  // SEED=7 alone runs world 7, with WORLDS=3 it runs 7, 8 and 9; with neither set, 1 to 20 run.
  const worlds = Number(WORLDS ?? (SEED ? 1 : 20));
  for (let seed = first; seed < first + worlds; seed++) {
    try {
      await live(seed, cores);
    } catch (e) {
      throw new Error(`In the world of SEED=${seed}: ${e instanceof Error ? e.message : e}`, { cause: e });
    }
  }
}, 3_600_000);
