// Committing the items of a told message: new work through the planner, changes through their own movers.

import { looksLikeCrisis } from '../../../server/base/crisis.ts';
import type { Intent, Message, Operation } from '../../../server/engine/types.ts';
import { board } from '../base/board.ts';
import { nameList, plural, t } from '../base/words.ts';
import { modelReachable } from '../core/ai.ts';
import { STEPS_MAX } from '../core/records/task.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { type Bucket, isBucket, type TaskRecord } from '../core/task.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { autoPriority } from '../tasks/buckets.ts';
import { laterOnAdd } from '../tasks/later.ts';
import { addListItems, listItems } from '../tasks/lists.ts';
import { findTask } from '../tasks/measures.ts';
import { spreadNew } from '../tasks/rebalance.ts';
import { newStep } from '../tasks/steps.ts';
import { placeAfterFixed } from './after-fixed.ts';
import { replyLine } from './box.ts';
import { calendarNote, capacityNote, commitIntent, planNotes } from './commit.ts';
import { fixedNames, madeNames, oftenOf, withWhat } from './made-names.ts';
import { applyOp, leaveIt } from './operations.ts';
import { type OpItem, type PendingMessage, pending } from './pending.ts';
import { askNext } from './question.ts';
import { engine } from './read.ts';
import { planUndo, snapshotPlan } from './snapshot.ts';
import { keepBack } from './take-back.ts';
import { openErrand, standsAs } from './told-before.ts';
import { toldTask } from './told-task.ts';

/** Where told work goes when the door does not say. */
export const toldBucket = (asked?: string): Bucket =>
  isBucket(asked) ? asked : isBucket(S.aiBucket) ? S.aiBucket : 'now';

const listOf = (names: readonly string[]) => {
  const now = Date.now();
  return names.map((name) => ({ id: name.toLowerCase(), name: name.slice(0, 80), done: false, at: now }));
};

const shoppingTask = (names: readonly string[], bucket: Bucket): TaskRecord =>
  toldTask(t('v2.message.shopping'), { bucket, items: listOf(names) });

/** Names said for one piece of work ("call Ben, Ada and Tom") become its steps. The caller saves. */
function checklistSteps(names: readonly string[] | undefined, task: TaskRecord | undefined): void {
  if (!task || !names?.length) return;
  task.steps = names.slice(0, STEPS_MAX).map(newStep);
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
  // What was told to the goal sheet is a goal
  if (/^(?:task|project|backlog)$/.test(intent.kind)) intent.kind = 'outcome';
  if (found?.steps.length) Object.assign(intent, { steps: found.steps, decompose: true });
  if (found?.hours && intent.deadline && !intent.requirement?.totalMinutes)
    intent.requirement = {
      ...(intent.requirement ?? { shape: 'sessions' }),
      totalMinutes: Math.round(found.hours * 60),
    };
  return intent;
}

const MOST_ASKED = 3;

/** What a change is about may stand on today's plan alone, which nobody may have looked at since something came to it. */
async function layToday(): Promise<void> {
  const client = globalThis.TOLVEK_ENGINE;
  // The order of work is asked first, and then where it finds room.
  for (let asked = 0; asked < MOST_ASKED; asked++) {
    const since = client?.mark() ?? 0;
    board.todayPlan?.();
    if (!client?.missed(since)) return;
    await client.settled();
  }
}

