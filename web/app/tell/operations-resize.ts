// "The report is five hours in sittings of 50 minutes": how big existing work is.
import type { Op } from '../../../server/engine/types.ts';
import { fmtHm } from '../base/lengths.ts';
import { t } from '../base/words.ts';
import { findTask } from '../tasks/measures.ts';
import { resizeTask } from '../tasks/resize.ts';
import { askWhich, findCandidate, moveCandidates, notFound } from './candidates.ts';
import { type OpItem, type OpResult, pending } from './pending.ts';
import { allPiecesOf, layAnew, thingName } from './pieces.ts';

export async function applyResize(item: OpItem, op: Extract<Op, { action: 'resize' }>): Promise<OpResult> {
  // Sessions are left out before the search, so that one of the same name can't be found or asked
  // about.
  const tasks = moveCandidates(op).filter(({ kind }) => kind === 'task');
  const found = await findCandidate(item, tasks);
  if (found && 'ask' in found) return found;
  // Nothing found means no task and no pieces, which ends at notFound below.
  const task = findTask(found?.is.id);
  const pieces = task ? allPiecesOf(task) : [];
  // Which piece is meant is no question: the words are about all of it.
  if (found?.unsure !== undefined && pieces.length < 2) return askWhich(item.ref, [found.is]);
  if (!pending) return undefined;
  if (!task) {
    pending.lines.push(notFound(op));
    return undefined;
  }
  // Several pieces are laid anew from the total alone. When layAnew declines, the one task found
  // is resized instead.
  if (pieces.length > 1 && (await layAnew(pieces, { minutes: op.total }))) {
    pending.changed++;
    pending.lines.push(t('v2.message.resized', { name: thingName(task), total: fmtHm(op.total) }));
    return undefined;
  }
  // The answer quotes the sizes that resizeTask gives back, not those asked for, and names the
  // sitting only when one was said.
  const size = resizeTask(task, op.total, op.sitting);
  const [name, total, sitting] = [task.name, fmtHm(size.total), fmtHm(size.sitting)];
  pending.changed++;
  pending.lines.push(
    op.sitting
      ? t('v2.message.resizedIn', { name, total, sitting })
      : t('v2.message.resized', { name, total }),
  );
  return undefined;
}
