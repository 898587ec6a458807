// The one door through which every sentence meant for planning passes, whoever sends it: typed into the sheet, mailed in,
// or said to a phone. Each way on takes what it can, and only what it hands back goes further.
import { besideDanger, crisisKind } from '../../../server/base/crisis.ts';
import { t } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { intentOn, messageOn } from '../core/flags.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api, failure, leave } from '../core/sync/api.ts';
import { offline } from '../core/sync/network.ts';
import { crisisInstead, showConcern } from '../frame/help.ts';
import { needsConnection } from '../frame/net.ts';
import { render } from '../frame/render.ts';
import { noteFailure } from '../progress/research.ts';
import { showTellPriorities } from '../tasks/told-priorities.ts';
import { applyPlan } from './apply.ts';
import { aiBusy, aiSay, holdBack, leaveInBox } from './box.ts';
import { plannerContext } from './context.ts';
import { runRequests, setPendingIntent } from './intent.ts';
import { plannerLinks, restorePlanLinks } from './links.ts';
import type { TellOptions } from './pending.ts';
import { planHere } from './plan-here.ts';
import { noteUse } from './read.ts';
import { toldBucket } from './round.ts';
import { planUndo, snapshotPlan } from './snapshot.ts';
import { tellSteps } from './steps.ts';
import { stepsSaid } from './steps-said.ts';
import { keepBack, offerBack } from './take-back.ts';
import { type Told, tellTolvek } from './tell.ts';
import { noteTellTopic } from './topics.ts';

export type Planned =
  | 'crisis'
  | 'steps'
  | 'asked'
  | 'owned'
  | 'nothing'
  | 'aiOff'
  | 'failed'
  | 'offline'
  | 'noAccount'
  | 'planned';

export type AskOptions = Pick<TellOptions, 'quiet' | 'untrusted' | 'bucket' | 'via' | 'saidAt'>;

export async function askPlanner(text: string, opts: AskOptions = {}): Promise<Planned> {
  const { quiet = false, untrusted = false } = opts;
  const kind = crisisKind(text);
  if (kind === 'crisis') {
    crisisInstead(text);
    return 'crisis';
  }
  const work = besideDanger(text);
  if (work && !quiet && !untrusted) noteTellTopic(work);
  // Somebody's danger is no work. Said alone, its words stay in the box.
  const result = work ? await inTurn(() => through(work, opts)) : 'nothing';
  if (!quiet && kind === 'concern') showConcern();
  return result;
}

let last: Promise<unknown> = Promise.resolve();

/** One message is worked through at a time: what somebody types, and what comes in by itself. */
function inTurn<T>(job: () => Promise<T>): Promise<T> {
  const run = last.then(job);
  last = run.catch(() => undefined);
  return run;
}

async function through(text: string, opts: AskOptions): Promise<Planned> {
  const { quiet = false, untrusted = false, via = null, saidAt } = opts;
  const bucket = toldBucket(opts.bucket);
  // Only what somebody typed: a line that came in by itself is work, whatever it reads like.
  const steps = quiet || untrusted ? null : stepsSaid(text);
  const broken = steps && (await breakDown(steps, text));
  if (broken) return broken;
  if (!messageOn()) return intentOn() ? asIntent(text, opts) : planRest(text, '', opts);
  if (!quiet) aiBusy(true);
  const told = await tellTolvek(text, { bucket, quiet, via, untrusted, ...(saidAt && { saidAt }) }).catch(
    (error: unknown) => {
      console.debug(error);
      return null;
    },
  );
  if (!quiet) aiBusy(false);
  if (!told) return planRest(text, '', opts);
  if ('crisis' in told) {
    crisisInstead(text);
    return 'crisis';
  }
  if ('failed' in told) {
    if (!quiet) aiSay(told.text, true);
    return told.reason === 'aiOff' ? 'aiOff' : 'failed';
  }
  if ('asked' in told) {
    render();
    return 'asked';
  }
  return afterTelling(told, opts);
}

/** Request by request. What the engine doesn't plan by itself goes on, with what was read of it. */
async function asIntent(text: string, opts: AskOptions): Promise<Planned> {
  const { quiet = false } = opts;
  if (!quiet) aiBusy(true);
  const before = snapshotPlan();
  const run = await runRequests(text, { bucket: toldBucket(opts.bucket) }).catch(() => null);
  if (!quiet) aiBusy(false);
  if (run?.crisis) {
    crisisInstead(text);
    return 'crisis';
  }
  const several = !!run && 'multi' in run;
  if (!run?.owned) {
    setPendingIntent(several ? null : (run?.intent ?? null));
    return planRest(text, '', opts);
  }
  const said = [run.reply, run.note].filter(Boolean).join('\n\n') || t('v2.commit.set');
  noteUse('task_added', { count: run.added, manual: false, kind: run.intent?.kind ?? 'task' });
  const undo = quiet || !run.added ? null : keepBack(planUndo(before));
  render();
  if (several && run.rest) {
    const result = await planRest(run.rest, said, opts, undo);
    return quiet && result !== 'crisis' ? 'owned' : result;
  }
  if (!quiet) aiSay(said);
  if (undo) offerBack(undo);
  return 'owned';
}

