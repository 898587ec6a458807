// Functions of rooms that don't stand yet and are called already. A room takes its names out when it arrives.
import type { TaskRecord } from './core/records/task.ts';
import type { EstimateComparison } from './progress/learn.ts';

/** What a break is offered with. */
export interface BreakOffer {
  focusMin: number;
  earned: number;
  est: EstimateComparison | null;
  task: TaskRecord | undefined;
  /** Another stretch of the same work follows. */
  chain: boolean;
}

/** Asked for by name and silent until their rooms exist. */
export interface Coming {
  // Around a session: its people, its break, its moments. Each is told, none is waited for.

  // The boot and the visits, in the order they are called.
  demoInstall(): boolean;

  // After the first pull, in the order they are called.

  /** The sheet for a goal that several share. */
  openTeamSheet(): void;
}
