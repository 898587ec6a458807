// How far the server's clock is ahead of this device's, by its latest answer. It is the one clock that nobody here sets.
let ahead: number | undefined;

export const serverAhead = (): number | undefined => ahead;

export function noteServerClock(answer: Response): void {
  const at = Date.parse(answer.headers.get('Date') ?? '');
  if (Number.isFinite(at)) ahead = at - Date.now();
}