/** Breaks the task that is named into steps. Null when that failed: the sentence then goes on as any other. */
async function breakDown(named: { name: string }, text: string): Promise<Planned | null> {
  aiBusy(true);
  const answer = await tellSteps(named).catch((error: unknown) => {
    console.debug(error);
    return null;
  });
  aiBusy(false);
  if (!answer) return null;
  if ('crisis' in answer) {
    crisisInstead(text);
    return 'crisis';
  }
  aiSay(answer.text);
  render();
  return 'steps';
}

/** What a finished message says, and what it left over. */
export async function afterTelling(told: Told, opts: AskOptions): Promise<Planned> {
  const { reply, added, changed, ids, rest, restReason, left } = told;
  if (added) noteUse('task_added', { count: added, manual: false, kind: 'message' });
  if (rest) {
    noteUse('planner_ai_fallback', { reason: restReason ?? 'rest' });
    render();
    const result = await planRest(rest, reply, opts, told.undo);
    if (left && !opts.quiet) leaveInBox(left);
    if (ids.length && !opts.quiet) showTellPriorities(ids);
    // What has been added once must not be read again from its beginning.
    return opts.quiet && (added || changed) && result !== 'crisis' ? 'owned' : result;
  }
  if (!opts.quiet) {
    const done = added || changed;
    aiSay(reply || t(done ? 'v2.commit.set' : 'v2.message.errorNothing'), !reply && !done);
    if (left) leaveInBox(left);
    if (ids.length) showTellPriorities(ids);
  }
  render();
  return added || changed ? 'owned' : 'nothing';
}

const failedBy = (status: number): string => {
  if (status === 401 || status === 403) return 'signedOut';
  if (status === 429) return 'refused';
  if (status >= 500) return 'server';
  if (status === 400) return 'badInput';
  return status ? 'unknown' : 'network';
};

/**
 * Words that are no work by themselves: the server's planner answers them. `prefix`: what was said until here, and `undo`
 * the way back from it.
 */
export async function planRest(
  text: string,
  prefix: string,
  opts: AskOptions,
  undo: Told['undo'] = null,
): Promise<Planned> {
  const { quiet = false, untrusted = false, via = null } = opts;
  const say = (message: string, failed = false) => {
    if (quiet) return;
    aiSay([prefix, message].filter(Boolean).join('\n\n'), failed);
    // What came before is in the plan: sent again, it would be there twice.
    if (failed && prefix) holdBack(text);
  };
  if (aiOff() && modelThere()) {
    say(t('v2.ai.offRest'), true);
    return 'aiOff';
  }
  if (offline()) {
    say(needsConnection(t('v2.plan.planningAI')), true);
    return 'offline';
  }
  if (!token() && !demoOn()) {
    if (!quiet) leave();
    return 'noAccount';
  }
  if (!quiet) aiBusy(true);
  const links = plannerLinks(text);
  try {
    const said = globalThis.TOLVEK_ICS?.maskForModel(text).text ?? text;
    const context = plannerContext();
    const plan = demoOn()
      ? await planHere(said, context)
      : await api('/api/ai/plan', { method: 'POST', body: { text: said, context } });
    if (!quiet) aiBusy(false);
    if (plan['crisis'] === true) {
      crisisInstead(text);
      return 'crisis';
    }
    const before = new Set(S.tasks.map((task) => String(task.id)));
    const did = applyPlan(plan, { untrusted, quiet, bucket: toldBucket(opts.bucket), via, prefix, undo });
    // After a change it is found in the box again, not lost with the answer.
    if (!quiet && typeof plan['left'] === 'string' && plan['left']) leaveInBox(plan['left']);
    if (links.length) {
      restorePlanLinks(links, before, untrusted);
      save();
      render();
    }
    return quiet && !prefix && !did.added && !did.changed && !did.dropped ? 'nothing' : 'planned';
  } catch (error) {
    if (!quiet) aiBusy(false);
    const { status = 0, message } = failure(error);
    say((status && message) || t('v2.plan.unreachable'), true);
    noteFailure('planner', failedBy(status));
    return 'failed';
  }
}
