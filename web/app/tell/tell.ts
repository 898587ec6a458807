// "Tell Tolvek": one free sentence becomes work, changes, or a question. Words are read elsewhere; here the plan is
// changed, by the same planner, movers and removers that the rest of the application uses.
import type { Intent, Item, Message, Operation } from '../../../server/engine/types.ts';
import { looksLikeCrisis } from '../../../server/crisis.ts';
import { nameList, plural, t } from '../base/words.ts';
import { modelReachable } from '../core/ai.ts';
import { uid } from '../core/ids.ts';
import { STEP_LEN, STEPS_MAX } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { type Bucket, isBucket, type TaskRecord } from '../core/task.ts';
import { autoPriority } from '../tasks/buckets.ts';
import { laterOnAdd } from '../tasks/later.ts';
import { addListItems, openListTask } from '../tasks/lists.ts';
import { findTask } from '../tasks/measures.ts';
import { offerUndo, UNDO_MS } from '../tasks/undo.ts';
import { placeAfterFixed } from './after-fixed.ts';
import { replyLine } from './box.ts';
import { calendarNote, capacityNote, commitIntent, planNotes } from './commit.ts';
import { untrustedLink } from './links.ts';
import { applyOp } from './operations.ts';
import { noteLearning } from './outcome.ts';
import {
  type OpItem,
  type PendingMessage,
  pending,
  type Question,
  setPending,
  type TellOptions,
} from './pending.ts';
import { showQuestion } from './question.ts';
import { engine, messageFailText, note, readMessage } from './read.ts';
import { planUndo, snapshotPlan } from './snapshot.ts';

export type Decision = 'ask' | 'commit' | 'commitWithNote';

export interface Told {
  reply: string;
  added: number;
  changed: number;
  ids: string[];
  /** What could not be read as work, for the planner. */
  rest: string;
  restReason: string | null;
}

export type TellResult =
  | { crisis: true }
  | { failed: true; added: 0; reason: string; retryAfterSec: number; text: string }
  | { asked: true; added: number }
  | Told;

/** Where told work goes when the door does not say. */
export const toldBucket = (asked?: string): Bucket =>
  isBucket(asked) ? asked : isBucket(S.aiBucket) ? S.aiBucket : 'now';

const titleOf = (item: Item): string => item.intent?.title?.trim() ?? '';

/** Short names, each a piece of new work: these can be taken down as written when nobody can say more. */
const SHORT = { letters: 60, words: 8 };
const isPlain = (item: Item): boolean => {
  const title = titleOf(item);
  return !item.op && !!title && title.length <= SHORT.letters && title.split(/\s+/).length <= SHORT.words;
};

export async function tellTolvek(text: string, opts: TellOptions = {}): Promise<TellResult> {
  const read = await readMessage(text, opts);
  if ('crisis' in read) return read;
  const failed = (failure: Parameters<typeof messageFailText>[0]): TellResult => {
    const { reason, retryAfterSec } = failure;
    return { failed: true, added: 0, reason, retryAfterSec, text: messageFailText(failure) };
  };
  if ('offline' in read) return failed({ reason: 'offline', retryAfterSec: 0, code: '' });

  const { ctx, info } = read;
  let { msg } = read;
  if (opts.untrusted)
    msg = { ...msg, items: msg.items.filter((item) => !item.op).map((item) => untrustedLink(item)) };

  const [only] = msg.items;
  const oneGoal = opts.door === 'goal' && msg.items.length === 1 && !!only && !only.op && !!titleOf(only);
  const waits = info.reasons.some((reason) => reason === 'edit' || reason === 'reference');
  const readAlone =
    !!info.aiFailed &&
    !oneGoal &&
    !opts.quiet &&
    !opts.untrusted &&
    !waits &&
    msg.items.length > 0 &&
    msg.items.every(isPlain);
  if (info.aiFailed && !oneGoal && !readAlone)
    return failed(info.failure ?? { reason: 'error', retryAfterSec: 0, code: '' });

  msg = await checked(msg, ctx);
  const decided = await decide(msg, opts);
  setPending({
    msg,
    ctx,
    info,
    opts,
    text,
    before: snapshotPlan(),
    undos: [],
    done: new Set(),
    added: 0,
    changed: 0,
    ids: [],
    names: [],
    lines: [],
    rest: [],
    corrected: [],
    readAlone,
    question: null,
    askLater: null,
    declined: new Set(),
    targets: new Map(),
  });
  const now = pending as PendingMessage;
  const refs = msg.items.map((item) => item.ref);
  if (decided.decision === 'ask' && decided.question) {
    note('intent_clarification', { code: decided.question.code, asks: decided.pending.length });
    now.question = decided.question;
    const waiting = new Set(decided.pending.map((issue) => issue.ref));
    await commitRefs(refs.filter((ref) => !waiting.has(ref)));
    if (now.crisis) return { crisis: true };
    if (showQuestion(decided.question)) return { asked: true, added: now.added };
    // The sheet was closed meanwhile: nobody is left to answer.
    now.question = null;
  }
  await commitRefs(refs);
  if (now.crisis) return { crisis: true };
  return now.question ? { asked: true, added: now.added } : finish(decided.decision);
}

