// How long before something starts the person is reminded of it, and whether that rings.
import { own } from '../base/records.ts';
import type { Day } from '../core/plain.ts';
import { among } from '../core/records/kinds.ts';
import { S } from '../core/state.ts';
import { save } from '../core/store.ts';
import type { TaskRecord } from '../core/task.ts';
import { fixedFind } from '../day/fixed.ts';
import { editKey } from '../day/fixed-edits.ts';
import type { ShownEntry } from '../day/shown.ts';
import { haptic } from '../frame/haptic.ts';
import { refreshSettings } from '../frame/settings.ts';
import { findTask } from '../tasks/measures.ts';
import { repaintTaskSheet } from '../tasks/task-sheet.ts';
import { wantNotices } from './show.ts';

/** Minutes before the start. */
export const REMIND_LEADS = [0, 5, 10, 15, 30, 60, 120] as const;
export const REMIND_STYLES = ['note', 'alarm', 'both'] as const;
export type RemindStyle = (typeof REMIND_STYLES)[number];
/** "timed": what has a clock time. Routines are habits to be prompted, no appointments: they never ring. */
export type RemindKind = 'timed' | 'routine';

const STANDARD: Record<RemindKind, number[]> = { timed: [15], routine: [0] };

interface RemindPrefs {
  /** The largest first. None: the person wants no reminder of the kind. */
  leads: number[];
  /** Of what has a clock time. */
  style: RemindStyle;
}

export function remindPrefs(kind: RemindKind): RemindPrefs {
  const { leads: set, style } = own(S.remind, kind) ?? {};
  const wanted = Array.isArray(set) ? set.map(Number) : STANDARD[kind];
  return {
    leads: REMIND_LEADS.filter((lead) => wanted.includes(lead)).reverse(),
    style: kind === 'timed' && among(REMIND_STYLES, style) ? style : 'note',
  };
}

const setRemindPrefs = (kind: RemindKind, patch: Partial<RemindPrefs>): void => {
  const { leads, style } = remindPrefs(kind);
  S.remind = { ...S.remind, [kind]: { leads, ...(kind === 'timed' && { style }), ...patch } };
  save();
  refreshSettings();
};

export function toggleRemindLead(kind: RemindKind, lead: number): void {
  const { leads } = remindPrefs(kind);
  setRemindPrefs(kind, { leads: leads.includes(lead) ? leads.filter((n) => n !== lead) : [...leads, lead] });
}

export function setRemindStyle(style: RemindStyle): void {
  if (among(REMIND_STYLES, style)) setRemindPrefs('timed', { style });
}

/** A task's own choice. None: it follows the setting, also a later one. */
export const taskStyle = (task: TaskRecord): RemindStyle | null =>
  among(REMIND_STYLES, task.alert) ? task.alert : null;

/** What something fixed keeps its style under: it holds for every week of it, and when its calendar is read again. */
const fixedAlertKey = editKey;

/** The same for something fixed. */
export function fixedStyle(e: ShownEntry): RemindStyle | null {
  const style = own(S.fixedAlert, fixedAlertKey(e));
  return among(REMIND_STYLES, style) ? style : null;
}

/** How a thing with a clock time is told of: as it was chosen for it, else as in Settings. */
export const styleOf = ({ c, task }: { c?: ShownEntry; task?: TaskRecord }): RemindStyle =>
  (c && fixedStyle(c)) ?? (task && taskStyle(task)) ?? remindPrefs('timed').style;

export function setTaskAlert(id: string, style: RemindStyle | null): void {
  const task = findTask(id);
  if (!task) return;
  if (among(REMIND_STYLES, style)) task.alert = style;
  else delete task.alert;
  save();
  haptic(8);
  repaintTaskSheet(id);
  if (style) wantNotices();
}

export function setFixedAlert(id: string, day: Day | '', style: RemindStyle | null): ShownEntry | null {
  const e = fixedFind(id, day);
  if (!e) return null;
  const { [fixedAlertKey(e)]: _, ...rest } = S.fixedAlert ?? {};
  S.fixedAlert = among(REMIND_STYLES, style) ? { ...rest, [fixedAlertKey(e)]: style } : rest;
  save();
  haptic(8);
  if (style) wantNotices();
  return e;
}
