// The one timer of the synchronisation: a push that waits for a burst of saves to end, or the retry after one that did
// not get in. Starting either takes the other's place.

let timer: ReturnType<typeof setTimeout> | undefined;

export function cancelPush(): void {
  clearTimeout(timer);
  timer = undefined;
}

export function pushIn(ms: number, push: () => unknown): void {
  cancelPush();
  timer = setTimeout(() => {
    timer = undefined;
    push();
  }, ms);
}
