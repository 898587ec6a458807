// How long an errand takes when nobody said.
import type { TaskRecord } from '../core/task.ts';
import { errandOf } from './errands.ts';

export const usualMin = (t: TaskRecord): number | null => errandOf(t)?.min ?? null;
