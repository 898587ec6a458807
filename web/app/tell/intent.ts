// One sentence as one reading, for a Tolvek whose messages aren't read as a whole: the engine has the facts, and a language
// model may word them.
import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import type { Intent, Plan, Relation } from '../../../server/engine/types.ts';
import { isRecord } from '../base/records.ts';
import { t } from '../base/words.ts';
import { modelReachable, modelThere } from '../core/ai.ts';
import { intentOwns } from '../core/intent.ts';
import { api, failure } from '../core/sync/api.ts';
import { intentCtx } from '../tasks/planning.ts';
import { calendarNote, capacityNote, commitFollow, commitIntent, planNotes } from './commit.ts';

/** The reading of a sentence that is being planned the longer way, for what comes of it. */
let pendingIntent: Intent | null = null;

export function setPendingIntent(intent: Intent | null): void {
  pendingIntent = intent;
}

/** It is used once at most. */
export function takeIntent(): Intent | null {
  const intent = pendingIntent;
  pendingIntent = null;
  return intent;
}

export type IntentReading =
  | { crisis: true }
  | {
      crisis?: never;
      intent: Intent | null;
      reply: string;
      overrides: unknown[];
      /** Read without a model. */
      offline?: true;
      failed?: string;
    };

export async function readIntent(text: string, extra: { carryDay?: string } = {}): Promise<IntentReading> {
  if (looksLikeCrisis(text)) return { crisis: true };
  const ctx = { ...intentCtx(), ...extra };
  const engine = globalThis.TOLVEK_ENGINE;
  let intent: Intent | null;
  try {
    intent = (await engine?.value('intent.interpret', [text, ctx])) as Intent | null;
  } catch {
    return { intent: null, reply: '', overrides: [], offline: true };
  }
  if (!modelThere() || !modelReachable()) return { intent, reply: '', overrides: [], offline: true };
  try {
    const { today, place, dateOrder } = ctx;
    const body = { text, today, place, dateOrder, carryDay: extra.carryDay ?? null };
    const answer = await api('/api/ai/intent', { method: 'POST', body });
    if (answer['crisis'] === true) return { crisis: true };
    const read = await engine?.value('intent.reconcile', [answer, text, ctx]);
    if (!isRecord(read)) throw new Error('unread');
    return {
      intent: read['intent'] as Intent | null,
      reply: typeof answer['reply'] === 'string' ? answer['reply'] : '',
      overrides: Array.isArray(read['overrides']) ? read['overrides'] : [],
    };
  } catch (error) {
    // A bad line costs a nicer title, never the plan.
    return { intent, reply: '', overrides: [], failed: failure(error).message ?? '' };
  }
}

export type IntentRun =
  | { crisis: true }
  | { crisis?: never; owned: false; intent: Intent | null; reply: string }
  | {
      crisis?: never;
      owned: true;
      intent: Intent;
      planned: Plan;
      reply: string;
      overrides: unknown[];
      note: string;
      added: number;
    };

interface RunOptions {
  bucket?: string;
  carryDay?: string;
}

/** The whole road of one sentence, whichever door it was typed into. */
export async function runIntent(text: string, { bucket, carryDay }: RunOptions = {}): Promise<IntentRun> {
  const read = await readIntent(text, carryDay ? { carryDay } : {});
  if (read.crisis) return read;
  const { intent, reply, overrides } = read;
  const planned = intent && intentOwns(intent) ? await commitIntent(intent, bucket ? { bucket } : {}) : null;
  if (!intent || !planned) return { owned: false, intent, reply };
  const note = [calendarNote(planned), capacityNote(planned.capacity), planNotes(planned)];
  return {
    owned: true,
    intent,
    planned,
    reply,
    overrides,
    note: note.filter(Boolean).join(' '),
    added: planned.tasks.length,
  };
}

/** What came of a message with several requests in it. */
interface RequestsRun {
  crisis?: never;
  multi: true;
  owned: boolean;
  /** The first that was read. */
  intent: Intent | null;
  added: number;
  reply: string;
  note: '';
  /** What the planner is to read, in the person's own words and order. */
  rest: string;
}

/** One request of a message; `rel`: it points back at the one before. */
interface Piece {
  text: string;
  clean: string;
  rel?: Relation;
  carryDay?: string;
}

const MOST_REQUESTS = 8;

/** A message may hold several requests: each goes the road of its own, and one that points back hangs off the one before. */
export async function runRequests(text: string, opts: RunOptions = {}): Promise<IntentRun | RequestsRun> {
  const engine = globalThis.TOLVEK_ENGINE;
  const split = engine?.value('intent.split', [text, intentCtx()]) ?? [];
  const pieces = ((await Promise.resolve(split).catch(() => [])) ?? []) as Piece[];
  if (pieces.length < 2) return runIntent(text, opts);
  const replies: string[] = [];
  const rest: string[] = [];
  let [added, owned] = [0, 0];
  let anchor: Plan | null = null;
  let intent: Intent | null = null;
  for (const { text: said, clean, rel, carryDay } of pieces.slice(0, MOST_REQUESTS)) {
    if (rel && anchor) {
      const it = (await engine?.value('intent.interpret', [clean || said, intentCtx()])) as Intent | null;
      const made = it ? await commitFollow(anchor, rel, it) : 0;
      if (it && made) {
        const key = rel.side === 'after' ? 'v2.calAdd.followAfter' : 'v2.calAdd.followBefore';
        replies.push(t(key, { name: it.title }));
        added += made;
        owned++;
        continue;
      }
    }
    if (rel && rest.length) {
      // What it points at went to the planner, so it goes with it.
      rest.push(`${rest.pop()}, ${said}`);
      continue;
    }
    const run = await runIntent(said, carryDay ? { ...opts, carryDay } : opts);
    if (run.crisis) return run;
    intent ??= run.intent;
    if (!run.owned) {
      rest.push(said);
      anchor = null;
      continue;
    }
    owned++;
    added += run.added;
    anchor = run.planned;
    replies.push([run.reply, run.note].filter(Boolean).join(' '));
  }
  return {
    multi: true,
    owned: owned > 0,
    intent,
    added,
    reply: replies.filter(Boolean).join('\n\n'),
    note: '',
    rest: rest.join('. '),
  };
}
