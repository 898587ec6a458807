// The link that somebody joins a task or a session by: put on, taken off, or kept for later when it came alone.
import type { Op } from '../../../server/engine/types.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import { S } from '../core/state.ts';
import { fixedLinkSet } from '../day/fixed.ts';
import { classesOnDay } from '../day/timetable.ts';
import { findTask, isOpen } from '../tasks/measures.ts';
import { askWhich, type Candidate, findCandidate, moveCandidates, notFound } from './candidates.ts';
import { linkTask } from './links.ts';
import { type OpItem, type OpResult, pending } from './pending.ts';

type LinkOp = Extract<Op, { action: 'addLink' | 'removeLink' }>;

/** A link given on its own belongs to a meeting that was made this recently. */
const LINK_RECENT_MS = 2 * 3_600_000;
const OFFERED = 5;

/** Every week of a session is joined by the same link, so its next day stands for all of them. */
export function linkCands(op: LinkOp): Candidate[] {
  const met = new Set<string>();
  return moveCandidates(op).filter(({ kind, id, group }) => {
    const first = !met.has(group);
    met.add(group);
    return first && (op.action === 'addLink' || kind === 'fixed' || !!findTask(id)?.link);
  });
}

/** What a link that names nothing may belong to: the meeting just made, else what meets within a week. */
function meetingsNear(candidates: readonly Candidate[]): Candidate[] {
  const recent = S.tasks
    .filter((task) => isOpen(task) && task.kind === 'event' && !task.link)
    .filter((task) => (task.created ?? 0) > Date.now() - LINK_RECENT_MS)
    .sort((a, b) => (b.created ?? 0) - (a.created ?? 0))[0];
  const made = recent && candidates.find(({ key }) => key === `t:${recent.id}`);
  if (made) return [made];
  const [today, last] = [todayStr(), addDayStr(todayStr(), 7)];
  return candidates
    .filter(({ date }) => date >= today && date <= last)
    .filter(({ kind, id }) => kind === 'fixed' || findTask(id)?.kind === 'event')
    .slice(0, OFFERED);
}

/** True when done, false when it can't be, null when there is no link to take off. */
export function setLinkOn({ kind, id, date }: Candidate, op: LinkOp): boolean | null {
  const adds = op.action === 'addLink';
  if (kind === 'fixed') {
    const entry = classesOnDay(date).find((one) => one.id === id);
    if (!entry) return false;
    return adds || entry.link ? fixedLinkSet(entry, adds ? op.link : '') : null;
  }
  const task = findTask(id);
  if (!task) return false;
  if (adds) {
    if (!globalThis.TOLVEK_ICS?.safeLink(op.link)) return false;
    task.link = op.link;
    if (op.meeting) task.meeting = op.meeting;
    else delete task.meeting;
  } else {
    if (!task.link) return null;
    delete task.link;
    delete task.meeting;
  }
  return true;
}

export async function applyLink(item: OpItem, op: LinkOp): Promise<OpResult> {
  if (!pending) return undefined;
  const { lines, targets } = pending;
  const candidates = linkCands(op);
  let one = candidates.find(({ key }) => key === targets.get(item.ref));
  if (!one && !op.target) {
    const near = meetingsNear(candidates);
    if (near.length > 1) return askWhich(item.ref, near);
    one = near[0];
    if (!one && op.action === 'addLink') {
      const task = linkTask(op.link, op.meeting);
      S.tasks.push(task);
      pending.added++;
      lines.push(t('v2.message.linkKept', { name: task.name }));
      return undefined;
    }
  }
  if (!one) {
    const found = await findCandidate(item, candidates);
    if (!found) {
      const bare = op.action === 'removeLink' && (await findCandidate(item, moveCandidates(op)));
      lines.push(bare && 'is' in bare ? t('v2.message.linkNone', { name: bare.is.name }) : notFound(op));
      return undefined;
    }
    if ('ask' in found) return found;
    if (found.unsure !== undefined) return askWhich(item.ref, [found.is]);
    one = found.is;
  }
  const { name } = one;
  const set = setLinkOn(one, op);
  if (set === null) lines.push(t('v2.message.linkNone', { name }));
  if (!set) return undefined;
  pending.changed++;
  lines.push(t(op.action === 'addLink' ? 'v2.message.linkAdded' : 'v2.message.linkRemoved', { name }));
  return undefined;
}
