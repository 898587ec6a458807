// Pushes and pulls run one at a time, in the order they were asked for.

let last: Promise<unknown> = Promise.resolve();

/** A job that fails holds nobody up. */
export function inQueue<T>(job: () => Promise<T>): Promise<T> {
  const run = last.then(job);
  last = run.catch(() => undefined);
  return run;
}

/** A job that is asked for again while it waits runs once: it takes the newest state when it starts. */
export function once<T>(job: () => Promise<T>): () => Promise<T> {
  let waiting: Promise<T> | null = null;
  return () => {
    waiting ??= inQueue(() => {
      waiting = null;
      return job();
    });
    return waiting;
  };
}
