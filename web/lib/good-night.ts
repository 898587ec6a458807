// Who has said good night sleeps until they say that they are up. What can wait keeps still meanwhile, for those whose
// hours change: the reminders of everybody else are set for their morning. The page and the server ask the same.

/** Many never say that they are up, so it ends by itself. */
const SLEEP_MS = 12 * 3_600_000;

/** Until when, of the moment of falling asleep that the latest waking day ends with; 0 when nothing waits. */
export const sleepsTill = (sleptAt: unknown, changing: boolean): number =>
  changing && typeof sleptAt === 'number' && sleptAt > 0 ? sleptAt + SLEEP_MS : 0;
