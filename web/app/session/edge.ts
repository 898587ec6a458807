// The next fixed thing of the day, as a session's screen and Now say it.
import type { Edge } from '../../../server/engine/types.ts';
import { icon } from '../base/icons.ts';
import { fmtHm } from '../base/lengths.ts';
import { esc, html, type Markup, NONE } from '../base/markup.ts';
import { t } from '../base/words.ts';
import { sess } from '../core/running.ts';
import { quietly } from '../frame/quietly.ts';
import { nextEdge } from '../tasks/edges.ts';
import { findTask } from '../tasks/measures.ts';

const EDGE_KEPT_MS = 15_000;

let edge: { at: number; during?: unknown; next?: Edge | null | undefined } = { at: 0 };

function untilText({ kind, mins, name }: Edge): string {
  const time = fmtHm(Math.max(1, mins));
  return kind === 'bed'
    ? t('v2.timevis.untilBed', { time })
    : t('v2.timevis.until', { time, name: name || t('v2.fit.fixedThing') });
}

/** The next fixed thing of the day after what is being done, in words. Read anew every few seconds. */
export function edgeText(): string {
  const during = sess?.taskId;
  const kept = during === edge.during && Date.now() - edge.at < EDGE_KEPT_MS && Date.now() >= edge.at;
  if (!kept) edge = { at: Date.now(), during, next: quietly(() => nextEdge(findTask(during) ?? null)) };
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
