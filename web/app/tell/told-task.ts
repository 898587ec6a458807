// A small task made of told words alone: one short sitting, of no special weight.
import { uid } from '../core/ids.ts';
import { TASK_NAME_MAX, type TaskRecord } from '../core/records/task.ts';

export const toldTask = (name: string, more: Partial<TaskRecord> = {}): TaskRecord => ({
  id: uid(),
  name: name.slice(0, TASK_NAME_MAX),
  cat: 'Admin',
  priority: 2,
  status: 'queued',
  len: 25,
  sessionsLeft: 1,
  sessionsTotal: 1,
  sessionsDone: 0,
  bucket: 'now',
  created: Date.now(),
  fromAI: true,
  ...more,
});
