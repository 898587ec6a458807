// Answers that a whole repaint shares. While one runs nothing changes the account state, so what a screen, its
// strips and its rows all ask is worked out once; outside of a repaint every question is answered afresh.

let kept: Map<() => unknown, unknown> | null = null;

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

export function oncePerPaint<T>(work: () => T): () => T {
  return () => {
    if (!kept) return work();
    if (!kept.has(work)) kept.set(work, work());
    return kept.get(work) as T;
  };
}
