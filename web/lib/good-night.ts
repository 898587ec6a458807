// Who has said good night sleeps until they say that they are up. What can wait keeps still meanwhile: the page and the
// server ask the same.

const HOUR_MS = 3_600_000;
/** Hours that change have no usual morning. Many never say that they are up, so it ends by itself. */
const CHANGING_H = 12;

/** Until when, of the moment of falling asleep that the latest waking day ends with; 0 for none. */
export const sleepsTill = (sleptAt: unknown, hours: number, changing: boolean): number =>
  typeof sleptAt === 'number' && sleptAt > 0 ? sleptAt + (changing ? CHANGING_H : hours) * HOUR_MS : 0;
