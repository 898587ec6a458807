// The server's clock, and what is due by it. Everything that happens by itself hangs on `runDue`.

export type Due = {
  /** When there is something to do next: an instant in ms, or nothing. */
  at: () => number | null;
  run: (now: number) => void;
};

export class Clock {
  private readonly dues: Due[] = [];
  private shift = 0;
  private standing: number | null = null;

  now = (): number => this.standing ?? Date.now() + this.shift;

  /** Whether a moment that was laid `ms` ahead is still to come. A clock that was put back makes no wait longer. */
  isAhead(moment: number, ms: number): boolean {
    const left = moment - this.now();
    return left > 0 && left <= ms;
  }

  on(due: Due): void {
    this.dues.push(due);
  }

  private next(until: number): { due: Due; at: number } | null {
    let first: { due: Due; at: number } | null = null;
    for (const due of this.dues) {
      const at = due.at();
      if (at !== null && at <= until && (!first || at < first.at)) first = { due, at };
    }
    return first;
  }

  /** Called every second; a late call catches up and a repeated one does nothing twice. */
  runDue(now = this.now()): void {
    const stuck = new Set<Due>();
    for (let next = this.next(now); next; next = this.next(now)) {
      const { due, at } = next;
      try {
        due.run(now);
      } catch (fault) {
        console.error('Due work failed:', fault);
      }
      // What is still due after its turn waits for the next second instead of holding up the rest.
      const again = due.at();
      if (again !== null && again <= at) {
        if (stuck.has(due)) return;
        stuck.add(due);
      }
    }
  }

  /** For trying things: moves on to an instant, and everything due on the way happens at its own time. */
  set(to: number, runs: boolean): void {
    for (let next = this.next(to); next; next = this.next(to)) {
      const at = Math.max(next.at, this.now());
      this.standing = at;
      next.due.run(at);
      const again = next.due.at();
      if (again !== null && again <= next.at) break;
    }
    this.standing = runs ? null : to;
    this.shift = to - Date.now();
  }

  reset(): void {
    this.standing = null;
    this.shift = 0;
  }
}
