// What a change could mean: open tasks and single days of what stands fixed. The engine weighs them against the words.
import type { Match } from '../../../server/engine/types.ts';
import { addDayStr, todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { ClockTime, Day } from '../core/plain.ts';
import { S } from '../core/state.ts';
import { beginningOn, keptFree } from '../day/timetable.ts';
import { isOpen, isTimed, taskDay } from '../tasks/measures.ts';
import { type Naming, standsOn } from './named.ts';
import { type Choice, type OpItem, pending, type Question } from './pending.ts';
import { thingKey } from './pieces.ts';
import { whenWords } from './when-words.ts';

export interface Candidate {
  /** "t:" and the task's id, or "f:", the entry's id, "|" and the day. */
  key: string;
  /** All days of one session share it, and all pieces of one task. */
  group: string;
  kind: 'task' | 'fixed';
  id: string;
  name: string;
  date: Day;
  at: ClockTime | null;
}

/** Days searched on either side of a day that was said, and ahead when none was. */
const MOVE_AROUND = 3;
const MOVE_AHEAD = 30;

export function moveCandidates({ targetDate }: Naming): Candidate[] {
  const tasks = S.tasks
    .filter((task) => isOpen(task) && task.kind !== 'travel')
    .map((task): Candidate => {
      const key = `t:${task.id}`;
      const at = isTimed(task) ? (task.at as ClockTime) : null;
      const date = at ? taskDay(task) : standsOn(task);
      return {
        key,
        group: `t:${thingKey(task)}`,
        kind: 'task',
        id: String(task.id),
        name: task.name,
        date,
        at,
      };
    });
  const first = targetDate ? addDayStr(targetDate, -MOVE_AROUND) : todayStr();
  const days = targetDate ? 2 * MOVE_AROUND : MOVE_AHEAD;
  const fixed = Array.from({ length: days + 1 }, (_, i) => addDayStr(first, i)).flatMap((date) =>
    beginningOn(date)
      .filter((entry) => entry.name && !keptFree(entry))
      .map((entry): Candidate => {
        const group = `f:${entry.id}`;
        const { id, name, start: at } = entry;
        return { key: `${group}|${date}`, group, kind: 'fixed', id, name, date, at };
      }),
  );
  return [...tasks, ...fixed];
}

export const moveCandLabel = ({ name, date, at }: Candidate): string => `${name} (${whenWords(date, at)})`;

export const asChoice = (candidate: Candidate): Choice => ({
  id: candidate.key,
  name: moveCandLabel(candidate),
});

/** Asks which one is meant. "None of these" is always among the answers. */
export const askWhich = (ref: string, of: readonly Candidate[]): { ask: Question } => ({
  ask: {
    code: 'targetAmbiguous',
    ref,
    field: 'target',
    severity: 'ask',
    move: true,
    options: of.map(asChoice),
  },
});

export type Found =
  /** `unsure`: how much the engine trusts it, when it wants that confirmed. */
  { is: Candidate; unsure?: number } | { ask: Question } | null;

/** The one thing that a change means: chosen by the person, or found by the engine. Null when nothing fits. */
export async function findCandidate(item: OpItem, candidates: readonly Candidate[]): Promise<Found> {
  const chosen = candidates.find(({ key }) => key === pending?.targets.get(item.ref));
  if (chosen) return { is: chosen };
  const plain = candidates.map(({ id, ...rest }) => rest);
  const match = (await globalThis.TOLVEK_ENGINE?.value('message.matchTarget', [
    item.op,
    plain,
    pending?.ctx,
  ])) as Match | null | undefined;
  const byKey = (key: string | undefined) => candidates.find((one) => one.key === key);
  if (match?.decision === 'choose') {
    const offered = match.options.flatMap(({ key }) => byKey(key) ?? []);
    return offered.length ? askWhich(item.ref, offered) : null;
  }
  const best = match?.decision === 'none' ? undefined : byKey(match?.best?.key);
  if (!best) return null;
  return match?.decision === 'confirm' ? { is: best, unsure: match.best?.confidence ?? 0 } : { is: best };
}

/** What is said when words name nothing. */
export const notFound = ({ target }: Naming): string => t('v2.message.notFound', { name: target ?? '' });
