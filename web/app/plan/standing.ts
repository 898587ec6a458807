// What of today's plan stays where it stands: all of it, but for what has to make room. Rules over plain pieces.
import type { Span } from '../../../server/engine/types.ts';
import type { PlacedBlock } from '../core/records/dayplan.ts';
import { meets, whole } from '../tasks/day-plan.ts';

/** Open work, and what is still to be planned of it. */
export interface Need {
  id: string;
  /** Minutes of work. None for what can't be done today any more. */
  minutes: number;
  sitting: number;
  trip: number;
  /** The minute by which it has to be done. */
  latest: number | null;
}

export interface Standing {
  stays: PlacedBlock[];
  /** What has no place, by task. `from`: where the first of it stood before it had to make room. */
  lacks: Map<string, { minutes: number; from?: number }>;
}

/** Less than this joins the sitting before it. */
export const CRUMB = 15;

const long = (b: Span): number => b.to - b.from;

/** Whether so much of a task was left over when it was last laid: it isn't longer than it was. */
type NoRoom = (id: string, minutes: number) => boolean;

/** The pieces of one task as it is now: the last ones go first, and the last one grows. */
function fitted(
  own: readonly PlacedBlock[],
  { id, minutes, sitting, trip }: Need,
  noRoom: NoRoom,
): [PlacedBlock[], changed: boolean] {
  const out: PlacedBlock[] = [];
  let left = minutes;
  for (const { pre: _, post: __, ...piece } of own) {
    if (left <= 0) break;
    const take = Math.min(left, long(piece));
    out.push({ ...piece, to: piece.from + take, ...(trip > 0 && { pre: trip, post: trip }) });
    left -= take;
  }
  const last = out.at(-1);
  const grows = !!last && left > 0 && !noRoom(id, left) && long(last) + left - sitting < CRUMB;
  if (grows) last.to += left;
  return [out, grows || out.some((b, i) => (b.pre ?? 0) > (own[i]?.pre ?? 0))];
}

/**
 * `fixed`: what has its own time. What happened stays whatever lies on it. A piece that has grown keeps its start, and
 * what it runs into moves.
 */
export function whatStands(
  blocks: readonly PlacedBlock[],
  needs: readonly Need[],
  fixed: readonly Span[],
  noRoom: NoRoom,
  end: number,
): Standing {
  const facts = blocks.filter((b) => b.is);
  const planned = new Map<string, PlacedBlock[]>();
  for (const b of blocks) if (!b.is) planned.set(b.id, [...(planned.get(b.id) ?? []), b]);

  const lacks: Standing['lacks'] = new Map();
  const grown: PlacedBlock[] = [];
  const others: PlacedBlock[] = [];
  for (const need of needs) {
    const own = [...(planned.get(need.id) ?? [])].sort((a, b) => a.from - b.from);
    const [pieces, changed] = fitted(own, need, noRoom);
    (changed ? grown : others).push(...pieces);
    const minutes = need.minutes - pieces.reduce((sum, b) => sum + long(b), 0);
    if (minutes > 0) lacks.set(need.id, { minutes });
  }

  const latest = new Map(needs.map((need) => [need.id, need.latest]));
  const stays: PlacedBlock[] = [];
  const taken: Span[] = [...fixed, ...facts.map(whole)];
  const inTime = (a: PlacedBlock, b: PlacedBlock) => a.from - b.from;
  // What grows past the end of the day begins earlier, or is parted.
  const last = (piece: PlacedBlock) =>
    Math.min(latest.get(piece.id) ?? piece.to, grown.includes(piece) ? end - (piece.post ?? 0) : piece.to);
  for (const piece of [...grown.sort(inTime), ...others.sort(inTime)]) {
    const span = whole(piece);
    if (piece.to <= last(piece) && !taken.some((other) => meets(span, other))) {
      taken.push(span);
      stays.push(piece);
      continue;
    }
    const was = lacks.get(piece.id);
    lacks.set(piece.id, {
      minutes: (was?.minutes ?? 0) + long(piece),
      from: Math.min(was?.from ?? piece.from, piece.from),
    });
  }
  return { stays: [...facts, ...stays], lacks };
}
