// Routines that hide many small actions behind one name: their steps, and the ready-made ones.

import { todayStr } from '../base/days.ts';
import { t } from '../base/words.ts';
import type { Day } from '../core/plain.ts';
import type { RoutineRecord } from '../core/records/routine.ts';
import type { AnchorId } from '../core/task.ts';

interface Ready {
  id: string;
  key: 'desk' | 'morning' | 'evening' | 'laundry' | 'shower' | 'groom' | 'steps' | 'leave';
  anchor: AnchorId;
  steps: number;
  /** Its last step puts nothing away. */
  opens?: true;
}

const ROUTINE_TEMPLATES: readonly Ready[] = [
  { id: 'rt_desk', key: 'desk', anchor: 'evening', steps: 5 },
  { id: 'rt_morning', key: 'morning', anchor: 'morning', steps: 4, opens: true },
  { id: 'rt_evening', key: 'evening', anchor: 'evening', steps: 4, opens: true },
  { id: 'rt_laundry', key: 'laundry', anchor: 'midday', steps: 5 },
  { id: 'rt_shower', key: 'shower', anchor: 'morning', steps: 5 },
  { id: 'rt_groom', key: 'groom', anchor: 'morning', steps: 5 },
  { id: 'rt_steps', key: 'steps', anchor: 'afternoon', steps: 5 },
  { id: 'rt_leave', key: 'leave', anchor: 'morning', steps: 5, opens: true },
];

interface RoutineTemplate {
  id: string;
  cat: string;
  anchor: AnchorId;
  name: string;
  steps: string[];
}

/** The ready-made routines, in the reader's language. */
export const routineTemplates = (): RoutineTemplate[] =>
  ROUTINE_TEMPLATES.map(({ id, key, anchor, steps }) => ({
    id,
    cat: 'Care',
    anchor,
    name: t(`v2.routineTpl.${key}.name`),
    // Some have no fifth step, which is never asked for.
    steps: Array.from({ length: steps }, (_, i) =>
      t(`v2.routineTpl.${key}.s${i + 1}` as 'v2.routineTpl.desk.s1'),
    ),
  }));

/** The closing step of every guided routine: tidying up is what lists forget. */
export const putAway = (): string => t('v2.routineTpl.putAway');

/** Last steps of lists written in English that tidy up in other words. */
const TIDIES = /put it away|put them away|put everything away|put away|away in|where it lives/;

/** The steps to run; none for a routine that is ticked in one go. Steps of one's own stand as they were written. */
export function routineSteps(r: Pick<RoutineRecord, 'steps' | 'tpl' | 'custom'>): string[] {
  const steps = (r.steps ?? []).filter((step) => step.trim());
  const last = steps.at(-1)?.toLowerCase();
  if (!last) return [];
  if (r.custom) return steps;
  const tidy =
    ROUTINE_TEMPLATES.some((ready) => ready.id === r.tpl && !ready.opens) ||
    last === putAway().toLowerCase() ||
    TIDIES.test(last);
  return tidy ? steps : [...steps, putAway()];
}

export const guided = (r: Pick<RoutineRecord, 'steps' | 'tpl' | 'custom'>): boolean =>
  routineSteps(r).length > 0;

/** The step a guided routine stands at on a day. One that was left yesterday begins anew. */
export const routineAt = (r: Pick<RoutineRecord, 'stepAt' | 'stepDay'>, day: Day = todayStr()): number =>
  r.stepDay === day ? (r.stepAt ?? 0) : 0;