/** What is unclear about a message, written onto it. */
export async function checked(msg: Message, ctx: PendingMessage['ctx']): Promise<Message> {
  const { value, args } = (await globalThis.TOLVEK_ENGINE?.call('message.check', [msg, ctx], true)) ?? {};
  return (args?.[0] ?? value ?? msg) as Message;
}

export const decide = (msg: Message, opts: TellOptions) =>
  engine<{ decision: Decision; question: Question | null; pending: Question[] }>('decide', [
    msg,
    { quiet: !!(opts.quiet || opts.noAsk) },
  ]);

/* Committing */

const listOf = (names: readonly string[]) => {
  const now = Date.now();
  return names.map((name) => ({ id: name.toLowerCase(), name: name.slice(0, 80), done: false, at: now }));
};

function shoppingTask(names: readonly string[], bucket: Bucket): TaskRecord {
  return {
    id: uid(),
    name: t('v2.message.shopping'),
    cat: 'Admin',
    priority: 2,
    status: 'queued',
    len: 25,
    sessionsLeft: 1,
    sessionsTotal: 1,
    sessionsDone: 0,
    bucket,
    created: Date.now(),
    fromAI: true,
    items: listOf(names),
  };
}

/** Names said for one piece of work ("call Ben, Ada and Tom") become its steps. The caller saves. */
function checklistSteps(names: readonly string[] | undefined, task: TaskRecord | undefined): void {
  if (!task || !names?.length) return;
  task.steps = names
    .slice(0, STEPS_MAX)
    .map((name) => ({ id: `s${uid()}`, text: name.slice(0, STEP_LEN), done: false }));
  task.stepsOn = true;
}

export interface GoalSteps {
  steps: { name: string; due: null }[];
  hours: number | null;
}

const MOST_STEPS = 6;
const MOST_HOURS = 400;

/** Steps and hours that the language model suggests for a goal. Its days and pace are the engine's. */
export async function goalSteps(it: Intent): Promise<{ crisis: true } | GoalSteps | null> {
  const text = it.source || it.title;
  if (looksLikeCrisis(text)) return { crisis: true };
  if (!modelReachable()) return null;
  try {
    const body = { text, kind: it.kind, deadline: it.deadline ?? null };
    const answer = await api('/api/ai/steps', { method: 'POST', body });
    if (answer['crisis'] === true) return { crisis: true };
    const given = Array.isArray(answer['steps']) ? (answer['steps'] as { name?: unknown }[]) : [];
    const steps = given
      .map((step) => ({
        name: String(step?.name ?? '')
          .trim()
          .slice(0, 90),
        due: null,
      }))
      .filter((step) => step.name)
      .slice(0, MOST_STEPS);
    const hours = Number(answer['total_hours']);
    return { steps, hours: hours > 0 ? Math.min(MOST_HOURS, hours) : null };
  } catch {
    return null;
  }
}

