// What stands outside the page, also while it is closed: the phone's widget and lock screen, the computer's tray and
// widget.
import type { OutsidePlugin, WidgetBlock } from '../../lib/plugins.d.ts';
import { ask, desktopApp } from '../core/host.ts';
import { outside } from '../core/outside.ts';

type Next = Parameters<OutsidePlugin['setNextTask']>[0];
type Harbour = Parameters<OutsidePlugin['setHarbour']>[0];

export const widgetNext = (next: Next): void => void ask(outside(), 'setNextTask', next);
export const widgetHarbour = (harbour: Harbour): void => void ask(outside(), 'setHarbour', harbour);

/** The widget's own limit. */
const BLOCKS_MAX = 40;

export function widgetDay(day: string, items: readonly WidgetBlock[]): void {
  if (desktopApp()) void ask('TolvekFocus', 'setDayPlan', { day, items: items.slice(0, BLOCKS_MAX) });
}

/** Notices, widget and setup screens speak while the page doesn't run. */
export function nativeLanguage(language: string): void {
  if (language) void ask(outside(), 'setLanguage', { language });
}
