// The day as the widget lists it.
import type { WidgetBlock } from '../../web/lib/plugins.d.ts';

export interface DayRow extends WidgetBlock {
  over: boolean;
  on: boolean;
}

/** Nothing of another day: the page that would say so may be closed. */
export function dayRows(
  plan: { day: string; items: readonly WidgetBlock[] } | null,
  today: string,
  minute: number,
): DayRow[] {
  if (plan?.day !== today) return [];
  return [...plan.items]
    .sort((a, b) => a.from - b.from || a.to - b.to)
    .map((item) => ({
      ...item,
      over: item.done || item.to <= minute,
      on: !item.done && item.from <= minute && minute < item.to,
    }));
}