/** One change of existing work. False when it waits for an answer. */
async function change(
  now: PendingMessage,
  item: OpItem,
  bucket: Bucket,
  asWritten: boolean,
): Promise<boolean> {
  const result = await applyOp(item).catch((error: unknown) => {
    // Half a message must not be sent on and committed again: this one stays as it was, the rest goes in.
    console.debug(error);
    leaveIt(now, item);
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
    now.names.push(withWhat(task.name, task));
    return true;
  }
  if (asWritten || now.opts.quiet || now.opts.noAsk || !replyLine()) {
    // Nobody answers: better unchanged than the wrong one changed.
    now.declined.add(item.ref);
    leaveIt(now, item);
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
  const day = intent.startDate ?? intent.deadline;
  const errand = openErrand();
  // The list would lose a day that was said
  if (op.list?.length && (!day || day === (errand?.day || errand?.deadline))) {
    const { added, already } = addListItems(errand, op.list);
    // What was ticked already is wanted anew.
    const waits = listItems(errand).filter((item) => !item.done && already.includes(item.name));
    if (errand && added.length) {
      now.changed++;
      now.lines.push(plural('v2.list.addedTo', added.length, { name: errand.name }));
      return;
    }
    if (waits.length && waits.length === already.length) {
      now.lines.push(t('v2.list.alreadyOn', { names: nameList(already) }));
      return;
    }
  }
  placeAfterFixed(op, intent);
  const stands = standsAs(intent);
  if (stands) {
    now.lines.push(t('v2.message.moveSame', { name: stands }));
    return;
  }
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
  const work = tasks.filter((task) => task.kind !== 'travel');
  const { goal, timetable } = planned;
  const follow = work.filter((task) => task.followOf);
  const own = work.filter((task) => !task.followOf);
  const names = [...madeNames(own, intent), ...fixedNames(timetable), ...madeNames(follow, intent)];
  // A limit lays out no work, and is kept all the same.
  if (!names.length && goal) names.push(withWhat(goal.name, undefined, oftenOf(intent)));
  now.added += work.length + timetable.length || names.length;
  for (const name of names) if (!now.names.includes(name)) now.names.push(name);
  const week = calendarNote(planned);
  if (week && !now.lines.includes(week)) now.lines.push(week);
  // Each thing is weighed with those before it, so the last word on the whole is the one that holds. Of a single errand
  // nothing lies past its day, however full that is.
  const weighs = work.length > 1 || !!goal;
  const weighed = [capacityNote(planned.capacity), weighs && planNotes(planned)].filter(Boolean).join(' ');
  now.weighed = weighed || now.weighed;
}

/** Commits these items of the message. `asWritten`: without any further question. */
export async function commitRefs(refs: readonly string[], asWritten = false): Promise<void> {
  const now = pending;
  if (!now) return;
  const wanted = new Set(refs.filter((ref) => !now.done.has(ref)));
  if (!wanted.size) return;
  const bucket = toldBucket(now.opts.bucket);
  const made = new Map<string, string>();
  const all = await engine<Operation[]>('operations', [
    now.msg,
    now.ctx,
    { goals: now.opts.door === 'goal' },
  ]);
  const operations = all.filter((op) => wanted.has(op.ref));
  // The model takes its time: all of it is asked before anything changes, so that a goal comes whole or not at all.
  const steps = new Map<Operation, GoalSteps | null>();
  for (const op of operations) {
    if (op.type !== 'goal' || !op.intent) continue;
    const found = await goalSteps(op.intent);
    if (found && 'crisis' in found) {
      now.crisis = true;
      return;
    }
    steps.set(op, found);
  }
  if (operations.some(({ type }) => type === 'op')) await layToday();
  now.before = snapshotPlan();
  for (const op of operations) {
    if (op.type === 'planner') now.rest.push({ text: op.text ?? '', reason: op.reason ?? '' });
    else if (op.type === 'op') {
      const item = now.msg.items.find((one) => one.ref === op.ref) as OpItem;
      if (!(await change(now, item, bucket, asWritten))) wanted.delete(op.ref);
    } else if (op.intent) {
      const intent = op.type === 'goal' ? withSteps(op.intent, steps.get(op) ?? null) : op.intent;
      await add(now, op, intent, bucket, made);
    }
  }
  for (const ref of wanted) now.done.add(ref);
  followFixed();
  save();
  // Before the way back is laid: what made room for it goes back as well.
  const due = new Map(now.before.tasks.map((task) => [task.id, task.deadline]));
  const changed = S.tasks.filter(({ id, deadline }) => !due.has(id) || due.get(id) !== deadline);
  await spreadNew(changed).catch(() => undefined);
  const way = planUndo(now.before);
  now.undos.unshift(way);
  // Also while a question waits, which nobody may answer. "Undo" itself is no step to go back to.
  const step = !now.opts.quiet && !now.msg.items.some(({ op }) => op?.action === 'undo');
  if (step && (now.added || now.changed)) now.back = keepBack(way, now.back, now.text);
  const ask = now.askLater;
  now.askLater = null;
  if (ask && !now.question && pending === now) askNext(ask);
}
