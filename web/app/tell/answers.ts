// The answers to a question about a told message.
import type { Message } from '../../../server/engine/types.ts';
import { isHhmm } from '../base/clock.ts';
import { t } from '../base/words.ts';
import { cut } from '../core/records/hold.ts';
import { crisisInstead } from '../frame/help.ts';
import { render } from '../frame/render.ts';
import { closeOverlay, openPanel } from '../frame/sheets.ts';
import { toast } from '../frame/toast.ts';
import { keepTellDraft, planBox, replyLine } from './box.ts';
import { meetTold } from './meet.ts';
import { type PendingMessage, pending, setPending } from './pending.ts';
import { afterTelling } from './planner.ts';
import { askNext } from './question.ts';
import { engine, noteUse } from './read.ts';
import { commitRefs } from './round.ts';
import { checked, type Decision, decide, finish } from './tell.ts';

/** So much of what was said is said again. */
const SAID_MAX = 80;
const READ_MS = 5000;

const TARGETS = ['targetAmbiguous', 'moveConfirm'];

/** Commits all but what waits for another answer. False when that was the end of the message. */
async function commitBut(
  now: PendingMessage,
  waiting: ReadonlySet<string>,
  asWritten = false,
): Promise<boolean> {
  const refs = now.msg.items.map((item) => item.ref);
  await commitRefs(
    refs.filter((ref) => !waiting.has(ref)),
    asWritten,
  );
  if (pending !== now) return false;
  if (!now.crisis) return true;
  setPending(null);
  crisisInstead();
  return false;
}

async function commitAll(now: PendingMessage, decision: Decision, asWritten = false): Promise<void> {
  now.question = null;
  if (!(await commitBut(now, new Set(), asWritten)) || now.question) return;
  // What was left over waited for the answer too.
  await afterTelling(finish(decision), now.opts);
  meetTold();
}

/** One at a time: a double tap answers once. */
let answering: Promise<void> | null = null;

function once(work: () => Promise<void>): Promise<void> {
  answering ??= work()
    // The question stays, and the next press tries again.
    .catch((error: unknown) => console.debug(error))
    .finally(() => {
      answering = null;
    });
  return answering;
}

export const answerMessage = (choice: string): Promise<void> =>
  once(async () => {
    const now = pending;
    const question = now?.question;
    if (!now || !question) return;
    const { code, ref, field } = question;
    if (code === 'missingTime' && choice !== 'later' && !isHhmm(choice)) return;
    let said = choice;
    const no = TARGETS.includes(code) && (choice === 'no' || choice === '__none');
    if (no) said = 'no';
    const msg = await engine<Message>('answer', [now.msg, question, said]);
    const next = await checked(msg, now.ctx);
    const decided = await decide(next, now.opts);
    // Only now is anything kept: a lost connection leaves the question as it was.
    if (pending !== now) return;
    if (no) now.declined.add(ref);
    else if (TARGETS.includes(code)) now.targets.set(ref, question.key ?? choice);
    now.msg = next;
    now.corrected.push(field === 'start' || code === 'missingTime' ? 'start' : field || code);
    noteUse('intent_user_corrected', { how: 'answer', field: code });
    if (decided.decision === 'ask' && decided.question) {
      // What was answered is done, also when nobody answers the next one.
      now.question = decided.question;
      if (!(await commitBut(now, new Set(decided.pending.map((issue) => issue.ref))))) return;
      // Left meanwhile: nobody answers this one.
      if (askNext(decided.question) || !replyLine()) return;
    }
    await commitAll(now, decided.decision);
  });

/** The clock time in the question's own field. An empty one leaves the question standing. */
export function answerTime(): void {
  const field = document.getElementById('planTime') as HTMLInputElement | null;
  if (field?.value) void answerMessage(field.value);
  else field?.focus();
}

/** Everything that still waits goes in as it was written. */
export const skipQuestions = (): Promise<void> =>
  once(async () => {
    if (pending) await commitAll(pending, 'commitWithNote', true);
  });

/**
 * The sheet is left with a question open: nothing more comes of the message, for what it was taken to mean may be wrong.
 * What was about it is found in the box again.
 */
export function leaveTelling(): void {
  const inPlan = !!openPanel('plan');
  const words = planBox()?.value ?? '';
  for (const key of ['plan', 'rescue'] as const) if (openPanel(key)) closeOverlay(key);
  const now = pending;
  if (!now?.question) return;
  // An answer that was just given still counts.
  void Promise.resolve(answering).then(() => {
    if (pending && pending !== now) return;
    if (!pending) {
      keepTellDraft();
      return;
    }
    now.question = null;
    now.msg = { ...now.msg, items: now.msg.items.filter((item) => now.done.has(item.ref)) };
    const { rest, left } = finish('commitWithNote');
    const draft = [words, rest, left].filter(Boolean).join('\n');
    if (inPlan) {
      keepTellDraft(draft);
      if (draft) toast(t('v2.message.leftAsIs', { words: cut(draft, SAID_MAX) }), READ_MS);
    }
    render();
  });
}
