// A day as blocks of time: what is fixed, and the person's own work where it was placed.
import { oncePerPaint } from '../base/once.ts';
import { scheduleOn } from '../core/flags.ts';
import type { Day } from '../core/plain.ts';
import { fixedIsDone } from '../day/attended.ts';
import { fixedFind } from '../day/fixed.ts';
import { type Commitment, commitmentsOn } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';
import { planFor } from './placed.ts';

export interface DayBlock extends Omit<Commitment, 'kind'> {
  kind: Commitment['kind'] | 'planned';
  /** The person's own work, which can be put elsewhere. */
  move?: boolean;
  done?: boolean;
}

const known = oncePerPaint(() => new Map<Day, DayBlock[]>());

export function dvBlocks(day: Day): DayBlock[] {
  const kept = known().get(day);
  if (kept) return kept;
  const blocks = commitmentsOn(day).map((c): DayBlock => {
    const fixed = c.fid ? fixedFind(c.fid, day) : null;
    return { ...c, move: !!c.taskId && !c.rest, done: !!fixed && fixedIsDone(fixed, day) };
  });
  if (scheduleOn()) {
    for (const { id, name, from, to } of planFor(day).blocks) {
      const task = findTask(id);
      if (!task) continue;
      const done = task.status === 'done';
      blocks.push({ from, to, name, kind: 'planned', taskId: String(id), move: !done, done });
    }
  }
  blocks.sort((a, b) => a.from - b.from);
  known().set(day, blocks);
  return blocks;
}