function withSteps(it: Intent, found: GoalSteps | null): Intent {
  const intent = structuredClone(it);
  if (found?.steps.length) Object.assign(intent, { steps: found.steps, decompose: true });
  if (found?.hours && intent.deadline && !intent.requirement?.totalMinutes)
    intent.requirement = {
      ...(intent.requirement ?? { shape: 'sessions' }),
      totalMinutes: Math.round(found.hours * 60),
    };
  return intent;
}

/** One change of existing work. False when it waits for an answer. */
async function change(now: PendingMessage, item: OpItem, bucket: Bucket, asWritten: boolean): Promise<boolean> {
  const result = await applyOp(item).catch((error: unknown) => {
    // Half a message must not be sent on and committed again: this one stays as it was, the rest goes in.
    console.debug(error);
    now.lines.push(t('v2.message.moveDeclined'));
    return undefined;
  });
  if (!result) return true;
  if ('makeList' in result) {
    const names = item.op.action === 'addItems' ? item.op.items : [];
    const task = shoppingTask(names, bucket);
    laterOnAdd(task);
    S.tasks.push(task);
    now.added++;
    now.ids.push(task.id);
    if (!now.names.includes(task.name)) now.names.push(task.name);
    return true;
  }
  if (asWritten || now.opts.quiet || now.opts.noAsk || !replyLine()) {
    // Nobody answers: better unchanged than the wrong one changed.
    now.declined.add(item.ref);
    now.lines.push(t('v2.message.moveDeclined'));
    return true;
  }
  now.msg.issues.push(result.ask as Message['issues'][number]);
  now.askLater ??= result.ask;
  return false;
}

/** New work. `made`: the first task of each item, for those that follow it. */
async function add(
  now: PendingMessage,
  op: Operation,
  intent: Intent,
  bucket: Bucket,
  made: Map<string, string>,
): Promise<void> {
  if (op.list?.length) {
    const errand = openListTask();
    const { added } = addListItems(errand, op.list);
    if (errand && added.length) {
      now.changed++;
      now.lines.push(plural('v2.list.addedTo', added.length, { name: errand.name }));
      return;
    }
  }
  placeAfterFixed(op, intent);
  const planned = await commitIntent(intent, { bucket }).catch(() => null);
  if (!planned) return;
  const tasks = planned.tasks.flatMap((task) => findTask(task.id) ?? []);
  const [first] = tasks;
  if (first && op.list?.length) first.items = listOf(op.list);
  checklistSteps(op.checklist, first);
  const follows = op.after ? made.get(op.after) : undefined;
  const stated = intent.priority === 1 || intent.priority === 3;
  for (const task of tasks) {
    autoPriority(task, stated);
    laterOnAdd(task);
    now.ids.push(task.id);
    if (follows && typeof task.at !== 'string')
      task.dependsOn = [...(task.dependsOn ?? []), { ref: follows, label: '', kind: 'task' }];
  }
  if (first && !made.has(op.ref)) made.set(op.ref, first.id);
  const pieces = [...tasks.filter((task) => task.kind !== 'travel'), ...planned.timetable];
  now.added += pieces.length;
  for (const { name } of pieces) if (!now.names.includes(name)) now.names.push(name);
  const notes = [calendarNote(planned), capacityNote(planned.capacity), planNotes(planned)];
  const line = notes.filter(Boolean).join(' ');
  if (line && !now.lines.includes(line)) now.lines.push(line);
}

