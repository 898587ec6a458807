// The planning engine as the page knows it. The engine runs on the server; screens are answered at once from what is
// known, ask meanwhile, and are drawn again when the answer comes.
import { forgetKept, keepAnswer, keptAnswer } from './engine-client/kept.ts';
import { forgetLine, isIdle, onIdle, online, openWhen, send } from './engine-client/line.ts';
import { canon, forgetDays, pack, refs } from './engine-client/question.ts';
import { CONST, NAMES, RULES } from './engine-client/rules.ts';
import type { EngineClient, EngineResult, EngineRule, PlaceLibrary } from './globals.d.ts';

const CACHE_MAX = 600;
const AGAIN_MS = 30_000;
const NOTIFY_MS = 500;
const REDRAW_MS = 30;

const local = globalThis.TOLVEK_ENGINE_OPS;

/** The demonstration's tour runs in browsers that are signed in too: its questions are nobody's. */
function onTour(): boolean {
  try {
    return /[?&]tour=1(?:&|$)/.test(location.search) && !!globalThis.TOLVEK_FLAG?.('demo');
  } catch {
    return false;
  }
}
openWhen(onTour);

/** An answer as JSON, so that whoever gets it may change it. `drawn`: the redraw since which it was last asked. */
interface Cached {
  json: string;
  drawn: number;
}
/** Least recently used first. */
const cache = new Map<string, Cached>();
/** Questions on their way, with the number of the last guess that stood in for their answer. */
const asked = new Map<string, number>();
/** Questions that were answered by an error, and when. */
const refused = new Map<string, number>();

let misses = 0;
/** The latest guess whose true answer has come. */
let madeGood = 0;
let redraws = 0;

const copy = (value: unknown): unknown => JSON.parse(JSON.stringify(value ?? null));

function remember(key: string, value: unknown): void {
  cache.delete(key);
  cache.set(key, { json: JSON.stringify(value ?? null), drawn: redraws });
  // Whatever this screen asked stays, however much it is: dropping it would mean asking for ever.
  for (const [old, { drawn }] of cache) {
    if (cache.size <= CACHE_MAX || drawn === redraws) break;
    cache.delete(old);
  }
}

let waiters: (() => void)[] = [];
const isSettled = (): boolean => asked.size === 0 && isIdle();

function lookSettled(): void {
  if (!isSettled()) return;
  const now = waiters;
  waiters = [];
  for (const resolve of now) resolve();
}
onIdle(lookSettled);

const settled = (): Promise<void> =>
  isSettled() ? Promise.resolve() : new Promise((resolve) => waiters.push(resolve));

let redraw: ReturnType<typeof setTimeout> | undefined;
let drawnAt = 0;

function notify(): void {
  if (redraw !== undefined) return;
  redraw = setTimeout(
    () => {
      redraw = undefined;
      drawnAt = Date.now();
      // While questions are open, a waiting step still needs the answers it has.
      if (isSettled()) redraws++;
      try {
        engine.onUpdate?.();
      } catch {
        // A screen that fails to draw is drawn again with the next answer.
      }
    },
    Math.max(REDRAW_MS, NOTIFY_MS - (Date.now() - drawnAt)),
  );
}

/** Asks the server for a screen, unless the question is on its way or was refused a moment ago. */
function ask(key: string, fn: string, args: unknown[], keepId: string | undefined): void {
  if (asked.has(key)) {
    asked.set(key, misses);
    return;
  }
  const no = refused.get(key);
  if (!online() || (no !== undefined && Date.now() - no <= AGAIN_MS)) return;
  refused.delete(key);
  asked.set(key, misses);
  send({
    fn,
    args,
    wantArgs: false,
    done({ value }) {
      madeGood = Math.max(madeGood, asked.get(key) ?? 0);
      asked.delete(key);
      remember(key, value);
      if (keepId) keepAnswer(keepId, value, !onTour());
      notify();
    },
    failed(why) {
      asked.delete(key);
      if (why === 'offline') return;
      for (const [old, at] of refused) if (Date.now() - at > AGAIN_MS) refused.delete(old);
      refused.set(key, Date.now());
    },
  });
}

function sync(fn: string, args: unknown[], rule?: EngineRule): unknown {
  if (local) return local.call(fn, args).value;
  const packed = pack(args);
  const key = fn + canon(refs(packed));
  const hit = cache.get(key);
  if (hit) {
    cache.delete(key);
    cache.set(key, { json: hit.json, drawn: redraws });
    return JSON.parse(hit.json);
  }
  const keepId = rule?.id && `${fn}|${rule.id(packed)}`;
  misses++;
  ask(key, fn, packed, keepId);
  const kept = keepId ? keptAnswer(keepId, !onTour()) : undefined;
  if (!kept) return rule?.empty?.(packed) ?? null;
  return rule?.stale ? rule.stale(copy(kept.v), packed) : copy(kept.v);
}

function call(fn: string, args: unknown[] = [], wantArgs = false): Promise<EngineResult> {
  return new Promise((resolve, reject) => {
    const failed = (why: string): void => reject(new Error(why));
    if (!local) {
      send({ fn, args: pack(args), wantArgs, done: resolve, failed }, true);
      return;
    }
    const entry = local.call(fn, args, wantArgs);
    if (entry.error === undefined) resolve(entry);
    else failed(entry.error);
  });
}

const engine: EngineClient = {
  local: !!local,
  CONST,
  NAMES,
  RULES,
  call,
  value: async (fn, args) => (await call(fn, args)).value,
  sync,
  canon,
  pack,
  now: (fn, args = []) => local?.call(fn, args).value,
  mark: () => misses,
  missed: (count) => !local && misses > count,
  settled,
  again(count, step) {
    if (local || misses <= count || !online()) return;
    void settled().then(() => {
      // Only a true answer is worth another run: after an error the step would guess the same again.
      if (madeGood <= count) return;
      try {
        step();
      } catch {
        // The step runs again with its next occasion.
      }
    });
  },
  onUpdate: undefined,
  forgetDays,
  forget() {
    cache.clear();
    asked.clear();
    refused.clear();
    forgetDays();
    forgetKept();
    forgetLine();
  },
};

const spanOf: PlaceLibrary['spanOf'] = (blocks, id) => {
  const own = blocks.filter((b) => String(b.id) === String(id));
  if (own.length === 0) return null;
  return { from: Math.min(...own.map((b) => b.from)), to: Math.max(...own.map((b) => b.to)) };
};

if (!local) {
  const family = (name: string, functions: readonly string[]): object =>
    Object.fromEntries(
      functions.map((fn) => {
        const full = `${name}.${fn}`;
        return [fn, (...args: unknown[]) => sync(full, args, RULES[full])];
      }),
    );
  const { CHECKPOINT_STATES, HORIZON_DAYS, REPLAN_TEXT } = CONST;
  Object.assign(globalThis, {
    TOLVEK_INTENT: { ...family('intent', NAMES.TOLVEK_INTENT), CHECKPOINT_STATES },
    TOLVEK_PLANNER: { ...family('planner', NAMES.TOLVEK_PLANNER), HORIZON_DAYS },
    TOLVEK_MESSAGE: { ...family('message', NAMES.TOLVEK_MESSAGE), REPLAN_TEXT },
    TOLVEK_PLACE: family('place', NAMES.TOLVEK_PLACE),
    TOLVEK_RANK: family('rank', NAMES.TOLVEK_RANK),
  });
}
if (globalThis.TOLVEK_PLACE) globalThis.TOLVEK_PLACE.spanOf ??= spanOf;
globalThis.TOLVEK_ENGINE = engine;
