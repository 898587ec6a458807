// The line under a figure: a fixed drawing that the stylesheet scales and colours.

import { html, type Markup } from '../base/markup.ts';
import { redesignOn } from '../core/flags.ts';

const SPARK_W = 87;
const SPARK_H = 37;
/** Half the stroke, so that the line is never cut. */
const SPARK_INSET = 2;

/** `hue`: 1 focus, 2 finished tasks, 3 weeks. */
export function sparklineSVG(values: readonly number[], hue: 1 | 2 | 3): Markup {
  let sum = 0;
  // Running totals hold or rise: a quiet day is a flat step, never a fall.
  const drawn = redesignOn() ? values.map((v) => (sum += Math.max(0, Number(v) || 0))) : values;
  const [w, h] = [SPARK_W - 2 * SPARK_INSET, SPARK_H - 2 * SPARK_INSET];
  const top = Math.max(1, ...drawn);
  const floor = (SPARK_INSET + h).toFixed(1);
  const points = drawn.map((v, i) => {
    const x = SPARK_INSET + (drawn.length < 2 ? w / 2 : (i * w) / (drawn.length - 1));
    return { x: x.toFixed(1), y: (SPARK_INSET + h - (Math.max(0, v) / top) * h).toFixed(1) };
  });
  if (!points.length) points.push({ x: (SPARK_INSET + w / 2).toFixed(1), y: floor });
  const line = points.map((p) => `${p.x},${p.y}`).join(' L') as Markup;
  const [first, last] = [points[0]!.x as Markup, points.at(-1)!.x as Markup];
  return html`<svg class="spark" viewBox="0 0 ${SPARK_W} ${SPARK_H}" data-hue="${hue}" aria-hidden="true" focusable="false"><path class="wash" d="M${first},${floor as Markup} L${line} L${last},${floor as Markup}Z"/><path class="trace" d="M${line}" fill="none" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/></svg>`;
}
