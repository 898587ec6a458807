// Answers that a whole repaint shares. While one runs nothing changes the account state, so what a screen, its
// strips and its rows all ask is worked out once; outside of a repaint every question is answered afresh.
// The dearest of them serve the next repaints, too, until something was written.

let kept: Map<() => unknown, unknown> | null = null;

/** Whether a repaint runs: what pays off for many questions can be made ready for it. */
export const isPainting = (): boolean => !!kept;

/** Runs a repaint. Within it, everything made with `oncePerPaint` answers from the first time it was asked. */
export function painting<T>(run: () => T): T {
  if (kept) return run();
  kept = new Map();
  try {
    return run();
  } finally {
    kept = null;
  }
}

let news = 0;

/** For whoever writes what answers are worked out from. */
export function hasNews(): void {
  news++;
}

/**
 * Like `oncePerPaint`, and stands until something is written or the minute is over. `settled`: whether an answer may
 * stand so long.
 */
export function oncePerNews<T>(work: () => T, settled: (answer: T) => boolean): () => T {
  let last: { answer: T; of: string } | undefined;
  const moment = () => `${news} ${Math.floor(Date.now() / 60_000)}`;
  return oncePerPaint(() => {
    const of = moment();
    if (kept && last?.of === of) return last.answer;
    const answer = work();
    last = kept && settled(answer) && moment() === of ? { answer, of } : undefined;
    return answer;
  });
}

export function oncePerPaint<T>(work: () => T): () => T {
  return () => {
    if (!kept) return work();
    if (!kept.has(work)) kept.set(work, work());
    return kept.get(work) as T;
  };
}
