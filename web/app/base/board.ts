// Where lower floors, controls in markup and the desktop program reach functions by name: what nobody waits for. Whoever
// asks gets markup or nothing. An answer is imported, or what it does would depend on which script has arrived.
import type * as Built from '../functions.ts'; // types only: no circle
import type { Markup } from './markup.ts';

type All = typeof Built;

/** Called for what they do. Their answer is for their own room. */
type Deed =
  | 'checkAppUpdate'
  | 'countLoggedBefore'
  | 'dedupeCoreRoutines'
  | 'ensurePush'
  | 'floodCollect'
  | 'loadInbox'
  | 'planLinkSend'
  | 'pushCloud'
  | 'refreshWeather'
  | 'replanGoals'
  | 'revisionTick'
  | 'rolloverDay'
  | 'rollSeries'
  | 'sweepVoyages'
  | 'syncMilestones'
  | 'todayPlan';

/** Asked all the same, until a lower room can answer. */
type Late =
  // Whether a dose or a meal is due is worked out by the whole room of wellbeing.
  'wbDue';

type Silent<F> = F extends (...args: infer A) => unknown ? (...args: A) => void : never;
type Answers<F> = F extends (...args: never[]) => infer R
  ? Exclude<Awaited<R>, Markup | undefined | ReturnType<VoidFunction>>
  : never;

type Board = {
  [K in keyof All]?: K extends Late
    ? All[K]
    : K extends Deed
      ? Silent<All[K]>
      : [Answers<All[K]>] extends [never]
        ? All[K]
        : { 'Import it from its room, or move it down to the first room that asks': never };
};

/** Its name is what somebody reads who asks the board for one. */
interface AnswersAreImported extends Board {}

export const board: AnswersAreImported = {};
