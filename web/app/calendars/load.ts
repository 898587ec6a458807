// Asking the server for the connected calendars, and taking in what it answers.
import type { Plain } from '../base/records.ts';
import { calAccounts, keepInfo } from '../core/calendar-info.ts';
import { demoOn } from '../core/demo.ts';
import { token } from '../core/device.ts';
import { calendarsOn, calSyncOn } from '../core/flags.ts';
import { api } from '../core/sync/api.ts';
import { render } from '../frame/render.ts';
import { refreshCalSheet } from '../week/calendar-sheet.ts';
import { refreshWeek } from '../week/week-sheet.ts';
import { applyCalChanges, changesOwed } from './changes.ts';
import { applyCalendars, foldOwed } from './fold.ts';
import { calSyncSoon, othersWrote } from './sync.ts';

/** Whatever lists calendars or their times. */
export function refreshCalendars(): void {
  refreshWeek();
  refreshCalSheet();
}

/** Takes an answer over. True when what is drawn of the days changed. */
export function takeInfo(answer: Plain): boolean {
  if (!keepInfo(answer)) return false;
  const changed = applyCalendars(calAccounts());
  if (calSyncOn()) {
    applyCalChanges(answer.changes);
    othersWrote();
    calSyncSoon();
  }
  return changed;
}

const AGAIN_MS = 60_000;
let again: ReturnType<typeof setTimeout> | undefined;

export async function loadCalendars(): Promise<void> {
  if (!calendarsOn() || !token() || demoOn()) return;
  clearTimeout(again);
  if (takeInfo(await api('/api/calendar'))) render();
  refreshCalendars();
  // Left to the device in charge, which may have been put away since.
  if (foldOwed || changesOwed)
    again = setTimeout(() => void loadCalendars().catch(() => undefined), AGAIN_MS);
}
