// The way back from what was told: on the bar for some seconds, and after that by saying "undo", step by step, while the
// page is open.
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { cut } from '../core/records/hold.ts';
import { uncount } from '../progress/bank.ts';
import { followFixed } from '../tasks/around-fixed.ts';
import { offerUndo, runUndo } from '../tasks/undo.ts';
import { sayInstead } from './box.ts';
import { undoPlan, type WayBack } from './snapshot.ts';

const MOST = 10;

interface Change {
  /** When it was made, which it is known by. */
  at: Instant;
  /** The last round of a message first. */
  ways: WayBack[];
  /** What was ticked off with it, as it stands in the record once it has been counted. */
  counted: Instant[];
  /** The words that made it, for the answer. */
  said?: string | undefined;
}

/** Oldest first. */
let kept: Change[] = [];

/** What else goes back with a change. */
const also = new Map<Instant, () => void>();

function goBack({ at, ways, counted }: Change): void {
  kept = kept.filter((one) => one.at !== at);
  also.get(at)?.();
  also.delete(at);
  for (const way of ways) undoPlan(way);
  // What the engine had laid around a new day only after the change.
  followFixed();
  uncount(counted);
}

const SAID_MAX = 60;
const short = (said: string): string => (said.length > SAID_MAX ? `${cut(said, SAID_MAX).trimEnd()}…` : said);

/** What was just changed can be taken back. `joins`: a change of the same message. Gives what both are known by. */
export function keepBack(way: WayBack, joins?: Instant | null, said = ''): Instant {
  const first = joins ? kept.find((one) => one.at === joins) : undefined;
  const at = first?.at ?? Math.max(Date.now(), (kept.at(-1)?.at ?? 0) + 1);
  const change = {
    at,
    ways: [way, ...(first?.ways ?? [])],
    counted: first?.counted ?? [],
    said: first?.said || short(said.trim()),
  };
  kept = [...kept.filter((one) => one !== first), change].slice(-MOST);
  return at;
}

/** Offers that on the bar. `more`: what else goes back with it. */
export function offerBack(at: Instant, more?: () => void): void {
  const before = also.get(at);
  also.set(at, () => {
    more?.();
    before?.();
  });
  offerUndo(t('v2.plan.undoPlan'), () => {
    const change = kept.find((one) => one.at === at);
    if (!change) return;
    goBack(change);
    sayInstead(t('v2.message.undone'));
  });
}

/** What was ticked off with a change has been counted since. */
export function noteCounted(at: Instant, counted: readonly Instant[]): void {
  kept.find((one) => one.at === at)?.counted.push(...counted);
}

/** Takes the last change back that still can be, and gives the words that made it. */
export function takeBack(): string | null {
  const last = kept.at(-1);
  if (!last) return null;
  offerUndo('', () => goBack(last));
  runUndo();
  return last.said ?? '';
}
