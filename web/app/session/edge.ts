// What stands fixed around a session: the next such thing, as its screen and Now say it, and what has begun meanwhile.
import type { Edge } from '../../../server/engine/types.ts';
import { minuteOf } from '../base/clock.ts';
import { dayStr, todayStr } from '../base/days.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import type { Instant } from '../core/plain.ts';
import { sess } from '../core/running.ts';
import { quietly } from '../frame/quietly.ts';
import { type Commitment, commitmentsOn, nextEdge, untilText } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';

const EDGE_KEPT_MS = 15_000;

let edge: { at: number; during?: unknown; next?: Edge | null | undefined; begun?: Commitment | undefined } = {
  at: 0,
};

/** What began after the session did and was on at that moment. */
function begunAt(at: Instant): Commitment | undefined {
  if (!sess || dayStr(at) !== todayStr()) return undefined;
  const now = minuteOf(at);
  const since = dayStr(sess.startTs) < todayStr() ? -1 : minuteOf(sess.startTs);
  const own = findTask(sess.taskId)?.name;
  return commitmentsOn().find(
    (c) => !c.over && c.from > since && c.from <= now && c.to > now && c.name !== own,
  );
}

/** Read anew every few seconds. */
function look(): typeof edge {
  const during = sess?.taskId;
  const kept = during === edge.during && Date.now() - edge.at < EDGE_KEPT_MS && Date.now() >= edge.at;
  if (!kept)
    edge = {
      at: Date.now(),
      during,
      next: quietly(() => nextEdge(findTask(during) ?? null)),
      begun: quietly(() => begunAt(Date.now())),
    };
  return edge;
}

/** The fixed thing of the day that is on beside the session, else the next one, in words. */
export function edgeText(): string {
  // In a pause the clock stands, and so would this.
  if (sess?.paused) return '';
  const { next, begun } = look();
  if (begun) return t('v2.remind.onNow', { name: begun.name });
  return next ? untilText(next) : '';
}

/** The same on Now, while nothing runs. */
export function nowEdgeHTML(): Markup {
  edge.at = 0;
  const text = edgeText();
  return text
    ? html`<p class="fnote nowedge">${icon('hourglass-medium', { size: 16 })}${esc(text)}</p>`
    : NONE;
}