/** Commits these items of the message. `asWritten`: without any further question. */
export async function commitRefs(refs: readonly string[], asWritten = false): Promise<void> {
  const now = pending;
  if (!now) return;
  const wanted = new Set(refs.filter((ref) => !now.done.has(ref)));
  if (!wanted.size) return;
  const bucket = toldBucket(now.opts.bucket);
  const made = new Map<string, string>();
  now.before = snapshotPlan();
  const operations = await engine<Operation[]>('operations', [
    now.msg,
    now.ctx,
    { goals: now.opts.door === 'goal' },
  ]);
  for (const op of operations) {
    if (!wanted.has(op.ref)) continue;
    if (op.type === 'planner') now.rest.push({ text: op.text ?? '', reason: op.reason ?? '' });
    else if (op.type === 'op') {
      const item = now.msg.items.find((one) => one.ref === op.ref) as OpItem;
      if (!(await change(now, item, bucket, asWritten))) wanted.delete(op.ref);
    } else if (op.intent) {
      let { intent } = op;
      if (op.type === 'goal') {
        const found = await goalSteps(intent);
        if (found && 'crisis' in found) {
          now.crisis = true;
          return;
        }
        intent = withSteps(intent, found);
      }
      await add(now, op, intent, bucket, made);
    }
  }
  for (const ref of wanted) now.done.add(ref);
  save();
  now.undos.unshift(planUndo(now.before));
  const ask = now.askLater;
  now.askLater = null;
  if (ask && !now.question && pending === now) showQuestion(ask);
}

/* What is said at the end */

const NAMED = 3;

/** The first sentence of the reply. */
export function addedLine(count: number, names: readonly string[]): string {
  if (!names.length) return plural('v2.message.added', count);
  const more = names.length - NAMED;
  const shown = names.slice(0, NAMED);
  if (more > 0) shown.push(t('v2.message.andMore', { count: more }));
  const said = nameList(shown);
  return count === names.length
    ? t('v2.message.addedNames', { names: said })
    : t('v2.message.addedNamesCount', { names: said, count });
}

function replyOf({ msg, added, names, lines, readAlone }: PendingMessage): string {
  const { issues } = msg;
  const has = (...codes: string[]) => issues.filter((issue) => codes.includes(issue.code));
  return [
    added > 0 && addedLine(added, names),
    ...lines,
    has('modelOnly').length && t('v2.message.checkTimes'),
    has('invented', 'overridden').some(({ field }) => ['start', 'date', 'deadline'].includes(field)) &&
      t('v2.message.keptYours'),
    has('missingTime').some(({ severity }) => severity === 'ask') && t('v2.message.noTime'),
    readAlone && added > 0 && t('v2.message.readAlone'),
  ]
    .filter(Boolean)
    .join(' ');
}

/** How long after an offer nobody can take it any more. */
const SETTLED_MS = UNDO_MS + 1000;

export async function finish(decision: Decision): Promise<Told> {
  const now = pending as PendingMessage;
  const { msg, info, opts, added, changed, ids, rest, corrected } = now;
  const answered = msg.issues.filter((issue) => issue.severity === 'answered').length;
  note(decision === 'commitWithNote' ? 'intent_commit_with_note' : 'intent_commit', {
    items: msg.items.length,
    added,
    asks: answered,
    model: info.via === 'model',
  });
  const undo = added || changed ? () => now.undos.forEach((back) => back()) : null;
  setPending(null);
  const summary = await engine<unknown>('summary', [msg]).catch(() => null);
  const learned = (accepted: boolean | null, fields: readonly string[]) =>
    noteLearning({ summary, info, accepted, corrected: fields });
  if (undo && !opts.quiet) {
    const settled = setTimeout(() => learned(true, corrected), SETTLED_MS);
    offerUndo(t('v2.plan.undoPlan'), () => {
      clearTimeout(settled);
      undo();
      note('intent_user_corrected', { how: 'undo', field: 'all' });
      learned(false, ['all']);
    });
  } else if (opts.quiet && info.via === 'model') learned(null, []);
  return {
    reply: replyOf(now),
    added,
    changed,
    ids,
    rest: rest.map((part) => part.text).join('. '),
    restReason: rest[0]?.reason ?? null,
  };
}
