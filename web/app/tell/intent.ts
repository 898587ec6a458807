// One sentence as one reading, for a Tolvek whose messages aren't read as a whole: the engine has the facts, and a language
// model may word them.
import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import type { Intent, Plan } from '../../../server/engine/types.ts';
import { isRecord } from '../base/records.ts';
import { modelReachable, modelThere } from '../core/ai.ts';
import { intentOwns } from '../core/intent.ts';
import { api, failure } from '../core/sync/api.ts';
import { intentCtx } from '../tasks/planning.ts';
import { calendarNote, capacityNote, commitIntent, planNotes } from './commit.ts';
import { planUndo, snapshotPlan, type WayBack } from './snapshot.ts';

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
      /** The way back from it. */
      undo: WayBack;
    };

/** The whole road of one sentence, whichever door it was typed into. */
export async function runIntent(
  text: string,
  { bucket, carryDay }: { bucket?: string; carryDay?: string } = {},
): Promise<IntentRun> {
  const read = await readIntent(text, carryDay ? { carryDay } : {});
  if (read.crisis) return read;
  const { intent, reply, overrides } = read;
  const before = snapshotPlan();
  const planned = intent && intentOwns(intent) ? await commitIntent(intent, bucket ? { bucket } : {}) : null;
  if (!intent || !planned) return { owned: false, intent, reply };
  const note = [calendarNote(planned, true), capacityNote(planned.capacity), planNotes(planned)];
  return {
    owned: true,
    intent,
    planned,
    reply,
    overrides,
    note: note.filter(Boolean).join(' '),
    added: planned.tasks.length,
    undo: planUndo(before),
  };
}
