// Where today's work stood before a change, and the way back there.
import type { DayPlanRecord, PlacedBlock } from '../core/records/dayplan.ts';
import { inOrder, keepDayPlan, meets, planOfToday, withWays } from '../tasks/day-plan.ts';
import { commitmentsOn } from '../tasks/edges.ts';

/** Today's plan before a change and after it. */
export interface Places {
  was: DayPlanRecord | null;
  after: DayPlanRecord | null;
}

/** Where a task's pieces that are still to come stand in a plan. */
const placesIn = (plan: DayPlanRecord | null, id: string): string =>
  (plan?.blocks ?? []).flatMap((b) => (b.is || b.id !== id ? [] : `${b.from} ${b.to}`)).join();

/**
 * Takes back what a change did to today's places, but for those that something fixed has by now. `back`: work that went back
 * to how it was, which has its own again in any case; other work only where it still stands as the change left it.
 */
export function placesBack({ was, after }: Places, back: ReadonlySet<string>): void {
  const plan = planOfToday();
  if (!was?.blocks || !plan?.blocks || was.date !== plan.date) return;
  const fixed = commitmentsOn().filter((c) => !c.over);
  const goes = ({ id }: PlacedBlock) => back.has(id) || placesIn(plan, id) === placesIn(after, id);
  const stood = was.blocks.filter((b) => !b.is && goes(b) && !fixed.some((c) => meets(withWays(b), c)));
  const others = plan.blocks.filter(
    (b) => b.is || !(goes(b) || stood.some((x) => meets(withWays(x), withWays(b)))),
  );
  keepDayPlan({ ...plan, blocks: inOrder([...others, ...stood]) });
}
