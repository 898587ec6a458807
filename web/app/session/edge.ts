// The next thing that stands fixed, as the session's screen and Now say it.
import type { Edge } from '../../../server/engine/types.ts';
import { icon } from '../base/icons.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { sess } from '../core/running.ts';
import { quietly } from '../frame/quietly.ts';
import { nextEdge, untilText } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';

const EDGE_KEPT_MS = 15_000;

let edge: { at: number; during?: string | undefined; next?: Edge | null | undefined } = { at: 0 };

/** Looked up anew every few seconds. */
export function edgeText(): string {
  // In a pause the clock stands, and so would this.
  if (sess?.paused) return '';
  const during = sess?.taskId;
  const age = Date.now() - edge.at;
  if (during !== edge.during || age < 0 || age >= EDGE_KEPT_MS)
    edge = { at: Date.now(), during, next: quietly(() => nextEdge(findTask(during) ?? null)) };
  return edge.next ? untilText(edge.next) : '';
}

/** The same on Now, while nothing runs. */
export function nowEdgeHTML(): Markup {
  edge.at = 0;
  const text = edgeText();
  return text
    ? html`<p class="fnote nowedge">${icon('hourglass-medium', { size: 16 })}${esc(text)}</p>`
    : NONE;
}
