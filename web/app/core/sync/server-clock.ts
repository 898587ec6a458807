// How far the server's clock is ahead of this device's, by its latest answer. It is the one clock that nobody here sets.
let ahead: number | undefined;

export const serverAhead = (): number | undefined => ahead;

/** Answers say whole seconds, and take their time. */
const NEAR_MS = 10_000;

/** How far another clock is ahead of this device's, where the server's is `theirs` ahead of that one. */
export function clockAhead(theirs: number | null | undefined): number {
  const off = (ahead ?? 0) - (theirs ?? 0);
  return ahead === undefined || theirs == null || Math.abs(off) < NEAR_MS ? 0 : off;
}

export function noteServerClock(answer: Response): void {
  const at = Date.parse(answer.headers.get('Date') ?? '');
  if (Number.isFinite(at)) ahead = at - Date.now();
}
