// What waits on the server: lines from shortcuts, programs and assistants, and mail. Each is read as if it had been typed,
// and can only add. The server lets go of it once it holds the copy in which it was done.
import { crisisKind } from '../../../server/base/crisis.ts';
import { metServer } from '../account/sync-lock.ts';
import { board } from '../base/board.ts';
import { isRecord, type Plain } from '../base/records.ts';
import { plural } from '../base/words.ts';
import { aiOff, modelThere } from '../core/ai.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { unsent } from '../core/known.ts';
import { lockedBy } from '../core/lease.ts';
import type { Instant } from '../core/plain.ts';
import { records } from '../core/records/hold.ts';
import { sess } from '../core/running.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import { api } from '../core/sync/api.ts';
import { pushCloud, serverMoved, syncNow } from '../core/sync/exchange.ts';
import { offline } from '../core/sync/network.ts';
import { earCame } from '../frame/ear.ts';
import { crisisInstead } from '../frame/help.ts';
import { render } from '../frame/render.ts';
import { toast } from '../frame/toast.ts';
import { replyLine } from '../tell/box.ts';
import { pending } from '../tell/pending.ts';
import { askPlanner } from '../tell/planner.ts';
import { addRecord, inboxPlainTask, type Via } from './given.ts';
import { applyInboxCalendar } from './invitation.ts';
import { addMail } from './mail.ts';

export interface InboxItem {
  id: string;
  via: string;
  text: string;
  /** Calendar texts that came with it. */
  cal: string[];
  /** As a program gave it. */
  task: { name: string; due?: string; at?: string; minutes?: number } | null;
  /** When it was sent, and how often the server has handed it out. */
  at: Instant;
  tries: number;
}

const REMEMBERED = 100;
/** So often a line may be refused before it is kept as it is. */
const TRIES = 3;
const AGAIN_MS = 30_000;

const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

function itemOf(x: Plain): InboxItem {
  const { id, via, text, cal, task, at, tries } = x;
  const given = isRecord(task) && textOf(task.name) ? task : null;
  return {
    id: String(id),
    via: textOf(via),
    text: textOf(text).trim(),
    cal: Array.isArray(cal) ? cal.filter((each) => typeof each === 'string') : [],
    task: given as InboxItem['task'],
    at: typeof at === 'number' && at > 0 ? Math.min(at, Date.now()) : Date.now(),
    tries: Number(tries) || 1,
  };
}

/** "later": it could not be read yet and has to wait. "skip": dealt with, and nothing was added. */
export async function takeInboxItem(item: InboxItem): Promise<'added' | 'skip' | 'later'> {
  const { text, task, at } = item;
  await earCame();
  const via: Via = item.via === 'email' ? 'email' : 'shortcut';
  const inDanger = crisisKind(text) === 'crisis';
  if (inDanger) crisisInstead(text);
  // Beside an invitation the words are a covering note: read as well, they would be a task for a meeting in the week.
  const added =
    applyInboxCalendar(item.cal) ||
    (!inDanger && (task ? addRecord(task, via, at) : !!text && (await addWords(item, via))));
  if (added === 'later') return 'later';
  if (added && via === 'email') board.gaTrack?.('email_to_planner_used');
  return added ? 'added' : 'skip';
}

async function addWords({ text, at, tries }: InboxItem, via: Via): Promise<boolean | 'later'> {
  const isMail = via === 'email' && text.includes('\n');
  try {
    if (!isMail || (modelThere() && !aiOff())) {
      const result = await askPlanner(text, {
        quiet: true,
        bucket: 'now',
        via,
        untrusted: true,
        saidAt: at,
      });
      if (result === 'planned' || result === 'owned') return true;
      if (result === 'crisis') return false;
      if (result === 'offline') return 'later';
      if (result === 'failed') throw new Error('It could not be read');
    }
    if (isMail) return await addMail(text, at);
  } catch (error) {
    console.debug(error);
    // What is refused again and again would hold up everything behind it.
    if (offline() || tries < TRIES) return 'later';
  }
  return inboxPlainTask(text, via);
}

/** Somebody has been asked about what they told, and can still answer: only one message at a time is worked through. */
const isAnswering = (): boolean => !!pending && !!replyLine();

/** Each save takes the account over: it stays with the device that is in somebody's hand. */
const mayTake = (): boolean => !!token() && !demoOn() && !lockedBy() && !isAnswering();

/** The last ones dealt with: a word to the server that was lost makes nothing twice. */
function remember(id: string): void {
  S.inboxTaken = [...S.inboxTaken.filter((one) => one !== id), id].slice(-REMEMBERED);
  save({ edit: false });
}

/** Dealt with here, and the server still keeps them. */
const owed = new Set<string>();

/**
 * Lets the server forget them, once it holds the copy in which it was done: a browser that is emptied before that must
 * not take the only one along.
 */
async function letGo(): Promise<boolean> {
  const ids = [...owed];
  if (!ids.length) return true;
  if (unsent() && !(await pushCloud())) return false;
  try {
    await api('/api/inbox/ack', { method: 'POST', body: { ids: ids.map(Number) } });
  } catch {
    return false;
  }
  for (const id of ids) owed.delete(id);
  return true;
}

interface Round {
  added: number;
  /** There may be more, and it can be dealt with. */
  more: boolean;
}

/** One round of what the server hands out. */
async function takeRound(): Promise<Round> {
  const items = records((await api('/api/inbox')).items).map(itemOf);
  // Others may have dealt with what came before: an invitation is called off where it stands.
  if (items.length && (await serverMoved())) await syncNow();
  let added = 0;
  let waits = !items.length;
  for (const item of items) {
    if (!S.inboxTaken.includes(item.id)) {
      const result = mayTake() ? await takeInboxItem(item).catch(() => 'later' as const) : 'later';
      waits = result === 'later';
      if (waits) break;
      remember(item.id);
      if (result === 'added') added++;
    }
    owed.add(item.id);
  }
  if (added) {
    // A session holds the world off: what came in stands in the plan afterwards.
    if (!sess) toast(plural('v2.inbox.added', added));
    render();
  }
  return { added, more: (await letGo()) && !waits };
}

let soon: ReturnType<typeof setTimeout> | undefined;

async function takeAll(): Promise<number> {
  if (!token() || demoOn()) return 0;
  await metServer();
  let all = 0;
  for (let more = await letGo(); more && mayTake(); ) {
    const round = await takeRound();
    all += round.added;
    more = round.more;
  }
  clearTimeout(soon);
  if (owed.size || isAnswering()) soon = setTimeout(() => void loadInbox().catch(() => undefined), AGAIN_MS);
  return all;
}

let running: Promise<number> | null = null;
let again = false;

/** Gives how many have added something. Asked for again meanwhile, it looks once more. */
export function loadInbox(): Promise<number> {
  if (running) {
    again = true;
    return running;
  }
  running = (async () => {
    let all = 0;
    do {
      again = false;
      all += await takeAll();
    } while (again);
    return all;
  })().finally(() => {
    running = null;
  });
  return running;
}
