// Taking tasks out of this copy alone. An ordinary removal holds for every device, and one of them may be working on
// the task at this moment.
import { persistLocal } from '../core/disk.ts';
import { markClean } from '../core/stamps.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';

export function forgetHere(pred: (task: TaskRecord) => boolean): number {
  // What else has changed is stamped first.
  save();
  const before = S.tasks.length;
  S.tasks = S.tasks.filter((task) => !pred(task));
  markClean();
  persistLocal();
  return before - S.tasks.length;
}
