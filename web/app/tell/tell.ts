// "Tell Tolvek": one free sentence becomes work, changes, or a question. Words are read elsewhere; here the plan is
// changed, by the same planner, movers and removers that the rest of the application uses.
import type { Item, Message } from '../../../server/engine/types.ts';
import { nameList, plural, t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { cut } from '../core/records/hold.ts';
import { openListTask } from '../tasks/lists.ts';
import { offerUndo, UNDO_MS } from '../tasks/undo.ts';
import { offIn } from './free-days.ts';
import { toldLately } from './known.ts';
import { untrustedLink } from './links.ts';
import { noteLearning } from './outcome.ts';
import { type PendingMessage, pending, type Question, setPending, type TellOptions } from './pending.ts';
import { askNext } from './question.ts';
import { engine, messageFailText, noteUse, readMessage } from './read.ts';
import { commitRefs } from './round.ts';
import { snapshotPlan, undoPlan } from './snapshot.ts';
import { noteCounted, offerBack } from './take-back.ts';

export type Decision = 'ask' | 'commit' | 'commitWithNote';

export interface Told {
  reply: string;
  added: number;
  changed: number;
  ids: string[];
  /** What could not be read as work, for the planner. */
  rest: string;
  restReason: string | null;
  /** Words that nothing was made of. */
  left: string;
  /** The way back that was offered, for whoever offers a later one in its place. */
  undo: Instant | null;
}

export type TellResult =
  | { crisis: true }
  | { failed: true; added: 0; reason: string; retryAfterSec: number; text: string }
  | { asked: true; added: number }
  | Told;

const titleOf = (item: Item): string => item.intent?.title?.trim() ?? '';

/** Short names of new work: these can be taken down as written when nobody can say more. */
const SHORT = { letters: 60, words: 8 };
const isPlain = (item: Item): boolean => {
  // A change that the rules read is read beside the plan, and needs nobody else.
  if (item.op) return true;
  const title = titleOf(item);
  return !!title && title.length <= SHORT.letters && title.split(/\s+/).length <= SHORT.words;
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
    msg.items.some((item) => item.op?.action !== 'tell') &&
    msg.items.every(isPlain);
  if (info.aiFailed && !oneGoal && !readAlone)
    return failed(info.failure ?? { reason: 'error', retryAfterSec: 0, code: '' });

  msg = await checked(msg, ctx);
  const decided = await decide(msg, opts);
  // Nobody answers any more what it still asked.
  if (pending) settle(pending);
  setPending({
    msg,
    ctx,
    info,
    opts,
    text,
    before: snapshotPlan(),
    undos: [],
    back: null,
    done: new Set(),
    added: 0,
    changed: 0,
    ids: [],
    names: [],
    lines: [],
    weighed: '',
    rest: [],
    left: [],
    kept: [],
    settled: [],
    corrected: [],
    readAlone,
    question: null,
    askLater: null,
    declined: new Set(),
    targets: new Map(),
  });
  const now = pending as PendingMessage;
  addEventListener('pagehide', () => settle(now), { once: true });
  const refs = msg.items.map((item) => item.ref);
  if (decided.decision === 'ask' && decided.question) {
    noteUse('intent_clarification', { code: decided.question.code, asks: decided.pending.length });
    now.question = decided.question;
    const waiting = new Set(decided.pending.map((issue) => issue.ref));
    await commitRefs(refs.filter((ref) => !waiting.has(ref)));
    if (now.crisis) return { crisis: true };
    if (askNext(decided.question)) return { asked: true, added: now.added };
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

/* What is said at the end */

/** The box holds all of it. */
const QUOTED = 160;
const short = (said: string): string => (said.length > QUOTED ? `${cut(said, QUOTED).trimEnd()}…` : said);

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

function replyOf({ msg, added, names, lines, left, weighed, readAlone }: PendingMessage): string {
  const { issues } = msg;
  const has = (...codes: string[]) => issues.filter((issue) => codes.includes(issue.code));
  return [
    added > 0 && addedLine(added, names),
    ...lines,
    left.length && t('v2.message.leftAsIs', { words: short(left.join('. ')) }),
    weighed,
    has('modelOnly').length && t('v2.message.checkTimes'),
    has('invented', 'overridden').some(({ field }) => ['start', 'date', 'deadline'].includes(field)) &&
      t('v2.message.keptYours'),
    has('missingTime').some(({ severity }) => severity === 'ask') && t('v2.message.noTime'),
    readAlone && !left.length && added > 0 && t('v2.message.readAlone'),
  ]
    .filter(Boolean)
    .join(' ');
}

/** How long after an offer nobody can take it any more. */
const SETTLED_MS = UNDO_MS + 1000;

/** Work that was ticked is counted and paid once the offer to take it back has passed, or the page is left. */
function settle(now: PendingMessage): void {
  const counted = now.settled.splice(0).flatMap((count) => count() ?? []);
  if (now.back && counted.length) noteCounted(now.back, counted);
}

export function finish(decision: Decision): Told {
  const now = pending as PendingMessage;
  const { msg, ctx, info, opts, added, changed, ids, rest, corrected } = now;
  const answered = msg.issues.filter((issue) => issue.severity === 'answered').length;
  noteUse(decision === 'commitWithNote' ? 'intent_commit_with_note' : 'intent_commit', {
    items: msg.items.length,
    added,
    asks: answered,
    model: info.via === 'model',
  });
  setPending(null);
  if (!opts.quiet && (added || changed))
    toldLately(
      [
        ...ids,
        ...msg.items.flatMap(({ op, list }) =>
          op && 'keys' in op ? op.keys : list || op?.action === 'addItems' ? (openListTask()?.id ?? []) : [],
        ),
      ],
      ctx.known,
      offIn(msg.items),
    );
  // Nobody waits for what is only counted.
  const summary = engine<unknown>('summary', [msg]).catch(() => null);
  const learned = async (accepted: boolean | null, fields: readonly string[]) =>
    noteLearning({ summary: await summary, info, accepted, corrected: fields });
  if ((added || changed) && !opts.quiet) {
    const settled = setTimeout(() => {
      void learned(true, corrected);
      settle(now);
    }, SETTLED_MS);
    const also = () => {
      clearTimeout(settled);
      now.settled = [];
      noteUse('intent_user_corrected', { how: 'undo', field: 'all' });
      void learned(false, ['all']);
    };
    if (now.back) offerBack(now.back, also);
    else offerUndo(t('v2.plan.undoPlan'), () => now.undos.forEach(undoPlan));
  } else {
    settle(now);
    if (opts.quiet && info.via === 'model') void learned(null, []);
  }
  return {
    reply: replyOf(now),
    added,
    changed,
    ids,
    rest: rest.map((part) => part.text.replace(/^[\s,;.]+/, '')).join('. '),
    restReason: rest[0]?.reason ?? null,
    // The goal sheet keeps its words by itself, and a question is no goal.
    left: (opts.door === 'goal' ? now.left : [...now.left, ...now.kept]).join('. '),
    undo: now.back,
  };
}
